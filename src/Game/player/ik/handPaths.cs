/*
 * Moves a hand by way of its waypointFollower: beginAtHand puts that transform where the hand is
 * and makes the hand follow it, and follow then takes it from place to place. start runs the
 * routine to a weapon or back from it, goHome the one to the animated pose. A hand has one routine
 * at a time, kept in handMovementCoroutine, and the old one is stopped before a new one starts.
 * The routines finish by setting the hand's target values and telling armedHands; a hand that
 * draws also tells the weapons manager that the weapon can move.
 */
namespace Tarnwick.Game;

/// <summary>Leads a hand to a weapon before the weapon moves, and back after it has let go.</summary>
public sealed class handPaths : ComponentPart<IKSystem>
{
    /// <summary>Seconds that a hand gets to arrive after what goes before it.</summary>
    private const float Patience = 1f;

    internal void start(IKWeaponSystem.IKWeaponsPosition? hand, IKWeaponSystem.IKWeaponInfo info, bool keeping)
    {
        if (hand != null)
        {
            // Two routines would pull the same follower to different places.
            StopRoutine(hand.handMovementCoroutine);
            if (!keeping)
            {
                hand.targetValue = 1f;
                hand.elbowInfo.targetValue = 1f;
                // Until there sets it again, armedHands can't count this hand as being on the
                // weapon.
                hand.handInPositionToAim = false;
            }

            hand.handMovementCoroutine = StartRoutine(keeping ? back(hand, info) : there(hand, info));
        }
    }

    /// <summary>The weapon is put away, and the hand that did it goes where the animation has it, around the body.</summary>
    internal void goHome(IKWeaponSystem.IKWeaponsPosition hand)
    {
        StopRoutine(hand.handMovementCoroutine);
        hand.handMovementCoroutine = StartRoutine(home(hand));
    }

    private IEnumerator<Wait> there(IKWeaponSystem.IKWeaponsPosition hand, IKWeaponSystem.IKWeaponInfo info)
    {
        // Read once, so that the whole routine and its report go by the same answer even if the
        // pair is dissolved on the way.
        bool isPair = Owner.paired.usingDualWeapon;
        bool draws = hand.usedToDrawWeapon || isPair;
        // A hand that isn't used skips the way but is still marked as in position below;
        // armedHands waits for all hands of the weapon.
        if (hand.handUsedInWeapon)
        {
            beginAtHand(hand);
            // A quick draw spares the drawing hand the way, and a weapon held only while aiming
            // spares it the other hand.
            if (draws ? !info.useQuickDrawKeepWeapon : !info.deactivateIKIfNotAiming)
            {
                for (int i = 0; i < hand.wayPoints.Count; i++)
                {
                    yield return Wait.For(follow(hand, hand.wayPoints[i]));
                }

                // The weight is only watched here, not changed. If it doesn't reach its target,
                // the routine goes on after a second instead of holding up the weapon.
                for (float waited = 0f; hand.HandIKWeight < hand.targetValue && waited < Patience; waited += Time.Delta)
                {
                    yield return Wait.NextFrame;
                }
            }

            // From here on the hand follows its place on the weapon itself, no longer the
            // follower.
            hand.transformFollowByHand = hand.position;
        }

        hand.handInPositionToAim = true;
        if (draws)
        {
            report(info, isPair);
        }
        else
        {
            // The second hand lets go again if the weapon is held only while aiming. Otherwise the
            // hand keeps the target it has by now.
            hand.elbowInfo.targetValue = info.deactivateIKIfNotAiming ? 0f : 1f;
            hand.targetValue = info.deactivateIKIfNotAiming ? 0f : hand.targetValue;
        }

        Owner.armed.checkHandsInPosition(true);
    }

    private IEnumerator<Wait> back(IKWeaponSystem.IKWeaponsPosition hand, IKWeaponSystem.IKWeaponInfo info)
    {
        hand.elbowInfo.targetValue = 0f;
        if (hand.handUsedInWeapon)
        {
            beginAtHand(hand);
            // Backwards from the last point but one, since the hand leaves from the end of the
            // way: of three points it takes 1, then 0. With fewer than two there is no way to go.
            for (int i = hand.wayPoints.Count - 2; i >= 0 && !info.deactivateIKIfNotAiming; i--)
            {
                yield return Wait.For(follow(hand, hand.wayPoints[i]));
            }
        }

        hand.handInPositionToAim = false;
        hand.targetValue = 0f;
        // Only announces the parting: armedHands ends it in advance, once the hands are free.
        Owner.armed.disable();
    }

