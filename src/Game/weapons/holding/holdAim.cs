/*
 * Moves the weapon between its walking and aiming poses in third person.
 * aimOrDrawWeaponThirdPerson hands the coroutine go to the weapon's motion, then brings stance,
 * walking speed and sway up to date. Weapons with deactivateIKIfNotAiming hang in one hand while
 * they aren't aimed, so go also takes them from that hand or gives them back.
 */
namespace Tarnwick.Game;

/// <summary>In third person the weapon goes to the eye, and back.</summary>
[ActsOnce]
public sealed class holdAim : ComponentPart<IKWeaponSystem>
{
    private IKWeaponSystem.IKWeaponInfo info => Owner.thirdPersonWeaponInfo;

    /// <summary>On its way to the aim or back: nobody looks for walls meanwhile.</summary>
    public bool aimingWeaponInProcess { get; private set; }

    public void aimOrDrawWeaponThirdPerson(bool state)
    {
        if (!Owner.currentWeapon)
        {
            return;
        }

        Owner.wall.forget();
        Owner.motion.start(go(state));
        Owner.stance.reset();
        Owner.burden.setPlayerControllerMovementValues();
        if (info.useSwayInfo)
        {
            Owner.sway.setCurrentSwayInfo(true);
            if (state)
            {
                Owner.sway.resetSwayValue();
            }
        }
    }

    /// <summary>
    /// A movement that is broken off doesn't reach the last line of go, so the flag must be cleared
    /// from here.
    /// </summary>
    internal void end() => aimingWeaponInProcess = false;

    private IEnumerator<Wait> go(bool aims)
    {
        aimingWeaponInProcess = true;
        IKWeaponSystem.weaponPoses poses = Owner.poses.third;
        bool hangs = info.deactivateIKIfNotAiming;
        if (hangs)
        {
            if (aims)
            {
                Owner.hands.takeHold();
                Owner.poses.hangOn(Owner.poses.aimParent);
            }

            Owner.hands.holdWithOne();
        }
        else if (info.useWeaponRotationPoint)
        {
            Owner.poses.hangOn(aims ? Owner.poses.aimParent : Transform);
        }

        // Only a hanging weapon that is lowered can skip the glide: without
        // placeWeaponOnWalkPositionBeforeDeactivateIK it goes from the aim right into the hand.
        if (aims || !hangs || poses.placeWeaponOnWalkPositionBeforeDeactivateIK)
        {
            Owner.carry.setMoving(true);
            yield return Wait.For(Owner.motion.glide(aims ? poses.aimPosition : poses.walkPosition, info.aimMovementSpeed));

            Owner.carry.setMoving(false);
        }

        if (hangs && aims)
        {
            Owner.hands.setTargets(1f, 1f);
        }
        else if (hangs)
        {
            Owner.hands.hangInHand();
            yield return Wait.For(Owner.atOnce.settleInHand());
        }

        aimingWeaponInProcess = false;
    }
}
