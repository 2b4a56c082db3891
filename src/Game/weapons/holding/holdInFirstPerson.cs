/*
 * Raises weapon and arms into view in first person, lowers them out of it, and moves the weapon to
 * the aiming pose and back. Drawing, keeping and aiming settle the carry state and leave the
 * motion to holdMotion, where the last one asked for replaces the one before.
 * quickKeepWeaponFirstPerson reaches the kept pose without a motion, so it stops a running one
 * first.
 */
namespace Tarnwick.Game;

/// <summary>In first person weapon and arms rise into view together, go to the eye, and sink out of it.</summary>
public sealed class holdInFirstPerson : ComponentPart<IKWeaponSystem>
{
    /// <summary>Shown with the weapon.</summary>
    public SceneObject? firstPersonArms;

    private IKWeaponSystem.IKWeaponInfo info => Owner.firstPersonWeaponInfo;

    private Transform? kept => Owner.poses.first.keepPosition.OrNull() ?? info.keepPosition;

    public void drawOrKeepWeaponFirstPerson(bool state)
    {
        // A weapon at rest out of the hands starts from the kept pose. One that is on its way goes
        // on from where it is, without a jump.
        if (state && !Owner.carry.carrying && !Owner.carry.moving)
        {
            resetWeaponPositionInFirstPerson();
        }

        Owner.carry.want(state);
        if (state)
        {
            Owner.crouch.noticeNow();
        }

        Owner.motion.takeOrPutAway(state ? draw() : keep());
        Owner.idle.setLastTimeMoved();
        Owner.stance.leave();
    }

    /// <summary>Out of view.</summary>
    public void resetWeaponPositionInFirstPerson() => Owner.poses.take(kept);

    public void quickKeepWeaponFirstPerson()
    {
        Owner.reload.abort();
        Owner.motion.stopWeaponMovement();
        Owner.carry.want(false);
        resetWeaponPositionInFirstPerson();
        Owner.enableOrDisableWeaponMesh(false);
        Owner.carry.arrive();
        Owner.stance.leave();
    }

    public void aimOrDrawWeaponFirstPerson(bool state)
    {
        if (!Owner.currentWeapon)
        {
            return;
        }

        // It goes to its pose from wherever it is, also from its way into the hands.
        Owner.carry.arrive();
        // The pose of the sight counts if a sight is in use, the weapon allows it and the pose is
        // alive; otherwise aimPosition is taken.
        Transform? sight = (Owner.firing.OrNull()?.usingSight ?? false) && info.useSightPosition ? info.sightPosition.OrNull() : null;
        Owner.motion.startTo(state ? sight ?? info.aimPosition : Owner.poses.carried, info.aimMovementSpeed);
        Owner.idle.setLastTimeMoved();
        // A jump noted but not yet followed would otherwise replace the aiming motion.
        Owner.jump.forget();
        Owner.stance.reset();
        Owner.burden.setPlayerControllerMovementValues();
        if (state)
        {
            Owner.sway.resetSwayValue();
        }
    }

    /// <summary>One of a pair shows its own hand only.</summary>
    public void enableOrDisableFirstPersonArms(bool state)
    {
        // With state true, the right one of a pair gives false, true, false for the three objects
        // below; a weapon in both hands gives true, false, false.
        bool isOneOfPair = Owner.pair.isUsingDualWeapon();
        firstPersonArms.OrNull()?.SetActive(state && !isOneOfPair);
        info.rightHandDualWeaopnInfo.firstPersonHandMesh.OrNull()?.SetActive(state && isOneOfPair && Owner.pair.usingRightHandDualWeapon);
        info.leftHandDualWeaponInfo.firstPersonHandMesh.OrNull()?.SetActive(state && isOneOfPair && !Owner.pair.usingRightHandDualWeapon);
    }

    private IEnumerator<Wait> draw()
    {
        Owner.carry.setMoving(true);
        Owner.enableOrDisableWeaponMesh(true);
        enableOrDisableFirstPersonArms(true);
        Owner.firing.OrNull()?.changeHUDPosition(false);
        yield return Wait.For(Owner.motion.swing(Owner.poses.carried, info.drawWeaponMovementSpeed));

        Owner.carry.arrive();
    }

    private IEnumerator<Wait> keep()
    {
        Owner.carry.setMoving(true);
        yield return Wait.For(Owner.motion.swing(kept, info.drawWeaponMovementSpeed));

        // The kept pose is set again once the parent has changed. Mesh and arms are hidden after
        // the swing, so that they are seen until they have sunk.
        Owner.poses.hangOn(Owner.poses.handsParent);
        resetWeaponPositionInFirstPerson();
        Owner.enableOrDisableWeaponMesh(false);
        enableOrDisableFirstPersonArms(false);
        Owner.carry.arrive();
    }
}
