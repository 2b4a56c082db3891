namespace Tarnwick.Game;

/// <summary>While the trigger of a homing weapon is held, whoever is aimed at becomes a target, one for each barrel.</summary>
public sealed class vehicleLocking : ComponentPart<vehicleWeaponSystem>
{
    private readonly shotTargets targets = new();

    public bool aimingHomingProjectile => targets.isLocking;

    /// <summary>In the order in which they were found.</summary>
    public IReadOnlyList<SceneObject> locatedEnemies => targets.located;

    internal void begin() => targets.begin();

    internal void end() => targets.end();

    internal void look()
    {
        if (targets.isLocking && Owner.choice.currentWeapon is { } weapon && locatedEnemies.Count < weapon.projectilePosition.Count
            && Owner.aim.currentDetectedSurface is { } seen && seen.IsAlive())
        {
            targets.lockOn(
                seen.Object, weapon, Owner.hudManager!.Object,
                Owner.driver?.pauseManager.OrNull()?.Object.GetInChildren<playerScreenObjectivesSystem>());
        }
    }

    /// <summary>Whom a shot that seeks by itself flies after; null if nobody is there.</summary>
    internal SceneObject? findNearest(vehicleWeaponSystem.vehicleWeapons weapon, Transform barrel) =>
        targets.findNearest(weapon, Owner.hudManager!.Object, barrel, Owner.driver?.rig.OrNull()?.mainCamera.OrNull(), Owner.layer);
}
