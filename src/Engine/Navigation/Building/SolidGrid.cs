using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>The level's solids as upright spans over a grid of squares: in each column from where to where there is something.</summary>
internal sealed class SolidGrid
{
    /// <summary>Above this number of columns they grow wider, so that a far-flung level doesn't fill the memory.</summary>
    private const float MostColumns = 4e6f;

    /// <summary>What ends this close together ends together.</summary>
    private const float SameHeight = 0.05f;

    private readonly int[] lowest;
    private Span[] spans;
    private int count;

    public SolidGrid(Vector2 min, Vector2 max, float cell)
    {
        Vector2 size = max - min;
        Cell = MathF.Max(cell, MathF.Sqrt(size.X * size.Y / MostColumns));
        Corner = min;
        Width = (int)(size.X / Cell) + 1;
        Depth = (int)(size.Y / Cell) + 1;
        lowest = new int[Width * Depth];
        Array.Fill(lowest, None);

        // Most columns have ground and nothing else.
        spans = new Span[lowest.Length];
    }

    public const int None = -1;

    public float Cell { get; }

    /// <summary>Where column 0 begins: x and z.</summary>
    public Vector2 Corner { get; }

    public int Width { get; }

    public int Depth { get; }

    public int Lowest(int column) => lowest[column];

    public ref readonly Span this[int index] => ref spans[index];

    /// <summary>Adds a solid part of a column and joins it with what it touches. The higher top decides what one stands on.</summary>
    public void Add(int column, float bottom, float top, sbyte area)
    {
        int before = None, next = lowest[column], place = None;
        while (next != None && spans[next].Top < bottom)
        {
            before = next;
            next = spans[next].Above;
        }

        while (next != None && spans[next].Bottom <= top)
        {
            ref Span other = ref spans[next];
            area = MathF.Abs(other.Top - top) <= SameHeight ? Math.Max(area, other.Area) : other.Top > top ? other.Area : area;
            bottom = MathF.Min(bottom, other.Bottom);
            top = MathF.Max(top, other.Top);
            place = next;
            next = other.Above;
        }

        // It takes the place of the last one that it joined. The others stay behind unused; there are few of them.
        if (place == None)
        {
            place = count++;
            if (place == spans.Length)
            {
                Array.Resize(ref spans, count * 2);
            }
        }

        spans[place] = new Span(bottom, top, area, next);
        if (before == None)
        {
            lowest[column] = place;
        }
        else
        {
            spans[before] = spans[before] with { Above = place };
        }
    }

    /// <param name="Above">The number of the next one up.</param>
    public readonly record struct Span(float Bottom, float Top, sbyte Area, int Above);
}
