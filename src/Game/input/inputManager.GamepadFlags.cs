namespace Tarnwick.Game;

/// <summary>What was seen of each action's analogue control on each gamepad, so that a pull or push counts once.</summary>
public sealed partial class inputManager
{
    public bool getGamePadLeftTriggersInfo(int numberPlayer, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.usingLeftTrigger == true;

    public void setGamepadLeftTriggersInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.usingLeftTrigger = value;

    public bool getGamePadLeftTriggersInfoDown(int numberPlayer, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.leftTriggerDown == true;

    public void setGamepadLeftTriggersInfoDown(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.leftTriggerDown = value;

    public bool getGamePadRightTriggersInfo(int numberPlayer, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.usingRightTrigger == true;

    public void setGamepadRightTriggersInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.usingRightTrigger = value;

    public bool getGamePadRightTriggersInfoDown(int numberPlayer, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.rightTriggerDown == true;

    public void setGamepadRightTriggersInfoDown(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.rightTriggerDown = value;

    public bool getGamePadDPadXInfo(int numberPlayer, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.usingDPadX == true;

    public void setGamepadDPadXInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.usingDPadX = value;

    public bool getGamePadDPadYInfo(int numberPlayer, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.usingDPadY == true;

    public void setGamepadDPadYInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer, multiAxesIndex, axesIndex)?.usingDPadY = value;

    private gamepadAxisInfo? findFlags(int gamepad, int group, int action)
    {
        foreach (gamepadInfo known in gamepadList)
        {
            if (known.gamepadNumber == gamepad)
            {
                return group >= 0 && group < known.multiGamepadAxisInfoList.Count
                    && action >= 0 && action < known.multiGamepadAxisInfoList[group].gamepadAxisInfoList.Count
                    ? known.multiGamepadAxisInfoList[group].gamepadAxisInfoList[action]
                    : null;
            }
        }

        return null;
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
