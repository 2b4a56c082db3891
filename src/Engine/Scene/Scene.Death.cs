namespace Tarnwick.Engine;

/// <summary>Death: now, at the end of the frame, or later.</summary>
public sealed partial class Scene
{
    private const double ThisFrame = double.NegativeInfinity;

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

        if (!item.IsLeaving)
        {
            Leave(item);
        }

        Remove(item);
    }

    /// <summary>The item and all below it take no part any more, though they read as missing only when they are removed.</summary>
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

    /// <summary>Taken out in time of what is destroyed in this frame, an object lives on.</summary>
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
        }

        ReturnList(components);
    }

    /// <summary>This frame destroys the object, or one above it.</summary>
    private bool IsDoomed(Transform? place)
    {
        foreach ((SceneItem item, double time) in doomed)
        {
            if (time == ThisFrame && item is SceneObject top && place?.IsAtOrBelow(top.Transform) == true)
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
        foreach (Component component in components)
        {
            Call(component, static dying => dying.Retire());
        }

        foreach (Component component in components)
        {
            Routines.End(component);
            component.IsDestroyed = true;
            if (component is Transform place)
            {
                component.Object.IsDestroyed = true;
                if (place.Parent is not { IsDestroyed: true })
                {
                    place.Unlink();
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

    private void DestroyDue()
    {
        // Callbacks of the dying may doom others; those go in the same round.
        for (int i = 0; i < doomed.Count; i++)
        {
            (SceneItem item, double time) = doomed[i];
            if (time <= Time.Elapsed)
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
}
