namespace Tarnwick.Game;

/// <summary>What aiming a power does to the body and the camera of the character.</summary>
public sealed class powersAimedBody : ComponentPart<otherPowers>
{
    /// <summary>The camera looks over the shoulder also when only the fire button aims.</summary>
    public bool useAimCameraOnFreeFireMode;

    public bool headLookWhenAiming;
    public float headLookSpeed;
    public Transform? headLookTarget;

    /// <summary>The upper body turns about this point.</summary>
    public bool usePowerRotationPoint;
    public Transform? powerRotationPoint;
    public IKWeaponSystem.weaponRotationPointInfo rotationPointInfo = new();

    public bool useLowerRotationSpeedAimedThirdPerson;
    public float verticalRotationSpeedAimedInThirdPerson = 4f;
    public float horizontalRotationSpeedAimedInThirdPerson = 4f;

    /// <summary>The character runs as long as it aims.</summary>
    public bool runWhenAimingPowerInThirdPerson;
    public bool stopRunIfPreviouslyNotRunning;

    private bool isCameraAiming;

    /// <summary>The others act on what the player looks at, be it a crate or a wall.</summary>
    private bool isAtEnemies => Owner.choice.currentPower is { powerWithAbility: false };
    private bool startedRun;
    private (bool Fires, bool Lingers) free;

    internal void change(bool state)
    {
        Owner.playerControllerManager?.enableOrDisableAiminig(state);
        Owner.grabObjectsManager?.setAimingState(state);
        Owner.IKSystemManager?.changeArmState(state ? 1f : 0f);
        turnBody(state);
        run(state);
        if (headLookWhenAiming)
        {
            Owner.IKSystemManager?.setHeadLookState(state, headLookSpeed, headLookTarget);
        }

        follow();
        help();
    }

    /// <summary>Tells the camera whom to help aiming at.</summary>
    internal void help() =>
        Owner.assist.help(
            Owner.playerCameraManager, Owner.settings.cursor.OrNull()?.Get<Element>(), Owner.aim.aimingInThirdPerson, isAtEnemies);

    internal void helpAgain() => Owner.assist.helpAgain(Owner.playerCameraManager, isAtEnemies);

    /// <summary>The way in which the character aims may change on the way.</summary>
    internal void follow()
    {
        aimCamera();
        freeLegs();
    }

    internal void changeSide()
    {
        if (isCameraAiming)
        {
            Owner.playerCameraManager?.changeAimSide(Owner.aimsettings.aimSide);
        }
    }

    private void aimCamera()
    {
        bool state = Owner.aim.aimingInThirdPerson && (Owner.aim.isAsked || useAimCameraOnFreeFireMode);
        if (state == isCameraAiming || Owner.playerCameraManager is not { } camera || !camera.IsAlive())
        {
            return;
        }

        isCameraAiming = state;
        if (state)
        {
            camera.activateAiming(Owner.aimsettings.aimSide);
        }
        else
        {
            camera.deactivateAiming();
        }

        if (useLowerRotationSpeedAimedThirdPerson && state)
        {
            camera.changeRotationSpeedValue(verticalRotationSpeedAimedInThirdPerson, horizontalRotationSpeedAimedInThirdPerson);
        }
        else
        {
            camera.setOriginalRotationSpeed();
        }
    }

    /// <summary>Who fires without aiming walks on as he did.</summary>
    private void freeLegs()
    {
        bool isFree = Owner.aim.aimingInThirdPerson && !Owner.aim.isAsked, fires = Owner.aim.isFiring;
        (bool Fires, bool Lingers) now = (isFree && fires, isFree && !fires);
        if (now != free)
        {
            free = now;
            Owner.playerControllerManager?.setUsingFreeFireModeState(now.Fires);
            Owner.playerControllerManager?.setCheckToKeepWeaponAfterAimingWeaponFromShootingState(now.Lingers);
        }
    }

    private void turnBody(bool state)
    {
        if (Owner.upperBodyRotationManager is { } body && body.IsAlive())
        {
            if (state && usePowerRotationPoint)
            {
                body.setCurrentWeaponRotationPoint(powerRotationPoint, rotationPointInfo, false);
                body.setUsingWeaponRotationPointState(true);
            }

            body.enableOrDisableIKUpperBody(state);
        }
    }

    private void run(bool state)
    {
        if (state && runWhenAimingPowerInThirdPerson && Owner.aim.isAsked)
        {
            startedRun = !Owner.running;
            Owner.checkIfCanRun();
        }
        else if (!state && startedRun)
        {
            startedRun = false;
            if (stopRunIfPreviouslyNotRunning)
            {
                Owner.stopRun();
            }
        }
    }
}
