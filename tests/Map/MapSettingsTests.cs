/*
 * Changes one setting of a mapSystem at a time and checks how the map then moves, turns, zooms or
 * shows icons. For each test the constructor loads the level "map" afresh and lets it run for half
 * a second, so a setting changed in one test doesn't reach the next. The tests measure twice where
 * speed matters: shortly after a change, and again when the movement should have ended.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>How a level wants its players' maps to move.</summary>
public sealed class MapSettingsTests : IDisposable
{
    private const string Hud = "Game/Players/Player 1/HUD";

    private readonly TestGame game = TestGame.Load("map");
    private readonly mapSystem map;

    public MapSettingsTests()
    {
        map = game.Get<mapSystem>(Hud);
        game.Run(0.5);
    }

    private SceneObject Player => game["Game/Players/Player 1/Character"];

    private SceneObject Icons => game[$"{Hud}/Map View/Window/Icons"];

    [Theory]
    [InlineData(0f, 0f, 1f)]
    [InlineData(2f, 20f, 200f)]
    public void TheSmallMapComesAfterItsPlayerAsQuicklyAsTheLevelWants(float speed, float least, float most)
    {
        map.playerIconMovementSpeed = speed;
        Player.Transform.Position += new Vector3(0f, 0f, 8f);
        game.Run(0.1);
        // The icon's offset from the middle of the picture is how far the map lags behind. At
        // speed 0 it has caught up within 0.1 s; at speed 2 it is still at least 20 away, and the
        // check below gives it 4 s more.
        Assert.InRange(map.playerMapIcon!.Offset.Length(), least, most);
        game.Run(4);
        Assert.InRange(map.playerMapIcon.Offset.Length(), 0f, 1f);
    }

    [Theory]
    [InlineData(false, 0f, 1f)]
    [InlineData(true, 20f, 89f)]
    public void ItTurnsAfterHimSoftlyOrAtOnce(bool isSoft, float least, float most)
    {
        map.smoothRotationMap = isSoft;
        float before = map.playerMapIcon!.Transform.EulerAngles.Z;
        game["Game/Players/Player 1/Camera Rig"].Transform.EulerAngles = new Vector3(0f, 90f, 0f);
        game.Run(0.1);
        // What is left of the quarter turn after 0.1 s: next to nothing at once, or between 20 and
        // 89 degrees when it turns softly. AngleDifference keeps a step past 360 from looking like
        // a large turn.
        Assert.InRange(90f - MathF.Abs(Maths.AngleDifference(before, map.playerMapIcon.Transform.EulerAngles.Z)), least, most);
        game.Run(3);
        Assert.Equal(90f, MathF.Abs(Maths.AngleDifference(before, map.playerMapIcon.Transform.EulerAngles.Z)), 1f);
    }

    [Theory]
    [InlineData(1f)]
    [InlineData(3f)]
    public void AHandMovesTheMapAsFarAsTheLevelWants(float speed)
    {
        map.mouseDragMapSpeed = speed;
        map.openOrCloseMap(true);
        game.Run(1);
        Vector2 before = map.playerMapIcon!.Offset, from = Hand.Middle(game, $"{Hud}/Map View/Window/Picture");
        Hand.Press(game, from);
        Hand.Move(game, from + new Vector2(0f, 20f));
        Hand.Release(game);
        // A hand that moves by 20 takes the map along by 20 times the speed, so by 60 at speed 3,
        // give or take 3.
        Assert.Equal(20f * speed, map.playerMapIcon.Offset.Y - before.Y, 3f);
    }

    [Fact]
    public void AnEventZoomsTheMap()
    {
        map.openOrCloseMap(true);
        game.Run(1);
        Player.Scene.Find<mapSystem>()!.setCameraSize(6f);
        game.Run(1);
        Assert.Equal(6f, map.currentOrthographicSize, 0.1f);
    }

    /// <summary>From the side a house is too small to read before it is from above.</summary>
    [Fact]
    public void InDepthTheMapMayEndSooner()
    {
        map.maxZoom3d = 5f;
        map.openOrCloseMap(true);
        game.Run(1);
        // Shows that the flat map is wider than the limit of 5, so the end result can only come
        // from the limit in depth.
        Assert.True(map.currentOrthographicSize > 6f);
        map.change2dOr3dMapView();
        map.zoomOutEnabled();
        game.Run(2);
        Assert.Equal(5f, map.currentOrthographicSize, 0.1f);
    }

    /// <summary>As a thing that is marked like others, in place of his arrow.</summary>
    [Fact]
    public void APlayerCanHaveAnIconOfTheLevelsOwn()
    {
        map.playerUseMapObjectInformation = true;
        Player.Add<mapObjectInformation>(static information => information.typeName = "Beacon");
        game.Run(0.2);
        // The usual arrow has to go, or the player would stand on the map twice.
        Assert.False(map.playerMapIcon!.Object.IsActive);
        Assert.True(Icons.Find("Character")!.IsActive);
    }

    /// <summary>Many icons would hide a view of the whole house from the side.</summary>
    [Fact]
    public void AWideMapHasNoIconsInDepth()
    {
        map.zoomToActivateIcons3d = 1f;
        game.Scene.Create("Goal", Vector3.Zero).Add<mapObjectInformation>(static information => information.typeName = "Objective");
        map.openOrCloseMap(true);
        game.Run(1);
        // Seen flat first, so that its absence below is due to the view in depth.
        Assert.True(Icons.Find("Goal")!.IsActive);
        map.change2dOr3dMapView();
        game.Run(0.3);
        Assert.False(Icons.Find("Goal")!.IsActive);
    }

    [Fact]
    public void ANameBelowAnIconHasAWordALine()
    {
        SceneObject goal = game.Scene.Create("Goal", Player.Transform.Position + new Vector3(0f, 0f, 5f));
        goal.Add<mapObjectInformation>(static information => (information.typeName, information.name) = ("Objective", "Signal fire"));
        map.openOrCloseMap(true);
        game.Run(1);
        // The space in the name becomes a line break.
        Assert.Equal("Signal\nfire", Icons.Find("Goal")!.GetInChildren<Text>()!.Value);
    }

    /// <summary>What comes to the border of the small map shrinks on the way there.</summary>
    [Fact]
    public void IconsGrowAndShrinkSoftly()
    {
        SceneObject goal = game.Scene.Create("Goal", Player.Transform.Position + new Vector3(0f, 0f, 5f));
        goal.Add<mapObjectInformation>(static information => information.typeName = "Objective");
        game.Run(0.5);
        Element icon = Icons.Find("Goal")!.Get<Element>()!;
        float near = icon.Size.X;
        goal.Transform.Position += new Vector3(0f, 0f, 100f);
        // Long enough for the icon to have begun to shrink, but too short for it to be done; the
        // run below lets it finish at offScreenIconSize times its first width.
        game.Run(0.05);
        float between = icon.Size.X;
        game.Run(0.6);
        Assert.True(near > between && between > icon.Size.X, $"{near}, {between}, {icon.Size.X}");
        Assert.Equal(near * map.offScreenIconSize, icon.Size.X, 1f);
    }

    public void Dispose() => game.Dispose();
}
