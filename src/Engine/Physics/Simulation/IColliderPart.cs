namespace Tarnwick.Engine;

/// <summary>A shape of the simulation that leads back to its collider.</summary>
internal interface IColliderPart
{
    Collider Collider { get; }
}
