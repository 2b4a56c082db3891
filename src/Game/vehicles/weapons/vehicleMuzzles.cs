/*
 * Turns one shot of a vehicle weapon into projectiles or thrown objects, muzzle bursts, recoil, a
 * flash of light and shells. vehicleTrigger calls fire, which goes through the barrels, has
 * release build each shot, and ends with the shells and the flash. release reads the aimed place,
 * the turret's state and the located enemies from the vehicle's other parts, so these must be up
 * to date before a shot. darken runs each frame, with or without a driver, and puts out the lights
 * whose time has passed.
 */
namespace Tarnwick.Game;

/// <summary>Lets the shots out of every barrel, with their fire, shells and recoil.</summary>
public sealed class vehicleMuzzles : ComponentPart<vehicleWeaponSystem>
{
    /// <summary>The part of its speed that is left of a shot backwards at least.</summary>
    private const float Slowest = 0.3f;

    /// <summary>
    /// The magazine is charged once for each barrel, not for each projectile: two barrels with
    /// three projectiles per shoot send six and call use twice. The ammunition is checked again
    /// before each barrel, so a salvo breaks off when it runs out.
    /// </summary>
    internal void fire(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        for (int i = 0; i < weapon.projectilePosition.Count && !weapon.ammunition.isEmpty; i++)
        {
            Transform barrel = weapon.projectilePosition[i];
            for (int number = 0; number < weapon.projectilesPerShoot; number++)
            {
                release(weapon, barrel, i);
            }

            if (weapon.muzzleParticles.IsAlive())
            {
                particleEmitters.Emit(weapon.muzzleParticles, decalManager.decalParent(), barrel.Position, barrel.Forward, barrel.Object);
            }

            Owner.magazine.use(weapon);
            recoil(weapon);
        }

        eject(weapon);
        // darkAt is set together with the light, so a weapon without a flash keeps infinity and
        // darken passes it by. Another shot before that moment moves it further on, and the light
        // stays lit in between.
        if (weapon is { useMuzzleFlash: true, muzzleFlahsLight: { } light } && light.IsAlive())
        {
            light.Object.SetActive();
            weapon.darkAt = Time.Now + weapon.muzzleFlahsDuration;
        }
    }

    /// <summary>Also when whoever fired has left.</summary>
    internal void darken()
    {
        for (int i = 0; i < Owner.weapons.Count; i++)
        {
            if (Time.Now >= Owner.weapons[i].darkAt)
            {
                // Back at infinity, the condition fails until the next flash, so the light is
                // switched off once and not in every later frame.
                Owner.weapons[i].darkAt = double.PositiveInfinity;
                Owner.weapons[i].muzzleFlahsLight.OrNull()?.Object.SetActive(false);
            }
        }
    }

    private void release(vehicleWeaponSystem.vehicleWeapons weapon, Transform barrel, int index)
    {
        Vector3 target = Owner.aim.pointTargetPosition;
        // Within a metre of the barrel the aimed place may lie beside or behind it, and a shot
        // sent there would go astray. Then, as when the turret can't reach the place, the barrel's
        // own forward is used.
        bool flies = Owner.turret.aimingCorrectly && !weapon.fireWeaponForward && Vector3.Distance(target, barrel.Position) > 1f;
        Vector3 direction = flies ? (target - barrel.Position).Normalized() : barrel.Forward;
        float spread = weapon.useProjectileSpread ? weapon.spreadAmount : 0f;
        // Both angles are drawn anew for each projectile, so those of one barrel spread out: with
        // a spreadAmount of 2, each angle lies between -2 and 2 degrees. direction itself stays
        // without spread, and the speed below is worked out from that.
        Quaternion rotation = Rotation.Look(direction, Owner.hudManager!.currentUp)
            * Rotation.Euler(Scene.Random.Range(-spread, spread), Scene.Random.Range(-spread, spread), 0f);
        // A thing to be launched that has no projectileSystem can't take the shot's values, so it
        // is thrown as a plain object and the rest of this method is passed over.
        if (weapon is { launchProjectile: true, projectileToShoot: { } thing } && thing.IsAlive() && thing.Get<projectileSystem>() == null)
        {
            hurl(weapon, thing, barrel, rotation);
            return;
        }

        if (!weapon.projectileToShoot.IsAlive()
            || projectileSystem.create(weapon.projectileToShoot, barrel.Position, rotation) is not { } projectile)
        {
            return;
        }

        projectileInfo info = projectile.launch.rentInfo();
        info.copyShot(weapon);
        info.projectileSpeed = speedFrom(barrel, direction, weapon.projectileSpeed);
        info.target = null;
        info.owner = Owner.hudManager.Object;
        info.impactDecalIndex = weapon.impactDecalIndex;
        info.forwardDirection = direction;
        info.targetToDamageLayer = Owner.layer;
        info.targetForScorchLayer = Owner.targetForScorchLayer;
        projectile.setProjectileInfo(info);
        if (weapon.launchProjectile)
        {
            projectile.body.fly(findThrow(weapon, barrel, rotation));
        }

        if (weapon.isHommingProjectile && Owner.locking.locatedEnemies is { Count: > 0 } enemies)
        {
            // Each barrel takes the enemy with its own index. With two enemies, barrels 0 and 1
            // get one each, and what barrel 2 has just made is destroyed again.
            if (index >= enemies.Count)
            {
                // Nobody is left for this one.
                projectile.destroyProjectile();
                return;
            }

            projectile.setEnemy(enemies[index]);
        }
        else if (weapon.isSeeker)
        {
            projectile.setEnemy(Owner.locking.findNearest(weapon, barrel));
        }

        if (weapon.useRayCastShoot)
        {
            // The ray goes along the spread rotation, unlike info.forwardDirection. When it
            // strikes nothing, instant.shoot gets null for the hit but the same start and way.
            Vector3 way = rotation.Rotate(Vector3.UnitZ);
            projectile.instant.shoot(Owner.aim.cast(barrel.Position, way, out RayHit hit) ? hit : null, barrel.Position, way);
        }
    }

