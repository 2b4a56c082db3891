namespace Tarnwick.Engine;

/// <summary>Where a name was written: what holds for the whole game counts there, and what its level has.</summary>
public readonly struct NameScope
{
    private readonly Transform? top;

    internal NameScope(Scene scene, Transform? top) => (Scene, this.top) = (scene, top);

    public Scene Scene { get; }

    /// <summary>The level's own name; null for what belongs to none.</summary>
    public string? Level => top == null ? null : ContentFiles.NameOf(top.Object.Name);

    /// <summary>The first component of this kind in the level; a template goes by those of the other templates.</summary>
    public T? Find<T>()
        where T : Component => FindAll<T>() is [var first, ..] ? first : null;

    /// <inheritdoc cref="Find{T}"/>
    public List<T> FindAll<T>()
        where T : Component
    {
        List<T> found = [];
        top?.Object.GetInChildren(found, includeInactive: true);
        if (found.Count == 0)
        {
            Scene.TemplateStore.Object.GetInChildren(found, includeInactive: true);
        }

        return found;
    }

    /// <summary>Whether an event or a message of the level calls this operation of this component.</summary>
    /// <param name="argument">Calls that hand over something else don't count; what an event hands over by itself may be anything.</param>
    /// <param name="besides">What it and its parts call doesn't count either, such as a page with buttons of its own.</param>
    public bool Calls(Component who, string operation, object? argument = null, SceneObject? besides = null)
    {
        var calls = new CallFinder(who, operation, argument);
        return FindAll<Component>().Exists(
            caller => calls.AreMadeBy(caller) && !(besides != null && caller.Transform.IsAtOrBelow(besides.Transform)));
    }

    /// <summary>Whether anything of the level has this name in a text, in a call, or in a template that it names.</summary>
    /// <param name="name">In whatever letter case.</param>
    /// <param name="isAsked">Others may have it and don't count.</param>
    public bool Mentions(string name, Predicate<Component> isAsked)
    {
        var names = new NameFinder(name, isAsked);
        return FindAll<Component>().Exists(names.IsKnownTo);
    }
}
