namespace Tarnwick.Game;

/// <summary>A harmless turret that shows its weapons and hides them again, for the looks of it.</summary>
public sealed class simpleTurretRobot : Component, ISavedProgress
{
    /// <summary>With the clip "activateMachineGun".</summary>
    public SceneObject? machineGun;

    /// <summary>With the clip "activateCannon".</summary>
    public SceneObject? cannon;

    public bool activated { get; private set; }

    [ActsOnce]
    public void pressButton()
    {
        turretWeapons.move(machineGun, turretWeapons.MachineGunClip, activated, !activated);
        activated = turretWeapons.move(cannon, turretWeapons.CannonClip, activated, !activated);
    }

    [ActsOnce]
    public void stopAnimations()
    {
        machineGun.OrNull()?.Get<ClipPlayer>()?.Stop(turretWeapons.MachineGunClip);
        cannon.OrNull()?.Get<ClipPlayer>()?.Stop(turretWeapons.CannonClip);
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (activated)
        {
            kept.put("activated", true);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept) => pressButton();

    protected override void OnCreate() => savedProgress.restore(this);
}
