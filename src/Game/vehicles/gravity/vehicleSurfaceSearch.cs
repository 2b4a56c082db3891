namespace Tarnwick.Game;

/// <summary>
/// What a vehicle with a gravity of its own does where its ground ends: over the edge of a thing to drive round on it goes on down the
/// other side, and from a long fall it comes down on whatever lies below.
/// </summary>
public sealed class vehicleSurfaceSearch : ComponentPart<vehicleGravityControl>
{
    /// <summary>Degrees between two surfaces that make an edge.</summary>
    private const float Edge = 30f;

    public bool searchNewSurfaceOnHighFallSpeed = true;

    /// <summary>Follows round things over their edges, too.</summary>
    public bool checkSurfaceBelowLedge;
    public float surfaceBelowLedgeRaycastDistance = 3f;

    /// <summary>How quickly it turns over an edge: 10 takes half a second.</summary>
    public float belowLedgeRotationSpeed = 10f;

    /// <summary>From where, and which way, it looks for the other side of an edge. Left out, back from below its wheels.</summary>
    public Transform? surfaceBelowRaycastTransform;

    /// <summary>A child that is turned to where the vehicle goes, be it backwards; the look over the edge can be a child of it.</summary>
    public Transform? gravityAdherenceRaycastParent;

    private double lastOnGround;
    private double lastHope;

    public bool searchingNewSurfaceBelow { get; private set; }

    internal void advance()
    {
        if (Owner.footing.OnGround || Owner.flight.powerActivated || Owner.turning.rotating || Owner.body.IsWeightless)
        {
            lastOnGround = lastHope = Time.Now;
            search(false);
            return;
        }

        if (checkSurfaceBelowLedge && Owner.footing.circumnavigableSurfaceFound && Time.Now < lastOnGround + 0.3f)
        {
            goOverEdge();
        }
        else if (searchNewSurfaceOnHighFallSpeed && !Owner.isUsingRegularGravity() && Owner.flight.checkDownSpeedActive)
        {
            fall();
        }
    }

    /// <summary>Meanwhile its driver steers the fall, and not the vehicle.</summary>
    internal void search(bool state)
    {
        if (searchingNewSurfaceBelow != state)
        {
            searchingNewSurfaceBelow = state;
            Owner.setGravityControlEnabledEvent.Raise(state);
        }
    }

    private void goOverEdge()
    {
        Vector3 up = Owner.currentNormal, way = Owner.body.Velocity.OnPlane(up),
            below = Owner.centre - (up * Owner.settings.rayDistance);
        if (way.LengthSquared() < 0.2f)
        {
            return;
        }

        gravityAdherenceRaycastParent.OrNull()?.Rotation = Rotation.Look(way, up);
        (Vector3 from, Vector3 back) = surfaceBelowRaycastTransform.OrNull() is { } own ? (own.Position, own.Forward) : (below, -way);
        if (!Owner.footing.look(from, back, surfaceBelowLedgeRaycastDistance, out RayHit side) || Maths.Angle(side.Normal, up) < Edge)
        {
            return;
        }

        // Nose down, and all wheels below the edge.
        Owner.turning.begin(
            side.Normal, Rotation.FromTo(up, side.Normal).Rotate(way), side.Point - (up * (Owner.settings.vehicleRadius * 0.5f)),
            belowLedgeRotationSpeed / 10f);
    }

    private void fall()
    {
        if (Owner.footing.look(Owner.centre, -Owner.currentNormal, vehicleFlight.Sight, out _))
        {
            lastHope = Time.Now;
        }
        else if (Time.Now > lastHope + vehicleFlight.Patience)
        {
            // Nothing lies there: it falls as the world does again.
            Owner.flight.deactivateGravityPower();
            return;
        }

        float speed = -Vector3.Dot(Owner.body.Velocity, Owner.currentNormal);
        if (speed > Owner.settings.velocityToSearch)
        {
            search(true);
        }

        if (!searchingNewSurfaceBelow)
        {
            return;
        }

        float wanted = MathF.Min(speed + (Owner.flight.accelerating ? Owner.settings.accelerateSpeed : 0f), vehicleFlight.FastestRise);
        Vector3 more = Owner.currentNormal * (speed - wanted);
        if (Owner.vehicleCameraManager?.getCurrentCameraTransform() is { } eye)
        {
            Vector2 push = Owner.steering;
            more += ((eye.Right * push.X) + (eye.Forward * push.Y)).OnPlane(Owner.currentNormal)
                * (Owner.settings.speed * Owner.flight.grip);
        }

        Owner.body.Velocity += more * (vehicleFlight.Response * Time.Delta);

        float reach = Owner.settings.vehicleRadius + (speed * Time.Delta);
        if (Owner.footing.look(Owner.centre, -Owner.currentNormal, reach, out RayHit ground)
            && Maths.Angle(ground.Normal, Owner.currentNormal) > Edge)
        {
            Owner.footing.land(ground);
            Owner.turning.begin(ground.Normal, Vector3.Zero);
        }
    }
}
