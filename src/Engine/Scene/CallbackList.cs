namespace Tarnwick.Engine;

/// <summary>
/// Components that share one callback, in order of their type's number and then of their arrival.
/// Grows safely while it is walked; the destroyed are swept out between frames.
/// </summary>
internal sealed class CallbackList
{
    private readonly List<Bucket> buckets = [];

    public int BucketCount => buckets.Count;

    public void Add(Component component, int order)
    {
        int index = 0;
        while (index < buckets.Count && buckets[index].Order < order)
        {
            index++;
        }

        if (index == buckets.Count || buckets[index].Order != order)
        {
            buckets.Insert(index, new Bucket(order));
        }

        buckets[index].Add(component);
    }

    public int OrderOf(int bucket) => buckets[bucket].Order;

    /// <summary>The members of one order number as they stand now; later arrivals wait for the next walk.</summary>
    public ReadOnlySpan<Component> Members(int bucket) => buckets[bucket].Members;

    public void Sweep()
    {
        foreach (Bucket bucket in buckets)
        {
            bucket.Sweep();
        }
    }

    private sealed class Bucket(int order)
    {
        private Component[] items = new Component[8];
        private int count;

        public int Order { get; } = order;

        public ReadOnlySpan<Component> Members => new(items, 0, count);

        public void Add(Component component)
        {
            if (count == items.Length)
            {
                Array.Resize(ref items, count * 2);
            }

            items[count++] = component;
        }

        public void Sweep()
        {
            int kept = 0;
            for (int i = 0; i < count; i++)
            {
                if (!items[i].IsDestroyed)
                {
                    items[kept++] = items[i];
                }
            }

            Array.Clear(items, kept, count - kept);
            count = kept;
        }
    }
}
