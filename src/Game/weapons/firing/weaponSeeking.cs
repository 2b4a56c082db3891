/*
 * Picks an enemy for one projectile: it collects the objects with the tags to locate and keeps the
 * nearest that is alive, on screen and in sight of the muzzle. If none passes, setEnemy is not
 * called. The list is reused between calls and cleared first, so that nothing from an earlier
 * search is chosen.
 */
namespace Tarnwick.Game;

/// <summary>Gives a seeker the nearest enemy in the picture that the muzzle can see.</summary>
public sealed class weaponSeeking : ComponentPart<playerWeaponSystem>
{
    private readonly List<SceneObject> candidates = [];

    public void setSeekerProjectileInfo(projectileSystem projectile, Transform shootZone)
    {
        candidates.Clear();
        foreach (string tag in Owner.weaponSettings.tagToLocate)
        {
            Scene.FindAllWithTag(tag, candidates);
        }

        SceneObject bearer = Owner.playerControllerGameObject.OrNull() ?? Object;
        SceneObject? nearest = null;
        float least = float.PositiveInfinity;
        foreach (SceneObject candidate in candidates)
        {
            // Squares keep the order and spare the root: 3 and 5 metres compare as 9 and 25.
            float distance = Vector3.DistanceSquared(candidate.Transform.Position, Transform.Position);
            // The cheap comparison stands first, so the camera and the ray are asked only about
            // candidates nearer than the best so far.
            if (distance < least && candidate != bearer && !applyDamage.checkIfDead(candidate) && isOnScreen(candidate) && isSeen(candidate, shootZone.Position))
            {
                least = distance;
                nearest = candidate;
            }
        }

        if (nearest != null)
        {
            projectile.setEnemy(applyDamage.getPlaceToShootGameObject(nearest) ?? nearest);
        }
    }

    /// <summary>
    /// Without a camera everyone counts as on screen.
    /// </summary>
    private bool isOnScreen(SceneObject candidate) => Owner.companions.mainCamera.OrNull()?.Sees(candidate.Transform.Position) ?? true;

    private bool isSeen(SceneObject candidate, Vector3 from)
    {
        Vector3 to = applyDamage.getPlaceToShoot(candidate)?.Position ?? candidate.Transform.Position;
        // A free line counts as seen, and so does a hit on the candidate itself or anything below
        // it.
        return !Physics.LookBetween(from, to, out RayHit hit, Owner.companions.targets) || hit.Transform.IsAtOrBelow(candidate.Transform)
            || hit.Collider.Transform.IsAtOrBelow(candidate.Transform);
    }
}
