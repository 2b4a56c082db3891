namespace Tarnwick.Game;

/// <summary>How a motorbike drives. Speeds are kilometres an hour.</summary>
public sealed class motorBikeSettings : wheeledSettings
{
    /// <summary>What the rider's foot stands on.</summary>
    public LayerMask layer = LayerMask.Of(0);
    public float maxBackwardSpeed;

    /// <summary>How much the bike leans in bends, and when it dives or rises; degrees for each radian a second.</summary>
    public Vector2 chassisLean;

    /// <summary>Degrees to the side, and forward.</summary>
    public Vector2 chassisLeanLimit;

    public motorBikeSettings()
    {
        engineTorque = 1500f;
        (highSpeedSteerAngle, highSpeedSteerAngleAtSpeed) = (5f, 80f);
    }
}
