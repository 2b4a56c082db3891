namespace Tarnwick.Game;

/// <summary>How a car drives. Speeds are three for each metre a second.</summary>
public sealed class carSettings
{
    /// <summary>Newton metres on each driven wheel at full throttle.</summary>
    public float engineTorque = 2500f;

    /// <summary>Turns a minute, for the sound.</summary>
    public float maxRPM = 6000f;
    public float minRPM = 1000f;

    /// <summary>Degrees at full lock while it stands.</summary>
    public float steerAngleLimit;

    /// <summary>Degrees at full lock from <see cref="highSpeedSteerAngleAtSpeed"/> on.</summary>
    public float highSpeedSteerAngle = 10f;
    public float highSpeedSteerAngleAtSpeed = 100f;

    /// <summary>Degrees to which the front wheels show that the car drifts.</summary>
    public Vector2 driftAngleLimit = new(-35f, 35f);
    public int steeringAssistanceDivider = 5;

    /// <summary>Newtons at which a wheel leans by a degree.</summary>
    public float steerWheelRotationPercentage = 8000f;

    /// <summary>How quickly the wheels follow the keys.</summary>
    public float steerInputSpeed = 10f;

    /// <summary>Newton metres on each front wheel.</summary>
    public float brake = 4000f;
    public float maxForwardSpeed;
    public float maxBackWardSpeed;

    public float maxBoostMultiplier;
    public bool canUseBoost;

    /// <summary>Turns of the engine for each of the wheels in the first gear, for the sound.</summary>
    public float gearShiftRate = 10f;

    /// <summary>Each gear gives its part of the torque by speed.</summary>
    public bool useCurves;

    /// <summary>How much the body leans in bends, and when it dives or rises; degrees for each radian a second.</summary>
    public Vector2 chassisLean;
    public float chassisLeanLimit;

    /// <summary>Newtons between the wheels of an axle when one is pressed in and the other hangs.</summary>
    public float antiRoll = 10000f;

    /// <summary>Comes down on its wheels, in the direction in which it flies.</summary>
    public bool preserveDirectionWhileInAir;

    public bool canJump;
    public float jumpPower;

    /// <summary>Holding the jump button lifts the car.</summary>
    public bool canImpulseHoldingJump;
    public float impulseForce;
    public bool impulseUseEnergy;
    public float impulseUseEnergyRate;
    public float impulseUseEnergyAmount;

    /// <summary>Degrees by which the body gives way when somebody gets in or out.</summary>
    public float horizontalLeanPassengerAmount;
    public float verticalLeanPassengerAmount;
}
