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

    /// <summary>"keys" gives movement, "mouse" the look; both are zero for the dead and while input is off.</summary>
    public Vector2 getPlayerMovementAxis(string controlType) => Vector2.Zero;

    /// <summary>Movement without smoothing.</summary>
    public Vector2 getPlayerRawMovementAxis() => Vector2.Zero;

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
}
