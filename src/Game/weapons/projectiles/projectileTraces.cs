namespace Tarnwick.Game;

/// <summary>What an impact leaves to be seen and heard: that of the surface, or else the shot's own.</summary>
public sealed class projectileTraces : ComponentPart<projectileSystem>
{
    public bool impactParticlesCreated { get; private set; }

    /// <summary>What it leaves marks on: whatever it may hit, unless its shooter says otherwise.</summary>
    private LayerMask layers => Owner.currentProjectileInfo is var shot && shot.targetForScorchLayer != LayerMask.Nothing
        ? shot.targetForScorchLayer
        : shot.targetToDamageLayer;

    public void setProjectileScorch()
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        SceneObject? target = Owner.objectToDamage.OrNull();
        bool isAnswered = target != null && decalManager.setImpactDecal(
            decalManager.checkIfHasDecalImpact(target), Object, target, shot.scorchRayCastDistance, layers);
        // What the shot brings itself tells what shot it was, whatever it hit.
        createImpactSound();
        creatImpactParticles();
        if (target != null && applyDamage.getCharacterOrVehicle(target) == null)
        {
            noise.makeStrike(Transform.Position);
        }

        if (!isAnswered || shot.isExplosive)
        {
            if (target != null && shot.scorch.IsAlive() && findSurface(out RayHit hit))
            {
                decalManager.setScorch(Transform.Rotation, shot.scorch, hit, target);
            }
        }
    }

    public void createImpactSound() => passingSounds.Play(Scene, Owner.currentProjectileInfo.impactSoundEffect, Transform.Position);

    /// <summary>Once.</summary>
    public void creatImpactParticles()
    {
        if (!impactParticlesCreated && Owner.currentProjectileInfo.impactParticles is { } template && template.IsAlive())
        {
            impactParticlesCreated = true;
            Scene.Copy(template, Transform.Position, Transform.Rotation, Transform);
        }
    }

    /// <summary>What the projectile sticks in or leaves its mark on.</summary>
    internal bool findSurface(out RayHit hit) => surfacePlace.FindEntry(
        Transform, Owner.objectToDamage.OrNull(), Owner.currentProjectileInfo.scorchRayCastDistance, layers, out hit);
}
