namespace Tarnwick.Engine;

/// <summary>Where a name was written: what holds for the whole game counts there, and what its level has.</summary>
public readonly struct NameScope
{
    private readonly Transform? top;
    private readonly HeldValues held = new();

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
        HeldValues values = held;
        return FindAll<Component>().Exists(
            caller => values.Of(caller).Exists(IsCall) && !(besides != null && caller.Transform.IsAtOrBelow(besides.Transform)));

        bool IsCall(object value) => value switch
        {
            EventListener wire => IsMeant(wire.Operation, wire.Argument) && (wire.Target == who || wire.Target == who.Object),
            Message message => IsMeant(message.Operation, message.Argument) && message.Target is { } target
                && (target == who.Object || (message.ReachesBelow && who.Transform.IsAtOrBelow(target.Transform))),
            _ => false,
        };

        bool IsMeant(string name, object? handed) =>
            DataField.NameOf(name) == operation && (argument == null || handed == null || handed.Equals(argument));
    }

    /// <summary>Whether anything of the level has this name in a text, in a call, or in a template that it names.</summary>
    /// <param name="name">In whatever letter case.</param>
    /// <param name="isAsked">Others may have it and don't count.</param>
    public bool Mentions(string name, Predicate<Component> isAsked)
    {
        var names = new NameFinder(held, name, isAsked);
        return FindAll<Component>().Exists(names.IsKnownTo);
    }

    /// <summary>Whether anything outside of an object refers to it, or to something below it.</summary>
    internal bool LeadsTo(Transform thing)
    {
        HeldValues values = held;
        return FindAll<Component>().Exists(from => values.Of(from).Exists(IsLink) && !from.Transform.IsAtOrBelow(thing));

        bool IsLink(object? value) => value switch
        {
            EventListener wire => IsLink(wire.Target) || IsLink(wire.Argument),
            Message message => IsLink(message.Target),
            SceneObject to => to.IsAlive() && to.Transform.IsAtOrBelow(thing),
            Component to => to.IsAlive() && to.Transform.IsAtOrBelow(thing),
            _ => false,
        };
    }
}
