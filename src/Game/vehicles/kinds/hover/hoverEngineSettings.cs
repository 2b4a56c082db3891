namespace Tarnwick.Game;

/// <summary>One engine of a vehicle that floats: it holds the vehicle up, or pushes it along.</summary>
public class hoverEngineSettings
{
    public string Name = "";

    /// <summary>Where it is; it blows against the own up.</summary>
    public Transform? engineTransform;

    /// <summary>Dust from the ground.</summary>
    public ParticleSystem? ParticleSystem;

    /// <summary>Grains a second at full power.</summary>
    public float maxEmission = 100f;

    /// <summary>Metres over the ground at which the dust rises.</summary>
    public float dustHeight = 0.1f;

    /// <summary>Metres at which it no longer feels the ground.</summary>
    public float maxHeight = 2f;

    /// <summary>The part of its usual height at which it rests over the ground while the vehicle is turned off.</summary>
    public float heightAtRest = 1f;

    /// <summary>Newtons right at the ground.</summary>
    public float engineForce = 300f;

    /// <summary>Newtons against the square of its speed up and down.</summary>
    public float damping = 10f;

    /// <summary>How the force fades with the height.</summary>
    public float Exponent = 2f;

    /// <summary>Degrees by which it blows straighter down than the vehicle stands.</summary>
    public float maxEngineAngle = 15f;

    /// <summary>The engine pushes the vehicle along instead of holding it up.</summary>
    public bool mainEngine;

    /// <summary>Turns a minute of what is seen turning.</summary>
    public float minRPM = 100f;
    public float maxRPM = 200f;
    [BeginsAnew("fans turn", Reach = AnewReach.Place)] public Transform? turbine;

    /// <summary>0..1 in the last step.</summary>
    [BeginsAnew("pushes as hard as the ground is near"), NotLevelData] public float maxEnginePower;

    internal RayHit hit { get; set; }

    internal bool hasGround { get; set; }
}
