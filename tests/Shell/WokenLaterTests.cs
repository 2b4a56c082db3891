/*
 * Plays one small scene several times and compares how its sleeper ends up, as text. Entering Bed
 * switches the sleeper off, and entering Bell switches it on and may tell it something in the same
 * event. Ring raises these events with the player's collider, without moving him. Saving and
 * loading happen between the two, while the sleeper is off.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What sleeps when a game is loaded, and is woken and told something by one event, heeds it as it would have otherwise.</summary>
public sealed class WokenLaterTests
{
    /// <summary>What sleeps, what it is told as it wakes, and how it stands then.</summary>
    private static readonly Dictionary<string, (string Sleeper, string Calls, Func<TestGame, object?> Look)> Sleepers = new()
    {
        ["a lamp is lit"] = ("""
            "simpleLamp": { "lampLight": "Sleeper/Light", "hasLamp": true }, "children": [{ "name": "Light", "active": false }]
            """, "\"simpleLamp.activateDevice\"", static game => game["Sleeper/Light"].IsActiveSelf),
        ["a board is made invincible"] = ("""
            "template": "hoverboard", "position": [6, 1, 4]
            """, "\"setInvencibleState\", true", static game => game.Get<vehicleHUDManager>("Sleeper").invincible),
        ["a machine stops"] = ("""
            "simpleObject": { "working": true }
            """, "\"simpleObject.changeState\"", static game => game.Get<simpleObject>("Sleeper").working),
    };

    public static TheoryData<string> Names => [.. Sleepers.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void WhatWakesLaterHeedsWhatItIsTold(string name)
    {
        foreach (bool sleepsAtFirst in (bool[])[false, true])
        {
            string heeded = Play(name, sleepsAtFirst, isTold: true, loads: 0);
            // Being told must make a difference at all, or the comparison below would hold even if
            // the call were lost.
            Assert.NotEqual(Play(name, sleepsAtFirst, isTold: false, loads: 0), heeded);
            Assert.Equal(heeded, Play(name, sleepsAtFirst, isTold: true, loads: 2));
        }
    }

    private static string Play(string name, bool sleepsAtFirst, bool isTold, int loads)
    {
        (string sleeper, string calls, Func<TestGame, object?> look) = Sleepers[name];
        // With two dollar signs a single brace is plain text and a double one is filled in. The
        // truth values are spelled out because C# would print them with a capital.
        using var game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
            { "name": "Sleeper", "active": {{(sleepsAtFirst ? "false" : "true")}}, {{sleeper}} },
            { "name": "Bed", "TriggerEvents": { "entered": ["Sleeper", "setActive", false] } },
            { "name": "Bell", "TriggerEvents": { "entered": [["Sleeper", "setActive", true]{{(isTold ? $$""", ["Sleeper", {{calls}}]""" : "")}}] } },
            """);
        game.Run(0.5);
        Ring("Bed");
        for (int load = 0; load < loads; load++)
        {
            // Of two loads the second is at a checkpoint, so a game that was itself loaded is
            // saved once more.
            game.SaveAndLoad(atCheckpoint: load == 1);
            game.Run(0.5);
        }

        Ring("Bell");
        game.Run(1);
        return $"{look(game)}";

        void Ring(string bell) => game.Get<TriggerEvents>(bell).Entered.Raise(game.Get<Collider>("Game/Players/Player 1/Character"));
    }
}
