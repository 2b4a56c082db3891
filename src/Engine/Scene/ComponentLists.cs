namespace Tarnwick.Engine;

/// <summary>Lists of components that are needed for as long as a call lasts, and then used again.</summary>
internal sealed class ComponentLists
{
    private readonly Stack<List<Component>> spare = new();

    public List<Component> Rent() => spare.TryPop(out List<Component>? list) ? list : [];

    public void Return(List<Component> list)
    {
        list.Clear();
        spare.Push(list);
    }
}
