using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// Everything that rests in one square of the world and looks the same but for its colour, merged into one mesh; and once more
/// with fewer triangles, for views from afar.
/// </summary>
internal sealed class SceneryBlock(MaterialLook look, int layer, bool castsShadow, bool isGround) : IDisposable
{
    /// <summary>A coarse map breaks the shadow of what is thinner into dots. In metres.</summary>
    private const float LeastShadow = 0.2f;

    /// <summary>From here on, fewer triangles look the same.</summary>
    private const float FarDistance = 40f;

    private readonly MergedMesh near = new();
    private readonly MergedMesh far = new();

    /// <summary>How large each piece of the far mesh is, the largest first, and where its triangles end.</summary>
    private readonly List<(float Size, int End)> pieces = [];

    /// <summary>The runs of the far mesh whose shadows are wide enough for a coarse map.</summary>
    private readonly List<MeshPart> wide = [];
    private int entriesLeft;
    private float farFrom = FarDistance;
    private bool isRoughFromAfar;

    /// <summary>What the first of them looked like: when that one changes and leaves, the others stay as they are.</summary>
    public MaterialLook Look { get; } = look.Keep();

    public int Layer { get; } = layer;

    public bool CastsShadow { get; } = castsShadow;

    /// <summary>A part of a landscape.</summary>
    public bool IsGround { get; } = isGround;

    public Bounds Bounds => near.Bounds;

    public GpuMesh Near => near.Mesh;

    public bool IsFinished => near.IsFinished;

    public bool IsEmpty => entriesLeft == 0;

    public bool HasRoomFor(int vertices) => near.HasRoomFor(vertices);

    /// <summary>
    /// What to draw into a map of coarse shadows: all but rails, ropes and the like. Ground that is simpler than what is seen would lay
    /// shadows on itself.
    /// </summary>
    public (GpuMesh Mesh, IReadOnlyList<MeshPart> Runs) FarShadow =>
        isRoughFromAfar ? (near.Mesh, [new MeshPart(0, near.Mesh.TriangleEntries)]) : (far.Mesh, wide);

    /// <param name="squaredDistance">Of the eye.</param>
    /// <param name="detail">How many times further away than usual a thing must be to be simplified.</param>
    /// <param name="smallest">Pieces that are smaller may be left out.</param>
    public (MergedMesh Form, int Entries) SeenFrom(float squaredDistance, float detail, float smallest)
    {
        if (squaredDistance <= farFrom * farFrom * detail * detail)
        {
            return (near, near.Mesh.TriangleEntries);
        }

        int low = 0, high = pieces.Count;
        while (low < high)
        {
            int middle = (low + high) / 2;
            (low, high) = pieces[middle].Size >= smallest ? (middle + 1, high) : (low, middle);
        }

        return (far, low == 0 ? 0 : pieces[low - 1].End);
    }

    /// <summary>Add the largest things first: see <see cref="SizeOf"/>.</summary>
    /// <param name="fromAfar">A simpler form of the whole mesh, or null.</param>
    public SceneryPart Add(DrawnSurface surface, in SceneryPiece piece, Mesh? fromAfar, Vector4 colour)
    {
        Mesh mesh = piece.Mesh;
        if (fromAfar == null && mesh is { Simpler: [var rough, ..], Parts.Length: 0 })
        {
            // Such forms are as rough as the thing is large.
            fromAfar = rough;
            isRoughFromAfar = true;
            farFrom = MathF.Max(farFrom, 1.5f * MathF.Max(surface.Bounds.Size.X, surface.Bounds.Size.Z));
        }

        entriesLeft += piece.Corners.Length;
        MeshPart seenFromAfar = fromAfar == null
            ? AddTo(far, surface.Instance, mesh, piece.Corners.Span, colour)
            : AddTo(far, surface.Instance, fromAfar, fromAfar.Triangles, colour);
        pieces.Add((SizeOf(surface), seenFromAfar.Start + seenFromAfar.Count));
        if (!IsThin(surface))
        {
            if (wide is [.., var last] && last.Start + last.Count == seenFromAfar.Start)
            {
                wide[^1] = last with { Count = last.Count + seenFromAfar.Count };
            }
            else
            {
                wide.Add(seenFromAfar);
            }
        }

        return new SceneryPart(this, AddTo(near, surface.Instance, mesh, piece.Corners.Span, colour), seenFromAfar);
    }

    /// <summary>The side of a square that looks as large as the thing.</summary>
    public static float SizeOf(DrawnSurface surface)
    {
        Vector3 size = surface.Bounds.Size;
        float longest = MathF.Max(size.X, MathF.Max(size.Y, size.Z)), least = MathF.Min(size.X, MathF.Min(size.Y, size.Z));
        return MathF.Sqrt(longest * (size.X + size.Y + size.Z - longest - least));
    }

    private MeshPart AddTo(MergedMesh merged, in Instance place, Mesh mesh, ReadOnlySpan<int> corners, Vector4 colour) =>
        IsGround ? merged.AddGround(place, mesh, corners, colour) : merged.Add(place, mesh, corners, colour);

    /// <summary>Along two of its own axes.</summary>
    private static bool IsThin(DrawnSurface surface)
    {
        Vector3 size = Vector3.Abs(surface.Mesh!.Bounds.Size * surface.Renderer.Transform.Scale);
        return (size.X < LeastShadow ? 1 : 0) + (size.Y < LeastShadow ? 1 : 0) + (size.Z < LeastShadow ? 1 : 0) > 1;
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
