namespace Tarnwick.Game;

/// <summary>Jetpack, fly mode and sphere mode: their own components steer, the character carries them out.</summary>
public sealed class characterFlight : characterPart
{
    public bool canUseSphereMode;

    private const float DegreesToGetUp = 720f;

    /// <summary>Degrees from straight up or down.</summary>
    private const float Steep = 10f;

    /// <summary>Off the ground, so that the body has room to lie down.</summary>
    private const float TakeOffSpeed = 0.8f;

    /// <summary>The part of its speed that the air takes each second, so that a steady thrust leads to a steady speed.</summary>
    private const float AirDrag = 1f;

    /// <summary>
    /// Metres a second at which somebody with a jetpack comes down without thrust, so that nobody gets hurt who lets go too early.
    /// </summary>
    private const float SinkSpeed = 5f;

    /// <summary>The part of what is too fast that the pack takes away each second.</summary>
    private const float SinkBrake = 10f;

    private float jetpackForce;
    private float jetpackAirControl;
    private float jetpackAirSpeed;
    private float flyModeForce;
    private float flyModeAirControl;
    private float flyModeTurboSpeed;
    private bool flyModeTurboActive;
    private Vector3 lastDirection;

    public bool jetPackEquiped { get; private set; }

    /// <summary>Written by the jetpack while it burns.</summary>
    public bool usingJetpack { get; internal set; }

    public bool flyModeActive { get; private set; }

    public bool sphereModeActive { get; private set; }

    /// <summary>In the air by jetpack or wings just now.</summary>
    internal bool isFlying => usingJetpack || flyModeActive;

    /// <summary>A jetpack keeps its bearer from jumping. He can crouch all the same, if nothing else holds him.</summary>
    internal bool isOnlyWearingJetpack => jetPackEquiped && Owner.Enabled && !Owner.requests.usedByAI
        && Owner.activity.occupations.isFree(claims.legs | claims.jumping, butFor: nameof(equipJetpack));

    /// <summary>Neither flying nor rolled up.</summary>
    internal bool isUpright => !isFlying && !isGettingUp && !sphereModeActive;

    /// <summary>Comes upright again after a flight.</summary>
    internal bool isGettingUp { get; private set; }

    public void equipJetpack(bool state, float force, float newAirControl, float newAirSpeed)
    {
        jetPackEquiped = state;
        takeOff(nameof(equipJetpack), state);
        jetpackForce = force;
        jetpackAirControl = newAirControl;
        jetpackAirSpeed = newAirSpeed;
    }

    /// <param name="newAirSpeed">Counts for nothing in flight: the force alone sets the speed.</param>
    public void enableOrDisableFlyingMode(bool state, float force, float newAirControl, float newAirSpeed, float turboSpeed)
    {
        isGettingUp = flyModeActive && !state;
        if (isGettingUp)
        {
            Owner.fall.setLastTimeFalling();
        }

        if (state && Owner.footing.playerOnGround)
        {
            body.AddForce(Transform.Up * TakeOffSpeed, ForceMode.VelocityChange);
        }

        flyModeActive = state;
        takeOff(nameof(enableOrDisableFlyingMode), state);
        lastDirection = Vector3.Zero;
        flyModeForce = force;
        flyModeAirControl = newAirControl;
        flyModeTurboSpeed = turboSpeed;
    }

    /// <summary>Up and down are somewhere else now, and so is the ground.</summary>
    private void takeOff(string mode, bool state) =>
        Owner.activity.occupations.request(mode, state ? claims.jumping | claims.flight : claims.none);

    public void enableOrDisableFlyModeTurbo(bool state)
    {
        flyModeTurboActive = state;
        if (!Owner.playerCameraManager.IsAlive())
        {
            return;
        }

        Owner.playerCameraManager.changeCameraFov(state);
        if (state)
        {
            Owner.playerCameraManager.shakeCamera();
            Owner.playerCameraManager.accelerateShake(true);
        }
        else
        {
            Owner.playerCameraManager.accelerateShake(false);
            Owner.playerCameraManager.stopShakeCamera();
        }
    }

    public void enableOrDisableSphereMode(bool state) => sphereModeActive = state && canUseSphereMode;

    /// <summary>Where the feet would be if the body stood upright: it lies down and gets up about its middle.</summary>
    public Vector3 getUprightPosition() =>
        flyModeActive || isGettingUp ? middle - (Owner.fall.currentNormal * shape.Centre.Y) : Transform.Position;

