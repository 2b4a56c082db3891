namespace Tarnwick.Engine;

/// <summary>
/// How a surface grips and bounces; many colliders may share one. Of two touching surfaces the rougher and the livelier one counts,
/// but a friction of 0 always slides. A change counts for new contacts only.
/// </summary>
public sealed class SurfaceMaterial : IAsset
{
    /// <summary>What colliders without a material are made of.</summary>
    internal static readonly SurfaceMaterial Ordinary = new();

    /// <summary>0 is ice, 1 is rubber.</summary>
    public float Friction { get; set => field = value >= 0f ? value : field; } = 0.6f;

    /// <summary>The part of the speed that comes back, 0..1.</summary>
    public float Bounce { get; set => field = value is >= 0f and <= 1f ? value : field; }

    internal static (float Friction, float Bounce) Between(SurfaceMaterial? one, SurfaceMaterial? other)
    {
        one ??= Ordinary;
        other ??= Ordinary;
        float friction = one.Friction == 0f || other.Friction == 0f ? 0f : MathF.Max(one.Friction, other.Friction);
        return (friction, MathF.Max(one.Bounce, other.Bounce));
    }
}
