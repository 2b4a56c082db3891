/*
 * Writes a copy of a room into a temporary content folder, with the room's objects as children of
 * one turned root, and starts a scene from it. The constructor links the rest of the content into
 * that folder once; Load can then be called repeatedly, and replaces the same level each time.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Levels of the game's content that hang on one object, so that they can be turned with their gravity.</summary>
internal sealed class TurnedLevels : IDisposable
{
    public const string Root = "Turned";

    private static readonly JsonDocumentOptions Lenient = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    private readonly TemporaryFolder folder = new();

    public TurnedLevels()
    {
        foreach (string part in Directory.EnumerateFileSystemEntries(ContentFiles.FindFolder())
            .Where(static part => Path.GetFileName(part) != "levels"))
        {
            // The levels folder isn't linked but made anew below, or turned.json would be written
            // through the link into the real content.
            File.CreateSymbolicLink(Path.Combine(folder.Path, Path.GetFileName(part)), part);
        }

        Directory.CreateDirectory(Path.Combine(folder.Path, "levels"));
    }

    public Scene Load(string room, Vector3 turn)
    {
        string text = File.ReadAllText(Path.Combine(ContentFiles.FindFolder(), "levels", "rooms", room + ".json"));
        JsonObject level = JsonNode.Parse(text, documentOptions: Lenient)!.AsObject();
        JsonNode objects = level["objects"]!;
        // A JsonNode can have only one parent, so the list leaves the level, and a clone without a
        // parent goes under the root.
        level["objects"] = null;
        level["objects"] = new JsonArray(new JsonObject
        {
            ["name"] = Root,
            ["rotation"] = new JsonArray(turn.X, turn.Y, turn.Z),
            ["turnedWorld"] = new JsonObject(),
            ["children"] = objects.DeepClone(),
        });
        File.WriteAllText(Path.Combine(folder.Path, "levels", "turned.json"), level.ToJsonString());
        // A new data folder for each scene keeps what one play stores away from the next.
        var scene = new Scene(new SceneOptions
        {
            ContentFolder = folder.Path,
            DataFolder = Path.Combine(folder.Path, Guid.NewGuid().ToString("N")),
            IsDeterministic = true
        });
        scene.LoadLevel("turned");
        return scene;
    }

    public void Dispose() => folder.Dispose();
}
