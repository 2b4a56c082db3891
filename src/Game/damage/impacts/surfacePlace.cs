namespace Tarnwick.Game;

/// <summary>How marks and stuck things lie on what they hit, and what they move with.</summary>
public static class surfacePlace
{
    /// <summary>Lays something flat: y leaves the surface, x stays as near as it can to where it was.</summary>
    public static Quaternion Lay(Quaternion rotation, Vector3 normal)
    {
        Vector3 forward = Vector3.Cross(Vector3.Transform(Vector3.UnitX, rotation), normal);
        return Rotation.Look(forward.LengthSquared() > 1e-6f ? forward : Vector3.Cross(Vector3.Transform(Vector3.UnitY, rotation), normal), normal);
    }

    /// <summary>The nearest leaf of a door; everything else carries its marks itself.</summary>
    public static Transform Carrier(SceneObject target, Vector3 point)
    {
        Transform? nearest = null;
        float least = float.PositiveInfinity;
        if (target.GetInParents<doorSystem>() is { } door)
        {
            foreach (doorLeaves.singleDoorInfo leaf in door.doorsInfo)
            {
                if (leaf.doorMesh is { } mesh && mesh.IsAlive()
                    && Vector3.DistanceSquared(mesh.Transform.Position, point) is var distance && distance < least)
                {
                    nearest = mesh.Transform;
                    least = distance;
                }
            }
        }

        return nearest ?? target.Transform;
    }
}
