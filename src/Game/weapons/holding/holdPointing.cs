namespace Tarnwick.Game;

/// <summary>
/// How the weapon is turned against the body: by what its character stands askew, and while it is aimed by the last degrees between the
/// barrel and what its shots will hit, which no chest can turn.
/// </summary>
public sealed class holdPointing : ComponentPart<IKWeaponSystem>
{
    /// <summary>More than that, and the hands would lose it.</summary>
    private const float MostDegrees = 20f;
    private const float FollowSpeed = 14f;

    private float askew;

    /// <summary>Of the way from the carried weapon to the aimed one.</summary>
    private float share;

    /// <summary>As seen from the body.</summary>
    private Quaternion lastDegrees = Quaternion.Identity;

    private Quaternion straight => Owner.poses.isFirstPerson ? Quaternion.Identity : Rotation.Euler(0f, -askew, 0f);

    internal void turnAgainstBody(float degrees)
    {
        askew = degrees;
        if (share == 0f)
        {
            Transform.LocalRotation = straight;
        }
    }

    /// <summary>The weapon leaves the hands or the view.</summary>
    internal void forget()
    {
        share = 0f;
        lastDegrees = Quaternion.Identity;
        Transform.LocalPosition = Vector3.Zero;
        Transform.LocalRotation = straight;
    }

    /// <summary>Once the body has turned to the aim, and before the hands look for their grips.</summary>
    internal void follow()
    {
        bool isFree = Owner.carry.aiming && !Owner.wall.surfaceDetected && !Owner.strike.meleeAtacking;
        if ((!isFree && share == 0f) || Owner.poses.third.aimPosition.OrNull() is not { } pose || Transform.Parent is not { } body)
        {
            return;
        }

        share = Maths.MoveTowards(share, isFree ? 1f : 0f, Time.Delta * Owner.thirdPersonWeaponInfo.aimMovementSpeed);
        if (share == 0f)
        {
            forget();
            return;
        }

        Vector3 grip = straight.Rotate(pose.LocalPosition);
        if (isFree && findTarget() is { } target)
        {
            Quaternion aimed = straight * pose.LocalRotation;
            Vector3 way = body.ToLocalPoint(target) - grip - aimed.Rotate(sideOfMuzzle());
            Quaternion missing = Rotation.FromTo(aimed.Rotate(Vector3.UnitZ), way);
            float angle = Rotation.Angle(Quaternion.Identity, missing);
            missing = Rotation.Slerp(Quaternion.Identity, missing, angle > MostDegrees ? MostDegrees / angle : 1f);
            lastDegrees = Rotation.Slerp(lastDegrees, missing, Time.Delta * FollowSpeed);
        }

        Quaternion turn = Rotation.Slerp(Quaternion.Identity, lastDegrees, Maths.Ease(share));
        Transform.LocalRotation = turn * straight;
        Transform.LocalPosition = grip - turn.Rotate(grip);
    }

    /// <summary>How far the barrel lies beside the palm.</summary>
    private Vector3 sideOfMuzzle() =>
        findMuzzle() is { } muzzle ? Owner.weaponTransform.ToLocalPoint(muzzle.Position) with { Z = 0f } : Vector3.Zero;

    private Transform? findMuzzle() =>
        Owner.firing is { weaponSettings.projectilePosition: [{ } muzzle, ..] } && muzzle.IsAlive() ? muzzle : null;

    private Vector3? findTarget()
    {
        if (findMuzzle() is not { } muzzle || Owner.firing is not { weaponSettings.fireWeaponForward: false, aimLine: { } line })
        {
            return null;
        }

        line.take(muzzle, isThirdPersonView: true);
        return line.find(line.direction, muzzle.Position, out RayHit hit) ? hit.Point : line.origin + (line.direction * 100f);
    }
}
