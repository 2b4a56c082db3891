namespace Tarnwick.Game;

/// <summary>
/// One player's actions and axes. Raises the event of each action that the player does, and gathers movement and look
/// from whatever device is in hand.
/// </summary>
[Order(-60)]
[Outline("actions, touch controls")]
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

    public int playerID { get; private set; }

    public bool playerIsDead { get; private set; }

    public bool usingTouchControls { get; private set; }

    public bool usingGamepad { get; private set; }

    public bool checkPlayerInputButtonFromMultiAxesList(
        int multiAxesIndex, int axesIndex, inputManager.buttonType type, bool canBeUsedOnPausedGame) => false;

    public bool checkPlayerInputButtonWithoutEvents(int multiAxesStringIndex, int axesStringIndex, inputManager.buttonType buttonType) =>
        checkPlayerInputButtonFromMultiAxesList(multiAxesStringIndex, axesStringIndex, buttonType, false);

    public void setPlayerInputEnabledState(bool state) => inputEnabled = state;

    public void setInputCurrentlyActiveState(bool state) => inputCurrentlyActive = state;

    public void setPlayerID(int newID) => playerID = newID;

    public void setPlayerInputActionState(bool playerInputActionState, string multiAxesInputName, string axesInputName) { }

    public void setPlayerInputMultiAxesState(bool state, string multiAxesInputName) { }

    public void enablePlayerInputMultiAxes(string multiAxesInputName) => setPlayerInputMultiAxesState(true, multiAxesInputName);

    public void disablePlayerInputMultiAxes(string multiAxesInputName) => setPlayerInputMultiAxesState(false, multiAxesInputName);

    public void setMultiAxesEnabledState(bool state) { }

    public void setAllActionsEnabledState(int multiAxesListIndex, bool state) { }

    /// <summary>Shows or hides an on-screen hint, unless touch controls are in use.</summary>
    public void enableOrDisableActionScreen(string actionScreenName, bool state) { }

    public inputManager? getInputManager() => input;

    public bool isUsingTouchControls() => usingTouchControls;

    public string getButtonKey(string actionName) => input.OrNull()?.getButtonKey(actionName) ?? "";

    public menuPause? getPauseManager() => pauseManager;

    /// <summary>A group of the player's actions.</summary>
    public sealed class multiAxes
    {
        public string axesName = "";
        public List<Axes> axes = [];
        public bool currentlyActive = true;

        /// <summary>The group's place in the scene's table.</summary>
        public int multiAxesStringIndex;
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

        /// <summary>The action's place in its group of the scene's table.</summary>
        public int axesStringIndex;
        public int multiAxesStringIndex;
    }

    /// <summary>A hint panel by name.</summary>
    public sealed class screenActionInfo
    {
        public string screenActionName = "";
        public SceneObject? screenActionsGameObject;
    }
}
