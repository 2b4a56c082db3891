namespace Tarnwick.Game;

/// <summary>In third person a weapon can be in the hands, and away, in the same moment.</summary>
public sealed class weaponsQuickDrawing : ComponentPart<playerWeaponsManager>
{
    /// <summary>Always, instead of by the motion of hands.</summary>
    public bool useQuickDrawWeapon;

    public void quickDrawWeaponThirdPersonAction()
    {
        if (Owner.currentIKWeapon is not { } weapon || !weapon.isWeaponEnabled() || !Owner.bearer.standsUp())
        {
            return;
        }

        Owner.holstering.emptyHandsFor(weapon);
        Owner.playerCameraManager.OrNull()?.setOriginalRotationSpeed();
        Owner.drawing.setDrawn(true, false);
        Owner.drawing.showOnHud();
        Owner.enableOrDisableWeaponsHUD(true);
        if (Owner.usingDualWeapon)
        {
            Owner.IKManager.OrNull()?.setUsingDualWeaponState(true);
        }

        weapon.quickDrawWeaponThirdPersonAction();
        setCarried(true);
        Owner.IKManager.OrNull()?.quickDrawWeaponState(weapon.thirdPersonWeaponInfo);
        Owner.enableOrDisableWeaponCursor(false);
        if (!Owner.usingDualWeapon)
        {
            weapon.checkHandsPosition();
        }

        Owner.clock.useForDrawing();
    }

    public void quickKeepWeaponThirdPersonAction()
    {
        if (Owner.currentIKWeapon is not { } weapon)
        {
            return;
        }

        Owner.drawing.setDrawn(false, false);
        Owner.enableOrDisableWeaponsHUD(false);
        Owner.currentWeaponSystem.OrNull()?.enableHUD(false);
        Owner.IKManager.OrNull()?.setIKWeaponState(false, weapon.thirdPersonWeaponInfo, false);
        weapon.quickKeepWeaponThirdPersonAction();
        Owner.IKManager.OrNull()?.stopIKWeaponsActions();
        setCarried(false);
        Owner.enableOrDisableWeaponCursor(false);
        Owner.playerCameraManager.OrNull()?.setOriginalRotationSpeed();
        Owner.aim.endInThirdPerson();
        Owner.currentWeaponSystem.OrNull()?.setWeaponAimState(false, false);
        Owner.setAimAssistInThirdPersonState();
    }

    /// <summary>Keeps the old weapon and draws the chosen one within this call.</summary>
    public void quicChangeWeaponThirdPersonAction()
    {
        Owner.drawOrKeepWeapon(false);
        Owner.weaponChanged();
        Owner.drawOrKeepWeapon(true);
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
        if (Owner.currentWeaponSystem.IsAlive())
        {
            Owner.currentWeaponSystem.pauseDrawKeepWeaponSounds = true;
            Owner.currentWeaponSystem.setWeaponCarryState(state, false);
        }
    }
}
