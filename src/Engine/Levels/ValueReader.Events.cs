/*
 * Reads the wires of an event into listeners and reports what can't be wired at its line of the
 * file. ReadEvent takes the wires one by one; ReadWire finds the operation on the object or its
 * components, and ReadArgument tries the types of the overloads on the third entry. A wire from a
 * template of the level to something outside it becomes a LateWire, and Connect can fill such a
 * listener later through the same ReadWire. During a content check ReadWire also queues argument
 * checks, which wait for CheckArguments.
 */
namespace Tarnwick.Engine;

/// <summary>
/// The wires of an event: a list of [object, operation] or [object, operation, argument]. Within { "+": … } they join those that a
/// template has.
/// </summary>
internal sealed partial class ValueReader
{
    private readonly List<Action> argumentsToCheck = [];

    private SceneEventBase ReadEvent(SceneEventBase target, DataNode node, string what)
    {
        const string Expected = "a list of [object, operation, argument]";
        if (node is { Kind: DataKind.Record, Members: [{ Name: "+" } added] })
        {
            node = added.Value;
        }
        else
        {
            // Happens before the kind of the value is tested, so even a value of the wrong kind
            // leaves the event without its former wires.
            target.ClearWires();
        }

        if (node.Kind != DataKind.List)
        {
            Fail(node, what, Expected);
            return target;
        }

        // One wire may stand alone, without the outer brackets.
        bool single = node.Items.Count is 2 or 3 && node.Items[0].Kind == DataKind.Text;
        // `["Door", "open"]` begins with a text and is one wire; `[["Door", "open"], ["Lamp",
        // "off"]]` begins with a list and is two.
        foreach (DataNode wire in single ? [node] : node.Items)
        {
            if (wire.Kind != DataKind.List || wire.Items is not [{ Kind: DataKind.Text }, { Kind: DataKind.Text }, .. { Count: <= 1 }])
            {
                Fail(wire, what, "[object, operation, argument]");
            }
            else if (LeadsIntoLevel(wire.Items[0].Text))
            {
                var late = new LateWire(wire, target.ValueType, what);
                file.LateWires.Add(late);
                // Wired at once, so that it keeps its place among the other wires although its
                // target is not found yet.
                target.Wire(late.Add(owner));
            }
            else if (ReadReference(typeof(SceneObject), wire.Items[0], what) is SceneObject item
                && ReadWire(item, wire, target.ValueType, what) is { } listener)
            {
                target.Wire(listener);
            }
        }

        return target;
    }

    /// <summary>A template of the level names something that it doesn't have itself.</summary>
    private bool LeadsIntoLevel(string path) =>
        IsOwnTemplate(top) && !path.StartsWith(TemplatePrefix, StringComparison.Ordinal)
        && ReferenceFinder.Find(owner, path, top, out _) == null;

    private bool IsOwnTemplate(Transform holder) => file.OwnTemplates is { } shelf && holder.Parent == shelf.Transform;

