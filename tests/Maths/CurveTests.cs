/*
 * Checks a curve's values at its keys, between them and outside them, where the nearest end key's
 * value holds and a curve without keys gives 0.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class CurveTests
{
    [Fact]
    public void ItRunsThroughItsKeysAndNeverBeyondThem()
    {
        Assert.Equal(0f, new Curve().At(3f));
        var curve = new Curve { Keys = [new(0f, 1f), new(1f, 5f), new(2f, 5.5f), new(5f, -2f)] };
        Assert.Equal([1f, 1f, 5f, 5.5f, -2f, -2f], [curve.At(-4f), curve.At(0f), curve.At(1f), curve.At(2f), curve.At(5f), curve.At(9f)]);
        for (float x = 0f; x < 5f; x += 0.01f)
        {
            Assert.InRange(curve.At(x), -2f, 5.5f);
            // The steepest pair of keys rises by 4 per unit, 0.04 per step; 0.08 allows a rounded
            // course but no jump.
            Assert.True(MathF.Abs(curve.At(x + 0.01f) - curve.At(x)) < 0.08f);
        }
    }

    /// <summary>Two keys at one place are a step: off until there, on from there.</summary>
    [Fact]
    public void ItCanJump()
    {
        var curve = new Curve { Keys = [new(0f, 0f), new(1f, 0f), new(1f, 2f), new(2f, 3f)] };
        Assert.Equal([0f, 0f, 2f, 3f], [curve.At(0.5f), curve.At(0.99f), curve.At(1f), curve.At(2f)]);
        Assert.InRange(curve.At(1.5f), 2f, 3f);
    }
}
