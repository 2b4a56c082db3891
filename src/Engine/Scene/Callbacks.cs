namespace Tarnwick.Engine;

/// <summary>Who gets which callback, and the walks through them.</summary>
internal sealed class Callbacks
{
    private readonly CallbackList frame = new();
    private readonly CallbackList step = new();
    private readonly CallbackList afterFrame = new();
    private readonly List<Component> waiting = [];
    private readonly List<Component> starting = [];
    private bool needsSweep;

    public void AwaitStart(Component component) => waiting.Add(component);

    public void Register(Component component)
    {
        ComponentType type = component.Kind;
        if (type.HasFrame)
        {
            frame.Add(component, type.Order);
        }

        if (type.HasStep)
        {
            step.Add(component, type.Order);
        }

        if (type.HasAfterFrame)
        {
            afterFrame.Add(component, type.Order);
        }
    }

    public void SweepLater() => needsSweep = true;

    /// <summary>Runs the first-frame callbacks that are due, also of what they create themselves.</summary>
    public void StartWaiting()
    {
        for (int round = 0; waiting.Count > 0 && round < 100; round++)
        {
            starting.AddRange(waiting);
            waiting.Clear();
            SortByOrder(starting);
            for (int i = 0; i < starting.Count; i++)
            {
                starting[i].EnsureStarted();
            }

            starting.Clear();
        }
    }

    public static void SortByOrder(List<Component> components) => components.Sort(static (a, b) =>
        a.Kind.Order != b.Kind.Order ? a.Kind.Order.CompareTo(b.Kind.Order) : a.Birth.CompareTo(b.Birth));

    public void RunFrame()
    {
        for (int bucket = 0; bucket < frame.BucketCount; bucket++)
        {
            foreach (Component component in frame.Members(bucket))
            {
                if (component.IsTicking)
                {
                    component.OnFrame();
                }
            }
        }
    }

    public void RunStep()
    {
        for (int bucket = 0; bucket < step.BucketCount; bucket++)
        {
            foreach (Component component in step.Members(bucket))
            {
                if (component.IsTicking && !component.IsLeaving)
                {
                    component.OnStep();
                }
            }
        }
    }

    public void RunAfterFrame()
    {
        for (int bucket = 0; bucket < afterFrame.BucketCount; bucket++)
        {
            foreach (Component component in afterFrame.Members(bucket))
            {
                if (component.IsTicking)
                {
                    component.OnAfterFrame();
                }
            }
        }
    }

    public void Sweep()
    {
        if (needsSweep)
        {
            needsSweep = false;
            frame.Sweep();
            step.Sweep();
            afterFrame.Sweep();
        }
    }
}
