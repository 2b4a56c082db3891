/*
 * Collects links between transforms once, in the constructor, and answers `LeadTo` from that list,
 * so later changes to the scene aren't seen. `Add` sorts each value by its kind, and `AddFields`
 * opens records and hands their fields back to `Add`, until only scene items are left.
 */
using System.Collections;

namespace Tarnwick.Engine;

/// <summary>All that the components of a level refer to: by their fields, by events and by messages.</summary>
internal sealed class LinkFinder
{
    private readonly List<(Transform From, Transform To)> links = [];
    /// <summary>
    /// Compares by reference, so equal but separate records are both read, while records that refer
    /// to each other in a circle end the walk.
    /// </summary>
    private readonly HashSet<object> seen = new(ReferenceEqualityComparer.Instance);

    public LinkFinder(List<Component> all)
    {
        foreach (Component component in all.Where(static component => component is not Transform))
        {
            List<Message> messages = [];
            (component as IMessageSender)?.ListMessages(messages);
            messages.ForEach(message => Add(component.Transform, message.Target));
            AddFields(component.Transform, component);
        }
    }

    /// <summary>Whether anything outside of it refers to an object, or to something below it.</summary>
    public bool LeadTo(Transform thing) => links.Exists(link => link.To.IsAtOrBelow(thing) && !link.From.IsAtOrBelow(thing));

    private void AddFields(Transform from, object values)
    {
        if (seen.Add(values))
        {
            // The declared type decides, which spares reading numbers, texts and other fields that
            // can't hold a link.
            foreach (DataField field in DataType.Of(values.GetType()).Fields.Where(static field => MayLead(field.Type)))
            {
                Add(from, field.Get(values));
            }
        }
    }

    private void Add(Transform from, object? value)
    {
        switch (value)
        {
            case null:
                break;
            // A referenced component is linked but not opened: its own fields count from its own
            // place. Dead items, and items that are neither object nor component, give no link.
            case SceneItem item:
                if (item.IsAlive() && ((item as SceneObject)?.Transform ?? (item as Component)?.Transform) is { } to)
                {
                    links.Add((from, to));
                }

                break;
            case SceneEventBase wires:
                foreach (EventListener wire in wires.Listeners)
                {
                    Add(from, wire.Target);
                    // An argument that is no scene item turns into null here and is dropped.
                    Add(from, wire.Argument as SceneItem);
                }

                break;
            case IList list:
                foreach (object? entry in list)
                {
                    Add(from, entry);
                }

                break;
            default:
                AddFields(from, value);
                break;
        }
    }

    /// <summary>
    /// Lists are judged by their elements, at any depth: a list of components may lead, since a
    /// component is a scene item. Records pass without a look inside, unless they are flat.
    /// </summary>
    private static bool MayLead(Type type) => typeof(SceneEventBase).IsAssignableFrom(type) || typeof(SceneItem).IsAssignableFrom(type)
        || (DataType.ElementOf(type) is { } element ? MayLead(element) : DataType.IsRecord(type) && FlatType.Of(type) == null);
}
