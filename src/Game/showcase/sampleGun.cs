namespace Tarnwick.Game;

/// <summary>Hits what stands before it: the least that a weapon has to do to hurt somebody.</summary>
[ActsOnce]
public sealed class sampleGun : Component
{
    public float damage = 10f;
    public float range = 30f;
    public LayerMask layers;

    /// <summary>Fires by itself, this often; 0 waits for <see cref="fire"/>.</summary>
    public float secondsBetweenShots;

    /// <summary>Poisons instead: so many points every half second, for three seconds, after one.</summary>
    public bool isPoisonous;

    private LineRenderer? trace;
    private SceneObject? bullet;
    private double lastShot;

    public void fire()
    {
        lastShot = Time.Now;
        Vector3 muzzle = Transform.Position, direction = Transform.Forward;
        bool hits = Physics.RayCast(muzzle, direction, out RayHit hit, range, layers);
        draw(muzzle, hits ? hit.Point : muzzle + (direction * range));
        Get<AudioSource>()?.Play();
        if (hits)
        {
            bullet = bullet.OrNull() ?? Scene.Create("Bullet", Transform);
            bullet.Transform.SetPose(hit.Point, Transform.Rotation);
            decalManager.setImpactDecal(
                decalManager.checkIfHasDecalImpact(hit.Object), bullet, hit.Object, projectileRayDistance: 2f, layers);
        }

        if (hits && isPoisonous)
        {
            applyDamage.setDamageTargetOverTimeState(hit.Object, 1f, 3f, damage, 0.5f, damageOverTimeToDeath: false);
        }
        else if (hits)
        {
            // Every shot is a hit of its own, so none may count as a repetition of the one before.
            applyDamage.checkHealth(
                Object, hit.Object, damage, direction, hit.Point, Object, damageConstant: true, searchClosestWeakSpot: true);
        }
    }

    protected override void OnFrame()
    {
        trace.OrNull()?.Enabled = Time.Now < lastShot + 0.06f;
        if (secondsBetweenShots > 0f && Time.Now > lastShot + secondsBetweenShots)
        {
            fire();
        }
    }

    private void draw(Vector3 from, Vector3 to)
    {
        trace = trace.OrNull() ?? Object.Add<LineRenderer>(static line => line.StartWidth = line.EndWidth = 0.03f);
        trace.PointCount = 2;
        trace.SetPoint(0, from);
        trace.SetPoint(1, to);
    }
}
