/*
 * Runs an A* search over the patches of a mesh and turns the patches it went through into a path
 * with corners. Find runs the search, follows the visits back from the patch reached to the start,
 * and hands the portals, put in walking order, to the string puller. Queue, visits and row are
 * kept between calls, so two calls on one finder must not overlap.
 */
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Finds the shortest row of patches from one place to another and pulls the way through it tight.</summary>
internal sealed class PathFinder(NavigationMesh mesh)
{
    private readonly PriorityQueue<int, float> open = new();
    /// <summary>
    /// One entry a patch, not cleared between searches: an entry counts only while its Search
    /// equals the current number.
    /// </summary>
    private readonly Visit[] visits = new Visit[mesh.Patches.Length];
    private readonly List<Portal> row = [];
    private readonly StringPuller puller = new();
    private int search;

    public ShutPatches Shut { get; } = new();

    public void Find(Vector3 start, int startPatch, Vector3 goal, int goalPatch, uint areas, NavigationPath path)
    {
        int end = startPatch == goalPatch ? goalPatch : Search(start, startPatch, goal, goalPatch, areas);
        path.Status = end == goalPatch ? PathStatus.Complete : PathStatus.Partial;
        row.Clear();
        // With start and goal in one patch this runs zero times, so no stale visit is read.
        for (int patch = end; patch != startPatch; patch = visits[patch].From)
        {
            row.Add(visits[patch].Through);
        }

        row.Reverse();
        puller.Pull(start, row, end == goalPatch ? goal : NearestIn(end, goal), path);
    }

    /// <summary>Returns the patch of the goal, or else the one that comes nearest to it.</summary>
    private int Search(Vector3 start, int startPatch, Vector3 goal, int goalPatch, uint areas)
    {
        search++;
        open.Clear();
        visits[startPatch] = new Visit(search, 0f, startPatch, default, start, false);
        open.Enqueue(startPatch, 0f);
        int nearest = startPatch;
        float least = Vector3.DistanceSquared(start, goal);
        // No way leads to another island, so the search heads for the shore instead. Find still
        // compares with the patch it asked for, and reports Partial.
        if (mesh.Islands.Of(startPatch) != mesh.Islands.Of(goalPatch))
        {
            (goal, goalPatch) = FindShore(startPatch, goal, areas);
        }

        while (open.TryDequeue(out int patch, out _))
        {
            if (patch == goalPatch)
            {
                return patch;
            }

            ref Visit here = ref visits[patch];
            // A patch is queued again when a shorter way to it turns up; the longer entry comes
            // out later and is dropped here.
            if (here.IsDone)
            {
                continue;
            }

            here.IsDone = true;
            float distance = Vector3.DistanceSquared(NearestIn(patch, goal), goal);
            if (distance < least)
            {
                (nearest, least) = (patch, distance);
            }

            foreach (ref readonly Portal portal in mesh.PortalsOf(patch))
            {
                ref Visit there = ref visits[portal.To];
                // The start is done first, so its visit is never overwritten and the walk back in
                // Find ends there.
                if (!mesh.Allows(portal.To, areas) || (there.Search == search && there.IsDone))
                {
                    continue;
                }

                Vector3 crossing = portal.CrossedBy(here.Place, goal);
                Vector3 position = portal.Link == null ? crossing : portal.Exit;
                // For a link, 3 metres to its beginning, 4 across and a toll of 60 make 67; at a
                // shared edge the second distance is 0.
                float length = here.Length + Vector3.Distance(here.Place, crossing) + Vector3.Distance(crossing, position)
                    + Shut.TollOf(portal.To);
                if (there.Search != search || length < there.Length)
                {
                    there = new Visit(search, length, patch, portal, position, false);
                    open.Enqueue(portal.To, length + Vector3.Distance(position, goal));
                }
            }
        }

        return nearest;
    }

    /// <summary>The place of the start's island that is nearest to a goal on another one.</summary>
    private (Vector3 Place, int Patch) FindShore(int startPatch, Vector3 goal, uint areas)
    {
        (Vector3 position, int found) = (NearestIn(startPatch, goal), startPatch);
        // The start's own patch is the first candidate, so there is a result even if no other
        // patch is allowed.
        float least = Vector3.DistanceSquared(position, goal);
        for (int i = mesh.Islands.FirstBeside(startPatch); i != Islands.None; i = mesh.Islands.After(i))
        {
            if (mesh.Allows(i, areas))
            {
                Vector3 near = NearestIn(i, goal);
                float distance = Vector3.DistanceSquared(near, goal);
                if (distance < least)
                {
                    (position, found, least) = (near, i, distance);
                }
            }
        }

        return (position, found);
    }

    private Vector3 NearestIn(int patch, Vector3 goal) => mesh.NearestIn(patch, goal);

    /// <summary>How a patch was reached.</summary>
    private record struct Visit(int Search, float Length, int From, Portal Through, Vector3 Place, bool IsDone);
}
