using System.Runtime.CompilerServices;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>A frame of ten thousand objects, each with one component that has a frame callback, against a loop of the same calls.</summary>
internal sealed class FrameOfManyObjects : Measurement
{
    private readonly Scene scene = new();
    private readonly Component[] counters = new Component[10_000];

    public FrameOfManyObjects()
    {
        for (int i = 0; i < counters.Length; i++)
        {
            counters[i] = scene.Create("object").Add<Counter>();
        }
    }

    public override double Limit => 2;

    // Short frames: a physics step has a price of its own, however many objects there are, and comes only in every twentieth.
    public override void RunEngine() => scene.Frame(0.001);

    public override void RunPlain()
    {
        foreach (Component counter in counters)
        {
            counter.OnFrame();
        }
    }

    private sealed class Counter : Component
    {
        private int count;

        // Inlined, the plain loop would have no calls left.
        [MethodImpl(MethodImplOptions.NoInlining)]
        protected internal override void OnFrame() => count++;
    }
}
