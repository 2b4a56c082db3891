namespace Tarnwick.Game;

/// <summary>How something is fired, a weapon or a power: what its button does, whom it takes as targets, and what is seen and heard where the shot begins.</summary>
[CopiesFields]
public abstract partial class triggerSettings : shotSettings
{
    /// <summary>The key by which lists, events, the inventory and saved games find it.</summary>
    public string Name = "";

    /// <summary>The number key that chooses it, and its place in the order.</summary>
    public int numberKey;

    /// <summary>Holding the fire button keeps firing.</summary>
    public bool automatic;

    /// <summary>One press fires burstAmount shots in a row.</summary>
    public bool useBurst;

    /// <summary>Shots per burst.</summary>
    [Within(0, 1000)] public int burstAmount;

    /// <summary>Seconds that must have passed since the last shot, strictly.</summary>
    [Within(0, 600)] public float fireRate;

    /// <summary>Projectiles are turned by random angles.</summary>
    public bool useProjectileSpread;

    /// <summary>Largest angle in degrees per axis. Some weapons have another one for third person.</summary>
    public float spreadAmount;

    /// <summary>Where the fire button raises events, downButtonAction is raised when it is pressed.</summary>
    public bool useDownButton;
    public SceneEvent downButtonAction = new();

    /// <summary>And upButtonAction when it is let go, or when the character has to stop.</summary>
    public bool useUpButton;
    public SceneEvent upButtonAction = new();

    /// <summary>Raise secondaryAction on the secondary-action input.</summary>
    public bool useSecondaryAction;
    public SceneEvent secondaryAction = new();

    /// <summary>Fires by itself at whoever has one of these tags and is aimed at.</summary>
    public bool autoShootOnTag;
    public LayerMask layerToAutoShoot;
    public List<string> autoShootTagList = [];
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
    public List<string> tagToLocate = [];

    /// <summary>Show the arc preview while aiming in third person.</summary>
    public bool activateLaunchParableThirdPerson;

    /// <summary>Show it in first person.</summary>
    public bool activateLaunchParableFirstPerson;

    /// <summary>Launched projectiles get the arc speed toward the aimed point.</summary>
    public bool useParableSpeed;

    /// <summary>Without arc speed, launched projectiles are pushed along its forward axis.</summary>
    public Transform? parableDirectionTransform;

    /// <summary>The shot sound.</summary>
    public AudioClip? shootSoundEffect;

    /// <summary>Others of the same kind, so that no two in a row sound alike.</summary>
    public List<AudioClip> moreShootSoundEffects = [];

    /// <summary>Particles at the muzzle or the hand, for each shot.</summary>
    public SceneObject? shootParticles;

    /// <summary>Each shot switches muzzleFlahsLight on for muzzleFlahsDuration seconds.</summary>
    public bool useMuzzleFlash;
    public Light? muzzleFlahsLight;
    public float muzzleFlahsDuration;

    /// <summary>Fires as the other does, but raises none of its events for buttons.</summary>
    public void copyTrigger(triggerSettings from)
    {
        copyFields(from);
        useDownButton = useUpButton = useSecondaryAction = false;
    }
}
