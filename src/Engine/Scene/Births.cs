namespace Tarnwick.Engine;

/// <summary>
/// How components come to life, and how they are switched on and off with their objects. Of those that begin together, all are created
/// before the first is enabled, in the order of their types.
/// </summary>
internal sealed class Births(Scene scene)
{
    /// <summary>The topmost objects below which something changed since births are held back.</summary>
    private readonly List<SceneObject> heldBack = [];
    private int holds;

    /// <summary>
    /// Something is being built: what is made waits for its creation callbacks, so that all references can be filled first.
    /// </summary>
    public bool AreHeldBack => holds > 0;

    /// <summary>Holds all births back until the result is disposed of. Within another hold, they wait for the outer one.</summary>
    public Hold HoldBack()
    {
        holds++;
        return new Hold(this);
    }

    /// <summary>A component was added to an active object.</summary>
    public void Begin(Component added)
    {
        if (AreHeldBack)
        {
            Remember(added.Object);
            return;
        }

        added.Kind.Partners.Fill(added);
        Create(added);
        Enable(added);
    }

    /// <summary>The active flag of an object changed, with all below it that follow.</summary>
    public void SwitchedOnOrOff(SceneObject changed)
    {
        if (AreHeldBack)
        {
            Remember(changed);
            return;
        }

        List<Component> components = scene.Lists.Rent();
        changed.AddComponentsTo(components);
        foreach (Component component in components)
        {
            // What a level keeps back until it is wanted finds its partners now.
            if (!component.IsCreated && component.Object.IsActive)
            {
                component.Kind.Partners.Fill(component);
            }
        }

        Begin(components);
        if (!changed.IsActive)
        {
            foreach (Component component in components)
            {
                if (component is Transform)
                {
                    scene.Routines.End(component.Object);
                }
            }
        }

        scene.Lists.Return(components);
    }

    /// <summary>Tells the component whether it runs now.</summary>
    public void Enable(Component component) => scene.Call(component, static called => called.RefreshRunning());

    private void Remember(SceneObject changed)
    {
        if (heldBack.Count == 0 || !changed.Transform.IsAtOrBelow(heldBack[^1].Transform))
        {
            heldBack.Add(changed);
        }
    }

    private void BeginHeldBack()
    {
        List<Component> components = scene.Lists.Rent();
        foreach (SceneObject changed in heldBack)
        {
            changed.AddComponentsTo(components);
        }

        Partners.FillAll(components);
        heldBack.Clear();
        Begin(components);
        scene.Lists.Return(components);
    }

    private void Begin(List<Component> components)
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
            scene.Physics.Stays.Ask(component);
        }

        scene.Call(component, static created => created.OnCreate());
    }

    internal readonly struct Hold(Births births) : IDisposable
    {
        public void Dispose()
        {
            if (--births.holds == 0)
            {
                births.BeginHeldBack();
            }
        }
    }
}
