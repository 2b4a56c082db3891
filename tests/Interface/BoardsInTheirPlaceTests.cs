/*
 * Loads each chapter and probes the corners of its signs in the world for ground that covers them
 * and for solid things close before them. What it finds is gathered as text and asserted once at
 * the end, so that one run names every bad corner.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class BoardsInTheirPlaceTests
{
    /// <summary>A slope that swallows a corner of a sign, or a wall or a rock before it, looks like a mistake, and hides words.</summary>
    [Theory]
    [MemberData(nameof(Chapters.All), MemberType = typeof(Chapters))]
    public void NothingCutsOffASign(string chapter)
    {
        using var game = TestGame.Load(chapter);
        game.Frames(2);
        List<string> cut = [];
        foreach (Canvas canvas in game.Scene.Interface.Canvases.Where(static canvas => canvas.Mode == CanvasMode.World))
        {
            Transform place = canvas.Transform;
            // A little less than half, to probe just inside the edge: a sign 300 wide is probed at
            // 147 from its middle, not at 150.
            Vector2 half = canvas.ReferenceSize * 0.49f;
            foreach (Vector2 side in (Vector2[])[new(-1f, -1f), new(1f, -1f), new(-1f, 1f), new(1f, 1f)])
            {
                Vector3 corner = place.ToWorldPoint(new Vector3(half * side, 0f)), before = corner - (place.Forward * 0.3f);
                // A negative height means that the corner is under the land. Land that lies 3 or
                // more above it doesn't count.
                bool isBuried = game.Scene.Rendering.Grounds.Any(
                    land => land.FindHeight(corner, out float height, out _) && height is < 0f and > -3f);
                // The look goes from 0.3 before the corner to 0.02 before it, so it ends short of
                // the sign itself. Things with a body and things under the same parent as the sign
                // may stand there.
                if (isBuried || (game.Scene.Physics.LookBetween(before, corner - (place.Forward * 0.02f), out RayHit hit)
                    && hit.Body == null && hit.Transform.Parent != place.Parent))
                {
                    cut.Add($"{canvas.Object} at {place.Position}, corner {side}");
                }
            }
        }

        Assert.True(cut.Count == 0, string.Join("\n", cut));
    }
}
