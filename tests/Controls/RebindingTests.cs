/*
 * Opens the controls menu of the room "rebinding", gives actions new keys and checks labels,
 * toasts, the table of the input manager and the file it is saved in. Tests for one player mostly
 * go through OpenMenu, Rebind and Label. Those for two click the buttons by call, each from the
 * pause menu of the player concerned. A new key stands only in its row until Save takes it into
 * the table, so a test that looks at the table or reloads the level has to save first.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Changes keys in the menu as a person would, and starts the level again.</summary>
public sealed class RebindingTests
{
    /// <summary>
    /// Lies in the scene's folder. Beside it are a copy with ".levels", which holds the levels' own
    /// keys, and one with ".damaged" when it couldn't be read.
    /// </summary>
    private const string File = "Input/Input File 3-01.txt";
    private const string Table = "Game/Input Manager";
    private const string Menu = $"{Table}/Controls Menu/Panel";

    [Fact]
    public void JumpMovesToAnotherKeyAndStaysThere()
    {
        using var game = TestGame.Load("rebinding");
        OpenMenu(game);
        Rebind(game, "Jump", KeyCode.J);
        Hand.Click(game, $"{Menu}/Buttons/Save");
        Assert.False(game.Get<menuPause>("Game/Players/Player 1/HUD").subMenuActive);

        game.Scene.ReloadLevel();
        game.Run(0.5);
        // After the reload the keys come from the file: Space no longer lifts him and J does.
        Assert.Equal((0f, 1f), (JumpHeight(game, KeyCode.Space), JumpHeight(game, KeyCode.J)));
    }

    [Fact]
    public void AKeyThatDoesSomethingElseAlreadySaysSo()
    {
        using var game = TestGame.Load("rebinding");
        OpenMenu(game);
        Text jump = game.Get<Text>($"{Menu}/Pages/Movement/Rows/Jump/Action");
        Rebind(game, "Jump", KeyCode.C);
        Assert.Equal("Jump  (same key as Crouch)", jump.Value);

        // Another day, too.
        Hand.Click(game, $"{Menu}/Buttons/Save");
        game.Scene.ReloadLevel();
        OpenMenu(game);
        // The reload built the menu anew, so the text has to be fetched again. The one from before
        // belongs to a row that is gone.
        jump = game.Get<Text>($"{Menu}/Pages/Movement/Rows/Jump/Action");
        Assert.Equal("Jump  (same key as Crouch)", jump.Value);
        Rebind(game, "Jump", KeyCode.F9);
        Assert.Equal("Jump", jump.Value);
        // Each key replaces the one before, so the words of the last clash have to go, too. An
        // empty name stands for a key without a clash: W gives "Jump  (same key as Walking)", F8
        // just "Jump".
        foreach ((KeyCode key, string other) in ((KeyCode, string)[])
            [(KeyCode.W, "Walking"), (KeyCode.Tab, "Player menu"), (KeyCode.Q, "Weapon wheel"), (KeyCode.F8, ""), (KeyCode.PageUp, "")])
        {
            Rebind(game, "Jump", key);
            Assert.Equal(other.Length > 0 ? $"Jump  (same key as {other})" : "Jump", jump.Value);
        }

        // The level's own keys are as they should be.
        Hand.Click(game, $"{Menu}/Buttons/Defaults");
        List<Text> words = [];
        // With the inactive ones, so that the pages which aren't shown are searched as well.
        game[$"{Menu}/Pages"].GetInChildren(words, includeInactive: true);
        Assert.DoesNotContain(words, static text => text.Value.Contains("same key", StringComparison.Ordinal));
    }

    /// <summary>
    /// Only a changed key that is left behind is worth a warning: not one that was saved, and not a
    /// click on Defaults that changed nothing.
    /// </summary>
    [Theory]
    [InlineData("Jump", "Back", true)]
    [InlineData("Jump", "Buttons/Save", false)]
    [InlineData(null, "Back", false)]
    public void WhoLeavesWithoutSavingHisNewKeyIsTold(string? changed, string way, bool isTold)
    {
        using var game = TestGame.Load("rebinding");
        OpenMenu(game);
        if (changed != null)
        {
            Rebind(game, changed, KeyCode.J);
        }
        else
        {
            // They are what he has already.
            Hand.Click(game, $"{Menu}/Buttons/Defaults");
        }

        Hand.Click(game, $"{Menu}/{way}");
        game.Run(0.2);
        List<Text> words = [];
        // In the whole scene, since the warning is a toast and no part of the menu.
        game.Scene.FindAll(words);
        Assert.Equal(isTold, words.Exists(static text => text.Value.Contains("nothing was saved", StringComparison.Ordinal)));
    }

    /// <summary>As in sentences, and the same in this list as beside the wheel and on touch buttons.</summary>
    [Theory]
    [InlineData("Next Weapon", "Next weapon")]
    [InlineData("Self-Destruct", "Blow up")]
    [InlineData("Look At Target", "Look at target")]
    [InlineData("Driving View", "View")]
    public void ActionsAreCalledTheSameEverywhere(string action, string words)
    {
        using var game = TestGame.Load("rebinding");
        OpenMenu(game);
        inputManager input = game.Scene.Find<inputManager>()!;
        // The rows of all pages in one sequence. Single throws if no row has that name or if two
        // have it.
        editButtonInput row = input.multiAxesEditButtonInputList.SelectMany(static page => page.buttonsList)
            .Single(row => row.Name == action);
        Assert.Equal(words, row.actionNameText!.Value);
    }

    [Fact]
    public void ARowThatStillWaitsKeepsItsKey()
    {
        using var game = TestGame.Load("rebinding");
        OpenMenu(game);
        Hand.Click(game, $"{Menu}/Pages/Movement/Rows/Jump");
        Assert.Equal("...", Label(game, "Jump"));
        // Saved while the row still shows "...": the table has to keep Space and mustn't take the
        // waiting row for an empty key.
        Hand.Click(game, $"{Menu}/Buttons/Save");
        Assert.Equal("Space", game.Get<inputManager>(Table).getButtonKey("Jump"));
    }

    /// <summary>
    /// In a menu each of these has a meaning of its own: Escape goes back, the mouse button clicks
    /// and Return presses what has the focus. While a row waits, it may only become the key.
    /// </summary>
    [Theory]
    [InlineData(KeyCode.Escape)]
    [InlineData(KeyCode.Mouse0)]
    [InlineData(KeyCode.Return)]
    public void ANewKeyDoesNothingElse(KeyCode key)
    {
        using var game = TestGame.Load("rebinding");
        OpenMenu(game);
        Rebind(game, "Jump", key);
        // Time for a second effect to show, such as a closed menu or a row that waits again.
        game.Run(0.2);
        Assert.Equal(key == KeyCode.Mouse0 ? "Left mouse button" : key.ToString(), Label(game, "Jump"));
        Assert.True(game[Menu].IsActive);
    }

    /// <summary>The key that presses buttons of a menu can be bound like any other, without pressing the row again.</summary>
    [Fact]
    public void WorksWithoutAMouse()
    {
        using var game = TestGame.Load("rebinding");
        OpenMenu(game);
        game.Scene.Interface.Focus(game.Get<Button>($"{Menu}/Pages/Movement/Rows/Run"));
        // The first Return makes the row wait and the second becomes its key. If that one pressed
        // the row as well, the label would be "..." again.
        foreach (KeyCode key in new[] { KeyCode.UpArrow, KeyCode.UpArrow, KeyCode.Return, KeyCode.Return })
        {
            game.Tap(key);
            game.Run(0.1);
        }

        Assert.Equal("Return", Label(game, "Jump"));
    }

    /// <summary>The row stays marked while it waits, and the way back leads where one came from.</summary>
    [Fact]
    public void AGamepadKeepsItsPlaceWhileARowWaits()
    {
        using var game = TestGame.Load("rebinding");
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Run(0.5);
        Press(InputState.GamepadButton(1, 7));
        Button way = PressA("Game/Players/Player 1/HUD/Pause Menu/Panel/Controls");
        Button row = PressA($"{Menu}/Pages/Movement/Rows/Jump");
        // The row waits and still has the focus, and no pointer has appeared, since nothing here
        // moves the mouse.
        Assert.Equal(("...", row, false), (Label(game, "Jump"), game.Scene.Interface.Focused, game.Scene.Interface.ShowsPointer));

        Press(InputState.GamepadButton(1, 3));
        // Button 3 became the key, so only this one goes back, and the focus returns to the button
        // that opened the menu.
        Press(InputState.GamepadButton(1, 1));
        Assert.Equal((way, false), (game.Scene.Interface.Focused, game.Scene.Interface.ShowsPointer));

        Button PressA(string path)
        {
            Button button = game.Get<Button>(path);
            game.Scene.Interface.Focus(button, isSeen: true);
            Press(InputState.GamepadButton(1, 0));
            return button;
        }

        void Press(KeyCode key)
        {
            game.Tap(key);
            game.Run(0.3);
        }
    }

    [Fact]
    public void NoKeyOfAFriendIsTaken()
    {
        using TestGame game = Party.OfTwo("rebinding", new(-1f, 0f, 0f), new(1f, 0f, 0f));
        game.Tap(InputState.GamepadButton(1, 7));
        game.Frames(2);
        game.Get<Button>("Game/Players/Player 2/HUD/Pause Menu/Panel/Controls").Click();
        game.Frames(2);
        game.Get<Button>($"{Menu}/Pages/Movement/Rows/Jump").Click();
        game.Frames(2);
        // J is the host's key, and the second gamepad isn't the guest's either. Neither may end
        // the wait of the guest's row, which editingInput shows.
        game.Tap(KeyCode.J);
        game.Frames(2);
        game.Scene.Input.PlugGamepad(2, "Friend's pad");
        game.Scene.Input.MoveGamepad(2, GamepadAxis.DPadX, 1f);
        game.Frames(2);
        // Let go again, so that the direction isn't still held when the guest presses his own
        // button.
        game.Scene.Input.MoveGamepad(2, GamepadAxis.DPadX, 0f);
        game.Frames(2);
        Assert.True(game.Get<inputManager>(Table).editingInput);

        // Words and a button have one place.
        Assert.NotEqual(game[$"{Menu}/Hint"].IsActive, game[$"{Menu}/Cancel"].IsActive);
        game.Tap(InputState.GamepadButton(1, 3));
        game.Frames(2);
        Assert.Equal("Y", Label(game, "Jump"));
        Assert.True(game[$"{Menu}/Hint"].IsActive);
    }

    /// <summary>Nor does he hear of keys that clash.</summary>
    [Fact]
    public void TheDefaultsOfAGamepadLeaveTheKeysOfAFriend()
    {
        using TestGame game = Party.OfTwo("rebinding", new(-1f, 0f, 0f), new(1f, 0f, 0f));
        // This is the entry of the table itself, fetched once. Each Save writes into it, so the
        // comparisons below see the new values without fetching it again.
        inputManager.Axes jump = game.Get<inputManager>(Table).multiAxesList[0].axes[0];
        Choose(1, KeyCode.C);
        Press("Buttons/Save");
        Choose(2, InputState.GamepadButton(1, 3));
        Press("Buttons/Save");
        // One entry holds a key and a button side by side, so the guest's choice left the host's C
        // as it was.
        Assert.Equal((KeyCode.C, inputManager.joystickButtons.Y), (jump.key, jump.joystickButton));

        Open(2);
        Press("Buttons/Defaults");
        // C is also the key of Crouch, but that is the host's affair, so the guest's row says
        // nothing of it.
        Assert.Equal("Jump", game.Get<Text>($"{Menu}/Pages/Movement/Rows/Jump/Action").Value);
        Press("Buttons/Save");
        // The guest's defaults brought back only the button, from Y to A. The key is still C.
        Assert.Equal((KeyCode.C, inputManager.joystickButtons.A), (jump.key, jump.joystickButton));

        void Choose(int player, KeyCode key)
        {
            Open(player);
            Press("Pages/Movement/Rows/Jump");
            game.Tap(key);
            game.Frames(2);
        }

        void Open(int player)
        {
            menuPause menus = game.Get<menuPause>($"Game/Players/Player {player}/HUD");
            // Save closes only the controls and leaves the pause menu standing, so a player who
            // comes a second time is paused already.
            if (!menus.gamePaused)
            {
                menus.pause();
            }

            game.Get<Button>($"Game/Players/Player {player}/HUD/Pause Menu/Panel/Controls").Click();
            game.Frames(2);
        }

        void Press(string button)
        {
            game.Get<Button>($"{Menu}/{button}").Click();
            game.Frames(2);
        }
    }

    /// <summary>A second click on its row would make it the key, and from then on each click would close the menu.</summary>
    [Fact]
    public void AClickNeverPauses()
    {
        using var game = TestGame.Load("rebinding");
        OpenMenu(game);
        // One step back from the page shown first leads to the one with the row for Pause.
        Hand.Click(game, $"{Menu}/Choice/Previous");
        string pause = $"{Menu}/Pages/Menus/Rows/Pause";
        Hand.Click(game, pause);
        // On the row of Jump such a click would become the key. Here the row has to go on waiting,
        // and F9 below has to be taken.
        Hand.Click(game, pause);
        game.Frames(3);
        Assert.Equal("...", game.Get<Text>($"{pause}/Key").Value);
        game.Tap(KeyCode.F9);
        game.Frames(3);
        Assert.Equal("F9", game.Get<Text>($"{pause}/Key").Value);
    }

    /// <summary>What concerns both is told to both.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void OnlyWhoeverLeavesHisNewKeysIsTold(int player)
    {
        using TestGame game = Party.OfTwo("rebinding", new(-1f, 0f, 0f), new(1f, 0f, 0f));
        game.Get<menuPause>($"Game/Players/Player {player}/HUD").pause();
        game.Get<Button>($"Game/Players/Player {player}/HUD/Pause Menu/Panel/Controls").Click();
        game.Frames(2);
        game.Get<Button>($"{Menu}/Pages/Movement/Rows/Jump").Click();
        game.Frames(2);
        game.Tap(player == 1 ? KeyCode.J : InputState.GamepadButton(1, 3));
        game.Frames(2);
        game.Get<Button>($"{Menu}/Back").Click();
        game.Frames(2);
        // A toast is known by the left edge of its canvas: 0 for the half of the first player, 640
        // for that of the second. Only the one who left his key may have one.
        Assert.Equal([player == 1 ? 0f : 640f], FindToasts());

        Toast.showText("Good evening");
        game.Frames(2);
        // This text names no player, so it stands in both halves. There are exactly two toasts, so
        // the warning from before isn't left beside them.
        Assert.Equal([0f, 640f], FindToasts());

        // Sorted, so that the order in which the toasts were made doesn't matter.
        float[] FindToasts() => [.. game.Scene.Roots.Where(static root => root.Name == "Toast")
            .Select(static root => root.Object.Get<Canvas>()!.PixelArea.X).Order()];
    }

    /// <summary>Also one that isn't the first.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void AGamepadGetsItsOwnButtons(int slot)
    {
        using var game = TestGame.Load("rebinding");
        // With this off, the menu shows the buttons of the gamepad once one is plugged in: "A" for
        // Jump instead of "Space".
        game.Get<inputManager>(Table).allowKeyboardAndGamepad = false;
        OpenMenu(game);
        game.Scene.Input.PlugGamepad(slot, "Test pad");
        game.Run(0.1);
        Assert.Equal("A", Label(game, "Jump"));
        Rebind(game, "Jump", InputState.GamepadButton(slot, 3));
        Hand.Click(game, $"{Menu}/Pages/Movement/Rows/Run");
        // A trigger is an axis and no button, but pulled fully it has to be taken for the waiting
        // row as well.
        game.Scene.Input.MoveGamepad(slot, GamepadAxis.LeftTrigger, 1f);
        game.Run(0.1);
        Assert.Equal(("Y", "Left trigger"), (Label(game, "Jump"), Label(game, "Run")));

        Hand.Click(game, $"{Menu}/Buttons/Save");
        game.Scene.Input.UnplugGamepad(slot);
        game.Run(0.1);
        // With the gamepad gone the keyboard counts again, and its key for Jump is untouched by
        // what was saved for the pad.
        Assert.Equal("Space", game.Get<inputManager>(Table).getButtonKey("Jump"));
    }

    [Theory]
    [InlineData(GamepadAxis.DPadY, "Pad down")]
    [InlineData(GamepadAxis.RightTrigger, "Right trigger")]
    public void AHeldTriggerOrDirectionDoesNothingElse(GamepadAxis axis, string label)
    {
        using var game = TestGame.Load("rebinding");
        inputManager table = game.Get<inputManager>(Table);
        OpenMenu(game);
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Run(0.1);

        // The pull that becomes the key of something else must not let the game go on.
        table.changeGamepadKeyValue("RightTrigger", table.getAxesListIndexByName("Menus"), 0);
        Hand.Click(game, $"{Menu}/Pages/Movement/Rows/Jump");
        Control? focused = game.Scene.Interface.Focused;
        game.Scene.Input.MoveGamepad(1, axis, 1f);
        // Held for a whole second, far longer than the row needs to take it. For the rest of that
        // time it mustn't move the focus or close the menu.
        game.Run(1);
        game.Scene.Input.MoveGamepad(1, axis, 0f);
        game.Run(0.1);
        Assert.Equal((label, focused, true), (Label(game, "Jump"), game.Scene.Interface.Focused, game[Menu].IsActive));
    }

    /// <summary>
    /// An empty file counts as damaged just as one with nonsense in it.
    /// </summary>
    [Theory]
    [InlineData("not what it was")]
    [InlineData("")]
    public void ADamagedFileIsSetAside(string content)
    {
        using var game = TestGame.Load("rebinding");
        game.Run(0.1);
        game.Scene.Folder.Write(File, System.Text.Encoding.UTF8.GetBytes(content));
        // The file is read when the level loads, so the error is expected during the reload and
        // not when the bytes are written.
        game.ExpectError("is damaged", () =>
        {
            game.Scene.ReloadLevel();
            game.Run(0.1);
        });
        Assert.Contains("keys", game["Toast"].GetInChildren<Text>()!.Value);
        Assert.Equal("Space", game.Get<inputManager>(Table).getButtonKey("Jump"));
        // The damaged content is kept unchanged under another name, and a new file stands in its
        // place.
        Assert.Equal(content, System.Text.Encoding.UTF8.GetString(game.Scene.Folder.Read(File + ".damaged")!));
        Assert.True(game.Scene.Folder.Exists(File));
    }

    [Fact]
    public void TheFileOfAnOlderGameMovesNoActionToAnotherPlace()
    {
        using var game = TestGame.Load("rebinding");
        game.Run(0.1);
        // Here Crouch is first and Jump third, while the game has Jump first. Read by position,
        // Jump would get K; by name it gets J. "Gone" and "Juggle" have no counterpart, and Run is
        // missing.
        List<inputManager.multiAxes> old =
        [
            new() { axesName = "Gone", axes = [new() { Name = "Juggle" }] },
            new() { axesName = "Movement",
                axes = [new() { Name = "Crouch", key = KeyCode.K }, new() { Name = "Juggle" }, new() { Name = "Jump", key = KeyCode.J }] },
        ];
        game.Scene.Folder.Write(File, Nrbf.Write(old));
        game.Scene.ReloadLevel();
        game.Run(0.5);
        inputManager table = game.Get<inputManager>(Table);
        // Run isn't in the old file, so it keeps the game's own left shift.
        Assert.Equal(("J", "K", "LeftShift"), (table.getButtonKey("Jump"), table.getButtonKey("Crouch"), table.getButtonKey("Run")));
        Assert.Equal(1f, JumpHeight(game, KeyCode.J));
        OpenMenu(game);
        Assert.Null(game[$"{Menu}/Pages"].Find("Gone"));
    }

    /// <summary>Whoever has played before gets the keys of a newer game, too, but keeps those that he chose.</summary>
    [Fact]
    public void ANewerGameMayBindWhatThePlayerLeftAsItWas()
    {
        using var game = TestGame.Load("rebinding");
        OpenMenu(game);
        Rebind(game, "Run", KeyCode.R);
        Hand.Click(game, $"{Menu}/Buttons/Save");

        // As if the game had bound them otherwise back then.
        List<inputManager.multiAxes> table = read(File), ofLevels = read(File + ".levels");
        // Jump has J in both files, so it looks like something the player never changed, and the
        // reload has to give him the game's Space. Run has R only in his own file, which marks it
        // as his choice.
        table[0].axes[0].key = ofLevels[0].axes[0].key = KeyCode.J;
        // The button is noted before it's overwritten, since it's what the reload has to bring
        // back.
        inputManager.joystickButtons button = table[0].axes[0].joystickButton;
        table[0].axes[0].joystickButton = ofLevels[0].axes[0].joystickButton = inputManager.joystickButtons.Start;
        game.Scene.Folder.Write(File, Nrbf.Write(table));
        game.Scene.Folder.Write(File + ".levels", Nrbf.Write(ofLevels));
        game.Scene.ReloadLevel();
        game.Run(0.1);
        Assert.Equal(("Space", "R"),
            (game.Get<inputManager>(Table).getButtonKey("Jump"), game.Get<inputManager>(Table).getButtonKey("Run")));
        Assert.Equal(button, game.Get<inputManager>(Table).multiAxesList[0].axes[0].joystickButton);

        List<inputManager.multiAxes> read(string name) =>
            Nrbf.Read<List<inputManager.multiAxes>>(new MemoryStream(game.Scene.Folder.Read(name)!)).Value!;
    }

    [Fact]
    public void KeysAndButtonsChangeSideBySideAndGoBackToTheDefaults()
    {
        using var game = TestGame.Load("rebinding");
        game.Scene.Input.PlugGamepad(1, "Test pad");
        OpenMenu(game);
        Assert.Equal("Left shift", Label(game, "Run"));
        Rebind(game, "Run", KeyCode.R);
        Rebind(game, "Run", KeyCode.Gamepad1Button3);
        // The labels follow the device used last: after a button of the gamepad the row shows "Y",
        // though its key is R.
        Assert.Equal("Y", Label(game, "Run"));

        // A click on another row instead of a key lets the first one be.
        Hand.Click(game, $"{Menu}/Pages/Movement/Rows/Jump");
        Hand.Click(game, $"{Menu}/Pages/Movement/Rows/Crouch");
        game.Tap(KeyCode.K);
        game.Frames(2);
        // K came from the keyboard, so the labels show keys again. Jump waited in vain and still
        // has Space.
        Assert.Equal(("Space", "K", "R"), (Label(game, "Jump"), Label(game, "Crouch"), Label(game, "Run")));
        Hand.Click(game, $"{Menu}/Buttons/Save");
        inputManager table = game.Get<inputManager>(Table);
        inputManager.Axes run = table.multiAxesList[0].axes[1];
        Assert.Equal((KeyCode.R, inputManager.joystickButtons.Y), (run.key, run.joystickButton));

        Hand.Click(game, "Game/Players/Player 1/HUD/Pause Menu/Panel/Controls");
        Hand.Click(game, $"{Menu}/Buttons/Defaults");
        // Defaults changes the row at once but not the table, which has R until Save.
        Assert.Equal(("Left shift", KeyCode.R), (Label(game, "Run"), run.key));
        Hand.Click(game, $"{Menu}/Buttons/Save");
        Assert.Equal((KeyCode.LeftShift, inputManager.joystickButtons.LeftStickClick), (run.key, run.joystickButton));
    }

    private static void OpenMenu(TestGame game)
    {
        // The level needs a moment before it listens. Escape then opens the pause menu, so no menu
        // may be open when this is called.
        game.Run(0.5);
        game.Tap(KeyCode.Escape);
        game.Frames(3);
        Hand.Click(game, "Game/Players/Player 1/HUD/Pause Menu/Panel/Controls");
    }

    private static void Rebind(TestGame game, string action, KeyCode key)
    {
        // Works only with the menu open at its Movement page. The click makes the row wait, and
        // the tap is what it takes as its key. Nothing is saved.
        Hand.Click(game, $"{Menu}/Pages/Movement/Rows/{action}");
        game.Tap(key);
        game.Frames(3);
    }

    private static string Label(TestGame game, string action) => game.Get<Text>($"{Menu}/Pages/Movement/Rows/{action}/Key").Value;

    /// <summary>0 for none, 1 for a jump.</summary>
    private static float JumpHeight(TestGame game, KeyCode key)
    {
        Transform body = game["Game/Players/Player 1/Character"].Transform;
        game.Tap(key);
        float highest = 0f;
        // A hundred frames are enough to see the top of a jump. The highest point starts at 0, the
        // height of the floor, so he has to stand there when the key is pressed.
        for (int i = 0; i < 100; i++)
        {
            game.Frames(1);
            highest = MathF.Max(highest, body.Position.Y);
        }

        // Not the height itself but whether there was a jump: 0.1 from a small step gives 0, and
        // 0.9 gives 1.
        return highest > 0.4f ? 1f : 0f;
    }
}
