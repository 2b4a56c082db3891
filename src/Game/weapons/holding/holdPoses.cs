namespace Tarnwick.Game;

/// <summary>Which poses count now: those of the view, and of the side if the weapon is one of a pair.</summary>
public sealed class holdPoses : ComponentPart<IKWeaponSystem>
{
    internal bool isFirstPerson => Owner.weaponsManager.OrNull()?.isFirstPersonActive() ?? false;

    internal IKWeaponSystem.IKWeaponInfo view => isFirstPerson ? Owner.firstPersonWeaponInfo : Owner.thirdPersonWeaponInfo;

    internal IKWeaponSystem.weaponPoses current => of(view);

    internal IKWeaponSystem.weaponPoses third => of(Owner.thirdPersonWeaponInfo);

    internal IKWeaponSystem.weaponPoses first => of(Owner.firstPersonWeaponInfo);

    /// <summary>Where the weapon is while nothing special happens.</summary>
    internal Transform? carried =>
        isFirstPerson && Owner.crouch.crouchingActive ? current.crouchPosition.OrNull() ?? current.walkPosition : current.walkPosition;

    /// <summary>The weapon hangs there while it is in the hands.</summary>
    internal Transform handsParent => Owner.firing.OrNull()?.getWeaponParent() ?? Transform;

    /// <summary>The weapon hangs there while it is put away in third person.</summary>
    internal Transform bodyParent => Owner.firing.OrNull()?.getWeaponsParent() ?? Transform;

    /// <summary>The weapon hangs there while it is aimed in third person.</summary>
    internal Transform aimParent => Owner.thirdPersonWeaponInfo is { useWeaponRotationPoint: true } info
        ? info.weaponRotationPointHolder.OrNull() ?? Transform
        : Transform;

    /// <summary>A pose of this weapon for whoever holds it elsewhere: however it is turned now to be aimed.</summary>
    internal (Vector3 Position, Quaternion Rotation) placeOf(Transform pose) =>
        (Transform.ToLocalPoint(pose.Position), Transform.Rotation.Inverse() * pose.Rotation);

    /// <summary>The weapon takes the pose at once, below the parent it has.</summary>
    internal void take(Transform? pose)
    {
        if (pose.IsAlive())
        {
            Owner.weaponTransform.LocalPosition = pose.LocalPosition;
            Owner.weaponTransform.LocalRotation = pose.LocalRotation;
        }
    }

    /// <summary>At once to its place on the body, or out of the view in first person.</summary>
    internal void putAway()
    {
        hangOn(isFirstPerson ? handsParent : bodyParent);
        take(isFirstPerson ? Owner.firstPersonWeaponInfo.keepPosition : Owner.thirdPersonWeaponInfo.keepPosition);
    }

    internal void hangOn(Transform parent) => Owner.weaponTransform.SetParent(parent, keepPose: true);

    private IKWeaponSystem.weaponPoses of(IKWeaponSystem.IKWeaponInfo info) =>
        Owner.pair.isUsingDualWeapon() ? Owner.pair.sideOf(info) : info;
}
