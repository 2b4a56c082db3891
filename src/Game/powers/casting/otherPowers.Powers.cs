namespace Tarnwick.Game;

public sealed partial class otherPowers
{
    /// <summary>One power: a shot, or an event of the level.</summary>
    public sealed class Powers : triggerSettings, INames
    {
        static string INames.Kind => "power";

        static IEnumerable<string>? INames.In(NameScope place) =>
            place.FindAll<otherPowers>().SelectMany(static owner => owner.shootsettings.powersList).Select(static power => power.Name);

        /// <summary>As many digits has a keyboard. What lies beyond shares the last of them, the 0.</summary>
        internal const int Digits = 10;

        /// <summary>The template of what it casts.</summary>
        public SceneObject? projectile;

        public Texture? texture;

        /// <summary>The character has it now.</summary>
        public bool powerEnabled = true;

        /// <summary>The power has a place in the power wheel.</summary>
        [NotLevelData] public bool powerAssigned;

        /// <summary>The player took it off the wheel, and can put it back.</summary>
        [NotLevelData] internal bool isPutAside;

        /// <summary>Energy for each shot.</summary>
        [Within(0, 1000000000.0)] public float amountPowerNeeded;

        public bool useRecoil = true;
        public float recoilSpeed = 10f;
        public float recoilAmount = 0.1f;

        /// <summary>The fire button raises the events below instead of casting something.</summary>
        public bool powerWithAbility;

        /// <summary>Told to a player who casts it and it finds nothing that it could act on.</summary>
        public string inVain = "";

        /// <summary>The power's fireRate counts also if it isn't automatic.</summary>
        public bool useFireRate;

        /// <summary>A shot costs energy and is heard, but only raises this event.</summary>
        public bool useEventToCall;
        public SceneEvent eventToCall = new();

        /// <summary>How many targets a power that locks on them can take at once.</summary>
        [Within(0, 100)] public int homingProjectilesMaxAmount;

        public int impactDecalIndex;

        public bool useShake;
        public bool useShakeInFirstPerson;
        public bool useShakeInThirdPerson;

        /// <summary>Both views shake like the third person's.</summary>
        public bool sameValueBothViews;
        public IKWeaponSystem.weaponShotShakeInfo? thirdPersonShakeInfo;
        public IKWeaponSystem.weaponShotShakeInfo? firstPersonShakeInfo;
    }
}
