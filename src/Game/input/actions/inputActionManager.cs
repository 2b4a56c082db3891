namespace Tarnwick.Game;

/// <summary>
/// The actions of a vehicle or turret. They answer to the devices of whoever drives, and the vehicle reads its driver's movement and look
/// here.
/// </summary>
[Order(-55)]
[BeginsAnew("keys belong to whoever sits there")]
public sealed class inputActionManager : Component
{
    /// <summary>While driving with touch controls, movement comes from the stick; when off, from the movement buttons.</summary>
    public bool usingTouchMovementJoystick = true;

    /// <summary>The axes come from the two values below, whether or not somebody drives.</summary>
    public bool manualControlActive;
    public float manualHorizontalInput;
    public float manualVerticalInput;
    public bool showDebugActions;

    private readonly actionMap<multiAxes, Axes> actions = new();
    private long frameOfTaking;

    public List<multiAxes> multiAxesList
    {
        get => actions.groups;
        set => actions.groups = value;
    }

    /// <summary>The scene's table of keys and buttons.</summary>
    public inputManager? input { get; private set; }

    /// <summary>A driver is in control.</summary>
    public bool inputActivated { get; private set; }

    public SceneObject? currentDriver { get; private set; }

    /// <summary>Null for drivers that are no players.</summary>
    public playerInputManager? playerInput { get; private set; }

    public Vector2 manualControlAxisValues { get; private set; }

    public bool gameCurrentlyPaused => input.OrNull()?.gameCurrentlyPaused ?? false;

    /// <summary>Whoever has a menu, a map or a film before his eyes lets go of the wheel.</summary>
    private playerInputManager? driver =>
        inputActivated && playerInput is { } player && player.IsAlive() && !(player.pauseManager.OrNull()?.playerMenuActive ?? false)
        && player.playerControllerManager is not { activity.isDistracted: true } ? player : null;

    /// <summary>"keys" gives the driver's movement, "mouse" the look.</summary>
    public Vector2 getPlayerMovementAxis(string controlType) =>
        manualControlActive ? new Vector2(manualHorizontalInput, manualVerticalInput)
            : driver.OrNull()?.getPlayerMovementAxis(controlType) ?? Vector2.Zero;

    /// <summary>The driver's right trigger, less the left one.</summary>
    internal float getPedals() => manualControlActive ? 0f : driver.OrNull()?.getTriggers() ?? 0f;

    /// <summary>Movement without smoothing.</summary>
    public Vector2 getPlayerRawMovementAxis()
    {
        if (!manualControlActive)
        {
            return driver.OrNull()?.getPlayerRawMovementAxis() ?? Vector2.Zero;
        }

        manualControlAxisValues = new Vector2(MathF.Sign(manualHorizontalInput), MathF.Sign(manualVerticalInput));
        return manualControlAxisValues;
    }

    /// <summary>A character got in or out. One that no player leads, such as a guard, drives by other means than keys.</summary>
    public void enableOrDisableInput(bool state, SceneObject driver)
    {
        currentDriver = state ? driver : null;
        inputActivated = state;
        frameOfTaking = Time.FrameCount;
        playerInput = driver.Get<playerInputManager>();
        refuseActions();
        if (playerInput == null)
        {
            return;
        }

        // Also for who takes to the touch controls on the way.
        if (state)
        {
            playerInput.setUsingTouchMovementJoystickState(usingTouchMovementJoystick);
            playerInput.enableOrDisableTouchMovementJoystickForButtons(playerInput.usingTouchControls);
        }
        else
        {
            playerInput.setOriginalTouchMovementInputState();
        }
    }

    public void getInputManager() => input = Scene.Find<inputManager>();

    public void setInputManager() => input = input.OrNull() ?? Scene.Find<inputManager>();

    public void setMultiAxesEnabledState(bool state) => actions.setGroupsActive(state);

    public void setAllActionsEnabledState(int multiAxesListIndex, bool state) => actions.setActionsEnabled(state, multiAxesListIndex);

    /// <summary>Every vehicle has these keys, but not each one allows what they do.</summary>
    private void refuseActions()
    {
        vehicleHUDManager? vehicle = Get<vehicleHUDManager>();
        mouseCursorController? pointer =
            playerInput is { hasGamepadInHand: true } hand ? hand.Get<mouseCursorController>() : null;
        foreach (multiAxes group in multiAxesList)
        {
            foreach (Axes action in group.axes)
            {
                action.isRefused = vehicle?.refuses(action.Name) == true;
                action.isPointing = pointer is { cursorCanBeEnabled: true }
                    && input.OrNull()?.actions.find(action.Name) is { } known && (int)known.joystickButton == pointer.buttonIndex;
                if (!action.isAwake)
                {
                    action.letGo();
                }
            }
        }
    }

    protected override string? FindGap(NameScope level) => base.FindGap(level) ?? actions.findMisplaced(level.Find<inputManager>());

    protected override void OnStart()
    {
        setInputManager();
        if (input != null)
        {
            actions.bind(input, this);
        }
    }

    protected override void OnFrame()
    {
        // An event may allow something, or forbid it, while he drives.
        if (inputActivated)
        {
            refuseActions();
        }

        // The press that took control may mean something else in here.
        if (driver is { inputEnabled: true, playerIsDead: false } player && Time.FrameCount > frameOfTaking)
        {
            actions.raise(player, onlyOnPausedGame: false, showDebugActions);
        }
        else
        {
            actions.letGo(playerInput);
        }
    }

    /// <summary>A group of the vehicle's actions.</summary>
    public sealed class multiAxes : mappedGroup<Axes>;

    /// <summary>One action of the vehicle, and what it calls.</summary>
    public sealed class Axes : mappedAction
    {
        /// <summary>The driver finds it in the list of controls.</summary>
        public bool showInControlsMenu;
    }
}
