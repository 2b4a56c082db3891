/*
 * Raises and lowers the aim, with one flag for third person and one for first. Requests come in
 * through aimCurrentWeapon, which picks the method for the present view. That method checks
 * whether the weapon can be used, stores the flag, then passes the new state to weapon, cursor,
 * camera and look speed. A request that comes too early can be kept in aimWhenItIsReady, and
 * aimAsSoonAsPossible repeats it until one of the flags is set. The two end methods drop the aim
 * without the checks and without telling the weapon to lower itself.
 */
namespace Tarnwick.Game;

/// <summary>Aims what is in the hands.</summary>
public sealed class weaponsAim : ComponentPart<playerWeaponsManager>
{
    public bool aimingInThirdPerson { get; private set; }

    public bool aimingInFirstPerson { get; private set; }

    /// <summary>The aim button is held, or was pressed once.</summary>
    public bool aimModeInputPressed { get; private set; }

    /// <summary>The character wants to aim, and will once the hands are ready.</summary>
    public bool aimWhenItIsReady { get; private set; }

    public bool isAimingWeapons() => aimingInThirdPerson || aimingInFirstPerson;

    /// <summary>
    /// Toggles by the flag of the present view alone, so an aim left over in the other view doesn't
    /// turn the request round.
    /// </summary>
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

        // Reached even if the view's method refused the request; only a missing weapon skips it.
        Owner.clock.use();
    }

    public void aimCurrentWeaponWhenItIsReady(bool state) => aimWhenItIsReady = state;

    public void disableAimModeInputPressedState() => aimModeInputPressed = false;

    public void aimOrDrawWeaponThirdPerson(bool state)
    {
        // Free fire can already have the weapon up. If the aim button is pressed then, the call
        // must go through although the flag is true already, to turn that into a regular aim.
        bool becomesRegular = state && aimModeInputPressed && Owner.freeFire.isUnderWay;
        // Raising needs a usable weapon and ready hands, while lowering is never refused for that
        // reason. canUseWeapons comes first because isReady relies on the weapons being there.
        if ((state == aimingInThirdPerson && !becomesRegular) || (state && !(Owner.canUseWeapons() && isReady())))
        {
            return;
        }

        if (becomesRegular)
        {
            Owner.disableFreeFireModeState();
        }

        Owner.enableOrDisableWeaponCursor(state);
        // Skipped when free fire turns into a regular aim: the flag was true before, so the limits
        // are already running.
        if (aimingInThirdPerson != state)
        {
            Owner.aimLimits.run(state);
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
        // Lowering needs only a weapon carried in first person. The other conditions block raising
        // alone, so an aim can still end after the weapon stops being usable. Pairs can't be
        // raised here.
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
            // Inverted: the HUD goes away while aiming and returns afterwards.
            firing.enableHUD(!state);
        }

        Owner.changeCameraFov(state);
        if (weapon.useLowerRotationSpeedAimed)
        {
            Owner.aimedBody.slowDownLook(state, weapon.verticalRotationSpeedAimedInFirstPerson, weapon.horizontalRotationSpeedAimedInFirstPerson);
        }

        Owner.currentWeaponSystem.OrNull()?.setWeaponAimState(false, state);
        Owner.playerManager.OrNull()?.enableOrDisableAiminig(state);
        Owner.assist.helpInFirstPerson(Owner.playerCameraManager, state);
    }

    internal void setPressed(bool state) => aimModeInputPressed = state;

    /// <summary>The weapon leaves the hands, or the view changes.</summary>
    internal void endInThirdPerson()
    {
        // Cleared even if nothing is aimed, or a waiting request would raise the next weapon.
        aimWhenItIsReady = false;
        if (aimingInThirdPerson)
        {
            Owner.aimLimits.run(false);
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
            // The attempt may be refused, for example while the hands are still moving. The wish
            // then stays true and the next call tries again.
            aimWhenItIsReady = !isAimingWeapons();
        }
    }

    private bool isReady()
    {
        // A pair is ready only when it is complete and both hands are in position; completeness is
        // tested first because the halves are read without a null check.
        bool areHandsReady = Owner.usingDualWeapon
            ? Owner.pair.isComplete && Owner.currentRightIKWeapon!.isRightWeaponHandOnPositionToAim()
                && Owner.currentLeftIkWeapon!.isLeftWeaponHandOnPositionToAim()
            : Owner.currentIKWeapon!.isWeaponHandsOnPositionToAim();
        return Owner.carryingWeaponInThirdPerson && Owner.isPlayerCarringWeapon() && areHandsReady && Owner.bearer.standsUp();
    }

    private void setAiming(bool state)
    {
        // Stored before the jump check, which gets no argument and so can't be told the new state.
        aimingInThirdPerson = state;
        Owner.checkPlayerCanJumpWhenAimingState();
        Owner.enableOrDisableGrabObjectsManager(state);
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
            // The first argument stands for third person, the second for first person; the
            // first-person method passes them the other way round.
            weapon.getWeaponSystemManager()?.setWeaponAimState(state, false);
            weapon.getWeaponSystemManager()?.enableHUD(state);
        }
    }
}
