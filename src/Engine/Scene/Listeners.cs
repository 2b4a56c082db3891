namespace Tarnwick.Engine;

/// <summary>
/// The components of one object that have a certain callback, in the order of their types. A character has a hundred components, and
/// whoever calls some of them back in each step must not ask all.
/// </summary>
internal sealed class Listeners(Func<ComponentType, bool> listen)
{
    private readonly List<Component> found = [];
    private SceneObject? item;
    private int known;

    public List<Component> On(SceneObject asked)
    {
        if (item != asked || known != asked.Changes)
        {
            (item, known) = (asked, asked.Changes);
            found.Clear();
            foreach (Component component in asked.Components)
            {
                if (listen(component.Kind))
                {
                    found.Add(component);
                }
            }

            Callbacks.SortByOrder(found);
        }

        return found;
    }
}
