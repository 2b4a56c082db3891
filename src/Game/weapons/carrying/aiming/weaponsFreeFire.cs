namespace Tarnwick.Game;

/// <summary>Fire without aiming: the character aims by itself, and lowers the weapon a while after the last shot.</summary>
[ActsOnce]
public sealed class weaponsFreeFire : ComponentPart<playerWeaponsManager>
{
    public bool canFireWeaponsWithoutAiming;

    /// <summary>The camera looks over the shoulder then too.</summary>
    public bool useAimCameraOnFreeFireMode;

    /// <summary>Seconds after the last shot.</summary>
    public float timeToStopAimAfterStopFiring = 0.85f;

    /// <summary>The fire button started the aim.</summary>
    public bool aimingWeaponFromShooting { get; private set; }

    public bool usingFreeFireMode { get; private set; }

    /// <summary>The last shot is fired; the aim ends soon.</summary>
    public bool checkToKeepWeaponAfterAimingWeaponFromShooting { get; private set; }

    /// <summary>The same in views from the side.</summary>
    public bool checkToKeepWeaponAfterAimingWeaponFromShooting2_5d { get; private set; }

    /// <summary>The fire button holds the weapon up, or did until now.</summary>
    internal bool isUnderWay => isEnding || usingFreeFireMode;

    private bool isEnding => checkToKeepWeaponAfterAimingWeaponFromShooting || checkToKeepWeaponAfterAimingWeaponFromShooting2_5d;

    private bool isIn3dWorld => Owner.playerManager?.isPlayerMovingOn3dWorld() ?? true;

    public bool isCheckToKeepWeaponAfterAimingWeaponFromShooting() => checkToKeepWeaponAfterAimingWeaponFromShooting;

    public void enableFreeFireModeState()
    {
        setWaiting(false);
        setFiring(true);
    }

    public void disableFreeFireModeState()
    {
        if (!isUnderWay && !aimingWeaponFromShooting)
        {
            return;
        }

        setWaiting(false);
        setFiring(false);
        aimingWeaponFromShooting = false;
        checkToKeepWeaponAfterAimingWeaponFromShooting2_5d = false;
        Owner.headTrackManager?.setOriginalCameraBodyWeightValue();
        Owner.aimedBody.turnUpperBody(false);
    }

    public void checkForDisableFreeFireModeAfterStopFiring()
    {
        if (isUnderWay)
        {
            Owner.playerCameraManager?.targets.helpOn();
        }

        if (isEnding && (Owner.trigger.isHeld
            || Owner.hands.held.any(static weapon => weapon.getWeaponSystemManager() is { shootingBurst: true })))
        {
            // Not every weapon fires as long as the finger is down: some charge, others go on.
            Owner.clock.use();
        }
        else if (isEnding && Owner.drawing.carryingWeaponInThirdPerson && Owner.aim.aimingInThirdPerson
            && Time.Now > Owner.clock.lastTimeFired + timeToStopAimAfterStopFiring)
        {
            disableFreeFireModeAfterStopFiring();
        }
    }

    public void disableFreeFireModeAfterStopFiring()
    {
        Owner.headTrackManager?.setOriginalCameraBodyWeightValue();
        setWaiting(false);
        checkToKeepWeaponAfterAimingWeaponFromShooting2_5d = false;
        Owner.aim.setPressed(false);
        Owner.aim.aimCurrentWeapon(false);
    }

    /// <summary>Fire is pressed or held on a weapon that is drawn but not aimed.</summary>
    internal void begin()
    {
        if (!canFireWeaponsWithoutAiming || !Owner.drawing.carryingWeaponInThirdPerson || Owner.aim.aimingInThirdPerson)
        {
            return;
        }

        if (!isIn3dWorld)
        {
            checkToKeepWeaponAfterAimingWeaponFromShooting2_5d = true;
            Owner.aim.aimCurrentWeapon(true);
        }
        else if (!Owner.drawing.useQuickDrawWeapon || !Owner.clock.justDrawn)
        {
            enableFreeFireModeState();
            Owner.aim.setPressed(false);
            aimingWeaponFromShooting = true;
            Owner.aim.aimCurrentWeapon(true);
        }
    }

    /// <summary>The aim button was let go. True if the fire button goes on holding the weapon up.</summary>
    internal bool takeOver()
    {
        if (!canFireWeaponsWithoutAiming || !Owner.aim.aimingInThirdPerson || !Owner.trigger.isHeld)
        {
            return false;
        }

        if (isIn3dWorld)
        {
            enableFreeFireModeState();
            aimingWeaponFromShooting = true;
        }
        else
        {
            checkToKeepWeaponAfterAimingWeaponFromShooting2_5d = true;
        }

        if (!useAimCameraOnFreeFireMode)
        {
            Owner.playerCameraManager?.deactivateAiming();
        }

        return true;
    }

    /// <summary>Fire is let go.</summary>
    internal void stop()
    {
        if (aimingWeaponFromShooting && Owner.view.isThirdPersonView && isIn3dWorld)
        {
            if (Owner.aim.aimingInThirdPerson)
            {
                setWaiting(true);
            }
            else
            {
                // The aim button that was let go with it, behind a menu, left the aim to the fire button.
                disableFreeFireModeState();
                Owner.aim.aimCurrentWeaponWhenItIsReady(Owner.aim.aimModeInputPressed);
            }
        }

        aimingWeaponFromShooting = false;
        setFiring(false);
    }

    private void setWaiting(bool state)
    {
        checkToKeepWeaponAfterAimingWeaponFromShooting = state;
        Owner.playerManager?.setCheckToKeepWeaponAfterAimingWeaponFromShootingState(state);
    }

    private void setFiring(bool state)
    {
        usingFreeFireMode = state;
        Owner.playerManager?.setUsingFreeFireModeState(state);
    }
}
