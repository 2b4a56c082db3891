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

    /// <summary>Only as much paper as it needs, with some more on each side.</summary>
    public mapRaster cropped(int margin)
    {
        (int left, int right, int low, int high) = (width, -1, depth, -1);
        for (int place = 0; place < squares.Length; place++)
        {
            if (squares[place])
            {
                (left, right) = (Math.Min(left, place % width), Math.Max(right, place % width));
                (low, high) = (Math.Min(low, place / width), Math.Max(high, place / width));
            }
        }

        (left, low) = (left - margin, low - margin);
        mapRaster made = new(right - left + margin + 1, high - low + margin + 1, cell, corner + (new Vector2(left, low) * cell));
        return made.where((x, z) => this[x + left, z + low]);
    }

    public bool overlaps(mapRaster other)
    {
        for (int place = 0; place < squares.Length; place++)
        {
            if (squares[place] && other.holds(middleOf(place % width, place / width)))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>The same squares on the paper of another.</summary>
    public mapRaster on(mapRaster other) => other.where((x, z) => holds(other.middleOf(x, z)));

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
    /// <param name="leastArea">What is smaller is left out, in square metres.</param>
    public List<mapRaster> pieces(float leastArea = 0f)
    {
        List<List<int>> found = [];
        bool[] seen = new bool[squares.Length];
        for (int start = 0; start < squares.Length; start++)
        {
            if (squares[start] && !seen[start] && flood(start, seen) is var piece && piece.Count * cell * cell >= leastArea)
            {
                found.Add(piece);
            }
        }

        return [.. found.OrderByDescending(static piece => piece.Count).Select(only)];
    }

    /// <summary>The same without holes.</summary>
    public mapRaster filled()
    {
        // From outside, everything that can be reached is outside.
        var around = new mapRaster(width + 2, depth + 2, cell, corner);
        around = around.where((x, z) => !this[x - 1, z - 1]);
        mapRaster outside = around.only(around.flood(0, new bool[around.squares.Length]));
        return where((x, z) => !outside[x + 1, z + 1]);
    }

    /// <summary>A piece that surrounds something, cut apart until no part of it does.</summary>
    public IEnumerable<mapRaster> withoutHoles()
    {
        mapRaster whole = filled();
        int hole = Enumerable.Range(0, squares.Length).FirstOrDefault(place => whole.squares[place] && !squares[place], -1) % width;
        return hole < 0 ? [this]
            : new[] { where((x, z) => x <= hole && this[x, z]), where((x, z) => x > hole && this[x, z]) }
                .SelectMany(static side => side.pieces()).SelectMany(static part => part.withoutHoles());
    }

    private mapRaster only(List<int> places)
    {
        mapRaster made = blank();
        foreach (int place in places)
        {
            made.squares[place] = true;
        }

        return made;
    }

    /// <summary>All squares that can be reached from one.</summary>
    private List<int> flood(int start, bool[] seen)
    {
        List<int> reached = [start];
        seen[start] = true;
        for (int i = 0; i < reached.Count; i++)
        {
            int x = reached[i] % width, z = reached[i] / width;
            reach(x + 1, z);
            reach(x - 1, z);
            reach(x, z + 1);
            reach(x, z - 1);
        }

        return reached;

        void reach(int x, int z)
        {
            if (this[x, z] && !seen[(z * width) + x])
            {
                seen[(z * width) + x] = true;
                reached.Add((z * width) + x);
            }
        }
    }

    private bool hasBeside(int x, int z, bool state, bool withCorners) =>
        this[x + 1, z] == state || this[x - 1, z] == state || this[x, z + 1] == state || this[x, z - 1] == state
        || (withCorners && (this[x + 1, z + 1] == state || this[x - 1, z - 1] == state
            || this[x - 1, z + 1] == state || this[x + 1, z - 1] == state));
}
