/*
 * Moves a weapon in third person between its place on the body and the hands, along a bezier curve
 * or a list of poses. drawOrKeepWeaponThirdPerson asks begin whether anything moves, then gives
 * draw or keep to holdMotion, which ends the motion before it. Both use go, which picks follow or
 * walk and runs it backwards to put the weapon away. Parents are set before the motion that
 * depends on them, since swing works in local positions.
 */
namespace Tarnwick.Game;

/// <summary>In third person the weapon goes from its place on the body into the hands, and back.</summary>
[ActsOnce]
public sealed class holdDrawing : ComponentPart<IKWeaponSystem>
{
    private const float ArrivedDegrees = 0.2f;

    private IKWeaponSystem.IKWeaponInfo info => Owner.thirdPersonWeaponInfo;

    /// <summary>
    /// Haste multiplies the speed and counts as 1 without a manager: 2 metres a second at a haste
    /// of 1.5 make 3.
    /// </summary>
    private float speed => info.drawWeaponMovementSpeed * (Owner.weaponsManager.OrNull()?.IKManager?.armed.haste ?? 1f);

    /// <summary>The drawing hand has reached the weapon, or the weapon shall go back to its place.</summary>
    public void drawOrKeepWeaponThirdPerson(bool state)
    {
        if (begin(state))
        {
            Owner.motion.takeOrPutAway(state ? draw() : keep());
        }

        Owner.stance.leave();
    }

    /// <summary>A weapon whose place depends on the side is put there before a hand reaches for it.</summary>
    public void checkWeaponSidePosition()
    {
        bool hasPlaceOfSide = Owner.pair.isUsingDualWeapon()
            ? Owner.pair.sideOf(info).placeWeaponOnKeepPositionSideBeforeDraw
            : info.rightHandDualWeaopnInfo.placeWeaponOnKeepPositionSideBeforeDraw
                || info.leftHandDualWeaponInfo.placeWeaponOnKeepPositionSideBeforeDraw;
        if (hasPlaceOfSide && Owner.poses.third.keepPosition.OrNull() is { } place)
        {
            Owner.weaponTransform.Position = place.Position;
            Owner.weaponTransform.Rotation = place.Rotation;
        }
    }

    /// <summary>
    /// False if there is nothing to move: what isn't in the hands can't leave them, but hands that reached for it come back.
    /// </summary>
    internal bool begin(bool state)
    {
        // Read before want takes the new wish. Putting away a weapon that is neither carried nor
        // moving gives false: the motion stops and the hand and elbow targets go to 0.
        bool moves = state || Owner.carry.carryingWeapon || Owner.carry.moving;
        Owner.carry.want(state);
        if (!moves)
        {
            Owner.motion.stopWeaponMovement();
            Owner.hands.setTargets(0f, 0f);
        }

        return moves;
    }

    internal void show(bool state)
    {
        if (Owner.hideWeaponIfKeptInThirdPerson)
        {
            Owner.enableOrDisableWeaponMesh(state);
        }
    }

    private IEnumerator<Wait> draw()
    {
        Owner.carry.setMoving(true);
        Owner.poses.hangOn(Owner.poses.handsParent);
        show(true);
        Owner.firing.OrNull()?.changeHUDPosition(true);
        Owner.hands.resetElbowIKPositions();

        IKWeaponSystem.weaponPoses poses = Owner.poses.third;
        yield return Wait.For(go(poses, isDrawing: true));

        foreach (IKWeaponSystem.IKWeaponsPosition hand in Owner.hands.drawing())
        {
            hand.elbowInfo.targetValue = 1f;
        }

        arriveInHands();
        // Here the weapon has to hang on the hand itself once drawn, so hangInHand sets the elbow
        // targets from above back to 0 before it settles.
        if (info.deactivateIKIfNotAiming)
        {
            Owner.hands.hangInHand();
            yield return Wait.For(Owner.atOnce.settleInHand());
        }
    }

