namespace Tarnwick.Game;

/// <summary>
/// Moves the weapon, one motion at a time: the last one that was asked for counts, and starts from where the weapon is. Only what goes back
/// to the body goes on until it is there.
/// </summary>
public sealed class holdMotion : ComponentPart<IKWeaponSystem>
{
    private Routine? weaponMovement;

    internal bool isUnderWay => weaponMovement is { IsRunning: true };

    private Transform weapon => Owner.weaponTransform;

    public void stopWeaponMovement()
    {
        StopRoutine(weaponMovement);
        weaponMovement = null;
        Owner.sway.stopResetSwayValue();
        Owner.carry.setMoving(false);
        Owner.recoil.end();
        Owner.aim.end();
        Owner.reload.end();
        Owner.jump.end();
    }

    /// <summary>Something that the hands do with it. What they wanted of a weapon that leaves them is over.</summary>
    internal void start(IEnumerator<Wait> steps)
    {
        if (Owner.carry.carrying)
        {
            takeOrPutAway(steps);
        }
    }

    /// <summary>Into the hands, or out of them.</summary>
    internal void takeOrPutAway(IEnumerator<Wait> steps)
    {
        stopWeaponMovement();
        weaponMovement = StartRoutine(steps);
    }

    internal void startTo(Transform? pose, float speed) => start(glide(pose, speed));

    /// <summary>Evenly to a pose, in one over the speed seconds.</summary>
    internal IEnumerator<Wait> glide(Transform? pose, float speed) =>
        pose.IsAlive() ? glide(pose.LocalPosition, pose.LocalRotation, speed) : nothing();

    internal IEnumerator<Wait> glide(Vector3 position, Quaternion rotation, float speed)
    {
        (Vector3 fromPosition, Quaternion fromRotation) = (weapon.LocalPosition, weapon.LocalRotation);
        float part = speed > 0f ? 0f : 1f;
        do
        {
            part += Time.Delta * speed;
            weapon.LocalPosition = Maths.Lerp(fromPosition, position, part);
            weapon.LocalRotation = Rotation.Slerp(fromRotation, rotation, part);
            yield return Wait.NextFrame;
        }
        while (part < 1f);
    }

    /// <summary>
    /// To a pose at so many metres a second, gently, and around the body rather than through it: the way bends about what the weapon hangs
    /// on.
    /// </summary>
    internal IEnumerator<Wait> swing(Transform? pose, float speed)
    {
        if (!pose.IsAlive())
        {
            yield break;
        }

        (Vector3 fromPosition, Quaternion fromRotation) = (weapon.LocalPosition, weapon.LocalRotation);
        float seconds = speed > 0f ? Vector3.Distance(fromPosition, pose.LocalPosition) / speed : 0f;
        seconds = MathF.Max(seconds, Rotation.Angle(fromRotation, pose.LocalRotation) / 720f);
        float passed = 0f;
        do
        {
            passed += Time.Delta;
            float part = seconds > 0f ? Maths.Ease(Maths.Clamp01(passed / seconds)) : 1f;
            weapon.LocalPosition = Maths.Slerp(fromPosition, pose.LocalPosition, part);
            weapon.LocalRotation = Rotation.Slerp(fromRotation, pose.LocalRotation, part);
            yield return Wait.NextFrame;
        }
        while (passed < seconds && pose.IsAlive());
    }

    private static IEnumerator<Wait> nothing()
    {
        yield break;
    }
}
