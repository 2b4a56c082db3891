using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What a component is told of a contact, from its own point of view.</summary>
public sealed class Collision
{
    /// <summary>The other collider; its object, tag and layer are its own, not its body's.</summary>
    public Collider Collider { get; internal set; } = null!;

    /// <summary>The collider of the receiver's side.</summary>
    public Collider OwnCollider { get; internal set; } = null!;

    /// <summary>The other collider's object.</summary>
    public SceneObject Object => Collider.Object;

    /// <summary>The other collider's body, or null.</summary>
    public Rigidbody? Body => Collider.Body;

    /// <summary>Where they touch; may be empty.</summary>
    public IReadOnlyList<Vector3> Points => PointList;

    /// <summary>From the other toward the receiver, length 1.</summary>
    public Vector3 Normal { get; internal set; }

    /// <summary>How fast the other came toward the receiver before the bodies pushed each other.</summary>
    public Vector3 RelativeVelocity { get; internal set; }

    /// <summary>Metres a second with which they met: none where one slides along the other, or leaves it.</summary>
    public float Impact => MathF.Max(0f, Vector3.Dot(RelativeVelocity, Normal));

    /// <summary>The receiver's own velocity before the bodies pushed each other; the body itself already reads the new one.</summary>
    public Vector3 OwnVelocity { get; internal set; }

    internal List<Vector3> PointList { get; } = [];

    /// <summary>One that is used again would hold the level before.</summary>
    internal void Forget() => Collider = OwnCollider = null!;
}
