namespace Tarnwick.Game;

/// <summary>The surface below a vehicle. Round ones decide in every step where down is.</summary>
public sealed class vehicleFooting : ComponentPart<vehicleGravityControl>
{
    /// <summary>The height at which a leap on a planet still ends on it.</summary>
    private const float Reach = 25f;

    private readonly List<RayHit> hits = [];

    /// <summary>How quickly up goes over to a surface that leans much.</summary>
    public float circumnavigateRotationSpeed = 10f;

    /// <summary>Up goes over to it in a straight line, slower at both ends, instead of along an arc.</summary>
    public bool useLerpRotation;

    /// <summary>Round things are followed also by whoever only drives onto them; else by the power alone.</summary>
    public bool circumnavigateCurrentSurfaceActive;

    /// <summary>Degrees that a vehicle may lean on its way through the air round a planet: from then on it turns along.</summary>
    public float minAngleDifferenceToAdhereToSurface = 4f;

    public bool OnGround { get; private set; }

    /// <summary>The last surface was one to drive round on.</summary>
    public bool circumnavigableSurfaceFound { get; private set; }

    /// <summary>The last surface moves, and takes the vehicle's up along.</summary>
    internal bool isOnMovingSurface { get; private set; }

    public SceneObject? currentObjectBelowVehicle { get; private set; }

    /// <summary>On a small planet a fast vehicle would take off: so much more pulls it down, in metres a second squared.</summary>
    internal float hold { get; private set; }

    /// <summary>The nearest solid thing that is neither the vehicle nor loose.</summary>
    internal bool look(Vector3 origin, Vector3 direction, float length, out RayHit nearest)
    {
        Physics.RayCastAll(origin, direction, hits, length, Owner.settings.layer);
        nearest = default;
        float least = float.PositiveInfinity;
        foreach (RayHit hit in hits)
        {
            bool isSurface = surfaceProbes.isFirm(hit.Collider) && !hit.Collider.Transform.IsAtOrBelow(Owner.vehicle);
            if (isSurface && hit.Distance < least)
            {
                (nearest, least) = (hit, hit.Distance);
            }
        }

        return float.IsFinite(least);
    }

    internal void land(in RayHit hit)
    {
        circumnavigableSurfaceFound = hit.Object.Tag == Owner.settings.tagForCircumnavigate;
        isOnMovingSurface = hit.Object.Tag == Owner.settings.tagForMovingObjects;
    }

    internal void leave()
    {
        OnGround = circumnavigableSurfaceFound = isOnMovingSurface = false;
        hold = 0f;
    }

    internal void check()
    {
        if (Owner.flight.powerActivated || Owner.turning.rotating)
        {
            OnGround = false;
            return;
        }

        Vector3 centre = Owner.centre;
        OnGround = look(centre, -Owner.currentNormal, Owner.settings.rayDistance, out RayHit below);
        currentObjectBelowVehicle = OnGround ? below.Object : null;
        if (OnGround && (circumnavigateCurrentSurfaceActive || Owner.flight.hasOwnGravity))
        {
            // Else, who falls as the world does only drives over it.
            land(below);
        }

        if (isOnMovingSurface && OnGround)
        {
            Owner.setNormal(below.Normal);
        }
        else if (!circumnavigableSurfaceFound && hold > 0f)
        {
            hold = 0f;
            Owner.setNormal(Owner.currentNormal);
        }

        if (circumnavigableSurfaceFound && (OnGround || look(centre, -Owner.currentNormal, Reach, out below)))
        {
            Bounds planet = below.Collider.Bounds;
            Vector3 up = below.Collider is SphereCollider ? (centre - planet.Centre).Normalized() : below.Normal;
            hold = MathF.Min(Owner.body.Velocity.OnPlane(up).LengthSquared() / MathF.Max(planet.Size.X * 0.5f, 1f) * 1.2f, 120f);

            // An up that lags behind would pull the vehicle ahead, faster and faster.
            bool isFlat = Maths.Angle(Owner.currentNormal, up) < 20f;
            float share = pace.glide(circumnavigateRotationSpeed, Time.Delta);
            Owner.setNormal(isFlat ? up
                : useLerpRotation ? Maths.Lerp(Owner.currentNormal, up, share) : Maths.Slerp(Owner.currentNormal, up, share));
            if (!OnGround)
            {
                turnAlong(share);
            }
        }
    }

    /// <summary>Whoever leaps far comes down on his wheels, not on his nose.</summary>
    private void turnAlong(float share)
    {
        if (Maths.Angle(Owner.vehicle.Up, Owner.currentNormal) > minAngleDifferenceToAdhereToSurface)
        {
            Quaternion upright = vehicleTurn.stand(Owner.vehicle, Owner.currentNormal);
            Owner.vehicle.Rotation = Rotation.Slerp(Owner.vehicle.Rotation, upright, share);
            Owner.body.AngularVelocity *= 1f - share;
        }
    }
}
