namespace Tarnwick.Game;

/// <summary>Where a thing hangs before the view, nearer or farther, and when it is lost. A hand and a tool differ in this alone.</summary>
public sealed class holdPlace : ComponentPart<Component>
{
    /// <summary>Seconds until a thing that comes near counts as held.</summary>
    private const float ArrivalSeconds = 0.5f;

    /// <summary>So long the speed of the zoom counts at each notch of the mouse wheel.</summary>
    private const float NotchSeconds = 0.05f;

    private float timer;
    private float zoom;

    /// <summary>As seen from the eye.</summary>
    private Vector3 fixedPlace;

    /// <summary>Metres from the camera; the thing's width comes on top.</summary>
    public float holdDistance = 3f;

    /// <summary>What is held back so far from the camera is lost.</summary>
    public float maxDistanceHeld = 4f;

    /// <summary>The thing stays where it was taken, as seen from the eye, instead of coming to the middle of the view.</summary>
    public bool grabInFixedPosition;

    /// <summary>Metres before the eye; away, it goes by <see cref="holdDistance"/> at most.</summary>
    public float closestHoldDistanceInFixedPosition;
    public bool rotateToCameraInFixedPosition;

    /// <summary>The thing turns with the view.</summary>
    public bool rotateToCameraInFreePosition;

    /// <summary>Parts a second in which it does so; 0 as fast as it can.</summary>
    public float rotationSpeed;
    public bool canUseZoomWhileGrabbed;

    /// <summary>Metres a second.</summary>
    public float zoomSpeed;

    /// <summary>Metres from the camera; left out, it is <see cref="maxDistanceHeld"/>.</summary>
    public float maxZoomDistance;
    public float minZoomDistance;

    /// <summary>The thing has arrived: it can be thrown, and lost.</summary>
    [NotLevelData]
    public bool grabbed { get; private set; }

    /// <summary>Metres by which it may be farther away than usual.</summary>
    internal float play { get; init; }

    /// <summary>One notch of the mouse wheel.</summary>
    public void inputZoomObject(bool zoomIn)
    {
        if (canUseZoomWhileGrabbed)
        {
            move((zoomIn ? 1f : -1f) * NotchSeconds);
        }
    }

    /// <summary>For each frame of a key that is held.</summary>
    /// <param name="zoomType">Above 0, the thing moves away.</param>
    public void changeGrabbedZoom(int zoomType) => move(MathF.Sign(zoomType) * Time.Delta);

    internal void begin(heldThing thing, Transform eye)
    {
        fixedPlace = eye.ToLocalPoint(thing.middle);
        (timer, zoom, grabbed) = (0f, 0f, false);
    }

    internal void arrive() => grabbed = true;

    internal void end() => grabbed = false;

    /// <summary>Brings what is held at its fixed place before the middle of the view.</summary>
    internal void centre(heldThing thing, Transform eye, Transform? holder)
    {
        fixedPlace = new Vector3(0f, 0f, findDistance(thing, eye, holder));

        // On its way it can't be lost.
        (timer, zoom, grabbed) = (0f, 0f, false);
    }

    /// <summary>In each frame. What hangs behind a pillar is lost, once it was there: then this is false.</summary>
    /// <param name="holder">Who is between the eye and the thing; null in first person.</param>
    /// <param name="turnsWithView">Nothing else turns it.</param>
    internal bool follow(heldThing thing, Transform eye, Transform? holder, bool turnsWithView = true)
    {
        float distance = findDistance(thing, eye, holder);
        Vector3 ahead = new(0f, 0f, distance);
        if (grabInFixedPosition)
        {
            ahead = fixedPlace with { Z = MathF.Max(fixedPlace.Z + zoom, closestHoldDistanceInFixedPosition) };
            distance = fixedPlace.Length() + holdDistance;
        }

        thing.place = eye.ToWorldPoint(ahead);
        if (turnsWithView && (grabInFixedPosition ? rotateToCameraInFixedPosition : rotateToCameraInFreePosition))
        {
            thing.turn = rotationSpeed > 0f
                ? Rotation.Slerp(thing.turn, eye.Rotation, pace.glide(rotationSpeed, Time.Delta)) : eye.Rotation;
        }

        // Things larger than usual, and views from farther away, have the same play.
        float farthest = MathF.Max(maxDistanceHeld, distance + MathF.Max(0.5f, maxDistanceHeld - usual(thing))) + play;
        bool isNear = Vector3.Distance(thing.middle, eye.Position) <= farthest;
        timer += Time.Delta;
        bool isLost = grabbed && !isNear;
        grabbed |= isNear && timer > ArrivalSeconds;
        return !isLost;
    }

    private float usual(heldThing thing) => holdDistance + thing.width;

    private float findDistance(heldThing thing, Transform eye, Transform? holder)
    {
        float distance = usual(thing), shift = grabInFixedPosition ? 0f : zoom;
        return thing.extraDistance + (holder == null ? distance + shift
            : thing.distanceBefore(holder, eye, thing.distanceBefore(holder, eye, distance) + shift));
    }

    private void move(float seconds)
    {
        if (grabInFixedPosition)
        {
            zoom = MathF.Max(MathF.Min(zoom + (seconds * zoomSpeed), holdDistance), closestHoldDistanceInFixedPosition - fixedPlace.Z);
            return;
        }

        float farthest = maxZoomDistance > 0f ? maxZoomDistance : maxDistanceHeld;
        zoom = Maths.Clamp(holdDistance + zoom + (seconds * zoomSpeed), MathF.Min(minZoomDistance, farthest), farthest) - holdDistance;
    }
}
