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

    private bool originalUsingTouchMovementJoystickValue;
    private bool isStickAway;

    /// <summary>Where the touch movement buttons have brought the axis, before anything turns or replaces it.</summary>
    private Vector2 touchButtonsAxis;

    public bool pressingTouchHorizontalRightInput { get; private set; }

    public bool pressingTouchHorizontalLeftInput { get; private set; }

    public bool pressingTouchVerticalUpInput { get; private set; }

    public bool pressingTouchVerticalDownInput { get; private set; }

    public void setPressingTouchHorizontalRightInputState(bool state) => pressingTouchHorizontalRightInput = state;

    public void setPressingTouchHorizontalLeftInputState(bool state) => pressingTouchHorizontalLeftInput = state;

    public void setPressingTouchVerticalUpInputState(bool state) => pressingTouchVerticalUpInput = state;

    public void setPressingTouchVerticalDownInputState(bool state) => pressingTouchVerticalDownInput = state;

    /// <summary>The buttons on the screen are his. Of two at a tablet, the first one has them.</summary>
    internal bool hasFingers => leader.OrNull()?.hasFingers ?? hasOwnPanel;

    private bool hasOwnPanel => input.OrNull()?.buttons.touchPanel.OrNull() is not { } panel || panel == touchPanel;

    /// <summary>Shows or hides all touch controls of this player.</summary>
    public void changeControlsType(bool state)
    {
        // The table tells before this player has begun.
        input = input.OrNull() ?? Scene.Find<inputManager>();
        state &= hasFingers;
        touchPanel.OrNull()?.SetActive(state);
        touchCameraControl.OrNull()?.Object.SetActive(state);
        enableOrDisableTouchMovementJoystickForButtons(state);
    }

    public void enableOrDisableTouchMovementJoystickForButtons(bool state)
    {
        bool buttons = state && !usingTouchMovementJoystick;
        touchMovementControl.OrNull()?.Object.SetActive(state && usingTouchMovementJoystick && !isStickAway);
        horizontalTouchMovementButtons.OrNull()?.SetActive(buttons && useHorizontaTouchMovementButtons);
        verticalTouchMovementButtons.OrNull()?.SetActive(buttons && useVerticalTouchMovementButtons);
    }

    /// <summary>Nobody walks: his fingers are on what he uses, where the stick would only lie over it, or he lies on the floor.</summary>
    internal void putStickAway(bool state)
    {
        if (isStickAway != state)
        {
            isStickAway = state;
            touchCameraControl.OrNull()?.isUnseen = state;
            enableOrDisableTouchMovementJoystickForButtons(touchPanel is { IsActiveSelf: true });
        }
    }

    public void setUsingTouchMovementJoystickState(bool state) => usingTouchMovementJoystick = state;

    public void setOriginalTouchMovementInputState()
    {
        usingTouchMovementJoystick = originalUsingTouchMovementJoystickValue;
        enableOrDisableTouchMovementJoystickForButtons(usingTouchControls);
    }

    private static float pair(bool plus, bool minus) => (plus ? 1f : 0f) - (minus ? 1f : 0f);

    private void beginTouch()
    {
        touchCameraControl.OrNull()?.setJoystickPosition();
        touchMovementControl.OrNull()?.setJoystickPosition();
        originalUsingTouchMovementJoystickValue = usingTouchMovementJoystick;
    }

    private (Vector2 Smooth, Vector2 Raw) readTouchMovement()
    {
        if (usingTouchMovementJoystick)
        {
            // A quick stick is at its end sooner, but nobody runs faster for it.
            Vector2 pushed = (touchMovementControl.OrNull()?.currentAxisValue ?? Vector2.Zero) * leftTouchSensitivity;
            return (pushed.Length() > 1f ? Vector2.Normalize(pushed) : pushed, touchMovementControl.OrNull()?.getRawAxis() ?? Vector2.Zero);
        }

        var pressed = new Vector2(
            pair(pressingTouchHorizontalRightInput, pressingTouchHorizontalLeftInput),
            pair(pressingTouchVerticalUpInput, pressingTouchVerticalDownInput)) * leftTouchSensitivity;
        touchButtonsAxis = Maths.MoveTowards(touchButtonsAxis, pressed, Time.Delta * inputLerpSpeedTouchMovementButtons);
        return (touchButtonsAxis, signs(touchButtonsAxis));
    }
}
