namespace Tarnwick.Game;

/// <summary>
/// An on-screen stick: grabbed inside its touch zone, read as an axis. Its lengths are canvas units, which are pixels on a screen of the
/// canvas's own size, so that it fits the hand on every screen.
/// </summary>
[Order(-75)]
public sealed partial class touchJoystick : Component
{
    /// <summary>The part of its reach by which a thumb moves that rests on it.</summary>
    private const float Rest = 0.3f;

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

    /// <summary>The fingers that began here, in the order in which they came.</summary>
    private readonly List<held> holding = [];
    private bool isNew;
    private Vector2 placedOn;

    /// <summary>Where the finger came down that holds the stick.</summary>
    private Vector2 start;

    /// <summary>The one that held it when a page or the pause hid it, and from where.</summary>
    private (held Finger, Vector2 Start)? last;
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

    private float reach => MathF.Max(dragDistance * pixelsPerUnit, 0.001f);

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

        Vector2 swipe = followFingers();
        if (holding.Count == 0 || !stickBase.IsAlive())
        {
            resetJoystickPosition();
            return false;
        }

        held leader = findLeader();
        if (currentFingerId != leader.finger)
        {
            lead(leader, leader.place);
        }

        Vector2 shownAt = positionOf(stickBase.Transform), difference = leader.place - (snapsToFinger ? start : shownAt);
        difference = difference.Length() > reach ? Vector2.Normalize(difference) * reach : difference;
        place(stick, shownAt + difference);
        currentAxisValue = touchPad
            ? swipe / reach * new Vector2(touchPadHorizontalExtraValue, touchPadVerticalExtraValue) : difference / reach;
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
        holding.Clear();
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

        moveJoystick();
        foreach (Touch touch in fingers.on(Scene))
        {
            // A finger may rest here already, such as the one that closed the page over the stick.
            bool isHere = touch.Phase == TouchPhase.Began || (isNew && touch.Phase != TouchPhase.Ended && isPressing(touch));
            if (isHere && isFor(touch.Position))
            {
                take(touch);
            }
        }

        (isNew, last) = (false, null);
    }

    protected override void OnEnable() => isNew = true;

    /// <summary>Nobody sees the finger leave while the stick is off.</summary>
    protected override void OnDisable()
    {
        if (touching)
        {
            last = holding.Count > 0 ? (findLeader(), start) : null;
            resetJoystickPosition();
        }
    }

    /// <summary>A swipe that begins on a button turns the view, but nobody walks because he pressed one.</summary>
    private bool isFor(Vector2 pixel) => !isSpared(pixel) && (besides.IsAlive()
        ? Object.GetInParents<Canvas>() is { } canvas && canvas.PixelArea.Contains(pixel)
            && !besides.isFor(pixel) && !besides.isSpared(pixel)
        : touchZoneRect.Contains(pixel) && !isOnButton(pixel));

    private bool isOnButton(Vector2 pixel) => Scene.Find<inputManager>()?.buttons.isAt(pixel) == true;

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

    private bool isPressing(Touch touch) => touch.FingerId != InputState.MouseFinger || Scene.Input.IsHeld(KeyCode.Mouse0);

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
        holding.Add(new held(touch.FingerId, touch.Position, isOnButton(touch.Position)));
        if (!touching)
        {
            // Whoever pushed it on with his thumb walks on after a pause.
            bool goesOn = last is { } before && before.Finger.finger == touch.FingerId
                && Vector2.Distance(before.Finger.place, touch.Position) < reach * Rest;
            lead(holding[^1], goesOn ? last!.Value.Start : touch.Position);
        }
    }

    /// <summary>Returns how far all together moved since the last frame: whichever of them swipes, turns the view.</summary>
    private Vector2 followFingers()
    {
        Vector2 way = Vector2.Zero;
        for (int i = holding.Count - 1; i >= 0; i--)
        {
            if (getTouch(holding[i].finger) is { Phase: not TouchPhase.Ended } touch)
            {
                way += touch.Position - holding[i].place;
                holding[i] = holding[i] with { place = touch.Position };
            }
            else
            {
                holding.RemoveAt(i);
            }
        }

        return way;
    }

    /// <summary>Whoever only holds a button leaves the stick to another finger.</summary>
    private held findLeader()
    {
        foreach (held one in holding)
        {
            if (!one.isOnButton)
            {
                return one;
            }
        }

        return holding[0];
    }

    /// <param name="from">Where it rests without a push.</param>
    private void lead(held one, Vector2 from)
    {
        currentFingerId = one.finger;
        fingerTouching(true);
        if (snapsToFinger)
        {
            // Below its own place lie the health and the rounds that are left: it covers them for no finger.
            start = from;
            Vector2 shownAt = touchPad ? start : start with { Y = MathF.Max(start.Y, positionOf(Transform).Y) };
            place(stick, shownAt);
            place(stickBase, shownAt);
        }
    }

    private readonly record struct held(int finger, Vector2 place, bool isOnButton);
}
