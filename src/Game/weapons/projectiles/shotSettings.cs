namespace Tarnwick.Game;

/// <summary>What every shot is made of, whoever fires it: how it flies and what it does where it hits.</summary>
[CopiesFields]
public abstract partial class shotSettings
{
    /// <summary>Steers toward its target: pressing fire locks targets, letting go shoots at them.</summary>
    public bool isHommingProjectile;

    /// <summary>Steers toward the nearest target in view.</summary>
    public bool isSeeker;

    /// <summary>Seconds until the projectile learns its target.</summary>
    public float waitTimeToSearchTarget;

    /// <summary>Looks along the way of each step, so that even a thin plate stops a fast projectile.</summary>
    public bool useRaycastCheckingOnRigidbody;

    /// <summary>An instant shot: a ray decides at once what is hit, and nothing flies.</summary>
    public bool useRayCastShoot;

    /// <summary>An instant shot hits after a delay, as if something had flown.</summary>
    public bool useRaycastShootDelay;

    /// <summary>Seconds until an instant shot hits, unless the distance decides.</summary>
    public float raycastShootDelay;

    /// <summary>The delay follows from the distance and delayWithDistanceSpeed.</summary>
    public bool getDelayWithDistance;

    /// <summary>Metres a second at which an instant shot seems to travel.</summary>
    public float delayWithDistanceSpeed;

    /// <summary>The longest delay by distance; 0 sets no limit.</summary>
    public float maxDelayWithDistance;

    /// <summary>During a delayed instant shot the tracer travels toward the hit point and is stopped when the impact is resolved.</summary>
    public bool useFakeProjectileTrails;

    /// <summary>Hit points that an impact costs.</summary>
    [Within(0, 1000000000.0)] public float projectileDamage;

    /// <summary>Metres a second.</summary>
    [Within(0, 10000)] public float projectileSpeed;

    /// <summary>Impact force: forward axis x this value x mass of the body pushed.</summary>
    public float impactForceApplied;

    /// <summary>Mode of the impact force, of the explosion forces and of the black hole's pull.</summary>
    public ForceMode forceMode;

    /// <summary>
    /// Choose the body to push through the damage router's force lookup, which reaches vehicles and characters' bodies, instead of
    /// pushing only free bodies.
    /// </summary>
    public bool applyImpactForceToVehicles;

    /// <summary>Extra factor on the impact force when the object hit belongs to a vehicle.</summary>
    public float impactForceToVehiclesMultiplier;

    /// <summary>The projectile is of a special kind, whose own component answers impacts.</summary>
    public bool projectileWithAbility;

    /// <summary>Impact sound.</summary>
    public AudioClip? impactSoundEffect;

    /// <summary>The mark for surfaces that have none of their own.</summary>
    public SceneObject? scorch;

    /// <summary>Flies along.</summary>
    public SceneObject? projectileParticles;

    /// <summary>Appears once, at the impact.</summary>
    public SceneObject? impactParticles;

    /// <summary>Explodes at impact (or when its lifetime runs out before any impact), pushing outward.</summary>
    public bool isExplosive;

    /// <summary>Pulls inward instead of pushing outward; with isExplosive it does both.</summary>
    public bool isImplosive;
    public float explosionForce;
    [Within(0, 1000)] public float explosionRadius;

    /// <summary>The explosion happens explosionDelay seconds after the trigger.</summary>
    public bool useExplosionDelay;

    /// <summary>Seconds until the explosion.</summary>
    public float explosionDelay;

    /// <summary>Hit points that everything within the radius loses.</summary>
    public float explosionDamage;

    /// <summary>The explosion pushes characters that allow it into ragdoll.</summary>
    public bool pushCharacters;

    /// <summary>The explosion may hurt the owner.</summary>
    public bool canDamageProjectileOwner;

    /// <summary>Explosion forces go through the damage router's force lookup (vehicles and characters' bodies included).</summary>
    public bool applyExplosionForceToVehicles;
    public float explosionForceToVehiclesMultiplier;

    /// <summary>Impact kills instead of damaging.</summary>
    public bool killInOneShot;

    /// <summary>Spent and lost projectiles vanish after their time. Without it they stay for ever.</summary>
    public bool useDisableTimer;

    /// <summary>Seconds until a projectile that hit nothing vanishes.</summary>
    public float noImpactDisableTimer;

    /// <summary>Seconds the spent projectile lingers after its impact or explosion.</summary>
    public float impactDisableTimer;

    /// <summary>How far behind an impact a surface is looked for that takes the mark. Without it there are no marks.</summary>
    public float scorchRayCastDistance;

    /// <summary>Thrown as a body that falls, instead of flying straight to the aimed point.</summary>
    public bool launchProjectile;

    /// <summary>Sticks to the surface at impact.</summary>
    public bool adhereToSurface;

    /// <summary>When sticking to a character with ragdoll body parts, it sticks to the nearest part.</summary>
    public bool adhereToLimbs;

    /// <summary>Gravity from launch.</summary>
    public bool useGravityOnLaunch;

    /// <summary>Gravity switched on at impact (unless it sticks).</summary>
    public bool useGraivtyOnImpact;

    /// <summary>Piercing: passes through objects, counting them.</summary>
    public bool breakThroughObjects;

    /// <summary>A piercing projectile is never spent by its count.</summary>
    public bool infiniteNumberOfImpacts;

    /// <summary>Objects a piercing projectile may hit before it is spent.</summary>
    public int numberOfImpacts;

    /// <summary>A piercing projectile may hit and count the same character, vehicle or object again.</summary>
    public bool canDamageSameObjectMultipleTimes;

    /// <summary>Impact starts damage over time on the object hit.</summary>
    public bool damageTargetOverTime;

    /// <summary>Seconds before the first tick.</summary>
    public float damageOverTimeDelay;

    /// <summary>Seconds the damage over time lasts.</summary>
    public float damageOverTimeDuration;

    /// <summary>Damage per tick.</summary>
    public float damageOverTimeAmount;

    /// <summary>Seconds between ticks.</summary>
    public float damageOverTimeRate;

    /// <summary>The damage over time continues until death.</summary>
    public bool damageOverTimeToDeath;

    /// <summary>Impact stops a running damage over time on the object hit.</summary>
    public bool removeDamageOverTimeState;

    /// <summary>Impact sedates the character hit.</summary>
    public bool sedateCharacters;

    /// <summary>Seconds before the sedation takes effect.</summary>
    public float sedateDelay;

    /// <summary>A weak spot hit shortens the sedation delay.</summary>
    public bool useWeakSpotToReduceDelay;

    /// <summary>The sedation lasts until the character is damaged.</summary>
    public bool sedateUntilReceiveDamage;

    /// <summary>Seconds of sedation.</summary>
    public float sedateDuration;

    /// <summary>Impact pushes the character hit.</summary>
    public bool pushCharacter;

    /// <summary>Impulse strength on a dead character's part, a loose body or a vehicle.</summary>
    public float pushCharacterForce;

    /// <summary>Push strength when a living character with ragdoll is thrown into ragdoll.</summary>
    public float pushCharacterRagdollForce;

    public void copyShot(shotSettings from) => copyFields(from);
}
