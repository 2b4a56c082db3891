namespace Tarnwick.Game;

/// <summary>Who drives the rig, and what its character is doing.</summary>
public sealed class cameraModes : ComponentPart<playerCamera>
{
    private Routine? vehicleCameraMovement;

    public bool dead { get; private set; }

    /// <summary>The master switch; off, or while something has the character's view, the rig only follows its target.</summary>
    public bool cameraCanBeUsed
    {
        get => field && Owner.playerControllerManager?.isFree(claims.view) != false;
        set;
    } = true;

    public bool driving => Owner.playerControllerManager?.driving ?? false;

    public bool playerNavMeshEnabled { get; private set; }

    public bool zeroGravityModeOn { get; private set; }

    public bool freeFloatingModeOn { get; private set; }

    public void pauseOrPlayCamera(bool state) => cameraCanBeUsed = state;

    public void death(bool state, bool followHips)
    {
        dead = state;
        if (state)
        {
            // Whoever comes back sees as usual.
            Owner.views.comeNear();
            if (Owner.zoom.usingZoomOn)
            {
                Owner.zoom.setZoom(false);
            }

            if (Owner.targets.lookingAtTarget && isCameraTypeFree())
            {
                Owner.targets.setLookAtTargetState(false, null);
            }
        }
        else
        {
            Owner.lockedView.stepOutOfHead();
        }

        Owner.headBobManager?.playerAliveOrDead(state);
        if (!Owner.firstPersonActive && (!state || followHips))
        {
            Owner.follow.watchHips(state);
        }
    }

    public void setPlayerNavMeshEnabledState(bool state) => playerNavMeshEnabled = state;

    public void setZeroGravityModeOnState(bool state) => zeroGravityModeOn = state;

    public void setfreeFloatingModeOnState(bool state) => freeFloatingModeOn = state;

    /// <summary>A seat keeps the routine here that moves the camera to it.</summary>
    public void setVehicleCameraMovementCoroutine(Routine? cameraMovement) => vehicleCameraMovement = cameraMovement;

    public Routine? getVehicleCameraMovementCoroutine() => vehicleCameraMovement;

    public void setUseAcelerometerState(bool state) => Owner.settings.useAcelerometer = state;

    /// <summary>The rig takes a player's input.</summary>
    [ActsOnce]
    public void startOverride() => Owner.usedByAI = false;

    [ActsOnce]
    public void stopOverride() => overrideTurretControlState(false);

    public void overrideTurretControlState(bool state)
    {
        Owner.usedByAI = !state;
        if (!state)
        {
            Owner.states.setOverrideCameraPosition(true);
        }
    }

    public bool isCameraTypeFree() => Owner.cameraType == playerCamera.typeOfCamera.free;

    /// <summary>The HUD is drawn by a camera into this player's part of the screen.</summary>
    public bool isUsingScreenSpaceCamera() =>
        !Owner.usedByAI && Owner.pauseManager?.mainCanvas is { Mode: CanvasMode.Camera };
}
