/*
 * Ties a car to the shared vehicle code of wheeledVehicle: its overrides hand over wheels, limits
 * and settings, and its hooks pass work on to the impulse, the body and the look. OnStart ties the
 * axles, OnStep lifts the car after the base's own step, and OnShown leans the body before it
 * draws the wheels. An AI driver leaves its commands through Move, and OnAxesRead puts them in
 * place of the axes.
 */
namespace Tarnwick.Game;

/// <summary>
/// A car on four wheels or more. Its speeds, here and in its settings, are three for each metre a second; its display shows kilometres an
/// hour.
/// </summary>
public sealed partial class carController : wheeledVehicle
{
    public List<Wheels> wheelsList = [];
    public OtherCarParts otherCarParts = new();
    public carSettings settings = new();

    /// <summary>Turns itself upright when it has lain on its side or back for a while.</summary>
    public bool rotateVehicleUpward = true;

    [Part] internal readonly carImpulse impulse = new();
    [Part] internal readonly carBody body = new();
    [Part] internal readonly carLook look = new();

    /// <summary>
    /// Null until the first Move; OnAxesRead then takes it as no steering, no throttle and no
    /// handbrake.
    /// </summary>
    private vehicleAINavMesh.movementInfo? vehicleAI;

    internal override IReadOnlyList<vehicleWheel> wheels => wheelsList;

    internal override wheeledParts bodyParts => otherCarParts;

    internal override wheeledSettings Drives => settings;

    internal override float SpeedUnit => 3f;

    internal override float MostBackward => settings.maxBackWardSpeed;

    internal override float MostHelp => 3.4f;

    internal override float DeepestWater => 1.4f;

    protected override float MostSpin => 5f;

    protected override bool RightsItself => rotateVehicleUpward;

    protected override float WorkingSpeed => 10f;

    /// <summary>The AI driver's commands. It fills the same record again and again.</summary>
    public void Move(vehicleAINavMesh.movementInfo commands) => vehicleAI = commands;

    public void passengerGettingOnOff() => body.sink();

    public void setJumpPower(float newValue) => settings.jumpPower = newValue;

    public void setMaxSpeed(float newValue) => settings.maxForwardSpeed = newValue;

    public void setMaxAcceleration(float newValue) => settings.engineTorque = newValue;

    public void setMaxBrakePower(float newValue) => settings.brake = newValue;

    public void setMaxTurboPower(float newValue) => settings.maxBoostMultiplier = newValue;

    internal override void OnEngineStopped(bool isHeard)
    {
        base.OnEngineStopped(isHeard);
        // The impulse ignores a released button once the ignition is off, so it has to end here,
        // or a held lift would go on.
        impulse.end();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (hudManager.IsAlive())
        {
            Answer(hudManager.passengerGettingOnOffEvent, passengerGettingOnOff);
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (Enabled)
        {
            // The anti-roll force is worked out from settings.antiRoll here: a later change
            // reaches the wheels only when the axles are joined again.
            body.joinAxles();
            if (hudManager?.usedByAI == true)
            {
                changeVehicleState();
            }
        }
    }

    protected override void OnGravityControl(bool isActive)
    {
        base.OnGravityControl(isActive);
        // Ends whether the control goes on or off; the held button has to be reported again.
        impulse.end();
    }

    protected override void OnAxesRead()
    {
        if (hudManager?.usedByAI == true && ignition.isTurnedOn)
        {
            (axes.horizontalAxis, axes.verticalAxis) = (vehicleAI?.steering ?? 0f, vehicleAI?.accel ?? 0f);
            drive.braking = vehicleAI?.handbrake > 0f;
        }
    }

    protected override void OnShown()
    {
        body.lean();
        look.show();
    }

    protected override void OnStep()
    {
        base.OnStep();
        impulse.act();
    }

    /// <summary>A wheel, and what it does.</summary>
    public sealed class Wheels : vehicleWheel
    {
        /// <summary>
        /// joinAxles pairs the first left and first right wheel that steer, then the first such
        /// pair that is powered and doesn't steer. A wheel with both flags counts to the steered
        /// axle.
        /// </summary>
        public bool steerable;
        public bool powered;
        public bool leftSide;
        public bool rightSide;

        internal override bool isSteered => steerable;

        internal override bool isDriven => powered;
    }

    public sealed class OtherCarParts : wheeledParts
    {
        public Transform? SteeringWheel;
    }
}
