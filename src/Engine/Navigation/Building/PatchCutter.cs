namespace Tarnwick.Engine;

/// <summary>Joins floors into rectangles, the roomiest first, so that a search has few places to look at.</summary>
internal sealed class PatchCutter
{
    private const int FarthestRim = 255;

    /// <summary>In floors. The length of a way through large rectangles is hard to tell before it is found.</summary>
    private const int Widest = 32;

    private readonly FloorGrid floors;
    private readonly int[] patchOf;
    private readonly List<Patch> patches = [];

    private PatchCutter(FloorGrid floors)
    {
        this.floors = floors;
        patchOf = new int[floors.Count];
        Array.Fill(patchOf, FloorGrid.None);
    }

    public static (Patch[] Patches, int[] PatchOf) Cut(FloorGrid floors)
    {
        var cutter = new PatchCutter(floors);
        foreach (int floor in cutter.RoomiestFirst())
        {
            if (cutter.IsFree(floor))
            {
                cutter.Grow(floor);
            }
        }

        return ([.. cutter.patches], cutter.patchOf);
    }

    private bool IsFree(int floor) => floor != FloorGrid.None && patchOf[floor] == FloorGrid.None && !floors.IsRim(floor);

    /// <summary>Sorted by how far the rim is.</summary>
    private int[] RoomiestFirst()
    {
        int[] rooms = MeasureRoom();
        int[] starts = new int[FarthestRim + 2];
        foreach (int room in rooms)
        {
            starts[FarthestRim - room + 1]++;
        }

        for (int i = 1; i < starts.Length; i++)
        {
            starts[i] += starts[i - 1];
        }

        int[] order = new int[rooms.Length];
        for (int i = 0; i < rooms.Length; i++)
        {
            order[starts[FarthestRim - rooms[i]]++] = i;
        }

        return order;
    }

    /// <summary>For each floor the number of steps to the nearest rim, spreading inwards.</summary>
    private int[] MeasureRoom()
    {
        int[] rooms = new int[floors.Count];
        var reached = new Queue<int>();
        for (int i = 0; i < rooms.Length; i++)
        {
            rooms[i] = FarthestRim;
            for (int side = 0; side < 4; side++)
            {
                if (floors.Beside(i, side) == FloorGrid.None)
                {
                    rooms[i] = 0;
                }
            }

            if (rooms[i] == 0)
            {
                reached.Enqueue(i);
            }
        }

        while (reached.TryDequeue(out int floor))
        {
            for (int side = 0; side < 4; side++)
            {
                int beside = floors.Beside(floor, side);
                if (beside != FloorGrid.None && rooms[beside] > rooms[floor] + 1)
                {
                    rooms[beside] = rooms[floor] + 1;
                    reached.Enqueue(beside);
                }
            }
        }

        return rooms;
    }

    /// <summary>Pushes the four edges of a rectangle outwards in turns, as long as all floors before them are free and joined.</summary>
    private void Grow(int seed)
    {
        int number = patches.Count;
        patchOf[seed] = number;

        // The edge on each side begins at the corner of that number and runs to the next.
        Span<int> corners = [seed, seed, seed, seed];
        Span<int> size = [1, 1];
        for (int stuck = 0, side = 0; stuck < 4; side = (side + 1) & 3)
        {
            if (size[side & 1] < Widest && CanPush(corners[side], side, size[(side + 1) & 1]))
            {
                Take(corners[side], side, size[(side + 1) & 1], number);
                corners[side] = floors.Beside(corners[side], side);
                corners[(side + 1) & 3] = floors.Beside(corners[(side + 1) & 3], side);
                size[side & 1]++;
                stuck = 0;
            }
            else
            {
                stuck++;
            }
        }

        int first = corners[3];
        patches.Add(
            new Patch(first, floors.ColumnOf(first), floors.RowOf(first), size[0], size[1], floors.AreaOf(seed), floors.GateOf(seed)));
    }

    private bool CanPush(int floor, int side, int length)
    {
        int along = (side + 1) & 3, last = FloorGrid.None;
        sbyte area = floors.AreaOf(floor);
        short gate = floors.GateOf(floor);
        for (int i = 0; i < length; i++, floor = floors.Beside(floor, along))
        {
            int next = floors.Beside(floor, side);
            if (!IsFree(next) || floors.AreaOf(next) != area || floors.GateOf(next) != gate
                || (last != FloorGrid.None && floors.Beside(last, along) != next))
            {
                return false;
            }

            last = next;
        }

        return true;
    }

    private void Take(int floor, int side, int length, int number)
    {
        for (int i = 0; i < length; i++, floor = floors.Beside(floor, (side + 1) & 3))
        {
            patchOf[floors.Beside(floor, side)] = number;
        }
    }
}
