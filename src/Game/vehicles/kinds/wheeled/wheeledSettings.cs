namespace Tarnwick.Game;

/// <summary>How a car or motorbike drives. Speeds are in the unit that its kind counts in.</summary>
public abstract class wheeledSettings
{
    /// <summary>Newton metres on each driven wheel at full throttle.</summary>
    public float engineTorque;

    /// <summary>Turns a minute, for the sound.</summary>
    public float maxRPM = 6000f;
    public float minRPM = 1000f;

    /// <summary>Turns of the engine for each of the wheels in the first gear, for the sound.</summary>
    public float gearShiftRate = 10f;

    /// <summary>Each gear gives its part of the torque by speed.</summary>
    public bool useCurves;

    /// <summary>Degrees at full lock while it stands.</summary>
    [BeginsAnew("narrower at speed")] public float steerAngleLimit;

    /// <summary>Degrees at full lock from <see cref="highSpeedSteerAngleAtSpeed"/> on.</summary>
    public float highSpeedSteerAngle;
    public float highSpeedSteerAngleAtSpeed;

    /// <summary>How quickly the wheels follow the keys.</summary>
    public float steerInputSpeed = 10f;

    /// <summary>Newton metres on each front wheel.</summary>
    public float brake;
    public float maxForwardSpeed;

    public float maxBoostMultiplier;
    public bool canUseBoost;

    /// <summary>Comes down on its wheels, in the direction in which it flies.</summary>
    public bool preserveDirectionWhileInAir;

    public bool canJump;
    public float jumpPower;
}
