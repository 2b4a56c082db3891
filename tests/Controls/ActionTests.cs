/*
 * Plays small levels through TestGame to check how keys, gamepads and touch labels reach the game.
 * A test loads a room, feeds Scene.Input, lets the game run for some seconds or frames, and reads
 * the outcome from components or from the answers of inputManager. The runs between an input and
 * its check matter, because the game takes notice of input as it runs. Where inputManager is asked
 * directly, a group index and an action index go together, the second counting within the first.
 * Each test loads and disposes a game of its own, so none depends on another.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Keys and gamepads do what players bound to them.</summary>
public sealed class ActionTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// The last case is the exception: with a gamepad plugged in and mixing forbidden, Space is
    /// ignored and the count is 0. The others expect 2, one jump for each press, including Space
    /// beside a gamepad when mixing is allowed.
    /// </summary>
    [Theory]
    [InlineData(false, KeyCode.Space, true)]
    [InlineData(true, KeyCode.Gamepad1Button0, true)]
    [InlineData(true, KeyCode.Space, true)]
    [InlineData(true, KeyCode.Space, false)]
    public void EachPressJumpsOnce(bool hasGamepad, KeyCode key, bool mixes)
    {
        using var game = TestGame.Load("actions");
        game.Get<inputManager>("Game/Input Manager").allowKeyboardAndGamepad = mixes;
        if (hasGamepad)
        {
            game.Scene.Input.PlugGamepad(1, "Test pad");
        }

        game.Run(0.5);
        int jumps = 0;
        for (int press = 0; press < 2; press++)
        {
            // Held for longer than the jump lasts.
            game.Scene.Input.Press(key);
            // The key stays down for the whole 3 seconds of counting, so a jump that repeated
            // while the key is held would push the total above 2.
            jumps += CountJumps(game, 3);
            game.Scene.Input.Release(key);
            // Time with the key up separates the presses; without it the second could pass for a
            // continuation of the first.
            game.Run(0.2);
        }

        Assert.Equal(hasGamepad && key == KeyCode.Space && !mixes ? 0 : 2, jumps);
    }

    /// <summary>A gamepad has no button for the missions.</summary>
    [Fact]
    public void ALineOfHintsNamesOnlyWhatTheDeviceHasKeysFor()
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.2);
        SceneObject line = game.Scene.Create("Line");
        Text text = line.Add<Text>();
        line.Add<keyHint>(
            static hint => hint.words = "Jump  {Jump}     Missions  {Objectives}\n"
                + "Drag  {Pointer}     Zoom  {Map Closer}, {Map Wider}     Leave  {Activate Device}");
        // The hint writes into the Text beside it while the game runs, so frames must pass before
        // the value is read.
        game.Frames(2);
        // A label whose placeholder has no key on the current device goes with it. On the keyboard
        // "Drag  {Pointer}" is dropped and the second line starts at "Zoom"; on the gamepad
        // "Missions  {Objectives}" is dropped and "Drag" appears.
        Assert.Equal("Jump  Space     Missions  O\nZoom  R, F     Leave  E", text.Value);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(1);
        // A button of the pad is used before the second reading, so that the pad is the device in
        // hand and not merely plugged in.
        game.Tap(KeyCode.Gamepad1Button3);
        game.Run(0.5);
        Assert.Equal("Jump  A\nDrag  Right stick + A     Zoom  Triggers     Leave  Y", text.Value);
    }

    /// <summary>Gamepads lead a pointer by a stick.</summary>
    [Fact]
    public void NobodyIsToldHowToDragWithAMouse()
    {
        using var game = TestGame.Load("power-wheel");
        game.Run(0.2);
        game.Tap(KeyCode.U);
        game.Run(0.2);
        List<keyHint> hints = [];
        game.Scene.FindAll(hints);
        // The search goes by words, the template with its placeholders, because the shown text may
        // lack parts of it. The hint must be on screen for its Text to be filled, hence the key
        // and the wait before.
        Text help = hints.Find(static hint => hint.words.Contains("off it"))!.Get<Text>()!;
        Assert.Equal("Drag them onto the wheel, or off it.", help.Value);
    }

    /// <summary>Touch buttons bear the names of what they do.</summary>
    [Theory]
    [InlineData("Photo  {Take Photo}    Photos  {Photo Album}    Away  {Phone}", "Photo    Photos    Away  Phone")]
    [InlineData("Run  {Run}\nHold on  {Jump}\nJump  {Jump}", "Run\nHold on  Jump\nJump")]
    [InlineData("{Jump} over it, and jump  {Jump}", "Jump over it, and jump  Jump")]
    public void ALineForFingersNamesNothingTwice(string words, string read)
    {
        using var phone = TestGame.LoadOnPhone("on-foot");
        phone.Run(0.2);
        SceneObject line = phone.Scene.Create("Line");
        Text text = line.Add<Text>();
        line.Add<keyHint>(hint => hint.words = words);
        phone.Frames(2);
        // A placeholder turns into the name on the touch button, unless the label before it
        // already says that name: "Run  {Run}" gives "Run", but "Hold on  {Jump}" gives "Hold on
        // Jump". In the third case "jump" ends a longer phrase, so the name stays.
        Assert.Equal(read, text.Value);
    }

    /// <summary>"Turn with , and .." says nothing.</summary>
    [Fact]
    public void KeysOfSignsAreReadByTheirNames()
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.2);
        SceneObject line = game.Scene.Create("Line");
        Text text = line.Add<Text>();
        line.Add<keyHint>(static hint => hint.words = "Turn with {Roll Left} and {Roll Right}.");
        game.Frames(2);
        // A key that is itself a punctuation mark is put in quotation marks, so it can't be
        // mistaken for the punctuation of the sentence.
        Assert.Equal("Turn with “,” and “.”.", text.Value);
    }

    /// <summary>
    /// The lamp shows whether a pull has fired, as firing switches it. From 0.4 to 1 the trigger
    /// never came back to 0, so the lamp stays as it was; the pull to 1 after the 0 is a new one
    /// and turns it off. Letting go changes nothing.
    /// </summary>
    [Fact]
    public void OnePullOfATriggerFiresOnce()
    {
        using var game = TestGame.Load("actions");
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Run(0.1);

        // The first press of anything wakes the actions up.
        game.Tap(KeyCode.Gamepad1Button3);
        var seen = new List<bool>();
        foreach (float pull in new[] { 0.4f, 1f, 0f, 1f, 0f })
        {
            game.Scene.Input.MoveGamepad(1, GamepadAxis.RightTrigger, pull);
            game.Run(0.2);
            seen.Add(game.Get<Light>("lamp-post/Lamp").Enabled);
        }

        Assert.Equal([true, true, true, false, false], seen);
        game.Scene.Input.UnplugGamepad(1);
        game.Run(0.1);
        // Exactly one entry for plugging in and one for unplugging, in that order. Other log
        // entries are filtered out, so they can't upset the comparison.
        Assert.Equal(["Gamepad added", "Gamepad removed"],
            game.Scene.Log.Entries.Select(entry => entry.Text).Where(text => text.StartsWith("Gamepad", StringComparison.Ordinal)));
    }

    /// <summary>
    /// Pushes of 1, 1, -1, 0, 1 must answer true, false, false, false, true for getKeyDown: holding
    /// doesn't count again, and swinging over to the left is no press of the right. For the two
    /// mouse wheel types all five answers are false.
    /// </summary>
    [Theory, FrameByFrame]
    [InlineData(inputManager.buttonType.getKeyDown, true)]
    [InlineData(inputManager.buttonType.posMouseWheel, false)]
    [InlineData(inputManager.buttonType.negMouseWheel, false)]
    public void APushOfTheDirectionPadCountsOnceAndIsNoTurnOfTheMouseWheel(inputManager.buttonType type, bool counts)
    {
        using var game = TestGame.Load("actions");
        inputManager table = game.Get<inputManager>("Game/Input Manager");
        game.Scene.Input.PlugGamepad(1, "Test pad");
        int weapons = table.getAxesListIndexByName("Weapons");
        // The action is looked up by its button rather than by a fixed position, so reordering the
        // group doesn't break the test.
        int next = table.multiAxesList[weapons].axes.FindIndex(action => action.joystickButton == inputManager.joystickButtons.RightDPadX);
        List<bool> answers = [];
        foreach (float push in new[] { 1f, 1f, -1f, 0f, 1f })
        {
            game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadX, push);
            // Exactly one frame per push: a press is new for a single frame, and a longer run
            // would miss it.
            game.Frames(1);
            answers.Add(table.checkPlayerInputButtonFromMultiAxesList(weapons, next, type, 1, false, false));
        }

        Assert.Equal([counts, false, false, false, counts], answers);
    }

    /// <summary>Weapons, powers and vehicles share "Fire" and "Aim".</summary>
    [Theory, FrameByFrame]
    [InlineData(GamepadAxis.RightTrigger, inputManager.joystickButtons.RightTrigger, 1f)]
    [InlineData(GamepadAxis.DPadX, inputManager.joystickButtons.LeftDPadX, -1f)]
    public void EverybodyWhoAsksHearsEachPullAndRelease(GamepadAxis axis, inputManager.joystickButtons button, float push)
    {
        using var game = TestGame.Load("actions");
        inputManager table = game.Get<inputManager>("Game/Input Manager");
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Run(0.1);
        // Actions that want the shift button held are passed over, since nothing holds it here.
        // Both searches use the same condition, so the second is sure to find an action in the
        // group that the first picked.
        int group = table.multiAxesList.FindIndex(known => known.axes.Exists(one => one.joystickButton == button && !one.withShift));
        int action = table.multiAxesList[group].axes.FindIndex(one => one.joystickButton == button && !one.withShift);
        // One row per frame: the push arrives (down), is held (neither), is let go (up), stays at
        // rest (neither). For the direction pad the push is -1, so a negative value must count as
        // pressed too.
        foreach ((float value, bool down, bool up) in new[] { (push, true, false),
            (push, false, false), (0f, false, true), (0f, false, false) })
        {
            game.Scene.Input.MoveGamepad(1, axis, value);
            game.Frames(1);
            // The question is put twice within one frame. If the first answer used up the press or
            // the release, the second asker would hear nothing.
            for (int asker = 0; asker < 2; asker++)
            {
                Assert.Equal((down, up), (Asks(inputManager.buttonType.getKeyDown), Asks(inputManager.buttonType.getKeyUp)));
            }
        }

        bool Asks(inputManager.buttonType type) => table.checkPlayerInputButtonFromMultiAxesList(group, action, type, 1, false, false);
    }

    /// <summary>
    /// With Escape the same key opens and closes the menu; with BackQuote another key opens and
    /// Escape closes.
    /// </summary>
    [Theory]
    [InlineData(KeyCode.Escape)]
    [InlineData(KeyCode.BackQuote)]
    public void WhoLetsGoWhileNobodyListensIsHeardLater(KeyCode opens)
    {
        using var game = TestGame.Load("actions");
        int releases = 0;
        // An extra listener for the release of "Run" is added to the player's own list, so the
        // test can count how often that release is reported. The key behind it is the left shift
        // pressed below.
        var release = new playerInputManager.Axes { Name = "Run", buttonPressType = inputManager.buttonType.getKeyUp };
        release.buttonEvent.Add(() => releases++);
        game.Get<playerInputManager>(Character).multiAxesList.Add(new() { axesName = "Movement", axes = [release] });
        game.Run(0.2);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Run(0.2);

        // Who holds the key all through goes on.
        Press(opens);
        // Opened and closed again with the shift key still down: nothing was released, so the
        // count must stay 0. A menu that reported held keys as let go would fail here.
        Press(KeyCode.Escape);
        Assert.Equal(0, releases);
        Press(opens);
        // This time the key goes up while the menu is open. The release isn't reported yet, but it
        // must not be lost either: it arrives once, after the menu closes.
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.Run(0.2);
        Assert.Equal(0, releases);
        Press(KeyCode.Escape);
        game.Run(0.2);
        Assert.Equal(1, releases);

        void Press(KeyCode key)
        {
            game.Tap(key);
            game.Run(0.1);
        }
    }

    /// <summary>Nobody rises into the sky while he reads his map.</summary>
    [Fact]
    public void AMenuTakesTheKeysOfAVehicleOutOfTheHands()
    {
        using var game = TestGame.Load("flyer");
        game.Run(0.3);
        playerController player = game.Get<playerController>(Character);
        // Seats the player directly, with no walk to the vehicle; the run that follows gives him
        // time to take the controls.
        game.Scene.Find<vehicleHUDManager>()!.getIKDrivingSystem()!.setDriverExternally(player.Object);
        game.Run(1.5);
        game.Scene.Input.Press(KeyCode.Space);
        game.Run(0.7);
        Transform flyer = player.getCurrentVehicle()!.Transform;
        // The lower bound proves that Space lifts the flyer at all, without which the check at the
        // end would pass for a vehicle that never moved.
        Assert.InRange(flyer.Position.Y, 1f, 8f);
        game.Tap(KeyCode.Tab);
        // The key goes up only after the menu has been opened, so the vehicle must stop obeying it
        // without seeing that release itself.
        game.Scene.Input.Release(KeyCode.Space);
        game.Run(5);
        // Confirms that the menu really is open. Five seconds of further climbing would show as a
        // height above the 15 allowed below.
        Assert.False(player.isFree(claims.playerMenu));
        Assert.InRange(flyer.Position.Y, 1f, 15f);
    }

    /// <summary>Its battery is empty, but he still holds the button.</summary>
    [Fact]
    public void WhoLosesHisGamepadInTheAirComesDown()
    {
        using TestGame game = Party.OfTwo("jetpack", new Vector3(-2f, 0f, -6f), new Vector3(2f, 0f, -6f));
        playerController guest = Friends.Find(game, 2);
        game.Tap(KeyCode.Gamepad1Button1);
        guest.Get<jetpackSystem>()!.enableOrDisableJetpack(true);
        game.Scene.Input.Press(KeyCode.Gamepad1Button0);
        game.Run(1);
        Assert.True(guest.usingJetpack && !guest.playerOnGround);
        // No release is ever sent for the button. Losing the device must count as letting go, or
        // the jetpack would go on lifting him.
        game.Scene.Input.UnplugGamepad(1);
        game.RunUntil(() => guest.playerOnGround, 4);
    }

    /// <summary>As soon as its second is over, and only then.</summary>
    [Fact]
    public void WhatIsHeldForASecondHappensOnce()
    {
        // With a delay of 1 second, nothing has happened after 0.96 and one event after 1.08. Two
        // more seconds of holding add none, nor does the release, nor a fresh hold of only 0.5
        // seconds.
        using var game = TestGame.Load("actions");
        game.Run(0.1);
        int happened = 0;
        actionInputDelaySystem hold = game.Get<actionInputDelaySystem>("Long Press");
        hold.actionDelay = 1f;
        hold.actionEvent.Add(() => happened++);
        game.Scene.Input.Press(KeyCode.E);
        game.Run(0.96);
        Assert.Equal(0, happened);
        game.Run(0.12);
        Assert.Equal(1, happened);
        game.Run(2);
        game.Scene.Input.Release(KeyCode.E);
        game.Run(0.2);
        Assert.Equal(1, happened);
        game.Hold(0.5, KeyCode.E);
        Assert.Equal(1, happened);
    }

    /// <summary>
    /// The colour of the lamp tells the presses apart. Half a second is too short for the long
    /// press and leaves it white, 0.8 seconds changes it, and a short press of 0.2 seconds brings
    /// white back.
    /// </summary>
    [Fact]
    public void ALongPressIsNotATap()
    {
        using var game = TestGame.Load("actions");
        Light lamp = game.Get<Light>("lamp-post/Lamp");
        game.Run(0.2);
        game.Hold(0.5, KeyCode.E);
        game.Run(0.2);
        Assert.Equal(Colour.White, lamp.Colour);
        game.Hold(0.8, KeyCode.E);
        game.Run(0.2);
        Assert.NotEqual(Colour.White, lamp.Colour);
        game.Hold(0.2, KeyCode.E);
        game.Run(0.2);
        Assert.Equal(Colour.White, lamp.Colour);
    }

    /// <summary>
    /// Gamepad numbers are slots that don't close up: after the first is unplugged, the second is
    /// still asked for as number 2, and its trigger still answers for the first action of the
    /// weapons.
    /// </summary>
    [Fact]
    public void APlayerKeepsItsGamepadWhileAnEarlierOneIsUnplugged()
    {
        using var game = TestGame.Load("actions");
        inputManager table = game.Get<inputManager>("Game/Input Manager");
        game.Scene.Input.PlugGamepad(1, "First");
        game.Scene.Input.PlugGamepad(2, "Second");
        game.Run(0.1);
        game.Scene.Input.UnplugGamepad(1);
        game.Scene.Input.MoveGamepad(2, GamepadAxis.RightTrigger, 1f);
        game.Run(0.1);
        int weapons = table.getAxesListIndexByName("Weapons");
        Assert.True(table.getJoystickButtonFromMultiAxesList(weapons, 0, inputManager.buttonType.getKey, 2, false));
    }

    /// <summary>
    /// In each case one of the three numbers is out of range, below or above, while the others are
    /// valid. The answer must be a plain false and not an exception.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, 1)]
    [InlineData(99, 0, 1)]
    [InlineData(0, -1, 1)]
    [InlineData(0, 99, 1)]
    [InlineData(0, 0, -1)]
    [InlineData(0, 0, 4)]
    public void WhatIsNotThereIsNotPressed(int group, int action, int gamepad)
    {
        using var game = TestGame.Load("actions");
        game.Get<inputManager>("Game/Input Manager").allowKeyboardAndGamepad = false;
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Run(0.1);
        // Both the keyboard and the gamepad have been used, so a wrong index that slipped through
        // to some real action would have had input to find.
        game.Hold(0.1, KeyCode.Gamepad1Button0, KeyCode.Space);
        Assert.False(game.Get<inputManager>("Game/Input Manager")
            .checkPlayerInputButtonFromMultiAxesList(group, action, inputManager.buttonType.getKey, gamepad, false, false));
    }

    [Fact, FrameByFrame]
    public void EveryDeviceMovesTheDialsAndTheDeadDoNot()
    {
        using var game = TestGame.Load("axes");
        playerInputManager player = game.Get<playerInputManager>(Character);
        game.Run(0.1);
        game.Scene.Input.Press(KeyCode.D);
        game.Run(0.2);
        // The mouse reports movement, not a position that lasts, so it is read after a single
        // frame, whereas the D key is simply held. Only the sign of the vertical value is checked,
        // as its size depends on scaling.
        game.Scene.Input.MoveMouseBy(new(0f, 20f));
        game.Frames(1);
        Assert.Equal(new(1f, 0f), player.getPlayerMovementAxis("keys"));
        Assert.True(player.getPlayerMovementAxis("mouse") is { X: 0f, Y: > 0f });
        Assert.Equal("1.0, 0.0", game.Get<Text>("Axis Dials/Walk/Numbers").Value);

        game.Scene.Input.Release(KeyCode.D);
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, -1f);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        game.Run(0.2);
        // "keys" and "mouse" name the two axes, not the devices: the left stick answers for the
        // first and the right stick for the second.
        Assert.Equal((new(0f, -1f), new(1f, 0f)), (player.getPlayerMovementAxis("keys"), player.getPlayerMovementAxis("mouse")));

        // The sticks stay pushed through both taps of E. Zero on both axes therefore comes from
        // the tap alone, and after the second tap the old value is back without the stick having
        // moved.
        game.Tap(KeyCode.E);
        game.Run(0.1);
        Assert.Equal((default, default), (player.getPlayerMovementAxis("keys"), player.getPlayerMovementAxis("mouse")));
        game.Tap(KeyCode.E);
        game.Run(0.1);
        Assert.Equal(new(0f, -1f), player.getPlayerMovementAxis("keys"));
    }

    /// <summary>
    /// The counter covers the current thread and the comparison is exact, so a single small object
    /// made by any of the five questions fails the test. The second of play beforehand keeps
    /// allocations of first use out of the measurement.
    /// </summary>
    [Fact]
    public void AskingForActionsTakesNoMemory()
    {
        using var game = TestGame.Load("actions");
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Hold(1, KeyCode.Gamepad1Button3);
        inputManager table = game.Get<inputManager>("Game/Input Manager");
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int action = 0; action < 5; action++)
        {
            table.checkPlayerInputButtonFromMultiAxesList(2, action, inputManager.buttonType.getKeyDown, 1, false, false);
        }

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>Also one that isn't the first, because another was unplugged.</summary>
    [Fact]
    public void WhoPlaysAlonePlaysWithWhicheverGamepadHeTakes()
    {
        using var game = TestGame.Load("on-foot");
        InputState input = game.Scene.Input;
        input.PlugGamepad(1, "First");
        input.PlugGamepad(3, "Third");
        game.Run(0.2);
        // Slot 3 comes first although slot 1 was plugged in before it, and it comes again at the
        // end: a player can change to another gamepad and back at any moment.
        foreach (int slot in new[] { 3, 1, 3 })
        {
            Vector3 place = game[Character].Transform.Position;
            input.MoveGamepad(slot, GamepadAxis.LeftX, 1f);
            game.Run(0.5);
            input.MoveGamepad(slot, GamepadAxis.LeftX, 0f);
            Assert.True(Vector3.Distance(place, game[Character].Transform.Position) > 0.5f, $"gamepad {slot}");
            // The first tap stops time (scale 0) and the second starts it again (scale 1). The
            // pair must be complete, or the next gamepad would be tried in a halted game.
            foreach (float scale in new[] { 0f, 1f })
            {
                game.Tap(InputState.GamepadButton(slot, 7));
                game.Run(0.2);
                Assert.Equal(scale, game.Scene.Time.Scale);
            }
        }

        // One key press is enough to hand control back to the keyboard, so the jump is now named
        // by its key and not by a gamepad button, though both pads are still plugged in.
        game.Tap(KeyCode.W);
        game.Frames(2);
        Assert.Equal("Space", game.Get<playerInputManager>(Character).getButtonKey("Jump"));
    }

    /// <summary>On foot a button does one thing at a time. Whoever lets two actions share one says here why nobody can mean both.</summary>
    [Fact]
    public void ActionsThatCanBeMeantAtOneTimeHaveButtonsOfTheirOwn()
    {
        (string One, string Other, string Because)[] apart =
        [
            ("Crouch", "Move Vertically", "one needs ground, the other no weight"),
            ("Crouch", "Dash", "one needs ground, the other air below the feet"),
            ("Move Vertically", "Dash", "one needs to be without weight, the other to fall"),
            ("Reload", "Throw Back", "weapons, or powers"),
            ("Strike", "Shield", "fists and weapons, or powers"),
            ("Second Trigger", "Powers", "a trigger that does something keeps the press for itself"),
            ("Next Weapon", "Change Gravity", "something to choose from in the hands, or nothing"),
            ("Next Weapon", "Next Gun", "on foot, or at the wheel"),
            ("Next Gun", "Change Gravity", "at the wheel, or on foot"),
            ("Draw Weapon", "Usual Gravity", "whoever comes back from another gravity draws nothing"),
            ("Look At Target", "Scanner", "the visor has the view"),
            ("Phone", "Powers", "one who takes powers in hand puts the phone away"),
            ("Take Photo", "Throw Back", "the phone, or powers"),
        ];
        using var game = TestGame.Load("actions");
        string[] onFoot = ["Movement", "Camera", "Weapons", "Gravity", "Powers", "Things"];
        List<inputManager.Axes> actions = [.. game.Get<inputManager>("Game/Input Manager").multiAxesList
            .Where(group => onFoot.Contains(group.axesName)).SelectMany(static group => group.axes)
            .Where(static action => action.joystickButton != inputManager.joystickButtons.None)];
        // Guards the check below: if the group names no longer matched, the list would be empty
        // and no clash could ever be found.
        Assert.True(actions.Count > 15);
        // Compares each action with those after it, so a pair comes up once. A clash needs the
        // same button and the same use of shift, but different names and meanings, and no entry in
        // the table above. The selected text names both actions and the button, so a failure says
        // what to change or to explain.
        Assert.Empty(
            from one in actions
            from other in actions.Skip(actions.IndexOf(one) + 1)
            where one.joystickButton == other.joystickButton && one.withShift == other.withShift && one.Name != other.Name
                && Meaning(one) != Meaning(other)
                && !apart.Any(pair => IsPair(pair.One, pair.Other, one, other) || IsPair(pair.Other, pair.One, one, other))
            select $"{one.Name} and {other.Name} on {one.joystickButton}");

        // An action may declare that it means the same as another through sameAs; without that it
        // stands for itself. Two actions with one meaning may share a button freely.
        static string Meaning(inputManager.Axes action) => action.sameAs.Length > 0 ? action.sameAs : action.Name;
        // Matches by name or by meaning, so an entry for one action also covers those declared the
        // same as it. The order matters here, which is why the query asks both ways round.
        static bool IsPair(string first, string second, inputManager.Axes one, inputManager.Axes other) =>
            (first == one.Name || first == Meaning(one)) && (second == other.Name || second == Meaning(other));
    }

    /// <summary>Holding Back is no way into the menu, and the button that is pressed meanwhile doesn't do what it does alone.</summary>
    [Fact]
    public void AGamepadsBackGivesTheOtherButtonsASecondMeaning()
    {
        using var game = TestGame.Load("weapon-slots");
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        menuPause menus = game.Get<menuPause>("Game/Players/Player 1/HUD");
        SceneObject wheel = game["Game/Players/Player 1/HUD/Weapon Wheel/Wheel"];
        // Button 6 is Back. It is held before button 5 goes down, and that combination opens the
        // weapon wheel.
        game.Scene.Input.Press(Button(6));
        game.Run(0.1);
        game.Scene.Input.Press(Button(5));
        game.Run(0.3);
        Assert.True(wheel.IsActive);

        // Whichever is let go first.
        game.Scene.Input.Release(Button(6));
        // Back goes up first, while the other button is still held. Its release must not open the
        // menu, as it has already served as a modifier; tapped alone further down, it does open
        // it.
        game.Run(0.1);
        game.Scene.Input.Release(Button(5));
        game.Run(0.3);
        Assert.Equal((false, false), (wheel.IsActive, menus.playerMenuActive));

        game.Tap(Button(6));
        game.Run(0.3);
        Assert.True(menus.playerMenuActive);

        static KeyCode Button(int number) => InputState.GamepadButton(1, number);
    }

    /// <summary>With a pistol in the holster, the button that brings back the usual gravity leaves it there.</summary>
    [Fact]
    public void WhoComesDownFromAWallWithAGamepadDrawsNoPistol()
    {
        using var game = TestGame.Load("gravity-power");
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Run(0.3);
        playerController hero = game.Get<playerController>(Character);
        // Sets him up on a wall: "up" now points along X, and he is moved next to the surface he
        // is to stand on. The run lets him settle before the button is tried.
        hero.Get<gravitySystem>()!.setNormal(Vector3.UnitX);
        hero.Get<Rigidbody>()!.MoveTo(new Vector3(-11.9f, 5f, 0f));
        game.Run(1);
        // The same button is pushed twice. The first push finds him on the wall and only restores
        // the usual gravity; the second finds gravity already usual and draws the weapon, which
        // shows that the button does work for weapons.
        for (int press = 0; press < 2; press++)
        {
            game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadY, 1f);
            game.Run(0.1);
            game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadY, 0f);
            // Long enough for the change of gravity, and for drawing a weapon if the push caused
            // it, to show in the checks.
            game.Run(3);
            Assert.Equal(Vector3.UnitY, hero.currentNormal);
            Assert.Equal(press == 1, hero.weaponsManager!.isUsingWeapons());
        }
    }

    /// <summary>
    /// Counts rises of the body by stepping frame by frame, taking the ground to be near height 0.
    /// Two thresholds keep one jump from counting twice: it counts on passing 0.4 and is over only
    /// at 0.1 or below. Heights of 0.5, 0.3, 0.5 make one jump; 0.5, 0.05, 0.5 make two.
    /// </summary>
    private static int CountJumps(TestGame game, double seconds)
    {
        int jumps = 0;
        Transform body = game[Character].Transform;
        bool isUp = false;
        for (double passed = 0; passed < seconds; passed += game.FrameLength)
        {
            game.Frames(1);
            // Must come before isUp is renewed, as it compares the new height with the state of
            // the frame before.
            jumps += body.Position.Y > 0.4f && !isUp ? 1 : 0;
            isUp = body.Position.Y > 0.4f || (isUp && body.Position.Y > 0.1f);
        }

        return jumps;
    }

    /// <summary>Where running is forbidden, nobody runs on because he held the key when he came.</summary>
    [Fact]
    public void WhatIsSwitchedOffWhileItsKeyIsHeldEnds()
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.5);
        playerController hero = game.Get<playerController>(Character);
        game.Scene.Input.Press(KeyCode.W);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Run(0.8);
        Assert.True(hero.running);
        // The action is switched off while both keys are down and neither is released afterwards,
        // so the running has to end through the switch itself. The check before it makes sure that
        // he was running.
        hero.playerInput!.setPlayerInputActionState(false, "Movement", "Run");
        game.Run(0.1);
        Assert.False(hero.running);
    }
}
