/*
 * Changes one value at a time in real levels and plays the result, looking for values that load
 * and then throw. Rooms are handled in parallel, each in its own temporary folder. In each round
 * Damage alters a freshly parsed level, the result is written as `damaged.json`, and Play loads it
 * and presses random keys. One seeded Random per room feeds both steps in turn, so an extra draw
 * in either shifts whatever follows in that room. Failures are gathered and told together at the
 * end.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Values that are allowed and make no sense: whoever designs a level tries such ones, and must still see a game.</summary>
public sealed class DamagedRoomTests
{
    /// <summary>
    /// Without these options JsonNode.Parse throws on a comment or a trailing comma.
    /// </summary>
    private static readonly JsonDocumentOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    private static readonly KeyCode[] Keys =
    [
        KeyCode.E, KeyCode.Mouse0, KeyCode.Mouse1, KeyCode.Mouse2, KeyCode.P,
        KeyCode.Q, KeyCode.O, KeyCode.M, KeyCode.F3, KeyCode.G, KeyCode.F, KeyCode.R,
        KeyCode.Tab, KeyCode.Escape, KeyCode.Return, KeyCode.Space, KeyCode.W, KeyCode.Y,
    ];

    private static readonly string[] Rooms =
    [
        "missions", "timed-path", "conversation", "tutorials", "radio",
        "scan-visor", "scan-database", "map", "markers", "quick-travel", "powers",
        "general-powers", "telekinesis", "power-wheel", "shield", "teleport", "gravity-gun", "car", "lifts", "access-terminal",
    ];

    /// <summary>Set it to 200 for a thorough run.</summary>
    private static readonly int Damages = int.TryParse(Environment.GetEnvironmentVariable("DAMAGES"), out int damages) ? damages : 3;

    [Fact]
    [Trait("Kind", "Endurance")]
    public void WhateverPassesTheCheckAlsoRuns()
    {
        List<string> failures = [];
        Parallel.ForEach(Rooms, room =>
        {
            using var place = new TemporaryFolder();
            string content = Path.Combine(place.Path, "content"), original = ContentFiles.FindFolder();
            Directory.CreateDirectory(Path.Combine(content, "levels"));
            // `levels` stays a real folder. Were it linked like the rest, `damaged.json` would be
            // written into the shared content, where parallel rooms would overwrite one another's.
            foreach (string part in Directory.EnumerateFileSystemEntries(original).Where(static part => Path.GetFileName(part) != "levels"))
            {
                File.CreateSymbolicLink(Path.Combine(content, Path.GetFileName(part)), part);
            }

            string text = File.ReadAllText(Path.Combine(original, "levels/rooms", $"{room}.json"));
            var random = new Random(5);
            for (int i = 0; i < Damages; i++)
            {
                // Parsed anew in each round, since Damage changes the tree in place and the
                // damages would add up.
                JsonNode level = JsonNode.Parse(text, documentOptions: Lenient)!;
                string damage = Damage(level, random);
                File.WriteAllText(Path.Combine(content, "levels/damaged.json"), level.ToJsonString());
                var doings = new List<KeyCode>();
                // Caught here so that later rounds still run. `doings` then holds the keys pressed
                // up to the failure, and none if loading threw.
                Exception? failure = Record.Exception(
                    () => Play(new SceneOptions
                    {
                        ContentFolder = content,
                        DataFolder = Path.Combine(place.Path, "data"),
                        IsDeterministic = true
                    }, random, doings));
                if (failure != null)
                {
                    lock (failures)
                    {
                        failures.Add($"{room}, {damage}, after {string.Join(", ", doings)}: {failure}");
                    }
                }
            }
        });
        Assert.True(failures.Count == 0, string.Join("\n\n", failures));
    }

    private static void Play(SceneOptions options, Random random, List<KeyCode> doings)
    {
        var scene = new Scene(options);
        scene.LoadLevel("damaged");
        scene.Input.Press(KeyCode.W);
        // With no active level after loading, no key is pressed and the round passes. Otherwise a
        // key is held for 1 to 11 frames and followed by 1 to 5 without it: at most 25 * 16 = 400
        // frames, or 8 seconds.
        for (int i = 0; i < 25 && scene.ActiveLevel != null; i++)
        {
            KeyCode key = Keys[random.Next(Keys.Length)];
            doings.Add(key);
            scene.Input.Press(key);
            Pass(random.Next(1, 12));
            scene.Input.Release(key);
            Pass(random.Next(1, 6));
        }

        void Pass(int frames)
        {
            for (; frames > 0; frames--)
            {
                scene.Frame(0.02);
            }
        }
    }

    /// <summary>Another value of the same kind, somewhere.</summary>
    private static string Damage(JsonNode level, Random random)
    {
        // The root is not among the places, because ReplaceWith needs a parent. The level must
        // hold at least one value that isn't null.
        List<JsonNode> places = [.. Below(level)], texts = places.FindAll(static one => one.GetValueKind() == JsonValueKind.String);
        JsonNode place = places[random.Next(places.Count)];
        // A list is emptied or tripled ([a, b] becomes [a, b, a, b, a, b], cloned because a node
        // can have just one parent), an object is emptied and a boolean flipped. A text becomes
        // empty one time in three, else some text of the same level, so names may point to the
        // wrong thing. The new value can equal the old.
        JsonNode? other = place switch
        {
            JsonArray list => random.Next(2) == 0
                ? new JsonArray() : new JsonArray([.. list.Concat(list).Concat(list).Select(static part => part?.DeepClone())]),
            JsonObject => new JsonObject(),
            _ => place.GetValueKind() switch
            {
                JsonValueKind.Number => JsonValue.Create(new[] { 0.0, -1, 0.0001, 7, 1e6 }[random.Next(5)]),
                JsonValueKind.String => JsonValue.Create(random.Next(3) == 0 ? "" : texts[random.Next(texts.Count)].GetValue<string>()),
                _ => JsonValue.Create(place.GetValueKind() == JsonValueKind.False),
            },
        };
        // Described before the replacement, which cuts the node off from its parent and so from
        // its path.
        string told = $"{place.GetPath()}: {other?.ToJsonString()}";
        place.ReplaceWith(other);
        return told;
    }

    private static IEnumerable<JsonNode> Below(JsonNode node)
    {
        IEnumerable<JsonNode?> parts = node switch
        {
            JsonObject record => record.Select(static member => member.Value),
            JsonArray list => list,
            _ => [],
        };
        // A part comes before what lies beneath it, and nulls are dropped: { "a": [1, null] }
        // gives the list and then the 1.
        return parts.OfType<JsonNode>().SelectMany(static part => Below(part).Prepend(part));
    }
}
