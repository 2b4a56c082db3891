namespace Tarnwick.Engine;

/// <summary>What a component is told of a contact.</summary>
public sealed class Collision
{
    /// <summary>The other collider; its object, tag and layer are its own, not its body's.</summary>
    public required Collider Collider { get; init; }
}
