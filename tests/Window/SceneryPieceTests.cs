/*
 * Checks how SceneryPiece.Of divides a mesh by squares of the world's ground. Each test builds a
 * mesh, places it with an Instance and passes bounds made from the same position, turn and scale.
 * In the first, triangles stay whole and are only shared out, by squares of 32 m; in the second
 * they are themselves cut, at squares of 8 m.
 */
using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed class SceneryPieceTests
{
    /// <summary>A strip 300 m long, of two triangles a metre; and a small thing of as many.</summary>
    [Theory]
    [InlineData(1f, 1500, 10)]
    [InlineData(0.1f, 1500, 1)]
    [InlineData(1f, 300, 1)]
    [InlineData(1f, 300, 1, true)]
    public void WideThingsOfManyTrianglesAreCutAlongTheSquaresOfTheWorld(float scale, int steps, int pieces, bool isAmongLamps = false)
    {
        // Vertices come in pairs across the strip, so i / 2 must stay a whole-number division: 4
        // and 5 both lie at step 2.
        var strip = new Mesh
        {
            Vertices = [.. Enumerable.Range(0, (steps + 1) * 2).Select(i => new Vector3(i / 2 * 300f / steps, 0f, i % 2))],
            Triangles = [.. Enumerable.Range(0, steps * 2).SelectMany(static i => new[] { i, i + 1, i + 2 })],
        };
        var place = Instance.Of(new Vector3(1f, 0f, 5f), Quaternion.Identity, new Vector3(scale), Vector4.One);
        Bounds bounds = strip.Bounds.At(new Vector3(1f, 0f, 5f), Quaternion.Identity, new Vector3(scale));
        SceneryPiece[] cut =
            [.. SceneryPiece.Of(strip, new MeshPart(0, strip.Triangles.Length), bounds, place, isWhole: false, isAmongLamps)];

        Assert.Equal(pieces, cut.Length);
        // The strip runs along X, so pieces sorted by square must give back the very same indices,
        // with none lost or doubled.
        Assert.Equal(strip.Triangles, cut.OrderBy(static piece => piece.Square.X).SelectMany(static piece => piece.Corners.ToArray()));
        foreach (SceneryPiece piece in cut.Where(_ => pieces > 1))
        {
            // Whole triangles may stick out over a square's edge, so only the centre of the box is
            // checked.
            Bounds box = Bounds.Of([.. piece.Corners.ToArray().Select(i => place.ToWorld(strip.Vertices[i]))]);
            Assert.InRange(box.Centre.X, piece.Square.X * 32f, (piece.Square.X + 1) * 32f);
        }
    }

    /// <summary>A floor of two triangles, turned a little, loses nothing of its surface and keeps its pattern.</summary>
    [Fact]
    public void AmongManyLampsLargeTrianglesAreCutToo()
    {
        var floor = new Mesh
        {
            Vertices = [new(0f, 0f, 0f), new(0f, 0f, 30f), new(5f, 0f, 30f), new(5f, 0f, 0f)],
            TextureCoordinates = [new(0f, 0f), new(0f, 30f), new(5f, 30f), new(5f, 0f)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        // The negative Z matters: the corner at -9 belongs to square -2, from -16 to -8, so
        // squares must be rounded down and not towards zero.
        var position = new Vector3(3f, 1f, -9f);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.2f);
        var place = Instance.Of(position, turn, Vector3.One, Vector4.One);
        float surface = 0f;
        foreach (SceneryPiece piece in SceneryPiece.Of(
            floor, new MeshPart(0, 6), floor.Bounds.At(position, turn, Vector3.One), place, isWhole: true, isAmongLamps: true))
        {
            foreach (int[] triangle in piece.Corners.ToArray().Chunk(3))
            {
                Vector3[] corners = [.. triangle.Select(i => piece.Mesh.Vertices[i])];
                Vector3 front = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);
                // Half the cross product is the triangle's area, negative if it faces down, so a
                // flipped piece would spoil the sum of 5 × 30 = 150.
                surface += front.Y * 0.5f;
                foreach ((Vector3 corner, int index) in corners.Zip(triangle))
                {
                    Vector3 world = place.ToWorld(corner);
                    Assert.InRange(world.X, (piece.Square.X * 8f) - 0.02f, (piece.Square.X * 8f) + 8.02f);
                    Assert.InRange(world.Z, (piece.Square.Z * 8f) - 0.02f, (piece.Square.Z * 8f) + 8.02f);
                    // Texture coordinates equal X and Z at the floor's corners, so they must do so
                    // at each new corner too.
                    Assert.Equal(new Vector2(corner.X, corner.Z), piece.Mesh.TextureCoordinates[index],
                        (one, other) => Vector2.Distance(one, other) < 1e-3f);
                }
            }
        }

        Assert.Equal(150f, surface, 0.01f);
    }
}
