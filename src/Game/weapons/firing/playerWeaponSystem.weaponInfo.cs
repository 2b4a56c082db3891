namespace Tarnwick.Game;

public sealed partial class playerWeaponSystem
{
    /// <summary>What a weapon is and how it fires.</summary>
    public partial class weaponInfo : shotSettings
    {
        /// <summary>The key by which lists, the inventory and saved games find the weapon.</summary>
        public string Name = "";

        /// <summary>The weapon's slot key for number-key selection.</summary>
        public int numberKey;

        /// <summary>Icon of the weapon wheel and inventory.</summary>
        public Texture? weaponIcon;

        /// <summary>Icon of the inventory quick slot (accessor).</summary>
        public Texture? weaponInventorySlotIcon;

        /// <summary>Icon shown by the weapons manager's HUD.</summary>
        public Texture? weaponIConHUD;
        public bool showWeaponNameInHUD = true;
        public bool showWeaponIconInHUD = true;
        public bool showWeaponAmmoSliderInHUD = true;
        public bool showWeaponAmmoTextInHUD = true;

        /// <summary>The weapons manager shows regularCustomReticle instead of the default reticle.</summary>
        public bool useCustomReticle;
        public Texture? regularCustomReticle;

        /// <summary>The weapons manager shows aimCustomReticle while aiming.</summary>
        public bool useAimCustomReticle;
        public Texture? aimCustomReticle;

        /// <summary>Holding the fire button keeps firing.</summary>
        public bool automatic;

        /// <summary>One press fires burstAmount shots in a row.</summary>
        public bool useBurst;

        /// <summary>Shots per burst.</summary>
        [Within(0, 1000)] public int burstAmount;

        /// <summary>Seconds that must have passed since the last shot, strictly.</summary>
        [Within(0, 600)] public float fireRate;

        /// <summary>Seconds from the start of the reload action to the refill, third person.</summary>
        public float reloadTimeThirdPerson = 1f;
        public float reloadTimeFirstPerson = 1f;

        /// <summary>Wait reloadDelayThirdPerson seconds after the reload movement starts.</summary>
        public bool useReloadDelayThirdPerson;
        public float reloadDelayThirdPerson;
        public bool useReloadDelayFirstPerson;
        public float reloadDelayFirstPerson;

        /// <summary>Wait preReloadDelayThirdPerson seconds before anything of the reload happens.</summary>
        public bool usePreReloadDelayThirdPerson;
        public float preReloadDelayThirdPerson;
        public bool usePreReloadDelayFirstPerson;
        public float preReloadDelayFirstPerson;

        /// <summary>Projectiles made at each muzzle point per shot.</summary>
        [Within(0, 100)] public int projectilesPerShoot;

        /// <summary>Aim along the weapon's own forward axis from the muzzle point instead of the camera ray.</summary>
        public bool fireWeaponForward;

        /// <summary>Projectiles are turned by random angles.</summary>
        public bool useProjectileSpread;

        /// <summary>Largest angle in degrees per axis, first person.</summary>
        public float spreadAmount;

        /// <summary>Third person uses spreadAmount too.</summary>
        public bool sameSpreadInThirdPerson;

        /// <summary>Largest angle, third person otherwise.</summary>
        public float thirdPersonSpreadAmount;

        /// <summary>Spread also applies while aiming in first person (otherwise none).</summary>
        public bool useSpreadAming;

        /// <summary>While aiming in first person the angle is lowerSpreadAmount.</summary>
        public bool useLowerSpreadAiming;
        public float lowerSpreadAmount;

        /// <summary>A shot makes the character visible to AI.</summary>
        public bool shootAProjectile;

        /// <summary>The fire button raises the ability events below.</summary>
        public bool weaponWithAbility;

        /// <summary>Raise downButtonAction on every fire request with the button down that passes the first check of the shot.</summary>
        public bool useDownButton;
        public SceneEvent downButtonAction = new();

        /// <summary>
        /// Raise holdButtonAction after every fire request on press or hold, and while a non-automatic weapon's fire button is held.
        /// </summary>
        public bool useHoldButton;
        public SceneEvent holdButtonAction = new();

        /// <summary>
        /// Raise upButtonAction on fire-button release (when the shot's first check passes), on every carry-state change and on every aim
        /// change while carried in third person.
        /// </summary>
        public bool useUpButton;
        public SceneEvent upButtonAction = new();
        public bool autoShootOnTag;
        public LayerMask layerToAutoShoot;
        public List<string> autoShootTagList = [];
        public float maxDistanceToRaycast;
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

        /// <summary>Show it while carried in first person and not aiming.</summary>
        public bool activateLaunchParableFirstPerson;

        /// <summary>Launched projectiles get the arc speed toward the aimed point.</summary>
        public bool useParableSpeed;

        /// <summary>Without arc speed, launched projectiles are pushed along its forward axis.</summary>
        public Transform? parableDirectionTransform;

        public weaponInfo()
        {
            impactForceToVehiclesMultiplier = 1f;
            canDamageProjectileOwner = true;
            applyExplosionForceToVehicles = true;
            explosionForceToVehiclesMultiplier = 0.2f;
        }
    }
}
