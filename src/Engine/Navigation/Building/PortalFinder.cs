using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Finds the edges that patches share.</summary>
internal sealed class PortalFinder(FloorGrid floors, int[] patchOf)
{
    private static readonly int[] StepX = [1, 0, -1, 0];
    private static readonly int[] StepZ = [0, 1, 0, -1];

    private readonly List<Portal> portals = [];

    /// <summary>All portals in order of the patches they lead out of, and where each patch's begin.</summary>
    public static (Portal[] Portals, int[] First) Find(
        FloorGrid floors, Patch[] patches, int[] patchOf, List<(int From, Portal Portal)> links)
    {
        var finder = new PortalFinder(floors, patchOf);
        int[] first = new int[patches.Length + 1];
        for (int i = 0; i < patches.Length; i++)
        {
            first[i] = finder.portals.Count;
            finder.GoRound(patches[i]);
            foreach ((int from, Portal portal) in links)
            {
                if (from == i)
                {
                    finder.portals.Add(portal);
                }
            }
        }

        first[^1] = finder.portals.Count;
        return ([.. finder.portals], first);
    }

    private void GoRound(Patch patch)
    {
        int floor = patch.First;

        // Along the near edge first, with what lies before it on the right; then round the other three.
        for (int along = 0; along < 4; along++)
        {
            int length = (along & 1) == 0 ? patch.Width : patch.Depth;
            floor = Follow(floor, along, (along + 3) & 3, length);
        }
    }

    /// <summary>
    /// Goes along an edge and opens a portal for each row of floors outside that belongs to one patch. Returns its last floor.
    /// </summary>
    private int Follow(int floor, int along, int outwards, int length)
    {
        int runTo = FloorGrid.None, runStart = floor, last = floor;
        for (int i = 0; i < length; i++)
        {
            int beside = floors.Beside(floor, outwards);
            int to = beside == FloorGrid.None ? FloorGrid.None : patchOf[beside];
            if (to != runTo)
            {
                Close(runTo, runStart, last, along, outwards);
                (runTo, runStart) = (to, floor);
            }

            last = floor;
            if (i < length - 1)
            {
                floor = floors.Beside(floor, along);
            }
        }

        Close(runTo, runStart, last, along, outwards);
        return last;
    }

    private void Close(int to, int start, int end, int along, int outwards)
    {
        if (to == FloorGrid.None)
        {
            return;
        }

        // The outside is on the right of who goes round; looking out, the edge then runs from right to left.
        Vector3 half = new Vector3(StepX[along], 0f, StepZ[along]) * (floors.Cell * 0.5f);
        Vector3 edge = new Vector3(StepX[outwards], 0f, StepZ[outwards]) * (floors.Cell * 0.5f);
        Vector3 first = floors.MiddleOf(start) + edge - half, last = floors.MiddleOf(end) + edge + half;
        portals.Add(new Portal(to, last, first, (first + last) * 0.5f, null));
    }
}
