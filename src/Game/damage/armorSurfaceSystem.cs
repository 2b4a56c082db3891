namespace Tarnwick.Game;

/// <summary>Armour in which projectiles stick, and which can throw them all back. Its colliders are on the layer "Armor Surface".</summary>
public sealed class armorSurfaceSystem : Component
{
    private readonly List<projectileSystem> projectilesStored = [];

    public bool armorActive = true;

    /// <summary>Who is credited with what flies back; the object itself when empty.</summary>
    public SceneObject? armorOwner;

    /// <summary>Heard and seen where something sticks.</summary>
    public AudioClip? catchSound;
    public SceneObject? catchParticles;

    /// <summary>Hangs on what sticks, and flies back with it.</summary>
    public SceneObject? caughtLook;

    /// <summary>Something sticks in it now.</summary>
    internal bool holdsSomething => projectilesStored.Exists(static shot => shot.IsAlive() && shot.projectilePaused);

    public bool isArmorEnabled() => armorActive;

    public void addProjectile(projectileSystem newProjectile)
    {
        if (!projectilesStored.Contains(newProjectile))
        {
            projectilesStored.Add(newProjectile);
            answer(newProjectile.Transform.Position, -newProjectile.Transform.Forward);
            if (caughtLook.IsAlive() && newProjectile.Object.Find(caughtLook.Name) == null)
            {
                Scene.Copy(caughtLook, newProjectile.Transform.Position, newProjectile.Transform.Rotation, newProjectile.Transform);
            }
        }
    }

    /// <summary>It flew back, and other armour has it now.</summary>
    internal void forget(projectileSystem projectile) => projectilesStored.Remove(projectile);

    /// <summary>Heard and seen where something strikes it.</summary>
    internal void answer(Vector3 place, Vector3 direction)
    {
        Get<AudioSource>()?.PlayOnce(catchSound);
        if (catchParticles.IsAlive())
        {
            particleEmitters.Emit(catchParticles, decalManager.decalParent(), place, direction, Object);
        }
    }

    /// <summary>Each flies at its own shooter, or at this point when that one is gone. They stay known, and can be thrown again.</summary>
    [ActsOnce]
    public void throwProjectilesStored(Vector3 throwDirection)
    {
        projectilesStored.RemoveAll(static projectile => !projectile.IsAlive());
        foreach (projectileSystem projectile in projectilesStored)
        {
            projectile.returnBullet(throwDirection, armorOwner);
        }
    }

    protected override void OnStart() => armorOwner = armorOwner.OrNull() ?? Object;
}
