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
            StopRoutine(hand.handMovementCoroutine);
            if (!keeping)
            {
                hand.targetValue = 1f;
                hand.handInPositionToAim = false;
            }

            hand.handMovementCoroutine = StartRoutine(keeping ? back(hand, info) : there(hand, info));
        }
    }

    private IEnumerator<Wait> there(IKWeaponSystem.IKWeaponsPosition hand, IKWeaponSystem.IKWeaponInfo info)
    {
        bool isPair = Owner.armed.isOnPair;
        bool draws = hand.usedToDrawWeapon || isPair;
        if (hand.handUsedInWeapon)
        {
            beginAtHand(hand);
            if (draws ? !info.useQuickDrawKeepWeapon : !info.deactivateIKIfNotAiming)
            {
                for (int i = 0; i < hand.wayPoints.Count; i++)
                {
                    for (IEnumerator<Wait> way = follow(hand, hand.wayPoints[i]); way.MoveNext();)
                    {
                        yield return way.Current;
                    }
                }

                for (float waited = 0f; hand.HandIKWeight < hand.targetValue && waited < Patience; waited += Time.Delta)
                {
                    yield return Wait.NextFrame;
                }
            }

            hand.transformFollowByHand = hand.position;
        }

        hand.handInPositionToAim = true;
        if (draws)
        {
            report(info, isPair);
        }
        else
        {
            hand.elbowInfo.targetValue = info.deactivateIKIfNotAiming ? 0f : 1f;
            hand.targetValue = info.deactivateIKIfNotAiming ? 0f : hand.targetValue;
        }

        Owner.checkHandsInPosition(true);
    }

    private IEnumerator<Wait> back(IKWeaponSystem.IKWeaponsPosition hand, IKWeaponSystem.IKWeaponInfo info)
    {
        hand.elbowInfo.targetValue = 0f;
        if (hand.handUsedInWeapon)
        {
            beginAtHand(hand);
            for (int i = hand.wayPoints.Count - 2; i >= 0 && !info.deactivateIKIfNotAiming; i--)
            {
                for (IEnumerator<Wait> way = follow(hand, hand.wayPoints[i]); way.MoveNext();)
                {
                    yield return way.Current;
                }
            }
        }

        hand.handInPositionToAim = false;
        hand.targetValue = 0f;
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
            turned = Rotation.Slerp(turned, hand.transformFollowByHand.Rotation, hand.HandIKWeight);
        }

        hand.waypointFollower.Position = hand.handTransform.Position;
        hand.waypointFollower.Rotation = turned;
        hand.transformFollowByHand = hand.waypointFollower;
    }

    /// <summary>The place may move meanwhile: a weapon on a running body does.</summary>
    private IEnumerator<Wait> follow(IKWeaponSystem.IKWeaponsPosition hand, Transform place)
    {
        if (hand.waypointFollower.OrNull() is not { Parent: { } body } follower)
        {
            yield break;
        }

        (Vector3 position, Quaternion rotation) = (follower.LocalPosition, follower.LocalRotation);
        float seconds = hand.handMovementSpeed > 0f && place.IsAlive() ? Vector3.Distance(follower.Position, place.Position) / hand.handMovementSpeed : 0f;
        float passed = 0f;
        do
        {
            passed += Time.Delta;
            float part = seconds > 0f ? Maths.Ease(passed / seconds) : 1f;
            follower.LocalPosition = Maths.Lerp(position, body.ToLocalPoint(place.Position), part);
            follower.LocalRotation = Rotation.Slerp(rotation, body.Rotation.Inverse() * place.Rotation, part);
            yield return Wait.NextFrame;
        }
        while (passed < seconds && place.IsAlive() && follower.IsAlive());
    }

    private void report(IKWeaponSystem.IKWeaponInfo info, bool isPair)
    {
        if (Owner.weaponsManager is not { } weapons || !weapons.IsAlive())
        {
            return;
        }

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
