namespace Tarnwick.Game;

/// <summary>
/// A ball that rolls where the view looks, jumps, and hurts what it hits hard. Its solid body only slides and stays upright, so that
/// whoever sits in it doesn't tumble; what is seen rolls.
/// </summary>
public sealed class sphereController : motorVehicle
{
    /// <summary>The push of a frame is meant at this many frames a second, and acts for a step.</summary>
    private const float PushRate = 60f * JumpSeconds;
    private const float JumpSeconds = 0.02f;

    public otherVehicleParts vehicleParts = new();
    public vehicleSettings settings = new();

    private Vector3 moveInput;

    /// <summary>The ball stands on something.</summary>
    public bool anyOnGround { get; private set; }

    internal override vehicleParts parts => vehicleParts;

    internal override bool MayBoost => settings.canUseBoost;

    internal override bool MayJump => settings.canJump;

    internal override float BoostStrength => settings.maxBoostMultiplier;

    internal override bool NeedsFuelToStart => false;

    protected override float JumpPower { get => settings.jumpPower; set => settings.jumpPower = value; }

    private float radius => vehicleParts.radius * Transform.Scale.Y;

    private Transform view =>
        settings.vehicleCamera.OrNull() ?? levelView ?? vCamera?.getCurrentCameraTransform() ?? Transform;

    /// <summary>Below a camera of the level, the stick leads where its picture shows, as on foot.</summary>
    private Transform? levelView =>
        hudManager?.boarding.driver.OrNull()?.Get<playerController>()?.playerCameraManager is { showsCharacter: false } rig
            ? rig.stage.lockedMainCameraTransform.OrNull() : null;

    public void inputJump()
    {
        if (MayAct && ignition.isTurnedOn && MayJump && anyOnGround)
        {
            anyOnGround = false;
            boost.lift();
            mainRigidbody!.AddForce(normal * (settings.jumpPower * JumpSeconds), ForceMode.VelocityChange);
        }
    }

    /// <summary>In each frame while the button is held.</summary>
    public void inputBrake()
    {
        if (MayAct && ignition.isTurnedOn)
        {
            slowDown();
        }
    }

    protected override (string Field, string Text)? FindOversight() =>
        settings.maxForwardSpeed <= 0f ? ("settings", "has no `maxForwardSpeed`: it never rolls") : FindIdleBoost();

    protected override void OnFrame()
    {
        Follow(settings.maxForwardSpeed);
        axes.moving = axes.axisValues != Vector2.Zero && ignition.isTurnedOn && driving && !usingGravityControl;
        if (!ignition.burn())
        {
            axes.clear();
        }

        moveInput = ignition.isTurnedOn
            ? (level(view.Forward) * axes.verticalAxis) + (level(view.Right) * axes.horizontalAxis) : Vector3.Zero;
        roll();
    }

    protected override void OnStep()
    {
        Rigidbody body = mainRigidbody!;
        Vector3 velocity = body.OwnVelocity, along = velocity.OnPlane(normal);
        currentSpeed = velocity.Length();
        anyOnGround = Physics.LookPast(
            Transform, (vehicleParts.chassis.OrNull() ?? Transform).Position, -normal, out RayHit below, radius + 0.15f, settings.layer);

        // It slides on its ground, which takes it along all the same.
        body.GlideOn(
            anyOnGround ? below.Collider : null, anyOnGround ? body.VelocityOf(below.Collider, below.Point).OnPlane(normal) : Vector3.Zero);
        if (moveInput != Vector3.Zero && currentSpeed <= settings.maxForwardSpeed * boost.boostInput)
        {
            body.AddForce(moveInput * (settings.moveSpeedMultiplier * boost.boostInput * PushRate));
        }

        // Left alone it stops soon.
        if (!driving)
        {
            slowDown();
        }

        // It looks where it rolls, and the view follows.
        Vector3 ahead = along.LengthSquared() > 4f ? along : Transform.Forward;
        bodyTurn.towards(body, bodyTurn.upright(ahead, normal, Transform.Up), rate: 2f, most: 1.2f);
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        float speed = collision.RelativeVelocity.Length();
        if (collision.Points.Count == 0 || collision.Object.Tag == "Player" || speed <= collisionForceLimit
            || vehicleCrash.isUnseen(collision))
        {
            return;
        }

        voices.crash(collision, speed);
        applyDamage.checkHealth(
            Object, collision.Object, speed * (hudManager?.damageMultiplierOnCollision ?? 1f),
            collision.Normal, collision.Points[0], Object,
            damageConstant: false, searchClosestWeakSpot: true);
    }

    private void slowDown()
    {
        if (anyOnGround)
        {
            // A ferry takes it along.
            mainRigidbody!.Velocity -= mainRigidbody.OwnVelocity.OnPlane(normal) * MathF.Min(1f, Time.Delta * settings.brakeForce);
        }
    }

    private Vector3 level(Vector3 direction) => direction.OnPlane(normal).Normalized();

    private void roll()
    {
        if (vehicleParts.chassis.IsAlive())
        {
            Vector3 axis = Vector3.Cross(normal, mainRigidbody!.OwnVelocity);
            float speed = axis.Length();
            if (speed > 0.01f)
            {
                float degrees = speed * Time.Delta / radius * Maths.RadiansToDegrees;
                vehicleParts.chassis.Rotation = Rotation.Normalize(
                    Rotation.AngleAxis(degrees, axis / speed) * vehicleParts.chassis.Rotation);
            }
        }

        if (parts.engineAudio.IsAlive())
        {
            float part = Maths.Clamp01(currentSpeed / MathF.Max(1f, settings.maxForwardSpeed));
            (parts.engineAudio.Volume, parts.engineAudio.Pitch) = (anyOnGround ? 0.15f + (0.6f * part) : 0.1f, 0.7f + (0.9f * part));
        }
    }

    public sealed class otherVehicleParts : vehicleParts
    {
        /// <summary>The ball that is seen.</summary>
        public Transform? chassis;

        /// <summary>Metres.</summary>
        public float radius = 0.6f;
    }

    public sealed class vehicleSettings
    {
        /// <summary>What it can jump from.</summary>
        public LayerMask layer = LayerMask.Of(0);

        /// <summary>Metres a second.</summary>
        public float maxForwardSpeed;
        public float maxBoostMultiplier;

        /// <summary>Newtons.</summary>
        public float moveSpeedMultiplier;

        /// <summary>Ahead is where this looks; without one, the driver's view.</summary>
        public Transform? vehicleCamera;
        public float jumpPower;
        public bool canJump;
        public bool canUseBoost;

        /// <summary>The part of the speed that the brake takes in a second.</summary>
        public float brakeForce = 5f;
    }
}
