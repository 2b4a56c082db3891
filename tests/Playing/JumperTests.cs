/*
 * Lets a Jumper with a fixed seed play a chapter for PLAY seconds of game time, then fails if it
 * found a way out.
 */
using Xunit.Abstractions;

namespace Tarnwick.Tests;

/// <summary><c>PLAY=3600 ./test --filter JumperTests</c> jumps for an hour in each level.</summary>
public sealed class JumperTests(ITestOutputHelper output)
{
    private static readonly double Seconds = double.Parse(Environment.GetEnvironmentVariable("PLAY") ?? "600");

    [Theory]
    [MemberData(nameof(Chapters.All), MemberType = typeof(Chapters))]
    [Trait("Kind", "Endurance")]
    public void NoJumpLeadsOutOfTheWorld(string level)
    {
        using var player = new Jumper(level, seed: 1);
        player.Play(Seconds);
        output.WriteLine($"{player.Attempts} attempts");
        // 600 / 15 is 40, so 41 jumps are needed; without them an empty list of failures would
        // prove little.
        Assert.True(player.Attempts > Seconds / 15, $"He jumped only {player.Attempts} times.");
        Assert.True(player.Failures.Count == 0, string.Join('\n', player.Failures));
    }
}
