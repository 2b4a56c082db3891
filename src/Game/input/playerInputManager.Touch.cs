/*
 * Stores which touch controls the player has, which movement buttons are held and whether the
 * stick gives movement, through plain setters; OnStart asks the sticks to set their position and
 * copies the starting mode, so the fields have to be filled before it runs.
 */
namespace Tarnwick.Game;

/// <summary>The touch controls of this player.</summary>
public sealed partial class playerInputManager
{
    public touchJoystick? touchMovementControl;
    public touchJoystick? touchCameraControl;
    public SceneObject? touchPanel;

    /// <summary>Movement comes from the touch stick; when off, from the touch movement buttons.</summary>
    public bool usingTouchMovementJoystick = true;
    public bool useHorizontaTouchMovementButtons;
    public bool useVerticalTouchMovementButtons;
    public SceneObject? horizontalTouchMovementButtons;
    public SceneObject? verticalTouchMovementButtons;
    public float inputLerpSpeedTouchMovementButtons = 5f;

    /// <summary>
    /// The four directions are stored apart, so right and left can be true together; each stays
    /// true until its setter gets false.
    /// </summary>
    public bool pressingTouchHorizontalRightInput { get; private set; }

    public bool pressingTouchHorizontalLeftInput { get; private set; }

    public bool pressingTouchVerticalUpInput { get; private set; }

    public bool pressingTouchVerticalDownInput { get; private set; }

    public void setPressingTouchHorizontalRightInputState(bool state) => pressingTouchHorizontalRightInput = state;

    public void setPressingTouchHorizontalLeftInputState(bool state) => pressingTouchHorizontalLeftInput = state;

    public void setPressingTouchVerticalUpInputState(bool state) => pressingTouchVerticalUpInput = state;

    public void setPressingTouchVerticalDownInputState(bool state) => pressingTouchVerticalDownInput = state;

    /// <summary>Shows or hides all touch controls of this player.</summary>
    public void changeControlsType(bool state) { }

    public void enableOrDisableTouchMovementJoystickForButtons(bool state) { }

    /// <summary>
    /// OnStart copies the starting value to originalUsingTouchMovementJoystickValue, so a change
    /// made after it leaves that copy alone.
    /// </summary>
    public void setUsingTouchMovementJoystickState(bool state) => usingTouchMovementJoystick = state;

    public void setOriginalTouchMovementInputState() { }
}
