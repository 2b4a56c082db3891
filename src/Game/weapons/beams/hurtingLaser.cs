namespace Tarnwick.Game;

/// <summary>A beam that hurts what it touches, as long as it is on.</summary>
public abstract class hurtingLaser : laser
{
    public LayerMask layer;

    /// <summary>Shown where the beam ends.</summary>
    public SceneObject? hitParticles;

    /// <summary>Sparks, which fly out of the surface that is hit.</summary>
    public SceneObject? hitSparks;

    /// <summary>Hit points for each 60th of a second.</summary>
    public float laserDamage = 0.2f;

    /// <summary>Who is blamed for the damage.</summary>
    private protected abstract SceneObject? blamed { get; }

    private protected virtual bool find(out RayHit hit) =>
        Physics.Look(Transform.Position, Transform.Forward, out hit, float.PositiveInfinity, layer);

    private protected void shine()
    {
        bool isHit = find(out RayHit hit);
        laserDistance = isHit ? hit.Distance : Endless;
        hitSparks.OrNull()?.SetActive(isHit);
        hitParticles.OrNull()?.SetActive(isHit);
        if (isHit)
        {
            strike(hit);
        }

        if (lRenderer.IsAlive())
        {
            lRenderer.PointCount = 2;
            lRenderer.SetPoint(1, Vector3.UnitZ * laserDistance);
        }

        animateLaser();
    }

    private void strike(in RayHit hit)
    {
        if (hitParticles.IsAlive())
        {
            hitParticles.Transform.SetPose(Vector3.Lerp(hit.Point, Transform.Position, 0.02f), Quaternion.Identity);
        }

        if (hitSparks.IsAlive())
        {
            hitSparks.Transform.SetPose(hit.Point, Rotation.Look(hit.Normal, Transform.Up));
        }

        if (friendlyFire.isStray(blamed, hit.Object))
        {
            return;
        }

        applyDamage.checkHealth(
            Object, hit.Object, laserDamage * Time.Delta * 60f, -Transform.Forward, hit.Point - (hit.Normal * 0.25f), blamed,
            damageConstant: true, searchClosestWeakSpot: true);
    }
}
