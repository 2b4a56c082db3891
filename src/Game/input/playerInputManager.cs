namespace Tarnwick.Game;

/// <summary>
/// One player's actions and axes. Raises the event of each action that the player does, and gathers movement and look
/// from whatever device is in hand.
/// </summary>
[Order(-60)]
public sealed partial class playerInputManager : Component
{
    public List<multiAxes> multiAxesList = [];
    public List<screenActionInfo> screenActionInfoList = [];
    public inputManager? input;
    public playerController? playerControllerManager;
    public menuPause? pauseManager;
    public bool inputEnabled = true;

    /// <summary>While false, only actions marked for a paused game are asked for.</summary>
    public bool inputCurrentlyActive = true;
    public bool showDebugActions;
    public bool useOnlyKeyboard;

    private bool checkKeyUp;
    private bool usingKeyBoard;
    private bool allowKeyboardAndGamepad;
    private bool allowGamepadInTouchDevice;

    public int playerID { get; private set; }

    public bool playerIsDead { get; private set; }

    public bool usingTouchControls { get; private set; }

    public bool usingGamepad { get; private set; }

    public bool checkPlayerInputButtonFromMultiAxesList(
        int multiAxesIndex, int axesIndex, inputManager.buttonType type, bool canBeUsedOnPausedGame) =>
        inputEnabled && !playerIsDead && input.IsAlive() && input.checkPlayerInputButtonFromMultiAxesList(
            multiAxesIndex, axesIndex, type, playerID, canBeUsedOnPausedGame, useOnlyKeyboard);

    public bool checkPlayerInputButtonWithoutEvents(int multiAxesStringIndex, int axesStringIndex, inputManager.buttonType buttonType) =>
        checkPlayerInputButtonFromMultiAxesList(multiAxesStringIndex, axesStringIndex, buttonType, false);

    public void setPlayerInputEnabledState(bool state) => inputEnabled = state;

    public void setInputCurrentlyActiveState(bool state) => inputCurrentlyActive = state;

    public void setPlayerID(int newID) => playerID = newID;

    public void setPlayerInputActionState(bool playerInputActionState, string multiAxesInputName, string axesInputName)
    {
        foreach (multiAxes group in multiAxesList)
        {
            foreach (Axes action in group.axes)
            {
                if (group.axesName == multiAxesInputName && action.Name == axesInputName)
                {
                    action.actionEnabled = playerInputActionState;
                }
            }
        }
    }

    public void setPlayerInputMultiAxesState(bool state, string multiAxesInputName)
    {
        foreach (multiAxes group in multiAxesList)
        {
            if (group.axesName == multiAxesInputName)
            {
                group.currentlyActive = state;
            }
        }
    }

    public void enablePlayerInputMultiAxes(string multiAxesInputName) => setPlayerInputMultiAxesState(true, multiAxesInputName);

    public void disablePlayerInputMultiAxes(string multiAxesInputName) => setPlayerInputMultiAxesState(false, multiAxesInputName);

    public void setMultiAxesEnabledState(bool state)
    {
        foreach (multiAxes group in multiAxesList)
        {
            group.currentlyActive = state;
        }
    }

    public void setAllActionsEnabledState(int multiAxesListIndex, bool state)
    {
        if (multiAxesListIndex < 0 || multiAxesListIndex >= multiAxesList.Count)
        {
            return;
        }

        foreach (Axes action in multiAxesList[multiAxesListIndex].axes)
        {
            action.actionEnabled = state;
        }
    }

    /// <summary>Shows or hides an on-screen hint, unless touch controls are in use.</summary>
    public void enableOrDisableActionScreen(string actionScreenName, bool state)
    {
        foreach (screenActionInfo hint in screenActionInfoList)
        {
            if (!usingTouchControls && hint.screenActionName == actionScreenName)
            {
                hint.screenActionsGameObject.OrNull()?.SetActive(state);
            }
        }
    }

    public inputManager? getInputManager() => input;

    public bool isUsingTouchControls() => usingTouchControls;

    public string getButtonKey(string actionName) => input.OrNull()?.getButtonKey(actionName) ?? "";

    public menuPause? getPauseManager() => pauseManager;

    protected override void OnStart()
    {
        input = input.OrNull() ?? Scene.Find<inputManager>();
        if (playerControllerManager.IsAlive())
        {
            // Whom nobody numbered plays alone, with the first gamepad.
            playerControllerManager.playerID = useOnlyKeyboard ? 0 : Math.Max(playerControllerManager.playerID, 1);
            playerID = playerControllerManager.playerID;
        }

        gamepadAxes = [$"{horizontalXString}{playerID}", $"{verticalYString}{playerID}", $"{mouseXString}{playerID}", $"{mouseYString}{playerID}"];
        touchCameraControl.OrNull()?.setJoystickPosition();
        touchMovementControl.OrNull()?.setJoystickPosition();
        originalUsingTouchMovementJoystickValue = usingTouchMovementJoystick;
        if (input != null)
        {
            bindActions(input);
        }
    }

