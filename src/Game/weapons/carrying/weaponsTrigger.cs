namespace Tarnwick.Game;

/// <summary>Hands a pressed or released fire button on to the weapon, or to both of a pair. Whether it is pressed, the weapon knows.</summary>
[ActsOnce]
public sealed class weaponsTrigger : ComponentPart<playerWeaponsManager>
{
    /// <summary>What is mounted on a weapon fires.</summary>
    private bool isMountedFiring;

    [BeginsAnew("whoever fires lets go")]
    public bool shootingSingleWeapon => !Owner.pair.usingDualWeapon && isFiring(Owner.selection.currentIKWeapon);

    public bool shootingRightWeapon => Owner.pair.usingDualWeapon && isFiring(Owner.pair.currentRightIKWeapon);

    public bool shootingLeftWeapon => Owner.pair.usingDualWeapon && isFiring(Owner.pair.currentLeftIkWeapon);

    internal bool isHeld => shootingSingleWeapon || shootingRightWeapon || shootingLeftWeapon;

    /// <param name="state">Pressed, or let go.</param>
    public void shootWeapon(bool state) => shoot(Owner.selection.currentIKWeapon, state);

    public void shootDualWeapon(bool state, bool rightWeapon, bool shootBothWeapons)
    {
        if (rightWeapon || shootBothWeapons)
        {
            shoot(Owner.pair.currentRightIKWeapon, state);
        }

        if (!rightWeapon || shootBothWeapons)
        {
            shoot(Owner.pair.currentLeftIkWeapon, state);
        }
    }

    public void setShootingState(bool state) => isMountedFiring = state;

    /// <summary>For players that lose control: nobody fires or aims on.</summary>
    public void resetWeaponFiringAndAimingIfPlayerDisabled()
    {
        if (Owner.mode.weaponsModeActive)
        {
            letGo();
            if (Owner.aim.isAimingWeapons())
            {
                Owner.freeFire.disableFreeFireModeAfterStopFiring();
            }

            Owner.freeFire.disableFreeFireModeState();
        }
    }

    internal bool isFiring(IKWeaponSystem? weapon) => isMountedFiring
        || (weapon.OrNull()?.getWeaponSystemManager() is { reloading: false, actions.isPressed: true } firing && !firing.magazine.isEmpty);

    /// <summary>Whoever had the finger on it: the weapon leaves the hands or the hands are busy.</summary>
    internal void letGo()
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.getWeaponSystemManager()?.shot.interrupt();
        }
    }

    private void shoot(IKWeaponSystem? weapon, bool state)
    {
        if (weapon.OrNull()?.getWeaponSystemManager() is not { } firing || (state && (Owner.bearer.playerCurrentlyBusy || firing.shootingBurst)))
        {
            return;
        }

        if (!state)
        {
            firing.shootWeapon(Owner.view.isThirdPersonView, false);
            return;
        }

        if (weapon!.isCursorHidden())
        {
            Owner.cursor.enableOrDisableGeneralWeaponCursor(true);
            weapon.setCursorHiddenState(false);
        }

        Owner.fieldOfView.disablePlayerRunningState();
        firing.shootWeapon(Owner.view.isThirdPersonView, true);
        Owner.clock.use();
        firing.checkWeaponAbilityHoldButton();
    }
}
