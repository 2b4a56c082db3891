namespace Tarnwick.Game;

/// <summary>
/// What cars and motorbikes share: wheels that drive, steer and brake, gears, jumps, and what is heard and left on the ground.
/// </summary>
public abstract partial class wheeledVehicle : motorVehicle
{
    private const float UprightAfter = 1.5f;

    [Part] internal readonly wheelSteering steering = new();
    [Part] internal readonly wheelDrive drive = new();
    [Part] internal readonly gearBox gears = new();
    [Part] internal readonly vehicleLeap leap = new();
    [Part] internal readonly engineVoice engine = new();
    [Part] internal readonly tyreTraces traces = new();
    [Part] internal readonly vehicleWading wading = new();

    /// <summary>Any wheel stands on something.</summary>
    public bool anyOnGround { get; private set; }

    /// <summary>The throttle that reaches the engine.</summary>
    public float motorInput { get; private set; }

    internal abstract IReadOnlyList<vehicleWheel> wheels { get; }

    internal abstract wheeledParts bodyParts { get; }

    internal abstract wheeledSettings Drives { get; }

    /// <summary>What its settings say for a metre a second.</summary>
    internal abstract float SpeedUnit { get; }

    internal abstract float MostBackward { get; }

    /// <summary>Radians a second squared that at most help it round a bend.</summary>
    internal abstract float MostHelp { get; }

    /// <summary>Metres above the ground on which it stands: where its driver sits in water up to the chest.</summary>
    internal abstract float DeepestWater { get; }

    internal virtual bool SlidesOnHandbrake => true;

    /// <summary>Enough of its wheels stand to help it round a bend.</summary>
    internal virtual bool HoldsItsLine => drive.isGripping();

    internal sealed override vehicleParts parts => bodyParts;

    internal override bool HasPedals => true;

    internal override float DisplayUnit => 3.6f / SpeedUnit;

    internal override bool IsStranded => driving && motorInput != 0f && !drive.isGripping();

    internal override bool MayBoost => Drives.canUseBoost;

    internal override bool MayJump => Drives.canJump;

    internal override float BoostStrength => Drives.maxBoostMultiplier;

    protected override float JumpPower { get => Drives.jumpPower; set => Drives.jumpPower = value; }

    protected abstract float MostSpin { get; }

    /// <summary>The vehicle comes back on its wheels by itself.</summary>
    protected virtual bool RightsItself => true;

    /// <summary>From this speed on the exhausts show that the engine works.</summary>
    protected abstract float WorkingSpeed { get; }

    /// <summary>The vehicle's own gravity pulls it.</summary>
    protected bool IsPulled => vehicleGravityControlManager?.useGravity != false;

    public override void disableVehicle()
    {
        base.disableVehicle();
        traces.end();
        drive.release();
    }

    internal override void OnEngineStarted()
    {
        base.OnEngineStarted();
        voices.begin(ref bodyParts.skidAudio, bodyParts.skidClip);
    }

    internal override void OnEngineStopped(bool isHeard)
    {
        base.OnEngineStopped(isHeard);
        motorInput = 0f;
        leap.end();
        drive.braking = false;
    }

    protected override (string Field, string Text)? FindOversight() =>
        Drives.maxForwardSpeed <= 0f ? ("settings", "has no `maxForwardSpeed`: it never drives") : FindIdleBoost();

    protected override void OnStart()
    {
        bodyParts.boostParticles.OrNull()?.GetInChildren(boost.boostingParticles, includeInactive: true);
        base.OnStart();
        foreach (vehicleWheel wheel in wheels)
        {
            if (!wheel.wheelCollider.IsAlive())
            {
                GiveUp($"Wheel for its wheel \"{wheel.Name}\"");
                return;
            }

            wheel.prepare();
        }

        if (!Enabled)
        {
            return;
        }

        mainRigidbody!.MaxAngularSpeed = MostSpin;
        if (bodyParts.COM.IsAlive())
        {
            mainRigidbody.CentreOfMass = mainRigidbody.Transform.ToLocalPoint(bodyParts.COM.Position) * mainRigidbody.Transform.Scale;
        }

        traces.prepare();
        steering.prepare();
        drive.prepare();
    }

    protected override void OnFrame()
    {
        Follow(Drives.maxForwardSpeed);
        axes.moving = axes.verticalAxis != 0f;

        // No forward throttle while shifting.
        motorInput = ignition.burn() ? gears.changingGear ? MathF.Min(axes.verticalAxis, 0f) : axes.verticalAxis : 0f;
        steering.turn();
        if (!usingGravityControl)
        {
            gears.choose(currentSpeed, drive.currentRearRPM > 0f, IsPulled && currentSpeed < 5f);
        }

        if (!usingGravityControl && IsPulled)
        {
            upright.check(UprightAfter, RightsItself);
        }

        way.watch(isHeld: drive.braking);
        wading.watch();
        OnShown();
        Rush(currentSpeed / SpeedUnit);
    }

    protected override void OnStep()
    {
        currentSpeed = mainRigidbody!.OwnVelocity.Length() * SpeedUnit;
        leap.catchRoll();
        leap.steady();
        leap.act();
        drive.feelGround();
        drive.push();
        engine.sound(drive.currentRearRPM, drive.reversing ? MathF.Abs(motorInput) : motorInput);
        wading.feel(mainRigidbody.Velocity.Length());
        traces.leave();
        exhausts.blow(currentSpeed < WorkingSpeed, currentSpeed > WorkingSpeed && motorInput > 0.1f);
        anyOnGround = drive.hasGround();
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        base.OnCollisionEnter(collision);
        leap.touch();
    }

    protected override void OnGravityControl(bool isActive)
    {
        leap.end();
        if (isActive)
        {
            gears.changeGear(0);
        }
    }

    /// <summary>Wheels and body are to be shown as they stand now.</summary>
    protected abstract void OnShown();
}
