/*
 * Runs RandomFriends through many levels and rooms, several at a time, each with a game of its
 * own. Both tests hand their places to Play, which gives them a tell function for each piece of
 * work. It catches what goes wrong there and lets the rest go on, so that one run reports all the
 * failures gathered.
 */
using System.Collections.Concurrent;

namespace Tarnwick.Tests;

public sealed class RandomFriendsTests
{
    private static readonly string[] Places =
    [
        .. Chapters.Names,
        "weapons", "shooting-range", "inventory", "devices-in-reach", "things-to-use",
        "player-menus", "gravity-power", "gravity-room", "weightless", "powers",
        "power-wheel", "telekinesis", "teleport", "gravity-gun", "carrying",
        "conversation", "tutorials", "map", "lifts", "access-terminal", "computer",
        "car", "two-in-a-car", "riding-along", "remote-control", "hiding-places",
        "zipline", "ledges", "security-cameras", "scripted-shot", "save-station", "radio",
        "scan-visor", "quick-travel", "photo-puzzle", "steered-turret", "dragging", "platforms", "flyer", "motorbike", "guard",
    ];

    /// <summary>Another one is another game in each place.</summary>
    private static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("FRIENDS") ?? "1");

    /// <summary>
    /// Five rounds of at most 16 acts in each place. They are a single piece of work, so the first
    /// failure ends that place, but not the others.
    /// </summary>
    [Fact, Trait("Kind", "Endurance")]
    public void WhateverTwoTryBothCanGoOn() => Play(Places, static (place, tell) =>
    {
        using var friends = new RandomFriends(place, Seed);
        tell($"seed {Seed}", () => friends.Play(rounds: 5));
    });

    /// <summary>Whatever one is busy with, the other wants it, too; and then something happens to it or to one of them.</summary>
    [Fact, Trait("Kind", "Endurance")]
    public void TwoWhoWantTheSameThingBothGoOn() => Play(Moments.All.Select(static moment => moment.Room).Distinct(), static (room, tell) =>
    {
        // One game serves all moments of the room. Renew follows each pairing, even a failed one,
        // so that none starts with what the last one left behind.
        using var friends = new RandomFriends(room, Seed);
        foreach (Moment moment in Moments.All.Where(moment => moment.Room == room))
        {
            foreach ((string name, Action<RandomFriends> happen) in RandomFriends.Ends)
            {
                tell($"one {moment.Name} and {name}", () => friends.Share(moment, happen));
                friends.Renew();
            }
        }
    });

    private static void Play(IEnumerable<string> places, Action<string, Action<string, Action>> play)
    {
        // Several threads add to it at once.
        ConcurrentQueue<string> failures = [];
        // Without buffering a thread takes one place at a time, so no place waits behind a slow
        // one while another thread is idle.
        Parallel.ForEach(Partitioner.Create(places, EnumerablePartitionerOptions.NoBuffering), place => play(place, (what, act) =>
        {
            if (Record.Exception(act) is { } failure)
            {
                // The message is enough, as RandomFriends has already written the doings and the
                // stack trace into it.
                failures.Enqueue($"{place}, {what}: {failure.Message}");
            }
        }));
        Assert.True(failures.IsEmpty, string.Join("\n\n", failures));
    }
}
