/*
 * Checks how menuPause holds a player still and gives back what it took. A test loads a level,
 * lets it run for 0.2 seconds, calls hold with a set of claims and later lets go, and looks at the
 * cursor, canOpenMenu, the parts of the HUD or IsStill. The last three tests use the level for
 * two, where player 1 has keyboard and mouse; in the last two, player 2 has the gamepad plugged in
 * as number 1. The tests share no state, since each loads a game of its own.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Menus, devices and views that hold a player, one over the other.</summary>
public sealed class HoldTests
{
    private const string Player = "Game/Players/Player 1";

    private const claims Device = claims.cursor | claims.device;

    [Fact]
    public void ThreeDeepThePlayerIsFreeWhenTheLastLetsGo()
    {
        using var game = TestGame.Load("pause");
        game.Run(0.2);
        menuPause hud = game.Get<menuPause>($"{Player}/HUD");
        callCounter[] holders = [.. Enumerable.Range(0, 3).Select(_ => game["Ball"].Add<callCounter>())];
        hud.hold(holders[0], Device);
        hud.hold(holders[1], claims.fullScreenMenu);
        hud.hold(holders[2], claims.cursor);
        Assert.False(hud.canOpenMenu());
        // Let go in another order than taken: the checks at the top run before each release, so
        // they see three, then two, then one holder left. The second pass also sees what the click
        // of the first did to the cursor.
        foreach (int next in new[] { 1, 2, 0 })
        {
            Assert.True(game.Scene.Input.Cursor.IsVisible && IsStill(game));
            game.Tap(KeyCode.Mouse0);
            hud.letGo(holders[next]);
        }

        Assert.False(game.Scene.Input.Cursor.IsVisible || IsStill(game));
        Assert.True(hud.canOpenMenu());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoIsDestroyedOrSwitchedOffLetsGo(bool isDestroyed)
    {
        using var game = TestGame.Load("pause");
        game.Run(0.2);
        game.Get<menuPause>($"{Player}/HUD").hold(game["Ball"].Add<callCounter>(), Device);
        Assert.True(IsStill(game));
        if (isDestroyed)
        {
            game.Scene.Destroy(game["Ball"]);
        }
        else
        {
            game["Ball"].SetActive(false);
        }

        // Nobody calls letGo here, so the scene gets two frames in which the loss of the holder
        // may be noticed.
        game.Frames(2);
        Assert.False(IsStill(game) || game.Scene.Input.Cursor.IsVisible);
    }

    [Fact]
    public void WhatOthersTookStaysTaken()
    {
        using var game = TestGame.Load("pause");
        game.Run(0.2);
        menuPause hud = game.Get<menuPause>($"{Player}/HUD");
        // Controller and camera are stopped directly, past any hold. If letGo switched both on
        // regardless of who had stopped them, IsStill would be false at the end.
        game.Get<playerController>($"{Player}/Character").changeScriptState(false);
        game.Get<playerCamera>($"{Player}/Camera Rig").pauseOrPlayCamera(false);
        hud.hold(hud, claims.fullScreenMenu);
        hud.letGo(hud);
        Assert.True(IsStill(game));
    }

    [Fact]
    public void PartsOfTheHudAreFoundWhereverTheyAre()
    {
        using var game = TestGame.Load("pause");
        game.Run(0.2);
        menuPause hud = game.Get<menuPause>($"{Player}/HUD");
        hudProbe display = game[$"{Player}/Character"].Add<hudProbe>(), bars = game[$"{Player}/HUD/Help"].Add<hudProbe>();
        bars.isOverlay = true;
        hud.hold(hud, claims.fullScreenMenu);
        Assert.Equal((true, false), (display.isShown, bars.isShown));
        // The same holder asks again, and the new claim replaces the old one: the overlay returns
        // although nobody let go of fullScreenMenu. That is why a single letGo suffices below.
        hud.hold(hud, claims.hud);
        Assert.Equal((false, true), (display.isShown, bars.isShown));
        hud.letGo(hud);
        Assert.True(display.isShown && bars.isShown);
    }

    [Fact]
    public void AClickInOnePlayersWindowLeavesTheCursorThere()
    {
        using var game = TestGame.Load("two-players");
        game.Run(0.2);
        menuPause host = game.Get<menuPause>($"{Player}/HUD");
        host.hold(host, claims.fullScreenMenu);
        game.Tap(KeyCode.Mouse0);
        game.Frames(2);
        Assert.True(game.Scene.Input.Cursor.IsVisible);
        host.letGo(host);
        Assert.False(game.Scene.Input.Cursor.IsVisible);
    }

    /// <summary>The guest's button for jumping is the one that presses buttons in menus.</summary>
    [Fact]
    public void AMenuAnswersOnlyThePlayerWhoOpenedIt()
    {
        using var game = TestGame.Load("two-players");
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.2);
        // Runs on through both rounds, so player - 1 clicks are expected before the right press
        // and player after it: 0 and 1 in the first round, 1 and 2 in the second.
        int clicks = 0;
        for (int player = 1; player <= 2; player++)
        {
            string hud = $"Game/Players/Player {player}/HUD";
            game.Get<Button>($"{hud}/Options/Panel/Title/Back").Clicked.Add(() => clicks++);
            menuPause menus = game.Get<menuPause>(hud);
            menus.hold(menus, claims.fullScreenMenu, game[$"{hud}/Options"]);
            game.Frames(2);
            game.Scene.Interface.Focus(game.Get<Button>($"{hud}/Options/Panel/Title/Back"));
            Assert.Equal(player == 1, game.Scene.Input.Cursor.IsVisible);

            // The first push only shows where the focus is; with a gamepad it shows anyway, and nothing lies to the side.
            bool isHost = player == 1;
            Push(isHost);
            Push(!isHost);
            Press(!isHost);
            Assert.Equal(player - 1, clicks);
            Press(isHost);
            Assert.Equal(player, clicks);

            // The button lets the game pause.
            menus.pause();
            // Without this the host's hold would last into the second round, and the cursor would
            // still be visible when the guest's menu is checked.
            menus.letGo(menus);
            game.Frames(2);
        }

        void Push(bool byKeyboard)
        {
            game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadX, byKeyboard ? 0f : 1f);
            game.Tap(byKeyboard ? KeyCode.DownArrow : KeyCode.F12);
            game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadX, 0f);
            game.Frames(2);
        }

        void Press(bool byKeyboard)
        {
            game.Tap(byKeyboard ? KeyCode.Return : KeyCode.Gamepad1Button0);
            game.Frames(2);
        }
    }

    /// <summary>Each has a focus, and neither takes the other's away.</summary>
    [Fact]
    public void TwoPlayersUseTheirMenusAtOnce()
    {
        using var game = TestGame.Load("two-players");
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.2);
        // Indexed by the player's number, so entry 0 has no player and must stay 0.
        int[] clicks = new int[3];
        for (int player = 1; player <= 2; player++)
        {
            // A for loop has one variable for all its passes. A lambda that captured player itself
            // would find 3 there when a button is clicked, past the end of clicks.
            int who = player;
            string hud = $"Game/Players/Player {player}/HUD";
            game.Get<Button>($"{hud}/Options/Panel/Title/Back").Clicked.Add(() => clicks[who]++);
            menuPause menus = game.Get<menuPause>(hud);
            menus.hold(menus, claims.fullScreenMenu, game[$"{hud}/Options"]);
            game.Frames(2);
            game.Scene.Interface.Focus(game.Get<Button>($"{hud}/Options/Panel/Title/Back"));
        }

        // The first push only shows where the focus is; with a gamepad it shows anyway, and nothing lies to the side.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadX, 1f);
        game.Tap(KeyCode.DownArrow);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadX, 0f);
        game.Frames(2);
        // The second round shows that no press took away the other's focus: the counts go from [0,
        // 1, 1] to [0, 2, 2].
        for (int i = 1; i <= 2; i++)
        {
            game.Tap(KeyCode.Return);
            game.Frames(2);
            game.Tap(KeyCode.Gamepad1Button0);
            game.Frames(2);
            Assert.Equal([0, i, i], clicks);
        }
    }

    /// <summary>
    /// Needs both character and camera to be stopped. Where a test expects false, one of the two
    /// being free is enough.
    /// </summary>
    private static bool IsStill(TestGame game) =>
        !game.Get<playerController>($"{Player}/Character").canMove && !game.Get<playerCamera>($"{Player}/Camera Rig").cameraCanBeUsed;
}
