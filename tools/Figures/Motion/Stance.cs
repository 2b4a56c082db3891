namespace Tarnwick.Figures;

/// <summary>A whole body pose in the terms an animator thinks in; <see cref="Poser"/> turns it into rotations.</summary>
internal sealed class Stance
{
    public const int Size = (int)Channel.Count + (2 * (int)Limb.Count);

    private readonly float[] values = new float[Size];

    /// <summary>Stands upright at rest, arms hanging.</summary>
    public Stance()
    {
        foreach (Side side in Sides.Both)
        {
            this[side, Limb.ArmOut] = 9;
            this[side, Limb.ArmTwist] = 16;
            this[side, Limb.Elbow] = 14;
            this[side, Limb.ForearmTwist] = 10;
            this[side, Limb.Fingers] = 22;
            this[side, Limb.Thumb] = 10;
            this[side, Limb.ElbowOut] = 30;
            this[side, Limb.FootX] = Skeleton.Reference[Bone.LeftToes].X;
            this[side, Limb.FootZ] = Skeleton.Reference[Bone.LeftToes].Z;
            this[side, Limb.ToesLevel] = 1;
        }
    }

    public Stance(Stance from) => from.values.CopyTo(values, 0);

    public ref float this[Channel channel] => ref values[(int)channel];

    public ref float this[Side side, Limb limb] =>
        ref values[(int)Channel.Count + ((int)side * (int)Limb.Count) + (int)limb];

    public Span<float> Values => values;
}

internal enum Side
{
    Left,
    Right,
}

internal static class Sides
{
    public static readonly Side[] Both = [Side.Left, Side.Right];

    public static Side Other(this Side side) => 1 - side;

    /// <summary>+1 where the side's outward direction is +x.</summary>
    public static float Sign(this Side side) => side == Side.Left ? 1 : -1;
}
