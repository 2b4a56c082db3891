namespace Tarnwick.Game;

public sealed partial class health
{
    /// <summary>The floating bar, and where the mark of the dead may lie.</summary>
    public sealed class enemySettings
    {
        public bool useHealthSlider = true;

        /// <summary>The bar that floats over the head; none makes none.</summary>
        public SceneObject? enemyHealthSlider;
        public Vector3 sliderOffset = new(0f, 1f, 0f);

        /// <summary>What a scorch mark may lie on.</summary>
        public LayerMask layer;
        public string enemyName = "";
        public string allyName = "";
        public Colour enemySliderColor = new(1f, 0f, 0f);
        public Colour allySliderColor = new(0f, 1f, 0f);
        public Colour nameTextColor = Colour.Black;
    }

    public sealed class advancedSettingsClass
    {
        /// <summary>
        /// A hit counts as the part that it struck does: as its weak spot says, or the part itself. The nearest spot doesn't matter.
        /// </summary>
        public bool notHuman;
        public bool useWeakSpots;

        /// <summary>Left empty, humans get the usual ones: the head kills, trunk and upper limbs count double, lower limbs half.</summary>
        public List<weakSpot> weakSpots = [];

        /// <summary>Spots may have hit points of their own.</summary>
        public bool useHealthAmountOnSpotEnabled = true;
        public bool haveRagdoll;
        public bool allowPushCharacterOnExplosions = true;

        /// <summary>Hits of at least <see cref="minDamageToEnableRagdoll"/> raise <see cref="ragdollEvent"/>.</summary>
        public bool activateRagdollOnDamageReceived = true;
        public float minDamageToEnableRagdoll;
        public bool ragdollCanReceiveDamageOnImpact;
        public SceneEvent ragdollEvent = new();
    }

    /// <summary>A place on the body where hits take more, or less. The one nearest to the hit counts.</summary>
    public sealed class weakSpot
    {
        public string name = "";
        public Transform? spotTransform;
        public float damageMultiplier;
        public bool killedWithOneShoot;

        /// <summary>Only hits above <see cref="minValueToBeKilled"/> kill at once.</summary>
        public bool needMinValueToBeKilled;
        public float minValueToBeKilled;

        /// <summary>Of its mark in the scan visor. Left out, it tells what a hit does.</summary>
        public Colour weakSpotColor;

        /// <summary>When <see cref="damageFunction"/> is raised: at every hit, or at the one that kills.</summary>
        public bool sendFunctionWhenDamage;
        public bool sendFunctionWhenDie;
        public SceneEvent damageFunction = new();

        /// <summary>The spot has hit points of its own.</summary>
        public bool useHealthAmountOnSpot;
        public float healhtAmountOnSpot;
        public bool killCharacterOnEmtpyHealthAmountOnSpot;
        public SceneEvent eventOnEmtpyHealthAmountOnSpot = new();

        [NotLevelData]
        public bool healthAmountOnSpotEmtpy;
    }

    /// <summary>An event for hits of up to this size.</summary>
    public sealed class damageFunctionInfo
    {
        public string Name = "";
        public SceneEvent damageFunctionCall = new();
        public float damageRecived;
    }
}
