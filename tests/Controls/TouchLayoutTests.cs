/*
 * Drives the editor for the touch buttons and the rules that decide which buttons a player sees. A
 * layout test loads a level, lets it run briefly, opens the editor through the pause menu, drags a
 * control and then reads where it stands, often after closing the editor and reloading the level
 * to learn what was stored. The tests about weapons and actions change the state of the character,
 * let some frames pass and compare the buttons that are switched on with a list of names. The
 * tests share only the paths below and three static helpers, and each loads a game of its own, so
 * a layout saved in one is not meant to be read by another.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Moves the touch controls about, and starts the level again.</summary>
public sealed class TouchLayoutTests
{
    /// <summary>
    /// The path within the game's folder where the layout is stored. It has to be the one that
    /// Save() writes: SavedPlaces reads from it, and with another name the check that leaving the
    /// editor writes no file would pass without proving anything.
    /// </summary>
    private const string File = "Touch Buttons Position/Touch Positions 3-01.txt";
    private const string Hud = "Game/Players/Player 1/HUD";
    private const string Jump = $"{Hud}/Touch Controls/Panel/Jump";
    private const string Walk = $"{Hud}/Touch Controls/Panel/Walk";

    /// <summary>
    /// The first reload shows that closing the editor has stored the new place. The second shows
    /// the same for Reset: without it, a reset that only moved the button on the screen would pass
    /// as well.
    /// </summary>
    [Fact]
    public void AMovedButtonStaysUntilItIsReset()
    {
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        // The corner lies 60 from the left edge and 60 from the top of a picture of 1280 by 720.
        // With 44 for half of the button, 16 remain free on both sides, so nothing pushes it back
        // and the exact place can be expected.
        Vector2 home = Hand.Middle(game, Jump), corner = new(60f, 660f);
        OpenEditor(game);

        // No blur lies over what is to be moved.
        Assert.False(game[$"{Hud}/Behind Menus"].IsActive);
        Drag(game, home, corner);
        Hand.Click(game, $"{Hud}/Touch Layout/Panel/Title/Close");
        Assert.True(game[$"{Hud}/Behind Menus"].IsActive);

        game.Scene.ReloadLevel();
        game.Run(0.2);
        Assert.Equal(corner, Hand.Middle(game, Jump));
        OpenEditor(game);
        Hand.Click(game, $"{Hud}/Touch Layout/Panel/Reset");
        Assert.Equal(home, Hand.Middle(game, Jump));
        game.Scene.ReloadLevel();
        game.Run(0.2);
        Assert.Equal(home, Hand.Middle(game, Jump));
    }

    /// <summary>There is never a use for both: to fingers they are one button.</summary>
    [Fact]
    public void TwoInOnePlaceAreMovedTogether()
    {
        const string Menu = $"{Hud}/Touch Controls/Panel/Player Menu", Leave = $"{Hud}/Touch Controls/Panel/Leave";
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        OpenEditor(game);
        // Menu and Leave lie on one spot, so the editor shows the first and makes the second
        // transparent. The stick's base is checked too, because it must be visible to be arranged.
        Assert.Equal((1f, 0f), (game.Get<Element>(Menu).Opacity, game.Get<Element>(Leave).Opacity));
        Assert.Equal(1f, game.Get<Element>($"{Hud}/Touch Controls/Panel/Walk/Base").Opacity);
        Vector2 place = new(640f, 500f);
        Drag(game, Hand.Middle(game, Menu), place);
        Hand.Click(game, $"{Hud}/Touch Layout/Panel/Title/Close");
        // Only Menu was dragged, yet Leave must have the same middle. Its opacity has to be 1
        // again after the editor is closed, or the button would work in the game without being
        // seen.
        Assert.Equal((place, place, 1f), (Hand.Middle(game, Menu), Hand.Middle(game, Leave), game.Get<Element>(Leave).Opacity));
    }

    /// <summary>What stands in the corner stands in the corner of every picture.</summary>
    [Fact]
    public void AMovedButtonKeepsItsCornerInAPictureOfAnotherSize()
    {
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        OpenEditor(game);
        Drag(game, Hand.Middle(game, Jump), new Vector2(780f, 400f));
        Hand.Click(game, $"{Hud}/Touch Layout/Panel/Title/Close");
        (game.Scene.Screen.Width, game.Scene.Screen.Height) = (1920, 800);
        // The level is built anew after the picture has grown to 1920 by 800, so the stored place
        // has to be turned into one that suits the new size.
        game.Scene.ReloadLevel();
        game.Run(0.2);
        // Pixels are divided by the scale of the canvas to get its own units, in which the
        // distances are kept. The button was left at 780 of 1280, which is 500 from the right
        // edge, and 500 units must lie to its right here too.
        Vector2 units = Hand.Middle(game, Jump) / game.Get<Canvas>(Hud).Scale;
        Assert.Equal(500f, game.Get<Canvas>(Hud).Size.X - units.X, 0.5f);
    }

    /// <summary>However far a finger drags it: whole in the picture, and beside the others.</summary>
    [Theory]
    [InlineData(-50f, 300f)]
    [InlineData(1400f, 800f)]
    [InlineData(640f, -20f)]
    [InlineData(1222f, 662f)]
    [InlineData(1000f, 184f)]
    [InlineData(170f, 170f)]
    [InlineData(1018f, 366f)]
    public void AButtonStaysWholeAndCoversNoOther(float x, float y)
    {
        // The first three targets lie outside a picture of 1280 by 720. The other four are within
        // the range checked below, so what matters with them is the distance to the other buttons.
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        OpenEditor(game);
        Vector2 home = Hand.Middle(game, Jump);
        Drag(game, home, new Vector2(x, y));
        Vector2 place = Hand.Middle(game, Jump);
        // A button that refused to be dragged would pass the checks of range and distance from its
        // home, so it must have moved at all.
        Assert.NotEqual(home, place);
        // Half of the button is 44, which leaves its middle 44 to 1280 - 44 = 1236 across and 44
        // to 720 - 44 = 676 upwards.
        Assert.InRange(place.X, 44f, 1236f);
        Assert.InRange(place.Y, 44f, 676f);
        List<touchButtonListener> others = [];
        // Grab is switched on by hand and given a frame before the listeners are gathered, so that
        // its place is respected like that of a button in view.
        game[$"{Hud}/Touch Controls/Panel/Grab"].SetActive(true);
        game.Frames(1);
        game[$"{Hud}/Touch Controls"].GetInChildren(others);
        // Jump is taken out of the list, since its distance to itself is 0 and would fail the
        // check.
        others.RemoveAll(static other => other.Name == "Jump");
        foreach (touchButtonListener other in others)
        {
            // Both buttons are treated as circles that may touch but not overlap. Beside one that
            // is 60 wide, the middles must be 44 + 30 = 74 apart. The name in the assertion tells
            // which neighbour was covered.
            float apart = 44f + (other.Get<Element>()!.ActualSize.X * 0.5f);
            Assert.True(Vector2.Distance(place, Hand.Middle(other.Get<Element>()!)) >= apart, other.Name);
        }
    }

    /// <summary>Whoever gets missions or powers later finds their buttons where he wants them, too.</summary>
    [Fact]
    public void WhatIsHiddenAtFirstCanBeMovedAsSoonAsItIsSeen()
    {
        const string Missions = $"{Hud}/Touch Controls/Panel/Missions";
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        // The button is switched on before the editor opens, as if missions had just come into the
        // game. The place is then checked with the editor still open, so this is about moving it
        // and not about storing it.
        game[Missions].SetActive(true);
        OpenEditor(game);
        Drag(game, Hand.Middle(game, Missions), new Vector2(600f, 300f));
        Assert.Equal(new Vector2(600f, 300f), Hand.Middle(game, Missions));
    }

    [Fact]
    public void OnlyButtonsThatSomethingAnswersAreShown()
    {
        using var game = TestGame.LoadOnPhone("things-to-use");
        game.Run(0.5);
        Assert.Equal((true, true, false, false), Shown());
        // Until here nothing to use is in reach and Use is hidden. Standing at the lever must
        // bring up that one button and leave the other three as they were.
        game.Get<playerController>("Game/Players/Player 1/Character").Transform.Position = game["Lever"].Transform.Position;
        game.Run(0.5);
        Assert.Equal((true, true, false, true), Shown());

        (bool Jump, bool Fire, bool Reload, bool Use) Shown() =>
            (game[Jump].IsActiveSelf, game[$"{Hud}/Touch Controls/Panel/Fire"].IsActiveSelf,
                game[$"{Hud}/Touch Controls/Panel/Reload"].IsActiveSelf, game[$"{Hud}/Touch Controls/Panel/Use"].IsActiveSelf);
    }

    /// <summary>A bare pistol has nothing to build on it and no second trigger, and there is no other weapon yet.</summary>
    [Fact]
    public void AWeaponLeavesOnlyTheButtonsThatItHasAUseFor()
    {
        string[] names = ["Fire", "Next Weapon", "Edit Weapon", "Second Trigger"];
        using var phone = TestGame.LoadOnPhone("weapons");
        phone.Run(0.3);
        playerWeaponsManager weapons = phone.Get<playerWeaponsManager>("Game/Players/Player 1/Character");
        // With the two other weapons disabled there is nothing to change to, which is what takes
        // away Next Weapon. Both are named here because one that stayed enabled would bring the
        // button back.
        foreach (string other in (string[])["Rifle", "Launcher"])
        {
            weapons.getIKWeaponSystem(other)!.setWeaponEnabledState(false);
        }

        weapons.selectWeaponByName("Pistol", true);
        phone.RunUntil(weapons.isPlayerCarringWeapon);
        // The weapon is in the hands now, but the buttons follow in the frames after it, so a few
        // have to pass before they are read.
        phone.Frames(3);
        Assert.Equal(["Fire"], Shown());

        // A weapon that waits for its bearer to stand up brings back no button.
        phone.Get<playerController>("Game/Players/Player 1/Character").fightsCrouched = false;
        // As he may not fight crouched, this touch makes him put the pistol away, and the next
        // touch on the same button brings it back. In between the label has to offer drawing it.
        Hand.Touch(phone, $"{Hud}/Touch Controls/Panel/Crouch");
        phone.RunUntil(() => !weapons.isUsingWeapons());
        phone.Run(0.5);
        Assert.DoesNotContain("Next Weapon", Shown());
        Assert.Equal("Draw", phone.Get<Text>($"{Hud}/Touch Controls/Panel/Draw Weapon").Value);
        Hand.Touch(phone, $"{Hud}/Touch Controls/Panel/Crouch");
        phone.RunUntil(weapons.isPlayerCarringWeapon);

        weapons.getIKWeaponSystem("Rifle")!.setWeaponEnabledState(true);
        weapons.pickupAttachment("Pistol", "Silencer");
        phone.Frames(3);
        // The enabled rifle accounts for Next Weapon and the silencer for Edit Weapon. Second
        // Trigger stays away, since neither gives the pistol one. The expected names stand in the
        // order of the array above, because Shown() filters that array.
        Assert.Equal(["Fire", "Next Weapon", "Edit Weapon"], Shown());

        // A blade is never loaded.
        weapons.currentWeaponSystem!.useAmmo();
        phone.Frames(3);
        Assert.True(phone[$"{Hud}/Touch Controls/Panel/Reload"].IsActiveSelf);
        // The round spent above is still missing, so it is only this setting that may take Reload
        // away again.
        weapons.getIKWeaponSystem("Pistol")!.getWeaponSystemManager()!.weaponSettings.weaponUsesAmmo = false;
        phone.Frames(3);
        Assert.False(phone[$"{Hud}/Touch Controls/Panel/Reload"].IsActiveSelf);

        IEnumerable<string> Shown() => names.Where(name => phone[$"{Hud}/Touch Controls/Panel/{name}"].IsActiveSelf);
    }

    /// <summary>With a pair nobody can aim.</summary>
    [Fact]
    public void TheButtonOfTheLeftPistolIsCalledSo()
    {
        using var phone = TestGame.LoadOnPhone("pair-of-pistols");
        phone.Run(0.3);
        playerWeaponsManager weapons = phone.Scene.Find<playerWeaponsManager>()!;
        // The button draws weapons and also puts them away, so it is touched only when none are
        // out. Otherwise the touch would holster the pair that the test waits for.
        if (!weapons.isUsingWeapons())
        {
            Hand.Touch(phone, $"{Hud}/Touch Controls/Panel/Draw Weapon");
        }

        phone.RunUntil(() => weapons.isPlayerCarringWeapon() && weapons.usingDualWeapon);
        phone.Frames(3);
        Assert.Equal("Left", phone.Get<Text>($"{Hud}/Touch Controls/Panel/Aim").Value);
        // Going from two pistols to one must give the button its usual name back, so the label has
        // to follow the weapons and not be set just once.
        weapons.keepDualWeaponAndDrawSingle(true);
        phone.RunUntil(() => !weapons.usingDualWeapon);
        phone.Frames(3);
        Assert.Equal("Aim", phone.Get<Text>($"{Hud}/Touch Controls/Panel/Aim").Value);
    }

    [Fact]
    public void AFingerPutsTheWeaponAway()
    {
        using var phone = TestGame.LoadOnPhone("weapons");
        phone.Run(0.3);
        playerWeaponsManager weapons = phone.Get<playerWeaponsManager>("Game/Players/Player 1/Character");
        weapons.selectWeaponByName("Pistol", true);
        phone.RunUntil(weapons.isPlayerCarringWeapon);
        phone.Run(0.5);
        foreach (string other in (string[])["Rifle", "Launcher"])
        {
            weapons.getIKWeaponSystem(other)!.setWeaponEnabledState(false);
        }

        phone.Frames(3);
        string[] names = ["Drop", "Reload", "Grip", "Next Weapon", "Edit Weapon", "Second Trigger"];
        Assert.Equal("Holster", phone.Get<Text>($"{Hud}/Touch Controls/Panel/Draw Weapon").Value);
        // Reload is missing because the pistol is still full. One round spent brings it in below,
        // between Drop and Grip as in the array.
        Assert.Equal(["Drop", "Grip"], Shown());
        weapons.currentWeaponSystem!.useAmmo();
        phone.Frames(3);
        Assert.Equal(["Drop", "Reload", "Grip"], Shown());
        Hand.Touch(phone, $"{Hud}/Touch Controls/Panel/Draw Weapon");
        phone.RunUntil(() => !weapons.isUsingWeapons());
        phone.Run(0.5);
        Assert.Equal("Draw", phone.Get<Text>($"{Hud}/Touch Controls/Panel/Draw Weapon").Value);
        // The spent round was never replaced, and still Reload must be gone: a weapon that is put
        // away gets none of these buttons.
        Assert.Empty(Shown());

        IEnumerable<string> Shown() => names.Where(name => phone[$"{Hud}/Touch Controls/Panel/{name}"].IsActiveSelf);
    }

    /// <summary>Whoever carries a thing can neither draw a weapon nor change it.</summary>
    [Fact]
    public void FullHandsHaveNoButtonsForWeapons()
    {
        string[] names = ["Next Weapon", "Draw Weapon"];
        using var phone = TestGame.LoadOnPhone("weapons");
        phone.Run(0.5);
        playerController hero = phone.Get<playerController>("Game/Players/Player 1/Character");
        Assert.Equal(names, Shown());
        // The character claims his own hands and gives them back by the same object below. Both
        // buttons must then return by themselves, without a weapon being touched.
        hero.occupy(hero, claims.hands | claims.load);
        phone.Run(0.2);
        Assert.Empty(Shown());
        hero.release(hero);
        phone.Run(0.2);
        Assert.Equal(names, Shown());

        IEnumerable<string> Shown() => names.Where(name => phone[$"{Hud}/Touch Controls/Panel/{name}"].IsActiveSelf);
    }

    /// <summary>What was hidden for want of an answer, and is switched off then, doesn't come back with the answer.</summary>
    [Fact]
    public void AButtonThatIsSwitchedOffStaysOff()
    {
        using var phone = TestGame.LoadOnPhone("on-foot");
        phone.Run(0.3);
        playerInputManager player = phone.Get<playerInputManager>("Game/Players/Player 1/Character");
        player.setPlayerInputActionState(false, "Movement", "Jump");
        phone.Frames(4);
        Assert.False(phone[Jump].IsActiveSelf);
        // The button is switched off while it is already hidden for another reason. When its
        // action answers again it must stay hidden, and it comes back only after it has been
        // enabled by name as well.
        player.input!.disableTouchButtonByName("Jump");
        player.setPlayerInputActionState(true, "Movement", "Jump");
        phone.Frames(4);
        Assert.False(phone[Jump].IsActiveSelf);
        player.input.enableTouchButtonByName("Jump");
        phone.Frames(4);
        Assert.True(phone[Jump].IsActiveSelf);
    }

    [Fact]
    public void AMovedStickIsGrabbedWhereItStands()
    {
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        Vector2 place = new(500f, 400f);
        OpenEditor(game);
        Drag(game, Hand.Middle(game, Walk), place);
        Hand.Click(game, $"{Hud}/Touch Layout/Panel/Title/Close");
        // Close ends the arranging but not the pause, so Escape and Resume lead back into the
        // game, where the stick is used.
        game.Tap(KeyCode.Escape);
        Hand.Click(game, $"{Hud}/Pause Menu/Panel/Resume");
        game.Run(0.1);
        Hand.Press(game, place);
        Hand.Move(game, place + new Vector2(0f, 25f));
        // The stick reaches its full value at 50, so 25 upwards gives 0.5. A stick that was drawn
        // at the new place but still felt for fingers at the old one would give 0.
        Assert.Equal(new Vector2(0f, 0.5f), game.Get<playerInputManager>("Game/Players/Player 1/Character").getPlayerMovementAxis("keys"));
    }

    [Fact]
    public void LeavingWithoutDonePutsAllBack()
    {
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        Vector2 home = Hand.Middle(game, Jump);
        OpenEditor(game);
        Drag(game, home, new Vector2(60f, 660f));
        // The call that opened the menus in OpenEditor leaves them here with the editor still
        // open. Jump must be back at once, and no file may have been written.
        game.Get<menuPause>(Hud).pauseGame();
        Assert.Equal(home, Hand.Middle(game, Jump));
        Assert.False(game.Scene.Folder.Exists(File));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnUnfitFileChangesNothing(bool isDamaged)
    {
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        Vector2 home = Hand.Middle(game, Jump);
        // Uncut, this is a file that can be read but holds too few numbers for the controls. Cut
        // in half, it can't be read at all.
        byte[] content = Nrbf.Write(new List<float> { 1f, 2f }, new List<float> { 1f, 2f });
        game.Scene.Folder.Write(File, isDamaged ? content.AsMemory(0, content.Length / 2) : content);
        if (isDamaged)
        {
            // The complaint comes while the level loads, so the reload runs inside the call that
            // expects it. The uncut file has to be passed over without one.
            game.ExpectError("is damaged", Restart);
        }
        else
        {
            Restart();
        }

        Assert.Equal(home, Hand.Middle(game, Jump));
        // A damaged file is set aside under a name of its own. One that is only unfit gets no such
        // copy.
        Assert.Equal(isDamaged, game.Scene.Folder.Exists(File + ".damaged"));

        void Restart()
        {
            game.Scene.ReloadLevel();
            game.Run(0.2);
        }
    }

    [Fact]
    public void APhoneShowsTheControlsAtOnceAndKeepsEachPlaceOnce()
    {
        using var phone = TestGame.LoadOnPhone("rebinding");
        phone.Run(0.2);
        Assert.True(phone[Jump].IsActive);
        Assert.True(phone.Scene.Input.Cursor.IsVisible);
        // The finger is not lifted, and the character must have left the ground half a second
        // later, so the button works without any option being set first.
        phone.Scene.Input.TouchDown(0, Hand.Middle(phone, Jump));
        phone.Run(0.5);
        Assert.True(phone["Game/Players/Player 1/Character"].Transform.Position.Y > 0.3f);

        using var game = TestGame.Load("touch");
        game.Run(0.2);
        // Both ways of starting have to store equally many numbers. A control that was entered
        // twice on a phone would make its list longer.
        Assert.Equal(SavedPlaces(game), SavedPlaces(phone));
    }

    /// <summary>
    /// Saves the layout as it stands and counts the numbers in the list read back from the file. It
    /// overwrites a layout that was there before.
    /// </summary>
    private static int SavedPlaces(TestGame game)
    {
        game.Get<editControlPosition>($"{Hud}/Touch Controls").Save();
        return Nrbf.Read<List<float>>(new MemoryStream(game.Scene.Folder.Read(File)!)).Value!.Count;
    }

    /// <summary>
    /// Expects a game that runs, since it begins by pausing it. The two frames let the pause menu
    /// appear before the first click, and the editor is left open for the caller.
    /// </summary>
    private static void OpenEditor(TestGame game)
    {
        game.Get<menuPause>(Hud).pauseGame();
        game.Frames(2);
        Hand.Click(game, $"{Hud}/Pause Menu/Panel/Options");
        Hand.Click(game, $"{Hud}/Options/Panel/Arrange");
    }

    /// <summary>
    /// Takes the whole way in one move and lets go at its end, so the control isn't held any more
    /// when the next click comes.
    /// </summary>
    private static void Drag(TestGame game, Vector2 from, Vector2 to)
    {
        Hand.Press(game, from);
        Hand.Move(game, to);
        Hand.Release(game);
    }
}
