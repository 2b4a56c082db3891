/*
 * Runs RandomPlayer for long stretches in each listed level, once to find failures and once to
 * find memory that is kept. The first test plays several seeds in parallel and gathers their
 * messages, so one broken seed doesn't hide the others. The second leaves the play to a child
 * process and judges the numbers that it prints.
 */
using System.Diagnostics;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>An hour of play by somebody who knows no rules, in pieces side by side.</summary>
public sealed class RandomPlayerTests
{
    /// <summary>
    /// Twelve pieces of 300 game seconds make the hour.
    /// </summary>
    private const int Pieces = 12;
    private const double PieceLength = 300;

    [Theory]
    [InlineData("training-ground")]
    [InlineData("stolen-light")]
    [InlineData("long-road")]
    [InlineData("the-lake")]
    [InlineData("old-station")]
    [InlineData("homeward")]
    [Trait("Kind", "Endurance")]
    public void AnHourOfRandomPlayBreaksNothing(string level)
    {
        List<string> failures = [];
        // The upper bound is exclusive: seeds 1 to 12, each with a game of its own.
        Parallel.For(1, Pieces + 1, seed =>
        {
            try
            {
                using var player = new RandomPlayer(seed, level);
                player.Play(PieceLength);
            }
            catch (XunitException e)
            {
                // The pieces fail on different threads, and a List can't take additions from
                // several at once.
                lock (failures)
                {
                    failures.Add($"Seed {seed}: {e.Message}");
                }
            }
        });
        Assert.True(failures.Count == 0, string.Join("\n\n", failures));
    }

    [Theory]
    [InlineData("training-ground")]
    [InlineData("stolen-light")]
    [InlineData("long-road")]
    [InlineData("the-lake")]
    [InlineData("old-station")]
    [InlineData("homeward")]
    [Trait("Kind", "Endurance")]
    public void LongPlayLeavesNothingBehindInMemory(string level)
    {
        using Process child = ChildProgram.Start(nameof(RandomPlayer), "100", level, "60", "400");
        // Reads until the child closes its output, then turns each line into a row of numbers. Two
        // rows must come, with zero in second place. The first number may grow by 5 % and 12
        // million: from 200 million to 222 million at most.
        long[][] measured = [.. child.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(static line => line.Split(' ').Select(long.Parse).ToArray())];
        Assert.Equal(2, measured.Length);
        Assert.All(measured, static after => Assert.Equal(0, after[1]));

        // Buffers double, and pictures that play needs for the first time are kept: both take a few megabytes once.
        Assert.InRange(measured[1][0], 0, (measured[0][0] * 1.05) + 12e6);
    }
}
