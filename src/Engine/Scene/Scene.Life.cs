namespace Tarnwick.Engine;

/// <summary>Birth, and switching on and off.</summary>
public sealed partial class Scene
{
    private readonly List<SceneObject> unborn = [];
    private readonly Stack<List<Component>> spareLists = new();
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
        component.Kind.Partners.Fill(component);
        Create(component);
        Enable(component);
    }

    /// <summary>Tells everything at and below an object whose active flag changed.</summary>
    internal void NotifyActive(SceneObject changed)
    {
        List<Component> components = RentList();
        AddAll(changed, components);
        foreach (Component component in components)
        {
            // What a level keeps back until it is wanted finds its partners now.
            if (!component.IsCreated && component.Object.IsActive)
            {
                component.Kind.Partners.Fill(component);
            }
        }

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

    internal void ParentChanging(Transform moving) => Physics.ParentChanging(moving);

    internal void ParentChanged(Transform moved, Transform? oldParent)
    {
        Physics.ParentChanged(moved);
        if (moved.Object.IsLeaving && IsDoomed(oldParent) && !IsDoomed(moved))
        {
            Stay(moved.Object);
        }
    }

    internal static void AddAll(SceneObject item, List<Component> components)
    {
        components.AddRange(item.Components);
        foreach (Transform child in item.Transform.Children)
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

        Partners.FillAll(components);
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
        if (component.IsCreated || component.IsDestroyed || component.Object.IsRetired || !component.Object.IsActive)
        {
            return;
        }

        component.IsCreated = true;
        if (component.Kind.HasTriggerStay || component.Kind.HasCollisionStay)
        {
            Physics.Stays.Ask(component);
        }

        Call(component, static created => created.OnCreate());
    }

    private void Enable(Component component) => Call(component, static created => created.RefreshRunning());

    internal List<Component> RentList() => spareLists.TryPop(out List<Component>? list) ? list : [];

    internal void ReturnList(List<Component> list)
    {
        list.Clear();
        spareLists.Push(list);
    }
}
