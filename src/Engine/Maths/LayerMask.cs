namespace Tarnwick.Engine;

/// <summary>A set of layers 0..31. The default is empty and hits nothing.</summary>
public readonly record struct LayerMask(uint Bits)
{
    public static LayerMask Nothing => default;
    public static LayerMask Everything => new(uint.MaxValue);

    public static LayerMask Of(int layer) => new(1u << layer);

    public bool Contains(int layer) => (Bits & (1u << layer)) != 0;

    public static LayerMask operator |(LayerMask a, LayerMask b) => new(a.Bits | b.Bits);

    public static LayerMask operator ~(LayerMask mask) => new(~mask.Bits);
}
