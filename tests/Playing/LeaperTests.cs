/*
 * Lets a Leaper with a fixed seed take LEAPS looks round a chapter, 300 by default, and fails if a
 * landing was bad.
 */
using Xunit.Abstractions;

namespace Tarnwick.Tests;

/// <summary><c>LEAPS=5000 ./test --filter LeaperTests</c> leaps for longer.</summary>
public sealed class LeaperTests(ITestOutputHelper output)
{
    private static readonly int Looks = int.Parse(Environment.GetEnvironmentVariable("LEAPS") ?? "300");

    [Theory]
    [MemberData(nameof(Chapters.All), MemberType = typeof(Chapters))]
    [Trait("Kind", "Endurance")]
    public void WhoLeapsStaysWhereHeArrives(string level)
    {
        using var player = new Leaper(level, seed: 1);
        player.Play(Looks);
        output.WriteLine($"{player.Leaps} leaps, {player.Refusals} refusals");
        // Refusals don't count as leaps: of 300 looks, at least 76 must end in one, since 300 / 4
        // is 75.
        Assert.True(player.Leaps > Looks / 4, $"He leapt only {player.Leaps} times.");
        Assert.True(player.Failures.Count == 0, string.Join('\n', player.Failures));
    }
}
