using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What a component is told of a contact, from its own point of view.</summary>
public sealed class Collision
{
    /// <summary>The other collider; its object, tag and layer are its own, not its body's.</summary>
    public required Collider Collider { get; init; }

    /// <summary>The collider of the receiver's side.</summary>
    public required Collider OwnCollider { get; init; }

    /// <summary>The other collider's object.</summary>
    public SceneObject Object => Collider.Object;

    /// <summary>The other collider's body, or null.</summary>
    public Rigidbody? Body => Collider.Body;

    /// <summary>Where they touch; may be empty.</summary>
    public IReadOnlyList<Vector3> Points { get; init; } = [];

    /// <summary>From the other toward the receiver, length 1.</summary>
    public Vector3 Normal { get; init; }

    /// <summary>How fast the other came toward the receiver before the bodies pushed each other.</summary>
    public Vector3 RelativeVelocity { get; init; }

    /// <summary>The receiver's own velocity before the bodies pushed each other; the body itself already reads the new one.</summary>
    public Vector3 OwnVelocity { get; init; }
}
