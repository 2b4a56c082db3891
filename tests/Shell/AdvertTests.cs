/*
 * Checks the banner, the full-screen advert and the toast by what appears in the scene, with
 * clicks, messages and static calls as a level or its scripts would make them. A full-screen
 * advert takes time to load, so the tests ask for it, let the game run and look for its page with
 * Shown. The last test opens one during play and checks that time and cursor are given back.
 */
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
        // The same level is loaded over itself, which would leave two banners if the first one
        // stayed and the level brought another.
        game.Scene.LoadLevel("adverts");
        game.Frames(3);

        Assert.Single(game.Scene.Roots, root => root.Name == "Banner" && root.Object.Get<Canvas>() != null);
        Assert.Single(game.Scene.Roots, root => root.Object.Get<AdvertOrvane>() != null);

        // The buttons of the level call the one that is there.
        SceneObject banner = game.Scene.Roots.Single(root => root.Name == "Banner" && root.Object.Get<Canvas>() != null).Object;
        foreach (string button in new[] { "Hide", "Show" })
        {
            game.Get<Button>($"Canvas/Buttons/{button}").Click();
            Assert.Equal(button == "Show", banner.IsActive);
        }
    }

    /// <summary>Only the one that fits itself to the screen is as wide as that.</summary>
    [Theory]
    [InlineData("banner", 320f, 50f)]
    [InlineData("leaderBoard", 728f, 90f)]
    [InlineData("mediumRectangle", 300f, 250f)]
    [InlineData("iabBanner", 468f, 60f)]
    [InlineData("smartBanner", 1280f, 50f)]
    public void ABannerHasTheSizeThatTheLevelNames(string kind, float width, float height)
    {
        using var game = TestGame.FromObjects($$"""{ "name": "Adverts", "AdvertOrvane": { "advertisementSize": "{{kind}}" } }""");
        game.Frames(2);
        // Sizes are worked out here, before ActualSize is read.
        game.Scene.Interface.Arrange();
        Assert.Equal(new Vector2(width, height), game.Get<Element>("Banner/Box").ActualSize);
    }

    [Fact]
    public void AnAdvertAskedForEarlyAppearsWhenItIsLoaded()
    {
        using var game = TestGame.Load("adverts");
        game.Frames(2);
        game.Get<Button>("Canvas/Buttons/Full").Click();
        // The click came while the advert was still loading, so there is no page yet; the wish is
        // kept until it is ready.
        Assert.Null(Shown(game));

        game.RunUntil(() => Shown(game) != null, 3);
        Shown(game)!.GetInChildren<Button>()!.Click();
        game.Frames(2);
        Assert.Null(Shown(game));
    }

    /// <summary>Only who asked to see it sees it. Once it is there, loading it again changes nothing.</summary>
    [Theory]
    [InlineData("showInterstitial", true)]
    [InlineData("showInterstitialImmediately", false)]
    [InlineData("loadInterstitialAd", false)]
    public void AnAdvertThatIsStillLoadingAppearsOnlyForWhoAskedForIt(string ask, bool appears)
    {
        using var game = TestGame.Load("adverts");
        game.Frames(2);
        // Taken before anything is asked, and compared at the end: neither showing nor loading
        // again may put another request in its place.
        AdvertRequest? request = Orvane_Adverts_Connector.i_request;
        Ask();
        game.Run(2);
        Assert.Equal(appears, Shown(game) != null);
        if (!appears)
        {
            // The advert is ready by now. Loading again has to leave it alone, so that the next
            // call can show it within two frames.
            AdvertOrvane_Interstitial.loadInterstitialAd();
            AdvertOrvane_Interstitial.showInterstitialImmediately();
            game.Frames(2);
            Assert.NotNull(Shown(game));
        }

        Assert.Same(request, Orvane_Adverts_Connector.i_request);

        // Send answers whether a method was found, so a wrong name fails here and isn't taken for
        // an advert that stays away.
        void Ask() => Assert.True(game["Full-screen advert"].Send($"_{ask}"));
    }

    [Fact]
    public void WithoutABannerThereIsNothingToShow()
    {
        // An empty game has neither banner nor advert, so each static call has to end in its
        // logged message and not in an exception.
        using var game = new TestGame();
        game.ExpectError("Show - Null", AdvertOrvane.showBanner);
        game.ExpectError("Hide - Null", AdvertOrvane.hideBanner);
        game.ExpectError("Show - Im", AdvertOrvane_Interstitial.loadInterstitialAd);
        game.ExpectError("Show - Null", AdvertOrvane_Interstitial.showInterstitial);
    }

    [Theory]
    [InlineData(25)]
    [InlineData(250)]
    public void AToastGoesByItself(int framesASecond)
    {
        // A frame lasts 0.04 s or 0.004 s, and the toast must go by seconds, not by frames. It is
        // still there after 0.08 + 1.7 = 1.78 s in the slow case, and gone after 0.008 + 2.2 =
        // 2.208 s in the fast one.
        using var game = new TestGame { FrameLength = 1.0 / framesASecond };
        Toast.showText("Hello");
        game.Frames(2);
        Assert.NotNull(game.Scene.FindObject("Toast"));
        game.Run(1.7);
        Assert.NotNull(game.Scene.FindObject("Toast"));
        game.Run(0.5);
        Assert.Null(game.Scene.FindObject("Toast"));
    }

    /// <summary>
    /// The level has an object of the same name, to which the messages are sent; the Canvas tells
    /// the page from it. Null means that no page is open.
    /// </summary>
    private static SceneObject? Shown(TestGame game) =>
        game.Scene.Roots.FirstOrDefault(root => root.Name == "Full-screen advert" && root.Object.Get<Canvas>() != null)?.Object;

    /// <summary>During a level, too: the game waits for it, and it closes as other pages do.</summary>
    [Theory]
    [InlineData(KeyCode.Escape)]
    [InlineData(KeyCode.Return)]
    public void AnAdvertInALevelWaitsForAnyWayOut(KeyCode key)
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.3);
        game.Scene.Create("Adverts").Add<AdvertOrvane_Interstitial>().ShowInterstitialOnLoad = true;
        game.Frames(1);
        AdvertOrvane_Interstitial.showInterstitial();
        game.RunUntil(() => Shown(game) != null, 3);
        game.Frames(2);
        // While the page is open the game stands still and the cursor can be seen.
        Assert.Equal((0f, true), (game.Scene.Time.Scale, game.Scene.Input.Cursor.IsVisible));
        game.Tap(key);
        game.Frames(3);
        Assert.Null(Shown(game));
        Assert.Equal((1f, false), (game.Scene.Time.Scale, game.Scene.Input.Cursor.IsVisible));
        // The key that closed the advert must not open the pause menu as well.
        Assert.False(game.Get<menuPause>("Game/Players/Player 1/HUD").gamePaused);
    }
}
