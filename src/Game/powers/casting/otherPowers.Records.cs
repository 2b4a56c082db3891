namespace Tarnwick.Game;

public sealed partial class otherPowers
{
    /// <summary>The shoulder over which powers are aimed.</summary>
    public enum sideToAim
    {
        Left = -1,
        Right = 1,
    }

    /// <summary>What the character may do with its powers.</summary>
    public sealed class powersSettings
    {
        /// <summary>Running may start while crouching.</summary>
        public bool runOnCrouchEnabled;
        public bool aimModeEnabled;
        public bool shieldEnabled;

        /// <summary>Taking close objects along by thought.</summary>
        public bool grabObjectsEnabled;
        public bool shootEnabled;

        /// <summary>The player chooses among the powers.</summary>
        public bool changePowersEnabled;

        /// <summary>Shown while a power is aimed.</summary>
        public SceneObject? cursor;

        /// <summary>Worn while running, by those who run up walls.</summary>
        public Material? runMat;

        /// <summary>What can be run up.</summary>
        public LayerMask layer;

        /// <summary>Whoever runs up walls draws trails.</summary>
        public bool trailsActive = true;

        /// <summary>Shows how hard carried objects will be thrown.</summary>
        public Slider? slider;

        /// <summary>Shows the energy.</summary>
        public Slider? powerBar;
        public float grabRadius = 10f;
        [NameOf<TagName>] public List<string> ableToGrabTags = [];

        /// <summary>The shield.</summary>
        public SceneObject? shield;
    }

    public sealed class aimSettings
    {
        public sideToAim aimSide = sideToAim.Right;

        /// <summary>Left out, they are the hands of the figure.</summary>
        public SceneObject? leftHand;
        public SceneObject? rightHand;

        /// <summary>The hand that casts in third person.</summary>
        [NotLevelData] public SceneObject? handActive;
    }

    public sealed class shootSettings
    {
        public List<Powers> powersList = [];

        /// <summary>What the shots hurt.</summary>
        public LayerMask targetToDamageLayer;

        /// <summary>The energy at the start, which is also its limit.</summary>
        [Within(0, 1000000000.0)] public float powerAmount;

        /// <summary>The highest number key, where 10 and more are the 0. Without a slot there is no power.</summary>
        [Within(0, 40)] public int powersSlotsAmount;

        /// <summary>Energy a second while the shield is up.</summary>
        public float powerUsedByShield;

        /// <summary>Shown for a moment when another power is chosen.</summary>
        public RawImage? selectedPowerIcon;

        /// <summary>Shows the current power.</summary>
        public RawImage? selectedPowerHud;

        /// <summary>Where shots start. Left out, it is made in the hand.</summary>
        public Transform? shootZone;

        /// <summary>Where it lies before the camera in first person.</summary>
        public Transform? firstPersonShootPosition;

        /// <summary>Where a swipe changes the power, in units of the canvas.</summary>
        public Vector2 touchZoneSize = new(3f, 3f);

        /// <summary>To the side, in the same units.</summary>
        public float minSwipeDist = 20f;

        /// <summary>The middle of that zone. It is hidden from those who have no power to choose.</summary>
        public Element? hudZone;
    }
}
