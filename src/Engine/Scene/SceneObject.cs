namespace Tarnwick.Engine;

/// <summary>A named place in the scene's tree that carries components.</summary>
public sealed partial class SceneObject : SceneItem
{
    /// <summary>The <see cref="Tag"/> of what is nothing special.</summary>
    public const string NoTag = "Untagged";

    private readonly List<Component> components = [];
    private int layer;

    internal SceneObject(Scene scene, string name)
    {
        Scene = scene;
        scene.ObjectsMade++;
        Name = name;
        Transform = new Transform { Object = this, IsCreated = true, IsStarted = true };
        components.Add(Transform);
    }

    public override Scene Scene { get; }

    public Transform Transform { get; }

    public override string Name { get; set; }

    /// <summary>One word that says what the object is to others: "Player", "enemy", "vehicle"…; compared exactly.</summary>
    public string Tag
    {
        get;
        set
        {
            field = value;
            NoticeTag();
        }
    } = NoTag;

    /// <summary>0..31; counts for every later cast and contact. Touches this object only.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (value is < 0 or > 31)
            {
                Scene.Log.Error($"{Path}: there is no layer {value}");
                return;
            }

            layer = value;
        }
    }

    /// <summary>Puts this object on the layer of this name; a name that no layer has changes nothing and is logged.</summary>
    public void SetLayer(string name)
    {
        if (Scene.Project.FindLayer(name) is { } number)
        {
            layer = number;
        }
        else
        {
            Scene.Log.Error($"{Path}: there is no layer \"{name}\"{Nearest.Hint(name, Scene.Project.LayerNames)}");
        }
    }

    /// <summary>The object survives the loading of another level.</summary>
    public bool KeepBetweenLevels { get; set; }

    /// <summary>The own flag; the object is active when its parents are too.</summary>
    public bool IsActiveSelf { get; private set; } = true;

    /// <summary>Active with all parents.</summary>
    public bool IsActive => Transform.IsActive;

    public IReadOnlyList<Component> Components => components;

    /// <summary>
    /// The name of the template that it was copied from while the game ran, for <see cref="Scene.FindTemplate"/>. Null for what a level
    /// brought.
    /// </summary>
    public string? Template { get; internal set; }

    /// <summary>Counts up with each component that comes or goes, for those who remember which there are.</summary>
    internal int Changes { get; private set; }

    /// <summary>Names from the root down to this object, joined by "/".</summary>
    public string Path => Transform.Parent is { } parent ? $"{parent.Object.Path}/{Name}" : Name;

    /// <summary>The object's last callbacks have begun: nothing on it comes into being any more, and it can't be moved to safety.</summary>
    internal bool IsRetired => !Transform.IsCreated;

    public override string ToString() => Path;

    /// <summary>Switches the object with everything below it. Runs creation callbacks that were still waiting, inside the call.</summary>
    public void SetActive(bool active = true)
    {
        if (IsActiveSelf != active && !IsDestroyed)
        {
            IsActiveSelf = active;
            RefreshActive();
        }
    }

    /// <summary>Adds a component. On an active object its creation and enable callbacks run inside the call.</summary>
    public T Add<T>()
        where T : Component, new()
    {
        var component = new T();
        Attach(component);
        return component;
    }

    /// <inheritdoc cref="Add{T}()"/>
    public Component Add(Type type)
    {
        var component = (Component)Activator.CreateInstance(type)!;
        Attach(component);
        return component;
    }

    /// <summary>Adds a component and fills its fields before its creation callback runs.</summary>
    public T Add<T>(Action<T> fill)
        where T : Component, new()
    {
        var component = new T { Object = this };
        fill(component);
        Attach(component);
        return component;
    }

    /// <summary>Destroys the object with its children at the end of the frame, or after so many seconds of game time.</summary>
    public void Destroy(float delay = 0f) => Scene.Destroy(this, delay);

    public void DestroyNow() => Scene.DestroyNow(this);

    internal void Attach(Component component)
    {
        component.Object = this;
        if (IsDestroyed)
        {
            component.IsDestroyed = true;
            return;
        }

        component.OnAttaching();
        components.Add(component);
        Changes++;
        Scene.Census.Enter(component);
        if (IsActive)
        {
            Scene.Births.Begin(component);
        }
    }

    internal void Detach(Component component)
    {
        components.Remove(component);
        Changes++;
    }

    /// <summary>For templates, of which nobody hears: the scene no longer knows it, and it lives as long as somebody holds it.</summary>
    internal void LeaveQuietly()
    {
        List<Component> all = Scene.Lists.Rent();
        AddComponentsTo(all);
        all.ForEach(Scene.Census.Leave);
        Scene.Lists.Return(all);
        Transform.Unlink();
    }

    internal override void AddComponentsTo(List<Component> found)
    {
        found.AddRange(components);
        foreach (Transform child in Transform.Children)
        {
            child.Object.AddComponentsTo(found);
        }
    }

    /// <summary>Recomputes the active flag here and below, then tells everything that changed.</summary>
    internal void RefreshActive()
    {
        bool parentActive = Transform.Parent?.Object.IsActive ?? Transform.IsInScene;
        if (IsActive == (IsActiveSelf && parentActive))
        {
            return;
        }

        SetActiveBelow(parentActive);
        Scene.Births.SwitchedOnOrOff(this);
    }

    /// <summary>Searches remember who carries a tag until another one may be found.</summary>
    private void NoticeTag()
    {
        if (IsActive && Tag != NoTag)
        {
            Scene.TagsFound++;
        }
    }

    private void SetActiveBelow(bool parentActive)
    {
        Transform.IsActive = IsActiveSelf && parentActive;
        NoticeTag();
        foreach (Transform child in Transform.Children)
        {
            child.Object.SetActiveBelow(IsActive);
        }
    }
}
