/*
 * Builds the pieces of a JSON schema as nodes that callers nest into each other. Each call makes
 * new nodes, which matters because a JSON node can have only one parent: a node passed in must not
 * hang elsewhere already.
 */
using System.Text.Json.Nodes;

namespace Tarnwick.Engine;

/// <summary>The few words of JSON schemas that levels need.</summary>
internal static class SchemaWords
{
    public static JsonObject Typed(string type) => new() { ["type"] = type };

    public static JsonObject Reference(string definition) => new() { ["$ref"] = $"#/definitions/{definition}" };

    /// <summary>
    /// Keys that are not listed are refused, so a misspelt one shows up.
    /// </summary>
    public static JsonObject Record(JsonObject properties) => new()
    {
        ["type"] = "object",
        ["properties"] = properties,
        ["additionalProperties"] = false,
    };

    /// <summary>
    /// Here keys are free, and each value must match the given schema.
    /// </summary>
    public static JsonObject Named(JsonNode value) => new() { ["type"] = "object", ["additionalProperties"] = value };

    public static JsonObject Choice(IEnumerable<string> names) => new()
    {
        ["enum"] = new JsonArray([.. names.Select(static name => JsonValue.Create(name))]),
    };

    public static JsonObject Either(params JsonNode[] ways) => new() { ["anyOf"] = new JsonArray(ways) };

    public static JsonNode Numbers(int count, bool orOne = false)
    {
        // Equal limits fix the length: 3 allows [1, 2, 3] but not [1, 2].
        var list = new JsonObject { ["type"] = "array", ["items"] = Typed("number"), ["minItems"] = count, ["maxItems"] = count };
        return orOne ? Either(list, Typed("number")) : list;
    }

    public static JsonObject List(JsonNode item) => new() { ["type"] = "array", ["items"] = item };
}
