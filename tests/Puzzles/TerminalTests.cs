/*
 * Operates code locks (terminal, computer, padlock) as a player would, by keys, pointer, gaze,
 * gamepad and touch, and reads the outcome from screen texts, lock flags and the gate. Many tests
 * begin with PuzzleGame, which has the player at the device already; the others load a level and
 * walk up or press the use key themselves. Type and Tap feed the keyboard and let frames pass, so
 * a text is read only after its keys were handled. Some tests restore a lock from saved values
 * instead, and then nobody types at all.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Screens that want a code.</summary>
public sealed class TerminalTests
{
    [Fact]
    public void OnlyTheRightCodeOpensTheGateWithKeysAndWithThePointer()
    {
        using var puzzle = new PuzzleGame("access-terminal");
        TestGame game = puzzle.Game;
        Type(game, "1111");
        Assert.True(puzzle.Heard("wrong"));
        // The wrong code stays on the screen until the next key. As the keys below end at "1234"
        // and not at "11111234", the first new digit starts the code afresh.
        Assert.Equal(("Wrong code", "1111"), (State(), game.Get<Text>("Terminal/Screen/Code").Value));

        foreach (char key in "1234")
        {
            puzzle.Click($"Terminal/Screen/Keys/{key}");
        }

        Assert.True(puzzle.Heard("solved"));
        Assert.Equal(("Unlocked", "1234"), (State(), game.Get<Text>("Terminal/Screen/Code").Value));
        game.Run(3);
        Assert.True(puzzle.IsGateOpen());

        // Whoever solved it has the own view and legs back.
        Assert.False(puzzle.Character.usingDevice);
        Vector3 place = puzzle.Character.Transform.Position;
        game.Hold(0.5, KeyCode.S);
        Assert.True(Vector3.Distance(place, puzzle.Character.Transform.Position) > 0.3f);

        string State() => game.Get<Text>("Terminal/Screen/State").Value;
    }

    /// <summary>On its keys a hand would seem to press them still.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AHandRestsOnAWallButOnNoTerminal(bool isWall)
    {
        using var game = TestGame.Load("access-terminal");
        Transform terminal = game["Terminal"].Transform;
        SceneObject user = game["Game/Players/Player 1/Character"];
        if (isWall)
        {
            // The wall takes the very place of the terminal, which is switched off so that the
            // hand can find nothing but the wall.
            game.Scene.Wall(terminal.Position + Vector3.UnitY, new Vector3(3f, 2f, 0.14f));
            terminal.Object.SetActive(false);
        }

        // It is to his left.
        user.Transform.SetPose(terminal.ToWorldPoint(new Vector3(-0.2f, 0f, -0.42f)), terminal.Rotation * Rotation.Euler(0f, 90f, 0f));
        game.Run(2);
        Assert.Equal(isWall, user.GetInChildren<handsOnSurfaceIKSystem>()!.handsToSurfaceInfoList.Exists(static hand => hand.surfaceFound));
    }

    /// <summary>That of the presses, not of their value.</summary>
    [Fact]
    public void DigitsOfASlowFrameKeepTheirOrder()
    {
        using var puzzle = new PuzzleGame("access-terminal");
        // All three go down in one frame, from the digit row and the keypad mixed. Sorted by value
        // they would read "123"; the order of the presses gives "312".
        puzzle.Game.Tap(KeyCode.Alpha3, KeyCode.Keypad1, KeyCode.Alpha2);
        Assert.Equal("312", puzzle.Game.Get<Text>("Terminal/Screen/Code").Value);
    }

    /// <summary>Nothing holds him there, and he has no cursor: he looks at the keys.</summary>
    [Fact]
    public void WhoWalksUpToATerminalPressesWhatHeLooksAt()
    {
        using var game = TestGame.Load("walk-up-terminal");
        playerController user = game.Get<playerController>("Game/Players/Player 1/Character");
        SceneObject mark = game["Game/Players/Player 1/HUD/Device Mark"];
        game.Run(0.5);
        Assert.True(mark.IsActive);
        foreach (char key in "12")
        {
            // The gaze has to rest on the key before E is tapped, because E presses whatever is
            // looked at. The camera is asked for anew for each key.
            Gaze.Rest(game, user.getPlayerCameraManager()!.getMainCamera()!.Transform,
                game[$"Terminal/Screen/Keys/{key}"].Transform.Position);
            game.Tap(KeyCode.E);
            game.Frames(2);
        }

        Assert.Equal("12", game.Get<Text>("Terminal/Screen/Code").Value);
        game.Run(2);
        Assert.True(game["Gate/Doors"].Transform.LocalPosition.Y < 0f);
        // Walking off is enough to end the use here: no key is pressed to leave, and the mark goes
        // out with it.
        user.Transform.Position = new Vector3(-1f, 0f, -6f);
        game.Run(0.5);
        Assert.False(mark.IsActive || user.usingDevice);
    }

    /// <summary>Only his own key for it does nothing here.</summary>
    [Fact]
    public void UsualGravityComesBackForWhoeverIsAtATerminalToo()
    {
        using var puzzle = new PuzzleGame("access-terminal");
        playerController user = puzzle.Character;
        Assert.True(user.usingDevice);
        user.gravityManager!.gravityPowerEnabled = true;
        // This slanted normal has length 1 (0.36 + 0.64), so its Y can be compared with 0.8 as it
        // is. Switching the power off by the player's own input must leave it slanted while he is
        // at the terminal.
        user.gravityManager.setNormal(new Vector3(0.6f, 0.8f, 0f));
        user.gravityManager.inputSetGravityPowerState(false);
        puzzle.Game.Run(1);
        Assert.Equal(0.8f, user.currentNormal.Y, 0.01f);

        // Unlike the input above, this call does set the normal upright again, and it is checked
        // before he leaves. Only after Escape is the body itself compared with it, to within one
        // degree.
        user.gravityManager.deactivateGravityPower();
        puzzle.Game.Run(1);
        Assert.Equal(Vector3.UnitY, user.currentNormal);
        puzzle.Game.Tap(KeyCode.Escape);
        puzzle.Game.Run(1.5);
        Assert.False(user.usingDevice);
        Assert.Equal(0f, Maths.Angle(user.Transform.Up, Vector3.UnitY), 1f);
        Vector3 place = user.Transform.Position;
        puzzle.Game.Hold(0.5, KeyCode.S);
        Assert.True(Vector3.Distance(place, user.Transform.Position) > 0.3f);
    }

    /// <summary>Nobody types a code twice, and what it opened is open.</summary>
    [Theory]
    [InlineData("access-terminal", "Terminal")]
    [InlineData("computer", "Computer")]
    public void ALoadedLockIsAsOpenAsItWas(string level, string path)
    {
        using TestGame game = TestGame.Load(level);
        // Found by its type, as the two levels name their device differently; the name is compared
        // further down.
        SceneObject device = game.Scene.Find<touchedDevice>()!.Object;
        var kept = new savedValues();
        // This one value stands for the whole save. No code is typed, so the gate can open only
        // because GoOn acts on it.
        kept.put("unlocked", true);
        ((ISavedProgress)device.Get<touchedDevice>()!).GoOn(kept);
        game.Run(4);
        Assert.Equal(path, device.Name);
        Assert.True(game["Gate/Doors"].Transform.LocalPosition.Y < 0f);
        // Opening the lock from a save must not put anybody at the device.
        Assert.False(device.Get<electronicDevice>()!.usingDevice);
    }

    [Fact]
    public void ALoadedPadlockHasOpenedItsChest()
    {
        using TestGame game = TestGame.Load("padlock");
        var kept = new savedValues();
        // The flag is all that is handed over. The wheels are not touched, yet both the padlock
        // and the chest it guards must end up open.
        kept.put("unlocked", true);
        ((ISavedProgress)game.Get<padlockSystem>("Padlock")).GoOn(kept);
        game.Run(1);
        Assert.True(game.Get<chestSystem>("Chest").opened && game.Get<padlockSystem>("Padlock").unlocked);
    }

    /// <summary>
    /// Runs once with the padlock untouched on its chest and once with the player using it, since a
    /// wheel can be saved in either state.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WheelsThatSomebodyHasTurnedStandSoInALoadedGame(bool isInHisHands)
    {
        using TestGame game = TestGame.LoadToSave("padlock");
        if (isInHisHands)
        {
            game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0f, 0f, 0.6f);
            game.Run(0.5);
            game.Tap(KeyCode.E);
            game.Run(2);
        }

        padlockSystem padlock = game.Scene.Find<padlockSystem>()!;
        Assert.Equal(isInHisHands, padlock.usingDevice);
        // Wheels count from 0, so turning wheel 1 to 3 makes the code "030".
        padlock.checkNumber(padlock.wheels[1], 3);
        game.Run(2);
        Quaternion turned = padlock.wheels[1].wheelTransform!.LocalRotation;
        game.SaveAndLoad();
        game.Run(2);
        // Looked up again, so that the checks below read the padlock of the loaded game and not
        // the one from before.
        padlock = game.Scene.Find<padlockSystem>()!;
        Assert.Equal("030", padlock.getCurrentCodeOnWheels());
        // A quaternion and its negative are the same rotation, hence the absolute value. A dot
        // product above 0.999 allows for about five degrees between the two, less than one would
        // see as another digit.
        Assert.True(MathF.Abs(Quaternion.Dot(turned, padlock.wheels[1].wheelTransform!.LocalRotation)) > 0.999f);
    }

    /// <summary>A slip costs one digit, and nothing once one has left.</summary>
    [Fact]
    public void AWrongDigitIsTakenBack()
    {
        using var puzzle = new PuzzleGame("access-terminal");
        Type(puzzle.Game, "12");
        // The first use leaves the terminal and the second comes back. That drops the "12": after
        // "15" and one delete the screen shows "1", where a kept code would show "121".
        puzzle.Use();
        puzzle.Use();
        Type(puzzle.Game, "15");
        puzzle.Click("Terminal/Screen/Keys/delete");
        Assert.Equal("1", puzzle.Game.Get<Text>("Terminal/Screen/Code").Value);
        // From "1" the code grows to "129", Backspace makes it "12", and "34" completes "1234".
        // The delete key on the screen and the one on the keyboard thus do the same.
        Type(puzzle.Game, "29");
        Tap(puzzle.Game, KeyCode.Backspace);
        Type(puzzle.Game, "34");
        Assert.True(puzzle.Game.Get<accessTerminal>("Terminal").unlocked);
    }

    [Fact]
    public void AGamepadAloneTypesTheCode()
    {
        using TestGame game = TestGame.Load("access-terminal");
        InputState input = game.Scene.Input;
        input.PlugGamepad(1, "Pad");
        game.Run(1.5);
        // Button 3 uses the device, button 0 below presses the key in focus.
        Press(3);
        game.Run(0.8);
        Assert.True(game.Get<accessTerminal>("Terminal").usingDevice);

        // From key to key with the stick; the first push shows where one is.
        input.MoveGamepad(1, GamepadAxis.LeftX, 1f);
        game.Frames(2);
        // The stick goes back to the middle between pushes, so that each push counts as one step.
        input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        game.Frames(2);
        foreach (char key in "1234")
        {
            // Step is called again and again until the focus is on the wanted key; if it is there
            // already, the first call says so and the stick doesn't move.
            game.RunUntil(() => Step(key), 10);
            Press(0);
        }

        Assert.True(game.Get<accessTerminal>("Terminal").unlocked);

        // Needs something in focus already, which the first push of the stick has seen to. It
        // moves at most one key per call and tells whether the focus had arrived before that.
        bool Step(char key)
        {
            SceneObject focused = game.Scene.Interface.Focused!.Object, wanted = game[$"Terminal/Screen/Keys/{key}"];
            Vector2 way = focused.Get<Element>()!.Offset - wanted.Get<Element>()!.Offset;
            if (focused == wanted)
            {
                return true;
            }

            // Goes along the longer way first. With the focus 2 to the right of the wanted key and
            // 1 below it, way is (2, -1): the stick is pushed to X -1, and a later call sees to
            // the Y.
            bool isAside = MathF.Abs(way.X) > MathF.Abs(way.Y);
            input.MoveGamepad(1, isAside ? GamepadAxis.LeftX : GamepadAxis.LeftY, isAside ? -MathF.Sign(way.X) : -MathF.Sign(way.Y));
            game.Frames(2);
            input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
            input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
            game.Frames(2);
            return false;
        }

        void Press(int button)
        {
            game.Tap(InputState.GamepadButton(1, button));
            game.Frames(3);
        }
    }

    [Fact]
    public void FingersTypeTheCodeAndLeave()
    {
        using TestGame game = TestGame.LoadOnPhone("access-terminal");
        game.Run(1.5);
        accessTerminal terminal = game.Get<accessTerminal>("Terminal");
        string use = "Game/Players/Player 1/HUD/Touch Controls/Panel/Use";
        Hand.Touch(game, use);
        game.Run(0.8);
        Assert.True(terminal.usingDevice);
        // Leaves by touch once and comes back, so the code is typed on the second visit.
        Hand.Touch(game, "Game/Players/Player 1/HUD/Touch Controls/Panel/Leave");
        game.Run(0.8);
        Assert.False(terminal.usingDevice);
        Hand.Touch(game, use);
        game.Run(0.8);

        // The touches are aimed through the eyes' camera, so it has to look at the terminal by
        // then; hence the wait after the last use.
        Camera eyes = game.Get<playerController>(PuzzleGame.Player).getPlayerCameraManager()!.getMainCamera()!;
        foreach (char key in "1234")
        {
            Element element = game.Get<Element>($"Terminal/Screen/Keys/{key}");
            // The middle of the key's area goes from the key's own space to the world and from
            // there to a pixel, because a finger knows only places on the screen.
            Vector3 seen = eyes.ToScreen(element.Transform.ToWorldPoint(new Vector3(element.Area.Centre, 0f)));
            Hand.Touch(game, new Vector2(seen.X, seen.Y));
        }

        Assert.True(terminal.unlocked);
    }

    /// <summary>Only the way out has a button on a touch screen there; what is let go meanwhile is let go.</summary>
    [Fact]
    public void OtherActionsRestAtATerminal()
    {
        using TestGame game = TestGame.LoadOnPhone("access-terminal");
        game.Run(1.5);
        const string Buttons = "Game/Players/Player 1/HUD/Touch Controls/Panel";
        Assert.True(game[$"{Buttons}/Jump"].IsActive && game[$"{Buttons}/Fire"].IsActive);
        // The same call enters here and leaves further down, so it must bring the buttons back as
        // well as take them away.
        game.Get<usingDevicesSystem>(PuzzleGame.Player).useDevice();
        game.Run(1);
        Assert.Equal((false, false, false, true),
            (game[$"{Buttons}/Jump"].IsActive, game[$"{Buttons}/Fire"].IsActive, game[$"{Buttons}/Use"].IsActive,
                game[$"{Buttons}/Pause"].IsActive));
        game.Get<usingDevicesSystem>(PuzzleGame.Player).useDevice();
        game.Run(1);
        Assert.True(game[$"{Buttons}/Jump"].IsActive && game[$"{Buttons}/Fire"].IsActive);

        using TestGame keys = TestGame.Load("access-terminal");
        playerController player = keys.Get<playerController>(PuzzleGame.Player);
        keys.Run(1.5);
        // Shift goes down before the terminal is used and comes up while he is at it. If that
        // release were missed, he would still run when he walks off with S.
        keys.Scene.Input.Press(KeyCode.LeftShift);
        keys.Run(0.2);
        keys.Tap(KeyCode.E);
        keys.Run(1);
        keys.Scene.Input.Release(KeyCode.LeftShift);
        keys.Run(0.2);
        keys.Tap(KeyCode.E);
        keys.Run(1);
        keys.Hold(0.5, KeyCode.S);
        Assert.False(player.running);
    }

    [Fact]
    public void ThePasswordKnowsCapitalsAndTheUseKeyOnlyTypes()
    {
        using var puzzle = new PuzzleGame("computer");
        TestGame game = puzzle.Game;
        // Type holds no Shift, so the letters arrive small. The code "ab1" is refused, and the
        // prompt "Password" takes its place on the screen.
        Type(game, "AB1");
        Assert.Equal("ab1", Typed());
        Tap(game, KeyCode.Return);
        Assert.Equal("Password", Typed());
        Assert.True(puzzle.Heard("wrong"));

        // At the computer E is a letter like others: it neither leaves nor uses anything, and
        // Backspace takes it away again.
        Tap(game, KeyCode.E);
        Tap(game, KeyCode.Backspace);
        game.Scene.Input.Press(KeyCode.LeftShift);
        // A frame passes with Shift down before the letter comes, and another after its release,
        // so only the A is a capital and the result is "Ab1".
        game.Frames(1);
        Tap(game, KeyCode.A);
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.Frames(1);
        Type(game, "B1");
        Assert.Equal("Ab1", Typed());
        puzzle.Click("Computer/Screen/Locked/Keys/return");
        // The screen doesn't change in the moment of the Return: it still shows the locked page,
        // and the open one only after a while.
        Assert.True(game["Computer/Screen/Locked"].IsActive);
        game.Run(1.5);
        Assert.Equal((false, true), (game["Computer/Screen/Locked"].IsActive, game["Computer/Screen/Open"].IsActive));
        Assert.True(puzzle.IsGateOpen());

        // Another use of the same machine works as the first one did.
        Tap(game, KeyCode.Escape);
        game.Run(1);
        Assert.False(puzzle.Character.usingDevice);
        Assert.True(game.Get<usingDevicesSystem>(PuzzleGame.Player).useDeviceButtonEnabled);

        string Typed() => game.Get<Text>("Computer/Screen/Locked/Code/Typed").Value;
    }

    /// <summary>Whoever comes running doesn't write in capitals from then on.</summary>
    /// <summary>Whoever comes running doesn't write in capitals from then on.</summary>
    [Fact]
    public void ReturnAndSpaceAreTypedAndPressNothingElse()
    {
        using var puzzle = new PuzzleGame("computer");
        TestGame game = puzzle.Game;
        // A code with a space in it can be typed only if Space writes a character instead of
        // pressing something on the screen.
        game.Get<computerDevice>("Computer").code = "a b";
        // A wrong try first: its "X" must be gone after Return, or the text would read "xa b".
        Type(game, "X");
        Tap(game, KeyCode.Return);
        Type(game, "A");
        Tap(game, KeyCode.Space);
        Type(game, "B");
        Assert.Equal("a b", game.Get<Text>("Computer/Screen/Locked/Code/Typed").Value);
        Tap(game, KeyCode.Return);
        Assert.True(game.Get<computerDevice>("Computer").unlocked);
    }

    [Fact]
    public void ShiftCountsOnlyAsLongAsItIsHeld()
    {
        TestGame game = TestGame.Load("computer");
        // Pressed before PuzzleGame takes over the game and released after, so the computer sees
        // only the end of it. Had it remembered Shift as held, "AB1" would come out in capitals.
        game.Scene.Input.Press(KeyCode.LeftShift);
        using var puzzle = new PuzzleGame(game);
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.Frames(2);
        Type(game, "AB1");
        Assert.Equal("ab1", game.Get<Text>("Computer/Screen/Locked/Code/Typed").Value);
    }

    /// <summary>Read somewhere as "MAREN", typed as it pleases.</summary>
    [Theory]
    [InlineData(KeyCode.LeftShift, true, "mAREN")]
    [InlineData(KeyCode.RightShift, true, "mAREN")]
    [InlineData(KeyCode.RightControl, true, "maren")]
    [InlineData(KeyCode.RightShift, false, "mAREN")]
    public void APasswordMindsCapitalsOnlyWhereTheLevelSaysSo(KeyCode held, bool opens, string typed)
    {
        TestGame game = TestGame.Load("the-lake");
        computerDevice computer = game.Get<computerDevice>("Pump computer");
        // A case that must not open makes the computer strict. The others leave the level's own
        // setting alone, so they also show that this level is lenient.
        computer.mindsCapitals |= !opens;
        Transform place = computer.Transform;
        game.Get<playerController>(PuzzleGame.Player).Transform.SetPose(place.ToWorldPoint(new Vector3(0f, 0.1f, -1f)), place.Rotation);
        using var puzzle = new PuzzleGame(game);
        // The M is typed before the key is held and stays small, the rest after it. Either Shift
        // gives "mAREN"; Control changes nothing and gives "maren".
        Type(game, "M");
        game.Scene.Input.Press(held);
        game.Frames(1);
        Type(game, "AREN");
        game.Scene.Input.Release(held);
        Assert.Equal(typed, computer.currentCode!.Value);
        Tap(game, KeyCode.Return);
        Assert.Equal(opens, computer.unlocked);
    }

    /// <summary>
    /// Takes only digits and the capitals A to Z, as it counts on from the first key: '3' is Alpha0
    /// + 3, 'C' is A + 2. The capitals name keys; whether a capital is written depends on Shift.
    /// </summary>
    private static void Type(TestGame game, string text)
    {
        foreach (char letter in text)
        {
            Tap(game, char.IsDigit(letter) ? KeyCode.Alpha0 + (letter - '0') : KeyCode.A + (letter - 'A'));
        }
    }

    private static void Tap(TestGame game, KeyCode key)
    {
        game.Scene.Input.Tap(key);
        // Frames pass after each key, so the device has handled it before the next one comes or
        // the screen is read.
        game.Frames(2);
    }

    /// <summary>A French keyboard has its M where others have a semicolon, and Q and A the other way round.</summary>
    [Fact]
    public void TheKeyboardSaysWhatIsTyped()
    {
        using TestGame game = TestGame.Load("computer");
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1.5);
        foreach ((KeyCode key, char letter) in new[] { (KeyCode.Semicolon, 'm'), (KeyCode.Q, 'a'), (KeyCode.Keypad7, '7') })
        {
            // The written letter is handed in along with the key and has to win over it:
            // Semicolon, Q and Keypad7 must give "ma7", not what the keys are called.
            game.Scene.Input.Write(letter);
            game.Tap(key);
        }

        Assert.Equal("ma7", game.Get<Text>("Computer/Screen/Locked/Code/Typed").Value);
    }
}
