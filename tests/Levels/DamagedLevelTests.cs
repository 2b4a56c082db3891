/*
 * Feeds broken levels to the loader and the level check, and expects a message with its place
 * instead of a crash or an endless wait. One test swaps random values in the real levels, using
 * `Below` to list the places and `Strangers` for the values. The others write one faulty file each
 * into a `TestGame` and name the error that `LoadLevel` must report.
 */
using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class DamagedLevelTests
{
    /// <summary>
    /// The level files may hold comments and trailing commas, which `JsonNode.Parse` refuses by
    /// default.
    /// </summary>
    private static readonly JsonDocumentOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>
    /// Each entry is parsed by itself, so it must be valid JSON. They are wrong by kind, by size,
    /// by what they refer to, or by shape, as an event without a function is.
    /// </summary>
    private static readonly string[] Strangers =
    [
        "null", "true", "-1", "0.5", "1e30", "\"\"", "\"Lamp\"", "\"template:lamp-post\"",
        "[]", "[1, 2, 3]", "[[\".\", \"x\"]]", "{}", "{ \"name\": 5 }",
        "[null]", "{ \"0\": null }", "[[\".\", \"setActive\", []]]",
    ];

    /// <summary>Whatever an author writes, he gets messages and never a crash.</summary>
    [Fact]
    [Trait("Kind", "Endurance")]
    public void AnyValueInAnyPlaceIsReadOrReported()
    {
        using var game = new TestGame();
        // A fixed seed repeats the same choices as long as the level files and `Strangers` stay as
        // they are; a change to either shifts all later ones.
        var random = new Random(5);
        foreach (string path in ContentFiles.All(game.Scene.Options.ContentFolder, "levels"))
        {
            string text = File.ReadAllText(Path.Combine(game.Scene.Options.ContentFolder, path));
            for (int i = 0; i < 60; i++)
            {
                // Parsed anew each time, so that a level carries one wrong value and a failure has
                // one cause.
                JsonNode level = JsonNode.Parse(text, documentOptions: Lenient)!;
                // Collected into a list before anything is replaced. The root isn't among the
                // places, so the chosen node has a parent in which it can be replaced.
                List<JsonNode> places = [.. Below(level)];
                places[random.Next(places.Count)].ReplaceWith(JsonNode.Parse(Strangers[random.Next(Strangers.Length)]));
                string damaged = level.ToJsonString();
                // The problems it returns are ignored, since many replacements are harmless. Only
                // an exception counts.
                Exception? failure = Record.Exception(() => game.Scene.CheckLevel(DataFile.FromText(path, damaged, [])));
                Assert.True(failure == null, $"{path}: {failure}\n{damaged}");
            }
        }

        // Checking must leave no objects behind in the scene.
        Assert.Empty(game.Scene.Roots);
    }

    [Theory]
    [InlineData("Rigidbody", "\"mass\": -5", "`Rigidbody.mass`: ")]
    [InlineData("Rigidbody", "\"constraints\": 4096", "`Rigidbody.constraints` expects ")]
    [InlineData("Camera", "\"background\": 7", "`Camera.background` expects ")]
    [InlineData("Camera", "\"backgroundColour\": [255, 0, 0]", "`Camera.backgroundColour` expects a colour")]
    [InlineData("Camera", "\"near\": 50, \"far\": 10", "`Camera.near` is 50, but `far` only 10")]
    [InlineData("playerWeaponSystem", "\"weaponSettings\": { \"projectilesPerShoot\": 1000000000 }", "`playerWeaponSystem.weaponSettings.projectilesPerShoot` expects a number from 0 to 100")]
    [InlineData("MeshRenderer", "\"material\": null", "`MeshRenderer.material` expects a material, not null")]
    [InlineData("MeshRenderer", "\"materials\": [null]", "`MeshRenderer.materials[0]` expects a material, not null")]
    [InlineData("camera2_5dZoneLimitSystem", "\"playerForViewList\": [null]", "`camera2_5dZoneLimitSystem.playerForViewList[0]` expects a sceneObject, not null")]
    [InlineData("sampleValues", "\"texts\": { \"2\": \"a\" }", "`sampleValues.texts` has no `2`: it is empty")]
    [InlineData("health", "\"healthAmount\": -5", "`health.healthAmount` expects a number from 0 to")]
    [InlineData("Scatter", "\"count\": 500000000", "`Scatter.count` expects a number from 0 to")]
    [InlineData("Landscape", "\"grassDensity\": 1e12", "`Landscape.grassDensity` expects a number from 0 to")]
    [InlineData("gameManager", "\"slotBySaveStation\": 2000000000", "`gameManager.slotBySaveStation` expects a number from 0 to")]
    [InlineData("Slider", "\"min\": 2", "`Slider.min` is 2, above `max`, which is 1")]
    [InlineData("MeshCollider", "\"mesh\": null", "`MeshCollider.mesh` is missing")]
    [InlineData("MeshCollider", "\"mesh\": null }, \"MeshRenderer\": { \"size\": [1, 1, 1]", "`MeshCollider.mesh` is missing")]
    public void WhatMakesNoSenseIsReportedWithItsLine(string component, string value, string error)
    {
        using var game = new TestGame(("levels/wrong.json", $$"""
            { "objects": [
              { "name": "Thing", "{{component}}": {
                  {{value}} } } ] }
            """));
        game.ExpectError($"content/levels/wrong.json:3: Thing: {error}", () => game.Scene.LoadLevel("wrong"));
    }

    [Fact]
    [Trait("Kind", "Endurance")]
    public void ALevelOfFarTooManyObjectsIsRefused()
    {
        // Three of these nested ask for 1000 × 1000 × 1000 objects. The limit of 100000 is passed
        // within the second level, so the refusal has to come while counting.
        const string Row = "\"repeat\": { \"count\": 1000 }, \"children\": [";
        using var game = new TestGame(("levels/huge.json", $$"""{ "objects": [ { {{Row}} { {{Row}} { {{Row}} ] } ] } ] } ] }"""));
        game.ExpectError("here the level passes 100000 objects", () => game.Scene.LoadLevel("huge"));
    }

    /// <summary>Links that lead back up, and a pipe that nobody writes into.</summary>
    [Fact]
    public async Task WhatHasNoEndIsNotRead()
    {
        using var game = new TestGame(("levels/inner/plain.json", """{ "objects": [{ "MeshRenderer": { "material": { "texture": "pipe" } } }] }"""));
        string content = game.Scene.Options.ContentFolder, inner = Path.Combine(content, "levels/inner");
        foreach (string link in new[] { "one", "two" })
        {
            // Both links lead from `inner` back to `levels`, which contains `inner` again. A
            // search that followed them would have two ways down at each turn and never finish.
            File.CreateSymbolicLink(Path.Combine(inner, link), "..");
        }

        Directory.CreateDirectory(Path.Combine(content, "pictures"));
        using (Process pipe = Process.Start("mkfifo", Path.Combine(content, "pictures/pipe.png")))
        {
            // The pipe has to exist before the level asks for its texture.
            await pipe.WaitForExitAsync();
        }

        // Opening a pipe that nobody writes into can block forever. The load therefore runs on
        // another thread, and after 30 seconds the wait fails instead of hanging the whole run.
        await Task.Run(() => game.ExpectError("it is empty", () => game.Scene.LoadLevel("plain"))).WaitAsync(TimeSpan.FromSeconds(30));
    }

    [Fact]
    public void AFileInAnOldEncodingIsReported()
    {
        using var game = new TestGame(("levels/old.json", ""));
        File.WriteAllText(
            Path.Combine(game.Scene.Options.ContentFolder, "levels/old.json"),
            "{ \"objects\": [\n{ \"name\": \"Türe\" }] }", System.Text.Encoding.Latin1);
        game.ExpectError("content/levels/old.json:2: this is not valid JSON: ", () => game.Scene.LoadLevel("old"));
    }

    /// <summary>
    /// Lists all values beneath a node, each before its own contents, but not the node itself:
    /// `{"a": [1]}` gives the list, then 1.
    /// </summary>
    private static IEnumerable<JsonNode> Below(JsonNode node)
    {
        IEnumerable<JsonNode?> parts = node switch
        {
            JsonObject record => record.Select(member => member.Value),
            JsonArray list => list,
            _ => [],
        };
        // A JSON null is a null reference here, and `OfType` drops it, so nulls are never chosen
        // as places.
        return parts.OfType<JsonNode>().SelectMany(part => Below(part).Prepend(part));
    }
}
