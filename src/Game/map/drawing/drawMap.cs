using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Tarnwick.Game;

/// <summary>Draws a level's map from its own ground and walls, for level designers, and writes it into the level.</summary>
public sealed partial class drawMap(Scene scene)
{
    private const string LandMark = "// Its land: ";

    /// <summary>
    /// Draws the map anew. What a designer has written into the level itself stays. Returns what was done, or null with a problem.
    /// </summary>
    public string? draw(string level, out string problem)
    {
        string template = $"map-of-{level}";
        string? file = findFile(level);
        string text = file == null
            ? "" : pieces().Replace(File.ReadAllText(file), static piece => piece.Value[0] == '/' ? "" : piece.Value);
        bool isOwn = text.Contains("\"level-map\"", StringComparison.Ordinal);
        string used = usedMap().Match(text) is { Success: true } found ? found.Groups[1].Value : level;
        bool isOfAnother = file != null && used != level && !isOutdated(level, used);
        string? map = file == null || isOwn || isOfAnother ? null : describe(level);
        problem = file == null ? $"There is no level {level}."
            : isOwn ? $"{level} has a map that was drawn by hand. Take it out first."
            : isOfAnother ? $"{level} shows the map of {used}: draw that one."
            : scene.ActiveLevel != level ? scene.Log.Entries.Last().Text
            : map == null ? $"{level} has no player who could walk anywhere." : "";
        if (file == null || map == null)
        {
            return null;
        }

        string folder = Directory.CreateDirectory(Path.Combine(scene.Options.ContentFolder, "templates", "maps")).FullName;
        File.WriteAllText(Path.Combine(folder, template + ".json"), map);
        if (used != level)
        {
            // A copy of another level, whose land has become another.
            File.WriteAllText(file, File.ReadAllText(file).Replace($"\"map-of-{used}\"", $"\"{template}\"", StringComparison.Ordinal));
        }

        string use = used != level ? " The level uses it from now on." : usedMap().IsMatch(text) ? ""
            : useIn(file, template) ? " The level uses it from now on."
            : $" The level has no list of objects in which it could stand: {{ \"template\": \"{template}\" }}.";
        return $"The map of {level} is drawn, see templates/maps/{template}.json.{use}";
    }

    /// <summary>
    /// Whether the level is still as it was when its map was drawn. Maps that were drawn by hand, or for another level, are never outdated.
    /// </summary>
    public bool isOutdated(string level) => isOutdated(level, level);

    /// <summary>The levels whose maps show another land than they have now.</summary>
    public IEnumerable<string> findOutdated() => ContentCheck.Levels(scene).Where(isOutdated);

    private bool isOutdated(string level, string drawn)
    {
        string file = Path.Combine(scene.Options.ContentFolder, "templates", "maps", $"map-of-{drawn}.json");
        if (!File.Exists(file))
        {
            return false;
        }

        enter(level);
        return !File.ReadAllText(file).Contains(LandMark + landMark.of(scene), StringComparison.Ordinal);
    }

    /// <summary>The map of a level as it would be written, or null if nobody can walk there.</summary>
    public string? describe(string level)
    {
        enter(level);
        if (scene.ActiveLevel != level)
        {
            return null;
        }

        List<surveyedFloor> floors = mapRelief.find(scene) is { } hills
            ? new countrySurvey(scene, hills).draw() : new houseSurvey(scene).draw();
        string title = scene.Find<gameManager>()?.chapterInfo is { Length: > 0 } chapter ? chapter : level;
        return floors.Count == 0 ? null : write(level, title, landMark.of(scene), floors);
    }

    [GeneratedRegex("\"template\"\\s*:\\s*\"map-of-([^\"]+)\"")]
    private static partial Regex usedMap();

    /// <summary>What a level is made of, as far as it matters here: comments, texts, in which there are none, and brackets.</summary>
    [GeneratedRegex(@"//[^\n]*|/\*.*?\*/|""(?:\\.|[^""\\])*""|[\[\]{}]", RegexOptions.Singleline)]
    private static partial Regex pieces();

    private void enter(string level)
    {
        scene.LoadLevel(level);

        // Woods grow in the first frame, and things come to rest.
        for (int i = 0; i < 20 && scene.ActiveLevel == level; i++)
        {
            scene.Frame(0.02);
        }
    }

