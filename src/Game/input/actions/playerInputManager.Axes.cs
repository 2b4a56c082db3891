namespace Tarnwick.Game;

/// <summary>Movement and look, from whatever device is in hand.</summary>
public sealed partial class playerInputManager
{
    public string horizontalString = "Horizontal";
    public string verticalString = "Vertical";
    public string mouseXString = "Mouse X";
    public string mouseYString = "Mouse Y";
    public string horizontalXString = "Horizontal X";
    public string verticalYString = "Vertical Y";
    public float mouseSensitivity;
    public float leftTouchSensitivity;
    public float rightTouchSensitivity;
    public bool useMovementOrientation;
    public int horizontalMovementOrientation = 1;
    public int verticalMovementOrientation = 1;
    public bool useCameraOrientation;
    public int horizontalCameraOrientation = 1;
    public int verticalCameraOrientation = 1;

    /// <summary>The axes come from the four values below instead of from a device.</summary>
    public bool manualControlActive;
    public float manualMovementHorizontalInput;
    public float manualMovementVerticalInput;
    public float manualMouseHorizontalInput;
    public float manualMouseVerticalInput;

    public Vector2 movementAxis { get; private set; }

    public Vector2 mouseAxis { get; private set; }

    public Vector2 rawMovementAxis { get; private set; }

    public Vector2 auxMovementAxis { get; private set; }

    public Vector2 auxRawMovementAxis { get; private set; }

    public bool overrideInputValuesActive { get; private set; }

    public Vector2 overrideInputAxisValue { get; private set; }

    /// <summary>The names of this player's gamepad axes: movement, look, then the right and the left trigger.</summary>
    private string[] gamepadAxes = [];
    private bool keyboardActive;
    private Vector2 mouseMovement;

    /// <summary>"keys" gives movement, "mouse" the look; both are zero for the dead and while input is off.</summary>
    public Vector2 getPlayerMovementAxis(string controlType) => !inputEnabled || playerIsDead ? Vector2.Zero
        : controlType == "keys" ? movementAxis
        : controlType == "mouse" ? mouseAxis
        : Vector2.Zero;

    /// <summary>
    /// The part of the look that is a way since the last frame, not a stick that is held: who turns something at a speed counts it once.
    /// </summary>
    public Vector2 getMouseMovement() => canLook ? mouseMovement : Vector2.Zero;

    /// <summary>The other part of the look: a stick that is held says how fast to turn.</summary>
    public Vector2 getHeldLook() => canLook ? mouseAxis - mouseMovement : Vector2.Zero;

    /// <summary>Whoever was knocked down looks round for who did it before he is up again.</summary>
    private bool canLook => inputEnabled && (!playerIsDead || !applyDamage.checkIfDead(playerControllerManager!.Object));

    /// <summary>
    /// Which way the stick for the look leans, up being positive: as the thumb feels it, whatever the options make of it for the view.
    /// </summary>
    internal Vector2 getLookStick() => inputEnabled && !playerIsDead && !useOnlyKeyboard && usingGamepad && hasGamepad
        ? new Vector2(Scene.Input.Axis(gamepadAxes[2]), Scene.Input.Axis(gamepadAxes[3]))
        : Vector2.Zero;

    /// <summary>How far the right trigger of his gamepad is pulled, less the left one.</summary>
    internal float getTriggers() => inputEnabled && !playerIsDead && !useOnlyKeyboard && usingGamepad && hasGamepad
        ? Scene.Input.Axis(gamepadAxes[4]) - Scene.Input.Axis(gamepadAxes[5])
        : 0f;

    /// <summary>Movement without smoothing.</summary>
    public Vector2 getPlayerRawMovementAxis() => inputEnabled && !playerIsDead ? rawMovementAxis : Vector2.Zero;

    /// <summary>Up and to the right are positive, as of the stick beside it.</summary>
    public Vector2 getDirectionPad() => inputEnabled && !playerIsDead && hasGamepad
        ? new Vector2(Scene.Input.Axis(connectedGamepads.AxisStrings[playerID - 1][0]),
            -Scene.Input.Axis(connectedGamepads.AxisStrings[playerID - 1][1]))
        : Vector2.Zero;

    /// <summary>The player's own movement while something overrides it.</summary>
    public Vector2 getAuxMovementAxis() => auxMovementAxis;

    public Vector2 getAuxRawMovementAxis() => auxRawMovementAxis;

    public void overrideInputValues(Vector2 newInputValues, bool overrideState)
    {
        overrideInputAxisValue = newInputValues;
        overrideInputValuesActive = overrideState;
    }

