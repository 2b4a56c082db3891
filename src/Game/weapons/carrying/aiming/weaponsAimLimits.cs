namespace Tarnwick.Game;

/// <summary>What the character can still do while it aims in third person, and where it may not aim.</summary>
public sealed class weaponsAimLimits : ComponentPart<playerWeaponsManager>
{
    public bool canJumpWhileAimingThirdPerson = true;
    public bool canAimOnAirThirdPerson = true;

    /// <summary>Who leaves the ground stops aiming, if he may not aim there.</summary>
    public bool stopAimingOnAirThirdPerson;
    public bool runWhenAimingWeaponInThirdPerson;
    public bool stopRunIfPreviouslyNotRunning;
    public bool canGrabObjectsCarryingWeapons;

    private bool startedRun;

    /// <summary>Not while reloading, and in the air only where that is allowed. An aim that runs can always end.</summary>
    public bool playerCanAIm() =>
        !(Owner.hands.currentWeaponSystem.OrNull()?.reloading ?? false)
        && (canAimOnAirThirdPerson || !Owner.view.isThirdPersonView || Owner.bearer.playerOnGround || Owner.aim.aimingInThirdPerson);

    public void checkPlayerCanJumpWhenAimingState()
    {
        if (!canJumpWhileAimingThirdPerson)
        {
            Owner.playerManager?.setcanJumpActiveState(!Owner.aim.aimingInThirdPerson);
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

    internal void stopInAir()
    {
        if (stopAimingOnAirThirdPerson && Owner.aim.aimingInThirdPerson && !canAimOnAirThirdPerson && !Owner.bearer.playerOnGround)
        {
            Owner.aim.aimCurrentWeapon(false);
        }
    }

    internal void run(bool starts)
    {
        if (starts && runWhenAimingWeaponInThirdPerson && !Owner.freeFire.aimingWeaponFromShooting)
        {
            startedRun = !Owner.bearer.running;
            Owner.playerManager?.checkIfCanRun();
        }
        else if (!starts && startedRun)
        {
            startedRun = false;
            if (stopRunIfPreviouslyNotRunning)
            {
                Owner.playerManager?.stopRun();
            }
        }
    }
}
