using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two friends on one machine, each with a map of his own, don't lose each other.</summary>
public sealed class FriendsMarksTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("shared-map");

    private Transform Second => game["Game/Players/Player 2/Character"].Transform;

    /// <summary>The first one stands at (-4, 0, 0) and looks along z. There is a deck over the ground, where x is 3 to 13.</summary>
    [Theory]
    [InlineData(-4f, 0f, 5f, false, "")]
    [InlineData(-4f, 0f, 15f, false, "")]
    [InlineData(-4f, 0f, 15f, true, "sign")]
    [InlineData(-4f, 0f, 5f, true, "")]
    [InlineData(-4f, 0f, 60f, false, "sign")]
    [InlineData(-4f, 0f, -4f, false, "")]
    [InlineData(-4f, 0f, -18f, false, "arrow")]
    [InlineData(8f, 3f, 0f, false, "arrow")]
    public void AFriendIsMarkedOnTheScreenWhileHeIsFarOrHidden(float x, float y, float z, bool isHidden, string sign)
    {
        game.Scene.Create("Ground", new Vector3(0f, -1f, 0f)).Add<BoxCollider>(static ground => ground.Size = new Vector3(200f, 2f, 200f));
        if (isHidden)
        {
            game.Scene.Create("Wall", new Vector3(0f, 2f, 2.5f)).Add<BoxCollider>(static wall => wall.Size = new Vector3(30f, 12f, 0.2f));
        }

        Second.Position = new Vector3(x, y, z);
        game.Run(1.5);
        objectiveIconInfo icon = Icon(1, "Objective Icons").Get<objectiveIconInfo>()!;
        string seen = icon.Get<Element>()!.Opacity < 0.1f ? "" : icon.onScreenIcon!.IsActive ? "sign" : icon.offScreenIcon!.IsActive ? "arrow" : "";
        Assert.Equal(sign, seen);
    }

    /// <summary>In the colour in which he sees himself, and nobody is led to himself.</summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    public void EachStandsOnTheMapAndCompassOfTheOther(int viewer, int friend)
    {
        game.Run(0.5);
        Colour colour = game.Get<mapSystem>($"Game/Players/Player {friend}/HUD").playerMapIcon!.Get<Image>()!.Colour;
        Assert.NotEqual(colour, game.Get<mapSystem>($"Game/Players/Player {viewer}/HUD").playerMapIcon!.Get<Image>()!.Colour);
        foreach (string place in (string[])["Map View/Window/Icons", "Map View/Compass/Things"])
        {
            Assert.Equal(colour, Icon(viewer, place).Get<Image>()!.Colour);
            Assert.True(Icon(viewer, place).IsActive);
        }
    }

    /// <summary>Alone there is nobody to look for.</summary>
    [Fact]
    public void WhoPlaysAloneIsNotMarked()
    {
        using var alone = TestGame.Load("map");
        alone.Run(0.3);
        Assert.Null(markRegister.Of(alone.Scene).find(alone["Game/Players/Player 1/Character"]));
    }

    public void Dispose() => game.Dispose();

    private SceneObject Icon(int viewer, string place) =>
        Assert.Single(game[$"Game/Players/Player {viewer}/HUD/{place}"].Transform.ChildList, static icon => icon.Object.Name == "Character").Object;
}
