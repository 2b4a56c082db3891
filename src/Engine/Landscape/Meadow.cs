using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Short grass on the landscape above this object. It grows where somebody looks, on open ground that nothing is built on.
/// </summary>
public sealed class Meadow : Renderer
{
    /// <summary>Side of the squares that it grows in, in metres.</summary>
    internal const float TileSize = 4f;

    /// <summary>What stands higher above the ground than this leaves room for grass.</summary>
    private const float Headroom = 2.5f;

    /// <summary>In each square; those that would not lie beside a way are left out.</summary>
    private const int StonesTried = 20;

    private readonly Dictionary<(int Column, int Row), GrassTuft[]> tiles = [];

    public override Bounds Bounds => Land is { } land
        ? new Bounds(new Vector3(land.Size.X, 0f, land.Size.Y) * -0.5f, new Vector3(land.Size.X, 0f, land.Size.Y) * 0.5f)
            .At(land.Transform.Position, Quaternion.Identity, Vector3.One)
        : default;

    private Landscape? Land => Transform.Parent?.Object.Get<Landscape>();

    /// <summary>Whether anything grew yet.</summary>
    internal bool IsEmpty => tiles.Count == 0;

    /// <summary>The grass in a square of the world, counted from its origin. Null if it would still have to grow and may not.</summary>
    internal GrassTuft[]? TileAt(int column, int row, bool mayGrow)
    {
        if (!tiles.TryGetValue((column, row), out GrassTuft[]? tile) && mayGrow && Land is { } land)
        {
            tiles[(column, row)] = tile = Grow(land, column, row);
        }

        return tile;
    }

    private GrassTuft[] Grow(Landscape land, int column, int row)
    {
        var random = new RandomSource(HashCode.Combine(column * 7919, row));
        List<GrassTuft> tufts = [];
        for (int i = (int)(land.GrassDensity * TileSize * TileSize); i > 0; i--)
        {
            var position = new Vector3((column + random.Range(0f, 1f)) * TileSize, 0f, (row + random.Range(0f, 1f)) * TileSize);
            float turn = random.Range(0f, MathF.Tau), size = random.Range(0.6f, 1.2f);
            if (land.FindGrass(position, Headroom, out Vector3 ground, out Colour colour))
            {
                // Nobody mows where the road ends.
                tufts.Add(new GrassTuft(ground, turn, land.IsBesideWay(position) ? size * 1.7f : size, colour));
            }
        }

        for (int i = 0; i < StonesTried; i++)
        {
            var position = new Vector3((column + random.Range(0f, 1f)) * TileSize, 0f, (row + random.Range(0f, 1f)) * TileSize);
            float turn = random.Range(0f, MathF.Tau), size = random.Range(0.35f, 1.15f);
            if (land.IsBesideWay(position) && land.FindGrass(position, Headroom, out Vector3 ground, out _))
            {
                tufts.Add(new GrassTuft(ground, turn, size * size, land.Rock) { IsStone = true });
            }
        }

        return [.. tufts];
    }
}

/// <summary>A few blades that grow together, or a stone among them.</summary>
/// <param name="Turn">In radians.</param>
/// <param name="Colour">That of the ground.</param>
internal readonly record struct GrassTuft(Vector3 Position, float Turn, float Size, Colour Colour)
{
    public bool IsStone { get; init; }
}
