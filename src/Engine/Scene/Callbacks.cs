namespace Tarnwick.Engine;

/// <summary>Who gets which callback, and the walks through them.</summary>
internal sealed class Callbacks(Scene scene)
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

    /// <summary>Somebody begins to live, and does what he does each time when he does.</summary>
    public bool IsStarting => starting.Count > 0;

    /// <summary>Runs the first-frame callbacks that are due, also of what they create themselves.</summary>
    public void StartWaiting()
    {
        // Those who start may ask for it, too: what they woke comes after them.
        for (int round = 0; starting.Count == 0 && waiting.Count > 0 && round < 100; round++)
        {
            starting.AddRange(waiting);
            waiting.Clear();
            SortByOrder(starting);
            foreach (Component component in starting)
            {
                scene.Call(component, static waiting => waiting.EnsureStarted());
            }

            starting.Clear();
        }
    }

    public static void SortByOrder(List<Component> components) => components.Sort(static (a, b) =>
        a.Kind.Order != b.Kind.Order ? a.Kind.Order.CompareTo(b.Kind.Order) : a.Birth.CompareTo(b.Birth));

    public void RunFrame() => Run<FrameCall>(frame);

    public void RunStep() => Run<StepCall>(step);

    public void RunAfterFrame() => Run<AfterFrameCall>(afterFrame);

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

    private void Run<TCall>(CallbackList list)
        where TCall : struct, ICall
    {
        for (int bucket = 0; bucket < list.BucketCount; bucket++)
        {
            int order = list.OrderOf(bucket);
            ReadOnlySpan<Component> members = list.Members(bucket);

            // Only written inside the loop, for the case of a failure, so that the loop itself stays fast.
            int reached = 0;
            while (reached < members.Length)
            {
                try
                {
                    for (int i = reached; i < members.Length; i++)
                    {
                        reached = i;
                        if (members[i].IsTicking)
                        {
                            TCall.Run(members[i]);
                        }
                    }

                    break;
                }
                catch (Exception failure) when (scene.Options.SurvivesFailures)
                {
                    scene.SwitchOff(members[reached++], failure);
                }
            }

            // Classes that come earlier may have begun meanwhile, and moved this one on.
            while (list.OrderOf(bucket) != order)
            {
                bucket++;
            }
        }
    }

    /// <summary>A structure for each callback, so that the compiler makes a loop of its own for each.</summary>
    private interface ICall
    {
        static abstract void Run(Component component);
    }

    private readonly struct FrameCall : ICall
    {
        public static void Run(Component component) => component.OnFrame();
    }

    private readonly struct StepCall : ICall
    {
        public static void Run(Component component)
        {
            // What is being destroyed takes no part in later steps.
            if (!component.IsLeaving)
            {
                component.OnStep();
            }
        }
    }

    private readonly struct AfterFrameCall : ICall
    {
        public static void Run(Component component) => component.OnAfterFrame();
    }
}
