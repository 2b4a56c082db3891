/*
 * Turns presses, releases and targets that come into view into shots, a laser beam or a search for
 * enemies. Input reaches shootWeapon through the two input methods, and advance calls it for
 * weapons that shoot by themselves; it checks whether a shot is due and picks fire, lightBeam or
 * locking.begin. fire leaves the projectiles to vehicleMuzzles unless the arm swings instead. The
 * vehicle calls advance each frame after aim, turret and locking, and a burning beam uses up its
 * ammunition there. letGo ends beam and search, also when the weapon or the driver changes.
 */
namespace Tarnwick.Game;

/// <summary>Decides whether a pressed or released trigger fires.</summary>
[ActsOnce]
public sealed class vehicleTrigger : ComponentPart<vehicleWeaponSystem>
{
    /// <summary>
    /// Set by lightBeam and cleared by letGo. It is kept here and not looked up from the weapon at
    /// hand, so the right beam goes out whichever weapon is chosen.
    /// </summary>
    private vehicleLaser? beam;
    /// <summary>
    /// Remembers that advance pulled the trigger, so that losing the target causes one release and
    /// not one in each frame.
    /// </summary>
    private bool firesByItself;
    /// <summary>
    /// Counts for all the weapons together, whereas lastShoot belongs to one weapon and sets its
    /// rate of fire.
    /// </summary>
    private double lastShot = double.NegativeInfinity;

    /// <summary>Seconds since he fired, reloaded to fire on, or looked for somebody to fire at.</summary>
    internal float sinceShot =>
        usingLaser || Owner.magazine.reloading || Owner.locking.aimingHomingProjectile ? 0f : Time.Since(lastShot);

    public bool usingLaser => beam.IsAlive();

    /// <summary>In every frame in which the trigger is held.</summary>
    public void inputShootWeapon()
    {
        if (Owner.choice.currentWeapon is { automatic: true })
        {
            shootWeapon(true);
        }
    }

    public void inputHoldOrReleaseShootWeapon(bool holdingButton)
    {
        // Must come before letGo: a homing weapon fires on release at the enemies found, and letGo
        // ends the search for them.
        shootWeapon(holdingButton);
        if (!holdingButton)
        {
            if (Owner.locking is { aimingHomingProjectile: true, locatedEnemies.Count: 0 })
            {
                Owner.hudManager?.boarding.refuseDriver(shotTargets.NoTarget);
            }

            letGo();
            // The next press needn't wait for fireRate, which so limits a held trigger and not
            // repeated presses.
            Owner.choice.currentWeapon?.lastShoot = double.NegativeInfinity;
        }
    }

    /// <param name="shootAtKeyDown">True when fire is pressed, false when it is let go.</param>
    public void shootWeapon(bool shootAtKeyDown)
    {
        if (!Owner.weaponsActivate || Owner.isBusy || Owner.choice.currentWeapon is not { } weapon)
        {
            return;
        }

        // A homing weapon works the other way round: the press starts the search further down, and
        // the release fires if somebody was found.
        if (weapon.isHommingProjectile && !shootAtKeyDown && Owner.locking.locatedEnemies.Count > 0)
        {
            fire(weapon);
        }
        else if (!shootAtKeyDown || usingLaser)
        {
            return;
        }
        else if (weapon.ammunition.isEmpty)
        {
            Owner.cursor.wake();
            Owner.magazine.tellEmpty(weapon);
        }
        else if (Time.Now < weapon.lastShoot + weapon.fireRate || Owner.magazine.reloading || Owner.arm.isSwinging(weapon))
        {
            return;
        }
        else if (weapon.isHommingProjectile)
        {
            Owner.locking.begin();
        }
        else if (weapon.isLaser)
        {
            lightBeam(weapon);
        }
        else
        {
            fire(weapon);
        }
    }

    /// <summary>
    /// May be called when nothing burns or searches; then the sound is left alone, and locking.end
    /// is called all the same.
    /// </summary>
    internal void letGo()
    {
        if (usingLaser)
        {
            beam!.changeLaserState(false);
            Owner.weaponsEffectsSource.OrNull()?.Pause();
        }

        beam = null;
        Owner.locking.end();
    }

