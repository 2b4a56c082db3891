namespace Tarnwick.Game;

/// <summary>Attachments such as a fore grip give the left hand another place.</summary>
public sealed class holdSecondGrip : ComponentPart<IKWeaponSystem>
{
    /// <summary>What moves with the left hand in this view. Both views must have it.</summary>
    internal Transform? hand => Owner.firstPersonWeaponInfo.leftHandMesh.IsAlive() && Owner.thirdPersonWeaponInfo.leftHandMesh.IsAlive()
        ? Owner.poses.view.leftHandMesh!.Transform
        : null;

    /// <summary>Where the hand is while it holds the weapon.</summary>
    internal Vector3 rest => Owner.poses.view is { usingSecondPositionForHand: true } info
        ? info.secondPositionForHand.OrNull()?.LocalPosition ?? Vector3.Zero
        : Vector3.Zero;

    public void setUsingSecondPositionHandState(bool state) =>
        Owner.firstPersonWeaponInfo.usingSecondPositionForHand = Owner.thirdPersonWeaponInfo.usingSecondPositionForHand = state;

    public void setNewSecondPositionHandTransformFirstPerson(Transform? newTransform) => take(Owner.firstPersonWeaponInfo, newTransform);

    public void setNewSecondPositionHandTransformThirdPerson(Transform? newTransform) => take(Owner.thirdPersonWeaponInfo, newTransform);

    public void checkHandsPosition()
    {
        if (hand is { } moved)
        {
            moved.LocalPosition = rest;
            if (!Owner.poses.isFirstPerson)
            {
                moved.LocalRotation = Quaternion.Identity;
            }
        }
    }

    private void take(IKWeaponSystem.IKWeaponInfo info, Transform? newTransform)
    {
        info.secondPositionForHand = newTransform;
        if (!Owner.editing.editingAttachments)
        {
            checkHandsPosition();
        }
    }
}
