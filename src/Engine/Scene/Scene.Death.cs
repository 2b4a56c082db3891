namespace Tarnwick.Engine;

/// <summary>Death: now, at the end of the frame, or later.</summary>
public sealed partial class Scene
{
    private const double ThisFrame = double.NegativeInfinity;

    /// <summary>For whoever makes another of its kind whenever it is destroyed.</summary>
    private const int MostRounds = 10;


    private readonly List<(SceneItem Item, double Time)> doomed = [];

    /// <summary>Destroys at the end of this frame, or after so many seconds of game time.</summary>
    public void Destroy(SceneItem? item, float delay = 0f)
    {
        if (!item.IsAlive() || item is Transform)
        {
            return;
        }

        if (delay > 0f)
        {
            doomed.Add((item, Time.Elapsed + delay));
        }
        else if (!item.IsLeaving)
        {
            Leave(item);
            doomed.Add((item, ThisFrame));
        }
    }

    /// <summary>Destroys inside the call.</summary>
    public void DestroyNow(SceneItem? item)
    {
        if (!item.IsAlive() || item is Transform)
        {
            return;
        }

        // Noted meanwhile, so that its last callbacks can still take something out of it.
        doomed.Add((item, ThisFrame));
        Remove(item);
        if (doomed[^1].Item == item)
        {
            doomed.RemoveAt(doomed.Count - 1);
        }
    }

    /// <summary>The item and all below it take no part any more, though they read as missing only when they are removed.</summary>
    private void Leave(SceneItem item)
    {
        List<Component> components = RentList();
        Collect(item, components);
        foreach (Component component in components)
        {
            if (item is SceneObject)
            {
                component.Object.IsLeaving = true;
            }

            if (!component.IsLeaving)
            {
                component.IsLeaving = true;
                component.OnLeaving();
            }
        }

        ReturnList(components);
    }

    /// <summary>Taken out of what is being destroyed before its own <see cref="Component.OnDestroy"/> is due, an object lives on.</summary>
    private void Stay(SceneObject saved)
    {
        List<Component> components = RentList();
        AddAll(saved, components);
        foreach (Component component in components)
        {
            component.IsLeaving = component.Object.IsLeaving = false;
        }

        foreach ((SceneItem item, double time) in doomed)
        {
            if (time == ThisFrame && !item.IsLeaving)
            {
                // Destroyed for itself.
                Leave(item);
            }
        }

        foreach (Component component in components)
        {
            if (component is { IsRunning: true, IsLeaving: false })
            {
                component.OnStaying();
            }
            else if (!component.IsLeaving)
            {
                Enable(component);
            }
        }

        ReturnList(components);
    }

    /// <summary>The object, or one above it, is destroyed now or at the end of this frame.</summary>
    private bool IsDoomed(Transform? transform)
    {
        foreach ((SceneItem item, double time) in doomed)
        {
            if (time == ThisFrame && item is SceneObject top && transform?.IsAtOrBelow(top.Transform) == true)
            {
                return true;
            }
        }

        return false;
    }

    private void Remove(SceneItem item)
    {
        List<Component> components = RentList();
        Collect(item, components);
        for (int round = 0; round < MostRounds && components.Exists(static component => component.IsCreated); round++)
        {
            Leave(item);
            Tell(components, static dying => dying.Halt());
            Tell(components, static dying => dying.Retire());

            // The callbacks may have taken something out, or made more.
            components.Clear();
            Collect(item, components);
        }

        foreach (Component component in components)
        {
            Routines.End(component);
        }

        foreach (Component component in components)
        {
            component.IsDestroyed = true;
            Census.Leave(component);
            if (component is Transform transform)
            {
                component.Object.IsDestroyed = true;
                if (transform.Parent is not { IsDestroyed: true })
                {
                    transform.Unlink();
                }
            }
        }

        if (item is Component single)
        {
            single.Object.Detach(single);
        }

        ReturnList(components);
        Callbacks.SweepLater();
    }

    private void Tell(List<Component> components, Action<Component> lastCallback)
    {
        foreach (Component component in components)
        {
            if (component.IsLeaving)
            {
                Call(component, lastCallback);
            }
        }
    }

    private void DestroyDue()
    {
        // Callbacks of the dying may doom others; those go in the same round.
        for (int i = 0; i < doomed.Count; i++)
        {
            if (doomed[i].Time <= Time.Elapsed)
            {
                DestroyNow(doomed[i].Item);
            }
        }

        doomed.RemoveAll(static death => !death.Item.IsAlive());
    }

    private static void Collect(SceneItem item, List<Component> components)
    {
        if (item is SceneObject owner)
        {
            AddAll(owner, components);
        }
        else
        {
            components.Add((Component)item);
        }
    }
}
