/*
 * Tests the tracks that skidsManager draws, by feeding AddSkidMark with points and reading the
 * corners and colours of the mesh. AddSkidMark returns the number of the piece it laid, and the
 * caller hands it back as the last argument to go on with that track; -1 begins a new one. The
 * tests run a frame before laying the pieces they measure.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SkidTests
{
    /// <summary>Two wheels at once, each with a track of its own; the oldest pieces make room.</summary>
    [Fact]
    public void TracksAreAsWideAsATyreAndTheOldestMakeRoom()
    {
        using var game = new TestGame();
        skidsManager marks = skidsManager.of(game.Scene);
        // Before a frame has run, even a good strength lays nothing; after it, a strength below
        // zero is refused. Both answer -1.
        Assert.Equal(-1, marks.AddSkidMark(Vector3.Zero, Vector3.UnitY, 1f, -1));
        game.Frames(1);
        Assert.Equal(-1, marks.AddSkidMark(Vector3.Zero, Vector3.UnitY, -1f, -1));
        int left = -1, right = -1;
        for (int i = 0; i < 600; i++)
        {
            left = marks.AddSkidMark(new Vector3(-1f, 0f, i * 0.1f), Vector3.UnitY, 3f, left);
            right = marks.AddSkidMark(new Vector3(1f, 0f, i * 0.1f), Vector3.UnitY, 0.5f, right);
        }

        game.Frames(1);
        Mesh tracks = marks.originalMesh!.Mesh!;
        // Four corners a piece make 1000 pieces of the 1200 laid. The pieces with i = 0 to 99 are
        // gone from both tracks, and piece 100 begins where 99 ended, at 9.9.
        Assert.Equal(4000, tracks.Vertices.Length);
        Assert.Equal(1.15f, tracks.Bounds.Max.X, 0.001f);
        Assert.Equal(9.9f, tracks.Vertices.Min(static corner => corner.Z), 0.001f);
        Assert.Equal(59.9f, tracks.Bounds.Max.Z, 0.001f);
        Assert.Equal(1f, tracks.Colours.Max(static colour => colour.A));
    }

    /// <summary>A wheel that hops from the ground to a wall draws no board between them.</summary>
    [Fact]
    public void ATrackEndsWhereTheWheelHops()
    {
        using var game = new TestGame();
        skidsManager marks = skidsManager.of(game.Scene);
        game.Frames(1);
        int last = marks.AddSkidMark(Vector3.Zero, Vector3.UnitY, 1f, -1);
        last = marks.AddSkidMark(new Vector3(0f, 0.6f, 0.6f), -Vector3.UnitZ, 1f, last);
        marks.AddSkidMark(new Vector3(0f, 0.6f, 6f), -Vector3.UnitZ, 1f, last);
        Vector3[] corners = marks.originalMesh!.Mesh!.Vertices;
        // Corners 0 and 2 of a piece lie at its start and its end; where they are equal, it has no
        // length. The second piece changes its normal, the third is 5.4 away.
        Assert.All([0, 4, 8], first => Assert.Equal(corners[first], corners[first + 2]));
    }

    /// <summary>On bumpy ground a spinning wheel touches down again and again; square patches would lie strewn about.</summary>
    [Fact]
    public void AMomentsSlideLeavesNothingAndALongOneFadesAtBothEnds()
    {
        using var game = new TestGame();
        skidsManager marks = skidsManager.of(game.Scene);
        game.Frames(1);
        foreach (int pieces in new[] { 2, 6 })
        {
            int last = -1;
            for (int i = 0; i < pieces; i++)
            {
                last = marks.AddSkidMark(new Vector3(pieces, 0f, i * 0.3f), Vector3.UnitY, 1f, last);
            }

            marks.end(last);
        }

        float[] strengths =
            [.. marks.originalMesh!.Mesh!.Colours.Take(32).Chunk(4).SelectMany(static piece => new[] { piece[0].A, piece[2].A })];
        Assert.All(strengths[..4], static strength => Assert.Equal(0f, strength));
        // Pairs of start and end: strength grows by 0.2 a piece, and end() takes the last edge to
        // 0.
        float[] expected = [0f, 0f, 0f, 0.2f, 0.2f, 0.4f, 0.4f, 0.6f, 0.6f, 0.8f, 0.8f, 0f];
        Assert.Equal(expected, strengths[4..], static (one, other) => MathF.Abs(one - other) < 0.001f);
    }
}
