/*
 * Checks the signs of being hit: the number over a target, each player's health bar, the arrows
 * round the view and the blood below a body. The tests harm somebody directly through setDamage or
 * applyDamage, let the game run briefly so that the display can follow, and then read the HUD's
 * objects. Arrows are the active children of "Wounds" except "Tint", which lies there too and is
 * no arrow. Attackers are often bare objects, since only their place matters.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What the player reads in a fight: one arrow for each attacker, to his side.</summary>
public sealed class WoundTests
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>Whoever tries weapons wants to know which hits hardest.</summary>
    [Theory]
    [InlineData("training-ground", "Armoury/shooting-target 1")]
    [InlineData("car", "Car")]
    public void TargetsAndVehiclesTellHowHardTheyWereHit(string level, string thing)
    {
        using TestGame game = TestGame.Load(level);
        game.Run(0.5);
        SceneObject target = game[thing];
        applyDamage.checkHealth(
            null, target, 12f, Vector3.Forward, target.Transform.Position, null, damageConstant: true, searchClosestWeakSpot: false);
        // The number is read after a single frame, while it is still on show.
        game.Frames(1);
        List<Text> numbers = [];
        game[$"{Player}/HUD/Numbers"].GetInChildren(numbers, includeInactive: true);
        Assert.Equal("12", Assert.Single(numbers).Value);
    }

    [Fact]
    public void EachOfTwoSeesHowMuchHeHasLeft()
    {
        using TestGame game = Party.OfTwo("fists", new(0f, 0f, -6f), new(4f, 0f, -6f));
        // Only the second player is harmed, so bars that showed the same health for both would be
        // noticed.
        game.Get<health>("Game/Players/Player 2/Character").takeHealth(30f);
        game.Frames(2);
        Assert.Equal([100f, 70f], new[] { 1, 2 }.Select(number =>
            game.Get<Slider>($"Game/Players/Player {number}/HUD/Vitals/Health").Value));
    }

    [Theory]
    [InlineData(-9f, 0f, -1f, 0f)]
    [InlineData(9f, 0f, 1f, 0f)]
    [InlineData(0f, -20f, 0f, -1f)]
    public void TheArrowPointsToTheSideOfTheAttacker(float x, float z, float right, float up)
    {
        using TestGame game = TestGame.Load("fists");
        game.Run(0.5);
        SceneObject player = game[$"{Player}/Character"];
        Transform view = game.Get<Camera>($"{Player}/Camera Rig/Pivot/View/Main Camera").Transform;
        // The camera may look up or down. Its forward is laid flat, so that "ahead" is a way along
        // the ground and the attacker's height doesn't change with the tilt.
        Vector3 ahead = (view.Forward with { Y = 0f }).Normalized(), side = view.Right;
        SceneObject attacker = game.Scene.Create("Attacker", player.Transform.Position + (side * x) + (ahead * z) + Vector3.UnitY);
        player.Get<health>()!.setDamage(
            10f, side, player.Transform.Position, attacker, null, damageConstant: true, searchClosestWeakSpot: false);
        game.Run(0.1);

        SceneObject arrow = Assert.Single(
            game[$"{Player}/HUD/Wounds"].Transform.ChildList.Select(child => child.Object), sign => sign.IsActive && sign.Name != "Tint");
        // An arrow without rotation points up, so turning the up vector by its rotation tells
        // where it points now.
        Vector3 points = Vector3.Transform(Vector3.UnitY, arrow.Transform.LocalRotation);
        // For two directions of length 1, a product above 0.7 means that they are at most about 45
        // degrees apart.
        Assert.True(Vector2.Dot(new Vector2(points.X, points.Y), new Vector2(right, up)) > 0.7f, $"points {points}");
    }

    /// <summary>Two arrows that run into each other would draw a zigzag.</summary>
    [Theory]
    [InlineData(15f, 1)]
    [InlineData(40f, 2)]
    public void ThoseWhoStandCloseTogetherShareAnArrow(float degreesApart, int arrows)
    {
        using TestGame game = TestGame.Load("fists");
        game.Run(0.5);
        SceneObject player = game[$"{Player}/Character"];
        for (int i = 0; i < 2; i++)
        {
            // The attackers stand at 60 and 75 degrees, or at 60 and 100. The first two share an
            // arrow, the others get one each.
            Vector3 way = Rotation.Euler(0f, 60f + (i * degreesApart), 0f).Rotate(Vector3.Forward);
            SceneObject attacker = game.Scene.Create("Attacker", player.Transform.Position + (way * 8f));
            player.Get<health>()!.setDamage(
                10f, way, player.Transform.Position, attacker, null, damageConstant: true, searchClosestWeakSpot: false);
        }

        game.Run(0.1);
        Assert.Equal(arrows, game[$"{Player}/HUD/Wounds"].Transform.ChildList.Count(sign => sign.Object.IsActive && sign.Name != "Tint"));
    }

    /// <summary>Where a level wants that, whoever is in view wears the sign himself, and no arrow points elsewhere.</summary>
    [Fact]
    public void AnAttackerInViewIsMarkedWhereHeStands()
    {
        using TestGame game = TestGame.Load("fists");
        game.Run(0.5);
        SceneObject player = game[$"{Player}/Character"];
        player.Get<damageScreenSystem>()!.showDamagePositionWhenEnemyVisible = true;
        Camera camera = game.Get<Camera>($"{Player}/Camera Rig/Pivot/View/Main Camera");
        Vector3 ahead = (camera.Transform.Forward with { Y = 0f }).Normalized();
        // He stands 9 ahead and 2 to the right, in view but not in its middle, so a sign that
        // merely sat in the centre would be off.
        SceneObject attacker = game.Scene.Create(
            "Attacker", player.Transform.Position + (ahead * 9f) + (camera.Transform.Right * 2f) + Vector3.UnitY);
        player.Get<health>()!.setDamage(
            10f, -ahead, player.Transform.Position, attacker, null, damageConstant: true, searchClosestWeakSpot: false);
        game.Run(0.1);

        SceneObject sign = Assert.Single(
            game[$"{Player}/HUD/Wounds"].Transform.ChildList.Select(child => child.Object), sign => sign.IsActive && sign.Name != "Tint");
        // Both are compared on the screen, where the sign may be up to 20 away along each axis.
        // The depth doesn't count.
        Vector3 apart = sign.Transform.Position - camera.ToScreen(attacker.Transform.Position);
        Assert.True(MathF.Abs(apart.X) < 20f && MathF.Abs(apart.Y) < 20f, $"{apart}");
    }

    [Fact]
    public void NoSignStaysWhereAnAttackerHasFallen()
    {
        using TestGame game = TestGame.Load("fists");
        game.Run(0.5);
        SceneObject player = game[$"{Player}/Character"], attacker = game["dummy"];
        player.Get<health>()!.setDamage(
            10f, Vector3.Forward, player.Transform.Position, attacker, null, damageConstant: true, searchClosestWeakSpot: false);
        game.Run(0.1);
        // The sign has to be there first, or its absence after the kill would prove nothing.
        Assert.Equal(1, CountSigns());
        attacker.Get<health>()!.killByButton();
        game.Run(0.1);
        Assert.Equal(0, CountSigns());

        int CountSigns() =>
            game[$"{Player}/HUD/Wounds"].Transform.ChildList.Count(static sign => sign.Object.IsActive && sign.Object.Name != "Tint");
    }

    /// <summary>The world waits for whoever reads alone: nobody strikes him, and nothing lies over what he reads.</summary>
    [Fact]
    public void AnArrowToTheLastAttackerCoversNoPage()
    {
        using TestGame game = TestGame.Load("fists");
        game.Run(0.5);
        SceneObject player = game[$"{Player}/Character"], wounds = game[$"{Player}/HUD/Wounds"];
        // The place among the siblings is noted before the hit, as an arrow brought to the front
        // would change it.
        int place = wounds.Transform.SiblingIndex;
        player.Get<health>()!.setDamage(
            10f, Vector3.Forward, player.Transform.Position, game["dummy"], null, damageConstant: true, searchClosestWeakSpot: false);
        game.Run(0.1);
        game.Tap(KeyCode.Tab);
        game.Run(0.3);
        // The wounds stay switched on while the page is open, yet must not have moved among their
        // siblings.
        Assert.Equal((true, place), (wounds.IsActive, wounds.Transform.SiblingIndex));
    }

    [Fact]
    public void BloodLiesOnTheGroundBelowTheDead()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" },
            {
              "template": "dummy", "name": "Dummy", "health": { "scorchMarkPrefab": "Dummy/Blood", "settings": { "layer": ["Default"] } },
              "children": [{ "name": "Blood", "position": [0, 1, 0], "MeshRenderer": { "shape": "box", "size": [1, 0.01, 1] } }],
            },
            """);
        game.Run(0.3);
        SceneObject blood = game["Dummy/Blood"];
        // The mark is named by its path and hidden as long as the dummy lives, although the level
        // has it as a visible box.
        Assert.False(blood.IsActive);
        game.Get<health>("Dummy").killByButton();
        Assert.True(blood.IsActive);
        // It began 1 above his feet and now lies just over the floor, 0.03 with 0.01 to spare
        // either way. No frame has run since the kill, so it is laid down at once.
        Assert.Equal(0.03f, blood.Transform.Position.Y, 0.01f);
    }
}
