/*
 * Hacks a turret through the panel on it and checks whose side it is on afterwards, and whether
 * the player gets his camera and legs back. The player is set down beside the panel and taps E, or
 * the device is used directly; E also leaves it again. Answers are read from the icons on the
 * panel's screen and not from fixed keys. The waits between the steps matter, since the panel
 * opens and closes over time.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The game of arrows on an enemy's back.</summary>
public sealed class HackedTurretTests
{
    /// <summary>
    /// In the same order as the icon names looked up in the test below, so that an index found
    /// there is the index of the key here.
    /// </summary>
    private static readonly KeyCode[] Keys = [KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.UpArrow, KeyCode.DownArrow];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ItFightsForWhoeverEntersItsArrowsAndWakesToAWrongOne(bool isRight)
    {
        using TestGame game = TestGame.Load("hacked-turret");
        playerController player = game.Get<playerController>(PuzzleGame.Player);
        game.Run(0.3);
        player.Transform.Position = new Vector3(0f, 0f, -1.2f);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        // Time for the panel to open and show its arrows, which are read from the screen further
        // down.
        game.Run(1.5);
        hackTerminal arrows = game.Get<hackTerminal>("Turret/Hack Panel/Arrows");
        Assert.True(arrows.checkHackState && player.usingDevice);
        List<RawImage> icons = [];
        game["Turret/Hack Panel/Arrows/Content/Screen/Window"].GetInChildren(icons);
        foreach (RawImage icon in icons)
        {
            int asked = Array.IndexOf(["arrow-left", "arrow-right", "arrow-up", "arrow-down"], icon.Texture!.Name);
            // The wrong key is the next one in the list, and the remainder brings the last back to
            // the first: down, index 3, becomes left, index 0.
            game.Scene.Input.Tap(Keys[isRight ? asked : (asked + 1) % 4]);
            game.Frames(2);
        }

        // The two flags must be opposite: a friend whose hack failed, or an enemy whose hack
        // didn't, fails here.
        Assert.Equal((isRight, !isRight), (game["Turret"].Tag == "friend", game.Get<manageAITarget>("Turret").hackFailed));
        game.Run(2);
        // After a wrong arrow he may still be at the panel and has to leave it by himself. After
        // the right ones he must have been let go already.
        if (player.usingDevice)
        {
            Assert.False(isRight);
            game.Tap(KeyCode.E);
        }

        // Either way the own eyes and legs are back, and stay.
        game.Run(3);
        Transform eyes = player.getPlayerCameraManager()!.getMainCamera()!.Transform;
        // While he hacks, the camera may be elsewhere. It has to hang below his own camera rig
        // again, and at its resting place there.
        Assert.True(eyes.IsAtOrBelow(player.getPlayerCameraManager()!.Transform));
        Assert.True(eyes.LocalPosition.Length() < 0.01f);
        Assert.False(player.usingDevice);
    }

    /// <summary>Most turrets only want time. Whoever asks for a pause meanwhile has one, and isn't shot for it.</summary>
    [Fact]
    public void AHackWaitsForTheEndOfAPause()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "turret", "position": [0, 0, 4] },
            """);
        playerController player = game.Get<playerController>(PuzzleGame.Player);
        game.Run(0.3);
        // Used directly, with no walk to the panel and no key.
        player.Get<usingDevicesSystem>()!.useCurrentDevice(game["Turret/Hack Panel"]);
        game.Run(1);
        game.Tap(KeyCode.Escape);
        game.Run(0.5);
        manageAITarget turret = game.Get<manageAITarget>("Turret");
        // The hack is still under way in the pause, neither finished nor broken off by it.
        Assert.Equal((true, true), (turret.hacking, game.Get<menuPause>("Game/Players/Player 1/HUD").gamePaused));
        game.Tap(KeyCode.Escape);
        // No arrow is entered: once the pause is over, time alone has to finish the hack.
        game.Run(3);
        Assert.Equal("friend", turret.Object.Tag);
    }

    /// <summary>The panel's window was still closing, there were no arrows, and the turret slept for ever.</summary>
    [Fact]
    public void WhoComesBackAtOnceFindsNewArrowsAndWakesItWhenHeLeaves()
    {
        using TestGame game = TestGame.Load("hacked-turret");
        playerController player = game.Get<playerController>(PuzzleGame.Player);
        game.Run(0.3);
        player.Transform.Position = new Vector3(0f, 0f, -1.2f);
        game.Run(0.3);
        hackTerminal arrows = game.Get<hackTerminal>("Turret/Hack Panel/Arrows");
        // E goes in, out and in again, 0.7 s apart, so the last comes soon after he left.
        foreach (bool isThere in new[] { true, false, true })
        {
            game.Tap(KeyCode.E);
            game.Run(0.7);
            Assert.Equal((isThere, isThere), (player.usingDevice, arrows.checkHackState));
        }

        game.Run(1.5);
        // The window must be open again for the new hack, and not shut by the closing that the
        // second E began.
        Assert.True(game["Turret/Hack Panel/Arrows/Content/Screen/Window"].IsActive && arrows.checkHackState);
        game.Tap(KeyCode.E);
        game.Run(0.1);
        // Leaving has to end the hack at once, for a turret that still counts as being hacked
        // would stay asleep.
        Assert.False(game.Get<manageAITarget>("Turret").hacking);
    }
}
