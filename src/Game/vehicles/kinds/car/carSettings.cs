namespace Tarnwick.Game;

/// <summary>How a car drives. Speeds are three for each metre a second.</summary>
public sealed class carSettings : wheeledSettings
{
    public float maxBackWardSpeed;

    /// <summary>Degrees to which the front wheels show that the car drifts.</summary>
    public Vector2 driftAngleLimit = new(-35f, 35f);
    public int steeringAssistanceDivider = 5;

    /// <summary>Newtons at which a wheel leans by a degree.</summary>
    public float steerWheelRotationPercentage = 8000f;

    /// <summary>How much the body leans in bends, and when it dives or rises; degrees for each radian a second.</summary>
    public Vector2 chassisLean;
    public float chassisLeanLimit;

    /// <summary>Newtons between the wheels of an axle when one is pressed in and the other hangs.</summary>
    public float antiRoll = 10000f;

    /// <summary>Holding the jump button lifts the car.</summary>
    public bool canImpulseHoldingJump;
    public float impulseForce;
    public bool impulseUseEnergy;
    public float impulseUseEnergyRate;
    public float impulseUseEnergyAmount;

    /// <summary>Degrees by which the body gives way when somebody gets in or out.</summary>
    public float horizontalLeanPassengerAmount;
    public float verticalLeanPassengerAmount;

    public carSettings()
    {
        engineTorque = 2500f;
        brake = 4000f;
        (highSpeedSteerAngle, highSpeedSteerAngleAtSpeed) = (10f, 100f);
    }
}
