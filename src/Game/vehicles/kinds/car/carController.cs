namespace Tarnwick.Game;

/// <summary>
/// A car on four wheels or more. Its speeds, here and in its settings, are three for each metre a second: what the display shows.
/// </summary>
public sealed partial class carController : wheeledVehicle
{
    private const float SpeedUnit = 3f;
    private const float MostSpin = 5f;
    private const float UprightAfter = 1.5f;

    public List<Wheels> wheelsList = [];
    public OtherCarParts otherCarParts = new();
    public carSettings settings = new();

    /// <summary>Turns itself upright when it has lain on its side or back for a while.</summary>
    public bool rotateVehicleUpward = true;
    [Partner] public shipInterfaceInfo? interfaceInfo;

    [Part] internal readonly carSteering steering = new();
    [Part] internal readonly carDrive drive = new();
    [Part] internal readonly carLeap leap = new();
    [Part] internal readonly carBody body = new();

    private vehicleAINavMesh.movementInfo? vehicleAI;

    internal override IReadOnlyList<vehicleWheel> wheels => wheelsList;

    internal override wheeledParts bodyParts => otherCarParts;

    internal override bool MayBoost => settings.canUseBoost;

    internal override float BoostStrength => settings.maxBoostMultiplier;

    protected override float JumpPower { get => settings.jumpPower; set => settings.jumpPower = value; }

    /// <summary>The AI driver's commands. It fills the same record again and again.</summary>
    public void Move(vehicleAINavMesh.movementInfo commands) => vehicleAI = commands;

    public void passengerGettingOnOff() => body.sink();

    public void inputHorn()
    {
        if (MayAct)
        {
            voices.playOnce(ref otherCarParts.hornAudio, otherCarParts.hornClip);
            hudManager.OrNull()?.activateHorn();
        }
    }

    public void inputHoldOrReleaseBrake(bool holdingButton)
    {
        if (MayAct)
        {
            drive.braking = holdingButton;
        }
    }

    public void setJumpPower(float newValue) => settings.jumpPower = newValue;

    public void setMaxSpeed(float newValue) => settings.maxForwardSpeed = newValue;

    public void setMaxAcceleration(float newValue) => settings.engineTorque = newValue;

    public void setMaxBrakePower(float newValue) => settings.brake = newValue;

    public void setMaxTurboPower(float newValue) => settings.maxBoostMultiplier = newValue;

    public override void disableVehicle()
    {
        base.disableVehicle();
        drive.release();
        interfaceInfo.OrNull()?.enableOrDisableInterface(false);
    }

    internal override void OnEngineStopped(bool isHeard)
    {
        base.OnEngineStopped(isHeard);
        leap.end();
        drive.braking = false;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (Enabled)
        {
            mainRigidbody!.MaxAngularSpeed = MostSpin;
            steering.prepare();
            drive.prepare();
            if (hudManager.OrNull()?.usedByAI == true)
            {
                changeVehicleState();
            }
        }
    }

    protected override void OnDriverChanged()
    {
        base.OnDriverChanged();
        interfaceInfo.OrNull()?.enableOrDisableInterface(driving);
    }

    protected override void OnGravityControl(bool isActive)
    {
        base.OnGravityControl(isActive);
        leap.end();
    }

    protected override void OnFrame()
    {
        Follow(settings.maxForwardSpeed);
        if (hudManager.OrNull()?.usedByAI == true && isTurnedOn)
        {
            (axes.horizontalAxis, axes.verticalAxis) = (vehicleAI?.steering ?? 0f, vehicleAI?.accel ?? 0f);
        }

        leap.pay();
        Accelerate();
        steering.turn();
        if (!usingGravityControl)
        {
            bool isPulled = vehicleGravityControlManager.OrNull()?.useGravity != false;
            gears.choose(currentSpeed, drive.currentRearRPM > 0f, isPulled && currentSpeed < 5f);
            if (isPulled)
            {
                upright.check(UprightAfter, rotateVehicleUpward);
            }
        }

        steering.show();
        body.lean();
        Rush(currentSpeed / SpeedUnit);
    }

    protected override void OnStep()
    {
        currentSpeed = mainRigidbody!.Velocity.Length() * SpeedUnit;
        leap.steady();
        leap.act();
        drive.push();
        engine.sound(drive.currentRearRPM, drive.reversing ? MathF.Abs(motorInput) : motorInput, (settings.minRPM, settings.maxRPM, settings.gearShiftRate));
        traces.leave();
        exhausts.blow(currentSpeed < 10f, currentSpeed > 10f && motorInput > 0.1f);
        anyOnGround = drive.hasGround();
        interfaceInfo.OrNull()?.shipEnginesState(isTurnedOn);
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        base.OnCollisionEnter(collision);
        leap.touch();
    }

    /// <summary>A wheel, and what it does.</summary>
    public sealed class Wheels : vehicleWheel
    {
        public bool steerable;
        public bool powered;
        public bool leftSide;
        public bool rightSide;
    }

    public sealed class OtherCarParts : wheeledParts
    {
        public Transform? SteeringWheel;
    }
}
