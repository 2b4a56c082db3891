/*
 * Plays levels with a host, who is player 1, and a guest, who is player 2, and checks which device
 * moves whom, what each sees in his half, and what both share: the pause, the page of controls and
 * the saved game. A pair begins through the button in the home menu, through Party.OfTwo or
 * through Party.Invite. Where devices matter, Walks gives one input, reports who has moved as a
 * pair of host and guest, and lets go again. Tests that expect a gamepad to be somebody's plug it
 * in or push it first, because the order of use decides who has it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two people at one machine.</summary>
public sealed class TwoPlayersTests
{
    [Fact]
    public void WhoAsksForTwoPlayersGetsTwoHalvesOfTheScreenAndADeviceForEach()
    {
        using var game = TestGame.Load("home");
        game.Run(0.5);
        Hand.Click(game, "Home Menu/Main/Buttons/Two players");
        game.RunUntil(() => game.Scene.ActiveLevel == "training-ground");
        game.Run(0.5);

        // Gamepads aren't found in the first frame: nobody is asked for one that lies there.
        Assert.False(game["Game/Players/Player 2/HUD/Gamepad Hint"].IsActive);
        playerController host = game.Get<playerController>("Game/Players/Player 1/Character");
        playerController guest = game.Get<playerController>("Game/Players/Player 2/Character");
        Assert.Equal(new Rectangle(0f, 0f, 0.5f, 1f), ViewOf(host));
        Assert.Equal(new Rectangle(0.5f, 0f, 0.5f, 1f), ViewOf(guest));

        Vector3 hostStart = host.Transform.Position, guestStart = guest.Transform.Position;
        game.Hold(1, KeyCode.W);
        Assert.True(host.Transform.Position.Z > hostStart.Z + 2f);
        // W belongs to the host, so the guest may shift by 5 centimetres at most while his friend
        // goes more than 2 metres.
        Assert.Equal(guestStart.Z, guest.Transform.Position.Z, 0.05f);

        // Without a gamepad for another second, the guest is now asked for one; plugging it in
        // below takes the hint away within a tenth of a second.
        game.Run(1);
        Assert.True(game["Game/Players/Player 2/HUD/Gamepad Hint"].IsActive);
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Run(0.1);
        Assert.False(game["Game/Players/Player 2/HUD/Gamepad Hint"].IsActive);
        // The host has walked since his place was noted, so it is read anew. The guest's old place
        // still holds, as he hasn't moved.
        hostStart = host.Transform.Position;
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 1f);
        game.Run(1);
        Assert.True(guest.Transform.Position.Z > guestStart.Z + 2f);
        Assert.Equal(hostStart.Z, host.Transform.Position.Z, 0.05f);

        // Who begins alone afterwards is alone.
        game.Scene.LoadLevel("home");
        // Nobody presses "Two players" this time, so the level must begin without a second player
        // although there was one before.
        game.Run(0.2);
        game.Scene.LoadLevel("training-ground");
        game.Run(0.2);
        Assert.Null(game.Scene.FindPath("Game/Players/Player 2"));
    }

    /// <summary>Also in the next level, which he begins with it.</summary>
    [Fact]
    public void BesideAKeyboardTheGamepadThatSomebodyPicksUpIsTheGuests()
    {
        using TestGame game = Party.OfTwo("on-foot", new(-2f, 0f, 0f), new(2f, 0f, 0f));
        InputState input = game.Scene.Input;
        input.PlugGamepad(1, "Gamepad");
        input.PlugGamepad(2, "Gamepad");
        for (int level = 0; level < 2; level++)
        {
            // The key comes first and puts the host at the keyboard. That is why gamepad 2, pushed
            // next, moves the guest.
            Assert.Equal((true, false), Walks(game, () => input.Press(KeyCode.W)));
            Assert.Equal((false, true), Walks(game, () => input.MoveGamepad(2, GamepadAxis.LeftY, 1f)));
            // The guest's last button before the level begins anew comes from gamepad 2. After the
            // reload that gamepad is pushed before any key, so it has to be remembered as his; the
            // second round repeats this from the reloaded level.
            game.Tap(InputState.GamepadButton(2, 0));
            game.Scene.ReloadLevel();
            game.Run(0.5);
            Assert.Equal((false, true), Walks(game, () => input.MoveGamepad(2, GamepadAxis.LeftY, 1f)));
        }
    }

    /// <summary>On a sofa nobody sits at the keyboard; whoever does has it back with the next key.</summary>
    [Fact]
    public void WhoHasTheKeyboardMayTakeTheSecondGamepadAndTheGuestKeepsHis()
    {
        using TestGame game = Party.OfTwo("on-foot", new(-2f, 0f, 0f), new(2f, 0f, 0f));
        InputState input = game.Scene.Input;
        input.PlugGamepad(1, "Gamepad");
        input.PlugGamepad(2, "Gamepad");
        game.Run(0.3);
        // No key is pressed in this test before this push, so gamepad 2 goes to the host and
        // gamepad 1 stays the guest's. In the test above, W came first and the same gamepad was
        // the guest's.
        Assert.Equal((true, false), Walks(game, () => input.MoveGamepad(2, GamepadAxis.LeftY, 1f)));
        Assert.Equal((false, true), Walks(game, () => input.MoveGamepad(1, GamepadAxis.LeftY, 1f)));

        // Each leads his own menu, and either lets the game go on.
        Tap(2, 7);
        Assert.True(game["Game/Players/Player 1/HUD/Pause Menu"].IsActive);
        Tap(2, 0);
        Assert.False(game["Game/Players/Player 1/HUD/Pause Menu"].IsActive);

        Assert.Equal((true, false), Walks(game, () => input.Press(KeyCode.W)));
        // Makes gamepad 2 the last device in use just before it is pulled out. W must still move
        // the host, and nobody else.
        Tap(2, 9);
        input.UnplugGamepad(2);
        Assert.Equal((true, false), Walks(game, () => input.Press(KeyCode.W)));

        // The only one that is left is the guest's, wherever it is plugged in.
        input.PlugGamepad(2, "Gamepad");
        // Slot 2 is filled before slot 1 is emptied, so there is a gamepad all the while. The one
        // in slot 2 moved the host earlier; as the last one left it must now move the guest,
        // without a hint that asks him for another.
        input.UnplugGamepad(1);
        game.Run(0.1);
        Assert.False(game["Game/Players/Player 2/HUD/Gamepad Hint"].IsActive);
        Assert.Equal((false, true), Walks(game, () => input.MoveGamepad(2, GamepadAxis.LeftY, 1f)));

        // Gives the menus 0.3 seconds to open or close before anything is checked.
        void Tap(int slot, int button)
        {
            KeyCode key = InputState.GamepadButton(slot, button);
            game.Tap(key);
            game.Run(0.3);
        }
    }

    /// <summary>On a sofa, where nobody has the keyboard; also in the next level.</summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    public void WhoeverAsksForTwoPlayersIsTheFirst(int own, int friends)
    {
        using var game = TestGame.Load("home");
        InputState input = game.Scene.Input;
        input.PlugGamepad(1, "Gamepad");
        input.PlugGamepad(2, "Gamepad");
        game.Run(0.5);
        // Pushes the stick down until the button has the focus. Two frames down and two frames at
        // rest make separate pushes of it, and nine is the limit, so that a menu that never gets
        // there doesn't keep the loop going.
        for (int push = 0; push < 9 && game.Scene.Interface.Focused?.Name != "Two players"; push++)
        {
            input.MoveGamepad(own, GamepadAxis.LeftY, -1f);
            game.Frames(2);
            input.MoveGamepad(own, GamepadAxis.LeftY, 0f);
            game.Frames(2);
        }

        // The gamepad that presses the button decides who is first: with own = 2 and friends = 1,
        // gamepad 2 leads the host and gamepad 1 the guest.
        game.Tap(InputState.GamepadButton(own, 0));
        game.RunUntil(() => game.Scene.ActiveLevel == "training-ground");
        for (int level = 0; level < 2; level++)
        {
            game.Run(0.5);
            // The friend pushes first in the new level. If the first push there decided who is the
            // host, this would move the wrong one.
            Assert.Equal((false, true), Walks(game, () => input.MoveGamepad(friends, GamepadAxis.LeftY, 1f)));
            Assert.Equal((true, false), Walks(game, () => input.MoveGamepad(own, GamepadAxis.LeftY, 1f)));
            // The second round checks the same in a level that wasn't begun from the menu.
            game.Scene.ReloadLevel();
        }
    }

    /// <summary>Whoever paused it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatOneLetsGoOnGoesOnForBoth(bool hostPauses)
    {
        using TestGame game = Party.OfTwo("on-foot", new(-2f, 0f, 0f), new(2f, 0f, 0f));
        (KeyCode keyboard, KeyCode gamepad) = (KeyCode.Escape, InputState.GamepadButton(1, 7));
        // The second round starts from what the first has left, so a menu or a time scale that
        // didn't come back would show here.
        for (int time = 0; time < 2; time++)
        {
            // One key pauses and the other player's key goes on. With hostPauses, Escape must give
            // (true, true, 0) and then the gamepad (false, false, 1); without it the two keys
            // change places.
            foreach ((KeyCode key, bool isPaused) in new[] { (hostPauses ? keyboard : gamepad, true),
                (hostPauses ? gamepad : keyboard, false) })
            {
                game.Tap(key);
                game.Run(0.2);
                Assert.Equal((isPaused, isPaused, isPaused ? 0f : 1f), (IsPaused(1), IsPaused(2), game.Scene.Time.Scale));
            }
        }

        // Closed menus aren't enough: the mouse must turn the host's camera again too, even when
        // it was the guest who let the game go on.
        Quaternion view = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation;
        game.Scene.Input.MoveMouseBy(new(200f, 0f));
        game.Run(0.2);
        Assert.NotEqual(view, game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation);

        bool IsPaused(int player) => game[$"Game/Players/Player {player}/HUD/Pause Menu"].IsActive;
    }

    /// <summary>Meanwhile the other one sees his own, and can press what lies there: he may have died.</summary>
    [Theory]
    [InlineData("Save Station/Canvas/Save Menu/Panel/Slots/List/Slot 1")]
    [InlineData("Game/Input Manager/Controls Menu/Panel/Buttons/Save")]
    public void WhoOpensAPageOfTheLevelReadsItInHisPart(string button)
    {
        using TestGame game = Party.OfTwo("save-station", new(-6f, 0f, -6f), new(0f, 0f, -1.5f));
        // The path of the button tells which page is meant. The save menu is opened with a button
        // of the guest's gamepad at the station, the controls through his own pause menu.
        if (button.StartsWith("Save", StringComparison.Ordinal))
        {
            game.Tap(InputState.GamepadButton(1, 3));
        }
        else
        {
            game.Get<menuPause>("Game/Players/Player 2/HUD").pause();
            game.Get<Button>("Game/Players/Player 2/HUD/Pause Menu/Panel/Controls").Click();
        }

        game.Run(0.5);
        Control goal = game.Get<Control>(button);
        // The right half of a screen of 1280 by 720: it begins at 640 and is 640 wide, as the
        // guest's camera has it.
        Assert.Equal(new Rectangle(640f, 0f, 640f, 720f), goal.Element.Canvas!.PixelArea);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        // Three pushes have to be enough to reach the button, each let go for two frames so that
        // the next one counts. The loop ends early when the button has the focus and can be seen.
        for (int push = 0; push < 3 && !game.Scene.Interface.IsFocused(goal, whileSeen: true); push++)
        {
            game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, -1f);
            game.Frames(2);
            game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
            game.Frames(2);
        }

        Assert.True(game.Scene.Interface.IsFocused(goal, whileSeen: true), "his gamepad doesn't reach it");
    }

    /// <summary>The page exists once: its reader keeps it until he leaves it, and who asks for it meanwhile reads so.</summary>
    [Theory]
    [InlineData("Back")]
    [InlineData("Buttons/Save")]
    public void WhoLeavesTheControlsIsBackAtHisOwnPauseMenu(string button)
    {
        const string Page = "Game/Input Manager/Controls Menu", Host = "Game/Players/Player 1/HUD", Guest = "Game/Players/Player 2/HUD";
        using TestGame game = Party.OfTwo("on-foot", new(-2f, 0f, 0f), new(2f, 0f, 0f));
        // The guest asks first, so the page is his. His pause has opened the host's menu as well,
        // where the same button now only shows that he has to wait.
        game.Get<menuPause>(Guest).pause();
        game.Get<Button>($"{Guest}/Pause Menu/Panel/Controls").Click();
        game.Get<Button>($"{Host}/Pause Menu/Panel/Controls").Click();
        // The page is open, the host's menu is still there, and the guest's is hidden while he
        // reads.
        Assert.Equal((true, true, false), Seen());
        Assert.True(game[$"{Host}/Pause Menu/Panel/Waiting"].IsActive);

        // His friend looks at the options and comes back.
        game.Get<Button>($"{Host}/Pause Menu/Panel/Options").Click();
        game.Get<Button>($"{Host}/Options/Panel/Title/Back").Click();
        // Closing the options must neither take the page from the guest nor open it for the host
        // who waits.
        Assert.Equal((true, true, false), Seen());

        game.Get<Button>($"{Page}/Panel/{button}").Click();
        // Leaving the page brings back the menu of the one who read it. The host's never went
        // away.
        Assert.Equal((false, true, true), Seen());
        // Back at the menu is not back in the game: the pause lasts.
        Assert.True(game.Get<menuPause>(Guest).gamePaused);
        // The page is free now, so the same button that made the host wait opens it for him and
        // hides his menu instead.
        game.Get<Button>($"{Host}/Pause Menu/Panel/Controls").Click();
        Assert.Equal((true, false, true), Seen());

        (bool Page, bool Host, bool Guest) Seen() =>
            (game[Page].IsActive, game[$"{Host}/Pause Menu"].IsActive, game[$"{Guest}/Pause Menu"].IsActive);
    }

    /// <summary>A line parts the halves, but not a picture that both watch.</summary>
    [Fact]
    public void AMomentForBothFillsTheScreen()
    {
        using TestGame game = Party.OfTwo("on-foot", new(-2f, 0f, 0f), new(2f, 0f, 0f));
        Image line = game.Get<Image>("Game/Players/Player 1/HUD/Lines/Right");
        Assert.True(line.Enabled);
        Camera view = game.Scene.Create("View").Add<Camera>();
        // The third camera stands for a picture that both watch. The line has two frames to go,
        // and two to come back once the camera's object is switched off.
        view.DrawOrder = 20;
        game.Frames(2);
        Assert.False(line.Enabled);
        view.Object.SetActive(false);
        game.Frames(2);
        Assert.True(line.Enabled);
    }

    [Fact]
    public void ASignSpeaksToEachInTheWordsOfHisDevice()
    {
        using TestGame game = Party.OfTwo("save-station", new(-2f, 0f, 0f), new(2f, 0f, 0f));
        Text key = game.Scene.Find<keySign>()!.keyLabel!.Get<Text>()!;
        // One line for each device: E for the host's keyboard, Y for the guest's gamepad. Once the
        // host has pressed a button on a gamepad too, both would read Y, and it is written once.
        Assert.Equal("E\nY", key.Value);
        game.Scene.Input.PlugGamepad(2, "Gamepad");
        game.Tap(InputState.GamepadButton(2, 0));
        game.Frames(2);
        Assert.Equal("Y", key.Value);
    }

    /// <summary>Keyboard and mouse are his friend's.</summary>
    [Fact]
    public void AGuestReadsOfAGamepadWhileHeLooksForOne()
    {
        using TestGame game = Party.OfTwo("save-station", new(-2f, 0f, 0f), new(2f, 0f, 0f));
        playerInputManager guest = game.Get<playerInputManager>("Game/Players/Player 2/Character");
        Assert.Equal("Y", guest.getButtonKey("Activate Device"));
        game.Scene.Input.UnplugGamepad(1);
        // Time to notice that the gamepad is gone. The name of the button must not turn into a key
        // of the keyboard, which is the host's.
        game.Run(0.3);
        Assert.Equal("Y", guest.getButtonKey("Activate Device"));
    }

    /// <summary>The button says what it does: "Run  Run" would be one too many.</summary>
    [Theory]
    [InlineData("Run", "Run", false)]
    [InlineData("Fire", "Shoot", true)]
    public void FingersReadNothingTwiceOnASign(string action, string words, bool hasWords)
    {
        using TestGame phone = TestGame.LoadOnPhone("on-foot");
        SceneObject made = phone.Scene.Copy(phone.Scene.Templates.Find("key-sign")!);
        keySign sign = made.Get<keySign>()!;
        (sign.action, sign.words) = (action, words);
        // The doubled braces stand for single ones around the action, so "Run" becomes "{Run}",
        // the form in which a label looks up an action.
        sign.keyLabel!.say($"{{{action}}}");
        phone.Frames(3);
        // On a phone the label shows the action itself instead of a key. Words that equal it are
        // hidden, as with "Run" and "Run"; "Shoot" beside "Fire" stays.
        Assert.Equal((action, hasWords), (sign.keyLabel.Get<Text>()!.Value, sign.wordsLabel!.Object.IsActive));
    }

    /// <summary>"Left mouse button" takes more of it than "A".</summary>
    [Theory]
    [InlineData("Go", false)]
    [InlineData("Jump, and hold on to the ledge", true)]
    public void ASignIsAsWideAsItsWords(string words, bool isWider)
    {
        using var game = TestGame.Load("save-station");
        keySign sign = game.Scene.Find<keySign>()!;
        // Measured before the words change, so that the level's own sign is the measure. "Go" may
        // leave the board as it is or make it narrower; only a wider one fails.
        float usual = sign.board!.Size.X;
        sign.wordsLabel!.Value = words;
        game.Frames(3);
        Assert.Equal(isWider, sign.board.Size.X > usual);
        // The row has to leave 20 of the board's width free, and to be at least 1 wide, so that a
        // row without any extent doesn't pass as one that fits.
        Assert.InRange(sign.row!.ActualSize.X, 1f, sign.board.Size.X - 20f);
    }

    [Fact]
    public void ASignForAnUnknownActionIsNamed()
    {
        using var game = TestGame.Load("save-station");
        game.Frames(2);
        // The message must name the action, so that whoever wrote the sign finds the wrong word.
        game.ExpectError("no action `Use`", () => game.Scene.Find<keySign>()!.keyLabel!.say("{Use}"));
    }

    [Fact]
    public void ASavedGameBringsBothBackAndTheGuestHasWhatTheLevelGivesItsPlayers()
    {
        using var game = TestGame.Load("save-station");
        Party.Invite(game);
        game.Run(0.5);
        playerController host = game.Get<playerController>("Game/Players/Player 1/Character");
        playerController guest = game.Get<playerController>("Game/Players/Player 2/Character");
        // Different numbers keep the two apart in a saved game.
        Assert.Equal((1, 2), (host.getPlayerSaveID(), guest.getPlayerSaveID()));
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        host.Transform.Position = new(4f, 0f, 4f);
        // Each takes something else, so things that were lost, doubled or given to the wrong one
        // show in the pairs below.
        host.Get<inventoryManager>()!.tryToPickUpObjectByName("Bolts");
        guest.Get<inventoryManager>()!.tryToPickUpObjectByName("Coins");
        game.Run(0.2);
        // Nobody has set the guest's place, so it is read just before saving. The host's is known
        // from above.
        Vector3 place = guest.Transform.Position;
        menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        game.Run(0.3);
        // Found again by their paths, so that the checks read the players of the loaded game and
        // not references from before it.
        host = game.Get<playerController>("Game/Players/Player 1/Character");
        guest = game.Get<playerController>("Game/Players/Player 2/Character");
        Assert.Equal(new Vector3(4f, 0f, 4f), host.Transform.Position, (a, b) => Vector3.Distance(a, b) < 0.1f);
        Assert.Equal(place, guest.Transform.Position, (a, b) => Vector3.Distance(a, b) < 0.1f);
        Assert.Equal((true, false), (Has(host, "Bolts"), Has(host, "Coins")));
        Assert.Equal((false, true), (Has(guest, "Bolts"), Has(guest, "Coins")));

        // This level gives its players an inventory page, and the guest, who came from another
        // level, must have one as well.
        game.Scene.LoadLevel("player-menus");
        game.Run(0.2);
        Assert.NotNull(game.Scene.FindPath("Game/Players/Player 2/HUD/Inventory"));
    }

    /// <summary>
    /// An empty slot may stay in the list, so the name alone isn't enough: the amount must be above
    /// zero.
    /// </summary>
    private static bool Has(playerController player, string thing) =>
        player.Get<inventoryManager>()!.inventoryList.Exists(slot => slot.Name == thing && slot.amount > 0);

    private static Rectangle ViewOf(playerController player) => player.playerCameraManager!.getCameraList()[0].Viewport;

    /// <summary>
    /// Tells whom an input moves: more than half a metre within 0.6 seconds counts as walking, less
    /// as settling or being nudged. An answer of (true, false) therefore also says that the input
    /// did nothing to the guest.
    /// </summary>
    private static (bool Host, bool Guest) Walks(TestGame game, Action push)
    {
        Vector3 host = Place(1), guest = Place(2);
        push();
        game.Run(0.6);
        (bool, bool) answer = (Vector3.Distance(host, Place(1)) > 0.5f, Vector3.Distance(guest, Place(2)) > 0.5f);
        // Lets go of whatever push may have used, without knowing which it was. Input left on, or
        // a start before both have come to rest, would count as walking in the next call.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        game.Scene.Input.MoveGamepad(2, GamepadAxis.LeftY, 0f);
        game.Scene.Input.Release(KeyCode.W);
        game.Run(0.5);
        return answer;

        Vector3 Place(int player) => game[$"Game/Players/Player {player}/Character"].Transform.Position;
    }
}
