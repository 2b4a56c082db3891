namespace Tarnwick.Game;

/// <summary>Lets a power's shots out of the casting hand. They are those of a weapon, which is loaded with the power.</summary>
[ActsOnce]
public sealed class powersGun : ComponentPart<otherPowers>
{
    private playerWeaponSystem? gun;

    /// <summary>Heard when there isn't energy enough.</summary>
    public AudioClip? outOfEnergy;

    /// <summary>Shows where a throw would go.</summary>
    public launchTrayectory? parable;

    /// <summary>Targets are being taken.</summary>
    public bool homingProjectiles => gun.OrNull()?.aimingHommingProjectile ?? false;

    /// <summary>In the order in which they were found.</summary>
    public IReadOnlyList<SceneObject> locatedEnemies => gun.OrNull()?.locatedEnemies ?? [];

    /// <summary>The last push that the character got from its own shot.</summary>
    public Vector3 forceDirection => gun.OrNull()?.forceDirection ?? Vector3.Zero;

    public void removeLocatedEnemiesIcons() => gun.OrNull()?.locking.end();

    /// <summary>Fire at the casting hand, which goes where the view does.</summary>
    public void createShootParticles()
    {
        if (load() is { } loaded && Owner.choice.currentPower!.shootParticles is { } template && template.IsAlive())
        {
            Vector3 place = loaded.companions.findSeenPlace(loaded.Transform.Position);
            particleEmitters.Emit(template, decalManager.decalParent(), place, Owner.sight.eye.Forward, loaded.Object);
        }
    }

    public void enableMuzzleFlashLight() => load()?.enableMuzzleFlashLight();

    /// <summary>A new record with everything that this power gives its shots.</summary>
    public projectileInfo setPowerProjectileInfo(otherPowers.Powers selectedPower)
    {
        take(selectedPower);
        return gun!.setProjectileInfo();
    }

    internal void begin()
    {
        if (Owner.shootsettings.powersList.Count == 0 || Owner.shootsettings.shootZone is not { } start || !start.IsAlive())
        {
            return;
        }

        start.Object.GetOrAdd<AudioSource>();
        gun = start.Object.Add<playerWeaponSystem>(made =>
        {
            made.playerControllerGameObject = Object;
            made.playerCameraGameObject = Owner.playerCameraManager?.Object;
            made.layer = Owner.sight.layerToDamage;
            made.outOfAmmo = outOfEnergy;
            made.weaponSettings.weaponUsesAmmo = false;
            made.weaponSettings.projectilesPerShoot = 1;
            made.weaponSettings.useFireAnimation = false;
        });
        gun.companions.targets = Owner.shootsettings.targetToDamageLayer;
        gun.companions.marked = Owner.sight.targetForScorchLayer;
    }

    internal void lockOn()
    {
        if (load() is { } loaded)
        {
            setMuzzles(loaded, Owner.choice.currentPower!.homingProjectilesMaxAmount);
            loaded.locking.begin();
        }
    }

    internal void look()
    {
        if (homingProjectiles)
        {
            gun!.locking.look();
        }
    }

    /// <summary>One shot, or one for each target that was taken.</summary>
    internal void fire()
    {
        if (load() is not { } loaded)
        {
            return;
        }

        if (!loaded.weaponProjectile.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: the power \"{Owner.choice.currentPower!.Name}\" has no projectile");
            return;
        }

        setMuzzles(loaded, Math.Max(loaded.locatedEnemies.Count, 1));
        loaded.enableMuzzleFlashLight();
        createShootParticles();
        loaded.muzzles.fire(!Owner.sight.isFirstPerson);
        loaded.kick.pushBearer();
    }

    internal void sound(bool hasEnergy) => load()?.playWeaponSoundEffect(hasEnergy);

    /// <summary>What stops a shot before it arrives where it is aimed.</summary>
    internal bool findObstacle(out Vector3 place)
    {
        place = default;
        if (Owner.choice.currentPower is not { powerWithAbility: false, isHommingProjectile: false } || load() is not { } loaded)
        {
            return false;
        }

        setMuzzles(loaded, 1);
        return loaded.aimLine.findObstacle(out place);
    }

    internal void showArc()
    {
        if (parable.IsAlive())
        {
            bool isShown = Owner.choice.currentPower is { launchProjectile: true } power
                && ((power.activateLaunchParableThirdPerson && Owner.aim.aimingInThirdPerson)
                    || (power.activateLaunchParableFirstPerson && Owner.aim.aimingInFirstPerson));
            if (isShown != parable.parableEnabled)
            {
                parable.shootPosition = Owner.shootsettings.shootZone;
                parable.changeParableState(isShown);
            }
        }
    }

    private playerWeaponSystem? load()
    {
        if (!gun.IsAlive() || Owner.choice.currentPower is not { } power)
        {
            return null;
        }

        take(power);
        return gun;
    }

    private void take(otherPowers.Powers power)
    {
        gun!.weaponSettings.copyTrigger(power);
        gun.weaponProjectile = power.projectile;
        gun.impactDecalIndex = power.impactDecalIndex;
    }

    /// <summary>A weapon fires from each muzzle and takes as many targets. All of these are in the hand.</summary>
    private void setMuzzles(playerWeaponSystem loaded, int count)
    {
        List<Transform> muzzles = loaded.weaponSettings.projectilePosition;
        muzzles.Clear();
        for (int i = 0; i < count; i++)
        {
            muzzles.Add(loaded.Transform);
        }
    }
}
