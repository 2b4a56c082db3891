/*
 * Draws the weapon or puts it away in third person by setting parent, pose, hands and carry state
 * in one call. The two ways to draw are the same, while the two ways to keep share putAway and
 * differ in how they leave the hands. Weapons that hang in one hand get their place there from
 * findPlaceIn, which putIntoHand applies at once and settleInHand glides to. In each case
 * carry.want must come before carry.arrive, which copies the wanted state into carryingWeapon.
 */
namespace Tarnwick.Game;

/// <summary>In third person, into the hands and to its place within one moment.</summary>
[ActsOnce]
public sealed class holdAtOnce : ComponentPart<IKWeaponSystem>
{
    private const float SettleSpeed = 6f;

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
        // For a hanging weapon this replaces the walking pose taken above, so it has to come after
        // it.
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
                // The hand follows this waypoint from now on, so it starts where the hand is and
                // the hand doesn't jump.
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

        // Without weight the arms follow the animation again, and the weapon goes along below the
        // hand.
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
                // The parent comes first, since findPlaceIn answers in the hand's own space.
                Owner.poses.hangOn(hand.handTransform);
                (Owner.weaponTransform.LocalPosition, Owner.weaponTransform.LocalRotation) = findPlaceIn(hand);
            }
        }
    }

    /// <summary>The hand took it from wherever it was: a moment later the weapon lies in it as it should.</summary>
    internal IEnumerator<Wait> settleInHand()
    {
        foreach (IKWeaponSystem.IKWeaponsPosition hand in Owner.hands.drawing())
        {
            if (hand.handTransform.IsAlive())
            {
                (Vector3 position, Quaternion rotation) = findPlaceIn(hand);
                // These are local values as well, so the weapon must already hang below this hand.
                yield return Wait.For(Owner.motion.glide(position, rotation, SettleSpeed));
            }
        }
    }

    /// <summary>Where a level says nothing else, the hand has it by the grip.</summary>
    private (Vector3 Position, Quaternion Rotation) findPlaceIn(IKWeaponSystem.IKWeaponsPosition hand)
    {
        if (Owner.poses.third.weaponPositionInHandForDeactivateIK.OrNull() is { } pose)
        {
            return (pose.LocalPosition, pose.LocalRotation);
        }

        Transform weapon = Owner.weaponTransform, grip = hand.position.OrNull() ?? weapon;
        // Turned back by the grip, the weapon lies so that grip and hand coincide. A grip at (0,
        // -0.1, 0.2) in the weapon, not turned, puts the weapon at (0, 0.1, -0.2) in the hand.
        // Without a grip the weapon's own origin lies there.
        Quaternion rotation = grip.Rotation.Inverse() * weapon.Rotation;
        return (-rotation.Rotate(weapon.ToLocalPoint(grip.Position)), rotation);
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
