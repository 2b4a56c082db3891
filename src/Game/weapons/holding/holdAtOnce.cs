namespace Tarnwick.Game;

/// <summary>In third person, into the hands and to its place within one moment.</summary>
public sealed class holdAtOnce : ComponentPart<IKWeaponSystem>
{
    private IKWeaponSystem.IKWeaponInfo info => Owner.thirdPersonWeaponInfo;

    public void quickDrawWeaponThirdPerson()
    {
        Owner.motion.stopWeaponMovement();
        Owner.carry.want(true);
        Owner.poses.hangOn(Owner.poses.handsParent);
        Owner.poses.take(Owner.poses.third.walkPosition);
        Owner.carry.arrive();
        Owner.drawing.show(true);
        Owner.stance.leave();
        checkDeactivateIKIfNotAiming();
        Owner.hands.resetElbowIKPositions();
    }

    public void quickDrawWeaponThirdPersonAction() => quickDrawWeaponThirdPerson();

    public void quickKeepWeaponThirdPerson()
    {
        putAway();
        foreach (IKWeaponSystem.IKWeaponsPosition hand in Owner.hands.inUse())
        {
            hand.handInPositionToAim = false;
            hand.transformFollowByHand = hand.waypointFollower;
            if (hand.waypointFollower.IsAlive() && hand.handTransform.IsAlive())
            {
                hand.waypointFollower.Position = hand.handTransform.Position;
            }
        }
    }

    public void quickKeepWeaponThirdPersonAction()
    {
        putAway();
        foreach (IKWeaponSystem.IKWeaponsPosition hand in Owner.hands.inUse())
        {
            hand.handInPositionToAim = false;
            hand.HandIKWeight = 0f;
        }
    }

    /// <summary>The weapon hangs in the hand that draws it, if that is how it is carried.</summary>
    public void checkDeactivateIKIfNotAiming()
    {
        if (!info.deactivateIKIfNotAiming)
        {
            return;
        }

        foreach (IKWeaponSystem.IKWeaponsPosition hand in Owner.hands.inUse())
        {
            hand.setWeight(0f);
            hand.elbowInfo.setWeight(0f);
        }

        putIntoHand();
    }

    internal void putIntoHand()
    {
        Owner.drawing.show(true);
        foreach (IKWeaponSystem.IKWeaponsPosition hand in Owner.hands.drawing())
        {
            if (hand.handTransform.IsAlive())
            {
                Owner.poses.hangOn(hand.handTransform);
                Owner.poses.take(Owner.poses.third.weaponPositionInHandForDeactivateIK);
            }
        }
    }

    private void putAway()
    {
        Owner.reload.abort();
        Owner.motion.stopWeaponMovement();
        Owner.carry.want(false);
        Owner.pointing.forget();
        Owner.poses.hangOn(Owner.poses.bodyParent);
        Owner.poses.take(info.keepPosition);
        Owner.hands.setTargets(0f, 0f);
        Owner.carry.arrive();
        Owner.drawing.show(false);
        Owner.stance.leave();
    }
}
