using System.Numerics;
using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>Which lamps reach each square of the ground around the eye, whatever the height: a texture of up to eight numbers a cell.</summary>
internal sealed class LampCells : IDisposable
{
    private const int Side = 64;
    private const float CellSize = 2.5f;
    private const int MostInCell = 8;

    private readonly byte[] numbers = new byte[Side * Side * MostInCell];

    public unsafe LampCells()
    {
        fixed (byte* first = numbers)
        {
            Texture = Rlgl.LoadTexture(first, Side * 2, Side, PixelFormat.UncompressedR8G8B8A8, 1);
        }
    }

    public static string Defines => $"#define LAMP_CELL {CellSize:0.0#}\n#define LAMP_CELLS {Side}\n";

    public uint Texture { get; }

    /// <summary>The least x and z of all cells.</summary>
    public Vector2 Corner { get; private set; }

    /// <summary>Empties them, and moves them by whole cells.</summary>
    public void Begin(Vector3 eye)
    {
        Corner = new Vector2(MathF.Round(eye.X / CellSize) - (Side / 2), MathF.Round(eye.Z / CellSize) - (Side / 2)) * CellSize;
        numbers.AsSpan().Clear();
    }

    /// <summary>Full cells stay as they are.</summary>
    /// <param name="number">1..255</param>
    public void Add(int number, Vector3 position, float range)
    {
        Vector2 own = (new Vector2(position.X, position.Z) - Corner) / CellSize;
        float reach = range / CellSize;
        for (int z = Math.Max((int)(own.Y - reach), 0); z <= Math.Min(own.Y + reach, Side - 1); z++)
        {
            for (int x = Math.Max((int)(own.X - reach), 0); x <= Math.Min(own.X + reach, Side - 1); x++)
            {
                Vector2 nearest = Vector2.Clamp(own, new Vector2(x, z), new Vector2(x + 1, z + 1));
                Span<byte> cell = numbers.AsSpan(((z * Side) + x) * MostInCell, MostInCell);
                int free = cell.IndexOf((byte)0);
                if (free >= 0 && Vector2.DistanceSquared(nearest, own) < reach * reach)
                {
                    cell[free] = (byte)number;
                }
            }
        }
    }

    public unsafe void Send()
    {
        fixed (byte* first = numbers)
        {
            Rlgl.UpdateTexture(Texture, 0, 0, Side * 2, Side, PixelFormat.UncompressedR8G8B8A8, first);
        }
    }

    public void Dispose() => Rlgl.UnloadTexture(Texture);
}
