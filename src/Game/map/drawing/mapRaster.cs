namespace Tarnwick.Game;

/// <summary>A part of a level as squares on paper: some belong to it, the others don't.</summary>
internal sealed class mapRaster(int width, int depth, float cell, Vector2 corner)
{
    private readonly bool[] squares = new bool[width * depth];

    public int width { get; } = width;

    public int depth { get; } = depth;

    public float cell { get; } = cell;

    public Vector2 corner { get; } = corner;

    public bool this[int x, int z]
    {
        get => x >= 0 && z >= 0 && x < width && z < depth && squares[(z * width) + x];
        set => squares[(z * width) + x] = value;
    }

    public float area => squares.Count(static square => square) * cell * cell;

    public Vector2 middleOf(int x, int z) => corner + (new Vector2(x + 0.5f, z + 0.5f) * cell);

    public bool holds(Vector2 place)
    {
        Vector2 square = (place - corner) / cell;
        return this[(int)MathF.Floor(square.X), (int)MathF.Floor(square.Y)];
    }

    public mapRaster blank() => new(width, depth, cell, corner);

    public mapRaster where(Func<int, int, bool> belongs)
    {
        mapRaster made = blank();
        for (int z = 0; z < depth; z++)
        {
            for (int x = 0; x < width; x++)
            {
                made[x, z] = belongs(x, z);
            }
        }

        return made;
    }

    /// <summary>Grows by a distance on all sides, or shrinks by a negative one.</summary>
    public mapRaster grown(float distance)
    {
        mapRaster made = this;
        for (int ring = 0; ring < (int)MathF.Round(MathF.Abs(distance) / cell); ring++)
        {
            mapRaster before = made;

            // Every other ring takes the corners along, which comes near to a round reach.
            bool withCorners = ring % 2 == 1;
            made = distance > 0f
                ? before.where((x, z) => before[x, z] || before.hasBeside(x, z, true, withCorners))
                : before.where((x, z) => before[x, z] && !before.hasBeside(x, z, false, withCorners));
        }

        return made;
    }

    /// <summary>The pieces that hang together, the largest first.</summary>
    public List<mapRaster> pieces()
    {
        List<mapRaster> found = [];
        bool[] seen = new bool[squares.Length];
        Stack<int> open = [];
        for (int start = 0; start < squares.Length; start++)
        {
            if (!squares[start] || seen[start])
            {
                continue;
            }

            mapRaster piece = blank();
            seen[start] = true;
            open.Push(start);
            while (open.TryPop(out int place))
            {
                int x = place % width, z = place / width;
                piece[x, z] = true;
                foreach ((int besideX, int besideZ) in new[] { (x + 1, z), (x - 1, z), (x, z + 1), (x, z - 1) })
                {
                    int beside = (besideZ * width) + besideX;
                    if (this[besideX, besideZ] && !seen[beside])
                    {
                        seen[beside] = true;
                        open.Push(beside);
                    }
                }
            }

            found.Add(piece);
        }

        found.Sort(static (a, b) => b.area.CompareTo(a.area));
        return found;
    }

    /// <summary>The same without holes.</summary>
    public mapRaster filled()
    {
        // From outside, everything that can be reached is outside.
        var around = new mapRaster(width + 2, depth + 2, cell, corner);
        mapRaster outside = around.where((x, z) => !this[x - 1, z - 1]).pieces().First(static piece => piece[0, 0]);
        return where((x, z) => !outside[x + 1, z + 1]);
    }

    private bool hasBeside(int x, int z, bool state, bool withCorners) =>
        this[x + 1, z] == state || this[x - 1, z] == state || this[x, z + 1] == state || this[x, z - 1] == state
        || (withCorners && (this[x + 1, z + 1] == state || this[x - 1, z - 1] == state || this[x - 1, z + 1] == state || this[x + 1, z - 1] == state));
}
