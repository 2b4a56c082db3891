namespace Tarnwick.Game;

/// <summary>How often the beam hurts what it touches.</summary>
public sealed class weaponLaserHarm : ComponentPart<weaponLaser>
{
    /// <summary>Hit points at a time. Without a rate, and before it holds, that is for each 60th of a second.</summary>
    public float laserDamage = 0.3f;

    /// <summary>Hurts without a break at first, then at a rate.</summary>
    public bool useMinTimeToUseLaserDamageRate;

    /// <summary>Seconds until the rate holds.</summary>
    public float minTimeToUseLaserDamageRate;

    /// <summary>Seconds between two hits, whatever they hit.</summary>
    public float laserDamageRate;

    private bool laserActivePreviously;
    private double lastTimeLaserActive;
    private double lastTimeLaserDamage;

    /// <param name="laserDirection">From the target back along the beam.</param>
    public void damageTarget(SceneObject? objectToDamage, Vector3 laserDirection, Vector3 hitPoint)
    {
        if (objectToDamage.IsAlive() && friendlyFire.isStray(Owner.player, objectToDamage))
        {
            return;
        }

        float damage = laserDamage * Time.Delta * 60f;
        if (useMinTimeToUseLaserDamageRate && Time.Now >= lastTimeLaserActive + minTimeToUseLaserDamageRate)
        {
            if (Time.Now <= lastTimeLaserDamage + laserDamageRate)
            {
                return;
            }

            lastTimeLaserDamage = Time.Now;
            damage = laserDamage;
        }

        applyDamage.checkHealth(
            Object, objectToDamage, damage, -laserDirection, hitPoint,
            Owner.player.OrNull(), damageConstant: true, searchClosestWeakSpot: true);
    }

    internal void noticeSwitch(bool state)
    {
        if (state && !laserActivePreviously)
        {
            lastTimeLaserActive = Time.Now;
        }

        laserActivePreviously = state;
    }
}
