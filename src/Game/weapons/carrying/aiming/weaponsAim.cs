/*
 * Raises and lowers the held weapons and brings the body, cursor, camera and limits along, by one
 * way for third person and another for first. Whether somebody aims isn't stored here but read
 * from the weapons, so steps that ask for it must follow the change to the weapons. Requests come
 * through aimCurrentWeapon, which picks the way by the current view, or wait in aimWhenItIsReady
 * until aimAsSoonAsPossible can grant them. The two end methods drop such a wish and lower
 * whatever is still aimed.
 */
namespace Tarnwick.Game;

/// <summary>Aims what is in the hands.</summary>
[ActsOnce]
public sealed class weaponsAim : ComponentPart<playerWeaponsManager>
{
    /// <summary>
    /// One aiming weapon is enough. A held weapon without a weapon system counts as not aiming.
    /// </summary>
    public bool aimingInThirdPerson =>
        Owner.hands.held.any(static weapon => weapon.getWeaponSystemManager() is { aimingInThirdPerson: true });

    public bool aimingInFirstPerson =>
        Owner.hands.held.any(static weapon => weapon.getWeaponSystemManager() is { aimingInFirstPerson: true });

    /// <summary>The aim button is held, or was pressed once.</summary>
    public bool aimModeInputPressed { get; private set; }

    /// <summary>The character wants to aim, and will once the hands are ready.</summary>
    public bool aimWhenItIsReady { get; private set; }

    /// <summary>All hands have their weapon by the grip.</summary>
    internal bool areHandsReady => Owner.hands.held is { right: { } right, left: { } left }
        ? right.isRightWeaponHandOnPositionToAim() && left.isLeftWeaponHandOnPositionToAim()
        : Owner.hands.held.leading.OrNull()?.isWeaponHandsOnPositionToAim() ?? false;

    public bool isAimingWeapons() => aimingInThirdPerson || aimingInFirstPerson;

    /// <summary>
    /// Toggles by the state of the current view only.
    /// </summary>
    public void aimCurrentWeaponInput() => aimCurrentWeapon(!(Owner.view.isThirdPersonView ? aimingInThirdPerson : aimingInFirstPerson));

    public void aimCurrentWeapon(bool state)
    {
        if (!(Owner.hands.held.leading != null))
        {
            return;
        }

        if (Owner.view.isThirdPersonView)
        {
            aimOrDrawWeaponThirdPerson(state);
        }
        else
        {
            aimOrDrawWeaponFirstPerson(state);
        }

        // Reached even if the aim was refused; only empty hands skip it.
        Owner.clock.use();
    }

    /// <summary>
    /// Only notes the wish; false withdraws it.
    /// </summary>
    public void aimCurrentWeaponWhenItIsReady(bool state) => aimWhenItIsReady = state;

    public void disableAimModeInputPressedState() => aimModeInputPressed = false;

    public void aimOrDrawWeaponThirdPerson(bool state)
    {
        // Free fire is under way and the aim button is down: the aim turns into a regular one.
        // This is settled before free fire is ended below, as that could change the answer.
        bool becomesRegular = state && aimModeInputPressed && Owner.freeFire.isUnderWay;
        // Asking for the state that already holds does nothing, except for that change from free
        // fire. Raising needs usable weapons and ready hands; lowering is never refused for these.
        if ((state == aimingInThirdPerson && !becomesRegular) || (state && !(Owner.drawing.canUseWeapons() && isReady())))
        {
            return;
        }

        if (becomesRegular)
        {
            Owner.freeFire.disableFreeFireModeState();
        }

        if (aimingInThirdPerson != state || becomesRegular)
        {
            Owner.aimLimits.run(state);
        }

        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            // Coming from free fire, the weapons keep their pose and only their HUD is told.
            if (!becomesRegular)
            {
                weapon.getWeaponSystemManager()?.setWeaponAimState(state, false);
                weapon.aimOrDrawWeaponThirdPerson(state);
            }

            weapon.getWeaponSystemManager()?.enableHUD(state);
        }

