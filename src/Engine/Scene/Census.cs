namespace Tarnwick.Engine;

/// <summary>
/// All components of a scene by their class. Most searches are for something that stands there once or not at all; walking through every
/// object for it would make each newcomer of a crowd cost as much as the whole crowd.
/// </summary>
internal sealed class Census
{
    /// <summary>Instead of a mark: the search looks everywhere.</summary>
    public const int EveryWay = 0;

    private readonly Dictionary<Type, List<Component>> classes = [];

    /// <summary>For each type that was searched for, the classes that are of it.</summary>
    private readonly Dictionary<Type, List<List<Component>>> kinds = [];
    private int births;
    private int marks;

    public void Enter(Component component)
    {
        component.Birth = ++births;
        if (!classes.TryGetValue(component.GetType(), out List<Component>? alike))
        {
            classes[component.GetType()] = alike = [];
            kinds.Clear();
        }

        component.CensusPlace = alike.Count;
        alike.Add(component);
    }

    public void Leave(Component component)
    {
        if (component.CensusPlace >= 0)
        {
            List<Component> alike = classes[component.GetType()];
            alike[component.CensusPlace] = alike[^1];
            alike[^1].CensusPlace = component.CensusPlace;
            alike.RemoveAt(alike.Count - 1);
            component.CensusPlace = -1;
        }
    }

    /// <summary>True when at most one of this type takes part in the scene: then that is it. False leaves the order to a walk.</summary>
    public bool TryFindOnly(Type type, out Component? only)
    {
        only = null;
        if (type == typeof(Transform))
        {
            return false;
        }

        foreach (List<Component> alike in ClassesOf(type))
        {
            foreach (Component component in alike)
            {
                if (component.Object.IsActive && !component.Object.IsLeaving && !component.IsLeaving)
                {
                    if (only != null)
                    {
                        return false;
                    }

                    only = component;
                }
            }
        }

        return true;
    }

    /// <summary>
    /// Marks the objects that carry one of this type, and all above them, so that a walk for them leaves the rest of the scene aside.
    /// Answers the mark, or <see cref="EveryWay"/> where each object may have one.
    /// </summary>
    public int MarkWaysTo(Type type)
    {
        if (type.IsAssignableFrom(typeof(Transform)))
        {
            return EveryWay;
        }

        marks++;
        foreach (List<Component> alike in ClassesOf(type))
        {
            foreach (Component component in alike)
            {
                for (Transform? way = component.Object.Transform; way != null && way.SearchMark != marks; way = way.Parent)
                {
                    way.SearchMark = marks;
                }
            }
        }

        return marks;
    }

    private List<List<Component>> ClassesOf(Type type) => kinds.TryGetValue(type, out List<List<Component>>? found) ? found : Collect(type);

    /// <summary>Apart, or each search in a frame would make what the lambda remembers.</summary>
    private List<List<Component>> Collect(Type type) =>
        kinds[type] = [.. classes.Where(known => type.IsAssignableFrom(known.Key)).Select(static known => known.Value)];
}
