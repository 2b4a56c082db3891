/*
 * Ends the use of weapons without animation, for an ordinary putting away, a change of view or the
 * loss of a held weapon. putAway and leaveView share one path: lower ends firing and aiming,
 * keepAtOnce moves each weapon back, and freeHands resets hands, HUD, cursor and camera speed.
 * They differ in that putAway also tells each weapon that it is no longer drawn.
 */
namespace Tarnwick.Game;

/// <summary>Empties the hands at once, without a motion.</summary>
[ActsOnce]
public sealed class weaponsHolstering : ComponentPart<playerWeaponsManager>
{
    public void disableCurrentWeapon() => Owner.hands.empty();

    public void disableCurrentDualWeapon() => Owner.hands.empty();

    internal void putAway(heldWeapons weapons)
    {
        // Read before the loop, because tell clears the carry state that this answer depends on.
        bool wasFirstPerson = Owner.drawing.carryingWeaponInFirstPerson || !Owner.view.isThirdPersonView;
        Owner.cursor.lockCursorAgain();
        lower();
        foreach (IKWeaponSystem weapon in weapons)
        {
            Owner.drawing.tell(weapon, isDrawn: false, isSilent: true);
            keepAtOnce(weapon, wasFirstPerson);
        }

        freeHands();
    }

    /// <summary>The view changes: the weapon is away in the old one, and drawn all the same.</summary>
    internal void leaveView(bool wasFirstPerson)
    {
        // tell is left out on purpose of the carry state: it stays drawn, so the weapon can be
        // taken up again in the new view.
        lower();
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            keepAtOnce(weapon, wasFirstPerson);
        }

        freeHands();
    }

    internal static void keepAtOnce(IKWeaponSystem weapon, bool wasFirstPerson)
    {
        // A weapon neither carried nor in motion has nothing to undo. One still moving does count,
        // and its movement is stopped before it is placed.
        if (!weapon.carrying && !weapon.carryingWeapon && !weapon.moving)
        {
            return;
        }

        weapon.stopWeaponMovement();
        if (wasFirstPerson)
        {
            weapon.quickKeepWeaponFirstPerson();
            weapon.enableOrDisableFirstPersonArms(false);
        }
        else
        {
            weapon.quickKeepWeaponThirdPerson();
        }
    }

    /// <summary>What was in the hands is no more: they are free, and the next weapon is selected.</summary>
    internal void noticeLoss()
    {
        if (!Owner.hands.held.hasLost)
        {
            return;
        }

        Owner.hands.empty();
        Owner.aim.straightenUp();
        Owner.fieldOfView.resetPlayerRunningState();
        Owner.effects.setPlayerControllerMovementOriginalValues();
        freeHands();
        Owner.drawing.tellCharacter();
        // The lost selection is cleared before a new one is made from the weapons that remain.
        Owner.hands.choose(default);
        Owner.choice.setFirstWeaponWithLowerKeyNumber();
        Owner.rack.countAgain();
    }

    private void freeHands()
    {
        Owner.IKManager.OrNull()?.stopIKWeaponsActions();
        Owner.display.enableOrDisableWeaponsHUD(false);
        Owner.cursor.enableOrDisableWeaponCursor(false);
        Owner.playerCameraManager?.setOriginalRotationSpeed();
    }

    private void lower()
    {
        // Asked before endInThirdPerson below, which ends the very aiming that is tested here.
        if (Owner.aim.aimingInThirdPerson)
        {
            Owner.IKManager?.disableIKWeight();
        }

        Owner.trigger.letGo();
        Owner.aim.endInThirdPerson();
        Owner.aim.endInFirstPerson();
    }
}
