namespace Tarnwick.Game;

/// <summary>
/// How strongly hands and elbows shall be on the weapon in third person. The character's <see cref="IKSystem"/> takes them there.
/// </summary>
public sealed class holdHands : ComponentPart<IKWeaponSystem>
{
    private List<IKWeaponSystem.IKWeaponsPosition> both => Owner.thirdPersonWeaponInfo.handsInfo;

    /// <summary>The one hand of this weapon while it is one of a pair.</summary>
    private IKWeaponSystem.IKWeaponsPosition? ofSide =>
        Owner.pair.sideOf(Owner.thirdPersonWeaponInfo).handsInfo is { Count: > 0 } hands ? hands[0] : null;

    /// <summary>Held in one hand alone, it has the poses of that side, but is no pair.</summary>
    private bool isOneOfPair => Owner.pair.isUsingDualWeapon() && !Owner.wield.usingWeaponAsOneHandWield;

    public void setHandTransform(Transform? rightHand, Transform? leftHand)
    {
        IKWeaponSystem.IKWeaponInfo info = Owner.thirdPersonWeaponInfo;
        give(info.handsInfo, rightHand, leftHand);
        give(info.rightHandDualWeaopnInfo.handsInfo, rightHand, leftHand);
        give(info.leftHandDualWeaponInfo.handsInfo, rightHand, leftHand);
    }

    public void setHandsIKTargetValue(float leftValue, float rightValue)
    {
        if (ofSide is { } single)
        {
            single.targetValue = Owner.pair.usingRightHandDualWeapon ? rightValue : leftValue;
        }

        foreach (IKWeaponSystem.IKWeaponsPosition hand in both)
        {
            hand.targetValue = hand.limb == IkGoal.RightHand ? rightValue : leftValue;
        }
    }

    public void setElbowsIKTargetValue(float leftValue, float rightValue)
    {
        if (ofSide is { } single)
        {
            single.elbowInfo.targetValue = Owner.pair.usingRightHandDualWeapon ? rightValue : leftValue;
        }

        foreach (IKWeaponSystem.IKWeaponsPosition hand in both)
        {
            hand.elbowInfo.targetValue = hand.limb == IkGoal.RightHand ? rightValue : leftValue;
        }
    }

    /// <summary>At once.</summary>
    public void setIKWeight(float leftValue, float rightValue)
    {
        foreach (IKWeaponSystem.IKWeaponsPosition hand in inUse())
        {
            hand.HandIKWeight = hand.limb == IkGoal.RightHand ? rightValue : leftValue;
        }
    }

    public void setElbowTargetValue(IKWeaponSystem.IKWeaponsPosition hand, float newValue) => hand.elbowInfo.targetValue = newValue;

    /// <summary>Both hands hold it, so that it can be aimed. A hand that has only reached it still has to draw it.</summary>
    public bool isWeaponHandsOnPositionToAim() => Owner.carry.carryingWeapon
        && both.FindAll(static hand => hand.handInPositionToAim).Count == 2;

    public bool isRightWeaponHandOnPositionToAim() =>
        Owner.carry.carryingWeapon && Owner.thirdPersonWeaponInfo.rightHandDualWeaopnInfo.handsInfo is [{ handInPositionToAim: true }, ..];

    public bool isLeftWeaponHandOnPositionToAim() =>
        Owner.carry.carryingWeapon && Owner.thirdPersonWeaponInfo.leftHandDualWeaponInfo.handsInfo is [{ handInPositionToAim: true }, ..];

    /// <summary>Hands are led to the weapon now, or would be if it were carried.</summary>
    public bool checkIfIKHandsIsActive() =>
        Owner.poses.isFirstPerson || !Owner.thirdPersonWeaponInfo.deactivateIKIfNotAiming || Owner.editing.editingAttachments;

    /// <summary>The elbows point to where the weapon wants them again.</summary>
    public void resetElbowIKPositions()
    {
        foreach (IKWeaponSystem.IKWeaponsPosition hand in both)
        {
            if (hand.elbowInfo is { } elbow && elbow.position.IsAlive() && elbow.elbowOriginalPosition.IsAlive())
            {
                elbow.position.SetParent(elbow.elbowOriginalPosition, keepPose: false);
                elbow.position.LocalPosition = Vector3.Zero;
                elbow.position.LocalRotation = Quaternion.Identity;
            }
        }
    }

    /// <summary>
    /// The elbow of the hand that lets go first is free, and no longer follows the weapon. The other one still has to reach far.
    /// </summary>
    internal void freeElbows()
    {
        foreach (IKWeaponSystem.IKWeaponsPosition hand in inUse())
        {
            if (hand.usedToDrawWeapon)
            {
                continue;
            }

            hand.elbowInfo.targetValue = 0f;
            if (hand.elbowInfo.elbowOriginalPosition.IsAlive())
            {
                hand.elbowInfo.position.OrNull()?.SetParent(Transform, keepPose: true);
            }
        }
    }

    internal void setTargets(float left, float right)
    {
        setHandsIKTargetValue(left, right);
        setElbowsIKTargetValue(left, right);
    }

    /// <summary>Only the hand that draws the weapon holds it.</summary>
    internal void holdWithOne()
    {
        bool isRight = drawing().Any(static hand => hand.limb == IkGoal.RightHand);
        setTargets(isRight ? 0f : 1f, isRight ? 1f : 0f);
    }

    /// <summary>The weapon hangs in the hand, and the arms are free.</summary>
    internal void hangInHand()
    {
        foreach (IKWeaponSystem.IKWeaponsPosition hand in drawing())
        {
            hand.stay();
            if (hand.handTransform.IsAlive())
            {
                Owner.poses.hangOn(hand.handTransform);
            }
        }

        setTargets(0f, 0f);
    }

    /// <summary>The hand that had the weapon hanging follows it from now on.</summary>
    internal void takeHold()
    {
        foreach (IKWeaponSystem.IKWeaponsPosition hand in drawing())
        {
            hand.hold();
        }
    }

    /// <summary>The hand or hands that take the weapon from its place.</summary>
    internal IEnumerable<IKWeaponSystem.IKWeaponsPosition> drawing() =>
        isOneOfPair ? inUse() : both.Where(static hand => hand.usedToDrawWeapon);

    /// <summary>All that hold it: of one of a pair, the hand on its side.</summary>
    internal IEnumerable<IKWeaponSystem.IKWeaponsPosition> inUse() => !isOneOfPair ? both : ofSide is { } hand ? [hand] : [];

    /// <summary>As <see cref="inUse"/>, for those who ask each frame.</summary>
    internal List<IKWeaponSystem.IKWeaponsPosition> held => isOneOfPair ? Owner.pair.sideOf(Owner.thirdPersonWeaponInfo).handsInfo : both;

    private static void give(List<IKWeaponSystem.IKWeaponsPosition> hands, Transform? right, Transform? left)
    {
        foreach (IKWeaponSystem.IKWeaponsPosition hand in hands)
        {
            hand.handTransform = hand.limb == IkGoal.RightHand ? right : left;
        }
    }
}
