namespace Tarnwick.Game;

/// <summary>Feels for the edge of a wall, and marks where the hands hold it and where the character will stand.</summary>
public sealed class ledgeProbe : ComponentPart<climbLedgeSystem>
{
    private const int MostSteps = 100;

    /// <summary>Degrees from level ground. What rises less isn't a wall to hold on to, but a slope.</summary>
    private const float FlattestWall = 65f;

    /// <summary>Metres that the ground may rise or fall from the edge to where the feet end.</summary>
    private const float MostRise = 0.4f;

    private const float HandsBreadth = 0.15f;

    /// <summary>From here, straight ahead, the wall must be; a hand's breadth higher it must have ended.</summary>
    public Transform? climbLedgeRayPosition;

    /// <summary>Looks down onto the top of the wall.</summary>
    public Transform? climbLedgeRayDownPosition;

    /// <summary>Where the hands hold the edge. It leaves its parent at the start.</summary>
    public Transform? holdLedgeZone;

    /// <summary>Where the character stands after the climb. It leaves its parent at the start.</summary>
    public Transform? climbLedgZone;
    public float climbLedgeRayForwardDistance = 1f;
    public float climbLedgeRayDownDistance = 1f;
    public LayerMask layerMaskToCheck;
    public Vector3 climbLedgeTargetPositionOffsetThirdPerson;
    public Vector3 climdLedgeTargetPositionOffsetFirstPerson;

    /// <summary>Parts of the usual way from the edge to where the feet end.</summary>
    private static readonly float[] Steps = [1f, 0.65f];

    private readonly List<RayHit> hits = [];
    private float originalClimbLedgeRayForwardDistance;
    private float originalClimbLedgeRayDownDistance;
    private Vector3 checkDownRaycastOffset;

    [BeginsAnew("what he felt last")] public Vector3 surfaceFoundNormal { get; private set; }

    internal bool isComplete =>
        climbLedgeRayPosition.IsAlive() && climbLedgeRayDownPosition.IsAlive() && holdLedgeZone.IsAlive() && climbLedgZone.IsAlive();

    /// <summary>What the hands found last.</summary>
    internal Collider? hold { get; private set; }

    /// <summary>Metres from the feet up to the edge.</summary>
    internal float topHeight { get; private set; }

    /// <summary>A distance of 0 leaves the usual one.</summary>
    public void setNewRaycastDistance(float forwardDistance, float downDistance, Vector3 newCheckDownRaycastOffset)
    {
        if (Owner.rules.checkForLedgeZonesActive)
        {
            climbLedgeRayForwardDistance = forwardDistance > 0f ? forwardDistance : originalClimbLedgeRayForwardDistance;
            climbLedgeRayDownDistance = downDistance > 0f ? downDistance : originalClimbLedgeRayDownDistance;
            checkDownRaycastOffset = newCheckDownRaycastOffset;
        }
    }

    public void setOriginalRaycastDistance() =>
        setNewRaycastDistance(originalClimbLedgeRayForwardDistance, originalClimbLedgeRayDownDistance, Vector3.Zero);

    internal void start()
    {
        originalClimbLedgeRayForwardDistance = climbLedgeRayForwardDistance;
        originalClimbLedgeRayDownDistance = climbLedgeRayDownDistance;
        holdLedgeZone!.SetParent(null, keepPose: true);
        climbLedgZone!.SetParent(null, keepPose: true);
    }

    internal void removeMarkers()
    {
        Scene.Destroy(holdLedgeZone.OrNull()?.Object);
        Scene.Destroy(climbLedgZone.OrNull()?.Object);
    }

    /// <summary>The nearest thing that holds; triggers don't.</summary>
    internal bool cast(Vector3 origin, Vector3 direction, float distance, out RayHit nearest)
    {
        Physics.RayCastAll(origin, direction, hits, distance, layerMaskToCheck);
        nearest = default;
        bool isFound = false;
        foreach (RayHit hit in hits)
        {
            if (!hit.Collider.IsTrigger && (!isFound || hit.Distance < nearest.Distance))
            {
                nearest = hit;
                isFound = true;
            }
        }

        return isFound;
    }

