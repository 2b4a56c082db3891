using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Turns what a data file says into values of the type a field has, and says what it expected where that fails.</summary>
internal sealed partial class ValueReader(Scene scene, DataFile file, Transform top)
{
    private const string TemplatePrefix = "template:";

    private SceneObject owner = null!;

    /// <summary>
    /// Where each record of a list stood, for readers that find mistakes in them later. Null unless somebody wants to know.
    /// </summary>
    public Dictionary<object, DataNode>? Sources { get; init; }

    /// <summary>Writes the given values into a component; the others stay as they are.</summary>
    public void Fill(Component component, DataNode values) => Fill(component, values, component.Object, component.GetType().Name);

    /// <inheritdoc cref="Fill(Component, DataNode)"/>
    public void Fill(object target, DataNode values, SceneObject item, string what)
    {
        owner = item;
        if (TakesAlone(target.GetType(), values) is { } main)
        {
            FillField(target, main, values, what);
        }
        else if (values.Kind == DataKind.Record)
        {
            FillFields(target, values, what);
        }
        else
        {
            Fail(values, what, "values in braces");
        }
    }

    /// <summary>The field that a value without name and braces is meant for, or null.</summary>
    private static DataField? TakesAlone(Type type, DataNode value) =>
        value.Kind is DataKind.Record or DataKind.Nothing ? null : DataType.Of(type).Main;

    public Vector3? Vector(DataNode node, SceneObject item, string what)
    {
        owner = item;
        return node.Kind == DataKind.Number ? (Vector3?)Fail(node, what, "[x, y, z]")
            : Numbers(node, 3, what, "[x, y, z]") is { } parts ? new Vector3(parts) : null;
    }

    /// <summary>Euler angles, or one number for a turn about the upright axis.</summary>
    public Quaternion? Turn(DataNode node, SceneObject item, string what)
    {
        owner = item;
        return (Quaternion?)Read(typeof(Quaternion), node, null, what);
    }

    /// <summary>One factor for each axis, or one for all.</summary>
    public Vector3? Scale(DataNode node, SceneObject item, string what)
    {
        owner = item;
        return (Vector3?)Read(typeof(Vector3), node, null, what);
    }

    public int? Layer(DataNode node, SceneObject item)
    {
        owner = item;
        return ReadLayer(node, "layer");
    }

    public Model? Model(DataNode node, SceneObject item)
    {
        owner = item;
        return FindAsset<Model>(node, "model");
    }

    /// <summary>Leads a wire to where it was written to lead. False if that is nowhere.</summary>
    public bool Connect(EventListener wire, DataNode written, Type? raised, string what)
    {
        owner = wire.Caller!;
        if (ReadReference(typeof(SceneObject), written.Items[0], what) is not SceneObject item
            || ReadWire(item, written, raised, what) is not { } read)
        {
            return false;
        }

        (wire.Target, wire.Operation, wire.HandsOverObject) = (read.Target, read.Operation, read.HandsOverObject);
        (wire.Argument, wire.HasArgument) = (read.Argument, read.HasArgument);
        return true;
    }

    private void FillFields(object target, DataNode values, string what)
    {
        DataType type = DataType.Of(target.GetType());
        foreach ((string name, int line, _) in values.Members.Where(member => type.Find(member.Name) == null))
        {
            string hint = type.FindRecordWith(name) is { } deeper
                ? $"; it is in `{deeper.Name}`" : Nearest.HintOfField(name, [.. type.Fields.Select(static f => f.Name)]);
            Report(line, $"no field `{name}` on `{what}`{hint}");
        }

        // In the order of the class, so that an author's order never matters where one value limits another.
        foreach (DataField field in type.Fields)
        {
            if (values.Find(field.Name) is { } value)
            {
                FillField(target, field, value, $"{what}.{field.Name}");
            }
        }

        if (scene.IsCheckingContent)
        {
            FindSwitchedOff(target, type, values, what);
        }
    }

    /// <summary>Whoever sets something and forgets its switch waits in vain, and nothing tells him why.</summary>
    private void FindSwitchedOff(object target, DataType type, DataNode values, string what)
    {
        foreach ((string name, int line, _) in values.Members)
        {
            if (type.Find(name) is { } field && type.FindSwitch(field) is { } key && key.Get(target) is false
                && field.Get(target) is { } value and not SceneEventBase { ListenerCount: 0 })
            {
                Report(line, $"`{what}.{name}` {(value is SceneEventBase ? "calls nobody" : "has no effect")} while `{key.Name}` is false");
            }
        }
    }

