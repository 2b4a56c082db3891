using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Pictures;

/// <summary>
/// Three metres of ground as seen from a person's height: short blades that lie in all directions, and pebbles between them.
/// </summary>
internal static class Turf
{
    private const int BladeCells = 54;
    private const int PebbleCells = 16;

    public static Colour Ground(float x, float y)
    {
        float light = 0.83f + (0.08f * Noise.Hills(x, y, 4, 3, 11)) + (0.09f * (Noise.Hills(x, y, 40, 2, 12) - 0.5f));

        // Cliffs have the same picture: without lumps, and with stronger blades, they look like fur.
        light += 0.2f * (Noise.Hills(x, y, 14, 2, 13) - 0.5f);
        foreach (int layer in (ReadOnlySpan<int>)[1, 2, 3])
        {
            light += Blades(x, y, layer);
        }

        (float cover, float shine) = Pebbles(x, y);
        light = light + ((0.86f + shine - light) * cover);
        return new Colour(light, light, light);
    }

    /// <summary>Each cell has a blade, bright at its tip, and darker ground beside it.</summary>
    private static float Blades(float x, float y, int layer)
    {
        float light = 0f;
        foreach ((Vector2 place, int column, int row) in Near(x, y, BladeCells))
        {
            float turn = Noise.At(column, row, layer * 10) * MathF.Tau, length = 0.5f + (0.6f * Noise.At(column, row, (layer * 10) + 1));
            Vector2 way = new(MathF.Cos(turn), MathF.Sin(turn)), from = Place(column, row, (layer * 10) + 2) - place;
            float along = Math.Clamp(-Vector2.Dot(from, way) / length, 0f, 1f);
            float away = (from + (way * along * length)).Length(), width = 0.13f * (1.15f - along);
            float strength = (Noise.At(column, row, (layer * 10) + 3) - 0.35f) * 0.13f;
            light += Math.Clamp(1.5f - (away / width), 0f, 1f) * strength * (0.4f + (0.6f * along));
        }

        return light;
    }

    private static (float Cover, float Shine) Pebbles(float x, float y)
    {
        float cover = 0f, shine = 0f;
        foreach ((Vector2 place, int column, int row) in Near(x, y, PebbleCells))
        {
            if (Noise.At(column, row, 60) < 0.72f)
            {
                continue;
            }

            float radius = 0.05f + (0.09f * Noise.At(column, row, 61));
            Vector2 from = (place - Place(column, row, 62)) * new Vector2(1f, 0.8f + (0.5f * Noise.At(column, row, 63)));
            float inside = Math.Clamp((radius - from.Length()) / 0.03f, 0f, 1f);
            if (inside > cover)
            {
                (cover, shine) = (inside, Math.Clamp(from.Y / radius, -1f, 1f) * 0.13f);
            }
        }

        return (cover * 0.8f, shine);
    }

    /// <summary>The cells around a point, with the point as each of them sees it. They go on at the picture's other edge.</summary>
    private static IEnumerable<(Vector2 Place, int Column, int Row)> Near(float x, float y, int cells)
    {
        int left = (int)MathF.Floor(x * cells), bottom = (int)MathF.Floor(y * cells);
        for (int column = left - 1; column <= left + 1; column++)
        {
            for (int row = bottom - 1; row <= bottom + 1; row++)
            {
                yield return (new Vector2((x * cells) - column, (y * cells) - row), (column + cells) % cells, (row + cells) % cells);
            }
        }
    }

    private static Vector2 Place(int column, int row, int seed) => new(Noise.At(column, row, seed), Noise.At(column, row, seed + 100));
}
