namespace Tarnwick.Game;

/// <summary>The gravity power: the vehicle flies ahead until it meets a surface, and drives on there.</summary>
public sealed class vehicleFlight : ComponentPart<vehicleGravityControl>
{
    /// <summary>Seconds after which nothing can be expected ahead.</summary>
    private const float LongestFlight = 5f;

    /// <summary>A fast fall shakes the driver's view.</summary>
    public bool shakeCameraOnHighFallSpeed = true;
    public float minSpeedToShakeCamera = 10f;

    /// <summary>The part of its speed along a surface with which it drives on there.</summary>
    private const float Kept = 0.6f;

    /// <summary>Seconds after which it is off the ground from which it was launched.</summary>
    private const float SecondsToLeave = 0.4f;

    /// <summary>Metres beyond a touched edge at which one looks for its surface.</summary>
    private const float Within = 0.15f;

    private Vector3 forwardAxisMovement;
    private double launchedAt;
    private bool isFalling;

    /// <summary>On its way to a surface.</summary>
    public bool powerActivated { get; private set; }

    /// <summary>It doesn't fall as the world does.</summary>
    public bool hasOwnGravity { get; private set; }

    public bool accelerating { get; private set; }

    private bool hasLeft => Time.Now > launchedAt + SecondsToLeave;

    public bool checkDownSpeedActive { get; private set; } = true;

    public void setCheckDownSpeedActiveState(bool state) => checkDownSpeedActive = state;

    /// <summary>Launches it, or brings it back to where the world falls.</summary>
    public void inputToggleGravityControl() => inputEnableOrDisableGravityControl(!hasOwnGravity && Owner.isUsingRegularGravity());

    public void inputEnableOrDisableGravityControl(bool state)
    {
        if (!Owner.gravityControlEnabled || !Owner.settings.canUseGravityControl)
        {
            return;
        }

        if (state)
        {
            Transform eye = Owner.vehicleCameraManager?.getCurrentCameraTransform() ?? Owner.vehicle;
            activateGravityPower(eye.Forward, eye.Right);
        }
        else
        {
            deactivateGravityPower();
        }
    }

    public void inputIncreasOrDecreaseGravitySpeed(bool increase)
    {
        if (powerActivated)
        {
            accelerating = increase;
            shake(true);
        }
    }

    public void activateGravityPower(Vector3 direction, Vector3 rightDirection)
    {
        forwardAxisMovement = direction.Normalized();
        powerActivated = hasOwnGravity = true;
        accelerating = false;
        launchedAt = Time.Now;
        Owner.footing.leave();
        Owner.pull();
        Owner.setGravityControlEnabledEvent.Raise(true);
        shake(true);

        // Off the ground first, or the wheels would hold it.
        Owner.body.Velocity += Owner.currentNormal * 4f;
    }

    public void deactivateGravityPower()
    {
        if (!hasOwnGravity && Owner.isUsingRegularGravity())
        {
            return;
        }

        end();
        hasOwnGravity = false;
        Owner.footing.leave();
        if (Owner.isUsingRegularGravity())
        {
            Owner.pull();
        }
        else
        {
            Owner.turning.begin(Owner.regularGravity, Owner.body.Velocity);
        }
    }

    internal void advance()
    {
        if (!powerActivated)
        {
            feelFall();
            return;
        }

        if (Time.Now > launchedAt + LongestFlight)
        {
            deactivateGravityPower();
            return;
        }

        Vector2 push = Owner.actionManager?.getPlayerMovementAxis("keys") ?? Vector2.Zero;
        Transform eye = Owner.vehicleCameraManager?.getCurrentCameraTransform() ?? Owner.vehicle;
        float speed = Owner.settings.speed + (accelerating ? Owner.settings.accelerateSpeed : 0f);
        Vector3 wanted = (forwardAxisMovement * speed) + (((eye.Right * push.X) + (eye.Up * push.Y)) * (Owner.settings.speed * 0.6f));
        Owner.body.Velocity = Maths.Lerp(Owner.body.Velocity, wanted, pace.glide(3f, Time.Delta));
        Owner.body.AngularVelocity *= 1f - pace.glide(4f, Time.Delta);

        Vector3 way = Owner.body.Velocity;
        float reach = Owner.settings.vehicleRadius + (way.Length() * Time.Delta);
        if (way.LengthSquared() > 1f && Owner.footing.look(Owner.body.WorldCentreOfMass, way, reach, out RayHit hit))
        {
            land(hit);
        }
        else if (hasLeft && Owner.footing.look(Owner.body.WorldCentreOfMass, -Owner.vehicle.Up, Owner.settings.rayDistance, out hit))
        {
            // Its wheels are down again, or they roll along what it only grazes.
            land(hit);
        }
    }

    /// <summary>It grazed something: there it stays.</summary>
    internal void touch(Collision collision)
    {
        if (!powerActivated || !hasLeft || collision.Points.Count == 0)
        {
            return;
        }

        Vector3 centre = Owner.body.WorldCentreOfMass, way = collision.Points[0] - (collision.Normal * Within) - centre;
        if (Owner.footing.look(centre, way, way.Length() + Within, out RayHit hit))
        {
            land(hit);
        }
    }

    private void land(in RayHit hit)
    {
        end();
        Owner.footing.land(hit);
        hasOwnGravity = !Maths.Approximately(hit.Normal, Owner.regularGravity);
        if (Maths.Approximately(hit.Normal, Owner.currentNormal))
        {
            Owner.pull();
        }
        else
        {
            Owner.turning.begin(hit.Normal, Owner.body.Velocity.OnPlane(hit.Normal) * Kept);
        }
    }

    private void feelFall()
    {
        bool falls = checkDownSpeedActive && shakeCameraOnHighFallSpeed && !Owner.footing.OnGround
            && Vector3.Dot(Owner.body.Velocity, Owner.currentNormal) < -minSpeedToShakeCamera;
        if (falls != isFalling)
        {
            isFalling = falls;
            shake(falls);
        }
    }

    private void end()
    {
        if (powerActivated)
        {
            powerActivated = accelerating = false;
            Owner.setGravityControlEnabledEvent.Raise(false);
            shake(false);
        }
    }

    private void shake(bool state) =>
        Owner.vehicleCameraManager?.usingBoost(state, accelerating ? "Quick Gravity Control" : "Regular Gravity Control");
}
