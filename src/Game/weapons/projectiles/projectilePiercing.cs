/*
 * Decides how far a projectile gets through what it hits. The impact part calls count at a
 * contact, which tells whether it does harm and marks the projectile spent at its limit, and later
 * goOn, which sends an instant shot to the next thing or ends it. The lists and the counter belong
 * to one flight, until renew clears them.
 */
namespace Tarnwick.Game;

/// <summary>Counts what a projectile has passed through: each character, vehicle or thing once.</summary>
public sealed class projectilePiercing : ComponentPart<projectileSystem>
{
    private readonly List<SceneObject> objectsHit = [];
    private readonly List<Collider> listOfColliderImpacts = [];
    private int currentNumberOfImpacts;

    internal void renew()
    {
        objectsHit.Clear();
        listOfColliderImpacts.Clear();
        currentNumberOfImpacts = 0;
    }

    /// <returns>Whether this contact does anything to what was hit.</returns>
    internal bool count(Collider surface)
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        if (!shot.breakThroughObjects)
        {
            Owner.becomeSpent();
            return true;
        }

        // Two limbs of one character are one hit, unless repeated damage is allowed. With
        // numberOfImpacts at 2, an arm makes 1, the same character's leg adds nothing, and the
        // next character makes 2, which spends the shot.
        SceneObject whole = applyDamage.getCharacterOrVehicle(surface.Object) ?? surface.Object;
        bool counts = shot.canDamageSameObjectMultipleTimes || !objectsHit.Contains(whole);
        if (counts)
        {
            objectsHit.Add(whole);
            currentNumberOfImpacts++;
        }

        // Kept even for contacts that don't count, so that goOn doesn't pick the same collider
        // again.
        if (!listOfColliderImpacts.Contains(surface))
        {
            listOfColliderImpacts.Add(surface);
        }

        if (!shot.infiniteNumberOfImpacts && currentNumberOfImpacts >= shot.numberOfImpacts)
        {
            Owner.becomeSpent();
        }

        // Also true for further contacts with the first thing hit, as long as they don't count.
        if (currentNumberOfImpacts == 1 && !shot.useRayCastShoot)
        {
            if (shot.forwardDirection != Vector3.Zero)
            {
                Transform.Rotation = Rotation.Look(shot.forwardDirection);
            }

            Owner.body.fly(Transform.Forward * shot.projectileSpeed);
        }

        return counts;
    }

    /// <summary>An instant shot goes on from here to the next thing on its line.</summary>
    internal void goOn()
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        if (!shot.breakThroughObjects || !shot.useRayCastShoot || Owner.projectileUsed)
        {
            return;
        }

        List<RayHit> hits = spareLists<RayHit>.rent();
        Physics.LookWideAll(Transform.Position, 0f, Transform.Forward, hits, float.PositiveInfinity, shot.targetToDamageLayer);
        RayHit? next = null;
        foreach (RayHit hit in hits)
        {
            if ((next == null || hit.Distance < next.Value.Distance) && !listOfColliderImpacts.Contains(hit.Collider)
                && hit.Object.Get<CharacterJoint>() == null && Owner.impact.canActivateEffect(hit.Collider))
            {
                next = hit;
            }
        }

        // The nearest hit is held as a copy, so the list can go back before the shot goes on.
        spareLists<RayHit>.giveBack(hits);
        if (next is { } found)
        {
            Owner.instant.rayCastShoot(found.Collider, found.Point, Transform.Forward);
        }
        else
        {
            // There is nothing more for it to hit.
            Owner.becomeSpent();
            // Needs the spent mark set just before: disableBullet returns at once for a piercing
            // shot that isn't spent.
            Owner.lifetime.disableBullet(shot.impactDisableTimer);
        }
    }
}
