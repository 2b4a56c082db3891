namespace Tarnwick.Game;

/// <summary>
/// An on-screen stick: grabbed inside its touch zone, read as an axis. Its lengths are canvas units, which are pixels on a screen of the
/// canvas's own size, so that it fits the hand on every screen.
/// </summary>
[Order(-75)]
public sealed partial class touchJoystick : Component
{
    public Aligns align;

    /// <summary>The size to which the stick is scaled when it is placed; 0 scales it to nothing.</summary>
    public float padSize;

    /// <summary>Placing moves the stick into a lower corner of the screen.</summary>
    public bool useMargins;
    public Vector2 margins = new(3f, 3f);
    public Vector2 touchZoneSize = new(3f, 3f);
    public Vector2 touchZoneOffset;

    /// <summary>From the centre to a full deflection.</summary>
    public float dragDistance = 1f;
    public bool snapsToFinger = true;
    public bool hideOnRelease;

    /// <summary>The axis is the finger's movement since the last frame.</summary>
    public bool touchPad;
    public float touchPadHorizontalExtraValue = 1f;
    public float touchPadVerticalExtraValue = 1f;
    public bool showJoystick;
    public SceneObject? stick;
    public SceneObject? stickBase;
    public bool setPositionAtStart;

    /// <summary>What a finger means that begins there, the stick leaves to it as long as it is shown.</summary>
    public List<Element> spared = [];

    /// <summary>In place of its touch zone the stick takes the whole screen of its player, but for what is this other one's.</summary>
    public touchJoystick? besides;

    private Vector2 previousPosition;
    private Vector2 placedOn;
    private Vector2 originalStickPosition;
    private Vector2 originalBasePosition;
    private Element? rectStick;
    private Element? rectBase;

    public bool touching { get; private set; }

    public Vector2 currentAxisValue { get; private set; }

    public int currentFingerId { get; private set; }

    /// <summary>The finger is at something that the stick would lie over.</summary>
    internal bool isUnseen { get; set; }

    /// <summary>In pixels from the bottom left of the screen. Goes wherever the stick goes.</summary>
    public Rectangle touchZoneRect
    {
        get
        {
            Vector2 size = touchZoneSize * pixelsPerUnit;
            Vector2 corner = positionOf(Transform) + (touchZoneOffset * pixelsPerUnit) - (size * 0.5f);
            return new Rectangle(corner.X, corner.Y, size.X, size.Y);
        }
    }

    private float pixelsPerUnit => Object.GetInParents<Canvas>()?.Scale ?? 1f;

    public enum Aligns
    {
        Left = -1,
        Right = 1,
    }

    public void setJoystickPosition()
    {
        if (useMargins && Object.GetInParents<Canvas>() is { } canvas)
        {
            placedOn = canvas.Size;
            Vector2 anchored = new((((int)canvas.Size.X / 2) - margins.X) * (int)align, margins.Y - ((int)canvas.Size.Y / 2));
            Transform.Position = new Vector3(canvas.PixelArea.Centre + (anchored * canvas.Scale), Transform.Position.Z);
        }

        Transform.LocalScale = new Vector3(padSize, padSize, 1f);
    }

    public void setSticksState(bool stickBaseState, bool stickState)
    {
        stickBase.OrNull()?.SetActive(stickBaseState);
        stick.OrNull()?.SetActive(stickState);
    }

    /// <summary>Follows the finger that holds the stick; false when none does.</summary>
    public bool moveJoystick()
    {
        if (!touching)
        {
            return false;
        }

        if (getTouch(currentFingerId) is not { Phase: not TouchPhase.Ended } touch || !stickBase.IsAlive())
        {
            resetJoystickPosition();
            return false;
        }

        float reach = MathF.Max(dragDistance * pixelsPerUnit, 0.001f);
        Vector2 centre = positionOf(stickBase.Transform), difference = touch.Position - centre;
        difference = difference.Length() > reach ? Vector2.Normalize(difference) * reach : difference;
        place(stick, centre + difference);
        currentAxisValue = difference / reach;
        if (touchPad)
        {
            currentAxisValue = (touch.Position - previousPosition) / reach
                * new Vector2(touchPadHorizontalExtraValue, touchPadVerticalExtraValue);
            previousPosition = touch.Position;
        }

        return true;
    }

    public void fingerTouching(bool state)
    {
        touching = state;
        bool isShown = showJoystick && !isUnseen && (state || !hideOnRelease);
        setSticksState(isShown, isShown);
    }

    public void resetJoystickPosition()
    {
        rectStick.OrNull()?.Offset = originalStickPosition;
        rectBase.OrNull()?.Offset = originalBasePosition;
        currentAxisValue = Vector2.Zero;
        fingerTouching(false);
    }

    public Vector2 GetAxis() => currentAxisValue;

    /// <summary>Each part as -1, 0 or 1.</summary>
    public Vector2 getRawAxis() => new(MathF.Sign(currentAxisValue.X), MathF.Sign(currentAxisValue.Y));

    public void setTouchPadState(bool state) => touchPad = state;

    public void setShowJoystickState(bool state)
    {
        showJoystick = state;
        setSticksState(state, state);
    }

    protected override void OnStart()
    {
        if (setPositionAtStart)
        {
            setJoystickPosition();
        }

        rectStick = stick.OrNull()?.Get<Element>();
        rectBase = stickBase.OrNull()?.Get<Element>();
        originalStickPosition = rectStick.OrNull()?.Offset ?? Vector2.Zero;
        originalBasePosition = rectBase.OrNull()?.Offset ?? Vector2.Zero;
        fingerTouching(false);
    }

    protected override void OnFrame()
    {
        setJoystickColors();
        if (placedOn != Vector2.Zero && useMargins && Object.GetInParents<Canvas>()?.Size != placedOn)
        {
            // The window has another size now.
            setJoystickPosition();
        }

        if (moveJoystick())
        {
            return;
        }

        foreach (Touch touch in fingers.on(Scene))
        {
            if (touch.Phase == TouchPhase.Began && isFor(touch.Position))
            {
                take(touch);
            }
        }
    }

    /// <summary>Nobody sees the finger leave while the stick is off.</summary>
    protected override void OnDisable()
    {
        if (touching)
        {
            resetJoystickPosition();
        }
    }

    private bool isFor(Vector2 pixel) => !isSpared(pixel) && (besides.IsAlive()
        ? Object.GetInParents<Canvas>() is { } canvas && canvas.PixelArea.Contains(pixel)
            && !besides.touchZoneRect.Contains(pixel) && !besides.isSpared(pixel)
        : touchZoneRect.Contains(pixel));

    private bool isSpared(Vector2 pixel)
    {
        foreach (Element element in spared)
        {
            if (element.IsAlive() && element.Object.IsActive && element.Contains(pixel))
            {
                return true;
            }
        }

        return false;
    }

    private static Vector2 positionOf(Transform place) => new(place.Position.X, place.Position.Y);

    private static void place(SceneObject? part, Vector2 pixel)
    {
        if (part.IsAlive())
        {
            part.Transform.Position = new Vector3(pixel, part.Transform.Position.Z);
        }
    }

    private void take(Touch touch)
    {
        currentFingerId = touch.FingerId;
        fingerTouching(true);
        if (snapsToFinger)
        {
            place(stick, touch.Position);
            place(stickBase, touch.Position);
        }

        previousPosition = touch.Position;
    }
}
