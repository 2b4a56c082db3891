using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// Triangles of ground that lie side by side. Ground fills half of most pictures, and a lamp lights little of it: only the patches that it
/// reaches are painted with it.
/// </summary>
internal readonly record struct GroundPatch(Bounds Box, MeshPart Run)
{
    /// <summary>In metres.</summary>
    private const float Side = 6f;

    /// <summary>Orders triangles by patches, and tells where each will lie.</summary>
    /// <param name="corners">Three vertex numbers for each triangle.</param>
    /// <param name="start">The place that the first corner will get.</param>
    public static int[] Arrange(Mesh mesh, ReadOnlySpan<int> corners, Instance place, int start, List<GroundPatch> patches)
    {
        List<int> arranged = new(corners.Length);
        foreach (List<int> patch in SceneryPiece.GroupBySquares(mesh, corners, place, Side).Values)
        {
            Bounds box = Bounds.Of([.. patch.Select(corner => place.ToWorld(mesh.Vertices[corner]))]);
            patches.Add(new GroundPatch(box, new MeshPart(start + arranged.Count, patch.Count)));
            arranged.AddRange(patch);
        }

        return [.. arranged];
    }
}
