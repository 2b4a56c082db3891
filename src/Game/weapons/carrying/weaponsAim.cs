namespace Tarnwick.Game;

/// <summary>Aims what is in the hands.</summary>
public sealed class weaponsAim : ComponentPart<playerWeaponsManager>
{
    public bool canJumpWhileAimingThirdPerson = true;
    public bool canAimOnAirThirdPerson = true;

    /// <summary>Who leaves the ground stops aiming, if he may not aim there.</summary>
    public bool stopAimingOnAirThirdPerson;
    public bool runWhenAimingWeaponInThirdPerson;
    public bool stopRunIfPreviouslyNotRunning;
    public bool canGrabObjectsCarryingWeapons;

    private bool runningPreviouslyAiming;

    public bool aimingInThirdPerson { get; private set; }

    public bool aimingInFirstPerson { get; private set; }

    /// <summary>The aim button is held, or was pressed once.</summary>
    public bool aimModeInputPressed { get; private set; }

    /// <summary>An AI wants to aim once the hands are ready.</summary>
    public bool aimWhenItIsReady { get; private set; }

    public bool isAimingWeapons() => aimingInThirdPerson || aimingInFirstPerson;

    public void aimCurrentWeaponInput() => aimCurrentWeapon(!(Owner.isThirdPersonView ? aimingInThirdPerson : aimingInFirstPerson));

    public void aimCurrentWeapon(bool state)
    {
        if (!Owner.currentIKWeapon.IsAlive())
        {
            return;
        }

        if (Owner.isThirdPersonView)
        {
            aimOrDrawWeaponThirdPerson(state);
        }
        else
        {
            aimOrDrawWeaponFirstPerson(state);
        }

        Owner.clock.use();
    }

    public void aimCurrentWeaponWhenItIsReady(bool state) => aimWhenItIsReady = state;

    public void disableAimModeInputPressedState() => aimModeInputPressed = false;

    public void aimOrDrawWeaponThirdPerson(bool state)
    {
        bool becomesRegular = state && aimModeInputPressed && Owner.freeFire.isUnderWay;
        if ((state == aimingInThirdPerson && !becomesRegular) || (state && !(Owner.canUseWeapons() && isReady())))
        {
            return;
        }

        if (becomesRegular)
        {
            Owner.disableFreeFireModeState();
        }

        Owner.enableOrDisableWeaponCursor(state);
        if (aimingInThirdPerson != state)
        {
            runWhileAiming(state);
        }

        setAiming(state);
        aim(state);
        Owner.activateOrDeactivateAimMode(state);
        Owner.setAimAssistInThirdPersonState();
        if (!Owner.usingDualWeapon && Owner.currentIKWeapon is { useLowerRotationSpeedAimedThirdPerson: true } weapon)
        {
            Owner.aimedBody.slowDownLook(
                state, weapon.verticalRotationSpeedAimedInThirdPerson, weapon.horizontalRotationSpeedAimedInThirdPerson);
        }
    }

    public void aimOrDrawWeaponFirstPerson(bool state)
    {
        if (Owner.currentIKWeapon is not { } weapon || !Owner.carryingWeaponInFirstPerson
            || (state && (!Owner.canUseWeapons() || Owner.usingDualWeapon || !weapon.canAimInFirstPerson)))
        {
            return;
        }

        aimingInFirstPerson = state;
        if (state)
        {
            Owner.enableOrDisableGeneralWeaponCursor(true);
        }

        Owner.enableOrDisableWeaponCursor(state);
        weapon.aimOrDrawWeaponFirstPerson(state);
        if (Owner.currentWeaponSystem is { weaponSettings.disableHUDInFirstPersonAim: true } firing)
        {
            firing.enableHUD(!state);
        }

        Owner.changeCameraFov(state);
        if (weapon.useLowerRotationSpeedAimed)
        {
            Owner.aimedBody.slowDownLook(state, weapon.verticalRotationSpeedAimedInFirstPerson, weapon.horizontalRotationSpeedAimedInFirstPerson);
        }

        Owner.currentWeaponSystem.OrNull()?.setWeaponAimState(false, state);
        Owner.playerManager.OrNull()?.enableOrDisableAiminig(state);
        Owner.aimedBody.assistInFirstPerson(state);
    }