    private IEnumerator<Wait> home(IKWeaponSystem.IKWeaponsPosition hand)
    {
        // Full weight while the follower leads. When it falls to zero afterwards, the follower is
        // already where the animation has the hand, so nothing jumps.
        hand.targetValue = hand.elbowInfo.targetValue = 1f;
        beginAtHand(hand);
        yield return Wait.For(follow(hand, null));

        hand.targetValue = hand.elbowInfo.targetValue = 0f;
        Owner.armed.disable();
    }

    /// <summary>What goes before the hand starts where the hand is.</summary>
    private void beginAtHand(IKWeaponSystem.IKWeaponsPosition hand)
    {
        if (!hand.waypointFollower.IsAlive() || !hand.handTransform.IsAlive() || !Owner.animator.IsAlive())
        {
            return;
        }

        Quaternion turned = Owner.animator.GoalRotation(hand.limb);
        if (hand.transformFollowByHand.IsAlive())
        {
            // Starts from the mix that the weight stands for: at 0.25 a quarter of the way from
            // the animation to what the hand followed. This has to be read before the follower is
            // turned and takes over below.
            turned = Rotation.Slerp(turned, hand.transformFollowByHand.Rotation, hand.HandIKWeight);
        }

        hand.waypointFollower.Position = hand.handTransform.Position;
        hand.waypointFollower.Rotation = turned;
        hand.transformFollowByHand = hand.waypointFollower;
    }

    /// <summary>
    /// The place may move meanwhile: a weapon on a running body does. Without any, it is where the animation has the hand.
    /// </summary>
    private IEnumerator<Wait> follow(IKWeaponSystem.IKWeaponsPosition hand, Transform? place)
    {
        if (hand.waypointFollower.OrNull() is not { Parent: { } body } follower)
        {
            // Without a follower or its parent this leg ends at once, and the calling routine goes
            // on with its next step.
            yield break;
        }

        (Vector3 fromPosition, Quaternion fromRotation) = (follower.LocalPosition, follower.LocalRotation);
        // The time is fixed at the start of each leg: 0.6 metres at speed 2 and haste 2.5 take 0.6
        // / 5 = 0.12 seconds. A speed of zero or less means no time at all.
        float seconds = hand.handMovementSpeed > 0f
            ? Vector3.Distance(follower.Position, goalOf(hand, place).Position) / (hand.handMovementSpeed * Owner.armed.haste) : 0f;
        float passed = 0f;
        // Runs at least once, so a leg without duration still puts the follower on its goal and
        // takes one frame.
        do
        {
            passed += Time.Delta;
            float part = seconds > 0f ? Maths.Ease(passed / seconds) : 1f;
            (Vector3 position, Quaternion rotation) = goalOf(hand, place);
            // The goal is read anew each frame and blended as seen from the follower's parent, so
            // that the way moves along with the body.
            follower.LocalPosition = Maths.Lerp(fromPosition, body.ToLocalPoint(position), part);
            follower.LocalRotation = Rotation.Slerp(fromRotation, body.Rotation.Inverse() * rotation, part);
            yield return Wait.NextFrame;
        }
        while (passed < seconds && follower.IsAlive());
    }

    private (Vector3 Position, Quaternion Rotation) goalOf(IKWeaponSystem.IKWeaponsPosition hand, Transform? place)
    {
        if (place.IsAlive())
        {
            return (place.Position, place.Rotation);
        }

        // Without a living animator the follower's own place is the goal, and it stays there.
        // follow has made sure that there is a follower.
        return Owner.animator is { } body && body.IsAlive()
            ? (body.GoalPosition(hand.limb), body.GoalRotation(hand.limb))
            : (hand.waypointFollower!.Position, hand.waypointFollower.Rotation);
    }

    private void report(IKWeaponSystem.IKWeaponInfo info, bool isPair)
    {
        if (Owner.weaponsManager is not { } weapons || !weapons.IsAlive())
        {
            return;
        }

        // One of a pair also says which hand is ready, as the two arrive separately.
        switch (isPair, info.useQuickDrawKeepWeapon)
        {
            case (true, true):
                weapons.dualWeaponReadyToMoveDirectlyOnDrawHand(info.usedOnRightHand);
                break;
            case (true, false):
                weapons.dualWeaponReadyToMove(info.usedOnRightHand);
                break;
            case (false, true):
                weapons.weaponReadyToMoveDirectlyOnDrawHand();
                break;
            default:
                weapons.weaponReadyToMove();
                break;
        }
    }
}
