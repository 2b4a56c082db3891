using System.Numerics;

namespace Tarnwick.Bench;

/// <summary>
/// Work of a known length, of the kind that a game does: from object to object, turning and comparing. A clock would also count what else
/// the machine does just now; this is held up by it as much as what is measured.
/// </summary>
internal static class Yardstick
{
    /// <summary>Walked in a second by one core of the machine that the allowances were set on, with nothing else to do.</summary>
    private const double ThingsASecond = 51e6;

    /// <summary>Few enough to stay in the nearest cache, whatever ran before.</summary>
    private const int NearCount = 256;

    /// <summary>
    /// Two megabytes. A frame comes to each object of a scene once, and finds it where all the others, and whoever else is at work on this
    /// machine, have left it: that is what makes the same code take twice as long at times.
    /// </summary>
    private const int FarCount = 32768;

    /// <summary>So many things that were just there follow each that wasn't.</summary>
    private const int NearForEachFar = 5;

    private static Thing near = Spread(NearCount);
    private static Thing far = Spread(FarCount);

    public static void Run(double seconds)
    {
        Thing next = near, nextFar = far;
        for (int i = (int)(seconds * ThingsASecond / (NearForEachFar + 1)); i > 0; i--)
        {
            nextFar = nextFar.Live();
            for (int k = 0; k < NearForEachFar; k++)
            {
                next = next.Live();
            }
        }

        (near, far) = (next, nextFar);
    }

    /// <summary>A ring of things that leads to and fro through the memory.</summary>
    private static Thing Spread(int count)
    {
        var random = new Random(1);
        var things = new Thing[count];
        for (int i = 0; i < count; i++)
        {
            var axis = Vector3.Normalize(new Vector3(random.NextSingle(), random.NextSingle(), 0.1f));
            things[i] = new Thing
            {
                Place = axis,
                Turn = Quaternion.CreateFromAxisAngle(new Vector3(axis.Z, axis.X, axis.Y), random.NextSingle())
            };
        }

        random.Shuffle(things);
        for (int i = 0; i < count; i++)
        {
            things[i].Next = things[(i + 1) % count];
        }

        return things[0];
    }

    private sealed class Thing
    {
        public Vector3 Place;
        public Quaternion Turn;
        public Thing? Next;
        public int Visits;

        public Thing Live()
        {
            Place = Vector3.Transform(Place, Turn);
            if (Place.X > 0f)
            {
                Visits++;
            }

            return Next!;
        }
    }
}
