using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// A tile of ground with fewer triangles, for views from afar: squares that are nearly even become one fan each. Corners that a smaller
/// neighbour has on their edge belong to the fan, and the tile's own edge keeps all of its corners, so there is never a gap.
/// </summary>
internal sealed class CoarseGround
{
    private const int LargestSquare = 8;

    private readonly Mesh fine;
    private readonly int across;
    private readonly int along;
    private readonly float error;
    private readonly bool hasWays;
    private readonly bool[] isUsed;
    private readonly List<(int Column, int Row, int Size)> squares = [];

    /// <param name="across">Cells in a row of the tile.</param>
    /// <param name="error">How many metres the ground may lie higher or lower than it does.</param>
    private CoarseGround(Mesh fine, int across, int along, float error, bool hasWays)
    {
        this.hasWays = hasWays;
        this.fine = fine;
        this.across = across;
        this.along = along;
        this.error = error;
        isUsed = new bool[fine.Vertices.Length];
        for (int i = 0; i < isUsed.Length; i++)
        {
            int column = i % (across + 1), row = i / (across + 1);
            isUsed[i] = column == 0 || row == 0 || column == across || row == along;
        }
    }

    /// <inheritdoc cref="CoarseGround(Mesh, int, int, float, bool)"/>
    public static Mesh Of(Mesh fine, int across, int along, float error, bool hasWays)
    {
        var coarse = new CoarseGround(fine, across, along, error, hasWays);
        for (int row = 0; row < along; row += LargestSquare)
        {
            for (int column = 0; column < across; column += LargestSquare)
            {
                coarse.Cover(column, row, LargestSquare);
            }
        }

        return coarse.Build();
    }

    private int At(int column, int row) => (row * (across + 1)) + column;

    /// <summary>Takes a square as it is if it is even enough, or its quarters.</summary>
    private void Cover(int column, int row, int size)
    {
        if (column >= across || row >= along)
        {
            return;
        }

        if (size == 1 || (column + size <= across && row + size <= along && IsEven(column, row, size)))
        {
            squares.Add((column, row, size));
            isUsed[At(column, row)] = isUsed[At(column + size, row)] = true;
            isUsed[At(column, row + size)] = isUsed[At(column + size, row + size)] = true;
            return;
        }

        int half = size / 2;
        Cover(column, row, half);
        Cover(column + half, row, half);
        Cover(column, row + half, half);
        Cover(column + half, row + half, half);
    }

    /// <summary>Whether four triangles around the middle look like what they stand for.</summary>
    private bool IsEven(int column, int row, int size)
    {
        int half = size / 2, middle = At(column + half, row + half);
        for (int z = 0; z <= size; z++)
        {
            for (int x = 0; x <= size; x++)
            {
                // The triangle's two outer corners are those of the side that is nearest.
                int right = x - half, up = z - half;
                bool isBeside = Math.Abs(right) > Math.Abs(up);
                int side = isBeside ? right : up, other = isBeside ? up : right;
                if (side == 0)
                {
                    continue;
                }

                int end = Math.Sign(side) * half;
                int low = isBeside ? At(column + half + end, row) : At(column, row + half + end);
                int high = isBeside ? At(column + half + end, row + size) : At(column + size, row + half + end);
                float outer = (float)Math.Abs(side) / half, toHigh = ((float)other / Math.Abs(side) * 0.5f) + 0.5f;
                if (!IsNear(At(column + x, row + z), middle, low, high, outer, toHigh))
                {
                    return false;
                }
            }
        }

        return true;
    }

    private bool IsNear(int corner, int middle, int low, int high, float outer, float toHigh)
    {
        float height = Maths.Lerp(fine.Vertices[middle].Y, Maths.Lerp(fine.Vertices[low].Y, fine.Vertices[high].Y, toHigh), outer);

        // On a steep slope a small step aside looks like a large one up.
        return MathF.Abs(height - fine.Vertices[corner].Y) * fine.Normals[corner].Y <= error
            && (!hasWays || KeepsWay(Place(corner), Vector2.Lerp(Place(middle), Vector2.Lerp(Place(low), Place(high), toHigh), outer)));

        Vector2 Place(int at) => fine.TextureCoordinates[at];
    }

    /// <summary>Whether the edges and ruts of a <see cref="Roadway"/> stay where they are, as far as one sees that from afar.</summary>
    private static bool KeepsWay(Vector2 place, Vector2 seen)
    {
        Vector2 off = Vector2.Abs(place - seen);
        return (off.Y < 0.9f || MathF.Min(place.Y, seen.Y) > 0.9f || MathF.Max(place.Y, seen.Y) < -0.9f)
            && (off.X < 0.6f || place.Y > 0f || MathF.Min(MathF.Abs(place.X), MathF.Abs(seen.X)) > 1.2f);
    }

    private Mesh Build()
    {
        List<int> triangles = [];
        foreach ((int column, int row, int size) in squares)
        {
            if (size == 1)
            {
                triangles.AddRange(fine.Triangles.AsSpan(((row * across) + column) * 6, 6));
            }
            else
            {
                AddFan(column, row, size, triangles);
            }
        }

        int[] places = new int[isUsed.Length];
        List<int> kept = [];
        foreach (int corner in triangles)
        {
            if (places[corner] == 0)
            {
                kept.Add(corner);
                places[corner] = kept.Count;
            }
        }

        return new Mesh
        {
            Name = fine.Name,
            Vertices = [.. kept.Select(i => fine.Vertices[i])],
            Normals = [.. kept.Select(i => fine.Normals[i])],
            TextureCoordinates = [.. kept.Select(i => fine.TextureCoordinates[i])],
            Colours = [.. kept.Select(i => fine.Colours[i])],
            Triangles = [.. triangles.Select(i => places[i] - 1)],
        };
    }

    private void AddFan(int column, int row, int size, List<int> triangles)
    {
        int first = triangles.Count, middle = At(column + (size / 2), row + (size / 2)), last = At(column, row);
        (int X, int Z) at = (column, row);
        foreach ((int x, int z) in (ReadOnlySpan<(int, int)>)[(0, 1), (1, 0), (0, -1), (-1, 0)])
        {
            for (int i = 0; i < size; i++)
            {
                at = (at.X + x, at.Z + z);
                int next = At(at.X, at.Z);
                if (isUsed[next])
                {
                    triangles.AddRange(middle, last, next);
                    last = next;
                }
            }
        }
    }
}
