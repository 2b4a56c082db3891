using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A value that a designer draws over another: a smooth line through keys [x, value].</summary>
public sealed class Curve
{
    /// <summary>In order of x.</summary>
    [MainValue]
    public List<Vector2> Keys { get; set; } = [];

    /// <summary>The value at x. Outside the keys the end values hold; without keys it is 0.</summary>
    public float At(float x)
    {
        int next = 0;
        while (next < Keys.Count && Keys[next].X <= x)
        {
            next++;
        }

        if (next == 0 || next == Keys.Count)
        {
            return Keys.Count == 0 ? 0f : Keys[Math.Max(0, next - 1)].Y;
        }

        Vector2 from = Keys[next - 1], to = Keys[next];
        float width = to.X - from.X, part = (x - from.X) / width;
        float square = part * part, cube = square * part;
        return (((2f * cube) - (3f * square) + 1f) * from.Y) + (((3f * square) - (2f * cube)) * to.Y)
            + ((cube - (2f * square) + part) * width * SlopeAt(next - 1)) + ((cube - square) * width * SlopeAt(next));
    }

    /// <summary>Level at peaks, valleys and ends, so that the line never leaves the range of its keys.</summary>
    private float SlopeAt(int key)
    {
        if (key == 0 || key == Keys.Count - 1)
        {
            return 0f;
        }

        float before = Slope(key - 1), after = Slope(key);
        return before * after <= 0f ? 0f : 2f * before * after / (before + after);
    }

    /// <summary>Two keys at the same x are a step, beside which the line runs level.</summary>
    private float Slope(int from)
    {
        float width = Keys[from + 1].X - Keys[from].X;
        return width > 0f ? (Keys[from + 1].Y - Keys[from].Y) / width : 0f;
    }
}
