using System.Collections.Concurrent;
using System.Globalization;
using Xunit.Abstractions;

namespace Tarnwick.Tests;

/// <summary>
/// A level may put things together that no chapter has. <c>ROOMS=500 ./test --filter JoinedRoomsTests</c> tries more of them.
/// </summary>
public sealed class JoinedRoomsTests(ITestOutputHelper output)
{
    private static readonly int Count = int.Parse(Environment.GetEnvironmentVariable("ROOMS") ?? "100", CultureInfo.InvariantCulture);
    private static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("ROOMS_SEED") ?? "1", CultureInfo.InvariantCulture);

    /// <summary>One can't walk away there by keys or at all, or the room is too large or too particular for company.</summary>
    private static readonly string[] Loners = ["getting-in", "pointing", "level-end", "axes", "weapon-slots", "jet", "two-characters"];

    /// <summary>All that one player enters as he enters a chapter.</summary>
    private static readonly string[] Rooms =
    [
        .. Directory.EnumerateFiles(JoinedRooms.Folder, "*.json")
            .Where(static file => File.ReadAllText(file) is var text && text.Contains("\"template\": \"game\"", StringComparison.Ordinal)
                && !text.Contains("\"currentNumberOfPlayers\"", StringComparison.Ordinal))
            .Select(static file => Path.GetFileNameWithoutExtension(file)!).Except(Loners).Order(),
    ];

    [Fact, Trait("Kind", "Endurance")]
    public void WhateverSomebodyTriesHeCanWalkOn()
    {
        var random = new Random(Seed);
        List<(string[] Rooms, int Seed)> visits =
            [.. Enumerable.Range(0, Count).Select(_ => (random.GetItems(Rooms, 3).Distinct().ToArray(), random.Next()))];
        ConcurrentQueue<string> failures = [];
        int entered = 0;
        Parallel.ForEach(Partitioner.Create(visits, EnumerablePartitionerOptions.NoBuffering), visit =>
        {
            try
            {
                using var visitor = new RandomVisitor(JoinedRooms.Load(visit.Rooms), visit.Seed);
                Interlocked.Increment(ref entered);
                visitor.Play(rounds: 12);
            }
            catch (Exception e)
            {
                // Some can't be joined, since both have things of one name.
                if (!e.Message.Contains("was not loaded", StringComparison.Ordinal))
                {
                    failures.Enqueue($"{string.Join(" and ", visit.Rooms)}, seed {visit.Seed}: {e.Message}");
                }
            }
        });
        output.WriteLine($"{entered} of {Count} could be joined");
        Assert.True(entered > Count / 2 && failures.IsEmpty, string.Join("\n\n", failures));
    }
}
