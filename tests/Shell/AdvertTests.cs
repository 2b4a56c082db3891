using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class AdvertTests
{
    [Fact]
    public void TheBannerStaysOneAcrossLevels()
    {
        using var game = TestGame.Load("adverts");
        game.Frames(2);
        game.Scene.LoadLevel("adverts");
        game.Frames(3);

        Assert.Single(game.Scene.Roots, root => root.Name == "Banner" && root.Object.Get<Canvas>() != null);
        Assert.Single(game.Scene.Roots, root => root.Object.Get<AdvertOrvane>() != null);
    }

    [Fact]
    public void AnAdvertAskedForEarlyAppearsWhenItIsLoaded()
    {
        using var game = TestGame.Load("adverts");
        game.Frames(2);
        game.Get<Button>("Canvas/Buttons/Full").Click();
        Assert.Null(Shown(game));

        game.RunUntil(() => Shown(game) != null, 3);
        Shown(game)!.GetInChildren<Button>()!.Click();
        game.Frames(2);
        Assert.Null(Shown(game));
    }

    [Fact]
    public void AToastGoesByItself()
    {
        using var game = new TestGame();
        Toast.showText("Hello");
        game.Frames(2);
        Assert.NotNull(game.Scene.FindObject("Toast"));
        game.Run(3);
        Assert.Null(game.Scene.FindObject("Toast"));
    }

    private static SceneObject? Shown(TestGame game) =>
        game.Scene.Roots.FirstOrDefault(root => root.Name == "Full-screen advert" && root.Object.Get<Canvas>() != null)?.Object;
}
