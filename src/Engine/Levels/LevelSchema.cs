/*
 * Builds a draft-07 JSON schema by walking the data fields of the component classes, and saves it
 * as text. `Write` makes one instance and calls `Describe`, which lays out the words an object may
 * have, then adds a key for each component. `Describe(Type)` picks the shape of a single value and
 * comes back to itself through lists, assets and records. Each record type is described once in
 * the shared `definitions` and is pointed to by reference elsewhere, so types may contain
 * themselves.
 */
using System.Numerics;
using System.Reflection;
using System.Text.Json.Nodes;
using static Tarnwick.Engine.SchemaWords;

namespace Tarnwick.Engine;

/// <summary>
/// Describes levels and templates as a JSON schema, so that editors complete and check the names of components, fields,
/// templates, tags and assets while somebody writes.
/// </summary>
public sealed class LevelSchema
{
    private readonly Scene scene;
    private readonly JsonObject definitions = [];
    private readonly Summaries summaries = new();

    private LevelSchema(Scene scene) => this.scene = scene;

    /// <summary>Writes <c>level.schema.json</c> into the content folder and returns its path.</summary>
    public static string Write(Scene scene)
    {
        string path = Path.Combine(scene.Options.ContentFolder, "level.schema.json");
        File.WriteAllText(path, new LevelSchema(scene).Describe().ToJsonString());
        return path;
    }

    /// <summary>
    /// Call it once per instance: the result takes `definitions` as a child, and a JSON node can
    /// have only one parent, so a second call would throw.
    /// </summary>
    internal JsonObject Describe()
    {
        var objects = new JsonObject { ["type"] = "array", ["items"] = Reference("object") };
        var words = new JsonObject
        {
            ["$schema"] = Typed("string"),
            ["name"] = Typed("string"),
            ["template"] = Either(Choice(ContentFiles.Names(scene.Options.ContentFolder, "templates")), Typed("string")),
            ["model"] = Choice(Model.Names(scene)),
            ["tag"] = Choice(scene.Project.Tags),
            ["layer"] = Either(Choice(scene.Project.LayerNames.Where(static name => name.Length > 0)), Typed("integer")),
            ["active"] = Typed("boolean"),
            ["keepBetweenLevels"] = Typed("boolean"),
            ["position"] = Numbers(3),
            ["stand"] = Numbers(3),
            ["rotation"] = Either(Numbers(3), Typed("number")),
            ["scale"] = Numbers(3, orOne: true),
            [SolidWord.Word] = DescribeRecord(typeof(MeshRenderer)),
            ["repeat"] = DescribeRecord(typeof(RepeatedRow)),
            ["children"] = objects.DeepClone(),
            ["inside"] = Named(Either(Reference("object"), Typed("null"))),
        };
        // Each word in `ObjectWords.All` needs an entry above, or the lookup gives null and the
        // clone fails. The clone is needed since `Explained` may put the node into a new parent
        // while `words` still holds it.
        foreach ((string name, ObjectWord word) in ObjectWords.All)
        {
            words[name] = Explained(words[name]!.DeepClone(), word.Explanation);
        }

        // Sorting by ordinal name keeps the order of keys independent of the catalogue and the
        // culture. A value is one record, a list for several components of the kind, or null, with
        // which `ObjectBuilder` removes those present.
        foreach (Type component in ComponentCatalogue.All.OrderBy(static type => type.Name, StringComparer.Ordinal))
        {
            JsonObject values = DescribeRecord(component);
            words[component.Name] = Explained(
                Either(values, new JsonObject { ["type"] = "array", ["items"] = values.DeepClone() }, Typed("null")),
                summaries.Of(component));
        }

        definitions["object"] = Record(words);
        // The key `objects` decides: a file that has it is checked as a level, any other as a
        // single object.
        return new JsonObject
        {
            ["$schema"] = "http://json-schema.org/draft-07/schema#",
            ["title"] = "A level or a template",
            ["allowTrailingCommas"] = true,
            ["definitions"] = definitions,
            ["if"] = new JsonObject { ["required"] = new JsonArray("objects") },
            ["then"] = Record(
                new JsonObject { ["$schema"] = Typed("string"), ["objects"] = objects, ["templates"] = Named(Reference("object")) }),
            ["else"] = Reference("object"),
        };
    }

