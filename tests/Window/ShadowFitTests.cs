using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed class ShadowFitTests
{
    /// <summary>
    /// Along the map's rows and columns they would end in long steps, drawn out by a low sun. These suns shine in chapters.
    /// </summary>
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
            float more = MathF.Max(seen.X, seen.Y);
            Assert.True(more < 0.01f || MathF.Min(seen.X, seen.Y) > 0.26f * more, $"{edge}: {seen}");
        }
    }
}
