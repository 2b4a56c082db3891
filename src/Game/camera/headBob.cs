namespace Tarnwick.Game;

/// <summary>
/// Moves the camera a little against its parent: steps, breath, jumps, landings and shakes. Others choose what it does by the name of a
/// state.
/// </summary>
[Order(110)]
[BeginsAnew("a head bobs as its legs go")]
public sealed partial class headBob : Component
{
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    public bool headBobEnabled;

    /// <summary>Whether shots, hits and explosions shake the camera.</summary>
    public bool externalShakeEnabled;

    /// <summary>The state that is current, and at the start.</summary>
    public string currentState = "";

    /// <summary>The state that shakes use; its views are those in which they show.</summary>
    public string externalForceStateName = "";
    public bool useDynamicIdle;
    public string staticIdleName = "Static Idle";
    public string dynamicIdleName = "Dynamic Idle";
    public float timeToActiveDynamicIdle;
    public bool shakeCameraInLockedMode;
    public List<bobStates> bobStatesList = [];
    public List<externalShakeInfoListElement> externalShakeInfoList = [];

    [Part] internal readonly bobMotion motion = new();
    [Part] internal readonly bobShakes shakes = new();

    private bobStates playerBobState = new();
    private string defaultState = "";

    public bool headBobCanBeUsed { get; private set; } = true;

    public bool dead => playerCameraManager?.dead ?? false;

    /// <summary>From inside the head, jumps dip and shakes move the camera too; from behind it only turns.</summary>
    public bool firstPersonMode => playerCameraManager?.firstPersonActive ?? false;

    /// <summary>What moves the camera now.</summary>
    internal bobStates shownState => shakes.activeState ?? playerBobState;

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

    /// <summary>Goes to the state of that name; of several, to the last. A shake has the camera until it is over.</summary>
    public void setState(string stateName)
    {
        if (shakes.externalShakingActive || stateName == playerBobState.Name)
        {
            return;
        }

        foreach (bobStates state in bobStatesList)
        {
            state.isCurrentState = state.Name == stateName;
            if (state.isCurrentState)
            {
                playerBobState = state;
                currentState = stateName;
            }
        }

        if (firstPersonMode && stateName == "Jump Start")
        {
            motion.jumpStarted();
        }
        else if (firstPersonMode && stateName == "Jump End")
        {
            motion.jumpEnded();
        }
    }

    public void setDefaultState() => setState(defaultState);

    /// <summary>Told when the player goes to first (true) or third person.</summary>
    public void setFirstOrThirdHeadBobView(bool state)
    {
        if (!state)
        {
            motion.returnToRest();
        }
    }

    [ActsOnce]
    public void setFirstOrThirdMode(bool state) => playerCameraManager?.changeCameraToThirdOrFirstView(state);

    public void playerAliveOrDead(bool state)
    {
        headBobCanBeUsed = !state;
        if (state)
        {
            motion.resume();
            setState(staticIdleName);
            motion.leaveRestToOthers();
        }
    }

    public void playOrPauseHeadBob(bool state)
    {
        if (state && !headBobCanBeUsed)
        {
            motion.returnToRest();
        }

        headBobCanBeUsed = state;
    }

    /// <summary>Whether the current state shows in the view that the player has.</summary>
    public bool canBeUsed() => shownState.enableBobIn == viewTypes.both
        || (!motion.headBobPaused && shownState.enableBobIn == (firstPersonMode ? viewTypes.firstPerson : viewTypes.thirdPerson));

    /// <summary>A camera on its way to another view has no time for steps.</summary>
    public bool cameraLockedAllowsShake() =>
        !playerCameraManager.IsAlive() || playerCameraManager.isCameraTypeFree()
        || (shakeCameraInLockedMode && !playerCameraManager.lockedCameraMoving);

    protected override void OnStart()
    {
        shakes.begin();
        defaultState = currentState;
        setState(currentState);
    }

    /// <summary>Shakes and pauses end here, or nobody would end them.</summary>
    protected override void OnDisable()
    {
        motion.stopAllHeadbobMovements();
        motion.endPause();
        if (Enabled && Object.IsActiveSelf && playerCameraManager is { } rig && rig.mainCamera.OrNull()?.Object == Object)
        {
            rig.slide.saveCamera();
        }
    }

    protected override void OnFrame()
    {
        if (headBobEnabled && headBobCanBeUsed)
        {
            motion.move(shownState);
        }
    }

    /// <summary>One way in which the camera moves.</summary>
    public sealed class bobStates
    {
        public string Name = "";
        public bobTransformType bobTransformStyle;
        public viewTypes enableBobIn;

        /// <summary>How far along each axis, and how fast it swings in radians a second.</summary>
        public Vector3 posAmount;
        public Vector3 posSpeed;

        /// <summary>How closely the camera follows the swing; less is softer and smaller.</summary>
        public float posSmooth;

        /// <summary>The same for its turns, in degrees.</summary>
        public Vector3 eulAmount;
        public Vector3 eulSpeed;
        public float eulSmooth;

        [NotLevelData]
        public bool isCurrentState;
        public bool repeatShake;
        [Within(0, 10000)] public int numberOfRepeats;
        public float delayBetweenRepeats;
    }
}
