namespace Tarnwick.Game;

/// <summary>
/// What is said of everything that fires, in hands, on vehicles and as a power: its name and pace, at whom, and how it kicks and sounds.
/// </summary>
public abstract class firingSettings : shotSettings
{
    /// <summary>The key by which lists, events, the inventory and saved games find it.</summary>
    public string Name = "";

    /// <summary>The number key that chooses it, and its place in the order.</summary>
    public int numberKey;

    /// <summary>Holding the fire button keeps firing.</summary>
    public bool automatic;

    /// <summary>Seconds that must have passed since the last shot, strictly.</summary>
    [Within(0, 600)] public float fireRate;

    /// <summary>Projectiles are turned by random angles.</summary>
    public bool useProjectileSpread;

    /// <summary>Largest angle in degrees per axis. Some weapons have another one for third person.</summary>
    public float spreadAmount;

    /// <summary>Fires by itself at whoever has one of these tags and is aimed at.</summary>
    public bool autoShootOnTag;
    public LayerMask layerToAutoShoot;
    [NameOf<TagName>] public List<string> autoShootTagList = [];
    public float maxDistanceToRaycast;

    /// <summary>And at anything on layerToAutoShoot.</summary>
    public bool shootAtLayerToo;

    /// <summary>After a shot the character gets an external force.</summary>
    public bool applyForceAtShoot;

    /// <summary>Weights of the camera's right, up and forward axes.</summary>
    public Vector3 forceDirection;

    /// <summary>Length factor of that force.</summary>
    public float forceAmount;

    /// <summary>Screen-marker icon kind put on each locked target.</summary>
    public string locatedEnemyIconName = "Homing Located Enemy";

    /// <summary>Tags of objects that homing lock-on and seeker search accept.</summary>
    [NameOf<TagName>] public List<string> tagToLocate = [];

    /// <summary>Launched projectiles get the arc speed toward the aimed point.</summary>
    public bool useParableSpeed;

    /// <summary>Without arc speed, launched projectiles are pushed along its forward axis.</summary>
    public Transform? parableDirectionTransform;

    /// <summary>The shot sound.</summary>
    public AudioClip? shootSoundEffect;

    /// <summary>Each shot switches muzzleFlahsLight on for muzzleFlahsDuration seconds.</summary>
    public bool useMuzzleFlash;
    public Light? muzzleFlahsLight;
    public float muzzleFlahsDuration;

    protected firingSettings()
    {
        impactForceToVehiclesMultiplier = 1f;
        applyExplosionForceToVehicles = true;
        explosionForceToVehiclesMultiplier = 0.2f;
    }
}
