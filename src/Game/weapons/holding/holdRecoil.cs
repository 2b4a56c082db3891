/*
 * Kicks the weapon to a recoil pose and back to its resting one by writing the local pose of
 * Owner.weaponTransform. startRecoil picks both poses for the view, sets the first leg through
 * goTo and makes sure that the routine move is running. On each frame of a kick move calls
 * advance, which finishes one leg and then begins the one towards rest. The flag weaponOnRecoil
 * steers this: move only counts idle time while it is false, and holdReload stops tipping the
 * weapon once it is true.
 */
namespace Tarnwick.Game;

/// <summary>Each shot kicks the weapon back, and it returns to where it was.</summary>
[ActsOnce]
public sealed class holdRecoil : ComponentPart<IKWeaponSystem>
{
    /// <summary>Seconds for which the next shot finds the routine of the last one still there: steady fire makes no garbage.</summary>
    private const float Readiness = 1f;

    private Routine? routine;
    private (Vector3 Position, Quaternion Rotation) from;
    private (Vector3 Position, Quaternion Rotation) to;
    private Transform? rest;
    private float speed;
    private float returnSpeed;
    private float part;

    public bool weaponOnRecoil { get; private set; }

    public bool isWeaponOnRecoil() => weaponOnRecoil;

    public void setWeaponHasRecoilState(bool state) =>
        Owner.thirdPersonWeaponInfo.weaponHasRecoil = Owner.firstPersonWeaponInfo.weaponHasRecoil = state;

    public void startRecoil(bool isThirdPersonView)
    {
        IKWeaponSystem.IKWeaponInfo info = isThirdPersonView ? Owner.thirdPersonWeaponInfo : Owner.firstPersonWeaponInfo;
        (Transform? back, Transform? atRest) = isThirdPersonView ? inThirdPerson() : inFirstPerson(info);
        if (info.weaponHasRecoil && Owner.carry.carrying && !Owner.carry.moving && back.IsAlive())
        {
            // Other motion ends before goTo takes the present pose as its start; otherwise two
            // motions would pull at the same transform.
            Owner.stance.reset();
            Owner.motion.stopWeaponMovement();
            rest = atRest;
            weaponOnRecoil = true;

            // Half the time that a speed of parts a second would take.
            returnSpeed = info.endRecoilSpeed * 2f;
            // A shot during a kick sets a new leg from wherever the weapon is, and the running
            // routine carries on with it. With a recoilSpeed of 5 the leg runs at 10 parts a
            // second and takes 0.1 seconds.
            goTo(scatter(info, back, isThirdPersonView), info.recoilSpeed * 2f);
            if (routine is not { IsRunning: true })
            {
                routine = StartRoutine(move());
                // With no routine nothing would clear the flag, so it falls here. The "and" cannot
                // raise it again if it was cleared meanwhile.
                weaponOnRecoil &= routine != null;
            }
        }
    }

    public void startRecoilFromExternalFunction() => startRecoil(!Owner.poses.isFirstPerson);

    internal void end() => weaponOnRecoil = false;

    private void goTo((Vector3 Position, Quaternion Rotation) pose, float newSpeed)
    {
        from = (Owner.weaponTransform.LocalPosition, Owner.weaponTransform.LocalRotation);
        to = pose;
        speed = newSpeed;
        // At speed 0 a leg would never end, so it starts at its end and the next advance completes
        // it.
        part = newSpeed > 0f ? 0f : 1f;
    }

    private IEnumerator<Wait> move()
    {
        for (float idle = 0f; idle < Readiness; idle = weaponOnRecoil ? 0f : idle + Time.Delta)
        {
            if (weaponOnRecoil)
            {
                advance();
            }

            yield return Wait.NextFrame;
        }
    }

    private void advance()
    {
        part += Time.Delta * speed;
        Owner.weaponTransform.LocalPosition = Maths.Lerp(from.Position, to.Position, part);
        Owner.weaponTransform.LocalRotation = Rotation.Slerp(from.Rotation, to.Rotation, part);
        if (part < 1f)
        {
            return;
        }

        // Here rest tells the legs apart: it is set during the kick and null on the way back. If
        // the pose is gone, the recoil ends where the kick did.
        if (rest.IsAlive())
        {
            goTo((rest.LocalPosition, rest.LocalRotation), returnSpeed);
            rest = null;
        }
        else
        {
            weaponOnRecoil = false;
        }
    }

    private (Transform? Back, Transform? AtRest) inThirdPerson() => (Owner.poses.third.aimRecoilPosition, Owner.poses.third.aimPosition);

    private (Transform? Back, Transform? AtRest) inFirstPerson(IKWeaponSystem.IKWeaponInfo info)
    {
        if (Owner.carry.aiming)
        {
            bool usesSight = (Owner.firing.OrNull()?.usingSight ?? false) && info.useSightPosition;
            // Aimed poses come from info itself, while those below come from the weapon's side if
            // it is one of a pair.
            return usesSight ? (info.sightRecoilPosition, info.sightPosition) : (info.aimRecoilPosition, info.aimPosition);
        }

        IKWeaponSystem.weaponPoses poses = Owner.poses.first;
        return (Owner.crouch.crouchingActive ? poses.crouchRecoilPosition.OrNull() ?? poses.walkRecoilPosition : poses.walkRecoilPosition,
            Owner.poses.carried);
    }

    /// <summary>No two shots kick the same way.</summary>
    private (Vector3 Position, Quaternion Rotation) scatter(IKWeaponSystem.IKWeaponInfo info, Transform back, bool isThirdPersonView)
    {
        (Vector3 position, Quaternion rotation) = (back.LocalPosition, back.LocalRotation);
        if (!info.useExtraRandomRecoil)
        {
            return (position, rotation);
        }

        // Only aiming in first person steadies the scatter; otherwise the factors below are 1.
        IKWeaponSystem.weaponSwayInfo? steadiness = !isThirdPersonView && Owner.carry.aiming ? Owner.sway.currentSwayInfo : null;
        if (info.useExtraRandomRecoilPosition)
        {
            Vector3 most = info.extraRandomRecoilPosition * (steadiness?.swayPositionPercentageAiming ?? 1f);
            // X strays both ways, Y is only added and Z only taken away. With an X amount of 0.02
            // and a factor of 0.5, X strays between -0.01 and 0.01.
            position += new Vector3(between(-most.X, most.X), between(0f, most.Y), between(-most.Z, 0f));
        }

        if (info.useExtraRandomRecoilRotation)
        {
            Vector3 most = info.extraRandomRecoilRotation * (steadiness?.swayRotationPercentageAiming ?? 1f);
            rotation = Rotation.Euler(
                back.LocalEulerAngles + new Vector3(between(-most.X, 0f), between(-most.Y, most.Y), between(-most.Z, most.Z)));
        }

        return (position, rotation);
    }

    private float between(float least, float most) => Scene.Random.Range(least, most);
}