    /// <summary>Editors show the text; beside a reference it would be ignored.</summary>
    private static JsonNode Explained(JsonNode value, string? text)
    {
        if (text == null)
        {
            return value;
        }

        // `{"$ref": X}` becomes `{"allOf": [{"$ref": X}], "description": text}`; other nodes take
        // the text directly. The array adopts the node, which therefore must not have a parent
        // yet.
        JsonObject explained = value["$ref"] == null ? (JsonObject)value : new JsonObject { ["allOf"] = new JsonArray(value) };
        explained["description"] = text;
        return explained;
    }

    /// <summary>
    /// The first case that fits wins, and a record is what remains. `int?` is looked up as `int`,
    /// so the schema doesn't show that the field may be empty.
    /// </summary>
    private JsonNode Describe(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (FlatType.Of(type) is { } flat)
        {
            return flat.Describe();
        }

        if (typeof(SceneItem).IsAssignableFrom(type))
        {
            return Either(Typed("string"), Typed("null"));
        }

        if (typeof(SceneEventBase).IsAssignableFrom(type))
        {
            return Either(Typed("array"), Record(new JsonObject { ["+"] = Typed("array") }));
        }

        return DataType.ElementOf(type) is { } element ? DescribeList(element)
            : DataType.IsAsset(type) ? DescribeAsset(type)
            : DescribeRecord(type);
    }

    /// <summary>A new list, or changes to the one that a template has.</summary>
    private JsonNode DescribeList(Type element)
    {
        // A function rather than a variable, because the list is needed in two places and each
        // needs a node of its own.
        JsonObject List() => new() { ["type"] = "array", ["items"] = Describe(element) };
        JsonObject changes = Named(Describe(element));
        changes["properties"] = new JsonObject { ["+"] = List() };
        return Either(List(), changes);
    }

    /// <summary>
    /// Null is always allowed, a name only for named kinds, and values in braces only where a
    /// public constructor without parameters can make the asset.
    /// </summary>
    private JsonNode DescribeAsset(Type type)
    {
        List<JsonNode> ways = [Typed("null")];
        if (DataType.IsNamed(type))
        {
            ways.Add(Choice(NamesOf(type)));
        }

        if (type.GetConstructor(Type.EmptyTypes) != null)
        {
            ways.Add(DescribeRecord(type));
        }

        return Either([.. ways]);
    }

    private JsonObject DescribeRecord(Type type)
    {
        // The full name keeps classes of the same name in different namespaces apart. A nested
        // `Outer+Inner` is listed as `Outer.Inner`.
        string name = type.FullName!.Replace('+', '.');
        if (!definitions.ContainsKey(name))
        {
            // Noted first, since a record may contain its own kind.
            definitions[name] = null;
            var properties = new JsonObject();
            foreach (DataField field in DataType.Of(type).Fields)
            {
                // Known names are offered, but any other text passes too, since this scope has no
                // level and can't see names that only a level has. Names in braces are part of a
                // longer text, so such fields stay plain.
                JsonNode value = field.Type == typeof(string) && field.Names is { InBraces: false } names
                    && names.In(new NameScope(scene, null)) is { } known
                    ? Either(Choice(known), Typed("string")) : Describe(field.Type);
                properties[field.Name] = Explained(value, summaries.Of(field.Member));
            }

            JsonObject record = Record(properties);
            // With a main value, both `"Text": { … }` and the short `"Text": "Play"` are valid.
            definitions[name] = DataType.Of(type).Main is { } main ? Either(record, Describe(main.Type)) : record;
        }

        return Reference(name);
    }

    /// <summary>
    /// `T.Names` can only be called through a type parameter, and the asset's type is known only at
    /// run time, hence the reflection. The lookup needs `NamesOfAsset` to stay private and static,
    /// and the type must meet its constraint.
    /// </summary>
    private IEnumerable<string> NamesOf(Type asset) => (IEnumerable<string>)typeof(LevelSchema)
        .GetMethod(nameof(NamesOfAsset), BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(asset).Invoke(null, [scene])!;

    private static IEnumerable<string> NamesOfAsset<T>(Scene scene)
        where T : class, IAsset<T> => T.Names(scene);
}
