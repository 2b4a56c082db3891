namespace Tarnwick.Game;

/// <summary>The first moment of a flight and its end.</summary>
public sealed class projectileLaunch : ComponentPart<projectileSystem>
{
    private bool hasStarted;
    private SceneObject? particles;
    private projectileInfo? spareInfo;
    private Collider? secondaryCollider;

    /// <summary>Sent to the own object at launch, when the shot is of a special kind.</summary>
    public string abilityFunctionNameAtStart = "";

    /// <summary>The first child: what is seen flying.</summary>
    public SceneObject? bulletMesh { get; private set; }

    /// <summary>The second child: a solid copy that can lie on the ground.</summary>
    public SceneObject? secondaryBulletMesh { get; private set; }

    public TrailRenderer? mainTrailRenderer { get; private set; }

    public Collider? mainCollider { get; private set; }

    /// <summary>A shooter made it. Else it is a thing of the level.</summary>
    internal bool isFired { get; private set; }

    internal bool hasSecondaryCollider => secondaryCollider.IsAlive();

    /// <summary>Nothing that happened on the way would show on its next flight.</summary>
    private bool isUnchanged =>
        Owner.GetType() == typeof(projectileSystem) && !Owner.useCustomValues && !Owner.body.isSimulated && !particles.IsAlive()
        && !Owner.armour.projectileCaptured && !Owner.hold.projectileAttachedToSurface
        && !Owner.currentProjectileInfo.useExplosionDelay && !Owner.explosion.explosionActivatedd
        && !Owner.traces.impactParticlesCreated && !Owner.instant.isTracerAway;

    /// <summary>Runs once for each flight, at the latest in the first frame.</summary>
    public void startBullet()
    {
        if (hasStarted)
        {
            return;
        }

        hasStarted = true;
        Owner.homing.begin();
        projectileInfo shot = Owner.currentProjectileInfo;
        Owner.body.fallLike(shot.owner);
        if (shot.launchProjectile)
        {
            Owner.body.feelGravity(true);
        }
        else if (!shot.useRayCastShoot)
        {
            Owner.body.feelGravity(shot.useGravityOnLaunch);
            Owner.body.fly(Transform.Forward * shot.projectileSpeed);
        }

        if (shot.projectileParticles.IsAlive())
        {
            particles = Scene.Copy(shot.projectileParticles, Transform.Position, Transform.Rotation, Transform);
        }

        Owner.path.begin();
        if (Owner.hasAbility && abilityFunctionNameAtStart.Length > 0)
        {
            Object.Send(abilityFunctionNameAtStart);
        }
    }

    /// <summary>It has arrived without a flight.</summary>
    internal void stay()
    {
        hasStarted = true;
        Owner.becomeSpent();
        Owner.body.stop();
        showOtherForm();
    }

    public void enableOrDisableProjectileCollider(bool state)
    {
        if (state)
        {
            Owner.body.letGo();
        }
        else
        {
            Owner.body.stop();
        }

        Owner.body.feelGravity(state);
        enableOrDisableSecondaryMeshCollider(state);
    }

    public void enableOrDisableSecondaryMeshCollider(bool state) => secondaryCollider.OrNull()?.Enabled = state;

    /// <summary>Removes it from the scene.</summary>
    public void destroyProjectile()
    {
        checkMapIcon();
        if (!isUnchanged || !spareObjects.GiveBack(Object))
        {
            Object.Destroy();
        }
    }

    /// <summary>The projectile no longer has a marker on anybody's map or screen.</summary>
    internal void checkMapIcon() => Owner.Get<mapObjectInformation>()?.removeMapObject();

    /// <summary>A record that nobody else holds, for the shooter to fill.</summary>
    internal projectileInfo rentInfo() => spareInfo ??= new projectileInfo();

    internal void showBullet(bool state) => bulletMesh.OrNull()?.SetActive(state);

    internal void showOtherForm() => secondaryBulletMesh.OrNull()?.SetActive();

    internal void showTrail(bool state) => mainTrailRenderer.OrNull()?.Enabled = state;

    /// <summary>Else it passes through them.</summary>
    internal void touchThings(bool state) => mainCollider.OrNull()?.Enabled = state;

    /// <summary>It flies no more. What sticks somewhere and has no other form is still seen; nothing is of what blew up.</summary>
    internal void endFlight()
    {
        bool isGone = Owner.explosion.explosionActivatedd;
        showBullet(Owner.hold.projectileAttachedToSurface && !secondaryBulletMesh.IsAlive() && !isGone);
        if (isGone)
        {
            secondaryBulletMesh.OrNull()?.SetActive(false);
        }
    }

    /// <summary>Makes it ready for another flight.</summary>
    internal void renew()
    {
        hasStarted = false;
        isFired = true;
        Owner.beginAnew();
        showBullet(true);
        Owner.body.renew();
        Owner.instant.renew();
        Owner.piercing.renew();
        Owner.hold.renew();
        Owner.impact.renew();
    }

    /// <summary>Learns what the projectile is made of.</summary>
    internal void find()
    {
        Owner.body.renew();
        mainCollider = Owner.Get<Collider>();
        mainTrailRenderer = Owner.Get<TrailRenderer>();
        showTrail(true);
        bulletMesh = Transform.ChildCount > 0 ? Transform.Child(0).Object : null;
        secondaryBulletMesh = Transform.ChildCount > 1 ? Transform.Child(1).Object : null;
        secondaryCollider = secondaryBulletMesh.OrNull()?.GetInChildren<Collider>() is { IsTrigger: false } solid ? solid : null;
        enableOrDisableSecondaryMeshCollider(false);
    }
}
