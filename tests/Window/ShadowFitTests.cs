using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed class ShadowFitTests
{
    /// <summary>Along its rows and columns they would end in long steps, drawn out by a low sun. These suns shine in chapters.</summary>
    [Theory]
    [InlineData(17f, 64f)]
    [InlineData(11f, 82f)]
    [InlineData(38f, -52f)]
    [InlineData(34f, 74f)]
    [InlineData(48f, 30f)]
    [InlineData(90f, 0f)]
    public void ShadowsOfBuildingsLeanAcrossTheMap(float height, float turn)
    {
        ShadowFit fit = default(ShadowFit).Around(Vector3.Zero, -Rotation.Euler(height, turn, 0f).Rotate(Vector3.UnitZ), 4f);
        foreach (Vector3 edge in new[] { Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ })
        {
            Vector3 seen = Vector3.Abs(fit.Turn.Rotate(edge));
            (float least, float most) = (MathF.Min(seen.X, seen.Y), MathF.Max(seen.X, seen.Y));
            Assert.True(most < 0.01f || least > 0.26f * most, $"{edge} is seen as {seen}");
        }
    }
}