    private EventListener? ReadWire(SceneObject item, DataNode wire, Type? raised, string what)
    {
        SceneItem target = item;
        string operation = wire.Items[1].Text;
        // `Door.open` asks only the first component whose class is exactly `Door`; plain `open`
        // asks the object itself and then its components.
        int dot = operation.IndexOf('.');
        if (dot >= 0)
        {
            string className = operation[..dot];
            operation = operation[(dot + 1)..];
            if (item.Components.FirstOrDefault(component => component.GetType().Name == className) is not { } component)
            {
                ReportMissing(wire.Line, $"`{what}`: {QuoteFound(wire.Items[0].Text, item)} has no component `{className}`",
                    className, item.Components.Select(static c => c.GetType().Name));
                return null;
            }

            target = component;
        }

        (string Name, Operation Operation)[] choices = [.. TablesOf(target).SelectMany(table => table.Written(operation))];
        if (choices.Length == 0)
        {
            IEnumerable<string> names = TablesOf(target).SelectMany(static table => table.Names).Select(DataField.NameOf).Distinct();
            ReportMissing(wire.Line, $"`{what}`: {QuoteFound(wire.Items[0].Text, item)} has no operation `{operation}`", operation, names);
            return null;
        }

        var listener = new EventListener { Target = target, Operation = choices[0].Name, Caller = owner };
        if (wire.Items.Count == 3)
        {
            bool isRead = ReadArgument(listener, choices, wire.Items[2], $"{what}: {operation}");
            if (isRead && scene.IsCheckingContent)
            {
                // Worked out now, because Place follows `owner`, which may be another object by
                // the time the check runs.
                string place = Place;
                argumentsToCheck.Add(() => CheckArgument(listener, place, wire.Items[2].Line, what));
                Operation? called = choices.Select(static choice => choice.Operation)
                    .FirstOrDefault(operation => operation.ParameterType == listener.Argument?.GetType());
                if (called?.Names is { } names)
                {
                    NoteNames(names, listener.Argument, wire.Items[2], what);
                }
            }

            return isRead ? listener : null;
        }

        // Without a third entry it is enough that one overload takes nothing, has an optional
        // argument or accepts what the event raises. A null `raised` is accepted by no parameter
        // type.
        if (choices.Any(choice => choice.Operation.ParameterType == null || choice.Operation.IsArgumentOptional
            || choice.Operation.ParameterType.IsAssignableFrom(raised)))
        {
            return listener;
        }

        // An event that raises a component can still serve an operation that wants a SceneObject;
        // the flag marks such a listener.
        listener.HandsOverObject = typeof(Component).IsAssignableFrom(raised)
            && choices.Any(static choice => choice.Operation.ParameterType == typeof(SceneObject));
        if (!listener.HandsOverObject)
        {
            // Each choice has a parameter here, as one without would have returned above, so the
            // type can't be null.
            Report(wire.Line, $"`{what}`: `{operation}` needs an argument ({choices[0].Operation.ParameterType!.Name}) in third place");
        }

        return listener.HandsOverObject ? listener : null;
    }

    private bool ReadArgument(EventListener listener, (string Name, Operation Operation)[] choices, DataNode node, string what)
    {
        Type[] types = [.. choices.Select(static choice => choice.Operation.ParameterType).OfType<Type>().Where(DataType.IsData)
            .Distinct()];
        if (types.Length == 0)
        {
            Report(node.Line, $"`{what}` takes no argument");
            return false;
        }

        // Among overloads, the first that can read the value; only a single one tells what it expected.
        foreach (Type type in types)
        {
            // Problems are counted instead of testing the value, because null can be a proper
            // argument.
            int before = file.Problems.Count;
            object? value = Read(type, node, null, what);
            if (file.Problems.Count == before)
            {
                listener.Argument = value;
                listener.HasArgument = true;
                return true;
            }

            if (types.Length > 1 && type != types[^1])
            {
                // With two types, a failure of the first is wiped and the second is tried; if that
                // fails too, its report stays.
                file.Problems.RemoveRange(before, file.Problems.Count - before);
            }
        }

        return false;
    }

    /// <summary>Call it once all objects are filled: whoever is called may be described below who calls.</summary>
    public void CheckArguments()
    {
        argumentsToCheck.ForEach(static check => check());
        argumentsToCheck.Clear();
    }

    private void CheckArgument(EventListener listener, string place, int line, string what)
    {
        // A wire to an object asks its components in turn, one to a component only that component;
        // the first objection is reported and the rest go unasked.
        IEnumerable<Component> called = listener.Target is SceneObject item ? item.Components : [(Component)listener.Target!];
        if (called.Select(component => component.FindOversight(listener.Operation, listener.Argument))
            .FirstOrDefault(static text => text != null) is { } text)
        {
            file.Report(line, place, $"`{what}`: {text}");
        }
    }

    /// <summary>
    /// The object's own operations come first, then those of its components in their order.
    /// ReadWire takes the name from the first match, and ReadArgument tries the types in this
    /// order.
    /// </summary>
    private static IEnumerable<OperationTable> TablesOf(SceneItem target) => target is SceneObject item
        ? item.Components.Select(static component => component.Kind.Operations).Prepend(SceneObject.OwnOperations)
        : [((Component)target).Kind.Operations];
}
