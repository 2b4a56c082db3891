using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The squares of ground on which somebody can stand, each joined with the up to four beside it to which one can step.
/// A column may have several, one above the other.
/// </summary>
internal sealed class FloorGrid
{
    public const int None = -1;

    private const byte NoStep = byte.MaxValue;

    private readonly int[] firstOfColumn;
    private readonly int[] columns;
    private readonly float[] heights;
    private readonly sbyte[] areas;

    /// <summary>For each floor and side, which one of the column there one steps to, counted from the lowest.</summary>
    private readonly byte[] steps;

    /// <summary>How far on the next column is, for each side.</summary>
    private readonly int[] strides;

    /// <summary>Most levels have no gates at all.</summary>
    private short[]? gates;

    public FloorGrid(SolidGrid solids, NavigationRules rules)
    {
        (Cell, Corner, Width, Depth) = (solids.Cell, solids.Corner, solids.Width, solids.Depth);
        firstOfColumn = new int[(Width * Depth) + 1];
        List<(int Column, float Height, float Ceiling, sbyte Area)> floors = new(Width * Depth);
        for (int column = 0; column < Width * Depth; column++)
        {
            firstOfColumn[column] = floors.Count;
            for (int i = solids.Lowest(column); i != SolidGrid.None; i = solids[i].Above)
            {
                ref readonly SolidGrid.Span solid = ref solids[i];
                float ceiling = solid.Above == SolidGrid.None ? float.PositiveInfinity : solids[solid.Above].Bottom;
                if (solid.Area != SolidPiece.Forbidden && ceiling - solid.Top >= rules.Height)
                {
                    floors.Add((column, solid.Top, ceiling, solid.Area));
                }
            }
        }

        firstOfColumn[^1] = floors.Count;
        columns = new int[floors.Count];
        heights = new float[floors.Count];
        float[] ceilings = new float[floors.Count];
        areas = new sbyte[floors.Count];
        for (int i = 0; i < floors.Count; i++)
        {
            (columns[i], heights[i], ceilings[i], areas[i]) = floors[i];
        }

        strides = [1, Width, -1, -Width];
        steps = new byte[floors.Count * 4];
        Join(rules, ceilings);
        KeepAway(rules.Radius);
    }

    public float Cell { get; }

    public Vector2 Corner { get; }

    public int Width { get; }

    public int Depth { get; }

    public int Count => columns.Length;

    public float HeightOf(int floor) => heights[floor];

    public sbyte AreaOf(int floor) => areas[floor];

    /// <summary>The number of the gate in which it lies, counted from 1; 0 for all other ground.</summary>
    public short GateOf(int floor) => gates?[floor] ?? 0;

    public void Mark(in GatePlace gate, short number)
    {
        gates ??= new short[Count];
        for (int i = 0; i < gates.Length; i++)
        {
            if (gate.Contains(MiddleOf(i)))
            {
                gates[i] = number;
            }
        }
    }

    public int ColumnOf(int floor) => columns[floor] % Width;

    public int RowOf(int floor) => columns[floor] / Width;

    /// <summary>The floor beside this one: 0 is x + 1, 1 is z + 1, 2 is x - 1, 3 is z - 1.</summary>
    public int Beside(int floor, int side)
    {
        byte step = steps[(floor * 4) + side];
        return step == NoStep ? None : firstOfColumn[columns[floor] + strides[side]] + step;
    }

    /// <summary>The numbers of the floors in a column, from the lowest up.</summary>
    public Range In(int column, int row)
    {
        int index = (row * Width) + column;
        return firstOfColumn[index]..firstOfColumn[index + 1];
    }

    public Vector3 MiddleOf(int floor) =>
        new(Corner.X + ((ColumnOf(floor) + 0.5f) * Cell), heights[floor], Corner.Y + ((RowOf(floor) + 0.5f) * Cell));

    /// <summary>True where nobody stands any more, since a wall or an edge is too near.</summary>
    public bool IsRim(int floor) => areas[floor] == SolidPiece.Forbidden;

    private void Join(NavigationRules rules, float[] ceilings)
    {
        for (int i = 0; i < columns.Length; i++)
        {
            int x = ColumnOf(i), z = RowOf(i);
            steps[i * 4] = x + 1 < Width ? FindStep(i, columns[i] + 1, rules, ceilings) : NoStep;
            steps[(i * 4) + 1] = z + 1 < Depth ? FindStep(i, columns[i] + Width, rules, ceilings) : NoStep;
            steps[(i * 4) + 2] = x > 0 ? FindStep(i, columns[i] - 1, rules, ceilings) : NoStep;
            steps[(i * 4) + 3] = z > 0 ? FindStep(i, columns[i] - Width, rules, ceilings) : NoStep;
        }
    }

    private byte FindStep(int from, int column, NavigationRules rules, float[] ceilings)
    {
        byte found = NoStep;
        float least = rules.Step;
        int first = firstOfColumn[column], end = Math.Min(firstOfColumn[column + 1], first + NoStep);
        for (int i = first; i < end; i++)
        {
            float step = MathF.Abs(heights[i] - heights[from]);
            if (step <= least && MathF.Min(ceilings[i], ceilings[from]) - MathF.Max(heights[i], heights[from]) >= rules.Height)
            {
                (found, least) = ((byte)(i - first), step);
            }
        }

        return found;
    }

    /// <summary>Takes away ring after ring of what lies along walls and edges.</summary>
    private void KeepAway(float radius)
    {
        List<int> rim = [];
        for (float reach = Cell * 0.5f; reach < radius - 0.01f; reach += Cell)
        {
            rim.Clear();
            for (int i = 0; i < columns.Length; i++)
            {
                if (!IsRim(i) && !IsSurrounded(i))
                {
                    rim.Add(i);
                }
            }

            foreach (int floor in rim)
            {
                areas[floor] = SolidPiece.Forbidden;
                for (int side = 0; side < 4; side++)
                {
                    int other = Beside(floor, side), back = (side + 2) & 3;
                    steps[(floor * 4) + side] = NoStep;
                    if (other != None && Beside(other, back) == floor)
                    {
                        steps[(other * 4) + back] = NoStep;
                    }
                }
            }
        }
    }

    private bool IsSurrounded(int floor)
    {
        for (int side = 0; side < 4; side++)
        {
            int beside = Beside(floor, side);
            if (beside == None || Beside(beside, (side + 1) & 3) == None)
            {
                return false;
            }
        }

        return true;
    }
}
