/*
 * Lets a RandomVisitor play three rounds in each listed room, once with seed 1 and once with seed
 * 2. Rooms run side by side and their failures are gathered, so that one bad room doesn't hide the
 * others. The test fails at the end with room and seed of each, which is what it takes to play it
 * again.
 */
using Xunit.Sdk;

namespace Tarnwick.Tests;

public sealed class RandomVisitorTests
{
    /// <summary>Rooms of all that can be interrupted: weapons, devices, menus, guards, moves.</summary>
    private static readonly string[] Rooms =
    [
        "on-foot", "weapons", "shooting-range", "pair-of-pistols", "torch",
        "fists", "pickups", "inventory", "devices-in-reach", "simple-devices",
        "things-to-use", "scripted-shot", "save-station", "guard", "armed-guard",
        "turret", "hazards", "falls", "ledges", "zipline", "jetpack",
        "jump-platforms", "flight", "player-zones", "player-modes", "player-menus", "surfaces",
        "gravity-power", "gravity-zones", "gravity-room", "small-planet", "weightless", "guards-on-walls",
        "powers", "general-powers", "power-wheel", "telekinesis", "teleport",
        "shield", "gravity-gun", "carrying", "push-and-pull", "slow-power",
        "conversation", "tutorials", "missions", "timed-path", "radio",
        "scan-visor", "map", "quick-travel", "lifts", "access-terminal", "computer",
        "car", "motorbike", "hoverboard", "riding-along", "remote-control", "hiding-places", "wall-walk", "contacts",
    ];

    [Fact]
    [Trait("Kind", "Endurance")]
    public void WhateverSomebodyTriesInARoomHeCanWalkOn()
    {
        List<string> failures = [];
        Parallel.ForEach(Rooms, room =>
        {
            for (int seed = 1; seed <= 2; seed++)
            {
                // Inside the loop, so seed 2 is still played after seed 1 has failed. Only what
                // Play throws is sure to be caught here: another exception while the room loads
                // ends the whole test.
                try
                {
                    using var visitor = new RandomVisitor(room, seed);
                    visitor.Play(rounds: 3);
                }
                catch (XunitException e)
                {
                    // The rooms share this list, and List allows no simultaneous adding.
                    lock (failures)
                    {
                        failures.Add($"{room}, seed {seed}: {e.Message}");
                    }
                }
            }
        });
        Assert.True(failures.Count == 0, string.Join("\n\n", failures));
    }
}
