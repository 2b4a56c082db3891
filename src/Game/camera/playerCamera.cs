namespace Tarnwick.Game;

/// <summary>
/// A character's camera rig: a root that turns with the player's look, a pivot that tilts, and the camera behind it. Every view is a
/// named state; choosing one blends the rig over to it.
/// </summary>
[Order(100)]
[Outline("not built yet")]
public sealed partial class playerCamera : Component
{
    /// <summary>The master switch: off, the rig only follows its target.</summary>
    public bool cameraCanBeUsed = true;
    public Camera? mainCamera;
    public Transform? mainCameraTransform;
    public Transform? pivotCameraTransform;

    /// <summary>The state that is chosen now, and at the start.</summary>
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

    public bool onGround { get; private set; } = true;

    public bool dead { get; private set; }

    public bool driving { get; private set; }

    public bool playerNavMeshEnabled { get; private set; }

    public bool zeroGravityModeOn { get; private set; }

    public bool freeFloatingModeOn { get; private set; }

    public enum typeOfCamera
    {
        free = 0,
        locked = 1,
    }

    public void setCameraState(string stateName) { }

    public void pauseOrPlayCamera(bool state) => cameraCanBeUsed = state;

    public void setDrivingState(bool state) => driving = state;

    public void setPlayerNavMeshEnabledState(bool state) => playerNavMeshEnabled = state;

    public void setZeroGravityModeOnState(bool state) => zeroGravityModeOn = state;

    public void setfreeFloatingModeOnState(bool state) => freeFloatingModeOn = state;

    public void setUseAcelerometerState(bool state) => settings.useAcelerometer = state;

    /// <summary>The rig takes a player's input.</summary>
    public void startOverride() { }

    public void stopOverride() { }

    public void overrideTurretControlState(bool state) { }

    public void setOverrideCameraPosition(bool state) { }

    public bool isCameraTypeFree() => cameraType == typeOfCamera.free;

    public Camera? getMainCamera() => mainCamera;

    public Transform? getCameraTransform() => mainCameraTransform;

    public Transform? getPivotCameraTransform() => pivotCameraTransform;

    public List<Camera> getCameraList() => cameraList;

    public bool isUsingScreenSpaceCamera() => false;

    public bool isCameraPlacedInFirstPerson() => false;
}
