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
    public void WideThingsOfManyTrianglesAreCutAlongTheSquaresOfTheWorld(float scale, int steps, int pieces)
    {
        var strip = new Mesh
        {
            Vertices = [.. Enumerable.Range(0, (steps + 1) * 2).Select(i => new Vector3(i / 2 * 300f / steps, 0f, i % 2))],
            Triangles = [.. Enumerable.Range(0, steps * 2).SelectMany(static i => new[] { i, i + 1, i + 2 })],
        };
        var place = Instance.Of(new Vector3(1f, 0f, 5f), Quaternion.Identity, new Vector3(scale), Vector4.One);
        Bounds bounds = strip.Bounds.At(new Vector3(1f, 0f, 5f), Quaternion.Identity, new Vector3(scale));
        SceneryPiece[] cut = [.. SceneryPiece.Of(strip, new MeshPart(0, strip.Triangles.Length), bounds, place, isWhole: false)];

        Assert.Equal(pieces, cut.Length);
        Assert.Equal(strip.Triangles, cut.OrderBy(static piece => piece.Square.X).SelectMany(static piece => piece.Corners.ToArray()));
        foreach (SceneryPiece piece in cut.Where(_ => pieces > 1))
        {
            Bounds box = Bounds.Of([.. piece.Corners.ToArray().Select(i => place.ToWorld(strip.Vertices[i]))]);
            Assert.InRange(box.Centre.X, piece.Square.X * 32f, (piece.Square.X + 1) * 32f);
        }
    }
}