    /// <summary>Whatever has a body can be thrown. A barrel bursts where it strikes, at the vehicle's account.</summary>
    private void hurl(vehicleWeaponSystem.vehicleWeapons weapon, SceneObject template, Transform barrel, Quaternion rotation)
    {
        SceneObject thing = Scene.Copy(template, barrel.Position, rotation);
        // A copy without a Rigidbody gets no velocity, but is still handed to ejection.letGo
        // below.
        if (thing.Get<Rigidbody>() is { } body)
        {
            // On a wall it falls to that.
            body.FallLike(Owner.hudManager!.Object);
            body.Velocity = findThrow(weapon, barrel, rotation);
        }

        Owner.hudManager!.ejection.letGo(thing, fromSeat: true);
        if (thing.Get<explosiveBarrel>() is { } explosive)
        {
            explosive.canExplodeState(true);
            explosive.setExplosiveBarrelOwner(Owner.hudManager.Object);
            // With a radius of zero the explosive keeps the values it came with.
            if (weapon.explosionRadius > 0f)
            {
                explosive.setExplosionValues(weapon.explosionForce, weapon.explosionRadius);
            }
        }
    }

    /// <summary>A throw goes in an arc, wherever the barrel points, and lands where it was aimed as whoever drives on sees it.</summary>
    private Vector3 findThrow(vehicleWeaponSystem.vehicleWeapons weapon, Transform barrel, Quaternion rotation) =>
        Ground.Of(barrel.Object).VelocityAt(barrel.Position) + (weapon.useParableSpeed && !weapon.fireWeaponForward
            ? throwArc.FindVelocity(
                Transform, barrel.Position, Owner.aim.findLanding(barrel.Position), Owner.mainRigidbody?.Gravity ?? Physics.Gravity)
            : (weapon.parableDirectionTransform.OrNull()?.Forward ?? rotation.Rotate(Vector3.UnitZ)) * weapon.projectileSpeed);

    /// <summary>A fast vehicle would overtake its own shots. They go where they were aimed, as fast as it adds to them.</summary>
    private static float speedFrom(Transform barrel, Vector3 direction, float speed)
    {
        Vector3 ride = Ground.Of(barrel.Object).VelocityAt(barrel.Position);
        // Note that aside is a squared length, ready for the root below, while along is a plain
        // speed that is negative when the vehicle moves against the shot.
        float along = Vector3.Dot(ride, direction), aside = (ride - (direction * along)).LengthSquared();
        // Finds the speed along direction at which the shot, seen from the vehicle, still moves at
        // its own speed. For a speed of 100, a ride of 30 ahead gives 130, and one of 60 straight
        // aside gives 80. A ride of 90 backwards would leave 10, which Slowest raises to 30. The
        // inner Max keeps the root from a negative number when the sideways ride is faster than
        // the shot.
        return MathF.Max(MathF.Sqrt(MathF.Max(0f, (speed * speed) - aside)) + along, speed * Slowest);
    }

    private void recoil(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        if (weapon.applyForceAtShoot && Owner.mainRigidbody.IsAlive() && Owner.vehicleCameraManager?.getCurrentCameraTransform() is { } eye)
        {
            // At the barrels: so the vehicle rocks.
            Vector3 push = eye.ToWorldDirection(weapon.forceDirection) * (weapon.forceAmount * Owner.mainRigidbody.Mass);
            // Called for each barrel that fires, but the push is applied at the first one. As the
            // impulse is multiplied by the mass, a light and a heavy vehicle gain the same speed
            // from the same forceAmount.
            Owner.mainRigidbody.AddForceAt(push, weapon.projectilePosition[0].Position, ForceMode.Impulse);
        }
    }

    private void eject(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        foreach (Transform place in weapon.ejectShellOnShot && weapon.shell.IsAlive() ? weapon.shellPosition : [])
        {
            SceneObject shell = spareObjects.Take(weapon.shell!, place.Position, place.Rotation);
            AudioClip? sound = weapon.shellDropSoundList.Count > 0
                ? weapon.shellDropSoundList[Scene.Random.Range(0, weapon.shellDropSoundList.Count)] : null;
            shell.Get<weaponShellSystem>()?.setShellValues(place.Right * weapon.shellEjectionForce, null, sound);
            shell.Get<Rigidbody>()?.ComeOff(place.Object);
            StartRoutine(clearLater(shell));
        }
    }

    private static IEnumerator<Wait> clearLater(SceneObject shell)
    {
        yield return Wait.Seconds(3f);
        // The shell may be gone after the wait, so that is asked first. One that spareObjects
        // doesn't take back is destroyed, or it would stay in the scene.
        if (shell.IsAlive() && !spareObjects.GiveBack(shell))
        {
            shell.Destroy();
        }
    }
}
