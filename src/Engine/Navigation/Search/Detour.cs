using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Leads a way round what the mesh doesn't know: the first metres of it are looked at square by square, and where a parked car or a crate
/// covers them, a search over the squares around finds the way past.
/// </summary>
internal sealed class Detour(NavigationMesh mesh, LooseThings things, Quaternion toWorld)
{
    /// <summary>Metres of a way that are looked at. The rest can change until somebody gets there.</summary>
    private const float Reach = 10f;

    /// <summary>After so many it is no detour any more; another way may be shorter.</summary>
    private const int MostSquares = 3000;

    /// <summary>Whoever stands in the midst of things gets out, but not straight through.</summary>
    private const float Squeeze = 10f;
    private const float SqueezeReach = 0.8f;

    private const float EdgeWidth = 0.01f;

    private readonly PriorityQueue<int, float> open = new();
    private readonly Dictionary<int, (int From, float Length, bool IsDone)> visits = [];
    private readonly Dictionary<int, bool> covered = [];
    private readonly List<int> row = [];
    private readonly List<Vector3> turns = [];
    private readonly Vector3 up = toWorld.Rotate(Vector3.UnitY);
    private uint areas;

    private FloorGrid floors => mesh.Floors;

    /// <summary>Changes the way where something stands on it. Returns the patch where nobody gets past, or none.</summary>
    public int Lead(NavigationPath path, uint allowed, LayerMask layers)
    {
        if (path.Corners.Count < 2 || !Begin(path.Corners[0], allowed, layers)
            || !FindTrouble(path, out int trouble, out int end, out int corner))
        {
            return FloorGrid.None;
        }

        int start = mesh.FloorAt(path.Corners[0]);
        if (end == FloorGrid.None || start == FloorGrid.None || !Search(start, end))
        {
            return mesh.PatchOf(trouble);
        }

        Straighten(path.Corners[0]);
        path.Replace(1, corner, turns);
        return FloorGrid.None;
    }

    /// <summary>Whether something came to stand on a straight piece of a way.</summary>
    public bool IsInTheWay(Vector3 from, Vector3 to, uint allowed, LayerMask layers) =>
        Begin(from, allowed, layers) && !IsFree(mesh.FloorAt(from), from, Maths.MoveTowards(from, to, Reach * 0.5f), skipsStart: true);

    private bool Begin(Vector3 place, uint allowed, LayerMask layers)
    {
        areas = allowed;
        covered.Clear();
        return things.LookAround(toWorld.Rotate(place), Reach * 1.5f, layers);
    }

    /// <summary>Looks for the first square that is covered, and for the free one behind it and whatever else stands near.</summary>
    /// <param name="corner">How many corners lie before that free square.</param>
    private bool FindTrouble(NavigationPath path, out int trouble, out int end, out int corner)
    {
        (trouble, end, corner) = (FloorGrid.None, FloorGrid.None, 0);
        float length = 0f;
        int last = FloorGrid.None;
        for (int i = 0; i + 1 < path.Corners.Count && path.LinkFrom(i) == null
            && (length < Reach || (trouble != FloorGrid.None && end == FloorGrid.None)); i++)
        {
            FloorWalk walk = Follow(path.Corners[i], path.Corners[i + 1]);
            for (bool goesOn = walk.Floor != FloorGrid.None; goesOn; goesOn = walk.GoOn())
            {
                last = walk.Floor;
                if (IsCovered(last))
                {
                    trouble = trouble == FloorGrid.None ? last : trouble;
                    end = FloorGrid.None;
                }
                else if (trouble != FloorGrid.None && end == FloorGrid.None)
                {
                    (end, corner) = (last, i);
                }
            }

            length += Vector3.Distance(path.Corners[i], path.Corners[i + 1]);
        }

        if (trouble != FloorGrid.None && end == FloorGrid.None)
        {
            // Somebody leans on a car, or sits in it: there from the side that is nearest to him.
            (end, corner) = (FindFreeBeside(last), path.Corners.Count - 2);
        }

        return trouble != FloorGrid.None;
    }

    /// <summary>
    /// A way pulled tight runs along the very edges of walls, where the squares on one side are no ground: then a little beside it.
    /// </summary>
    private FloorWalk Follow(Vector3 from, Vector3 to)
    {
        Vector3 beside = Vector3.Cross(to - from, Vector3.UnitY).Normalized() * EdgeWidth;
        FloorWalk longest = default;
        int most = -1;
        foreach (float side in (ReadOnlySpan<float>)[0f, 1f, -1f])
        {
            Vector3 start = from + (beside * side);
            var walk = new FloorWalk(floors, mesh.FloorAt(start), start, to + (beside * side));
            FloorWalk ahead = walk;
            int squares = 0;
            while (ahead.GoOn())
            {
                squares++;
            }

            if (ahead.Floor != FloorGrid.None)
            {
                return walk;
            }

            if (squares > most)
            {
                (longest, most) = (walk, squares);
            }
        }

        return longest;
    }

