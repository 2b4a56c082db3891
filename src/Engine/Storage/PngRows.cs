namespace Tarnwick.Engine;

/// <summary>
/// The rows of a PNG picture: each begins with the number of a filter, which stores a byte as its difference from
/// neighbours that came before it, since that packs better.
/// </summary>
internal static class PngRows
{
    private const byte Up = 2;

    /// <summary>Filters each row against the one above: quick, and near the best for pictures of a scene.</summary>
    public static void Write(Stream output, ReadOnlySpan<byte> pixels, int rowSize)
    {
        byte[] row = new byte[1 + rowSize];
        row[0] = Up;
        for (int start = 0; start < pixels.Length; start += rowSize)
        {
            for (int i = 0; i < rowSize; i++)
            {
                int above = start == 0 ? 0 : pixels[start - rowSize + i];
                row[1 + i] = (byte)(pixels[start + i] - above);
            }

            output.Write(row);
        }
    }

    public static void Read(Stream input, Span<byte> pixels, int rowSize, int pixelSize)
    {
        Span<byte> above = new byte[rowSize];
        for (int start = 0; start < pixels.Length; start += rowSize)
        {
            int filter = input.ReadByte();
            Span<byte> row = pixels.Slice(start, rowSize);
            input.ReadExactly(row);
            Restore(filter, row, above, pixelSize);
            above = row;
        }
    }

    private static void Restore(int filter, Span<byte> row, ReadOnlySpan<byte> above, int pixelSize)
    {
        for (int i = 0; i < row.Length; i++)
        {
            int left = i < pixelSize ? 0 : row[i - pixelSize];
            int corner = i < pixelSize ? 0 : above[i - pixelSize];
            row[i] += filter switch
            {
                0 => 0,
                1 => (byte)left,
                Up => above[i],
                3 => (byte)((left + above[i]) / 2),
                4 => (byte)Nearest(left, above[i], corner),
                _ => throw new InvalidDataException($"there is no filter {filter}"),
            };
        }
    }

    /// <summary>The neighbour that is nearest to left + above - corner; the earlier one where two are.</summary>
    private static int Nearest(int left, int above, int corner)
    {
        int toLeft = Math.Abs(above - corner);
        int toAbove = Math.Abs(left - corner);
        int toCorner = Math.Abs(left + above - corner - corner);
        return toLeft <= toAbove && toLeft <= toCorner ? left : toAbove <= toCorner ? above : corner;
    }
}
