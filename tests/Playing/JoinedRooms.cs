using System.Text.Json;
using System.Text.Json.Nodes;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Several rooms as one level, side by side. One player enters it, who can do what any of them allows.</summary>
internal sealed class JoinedRooms
{
    /// <summary>Metres from one room to the next: the hills of a room for cars reach far.</summary>
    private const float Apart = 300f;
    private const string Good = "\"inventoryObjectName\": \"";

    /// <summary>One can't walk away there by keys or at all, or the room is too large or too particular for company.</summary>
    private static readonly string[] Loners = ["getting-in", "pointing", "level-end", "axes", "weapon-slots", "jet", "two-characters"];

    /// <summary>All that one player enters as he enters a chapter.</summary>
    public static readonly string[] Enterable =
    [
        .. Directory.EnumerateFiles(Folder, "*.json")
            .Where(static file => File.ReadAllText(file) is var text && text.Contains("\"template\": \"game\"", StringComparison.Ordinal)
                && !text.Contains("\"currentNumberOfPlayers\"", StringComparison.Ordinal))
            .Select(static file => Path.GetFileNameWithoutExtension(file)!).Except(Loners).Order(),
    ];

    private static readonly JsonDocumentOptions AsLevelsAreWritten =
        new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    private readonly JsonArray things = [];
    private readonly JsonObject templates = [];
    private readonly JsonObject game = [];
    private readonly HashSet<string> names = [];
    private int count;

    private JoinedRooms(IEnumerable<string> rooms)
    {
        foreach (string room in rooms)
        {
            Add(room);
            count++;
        }
    }

    private static string Folder => Path.Combine(ContentFiles.FindFolder(), "levels", "rooms");

    public static TestGame Load(IEnumerable<string> rooms)
    {
        var level = new JoinedRooms(rooms);
        level.things.Insert(0, level.game);
        return TestGame.FromObjects(level.things.ToJsonString()[1..^1], level.templates.ToJsonString());
    }

    private void Add(string room)
    {
        string text = File.ReadAllText(Path.Combine(Folder, room + ".json"));
        foreach (string known in names)
        {
            // Also where events lead to it.
            text = text.Replace($"\"{known}\"", $"\"{known} of {room}\"", StringComparison.Ordinal)
                .Replace($"\"{known}/", $"\"{known} of {room}/", StringComparison.Ordinal)

                // Goods are called the same everywhere.
                .Replace(Good + $"{known} of {room}\"", Good + $"{known}\"", StringComparison.Ordinal);
        }

        JsonNode level = JsonNode.Parse(text, documentOptions: AsLevelsAreWritten)!;
        Merge(templates, level["templates"] as JsonObject ?? []);
        foreach (JsonObject thing in level["objects"]!.DeepClone().AsArray().OfType<JsonObject>())
        {
            string? template = thing["template"]?.GetValue<string>();
            if (template == "game")
            {
                Merge(game, thing);
            }
            else if (count == 0 || template != "daylight")
            {
                Move(thing, count * Apart);
                things.Add(thing.DeepClone());
            }
        }

        names.UnionWith(level["objects"]!.AsArray().Select(static thing => thing!["name"]?.GetValue<string>()).OfType<string>());
    }

    /// <summary>What both say is as the first one has it.</summary>
    private static void Merge(JsonObject into, JsonObject from)
    {
        foreach ((string name, JsonNode? value) in from)
        {
            if (into[name] is JsonObject inner && value is JsonObject more)
            {
                Merge(inner, more);
            }
            else if (!into.ContainsKey(name))
            {
                into[name] = value?.DeepClone();
            }
        }
    }

    private static void Move(JsonObject thing, float along)
    {
        string key = thing.ContainsKey("stand") ? "stand" : "position";
        JsonArray place = thing[key] as JsonArray ?? new JsonArray(0f, 0f, 0f);
        place[0] = place[0]!.GetValue<float>() + along;
        thing[key] = place.DeepClone();
    }
}
