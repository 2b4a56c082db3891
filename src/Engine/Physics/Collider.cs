namespace Tarnwick.Engine;

/// <summary>A shape that others touch, or a trigger that notices them.</summary>
public abstract class Collider : Component
{
}
