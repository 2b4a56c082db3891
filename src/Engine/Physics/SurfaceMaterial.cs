namespace Tarnwick.Engine;

/// <summary>
/// How a surface grips and bounces; many colliders may share one. Of two touching surfaces the rougher and the livelier one counts,
/// but a friction of 0 always slides.
/// </summary>
public sealed class SurfaceMaterial
{
    /// <summary>0 is ice, 1 is rubber.</summary>
    public float Friction { get; set; } = 0.6f;

    /// <summary>The part of the speed that comes back, 0..1.</summary>
    public float Bounce { get; set; }
}
