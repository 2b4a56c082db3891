namespace Tarnwick.Game;

/// <summary>A vehicle that floats on engines, which feel the ground below them.</summary>
public abstract partial class hoverVehicle : motorVehicle
{
    private const float JumpWindow = 0.5f;

    [Part] internal readonly hoverLift lift = new();
    [Part] internal readonly hoverDrive drive = new();

    private double jumpEnds;

    /// <summary>The vehicle has just jumped: its engines leave it alone until it is in the air.</summary>
    public bool jump => Time.Now < jumpEnds;

    public bool braking { get; private set; }

    public float motorInput { get; private set; }

    /// <summary>Some engine feels the ground.</summary>
    public bool anyOnGround { get; private set; }

    internal abstract IReadOnlyList<hoverEngineSettings> Engines { get; }

    internal override LayerMask Bearing => Floats.layer;

    internal abstract hoverSettings Floats { get; }

    internal override bool HasPedals => true;

    /// <summary>The vehicle's engines and forces rest, as on a rail.</summary>
    protected virtual bool IsLed => false;

    /// <summary>Metres a second at which it is led.</summary>
    protected virtual float LedSpeed => 0f;

    protected override float JumpScale => 1f;
    protected abstract float FlipTime { get; }

    /// <summary>Let go it is off, whatever has hold of the vehicle meanwhile.</summary>
    public void inputHoldOrReleaseBrake(bool holdingButton) => braking = holdingButton && MayAct;

    public virtual void inputJump()
    {
        if (MayAct && ignition.isTurnedOn && MayJump && anyOnGround && !jump)
        {
            leap(normal * JumpPower);
        }
    }

    public override void useVehicleJumpPlatform(Vector3 direction)
    {
        beginJump();
        base.useVehicleJumpPlatform(direction);
    }

    public override void useJumpPlatformParable(Vector3 direction)
    {
        beginJump();
        base.useJumpPlatformParable(direction);
    }

    public override void disableVehicle()
    {
        base.disableVehicle();

        // The last time: it blows up no more dust.
        lift.show();
    }

    internal override void OnEngineStopped(bool isHeard)
    {
        base.OnEngineStopped(isHeard);
        motorInput = 0f;
        braking = false;
    }

    protected void leap(Vector3 velocity)
    {
        beginJump();
        boost.lift();
        mainRigidbody!.AddForce(velocity, ForceMode.VelocityChange);
    }

    /// <summary>Without those that are nowhere.</summary>
    protected void Fit<T>(List<T> engines)
        where T : hoverEngineSettings
    {
        if (engines.RemoveAll(static engine => !engine.engineTransform.IsAlive()) > 0)
        {
            Scene.Log.Error($"{Object.Path}: an engine of {GetType().Name} has no engineTransform");
        }
    }

    protected override void OnFrame()
    {
        Follow(Floats.maxSpeed);
        axes.moving = axes.verticalAxis != 0f;
        motorInput = ignition.burn() ? axes.verticalAxis : 0f;
        lift.show();
        sound();
        upright.check(FlipTime);
        way.watch(isHeld: braking);
        Rush(currentSpeed);
    }

    protected override void OnStep()
    {
        Rigidbody body = mainRigidbody!;
        currentSpeed = IsLed ? LedSpeed : body.OwnVelocity.Length();
        if (IsLed)
        {
            return;
        }

        drive.steer();
        if (!usingGravityControl && !jump)
        {
            lift.hold();
            body.AddOwnForce(
                -Floats.extraRigidbodyForce * Transform.ToLocalDirection(body.Velocity - lift.carried), ForceMode.Acceleration);
            Steady();

            // Nobody runs after a vehicle that he left.
            drive.push(motorInput, braking || !driving);
        }

        anyOnGround = lift.feelsGround();
    }

    /// <summary>Keeps it level.</summary>
    protected abstract void Steady();

    private void beginJump() => jumpEnds = Time.Now + JumpWindow;

    private void sound()
    {
        if (ignition.isTurnedOn && parts.engineAudio.IsAlive())
        {
            hoverSettings settings = Floats;
            float power = Maths.Lerp(lift.strongest, MathF.Abs(motorInput), settings.audioEngineSpeed);
            parts.engineAudio.Volume = Maths.Lerp(
                parts.engineAudio.Volume, Maths.Lerp(settings.volume.X, settings.volume.Y, power), Time.Delta * 5f);
            parts.engineAudio.Pitch = Maths.Lerp(
                parts.engineAudio.Pitch, Maths.Lerp(settings.pitch.X, settings.pitch.Y, power), Time.Delta * 5f);
        }
    }
}
