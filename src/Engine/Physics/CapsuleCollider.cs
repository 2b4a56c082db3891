using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A capsule along the object's own y axis.</summary>
public sealed class CapsuleCollider : Collider
{
    public Vector3 Centre { get; set; }

    public float Radius { get; set; } = 0.5f;

    /// <summary>From end to end, with both caps.</summary>
    public float Height { get; set; } = 2f;
}
