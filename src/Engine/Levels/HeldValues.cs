using System.Collections;

namespace Tarnwick.Engine;

/// <summary>
/// What the data of components holds, also in records and lists: texts, objects and components, and the wires and messages by which they
/// call others.
/// </summary>
internal sealed class HeldValues
{
    private readonly Dictionary<Component, List<object>> known = [];

    /// <summary>Nothing for where an object is: of a template, that would lead to all others.</summary>
    public List<object> Of(Component component)
    {
        if (!known.TryGetValue(component, out List<object>? found))
        {
            known[component] = found = [];
            if (component is not Transform)
            {
                List<Message> messages = [];
                (component as IMessageSender)?.ListMessages(messages);
                found.AddRange(messages);
                AddFields(component, found, new HashSet<object>(ReferenceEqualityComparer.Instance));
            }
        }

        return found;
    }

    private static void AddFields(object values, List<object> found, HashSet<object> seen)
    {
        if (seen.Add(values))
        {
            foreach (DataField field in DataType.Of(values.GetType()).Fields.Where(static field => Counts(field.Type)))
            {
                Add(field.Get(values), found, seen);
            }
        }
    }

    private static void Add(object? value, List<object> found, HashSet<object> seen)
    {
        switch (value)
        {
            case null:
                break;
            case string or SceneItem:
                found.Add(value);
                break;
            case SceneEventBase wires:
                found.AddRange(wires.Listeners);
                break;
            case IList list:
                foreach (object? entry in list)
                {
                    Add(entry, found, seen);
                }

                break;
            default:
                AddFields(value, found, seen);
                break;
        }
    }

    private static bool Counts(Type type) => type == typeof(string) || typeof(SceneEventBase).IsAssignableFrom(type)
        || typeof(SceneItem).IsAssignableFrom(type)
        || (DataType.ElementOf(type) is { } element ? Counts(element) : DataType.IsRecord(type) && FlatType.Of(type) == null);
}
