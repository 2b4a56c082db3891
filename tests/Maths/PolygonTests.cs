/*
 * Cuts one concave yard with rectangles and compares the area of what is left, so the result's
 * corner order may start anywhere.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class PolygonTests
{
    /// <summary>A yard of 6 by 4 metres, open to the north: two legs on a band of one metre.</summary>
    private static readonly Vector2[] Yard = [new(0, 0), new(6, 0), new(6, 4), new(4, 4), new(4, 1), new(2, 1), new(2, 4), new(0, 4)];

    /// <summary>
    /// The whole yard is a band of 6 and two legs of 6 each: 18. A strip across the legs gives 2 +
    /// 2 = 4, the gap between them 0.
    /// </summary>
    [Theory]
    [InlineData(-1, -1, 7, 5, 18)]
    [InlineData(0.5, 0, 1.5, 1, 1)]
    [InlineData(5, 3, 9, 9, 1)]
    [InlineData(0, 2, 6, 3, 4)]
    [InlineData(2.5, 2, 3.5, 3, 0)]
    [InlineData(7, 0, 9, 4, 0)]
    public void WhatIsCutOutIsWhatLiesInBoth(float left, float bottom, float right, float top, float area)
    {
        Vector2[] cut = Polygon.Cut(Yard, new Vector2(left, bottom), new Vector2(right, top));
        float found = 0f;
        for (int i = 0; i < cut.Length; i++)
        {
            Assert.True(cut[i].X >= left && cut[i].X <= right && cut[i].Y >= bottom && cut[i].Y <= top);
            found += Polygon.Cross(cut[i], cut[(i + 1) % cut.Length]) * 0.5f;
        }

        Assert.Equal(area, found, 0.001f);
    }
}
