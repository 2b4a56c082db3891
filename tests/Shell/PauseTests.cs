/*
 * Plays the pause menu and the pages around it in a running test game. The usual path is to load a
 * level, let it run a little, feed it keys, gamepad, clicks or touches, step some frames, and then
 * read back what the player would notice: active HUD objects, time scale, sound and cursor. Tests
 * about two players either load a real level through Party or build two bare menus with StartTwo
 * and call pauseGame on them directly. Steps depend on their order, since pausing is a toggle and
 * the same press means something else on another page. Many checks directly follow a tap or click,
 * so those calls have to step the game themselves.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class PauseTests
{
    /// <summary>
    /// Path to the HUD of player 1, who has the keyboard in the tests with a friend. Tests that
    /// look at player 2 write his path out.
    /// </summary>
    private const string Hud = "Game/Players/Player 1/HUD";

    /// <summary>It would lie in the middle of what the gamepad chooses from.</summary>
    [Fact]
    public void ThePointerIsOnlyThereForWhoeverMovesIt()
    {
        using var game = TestGame.Load("on-foot");
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Run(0.3);
        // Button 7 pauses as Escape does. The first argument is the number that the gamepad was
        // plugged in with.
        game.Tap(InputState.GamepadButton(1, 7));
        game.Frames(3);
        // Both values go into one tuple, so a failure shows the two side by side. That the menu is
        // open has to be part of it, or a pointer hidden for lack of any menu would pass as well.
        Assert.Equal((true, false), (game[$"{Hud}/Pause Menu"].IsActive, game.Scene.Interface.ShowsPointer));
        game.Scene.Input.MoveMouse(new Vector2(300f, 200f));
        game.Frames(2);
        Assert.True(game.Scene.Interface.ShowsPointer);
        // An arrow key takes the pointer away again, though the mouse had just brought it.
        game.Tap(KeyCode.DownArrow);
        Assert.False(game.Scene.Interface.ShowsPointer);
    }

    /// <summary>He still turns his view as the page opens, or any button goes on there.</summary>
    [Fact]
    public void NoPointerShowsUpThatNobodyWanted()
    {
        using var game = TestGame.Load("on-foot");
        InputState input = game.Scene.Input;
        input.PlugGamepad(1, "Gamepad");
        game.Run(0.3);
        Happenings.Tell(game, game.Get<playerController>("Game/Players/Player 1/Character"));
        game.Run(1.5);
        game.Tap(InputState.GamepadButton(1, 0));
        game.Run(0.3);
        // The stick is already held over when button 7 opens the menu, so this push belongs to the
        // view and must not count as a wish for the pointer.
        input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        game.Run(0.2);
        game.Tap(InputState.GamepadButton(1, 7));
        game.Run(0.2);
        Assert.Equal((true, false), (game[$"{Hud}/Pause Menu"].IsActive, game.Scene.Interface.ShowsPointer));
        // The stick is let go before the hint opens, so this time only button 0, which closes the
        // hint, could bring up the pointer by mistake.
        input.MoveGamepad(1, GamepadAxis.RightX, 0f);
        game.Run(0.2);
        game.Get<Button>($"{Hud}/Pause Menu/Panel/Hint").Click();
        game.Run(0.3);
        Assert.Equal((true, false), (game.Get<playerTutorialSystem>(Hud).tutorialOpened, game.Scene.Interface.ShowsPointer));
        game.Tap(InputState.GamepadButton(1, 0));
        game.Run(0.2);
        // The same push as before, but begun after the hint was answered. Now it does bring the
        // pointer, which shows that the checks above did not pass merely because the stick can't
        // do so.
        input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        game.Run(0.2);
        Assert.True(game.Scene.Interface.ShowsPointer);
    }

    [Fact]
    public void AGamepadThatTheLevelIgnoresPressesNothing()
    {
        using var game = TestGame.Load("on-foot");
        // Set before the gamepad is plugged in, so the level ignores it from its first frame.
        game.Scene.Find<inputManager>()!.ignoreGamepad = true;
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Run(0.3);
        game.Tap(KeyCode.Escape);
        // If button 0 were heeded, it would press the entry in focus, which is Resume when the
        // menu opens, and the menu would be gone.
        for (int i = 0; i < 3; i++)
        {
            game.Tap(InputState.GamepadButton(1, 0));
            game.Frames(3);
        }

        Assert.True(game[$"{Hud}/Pause Menu"].IsActive);
    }

    /// <summary>What lies behind the question stays open.</summary>
    [Theory]
    [InlineData(KeyCode.Escape)]
    [InlineData(KeyCode.GamepadButton1)]
    public void TheWayBackLeadsOutOfAQuestionFirst(KeyCode way)
    {
        using TestGame game = TestGame.LoadToSave("on-foot");
        // Attributes take only constants, and GamepadButton is a method call. The plain
        // GamepadButton1 therefore stands in the test data and is turned into button 1 of gamepad
        // 1 here.
        KeyCode key = way == KeyCode.GamepadButton1 ? InputState.GamepadButton(1, 1) : way;
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Run(0.3);
        game.Tap(KeyCode.Escape);
        game.Get<Button>($"{Hud}/Pause Menu/Panel/Saves").Click();
        game.Frames(3);
        SceneObject list = game[$"{Hud}/Save Menu"], question = game[$"{Hud}/Save Menu/Question"];
        // Switched on directly, so the test needs no slot that would raise the question.
        question.SetActive(true);
        game.Tap(key);
        game.Frames(2);
        Assert.Equal((true, false), (list.IsActive, question.IsActive));
        // The same key once more: with the question gone, it now leads from the list back to the
        // pause menu.
        game.Tap(key);
        game.Frames(2);
        Assert.Equal((false, true), (list.IsActive, game[$"{Hud}/Pause Menu"].IsActive));
    }

    [Fact]
    public void NobodyAnswersAQuestionForHisFriend()
    {
        using TestGame game = Party.OfTwo("on-foot", new Vector3(-1f, 0f, 0f), new Vector3(1f, 0f, 0f));
        SceneObject asked = game["Game/Players/Player 2/HUD/Save Menu"], question = game["Game/Players/Player 2/HUD/Save Menu/Question"];
        asked.SetActive(true);
        question.SetActive(true);
        // Escape comes from player 1. It has to open his own pause menu and must not be used up as
        // an answer to the question that is open on player 2's HUD.
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        Assert.Equal((true, true), (question.IsActiveSelf, game[$"{Hud}/Pause Menu"].IsActive));
    }

    [Fact]
    public void ALevelWithoutAPageOfKeysHasNoWayThere()
    {
        // These are entries for the list of objects, hence the comma at the end, unlike the whole
        // document that FromText takes. The game template is used with one setting of its input
        // manager changed.
        using var game = TestGame.FromObjects("""
            { "template": "game", "inside": { "Input Manager": { "inputManager": { "showActionKeysOnMenu": false } } } },
            """);
        game.Run(0.2);
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        // Checked first, so that the missing entry below can't be explained by a menu that never
        // opened. FindPath gives null for a path that isn't there.
        Assert.True(game[$"{Hud}/Pause Menu/Panel/Options"].IsActive);
        Assert.Null(game.Scene.FindPath($"{Hud}/Pause Menu/Panel/Controls"));
    }

    /// <summary>A wheel follows the stick itself, and has its words in the middle.</summary>
    [Fact]
    public void NoPointerLiesOnTheWheelOfAGamepad()
    {
        using var game = TestGame.Load("weapons");
        game.Run(0.3);
        // Held down rather than tapped, as the wheel is looked at while the key is down. With
        // keyboard and mouse the pointer does show, which gives the gamepad's case something to
        // differ from.
        game.Scene.Input.Press(KeyCode.Q);
        game.Run(0.3);
        Assert.True(game.Scene.Interface.ShowsPointer);
        game.Scene.Input.Release(KeyCode.Q);
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Run(1);
        game.Scene.Input.Press(InputState.GamepadButton(1, 6));
        game.Frames(3);
        // Button 6 is still held while button 5 goes down; neither is released before the check.
        game.Scene.Input.Press(InputState.GamepadButton(1, 5));
        game.Run(0.3);
        // The unlocked cursor shows that the wheel is open. Without that half, the hidden pointer
        // would prove nothing, since it is hidden in plain play too.
        Assert.Equal((CursorLock.None, false), (game.Scene.Input.Cursor.Lock, game.Scene.Interface.ShowsPointer));
    }

    [Fact]
    public void EscapeStopsTheWorldAndResumeLetsItGoOn()
    {
        using var game = TestGame.Load("pause");
        game.Run(1.5);
        Assert.False(game.Get<Image>($"{Hud}/Shade").Enabled);

        game.Tap(KeyCode.Escape);
        // One more frame before the height is read, so that it is taken from a world that already
        // stands still.
        game.Frames(1);
        float height = game["Ball"].Transform.Position.Y;
        game.Run(1);
        // Exact equality is right here: at a time scale of zero the ball must not move by even a
        // rounding error during a whole second.
        Assert.Equal(height, game["Ball"].Transform.Position.Y);
        Assert.True(game.Scene.Audio.IsPaused);
        Assert.Equal(0.5f, game.Get<Image>($"{Hud}/Shade").Colour.A);
        Assert.True(game[$"{Hud}/Pause Menu"].IsActive && game.Scene.Input.Cursor.IsVisible);
        // FindProblems gives a list of texts that don't fit, empty if all is well. It is asked
        // again wherever a test has brought up another page.
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));

        Hand.Click(game, $"{Hud}/Pause Menu/Panel/Resume");
        game.Run(0.2);
        // Works only as long as the level keeps its ball moving beyond the first 1.5 seconds; a
        // ball at rest by then would fail here though the game had resumed.
        Assert.NotEqual(height, game["Ball"].Transform.Position.Y);
        Assert.False(game.Scene.Audio.IsPaused || game.Scene.Input.Cursor.IsVisible || game.Get<Image>($"{Hud}/Shade").Enabled);
    }

    /// <summary>
    /// The first Escape on a page goes one step back and leaves time at zero; only the next one, in
    /// the pause menu itself, resumes.
    /// </summary>
    [Theory]
    [InlineData("Options")]
    [InlineData("Saves")]
    public void EscapeLeadsFromAPageBackToThePauseMenu(string page)
    {
        using var game = TestGame.Load("pause");
        game.Run(0.2);
        game.Tap(KeyCode.Escape);
        Hand.Click(game, $"{Hud}/Pause Menu/Panel/{page}");
        game.Frames(2);
        Assert.False(game[$"{Hud}/Pause Menu"].IsActive);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));

        game.Tap(KeyCode.Escape);
        Assert.True(game[$"{Hud}/Pause Menu"].IsActive && game.Scene.Time.Scale == 0f);
        game.Frames(1);
        game.Tap(KeyCode.Escape);
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    [Fact]
    public void AGamepadAloneFindsItsWayThroughTheMenus()
    {
        using var game = TestGame.Load("pause");
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Run(0.2);
        game.Tap(InputState.GamepadButton(1, 7));
        game.Run(0.1);
        Assert.True(game[$"{Hud}/Pause Menu"].IsActive);

        // From "Resume" to "Save and load".
        foreach (float push in new[] { 1f, 0f })
        {
            game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadY, push);
            game.Frames(2);
        }

        // Both the button that paused and the one that leaves any menu lead back.
        foreach (int back in new[] { 7, 1 })
        {
            // The second round pushes no direction, so it reaches the save menu only if the way
            // back has put the focus on the same entry again.
            game.Tap(InputState.GamepadButton(1, 0));
            game.Frames(2);
            Assert.True(game[$"{Hud}/Save Menu"].IsActive);
            game.Tap(InputState.GamepadButton(1, back));
            game.Frames(2);
            Assert.True(game[$"{Hud}/Pause Menu"].IsActive);
        }

        // In the pause menu itself there is nothing further back, so button 1 resumes the game.
        game.Tap(InputState.GamepadButton(1, 1));
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    [Fact]
    public void TheGameWaitsForWhoLosesHisGamepad()
    {
        using var game = TestGame.Load("pause");
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Run(0.2);
        // Pulling out the gamepad that the player uses pauses by itself. The keyboard must then be
        // able to resume, as he has nothing else left.
        game.Scene.Input.UnplugGamepad(1);
        game.Frames(2);
        Assert.Equal(0f, game.Scene.Time.Scale);
        game.Tap(KeyCode.Escape);
        Assert.Equal(1f, game.Scene.Time.Scale);

        // Who has the keyboard in hand plays on.
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Run(0.2);
        // Any key used after the gamepad was plugged in makes the keyboard the device in hand, so
        // losing the gamepad no longer pauses.
        game.Tap(KeyCode.C);
        game.Scene.Input.UnplugGamepad(1);
        game.Frames(2);
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    /// <summary>Nobody shoots at him meanwhile. His map lies there as before, and a level that he works on starts anew beside it.</summary>
    [Fact]
    public void TheGameWaitsForWhoTurnsToAnotherWindow()
    {
        using var game = TestGame.Load("map");
        game.Run(0.2);
        // Leave also comes back to the window, so the check below shows that returning doesn't
        // resume: the player has to do that himself.
        Leave();
        Assert.Equal(0f, game.Scene.Time.Scale);
        game.Tap(KeyCode.Escape);
        Assert.Equal(1f, game.Scene.Time.Scale);

        game.Tap(KeyCode.M);
        game.Run(0.2);
        Leave();
        // With the map open, turning away neither closes it nor puts a pause on top of it.
        Assert.Equal((true, false), (game.Get<menuPause>(Hud).playerMenuActive, game.Get<menuPause>(Hud).gamePaused));

        // No frame is run between turning away and the reload. The new level thus begins with the
        // player already elsewhere, and has to run at full speed all the same.
        game.Scene.Input.IsAway = true;
        game.Scene.ReloadLevel();
        game.Run(0.2);
        Assert.Equal(1f, game.Scene.Time.Scale);

        // Goes away for two frames and returns for two. The frames in between are needed, because
        // setting the flag back at once would leave the game nothing to notice.
        void Leave()
        {
            game.Scene.Input.IsAway = true;
            game.Frames(2);
            game.Scene.Input.IsAway = false;
            game.Frames(2);
        }
    }

    [Fact]
    public void AToastLeavesTheWayOutToSeeAndTakesNoClickFromWhatItCovers()
    {
        using var game = TestGame.Load("pause");
        game.Run(0.2);
        game.Tap(KeyCode.Escape);
        Hand.Click(game, $"{Hud}/Pause Menu/Panel/Saves");
        Toast.showText("The game could not be saved");
        game.Frames(2);
        Vector2 back = Hand.Middle(game, $"{Hud}/Save Menu/Panel/Back");
        // The toast is a root of its own and not part of a HUD, so it is looked up among the roots
        // by name.
        SceneObject toast = game.Scene.Roots.First(static root => root.Name == "Toast").Object;
        Element box = toast.GetInChildren<Image>()!.Get<Element>()!;
        Assert.False(box.Contains(back));
        // A point on the toast, 20 to the left of its position. Whatever is front-most there must
        // be neither the toast nor anything below it in the tree, so that a click goes to the page
        // behind. FrontMost has to find something, so the page must reach this far.
        Vector2 middle = new(box.Transform.Position.X - 20f, box.Transform.Position.Y);
        Assert.False(game.Scene.Interface.FrontMost(middle)!.Transform.IsAtOrBelow(toast.Transform));

        // It ends as quietly as it came.
        game.Run(5);
        Assert.False(toast.IsAlive());
        Hand.Click(game, $"{Hud}/Save Menu/Panel/Back");
        Assert.False(game[$"{Hud}/Save Menu"].IsActive);
    }

    [Fact]
    public void FingersPauseAndResume()
    {
        using var game = TestGame.Load("pause");
        game.Run(0.2);
        game.Tap(KeyCode.Escape);
        Hand.Click(game, $"{Hud}/Pause Menu/Panel/Options");
        game.Frames(1);
        // Choosing touch closes the options and resumes at once, without passing through the pause
        // menu, since the touch controls are used on the running game.
        Hand.Click(game, $"{Hud}/Options/Panel/Touch");
        game.Frames(2);
        Assert.False(game[$"{Hud}/Options"].IsActive || game.Scene.Time.Scale == 0f);
        Hand.Touch(game, $"{Hud}/Touch Controls/Panel/Pause");
        Assert.True(game[$"{Hud}/Pause Menu"].IsActive);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        Hand.Touch(game, $"{Hud}/Pause Menu/Panel/Resume");
        Assert.False(game[$"{Hud}/Pause Menu"].IsActive || game.Scene.Time.Scale == 0f);
    }

    /// <summary>
    /// After only 0.2 seconds no question comes up, so one click is enough. Time scale, sound and
    /// cursor are reached through the scene and not the level, and a pause left in them would be
    /// felt at home.
    /// </summary>
    [Fact]
    public void GoingHomeFromThePauseMenuLeavesNothingPaused()
    {
        using var game = TestGame.Load("pause");
        game.Run(0.2);
        game.Tap(KeyCode.Escape);
        Hand.Click(game, $"{Hud}/Pause Menu/Panel/Home");
        game.Frames(2);
        Assert.Equal("home", game.Scene.ActiveLevel);
        Assert.True(game.Scene.Time.Scale == 1f && !game.Scene.Audio.IsPaused && game.Scene.Input.Cursor.Lock == CursorLock.None);
    }

    [Fact]
    public void WhoLeavesIsAskedWhenSomethingIsNotSaved()
    {
        using var game = TestGame.Load("pause");
        // 70 seconds are a little over one minute, about 1.17, and the text names 2: a minute that
        // has begun counts as a whole one. Rounding to the nearest would give 1.
        game.Run(70);
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        Hand.Click(game, $"{Hud}/Pause Menu/Panel/Home");
        Assert.Equal("The last 2 minutes aren't saved.", game.Get<Text>($"{Hud}/Leaving/Panel/Loss").Value);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        Hand.Click(game, $"{Hud}/Leaving/Panel/Answers/Stay");
        Assert.True(game[$"{Hud}/Pause Menu"].IsActive && !game[$"{Hud}/Leaving"].IsActive);
        // Asks a second time, which also shows that staying has not used up the question.
        Hand.Click(game, $"{Hud}/Pause Menu/Panel/Home");
        Hand.Click(game, $"{Hud}/Leaving/Panel/Answers/Leave");
        Assert.Equal("home", game.Scene.ActiveLevel);
    }

    /// <summary>The new beginning saves itself where the old game is.</summary>
    [Fact]
    public void WhoStartsAgainIsAskedAlsoRightAfterSaving()
    {
        using var game = TestGame.Load("pause");
        game.Run(20);
        // Brings about the state right after saving. No minutes would be lost now, so if the
        // question comes, it comes from starting again, and its text names no time.
        game.Scene.Find<gameManager>()!.playTime = 0f;
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        Hand.Click(game, $"{Hud}/Pause Menu/Panel/Restart");
        Assert.True(game[$"{Hud}/Leaving"].IsActive);
        Assert.Equal("What you have reached here will be lost.", game.Get<Text>($"{Hud}/Leaving/Panel/Loss").Value);
        Hand.Click(game, $"{Hud}/Leaving/Panel/Answers/Leave");
        game.Frames(2);
        // The clock stood above 20 seconds before, so a value below 1 means that the level really
        // began anew.
        Assert.True(game.Scene.Time.Now < 1.0);
    }

    /// <summary>He would take his friend out of his fight, also right after a checkpoint.</summary>
    [Theory]
    [InlineData("Again")]
    [InlineData("Home")]
    public void WhoIsDeadIsToldThatHisFriendLeavesToo(string way)
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("stolen-light");
        using TestGame played = game;
        // The level has hardly run, so unsaved time can't be what raises the question; the friend
        // is.
        game.Get<menuPause>(Hud).death();
        game.Frames(1);
        Hand.Click(game, $"{Hud}/Death Screen/Panel/{way}");
        game.Frames(2);
        // The click on its own must not leave the level, whichever of the two ways was chosen.
        Assert.Equal("stolen-light", game.Scene.ActiveLevel);
        Assert.Contains("both players", game.Get<Text>($"{Hud}/Leaving/Panel/Loss").Value);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
    }

    /// <summary>The dead lose as much.</summary>
    [Fact]
    public void TheDeadAreAskedTooAndMayStay()
    {
        using var game = TestGame.Load("pause");
        game.Run(70);
        game.Get<menuPause>(Hud).death();
        game.Frames(1);
        Hand.Click(game, $"{Hud}/Death Screen/Panel/Home");
        Assert.False(game[$"{Hud}/Death Screen"].IsActive);

        // Escape means to stay, as with the question in the pause menu.
        game.Tap(KeyCode.Escape);
        game.Frames(1);
        // All three pages are checked, because staying has to lead back to where the question was
        // asked: here the death screen, not the pause menu.
        Assert.True(game[$"{Hud}/Death Screen"].IsActive && !game[$"{Hud}/Leaving"].IsActive && !game[$"{Hud}/Pause Menu"].IsActive);
        Hand.Click(game, $"{Hud}/Death Screen/Panel/Home");
        Assert.True(game[$"{Hud}/Leaving"].IsActive && !game[$"{Hud}/Death Screen"].IsActive);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        Hand.Click(game, $"{Hud}/Leaving/Panel/Answers/Stay");
        Assert.True(game[$"{Hud}/Death Screen"].IsActive && !game[$"{Hud}/Leaving"].IsActive && !game[$"{Hud}/Pause Menu"].IsActive);
        // Starting again from the death screen goes through the same question as going home.
        Hand.Click(game, $"{Hud}/Death Screen/Panel/Again");
        Hand.Click(game, $"{Hud}/Leaving/Panel/Answers/Leave");
        game.Frames(2);
        Assert.False(game[$"{Hud}/Death Screen"].IsActive);
    }

    /// <summary>
    /// The pause is one state shared by both menus, and pauseGame toggles it for whoever calls.
    /// Traced: a turns it on for both, b off, b on again, a off. It doesn't matter who paused
    /// first.
    /// </summary>
    [Fact]
    public void WhoeverLetsTheGameGoOnDoesSoForAll()
    {
        using TestGame game = StartTwo(out menuPause a, out menuPause b);
        a.pauseGame();
        Assert.True(a.gamePaused && b.gamePaused);
        b.pauseGame();
        Assert.False(a.gamePaused || b.gamePaused);
        b.pauseGame();
        Assert.True(a.gamePaused && b.gamePaused);
        a.pauseGame();
        Assert.False(a.gamePaused || b.gamePaused);
    }

    /// <summary>
    /// A call by a can't resume while b is on a page below the pause menu. The call by b then
    /// closes only his page and leaves both paused, and after that a gets through.
    /// </summary>
    [Fact]
    public void NobodyClosesThePageThatAFriendReads()
    {
        using TestGame game = StartTwo(out menuPause a, out menuPause b);
        a.pauseGame();
        b.enterSubMenu();
        a.pauseGame();
        Assert.True(a.gamePaused && b is { gamePaused: true, subMenuActive: true });
        b.pauseGame();
        Assert.True(b is { gamePaused: true, subMenuActive: false });
        a.pauseGame();
        Assert.False(a.gamePaused || b.gamePaused);
    }

    /// <summary>He reads why nobody answers him, and goes on from the same line.</summary>
    [Fact]
    public void ATalkWaitsWhileAFriendPauses()
    {
        using TestGame game = TestGame.Load("conversation");
        // Adds the second player to a level made for one; the gamepad plugged in next is for him.
        Party.Invite(game);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        dialogSystem talk = game.Get<dialogSystem>("Game/Players/Player 1");
        SceneObject sign = game[$"{Hud}/Friend's Pause"], friendsSign = game["Game/Players/Player 2/HUD/Friend's Pause"];
        menuPause friend = game.Get<menuPause>("Game/Players/Player 2/HUD");
        game.Tap(KeyCode.E);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        // Remembered before the friend pauses, to compare it afterwards: a talk that moved on or
        // began again would show another line.
        string line = game.Get<Text>($"{Hud}/Conversation/Line").Value;
        friend.pauseGame();
        game.Run(1);
        // The sign belongs to the one who waits, not to the friend who paused.
        Assert.Equal((true, true, false), (talk.dialogActive, sign.IsActive, friendsSign.IsActive));
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        friend.pauseGame();
        game.Run(0.5);
        Assert.Equal(
            (true, false, line, 1f),
            (talk.dialogActive, sign.IsActive, game.Get<Text>($"{Hud}/Conversation/Line").Value, game.Scene.Time.Scale));
    }

    [Fact]
    public void NobodyClosesTheHintThatAFriendReadsAgain()
    {
        using TestGame game = Party.OfTwo("tutorials", new(-2f, 0f, 0f), new(2f, 0f, 0f));
        playerTutorialSystem reader = game.Get<playerTutorialSystem>("Game/Players/Player 2/HUD");
        game.Get<tutorialActivatorSystem>("Jumping").activateTutorial(game["Game/Players/Player 2/Character"]);
        game.RunUntil(() => reader.tutorialOpened);
        // Closed once, so that it can be opened again later from within the pause.
        reader.closeTutorial();
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        reader.openAgain();
        // Tries to resume while the friend reads. The game has to stay still and show the sign
        // that says whom it waits for.
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        SceneObject sign = game.Get<menuPause>(Hud).waitingSign!;
        Assert.Equal((true, 0f, true), (reader.tutorialOpened, game.Scene.Time.Scale, sign.IsActive));
        reader.closeTutorial();
        // No frame is run in between: closing the hint takes the sign away at once. The pause
        // itself remains until the next Escape.
        Assert.False(sign.IsActive);
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    /// <summary>He has nothing left to close his page with, and the game would stand still for good.</summary>
    [Fact]
    public void NobodyWaitsForAFriendWhoHasLostHisGamepad()
    {
        using TestGame game = Party.OfTwo("save-station", new(-2f, 0f, 0f), new(2f, 0f, 0f));
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        game.Get<menuPause>("Game/Players/Player 2/HUD").enterSubMenu();
        // Refused, as the friend is on a page of his own. The sign stands for this refused
        // attempt.
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        Assert.Equal(0f, game.Scene.Time.Scale);
        Assert.True(game.Get<menuPause>("Game/Players/Player 1/HUD").waitingSign!.IsActive);

        // It goes with the page.
        game.Get<menuPause>("Game/Players/Player 2/HUD").pauseGame();
        Assert.False(game.Get<menuPause>("Game/Players/Player 1/HUD").waitingSign!.IsActive);
        game.Get<menuPause>("Game/Players/Player 2/HUD").enterSubMenu();
        // Gamepad 1 is the friend's, as player 1 has the keyboard. His page is still open, yet it
        // no longer holds up the Escape that follows.
        game.Scene.Input.UnplugGamepad(1);
        game.Frames(2);
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    /// <summary>
    /// Death must not block the way out of a pause that is already open. The first call after it
    /// closes the menu, while the second finds a dead player and opens nothing.
    /// </summary>
    [Fact]
    public void WhoDiesBehindHisPauseMenuCanCloseIt()
    {
        using TestGame game = StartTwo(out menuPause a, out menuPause b);
        a.pauseGame();
        a.death();
        a.pauseGame();
        Assert.False(a.gamePaused);
        a.pauseGame();
        Assert.False(a.gamePaused);
    }

    /// <summary>
    /// A pause that comes and goes while b is dead must leave his state in step with the others. If
    /// he still counted as paused, his first call after getting up would resume instead of pausing.
    /// </summary>
    [Fact]
    public void WhoWasDeadDuringAPauseStillPausesTheOthersLater()
    {
        using TestGame game = StartTwo(out menuPause a, out menuPause b);
        b.death();
        a.pauseGame();
        a.pauseGame();
        b.getUp();
        b.pauseGame();
        Assert.True(a.gamePaused && b.gamePaused);
    }

    /// <summary>It goes on where it was; whoever closes it before that sees the pause menu as his friend does.</summary>
    [Theory]
    [InlineData(KeyCode.M, "Map System")]
    [InlineData(KeyCode.Tab, "Inventory Manager")]
    public void AWindowOutlastsAFriendsPause(KeyCode key, string window)
    {
        using TestGame game = Party.OfTwo("map", new(-2f, 0f, 0f), new(2f, 0f, 0f));
        menuPause reader = game.Get<menuPause>(Hud), friend = game.Get<menuPause>("Game/Players/Player 2/HUD");
        game.Tap(key);
        game.Run(0.5);
        // Looks the window up anew at each call. An unknown name also gives false, which is why
        // the window is checked to be open before anything else happens.
        bool IsOpen() => reader.ingameMenuInfoList.Exists(menu => menu.Name == window && menu.menuOpened);
        Assert.True(IsOpen());
        // Each round calls pauseGame once, so the friend pauses, resumes and pauses again. The
        // last round leaves him paused on purpose, as the steps after the loop start from there.
        foreach (bool paused in new[] { true, false, true })
        {
            friend.pauseGame();
            game.Run(0.5);
            // The reader himself never counts as paused here: he keeps his window and gets the
            // sign, though time stands still for him too.
            Assert.Equal(
                (true, false, paused, paused, paused ? 0f : 1f),
                (IsOpen(), reader.gamePaused, game[$"{Hud}/Friend's Pause"].IsActive, friend.gamePaused, game.Scene.Time.Scale));
        }

        // Closing the window during the friend's pause brings the reader into it: he is paused as
        // well and the sign gives way. The friend's next call then resumes for both.
        game.Tap(KeyCode.Escape);
        game.Run(0.1);
        Assert.Equal((false, true, false), (IsOpen(), reader.gamePaused, game[$"{Hud}/Friend's Pause"].IsActive));
        friend.pauseGame();
        game.Run(0.1);
        Assert.Equal((false, 1f), (reader.gamePaused, game.Scene.Time.Scale));
    }

    /// <summary>
    /// Both players hear the same key and share one pause, so two toggles in one press would cancel
    /// each other. The places 320 and 960 are the middles of two halves side by side, each 640
    /// wide.
    /// </summary>
    [Fact]
    public void OneKeyForTwoPlayersPausesBothInTheirOwnPartOfTheScreen()
    {
        using var game = TestGame.Load("two-players");
        game.Run(0.2);
        foreach (bool paused in new[] { true, false })
        {
            game.Tap(KeyCode.Escape);
            game.Frames(2);
            Assert.Equal(paused ? 0f : 1f, game.Scene.Time.Scale);
            Assert.Equal([(paused, 320f), (paused, 960f)],
                new[] { 1, 2 }.Select(player => game[$"Game/Players/Player {player}/HUD/Pause Menu"])
                .Select(menu => (menu.IsActive, menu.Transform.Position.X)));
            Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        }
    }

    [Fact]
    public void TheCursorStaysUntilEveryMenuLetItGo()
    {
        using var game = TestGame.FromText("""{ "objects": [{ "name": "HUD", "menuPause": {} }] }""");
        game.Frames(1);
        menuPause hud = game.Get<menuPause>("HUD");
        List<bool> seen = [];
        // Requests add up: after show, show, hide, hide there are 1, 2, 1 and 0 left, and the
        // cursor is visible for the first three. Each part that shows the cursor therefore has to
        // hide it exactly once.
        foreach (bool show in new[] { true, true, false, false })
        {
            hud.showOrHideCursor(show);
            seen.Add(game.Scene.Input.Cursor.IsVisible);
        }

        Assert.Equal([true, true, true, false], seen);

        // One request alone can be taken back with a click into the game.
        hud.showOrHideCursor(true);
        game.Tap(KeyCode.Mouse0);
        Assert.Equal((false, CursorLock.Locked), (game.Scene.Input.Cursor.IsVisible, game.Scene.Input.Cursor.Lock));
    }

    [Fact]
    public void TheDeadCanNotPause()
    {
        using var game = TestGame.Load("pause");
        game.Run(0.2);
        menuPause hud = game.Get<menuPause>(Hud);
        hud.death();
        game.Tap(KeyCode.Escape);
        Assert.False(hud.gamePaused);
        Assert.True(game[$"{Hud}/Death Screen"].IsActive);
        game.Frames(1);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        // The same Escape that did nothing before has to work once he is up again, so it was death
        // that held it back.
        hud.getUp();
        game.Frames(1);
        game.Tap(KeyCode.Escape);
        Assert.True(hud.gamePaused);
    }

    /// <summary>The keyboard is in somebody else's hands.</summary>
    [Fact]
    public void AFriendsHelpKeysOpenNothingBeforeADriver()
    {
        using TestGame game = Party.OfTwo("car", new(-6f, 0f, -6f), new(-5f, 0f, -6f));
        // Puts the friend behind the wheel directly, without walking there. F1 then comes from
        // player 1's keyboard and has to open his list for walking, not the friend's list for
        // driving.
        game.Get<IKDrivingSystem>("Car/Seats").setDriverExternally(game["Game/Players/Player 2/Character"]);
        game.Run(1);
        game.Tap(KeyCode.F1);
        game.Frames(2);
        Assert.Equal((true, false),
            (game["Game/Players/Player 1/HUD/Help"].IsActive, game["Game/Players/Player 2/HUD/Vehicle Controls"].IsActive));
    }

    /// <summary>The same keys tell a driver about his vehicle.</summary>
    [Fact]
    public void WhatAPlayerCanDoOnFootIsGoneAtTheWheel()
    {
        using var game = TestGame.Load("car");
        game.Run(0.5);
        game.Tap(KeyCode.F1);
        game.Tap(KeyCode.F2);
        game.Frames(2);
        Assert.True(game[$"{Hud}/Help"].IsActive && game[$"{Hud}/More Help"].IsActive);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        // Called for what it does, not for its result: the player sits in the car afterwards.
        game.GetIn<carController>("Car");
        foreach (KeyCode key in new[] { KeyCode.F1, KeyCode.F2 })
        {
            // In the first round this shows that getting in has closed both lists for walking, in
            // the second that the other key has closed the list for the vehicle again.
            Assert.False(game[$"{Hud}/Help"].IsActive || game[$"{Hud}/More Help"].IsActive || game[$"{Hud}/Vehicle Controls"].IsActive);
            game.Tap(key);
            game.Frames(2);
            Assert.True(game[$"{Hud}/Vehicle Controls"].IsActive && !game[$"{Hud}/Help"].IsActive && !game[$"{Hud}/More Help"].IsActive);
            game.Tap(key);
            game.Frames(2);
        }
    }

    /// <summary>
    /// Starting to talk closes the list that was open, and while the talk lasts the key can't bring
    /// it back.
    /// </summary>
    [Fact]
    public void WhatAPlayerCanDoOnFootLiesOverNoConversation()
    {
        using var game = TestGame.Load("conversation");
        game.Run(0.5);
        SceneObject help = game[$"{Hud}/More Help"];
        game.Tap(KeyCode.F2);
        Assert.True(help.IsActive);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.True(game.Get<dialogSystem>("Game/Players/Player 1").dialogActive);
        Assert.False(help.IsActive);
        game.Tap(KeyCode.F2);
        Assert.False(help.IsActive);
    }

    [Fact]
    public void TheListsOfKeysMakeRoomForMenus()
    {
        using var game = TestGame.Load("car");
        game.Run(0.5);
        game.Tap(KeyCode.F1);
        game.Tap(KeyCode.F2);
        game.Frames(2);
        foreach (KeyCode menu in new[] { KeyCode.Tab, KeyCode.Escape })
        {
            // On the second round this also shows that the lists came back by themselves once the
            // first menu was closed, as nobody pressed F1 or F2 again.
            Assert.True(game[$"{Hud}/Help"].IsActive && game[$"{Hud}/More Help"].IsActive);
            game.Tap(menu);
            game.Frames(2);
            Assert.False(game[$"{Hud}/Help"].IsActive || game[$"{Hud}/More Help"].IsActive, $"they lie over what {menu} opens");
            game.Tap(menu);
            game.Frames(2);
        }
    }

    /// <summary>
    /// Builds the least that two menus need to share a pause: a game manager, the manager of
    /// players and two menuPause objects. The list of players is filled by hand, and one frame runs
    /// before the game is handed out. There are no pages to look at, so tests read only the flags
    /// of a and b. The caller owns the game and has to dispose it.
    /// </summary>
    private static TestGame StartTwo(out menuPause a, out menuPause b)
    {
        var game = TestGame.FromText(
            """{ "objects": [{ "name": "Game", "gameManager": { "charactersManager": "Players" } }, { "name": "Players", "playerCharactersManager": {}, "children": [{ "name": "A", "menuPause": { "menuPauseEnabled": true } }, { "name": "B", "menuPause": { "menuPauseEnabled": true } }] }] }""");
        a = game.Get<menuPause>("Players/A");
        b = game.Get<menuPause>("Players/B");
        game.Get<playerCharactersManager>("Players").playerList = [new() { pauseManager = a }, new() { pauseManager = b }];
        game.Frames(1);
        return game;
    }

    [Fact]
    public void KeysAloneLeadToASlotAndBack()
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.5);
        // Escape opens the menu, the arrow goes from Resume to Saves, and Return enters. Each step
        // gets 0.1 seconds, so that the next key meets the focus that the last one has set.
        foreach (KeyCode key in new[] { KeyCode.Escape, KeyCode.DownArrow, KeyCode.Return })
        {
            game.Tap(key);
            game.Run(0.1);
        }

        Assert.Equal("Slot 1", game.Scene.Interface.Focused?.Name);
        game.Tap(KeyCode.Escape);
        game.Run(0.1);
        // Going back puts the focus on the entry that led to the page, not on the first one. With
        // nothing in focus the name is null and the check fails.
        Assert.Equal("Saves", game.Scene.Interface.Focused?.Name);
    }
}
