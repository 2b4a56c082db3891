using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>A frame of ten thousand objects, each with one component that has a frame callback.</summary>
internal sealed class FrameOfManyObjects : Measurement
{
    private const int Count = 10_000;

    private readonly Scene scene = new();
    private readonly PlainCounter[] plain = new PlainCounter[Count];

    public FrameOfManyObjects()
    {
        // Several classes, as in a real level: else both loops become a loop without calls.
        for (int i = 0; i < Count; i += 4)
        {
            scene.Create("a").Add<CounterA>();
            scene.Create("b").Add<CounterB>();
            scene.Create("c").Add<CounterC>();
            scene.Create("d").Add<CounterD>();
            plain[i] = new PlainA();
            plain[i + 1] = new PlainB();
            plain[i + 2] = new PlainC();
            plain[i + 3] = new PlainD();
        }
    }

    public override double Limit => 2;

    // Short frames: a physics step has a price of its own, however many objects there are, and comes only in every twentieth.
    public override void RunEngine() => scene.Frame(0.001);

    public override void RunPlain()
    {
        foreach (PlainCounter counter in plain)
        {
            counter.Count();
        }
    }

    private sealed class CounterA : Component
    {
        private int count;

        protected internal override void OnFrame() => count += 1;
    }

    private sealed class CounterB : Component
    {
        private int count;

        protected internal override void OnFrame() => count += 2;
    }

    private sealed class CounterC : Component
    {
        private int count;

        protected internal override void OnFrame() => count += 3;
    }

    private sealed class CounterD : Component
    {
        private int count;

        protected internal override void OnFrame() => count += 4;
    }

    private abstract class PlainCounter
    {
        public abstract void Count();
    }

    private sealed class PlainA : PlainCounter
    {
        private int count;

        public override void Count() => count += 1;
    }

    private sealed class PlainB : PlainCounter
    {
        private int count;

        public override void Count() => count += 2;
    }

    private sealed class PlainC : PlainCounter
    {
        private int count;

        public override void Count() => count += 3;
    }

    private sealed class PlainD : PlainCounter
    {
        private int count;

        public override void Count() => count += 4;
    }
}
