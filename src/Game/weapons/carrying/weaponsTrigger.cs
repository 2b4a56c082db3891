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
        if (!(state && Owner.bearer.playerCurrentlyBusy) && Owner.selection.currentIKWeapon is { } weapon && weapon.getWeaponSystemManager() is { } firing)
        {
            shootingSingleWeapon = shoot(weapon, firing, state);
        }
    }

    public void shootDualWeapon(bool state, bool rightWeapon, bool shootBothWeapons)
    {
        if (state && Owner.bearer.playerCurrentlyBusy)
        {
            return;
        }

        if ((rightWeapon || shootBothWeapons) && Owner.pair.currentRightIKWeapon is { } right && Owner.pair.currentRightWeaponSystem is { } rightFiring)
        {
            shootingRightWeapon = shoot(right, rightFiring, state);
        }

        if ((!rightWeapon || shootBothWeapons) && Owner.pair.currentLeftIkWeapon is { } left && Owner.pair.currentLeftWeaponSystem is { } leftFiring)
        {
            shootingLeftWeapon = shoot(left, leftFiring, state);
        }
    }

    public void setShootingState(bool state)
    {
        shootingSingleWeapon = state && !Owner.pair.usingDualWeapon;
        shootingRightWeapon = shootingLeftWeapon = state && Owner.pair.usingDualWeapon;
    }

    /// <summary>For players that lose control: nobody fires or aims on.</summary>
    public void resetWeaponFiringAndAimingIfPlayerDisabled()
    {
        if (Owner.mode.weaponsModeActive)
        {
            Owner.freeFire.disableFreeFireModeState();
            letGo();
        }
    }

    /// <summary>Whoever had the finger on it: the weapon leaves the hands or the hands are busy.</summary>
    internal void letGo()
    {
        letGo(shootingSingleWeapon, Owner.selection.currentWeaponSystem);
        letGo(shootingRightWeapon, Owner.pair.currentRightWeaponSystem);
        letGo(shootingLeftWeapon, Owner.pair.currentLeftWeaponSystem);
        shootingSingleWeapon = shootingRightWeapon = shootingLeftWeapon = false;
    }

    private void letGo(bool isPressed, playerWeaponSystem? firing)
    {
        if (isPressed)
        {
            firing.OrNull()?.shootWeapon(Owner.view.isThirdPersonView, false);
        }
    }

    private bool shoot(IKWeaponSystem weapon, playerWeaponSystem firing, bool state)
    {
        if (!state)
        {
            firing.shootWeapon(Owner.view.isThirdPersonView, false);
            return false;
        }

        if (firing.shootingBurst)
        {
            return true;
        }

        if (weapon.cursorHidden)
        {
            Owner.cursor.enableOrDisableGeneralWeaponCursor(true);
            weapon.setCursorHiddenState(false);
        }

        Owner.fieldOfView.disablePlayerRunningState();
        bool fires = !firing.reloading && firing.weaponSettings.clipSize > 0;
        firing.shootWeapon(Owner.view.isThirdPersonView, true);
        Owner.clock.use();
        firing.checkWeaponAbilityHoldButton();
        return fires;
    }
}
