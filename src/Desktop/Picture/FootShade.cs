using System.Numerics;
using Tarnwick.Engine;
using Material = Tarnwick.Engine.Material;
using Transform = Tarnwick.Engine.Transform;

namespace Tarnwick.Desktop;

/// <summary>The dark on the floor of a room along the foot of a thing that stands there: without it, it seems to float.</summary>
/// <param name="Middle">Of the foot.</param>
/// <param name="Normal">Of the floor.</param>
/// <param name="Rim">Once round the foot.</param>
/// <param name="Outer">Where the dark ends, for each of those places.</param>
internal sealed record FootShade(Vector3 Middle, Vector3 Normal, Vector3[] Rim, Vector3[] Outer)
{
    /// <summary>Larger things are walls and floors, and rooms darken their own corners.</summary>
    private const float Largest = 4f;
    private const float LeastHeight = 0.15f;

    /// <summary>How far the dark reaches, as a part of the thing's height or width, whichever is less, and in metres.</summary>
    private const float Reach = 0.8f;
    private const float LeastReach = 0.12f;
    private const float LongestReach = 0.75f;

    /// <summary>The lower edges of most things are round, and the dark goes on below them.</summary>
    private const float RoundEdge = 0.04f;
    private const float Below = 0.02f;

    /// <summary>What is further above the floor, or further down in it, doesn't stand on it.</summary>
    private const float Standing = 0.03f;
    private const float Sunk = 0.35f;
    private const float Level = 0.99f;

    /// <summary>Returns null for what stands on no floor of a room.</summary>
    public static FootShade? Of(DrawnSurface surface)
    {
        Renderer renderer = surface.Renderer;
        Vector3 size = surface.Bounds.Size;
        if (surface.Mesh is not { } mesh || !renderer.CastsShadow || MathF.Max(size.X, size.Z) > Largest || !IsInRoom(surface)
            || MaterialLook.Of(renderer.SharedMaterials[0]).IsTransparent)
        {
            return null;
        }

        Transform place = renderer.Transform;
        Vector3 up = renderer.Scene.Physics.UpOf(renderer.Object);
        return StandsAlong(surface, mesh, up) ?? (Vector3.Dot(place.Up, up) < Level ? StandsAlong(surface, mesh, place.Up) : null);
    }

    private static bool IsInRoom(DrawnSurface surface)
    {
        Vector3 middle = surface.Bounds.Centre;
        foreach (Room room in surface.Renderer.Scene.Rendering.Rooms)
        {
            if (room.Bounds.DistanceSquared(middle) == 0f)
            {
                return true;
            }
        }

        return false;
    }

    private static FootShade? StandsAlong(DrawnSurface surface, Mesh mesh, Vector3 up)
    {
        Transform own = surface.Renderer.Object.GetInParents<Rigidbody>()?.Transform ?? surface.Renderer.Transform;
        Vector3 middle = surface.Bounds.Centre;
        Vector3[] corners = [.. mesh.Vertices.Select(corner => surface.Instance.ToWorld(corner) - middle)];
        float lowest = corners.Min(corner => Vector3.Dot(corner, up)), height = corners.Max(corner => Vector3.Dot(corner, up)) - lowest;
        if (height < LeastHeight || !IsFloor(own, middle + (up * (lowest + Sunk)), up, Sunk + Standing, out RayHit floor))
        {
            return null;
        }

        Vector3 right = Vector3.Transform(Vector3.UnitX, Rotation.FromTo(Vector3.UnitY, up)), ahead = Vector3.Cross(right, up);
        Vector2[] foot = RimOf([.. corners.Where(corner => Vector3.Dot(corner, up) < lowest + RoundEdge)
            .Select(corner => new Vector2(Vector3.Dot(corner, right), Vector3.Dot(corner, ahead)))]);
        if (foot.Length < 3)
        {
            return null;
        }

        Vector3 ground = middle + (up * Vector3.Dot(floor.Point - middle, up));
        float width = 2f * foot.Max(static place => place.Length());
        float reach = Maths.Clamp(MathF.Min(height, width) * Reach, LeastReach, LongestReach);
        var rim = new Vector3[foot.Length];
        var outer = new Vector3[foot.Length];
        for (int i = 0; i < foot.Length; i++)
        {
            Vector2 before = Vector2.Normalize(foot[i] - foot[(i + foot.Length - 1) % foot.Length]);
            Vector2 after = Vector2.Normalize(foot[(i + 1) % foot.Length] - foot[i]), along = before + after;
            Vector3 away = Vector3.Normalize((right * along.Y) - (ahead * along.X));
            Vector3 edge = ground + (right * foot[i].X) + (ahead * foot[i].Y);
            rim[i] = edge - (away * Below);
            outer[i] = edge + (away * reach);
            if (!IsFloor(own, outer[i] + (up * Standing), up, Standing * 2f, out _))
            {
                // A table ends there.
                outer[i] = rim[i];
            }
        }

        return new FootShade(ground, up, rim, outer);
    }

    private static bool IsFloor(Transform own, Vector3 place, Vector3 up, float depth, out RayHit floor) =>
        own.Object.Scene.Physics.LookPast(own, place, -up, out floor, depth) && Vector3.Dot(floor.Normal, up) > Level;

    /// <summary>The outermost of those places, once round against the clock.</summary>
    private static Vector2[] RimOf(Vector2[] places)
    {
        Array.Sort(places, static (one, other) => one.X != other.X ? one.X.CompareTo(other.X) : one.Y.CompareTo(other.Y));
        List<Vector2> rim = [];
        for (int way = 0; way < 2; way++)
        {
            int start = rim.Count;
            foreach (Vector2 place in places)
            {
                while (rim.Count >= start + 2 && IsInside(rim[^2], rim[^1], place))
                {
                    rim.RemoveAt(rim.Count - 1);
                }

                if (rim.Count == 0 || Vector2.DistanceSquared(rim[^1], place) > 1e-6f)
                {
                    rim.Add(place);
                }
            }

            // The last of one half is the first of the other.
            rim.RemoveAt(rim.Count - 1);
            Array.Reverse(places);
        }

        return [.. rim];
    }

    /// <summary>The way from the first over the middle place to the last doesn't turn left there.</summary>
    private static bool IsInside(Vector2 first, Vector2 middle, Vector2 last)
    {
        Vector2 along = middle - first, on = last - first;
        return (along.X * on.Y) - (along.Y * on.X) <= 1e-6f;
    }
}
