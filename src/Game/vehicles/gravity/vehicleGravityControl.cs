namespace Tarnwick.Game;

/// <summary>
/// Which way a vehicle falls: as the world does, or to the wall, ceiling or planet that it drives on. Its power launches it ahead until it
/// meets a surface, to which it then sticks. Everything else, from wheels to the driver's view, asks the body for its up.
/// </summary>
[Order(-20)]
public sealed partial class vehicleGravityControl : Component, IAnswersKeys
{
    /// <summary>Degrees on which it still stands as all others do.</summary>
    private const float SteepestGround = 50f;

    public otherSettings settings = new();

    /// <summary>Off, nothing pulls the vehicle.</summary>
    public bool useGravity = true;

    /// <summary>Away from the ground on which it usually drives. Left out, it is the up of the level.</summary>
    public Vector3 regularGravity;

    /// <summary>The level begins with the vehicle on a wall or a ceiling.</summary>
    [BeginsAnew("what the level begins with lies behind it")] public bool startWithNewGravity;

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
    private Vector3 worldUp;

    /// <summary>The vehicle's up, as its body has it.</summary>
    public Vector3 currentNormal => mainRigidbody?.Up ?? Physics.Up;

    /// <summary>A driver is at the wheel.</summary>
    public bool gravityControlEnabled { get; private set; }

    bool IAnswersKeys.isOn(string operation) => operation == nameof(inputToggleGravityControl) && flight.hasOwnGravity;

    internal Rigidbody body => mainRigidbody!;

    internal Transform vehicle => body.Transform;

    /// <summary>From here it feels for surfaces.</summary>
    internal Vector3 centre => settings.centerOfMass.OrNull()?.Position ?? body.WorldCentreOfMass;

    /// <summary>What the driver's hand says.</summary>
    internal Vector2 steering
    {
        get
        {
            Vector2 push = actionManager?.getPlayerMovementAxis("keys") ?? Vector2.Zero;
            return push.LengthSquared() > 1f ? Vector2.Normalize(push) : push;
        }
    }

    public Vector3 getCurrentNormal() => currentNormal;

    public bool isUsingRegularGravity() => Maths.Approximately(body.LastingUp, regularGravity);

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
        bear();
    }

    public void setGravityForcePausedState(bool state)
    {
        gravityForcePaused = state;
        bear();
    }

    /// <summary>Turns the vehicle at once, so that this is up.</summary>
    [ActsOnce]
    public void setCustomNormal(Vector3 normal)
    {
        vehicle.Rotation = vehicleTurn.stand(vehicle, normal);
        setNormal(normal);
    }

    /// <summary>It was put where it had rested: on a wall or a ceiling it holds on to that again.</summary>
    internal void standAgain()
    {
        bool isOnWall = Maths.Angle(vehicle.Up, regularGravity) > SteepestGround;
        setNormal(isOnWall && footing.look(centre, -vehicle.Up, settings.rayDistance * 2f, out RayHit wall) ? wall.Normal : regularGravity);
    }

    /// <summary>From now on it falls the other way.</summary>
    internal void setNormal(Vector3 normal)
    {
        normal = normal.Normalized();
        float usual = Physics.Gravity.Length(), strength = (usual * settings.gravityMultiplier) + footing.hold;
        body.OwnGravity = Maths.Approximately(normal, Physics.Up) && strength == usual ? null : normal * -strength;
        setGravityNormalEvent.Raise(normal);
    }

    /// <summary>Nothing pulls it in flight, or while somebody says so.</summary>
    internal void bear() => mainRigidbody?.Bear(this, !useGravity || gravityForcePaused || flight.powerActivated);

    protected override void OnStart()
    {
        if (!mainRigidbody.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: vehicleGravityControl finds no Rigidbody; it is switched off");
            Enabled = false;
            return;
        }

        regularGravity = regularGravity == Vector3.Zero ? Physics.UsualUp : regularGravity.Normalized();
        worldUp = Physics.UsualUp;
        bear();
        followWorld();
        if (startWithNewGravity)
        {
            Vector3 normal = useVehicleRotation ? vehicle.Up : newGravityToStart;
            setCustomNormal(
                adjustRotationToSurfaceFound && footing.look(vehicle.Position, -normal, 100f, out RayHit hit) ? hit.Normal : normal);
        }
        else
        {
            // A level or a saved game may have put it on a wall.
            setNormal(body.OwnGravity == null ? regularGravity : body.LastingUp);
        }
    }

    protected override void OnEnable()
    {
        bear();
        mainRigidbody?.FindsItsGround = search.searchNewSurfaceOnHighFallSpeed;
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

        bool falls = body.OwnGravity is not { } own || Maths.Approximately(-own.Normalized(), regularGravity);
        regularGravity = Maths.Approximately(regularGravity, worldUp) ? Physics.Up : regularGravity;
        worldUp = Physics.Up;
        if (falls)
        {
            setNormal(regularGravity);
        }
    }

    protected override void OnCollisionEnter(Collision collision) => flight.touch(collision);

    protected override void OnCollisionStay(Collision collision) => flight.touch(collision);

    /// <summary>On a wall it stays there.</summary>
    protected override void OnDisable()
    {
        search.search(false);
        flight.spread(false);
        mainRigidbody?.Bear(this, false);
        mainRigidbody?.FindsItsGround = false;
    }

    public sealed class otherSettings
    {
        /// <summary>What the vehicle can land on.</summary>
        public LayerMask layer = LayerMask.Of(0);

        /// <summary>How strong the power is: for each unit a vehicle of a ton flies 10 metres a second.</summary>
        public float speed = 10f;

        /// <summary>Metres a second that such a vehicle flies faster while its driver holds the boost.</summary>
        public float accelerateSpeed = 20f;

        /// <summary>The weight, in kilograms, for which these two are meant: one of twice as much is thrown twice as fast.</summary>
        public float massDivider = 1000f;

        /// <summary>Metres a second down from which on it looks for another surface below.</summary>
        public float velocityToSearch = 10f;
        public float gravityMultiplier = 1f;

        /// <summary>Where it feels for surfaces from; left out, the middle of its weight.</summary>
        public Transform? centerOfMass;

        /// <summary>How far below that the ground may be.</summary>
        public float rayDistance = 1.2f;

        /// <summary>Half of its length: so far from a surface it turns to land.</summary>
        public float vehicleRadius = 2.4f;

        /// <summary>The power is built in.</summary>
        public bool canUseGravityControl;

        /// <summary>Surfaces with this tag are followed all the way round, and those with the other one however they turn.</summary>
        [NameOf<TagName>] public string tagForCircumnavigate = "sphere";
        [NameOf<TagName>] public string tagForMovingObjects = "moving";
    }
}