    /// <summary>Not while reloading, and in the air only where that is allowed. An aim that runs can always end.</summary>
    public bool playerCanAIm() =>
        !(Owner.currentWeaponSystem.OrNull()?.reloading ?? false)
        && (canAimOnAirThirdPerson || !Owner.isThirdPersonView || Owner.playerOnGround || aimingInThirdPerson);

    public void checkPlayerCanJumpWhenAimingState()
    {
        if (!canJumpWhileAimingThirdPerson)
        {
            Owner.playerManager.OrNull()?.setcanJumpActiveState(!aimingInThirdPerson);
        }
    }

    public void enableOrDisableGrabObjectsManager(bool state)
    {
        if (canGrabObjectsCarryingWeapons && Owner.grabObjectsManager.IsAlive())
        {
            Owner.grabObjectsManager.setAimingState(state);
            if (!state)
            {
                Owner.grabObjectsManager.dropObject();
            }
        }
    }

    internal void setPressed(bool state) => aimModeInputPressed = state;

    /// <summary>The weapon leaves the hands, or the view changes.</summary>
    internal void endInThirdPerson()
    {
        aimWhenItIsReady = false;
        if (aimingInThirdPerson)
        {
            runWhileAiming(false);
            setAiming(false);
            Owner.activateOrDeactivateAimMode(false);
            Owner.setAimAssistInThirdPersonState();
            Owner.playerCameraManager.OrNull()?.setOriginalRotationSpeed();
        }
    }

    internal void endInFirstPerson()
    {
        if (aimingInFirstPerson)
        {
            aimingInFirstPerson = false;
            Owner.playerManager.OrNull()?.enableOrDisableAiminig(false);
            Owner.currentWeaponSystem.OrNull()?.setWeaponAimState(false, false);
            Owner.changeCameraFov(false);
            Owner.playerCameraManager.OrNull()?.setOriginalRotationSpeed();
        }
    }

    internal void aimAsSoonAsPossible()
    {
        if (aimWhenItIsReady)
        {
            aimCurrentWeapon(true);
            aimWhenItIsReady = !isAimingWeapons();
        }
    }

    internal void stopInAir()
    {
        if (stopAimingOnAirThirdPerson && aimingInThirdPerson && !canAimOnAirThirdPerson && !Owner.playerOnGround)
        {
            aimCurrentWeapon(false);
        }
    }

    private bool isReady()
    {
        bool areHandsReady = Owner.usingDualWeapon
            ? Owner.pair.isComplete && Owner.currentRightIKWeapon!.isRightWeaponHandOnPositionToAim()
                && Owner.currentLeftIkWeapon!.isLeftWeaponHandOnPositionToAim()
            : Owner.currentIKWeapon!.isWeaponHandsOnPositionToAim();
        return Owner.carryingWeaponInThirdPerson && areHandsReady && Owner.bearer.standsUp();
    }

    private void setAiming(bool state)
    {
        aimingInThirdPerson = state;
        checkPlayerCanJumpWhenAimingState();
        enableOrDisableGrabObjectsManager(state);
    }

    private void aim(bool state)
    {
        if (Owner.usingDualWeapon)
        {
            aim(Owner.currentRightIKWeapon, state);
            aim(Owner.currentLeftIkWeapon, state);
        }
        else
        {
            aim(Owner.currentIKWeapon, state);
        }
    }

    private static void aim(IKWeaponSystem? weapon, bool state)
    {
        if (weapon.IsAlive())
        {
            weapon.aimOrDrawWeaponThirdPerson(state);
            weapon.getWeaponSystemManager()?.setWeaponAimState(state, false);
            weapon.getWeaponSystemManager()?.enableHUD(state);
        }
    }

    private void runWhileAiming(bool starts)
    {
        if (!runWhenAimingWeaponInThirdPerson || Owner.aimingWeaponFromShooting)
        {
            return;
        }

        if (starts)
        {
            runningPreviouslyAiming = Owner.running;
            if (!Owner.running)
            {
                Owner.powersManager.OrNull()?.checkIfCanRun();
            }
        }
        else if (stopRunIfPreviouslyNotRunning && !runningPreviouslyAiming)
        {
            Owner.powersManager.OrNull()?.stopRun();
        }
    }
}
