/*
 * Draws random groups of rooms from JoinedRooms.Enterable, has JoinedRooms.Load make one level of
 * each group, and lets a RandomVisitor play twelve rounds there. The groups and their seeds all
 * come from one Random before the parallel loop starts, so the order in which threads run can't
 * change what is tried. The threads share just a counter and a concurrent queue of failures, which
 * are judged after the loop.
 */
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

    [Fact, Trait("Kind", "Endurance")]
    public void WhateverSomebodyTriesHeCanWalkOn()
    {
        var random = new Random(Seed);
        // GetItems may draw a room twice; Distinct then leaves two rooms or one.
        List<(string[] Rooms, int Seed)> visits =
            [.. Enumerable.Range(0, Count).Select(_ => (random.GetItems(JoinedRooms.Enterable, 3).Distinct().ToArray(), random.Next()))];
        ConcurrentQueue<string> failures = [];
        int entered = 0;
        Parallel.ForEach(Partitioner.Create(visits, EnumerablePartitionerOptions.NoBuffering), visit =>
        {
            try
            {
                using var visitor = new RandomVisitor(JoinedRooms.Load(visit.Rooms), visit.Seed);
                // Counts a group once its level and visitor exist, so one that can't be joined is
                // left out.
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
        // With 100 visits, 51 must load: otherwise a run that skipped nearly everything would
        // pass.
        Assert.True(entered > Count / 2 && failures.IsEmpty, string.Join("\n\n", failures));
    }
}