    private string? findFile(string level) => new[] { "levels", Path.Combine("levels", "rooms") }
        .Select(folder => Path.Combine(scene.Options.ContentFolder, folder, level + ".json")).FirstOrDefault(File.Exists);

    /// <summary>Adds one line to the level's own list of objects, whatever its comments say and however it is written.</summary>
    private static bool useIn(string file, string template)
    {
        string text = File.ReadAllText(file);
        int depth = 0;
        bool isNamed = false;
        foreach (Match piece in pieces().Matches(text))
        {
            if (piece.Value == "[" && isNamed)
            {
                File.WriteAllText(file, text.Insert(piece.Index + 1, $"\n    {{ \"template\": \"{template}\" }},"));
                return true;
            }

            depth += piece.Value is "{" or "[" ? 1 : piece.Value is "}" or "]" ? -1 : 0;
            isNamed = piece.Value[0] == '/' ? isNamed : depth == 1 && piece.Value == "\"objects\"";
        }

        return false;
    }

    private static string write(string level, string title, string land, List<surveyedFloor> floors)
    {
        var text = new StringBuilder();
        text.AppendLine(
            CultureInfo.InvariantCulture,
            $"// The map of {level}, drawn by `./play --draw-map {level}`, which writes it anew. Changes belong into the level: \"inside\": {{ … }}.")
            .AppendLine(LandMark + land);

        // The title is no object's name: the level may have called something else so.
        text.AppendLine("{").AppendLine(CultureInfo.InvariantCulture, $"  \"template\": \"level-map\", \"name\": \"map-of-{level}\",")
            .AppendLine("  \"mapCreator\": {").AppendLine("    \"generate3dMeshesActive\": true, \"generateFull3dMapMeshes\": true,")
            .AppendLine(CultureInfo.InvariantCulture, $"    \"buildingList\": [{{ \"name\": \"{title}\" }}],").AppendLine("  },")
            .AppendLine("  \"children\": [");
        for (int i = 0; i < floors.Count; i++)
        {
            string name = floors.Count == 1 ? "Map" : i == 0 ? "Ground floor" : $"Floor {i}";
            text.AppendLine("    {").AppendLine(CultureInfo.InvariantCulture,
                $"      \"name\": \"{name}\", \"position\": [0, {floors[i].height:0.##}, 0],").AppendLine("      \"children\": [");
            for (int part = 0; part < floors[i].parts.Count; part++)
            {
                writePart(text, part + 1, floors[i].parts[part]);
            }

            text.AppendLine("      ],").AppendLine("    },");
        }

        return text.AppendLine("  ],").AppendLine("}").ToString();
    }

    private static void writePart(StringBuilder text, int number, surveyedPart part)
    {
        text.AppendLine("        {").AppendLine(CultureInfo.InvariantCulture, $"          \"name\": \"Part {number}\",")
            .AppendLine("          \"mapTileBuilder\": {");
        if (part.details.Exists(static detail => detail.kind == mapDetail.kinds.contour))
        {
            text.AppendLine("            \"followsGround\": true,");
        }

        text.Append("            \"outline\": ").Append(list(part.outline)).AppendLine(",");
        if (part.details.Count > 0)
        {
            text.AppendLine("            \"details\": [");
            foreach (mapDetail detail in part.details)
            {
                string width = detail.kind is mapDetail.kinds.way or mapDetail.kinds.tree
                    ? string.Create(CultureInfo.InvariantCulture, $" \"width\": {detail.width:0.#},") : "";
                string height = detail.height != 0f
                    ? string.Create(CultureInfo.InvariantCulture, $" \"height\": {detail.height:0.#},") : "";
                text.AppendLine(CultureInfo.InvariantCulture,
                    $"              {{ \"kind\": \"{detail.kind}\",{width}{height} \"points\": {list(detail.points)} }},");
            }

            text.AppendLine("            ],");
        }

        text.AppendLine("          },").AppendLine("        },");
    }

    private static string list(List<Vector2> points) =>
        $"[{string.Join(", ", points.Select(static point => string.Create(CultureInfo.InvariantCulture, $"[{point.X:0.#}, {point.Y:0.#}]")))}]";
}
