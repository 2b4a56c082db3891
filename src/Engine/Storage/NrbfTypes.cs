/*
 * Maps .NET types to the descriptions that writer and builder work from. Of tries primitives,
 * text, enumerations based on int and lists in turn, and leaves the rest to Record, which comes
 * back to Of for each public field. Descriptions are kept, so one instance gives the same object
 * for the same type; the writer depends on that when it uses them as dictionary keys.
 */
using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>Describes the types that a graph is made of, starting at its root, and refuses those that cannot be stored.</summary>
internal sealed class NrbfTypes
{
    private const string SystemLibrary = "mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";

    private readonly Dictionary<Type, NrbfType> types = [];

    public NrbfType Of(Type type)
    {
        if (types.TryGetValue(type, out NrbfType? known))
        {
            return known;
        }

        if (PrimitiveNumber(type) is byte number and not 0)
        {
            return types[type] = new NrbfType(NrbfKind.Primitive, type, type.FullName!, null) { Primitive = number };
        }

        if (type == typeof(string))
        {
            return types[type] = new NrbfType(NrbfKind.Text, type, type.FullName!, null);
        }

        if (type.IsEnum && type.GetEnumUnderlyingType() == typeof(int))
        {
            return types[type] = new NrbfType(NrbfKind.Enumeration, type, NameOf(type), type.Assembly.FullName);
        }

        if (type.IsConstructedGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
        {
            NrbfType element = Of(type.GenericTypeArguments[0]);
            // A list of int becomes List`1[[System.Int32, mscorlib, ...]] behind its namespace; a
            // list of lists nests this name in itself.
            string name = $"System.Collections.Generic.List`1[[{element.Name}, {element.Library ?? SystemLibrary}]]";
            return types[type] = new NrbfType(NrbfKind.List, type, name, null) { Element = element };
        }

        return Record(type);
    }

    private NrbfType Record(Type type)
    {
        // Only the whole first part of the namespace counts: System.Text is refused,
        // Systematic.Text is not.
        if (!type.IsClass || type.IsAbstract || type.IsGenericType || type.IsArray || type.Namespace?.Split('.')[0] == "System"
            || type.GetConstructor(Type.EmptyTypes) is null)
        {
            throw new NotSupportedException($"{type} cannot be stored: it is neither a simple value, a list nor a plain class "
                + "with a public constructor without arguments");
        }

        // Known before its fields are looked at, since a record may hold its like.
        NrbfType record = types[type] = new NrbfType(NrbfKind.Record, type, NameOf(type), type.Assembly.FullName);
        // GetFields promises no order, so the metadata tokens settle it. The writer puts names and
        // values down in this order.
        record.Fields = [.. type.GetFields(BindingFlags.Instance | BindingFlags.Public)
            .OrderBy(static field => field.HasMetadataToken() ? field.MetadataToken : 0)
            .Select(field => (field, Of(field.FieldType)))];
        return record;
    }

    /// <summary>
    /// A nested class keeps its outer one: A.B.Outer+Inner in namespace A.B gives Outer+Inner.
    /// </summary>
    private static string NameOf(Type type) =>
        string.IsNullOrEmpty(type.Namespace) ? type.FullName! : type.FullName![(type.Namespace.Length + 1)..];

    /// <summary>
    /// 0 means that the type is none of these, and Of goes on to its other cases.
    /// </summary>
    private static byte PrimitiveNumber(Type type) =>
        type == typeof(bool) ? (byte)1
        : type == typeof(double) ? (byte)6
        : type == typeof(int) ? (byte)8
        : type == typeof(long) ? (byte)9
        : type == typeof(float) ? (byte)11
        : type == typeof(DateTime) ? (byte)13
        : (byte)0;
}
