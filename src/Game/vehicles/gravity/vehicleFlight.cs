namespace Tarnwick.Game;

/// <summary>The gravity power: the vehicle flies ahead until it meets a surface, and drives on there.</summary>
public sealed class vehicleFlight : ComponentPart<vehicleGravityControl>
{
    /// <summary>Metres and seconds: what sees nothing so far ahead for so long flies, or falls, out of the level.</summary>
    internal const float Sight = 400f;
    internal const float Patience = 1.5f;

    /// <summary>A fast fall shakes the driver's view.</summary>
    public bool shakeCameraOnHighFallSpeed = true;
    public float minSpeedToShakeCamera = 10f;

    /// <summary>Wider than the vehicle, and there only in flight or in a long fall: what it touches is the surface to land on.</summary>
    public Collider? gravityCenterCollider;

    /// <summary>The part of its speed along a surface with which it drives on there.</summary>
    private const float Kept = 0.3f;

    /// <summary>Seconds after which it is off the ground from which it was launched.</summary>
    private const float SecondsToLeave = 0.4f;

    /// <summary>Metres beyond a touched edge at which one looks for its surface.</summary>
    private const float Within = 0.15f;

    /// <summary>Metres above the ground that it left from which on that is a goal as any other.</summary>
    private const float Clearance = 4f;

    /// <summary>Metres a second that the power gives to a ton for each unit of its speed.</summary>
    private const float Launch = 9.8f;

    /// <summary>Metres a second: faster than this it flies only ahead, neither up nor down, and no fall goes on growing.</summary>
    internal const float FastestRise = 40f;

    /// <summary>The share of the way to another velocity that it takes each second.</summary>
    internal const float Response = 2f;

    /// <summary>Where it flies, 1 long.</summary>
    internal Vector3 forwardAxisMovement { get; private set; }

    /// <summary>Where it flies, until its driver steers it elsewhere.</summary>
    private Vector3? goal;

    /// <summary>A point of the ground that it leaves, and its up: no landing before it was high above.</summary>
    private (Vector3 Point, Vector3 Up)? left;

    /// <summary>Whoever drove on the ground still holds his keys: those don't steer the flight.</summary>
    private bool canSteer;
    private double launchedAt;
    private double lastHope;
    private bool isFalling;

    /// <summary>On its way to a surface.</summary>
    public bool powerActivated { get; private set; }

    /// <summary>The vehicle doesn't fall as the world does, or is on its way to where it won't.</summary>
    public bool hasOwnGravity =>
        powerActivated || Owner.footing.circumnavigableSurfaceFound || Owner.footing.isOnMovingSurface
        || !Owner.isUsingRegularGravity();

    public bool isGravityPowerActive() => hasOwnGravity;

    /// <summary>The driver asks for more speed, on the way to a surface or down to one.</summary>
    public bool accelerating { get; private set; }

    /// <summary>The power takes hold of a heavy vehicle the more.</summary>
    internal float grip => Owner.body.Mass / MathF.Max(1f, Owner.settings.massDivider);

    private bool hasLeft => Time.Now > launchedAt + SecondsToLeave;

    public bool checkDownSpeedActive { get; private set; } = true;

    public void setCheckDownSpeedActiveState(bool state) => checkDownSpeedActive = state;

    /// <summary>Launches it, or brings it back to where the world falls.</summary>
    public void inputToggleGravityControl() => inputEnableOrDisableGravityControl(!hasOwnGravity);

    public void inputEnableOrDisableGravityControl(bool state)
    {
        if (!Owner.gravityControlEnabled || !Owner.settings.canUseGravityControl)
        {
            return;
        }

        if (state)
        {
            Transform eye = Owner.vehicleCameraManager?.getCurrentCameraTransform() ?? Owner.vehicle;
            Vector3 ahead = eye.Forward, centre = Owner.centre,
                beside = eye.Position + (centre - eye.Position).Along(ahead);
            noteGround();
            bool isShown = Owner.footing.look(beside, ahead, Sight, out RayHit shown);

            // A view from above looks at the ground before the vehicle: what lies straight ahead is meant.
            activateGravityPower(
                isShown && isGoal(shown) ? shown.Point - centre : isShown ? ahead.OnPlane(Owner.currentNormal) : ahead, eye.Right);
        }
        else
        {
            deactivateGravityPower();
        }
    }

    public void inputIncreasOrDecreaseGravitySpeed(bool increase)
    {
        if (Owner.gravityControlEnabled && Owner.settings.canUseGravityControl
            && (powerActivated || Owner.search.searchingNewSurfaceBelow))
        {
            accelerating = increase;
            shake(true);
        }
    }

    public void activateGravityPower(Vector3 direction, Vector3 rightDirection)
    {
        forwardAxisMovement = direction.Normalized();
        Owner.search.search(false);
        powerActivated = true;
        accelerating = canSteer = false;
        launchedAt = lastHope = Time.Now;
        noteGround();
        goal = Owner.footing.look(Owner.centre, forwardAxisMovement, Sight, out RayHit ahead) && isGoal(ahead)
            ? ahead.Point : null;
        Owner.footing.leave();
        Owner.bear();
        Owner.setGravityControlEnabledEvent.Raise(true);
        shake(true);

        // Off the ground first, or the wheels would hold it.
        Owner.body.Velocity += Owner.currentNormal * 4f;
    }