    protected override void OnFrame()
    {
        playerIsDead = playerControllerManager.OrNull()?.isDead == true;
        if (inputEnabled)
        {
            // Nothing happens before the player touches anything: what a level starts with isn't a press.
            if (input.IsAlive() && (checkKeyUp || Scene.Input.IsAnythingHeld))
            {
                raiseActions(input);
                checkKeyUp = true;
            }

            copyDevices();
            readAxes();
        }

        replaceAxes();
    }

    /// <summary>The dead still act: they open menus and the console.</summary>
    private void raiseActions(inputManager table)
    {
        for (int i = 0; i < multiAxesList.Count; i++)
        {
            multiAxes group = multiAxesList[i];
            for (int k = 0; group.currentlyActive && k < group.axes.Count; k++)
            {
                Axes action = group.axes[k];
                if (!action.actionEnabled || (!inputCurrentlyActive && !action.canBeUsedOnPausedGame)
                    || !table.checkPlayerInputButtonFromMultiAxesList(group.multiAxesStringIndex, action.axesStringIndex,
                        action.buttonPressType, playerID, action.canBeUsedOnPausedGame, useOnlyKeyboard))
                {
                    continue;
                }

                if (showDebugActions)
                {
                    Print(action.Name);
                }

                action.buttonEvent.Raise();
            }
        }
    }

    private void copyDevices()
    {
        // Rooms may do without the scene's table; the keyboard works all the same.
        usingTouchControls = input.OrNull()?.usingTouchControls == true;
        usingKeyBoard = input.OrNull()?.usingKeyBoard ?? true;
        usingGamepad = input.OrNull()?.usingGamepad == true;
        allowKeyboardAndGamepad = input.OrNull()?.allowKeyboardAndGamepad == true;
        allowGamepadInTouchDevice = input.OrNull()?.allowGamepadInTouchDevice == true;
    }

    /// <summary>Finds the places of the actions that the level gives by name.</summary>
    private void bindActions(inputManager table)
    {
        foreach (multiAxes group in multiAxesList)
        {
            int place = group.axesName.Length == 0 ? -1 : table.getAxesListIndexByName(group.axesName);
            group.multiAxesStringIndex = place >= 0 ? place : group.multiAxesStringIndex;
            inputManager.multiAxes? bound = table.multiAxesList.ElementAtOrDefault(group.multiAxesStringIndex);
            foreach (Axes action in group.axes)
            {
                int index = action.Name.Length == 0 ? action.axesStringIndex : bound?.axes.FindIndex(known => known.Name == action.Name) ?? -1;
                if (index >= 0)
                {
                    action.axesStringIndex = index;
                }
                else if (action.axesStringIndex == 0)
                {
                    Scene.Log.Error($"{Object.Path}: the input manager knows no action `{action.Name}` in a group `{group.axesName}`");
                    action.actionEnabled = false;
                }
            }
        }
    }

    /// <summary>A group of the player's actions.</summary>
    public sealed class multiAxes
    {
        public string axesName = "";
        public List<Axes> axes = [];
        public bool currentlyActive = true;

        /// <summary>The group's place in the scene's table; found by <see cref="axesName"/> where the table has it.</summary>
        public int multiAxesStringIndex;

        /// <summary>The groups to choose from, for level tools.</summary>
        public string[] multiAxesStringList = [];
    }

    /// <summary>One action of the player, and what it calls.</summary>
    public sealed class Axes
    {
        public string actionName = "New Action";

        /// <summary>The action's name in the scene's table.</summary>
        public string Name = "";
        public bool actionEnabled = true;
        public bool canBeUsedOnPausedGame;
        public inputManager.buttonType buttonPressType;
        public SceneEvent buttonEvent = new();

        /// <summary>The action's place in its group of the scene's table; found by <see cref="Name"/> where the group has it.</summary>
        public int axesStringIndex;
        public int multiAxesStringIndex;

        /// <summary>The actions to choose from, for level tools.</summary>
        public string[] axesStringList = [];
    }

    /// <summary>A hint panel by name.</summary>
    public sealed class screenActionInfo
    {
        public string screenActionName = "";
        public SceneObject? screenActionsGameObject;
    }
}
