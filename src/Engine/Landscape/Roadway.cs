namespace Tarnwick.Engine;

/// <summary>
/// Where a point lies on a road or path. Each corner of the ground knows it, and the shader of surfaces paints from it what this tells.
/// </summary>
/// <param name="Across">Metres to the right of the line between the ruts.</param>
/// <param name="Edge">Metres to the ragged edge, negative on the way.</param>
/// <param name="Ruts">
/// How deep they are, and how wide the grass between them, from about two thirds on: of two roads that meet, each corner tells of one, and
/// what lies halfway to the next belongs to neither.
/// </param>
internal readonly record struct Roadway(float Across, float Edge, float Ruts)
{
    /// <summary>So far from all ways nothing is seen of them.</summary>
    public const float Far = 7f;

    /// <summary>How much of the ground is trodden, 0..1.</summary>
    public float Earth
    {
        get
        {
            float between = Maths.Clamp01((8f * Ruts) - 5.2f - (5f * MathF.Abs(Across)));
            return Maths.Clamp01(0.5f - (4f * Edge)) * (1f - between);
        }
    }
}
