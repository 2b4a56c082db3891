/*
 * Searches a level for narrow passages and describes each as a Doorway. Near lays a grid around
 * the given places and hands each walkable point to Look, which measures the free way in several
 * directions and asks the navigation for a path through.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Finds where a chapter is narrow: between two walls with free ground before and behind.</summary>
internal static class Doorways
{
    private const float Step = 0.7f;
    private const float Apart = 4f;

    /// <summary>Metres before and behind the doorway at which somebody stands.</summary>
    private const float Away = 4f;

    public static List<Doorway> Near(Scene scene, List<Vector3> places, float reach)
    {
        List<Doorway> found = [];
        foreach (Vector3 place in places)
        {
            for (float x = -reach; x <= reach; x += Step)
            {
                for (float z = -reach; z <= reach; z += Step)
                {
                    Vector3 at = place + new Vector3(x, 0f, z);
                    // The nearest ground may be a little off, but 0.4 or more to the side means
                    // that the point itself isn't walkable. Points within 4 of a doorway already
                    // found are skipped, so one gap isn't listed twice.
                    if (scene.Navigation.FindNearest(at, 3f, out Vector3 foot) && (foot - at).OnPlane(Vector3.UnitY).Length() < 0.4f
                        && !found.Exists(door => Vector3.Distance(door.Middle, foot) < Apart) && Look(scene, foot) is { } doorway)
                    {
                        found.Add(doorway);
                    }
                }
            }
        }

        return found;
    }

    private static Doorway? Look(Scene scene, Vector3 foot)
    {
        Vector3 chest = foot + new Vector3(0f, 0.7f, 0f);
        NavigationPath path = new();
        // Four turns of 45 degrees are enough, because each looks both ways along its two axes.
        for (int turn = 0; turn < 4; turn++)
        {
            Vector3 side = Rotation.Euler(0f, turn * 45f, 0f).Rotate(Vector3.UnitX), along = Vector3.Cross(side, Vector3.UnitY);
            float left = FreeWay(scene, chest, side), right = FreeWay(scene, chest, -side);
            // Less than 2.6 between the walls and nothing within 3 ahead or behind. The path may
            // be up to 10 long for the 8 between its ends, which rules out detours.
            if (left + right < 2.6f && FreeWay(scene, chest, along) >= 3f && FreeWay(scene, chest, -along) >= 3f
                && scene.Navigation.FindPath(foot - (along * Away), foot + (along * Away), path) && path.Status == PathStatus.Complete
                && path.LengthFrom(path.Corners[0], 0) < Away * 2.5f)
            {
                // Moves the point to the middle: with 0.5 free on the left and 1.5 on the right,
                // it goes 0.5 to the right.
                return new Doorway(foot + (side * (left - right) * 0.5f), along, left + right, path.Corners[0], path.Corners[^1]);
            }
        }

        return null;
    }

    /// <summary>
    /// Loose bodies count as free way, so a crate isn't taken for a wall. The answer is never more
    /// than 3, the length of the look.
    /// </summary>
    private static float FreeWay(Scene scene, Vector3 from, Vector3 way) =>
        scene.Physics.Look(from, way, out RayHit hit, 3f) && hit.Body is null or { IsKinematic: true } ? hit.Distance : 3f;

    public sealed record Doorway(Vector3 Middle, Vector3 Along, float Width, Vector3 Before, Vector3 Behind);
}
