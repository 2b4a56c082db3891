namespace Tarnwick.Game;

/// <summary>An on-screen stick: grabbed inside its touch zone, read as an axis.</summary>
[Outline("not built yet")]
public sealed class touchJoystick : Component
{
    public Aligns align;

    /// <summary>The size to which the stick is scaled when it is placed; 0 scales it to nothing.</summary>
    public float padSize;
    public bool useMargins;
    public Vector2 margins = new(3f, 3f);
    public Vector2 touchZoneSize = new(3f, 3f);
    public Vector2 touchZoneOffset;

    /// <summary>Pixels from the centre to a full deflection.</summary>
    public float dragDistance = 1f;
    public bool snapsToFinger = true;
    public bool hideOnRelease;

    /// <summary>The axis is the finger's movement since the last frame.</summary>
    public bool touchPad;
    public float touchPadHorizontalExtraValue = 1f;
    public float touchPadVerticalExtraValue = 1f;
    public bool showJoystick;
    public float changeColorSpeed;
    public Colour regularBaseColor;
    public Colour regularStickColor;
    public Colour pressedBaseColor;
    public Colour pressedStickColor;
    public SceneObject? stick;
    public SceneObject? stickBase;
    public bool setPositionAtStart;

    public bool touching { get; private set; }

    public Vector2 currentAxisValue { get; private set; }

    /// <summary>In pixels from the bottom left of the screen.</summary>
    public Rectangle touchZoneRect { get; private set; }

    public int currentFingerId { get; private set; }

    public enum Aligns
    {
        Left = -1,
        Right = 1,
    }

    /// <summary>True where fingers play; elsewhere the mouse stands in for one.</summary>
    public static bool checkTouchPlatform() => Scene.Current.Options.IsTouchPlatform;

    /// <summary>The mouse as a touch with the finger id 11.</summary>
    public static Touch convertMouseIntoFinger() => default;

    public void setJoystickPosition() { }

    public void setSticksState(bool stickBaseState, bool stickState) { }

    public void setJoystickColors() { }

    /// <summary>Follows the finger that holds the stick; false when none does.</summary>
    public bool moveJoystick() => false;

    public void fingerTouching(bool state) { }

    public void resetJoystickPosition() { }

    public Touch? getTouch(int fingerId) => null;

    public Vector2 GetAxis() => currentAxisValue;

    /// <summary>Each part as -1, 0 or 1.</summary>
    public Vector2 getRawAxis() => Vector2.Zero;

    public void setTouchPadState(bool state) => touchPad = state;

    public void setShowJoystickState(bool state) { }
}
