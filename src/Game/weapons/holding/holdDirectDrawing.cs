/*
 * Puts the weapon straight into the hand that draws it, or back to its place, without the path
 * that holdDrawing takes. The begin of holdDrawing decides whether anything moves, then holdMotion
 * runs draw or keep as its one routine. Both set the moving state first, because takeOrPutAway
 * clears it before it starts them.
 */
namespace Tarnwick.Game;

/// <summary>In third person the weapon appears in the hand that draws it, and vanishes from there to its place.</summary>
public sealed class holdDirectDrawing : ComponentPart<IKWeaponSystem>
{
    private IKWeaponSystem.IKWeaponInfo info => Owner.thirdPersonWeaponInfo;

    public void placeWeaponDirectlyOnDrawHand(bool state)
    {
        if (Owner.drawing.begin(state))
        {
            Owner.motion.takeOrPutAway(state ? draw() : keep());
        }

        Owner.stance.leave();
    }

    private IEnumerator<Wait> draw()
    {
        Owner.carry.setMoving(true);
        Owner.atOnce.putIntoHand();
        if (info.deactivateIKIfNotAiming)
        {
            Owner.weaponsManager.OrNull()?.IKManager?.quickDrawWeaponState(info);
            Owner.carry.arrive();
            yield break;
        }

        Owner.hands.takeHold();
        Owner.poses.hangOn(Owner.poses.aimParent);
        Owner.hands.resetElbowIKPositions();
        yield return Wait.For(Owner.motion.swing(Owner.poses.third.walkPosition, info.drawWeaponMovementSpeed));

        foreach (IKWeaponSystem.IKWeaponsPosition hand in Owner.hands.drawing())
        {
            hand.elbowInfo.targetValue = 1f;
        }

        Owner.drawing.arriveInHands();
    }

    private IEnumerator<Wait> keep()
    {
        Owner.carry.setMoving(true);
        Owner.hands.freeElbows();
        Owner.hands.hangInHand();
        // The weapon hangs in the hand until no hand in use has IK weight left, so the arm is free
        // before the weapon goes to its place.
        do
        {
            yield return Wait.NextFrame;
        }
        while (Owner.hands.inUse().Any(static hand => hand.HandIKWeight > 0f));

        Owner.atOnce.quickKeepWeaponThirdPerson();
    }
}
