using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class CarryingTests : IDisposable
{
    private readonly ArmedGame armed = new();

    private TestGame Game => armed.Game;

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

    /// <summary>A level can ask for the second press.</summary>
    [Theory]
    [InlineData(true, "Rifle")]
    [InlineData(false, "")]
    public void ANumberKeyPutsItsWeaponIntoEmptyHands(bool atFirstPress, string inHands)
    {
        Weapons.drawWeaponAtFirstPress = atFirstPress;
        Game.Tap(KeyCode.Alpha2);
        Game.Run(1.5);
        Assert.Equal(("Rifle", inHands), (Weapons.currentWeaponName, armed.InHands));
        Game.Tap(KeyCode.Alpha2);
        armed.WaitForHands("Rifle");
    }

    [Fact]
    public void NextAndPreviousGoRoundByNumberKeyAndSkipWhatIsNotOwned()
    {
        armed.Own("Pistol", "Rifle", "Launcher");
        List<string> names = [];
        foreach (KeyCode key in (KeyCode[])[KeyCode.RightBracket, KeyCode.RightBracket, KeyCode.RightBracket, KeyCode.LeftBracket])
        {
            Game.Tap(key);
            Game.Frames(2);
            names.Add(Weapons.currentWeaponName);
        }

        Assert.Equal(["Rifle", "Launcher", "Pistol", "Launcher"], names);
    }

    [Fact]
    public void WhoOwnsOneWeaponKeepsItSelected()
    {
        armed.Own("Rifle");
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
        for (int frame = 0; frame < 300 && armed.InHands != "Pistol"; frame++)
        {
            Game.Frames(1);
            Assert.InRange(armed.Out.Count, 0, 1);
            framesOnTheWayBack += armed["Rifle"].isWeaponMoving() ? 1 : 0;
        }

        Assert.Equal("Pistol", armed.InHands);
        Assert.Equal("Pistol", Weapons.currentWeaponName);
        Assert.InRange(framesOnTheWayBack, 5, 100);
    }

    [Fact]
    public void AFoundWeaponComesIntoHandsThatStillPutTheOldOneAway()
    {
        armed.Own("Rifle");
        armed.Draw("Rifle");
        Game.Tap(KeyCode.H);
        Game.Frames(3);
        Assert.True(Weapons.pickWeapon("Pistol"));
        for (int frame = 0; frame < 100; frame++)
        {
            Game.Frames(1);
            Assert.InRange(armed.Out.Count, 0, 1);
        }

        Assert.Equal("Pistol", armed.InHands);
    }

    [Fact]
    public void AChangeOfViewTakesTheWeaponAlongAtAnyMoment()
    {
        armed.Draw("Rifle");
        for (int frames = 0; frames < 60; frames += 7)
        {
            Game.Tap(frames % 2 == 0 ? KeyCode.Alpha1 : KeyCode.Alpha2);
            Game.Frames(frames);
            Game.Tap(KeyCode.V);
            armed.WaitForHands(Weapons.weaponsList[Weapons.choosedWeapon].getWeaponSystemName());
            Game.Run(0.5);
        }
    }

    [Fact]
    public void AChangeOfViewTakesAPairAlong()
    {
        armed.Own("Pistol", "Twin Pistol");
        Weapons.changeDualWeapons("Pistol", "Twin Pistol");
        for (int change = 0; change < 4; change++)
        {
            armed.WaitForHands("Pistol and Twin Pistol");
            Assert.True(Weapons.usingDualWeapon);
            Game.Tap(KeyCode.V);
            Game.Frames(2);
        }
    }

    [Fact]
    public void APairIsDrawnTogetherAndOneHalfGoesOnAlone()
    {
        armed.Own("Pistol", "Rifle", "Twin Pistol");
        armed.Draw("Rifle");
        Weapons.changeDualWeapons("Pistol", "Twin Pistol");
        armed.WaitForHands("Pistol and Twin Pistol");
        Assert.True(Weapons.usingDualWeapon);
        Assert.True(Game["Game/Players/Player 1/HUD/Weapon/Pair"].IsActive);

        Weapons.inputDrawLeftWeapon();
        armed.WaitForHands("Twin Pistol");
        Assert.False(Weapons.usingDualWeapon);
    }

    [Fact]
    public void TheKeyThatDrawsPutsAPairAwayAndDrawsItAgain()
    {
        armed.Own("Pistol", "Twin Pistol");
        Weapons.changeDualWeapons("Pistol", "Twin Pistol");
        armed.WaitForHands("Pistol and Twin Pistol");
        Game.Tap(KeyCode.H);
        armed.WaitForHands("");
        Game.Run(0.5);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("Pistol and Twin Pistol");
        Assert.True(Weapons.usingDualWeapon);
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
        Swipe(-30f);
        Assert.Equal("Rifle", weapons.currentWeaponName);
        Swipe(-70f);
        phone.RunUntil(() => weapons.currentWeaponName == "Launcher" && weapons.isPlayerCarringWeapon());
        Swipe(70f);
        phone.RunUntil(() => weapons.currentWeaponName == "Rifle" && weapons.isPlayerCarringWeapon());

        void Swipe(float distance)
        {
            phone.Run(0.5);
            phone.Scene.Input.TouchDown(4, display);
            phone.Frames(3);
            phone.Scene.Input.TouchMove(4, display + new System.Numerics.Vector2(distance, 0f));
            phone.Frames(3);
            phone.Scene.Input.TouchUp(4);
            phone.Frames(2);
        }
    }

    [Fact]
    public void ANumberKeyLeavesThePairAndComesBackToIt()
    {
        armed.Own("Pistol", "Rifle", "Twin Pistol");
        Weapons.changeDualWeapons("Pistol", "Twin Pistol");
        armed.WaitForHands("Pistol and Twin Pistol");
        Game.Tap(KeyCode.Alpha2);
        armed.WaitForHands("Rifle");
        Game.Tap(KeyCode.Alpha1);
        armed.WaitForHands("Pistol and Twin Pistol");
    }

    [Fact]
    public void TheSecondWeaponOfAPocketThrowsOutTheFirstWhichCanBePickedUpAgain()
    {
        armed.Own("Pistol", "Rifle");
        armed.Draw("Rifle");
        Assert.True(Weapons.pickWeapon("shotgun"));
        armed.WaitForHands("Shotgun");
        Assert.False(armed["Rifle"].isWeaponEnabled());
        SceneObject rifle = Game.Scene.Roots.Single(static root => root.Name == "Rifle").Object;

        armed.Own("Pistol");
        Game.Run(2);
        armed.Player.Transform.Position = rifle.Transform.Position with { Y = 0f };
        Game.RunUntil(() => armed["Rifle"].isWeaponEnabled());
        Assert.False(rifle.IsAlive());
    }

    [Fact]
    public void WhatCannotBeDroppedStaysAndSaysWhy()
    {
        armed.Draw("Rifle");
        armed["Rifle"].canBeDropped = false;
        Game.Tap(KeyCode.X);
        Game.Frames(2);
        Assert.Equal("Rifle", armed.InHands);
        Assert.Contains("Rifle", Game.Get<Text>("Game/Players/Player 1/HUD/Weapon Message/Words").Value, StringComparison.Ordinal);
        Assert.False(Weapons.pickWeapon("Shotgun"));
    }

    [Fact]
    public void TheLongerTheButtonIsHeldTheFartherAWeaponFlies()
    {
        float tapped = ThrowAndMeasure(0.05), held = ThrowAndMeasure(2);
        Assert.InRange(tapped, 0.05f, 3f);
        Assert.True(held > tapped * 2f, $"{held} m after holding, {tapped} m after a tap");
    }

    [Fact]
    public void TheDeadDropWhatTheyHoldAndDrawNothing()
    {
        Weapons.dropCurrentWeaponWhenDie = true;
        armed.Draw("Rifle");
        Game.Tap(KeyCode.Alpha1);
        Weapons.setDeadState(true);
        Game.Run(2);
        Assert.Equal("", armed.InHands);
    }

    [Fact]
    public void TheDisplayTellsTheRoundsAndAnEmptyWeaponMakesWay()
    {
        armed.Draw("Rifle");
        Assert.Equal("30/90", Game.Get<Text>("Game/Players/Player 1/HUD/Weapon/Single/Words/Rounds").Value);
        Weapons.changeToNextWeaponWithAmmo();
        armed.WaitForHands("Launcher");
    }

    [Fact]
    public void SavedWeaponsComeBackWithTheirRounds()
    {
        armed.Own("Pistol", "Rifle");
        armed.Draw("Rifle");
        armed["Rifle"].getWeaponSystemManager()!.weaponSettings.clipSize = 3;
        armed["Rifle"].getWeaponSystemManager()!.weaponSettings.remainAmmo = 0;
        persistanceWeaponListByPlayerInfo saved = Weapons.getPersistanceWeaponInfoList();
        Game.Get<gameManager>("Game").savePlayerWeaponList(saved, 1);
        Game.Scene.Settings.Write("saveNumber", 1);
        Game.Scene.LoadLevel("weapons");
        Game.Frames(3);
        Assert.Equal("Rifle", Weapons.currentWeaponName);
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
        Game.Tap(KeyCode.Alpha2);
        Game.Run(1);
        Assert.Equal("Pistol", armed.InHands);
        Weapons.lockOrUnlockCursor(true);
        Game.Frames(2);
        Game.Tap(KeyCode.Alpha2);
        armed.WaitForHands("Rifle");
    }

    [Fact]
    public void FireAloneAimsAndLowersTheWeaponAWhileAfterTheLastShot()
    {
        armed.Draw("Pistol");
        Game.Run(0.3);
        Game.Hold(0.2, KeyCode.Mouse0);
        Game.Run(0.5);
        Assert.True(Weapons.aimingInThirdPerson);
        Assert.True(armed.Player.aimingInThirdPerson);
        Game.Run(0.6);
        Assert.False(Weapons.aimingInThirdPerson);
        Assert.False(armed.Player.aimingInThirdPerson);

        Game.Hold(0.2, KeyCode.Mouse0);
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(1.5);
        Assert.True(Weapons.aimingInThirdPerson);
        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(0.2);
        Assert.False(Weapons.aimingInThirdPerson);
    }

    [Theory]
    [InlineData("Pistol", KeyCode.Mouse0, 1, 1)]
    [InlineData("Rifle", KeyCode.Mouse0, 8, 30)]
    public void AHeldTriggerFiresAutomaticWeaponsAtTheirRateAndOthersOnce(string name, KeyCode trigger, int atLeast, int atMost)
    {
        armed.Draw(name);
        Game.Run(0.3);
        int rounds = armed[name].getWeaponSystemManager()!.weaponSettings.clipSize;
        Game.Hold(2, trigger);
        Assert.InRange(rounds - armed[name].getWeaponSystemManager()!.weaponSettings.clipSize, atLeast, atMost);
    }

    [Fact]
    public void AnEmptyWeaponMakesWayForOneWithRounds()
    {
        armed.Own("Pistol", "Rifle");
        armed.Draw("Rifle");
        playerWeaponSystem.weaponInfo rifle = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        (rifle.clipSize, rifle.remainAmmo) = (2, 0);
        Game.Hold(3, KeyCode.Mouse0);
        armed.WaitForHands("Pistol");
    }

    [Fact]
    public void AnAimEndsWithTheWeaponThatWasAimed()
    {
        Game.Tap(KeyCode.V);
        armed.Draw("Rifle");
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(0.5);
        Assert.True(Weapons.aimingInFirstPerson);
        float aimed = Game.Scene.Find<playerCamera>()!.getMainCameraCurrentFov();
        Weapons.checkIfDisableCurrentWeapon();
        Game.Run(1);
        Assert.False(Weapons.isAimingWeapons() || armed.Player.isPlayerAiming());
        Assert.True(Game.Scene.Find<playerCamera>()!.getMainCameraCurrentFov() > aimed + 5f);
    }

    [Fact]
    public void AnArmedPlayerLeavesNoRubbishInMemory()
    {
        Game.Run(2);
        long unarmed = Measure();
        armed.Draw("Rifle");
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(2);
        Assert.InRange(Measure() - unarmed, -100_000, 2000);

        long Measure()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Game.Run(4);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    private float ThrowAndMeasure(double seconds)
    {
        armed.Own("Launcher");
        armed.Draw("Launcher");
        armed.Player.Transform.Position = new(0f, 0f, -4f);
        Game.Hold(seconds, KeyCode.X);
        Game.Run(0.1);
        SceneObject body = Game.Scene.Roots.Single(static root => root.Name == "Launcher").Object;
        Game.Run(1.2);
        float distance = System.Numerics.Vector3.Distance(body.Transform.Position, armed.Player.Transform.Position);
        body.DestroyNow();
        return distance;
    }
}
