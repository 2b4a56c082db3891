using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// One cross-section of a lofted body part. The section lies across the axis at <paramref name="At"/>; its centre
/// and radii are measured along the two other axes, with a radius of its own for the far side where given.
/// </summary>
internal readonly record struct Ring(
    float At, float U, float V, float RadiusU, float RadiusV, float BackV = 0, float Power = 2);

/// <summary>A body part shaped by cross-sections, with smooth transitions between them.</summary>
internal static class Loft
{
    private const int Steps = 200;

    /// <summary>Along y: U is x, V is z, BackV the radius toward the back.</summary>
    public static Field Upright(float cap, params Ring[] rings) => Along(cap, rings, p => new(p.Y, p.X, p.Z));

    /// <summary>Along x: U is y, V is z.</summary>
    public static Field Sideways(float cap, params Ring[] rings) => Along(cap, rings, p => new(p.X, p.Y, p.Z));

    /// <summary>Along z: U is x, V is y, BackV the radius downward.</summary>
    public static Field Ahead(float cap, params Ring[] rings) => Along(cap, rings, p => new(p.Z, p.X, p.Y));

    private static Field Along(float cap, Ring[] rings, Func<Vector3, Vector3> axes)
    {
        float start = rings[0].At, end = rings[^1].At;
        var table = new Ring[Steps + 1];
        Curve[] curves = Enumerable.Range(0, 6).Select(i => new Curve(false, [.. rings.Select(r => (r.At, Part(r, i)))])).ToArray();
        for (int i = 0; i <= Steps; i++)
        {
            float at = start + ((end - start) * i / Steps);
            table[i] = new(at, curves[0].At(at), curves[1].At(at), curves[2].At(at), curves[3].At(at), curves[4].At(at), curves[5].At(at));
        }

        return point =>
        {
            Vector3 p = axes(point);
            float place = Math.Clamp((p.X - start) / (end - start), 0, 1) * Steps;
            int i = Math.Min((int)place, Steps - 1);
            float f = place - i;
            Ring a = table[i], b = table[i + 1];
            float u = p.Y - Mix(a.U, b.U, f), v = p.Z - Mix(a.V, b.V, f);
            float radiusV = v >= 0 ? Mix(a.RadiusV, b.RadiusV, f) : Mix(a.BackV, b.BackV, f);
            float x = MathF.Abs(u / Mix(a.RadiusU, b.RadiusU, f)), y = MathF.Abs(v / radiusV);
            float power = Mix(a.Power, b.Power, f);
            float share = power == 2 ? MathF.Sqrt((x * x) + (y * y)) : MathF.Pow(MathF.Pow(x, power) + MathF.Pow(y, power), 1 / power);
            float across = MathF.Sqrt((u * u) + (v * v));
            float side = share < 1e-3f ? -MathF.Min(radiusV, a.RadiusU) : across * (1 - (1 / share));
            // The ends are rounded off where the side meets the cap.
            float beyond = MathF.Max(start - p.X, p.X - end);
            float s = side + cap, e = beyond + cap;
            return MathF.Min(MathF.Max(s, e), 0)
                + MathF.Sqrt((MathF.Max(s, 0) * MathF.Max(s, 0)) + (MathF.Max(e, 0) * MathF.Max(e, 0))) - cap;
        };
    }

    private static float Part(Ring r, int index) => index switch
    {
        0 => r.U,
        1 => r.V,
        2 => r.RadiusU,
        3 => r.RadiusV,
        4 => r.BackV == 0 ? r.RadiusV : r.BackV,
        _ => r.Power,
    };

    private static float Mix(float a, float b, float f) => a + ((b - a) * f);
}
