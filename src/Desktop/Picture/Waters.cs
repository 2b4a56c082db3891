using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// The open water of a view. What floats on it lays its shadow on the water; a second one on the ground below would make it seem to fly.
/// </summary>
internal sealed class Waters
{
    /// <summary>So high above the water nothing is wet, whatever the waves do. In metres.</summary>
    public const float Dry = 0.35f;

    private readonly List<Bounds> surfaces = [];

    public void Clear() => surfaces.Clear();

    public void Add(in Bounds surface) => surfaces.Add(surface);

    /// <summary>How high the water stands that covers or wets some of this ground; null if none does.</summary>
    public float? LevelOver(in Bounds ground)
    {
        float? level = null;
        foreach (Bounds surface in surfaces)
        {
            if (surface.Max.Y + Dry > ground.Min.Y && surface.Min.X < ground.Max.X && surface.Max.X > ground.Min.X
                && surface.Min.Z < ground.Max.Z && surface.Max.Z > ground.Min.Z)
            {
                level = MathF.Max(level ?? surface.Max.Y, surface.Max.Y);
            }
        }

        return level;
    }
}
