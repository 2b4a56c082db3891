namespace Tarnwick.Game;

/// <summary>
/// Knows the usable things within a character's reach, shows the player which one the use key would use, and uses it: the thing first
/// hears who uses it ("setCurrentUser"), then that it is used ("activateDevice"). What that means, it decides itself.
/// </summary>
public sealed partial class usingDevicesSystem : Component, IHudPart, IAnswersKeys, ISavedProgress
{
    /// <summary>The main switch: without it nothing is found and nothing is used.</summary>
    public bool canUseDevices;
    public string useDeviceFunctionName = "activateDevice";
    public string setCurrentUserOnDeviceFunctionName = "setCurrentUser";

    /// <summary>Only things with one of these tags can be used.</summary>
    [NameOf<TagName>] public List<string> tagsForDevices = [];

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public grabObjects? grabObjectsManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }

    [Part] internal readonly devicesInReach reach = new();
    [Part] internal readonly deviceChoice choice = new();
    [Part] internal readonly deviceSight sight = new();
    [Part] internal readonly deviceUse use = new();
    [Part] internal readonly handOnDevice hand = new();
    [Part] internal readonly pickupsAround pickups = new();
    [Part] internal readonly vehicleInUse ride = new();
    [Part] internal readonly devicePrompt prompt = new();
    [Part] internal readonly devicePromptPlace promptPlace = new();
    [Part] internal readonly deviceParts parts = new();
    [Part] internal readonly deviceOutline outline = new();
    [Part] internal readonly deviceMessage messages = new();
    [Part] internal readonly deviceExamination examination = new();

    /// <summary>Neither prompts nor a reach of its own: code tells it what to use.</summary>
    public bool usedByAI => playerControllerManager is { usedByAI: true };

    public bool isOverlay => true;

    /// <summary>The character is dead or knocked down.</summary>
    internal bool isDown => playerControllerManager is { isDead: true };

    internal Camera? view => playerCameraManager?.mainCamera.OrNull();

    /// <summary>Where the player looks. Pictures that he doesn't turn look elsewhere than he does.</summary>
    internal Vector3 look => (view is { } camera && playerCameraManager!.isCameraTypeFree() ? camera.Transform : Transform).Forward;

    /// <summary>At a device that the pause button leaves, a second one for that would only say "Use".</summary>
    bool IAnswersKeys.answers(string operation) =>
        playerControllerManager is not { usingDevice: true } character
        || character.isFree(claims.pauseKey) || !character.isFree(claims.hidden);

    /// <summary>Menus put the prompt aside while they are open.</summary>
    public void showHudPart(bool state) => promptPlace.setAside(!state);

    void ISavedProgress.write(savedValues kept) => messages.write(kept);

    /// <summary>Not silently, as all that is only told again.</summary>
    void ISavedProgress.tellAgain(savedValues kept) => savedDeeds.endAfterLoading(this, () => messages.hearAgain(kept));

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnFrame()
    {
        use.forgetLeft();
        hand.advance();
        if (!usedByAI)
        {
            prompt.offerKey();
        }
    }

    protected override void OnStart()
    {
        promptPlace.start();
        examination.start();
    }

    protected override void OnAfterFrame()
    {
        if (!usedByAI)
        {
            promptPlace.follow();
        }
    }

    protected override void OnDisable() => promptPlace.setIconButtonState(false);

    /// <summary>A usable thing within reach, and where its prompt hangs.</summary>
    public sealed class deviceInfo(SceneObject device)
    {
        public SceneObject device { get; } = device;

        public Transform? positionToIcon;

        /// <summary>The place was made for the prompt, so nothing is added to it.</summary>
        public bool useTransformForStringAction;
        public bool useSeparatedTransformForEveryView;
        public float actionOffset;

        /// <summary>Up as the place has it, not as the world does.</summary>
        public bool useLocalOffset;
    }
}
