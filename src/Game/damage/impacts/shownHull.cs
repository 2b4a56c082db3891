namespace Tarnwick.Game;

/// <summary>What one sees of a vehicle. The hull that shots meet is coarser: marks on it would hang in the air.</summary>
internal sealed class shownHull
{
    /// <summary>Metres into the hull; what lies deeper belongs to the other side.</summary>
    private const float Depth = 0.6f;

    private readonly List<MeshRenderer> shapes = [];

    /// <summary>Where one sees the vehicle below the place that was hit. False where one sees nothing there.</summary>
    public bool find(SceneObject vehicle, in RayHit hit, out Vector3 point, out Vector3 normal, out Transform? shape)
    {
        float nearest = Depth;
        (point, normal, shape) = (hit.Point, hit.Normal, null);
        shapes.Clear();
        vehicle.GetInChildren(shapes);
        foreach (MeshRenderer each in shapes)
        {
            Vector3 nearby = Vector3.Clamp(hit.Point, each.Bounds.Min, each.Bounds.Max);
            if (each.Mesh is not { } mesh || Vector3.DistanceSquared(nearby, hit.Point) > Depth * Depth)
            {
                continue;
            }

            Transform place = each.Transform;
            Vector3 from = place.ToLocalPoint(hit.Point), way = place.ToLocalPoint(hit.Point - hit.Normal) - from;
            for (int i = 0; i + 2 < mesh.Triangles.Length; i += 3)
            {
                Vector3 first = mesh.Vertices[mesh.Triangles[i]],
                    side = mesh.Vertices[mesh.Triangles[i + 1]] - first, other = mesh.Vertices[mesh.Triangles[i + 2]] - first;
                if (meets(from - first, way, side, other) is >= 0f and var depth && depth < nearest)
                {
                    nearest = depth;
                    shape = place;
                    normal = place.ToWorldDirection(Vector3.Cross(side, other)).Normalized();
                }
            }
        }

        point -= hit.Normal * nearest;
        normal = Vector3.Dot(normal, hit.Normal) < 0f ? -normal : normal;
        return shape != null;
    }

    /// <summary>How many times the way leads to the triangle; below 0 if it passes.</summary>
    private static float meets(Vector3 from, Vector3 way, Vector3 side, Vector3 other)
    {
        Vector3 across = Vector3.Cross(way, other);
        float size = Vector3.Dot(side, across);
        if (MathF.Abs(size) < 1e-9f)
        {
            return -1f;
        }

        float first = Vector3.Dot(from, across) / size;
        Vector3 turned = Vector3.Cross(from, side);
        float second = Vector3.Dot(way, turned) / size;
        return first >= 0f && second >= 0f && first + second <= 1f ? Vector3.Dot(other, turned) / size : -1f;
    }
}
