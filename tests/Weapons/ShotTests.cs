/*
 * Checks what one pull of the trigger costs and sends out: rate of fire, pellets, bursts, reloads,
 * faulty settings, empty shells and instant shots with their streaks. Each test sets up its own
 * posted gun, changes settings either while it is made or right after, presses or holds fire, and
 * then compares clip, reserve, objects in the scene or a target's health. Most waits are chosen
 * just short of or just past a moment that matters, so changing a duration can empty a test of its
 * meaning.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class ShotTests
{
    [Fact]
    public void NobodyFiresFasterThanTheWeapon()
    {
        using var gun = new PostedGun();
        gun.Hold(1);
        // The clip starts with 30 rounds, so a second of holding may cost 8 to 10 of them, about
        // one every tenth of a second.
        Assert.InRange(30 - gun.Settings.clipSize, 8, 10);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void AWeaponThrowsAsManyBulletsAsItIsToldAndLosesARoundInAnyCase(int bullets)
    {
        using var gun = new PostedGun(settings => settings.projectilesPerShoot = bullets);
        gun.Press();
        // With no bullets at all the press still costs a round, so the expected pair is 0 in the
        // air and 29 in the clip.
        Assert.Equal((bullets, 29), (gun.ShotsInTheAir, gun.Settings.clipSize));
    }

    /// <summary>Though the second one flies with what is left of the first.</summary>
    [Fact]
    public void ABulletDoesWhatTheWeaponSaysThatFiresItNow()
    {
        using var gun = new PostedGun();
        health target = gun.Lane.Target(10f);
        gun.Press();
        gun.Game.Run(0.5);
        Assert.Equal(90f, target.healthAmount);
        gun.Settings.projectileDamage = 50f;
        gun.Press();
        gun.Game.Run(0.5);
        // 90 less the new 50 leaves 40. A reused bullet that kept its old damage of 10 would leave
        // 80.
        Assert.Equal(40f, target.healthAmount);
        // Two shots but a single child: the second shot took up the first one's object again,
        // which is what puts stale settings to the test.
        Assert.Equal(1, gun.Lane.Scene.FindObject("Shots")!.Transform.ChildCount);
    }

    [Fact]
    public void AShotgunThrowsEightPelletsOutOfEachBarrel()
    {
        using var gun = new PostedGun(
            static settings => (settings.projectilesPerShoot, settings.useProjectileSpread, settings.spreadAmount) = (8, true, 5f),
            muzzles: 2);
        gun.Press();
        // Pellets count for each muzzle, 8 times 2, while the clip loses one round for each
        // muzzle, 30 less 2.
        Assert.Equal((16, 28), (gun.ShotsInTheAir, gun.Settings.clipSize));
    }

    [Fact]
    public void OnePressFiresABurstOfThree()
    {
        using var gun = new PostedGun(static settings => (settings.automatic, settings.useBurst, settings.burstAmount) = (true, true, 3));
        gun.Press();
        gun.Game.Run(1);
        // The weapon is automatic, yet one press ends after three rounds, and the burst flag must
        // be down again or the burst would count as still running.
        Assert.Equal((27, false), (gun.Settings.clipSize, gun.Weapon.shootingBurst));
    }

    /// <summary>Capacity 30 with 12 left in the clip.</summary>
    [Theory]
    [InlineData(45, false, "30/27")]
    [InlineData(10, false, "22/0")]
    [InlineData(10, true, "10/0")]
    public void AReloadFillsTheClipFromTheReserve(int reserve, bool losesRest, string text)
    {
        // Filling up takes 18 rounds: 45 in reserve leaves 27, while 10 gives only 22 in the clip.
        // If the rest is lost, the 12 go first and the clip holds just the 10.
        using var gun = new PostedGun(settings => (settings.remainAmmo, settings.removePreviousAmmoOnClip) = (reserve, losesRest));
        gun.Settings.clipSize = 12;
        gun.Weapon.manualReload();
        // The reload is still running after 0.9 seconds and done by 1.1. The press in between must
        // neither fire nor break it off, so the clip stays at 12 until the end.
        gun.Game.Run(0.9);
        gun.Press();
        Assert.Equal(12, gun.Settings.clipSize);
        gun.Game.Run(0.2);
        Assert.Equal(text, gun.Weapon.getCurrentAmmoText());
    }

    [Fact]
    public void AnEmptyWeaponLoadsItselfAndSaysWhenNothingIsLeft()
    {
        using var gun = new PostedGun(static settings => (settings.clipSize, settings.remainAmmo) = (2, 1));
        // Holding on for two seconds covers two shots, the reload of the single spare round and
        // its shot. With nothing left, no further reload may stay open.
        gun.Hold(2);
        Assert.Equal("0/0", gun.Weapon.getCurrentAmmoText());
        Assert.False(gun.Weapon.reloading);
    }

    [Fact]
    public void AWeaponThatNeedsNoRoundsLosesNone()
    {
        using var gun = new PostedGun(static settings => (settings.clipSize, settings.weaponUsesAmmo) = (2, false));
        gun.Hold(1);
        // More shots than the clip's two rounds prove that it is not consulted, and the text shows
        // that clip and reserve stay untouched.
        Assert.InRange(gun.ShotsInTheAir, 5, 12);
        Assert.Equal("2/45", gun.Weapon.getCurrentAmmoText());
    }

    [Theory]
    [InlineData("fireRate is -1")]
    [InlineData("no muzzle")]
    [InlineData("clip holds nothing")]
    public void AWeaponWithWrongDataSaysSoOnce(string fault)
    {
        // The text of each case picks the one setting to spoil and is also the message expected.
        // The other two settings stay usable, so no second fault can hide the first.
        using var gun = new PostedGun(settings =>
        {
            settings.fireRate = fault.Contains("fireRate") ? -1f : 0.1f;
            settings.clipSize = fault.Contains("clip") ? 0 : 30;
            settings.projectilePosition.RemoveAll(_ => fault.Contains("muzzle"));
        });
        gun.Game.ExpectError(fault, gun.Press);
        gun.Hold(0.5);
        Assert.Equal(0, gun.ShotsInTheAir);
    }

    [Fact]
    public void ShellsNeverPileUpAndAreGoneThreeSecondsAfterTheLastShot()
    {
        using var gun = new PostedGun(static settings => settings.fireRate = 0.02f);
        gun.Settings.shell = gun.Lane.Scene.Templates.Find("empty-shell");
        gun.Settings.shellPosition.Add(gun.Lane.Scene.Create("Ejector", gun.Weapon.Transform).Transform);
        // The loop holds fire for 25 times 0.06, or 1.5 seconds. At 0.02 seconds a shot that is
        // some 75 rounds, so a clip of 100 lasts without a reload.
        gun.Settings.clipSize = 100;
        for (int i = 0; i < 25; i++)
        {
            gun.Hold(0.06);
            Assert.InRange(Shells(gun), 1, 15);
        }

        // Far more than 15 shots were fired in less than three seconds, so the limit on their
        // number, not their age, keeps the shells at 15.
        Assert.Equal(15, Shells(gun));
        gun.Game.Run(3.1);
        Assert.Equal(0, Shells(gun));
    }

    [Fact]
    public void TheShellsOfAReloadLieForAWhile()
    {
        using var gun = new PostedGun(static settings => settings.createShellsOnReload = true);
        gun.Settings.shell = gun.Lane.Scene.Templates.Find("empty-shell");
        gun.Settings.shellPosition.Add(gun.Lane.Scene.Create("Ejector", gun.Weapon.Transform).Transform);
        gun.Press();
        // Four seconds pass so that the last shot is longer ago than shells may lie. The shell of
        // the reload must still be there two seconds later, so its time cannot count from that
        // shot.
        gun.Game.Run(4);
        gun.Weapon.manualReload();
        gun.Game.Run(2);
        Assert.Equal(1, Shells(gun));
    }

    /// <summary>As those of a guard who is removed after his death: nobody else would.</summary>
    [Fact]
    public void ShellsAreGoneThoughTheirWeaponIsToo()
    {
        using var gun = new PostedGun();
        gun.Settings.shell = gun.Lane.Scene.Templates.Find("empty-shell");
        gun.Settings.shellPosition.Add(gun.Lane.Scene.Create("Ejector", gun.Weapon.Transform).Transform);
        gun.Press();
        gun.Game.Run(0.5);
        Assert.Equal(1, Shells(gun));
        // The weapon goes while its shell still lies there, so the clearing up cannot depend on
        // the weapon's own updates.
        gun.Weapon.Object.Destroy();
        gun.Game.Run(4);
        Assert.Equal(0, Shells(gun));
    }

    /// <summary>Also when the only thing on its way is whoever fires it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnInstantShotAtTheSkyLeavesAStreakThatVanishes(bool isShooterInTheWay)
    {
        using var gun = new PostedGun(static settings => (settings.useRayCastShoot, settings.useFakeProjectileTrails) = (true, true));
        gun.Weapon.weaponProjectile = gun.Lane.Scene.Templates.Find("traced-bullet");
        if (isShooterInTheWay)
        {
            // The box stands in the line of fire at z 2 as the shooter himself. The streak must
            // pass it and be beyond z 10 soon after.
            gun.Weapon.playerControllerGameObject = gun.Lane.Box(2f, 0.4f);
        }

        gun.Press();
        gun.Game.Frames(1);
        Assert.Equal(0, gun.ShotsInTheAir);
        SceneObject streak = gun.Lane.Scene.Find<fakeProjectileTrailSystem>()!.Object;
        gun.Game.Run(0.15);
        Assert.InRange(streak.Transform.Position.Z, 10f, 45f);
        gun.Game.Run(1);
        Assert.False(streak.IsAlive());
    }

    /// <summary>A hundred metres a second over 50 m.</summary>
    [Fact]
    public void TheTracerArrivesWithTheImpactAndVanishes()
    {
        using var gun = new PostedGun(static settings =>
            (settings.useRayCastShoot, settings.useFakeProjectileTrails, settings.useRaycastShootDelay,
                settings.getDelayWithDistance, settings.delayWithDistanceSpeed)
                = (true, true, true, true, 100f));
        gun.Weapon.weaponProjectile = gun.Lane.Scene.Templates.Find("traced-bullet");
        health wall = gun.Lane.Target(50f);
        gun.Press();
        SceneObject tracer = gun.Lane.Scene.Find<fakeProjectileTrailSystem>()!.Object;
        // The near face at 49.8 is reached after 0.498 seconds. At 0.46 the target is unhurt and
        // the tracer close to z 46; at 0.52 the damage has come.
        gun.Game.Run(0.46);
        Assert.Equal(100f, wall.healthAmount);
        Assert.InRange(tracer.Transform.Position.Z, 40f, 48f);
        gun.Game.Run(0.06);
        Assert.Equal(90f, wall.healthAmount);
        gun.Game.Run(2);
        Assert.False(tracer.IsAlive());
    }

    [Fact]
    public void AThrowAtTheMuzzleItselfGoesStraightAhead()
    {
        using var gun = new PostedGun();
        // Start and goal coincide, so there is no direction to work out, and the expected speed is
        // 100 along z.
        Assert.Equal(Vector3.UnitZ * 100f, gun.Weapon.getParableSpeed(gun.Weapon.Transform.Position, gun.Weapon.Transform.Position));
    }

    private static int Shells(PostedGun gun)
    {
        List<weaponShellSystem> shells = [];
        gun.Lane.Scene.FindAll(shells);
        return shells.Count;
    }
}
