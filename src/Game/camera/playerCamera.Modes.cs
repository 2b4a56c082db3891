namespace Tarnwick.Game;

/// <summary>Who drives the rig, and what its character is doing.</summary>
public sealed partial class playerCamera
{
    /// <summary>Where the level put the camera, and where the first state has it.</summary>
    private Vector3 cameraInitialPosition;
    private Vector3 offsetInitialPosition;
    private Routine? vehicleCameraMovement;

    public bool onGround { get; private set; } = true;

    public bool dead { get; private set; }

    public bool driving { get; private set; }

    public bool playerNavMeshEnabled { get; private set; }

    public bool zeroGravityModeOn { get; private set; }

    public bool freeFloatingModeOn { get; private set; }

    public void pauseOrPlayCamera(bool state) => cameraCanBeUsed = state;

    public void setDrivingState(bool state) => driving = state;

    public void setPlayerNavMeshEnabledState(bool state) => playerNavMeshEnabled = state;

    public void setZeroGravityModeOnState(bool state) => zeroGravityModeOn = state;

    public void setfreeFloatingModeOnState(bool state) => freeFloatingModeOn = state;

    /// <summary>A seat keeps the routine here that moves the camera to it.</summary>
    public void setVehicleCameraMovementCoroutine(Routine? cameraMovement) => vehicleCameraMovement = cameraMovement;

    public Routine? getVehicleCameraMovementCoroutine() => vehicleCameraMovement;

    public void setUseAcelerometerState(bool state) => settings.useAcelerometer = state;

    /// <summary>Landing lets a pitch beyond the limits walk back into them.</summary>
    public void onGroundOrOnAir(bool state)
    {
        onGround = state;
        adjustPivotAngle |= !state;
    }

    /// <summary>The rig takes a player's input.</summary>
    public void startOverride() => usedByAI = false;

    public void stopOverride() => overrideTurretControlState(false);

    public void overrideTurretControlState(bool state)
    {
        usedByAI = !state;
        if (!state)
        {
            setOverrideCameraPosition(true);
        }
    }

    /// <summary>Puts the camera where its first state has it (true) or where the level had put it.</summary>
    public void setOverrideCameraPosition(bool state)
    {
        if (playerCameraStates.FindLast(info => info.Name == defaultStateName) is { } first && mainCameraTransform.IsAlive())
        {
            first.camPositionOffset = state ? offsetInitialPosition : cameraInitialPosition;
            setCameraState(defaultStateName);
            mainCameraTransform.LocalPosition = first.camPositionOffset;
        }
    }

    public bool isCameraTypeFree() => cameraType == typeOfCamera.free;

    /// <summary>The HUD is drawn by a camera into this player's part of the screen.</summary>
    public bool isUsingScreenSpaceCamera() =>
        !usedByAI && pauseManager.OrNull()?.getMainCanvas() is { Mode: CanvasMode.Camera };
}