    internal Vector3 addJetpackForce(Vector3 velocity)
    {
        Vector3 up = Transform.Up;
        if (!usingJetpack)
        {
            float tooFast = jetPackEquiped && !Owner.footing.playerOnGround ? -SinkSpeed - Vector3.Dot(velocity, up) : 0f;
            return tooFast > 0f ? velocity + (up * (tooFast * MathF.Min(1f, SinkBrake * stepTime))) : velocity;
        }

        Vector3 airMove = (Owner.heading.moveInput * jetpackAirSpeed) + velocity.Along(up);
        body.AddForce(((up * (-Owner.fall.gravityForce * jetpackForce)) - (velocity.Along(up) * AirDrag)) * body.Mass);
        return Maths.Lerp(velocity, airMove, stepTime * jetpackAirControl);
    }

    /// <summary>The body lies along its flight and comes upright again when the stick is let go.</summary>
    internal void addFlyModeForce()
    {
        if (!flyModeActive)
        {
            getUp();
            return;
        }

        // Below a fixed camera he flies as he walks there, and level: it looks down on him. Seen from the side, he rises and sinks.
        Vector3 up = Owner.fall.currentNormal;
        (Vector3 ahead, Vector3 right) = Owner.plane.isOnPlane ? (up, Owner.heading.currentRightDirection.OnPlane(up).Normalized())
            : Owner.perspective.lockedCameraActive || Owner.heading.checkCameraDirectionFromLockedToFree
            ? (Owner.heading.currentForwardDirection.OnPlane(up).Normalized(), Owner.heading.currentRightDirection.OnPlane(up).Normalized())
            : (view.Forward, view.Right);
        Vector3 direction = (ahead * Owner.stick.verticalInput) + (right * Owner.stick.horizontalInput);
        if (Owner.firstPersonPace.usingAnimator)
        {
            lieAlong(direction);
        }

        body.AddForce((direction * (flyModeForce * (flyModeTurboActive ? flyModeTurboSpeed : 1f)))
            - (body.Velocity * (AirDrag * body.Mass)));
    }

    private void lieAlong(Vector3 direction)
    {
        if (Owner.heading.isMoving && direction != Vector3.Zero)
        {
            // Whoever rises straight up keeps his face where it was.
            Vector3 back = Maths.Angle(direction, cameraRig.Up) is < Steep or > 180f - Steep ? -Transform.Forward : cameraRig.Up;
            turnInFlight(Rotation.Look(direction, back) * Rotation.Euler(90f, 0f, 0f));
            lastDirection = direction;
        }

        if (!Owner.stick.isPlayerMoving(0.9f) && lastDirection != Vector3.Zero)
        {
            turnInFlight(Rotation.Look(lastDirection.OnPlane(Owner.fall.currentNormal), Owner.fall.currentNormal));
        }
    }

    /// <summary>Whoever lies in the air when the mode ends is upright again before the fall begins.</summary>
    private void getUp()
    {
        if (!isGettingUp)
        {
            return;
        }

        Vector3 up = Owner.fall.currentNormal, ahead = Transform.Forward.OnPlane(up);
        Quaternion upright = Rotation.Look(ahead.Length() > 0.1f ? ahead : cameraRig.Forward.OnPlane(up), up);
        turnAboutMiddle(Rotation.RotateTowards(Transform.Rotation, upright, DegreesToGetUp * stepTime));
        isGettingUp = Rotation.Angle(Transform.Rotation, upright) > 0.1f;
    }

    private Vector3 middle => Transform.ToWorldPoint(shape.Centre);

    private void turnInFlight(Quaternion target) =>
        turnAboutMiddle(Rotation.Slerp(Transform.Rotation, target, flyModeAirControl * stepTime));

    /// <summary>Near the ground the body rises as far as its feet need.</summary>
    internal void turnAboutMiddle(Quaternion rotation)
    {
        Vector3 normal = Owner.fall.currentNormal, rest = middle;
        Transform.Rotation = rotation;
        float reach = shape.Radius + (MathF.Abs(Vector3.Dot(Transform.Up, normal)) * ((shape.Height * 0.5f) - shape.Radius));
        if (Physics.Look(rest, -normal, out RayHit ground, reach, Owner.footing.layer))
        {
            rest += normal * (reach - ground.Distance);
        }

        Transform.Position += rest - middle;
    }
}
