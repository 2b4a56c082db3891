namespace Tarnwick.Game;

/// <summary>What a level says about the weapons of a vehicle.</summary>
public sealed partial class vehicleWeaponSystem
{
    /// <summary>A mounted weapon, and what its shots are made of.</summary>
    public sealed class vehicleWeapons : shotSettings
    {
        /// <summary>Also the name by which ammunition is known.</summary>
        public string Name = "";

        /// <summary>The key that chooses it.</summary>
        public int numberKey;
        public bool enabled = true;

        /// <summary>In levels how much a clip holds, then how much is in it.</summary>
        public int clipSize;
        public int remainAmmo;
        public bool infiniteAmmo;
        public bool startWithEmptyClip;

        /// <summary>What was left in the clip is lost.</summary>
        public bool removePreviousAmmoOnClip;
        public bool autoReloadWhenClipEmpty = true;
        public float reloadTime = 1f;
        public bool useAmmoLimit;
        public int ammoLimit;
        public AudioClip? reloadSoundEffect;

        /// <summary>Fires as long as the trigger is held.</summary>
        public bool automatic;

        /// <summary>Seconds between shots.</summary>
        public float fireRate = 0.2f;

        /// <summary>The object that carries it, with its beam and the clip that moves it.</summary>
        public SceneObject? weapon;
        public string animation = "";

        /// <summary>Its barrels: each sends its own shot.</summary>
        public List<Transform> projectilePosition = [];
        public SceneObject? projectileToShoot;

        /// <summary>Is seen in the weapon at hand while its next shot is ready.</summary>
        public SceneObject? projectileModel;
        public int projectilesPerShoot = 1;
        public bool useProjectileSpread;

        /// <summary>Degrees.</summary>
        public float spreadAmount;

        /// <summary>A beam, see <see cref="vehicleLaser"/>.</summary>
        public bool isLaser;

        /// <summary>Shoots where it points, not where the driver looks.</summary>
        public bool fireWeaponForward;

        /// <summary>Thrown so that it arrives at the aimed place.</summary>
        public bool useParableSpeed;

        /// <summary>Its way is shown before it is thrown, see <see cref="throwPreview.parable"/>.</summary>
        public bool activateLaunchParable;

        /// <summary>Tags of those on whom it locks, or whom it seeks.</summary>
        public List<string> tagToLocate = [];
        public string locatedEnemyIconName = "Enemy";
        public int impactDecalIndex = -1;

        /// <summary>Fires by itself as soon as somebody with one of these tags is aimed at.</summary>
        public bool autoShootOnTag;
        public List<string> autoShootTagList = [];

        /// <summary>At whatever lies on these layers, too.</summary>
        public bool shootAtLayerToo;
        public LayerMask layerToAutoShoot;
        public float maxDistanceToRaycast = 100f;
        public AudioClip? shootSoundEffect;

        /// <summary>Metres over which <see cref="noiseDetectionLayer"/> hears each shot.</summary>
        public float noiseRadius;
        public LayerMask noiseDetectionLayer;

        /// <summary>A burst at each barrel.</summary>
        public SceneObject? muzzleParticles;
        public bool ejectShellOnShot;
        public SceneObject? shell;
        public List<Transform> shellPosition = [];
        public float shellEjectionForce = 200f;
        public List<AudioClip> shellDropSoundList = [];

        /// <summary>Pushes the vehicle back.</summary>
        public bool applyForceAtShoot;

        /// <summary>As the driver sees it: right, up, ahead.</summary>
        public Vector3 forceDirection = new(0f, 0f, -1f);

        /// <summary>Metres a second.</summary>
        public float forceAmount;
        public shakeSettingsInfo shootShakeInfo = new();

        /// <summary>A picture in place of the ring.</summary>
        public bool useCustomReticle;
        public Texture? customReticle;
        public bool useCustomReticleColor;
        public Colour customReticleColor = Colour.White;
        public bool useCustomReticleSize;
        public Vector2 customReticleSize = new(60f, 60f);

        /// <summary>The mark is hidden so many seconds after a shot.</summary>
        public bool disableWeaponCursorWhileNotShooting;
        public float delayToDisableWeaponCursor;

        /// <summary>Game time of the last shot.</summary>
        [NotLevelData] public double lastShoot = double.NegativeInfinity;

        /// <summary>Game time from which on the next shot is seen.</summary>
        [NotLevelData] public double loaded;
        [NotLevelData] public int ammoPerClip;
        [NotLevelData] public int auxRemainAmmo;
    }
}
