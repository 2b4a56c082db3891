/*
 * Draws or puts away the selected weapon in third person within one call, by setting its carry
 * state, the hands' IK, the HUD and the cursor directly. drawOrKeep picks the direction, and both
 * directions tell the weapon's firing part through setCarried. Each reads the selection at the
 * moment it runs, so a change of weapons has to put the old one away before the next is selected.
 */
namespace Tarnwick.Game;

/// <summary>In third person a weapon can be in the hands, and away, in the same moment.</summary>
[ActsOnce]
public sealed class weaponsQuickDrawing : ComponentPart<playerWeaponsManager>
{
    /// <summary>Always, instead of by the motion of hands.</summary>
    public bool useQuickDrawWeapon;

    public void quickDrawWeaponThirdPersonAction()
    {
        if (Owner.selection.currentIKWeapon is not { } weapon || !weapon.weaponEnabled || !Owner.bearer.standsUp())
        {
            return;
        }

        // Anything else that is out goes away first, before this weapon counts as carried. The
        // mate in a pair in use is spared, so drawing one half doesn't empty the other hand.
        Owner.holstering.emptyHandsFor(weapon);
        Owner.playerCameraManager.OrNull()?.setOriginalRotationSpeed();
        setCarried(true);
        Owner.drawing.showOnHud();
        Owner.display.enableOrDisableWeaponsHUD(true);
        if (Owner.pair.usingDualWeapon)
        {
            Owner.IKManager?.setUsingDualWeaponState(true);
        }

        weapon.quickDrawWeaponThirdPersonAction();
        Owner.IKManager.OrNull()?.quickDrawWeaponState(weapon.thirdPersonWeaponInfo);
        Owner.cursor.enableOrDisableWeaponCursor(false);
        if (!Owner.pair.usingDualWeapon)
        {
            weapon.checkHandsPosition();
        }

        Owner.clock.useForDrawing();
    }

    public void quickKeepWeaponThirdPersonAction()
    {
        // Unlike drawing, this doesn't ask whether the weapon is enabled, so one that has just
        // been disabled can still leave the hands.
        if (Owner.selection.currentIKWeapon is not { } weapon)
        {
            return;
        }

        Owner.aim.endInThirdPerson();
        setCarried(false);
        Owner.display.enableOrDisableWeaponsHUD(false);
        Owner.selection.currentWeaponSystem.OrNull()?.enableHUD(false);
        Owner.IKManager?.setIKWeaponState(false, weapon.thirdPersonWeaponInfo, false);
        weapon.quickKeepWeaponThirdPersonAction();
        Owner.IKManager.OrNull()?.stopIKWeaponsActions();
        Owner.cursor.enableOrDisableWeaponCursor(false);
        Owner.playerCameraManager.OrNull()?.setOriginalRotationSpeed();
        Owner.aimedBody.setAimAssistInThirdPersonState();
    }

    /// <summary>Keeps the old weapon and draws the chosen one within this call.</summary>
    public void quicChangeWeaponThirdPersonAction()
    {
        // The old weapon has to go while it is still the selected one; after weaponChanged the
        // same call with true means the chosen one.
        Owner.drawing.drawOrKeepWeapon(false);
        Owner.selection.weaponChanged();
        Owner.drawing.drawOrKeepWeapon(true);
        Owner.change.forget();
    }

    internal void drawOrKeep(bool state)
    {
        if (state)
        {
            quickDrawWeaponThirdPersonAction();
        }
        else
        {
            quickKeepWeaponThirdPersonAction();
        }
    }

    private void setCarried(bool state)
    {
        if (Owner.selection.currentWeaponSystem.IsAlive())
        {
            Owner.selection.currentWeaponSystem.pauseDrawKeepWeaponSounds = true;
            Owner.selection.currentWeaponSystem.setWeaponCarryState(state, false);
        }
    }
}
