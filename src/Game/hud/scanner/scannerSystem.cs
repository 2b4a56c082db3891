namespace Tarnwick.Game;

/// <summary>
/// A visor through which the player sees what things are, and where they can be hurt. A press of its key puts it on, in first person, and
/// takes it off; held while looking at something, the key scans it.
/// </summary>
[Order(125)]
public sealed partial class scannerSystem : Component, IHudPart, IViewFollower, IAnswersKeys, ISavedProgress
{
    public bool scannerSystemEnabled { get; set; }
    public bool usedByAI;

    /// <summary>Left out, they are those of the player's rig.</summary>
    public Camera? mainCamera;
    public Transform? mainCameraTransform;
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }
    [Partner] public gravitySystem? gravityManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    [Part] internal readonly visorTarget target = new();
    [Part] internal readonly visorLabels labels = new();
    [Part] internal readonly visorEye eye = new();

    /// <summary>The visor's button for fingers, shown to those who have one.</summary>
    public string touchButtonName = "Scanner";

    private inputManager.Axes? ownAction;
    private inputManager.Axes? lookAction;
    private bool isFirstPersonView;
    private bool couldChangeView;
    private bool isButtonShown;

    /// <summary>The button that turns to enemies is the visor's now.</summary>
    private bool hasLookButton;

    public bool scannerModeIsActivated { get; private set; }

    bool IHudPart.isOverlay => false;

    bool IAnswersKeys.answers(string operation) =>
        scannerModeIsActivated || playerControllerManager?.isFree(claims.atDevice | claims.driving) != false;

    void IViewFollower.followZoom(bool isNear) => eye.enableOrDisableScannerZoom(isNear);

    public bool isScannerActivated() => scannerModeIsActivated;

    bool IAnswersKeys.isOn(string operation) => operation == nameof(inpitReleaseScanner) && scannerModeIsActivated;

    public bool playerIsBusy() =>
        playerControllerManager?.isFree(claims.atDevice | claims.hands | claims.playerMenu) == false;

    /// <summary>While he looks through the glass, a press of that button scans and does nothing else.</summary>
    internal bool takesPressOf(string action) => scannerModeIsActivated && ownAction != null
        && playerControllerManager?.playerInput.OrNull() is { } hands && hands.input.OrNull()?.actions.find(action) is { } other
        && actionTable.getButtonKey(ownAction, hands.hasGamepadInHand) == actionTable.getButtonKey(other, hands.hasGamepadInHand);

    /// <summary>The scan key was let go.</summary>
    public void inpitReleaseScanner()
    {
        // The same key may have held a leap.
        if (playerIsBusy() || powersManager is { teleportCanBeExecuted: true })
        {
            return;
        }

        if (scannerModeIsActivated && target.triedToScan)
        {
            target.letGo();
        }
        else
        {
            activateScanner();
        }
    }

    [ActsOnce]
    public void activateScanner()
    {
        enableScanner();
        target.letGo();
    }

    /// <summary>Puts the visor on, or takes it off. Not while the player aims, uses something or looks at something to scan.</summary>
    [ActsOnce]
    public void enableScanner()
    {
        if (!scannerSystemEnabled || target.lookingObject || !canWear())
        {
            return;
        }

        if (scannerModeIsActivated)
        {
            disableScanner();
            return;
        }

        putOn(playerCameraManager!);
    }

    private void putOn(playerCamera rig)
    {
        scannerModeIsActivated = true;
        isFirstPersonView = rig.firstPersonActive;
        changeView(true);
        couldChangeView = rig.isChangeCameraViewEnabled();
        rig.enableOrDisableChangeCameraView(false);
        target.forget();
        eye.checkScannerCameraFov();
    }

    /// <summary>Takes the visor off, whatever speaks against it. The player has the view back that he had before.</summary>
    [ActsOnce]
    public void disableScanner()
    {
        if (!scannerModeIsActivated)
        {
            return;
        }

        scannerModeIsActivated = false;
        playerCameraManager?.enableOrDisableChangeCameraView(couldChangeView);
        changeView(isFirstPersonView);
        target.forget();
        eye.checkScannerCameraFov();
    }

    /// <summary>A film is seen without the glass, too.</summary>
    void IHudPart.showHudPart(bool state) => eye.showGlass(state && scannerModeIsActivated);

    void ISavedProgress.write(savedValues kept)
    {
        if (scannerModeIsActivated)
        {
            kept.put("worn", true);
            kept.put("first person before", isFirstPersonView);
        }
    }

    /// <summary>The rig knows only that he looked through his own eyes.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.isTrue("worn") && playerCameraManager is { } rig)
        {
            putOn(rig);
            isFirstPersonView = kept.isTrue("first person before");
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        mainCamera = mainCamera.OrNull() ?? playerCameraManager?.mainCamera;
        mainCameraTransform = mainCameraTransform.OrNull() ?? mainCamera.OrNull()?.Transform;
        eye.prepare();
        target.forget();
        if (playerControllerManager?.playerInput.OrNull()?.input.OrNull() is { } table)
        {
            (ownAction, lookAction) = (table.actions.find("Scanner"), table.actions.find("Look At Target"));
        }
    }

    protected override void OnAfterFrame()
    {
        offerButton();
        if ((scannerSystemEnabled || hasLookButton) && !usedByAI)
        {
            claimButton();
        }

        if (usedByAI || !scannerModeIsActivated || !mainCamera.IsAlive() || !mainCameraTransform.IsAlive() || !pauseManager.IsAlive())
        {
            return;
        }

        if (!scannerSystemEnabled || !canWear())
        {
            disableScanner();
            return;
        }

        Vector2 canvas = pauseManager.getMainCanvasSizeDelta();
        target.follow(mainCamera, canvas);
        labels.follow(mainCamera, canvas);
        target.look(mainCameraTransform, eye.distanceToScan);
    }

    protected override void OnDisable() => disableScanner();

    /// <summary>A level may give the visor to its players at any time.</summary>
    private void offerButton() =>
        playerControllerManager?.playerInput.OrNull()?.offerTouchButton(touchButtonName, ref isButtonShown, scannerSystemEnabled);

    /// <summary>The gamepad's button for it turns to enemies otherwise. Whoever has the visor puts it on with that.</summary>
    private void claimButton()
    {
        if (playerCameraManager is { } rig && playerControllerManager?.playerInput.OrNull() is { } hands
            && ownAction != null && lookAction != null)
        {
            bool isGamepad = hands.hasGamepadInHand;
            bool needs = scannerSystemEnabled
                && actionTable.getButtonKey(ownAction, isGamepad) == actionTable.getButtonKey(lookAction, isGamepad);
            if (needs != hasLookButton)
            {
                hasLookButton = needs;
                rig.canActivateLookAtTargetEnabled = !needs;
            }
        }
    }

    private bool canWear() =>
        playerControllerManager is { aimingInThirdPerson: false, usingDevice: false, isDown: false }
        && playerCameraManager?.isCameraTypeFree() == true;

    private void changeView(bool firstPerson)
    {
        if (playerCameraManager is not { } rig)
        {
            return;
        }

        if (!rig.isCameraTypeFree())
        {
            rig.lockedView.chooseNextFreeView(firstPerson);
        }
        else if (rig.firstPersonActive != firstPerson)
        {
            powersManager?.deactivateAimMode();
            gravityManager?.changeCameraView();
        }
    }
}