    private IEnumerator<Wait> keep()
    {
        Owner.carry.setMoving(true);
        // The weapon was hanging on the hand. It gets another parent and the hand follows it, so
        // that it can move along the path.
        if (info.deactivateIKIfNotAiming)
        {
            Owner.hands.takeHold();
            Owner.poses.hangOn(Transform);
        }

        Owner.hands.freeElbows();
        yield return Wait.For(go(Owner.poses.third, isDrawing: false));

        Owner.poses.hangOn(Owner.poses.bodyParent);
        // The place of the pose set wins over the general one. If neither is alive, swing ends at
        // once and the steps below still run.
        Transform? place = Owner.poses.third.keepPosition.OrNull() ?? info.keepPosition;
        yield return Wait.For(Owner.motion.swing(place, speed));

        Owner.hands.setTargets(0f, 0f);
        foreach (IKWeaponSystem.IKWeaponsPosition hand in Owner.hands.drawing())
        {
            hand.handInPositionToAim = false;
            hand.stay();
            Owner.weaponsManager.OrNull()?.IKManager?.paths.goHome(hand);
        }

        checkWeaponSidePosition();
        Owner.carry.arrive();
        show(false);
    }

    internal void arriveInHands()
    {
        Owner.carry.arrive();
        if (!Owner.pair.isUsingDualWeapon())
        {
            Owner.weaponsManager.OrNull()?.grabWeaponWithNoDrawHand();
        }

        // isWeaponHandsOnPositionToAim wants exactly two hands in position, so a weapon held in
        // one hand marks the other one as well.
        if (Owner.wield.usingWeaponAsOneHandWield)
        {
            info.handsInfo.ForEach(static hand => hand.handInPositionToAim = true);
            Owner.weaponsManager.OrNull()?.IKManager?.checkHandsInPosition(true);
        }
    }

    /// <summary>Along the curve or from place to place, and the other way round to put it away.</summary>
    private IEnumerator<Wait> go(IKWeaponSystem.weaponPoses poses, bool isDrawing)
    {
        if (poses.useBezierCurve && poses.spline.IsAlive())
        {
            return follow(poses.spline, poses.bezierDuration, poses.lookDirectionSpeed, isDrawing);
        }

        return walk(info.deactivateIKIfNotAiming ? poses.deactivateIKDrawPath : poses.keepPath, isDrawing);
    }

    private IEnumerator<Wait> walk(List<Transform> path, bool isDrawing)
    {
        for (int i = 0; i < path.Count; i++)
        {
            // With three places, drawing takes 0, 1, 2 and putting away 2, 1, 0; an empty path
            // ends at once.
            Transform place = path[isDrawing ? i : path.Count - 1 - i];
            yield return Wait.For(Owner.motion.swing(place, speed));
        }
    }

    private IEnumerator<Wait> follow(BezierSpline curve, float seconds, float turnSpeed, bool isDrawing)
    {
        Transform weapon = Owner.weaponTransform;
        if (!isDrawing)
        {
            yield return Wait.For(Owner.motion.swing(curve.GetLookTransform(1f), speed));
        }

        float passed = 0f;
        bool isThere = false;
        while (!isThere && curve.IsAlive())
        {
            // With 2 seconds and a frame of 0.5, a step adds 0.25, so putting away begins at 0.75
            // of the curve. A duration of 0 or less covers the whole curve in one step.
            passed = seconds > 0f ? passed + (Time.Delta / seconds) : 1f;
            float part = isDrawing ? passed : 1f - passed;
            Quaternion look = Rotation.Euler(curve.GetLookDirection(part));
            weapon.Position = curve.GetPoint(part);
            weapon.LocalRotation = turnSpeed > 0f ? Rotation.Slerp(weapon.LocalRotation, look, Time.Delta * turnSpeed) : look;
            // Drawing also waits until the turn has caught up to within ArrivedDegrees; putting
            // away ends with the curve, as the swing to the keep position turns the weapon anyway.
            isThere = passed >= 1f && (!isDrawing || Rotation.Angle(weapon.LocalRotation, look) < ArrivedDegrees);
            yield return Wait.NextFrame;
        }
    }
}
