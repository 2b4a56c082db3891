namespace Tarnwick.Engine;

/// <summary>How high and how low one can walk in each block of squares: whoever looks for ground knows early where there is none.</summary>
internal sealed class FloorHeights
{
    /// <summary>Squares along the side of a block.</summary>
    private const int Side = 16;

    private readonly int width;
    private readonly int depth;
    private readonly (float Lowest, float Highest)[] blocks;

    public FloorHeights(FloorGrid floors, int[] patchOf)
    {
        (width, depth) = ((floors.Width + Side - 1) / Side, (floors.Depth + Side - 1) / Side);
        blocks = new (float, float)[width * depth];
        Array.Fill(blocks, (float.PositiveInfinity, float.NegativeInfinity));
        for (int i = 0; i < floors.Count; i++)
        {
            if (patchOf[i] != FloorGrid.None)
            {
                ref (float Lowest, float Highest) block = ref blocks[(floors.RowOf(i) / Side * width) + (floors.ColumnOf(i) / Side)];
                block = (MathF.Min(block.Lowest, floors.HeightOf(i)), MathF.Max(block.Highest, floors.HeightOf(i)));
            }
        }
    }

    /// <summary>No ground within so many squares of a place is nearer to a height than this. Endless where there is none.</summary>
    public float GapTo(float height, int column, int row, int reach)
    {
        float least = float.PositiveInfinity;
        int lastX = Math.Min((column + reach) / Side, width - 1), lastZ = Math.Min((row + reach) / Side, depth - 1);
        for (int z = Math.Max(0, row - reach) / Side; z <= lastZ; z++)
        {
            for (int x = Math.Max(0, column - reach) / Side; x <= lastX; x++)
            {
                (float lowest, float highest) = blocks[(z * width) + x];
                least = MathF.Min(least, MathF.Max(0f, MathF.Max(lowest - height, height - highest)));
            }
        }

        return least;
    }
}
