namespace Tarnwick.Game;

/// <summary>Finds places for what is laid down or scattered, so that nothing ends up in a wall or behind it.</summary>
internal static class clearPlace
{
    /// <summary>Metres that things keep from a wall.</summary>
    private const float Gap = 0.2f;

    /// <summary>The wanted place, or the last one before what stands in the way there.</summary>
    public static Vector3 Towards(Scene scene, Vector3 start, Vector3 wanted)
    {
        Vector3 way = wanted - start;
        float distance = way.Length(), free = distance;
        if (distance == 0f)
        {
            return wanted;
        }

        List<RayHit> hits = [];
        scene.Physics.RayCastAll(start, way, hits, distance + Gap);
        foreach (RayHit hit in hits)
        {
            if (hit.Collider is { IsTrigger: false, Body: not { IsKinematic: false } })
            {
                free = MathF.Min(free, MathF.Max(0f, hit.Distance - Gap));
            }
        }

        return start + (way * (free / distance));
    }
}
