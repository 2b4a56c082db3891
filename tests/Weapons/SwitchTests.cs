/*
 * Checks that changes made to a weapon from outside take effect and can be undone, and that
 * interruptions leave it usable. Most tests drive a posted gun and read its settings or the shot
 * it would fire next; the last one drives the hands of a player in an armed game. The common
 * pattern is to change or interrupt, let time pass where something is in motion, and compare with
 * the exact state that should remain.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What attachments, pickups and the state of the hands change about a weapon, and what is left of that afterwards.</summary>
public sealed class SwitchTests
{
    /// <summary>Each switch is thrown and taken back; the weapon starts with what stands last.</summary>
    [Fact]
    public void EachSwitchChangesTheNextShotAndGoesBackToWhatTheLevelSays()
    {
        using var gun = new PostedGun(static settings =>
            (settings.projectileDamage, settings.isExplosive, settings.damageTargetOverTime,
                settings.explosionRadius) = (10f, true, true, 1f));
        playerWeaponSystem weapon = gun.Weapon;
        (Action Set, Action GoBack, Func<projectileInfo, object> Read, object Changed, object Own)[] switches =
        [
            (() => weapon.setProjectileDamageMultiplier(3f), weapon.setOriginalProjectileDamage,
                static shot => shot.projectileDamage, 30f, 10f),
            (() => weapon.setExplosiveAmmoState(false), weapon.setOriginalExplosiveAmmoState, static shot => shot.isExplosive, false, true),
            (() => weapon.setPushCharacterState(true), weapon.setOriginalPushCharacterState,
                static shot => shot.pushCharacter, true, false),
            (() => weapon.setSedateAmmoState(true), weapon.setOriginalSedateAmmoState, static shot => (shot.sedateCharacters,
                shot.projectileDamage, shot.isExplosive, shot.damageTargetOverTime), (true, 0f, false, false), (false, 10f, true, true)),
            (() => weapon.setRemoveDamageOverTimeAmmoState(true), weapon.setOriginalRemoveDamageOverTimeAmmoState,
                static shot => (shot.removeDamageOverTimeState, shot.projectileDamage), (true, 0f), (false, 10f)),
        ];
        foreach ((Action set, Action goBack, Func<projectileInfo, object> read, object changed, object own) in switches)
        {
            set();
            // The shot is only put together, not fired, so no round is spent and no time has to
            // pass between rows.
            Assert.Equal(changed, read(weapon.setProjectileInfo()));
            goBack();
            Assert.Equal(own, read(weapon.setProjectileInfo()));
        }

        // Burst mode turns automatic fire on as well, so going back must also restore that
        // setting, which was off before.
        weapon.setBurstModeState(true);
        Assert.True(gun.Settings.automatic);
        weapon.setOriginalBurstMode();
        Assert.False(gun.Settings.automatic);
    }

    /// <summary>In degrees; ten in the one view and five in the other.</summary>
    [Theory]
    [InlineData(false, false, false, false, 5f)]
    [InlineData(false, true, false, false, 5f)]
    [InlineData(true, false, false, false, 10f)]
    [InlineData(true, true, false, false, 0f)]
    [InlineData(true, true, true, false, 10f)]
    [InlineData(true, true, true, true, 1f)]
    public void HowFarShotsStrayDependsOnTheViewAndTheAim(bool inFirstPerson, bool aims, bool straysAiming, bool straysLess, float most)
    {
        // In first person the spread is 10 from the hip and, when aiming, 0, 10 or 1 depending on
        // the two aiming options. In third person it is 5 whether he aims or not.
        using var gun = new PostedGun(settings =>
        {
            (settings.useProjectileSpread, settings.spreadAmount, settings.thirdPersonSpreadAmount) = (true, 10f, 5f);
            (settings.useSpreadAming, settings.useLowerSpreadAiming, settings.lowerSpreadAmount) = (straysAiming, straysLess, 1f);
        });
        gun.Weapon.setWeaponCarryState(!inFirstPerson, inFirstPerson);
        gun.Weapon.setWeaponAimState(aims && !inFirstPerson, aims && inFirstPerson);
        // The widest of 200 tries must reach nine tenths of the limit without passing it. Were the
        // values evenly spread, all of them would miss that outer tenth less than once in a
        // billion runs.
        float widest = Enumerable.Range(0, 200).Max(_ => MathF.Abs(gun.Weapon.setProjectileSpread().X));
        Assert.InRange(widest, most * 0.9f, most);
    }

    /// <summary>Ninety in reserve, a hundred at most, and twenty-five on offer.</summary>
    [Fact]
    public void APickupGivesWhatStillFits()
    {
        using var gun = new PostedGun(
            static settings => (settings.useAmmoLimit, settings.ammoLimit, settings.remainAmmo) = (true, 100, 90));
        playerWeaponSystem weapon = gun.Weapon;
        // Only 10 fit below the limit of 100, so 10 of the 25 on offer are taken.
        int taken = Math.Min(weapon.ammoAmountToMaximumLimit(), 25);
        Assert.Equal((10, true), (taken, weapon.canIncreaseRemainAmmo()));
        // The amount is announced before it is handed over. From then on the weapon counts it as
        // taken, so a second pickup in between finds no room.
        weapon.addAuxRemainAmmo(taken);
        Assert.False(weapon.canIncreaseRemainAmmo());
        weapon.getAmmo(taken);
        Assert.Equal((100, true), (gun.Settings.remainAmmo, weapon.hasMaximumAmmoAmount()));
    }

    [Fact]
    public void WhoPutsAWeaponAwayWhileItLoadsFindsItLoaded()
    {
        using var gun = new PostedGun();
        gun.Settings.clipSize = 3;
        gun.Weapon.manualReload();
        gun.Game.Run(0.3);
        // At 0.3 seconds the reload is far from done, yet breaking it off completes it: 27 rounds
        // fill the clip and leave 18 of 45.
        gun.Weapon.stopReloadCoroutine();
        gun.Weapon.stopReloadAction();
        Assert.Equal(("30/18", false), (gun.Weapon.getCurrentAmmoText(), gun.Weapon.reloading));
    }

    /// <summary>As when its bearer makes way for another character, or a mounted launcher is taken off.</summary>
    [Fact]
    public void AWeaponThatIsHiddenWhileItLoadsBeginsAnew()
    {
        using var gun = new PostedGun();
        // No reload is asked for: the empty clip starts it by itself once the game runs.
        gun.Settings.clipSize = 0;
        gun.Game.Run(0.3);
        Assert.True(gun.Weapon.reloading);
        gun.Weapon.Object.SetActive(false);
        gun.Game.Run(0.3);
        gun.Weapon.Object.SetActive();
        // Long enough for a whole reload from the start. The reserve of 15 shows that the 30
        // rounds were taken once, although loading began twice.
        gun.Game.Run(1.5);
        Assert.Equal(("30/15", false), (gun.Weapon.getCurrentAmmoText(), gun.Weapon.reloading));
    }

    [Fact]
    public void TheMuzzleLightsUpForAMomentAndNotUnderASilencer()
    {
        using var gun = new PostedGun(static settings => (settings.useMuzzleFlash, settings.muzzleFlahsDuration) = (true, 0.05f));
        SceneObject lamp = gun.Lane.Scene.Create("Lamp");
        gun.Settings.muzzleFlahsLight = lamp.Add<Light>();
        lamp.SetActive(false);
        gun.Press();
        Assert.True(lamp.IsActive);
        gun.Game.Run(0.1);
        Assert.False(lamp.IsActive);
        gun.Weapon.setSilencerState(true);
        // The pause lets the next press fire. A clip of 28 proves that it did, so the lamp stays
        // dark because of the silencer and not for want of a shot.
        gun.Game.Run(0.1);
        gun.Press();
        Assert.Equal((28, false), (gun.Settings.clipSize, lamp.IsActive));
    }

    /// <summary>As by a film, or when a level puts him elsewhere: what was on its way would never arrive.</summary>
    [Theory]
    [InlineData("", "Rifle", 0.2, "Rifle")]
    [InlineData("", "Rifle", 0.6, "Rifle")]
    [InlineData("Rifle", "Pistol", 0.2, "Pistol")]
    [InlineData("Rifle", "", 0.2, "")]
    public void WhoIsHiddenWhileHeReachesForAWeaponHasItAfterwards(string before, string wanted, double seconds, string after)
    {
        using var armed = new ArmedGame();
        armed.Own("Rifle", "Pistol");
        if (before.Length > 0)
        {
            armed.TakeUp(before);
        }

        if (wanted.Length > 0)
        {
            // An empty name to begin with means empty hands, and an empty wanted name means that
            // the weapon in hand is put away.
            armed.Weapons.selectWeaponByName(wanted, true);
        }
        else
        {
            armed.Weapons.drawOrKeepWeapon(false);
        }

        armed.Game.Run(seconds);
        // He is hidden in the middle of the movement. Once shown again, he must end with what he
        // was reaching for and with nothing still moving.
        armed.Player.Object.SetActive(false);
        armed.Game.Run(0.5);
        armed.Player.Object.SetActive(true);
        armed.Game.Run(3);
        Assert.Equal((after, false), (armed.InHands, armed.Weapons.weaponsAreMoving()));
        // The key draws or puts away, so his hands must now be the opposite of before. This shows
        // that the interrupted change has not blocked the next one.
        armed.Game.Tap(KeyCode.H);
        armed.Game.Run(3);
        Assert.Equal(after.Length == 0, armed.InHands.Length > 0);
    }
}
