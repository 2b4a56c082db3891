namespace Tarnwick.Game;

/// <summary>Hands a pressed or released fire button on to the weapon, or to both of a pair.</summary>
public sealed class weaponsTrigger : ComponentPart<playerWeaponsManager>
{
    public bool shootingSingleWeapon { get; private set; }

    public bool shootingRightWeapon { get; private set; }

    public bool shootingLeftWeapon { get; private set; }

    internal bool isHeld => shootingSingleWeapon || shootingRightWeapon || shootingLeftWeapon;

    /// <param name="state">Pressed, or let go.</param>
    public void shootWeapon(bool state)
    {
        if (!(state && Owner.playerCurrentlyBusy) && Owner.currentIKWeapon is { } weapon && weapon.getWeaponSystemManager() is { } firing)
        {
            shootingSingleWeapon = shoot(weapon, firing, state);
            if (state && firing.weaponSettings.weaponUsesAmmo && Owner.storePickedWeaponsOnInventory)
            {
                Owner.playerInventoryManager.OrNull()?.updateWeaponSlotAmmo(firing.getWeaponNumberKey() - 1);
            }
        }
    }

    public void shootDualWeapon(bool state, bool rightWeapon, bool shootBothWeapons)
    {
        if (state && Owner.playerCurrentlyBusy)
        {
            return;
        }

        if ((rightWeapon || shootBothWeapons) && Owner.currentRightIKWeapon is { } right && Owner.currentRightWeaponSystem is { } rightFiring)
        {
            shootingRightWeapon = shoot(right, rightFiring, state);
        }

        if ((!rightWeapon || shootBothWeapons) && Owner.currentLeftIkWeapon is { } left && Owner.currentLeftWeaponSystem is { } leftFiring)
        {
            shootingLeftWeapon = shoot(left, leftFiring, state);
        }
    }

    public void setShootingState(bool state)
    {
        shootingSingleWeapon = state && !Owner.usingDualWeapon;
        shootingRightWeapon = shootingLeftWeapon = state && Owner.usingDualWeapon;
    }

    /// <summary>For players that lose control: nobody fires or aims on.</summary>
    public void resetWeaponFiringAndAimingIfPlayerDisabled()
    {
        if (Owner.weaponsModeActive)
        {
            Owner.disableFreeFireModeState();
            letGo();
        }
    }

    /// <summary>Whoever had the finger on it: the weapon leaves the hands or the hands are busy.</summary>
    internal void letGo()
    {
        letGo(shootingSingleWeapon, Owner.currentWeaponSystem);
        letGo(shootingRightWeapon, Owner.currentRightWeaponSystem);
        letGo(shootingLeftWeapon, Owner.currentLeftWeaponSystem);
        shootingSingleWeapon = shootingRightWeapon = shootingLeftWeapon = false;
    }

    private void letGo(bool isPressed, playerWeaponSystem? firing)
    {
        if (isPressed)
        {
            firing.OrNull()?.shootWeapon(Owner.isThirdPersonView, false);
        }
    }

    private bool shoot(IKWeaponSystem weapon, playerWeaponSystem firing, bool state)
    {
        if (!state)
        {
            firing.shootWeapon(Owner.isThirdPersonView, false);
            return false;
        }

        if (firing.shootingBurst)
        {
            return true;
        }

        if (weapon.isCursorHidden())
        {
            Owner.enableOrDisableGeneralWeaponCursor(true);
            weapon.setCursorHiddenState(false);
        }

        Owner.disablePlayerRunningState();
        bool fires = !firing.reloading && firing.weaponSettings.clipSize > 0;
        firing.shootWeapon(Owner.isThirdPersonView, true);
        Owner.clock.use();
        firing.checkWeaponAbilityHoldButton();
        return fires;
    }
}
