/*
 * Checks the meshes that ShapeMeshes builds for a ShapeForm, by geometry alone: extent, closedness
 * and volume. The last test goes through MeshRenderer instead and checks that meshes are shared by
 * equal forms.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests.Rendering;

public sealed class ShapeTests
{
    /// <summary>
    /// Taken from the enum, so a newly added shape is tested without a change here, unless it is a
    /// flat one and has to be excluded.
    /// </summary>
    public static TheoryData<Shape> Solids =>
        new(Enum.GetValues<Shape>().Where(static shape => shape is not (Shape.None or Shape.Plane or Shape.Panel)));

    /// <summary>A closed surface that faces outwards everywhere: no hole for light, nothing that is only seen from behind.</summary>
    [Theory]
    [MemberData(nameof(Solids))]
    public void IsClosedAndFillsItsSize(Shape shape)
    {
        var size = new Vector3(3f, 2.4f, 2f);
        foreach (float bevel in new[] { 0f, 0.05f })
        {
            Mesh mesh = new ShapeMeshes().Get(new ShapeForm(shape, size, bevel))!;

            Assert.True(Vector3.Distance(size, mesh.Bounds.Size) < 0.02f, $"{mesh.Bounds.Size}");
            var openEdges = new Dictionary<(Vector3, Vector3), int>();
            float volume = 0f;
            for (int i = 0; i < mesh.Triangles.Length; i += 3)
            {
                Vector3 a = Corner(mesh, i), b = Corner(mesh, i + 1), c = Corner(mesh, i + 2);
                // Signed volume of the tetrahedron between the origin and this triangle. The sum
                // over a closed surface is its volume, positive only if the triangles are wound to
                // face outwards.
                volume += Vector3.Dot(a, Vector3.Cross(b, c)) / 6f;
                foreach ((Vector3 from, Vector3 to) in new[] { (a, b), (b, c), (c, a) })
                {
                    // Each directed edge counts up and its reverse counts down. Two neighbours
                    // that are wound alike run along their common edge in opposite directions and
                    // cancel to 0; a hole or a flipped triangle leaves a remainder.
                    openEdges[(from, to)] = openEdges.GetValueOrDefault((from, to)) + 1;
                    openEdges[(to, from)] = openEdges.GetValueOrDefault((to, from)) - 1;
                }
            }

            Assert.DoesNotContain(openEdges, static edge => edge.Value != 0);
            Assert.InRange(volume, 1f, size.X * size.Y * size.Z * 1.001f);
        }
    }

    /// <summary>Its passage begins neither below the ground nor right at a corner.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.5f)]
    [InlineData(0.9f)]
    public void ALowArchHasItsSize(float height)
    {
        var size = new Vector3(2.6f, height, 0.3f);
        Assert.True(Vector3.Distance(size, new ShapeMeshes().Get(new ShapeForm(Shape.Arch, size, 0.01f))!.Bounds.Size) < 0.02f);
    }

    [Fact]
    public void EqualShapesShareAMeshAndANewSizeGivesAnother()
    {
        var scene = new Scene();
        MeshRenderer first = scene.Create("a").Add<MeshRenderer>(static renderer => renderer.Shape = Shape.Box);
        MeshRenderer second = scene.Create("b").Add<MeshRenderer>(static renderer => renderer.Shape = Shape.Box);
        Assert.Same(first.Mesh, second.Mesh);

        // A box twice as wide can't use the shared mesh, and the first renderer must keep its own.
        second.Size = new Vector3(2f, 1f, 1f);
        Assert.NotSame(first.Mesh, second.Mesh);
    }

    private static Vector3 Corner(Mesh mesh, int entry)
    {
        // Corners are matched by place and not by index, since several vertices may share a place.
        // Rounding to thousandths makes nearly equal ones the same key, and adding zero turns a
        // negative zero into a plain one.
        Vector3 exact = mesh.Vertices[mesh.Triangles[entry]] * 1000f;
        return new Vector3(MathF.Round(exact.X) + 0f, MathF.Round(exact.Y) + 0f, MathF.Round(exact.Z) + 0f) / 1000f;
    }
}
