namespace Tarnwick.Game;

/// <summary>Shows the way of what will be thrown, from the barrel to the aimed place.</summary>
public sealed class throwPreview : ComponentPart<vehicleWeaponSystem>
{
    /// <summary>Draws it; without one there is no preview.</summary>
    public launchTrayectory? parable;

    internal void show(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        if (parable.IsAlive())
        {
            parable.character = Owner.hudManager?.Object;
            parable.shootPosition = weapon.projectilePosition.FirstOrDefault();
            parable.changeParableState(weapon is { activateLaunchParable: true, launchProjectile: true } && Owner.weaponsActivate);
        }
    }

    internal void hide() => parable.OrNull()?.changeParableState(false);

    internal void draw()
    {
        if (parable is { parableEnabled: true } && parable.IsAlive())
        {
            parable.drawTo(Owner.aim.currentDetectedSurface.IsAlive() && parable.shootPosition.OrNull() is { } barrel
                ? Owner.aim.findLanding(barrel.Position) : null, Owner.driver?.rig);
        }
    }
}
