namespace Tarnwick.Game;

/// <summary>A beam that hurts what it touches, as long as its object is on.</summary>
public sealed class enemyLaser : laser
{
    public LayerMask layer;

    /// <summary>Shown where the beam ends.</summary>
    public SceneObject? hitParticles;

    /// <summary>They fly out of the surface.</summary>
    public SceneObject? hitSparks;

    /// <summary>Hit points for each 60th of a second.</summary>
    public float laserDamage = 0.2f;

    private SceneObject? owner;

    /// <summary>Who is blamed for the damage.</summary>
    public void setOwner(SceneObject? newOwner) => owner = newOwner;

    protected override void OnStart() => StartRoutine(laserAnimation());

    protected override void OnFrame()
    {
        bool isHit = Physics.Look(Transform.Position, Transform.Forward, out RayHit hit, float.PositiveInfinity, layer);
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

        applyDamage.checkHealth(
            Object, hit.Object, laserDamage * Time.Delta * 60f, -Transform.Forward, hit.Point - (hit.Normal * 0.25f), owner.OrNull(),
            damageConstant: true, searchClosestWeakSpot: true);
    }
}
