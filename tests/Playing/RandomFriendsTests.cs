using System.Collections.Concurrent;

namespace Tarnwick.Tests;

public sealed class RandomFriendsTests
{
    private static readonly string[] Places =
    [
        .. Chapters.Names,
        "weapons", "shooting-range", "inventory", "devices-in-reach", "things-to-use", "player-menus", "gravity-power", "gravity-room", "weightless", "powers",
        "power-wheel", "telekinesis", "teleport", "gravity-gun", "carrying", "conversation", "tutorials", "map", "lifts", "access-terminal", "computer",
        "car", "two-in-a-car", "riding-along", "remote-control", "hiding-places", "zipline", "ledges", "security-cameras", "scripted-shot", "save-station", "radio",
        "scan-visor", "quick-travel", "photo-puzzle", "steered-turret", "dragging", "platforms", "flyer", "motorbike", "guard",
    ];

    [Fact, Trait("Kind", "Endurance")]
    public void WhateverTwoTryBothCanGoOn()
    {
        string? diary = Environment.GetEnvironmentVariable("FRIENDS_DIARY"), only = Environment.GetEnvironmentVariable("FRIENDS_ONLY");
        int first = int.Parse(Environment.GetEnvironmentVariable("FRIENDS_SEED") ?? "1"), count = int.Parse(Environment.GetEnvironmentVariable("FRIENDS") ?? "2");
        ConcurrentQueue<string> failures = [];
        (string Place, int Seed)[] all = [.. Enumerable.Range(first, count).SelectMany(static seed => Places.Select(place => (place, seed)))];
        if (only != null)
        {
            all = [.. only.Split(',').Select(static one => (one.Split(':')[0], int.Parse(one.Split(':')[1])))];
        }

        Parallel.ForEach(Partitioner.Create(all, EnumerablePartitionerOptions.NoBuffering), new ParallelOptions { MaxDegreeOfParallelism = 3 }, one =>
        {
            Exception? failure = Record.Exception(() =>
            {
                using var friends = new RandomFriends(one.Place, one.Seed);
                friends.Play(rounds: 5);
            });
            if (failure != null)
            {
                failures.Enqueue($"{one.Place}, seed {one.Seed}: {failure.Message}");
            }

            if (diary != null)
            {
                lock (failures)
                {
                    File.AppendAllText(diary, $"{(failure == null ? "ok" : "FAIL")} {one.Place}:{one.Seed} {failure?.Message}\n");
                }
            }
        });
        Assert.True(failures.IsEmpty, string.Join("\n\n", failures));
    }
}
