namespace Tarnwick.Game;

/// <summary>Moves the camera a little against its parent: steps, breath, jumps, landings and shakes.</summary>
[Outline("not built yet")]
public sealed partial class headBob : Component
{
    public playerController? playerControllerManager;
    public playerCamera? playerCameraManager;
    public bool headBobEnabled;
    public bool firstPersonMode;
    public bool externalShakeEnabled;

    /// <summary>The state that is current, and at the start.</summary>
    public string currentState = "";

    /// <summary>The state whose place shakes take.</summary>
    public string externalForceStateName = "";
    public bool useDynamicIdle;
    public string staticIdleName = "Static Idle";
    public string dynamicIdleName = "Dynamic Idle";
    public float timeToActiveDynamicIdle;
    public bool shakeCameraInLockedMode;
    public List<bobStates> bobStatesList = [];
    public List<externalShakeInfoListElement> externalShakeInfoList = [];
    public float resetSpeed;
    public Vector3 jumpStartMaxIncrease;
    public float jumpStartSpeed;
    public Vector3 jumpEndMaxDecrease;
    public float jumpEndSpeed;
    public float jumpResetSpeed;

    public bool externalShakingActive { get; private set; }

    public bool headBobCanBeUsed { get; private set; } = true;

    public bool headBobPaused { get; private set; }

    public bool dead { get; private set; }

    public enum bobTransformType
    {
        onlyPosition = 0,
        onlyRotation = 1,
        both = 2,
        none = 3,
    }

    public enum viewTypes
    {
        firstPerson = 0,
        thirdPerson = 1,
        both = 2,
    }

    public void setState(string stateName) { }

    public void setDefaultState() { }

    public void setFirstOrThirdHeadBobView(bool state) { }

    public void setFirstOrThirdMode(bool state) => firstPersonMode = state;

    public void playerAliveOrDead(bool state) { }

    public void playOrPauseHeadBob(bool state) => headBobCanBeUsed = state;

    public void stopAllHeadbobMovements() { }

    public void pauseHeadBodWithDelay(float delayAmount) { }

    public void jumpStarted() { }

    public void jumpEnded() { }

    public void stopBobTransform() { }

    public void stopBobRotation() { }

    public bool canBeUsed() => false;

    public bool cameraLockedAllowsShake() => false;

    public sealed class bobStates
    {
        public string Name = "";
        public bobTransformType bobTransformStyle;
        public viewTypes enableBobIn;

        /// <summary>How far along each axis, and how fast it swings in radians a second.</summary>
        public Vector3 posAmount;
        public Vector3 posSpeed;
        public float posSmooth;
        public Vector3 eulAmount;
        public Vector3 eulSpeed;
        public float eulSmooth;
        public bool isCurrentState;
        public bool repeatShake;
        public int numberOfRepeats;
        public float delayBetweenRepeats;
    }
}
