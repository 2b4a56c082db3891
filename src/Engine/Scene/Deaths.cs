namespace Tarnwick.Engine;

/// <summary>
/// How objects and components leave the scene: now, at the end of the frame, or later. Whoever leaves takes no part any more, gets its last
/// callbacks, and from then on reads as missing.
/// </summary>
internal sealed class Deaths(Scene scene)
{
    /// <summary>For whoever makes another of its kind whenever it is destroyed.</summary>
    public const int MostRounds = 10;

    private const double ThisFrame = double.NegativeInfinity;

    private readonly List<(SceneItem Item, double Time)> doomed = [];

    /// <summary>At the end of this frame, or after so many seconds of game time.</summary>
    public void Await(SceneItem? item, float delay)
    {
        if (!item.IsAlive() || item is Transform)
        {
            return;
        }

        if (delay > 0f)
        {
            doomed.Add((item, scene.Time.Elapsed + delay));
        }
        else if (!item.IsLeaving)
        {
            Leave(item);
            doomed.Add((item, ThisFrame));
        }
    }

    /// <summary>Inside the call.</summary>
    public void Happen(SceneItem? item)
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

    public void HappenWhereDue()
    {
        // Callbacks of the dying may doom others; those go in the same round.
        for (int i = 0; i < doomed.Count; i++)
        {
            if (doomed[i].Time <= scene.Time.Elapsed)
            {
                Happen(doomed[i].Item);
            }
        }

        doomed.RemoveAll(static death => !death.Item.IsAlive());
    }

    /// <summary>
    /// An object hangs elsewhere now. Taken out of what is being destroyed before its own <see cref="Component.OnDestroy"/> is due, it
    /// lives on.
    /// </summary>
    public void SpareIfTakenOut(Transform moved, Transform? oldParent)
    {
        if (moved.Object.IsLeaving && IsDoomed(oldParent) && !IsDoomed(moved))
        {
            Spare(moved.Object);
        }
    }

    /// <summary>The item and all below it take no part any more, though they read as missing only when they are removed.</summary>
    private void Leave(SceneItem item)
    {
        List<Component> components = scene.Lists.Rent();
        item.AddComponentsTo(components);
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

        scene.Lists.Return(components);
    }

    private void Spare(SceneObject saved)
    {
        List<Component> components = scene.Lists.Rent();
        saved.AddComponentsTo(components);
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
                scene.Births.Enable(component);
            }
        }

        scene.Lists.Return(components);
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
        List<Component> components = scene.Lists.Rent();
        item.AddComponentsTo(components);
        for (int round = 0; round < MostRounds && components.Exists(static component => component.IsCreated); round++)
        {
            Leave(item);
            TellLeaving(components, static dying => dying.Halt());
            TellLeaving(components, static dying => dying.Retire());

            // The callbacks may have taken something out, or made more.
            components.Clear();
            item.AddComponentsTo(components);
        }

        foreach (Component component in components)
        {
            scene.Routines.End(component);
        }

        foreach (Component component in components)
        {
            component.IsDestroyed = true;
            scene.Census.Leave(component);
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

        scene.Lists.Return(components);
        scene.Callbacks.SweepLater();
    }

    private void TellLeaving(List<Component> components, Action<Component> lastCallback)
    {
        foreach (Component component in components)
        {
            if (component.IsLeaving)
            {
                scene.Call(component, lastCallback);
            }
        }
    }
}