    private void FillField(object target, DataField field, DataNode value, string what)
    {
        if (value.Kind == DataKind.Nothing && !field.TakesNothing)
        {
            Fail(value, what, $"a {DataField.NameOf(field.Type.Name)}");
            return;
        }

        object? present = field.Type.IsClass ? field.Get(target) : null;
        object? read = Read(field.Type, value, present, what);
        if (!field.IsSettable || (read == null && value.Kind != DataKind.Nothing))
        {
            return;
        }

        if (field.Limits is { } limits && value.Kind == DataKind.Number && (value.Number < limits.Least || value.Number > limits.Most))
        {
            Fail(value, what, string.Create(CultureInfo.InvariantCulture, $"a number from {limits.Least} to {limits.Most}"));
            return;
        }

        // What the property itself refuses belongs to this line, too.
        using SceneLog.ErrorScope _ = scene.Log.ReadErrors(text => Report(value.Line, $"`{what}`: {WithoutPath(text, owner)}"));
        if (field.Names is { } names)
        {
            NoteNames(names, read, value, what);
        }

        try
        {
            field.Set(target, read);
        }
        catch (Exception failure)
        {
            // A property says in words of its own what it can't take.
            Report(value.Line, $"`{what}`: {failure.Message}");
        }
    }

    /// <summary>The log names an object by its whole path, which says nothing while a file is read.</summary>
    public static string WithoutPath(string text, SceneObject item) =>
        text.StartsWith($"{item.Path}: ", StringComparison.Ordinal) ? text[(item.Path.Length + 2)..] : text;

    /// <summary>The value, or null when it was refused (and reported) or is meant to be null.</summary>
    /// <param name="present">What the field holds now; events, records and lists without setter are filled in place.</param>
    private object? Read(Type type, DataNode node, object? present, string what)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (typeof(SceneItem).IsAssignableFrom(type))
        {
            return node.Kind == DataKind.Nothing ? null : ReadReference(type, node, what);
        }

        if (typeof(SceneEventBase).IsAssignableFrom(type))
        {
            return ReadEvent((SceneEventBase)(present ?? Activator.CreateInstance(type)!), node, what);
        }

        if (DataType.ElementOf(type) is { } element)
        {
            return ReadList(type, element, node, present as IList, what);
        }

        if (DataType.IsAsset(type))
        {
            return node.Kind == DataKind.Nothing ? null : ReadAsset(type, node, present, what);
        }

