namespace Tarnwick.Game;

/// <summary>
/// Which way a vehicle falls: as the world does, or to the wall, ceiling or planet that it drives on. Its power launches it ahead until it
/// meets a surface, to which it then sticks. Everything else, from wheels to the driver's view, asks the body for its up.
/// </summary>
[Order(-20)]
public sealed partial class vehicleGravityControl : Component
{
    public otherSettings settings = new();

    /// <summary>Off, nothing pulls the vehicle.</summary>
    public bool useGravity = true;

    /// <summary>Away from the ground on which it usually drives.</summary>
    public Vector3 regularGravity = Vector3.Up;

    /// <summary>The level begins with the vehicle on a wall or a ceiling.</summary>
    public bool startWithNewGravity;

    /// <summary>Up is where the vehicle's roof is at the start; else <see cref="newGravityToStart"/>.</summary>
    public bool useVehicleRotation;

    /// <summary>Up is where the surface below it points.</summary>
    public bool adjustRotationToSurfaceFound;
    public Vector3 newGravityToStart;

    /// <summary>Whoever gets off keeps the vehicle's up, and stands on the same wall.</summary>
    public bool changeDriverGravityWhenGetsOff = true;

    /// <summary>Takes the direction that is up for the vehicle now.</summary>
    public SceneEvent<Vector3> setGravityNormalEvent = new();

    /// <summary>The power took the vehicle over, or gave it back.</summary>
    public SceneEvent<bool> setGravityControlEnabledEvent = new();

    [Partner] public Rigidbody? mainRigidbody { get => field.OrNull(); set; }
    [Partner] public vehicleHUDManager? HUDManager { get => field.OrNull(); set; }
    [Partner] public vehicleCameraController? vehicleCameraManager { get => field.OrNull(); set; }
    [Partner] public inputActionManager? actionManager { get => field.OrNull(); set; }

    [Part] internal readonly vehicleFooting footing = new();
    [Part] internal readonly vehicleTurn turning = new();
    [Part] internal readonly vehicleFlight flight = new();
    [Part] internal readonly vehicleSurfaceSearch search = new();

    private bool gravityForcePaused;
    private bool hasBegun;
    private Vector3 worldUp;

    public Vector3 currentNormal { get; private set; } = Vector3.Up;

    /// <summary>A driver is at the wheel.</summary>
    public bool gravityControlEnabled { get; private set; }

    internal Rigidbody body => mainRigidbody!;

    internal Transform vehicle => body.Transform;

    public Vector3 getCurrentNormal() => currentNormal;

    public bool isUsingRegularGravity() => Maths.Approximately(currentNormal, regularGravity);

    public bool changeDriverGravityWhenGetsOffActive() => changeDriverGravityWhenGetsOff;

    /// <summary>The vehicle was switched on or off. Without a driver, its power ends in the air.</summary>
    public void changeGravityControlState(bool state)
    {
        gravityControlEnabled = state;
        if (!state && flight.powerActivated)
        {
            flight.deactivateGravityPower();
        }
    }

    public void pauseDownForce(bool state)
    {
        useGravity = !state;
        pull();
    }

    public void setGravityForcePausedState(bool state)
    {
        gravityForcePaused = state;
        pull();
    }

    /// <summary>Turns the vehicle at once, so that this is up.</summary>
    public void setCustomNormal(Vector3 normal)
    {
        vehicle.Rotation = vehicleTurn.stand(vehicle, normal);
        setNormal(normal);
    }

    /// <summary>A loaded game begins with this up.</summary>
    internal void beginWith(Vector3 normal)
    {
        (startWithNewGravity, useVehicleRotation, adjustRotationToSurfaceFound) = (true, false, false);
        newGravityToStart = normal;
    }

    /// <summary>From now on it falls the other way.</summary>
    internal void setNormal(Vector3 normal)
    {
        currentNormal = normal.Normalized();
        pull();
        setGravityNormalEvent.Raise(currentNormal);
    }

    internal void pull()
    {
        body.OwnGravity = isUsingRegularGravity() && settings.gravityMultiplier == 1f && footing.hold == 0f ? null
            : -currentNormal * ((Physics.Gravity.Length() * settings.gravityMultiplier) + footing.hold);
        if (!useGravity || gravityForcePaused || flight.powerActivated)
        {
            body.HoldGravity(this, Vector3.Zero);
        }
        else
        {
            body.ReleaseGravity(this);
        }
    }

    protected override void OnStart()
    {
        if (!mainRigidbody.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: vehicleGravityControl finds no Rigidbody; it is switched off");
            Enabled = false;
            return;
        }

        hasBegun = true;
        worldUp = Physics.UsualUp;
        currentNormal = regularGravity;
        if (startWithNewGravity)
        {
            Vector3 normal = useVehicleRotation ? vehicle.Up : newGravityToStart;
            setCustomNormal(adjustRotationToSurfaceFound && footing.look(vehicle.Position, -normal, 100f, out RayHit hit) ? hit.Normal : normal);
        }
        else
        {
            setGravityNormalEvent.Raise(currentNormal);
        }
    }

    /// <summary>A rail that led it has let it go.</summary>
    protected override void OnEnable()
    {
        if (hasBegun && mainRigidbody.IsAlive())
        {
            pull();
        }
    }

    protected override void OnStep()
    {
        followWorld();
        footing.check();
        search.advance();
        turning.advance();
        flight.advance();
    }

    /// <summary>A power turned the world's gravity: who falls as the world does lands on his wheels there, too.</summary>
    private void followWorld()
    {
        if (worldUp == Physics.Up)
        {
            return;
        }

        bool falls = isUsingRegularGravity();
        regularGravity = Maths.Approximately(regularGravity, worldUp) ? Physics.Up : regularGravity;
        worldUp = Physics.Up;
        if (falls)
        {
            setNormal(regularGravity);
        }
    }

    protected override void OnCollisionEnter(Collision collision) => flight.touch(collision);

    protected override void OnCollisionStay(Collision collision) => flight.touch(collision);

    protected override void OnDisable()
    {
        if (mainRigidbody.IsAlive())
        {
            mainRigidbody.OwnGravity = null;
            mainRigidbody.ReleaseGravity(this);
        }
    }

    public sealed class otherSettings
    {
        /// <summary>What the vehicle can land on.</summary>
        public LayerMask layer = LayerMask.Of(0);

        /// <summary>Metres a second of its flight to a surface, and as much more while it accelerates.</summary>
        public float speed = 14f;
        public float accelerateSpeed = 14f;
        public float gravityMultiplier = 1f;

        /// <summary>How far below the vehicle the ground may be.</summary>
        public float rayDistance = 1.2f;

        /// <summary>Half of its length: so far from a surface it turns to land.</summary>
        public float vehicleRadius = 2.4f;

        /// <summary>The power is built in.</summary>
        public bool canUseGravityControl;

        /// <summary>Surfaces with this tag are followed all the way round.</summary>
        [NameOf<TagName>] public string tagForCircumnavigate = "sphere";
    }
}
