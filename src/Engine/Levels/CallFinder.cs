/*
 * Answers whether a component can set off one operation of the called component, through messages
 * or events. AreMadeBy tries the messages first, then walks the caller's fields through lists and
 * nested records down to the listeners.
 */
using System.Collections;

namespace Tarnwick.Engine;

/// <summary>Finds out who calls an operation of a component, by an event or a message.</summary>
internal sealed class CallFinder(Component called, string operation, object? argument)
{
    /// <summary>
    /// Compared by reference, this ends cycles among records. It is not emptied between questions,
    /// so ask about a caller once per finder.
    /// </summary>
    private readonly HashSet<object> seen = new(ReferenceEqualityComparer.Instance);

    public bool AreMadeBy(Component caller) => HasMessage(caller) || HasWire(caller);

    private bool HasMessage(Component caller)
    {
        List<Message> messages = [];
        (caller as IMessageSender)?.ListMessages(messages);
        return messages.Exists(message => IsMeant(message.Operation, message.Argument) && message.Target is { } target
            && (target == called.Object || (message.ReachesBelow && called.Transform.IsAtOrBelow(target.Transform))));
    }

    /// <summary>Events may hang in records, and in lists of them.</summary>
    private bool HasWire(object? values) => values switch
    {
        null => false,
        SceneEventBase wires => wires.Listeners.Any(IsCall),
        IList list => list.Cast<object?>().Any(HasWire),
        _ => seen.Add(values)
            && DataType.Of(values.GetType()).Fields.Any(field => MayHoldEvents(field.Type) && HasWire(field.Get(values))),
    };

    /// <summary>
    /// A wire may lead to the component itself or to its whole object.
    /// </summary>
    private bool IsCall(EventListener wire) =>
        IsMeant(wire.Operation, wire.Argument) && (wire.Target == called || wire.Target == called.Object);

    /// <summary>
    /// The operation must come in data spelling, as "open" for Open; an argument missing on either
    /// side matches anything.
    /// </summary>
    private bool IsMeant(string name, object? handed) =>
        DataField.NameOf(name) == operation && (argument == null || handed == null || handed.Equals(argument));

    /// <summary>
    /// Judged by type, so other fields are not even read.
    /// </summary>
    private static bool MayHoldEvents(Type type) => DataType.ElementOf(type) is { } element
        ? MayHoldEvents(element)
        : typeof(SceneEventBase).IsAssignableFrom(type) || (DataType.IsRecord(type) && FlatType.Of(type) == null);
}
