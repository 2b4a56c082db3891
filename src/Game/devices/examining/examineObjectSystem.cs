namespace Tarnwick.Game;

/// <summary>
/// An object before the eyes that players turn, bring closer and press places on. The <see cref="moveDeviceToCamera"/> beside it begins and
/// ends that, with <see cref="moveDeviceToCamera.activateExaminateObjectSystem"/>.
/// </summary>
public sealed partial class examineObjectSystem : Component, ISavedProgress
{
    /// <summary>Without it players only press places on it.</summary>
    public bool objectCanBeRotated;
    public bool rotationEnabled = true;
    public bool zoomCanBeUsed;

    /// <summary>Tells the player what the keys do meanwhile.</summary>
    public bool activateActionScreen = true;
    public string actionScreenName = "Examine Object";
    public bool useSecundaryCancelExamineFunction;
    public SceneEvent secundaryCancelExamineFunction = new();

    /// <summary>On the object, as a board in the world.</summary>
    public bool objectUsesCanvas;
    public Canvas? mainCanvas;
    public electronicDevice? electronicDeviceManager;
    public Collider? mainCollider;

    [Part] internal readonly examineTurning turning = new();
    [Part] internal readonly examineMessages messages = new();
    [Part] internal readonly examinePlaces places = new();

    private moveDeviceToCamera? moveDeviceToCameraManager;
    private examineObjectSystemPlayerManagement? management;
    private bool keyIsPaused;
    private bool isBeforeEyes;

    /// <summary>The player can turn it. Not while a part of it is held, such as the wheel of a padlock.</summary>
    public bool usingDevice { get; private set; }

    [BeginsAnew("who was there last")] public SceneObject? currentPlayer { get; private set; }

    internal usingDevicesSystem? devices => currentPlayer.OrNull()?.Get<usingDevicesSystem>();

    internal playerInputManager? input => currentPlayer.OrNull()?.Get<playerInputManager>();

    /// <summary>Draws the object while it is before the eyes.</summary>
    internal Camera? deviceCamera => devices.OrNull()?.getExaminateDevicesCamera();

    internal bool takesInput => usingDevice && objectCanBeRotated && rotationEnabled;

    /// <summary>Begins it, or ends it.</summary>
    [ActsOnce]
    public void examineDevice()
    {
        isBeforeEyes = !isBeforeEyes;
        if (!isBeforeEyes)
        {
            messages.hide();
        }
        else
        {
            getPlayerComponents();
            management.OrNull()?.setcurrentExanimeObject(this);
            if (objectUsesCanvas)
            {
                mainCanvas.OrNull()?.Camera = deviceCamera;
            }
        }

        setExamineDeviceState(isBeforeEyes);
        if (activateActionScreen)
        {
            input.OrNull()?.explain(this, actionScreenName, isBeforeEyes);
        }
    }

    [ActsOnce]
    public void setExamineDeviceState(bool state)
    {
        usingDevice = state;
        turning.letGo();
        if (!isBeforeEyes && keyIsPaused)
        {
            pauseOrResumePlayerInteractionButton(false);
        }

        management.OrNull()?.setExaminingObjectState(state);
    }

    [ActsOnce]
    public void setRotationState(bool state) => rotationEnabled = state;

    public void inputSetZoomValue(bool zoomIn)
    {
        if (takesInput && zoomCanBeUsed)
        {
            moveDeviceToCameraManager.OrNull()?.changeDeviceZoom(zoomIn);
        }
    }

    public void inputZoomByWheel(bool zoomIn)
    {
        if (takesInput && zoomCanBeUsed)
        {
            moveDeviceToCameraManager.OrNull()?.changeDeviceZoomByWheel(zoomIn);
        }
    }

    public void inputResetRotation()
    {
        if (takesInput)
        {
            moveDeviceToCameraManager.OrNull()?.resetRotation();
        }
    }

    public void inputResetRotationAndPosition()
    {
        if (takesInput)
        {
            moveDeviceToCameraManager.OrNull()?.resetRotationAndPosition();
        }
    }

    public void inputCancelExamine()
    {
        if (takesInput && useSecundaryCancelExamineFunction)
        {
            cancelExamine();
        }
    }

    [ActsOnce]
    public void cancelExamine() => secundaryCancelExamineFunction.Raise();

    /// <summary>The player puts it back.</summary>
    [ActsOnce]
    public void stopExamineDevice() => devices.OrNull()?.useDevice();

    /// <summary>The thing can't be used any more.</summary>
    public void disableAndRemoveExamineDevice()
    {
        disableInteraction();
        devices.OrNull()?.removeDeviceFromListExternalCall(Object);
    }

    /// <summary>At the latest when the player puts it back, the key works again.</summary>
    public void pauseOrResumePlayerInteractionButton(bool state)
    {
        keyIsPaused = state && isBeforeEyes;
        devices.OrNull()?.use.takeKey(this, keyIsPaused);
    }

    internal void endByCancelling()
    {
        if (isBeforeEyes && useSecundaryCancelExamineFunction)
        {
            cancelExamine();
        }
    }

    internal void disableInteraction()
    {
        moveDeviceToCameraManager.OrNull()?.setIgnoreDeviceTriggerEnabledState(true);
        mainCollider.OrNull()?.Enabled = false;
    }

    internal void getPlayerComponents()
    {
        currentPlayer = electronicDeviceManager.OrNull()?.getCurrentPlayer();
        management = currentPlayer.OrNull()?.GetInChildren<examineObjectSystemPlayerManagement>();
    }

    protected override void OnCreate()
    {
        moveDeviceToCameraManager = Get<moveDeviceToCamera>();
        electronicDeviceManager = electronicDeviceManager.OrNull() ?? Get<electronicDevice>();
        mainCollider = mainCollider.OrNull() ?? Get<Collider>();
        savedProgress.restore(this);
    }

    void ISavedProgress.write(savedValues kept) => places.write(kept);

    void ISavedProgress.tellAgain(savedValues kept) => places.tellAgain(kept);

    protected override void OnFrame()
    {
        if (usingDevice)
        {
            turning.follow();
        }
    }
}
