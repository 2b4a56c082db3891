/*
 * Writes one JSON object for each clip, with its name, looping, length, mean speed and foot spans,
 * replacing any file already at the path.
 */
using System.Globalization;
using System.Text;

namespace Tarnwick.Figures;

/// <summary>Writes what a player of clips must know beside their keys.</summary>
internal static class ClipIndex
{
    public static void Write(IEnumerable<Clip> clips, string path)
    {
        var text = new StringBuilder("{\n  \"clips\": [\n");
        text.AppendJoin(",\n", clips.Select(c =>
            $$"""    { "name": "{{c.Name}}", "loop": {{(c.Loop ? "true" : "false")}}, "length": {{Number(c.Length)}}, "speed": {{Number(c.MeanSpeed)}}, "left": {{Spans(c.Left)}}, "right": {{Spans(c.Right)}} }"""));
        File.WriteAllText(path, text.Append("\n  ]\n}\n").ToString());
    }

    private static string Spans(Span[] spans) => "[" + string.Join(", ", spans.Select(s => $"[{Number(s.From)}, {Number(s.To)}]")) + "]";

    /// <summary>
    /// Three decimals at most and a point in every locale, as JSON demands: 1.23456 becomes 1.235
    /// and 2 stays 2.
    /// </summary>
    private static string Number(float value) => value.ToString("0.###", CultureInfo.InvariantCulture);
}
