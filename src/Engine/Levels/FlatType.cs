/*
 * Maps each type that is written as one plain value to a pair of functions: one turns a DataNode
 * into the value through a ValueReader, the other builds the schema for editors. Of answers from
 * the fixed table Known, or for enums from Choices, which fills as they are asked for. A null from
 * Of tells callers such as DataType.IsData to try other kinds of type. Only the exact type
 * matches, so a nullable one has to be unwrapped first, as IsData does.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Text.Json.Nodes;
using static Tarnwick.Engine.SchemaWords;

namespace Tarnwick.Engine;

/// <summary>
/// Values without parts that could refer to something: numbers, texts, choices, vectors, colours. This table alone says which types
/// those are, how level data writes them, and what editors are told about them.
/// </summary>
/// <param name="Read">Null, after a report, for what doesn't suit the type.</param>
/// <param name="Describe">For the schema.</param>
internal sealed record FlatType(Func<ValueReader, DataNode, string, object?> Read, Func<JsonNode> Describe)
{
    /// <summary>
    /// Enums can't be listed beforehand, so each gets its entry at the first request. Threads that
    /// ask at once may each build one, but GetOrAdd hands all of them the one it kept.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, FlatType?> Choices = new();

    /// <summary>
    /// A type added here counts as level data at once, since DataType.IsData asks this table. Where
    /// Numbers gives null, the entry passes null on instead of building a vector from nothing; the
    /// list pattern for Rectangle does the same and also demands exactly four parts.
    /// </summary>
    private static readonly Dictionary<Type, FlatType> Known = new()
    {
        [typeof(string)] = new(static (reader, node, what) => reader.ReadText(node, what), static () =>
            Either(Typed("string"), List(Typed("string")))),
        [typeof(bool)] = new(static (reader, node, what) => reader.ReadFlag(node, what), static () => Typed("boolean")),
        [typeof(byte)] = Whole<byte>(),
        [typeof(short)] = Whole<short>(),
        [typeof(ushort)] = Whole<ushort>(),
        [typeof(int)] = Whole<int>(),
        [typeof(uint)] = Whole<uint>(),
        [typeof(long)] = Whole<long>(),
        [typeof(ulong)] = Whole<ulong>(),
        [typeof(float)] = new(static (reader, node, what) => reader.ReadNumber(typeof(float), node, what), static () => Typed("number")),
        [typeof(double)] = new(static (reader, node, what) => reader.ReadNumber(typeof(double), node, what), static () => Typed("number")),
        [typeof(Vector2)] = new(static (reader, node, what) =>
            reader.Numbers(node, 2, what, "[x, y] or one number for both") is { } parts ? new Vector2(parts) : null,
                static () => Numbers(2, orOne: true)),
        [typeof(Vector3)] = new(static (reader, node, what) =>
            reader.Numbers(node, 3, what, "[x, y, z] or one number for all") is { } parts ? new Vector3(parts) : null,
                static () => Numbers(3, orOne: true)),
        [typeof(Vector4)] = new(static (reader, node, what) =>
            reader.Numbers(node, 4, what, "[x, y, z, w]") is { } parts ? new Vector4(parts) : null, static () => Numbers(4)),
        [typeof(Rectangle)] = new(static (reader, node, what) =>
            reader.Numbers(node, 4, what, "[x, y, width, height]") is [var x, var y, var width, var height]
                ? new Rectangle(x, y, width, height) : null,
            static () => Numbers(4)),
        [typeof(Quaternion)] = new(static (reader, node, what) => reader.ReadTurn(node, what), static () => Numbers(3, orOne: true)),
        [typeof(Colour)] = new(static (reader, node, what) => reader.ReadColour(node, what), static () =>
            Either(Typed("string"), Typed("array"))),
        [typeof(LayerMask)] = new(static (reader, node, what) => reader.ReadMask(node, what), static () =>
            Either(Typed("array"), Typed("string"), Typed("integer"))),
    };

    /// <summary>Null for all other types.</summary>
    public static FlatType? Of(Type type) => type.IsEnum ? Choices.GetOrAdd(type, ChoiceOf) : Known.GetValueOrDefault(type);

    /// <summary>
    /// The reader gets T as a Type at run time, so one method serves all whole numbers. The schema
    /// says only "integer", without the range of T.
    /// </summary>
    private static FlatType Whole<T>() =>
        new(static (reader, node, what) => reader.ReadNumber(typeof(T), node, what), static () => Typed("integer"));

    /// <summary>
    /// These functions capture the enum type, so each enum needs a pair of its own. The schema
    /// offers the names in the spelling of DataField.NameOf, but beside them also integers and
    /// other strings, so it doesn't by itself rule out an unknown name.
    /// </summary>
    private static FlatType ChoiceOf(Type type) => new((reader, node, what) => reader.ReadChoice(type, node, what), () =>
        Either(Choice(Enum.GetNames(type).Select(DataField.NameOf)), Typed("integer"), Typed("string")));
}
