using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// Everything that rests in one square of the world and looks the same but for its colour, merged into one mesh; and once more
/// with fewer triangles, for views from afar.
/// </summary>
internal sealed class SceneryBlock(MaterialLook look, int layer, bool castsShadow) : IDisposable
{
    /// <summary>From here on, fewer triangles look the same.</summary>
    private const float FarDistance = 40f;

    private readonly MergedMesh near = new();
    private readonly MergedMesh far = new();
    private int entriesLeft;
    private float farFrom = FarDistance;
    private bool isRoughFromAfar;

    public MaterialLook Look { get; } = look;

    public int Layer { get; } = layer;

    public bool CastsShadow { get; } = castsShadow;

    public Bounds Bounds { get; private set; }

    public GpuMesh Near => near.Mesh;

    /// <summary>For a map of coarse shadows. Ground that is simpler than what is seen would lay shadows on itself.</summary>
    public GpuMesh FarShadow => isRoughFromAfar ? near.Mesh : far.Mesh;

    public bool IsFinished => near.IsFinished;

    public bool IsEmpty => entriesLeft == 0;

    public bool HasRoomFor(Mesh added) => near.HasRoomFor(added);

    /// <param name="squaredDistance">Of the eye.</param>
    /// <param name="detail">How many times further away than usual a thing must be to be simplified.</param>
    public GpuMesh SeenFrom(float squaredDistance, float detail) => squaredDistance > farFrom * farFrom * detail * detail ? far.Mesh : near.Mesh;

    /// <param name="fromAfar">A simpler form of the whole mesh, or null.</param>
    public SceneryPart Add(DrawnSurface surface, Mesh added, MeshPart part, Mesh? fromAfar, Vector4 colour)
    {
        Bounds = entriesLeft == 0 ? surface.Bounds : Bounds.Including(surface.Bounds);
        if (fromAfar == null && added is { Simpler: [var rough, ..], Parts.Length: 0 })
        {
            // Such forms are as rough as the thing is large.
            fromAfar = rough;
            isRoughFromAfar = true;
            farFrom = MathF.Max(farFrom, 1.5f * MathF.Max(surface.Bounds.Size.X, surface.Bounds.Size.Z));
        }

        entriesLeft += part.Count;
        return new SceneryPart(
            this,
            near.Add(surface.Instance, added, part, colour),
            fromAfar == null
                ? far.Add(surface.Instance, added, part, colour)
                : far.Add(surface.Instance, fromAfar, new MeshPart(0, fromAfar.Triangles.Length), colour));
    }

    /// <summary>Nothing can be added from then on.</summary>
    public void Finish()
    {
        near.Finish();
        far.Finish();
    }

    public void Remove(in SceneryPart part)
    {
        Hide(part);
        entriesLeft -= part.Near.Count;
    }

    /// <summary>Leaves it out until it is shown again.</summary>
    public void Hide(in SceneryPart part)
    {
        near.Hide(part.Near);
        far.Hide(part.Far);
    }

    public void Show(in SceneryPart part)
    {
        near.Show(part.Near);
        far.Show(part.Far);
    }

    public void Dispose()
    {
        near.Dispose();
        far.Dispose();
    }
}
