/*
 * Passes presses on to the mounted gun and keeps its carry and aim states equal to those of the
 * carrying weapon. An input method first copies these states through canShoot, then checks that
 * the player may fire, and only then calls shootWeapon. isHeld remembers a press, so that
 * checkCarryAndAimStates can end the shooting when the conditions for it go away.
 */
namespace Tarnwick.Game;

/// <summary>The trigger of a mounted weapon. It works while the hands aim, and follows what they do.</summary>
[ActsOnce]
public sealed class secondTrigger : ComponentPart<weaponSystem>
{
    private bool isHeld;

    /// <summary>For automatic ones, in each frame while it is held.</summary>
    public void inputShootWeaponOnPress() => press(isAutomatic: true);

    public void inputShootWeaponOnPressDown() => press(isAutomatic: false);

    public void inputShootWeaponOnPressUp()
    {
        if (canShoot())
        {
            shootWeapon(false);
        }
    }

    /// <param name="state">Pressed, or let go.</param>
    public void shootWeapon(bool state)
    {
        // A busy player stops a release here as well as a press, and isHeld stays as it was.
        if (Owner.gun is not { } gun || Owner.weaponsManager is not { } manager || !manager.IsAlive() || manager.playerIsBusy())
        {
            return;
        }

        isHeld = state;
        if (!state)
        {
            manager.setShootingState(false);
            gun.shootWeapon(!manager.isFirstPersonActive(), false);
        }
        else if (!gun.shootingBurst)
        {
            if (Owner.IKWeaponManager?.cursorHidden ?? false)
            {
                manager.enableOrDisableGeneralWeaponCursor(true);
                Owner.IKWeaponManager!.setCursorHiddenState(false);
            }

            manager.disablePlayerRunningState();
            // With an empty clip or during a reload the player doesn't count as shooting, yet the
            // gun still gets the press below.
            manager.setShootingState(!gun.reloading && Owner.weaponSettings.clipSize > 0);
            gun.shootWeapon(!manager.isFirstPersonActive(), true);
            manager.setLastTimeFired();
        }
    }

    /// <summary>One attempt to fire, whatever the hands do.</summary>
    public void shootWeapon(bool isThirdPersonView, bool shootAtKeyDown) =>
        Owner.gun.OrNull()?.shootWeapon(isThirdPersonView, shootAtKeyDown);

    public void setWeaponCarryState(bool thirdPersonCarry, bool firstPersonCarry) =>
        Owner.gun.OrNull()?.setWeaponCarryState(thirdPersonCarry, firstPersonCarry);

    public void setWeaponAimState(bool thirdPersonAim, bool firstPersonAim) =>
        Owner.gun.OrNull()?.setWeaponAimState(thirdPersonAim, firstPersonAim);

    /// <summary>The mounted weapon is drawn and aimed, and put away, with the weapon that carries it.</summary>
    public void checkCarryAndAimStates()
    {
        if (Owner.gun is not { } gun || Owner.IKWeaponManager?.getWeaponSystemManager() is not { } carrier)
        {
            return;
        }

        if (gun.carryingWeaponInThirdPerson != carrier.carryingWeaponInThirdPerson
            || gun.carryingWeaponInFirstPerson != carrier.carryingWeaponInFirstPerson)
        {
            // Before the gun is told that it is put away, a held trigger is ended.
            if (!carrier.carryingWeapon())
            {
                letGo();
            }

            gun.setWeaponCarryState(carrier.carryingWeaponInThirdPerson, carrier.carryingWeaponInFirstPerson);
        }

        if (gun.aimingInThirdPerson != carrier.aimingInThirdPerson || gun.aimingInFirstPerson != carrier.aimingInFirstPerson)
        {
            gun.setWeaponAimState(carrier.aimingInThirdPerson, carrier.aimingInFirstPerson);
        }

        // inputShootWeaponOnPressUp does nothing once the weapon isn't ready, so the hold has to
        // end here, for instance when the cursor is unlocked or the aim is dropped.
        if (isHeld && !isReady(gun))
        {
            // Nobody hears when the finger lifts.
            letGo();
        }
    }

    /// <summary>The attachment is taken off or put away.</summary>
    internal void letGo()
    {
        // Without a hold the manager's shooting state is left alone. Unlike shootWeapon(false),
        // this also works while the player is busy.
        if (isHeld)
        {
            isHeld = false;
            Owner.gun.OrNull()?.shot.interrupt();
            Owner.weaponsManager?.setShootingState(false);
        }
    }

    private void press(bool isAutomatic)
    {
        // Each gun answers one of the two inputs: automatic without burst fires while held, all
        // others, automatic bursts included, on the press down.
        if (canShoot() && isAutomatic == Owner.weaponSettings is { automatic: true, useBurst: false })
        {
            shootWeapon(true);
        }
    }

    private bool canShoot()
    {
        // Copied first, since isReady reads the gun's own states, which may be those of an earlier
        // frame.
        checkCarryAndAimStates();
        return Owner.gun is { } gun && isReady(gun);
    }

    private bool isReady(playerWeaponSystem gun) => Owner.weaponsManager is { cursorLocked: true } manager && manager.canUseWeaponsInput()
        && (gun.aimingInThirdPerson || gun.carryingWeaponInFirstPerson);
}