        // Passes on aimingInThirdPerson, so it has to wait until the weapons have changed.
        tellLimits();
        Owner.cursor.enableOrDisableWeaponCursor(state);
        Owner.aimedBody.activateOrDeactivateAimMode(state);
        Owner.aimedBody.setAimAssistInThirdPersonState();
        // The slower look is a setting of a single weapon; with two in the hands it is left out.
        if (!Owner.pairing.usingDualWeapon && Owner.hands.held.leading is { useLowerRotationSpeedAimedThirdPerson: true } single)
        {
            Owner.aimedBody.slowDownLook(
                state, single.verticalRotationSpeedAimedInThirdPerson, single.horizontalRotationSpeedAimedInThirdPerson);
        }
    }

    public void aimOrDrawWeaponFirstPerson(bool state)
    {
        // Lowering needs just a leading weapon carried in first person. Raising also needs usable
        // weapons, no pair, and a weapon that can aim in this view.
        if (Owner.hands.held.leading is not { } weapon || !Owner.drawing.carryingWeaponInFirstPerson
            || (state && (!Owner.drawing.canUseWeapons() || Owner.pairing.usingDualWeapon || !weapon.canAimInFirstPerson)))
        {
            return;
        }

        // The weapon system may refuse, so the state is read back before cursor, view or camera
        // follow.
        Owner.hands.currentWeaponSystem.OrNull()?.setWeaponAimState(false, state);
        if (state != aimingInFirstPerson)
        {
            // An empty magazine comes first.
            return;
        }

        if (state)
        {
            Owner.cursor.enableOrDisableGeneralWeaponCursor(true);
        }

        Owner.cursor.enableOrDisableWeaponCursor(state);
        weapon.aimOrDrawWeaponFirstPerson(state);
        if (Owner.hands.currentWeaponSystem is { weaponSettings.disableHUDInFirstPersonAim: true } firing)
        {
            // The other way round: hidden while aiming, shown again after.
            firing.enableHUD(!state);
        }

        Owner.fieldOfView.changeCameraFov(state);
        if (weapon.useLowerRotationSpeedAimed)
        {
            Owner.aimedBody.slowDownLook(
                state, weapon.verticalRotationSpeedAimedInFirstPerson, weapon.horizontalRotationSpeedAimedInFirstPerson);
        }

        Owner.playerManager.OrNull()?.enableOrDisableAiminig(state);
        Owner.assist.helpInFirstPerson(Owner.playerCameraManager, state && !Owner.hands.holdTool);
    }

    internal void setPressed(bool state) => aimModeInputPressed = state;

    /// <summary>The weapon leaves the hands, or the view changes.</summary>
    internal void endInThirdPerson()
    {
        // Dropped even if nobody aims, or a waiting wish would raise the next weapon later.
        aimWhenItIsReady = false;
        if (aimingInThirdPerson)
        {
            // Weapons first: straightenUp tells the limits what aimingInThirdPerson says at that
            // moment.
            lower();
            straightenUp();
        }
    }

    /// <summary>The body aims no longer, whatever has become of the weapon.</summary>
    internal void straightenUp()
    {
        // Takes back for the body what aimOrDrawWeaponThirdPerson set up, without touching the aim
        // state of the weapons itself.
        Owner.aimLimits.run(false);
        tellLimits();
        Owner.aimedBody.activateOrDeactivateAimMode(false);
        Owner.aimedBody.setAimAssistInThirdPersonState();
        Owner.freeFire.disableFreeFireModeState();
        Owner.playerCameraManager?.setOriginalRotationSpeed();
    }

    /// <summary>
    /// Free fire and the aim limits are left alone, since they belong to the third person way.
    /// </summary>
    internal void endInFirstPerson()
    {
        aimWhenItIsReady = false;
        if (aimingInFirstPerson)
        {
            lower();
            Owner.playerManager.OrNull()?.enableOrDisableAiminig(false);
            Owner.fieldOfView.changeCameraFov(false);
            Owner.playerCameraManager?.setOriginalRotationSpeed();
        }
    }

    internal void aimAsSoonAsPossible()
    {
        // The limits on the player don't hold for a character led by AI.
        if (aimWhenItIsReady && (Owner.usedByAI || Owner.aimLimits.playerCanAIm()))
        {
            aimCurrentWeapon(true);
            // A refused attempt leaves the wish standing, so the next call tries again; it ends
            // once a weapon really aims.
            aimWhenItIsReady = !isAimingWeapons();
        }
    }

    /// <summary>
    /// Asked only before raising in third person.
    /// </summary>
    private bool isReady() => Owner.drawing.carryingWeaponInThirdPerson && areHandsReady && Owner.bearer.standsUp();

    private void tellLimits()
    {
        Owner.aimLimits.checkPlayerCanJumpWhenAimingState();
        Owner.aimLimits.enableOrDisableGrabObjectsManager(aimingInThirdPerson);
    }

    /// <summary>
    /// Clears both kinds of aim on each held weapon, so both end methods can share it.
    /// </summary>
    private void lower()
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.getWeaponSystemManager()?.setWeaponAimState(false, false);
        }
    }
}