        return FlatType.Of(type) is { } flat ? flat.Read(this, node, what) : ReadRecord(type, node, present, what);
    }

    private object? ReadRecord(Type type, DataNode node, object? present, string what)
    {
        object record = present ?? Activator.CreateInstance(type)!;
        Sources?.TryAdd(record, node);
        if (TakesAlone(type, node) is { } main)
        {
            FillField(record, main, node, what);
        }
        else if (node.Kind == DataKind.Record)
        {
            FillFields(record, node, what);
        }
        else
        {
            return Fail(node, what, $"values of `{type.Name}` in braces");
        }

        return record;
    }

    private object? ReadList(Type type, Type element, DataNode node, IList? present, string what)
    {
        if (node.Kind == DataKind.Record && present != null)
        {
            return ChangeList(element, node, present, what);
        }

        if (node.Kind != DataKind.List)
        {
            return Fail(node, what, "a list in square brackets");
        }

        IList list = present is { IsFixedSize: false } ? present : DataType.NewList(element);
        list.Clear();
        AddItems(list, element, node, what);
        if (!type.IsArray)
        {
            return list;
        }

        var array = Array.CreateInstance(element, list.Count);
        list.CopyTo(array, 0);
        return array;
    }

    private void AddItems(IList list, Type element, DataNode node, string what)
    {
        if (node.Kind != DataKind.List)
        {
            Fail(node, what, "a list in square brackets");
        }

        foreach (DataNode item in node.Items)
        {
            string place = $"{what}[{list.Count}]";
            object? value = Read(element, item, null, place);
            if (value == null && (DataType.IsAsset(element) || element.IsAssignableTo(typeof(SceneItem))))
            {
                // Nobody expects a gap among sounds or exhaust pipes. What is no such thing has been told already.
                if (item.Kind == DataKind.Nothing)
                {
                    Fail(item, place, $"a {DataField.NameOf(element.Name)}");
                }

                continue;
            }

            list.Add(value ?? (element.IsValueType ? Activator.CreateInstance(element) : null));
        }
    }

    /// <summary>Changes single entries of a list that a template has, by their names or by their numbers from 0; "+" adds more.</summary>
    private IList ChangeList(Type element, DataNode changes, IList list, string what)
    {
        DataField? naming = DataType.IsRecord(element) ? DataType.Of(element).EntryName : null;

        // One change may give an entry another name, but the next one still means what the template has.
        string?[] names = [.. list.Cast<object?>().Select(entry => entry == null ? null : (string?)naming?.Get(entry))];
        foreach ((string path, int line, DataNode value) in changes.Members)
        {
            if (path == "+" && !list.IsFixedSize)
            {
                AddItems(list, element, value, what);
            }
            else if (FindEntry(path, line, list.Count, names, what) is { } index
                && Read(element, value, list[index], $"{what}[{path}]") is { } changed)
            {
                list[index] = changed;
            }
        }

        return list;
    }

    private int? FindEntry(string written, int line, int count, string?[] names, string what)
    {
        if (int.TryParse(written, out int index) && index >= 0 && index < count)
        {
            return index;
        }

        index = Array.IndexOf(names, written);
        if (index >= 0 && Array.LastIndexOf(names, written) == index)
        {
            return index;
        }

        string[] known = [.. names.Where(static name => !string.IsNullOrEmpty(name)).Distinct()!];
        Report(line, index >= 0 ? $"`{what}` has several `{written}`: write the number of the one you mean, from 0 to {count - 1}"
            : count == 0 ? $"`{what}` has no `{written}`: it is empty"
            : known.Length == 0 ? $"`{what}` has no `{written}`, only 0 to {count - 1}"
            : $"`{what}` has no `{written}`, only {string.Join(", ", known)}{Nearest.Hint(written, known)}");
        return null;
    }

    private SceneItem? ReadReference(Type type, DataNode node, string what)
    {
        if (node.Kind != DataKind.Text)
        {
            return (SceneItem?)Fail(node, what, "the path of an object");
        }

        SceneObject? found;
        if (node.Text.StartsWith(TemplatePrefix, StringComparison.Ordinal))
        {
            found = scene.Templates.Load(node.Text[TemplatePrefix.Length..], file, node.Line, Place);
            if (found == null)
            {
                return null;
            }
        }
        else
        {
            found = Find(node.Text, out string? twins);
            if (found == null)
            {
                string text = $"`{what}`: no object `{node.Text}`";
                if (scene.Templates.Exists(node.Text))
                {
                    Report(node.Line, $"{text}; for the template write `{TemplatePrefix}{node.Text}`");
                }
                else if (ReferenceFinder.FindTwinsOnWay(node.Text, top) is { } sharedName)
                {
                    ReportTwins(node.Line, what, sharedName);
                }
                else
                {
                    ReportMissing(node.Line, text, node.Text, ReferenceFinder.PathsAround(owner.Transform, Home)
                        .Concat(Home == top ? [] : ReferenceFinder.PathsBelow(top)));
                }

                return null;
            }

            if (twins != null)
            {
                ReportTwins(node.Line, what, twins);
                return null;
            }
        }

        if (type.IsInstanceOfType(found))
        {
            return found;
        }

        Component? component = found.Components.FirstOrDefault(type.IsInstanceOfType);
        if (component == null)
        {
            ReportMissing(node.Line, $"`{what}`: {QuoteFound(node.Text, found)} has no component `{type.Name}`", type.Name, []);
        }

        return component;
    }

    /// <summary>Around a template of the level is the level.</summary>
    private SceneObject? Find(string path, out string? twins) =>
        ReferenceFinder.Find(owner, path, Home, out twins)
        ?? (Home == top ? null : ReferenceFinder.Find(top.Object, path, top, out twins));

    private void ReportTwins(int line, string what, string name) =>
        Report(line, $"`{what}`: several objects are called `{name}`; give the one you mean a name of its own");

    /// <summary>Of several with one name the nearest is found: whoever meant another sees here who it is.</summary>
    private string QuoteFound(string name, SceneObject found) =>
        ReferenceFinder.PathBelow(top, found) is var path && path.EndsWith($"/{name}", StringComparison.Ordinal)
            ? $"`{name}` (here `{path}`)" : $"`{name}`";

    private object? Fail(DataNode node, string what, string expected)
    {
        Report(node.Line, $"`{what}` expects {expected}, not {node.Describe()}");
        return null;
    }

    private string Place => ReferenceFinder.PathBelow(Home, owner);

    /// <summary>What is being read, or the template of this level that the owner belongs to.</summary>
    private Transform Home
    {
        get
        {
            Transform home = owner.Transform;
            while (home != top && !IsOwnTemplate(home) && home.Parent is { } parent)
            {
                home = parent;
            }

            return home;
        }
    }

    private void Report(int line, string text) => file.Report(line, Place, text);

    /// <summary>Whether anybody has them can only be said once everything is there.</summary>
    private void NoteNames(NameOfAttribute names, object? value, DataNode node, string what) =>
        scene.NamesToCheck?.Note(names, value, file, node.Line, Place, what);

    private void ReportMissing(int line, string text, string written, IEnumerable<string> names) =>
        file.ReportMissing(line, Place, text, written, names);
}
