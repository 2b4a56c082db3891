namespace Tarnwick.Game;

/// <summary>
/// In first person the weapon goes round a curve while it is reloaded. In third person he tips it, so that he sees the magazine, and goes
/// into his knees.
/// </summary>
[ActsOnce]
public sealed class holdReload : ComponentPart<IKWeaponSystem>
{
    private const float SettleSpeed = 5f;

    /// <summary>Seconds until it is tipped, and metres and degrees by which he bends.</summary>
    private const float SecondsToTip = 0.3f;
    private const float Bend = 0.1f;
    private const float Lean = 9f;
    private static readonly Quaternion Tipped = Rotation.Euler(-24f, 0f, -34f);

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

    internal void reloadInThirdPerson(float seconds)
    {
        if (Owner.carry.carrying && !Owner.carry.aiming && !Owner.motion.isUnderWay && seconds > SecondsToTip)
        {
            Owner.player.OrNull()?.Get<IKFootSystem>()?.knees.give(Bend, Lean, seconds - SecondsToTip);
            StartRoutine(tip(seconds));
        }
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

    /// <summary>Any other motion takes the weapon from where it is.</summary>
    private IEnumerator<Wait> tip(float seconds)
    {
        Transform weapon = Owner.weaponTransform;
        Quaternion tipped = Quaternion.Identity;
        for (float passed = 0f; tipped != Quaternion.Identity || passed < seconds; passed += Time.Delta)
        {
            if (Owner.motion.isUnderWay || Owner.recoil.weaponOnRecoil)
            {
                yield break;
            }

            float part = Maths.Ease(Maths.Clamp01(MathF.Min(passed, seconds - passed) / SecondsToTip));
            Quaternion wanted = Rotation.Slerp(Quaternion.Identity, Tipped, part);
            weapon.LocalRotation = weapon.LocalRotation * tipped.Inverse() * wanted;
            tipped = wanted;
            yield return Wait.NextFrame;
        }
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
