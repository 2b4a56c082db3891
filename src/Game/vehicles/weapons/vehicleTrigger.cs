namespace Tarnwick.Game;

/// <summary>Decides whether a pressed or released trigger fires.</summary>
public sealed class vehicleTrigger : ComponentPart<vehicleWeaponSystem>
{
    private vehicleLaser? beam;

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
        shootWeapon(holdingButton);
        if (!holdingButton)
        {
            letGo();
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

        if (weapon.isHommingProjectile && !shootAtKeyDown && Owner.locking.locatedEnemies.Count > 0)
        {
            fire(weapon);
        }
        else if (!shootAtKeyDown || usingLaser)
        {
            return;
        }
        else if (weapon.clipSize < 1)
        {
            Owner.cursor.wake();
            Owner.magazine.tellEmpty(weapon);
        }
        else if (Time.Now < weapon.lastShoot + weapon.fireRate || Owner.magazine.reloading)
        {
            return;
        }
        else if (weapon.isHommingProjectile)
        {
            Owner.locking.begin();
        }
        else if (weapon.isLaser)
        {
            weapon.lastShoot = Time.Now;
            beam = weapon.weapon.OrNull()?.GetInChildren<vehicleLaser>();
            beam.OrNull()?.changeLaserState(true);
        }
        else
        {
            fire(weapon);
        }
    }

    internal void letGo()
    {
        beam.OrNull()?.changeLaserState(false);
        beam = null;
        Owner.locking.end();
    }

    internal void showLoaded()
    {
        for (int i = 0; i < Owner.weapons.Count; i++)
        {
            vehicleWeaponSystem.vehicleWeapons weapon = Owner.weapons[i];
            weapon.projectileModel.OrNull()?.SetActive(weapon == Owner.choice.currentWeapon && weapon.clipSize > 0 && Time.Now >= weapon.loaded);
        }
    }

    internal void advance()
    {
        if (Owner.choice.currentWeapon is not { } weapon)
        {
            return;
        }

        if (usingLaser && (weapon.clipSize < 1 || Owner.isBusy))
        {
            letGo();
        }
        else if (usingLaser)
        {
            // A round for each 60th of a second.
            for (; weapon.clipSize > 0 && Time.Now >= weapon.lastShoot + pace.UsualFrame; weapon.lastShoot += pace.UsualFrame)
            {
                Owner.magazine.use(weapon);
            }

            Owner.vehicleCameraManager.OrNull()?.shakeBy(weapon.shootShakeInfo);
        }

        if (weapon.autoShootOnTag && isTargetAhead(weapon))
        {
            shootWeapon(true);
        }
    }

    private bool isTargetAhead(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        if (Owner.aim.currentDetectedSurface is not { } seen || !seen.IsAlive()
            || Vector3.Distance(seen.Transform.Position, Transform.Position) > weapon.maxDistanceToRaycast)
        {
            return false;
        }

        return (weapon.shootAtLayerToo && weapon.layerToAutoShoot.Contains(seen.Object.Layer)) || weapon.autoShootTagList.Contains((applyDamage.getCharacterOrVehicle(seen.Object) ?? seen.Object).Tag);
    }

    private void fire(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        weapon.lastShoot = Time.Now;
        weapon.loaded = Time.Now + weapon.fireRate;
        Owner.cursor.wake();
        Owner.vehicleCameraManager.OrNull()?.shakeBy(weapon.shootShakeInfo);
        Owner.weaponsEffectsSource.OrNull()?.PlayOnce(weapon.shootSoundEffect, Scene.Random.Range(0.9f, 1f));
        if (weapon.animation.Length > 0)
        {
            weapon.weapon.OrNull()?.Get<ClipPlayer>()?.Play(weapon.animation);
        }

        Owner.muzzles.fire(weapon);
        Owner.locking.end();
    }
}
