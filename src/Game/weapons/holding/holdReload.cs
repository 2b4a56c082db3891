namespace Tarnwick.Game;

/// <summary>In first person the weapon goes round a curve while it is reloaded.</summary>
[ActsOnce]
public sealed class holdReload : ComponentPart<IKWeaponSystem>
{
    private const float SettleSpeed = 5f;

    public bool reloadingWeapon { get; private set; }

    public bool isReloadingWeapon() => reloadingWeapon;

    public void reloadWeaponFirstPerson()
    {
        IKWeaponSystem.weaponPoses poses = Owner.poses.first;
        if (!Owner.firstPersonWeaponInfo.useReloadMovement || !poses.reloadSpline.IsAlive() || !Owner.weaponsManager.IsAlive())
        {
            return;
        }

        if (Owner.carry.aiming)
        {
            // Whoever goes on holding the button aims again afterwards.
            Owner.weaponsManager.aimCurrentWeapon(false);
            Owner.weaponsManager.aimCurrentWeaponWhenItIsReady(Owner.weaponsManager.aimModeInputPressed);
        }

        Owner.motion.start(go(poses, poses.reloadSpline));
        Owner.stance.leave();
    }

    internal void end() => reloadingWeapon = false;

    /// <summary>The weapon leaves the hands with an empty magazine.</summary>
    internal void abort()
    {
        if (reloadingWeapon && Owner.firing is { } firing)
        {
            firing.stopReloadCoroutine();
            firing.stopReloadAction();
        }

        reloadingWeapon = false;
    }

    private IEnumerator<Wait> go(IKWeaponSystem.weaponPoses poses, BezierSpline curve)
    {
        reloadingWeapon = true;
        Owner.carry.setMoving(true);
        yield return Wait.For(Owner.motion.swing(poses.walkPosition, 1f));

        Transform weapon = Owner.weaponTransform;
        float passed = 0f;
        while (passed < 1f && curve.IsAlive())
        {
            passed = poses.reloadDuration > 0f ? passed + (Time.Delta / poses.reloadDuration) : 1f;
            weapon.Position = curve.GetPoint(passed);
            weapon.LocalRotation = Rotation.Slerp(
                weapon.LocalRotation, Rotation.Euler(curve.GetLookDirection(passed)), Time.Delta * poses.reloadLookDirectionSpeed);
            yield return Wait.NextFrame;
        }

        yield return Wait.For(Owner.motion.glide(Owner.poses.carried, SettleSpeed));

        // Whoever draws an empty weapon reloads it on its way.
        Owner.carry.arrive();
        reloadingWeapon = false;
    }
}
