namespace Tarnwick.Game;

public sealed partial class playerWeaponSystem
{
    /// <summary>What a weapon is and how it fires.</summary>
    public partial class weaponInfo : triggerSettings, INames
    {
        static string INames.Kind => "weapon";

        static IEnumerable<string>? INames.In(NameScope place) =>
            place.FindAll<playerWeaponSystem>().Select(static weapon => weapon.weaponSettings.Name);

        [Part] internal readonly ammunitionSettings ammunition = new();
        [Part] internal readonly shotEffectSettings effects = new();
        [Part] internal readonly weaponPanelSettings panel = new();
        [Part] internal readonly weaponActionSettings actions = new();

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

        /// <summary>
        /// Does something else to what its bearer looks at than to hurt it: nothing turns his aim to enemies, and he always sees the mark.
        /// </summary>
        public bool isTool;

        /// <summary>
        /// Raise holdButtonAction after every fire request on press or hold, and while a non-automatic weapon's fire button is held.
        /// </summary>
        public bool useHoldButton;
        [SwitchedBy(nameof(useHoldButton))] public SceneEvent holdButtonAction = new();

        public weaponInfo() => canDamageProjectileOwner = true;
    }
}
