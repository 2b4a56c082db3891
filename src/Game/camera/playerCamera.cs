namespace Tarnwick.Game;

/// <summary>
/// A character's camera rig: a root that turns with the player's look, a pivot that tilts, and the camera behind it. Every view is a
/// named state; choosing one blends the rig over to it.
/// </summary>
[Order(100)]
public sealed partial class playerCamera : Component
{
    /// <summary>The master switch: off, the rig only follows its target.</summary>
    public bool cameraCanBeUsed = true;
    public Camera? mainCamera;
    public Transform? mainCameraTransform;
    public Transform? pivotCameraTransform;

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
    public List<cameraStateInfo> playerCameraStates = [];

    /// <summary>The part of the way to the chosen state that each physics step covers; 0 never gets there.</summary>
    public float smoothBetweenState;
    public float movementLerpSpeed = 5f;

    /// <summary>How thick the camera is to walls.</summary>
    public float maxCheckDist = 0.1f;
    public float extraCameraCollisionDistance;
    public cameraSettings settings = new();
    public typeOfCamera cameraType;
    public bool changeCameraViewEnabled = true;

    /// <summary>The rig follows an AI character and turns where it is told.</summary>
    public bool usedByAI;
    public SceneObject? playerControllerGameObject;
    public List<Camera> cameraList = [];
    public bool firstPersonActive;

    /// <summary>The rig moves at real speed in slow motion.</summary>
    public bool regularMovementOnBulletTime = true;
    public playerInputManager? playerInput;
    public playerController? playerControllerManager;
    public otherPowers? powersManager;
    public gravitySystem? gravityManager;
    public headBob? headBobManager;
    public grabObjects? grabObjectsManager;
    public scannerSystem? scannerManager;
    public playerWeaponsManager? weaponsManager;
    public characterStateIconSystem? characterStateIconManager;
    public gameManager? mainGameManager;
    public menuPause? pauseManager;
    public Collider? mainCollider;
    public Animator? mainAnimator;

    /// <summary>Where the view is.</summary>
    public cameraStateInfo currentState { get; private set; } = new();

    /// <summary>Where the view is going.</summary>
    public cameraStateInfo lerpState { get; private set; } = new();

    public string defaultStateName { get; private set; } = "";

    public Transform? targetToFollow { get; private set; }

    public enum typeOfCamera
    {
        free = 0,
        locked = 1,
    }

    /// <summary>Sends the view to the state of that name; of several, to the last.</summary>
    public void setCameraState(string stateName)
    {
        foreach (cameraStateInfo state in playerCameraStates)
        {
            if (state.Name == stateName)
            {
                lerpState = new cameraStateInfo(state);
                currentStateName = stateName;
                if (moveCameraPositionWithMouseWheelActive && useCameraMouseWheelStates)
                {
                    updateCurrentMouseWheelCameraStateByDistance();
                }
            }
        }

        if (mainCamera.IsAlive() && (fieldOfViewChanging || mainCamera.FieldOfView != lerpState.initialFovValue))
        {
            if (usingZoomOn)
            {
                setZoom(false);
            }
            else
            {
                setMainCameraFov(lerpState.initialFovValue, lerpState.fovTransitionSpeed);
            }
        }
    }

    public Camera? getMainCamera() => mainCamera;

    public Transform? getCameraTransform() => mainCameraTransform;

    public Transform? getPivotCameraTransform() => pivotCameraTransform;

    public List<Camera> getCameraList() => cameraList;

    public bool isCameraPlacedInFirstPerson() =>
        mainCameraTransform.IsAlive() && pivotCameraTransform.IsAlive()
        && Vector3.Distance(mainCameraTransform.Position, pivotCameraTransform.Position) < 0.01f;

    protected override void OnCreate()
    {
        if (!hasParts())
        {
            Enabled = false;
            return;
        }

        foreach (cameraStateInfo state in playerCameraStates)
        {
            state.originalCamPositionOffset = state.camPositionOffset;
        }

        playerControllerManager.OrNull()?.checkAnimatorIsEnabled(firstPersonActive);
        rememberRotationSpeeds();
        checkCurrentRotationSpeed();
        cameraInitialPosition = mainCameraTransform!.LocalPosition;
        defaultStateName = currentStateName;
        setCameraState(currentStateName);
        currentState = new cameraStateInfo(lerpState);
        offsetInitialPosition = currentState.camPositionOffset;
        configureCameraAndPivotPositionAtOnce();
        quickChangeFovValue(currentState.initialFovValue);
        lookAngle = new Vector2(0f, signedPitch());
        targetToFollow = playerControllerGameObject!.Transform;
        followTarget(0f);
        if (mainCamera!.Enabled && mainGameManager.IsAlive())
        {
            mainGameManager.setMainCamera(mainCamera);
        }

        findCurrentWheelState();
    }

    protected override void OnStart()
    {
        if (firstPersonActive)
        {
            showView();
            setFirstOrThirdHeadBobView(true);
        }
    }

    /// <summary>Everything that follows the character happens here, once its body is where this picture shows it.</summary>
    protected override void OnFrame()
    {
        float deltaTime = getCurrentDeltaTime();
        checkCurrentRotationSpeed();
        changeFieldOfView(deltaTime);
        gatherLook(deltaTime);
        clampLookAngle(deltaTime);
        if (cameraCanBeUsed)
        {
            turnRig(deltaTime);
            slerpCameraState(currentState, lerpState, share(smoothBetweenState, deltaTime));
            movePivot(deltaTime);
            askForShake();
        }

        followTarget(deltaTime);
    }

    protected override void OnAfterFrame()
    {
        if (!usedByAI && isCameraTypeFree() && cameraCanBeUsed && !dead)
        {
            checkCameraPosition();
        }
    }

    private bool hasParts()
    {
        string missing = !mainCamera.IsAlive() ? "mainCamera"
            : !mainCameraTransform.IsAlive() ? "mainCameraTransform"
            : !pivotCameraTransform.IsAlive() ? "pivotCameraTransform"
            : !playerControllerGameObject.IsAlive() ? "playerControllerGameObject"
            : !playerCameraStates.Exists(state => state.Name == currentStateName) ? $"a state called \"{currentStateName}\""
            : "";
        if (missing.Length > 0)
        {
            Scene.Log.Error($"{Object.Path}: playerCamera needs {missing}; it is switched off");
        }

        return missing.Length == 0;
    }
}