    /// <summary>A thin wall ends before the usual reach.</summary>
    private bool feelDown(Vector3 above, float reach, out RayHit floor) =>
        cast(above, -Transform.Up, reach, out floor) || cast(above - (Transform.Forward * HandsBreadth), -Transform.Up, reach, out floor);

    /// <summary>Is there a wall ahead to hold on to? Loose things aren't.</summary>
    internal bool findWall()
    {
        bool isFound = cast(climbLedgeRayPosition!.Position, climbLedgeRayPosition.Forward, climbLedgeRayForwardDistance, out RayHit hit);
        Owner.rules.see(isFound ? hit.Object : null);
        if (!isFound || isLoose(hit))
        {
            return false;
        }

        hold = hit.Collider;
        surfaceFoundNormal = hit.Normal;
        return true;
    }

    /// <summary>Below the hands of who holds it already.</summary>
    internal bool findHold(Vector3 hands, Quaternion turn)
    {
        Vector3 ahead = turn.Rotate(Vector3.Forward) * HandsBreadth, below = hands - (turn.Rotate(Vector3.UnitY) * HandsBreadth * 2f);
        bool isFound = cast(below - (ahead * 2f), ahead, HandsBreadth * 4f, out RayHit hit);
        (hold, surfaceFoundNormal) = isFound ? (hit.Collider, hit.Normal) : (hold, surfaceFoundNormal);
        return isFound;
    }

    internal bool findLedge()
    {
        if (!findWall() || Owner.rules.stopGrabLedge)
        {
            return false;
        }

        Transform eye = climbLedgeRayPosition!, above = climbLedgeRayDownPosition!;
        Vector3 offset = Owner.rules.ledgeZoneFound ? inWorld(checkDownRaycastOffset) : Vector3.Zero;
        bool isWallOver = !cast(eye.Position + (eye.Up * 0.3f), eye.Forward, climbLedgeRayForwardDistance, out _);
        if (!isWallOver || !feelDown(above.Position + offset, climbLedgeRayDownDistance, out RayHit hit)
            || !isEdge(surfaceFoundNormal, hit.Normal))
        {
            return false;
        }

        see(hit);
        return true;
    }

    /// <summary>An edge below the eyes, with free air over it. Nobody holds on to loose things.</summary>
    internal bool findLowEdge(out RayHit face)
    {
        face = default;
        Transform eye = climbLedgeRayPosition!;
        Vector3 above = eye.Position + (eye.Forward * climbLedgeRayForwardDistance), up = Transform.Up;
        if (cast(eye.Position, eye.Forward, climbLedgeRayForwardDistance, out _)
            || !feelDown(above, Vector3.Dot(above - Transform.Position, up), out RayHit floor) || isLoose(floor))
        {
            return false;
        }

        see(floor);
        Vector3 belowEdge = Transform.Position + (up * MathF.Max(topHeight - 0.08f, 0.02f));
        return cast(belowEdge, eye.Forward, climbLedgeRayForwardDistance, out face) && !isLoose(face) && isEdge(face.Normal, floor.Normal);
    }

    /// <summary>Goes up the wall to its edge, and over it to the first place to stand. False if there is none.</summary>
    internal bool markEdge()
    {
        Vector3 up = Transform.Up, forward = Transform.Forward;
        Vector3 origin = climbLedgeRayPosition!.Position;
        for (int i = 0; i < MostSteps && cast(origin, climbLedgeRayPosition.Forward, climbLedgeRayDownDistance, out RayHit face); i++)
        {
            holdLedgeZone!.Position = face.Point + (up * 0.08f);
            origin += up * 0.05f;
        }

        origin = climbLedgeRayPosition.Position + (up * 0.4f);
        for (float ahead = 0f; ahead <= climbLedgeRayForwardDistance + 0.1f; ahead += 0.05f)
        {
            if (cast(origin + (forward * ahead), -climbLedgeRayDownPosition!.Up, climbLedgeRayDownDistance, out RayHit floor))
            {
                // The hands lie on the top itself, however coarse the steps up the wall were.
                holdLedgeZone!.Position += up * (Vector3.Dot(floor.Point - holdLedgeZone.Position, up) + 0.08f);
                return markTop(floor.Point, inWorld(
                    Owner.character.firstPersonActive
                        ? climdLedgeTargetPositionOffsetFirstPerson : climbLedgeTargetPositionOffsetThirdPerson));
            }
        }

        return false;
    }