    internal void showLoaded()
    {
        for (int i = 0; i < Owner.weapons.Count; i++)
        {
            vehicleWeaponSystem.vehicleWeapons weapon = Owner.weapons[i];
            weapon.projectileModel.OrNull()
                ?.SetActive(weapon == Owner.choice.currentWeapon && !weapon.ammunition.isEmpty && Time.Now >= weapon.loaded);
        }
    }

    internal void advance()
    {
        if (Owner.choice.currentWeapon is not { } weapon)
        {
            return;
        }

        if (usingLaser && (weapon.ammunition.isEmpty || Owner.isBusy))
        {
            letGo();
        }
        else if (usingLaser)
        {
            // A round for each 60th of a second.
            for (; !weapon.ammunition.isEmpty && Time.Now >= weapon.lastShoot + pace.UsualFrame; weapon.lastShoot += pace.UsualFrame)
            {
                Owner.magazine.use(weapon);
            }

            Owner.cursor.wake();
            move(weapon);
            Owner.vehicleCameraManager?.shakeBy(weapon.shootShakeInfo);
        }

        if (weapon.autoShootOnTag && isTargetAhead(weapon))
        {
            firesByItself = true;
            shootWeapon(true);
        }
        else if (firesByItself)
        {
            // As when a finger leaves the trigger: a beam goes out, and missiles fly.
            firesByItself = false;
            // Unlike a release by hand, this leaves lastShoot as it is, so a target that comes
            // back at once doesn't get round fireRate.
            shootWeapon(false);
            letGo();
        }
    }

    private bool isTargetAhead(vehicleWeaponSystem.vehicleWeapons weapon) =>
        Owner.aim.currentDetectedSurface is { } seen && seen.IsAlive()
        && Vector3.Distance(Owner.aim.pointTargetPosition, Transform.Position) <= weapon.maxDistanceToRaycast
        && weaponsMarking.isTarget(
            Owner.hudManager!.Object, seen.Object, weapon.autoShootTagList,
            weapon.shootAtLayerToo ? weapon.layerToAutoShoot : LayerMask.Nothing);

    private void fire(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        weapon.lastShoot = pace.momentOfShot(weapon.lastShoot, weapon.fireRate, Time);
        lastShot = Time.Now;
        Owner.cursor.wake();
        Owner.vehicleCameraManager?.shakeBy(weapon.shootShakeInfo);
        Owner.weaponsEffectsSource.OrNull()?.PlayOnce(weapon.shootSoundEffect, Scene.Random.Range(0.9f, 1f));
        // When the arm swings, the barrels, the noise and the weapon's own clip are left out here,
        // and loaded keeps its value.
        if (!Owner.arm.swing(weapon))
        {
            weapon.loaded = Time.Now + weapon.fireRate;
            move(weapon);
            Owner.muzzles.fire(weapon);
            makeNoise(weapon);
        }

        // Comes last because the muzzles read the located enemies while they send the shots.
        Owner.locking.end();
    }

    /// <summary>Whoever hears it comes to look below: few can fly.</summary>
    private void makeNoise(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        // The signal starts from the ground straight below the vehicle; where the ray finds none,
        // there is no signal.
        if (weapon.noiseRadius > 0f && Owner.aim.cast(Transform.Position, -Owner.hudManager!.currentUp, out RayHit ground))
        {
            applyDamage.sendNoiseSignal(weapon.noiseRadius, ground.Point, weapon.noiseDetectionLayer, showNoiseDetectionGizmo: false);
        }
    }

    /// <summary>The weapon hums as long as it burns.</summary>
    private void lightBeam(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        // The beam's use of ammunition is counted from here. After a release lastShoot is negative
        // infinity, and adding steps to that changes nothing, so without this line the loop in
        // advance would empty the weapon in one frame.
        weapon.lastShoot = Time.Now;
        // A weapon without a vehicleLaser leaves beam null, so usingLaser stays false and no sound
        // begins.
        beam = weapon.weapon.OrNull()?.GetInChildren<vehicleLaser>();
        beam.OrNull()?.changeLaserState(true);
        if (usingLaser && Owner.weaponsEffectsSource.OrNull() is { } voice)
        {
            (voice.Clip, voice.Loops) = (weapon.shootSoundEffect, true);
            voice.Play();
        }
    }

    private static void move(vehicleWeaponSystem.vehicleWeapons weapon) =>
        weapon.weapon.OrNull()?.Get<ClipPlayer>()?.Play(weapon.animation);
}
