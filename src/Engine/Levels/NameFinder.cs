using System.Collections;

namespace Tarnwick.Engine;

/// <summary>Finds out whether a component knows a name: by a text, or by a template that it names.</summary>
/// <param name="name">In whatever letter case.</param>
/// <param name="isAsked">Others may know it and don't count.</param>
internal sealed class NameFinder(string name, Predicate<Component> isAsked)
{
    private readonly HashSet<object> seen = new(ReferenceEqualityComparer.Instance);

    /// <summary>Of a template, its place would lead to all others.</summary>
    public bool IsKnownTo(Component component) =>
        component is not Transform && isAsked(component) && (HasMessage(component) || HasName(component));

    private bool HasMessage(Component component)
    {
        List<Message> messages = [];
        (component as IMessageSender)?.ListMessages(messages);
        return messages.Exists(message => IsName(message.Argument));
    }

    private bool HasName(object values) =>
        seen.Add(values) && DataType.Of(values.GetType()).Fields.Any(field => MayHoldNames(field.Type) && IsIn(field.Get(values)));

    private bool IsIn(object? value) => value switch
    {
        null => false,
        string => IsName(value),
        SceneEventBase wires => wires.Listeners.Any(wire => IsName(wire.Argument) || IsIn(wire.Argument as SceneItem)),
        SceneObject thing => IsInTemplate(thing),
        Component part => IsInTemplate(part.Object),
        IList list => list.Cast<object?>().Any(IsIn),
        _ => HasName(value),
    };

    private bool IsName(object? value) => value is string text && text.Equals(name, StringComparison.OrdinalIgnoreCase);

    /// <summary>What stands in the level is asked by itself.</summary>
    private bool IsInTemplate(SceneObject thing)
    {
        if (!thing.IsAlive() || !thing.Transform.IsAtOrBelow(thing.Scene.TemplateStore) || !seen.Add(thing))
        {
            return false;
        }

        List<Component> parts = [];
        thing.GetInChildren(parts, includeInactive: true);
        return parts.Exists(IsKnownTo);
    }

    private static bool MayHoldNames(Type type) => type == typeof(string) || typeof(SceneEventBase).IsAssignableFrom(type)
        || typeof(SceneItem).IsAssignableFrom(type)
        || (DataType.ElementOf(type) is { } element ? MayHoldNames(element) : DataType.IsRecord(type) && FlatType.Of(type) == null);
}
