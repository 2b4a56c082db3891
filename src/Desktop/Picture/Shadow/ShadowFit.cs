using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// The box of the world that a shadow map covers, in the sun's own axes. It moves in wide steps, so that a map can be kept while
/// the camera moves within them, and each step is a whole number of texels, so that resting shadows never flicker.
/// </summary>
/// <param name="Turn">From the world into the sun's axes, z with the light.</param>
internal readonly record struct ShadowFit(Quaternion Turn, Vector3 Centre, float Reach, float Depth)
{
    private const float LeastTurn = 0.999999f;

    /// <summary>From the world into the map while it is drawn.</summary>
    public Matrix4x4 View => Matrix4x4.CreateFromQuaternion(Turn) * Projection.Orthographic(
        Centre.X - Reach, Centre.X + Reach, Centre.Y - Reach, Centre.Y + Reach, Centre.Z - Depth, Centre.Z + Depth);

    /// <summary>From the world to where the map is read, each axis 0..1.</summary>
    public Matrix4x4 Reading => View * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);

    private Vector3 Half => new(Reach, Reach, Depth);

    /// <summary>Around a place of the world. Stays as it is while the sun has barely moved and the place is in the same step.</summary>
    public ShadowFit Around(Vector3 place, Vector3 toSun, float step)
    {
        Quaternion turn = LeanAwayFromEdges(Rotation.Look(-toSun)).Inverse();
        if (MathF.Abs(Quaternion.Dot(turn, Turn)) > LeastTurn)
        {
            turn = Turn;
        }

        Vector3 own = Vector3.Transform(place, turn) / step;
        return this with { Turn = turn, Centre = new Vector3(MathF.Round(own.X), MathF.Round(own.Y), MathF.Round(own.Z)) * step };
    }

    /// <summary>Takes a reading place of this map to that of another one with the same axes: factors, then what to add.</summary>
    public (Vector3 Scale, Vector3 Offset) To(in ShadowFit other)
    {
        Vector3 scale = Half / other.Half;
        return (scale, ((Centre - other.Centre) / (other.Half * 2f)) + (new Vector3(0.5f) * (Vector3.One - scale)));
    }

    /// <summary>The texels that a thing may darken.</summary>
    public PixelArea Cover(in Bounds box, int size)
    {
        Bounds own = box.At(Vector3.Zero, Turn, Vector3.One);
        float texels = size / (Reach * 2f);
        int left = (int)((own.Min.X - Centre.X + Reach) * texels) - 2, right = (int)((own.Max.X - Centre.X + Reach) * texels) + 3;
        int bottom = (int)((own.Min.Y - Centre.Y + Reach) * texels) - 2, top = (int)((own.Max.Y - Centre.Y + Reach) * texels) + 3;
        left = Math.Clamp(left, 0, size);
        bottom = Math.Clamp(bottom, 0, size);
        return new PixelArea(left, bottom, Math.Clamp(right, 0, size) - left, Math.Clamp(top, 0, size) - bottom);
    }

    /// <summary>
    /// Turns the map about the light. Most things end upright, or level along the world's axes: along the map's rows and columns their edges
    /// would move by a whole texel now and then, and a low sun draws each such step out over metres of ground, like the teeth of a comb.
    /// Edges that lean, by 15 degrees at least, have only small steps, close together, which vanish when the map is read softly.
    /// </summary>
    private static Quaternion LeanAwayFromEdges(Quaternion sun)
    {
        float first = AngleOf(Vector3.UnitX), second = AngleOf(Vector3.UnitZ);
        (float low, float high) = first < second ? (first, second) : (second, first);

        // In the middle of the widest gap between them and what is upright, at 0 and at a quarter turn.
        float quarter = MathF.PI / 2f, gap = MathF.Max(low, MathF.Max(high - low, quarter - high));
        float start = gap == low ? 0f : gap == quarter - high ? high : low;
        return sun * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, start + (gap / 2f));

        float AngleOf(Vector3 edge)
        {
            Vector3 seen = Vector3.Transform(edge, sun.Inverse());
            float angle = MathF.Atan2(seen.Y, seen.X) % (MathF.PI / 2f);
            return angle < 0f ? angle + (MathF.PI / 2f) : angle;
        }
    }
}
