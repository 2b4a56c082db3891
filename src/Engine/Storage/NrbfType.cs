using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>How one .NET type stands in a stored graph.</summary>
internal sealed class NrbfType(NrbfKind kind, Type type, string name, string? library)
{
    public NrbfKind Kind => kind;

    public Type Type => type;

    public string Name => name;

    /// <summary>None for types that belong to .NET itself.</summary>
    public string? Library => library;

    /// <summary>The format's number of a primitive type.</summary>
    public byte Primitive { get; init; }

    /// <summary>What a list holds.</summary>
    public NrbfType? Element { get; init; }

    /// <summary>The fields of a record in declared order.</summary>
    public (FieldInfo Field, NrbfType Type)[] Fields { get; set; } = [];
}
