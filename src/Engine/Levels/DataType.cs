using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>
/// What level data can set on a component or plain record: its public fields and properties, each under its name with a small first letter.
/// </summary>
internal sealed class DataType
{
    private static readonly ConcurrentDictionary<Type, DataType> Known = new();

    private readonly Dictionary<string, DataField> fields = new(StringComparer.Ordinal);

    private DataType(Type type)
    {
        const BindingFlags Public = BindingFlags.Instance | BindingFlags.Public;
        foreach (MemberInfo member in type.GetFields(Public).Cast<MemberInfo>().Concat(type.GetProperties(Public)))
        {
            if (member.DeclaringType != typeof(SceneItem) && !member.IsDefined(typeof(NotLevelDataAttribute))
                && DataField.Create(member) is { } field)
            {
                fields.TryAdd(field.Name, field);
                Main ??= member.IsDefined(typeof(MainValueAttribute)) ? field : null;
                EntryName ??= member.IsDefined(typeof(EntryNameAttribute)) ? field : null;
            }
        }

        EntryName ??= Find("name") is { } name && name.Type == typeof(string) ? name : null;

        Copier = new FieldsCopier(type, [.. Fields.Where(static field => !field.Member.IsDefined(typeof(CopiedInCodeAttribute)))]);
    }

    /// <summary>The value that may stand alone, or null.</summary>
    public DataField? Main { get; }

    /// <summary>By this a level finds one of several in a list, or null. See <see cref="EntryNameAttribute"/>.</summary>
    public DataField? EntryName { get; }

    public IReadOnlyCollection<DataField> Fields => fields.Values;

    public FieldsCopier Copier { get; }

    public static DataType Of(Type type) => Known.GetOrAdd(type, static t => new DataType(t));

    public DataField? Find(string name) => fields.GetValueOrDefault(name);

    /// <summary>The field whose record has this setting, which somebody wrote one level too high.</summary>
    public DataField? FindRecordWith(string name) =>
        fields.Values.FirstOrDefault(field => IsRecord(field.Type) && Of(field.Type).Find(name) != null);

    /// <summary>
    /// The switch of an event, as `useEventOnTaken` is that of `eventOnTaken`, or null. While it is off, nobody is called. Other values
    /// name theirs.
    /// </summary>
    public DataField? FindSwitch(DataField told) => told.Member.GetCustomAttribute<SwitchedByAttribute>() is { } switched
        ? Find(DataField.NameOf(switched.Field))
        : fields.Values.FirstOrDefault(field => typeof(SceneEventBase).IsAssignableFrom(told.Type) && field.Type == typeof(bool)
            && (field.Name.Equals("use" + told.Name, StringComparison.OrdinalIgnoreCase)
                || field.Name.Equals("call" + told.Name, StringComparison.OrdinalIgnoreCase)));

    /// <summary>True for what a level can write down: numbers, texts, references, events, lists and records of such.</summary>
    public static bool IsData(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        return FlatType.Of(type) != null || typeof(SceneItem).IsAssignableFrom(type)
            || typeof(SceneEventBase).IsAssignableFrom(type) || IsAsset(type)
            || (ElementOf(type) is { } element ? IsData(element) : IsRecord(type));
    }

    /// <summary>Shared by copies; may also be described in braces.</summary>
    public static bool IsAsset(Type type) => typeof(IAsset).IsAssignableFrom(type);

    public static bool IsNamed(Type type) => type.GetInterfaces().Any(static face =>
        face.IsGenericType && face.GetGenericTypeDefinition() == typeof(IAsset<>));

    /// <summary>A class or structure of our own that only bundles values.</summary>
    public static bool IsRecord(Type type) =>
        !type.IsAbstract && !type.IsGenericTypeDefinition && type != typeof(object) && !typeof(Delegate).IsAssignableFrom(type)
        && !(type.Namespace ?? "").StartsWith("System", StringComparison.Ordinal)
        && (type.IsValueType || type.GetConstructor(Type.EmptyTypes) != null)
        && !typeof(SceneItem).IsAssignableFrom(type) && !typeof(SceneEventBase).IsAssignableFrom(type) && !IsAsset(type);

    public static IList NewList(Type element) => (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(element))!;

    /// <summary>What a list or array holds; null for other types.</summary>
    public static Type? ElementOf(Type type) =>
        type.IsSZArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;
}
