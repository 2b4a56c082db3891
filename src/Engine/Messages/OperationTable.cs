using System.Collections.Concurrent;
using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>
/// The public operations of a class by name, read once. A settable property counts as an operation of its name.
/// Callers may write the first letter small, as level data does.
/// Overloads are told apart by the number of arguments, then by type.
/// </summary>
public sealed class OperationTable
{
    private static readonly ConcurrentDictionary<Type, OperationTable> Known = new();

    private readonly Dictionary<Key, Overloads> operations = [];

    /// <summary>By the names that level data writes, which two operations may share.</summary>
    private readonly ILookup<string, string> names;

    private OperationTable(Type type)
    {
        const BindingFlags Public = BindingFlags.Instance | BindingFlags.Public;
        foreach (IGrouping<string, MethodInfo> group in type.GetMethods(Public).Where(IsCallable).GroupBy(NameOf))
        {
            operations[new Key(group.Key)] = new Overloads(type, [.. group]);
        }

        Names = [.. operations.Keys.Select(static key => key.Name)];
        names = Names.ToLookup(DataField.NameOf, StringComparer.Ordinal);
        foreach (string name in Names)
        {
            operations.TryAdd(new Key(DataField.NameOf(name)), operations[new Key(name)]);
        }
    }

    public IReadOnlyCollection<string> Names { get; }

    public static OperationTable Of(Type type) => Known.GetOrAdd(type, static t => new OperationTable(t));

    /// <summary>All that level data can mean by this name.</summary>
    internal IEnumerable<(string Name, Operation Operation)> Written(string name) =>
        names[name].SelectMany(full => operations[new Key(full)].All.Select(operation => (full, operation)));

    /// <summary>
    /// The operation of this name that suits the argument, best one of exactly its type; one without parameter if none takes it.
    /// Null when there is no such name or no overload that fits.
    /// </summary>
    public Operation? Find(string name, object? argument)
    {
        if (!operations.TryGetValue(new Key(name), out Overloads? overloads))
        {
            return null;
        }

        if (overloads.All is [var only])
        {
            return only.ParameterType == null || only.Accepts(argument) || only.IsArgumentOptional ? only : null;
        }

        Operation? plain = null, fitting = null;
        foreach (Operation overload in overloads.All)
        {
            if (overload.ParameterType == null)
            {
                plain = overload;
            }
            else if (overload.Accepts(argument) && (fitting == null || overload.ParameterType == argument?.GetType()))
            {
                fitting = overload;
            }
            else if (overload.IsArgumentOptional)
            {
                plain ??= overload;
            }
        }

        return argument == null ? plain ?? fitting : fitting ?? plain;
    }

    internal IReadOnlyList<Operation> All(string name) => operations.TryGetValue(new Key(name), out Overloads? known) ? known.All : [];

    private static bool IsCallable(MethodInfo method) =>
        method.DeclaringType != typeof(object)
        && !method.IsGenericMethodDefinition
        && method.GetParameters().Length <= 1
        && (!method.IsSpecialName || method.Name.StartsWith("set_", StringComparison.Ordinal))
        && !method.GetParameters().Any(parameter => parameter.ParameterType.IsByRef || parameter.ParameterType.IsByRefLike)
        && !method.ReturnType.IsByRef && !method.ReturnType.IsByRefLike;

    internal static string NameOf(MethodInfo method) => method.IsSpecialName ? method.Name[4..] : method.Name;

    /// <summary>
    /// Each message asks every component for its name: reading it letter by letter would take longer than most of what is called.
    /// </summary>
    private readonly record struct Key(string Name)
    {
        public override int GetHashCode() => Name.Length == 0 ? 0
            : (((((Name.Length * 31) + Name[0]) * 31) + Name[Name.Length / 3]) * 31) + (Name[Name.Length * 2 / 3] * 31) + Name[^1];

        public bool Equals(Key other) => Name == other.Name;
    }

    /// <summary>A class has dozens of operations, and levels call a few: each is prepared when somebody first asks for its name.</summary>
    private sealed class Overloads(Type owner, MethodInfo[] methods)
    {
        private Operation[]? made;

        public Operation[] All => made ??= Array.ConvertAll(methods, method => Operation.Create(owner, method));
    }
}
