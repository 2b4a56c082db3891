/*
 * Scatters boxes over level ground and answers, by brute force, what is free between them and how
 * long the shortest way is. The constructor draws the boxes; Level writes them as objects for a
 * level text, while IsFree measures against the same list. FreePlace and ShortestWay both rest on
 * IsFree, so a game built from Level can be compared with results that don't depend on its
 * navigation.
 */
using System.Globalization;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Boxes at random on level ground, and the plainest possible search for ways between them.</summary>
internal sealed class ObstacleField
{
    private const float Cell = 0.25f;
    private const float Room = 0.55f;

    private readonly List<(Vector2 Middle, Vector2 Half)> boxes = [];
    private readonly float reach;

    /// <summary>
    /// The boxes come from the given random source alone, so the same seed gives the same field.
    /// </summary>
    public ObstacleField(RandomSource random, int count, float reach)
    {
        this.reach = reach;
        for (int i = 0; i < count; i++)
        {
            var half = new Vector2(random.Range(0.1f, 0.5f), random.Range(0.1f, 3f));
            // Even boxes are long along z, odd ones along x, so there are walls in both
            // directions. They may overlap.
            boxes.Add(
                (new Vector2(random.Range(-reach, reach), random.Range(-reach, reach)), i % 2 == 0 ? half : new Vector2(half.Y, half.X)));
        }
    }

    /// <summary>
    /// The invariant culture keeps the decimal point; a decimal comma would break the JSON.
    /// </summary>
    public string Level => string.Join(",\n", boxes.Select((box, i) => string.Create(CultureInfo.InvariantCulture,
        $$"""{ "name": "Box {{i}}", "stand": [{{box.Middle.X}}, 0, {{box.Middle.Y}}], "solid": { "size": [{{box.Half.X * 2f}}, 2, {{box.Half.Y * 2f}}] } }""")));

    /// <summary>
    /// Draws until a place fits, so the field must have free room somewhere.
    /// </summary>
    public Vector3 FreePlace(RandomSource random)
    {
        Vector3 place;
        do
        {
            place = new Vector3(random.Range(-reach, reach), 0f, random.Range(-reach, reach));
        }
        while (!IsFree(place, place, Room));
        return place;
    }

    /// <summary>True when nothing stands within some distance of a straight line.</summary>
    public bool IsFree(Vector3 from, Vector3 to, float room)
    {
        // Samples lie at most 5 cm apart: 0.12 m gives 1 + 2 = 3 steps of 4 cm. For a single place
        // it is one step.
        int steps = 1 + (int)(Vector3.Distance(from, to) / 0.05f);
        for (int i = 0; i <= steps; i++)
        {
            Vector3 place = Vector3.Lerp(from, to, (float)i / steps);
            foreach ((Vector2 middle, Vector2 half) in boxes)
            {
                // The distance to the box's edge, zero inside it. With half sizes (0.5, 1) and an
                // offset of (0.8, 1.4), what is left is (0.3, 0.4), which is 0.5 m.
                if (Vector2.Max(Vector2.Abs(new Vector2(place.X, place.Z) - middle) - half, Vector2.Zero).Length() < room)
                {
                    return false;
                }
            }
        }

        return true;
    }

    /// <summary>Metres along a fine grid with diagonals; endless if there is no way.</summary>
    public float ShortestWay(Vector3 from, Vector3 to)
    {
        int size = (int)(38f / Cell);
        float[] lengths = new float[size * size];
        Array.Fill(lengths, float.PositiveInfinity);
        var open = new PriorityQueue<int, float>();
        int goal = At(to);
        lengths[At(from)] = 0f;
        open.Enqueue(At(from), 0f);
        while (open.TryDequeue(out int place, out float length))
        {
            // The shortest entry comes out first, so the goal's first appearance is final.
            if (place == goal)
            {
                return length;
            }

            for (int x = -1; x <= 1; x++)
            {
                for (int z = -1; z <= 1; z++)
                {
                    int next = place + x + (z * size);
                    float total = length + (MathF.Sqrt((x * x) + (z * z)) * Cell);
                    // The column check stops a step from wrapping round the edge: from column 151
                    // the next index is column 0 of the next row. The small margin keeps rounding
                    // from queueing a place again.
                    if (next >= 0 && next < lengths.Length && Math.Abs((next % size) - (place % size)) <= 1 && total < lengths[next] - 1e-4f
                        && IsFree(PlaceOf(next), PlaceOf(next), Room))
                    {
                        lengths[next] = total;
                        open.Enqueue(next, total);
                    }
                }
            }
        }

        return float.PositiveInfinity;

        // The grid covers -19 to 19 in x and z, and places must lie inside. With 152 cells a side,
        // x = 0 falls into column 76, whose middle PlaceOf gives as 0.125.
        int At(Vector3 place) => (int)((place.X + 19f) / Cell) + ((int)((place.Z + 19f) / Cell) * size);

        Vector3 PlaceOf(int index) => new((((index % size) + 0.5f) * Cell) - 19f, 0f, (((index / size) + 0.5f) * Cell) - 19f);
    }
}