    private int FindFreeBeside(int floor)
    {
        visits.Clear();
        open.Clear();
        open.Enqueue(floor, 0f);
        Vector3 middle = floors.MiddleOf(floor);
        while (open.TryDequeue(out int next, out _) && visits.Count < MostSquares)
        {
            if (!IsCovered(next))
            {
                return next;
            }

            for (int side = 0; side < 4; side++)
            {
                int beside = floors.Beside(next, side);
                if (beside != FloorGrid.None && visits.TryAdd(beside, default))
                {
                    open.Enqueue(beside, Vector3.DistanceSquared(floors.MiddleOf(beside), middle));
                }
            }
        }

        return FloorGrid.None;
    }

    /// <summary>Fills the row of squares from the start to the end.</summary>
    private bool Search(int start, int end)
    {
        visits.Clear();
        open.Clear();
        row.Clear();
        Vector3 goal = floors.MiddleOf(end), origin = floors.MiddleOf(start);
        visits[start] = (start, 0f, false);
        open.Enqueue(start, 0f);
        for (int count = 0; count < MostSquares && open.TryDequeue(out int floor, out _);)
        {
            (int from, float length, bool isDone) = visits[floor];
            if (floor == end)
            {
                for (int step = end; step != start; step = visits[step].From)
                {
                    row.Add(step);
                }

                row.Reverse();
                return true;
            }

            if (isDone)
            {
                continue;
            }

            count++;
            visits[floor] = (from, length, true);
            for (int side = 0; side < 4; side++)
            {
                int beside = floors.Beside(floor, side), other = floors.Beside(floor, (side + 1) & 3);
                Try(floor, beside, length + floors.Cell, origin, goal);
                if (beside != FloorGrid.None && other != FloorGrid.None && !IsCovered(beside) && !IsCovered(other))
                {
                    Try(floor, floors.Beside(beside, (side + 1) & 3), length + (floors.Cell * 1.4142f), origin, goal);
                }
            }
        }

        return false;
    }

    private void Try(int from, int to, float length, Vector3 origin, Vector3 goal)
    {
        if (to == FloorGrid.None || !mesh.Allows(mesh.PatchOf(to), areas))
        {
            return;
        }

        Vector3 place = floors.MiddleOf(to);
        if (IsCovered(to))
        {
            if (!IsCovered(from) || Vector3.Distance(place, origin) > SqueezeReach)
            {
                return;
            }

            length += floors.Cell * Squeeze;
        }

        if (!visits.TryGetValue(to, out (int From, float Length, bool IsDone) known) || (!known.IsDone && length < known.Length))
        {
            visits[to] = (from, length, false);
            open.Enqueue(to, length + Vector3.Distance(place, goal));
        }
    }

    /// <summary>Leaves out every square that one can pass by in a straight line.</summary>
    private void Straighten(Vector3 start)
    {
        turns.Clear();
        Vector3 place = start;
        int floor = mesh.FloorAt(start);
        for (int i = 1; i < row.Count; i++)
        {
            if (!IsFree(floor, place, floors.MiddleOf(row[i]), skipsStart: turns.Count == 0))
            {
                floor = row[i - 1];
                place = floors.MiddleOf(floor);
                turns.Add(place);
            }
        }

        // Whoever stands there already has no way to go.
        turns.Add(row.Count > 0 ? floors.MiddleOf(row[^1]) : start);
    }

    private bool IsFree(int floor, Vector3 from, Vector3 to, bool skipsStart)
    {
        var walk = new FloorWalk(floors, floor, from, to);
        bool isOut = !skipsStart;
        for (bool goesOn = walk.Floor != FloorGrid.None; goesOn; goesOn = walk.GoOn())
        {
            bool isCovered = IsCovered(walk.Floor);
            isOut |= !isCovered;
            if ((isCovered && isOut) || !mesh.Allows(mesh.PatchOf(walk.Floor), areas))
            {
                return false;
            }
        }

        return walk.Floor != FloorGrid.None;
    }

    private bool IsCovered(int floor)
    {
        if (!covered.TryGetValue(floor, out bool isCovered))
        {
            covered[floor] = isCovered = things.Cover(toWorld.Rotate(floors.MiddleOf(floor)), up);
        }

        return isCovered;
    }
}
