namespace Tarnwick.Game;

/// <summary>The switches and sliders of the options menu.</summary>
public sealed partial class menuPause
{
    public playerInputManager? playerInput;
    public Text? rightJoystickSensitivityText;
    public Text? leftJoystickSensitivityText;
    public Text? mouseSensitivityText;

    public void getAccelerometerScrollerValue(ScrollBar info) { }

    public void getAimAssistScrollerValue(ScrollBar info) { }

    public void setHorizontalMovementOrientationValue(ScrollBar info) { }

    public void setVerticalMovementOrientationValue(ScrollBar info) { }

    public void setHorizontalCameraOrientationValue(ScrollBar info) { }

    public void setVerticalCameratOrientationValue(ScrollBar info) { }

    public void getRightSensitivityValue(Slider info) { }

    public void getLeftSensitivityValue(Slider info) { }

    public void getMouseSensitivityValue(Slider info) { }

    /// <summary>The toggle's own name says which setting of which touch stick it changes.</summary>
    public void getToggleJoysticksValue(Toggle token) { }
}
