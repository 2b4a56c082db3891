/*
 * Lets a Jumper play each level for a while and fails with the list of what it reports.
 */
using Xunit.Abstractions;

namespace Tarnwick.Tests;

public sealed class JumperTests(ITestOutputHelper output)
{
    /// <summary>
    /// Seconds of play for each level, 600 unless PLAY says otherwise. A value that is no number
    /// makes the tests fail.
    /// </summary>
    private static readonly double Seconds = double.Parse(Environment.GetEnvironmentVariable("PLAY") ?? "600");

    [Theory]
    [InlineData("training-ground")]
    [InlineData("stolen-light")]
    [InlineData("long-road")]
    [InlineData("the-lake")]
    [InlineData("old-station")]
    [InlineData("homeward")]
    [Trait("Kind", "Endurance")]
    public void NoJumpLeadsOutOfTheWorld(string level)
    {
        using var player = new Jumper(level, seed: 1);
        player.Play(Seconds);
        output.WriteLine($"{player.Attempts} attempts");
        Assert.True(player.Failures.Count == 0, string.Join('\n', player.Failures));
    }
}
