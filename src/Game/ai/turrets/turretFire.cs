/*
 * Turns a wish to fire into missiles or bullets, flashes, sounds and ejected shells. shootWeapon
 * is meant to be called again and again while the trigger is held: each call gathers time, turns
 * the barrel and, once the pause of the weapon in use is filled, hands over to fire, which ends in
 * eject. Which weapon that is, and whether it is still unfolding, comes from Owner.weapons. Each
 * shot sets the shell clock back to zero, and clearShells, which has to be called regularly as
 * well, moves it on and sweeps up.
 */
namespace Tarnwick.Game;

/// <summary>Fires missiles and bullets, and clears their shells away. The laser is a beam and needs neither.</summary>
public sealed class turretFire : ComponentPart<AITurret>
{
    private const float CannonPause = 0.7f;
    private const float RotorSpeed = 800f;
    private const float ShellSpeed = 2f;
    private const float ShellLife = 3f;
    private const int MostShells = 15;

    /// <summary>What the turret shoots at.</summary>
    public LayerMask layer;
    public LayerMask layerToDamage;

    /// <summary>For the machine gun.</summary>
    public SceneObject? regularProjectile;

    /// <summary>Between two of its bullets.</summary>
    public float secondsBetweenBullets = 0.1f;

    /// <summary>For the cannon.</summary>
    public SceneObject? hommingMissile;
    public SceneObject? bulletShell;

    /// <summary>Particles for each shot.</summary>
    public SceneObject? muzzleFlash;
    public SceneObject? cannonShootPosition;
    public SceneObject? cannonShellPosition;
    public SceneObject? machineGunShootPosition;
    public SceneObject? machineGunShellPosition;
    public SceneObject? rotor;

    private readonly List<SceneObject> bulletShells = [];
    /// <summary>
    /// Seconds gathered towards the next shot, shared by cannon and machine gun. Nothing sets it
    /// back when the weapon changes or firing stops, so what was gathered stays.
    /// </summary>
    private float timer;
    private float destroyShellsTimer;

    /// <summary>
    /// With checkTargetOnRaycast the enemy must be before the eye for time to gather; the player's
    /// control passes false and may pass no enemy at all.
    /// </summary>
    public void shootWeapon(SceneObject? enemyToShoot, Transform? placeToShoot, bool checkTargetOnRaycast)
    {
        // isCannon is false for the laser too, so the laser has to be turned away before a barrel
        // is picked, or it would fire as a machine gun.
        bool isCannon = Owner.weapons.typeWeaponChoosed == turretWeapons.weaponType.cannon;
        if (Owner.weapons.typeWeaponChoosed == turretWeapons.weaponType.laser
            || (isCannon ? Owner.weapons.aimCannon : Owner.weapons.aimMachineGun) is not { } barrel
            || !barrel.IsAlive())
        {
            return;
        }

        // Time stands still while a weapon folds in or out, or the checked enemy is out of sight.
        // The barrel below goes on turning all the same, so it is on its way when time runs again.
        if (!Owner.weapons.isMoving && (!checkTargetOnRaycast || isInSight(enemyToShoot)))
        {
            timer += Time.Delta * Owner.aim.speedMultiplier;
        }

        if (placeToShoot.IsAlive())
        {
            Owner.aim.turn(barrel.Transform, placeToShoot.Position - barrel.Transform.Position);
        }

        if (!isCannon)
        {
            rotor.OrNull()?.Transform.Turn(Vector3.UnitZ, RotorSpeed * Owner.aim.speedMultiplier * Time.Delta);
        }

        float pause = isCannon ? CannonPause : secondsBetweenBullets;
        // One call fires one shot at most: with a pause of 0.1 and 0.25 gathered, a single bullet
        // leaves and 0.05 remains.
        if (timer >= pause)
        {
            // What is left over counts for the next shot, or long frames would slow the weapon down.
            timer %= pause;
            fire(isCannon, barrel, enemyToShoot);
        }
    }

    /// <summary>Shells lie until nobody has fired for a while.</summary>
    internal void clearShells()
    {
        destroyShellsTimer += Time.Delta;
        // Goes by the time since the last shot, not by the age of each shell, so the whole heap
        // vanishes together.
        if (bulletShells.Count > 0 && destroyShellsTimer > ShellLife)
        {
            bulletShells.ForEach(static shell => shell.OrNull()?.Destroy());
            bulletShells.Clear();
        }
    }

    /// <summary>
    /// Looks along the eye's own direction, not towards the enemy: while the eye is still turning
    /// to him this is false, as it is when something else on the layer is hit first.
    /// </summary>
    private bool isInSight(SceneObject? enemy) =>
        enemy.IsAlive() && Owner.aim.rayCastPosition is { } eye
        && Physics.Look(eye.Transform.Position, eye.Transform.Forward, out RayHit hit, float.PositiveInfinity, layer)
        && aiTarget.isPartOf(hit.Collider, enemy);

    private void fire(bool isCannon, SceneObject barrel, SceneObject? enemy)
    {
        if (isCannon)
        {
            barrel.Get<ClipPlayer>()?.Play("cannonRecoil");
        }

        Owner.mainAudioSource?.PlayOnce(isCannon ? Owner.weapons.cannonSound : Owner.weapons.machineGunSound);
        SceneObject? muzzle = isCannon ? cannonShootPosition : machineGunShootPosition;
        // Without a template or muzzle no projectile appears, yet sound, flash and shell still
        // come.
        if ((isCannon ? hommingMissile : regularProjectile) is { } template && template.IsAlive() && muzzle.IsAlive())
        {
            projectileSystem? shot = Scene.Copy(template, muzzle.Transform.Position, muzzle.Transform.Rotation).Get<projectileSystem>();
            shot?.setProjectileOnwer(Object);
            shot?.setTargetToDamageLayer(layerToDamage);
            shot?.setEnemy(enemy);
        }

        if (muzzleFlash.IsAlive() && muzzle.IsAlive())
        {
            particleEmitters.Emit(muzzleFlash, decalManager.decalParent(), muzzle.Transform.Position, muzzle.Transform.Forward, Object);
        }

        eject(isCannon ? cannonShellPosition : machineGunShellPosition);
    }

    private void eject(SceneObject? ejector)
    {
        // Comes before the check, so every shot delays the sweeping, even one that leaves no
        // shell.
        destroyShellsTimer = 0f;
        if (!bulletShell.IsAlive() || !ejector.IsAlive())
        {
            return;
        }

        SceneObject shell = Scene.Copy(bulletShell, ejector.Transform.Position, ejector.Transform.Rotation);
        if (shell.Get<Rigidbody>() is { } body)
        {
            body.Velocity = ejector.Transform.Forward * ShellSpeed;
            body.ComeOff(Object);
        }

        bulletShells.Add(shell);
        // Shells are added at the end, so the first is the oldest: the 16th pushes it out.
        if (bulletShells.Count > MostShells)
        {
            bulletShells[0].OrNull()?.Destroy();
            bulletShells.RemoveAt(0);
        }
    }
}
