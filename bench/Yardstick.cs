using System.Numerics;

namespace Tarnwick.Bench;

/// <summary>
/// Work of a known length, of the kind that a game does: from object to object, turning and comparing. A clock would also count what else
/// the machine does just now; this is held up by it as much as what is measured.
/// </summary>
internal static class Yardstick
{
    /// <summary>Walked in a second by one core of the machine that the allowances were set on, with nothing else to do.</summary>
    private const double ThingsASecond = 59e6;

    /// <summary>Few enough to stay in the nearest cache, whatever ran before.</summary>
    private const int Count = 256;

    private static Thing next = Spread();

    public static void Run(double seconds)
    {
        Thing thing = next;
        int right = 0;
        for (int i = (int)(seconds * ThingsASecond); i > 0; i--)
        {
            thing.Place = Vector3.Transform(thing.Place, thing.Turn);
            if (thing.Place.X > 0f)
            {
                right++;
            }

            thing = thing.Next!;
        }

        thing.Visits += right;
        next = thing;
    }

    private static Thing Spread()
    {
        var random = new Random(1);
        var things = new Thing[Count];
        for (int i = 0; i < Count; i++)
        {
            var axis = Vector3.Normalize(new Vector3(random.NextSingle(), random.NextSingle(), 0.1f));
            things[i] = new Thing
            {
                Place = axis,
                Turn = Quaternion.CreateFromAxisAngle(new Vector3(axis.Z, axis.X, axis.Y), random.NextSingle())
            };
        }

        random.Shuffle(things);
        for (int i = 0; i < Count; i++)
        {
            things[i].Next = things[(i + 1) % Count];
        }

        return things[0];
    }

    private sealed class Thing
    {
        public Vector3 Place;
        public Quaternion Turn;
        public Thing? Next;
        public int Visits;
    }
}
