namespace Tarnwick.Game;

/// <summary>How marks and stuck things lie on what they hit, and what they move with.</summary>
public static class surfacePlace
{
    /// <summary>A shot flies on for a moment before it is asked what it hit, so the surface is looked for from behind it.</summary>
    private const float StepBack = 0.7f;

    private const float IntoPassed = 0.01f;

    /// <summary>
    /// Where a shot went into what it hit. At arm's length others stand behind it, such as whoever fired it: they get no hole. A shot that
    /// lay there for a while may have left its target, and marks what it lies on.
    /// </summary>
    /// <param name="reach">How far ahead to look.</param>
    internal static bool FindEntry(Transform shot, SceneObject? target, float reach, LayerMask layers, out RayHit hit)
    {
        PhysicsWorld physics = shot.Object.Scene.Physics;
        Transform? shooter = shot.Object.Get<projectileSystem>()?.currentProjectileInfo.owner.OrNull()?.Transform;
        Vector3 from = shot.Position - (shot.Forward * StepBack);
        for (float left = reach; left > 0f
            && physics.LookPast(shooter, from, shot.Forward, out hit, left, layers); left -= hit.Distance + IntoPassed)
        {
            if (hit.Object == target)
            {
                return true;
            }

            from = hit.Point + (shot.Forward * IntoPassed);
        }

        return physics.LookPast(shooter, shot.Position - (shot.Forward * IntoPassed), shot.Forward, out hit, reach, layers);
    }

    /// <summary>Lays something flat: y leaves the surface, x stays as near as it can to where it was.</summary>
    public static Quaternion Lay(Quaternion rotation, Vector3 normal)
    {
        Vector3 forward = Vector3.Cross(Vector3.Transform(Vector3.UnitX, rotation), normal);
        return Rotation.Look(
            forward.LengthSquared() > 1e-6f ? forward : Vector3.Cross(Vector3.Transform(Vector3.UnitY, rotation), normal), normal);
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
