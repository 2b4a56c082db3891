using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Where a cast met a collider.</summary>
public readonly struct RayHit
{
    public Vector3 Point { get; init; }

    /// <summary>Points out of the surface, length 1.</summary>
    public Vector3 Normal { get; init; }

    /// <summary>Metres from the start of the cast.</summary>
    public float Distance { get; init; }

    public Collider Collider { get; init; }

    /// <summary>The collider's own object.</summary>
    public SceneObject Object => Collider.Object;

    /// <summary>The body that carries the collider, or null.</summary>
    public Rigidbody? Body => Collider.Body;

    /// <summary>That of the body, or else of the collider.</summary>
    public Transform Transform => Body?.Transform ?? Collider.Transform;
}
