namespace Tarnwick.Game;

/// <summary>
/// A shot on its way: it flies, hits, and is gone. Whoever shoots makes one with <see cref="create"/>, hands it a record, and aims it
/// before its first frame. The kinds of projectiles that do something of their own build on this class.
/// </summary>
public partial class projectileSystem : Component
{
    [Part] internal readonly projectileBody body = new();
    [Part] internal readonly projectileLaunch launch = new();
    [Part] internal readonly projectileHoming homing = new();
    [Part] internal readonly projectilePath path = new();
    [Part] internal readonly projectileLifetime lifetime = new();
    [Part] internal readonly instantShot instant = new();
    [Part] internal readonly projectileImpact impact = new();
    [Part] internal readonly projectilePiercing piercing = new();
    [Part] internal readonly projectileHarm harm = new();
    [Part] internal readonly projectileTraces traces = new();
    [Part] internal readonly projectileExplosion explosion = new();
    [Part] internal readonly projectileHold hold = new();
    [Part] internal readonly projectileArmour armour = new();
    [Part] internal readonly savedShot saved = new();

    /// <summary>Keeps the template's own record, whatever the shooter hands over.</summary>
    public bool useCustomValues;
    public projectileInfo currentProjectileInfo = new();

    /// <summary>The projectile has hit all it can.</summary>
    public bool projectileUsed { get; private set; }

    /// <summary>Something holds it: it hits nothing and doesn't age.</summary>
    public bool projectilePaused { get; private set; }

    /// <summary>What it hit last.</summary>
    [BeginsAnew("it lies armed, and counts anew")] public SceneObject? objectToDamage { get; private set; }

    /// <summary>The projectile's own handlers answer what happens to it, instead of the usual impact.</summary>
    internal virtual bool hasAbility => currentProjectileInfo.projectileWithAbility;

    /// <summary>
    /// Makes a projectile, or takes up one that has done its work. Null, with a line in the log, if the template is none.
    /// </summary>
    public static projectileSystem? create(SceneObject template, Vector3 position, Quaternion rotation)
    {
        SceneObject made = spareObjects.Take(template, position, rotation);
        if (made.Get<projectileSystem>() is { } projectile)
        {
            projectile.launch.renew();
            return projectile;
        }

        template.Scene.Log.Error($"the projectile \"{template.Name}\" has no projectileSystem");
        made.DestroyNow();
        return null;
    }

    public void setProjectileInfo(projectileInfo info)
    {
        if (!useCustomValues)
        {
            currentProjectileInfo = info;
            return;
        }

        // Whose shot it is, and whom it may hurt, no template can know.
        currentProjectileInfo.owner = currentProjectileInfo.owner.OrNull() ?? info.owner;
        currentProjectileInfo.forwardDirection = info.forwardDirection;
        if (currentProjectileInfo.targetToDamageLayer == LayerMask.Nothing)
        {
            currentProjectileInfo.targetToDamageLayer = info.targetToDamageLayer;
            currentProjectileInfo.targetForScorchLayer = info.targetForScorchLayer;
        }
    }

    public void setProjectileOnwer(SceneObject? owner) => currentProjectileInfo.owner = owner;

    public void setTargetToDamageLayer(LayerMask newLayer) => currentProjectileInfo.targetToDamageLayer = newLayer;

    internal void rememberHit(SceneObject target) => objectToDamage = target;

    /// <summary>It hits nothing any more.</summary>
    internal void becomeSpent() => projectileUsed = true;

    /// <summary>Something holds it, until it flies on.</summary>
    internal void pause()
    {
        projectilePaused = true;
        body.stop();
    }

    /// <summary>What it met stops it no longer.</summary>
    internal void flyOn(Vector3 velocity)
    {
        projectileUsed = projectilePaused = false;
        body.letGo();
        body.fly(velocity);
    }

    /// <summary>Nothing of its last flight is left.</summary>
    internal void beginAnew()
    {
        projectileUsed = projectilePaused = false;
        objectToDamage = null;
    }

    protected override void OnCreate() => launch.find();

    protected override void OnStart() => launch.startBullet();

    protected override void OnFrame()
    {
        launch.startBullet();
        homing.steer();
        path.fly();
        instant.wait();
        if (!lifetime.pass())
        {
            hold.watchParent();
        }
    }

    protected override void OnStep() => path.lookBack();

    /// <summary>What it met on its way there comes first, such as the plate before whoever it touches now.</summary>
    protected override void OnTriggerEnter(Collider other)
    {
        path.lookBack();
        impact.checkSurface(other);
    }
}
