namespace Tarnwick.Engine;

/// <summary>
/// A shape that others touch, or a trigger that notices them. It belongs to the nearest <see cref="Rigidbody"/> at or above its object;
/// without one it stands still until code moves it.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>Lets everything through and tells of it instead.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>Friction and bounce; null is an ordinary surface.</summary>
    public SurfaceMaterial? Material { get; set; }

    /// <summary>The body that carries this collider, or null.</summary>
    public Rigidbody? Body => null;

    /// <summary>The upright box around the shape in the world.</summary>
    public Bounds Bounds => default;
}
