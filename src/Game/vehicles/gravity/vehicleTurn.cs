namespace Tarnwick.Game;

/// <summary>Turns a vehicle in the air until its wheels point to where it falls from then on.</summary>
public sealed class vehicleTurn : ComponentPart<vehicleGravityControl>
{
    /// <summary>Turns a second.</summary>
    private const float Usual = 2f;

    private Quaternion from;
    private Quaternion to;
    private Vector3 velocity;
    private Vector3? place;
    private float part = 1f;
    private bool isLanding;
    private float speed = Usual;

    public bool rotating => part < 1f;

    /// <summary>
    /// Onto a surface with this normal. On a slope the vehicle only stands as that leans; a wall or a ceiling is its ground from then on.
    /// It has its weight there, whoever took it.
    /// </summary>
    [ActsOnce]
    public void rotateVehicleToLandSurface(Vector3 hitNormal)
    {
        if (Maths.Angle(hitNormal, Owner.currentNormal) < upright.Slope)
        {
            turn(hitNormal, Vector3.Zero, arrival: null);
        }
        else
        {
            begin(hitNormal, Vector3.Zero);
        }

        isLanding = true;
    }

    /// <summary>The way to stand with this up that needs the least turning sideways.</summary>
    internal static Quaternion stand(Transform vehicle, Vector3 up)
    {
        Vector3 ahead = Vector3.Cross(vehicle.Right, up);
        return Rotation.Look(ahead.LengthSquared() > 0.01f ? ahead : vehicle.Forward.OnPlane(up), up);
    }

    /// <param name="normal">Up from now on.</param>
    /// <param name="velocityAfterwards">What the vehicle does when its wheels are down.</param>
    /// <param name="arrival">Where it stands then; left out, where it is.</param>
    /// <param name="haste">So many times as quickly as usual.</param>
    internal void begin(Vector3 normal, Vector3 velocityAfterwards, Vector3? arrival = null, float haste = 1f)
    {
        turn(normal, velocityAfterwards, arrival);
        speed = Usual * haste;
        Owner.setNormal(normal);
    }

    private void turn(Vector3 normal, Vector3 velocityAfterwards, Vector3? arrival)
    {
        isLanding = false;
        speed = Usual;
        place = arrival;
        from = Owner.vehicle.Rotation;
        to = stand(Owner.vehicle, normal);
        velocity = velocityAfterwards;
        part = 0f;
    }

    internal void advance()
    {
        if (!rotating)
        {
            return;
        }

        part = MathF.Min(1f, part + (speed * Time.Delta));
        Owner.vehicle.Rotation = Rotation.Slerp(from, to, Maths.Ease(part));
        if (place is { } there)
        {
            Owner.vehicle.Position = Maths.Lerp(Owner.vehicle.Position, there, part * part);
        }

        Owner.body.AngularVelocity = Vector3.Zero;
        Owner.body.Velocity = rotating ? Vector3.Zero : velocity;
        if (!rotating && isLanding)
        {
            Owner.pauseDownForce(false);
        }
    }
}
