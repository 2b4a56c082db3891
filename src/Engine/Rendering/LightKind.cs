namespace Tarnwick.Engine;

public enum LightKind
{
    /// <summary>Shines on everything along the object's z axis. The first one rules.</summary>
    Sun,

    /// <summary>Shines from the object to all sides.</summary>
    Point,

    /// <summary>Shines from the object along its z axis, as a torch does.</summary>
    Spot,
}
