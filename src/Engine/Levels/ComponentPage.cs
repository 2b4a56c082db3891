/*
 * Writes one text page from the declarations of components, found by reflection. Describe picks
 * and sorts the component classes, and Add appends a section for each to the shared text. Within a
 * section the lines build on each other: a name listed as a value is not repeated as an operation,
 * and neither is repeated under code.
 */
using System.Reflection;
using System.Text;

namespace Tarnwick.Engine;

/// <summary>Lists for people what <see cref="LevelSchema"/> tells to editors, and what events and messages can call.</summary>
public sealed class ComponentPage
{
    /// <summary>
    /// The two empty lines at the end leave one before the first heading, because a raw string
    /// drops its last line break.
    /// </summary>
    private const string Head = """
        # What components offer

        All that a level can set on each component, and all that its events and messages can call. `./play --components` writes this page from the declarations. While you write a level, your editor tells the same, with what each value means.

        Everything has `enabled`. Events can also set what is listed as values: `["Lamp", "Light.range", 5]`. Records are what some lists and values consist of. What stands behind "Code" is for components that you write yourself.


        """;

    private readonly StringBuilder text = new(Head);
    private readonly Summaries summaries = new();

    private ComponentPage()
    {
    }

    /// <summary>The whole page, for the components of the engine and of a game.</summary>
    public static string Describe(Assembly game)
    {
        // The text starts with the head and only grows, so each call needs a page of its own.
        var page = new ComponentPage();
        foreach (Type component in ComponentCatalogue.All
            .Where(type => type.IsPublic && (type.Assembly == game || type.Assembly == typeof(ComponentPage).Assembly))
            .OrderBy(static type => type.Name, StringComparer.OrdinalIgnoreCase))
        {
            page.Add(component);
        }

        // Each section ends with an empty line; trimming leaves exactly one line break at the end.
        return page.text.ToString().TrimEnd() + "\n";
    }

    private void Add(Type component)
    {
        text.Append("## ").Append(component.Name).Append("\n\n");
        if (summaries.Of(component) is { } summary)
        {
            text.Append(summary).Append("\n\n");
        }

        // An array, since the fields are gone through again for the names and the records.
        DataField[] fields = [.. OwnOf(component)];
        AddLine("Values", fields.Select(static field => $"`{field.Name}`"));
        // The fields that all components share are not listed, but they count as known here, so
        // that an operation that sets one of them doesn't turn up below.
        HashSet<string> values = [.. fields.Concat(DataType.Of(typeof(Component)).Fields).Select(static field => field.Name)];
        (string Name, string Written)[] operations = [.. OperationTable.Of(component).Names
            .Select(static name => (Name: name, Written: DataField.NameOf(name)))
            .Where(one => !values.Contains(one.Written) && !IsOfAll(one.Name)).DistinctBy(static one => one.Written)
            .OrderBy(static one => one.Written, StringComparer.Ordinal)];
        AddLine("Operations", operations.Select(one => $"`{one.Written}{ArgumentsOf(component, one.Name)}`"));
        // This has to come before the code line, which leaves out all names gathered so far.
        values.UnionWith(operations.Select(static one => one.Written));
        AddLine("Code", NamesForCode(component).Where(name => !values.Contains(DataField.NameOf(name))).Select(static name => $"`{name}`"));
        List<Type> records = [];
        // Only the component's own fields lead to records, and each record is told once per
        // component, even if several fields use it.
        FindRecords(fields, records);
        foreach (Type record in records)
        {
            AddLine($"Record `{record.Name}`", DataType.Of(record).Fields.Select(static field => $"`{field.Name}`"));
        }
    }

    /// <summary>
    /// Fields of base classes between Component and this one stay in; only those that Component
    /// itself declares drop out.
    /// </summary>
    private static IEnumerable<DataField> OwnOf(Type component) =>
        DataType.Of(component).Fields.Where(static field => field.Member.DeclaringType != typeof(Component));

    /// <summary>What others can ask it, and operations with more arguments than an event has.</summary>
    private static IEnumerable<string> NamesForCode(Type component) => component
        .GetMembers(BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static)
        .Where(static member => member is PropertyInfo or FieldInfo or MethodInfo { IsSpecialName: false }
            && member.DeclaringType!.IsSubclassOf(typeof(Component)))
        .Select(static member => member.Name).Distinct().Order(StringComparer.Ordinal);

    /// <summary>
    /// Operations that every component has would otherwise be repeated in each section.
    /// </summary>
    private static bool IsOfAll(string operation) => OperationTable.Of(typeof(Component)).Names.Contains(operation);

    /// <summary>
    /// Gathers the argument types of all overloads; one without an argument adds nothing. Overloads
    /// that take an `int?` and a `string` give "(int32 or string)", since the runtime's type names
    /// are used, and no argument at all gives no brackets.
    /// </summary>
    private static string ArgumentsOf(Type component, string operation)
    {
        string[] kinds = [.. OperationTable.Of(component).All(operation).Where(static one => one.ParameterType != null)
            .Select(static one => DataField.NameOf((Nullable.GetUnderlyingType(one.ParameterType!) ?? one.ParameterType!).Name))];
        return kinds.Length == 0 ? "" : $"({string.Join(" or ", kinds)})";
    }

    /// <summary>
    /// Goes depth first: a record with a list of other records comes before those.
    /// </summary>
    private static void FindRecords(IEnumerable<DataField> fields, List<Type> found)
    {
        foreach (DataField field in fields)
        {
            Type type = Nullable.GetUnderlyingType(field.Type) ?? field.Type;
            // For a list, what counts is the type of its elements.
            type = DataType.ElementOf(type) ?? type;
            if (FlatType.Of(type) == null && DataType.IsRecord(type) && !found.Contains(type))
            {
                // Added before its own fields are searched, or a record that contains its own kind
                // would recurse without end.
                found.Add(type);
                FindRecords(DataType.Of(type).Fields, found);
            }
        }
    }

    private void AddLine(string title, IEnumerable<string> names)
    {
        // Joined first, because a title without names is not written at all.
        string list = string.Join(", ", names);
        if (list.Length > 0)
        {
            text.Append(title).Append(": ").Append(list).Append("\n\n");
        }
    }
}
