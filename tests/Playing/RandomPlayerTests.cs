using System.Diagnostics;

namespace Tarnwick.Tests;

/// <summary>
/// Play by somebody who knows no rules, in pieces side by side. <c>PLAY=300 ./test --filter RandomPlayer</c> plays an hour in each level.
/// </summary>
public sealed class RandomPlayerTests
{
    private const int Pieces = 12;

    /// <summary>Seconds of game time.</summary>
    private static readonly double PieceLength = double.Parse(Environment.GetEnvironmentVariable("PLAY") ?? "75");

    /// <summary>Another one plays other pieces.</summary>
    private static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("PLAY_SEED") ?? "1");

    public static TheoryData<string, int> AllPieces
    {
        get
        {
            var pieces = new TheoryData<string, int>();
            foreach (string level in Chapters.Names)
            {
                for (int seed = Seed; seed < Seed + Pieces; seed++)
                {
                    pieces.Add(level, seed);
                }
            }

            return pieces;
        }
    }

    [Theory]
    [MemberData(nameof(AllPieces))]
    [Trait("Kind", "Endurance")]
    public void RandomPlayBreaksNothing(string level, int seed)
    {
        using var player = new RandomPlayer(seed, level);
        player.Play(PieceLength);
    }

    /// <summary>An hour in front of a wall would prove nothing.</summary>
    [Theory]
    [InlineData("training-ground", "drives", "bends gravity", "throws")]
    [InlineData("stolen-light", "bends gravity", "throws")]
    [InlineData("long-road", "drives", "bends gravity", "throws", "talks")]
    [InlineData("the-lake", "drives", "bends gravity", "throws", "talks")]
    [InlineData("old-station", "bends gravity", "throws", "talks", "on a wall")]
    [InlineData("homeward", "flies", "bends gravity", "talks")]
    [Trait("Kind", "Endurance")]
    public void RandomPlayTriesAllThatALevelOffers(string level, params string[] deeds)
    {
        using var player = new RandomPlayer(200, level);
        for (int piece = 0; piece < Pieces && !deeds.All(deed => player.Deeds.SecondsOf(deed) > 0); piece++)
        {
            player.Play(PieceLength);
        }

        Assert.All(deeds, deed => Assert.True(player.Deeds.SecondsOf(deed) > 0, $"Nobody {deed}: {player.Deeds}"));
    }

    [Theory]
    [MemberData(nameof(Chapters.All), MemberType = typeof(Chapters))]
    [Trait("Kind", "Endurance")]
    public void LongPlayLeavesNothingBehindInMemory(string level)
    {
        using Process child = ChildProgram.Start(nameof(RandomPlayer), "100", level, "60", "400");
        long[][] measured = [.. child.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(static line => line.Split(' ').Select(long.Parse).ToArray())];
        Assert.Equal(2, measured.Length);
        Assert.All(measured, static after => Assert.Equal(0, after[1]));

        // A little more is met by chance: a sound, a text, an operation that nobody called before.
        Assert.InRange(measured[1][0], 0, measured[0][0] + 3e6);
    }
}