    /// <summary>
    /// Behind an edge the ground may go on rising or falling: the feet end on it. On top of a thin wall they end nearer to the edge.
    /// </summary>
    private bool markTop(Vector3 edge, Vector3 way)
    {
        Vector3 up = Transform.Up;
        foreach (float part in Steps)
        {
            Vector3 place = edge + (way * part);
            if (cast(place + (up * MostRise), -up, MostRise * 2f, out RayHit ground)
                && !Owner.character.footing.isTooSteep(Maths.Angle(ground.Normal, up)))
            {
                climbLedgZone!.Position = ground.Point;
                return true;
            }
        }

        climbLedgZone!.Position = edge + way;
        return false;
    }

    /// <summary>
    /// Whatever stops a walker stops a climber: his body has to get up beside the wall, over its edge, and upright there.
    /// </summary>
    internal bool hasRoomToStand() => hasRoom(amongOthers: false);

    /// <summary>Whoever stands up there, or what lies there, may be gone when he climbs: he can hang from the edge all the same.</summary>
    internal bool hasRoomLater() => hasRoom(amongOthers: true);

    private bool hasRoom(bool amongOthers)
    {
        CapsuleCollider shape = Owner.character.shape;
        Vector3 up = Transform.Up, top = climbLedgZone!.Position;
        float girth = shape.Radius * 0.8f, stoop = shape.Radius + 0.1f;
        Vector3 start = Transform.Position + (up * shape.Height * 0.5f), end = top + (up * stoop);
        Vector3 turn = start + (up * MathF.Max(0f, Vector3.Dot(end - start, up)));
        return isFree(start, turn) && isFree(turn, end) && isFree(end, top + (up * (shape.Height - girth)));

        bool isFree(Vector3 from, Vector3 to) =>
            !Physics.FeelWide(shape, from, girth, to - from, out RayHit hit, Vector3.Distance(from, to)) || (amongOthers && isLoose(hit));
    }

    internal bool markLowEdge(Vector3 edge, Vector3 ahead)
    {
        holdLedgeZone!.Position = edge;
        return markTop(edge, ahead * climbLedgeTargetPositionOffsetThirdPerson.Z);
    }

    internal void markWall()
    {
        if (cast(climbLedgeRayPosition!.Position, climbLedgeRayPosition.Forward, climbLedgeRayDownDistance, out RayHit hit))
        {
            holdLedgeZone!.Position = hit.Point + (Transform.Up * 0.08f);
        }
    }

    /// <summary>What moves by itself, such as a ferry, holds; what gives way when one pulls at it doesn't.</summary>
    internal static bool isLoose(in RayHit hit) => hit.Body is { IsKinematic: false };

    /// <summary>A steep wall that ends in ground to stand on: a hill has none.</summary>
    private bool isEdge(Vector3 wall, Vector3 top)
    {
        Vector3 up = Transform.Up;
        return Maths.Angle(wall, up) > FlattestWall && !Owner.character.footing.isTooSteep(Maths.Angle(top, up));
    }

    private void see(RayHit floor)
    {
        hold = floor.Collider;
        topHeight = Vector3.Dot(floor.Point - Transform.Position, Transform.Up);
    }

    internal Vector3 inWorld(Vector3 offset) => (Transform.Right * offset.X) + (Transform.Up * offset.Y) + (Transform.Forward * offset.Z);
}
