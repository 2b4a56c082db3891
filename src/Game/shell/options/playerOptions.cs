/*
 * Carries what the options menu's bars, sliders and toggles hold over to the player's input and
 * camera. A control hands itself to its handler, which reads it, by way of readSwitch or
 * readOrientation for two-place bars, and passes the value on at once. The settings live in
 * playerInput and in the owner's camera manager, not here. Where the one needed is null, the
 * control still settles and its label still changes, but no setting does.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>The switches and sliders of the options menu.</summary>
public sealed class playerOptions : ComponentPart<menuPause>
{
    /// <summary>
    /// The getter goes through OrNull, so the handlers need only a plain ?. to pass over a missing
    /// input.
    /// </summary>
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    public Text? rightJoystickSensitivityText;
    public Text? leftJoystickSensitivityText;
    public Text? mouseSensitivityText;

    public void getAccelerometerScrollerValue(ScrollBar info)
    {
        bool isOn = readSwitch(info);
        Owner.playerCameraManager?.setUseAcelerometerState(isOn);
    }

    public void getAimAssistScrollerValue(ScrollBar info)
    {
        bool isOn = readSwitch(info);
        Owner.playerCameraManager?.targets.allow(isOn);
    }

    public void setHorizontalMovementOrientationValue(ScrollBar info)
    {
        int orientation = readOrientation(info);
        playerInput?.setHorizontalMovementOrientationValue(orientation);
    }

    public void setVerticalMovementOrientationValue(ScrollBar info)
    {
        int orientation = readOrientation(info);
        playerInput?.setVerticalMovementOrientationValue(orientation);
    }

    public void setHorizontalCameraOrientationValue(ScrollBar info)
    {
        int orientation = readOrientation(info);
        playerInput?.setHorizontalCameraOrientationValue(orientation);
    }

    public void setVerticalCameratOrientationValue(ScrollBar info)
    {
        int orientation = readOrientation(info);
        playerInput?.setVerticalCameratOrientationValue(orientation);
    }

    public void getRightSensitivityValue(Slider info)
    {
        showSensitivity(rightJoystickSensitivityText, info);
        playerInput?.rightTouchSensitivity = info.Value;
    }

    public void getLeftSensitivityValue(Slider info)
    {
        showSensitivity(leftJoystickSensitivityText, info);
        playerInput?.leftTouchSensitivity = info.Value;
    }

    public void getMouseSensitivityValue(Slider info)
    {
        showSensitivity(mouseSensitivityText, info);
        playerInput?.mouseSensitivity = info.Value;
    }

    /// <summary>The toggle's own name says which setting of which touch stick it changes.</summary>
    public void getToggleJoysticksValue(Toggle token)
    {
        // The case of the letters counts. A name without "left" in front picks the camera stick,
        // but only the names listed below change anything, so a renamed toggle does nothing and
        // raises no error.
        bool isLeft = token.Name.StartsWith("left", StringComparison.Ordinal);
        touchJoystick? stick = isLeft ? playerInput?.touchMovementControl.OrNull() : playerInput?.touchCameraControl.OrNull();
        switch (token.Name)
        {
            case "leftHide" or "rightHide":
                stick?.hideOnRelease = token.IsOn;
                break;
            case "leftSnap" or "rightSnap":
                stick?.snapsToFinger = token.IsOn;
                break;
            case "leftShow" or "rightShow":
                stick?.showJoystick = token.IsOn;
                break;
            case "leftPad" or "rightPad":
                stick?.touchPad = token.IsOn;
                break;
            default:
                break;
        }
    }

    /// <summary>A bar with two places: lets it rest at the nearer one.</summary>
    private static bool readSwitch(ScrollBar info)
    {
        // The middle counts as on: 0.5 moves the bar to 1, 0.49 moves it to 0.
        bool isOn = info.Value >= 0.5f;
        info.Value = isOn ? 1f : 0f;
        return isOn;
    }

    /// <summary>
    /// Never 0: a bar at 0.7 gives 1, one at 0.2 gives -1.
    /// </summary>
    private static int readOrientation(ScrollBar info) => readSwitch(info) ? 1 : -1;

    /// <summary>
    /// Rounds only the label: 1.26 reads "1.3" and 2 reads "2", with a point in any culture, while
    /// the setting takes the slider's full value.
    /// </summary>
    private static void showSensitivity(Text? label, Slider info) =>
        label.OrNull()?.Value = info.Value.ToString("0.#", CultureInfo.InvariantCulture);
}
