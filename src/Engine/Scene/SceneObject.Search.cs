namespace Tarnwick.Engine;

/// <summary>Finding components. Disabled ones are found; below the searched object, inactive children are skipped.</summary>
public sealed partial class SceneObject
{
    /// <summary>So many components are worth remembering what was found among them: a character has a hundred.</summary>
    private const int Many = 12;

    private Dictionary<Type, Component?>? answers;
    private int changesWhenAsked;

    /// <summary>The first component of this type on the object itself, or null.</summary>
    public T? Get<T>()
        where T : class
    {
        if (components.Count < Many)
        {
            return Search<T>(out _);
        }

        if (answers == null || changesWhenAsked != Changes)
        {
            (answers ??= []).Clear();
            changesWhenAsked = Changes;
        }

        if (!answers.TryGetValue(typeof(T), out Component? known) || known is { IsLeaving: true })
        {
            T? found = Search<T>(out bool isLasting);
            if (isLasting)
            {
                answers[typeof(T)] = found as Component;
            }

            return found;
        }

        return known as T;
    }

    internal Component? Get(Type type)
    {
        foreach (Component component in components)
        {
            if (!component.IsLeaving && type.IsInstanceOfType(component))
            {
                return component;
            }
        }

        return null;
    }

    /// <summary>The component of this type, added if there is none.</summary>
    public T GetOrAdd<T>()
        where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first on this object or below it, itself first, depth first.</summary>
    public T? GetInChildren<T>()
        where T : class => GetInChildren<T>(Census.EveryWay);

    /// <param name="mark">From <see cref="Census.MarkWaysTo"/>.</param>
    internal T? GetInChildren<T>(int mark)
        where T : class
    {
        if (Get<T>() is { } own)
        {
            return own;
        }

        foreach (Transform child in Transform.Children)
        {
            if (child.IsOnWay(mark) && child.Object.IsActive && !child.Object.IsLeaving
                && child.Object.GetInChildren<T>(mark) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>Adds all on this object and below it to the list, itself first, depth first.</summary>
    public void GetInChildren<T>(List<T> found, bool includeInactive = false)
        where T : class
    {
        AddOwn(found);
        foreach (Transform child in Transform.Children)
        {
            if ((includeInactive || child.Object.IsActive) && !child.Object.IsLeaving)
            {
                child.Object.GetInChildren(found, includeInactive);
            }
        }
    }

    /// <summary>The same of what is active, along the ways that the <see cref="Census"/> marked.</summary>
    internal void GetInChildren<T>(List<T> found, int mark)
        where T : class
    {
        AddOwn(found);
        foreach (Transform child in Transform.Children)
        {
            if (child.IsOnWay(mark) && child.Object.IsActive && !child.Object.IsLeaving)
            {
                child.Object.GetInChildren(found, mark);
            }
        }
    }

    /// <summary>The first on this object or above it.</summary>
    public T? GetInParents<T>()
        where T : class
    {
        for (Transform? transform = Transform; transform != null; transform = transform.Parent)
        {
            if (transform.Object.Get<T>() is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>The object at this path below this one ("Body/Arm"), active or not, or null.</summary>
    public SceneObject? Find(string path)
    {
        SceneObject? item = this;
        foreach (Range part in path.AsSpan().Split('/'))
        {
            item = item.Child(path.AsSpan(part));
            if (item == null)
            {
                return null;
            }
        }

        return item;
    }

    private void AddOwn<T>(List<T> found)
        where T : class
    {
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is T match && !components[i].IsLeaving)
            {
                found.Add(match);
            }
        }
    }

    private SceneObject? Child(ReadOnlySpan<char> name)
    {
        foreach (Transform child in Transform.Children)
        {
            if (name.SequenceEqual(child.Object.Name) && !child.Object.IsLeaving)
            {
                return child.Object;
            }
        }

        return null;
    }

    /// <param name="isLasting">Nothing was passed over that is being destroyed and may yet be saved.</param>
    private T? Search<T>(out bool isLasting)
        where T : class
    {
        isLasting = true;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is T found)
            {
                if (!components[i].IsLeaving)
                {
                    return found;
                }

                isLasting = false;
            }
        }

        return null;
    }
}
