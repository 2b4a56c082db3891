namespace Tarnwick.Game;

/// <summary>Looks along the way of a projectile, so that however fast it is nothing is passed over.</summary>
public sealed class projectilePath : ComponentPart<projectileSystem>
{
    /// <summary>Things in a row that can be met in one go.</summary>
    private const int MostInOneGo = 16;

    /// <summary>Metres to look ahead of the way, so that the next look doesn't begin inside something.</summary>
    private const float Ahead = 0.02f;
    private const float AheadOfBody = 0.1f;

    /// <summary>The part of its speed that a projectile keeps which drops from what it hit.</summary>
    private const float Bounce = 0.25f;

    /// <summary>However fast it came, it lies near what it hit.</summary>
    private const float FastestBounce = 3f;

    private Vector3 previousPosition;
    private float minimumExtent;

    internal void begin()
    {
        previousPosition = Transform.Position;
        if (Owner.body.isSimulated)
        {
            Vector3 size = Owner.launch.mainCollider.OrNull()?.Bounds.Size ?? Vector3.Zero;
            minimumExtent = MathF.Min(size.X, MathF.Min(size.Y, size.Z)) * 0.5f;
        }
        else if (!Owner.currentProjectileInfo.useRayCastShoot)
        {
            hitNearest();
        }
    }

    /// <summary>For those without a body: the way of this frame.</summary>
    internal void fly()
    {
        if (Owner.body.isSimulated || Owner.body.isHeld)
        {
            return;
        }

        Vector3 way = Owner.body.fall(Time.Delta);
        Vector3 from = Transform.Position;
        Transform.Position = from + way;
        if (!Owner.projectileUsed && !Owner.projectilePaused)
        {
            meet(from, way, Ahead);
        }
    }

    /// <summary>For those with a body: the way that the simulation took it since the last step.</summary>
    internal void lookBack()
    {
        if (!Owner.body.isSimulated || !Owner.currentProjectileInfo.useRaycastCheckingOnRigidbody
            || Owner.projectilePaused || Owner.projectileUsed)
        {
            return;
        }

        Vector3 from = previousPosition, way = Transform.Position - from;
        if (way.LengthSquared() > minimumExtent * minimumExtent)
        {
            meet(from, way, AheadOfBody);
        }

        previousPosition = Transform.Position;
    }

    /// <summary>What becomes solid must not begin inside of what it hit.</summary>
    internal void bounceOff()
    {
        Vector3 velocity = Owner.body.velocity, direction = velocity.Normalized();
        float back = (velocity.Length() * Time.StepLength) + 0.3f;
        if (Physics.Look(
            Transform.Position - (direction * back), direction, out RayHit hit, back * 2f, Owner.currentProjectileInfo.targetToDamageLayer))
        {
            Transform.Position = hit.Point + (hit.Normal * 0.07f);
            Owner.body.fly((Vector3.Reflect(velocity, hit.Normal) * Bounce).ClampLength(FastestBounce));
        }
    }

    /// <summary>Each thing is met where it is hit, since marks and damage are looked for from the projectile's place.</summary>
    private void meet(Vector3 from, Vector3 way, float ahead)
    {
        Vector3 end = Transform.Position, direction = way.Normalized();
        float left = way.Length() + ahead;
        for (int i = 0; i < MostInOneGo && left > 0f; i++)
        {
            if (!Physics.Look(from, direction, out RayHit hit, left, Owner.currentProjectileInfo.targetToDamageLayer))
            {
                return;
            }

            if (Owner.impact.canActivateEffect(hit.Collider))
            {
                Transform.Position = hit.Point;
                Owner.impact.checkSurface(hit.Collider);
                if (Owner.projectileUsed || Owner.projectilePaused || Owner.body.isHeld || !Object.IsActive)
                {
                    return;
                }

                Transform.Position = end;
            }

            float passed = hit.Distance + (ahead * 0.5f);
            from += direction * passed;
            left -= passed;
        }
    }

    /// <summary>A muzzle held against somebody is inside of what rays only see from outside.</summary>
    private void hitNearest()
    {
        List<Collider> touched = spareLists<Collider>.rent();
        Physics.OverlapSphere(Transform.Position, Ahead, touched, Owner.currentProjectileInfo.targetToDamageLayer);
        foreach (Collider collider in touched)
        {
            if (Owner.impact.canActivateEffect(collider))
            {
                Owner.impact.checkSurface(collider);
                break;
            }
        }

        spareLists<Collider>.giveBack(touched);
    }
}
