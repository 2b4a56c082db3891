namespace Tarnwick.Game;

/// <summary>What a level says about the weapons of a vehicle.</summary>
public sealed partial class vehicleWeaponSystem
{
    /// <summary>A mounted weapon, and what its shots are made of.</summary>
    public sealed partial class vehicleWeapons : firingSettings
    {
        [Part] internal readonly ammunitionSettings ammunition = new();

        public bool enabled = true;
        public float reloadTime = 1f;
        public AudioClip? reloadSoundEffect;

        /// <summary>The object that carries it, with its beam and the clip that moves it.</summary>
        public SceneObject? weapon;
        public string animation = "";

        /// <summary>The weapon's barrels: each sends its own shot.</summary>
        public List<Transform> projectilePosition = [];
        public SceneObject? projectileToShoot;

        /// <summary>Is seen in the weapon at hand while its next shot is ready.</summary>
        public SceneObject? projectileModel;
        [Within(0, 100)] public int projectilesPerShoot = 1;

        /// <summary>A beam, see <see cref="vehicleLaser"/>.</summary>
        public bool isLaser;

        /// <summary>Shoots where it points, not where the driver looks.</summary>
        public bool fireWeaponForward;

        /// <summary>The projectile's way is shown before it is thrown, see <see cref="throwPreview.parable"/>.</summary>
        public bool activateLaunchParable;
        public int impactDecalIndex = -1;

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

        /// <summary>Game time at which its flash goes out.</summary>
        [NotLevelData] public double darkAt = double.PositiveInfinity;

        /// <summary>Game time from which on the next shot is seen.</summary>
        [NotLevelData] public double loaded;

        public vehicleWeapons() => (fireRate, maxDistanceToRaycast, forceDirection) = (0.2f, 100f, new Vector3(0f, 0f, -1f));
    }
}
