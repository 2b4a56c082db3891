namespace Tarnwick.Engine;

/// <summary>Birth, switching on and off, and death.</summary>
public sealed partial class Scene
{
    private readonly List<SceneObject> unborn = [];
    private readonly Stack<List<Component>> spareLists = new();
    private readonly List<(SceneItem Item, double Time)> doomed = [];
    private int buildDepth;
    private int births;

    /// <summary>While true, made objects wait for their creation callbacks, so that all references can be filled first.</summary>
    internal bool IsBuilding => buildDepth > 0;

    /// <summary>
    /// Builds a tree of objects as one: all creation callbacks come when everything stands, in order of the component types.
    /// </summary>
    public void Build(Action build)
    {
        BeginBuild();
        try
        {
            build();
        }
        finally
        {
            EndBuild();
        }
    }

    /// <summary>Destroys at the end of this frame, or after so many seconds of game time.</summary>
    public void Destroy(SceneItem? item, float delay = 0f)
    {
        if (!item.IsAlive() || item is Transform)
        {
            return;
        }

        if (delay > 0f)
        {
            doomed.Add((item, Time.PreciseNow + delay));
        }
        else if (!item.IsLeaving)
        {
            Leave(item);
            doomed.Add((item, double.NegativeInfinity));
        }
    }

    /// <summary>Destroys inside the call.</summary>
    public void DestroyNow(SceneItem? item)
    {
        if (!item.IsAlive() || item is Transform)
        {
            return;
        }

        if (!item.IsLeaving)
        {
            Leave(item);
        }

        Remove(item);
    }

    internal void BeginBuild() => buildDepth++;

    internal void EndBuild()
    {
        if (--buildDepth == 0)
        {
            AwakenUnborn();
        }
    }

    internal int NextBirth() => ++births;

    /// <summary>While building: remembers the topmost objects whose components still wait for their callbacks.</summary>
    internal void AwakenLater(SceneObject made)
    {
        if (unborn.Count == 0 || !made.Transform.IsAtOrBelow(unborn[^1].Transform))
        {
            unborn.Add(made);
        }
    }

    internal void Awaken(Component component)
    {
        Create(component);
        Enable(component);
    }

    /// <summary>Tells everything at and below an object whose active flag changed.</summary>
    internal void NotifyActive(SceneObject changed)
    {
        List<Component> components = RentList();
        AddAll(changed, components);
        Awaken(components);
        if (!changed.IsActive)
        {
            foreach (Component component in components)
            {
                if (component is Transform)
                {
                    Routines.End(component.Object);
                }
            }
        }

        ReturnList(components);
    }

    internal void ParentChanging() => Physics.ParentChanging();

    internal void ParentChanged(Transform moved)
    {
        Physics.ParentChanged(moved);
    }

    internal static void AddAll(SceneObject place, List<Component> components)
    {
        components.AddRange(place.Components);
        foreach (Transform child in place.Transform.Children)
        {
            AddAll(child.Object, components);
        }
    }

    private void AwakenUnborn()
    {
        List<Component> components = RentList();
        foreach (SceneObject made in unborn)
        {
            AddAll(made, components);
        }

        unborn.Clear();
        Awaken(components);
        ReturnList(components);
    }

    /// <summary>All creation callbacks first, then all enable callbacks.</summary>
    private void Awaken(List<Component> components)
    {
        Callbacks.SortByOrder(components);
        foreach (Component component in components)
        {
            Create(component);
        }

        foreach (Component component in components)
        {
            Enable(component);
        }
    }

    private void Create(Component component)
    {
        if (component.IsCreated || component.IsDestroyed || !component.Object.IsActive)
        {
            return;
        }

        component.IsCreated = true;
        Call(component, static created => created.OnCreate());
    }

    private void Enable(Component component) => Call(component, static created => created.RefreshRunning());

    private void Leave(SceneItem item)
    {
        List<Component> components = RentList();
        Collect(item, components);
        foreach (Component component in components)
        {
            component.IsLeaving = true;
            if (item is SceneObject)
            {
                component.Object.IsLeaving = true;
            }

            component.OnLeaving();
        }

        ReturnList(components);
    }

    private void Remove(SceneItem item)
    {
        List<Component> components = RentList();
        Collect(item, components);
        foreach (Component component in components)
        {
            Call(component, static dying => dying.Retire());
        }

        foreach (Component component in components)
        {
            Routines.End(component);
            component.IsDestroyed = true;
            if (item is SceneObject)
            {
                component.Object.IsDestroyed = true;
            }
        }

        if (item is SceneObject removed)
        {
            removed.Transform.Unlink();
        }
        else if (item is Component single)
        {
            single.Object.Detach(single);
        }

        ReturnList(components);
        Callbacks.SweepLater();
    }

    private void DestroyDue()
    {
        // Callbacks of the dying may doom others; those go in the same round.
        for (int i = 0; i < doomed.Count; i++)
        {
            (SceneItem item, double time) = doomed[i];
            if (time <= Time.PreciseNow)
            {
                doomed.RemoveAt(i--);
                DestroyNow(item);
            }
        }
    }

    private static void Collect(SceneItem item, List<Component> components)
    {
        if (item is SceneObject place)
        {
            AddAll(place, components);
        }
        else
        {
            components.Add((Component)item);
        }
    }

    internal List<Component> RentList() => spareLists.TryPop(out List<Component>? list) ? list : [];

    internal void ReturnList(List<Component> list)
    {
        list.Clear();
        spareLists.Push(list);
    }
}
