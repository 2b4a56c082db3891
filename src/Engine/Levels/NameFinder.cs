namespace Tarnwick.Engine;

/// <summary>Finds out whether a component knows a name: by a text, or by a template that it names.</summary>
/// <param name="name">In whatever letter case.</param>
/// <param name="isAsked">Others may know it and don't count.</param>
internal sealed class NameFinder(HeldValues held, string name, Predicate<Component> isAsked)
{
    private readonly HashSet<SceneObject> seen = [];

    public bool IsKnownTo(Component component) => isAsked(component) && held.Of(component).Exists(IsIn);

    private bool IsIn(object? value) => value switch
    {
        string text => text.Equals(name, StringComparison.OrdinalIgnoreCase),
        EventListener wire => IsIn(wire.Argument),
        Message message => IsIn(message.Argument as string),
        SceneObject thing => IsInTemplate(thing),
        Component part => IsInTemplate(part.Object),
        _ => false,
    };

    /// <summary>What stands in the level is asked by itself.</summary>
    private bool IsInTemplate(SceneObject thing)
    {
        if (!thing.IsAlive() || !thing.Transform.IsAtOrBelow(thing.Scene.TemplateStore) || !seen.Add(thing))
        {
            return false;
        }

        List<Component> parts = [];
        thing.GetInChildren(parts, includeInactive: true);
        return parts.Exists(IsKnownTo);
    }
}
