/*
 * Measures how high fence boards stand above the ground beside them in two levels. It gathers the
 * boards, walks along each one and casts rays down on both sides; gentle ground farther below than
 * a leap is noted and reported at the end.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Fences beside the roads look as if one could leap over them.</summary>
public sealed class FenceTests
{
    /// <summary>Metres that a leap clears.</summary>
    private const float Leap = 1.26f;

    /// <summary>Degrees of the ground from which people leap.</summary>
    private const float SteepestRoad = 24f;

    private readonly List<MeshRenderer> things = [];

    [Theory]
    [InlineData("stolen-light")]
    [InlineData("long-road")]
    public void NoFenceIsHigherThanALeap(string level)
    {
        using var game = TestGame.Load(level);
        game.Frames(2);
        game.Scene.FindAll(things);
        things.RemoveAll(static thing => !IsBoard(thing));
        int places = 0;
        List<string> tooHigh = [];
        foreach (MeshRenderer board in things)
        {
            Vector3 aside = (board.Transform.Right with { Y = 0f }).Normalized() * 0.5f;
            float half = board.Transform.Scale.Z * board.Mesh!.Bounds.Size.Z * 0.5f;
            // A board of 3 m has half 1.5 and is measured from -1.1 to 0.9, at six points with two
            // sides each. The ends are left out.
            for (float along = 0.4f - half; along < half - 0.3f; along += 0.4f)
            {
                Vector3 top = board.Transform.ToWorldPoint(Vector3.Zero) + (board.Transform.Forward * along) + new Vector3(0f, 0.09f, 0f);
                foreach (Vector3 side in (Vector3[])[aside, -aside])
                {
                    // The ray reaches beyond a leap, or nothing could be too high. Ground deeper
                    // than 1.7 m is not counted.
                    if (game.Scene.Physics.RayCast(top + side, -Vector3.UnitY, out RayHit ground, 1.7f)
                        && Maths.Angle(ground.Normal, Vector3.UnitY) < SteepestRoad)
                    {
                        places++;
                        if (ground.Distance > Leap)
                        {
                            tooHigh.Add($"{board.Object.Path} at {top}: {ground.Distance:0.00} m");
                        }
                    }
                }
            }
        }

        // Without boards the list would be empty and the test would pass for nothing.
        Assert.True(places > 30, $"only {places} places beside fences");
        Assert.True(tooHigh.Count == 0, string.Join('\n', tooHigh));
    }

    private static bool IsBoard(MeshRenderer thing) =>
        thing.Object.Name.StartsWith("Board", StringComparison.Ordinal) && thing.Object.Get<Collider>() != null
            && thing.Mesh!.Bounds.Size * thing.Transform.Scale is { X: < 0.1f, Y: < 0.2f, Z: > 2f };
}