    public void setHorizontalMovementOrientationValue(int newValue) => horizontalMovementOrientation = newValue;

    public void setVerticalMovementOrientationValue(int newValue) => verticalMovementOrientation = newValue;

    public void setHorizontalCameraOrientationValue(int newValue) => horizontalCameraOrientation = newValue;

    public void setVerticalCameratOrientationValue(int newValue) => verticalCameraOrientation = newValue;

    private void nameGamepadAxes() =>
        gamepadAxes = [$"{horizontalXString}{playerID}", $"{verticalYString}{playerID}",
            $"{mouseXString}{playerID}", $"{mouseYString}{playerID}", $"Right Trigger {playerID}", $"Left Trigger {playerID}"];

    private static Vector2 signs(Vector2 axis) => new(MathF.Sign(axis.X), MathF.Sign(axis.Y));

    private void readAxes()
    {
        if (leader.IsAlive())
        {
            // With his sticks, and as fast as he likes it.
            (movementAxis, rawMovementAxis) = (leader.movementAxis, leader.rawMovementAxis);
            (mouseAxis, mouseMovement, keyboardActive) = (leader.mouseAxis, leader.mouseMovement, leader.keyboardActive);
            return;
        }

        readKeyboardOrTouch();
        readGamepad();
        turnAxes();
    }

    private void readKeyboardOrTouch()
    {
        keyboardActive = false;
        if (usingTouchControls)
        {
            (movementAxis, rawMovementAxis) = readTouchMovement();
            mouseAxis = (touchCameraControl.OrNull()?.currentAxisValue ?? Vector2.Zero) * rightTouchSensitivity;
            mouseMovement = touchCameraControl.OrNull()?.touchPad == true ? mouseAxis : Vector2.Zero;
            return;
        }

        if (!usingKeyBoard && !allowKeyboardAndGamepad && !useOnlyKeyboard)
        {
            movementAxis = mouseAxis = mouseMovement = rawMovementAxis = Vector2.Zero;
            return;
        }

        keyboardActive = true;
        movementAxis = new Vector2(Scene.Input.Axis(horizontalString), Scene.Input.Axis(verticalString));
        mouseAxis = new Vector2(Scene.Input.Axis(mouseXString), Scene.Input.Axis(mouseYString)) * mouseSensitivity;
        mouseMovement = mouseAxis;
        rawMovementAxis = new Vector2(Scene.Input.RawAxis(horizontalString), Scene.Input.RawAxis(verticalString));
    }

    private void readGamepad()
    {
        if (useOnlyKeyboard || !usingGamepad
            || (usingTouchControls ? !allowGamepadInTouchDevice : usingKeyBoard && !allowKeyboardAndGamepad))
        {
            return;
        }

        var stick = new Vector2(Scene.Input.Axis(gamepadAxes[0]), Scene.Input.Axis(gamepadAxes[1]));
        movementAxis += stick;
        rawMovementAxis += stick;
        var look = new Vector2(Scene.Input.Axis(gamepadAxes[2]), Scene.Input.Axis(gamepadAxes[3]));
        if (usingTouchControls)
        {
            // Fingers have a speed of their own.
            mouseAxis += look * mouseSensitivity;
            return;
        }

        mouseAxis = (mouseAxis + look) * mouseSensitivity;
        mouseMovement *= mouseSensitivity;
    }

    private void turnAxes()
    {
        if (useMovementOrientation)
        {
            var orientation = new Vector2(horizontalMovementOrientation, verticalMovementOrientation);
            movementAxis *= orientation;
            rawMovementAxis *= orientation;
        }

        if (useCameraOrientation)
        {
            var orientation = new Vector2(horizontalCameraOrientation, verticalCameraOrientation);
            mouseAxis *= orientation;
            mouseMovement *= orientation;
        }
    }

    private void replaceAxes()
    {
        if (overrideInputValuesActive)
        {
            auxMovementAxis = movementAxis;
            auxRawMovementAxis = rawMovementAxis;
            movementAxis = overrideInputAxisValue;
            rawMovementAxis = signs(movementAxis);
        }

        if (manualControlActive)
        {
            auxMovementAxis = movementAxis;
            auxRawMovementAxis = rawMovementAxis;
            movementAxis = new Vector2(manualMovementHorizontalInput, manualMovementVerticalInput);
            mouseAxis = new Vector2(manualMouseHorizontalInput, manualMouseVerticalInput);
            mouseMovement = Vector2.Zero;
            rawMovementAxis = signs(movementAxis);
        }
    }
}
