namespace Tarnwick.Game;

/// <summary>What a vehicle that floats can do, in one place for its engines. Metres, seconds, degrees.</summary>
internal readonly struct hoverSettings
{
    public LayerMask layer { get; init; }

    public float steeringTorque { get; init; }

    public float brakingTorque { get; init; }

    public float rollOnTurns { get; init; }

    public float rollOnTurnsTorque { get; init; }

    public float maxSpeed { get; init; }

    public float maxForwardAcceleration { get; init; }

    public float maxReverseAcceleration { get; init; }

    public float maxBrakingDeceleration { get; init; }

    public float autoBrakingDeceleration { get; init; }

    public Curve accelerationCurve { get; init; }

    /// <summary>Steeper ground takes power; 90 or more never does.</summary>
    public float maxSurfaceAngle { get; init; }

    public float maxSurfaceVerticalReduction { get; init; }

    /// <summary>Drag along each own axis.</summary>
    public Vector3 extraRigidbodyForce { get; init; }

    public float inAirMovementMultiplier { get; init; }

    /// <summary>Volume, pitch, and how much of them is throttle instead of the engines' power.</summary>
    public Vector2 volume { get; init; }

    public Vector2 pitch { get; init; }

    public float audioEngineSpeed { get; init; }
}
