using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Nobody sees a difference between a bank that people just get up and one that just holds them. So what is a little too steep is made
/// gentler, until it can be walked up; cliffs stay, and so do paths and level places.
/// </summary>
/// <param name="corners">In rows of <paramref name="width"/>.</param>
/// <param name="isFixed">Corners that keep their height.</param>
internal sealed class FairBanks(Vector3[] corners, int width, bool[] isFixed)
{
    /// <summary>Rise over a metre: 42°.</summary>
    private const float Gentle = 0.9f;

    /// <summary>From 57° on everybody sees a wall.</summary>
    private const float Cliff = 1.54f;

    /// <summary>Two banks that lean on each other take a few rounds, one for each metre or so between them.</summary>
    private const int Rounds = 80;

    private readonly bool[] isCliff = new bool[corners.Length];
    private HashSet<int> steep = [];

    public void Ease()
    {
        for (int cell = 0; cell < corners.Length - width; cell++)
        {
            if (cell % width != width - 1)
            {
                steep.Add(cell);
            }
        }

        foreach (int cell in steep)
        {
            for (int turn = 0; turn < 4; turn++)
            {
                (int corner, int beside, int behind) = Triangle(cell, turn);
                if (SlopeOf(corner, beside, behind).Length() > Cliff)
                {
                    isCliff[corner] = isCliff[beside] = isCliff[behind] = true;
                }
            }
        }

        for (int round = 0; round < Rounds && steep.Count > 0; round++)
        {
            HashSet<int> cells = steep;
            steep = [];
            foreach (int cell in cells)
            {
                for (int turn = 0; turn < 4; turn++)
                {
                    Ease(Triangle(cell, turn));
                }
            }
        }
    }

    /// <summary>Lowers what is high and raises what is low, until the triangle is gentle.</summary>
    private void Ease((int Corner, int Beside, int Behind) triangle)
    {
        (int corner, int beside, int behind) = triangle;
        Vector2 slope = SlopeOf(corner, beside, behind);
        float steepness = slope.Length(), excess = steepness - Gentle;
        if (excess < 0.01f || steepness > Cliff)
        {
            return;
        }

        float toBeside = slope.X / steepness / (corners[beside].X - corners[corner].X),
            toBehind = slope.Y / steepness / (corners[behind].Z - corners[corner].Z), toCorner = -toBeside - toBehind;

        // All three share it, also where one is fixed: a corner at the side would else have to go up to the sky.
        float share = -excess / ((toCorner * toCorner) + (toBeside * toBeside) + (toBehind * toBehind));
        Move(corner, share * toCorner);
        Move(beside, share * toBeside);
        Move(behind, share * toBehind);
    }

    private void Move(int corner, float rise)
    {
        if (isFixed[corner] || MathF.Abs(rise) < 0.002f)
        {
            return;
        }

        int cliffs = isCliff[corner] ? CountCliffs(corner) : 0;
        corners[corner].Y += rise;
        if (cliffs > 0 && CountCliffs(corner) != cliffs)
        {
            corners[corner].Y -= rise;
            return;
        }

        foreach (int cell in CellsAround(corner))
        {
            steep.Add(cell);
        }
    }

    private int CountCliffs(int corner)
    {
        int count = 0;
        foreach (int cell in CellsAround(corner))
        {
            for (int turn = 0; turn < 4; turn++)
            {
                (int first, int beside, int behind) = Triangle(cell, turn);
                count += SlopeOf(first, beside, behind).Length() > Cliff ? 1 : 0;
            }
        }

        return count;
    }

    private IEnumerable<int> CellsAround(int corner)
    {
        int column = corner % width;
        for (int i = 0; i < 4; i++)
        {
            int left = i % 2, cell = corner - left - (i / 2 * width);
            if (cell >= 0 && cell < corners.Length - width && column - left >= 0 && column - left < width - 1)
            {
                yield return cell;
            }
        }
    }

    /// <summary>Half of a cell: one of its corners, and those beside it along x and along z.</summary>
    private (int Corner, int Beside, int Behind) Triangle(int cell, int turn)
    {
        int right = turn % 2, up = turn / 2;
        return (cell + right + (up * width), cell + 1 - right + (up * width), cell + right + ((1 - up) * width));
    }

    private Vector2 SlopeOf(int corner, int beside, int behind) => new(
        (corners[beside].Y - corners[corner].Y) / (corners[beside].X - corners[corner].X),
        (corners[behind].Y - corners[corner].Y) / (corners[behind].Z - corners[corner].Z));
}
