namespace Tarnwick.Game;

/// <summary>Shots that hit at once, or as late as if something had flown: the shooter's ray has found what they hit.</summary>
public sealed class instantShot : ComponentPart<projectileSystem>
{
    /// <summary>Where the tracer of a shot goes that hits nothing, and in how many seconds.</summary>
    private const float TracerReach = 50f;
    private const float TracerTime = 0.3f;

    private Vector3 originalProjectilePosition;
    private Collider? awaitedSurface;
    private float timeToImpact;

    /// <summary>The child that draws the way.</summary>
    public fakeProjectileTrailSystem? fakeProjectileTrail;

    internal bool isTracerAway { get; private set; }

    /// <summary>Hits the surface at this place.</summary>
    public void rayCastShoot(Collider surface, Vector3 position, Vector3 forwardDirection)
    {
        originalProjectilePosition = Transform.Position;
        Owner.launch.touchThings(false);
        Owner.currentProjectileInfo.useRayCastShoot = true;
        Transform.SetPose(position, Rotation.Look(forwardDirection));
        Owner.launch.startBullet();
        if (Owner.currentProjectileInfo.useRaycastShootDelay)
        {
            Owner.launch.showBullet(false);
            Owner.body.stop();
            checkSurfaceWithDelay(surface);
        }
        else
        {
            Owner.impact.checkSurface(surface);
        }
    }

    /// <summary>Hits this surface when the delay has passed; a later call replaces it.</summary>
    public void checkSurfaceWithDelay(Collider surface)
    {
        awaitedSurface = surface;
        timeToImpact = findDelay(Owner.currentProjectileInfo);
        if (Owner.currentProjectileInfo.useFakeProjectileTrails)
        {
            fakeProjectileTrail.OrNull()?.setSpeedMultiplier(timeToImpact);
        }
    }

    public void creatFakeProjectileTrail(Vector3 targetPosition)
    {
        if (fakeProjectileTrail.IsAlive())
        {
            isTracerAway = true;
            fakeProjectileTrail.Object.SetActive();
            fakeProjectileTrail.instantiateFakeProjectileTrail(targetPosition);
        }
    }

    public void setFakeProjectileTrailSpeedMultiplier(float newValue) => fakeProjectileTrail.OrNull()?.setSpeedMultiplier(newValue);

    public void setDestroyTrailAfterTimeState(bool state) => fakeProjectileTrail.OrNull()?.setDestroyTrailAfterTimeState(state);

    /// <summary>Hits what the shooter's ray has found, or is gone. Its tracer flies there, if it has one.</summary>
    internal void shoot(RayHit? found, Vector3 origin, Vector3 direction)
    {
        bool drawsTracer = Owner.currentProjectileInfo.useFakeProjectileTrails;
        if (found is { } hit)
        {
            if (drawsTracer)
            {
                creatFakeProjectileTrail(hit.Point);
            }

            rayCastShoot(hit.Collider, hit.Point, direction);
            return;
        }

        if (drawsTracer)
        {
            setFakeProjectileTrailSpeedMultiplier(TracerTime);
            setDestroyTrailAfterTimeState(true);
            creatFakeProjectileTrail(origin + (direction * TracerReach));
        }

        Owner.launch.destroyProjectile();
    }

    /// <summary>Somebody sends it off once more, and no ray has found what it will hit.</summary>
    internal void becomeFlight() => Owner.currentProjectileInfo.useRayCastShoot = false;

    internal void renew() => awaitedSurface = null;

    internal void wait()
    {
        if (awaitedSurface == null)
        {
            return;
        }

        timeToImpact -= Time.Delta;
        if (timeToImpact > 0f)
        {
            return;
        }

        Collider surface = awaitedSurface;
        awaitedSurface = null;
        Owner.body.letGo();
        if (surface.IsAlive())
        {
            Owner.impact.checkSurface(surface);
        }

        fakeProjectileTrail.OrNull()?.stopTrailMovement();
    }

    private float findDelay(projectileInfo shot)
    {
        if (!shot.getDelayWithDistance || shot.delayWithDistanceSpeed <= 0f)
        {
            return shot.raycastShootDelay;
        }

        float delay = Vector3.Distance(Transform.Position, originalProjectilePosition) / shot.delayWithDistanceSpeed;
        return shot.maxDelayWithDistance > 0f ? MathF.Min(delay, shot.maxDelayWithDistance) : delay;
    }
}
