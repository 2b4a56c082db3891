/*
 * Plays through the fire, aim, reload, draw and view buttons in game time and checks whether the
 * weapon is raised, fired, lowered or changed as the player would expect. Input goes through the
 * scene like that of a player, and the answers are read from the weapons manager, the player and
 * the magazine. Most of it is about order and timing: a button pressed or let go in the middle of
 * another action. The waits are therefore part of each test, and changing one may move the press
 * out of the moment it is meant for. Each case gets its own game through the armed field.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What the fire and aim buttons do to a carried weapon.</summary>
public sealed class FireButtonTests : IDisposable
{
    private readonly ArmedGame armed = new();

    private TestGame Game => armed.Game;

    private playerWeaponsManager Weapons => armed.Weapons;

    public void Dispose() => armed.Dispose();

    [Fact]
    public void TheDisplayTellsTheRoundsAndAnEmptyWeaponMakesWay()
    {
        armed.Draw("Rifle");
        Assert.Equal("30/90", Game.Get<Text>("Game/Players/Player 1/HUD/Weapon/Single/Words/Rounds").Value);
        // Asked for directly, with no shot fired. The Launcher is the weapon that the search comes
        // to from the Rifle.
        Weapons.changeToNextWeaponWithAmmo();
        armed.WaitForHands("Launcher");
    }

    [Fact]
    public void FireAloneAimsAndLowersTheWeaponAWhileAfterTheLastShot()
    {
        armed.Draw("Pistol");
        Game.Run(0.3);
        Game.Hold(0.2, KeyCode.Mouse0);
        // The two waits enclose the delay: half a second after the button is let go the weapon is
        // still raised, after 1.1 seconds it is lowered.
        Game.Run(0.5);
        Assert.True(Weapons.aimingInThirdPerson);
        Assert.True(armed.Player.aimingInThirdPerson);
        Game.Run(0.6);
        Assert.False(Weapons.aimingInThirdPerson);
        Assert.False(armed.Player.aimingInThirdPerson);

        Game.Hold(0.2, KeyCode.Mouse0);
        // Now the aim button takes over before the delay ends. The aim outlasts the 1.1 seconds
        // from above and ends within 0.2 seconds of letting go.
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(1.5);
        Assert.True(Weapons.aimingInThirdPerson);
        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(0.2);
        Assert.False(Weapons.aimingInThirdPerson);
    }

    /// <summary>The wheel ends the click before the hands were ready to fire.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.3)]
    public void WhoClicksAndThenLooksAtTheWheelLowersTheWeapon(double later)
    {
        armed.Draw("Rifle");
        Game.Run(0.3);
        Game.Tap(KeyCode.Mouse0);
        Game.Run(later);
        // The wheel comes 0.1 or 0.3 seconds after the click. The shot that is still on its way
        // must not leave the weapon raised for good.
        Game.Tap(KeyCode.Q);
        Game.Run(2);
        Assert.False(Weapons.isAimingWeapons());
        Assert.False(armed.Player.aimingInThirdPerson);
    }

    [Fact]
    public void FireBringsBackAWeaponThatIsJustBeingPutAway()
    {
        armed.TakeUp("Pistol");
        Game.Tap(KeyCode.H);
        Game.Run(0.2);
        // Fire goes down 0.2 seconds into the putting away and is held long enough for the weapon
        // to come back.
        Game.Hold(1.5, KeyCode.Mouse0);
        Assert.True(armed["Pistol"].carryingWeapon);
    }

    /// <summary>The hands need two seconds for the change. Whoever clicks meanwhile wants to shoot, and not to strike.</summary>
    [Theory]
    [InlineData(0.7f)]
    [InlineData(1.1f)]
    [InlineData(1.4f)]
    [InlineData(1.7f)]
    public void AClickWhileTheWeaponIsChangedFiresTheNewOneOnce(float after)
    {
        armed.TakeUp("Pistol");
        closeCombatSystem fists = Game.Get<closeCombatSystem>("Game/Players/Player 1/Character");
        playerWeaponSystem rifle = armed["Rifle"].getWeaponSystemManager()!;
        // Read before the change begins, so that a shot fired at any time during it shows as a
        // missing round.
        int rounds = rifle.weaponSettings.clipSize;
        Game.Tap(KeyCode.Alpha2);
        Game.Run(after);
        Game.Hold(0.06, KeyCode.Mouse0);
        // Weapons are out of the hands for part of the change, and a click with bare hands would
        // be a punch. The count must still be 0.
        Assert.Equal(0, fists.npunch);
        Game.Run(2.2);
        Assert.Equal("Rifle", armed.InHands);
        // Exactly one round: the click has to be remembered until the Rifle is ready, and this
        // automatic weapon must not go on firing after it.
        Assert.Equal(rounds - 1, rifle.weaponSettings.clipSize);
        Assert.False(Weapons.aimingInThirdPerson);
    }

    /// <summary>The hands raise the weapon for the shot, and lower it a while later.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(0.1f)]
    [InlineData(0.9f)]
    [InlineData(1f)]
    public void WhoHasJustShotCanPutTheWeaponAway(float after)
    {
        armed.TakeUp("Pistol");
        Game.Run(0.3);
        Game.Hold(0.06, KeyCode.Mouse0);
        // The waits run from the very moment of the shot to about the time when the weapon is
        // lowered by itself, so the key meets the hands at different stages.
        Game.Run(after);
        Game.Tap(KeyCode.H);
        Game.Run(2.5);
        Assert.False(armed["Pistol"].carryingWeapon);
    }

    [Fact]
    public void WhoDrawsImpatientlyKeepsTheWeaponInHisHands()
    {
        armed.TakeUp("Pistol");
        Game.Tap(KeyCode.H);
        Game.Run(2);
        Assert.False(armed["Pistol"].carryingWeapon);
        // The second and third tap come 0.08 and 0.16 seconds after the first, while the draw is
        // under way. They must not end with the weapon put away again.
        for (int i = 0; i < 3; i++)
        {
            Game.Tap(KeyCode.H);
            Game.Run(0.08);
        }

        Game.Run(2);
        Assert.True(armed["Pistol"].carryingWeapon);
    }

    [Fact]
    public void WhoLetsGoOfTheAimButtonInAMenuAimsNoLongerAfterwards()
    {
        armed.TakeUp("Pistol");
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(0.4);
        Assert.True(Weapons.aimingInThirdPerson);
        Game.Tap(KeyCode.I);
        Game.Run(0.3);
        // The button is let go while the menu is open. The weapon must not stay aimed once the
        // menu closes, although no release happens in play.
        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(0.3);
        Game.Tap(KeyCode.I);
        Game.Run(0.5);
        Assert.False(Weapons.isAimingWeapons());
        armed.WaitForHands("Pistol");
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void WhoHoldsTheAimButtonWhileHeReloadsAimsRightAfter(bool isFirstPerson, bool aimsBefore)
    {
        Draw("Pistol", isFirstPerson);
        // One shot makes room in the magazine; without it there would be nothing to reload.
        Game.Hold(0.1, KeyCode.Mouse0);
        Game.Run(2);
        if (aimsBefore)
        {
            Game.Scene.Input.Press(KeyCode.Mouse1);
            Game.Run(0.5);
        }

        Game.Tap(KeyCode.R);
        playerWeaponSystem pistol = Weapons.currentWeaponSystem!;
        Assert.True(pistol.reloading);
        // With aimsBefore the button has been down since before the reload; otherwise it goes down
        // only here, in the middle of it. Both must end in an aim.
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.RunUntil(() => !pistol.reloading, 5);
        Game.Run(0.6);
        Assert.True(Weapons.isAimingWeapons());
        // The aim that waited for the magazine still belongs to the button and ends with it.
        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(0.3);
        Assert.False(Weapons.isAimingWeapons());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoPutsTheWeaponAwayBeforeTheMagazineIsInWaitsNoLongerToAimIt(bool isFirstPerson)
    {
        Draw("Pistol", isFirstPerson);
        Game.Hold(0.1, KeyCode.Mouse0);
        Game.Run(2);
        Game.Tap(KeyCode.R);
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(0.2);
        // This flag is the wish to aim, kept while the reload forbids it. Putting the weapon away
        // has to drop it.
        Assert.True(Weapons.aimWhenItIsReady);
        Weapons.drawOrKeepWeapon(false);
        Game.Run(1.5);
        Assert.False(Weapons.isUsingWeapons());
        // Let go while the hands are empty, so the weapon drawn next may aim only if the old wish
        // has survived, which it must not.
        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(0.2);
        Weapons.drawOrKeepWeapon(true);
        Game.Run(1.5);
        Assert.True(Weapons.isUsingWeapons());
        Assert.False(Weapons.isAimingWeapons());
    }

    [Fact]
    public void WhoLetsGoOfTheAimButtonBeforeTheMagazineIsInDoesNotAim()
    {
        armed.Draw("Pistol");
        Game.Run(0.5);
        Game.Hold(0.1, KeyCode.Mouse0);
        Game.Run(2);
        Game.Tap(KeyCode.R);
        Game.Hold(0.2, KeyCode.Mouse1);
        playerWeaponSystem pistol = Weapons.currentWeaponSystem!;
        // Proves that the press and the release both fell within the reload; otherwise the test
        // would show an ordinary aim.
        Assert.True(pistol.reloading);
        Game.RunUntil(() => !pistol.reloading, 5);
        Game.Run(0.6);
        Assert.False(Weapons.isAimingWeapons());
    }

    /// <summary>
    /// The camera comes near for those who hold the aim button; single shots don't shake it to and fro. Where they go, one sees before the
    /// first.
    /// </summary>
    [Fact]
    public void FireAloneLeavesTheCameraInItsPlaceAndTheKeyOfTheViewItsMeaning()
    {
        armed.Draw("Pistol");
        Game.Run(1);
        playerCamera rig = Game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        Transform camera = rig.getCameraTransform()!;
        // The place is taken once the camera rests, and each later frame is measured against it,
        // so that slow drift shows as well as a jolt.
        Vector3 place = camera.Position;
        SceneObject cross = Game["Game/Players/Player 1/HUD/Sights/Cross"];
        Assert.True(cross.IsActive);
        for (int i = 0; i < 3; i++)
        {
            Game.Tap(KeyCode.Mouse0);
            // Sixty frames after each tap cover the raising, the shot and part of what follows,
            // not only the moment of firing.
            for (int frame = 0; frame < 60; frame++)
            {
                Game.Frames(1);
                Assert.InRange(Vector3.Distance(place, camera.Position), 0f, 0.1f);
                Assert.True(cross.IsActive);
            }
        }

        // Three taps, three rounds: 12 - 3 = 9. It proves that the steady camera did not come from
        // shots that were never fired.
        Assert.Equal(9, armed["Pistol"].getWeaponSystemManager()!.weaponSettings.clipSize);
        Game.Tap(KeyCode.Mouse0);
        Game.Run(0.3);
        // The view key comes 0.3 seconds after a shot, while the weapon is still raised from it,
        // and must change the view all the same.
        Game.Tap(KeyCode.V);
        Game.Run(1);
        Assert.True(rig.isFirstPersonActive());
        Assert.Equal("Pistol", armed.InHands);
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
        // In two seconds the Pistol fires exactly once. The Rifle has to fire at least 8 rounds
        // and at most the 30 in its magazine.
        Assert.InRange(rounds - armed[name].getWeaponSystemManager()!.weaponSettings.clipSize, atLeast, atMost);
    }

    [Fact]
    public void ABurstEndsWithTheWeaponThatIsPutAway()
    {
        Game.Tap(KeyCode.V);
        armed.Draw("Rifle");
        // Twenty rounds, 0.2 seconds apart, would take about four seconds. The weapon is put away
        // after 0.4, so most of the burst is still to come.
        playerWeaponSystem.weaponInfo rifle = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        (rifle.automatic, rifle.useBurst, rifle.burstAmount, rifle.fireRate) = (true, true, 20, 0.2f);
        Game.Run(0.5);
        int rounds = rifle.clipSize;
        Game.Hold(0.1, KeyCode.Mouse0);
        Game.Run(0.3);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("");
        int left = rifle.clipSize;
        // At least one round proves that the burst began; at most ten proves that it was cut
        // short.
        Assert.InRange(left, rounds - 10, rounds - 1);
        armed.Draw("Rifle");
        Game.Run(1);
        // A second with the Rifle back in the hands must not fire the rest of the old burst.
        Assert.Equal(left, rifle.clipSize);
    }

    [Fact]
    public void AnEmptyWeaponMakesWayForOneWithRounds()
    {
        armed.Own("Pistol", "Rifle");
        armed.Draw("Rifle");
        // With two rounds and no reserve the held trigger empties the Rifle, and no reload can
        // help. The Pistol has to come without a key.
        playerWeaponSystem.weaponInfo rifle = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        (rifle.clipSize, rifle.remainAmmo) = (2, 0);
        Game.Hold(3, KeyCode.Mouse0);
        armed.WaitForHands("Pistol");
    }

    /// <summary>In first person both take the weapon out of its way into the hands. It arrives there all the same.</summary>
    [Theory]
    [InlineData("an empty magazine")]
    [InlineData("a finger that leaves the aim button")]
    public void WhatCrossesTheWayIntoTheHandsDoesNotKeepTheWeaponFromThem(string what)
    {
        Game.Tap(KeyCode.V);
        // The aim button is down before there is a weapon in the hands, so the draw and the aim
        // begin together.
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(0.5);
        // The button is let go 0.1 seconds into the draw in both cases. With 12 rounds that alone
        // crosses the draw; with 0 the empty magazine does so too.
        armed["Pistol"].getWeaponSystemManager()!.weaponSettings.clipSize = what == "an empty magazine" ? 0 : 12;
        Game.Tap(KeyCode.Alpha1);
        Game.Run(0.1);
        Game.Scene.Input.Release(KeyCode.Mouse1);
        armed.WaitForHands("Pistol");
        Game.Run(2);
        WeaponPlaces.Check(Weapons);
        // A strike needs a weapon that has arrived, so it shows that the draw has really ended and
        // left nothing blocked.
        Game.Tap(KeyCode.F);
        Game.Frames(2);
        Assert.True(armed["Pistol"].isMeleeAtacking());
    }

    /// <summary>With the pair in his hands the same button fires the left one, but this press was for the aim.</summary>
    [Theory]
    [InlineData(0.02)]
    [InlineData(2)]
    public void APairThatTheAimButtonDrewIsLoweredWithIt(double held)
    {
        // With this off, fire works only while aiming, and a press that draws the pair must not
        // turn into a shot.
        Weapons.canFireWeaponsWithoutAiming = false;
        armed.Own("Pistol", "Twin pistol");
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Game.Tap(KeyCode.H);
        armed.WaitForHands("");
        Game.Run(1);
        Game.Hold(held, KeyCode.Mouse1);
        // After two seconds the pair is up and aimed; after 0.02 the draw has only begun, and the
        // release comes before the aim.
        Assert.Equal(held > 1, Weapons.isAimingWeapons());
        Game.Run(2);
        // Both cases end alike: the draw is finished although the button was let go, and the aim
        // is not.
        Assert.Equal(("Pistol and Twin pistol", false), (armed.InHands, Weapons.isAimingWeapons()));
    }

    /// <summary>A tap on its key lets him run until he stands. A shot from the hip is no aim that made him run.</summary>
    [Fact]
    public void WhoFiresWhileHeRunsRunsOn()
    {
        // The first switch makes him run when he aims, the second ends that run with the aim if he
        // wasn't running before.
        Weapons.runWhenAimingWeaponInThirdPerson = Weapons.stopRunIfPreviouslyNotRunning = true;
        armed.TakeUp("Pistol");
        Game.Scene.Input.Press(KeyCode.W);
        Game.Run(0.2);
        Game.Tap(KeyCode.LeftShift);
        Game.Hold(0.1, KeyCode.Mouse0);
        Game.RunUntil(() => !Weapons.isAimingWeapons(), 3);
        // He ran before he fired, so the end of the aim must not stop him.
        Assert.True(armed.Player.running);

        // Standing for half a second ends the run that the tap began, so the second half starts
        // from a walk.
        Game.Scene.Input.ReleaseAll();
        Game.Run(0.5);
        Game.Scene.Input.Press(KeyCode.W);
        Game.Run(0.2);
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(0.2);
        Assert.True(armed.Player.running);
        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(0.2);
        // This run came from the aim alone and therefore ends with it.
        Assert.False(armed.Player.running);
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
        // The weapon is taken away by a call while the aim button is still held, so no release can
        // tidy up the aim.
        Weapons.checkIfDisableCurrentWeapon();
        Game.Run(1);
        Assert.False(Weapons.isAimingWeapons() || armed.Player.isPlayerAiming());
        // Aiming narrows the field of view. More than 5 degrees wider again means that the camera,
        // too, has let go of the aim.
        Assert.True(Game.Scene.Find<playerCamera>()!.getMainCameraCurrentFov() > aimed + 5f);
    }

    [Fact]
    public void ShotsFromTheHipAreOverWithTheWeaponThatFiredThem()
    {
        armed.Own("Pistol", "Rifle");
        armed.TakeUp("Pistol");
        Game.Hold(0.2, KeyCode.Mouse0);
        Game.Run(0.4);
        // Makes sure that the weapon is still raised from the shot when the change begins; the
        // test would prove nothing after it had been lowered.
        Assert.True(armed.Player.aimingInThirdPerson);
        Game.Tap(KeyCode.Alpha2);
        armed.WaitForHands("Rifle");
        // What was noted for the Pistol's shot must not stay behind and keep the Rifle raised or
        // lower it later.
        Assert.False(armed.Player.usingFreeFireMode || armed.Player.checkToKeepWeaponAfterAimingWeaponFromShooting);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoHoldsTheAimButtonAimsTheNextWeaponToo(bool isFirstPerson)
    {
        armed.Own("Pistol", "Rifle");
        Draw("Pistol", isFirstPerson);
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(0.5);
        Assert.True(Weapons.isAimingWeapons());
        // The button stays down through the whole change, so the Rifle has to take up the aim
        // without a new press.
        Game.Tap(KeyCode.Alpha2);
        armed.WaitForHands("Rifle");
        Game.Run(1);
        Assert.True(Weapons.isAimingWeapons());
        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(0.5);
        Assert.False(Weapons.isAimingWeapons());
    }

    /// <summary>In both views, and not a shot longer than something is there.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void SomeWeaponsFireByThemselvesAtWhatTheyAreMeantFor(bool firstPerson)
    {
        Draw("Rifle", firstPerson);
        Weapons.aimCurrentWeapon(true);
        Game.Run(0.5);
        // Everything is set for firing by itself, but nothing with the tag "enemy" stands there
        // yet, so the magazine must stay at 30.
        playerWeaponSystem.weaponInfo rifle = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        (rifle.autoShootOnTag, rifle.maxDistanceToRaycast, rifle.layerToAutoShoot,
            rifle.autoShootTagList) = (true, 30f, LayerMask.Everything, ["enemy"]);
        Game.Run(0.3);
        Assert.Equal(30, rifle.clipSize);

        Transform view = Weapons.playerCameraManager!.getCameraTransform()!;
        // A cube one metre wide, five metres along the view of the camera and so well within the
        // 30 metres set above.
        SceneObject target = Game.Scene.Create("Target", view.Position + (view.Forward * 5f));
        target.Tag = "enemy";
        target.Add<BoxCollider>().Size = new System.Numerics.Vector3(1f);
        Game.Run(0.5);
        // Between 2 and 10 rounds in half a second: it fires again and again, at the rate of the
        // weapon and not once a frame.
        Assert.InRange(rifle.clipSize, 20, 28);
        target.Destroy();
        // A few frames for the weapon to notice that its target is gone; from then on no round may
        // leave.
        Game.Frames(3);
        int rounds = rifle.clipSize;
        Game.Run(0.5);
        Assert.Equal((rounds, false), (rifle.clipSize, Weapons.shootingSingleWeapon));
    }

    /// <summary>
    /// The view is changed first, so that in first person the weapon is drawn in that view from the
    /// start.
    /// </summary>
    private void Draw(string weapon, bool isFirstPerson)
    {
        if (isFirstPerson)
        {
            Game.Tap(KeyCode.V);
        }

        armed.Draw(weapon);
        Game.Run(0.5);
    }
}