    public void deactivateGravityPower()
    {
        if (!hasOwnGravity)
        {
            return;
        }

        end();
        Owner.footing.leave();
        if (Owner.isUsingRegularGravity())
        {
            // Without what held it on a planet.
            Owner.setNormal(Owner.regularGravity);
        }
        else
        {
            Owner.turning.begin(Owner.regularGravity, Owner.body.Velocity);
        }
    }

    internal void advance()
    {
        spread(powerActivated ? hasLeft
            : Owner.search.searchingNewSurfaceBelow && Vector3.Dot(Owner.body.Velocity, Owner.currentNormal) < -1f);
        if (!powerActivated)
        {
            feelFall();
            return;
        }

        if (!hasHope())
        {
            deactivateGravityPower();
            return;
        }

        Vector2 push = Owner.steering;
        Transform eye = Owner.vehicleCameraManager?.getCurrentCameraTransform() ?? Owner.vehicle;
        canSteer |= push == Vector2.Zero;
        push = canSteer ? push : Vector2.Zero;
        goal = push == Vector2.Zero ? goal : null;
        if (left is { } ground && Vector3.Dot(Owner.centre - ground.Point, ground.Up) > Clearance)
        {
            left = null;
        }

        forwardAxisMovement = goal is { } there ? (there - Owner.centre).Normalized() : forwardAxisMovement;
        Owner.body.Velocity = Maths.Lerp(
            Owner.body.Velocity, wanted((eye.Right * push.X) + (eye.Up * push.Y)), pace.glide(Response, Time.Delta));
        Owner.body.AngularVelocity *= 1f - pace.glide(4f, Time.Delta);

        Vector3 way = Owner.body.Velocity;
        float reach = Owner.settings.vehicleRadius + (way.Length() * Time.Delta);
        if (way.LengthSquared() > 1f && Owner.footing.look(Owner.centre, way, reach, out RayHit hit) && isGoal(hit))
        {
            land(hit);
        }
        else if (hasLeft && Owner.footing.look(Owner.centre, -Owner.vehicle.Up, Owner.settings.rayDistance, out hit)
            && isGoal(hit))
        {
            // The car's wheels are down again, or they roll along what it only grazes.
            land(hit);
        }
    }

    /// <summary>The velocity that the power and its driver want.</summary>
    private Vector3 wanted(Vector3 push)
    {
        vehicleGravityControl.otherSettings settings = Owner.settings;
        float ahead = ((settings.speed * Launch) + (accelerating ? settings.accelerateSpeed : 0f)) * grip;
        Vector3 aside = push * (settings.speed * settings.speed * grip);
        float rise = MathF.Abs(Vector3.Dot((forwardAxisMovement * ahead) + aside, Owner.vehicle.Up));
        return (forwardAxisMovement * (ahead - Maths.Clamp(rise - FastestRise, 0f, ahead))) + aside;
    }

    /// <summary>The vehicle grazed something: there it stays.</summary>
    internal void touch(Collision collision)
    {
        if (!powerActivated || !hasLeft || collision.Points.Count == 0)
        {
            return;
        }

        Vector3 centre = Owner.centre, way = collision.Points[0] - (collision.Normal * Within) - centre;
        if (Owner.footing.look(centre, way, way.Length() + Within, out RayHit hit) && isGoal(hit))
        {
            land(hit);
        }
    }

    internal void spread(bool state) => gravityCenterCollider.OrNull()?.Enabled = state;

    private void noteGround()
    {
        Vector3 up = Owner.currentNormal;
        left = Owner.footing.look(Owner.centre, -up, Owner.settings.rayDistance, out RayHit below)
            ? (below.Point, up) : null;
    }

    /// <summary>The vehicle isn't the ground from which it was launched, whatever that consists of.</summary>
    private bool isGoal(in RayHit hit) =>
        left is not { } ground || Maths.Angle(hit.Normal, ground.Up) > 30f
        || MathF.Abs(Vector3.Dot(hit.Point - ground.Point, ground.Up)) > 1f;

    /// <summary>The vehicle gets on, and something lies ahead.</summary>
    private bool hasHope()
    {
        if (Owner.body.Velocity.LengthSquared() > 1f
            && (goal != null
                || (Owner.footing.look(Owner.centre, forwardAxisMovement, Sight, out RayHit ahead) && isGoal(ahead))))
        {
            lastHope = Time.Now;
        }

        return Time.Now < lastHope + Patience;
    }

    private void land(in RayHit hit)
    {
        end();
        Owner.footing.land(hit);
        Vector3 afterwards = Owner.body.Velocity.OnPlane(hit.Normal) * Kept;
        if (Maths.Approximately(hit.Normal, Owner.currentNormal))
        {
            Owner.body.Velocity = afterwards;
        }
        else
        {
            Owner.turning.begin(hit.Normal, afterwards);
        }
    }

    private void feelFall()
    {
        accelerating &= Owner.search.searchingNewSurfaceBelow;
        bool falls = accelerating || (checkDownSpeedActive && shakeCameraOnHighFallSpeed && !Owner.footing.OnGround
            && Vector3.Dot(Owner.body.Velocity, Owner.currentNormal) < -minSpeedToShakeCamera);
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
            Owner.bear();
            Owner.setGravityControlEnabledEvent.Raise(false);
            shake(false);
        }
    }

    private void shake(bool state) =>
        Owner.vehicleCameraManager?.usingBoost(state, accelerating ? "Quick Gravity Control" : "Regular Gravity Control");
}
