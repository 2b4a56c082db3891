using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>How low a landscape lies at most, square by square: enough to tell what is surely hidden behind its hills.</summary>
internal sealed class GroundRelief
{
    /// <summary>Least side of a square, in metres.</summary>
    private const float SquareSize = 4f;

    private readonly float[] lowest;
    private readonly int across;
    private readonly int along;
    private readonly Vector2 corner;
    private readonly Vector2 side;

    /// <param name="ground">The ground's corners in rows, from the lowest x and z on.</param>
    /// <param name="columns">Cells in a row.</param>
    /// <param name="error">How many metres lower it may be drawn than it is.</param>
    public GroundRelief(Mesh ground, int columns, int rows, float error)
    {
        Vector3 size = ground.Bounds.Size;
        Vector2 cell = new(size.X / columns, size.Z / rows);
        int cells = Math.Max(1, (int)MathF.Ceiling(SquareSize / MathF.Min(cell.X, cell.Y)));
        corner = new Vector2(ground.Bounds.Min.X, ground.Bounds.Min.Z);
        side = cell * cells;
        across = (columns + cells - 1) / cells;
        along = (rows + cells - 1) / cells;
        lowest = new float[across * along];
        Array.Fill(lowest, float.PositiveInfinity);
        for (int row = 0; row <= rows; row++)
        {
            for (int column = 0; column <= columns; column++)
            {
                // Squares share the corners between them.
                float height = ground.Vertices[(row * (columns + 1)) + column].Y - error;
                for (int z = Math.Max(row - 1, 0) / cells; z <= Math.Min(row / cells, along - 1); z++)
                {
                    for (int x = Math.Max(column - 1, 0) / cells; x <= Math.Min(column / cells, across - 1); x++)
                    {
                        ref float low = ref lowest[(z * across) + x];
                        low = MathF.Min(low, height);
                    }
                }
            }
        }
    }

    /// <summary>The ground around a place, in the landscape's own metres, lies nowhere lower; beyond the edge there is none.</summary>
    public float LowestAt(Vector2 place)
    {
        Vector2 square = (place - corner) / side;
        return square.X >= 0f && square.Y >= 0f && square.X < across && square.Y < along
            ? lowest[((int)square.Y * across) + (int)square.X]
            : float.NegativeInfinity;
    }
}
