/*
 * Uses the options as a player would, by raising the events of sliders, switches and buttons, and
 * reads back what the scene, the players and the panels hold. Whether a choice lasts is tested by
 * loading a level again or by a second Scene over the same DataFolder, which shares nothing with
 * the first but its files. The choices are kept there in options.json, and two tests spoil that
 * file or its place. Frames must pass between a choice and the next Scene, so that it gets
 * written.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class OptionsTests
{
    [Fact]
    public void WhatWasChosenOnTheHomeScreenHoldsInTheGameAndNextTime()
    {
        using var game = TestGame.Load("home");
        game.Run(0.2);
        game.Get<Slider>("Home Menu/Options/Panel/Volume/Slider").Changed.Raise(30f);
        game.Get<Slider>("Home Menu/Options/Panel/Mouse/Slider").Changed.Raise(1.5f);
        game.Frames(1);
        // The slider counts in hundredths: 30 is a volume of 0.3, while the panel goes on showing
        // 30.
        Assert.Equal(0.3f, game.Scene.Audio.Volume, 0.001f);

        // A new program over the same files.
        var next = new Scene(new SceneOptions { DataFolder = game.Scene.Options.DataFolder });
        // Another level with another panel, so what was chosen on the home screen must reach the
        // player's HUD too.
        next.LoadLevel("training-ground");
        next.Frame(0.02);
        Assert.Equal(0.3f, next.Audio.Volume, 0.001f);
        Assert.Equal(1.5f, next.Find<playerInputManager>()!.mouseSensitivity);
        Assert.Equal("30", next.FindPath("Game/Players/Player 1/HUD/Options/Panel/Volume/Number")!.Get<Text>()!.Value);
    }

    [Fact]
    public void OptionsThatCanNotBeKeptAreToldSo()
    {
        using var game = TestGame.Load("pause");
        game.Run(0.2);
        // A folder with the file's name stands in its way, so writing must fail. It is made only
        // after the level has begun.
        Directory.CreateDirectory(Path.Combine(game.Scene.Options.DataFolder!, "options.json"));
        game.Get<Slider>("Game/Players/Player 1/HUD/Options/Panel/Volume/Slider").Changed.Raise(30f);
        game.ExpectError("cannot write", () => game.Frames(2));
        Assert.Contains(game.Scene.Roots, static root => root.Name == "Toast");
    }

    /// <summary>By its switch as by F11, which only changes what the screen shall do.</summary>
    [Fact]
    public void AFullScreenStaysFullNextTime()
    {
        using var game = TestGame.Load("home");
        game.Run(0.2);
        ScrollBar onHomeScreen = game.Get<ScrollBar>("Home Menu/Options/Panel/Full screen/Switch");
        // Makes sure that the choice below is a change.
        Assert.Equal(0f, onHomeScreen.Value);
        onHomeScreen.Changed.Raise(1f);
        game.Frames(2);
        Scene next = Begin();
        Assert.Equal((true, 1f), (next.Screen.FillsDisplay, SwitchIn(next).Value));

        // Set on the screen itself, past the switch. The frames that follow let the options notice
        // and keep it.
        next.Screen.FillsDisplay = false;
        next.Frame(0.02);
        next.Frame(0.02);
        Assert.False(Begin().Screen.FillsDisplay);

        // Each call is like a new start of the program: only the files in the folder carry over.
        Scene Begin()
        {
            var scene = new Scene(new SceneOptions { DataFolder = game.Scene.Options.DataFolder });
            scene.LoadLevel("pause");
            scene.Frame(0.02);
            return scene;
        }

        static ScrollBar SwitchIn(Scene scene) =>
            scene.FindPath("Game/Players/Player 1/HUD/Options/Panel/Full screen/Switch")!.Get<ScrollBar>()!;
    }

    [Fact]
    public void WhichWayTheMouseLooksIsKept()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.2);
        ScrollBar up = game.Get<ScrollBar>("Game/Players/Player 1/HUD/Options/Panel/Look up/Switch");
        up.Value = 0f;
        up.Changed.Raise(0f);
        game.Frames(2);
        game.Scene.ReloadLevel();
        game.Run(0.2);
        playerInputManager hand = game.Scene.Find<playerInputManager>()!;
        // Only up and down is turned round; left and right stays as it was.
        Assert.Equal((1, -1), (hand.horizontalCameraOrientation, hand.verticalCameraOrientation));
        Assert.Equal(0f, game.Get<ScrollBar>("Game/Players/Player 1/HUD/Options/Panel/Look up/Switch").Value);
    }

    [Fact]
    public void HowSomebodyPlaysWithFingersIsKept()
    {
        const string Page = "Game/Players/Player 1/HUD/Options/Panel";
        using var game = TestGame.Load("training-ground");
        game.Run(0.2);
        game.Get<Slider>($"{Page}/Finger/Slider").Changed.Raise(2f);
        ScrollBar help = game.Get<ScrollBar>($"{Page}/Aim help/Switch");
        help.Value = 0f;
        help.Changed.Raise(0f);
        // The game is paused while the button is pressed, and the last check makes sure that the
        // pause does not follow into the next level.
        game.Scene.Find<menuPause>()!.pause();
        game.Get<Button>($"{Page}/Touch").Clicked.Raise();
        game.Frames(2);
        Assert.True(game.Scene.Find<menuPause>()!.useTouchControls);
        game.Scene.LoadLevel("long-road");
        game.Run(0.2);
        Assert.Equal(2f, game.Scene.Find<playerInputManager>()!.rightTouchSensitivity);
        Assert.False(game.Scene.Find<playerCamera>()!.lookAtTargetEnabled);
        // The menu and the input each have a flag of their own, and both must agree.
        Assert.True(game.Scene.Find<menuPause>()!.useTouchControls && game.Scene.Find<inputManager>()!.useTouchControls);
        Assert.False(game.Scene.Find<menuPause>()!.gamePaused);
    }

    /// <summary>What a level or one of its events sets holds until the player chooses that very thing.</summary>
    [Fact]
    public void WhatNobodyChoseTheLevelDecides()
    {
        const string Page = "Game/Players/Player 1/HUD/Options/Panel";
        using var game = TestGame.Load("training-ground");
        playerInputManager hand = game.Scene.Find<playerInputManager>()!;
        // These stand for what a level brings along, so they are set before the first frame runs.
        // The call after it stands for an event during play.
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        (hand.mouseSensitivity, hand.leftTouchSensitivity, hand.verticalCameraOrientation,
            hand.touchCameraControl!.touchPad) = (0.4f, 0.7f, -1, false);
        game.Run(0.2);
        rig.setLookAtTargetEnabledState(false);
        game.Get<Slider>($"{Page}/Volume/Slider").Changed.Raise(30f);
        game.Get<Slider>($"{Page}/Finger/Slider").Changed.Raise(2f);
        game.Frames(2);
        // The finger's slider changes the right side only; the left keeps the level's 0.7, and the
        // mouse its 0.4.
        Assert.Equal((0.4f, 0.7f, 2f), (hand.mouseSensitivity, hand.leftTouchSensitivity, hand.rightTouchSensitivity));
        Assert.Equal((1, -1), (hand.horizontalCameraOrientation, hand.verticalCameraOrientation));
        Assert.False(rig.lookAtTargetEnabled || hand.touchCameraControl.touchPad);
        // The panel shows what the level set, though nobody chose it. Rounding takes away the
        // small error of the slider's value.
        Assert.Equal((0f, 0.4f),
            (game.Get<ScrollBar>($"{Page}/Aim help/Switch").Value, MathF.Round(game.Get<Slider>($"{Page}/Mouse/Slider").Value, 1)));
    }

    /// <summary>They share the loudspeakers, but each has a hand of his own: at once, and in the next level.</summary>
    [Fact]
    public void FriendsAtOneMachineLeaveEachOthersOptionsAlone()
    {
        using TestGame game = Party.OfTwo("camera-views", new Vector3(0f, 0f, -6f), new Vector3(2f, 0f, -6f));
        game.Get<Slider>("Game/Players/Player 1/HUD/Options/Panel/Volume/Slider").Changed.Raise(30f);
        game.Get<Slider>("Game/Players/Player 2/HUD/Options/Panel/Mouse/Slider").Changed.Raise(2f);
        game.Frames(2);
        // Player 1 sets the volume for both, but the mouse speed of player 2 leaves that of player
        // 1 at 1.
        Assert.Equal((0.3f, 1f, 2f), (game.Scene.Audio.Volume, Speed(1), Speed(2)));
        game.Scene.ReloadLevel();
        game.Run(0.3);
        Assert.Equal((0.3f, 1f, 2f), (game.Scene.Audio.Volume, Speed(1), Speed(2)));
        game.Get<Slider>("Game/Players/Player 2/HUD/Options/Panel/Volume/Slider").Changed.Raise(60f);
        game.Get<Slider>("Game/Players/Player 1/HUD/Options/Panel/Mouse/Slider").Changed.Raise(1.5f);
        // Now with the roles exchanged, and without a frame in between: both choices must work at
        // once.
        Assert.Equal((0.6f, 1.5f, 2f), (game.Scene.Audio.Volume, Speed(1), Speed(2)));

        // Looks the character up anew each time, because reloading the level replaces it.
        float Speed(int player) => game.Get<playerInputManager>($"Game/Players/Player {player}/Character").mouseSensitivity;
    }

    /// <summary>
    /// Among these, null is valid JSON but holds no options, and "loud" is text where a number
    /// belongs.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("""{ "Volume": "loud" }""")]
    public void ADamagedFileGivesTheOptionsTheGameCameWith(string content)
    {
        using var game = new TestGame();
        // The folder may not exist yet, and the file has to lie there before the level loads.
        Directory.CreateDirectory(game.Scene.Folder.Path);
        File.WriteAllText(Path.Combine(game.Scene.Folder.Path, "options.json"), content);
        game.Scene.LoadLevel("home");
        // The damage must be reported as an error and also told to the player in a toast, while
        // the volume stays at its full 1.
        game.ExpectError("options.json", () => game.Run(0.1));
        Assert.Equal(1f, game.Scene.Audio.Volume);
        Assert.Contains("options", game["Toast"].GetInChildren<Text>()!.Value);
    }
}
