namespace Tarnwick.Game;

/// <summary>Standing up for another gravity, the shortest way.</summary>
internal static class upright
{
    /// <summary>From this angle on, one stands on the head rather than on a wall.</summary>
    private const float UpsideDown = 135f;

    /// <summary>Degrees; what leans less stands on a slope, not on a wall.</summary>
    internal const float Slope = 50f;

    /// <summary>How people stand at a place that leans with its ground: upright on a slope, and on a wall as that has it.</summary>
    internal static Quaternion standAt(Transform place, Vector3 usualUp) =>
        Maths.Angle(place.Up, usualUp) < Slope ? stand(place.Rotation, usualUp) : place.Rotation;

    /// <summary>
    /// The turn that makes somebody stand on a surface. On the head it rolls about what lies ahead, so that one goes on seeing it.
    /// </summary>
    internal static Quaternion findTurn(Vector3 up, Vector3 normal, Vector3 ahead) =>
        Maths.Angle(up, normal) < 179f ? Rotation.FromTo(up, normal) : Rotation.AngleAxis(180f, ahead);

    internal static Quaternion stand(Quaternion rotation, Vector3 normal)
    {
        Quaternion turned = findTurn(rotation.Rotate(Vector3.UnitY), normal, rotation.Rotate(Vector3.UnitZ)) * rotation;
        return Rotation.Look(turned.Rotate(Vector3.UnitZ).OnPlane(normal), normal);
    }

    /// <summary>
    /// How a camera rig stands on a surface so that its picture turns as little as possible. Whoever looked at the surface sees it lie
    /// ahead; whoever didn't goes on seeing the same thing while the world rolls.
    /// </summary>
    internal static Quaternion standAndLook(Quaternion rig, float pitch, Vector3 normal)
    {
        Vector3 up = rig.Rotate(Vector3.UnitY), ahead = rig.Rotate(Vector3.UnitZ);
        if (Maths.Angle(up, normal) > UpsideDown && MathF.Abs(pitch) < 45f)
        {
            return Rotation.Look(ahead.OnPlane(normal), normal);
        }

        Quaternion view = rig * Rotation.Euler(pitch, 0f, 0f);
        Vector3 look = view.Rotate(Vector3.UnitZ);
        return Rotation.Look(findTurn(view.Rotate(Vector3.UnitY), normal, look).Rotate(look).OnPlane(normal), normal);
    }
}
