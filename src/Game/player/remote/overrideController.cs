namespace Tarnwick.Game;

/// <summary>
/// Drives a body for whoever has taken control of it: the way that its camera looks, with jumps, a brake and bursts. On an object without a
/// body of its own, it drives the things that players choose.
/// </summary>
public sealed class overrideController : Component
{
    /// <summary>Metres a second that each step adds on the ground.</summary>
    public float moveSpeedMultiplier;

    /// <summary>Newtons in the air.</summary>
    public float airControlAmount;

    /// <summary>Metres a second that its player can reach; 0 has no end.</summary>
    public float topSpeed;
    public bool canJump;

    /// <summary>Newtons for each kilogram, in one step.</summary>
    public float jumpPower;
    public float timeToJumpOnCollidingExit = 0.4f;

    /// <summary>Parts of the speed a second.</summary>
    public float brakeForce = 5f;
    public bool canImpulse;

    /// <summary>As <see cref="jumpPower"/>.</summary>
    public float impulseForce;
    public float impulseCoolDown = 0.5f;

    /// <summary>What it rams faster than this is hurt.</summary>
    public bool damageObjectsEnabled;
    public float collisionForceLimit;
    public float damageObjectsMultiplier;
    public LayerMask layerMask;

    /// <summary>How far below its underside there is ground.</summary>
    public float raycastDistance;
    [Partner] public overrideInputManager? overrideInput { get => field.OrNull(); set; }

    /// <summary>The rig of its camera says where forward is.</summary>
    public Transform? overrideCameraTransform;

    private Vector3 moveInput;
    private Vector3 externalForceValue;
    private BodyConstraints ownConstraints;
    private bool wasKinematic;
    private bool braking;
    private double lastTimeOnGround = double.NegativeInfinity;
    private double lastTimeImpulse = double.NegativeInfinity;

    [NotLevelData]
    public bool controllerEnabled { get; private set; }

    [NotLevelData]
    public bool onGround { get; private set; }

    /// <summary>The thing that a player chose, if this drives one.</summary>
    [NotLevelData]
    public SceneObject? controllerMesh { get; private set; }

    [NotLevelData]
    public Rigidbody? mainRigidbody { get; private set; }

    private Transform heading => overrideCameraTransform.OrNull() ?? Transform;

    /// <summary>Begins or ends the drive; a body of its own stands still in between.</summary>
    public void changeControllerState(bool state)
    {
        controllerEnabled = state;
        braking = false;
        (moveInput, externalForceValue) = (Vector3.Zero, Vector3.Zero);
        if (controllerMesh is null && mainRigidbody.IsAlive())
        {
            mainRigidbody.IsKinematic = false;
            mainRigidbody.Velocity = Vector3.Zero;
            mainRigidbody.IsKinematic = !state;
        }
    }

    /// <summary>Drives this thing from now on, upright.</summary>
    public void setControllerMesh(SceneObject newControllerMesh)
    {
        removeControllerMesh();
        controllerMesh = newControllerMesh;
        mainRigidbody = newControllerMesh.Get<Rigidbody>();
        newControllerMesh.GetOrAdd<controlledBody>().driver = this;
        if (mainRigidbody is { } body)
        {
            (ownConstraints, wasKinematic) = (body.Constraints, body.IsKinematic);
            body.IsKinematic = false;

            // Upright, and turned by nothing but its ground.
            body.Constraints = ownConstraints | BodyConstraints.FreezeRotationX | BodyConstraints.FreezeRotationZ
                | (MathF.Abs(body.Up.Y) > 0.99f ? BodyConstraints.None : BodyConstraints.FreezeRotationY);
        }
    }

    /// <summary>The thing is as it was, and keeps its speed.</summary>
    public void removeControllerMesh()
    {
        if (controllerMesh is null)
        {
            return;
        }

        if (controllerMesh.IsAlive())
        {
            if (mainRigidbody.OrNull() is { } body)
            {
                (body.Constraints, body.IsKinematic) = (ownConstraints, wasKinematic);
            }

            if (controllerMesh.Get<controlledBody>() is { } watch)
            {
                Scene.Destroy(watch);
            }
        }

        controllerMesh = null;
        mainRigidbody = Get<Rigidbody>();
    }

    public void inputJump()
    {
        if (canJump && onGround && Time.Now < lastTimeOnGround + timeToJumpOnCollidingExit)
        {
            externalForceValue = heading.Up * jumpPower;
        }
    }

    public void inputSetBrakeState(bool state) => braking = state && onGround;

    /// <summary>Where it goes, or else where its camera looks.</summary>
    public void inputImpulse()
    {
        if (canImpulse && Time.Now > lastTimeImpulse + impulseCoolDown)
        {
            lastTimeImpulse = Time.Now;
            externalForceValue = (moveInput.Length() > 0.1f ? moveInput.Normalized() : heading.Forward) * impulseForce;
        }
    }

    internal void strike(Collision collision)
    {
        float speed = collision.RelativeVelocity.Length();
        if (controllerEnabled && damageObjectsEnabled && collision.Points.Count > 0
            && speed > collisionForceLimit && mainRigidbody.IsAlive())
        {
            applyDamage.checkHealth(
                mainRigidbody.Object, collision.Object, speed * damageObjectsMultiplier,
                collision.Normal, collision.Points[0], mainRigidbody.Object,
                damageConstant: false, searchClosestWeakSpot: true);
        }
    }

    protected override void OnCreate() => mainRigidbody ??= Get<Rigidbody>();

    protected override void OnCollisionEnter(Collision collision) => strike(collision);

    protected override void OnStep()
    {
        if (!controllerEnabled || !mainRigidbody.IsAlive())
        {
            return;
        }

        Rigidbody body = mainRigidbody;
        Vector3 up = heading.Up;
        findGround(body, up);
        Vector2 axis = overrideInput?.getCustomMovementAxis("keys") ?? Vector2.Zero;
        moveInput = (heading.Forward * axis.Y) + (heading.Right * axis.X);
        if (externalForceValue != Vector3.Zero)
        {
            // One push, as strong in slow motion.
            body.AddForce(externalForceValue * 0.02f, ForceMode.VelocityChange);
            externalForceValue = Vector3.Zero;
            onGround = false;
        }

        Vector3 flat = body.OwnVelocity.OnPlane(up);
        bool isFast = topSpeed > 0f && Vector3.Dot(flat, moveInput.Normalized()) > topSpeed;
        if (braking)
        {
            body.Velocity -= flat * MathF.Min(1f, brakeForce * Time.Delta);
        }

        if (!isFast && moveInput != Vector3.Zero)
        {
            body.AddForce(moveInput * (onGround ? moveSpeedMultiplier : airControlAmount),
                onGround ? ForceMode.VelocityChange : ForceMode.Force);
        }
    }

    protected override void OnDisable() => removeControllerMesh();

    private void findGround(Rigidbody body, Vector3 up)
    {
        float height = body.Get<Collider>()?.Bounds.Size.Along(up).Length() * 0.5f ?? 0f;
        onGround = Physics.Look(body.WorldCentreOfMass, -up, out RayHit hit, height + raycastDistance, layerMask)
            && (hit.Body != body || Physics.Look(hit.Point - (up * 0.01f), -up, out hit, raycastDistance, layerMask));
        lastTimeOnGround = onGround ? Time.Now : lastTimeOnGround;

        Vector3 turn = body.GlideOn(
            onGround ? hit.Collider : null, onGround ? body.VelocityOf(hit.Collider, hit.Point).OnPlane(up) : Vector3.Zero);
        if (controllerMesh is not null)
        {
            body.AngularVelocity = turn;
        }
    }
}
