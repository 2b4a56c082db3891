namespace Tarnwick.Game;

/// <summary>The gamepads: which are connected, and their analogue controls read as buttons.</summary>
public sealed partial class inputManager
{
    /// <summary>Seconds between looks at what is connected; 0 looks in every frame.</summary>
    public float checkConnectedGamepadRate;
    public bool showGamepadPressedAction;

    public List<gamepadInfo> gamepadList { get; } = [];

    public int numberOfGamepads { get; private set; } = -1;

    public bool getJoystickButtonFromMultiAxesList(
        int multiAxesIndex, int axesIndex, buttonType type, int controllerNumber, bool canBeUsedOnPausedGame) => false;

    /// <summary>The platform's name of a button kind on one gamepad; empty when there is none.</summary>
    public string getKeyString(int joystickNumber, int keyIndex) => "";

    /// <summary>Triggers and the direction pad, answered as presses.</summary>
    public bool getAxisValue(int numberPlayer, int keyPressed, int multiAxesIndex, int axesIndex, buttonType type) => false;

    public void setGamePadList() { }

    public void setRegister() { }

    /// <summary>Asks for a button by its number on the gamepad.</summary>
    public bool checkJoystickButton(int controllerNumber, int buttonIndex, buttonType type) => false;

    public bool getGamePadLeftTriggersInfo(int numberPlayer, int multiAxesIndex, int axesIndex) => false;

    public void setGamepadLeftTriggersInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) { }

    public bool getGamePadLeftTriggersInfoDown(int numberPlayer, int multiAxesIndex, int axesIndex) => false;

    public void setGamepadLeftTriggersInfoDown(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) { }

    public bool getGamePadRightTriggersInfo(int numberPlayer, int multiAxesIndex, int axesIndex) => false;

    public void setGamepadRightTriggersInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) { }

    public bool getGamePadRightTriggersInfoDown(int numberPlayer, int multiAxesIndex, int axesIndex) => false;

    public void setGamepadRightTriggersInfoDown(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) { }

    public bool getGamePadDPadXInfo(int numberPlayer, int multiAxesIndex, int axesIndex) => false;

    public void setGamepadDPadXInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) { }

    public bool getGamePadDPadYInfo(int numberPlayer, int multiAxesIndex, int axesIndex) => false;

    public void setGamepadDPadYInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) { }

    public sealed class gamepadInfo
    {
        /// <summary>Counted from 1: player n plays with gamepad n.</summary>
        public int gamepadNumber;
        public string gamepadName = "";
        public List<multiGamepadAxisInfo> multiGamepadAxisInfoList = [];
    }

    public sealed class multiGamepadAxisInfo
    {
        public string Name = "";
        public List<gamepadAxisInfo> gamepadAxisInfoList = [];
    }

    /// <summary>What was seen of one action's analogue control, so that a pull counts once.</summary>
    public sealed class gamepadAxisInfo
    {
        public string Name = "";
        public bool usingRightTrigger;
        public bool usingLeftTrigger;
        public bool rightTriggerDown;
        public bool leftTriggerDown;
        public bool usingDPadX;
        public bool usingDPadY;
    }
}
