namespace Tarnwick.Game;

/// <summary>Things that stick in what they hit.</summary>
public sealed partial class decalManager
{
    /// <summary>Sticks a projectile to a surface, so that it moves with it; in a character, with the nearest limb if it shall.</summary>
    public static bool placeProjectileInSurface(
        Quaternion rotation, SceneObject projectile, RayHit hit, SceneObject objectToDamage, bool attachToLimbs)
    {
        projectile.Transform.SetPose(hit.Point + (hit.Normal * 0.03f), surfacePlace.Lay(rotation, hit.Normal));
        projectile.Transform.SetParent(findHold(projectile.Transform.Position, objectToDamage, attachToLimbs), keepPose: true);
        return true;
    }

    /// <summary>What something that sticks there moves with.</summary>
    internal static Transform findHold(Vector3 place, SceneObject target, bool attachToLimbs)
    {
        if (attachToLimbs && target.Get<ragdollActivator>() is { } ragdoll && findNearestLimb(ragdoll, place) is { } limb)
        {
            return limb;
        }

        return (applyDamage.getCharacterOrVehicle(target) ?? target).Transform is var whole && whole.Object != target
            ? whole
            : surfacePlace.Carrier(target, place);
    }

    private static Transform? findNearestLimb(ragdollActivator ragdoll, Vector3 place)
    {
        Transform? nearest = null;
        float least = float.PositiveInfinity;
        foreach (ragdollBody.bodyPart part in ragdoll.bodyParts)
        {
            if (part.transform.IsAlive() && Vector3.DistanceSquared(part.transform.Position, place) is var distance && distance < least)
            {
                nearest = part.transform;
                least = distance;
            }
        }

        return nearest;
    }
}
