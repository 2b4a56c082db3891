namespace Tarnwick.Game;

/// <summary>
/// The actions and axes of something that a player steers for a while, such as a turret: read from that player's devices, and only as long
/// as he steers it.
/// </summary>
public sealed partial class overrideInputManager : Component
{
    private readonly actionMap<multiAxes, Axes> actions = new();
    private readonly List<Canvas> pages = [];

    /// <summary>The controlled thing is a character with actions of its own, which then answer to the player's devices.</summary>
    public bool isPlayerController;
    [BeginsAnew("who was there last")] public playerInputManager? playerInput;
    public SceneEvent startOverrideFunction = new();
    [Ends(nameof(startOverrideFunction))] public SceneEvent stopOverrideFunction = new();

    /// <summary>Raised as the camera sets out for it, and for the way back.</summary>
    public bool usePreOverrideFunctions;
    [SwitchedBy(nameof(usePreOverrideFunctions))] public SceneEvent preStartOverrideFunction = new();
    [Ends(nameof(preStartOverrideFunction))]
    [SwitchedBy(nameof(usePreOverrideFunctions))] public SceneEvent preStopOverrideFunction = new();

    /// <summary>A hint on the player's screen tells the keys.</summary>
    public bool activateActionScreen = true;
    public string actionScreenName = "";
    public bool showDebugActions;

    /// <summary>The camera behind it.</summary>
    public overrideCameraController? overrideCameraControllerManager;

    /// <summary>For what ends with the control of it.</summary>
    public bool destroyObjectOnStopOverride;
    public SceneEvent eventToDestroy = new();

    private playerController? playerControllerManager;
    private overrideElementControlSystem? currentOverrideElementControlSystem;

    public List<multiAxes> multiAxesList
    {
        get => actions.groups;
        set => actions.groups = value;
    }

    public bool inputEnabled { get; private set; }

    [BeginsAnew("who was there last")] public SceneObject? currentPlayer => playerControllerManager.OrNull()?.Object;

    /// <summary>A player takes control, or gives it back.</summary>
    public void overrideControlState(bool state, SceneObject player)
    {
        if (state)
        {
            setPlayerInfo(player);
        }

        (state ? startOverrideFunction : stopOverrideFunction).Raise();
        if (isPlayerController)
        {
            playerInput.OrNull()?.followPlayer(player.Get<playerInputManager>(), state);
        }
        else
        {
            playerInput.OrNull()?.setInputCurrentlyActiveState(!state);
        }

        setCustomInputEnabledState(state);
        checkActivateActionScreen(state);
    }

    public overrideCameraController? getOverrideCameraControllerManager() => overrideCameraControllerManager.OrNull();

    public void setPreOverrideControlState(bool state)
    {
        if (usePreOverrideFunctions)
        {
            (state ? preStartOverrideFunction : preStopOverrideFunction).Raise();
        }
    }

    public void setPlayerInfo(SceneObject player)
    {
        playerControllerManager = player.Get<playerController>();
        currentOverrideElementControlSystem = player.Get<overrideElementControlSystem>();
        playerInput = isPlayerController ? playerInput : player.Get<playerInputManager>();
        showInPartOf(player);
    }

    /// <summary>"keys" for movement, "mouse" for the look.</summary>
    public Vector2 getCustomMovementAxis(string controlType) =>
        inputEnabled ? playerInput.OrNull()?.getPlayerMovementAxis(controlType) ?? Vector2.Zero : Vector2.Zero;

    /// <summary>Movement without smoothing.</summary>
    public Vector2 getCustomRawMovementAxis() =>
        inputEnabled ? playerInput.OrNull()?.getPlayerRawMovementAxis() ?? Vector2.Zero : Vector2.Zero;

    /// <summary>
    /// How far the player looked round since the last frame: a stick that is held counts by the time, a mouse by its way.
    /// </summary>
    internal Vector2 getLook() => inputEnabled && playerInput.IsAlive() ? turningHand.lookRound(Scene, playerInput) : Vector2.Zero;

    /// <summary>For what has nowhere to go: keys and the left stick turn it as well as the mouse and the stick that looks around.</summary>
    internal Vector2 getTurn() => getLook() + turningHand.steadily(Scene, getCustomMovementAxis("keys"));

    public void setCustomInputEnabledState(bool state) => inputEnabled = state;

    public void checkActivateActionScreen(bool state)
    {
        if (activateActionScreen && currentPlayer.IsAlive())
        {
            currentPlayer.Get<playerInputManager>()?.explain(this, actionScreenName, state);
        }
    }

    /// <summary>The player lets go by an action of what he steers.</summary>
    public void stopOverride()
    {
        if (inputEnabled)
        {
            currentOverrideElementControlSystem.OrNull()?.stopCurrentOverrideControl();
        }
    }

    public void setPlayerInputActionState(bool playerInputActionState, string multiAxesInputName, string axesInputName) =>
        actions.setActionEnabled(playerInputActionState, multiAxesInputName, axesInputName);

    public void setPlayerInputMultiAxesState(bool playerInputMultiAxesState, string multiAxesInputName) =>
        actions.setGroupsActive(playerInputMultiAxesState, multiAxesInputName);

    public void enablePlayerInputMultiAxes(string multiAxesInputName) => actions.setGroupsActive(true, multiAxesInputName);

    public void disablePlayerInputMultiAxes(string multiAxesInputName) => actions.setGroupsActive(false, multiAxesInputName);

    public void setMultiAxesEnabledState(bool state) => actions.setGroupsActive(state);

    public void setAllActionsEnabledState(int multiAxesListIndex, bool state) => actions.setActionsEnabled(state, multiAxesListIndex);

    /// <summary>A sight that it puts on the screen is for whoever steers it.</summary>
    private void showInPartOf(SceneObject player)
    {
        if (player.Get<playerInputManager>()?.pauseManager is not { } screen)
        {
            return;
        }

        pages.Clear();
        Object.GetInChildren(pages, includeInactive: true);
        foreach (Canvas page in pages)
        {
            if (page.Mode != CanvasMode.World)
            {
                screen.showInOwnPart(page);
            }
        }
    }

    protected override string? FindGap(NameScope level) => base.FindGap(level) ?? actions.findMisplaced(level.Find<inputManager>());

    protected override void OnStart()
    {
        if (Scene.Find<inputManager>() is { } table)
        {
            actions.bind(table, this);
        }
    }

    protected override void OnFrame()
    {
        if (inputEnabled && playerInput.IsAlive())
        {
            actions.raise(playerInput, onlyOnPausedGame: false, showDebugActions);
        }
    }

    /// <summary>A group of actions.</summary>
    public sealed class multiAxes : mappedGroup<Axes>;

    /// <summary>One action, and what it calls.</summary>
    public sealed class Axes : mappedAction;
}
