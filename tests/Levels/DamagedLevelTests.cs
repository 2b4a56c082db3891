using System.Text.Json;
using System.Text.Json.Nodes;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class DamagedLevelTests
{
    private static readonly JsonDocumentOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    private static readonly string[] Strangers =
    [
        "null", "true", "-1", "0.5", "1e30", "\"\"", "\"Lamp\"", "\"template:lamp-post\"", "[]", "[1, 2, 3]", "[[\".\", \"x\"]]", "{}", "{ \"name\": 5 }",
        "[null]", "{ \"0\": null }", "[[\".\", \"setActive\", []]]",
    ];

    /// <summary>Whatever an author writes, he gets messages and never a crash.</summary>
    [Fact]
    public void AnyValueInAnyPlaceIsReadOrReported()
    {
        using var game = new TestGame();
        var random = new Random(5);
        foreach (string path in ContentFiles.All(game.Scene.Options.ContentFolder, "levels"))
        {
            string text = File.ReadAllText(Path.Combine(game.Scene.Options.ContentFolder, path));
            for (int i = 0; i < 60; i++)
            {
                JsonNode level = JsonNode.Parse(text, documentOptions: Lenient)!;
                List<JsonNode> places = [.. Below(level)];
                places[random.Next(places.Count)].ReplaceWith(JsonNode.Parse(Strangers[random.Next(Strangers.Length)]));
                string damaged = level.ToJsonString();
                Exception? failure = Record.Exception(() => game.Scene.CheckLevel(DataFile.FromText(path, damaged, [])));
                Assert.True(failure == null, $"{path}: {failure}\n{damaged}");
            }
        }

        Assert.Empty(game.Scene.Roots);
    }

    [Fact]
    public void WhatAComponentRefusesIsReportedWithItsLine()
    {
        using var game = new TestGame(("levels/heavy.json", """
            { "objects": [
              { "name": "Crate", "Rigidbody": {
                  "mass": -5 } } ] }
            """));
        game.ExpectError("content/levels/heavy.json:3: Crate: `Rigidbody.mass`: ", () => game.Scene.LoadLevel("heavy"));
    }

    [Fact]
    public void AFileInAnOldEncodingIsReported()
    {
        using var game = new TestGame(("levels/old.json", ""));
        File.WriteAllText(
            Path.Combine(game.Scene.Options.ContentFolder, "levels/old.json"), "{ \"objects\": [\n{ \"name\": \"Türe\" }] }", System.Text.Encoding.Latin1);
        game.ExpectError("content/levels/old.json:2: this is not valid JSON: ", () => game.Scene.LoadLevel("old"));
    }

    private static IEnumerable<JsonNode> Below(JsonNode node)
    {
        IEnumerable<JsonNode?> parts = node switch
        {
            JsonObject record => record.Select(member => member.Value),
            JsonArray list => list,
            _ => [],
        };
        return parts.OfType<JsonNode>().SelectMany(part => Below(part).Prepend(part));
    }
}
