namespace Tarnwick.Engine;

/// <summary>Soft random hills: the same place always has the same height.</summary>
public static class Noise
{
    /// <summary>-1..1, changing over about a metre. Divide the place for wider hills.</summary>
    public static float At(float x, float z)
    {
        float left = MathF.Floor(x), near = MathF.Floor(z);
        float across = Maths.Ease(x - left), along = Maths.Ease(z - near);
        int column = (int)left, row = (int)near;
        float front = Maths.Lerp(Corner(column, row), Corner(column + 1, row), across);
        float back = Maths.Lerp(Corner(column, row + 1), Corner(column + 1, row + 1), across);
        return Maths.Lerp(front, back, along);
    }

    /// <summary>Large hills with smaller ones on them, -1..1.</summary>
    public static float Rugged(float x, float z) =>
        (At(x, z) * 0.6f) + (At((x * 2.1f) + 17f, (z * 2.1f) + 5f) * 0.28f) + (At((x * 4.3f) + 31f, (z * 4.3f) + 47f) * 0.12f);

    private static float Corner(int column, int row)
    {
        uint bits = unchecked(((uint)column * 0x9E3779B1u) ^ ((uint)row * 0x85EBCA77u));
        bits = (bits ^ (bits >> 15)) * 0x2C1B3C6Du;
        bits = (bits ^ (bits >> 12)) * 0x297A2D39u;
        return ((bits ^ (bits >> 15)) / (float)uint.MaxValue * 2f) - 1f;
    }
}
