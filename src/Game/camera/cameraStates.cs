namespace Tarnwick.Game;

/// <summary>The named views, which of them is chosen, and the way from one to another.</summary>
public sealed class cameraStates : ComponentPart<playerCamera>
{
    /// <summary>The state that is chosen now, and at the start. It must exist.</summary>
    public string currentStateName = "Third Person";
    public string defaultThirdPersonStateName = "Third Person";
    public string defaultFirstPersonStateName = "First Person";
    public string defaultThirdPersonCrouchStateName = "Third Person Crouch";
    public string defaultFirstPersonCrouchStateName = "First Person Crouch";
    public string defaultThirdPersonAimRightStateName = "Aim Right";
    public string defaultThirdPersonAimLeftStateName = "Aim Left";
    public string defaultMoveCameraAwayStateName = "Move Away";
    public string defaultLockedCameraStateName = "Locked Camera";
    public List<playerCamera.cameraStateInfo> playerCameraStates = [];

    /// <summary>The part of the way to the chosen state that each physics step covers; 0 never gets there.</summary>
    public float smoothBetweenState;

    /// <summary>Where the level put the camera, and where the first state has it.</summary>
    private Vector3 cameraInitialPosition;
    private Vector3 offsetInitialPosition;

    /// <summary>Where the view is.</summary>
    public playerCamera.cameraStateInfo currentState { get; private set; } = new();

    /// <summary>Where the view is going.</summary>
    public playerCamera.cameraStateInfo lerpState { get; private set; } = new();

    public string defaultStateName { get; private set; } = "";

    /// <summary>Sends the view to the state of that name; of several, to the last.</summary>
    public void setCameraState(string stateName)
    {
        if (find(stateName) is { } state)
        {
            lerpState = new playerCamera.cameraStateInfo(state);
            Owner.lockedZoom.keepFieldOfView(lerpState);
            currentStateName = stateName;
            Owner.wheel.noticeNewState();
            Owner.zoom.showNewState();
        }
        else
        {
            Scene.Log.Error($"{Object.Path}: playerCamera has no state called \"{stateName}\"");
        }
    }

    /// <summary>Moves a view toward another one by a part of the way.</summary>
    public void slerpCameraState(playerCamera.cameraStateInfo to, playerCamera.cameraStateInfo from, float time)
    {
        to.Name = from.Name;
        to.camPositionOffset = Maths.Lerp(to.camPositionOffset, from.camPositionOffset, time);
        to.pivotPositionOffset = Maths.Lerp(to.pivotPositionOffset, from.pivotPositionOffset, time);
        to.pivotParentPossitionOffset = Maths.Lerp(to.pivotParentPossitionOffset, from.pivotParentPossitionOffset, time);
        to.yLimits = Maths.Lerp(to.yLimits, from.yLimits, time);
        to.initialFovValue = from.initialFovValue;
        to.fovTransitionSpeed = from.fovTransitionSpeed;
        to.maxFovValue = from.maxFovValue;
        to.minFovValue = from.minFovValue;
        to.originalCamPositionOffset = from.originalCamPositionOffset;
    }

    public void slerpCameraStateAtOnce(playerCamera.cameraStateInfo to, playerCamera.cameraStateInfo from) =>
        slerpCameraState(to, from, 1f);

    public void resetCurrentCameraStateAtOnce() => slerpCameraStateAtOnce(currentState, lerpState);

    /// <summary>For seats and the like, which place the camera themselves.</summary>
    public void configureCurrentLerpState(Vector3 pivotOffset, Vector3 cameraOffset)
    {
        lerpState.pivotPositionOffset = pivotOffset;
        lerpState.camPositionOffset = cameraOffset;
    }

    public void configureCameraAndPivotPositionAtOnce() => place(currentState.pivotPositionOffset, currentState.camPositionOffset);

    public void resetMainCameraTransformLocalPosition() => place(null, lerpState.camPositionOffset);

    public void resetPivotCameraTransformLocalPosition() => place(lerpState.pivotPositionOffset, null);

    /// <summary>Puts the camera where its first state has it (true) or where the level had put it.</summary>
    public void setOverrideCameraPosition(bool state)
    {
        if (find(defaultStateName) is { } first && Owner.mainCameraTransform.IsAlive())
        {
            first.camPositionOffset = state ? offsetInitialPosition : cameraInitialPosition;
            setCameraState(defaultStateName);
            Owner.mainCameraTransform.LocalPosition = first.camPositionOffset;
        }
    }

    internal playerCamera.cameraStateInfo? find(string stateName) => playerCameraStates.FindLast(state => state.Name == stateName);

    /// <summary>Starts in the chosen state.</summary>
    internal void begin()
    {
        foreach (playerCamera.cameraStateInfo state in playerCameraStates)
        {
            state.originalCamPositionOffset = state.camPositionOffset;
        }

        cameraInitialPosition = Owner.mainCameraTransform!.LocalPosition;
        defaultStateName = currentStateName;
        setCameraState(currentStateName);
        currentState = new playerCamera.cameraStateInfo(lerpState);
        offsetInitialPosition = currentState.camPositionOffset;
        configureCameraAndPivotPositionAtOnce();
    }

    internal void approach(float deltaTime) => slerpCameraState(currentState, lerpState, pace.share(smoothBetweenState, deltaTime));

    private void place(Vector3? pivotOffset, Vector3? cameraOffset)
    {
        if (pivotOffset is { } pivot && Owner.pivotCameraTransform.IsAlive())
        {
            Owner.pivotCameraTransform.LocalPosition = pivot;
        }

        if (cameraOffset is { } camera && Owner.mainCameraTransform.IsAlive())
        {
            Owner.mainCameraTransform.LocalPosition = camera;
        }
    }
}
