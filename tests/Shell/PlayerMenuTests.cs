/*
 * Drives the player's menus with simulated keys, and partly by direct calls, then reads back which
 * page is active, whether the cursor shows and whether the world still moves. A test builds its
 * own game, lets it run a moment where the scene needs it, gives its input and looks at the
 * result. The tests share no state, just the path to the player and a helper that names the open
 * page. Input has to come before the frames that are meant to show its effect.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class PlayerMenuTests
{
    private const string Player = "Game/Players/Player 1";

    [Fact]
    public void MenusOpenFollowEachOtherAndCloseBeforeThePause()
    {
        using var game = TestGame.Load("player-menus");
        game.Run(0.5);
        game.Tap(KeyCode.Tab);
        Assert.Equal("Inventory", Open(game));
        Assert.True(game.Scene.Input.Cursor.IsVisible);
        // Taken while the menu is open, and used twice: a second of W must leave it as it is, and
        // half a second of W after closing must carry him more than 0.3 beyond it.
        float place = game[$"{Player}/Character"].Transform.Position.Z;
        game.Hold(1, KeyCode.W);
        Assert.Equal(place, game[$"{Player}/Character"].Transform.Position.Z, 0.01f);
        Assert.Equal(4.4f, game.Get<Image>($"{Player}/HUD/Inventory/Page/Blur").Material!.GetFloat("_Size"), 0.001f);

        game.Tap(KeyCode.Mouse0);
        Assert.True(game.Scene.Input.Cursor.IsVisible);
        // Starts from the inventory, so the taps are PageDown, PageUp, PageDown. It ends on the
        // map, and Escape is thus tried on another page than the one Tab opened.
        foreach (string expected in new[] { "Map", "Inventory", "Map" })
        {
            game.Tap(expected == "Inventory" ? KeyCode.PageUp : KeyCode.PageDown);
            Assert.Equal(expected, Open(game));
            game.Frames(1);
        }

        game.Tap(KeyCode.Escape);
        Assert.Equal("", Open(game));
        Assert.Equal(1f, game.Scene.Time.Scale);
        Assert.False(game.Scene.Input.Cursor.IsVisible);
        // Page, time and cursor are checked right after Escape, but the blur gets a second before
        // it has to be gone.
        game.Run(1);
        Assert.False(game[$"{Player}/HUD/Hidden/Blur"].IsActive);
        game.Hold(0.5, KeyCode.W);
        Assert.True(game[$"{Player}/Character"].Transform.Position.Z > place + 0.3f);
    }

    /// <summary>Whoever hits a key by accident presses it again.</summary>
    [Fact]
    public void EachMenuClosesWithTheKeyThatOpenedIt()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        foreach (KeyCode key in new[] { KeyCode.Tab, KeyCode.I, KeyCode.M, KeyCode.O, KeyCode.U, KeyCode.F3, KeyCode.BackQuote })
        {
            game.Tap(key);
            game.Run(0.3);
            Assert.True(game.Scene.Input.Cursor.IsVisible, $"{key} opens nothing");
            game.Tap(key);
            // The cursor has to be hidden again before the next key's turn, otherwise that key
            // would meet a menu left open by the one before.
            game.Run(0.3);
            Assert.False(game.Scene.Input.Cursor.IsVisible, $"{key} closes nothing");
        }
    }

    [Theory]
    [InlineData(KeyCode.Tab)]
    [InlineData(KeyCode.I)]
    [InlineData(KeyCode.BackQuote)]
    public void TheDeadOpenNothingThatWouldHideTheWayBack(KeyCode key)
    {
        using var game = TestGame.Load("player-menus");
        game.Run(0.5);
        game.Get<health>($"{Player}/Character").takeConstantDamage(500f);
        // The key comes 0.2 seconds after the deadly blow, before the wait for the pause menu to
        // report him dead. A menu opened in this gap would still be active when that wait ends.
        game.Run(0.2);
        game.Tap(key);
        game.RunUntil(() => game.Get<menuPause>($"{Player}/HUD").dead);
        Assert.False(game.Get<menuPause>($"{Player}/HUD").playerMenuActive);
        Assert.False(game[$"{Player}/HUD/Console/Window"].IsActive);
    }

    [Fact]
    public void TheConsoleDoesNotOpenOverAnotherMenu()
    {
        using var game = TestGame.Load("player-menus");
        game.Run(0.5);
        // The order matters: Tab opens the inventory, the console's key must leave it as it is,
        // and Escape closes it.
        foreach (KeyCode key in new[] { KeyCode.Tab, KeyCode.BackQuote, KeyCode.Escape })
        {
            game.Tap(key);
            game.Frames(1);
            Assert.Equal(key == KeyCode.Escape ? "" : "Inventory", Open(game));
            Assert.False(game[$"{Player}/HUD/Console/Window"].IsActive);
        }

        Assert.False(game.Scene.Input.Cursor.IsVisible);
    }

    [Fact]
    public void FingersGetTheirControlsBackAfterAMenu()
    {
        using var game = TestGame.LoadOnPhone("player-menus");
        game.Run(0.5);
        // The same call opens in the first round and closes in the second. The jump button changes
        // with it, while the cursor has to be visible both times.
        foreach (bool isOpen in new[] { true, false })
        {
            game.Get<samplePlayerMenu>($"{Player}/HUD/Inventory").openOrClose();
            game.Frames(2);
            Assert.Equal((!isOpen, true), (game[$"{Player}/HUD/Touch Controls/Panel/Jump"].IsActive, game.Scene.Input.Cursor.IsVisible));
        }
    }

    [Fact]
    public void WithoutMenusTheirKeysDoNothing()
    {
        // A HUD with no menus at all. The calls have to come back without an exception and leave
        // the index at 0.
        using var game = TestGame.FromText("""{ "objects": [{ "name": "HUD", "menuPause": {} }] }""");
        menuPause hud = game.Get<menuPause>("HUD");
        hud.openOrClosePlayerMenu(true, null, false);
        hud.openNextPlayerOpenMenu();
        hud.openPreviousPlayerOpenMenu();
        hud.openOrClosePlayerMenu();
        Assert.Equal(0, hud.currentPlayerMenuInfoIndex);
    }

    [Theory]
    [InlineData(0.3f, 0f, -1)]
    [InlineData(0.5f, 1f, 1)]
    public void SwitchesRestAtTheNearerEnd(float released, float rests, int orientation)
    {
        using var game = TestGame.Load("pause");
        game.Frames(1);
        ScrollBar bar = game.Get<ScrollBar>($"{Player}/HUD/Options/Panel/Look up/Switch");
        bar.Value = released;
        // The call moves the bar itself and also writes the orientation to the character: 0.3 goes
        // to 0 and gives -1, while 0.5, the very middle, goes to 1 and gives 1.
        game.Get<menuPause>($"{Player}/HUD").setVerticalCameratOrientationValue(bar);
        Assert.Equal((rests, orientation), (bar.Value, game.Get<playerInputManager>($"{Player}/Character").verticalCameraOrientation));
    }

    /// <summary>
    /// Joins the names of the active pages. None gives an empty text, and two at once give
    /// "Inventory Map", which matches no expected name and so fails as well.
    /// </summary>
    private static string Open(TestGame game) => string.Join(
        ' ', new[] { "Inventory", "Map" }.Where(menu => game[$"{Player}/HUD/{menu}/Page"].IsActive));
}
