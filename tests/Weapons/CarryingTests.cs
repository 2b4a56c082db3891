/*
 * Uses keys, wheel, swipes and direct calls to the weapons manager, and checks which weapon is
 * chosen, which one is in the hands and when neither may change. The two differ: currentWeaponName
 * can name a weapon while InHands is empty. xUnit makes a new instance of the class for each test
 * case, so the shared field armed is a fresh game each time, and Dispose ends it. Drawing and
 * putting away take game time, so tests wait with WaitForHands or run for a while before they
 * check.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class CarryingTests : IDisposable
{
    private readonly ArmedGame armed = new();

    private TestGame Game => armed.Game;

    /// <summary>
    /// Asked of armed at each use and not kept here, since one test loads the level anew and goes
    /// on using it.
    /// </summary>
    private playerWeaponsManager Weapons => armed.Weapons;

    public void Dispose() => armed.Dispose();

    [Fact]
    public void AKeyDrawsTheWeaponAndPutsItAway()
    {
        Assert.Equal("", armed.InHands);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("Pistol");
        Game.Run(0.3);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("");
        Assert.False(Weapons.isUsingWeapons());
    }

    /// <summary>A level that names another one has that.</summary>
    [Fact]
    public void WhoeverStartsArmedHasHisFirstWeaponInHand()
    {
        // A game of its own, because the setting below has to be in place before time first runs.
        using var other = TestGame.Load("weapons");
        playerWeaponsManager weapons = other.Get<playerWeaponsManager>("Game/Players/Player 1/Character");
        weapons.startGameWithCurrentWeapon = true;
        other.Run(1.5);
        Assert.Equal(("Pistol", true), (weapons.currentWeaponName, weapons.isPlayerCarringWeapon()));
    }

    /// <summary>A level can ask for the second press.</summary>
    [Theory]
    [InlineData(true, "Rifle")]
    [InlineData(false, "")]
    public void ANumberKeyPutsItsWeaponIntoEmptyHands(bool atFirstPress, string inHands)
    {
        Weapons.drawWeaponAtFirstPress = atFirstPress;
        // This press always selects the rifle, but draws it only where the level says so;
        // otherwise the hands stay empty until the second press.
        Game.Tap(KeyCode.Alpha2);
        Game.Run(1.5);
        Assert.Equal(("Rifle", inHands), (Weapons.currentWeaponName, armed.InHands));
        Game.Tap(KeyCode.Alpha2);
        armed.WaitForHands("Rifle");
    }

    /// <summary>It changes weapons only for hands that hold one.</summary>
    [Fact]
    public void TheMouseWheelBringsBackWhatWasPutAway()
    {
        Weapons.drawWeaponAtFirstPress = true;
        armed.Draw("Rifle");
        Game.Tap(KeyCode.H);
        armed.WaitForHands("");
        Game.Run(0.5);
        // With empty hands the first turn draws the rifle that was put away. Only the second turn,
        // with the rifle in hand, moves on to the pistol.
        Game.Scene.Input.TurnWheel(1f);
        armed.WaitForHands("Rifle");
        Game.Run(0.5);
        Game.Scene.Input.TurnWheel(1f);
        armed.WaitForHands("Pistol");
    }

    /// <summary>A look through his own eyes made him stand up before the guards.</summary>
    [Fact]
    public void WhoeverSneaksAndLooksThroughHisOwnEyesSneaksOnAfterwards()
    {
        armed.Player.fightsCrouched = false;
        armed.TakeUp("Pistol");
        Game.Tap(KeyCode.C);
        Game.Run(1.5);
        // Crouching took the pistol away, and the look through his own eyes gives it back.
        Game.Tap(KeyCode.V);
        armed.WaitForHands("Pistol");
        Game.Tap(KeyCode.V);
        Game.Run(1.5);
        // Back in the outside view he is low again, without the pistol and without its cursor,
        // although he has pressed no key to crouch.
        Assert.Equal((true, "", false), (armed.Player.crouching, armed.InHands, Weapons.weaponCursorRegular!.IsActive));
        Game.Tap(KeyCode.C);
        armed.WaitForHands("Pistol");
        Assert.False(armed.Player.crouching);
    }

    /// <summary>Nobody is left with a weapon that he can neither use nor put away.</summary>
    [Fact]
    public void WeaponsThatAreSwitchedOffWhileHeLooksIntoHisBagLeaveHisHands()
    {
        armed.TakeUp("Pistol");
        Game.Tap(KeyCode.I);
        Game.Run(0.3);
        // The bag is open at this moment, so the order to give up the weapon has to be kept until
        // it is closed.
        Weapons.setWeaponsModeActive(false);
        Game.Run(0.3);
        Game.Tap(KeyCode.I);
        armed.WaitForHands("");
    }

    [Fact]
    public void WeaponsThatAreSwitchedOffAreLoweredWhereTheyStayInTheHands()
    {
        Weapons.drawKeepWeaponWhenModeChanged = false;
        armed.TakeUp("Rifle");
        // The trigger stays down to the end, so a held button must not raise the rifle again after
        // the switch.
        Game.Scene.Input.Press(KeyCode.Mouse0);
        Game.Run(0.5);
        Weapons.setWeaponsModeActive(false);
        Game.Run(0.5);
        // The rifle stays in his hands, but both the manager and the player have to have left the
        // aim.
        Assert.Equal(("Rifle", false, false), (armed.InHands, Weapons.isAimingWeapons(), armed.Player.isPlayerAiming()));
    }

    [Fact]
    public void NextAndPreviousGoRoundByNumberKeyAndSkipWhatIsNotOwned()
    {
        armed.Own("Pistol", "Rifle", "Launcher");
        List<string> names = [];
        // From the pistol, three steps forward give rifle, launcher and pistol again, and one step
        // back gives the launcher. The launcher is on key 4, so the way from the rifle skips key
        // 3, which isn't owned.
        foreach (KeyCode key in (KeyCode[])[KeyCode.RightBracket, KeyCode.RightBracket, KeyCode.RightBracket, KeyCode.LeftBracket])
        {
            Game.Tap(key);
            Game.Frames(2);
            names.Add(Weapons.currentWeaponName);
        }

        Assert.Equal(["Rifle", "Launcher", "Pistol", "Launcher"], names);
    }

    /// <summary>Free hands stay so, but one sees for a moment what they would draw now.</summary>
    [Fact]
    public void WhoChangesAPutAwayWeaponSeesWhichOneItIs()
    {
        armed.Own("Pistol", "Rifle");
        Assert.False(Weapons.weaponsHUD!.IsActive);
        Game.Tap(KeyCode.RightBracket);
        Game.Run(0.5);
        Assert.Equal(("", true, "Rifle"), (armed.InHands, Weapons.weaponsHUD.IsActive, Weapons.currentWeaponNameText!.Value));
        // Half a second after the change the name is shown, and two seconds later it is gone.
        Game.Run(2);
        Assert.False(Weapons.weaponsHUD.IsActive);

        // Whoever draws it meanwhile goes on seeing it.
        Game.Tap(KeyCode.RightBracket);
        Game.Run(0.5);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("Pistol");
        // Longer than the name stays for free hands: drawing the weapon has to call off the hiding
        // that the change had begun.
        Game.Run(3);
        Assert.Equal((true, "Pistol"), (Weapons.weaponsHUD.IsActive, Weapons.currentWeaponNameText.Value));
    }

    [Fact]
    public void WhoOwnsOneWeaponKeepsItSelected()
    {
        armed.Own("Rifle");
        // Going round finds no other weapon, so the choice has to end on the rifle again. An
        // unowned one would show when H draws it.
        Weapons.chooseNextWeapon(false, false);
        Game.Frames(2);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("Rifle");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ANumberKeyChangesTheWeaponAndTheHandsNeverHoldTwo(bool firstPerson)
    {
        if (firstPerson)
        {
            Game.Tap(KeyCode.V);
            Game.Run(0.5);
        }

        armed.Draw("Rifle");
        Game.Tap(KeyCode.Alpha1);
        int framesOnTheWayBack = 0;
        // The limit of 300 frames ends the loop if the change gets stuck, and the checks below
        // then fail.
        for (int frame = 0; frame < 300 && armed.InHands != "Pistol"; frame++)
        {
            Game.Frames(1);
            // Checked in each frame of the change, since two weapons could be out for a moment
            // only.
            Assert.InRange(armed.Out.Count, 0, 1);
            framesOnTheWayBack += armed["Rifle"].moving ? 1 : 0;
        }

        Assert.Equal("Pistol", armed.InHands);
        Assert.Equal("Pistol", Weapons.currentWeaponName);
        // The rifle has to travel back visibly, neither vanishing at once nor hanging about.
        Assert.InRange(framesOnTheWayBack, 5, 100);
    }

    [Fact]
    public void AChangeOfViewTakesTheWeaponAlongAtAnyMoment()
    {
        armed.Draw("Rifle");
        // Nine rounds, with the view changed 0, 7, 14 and so on up to 56 frames after the key. As
        // 7 is odd, the keys alternate, so each round begins a real change.
        for (int frames = 0; frames < 60; frames += 7)
        {
            Game.Tap(frames % 2 == 0 ? KeyCode.Alpha1 : KeyCode.Alpha2);
            Game.Frames(frames);
            Game.Tap(KeyCode.V);
            // The awaited name is read only now, so it is the weapon chosen at the time the view
            // changes.
            armed.WaitForHands(Weapons.weaponsList[Weapons.choosedWeapon].getWeaponSystemName());
            Game.Run(0.5);
        }
    }

    /// <summary>Whoever carries something in both hands, or sneaks, goes on with that.</summary>
    [Theory]
    [InlineData("picks", false)]
    [InlineData("chooses", false)]
    [InlineData("picks", true)]
    public void AWeaponWaitsForHandsThatAreTaken(string how, bool sneaks)
    {
        // Whoever picks the rifle up must not own it yet; whoever chooses it must.
        armed.Own(how == "picks" ? [] : ["Pistol", "Rifle"]);
        armed.Player.fightsCrouched = false;
        if (sneaks)
        {
            Game.Tap(KeyCode.C);
        }
        else
        {
            // The player is his own holder here, and release further down has to name the same
            // one.
            armed.Player.occupy(armed.Player, claims.bothHands | claims.load);
        }

        Game.Run(0.5);
        if (how == "picks")
        {
            // Picking succeeds at once even with taken hands; only the drawing waits.
            Assert.True(Weapons.pickWeapon("Rifle"));
        }
        else
        {
            Weapons.selectWeaponByName("Rifle", drawSelectedWeapon: true);
        }

        Game.Run(1.5);
        Assert.Equal((sneaks, false, 0), (armed.Player.crouching, Weapons.isUsingWeapons(), armed.Out.Count));
        if (sneaks)
        {
            Game.Tap(KeyCode.C);
        }
        else
        {
            armed.Player.release(armed.Player);
        }

        armed.WaitForHands("Rifle");
    }

    /// <summary>By key or on the wheel.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AChoiceThatComesTooEarlyIsMadeUpFor(bool onWheel)
    {
        armed.Own("Pistol", "Rifle", "Launcher");
        armed.TakeUp("Rifle");
        Game.Tap(KeyCode.Alpha1);
        // Waits until the pistol is on its way, so that the next choice falls into the middle of a
        // change.
        Game.RunUntil(() => armed["Pistol"].moving, 3);
        if (onWheel)
        {
            Weapons.selectWeaponByName("Launcher", drawSelectedWeapon: true);
        }
        else
        {
            Game.Tap(KeyCode.Alpha4);
        }

        armed.WaitForHands("Launcher");
    }

    /// <summary>Grass hides who crouches, and whoever comes to it has his pistol out.</summary>
    [Fact]
    public void WhoeverCantFightCrouchedPutsTheWeaponAwayUntilHeStands()
    {
        armed.Player.fightsCrouched = false;
        armed.Draw("Pistol");
        Game.Tap(KeyCode.C);
        Game.Run(1.5);
        Assert.Equal((true, false), (armed.Player.crouching, Weapons.isUsingWeapons()));
        // Standing up is enough to bring the pistol back; no weapon key is pressed.
        Game.Tap(KeyCode.C);
        armed.WaitForHands("Pistol");
        Assert.False(armed.Player.crouching);

        // Danger: the trigger gets him up at once.
        Game.Tap(KeyCode.C);
        Game.Run(1.5);
        Game.Tap(KeyCode.Mouse0);
        armed.WaitForHands("Pistol");
        Assert.False(armed.Player.crouching);
    }

    /// <summary>He doesn't stand up for it in the middle of the grass that hides him.</summary>
    [Fact]
    public void WhoeverFiresFromHisCoverStaysLow()
    {
        armed.TakeUp("Pistol");
        Game.Tap(KeyCode.C);
        Game.Run(0.5);
        int rounds = armed["Pistol"].getWeaponSystemManager()!.weaponSettings.clipSize;
        Game.Scene.Input.Press(KeyCode.Mouse1);
        // The shot comes only once he aims, so the trigger meets a raised weapon.
        Game.RunUntil(Weapons.isAimingWeapons, 1);
        Game.Tap(KeyCode.Mouse0);
        Game.Run(0.5);
        // Just one round is gone, so he did fire, and he did so without getting up.
        Assert.Equal((true, rounds - 1), (armed.Player.crouching, armed["Pistol"].getWeaponSystemManager()!.weaponSettings.clipSize));
    }

    /// <summary>Even while his hand still puts the weapon away.</summary>
    [Fact]
    public void WhoeverCantFightCrouchedGetsUpToAim()
    {
        armed.Player.fightsCrouched = false;
        armed.Draw("Pistol");
        // The early moments catch the hand while it still puts the weapon away, and by the last
        // one it is long empty.
        foreach (double moment in (double[])[0.02, 0.15, 0.3, 0.5, 1.5])
        {
            Game.Tap(KeyCode.C);
            Game.Run(moment);
            Game.Scene.Input.Press(KeyCode.Mouse1);
            Game.RunUntil(Weapons.isAimingWeapons, 1, $"he aims, {moment:0.00} s after he crouched");
            Game.Run(0.5);
            Assert.Equal((false, true), (armed.Player.crouching, Weapons.isAimingWeapons()));
            // Lets him lower the weapon and settle, so that the next moment starts from a man who
            // stands with it in hand.
            Game.Scene.Input.Release(KeyCode.Mouse1);
            armed.WaitForHands("Pistol");
            Game.Run(0.5);
        }
    }

    [Fact]
    public void AFingerSwipesToTheNextWeapon()
    {
        using TestGame phone = TestGame.LoadOnPhone("weapons");
        phone.Run(0.3);
        playerWeaponsManager weapons = phone.Get<playerWeaponsManager>("Game/Players/Player 1/Character");
        weapons.selectWeaponByName("Rifle", true);
        phone.RunUntil(weapons.isPlayerCarringWeapon);
        System.Numerics.Vector2 display = weapons.touchZoneRect.Centre;
        // The distance that counts as a swipe lies between 30 and 70: this one changes nothing. A
        // negative one of 70 goes on to the next weapon, a positive one goes back.
        Swipe(-30f);
        Assert.Equal("Rifle", weapons.currentWeaponName);
        Swipe(-70f);
        phone.RunUntil(() => weapons.currentWeaponName == "Launcher" && weapons.isPlayerCarringWeapon());
        Swipe(70f);
        phone.RunUntil(() => weapons.currentWeaponName == "Rifle" && weapons.isPlayerCarringWeapon());

        void Swipe(float distance)
        {
            // Leaves time for the change before, so that two swipes don't run into each other.
            phone.Run(0.5);
            Hand.Swipe(phone, display, distance);
        }
    }

    [Fact]
    public void SavedWeaponsComeBackWithTheirRounds()
    {
        armed.Own("Pistol", "Rifle");
        armed.Draw("Rifle");
        // An unusual count, so that a rifle with its ordinary rounds could not pass for the saved
        // one.
        armed["Rifle"].getWeaponSystemManager()!.weaponSettings.clipSize = 3;
        armed["Rifle"].getWeaponSystemManager()!.weaponSettings.remainAmmo = 0;
        persistanceWeaponListByPlayerInfo saved = Weapons.getPersistanceWeaponInfoList();
        Game.Get<gameManager>("Game").savePlayerWeaponList(saved, 1);
        // Has to be written before the level loads, with the same number as the save above, for
        // the level to find the list.
        Game.Scene.Settings.Write("saveNumber", 1);
        Game.Scene.LoadLevel("weapons");
        Game.Frames(3);
        Assert.Equal("Rifle", Weapons.currentWeaponName);
        // The launcher was never owned, so loading must bring back the saved weapons and no
        // others.
        Assert.False(armed["Launcher"].isWeaponEnabled());
        playerWeaponSystem.weaponInfo rifle = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        Assert.Equal((3, 0), (rifle.clipSize, rifle.remainAmmo));
    }

    [Fact]
    public void AFreeCursorStopsTheWeaponsUntilItIsLocked()
    {
        Game.Tap(KeyCode.V);
        armed.Draw("Pistol");
        Weapons.lockOrUnlockCursor(false);
        Game.Frames(2);
        Assert.True(Weapons.playerIsBusy());
        // Has to be ignored while the cursor is free: a second later the pistol is still in hand.
        // The same key works once the cursor is locked.
        Game.Tap(KeyCode.Alpha2);
        Game.Run(1);
        Assert.Equal("Pistol", armed.InHands);
        Weapons.lockOrUnlockCursor(true);
        Game.Frames(2);
        Game.Tap(KeyCode.Alpha2);
        armed.WaitForHands("Rifle");
    }

    [Fact]
    public void AnArmedPlayerLeavesNoRubbishInMemory()
    {
        // Lets the start of the game pass, so that its allocations don't count towards the unarmed
        // figure.
        Game.Run(2);
        long unarmed = Measure();
        armed.Draw("Rifle");
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(2);
        // Carrying and aiming may cost at most 2000 bytes in 4 s over the unarmed game. The lower
        // bound is wide, as allocating less does no harm.
        Assert.InRange(Measure() - unarmed, -100_000, 2000);

        long Measure()
        {
            // This counter only grows, so a collection in between doesn't disturb the difference,
            // but it sees only what this thread allocates.
            long before = GC.GetAllocatedBytesForCurrentThread();
            Game.Run(4);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }
}
