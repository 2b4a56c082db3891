namespace Tarnwick.Game;

public sealed partial class IKWeaponSystem
{
    /// <summary>Poses and habits of a weapon in one view.</summary>
    public sealed class IKWeaponInfo : weaponPoses
    {
        public dualWeaponInfo rightHandDualWeaopnInfo = new();
        public dualWeaponInfo leftHandDualWeaponInfo = new();

        /// <summary>Metres a second.</summary>
        public float drawWeaponMovementSpeed = 2f;

        /// <summary>Parts of the way a second, as all speeds below.</summary>
        public float aimMovementSpeed = 5f;
        public float crouchMovementSpeed = 5f;
        public bool useCrouchPosition;
        public float runMovementSpeed = 10f;
        public bool useRunPosition;
        public float changeOneOrTwoHandWieldSpeed = 5f;

        public bool hideCursorOnAming;
        public bool hideCursorOnCollision;
        public bool hideCursorOnRun;

        public bool checkSurfaceCollision;
        public float collisionMovementSpeed = 10f;

        public bool useSwayInfo = true;

        /// <summary>Running in first person widens or narrows the view.</summary>
        public bool useNewFovOnRun;
        public float changeFovSpeed;
        public float newFovOnRun;

        public bool useJumpPositions;
        public float jumpStartMovementSpeed = 3f;
        public float jumpEndtMovementSpeed = 3f;
        public float resetJumpMovementSped = 3f;
        public float delayAtJumpEnd = 0.4f;

        /// <summary>In first person, with a sight fitted.</summary>
        public bool useSightPosition;
        public Transform? sightPosition;
        public Transform? sightRecoilPosition;

        public bool canRunWhileCarrying = true;
        public bool canRunWhileAiming = true;
        public bool useNewCarrySpeed;
        public float newCarrySpeed;
        public bool useNewAimSpeed;
        public float newAimSpeed;

        /// <summary>In third person the weapon hangs in the hand that drew it, and swings with the arm, until it is aimed.</summary>
        public bool deactivateIKIfNotAiming;

        public bool weaponHasRecoil = true;
        public float recoilSpeed = 5f;
        public float endRecoilSpeed = 4f;
        public bool useExtraRandomRecoil;
        public bool useExtraRandomRecoilPosition = true;
        public Vector3 extraRandomRecoilPosition;
        public bool useExtraRandomRecoilRotation = true;
        public Vector3 extraRandomRecoilRotation;

        /// <summary>The aimed weapon hangs on the holder, which tilts with the view about the point.</summary>
        public bool useWeaponRotationPoint;
        public Transform? weaponRotationPoint;
        public Transform? weaponRotationPointHolder;
        public Transform? weaponRotationPointHeadLookTarget;
        public weaponRotationPointInfo rotationPointInfo = new();

        /// <summary>Turns with the body while the weapon is carried.</summary>
        public Transform? weaponPivotPoint;

        // Strikes
        public bool useMeleeAttack;
        public float meleeAttackStartMovementSpeed;
        public float meleeAttackEndMovementSpeed;
        public float meleeAttackEndDelay;
        public float meleeAttackRaycastDistance;

        /// <summary>Everything so near to the place that was hit is hit too.</summary>
        public float meleeAttackRaycastRadius;
        public float meleeAttackDamageAmount;
        public bool useMeleeAttackShakeInfo;
        public bool applyMeleeAtackForce;
        public float meleeAttackForceAmount;
        public ForceMode meleeAttackForceMode;
        public bool meleeAttackApplyForceToVehicles;
        public float meleAttackForceToVehicles;
        public bool useMeleeAttackSound;
        public AudioClip? meleeAttackSurfaceSound;
        public AudioClip? meleeAttackAirSound;
        public bool useMeleeAttackParticles;
        public SceneObject? meleeAttackParticles;

        // Editing attachments
        public bool hasAttachments;
        public float editAttachmentMovementSpeed = 2f;
        public float editAttachmentHandSpeed = 6f;

        /// <summary>What the left hand holds, or in first person the hand itself: it moves away to edit.</summary>
        public SceneObject? leftHandMesh;
        public Transform? leftHandEditPosition;
        public Transform? leftHandParent;

        /// <summary>An attachment gives the left hand another grip.</summary>
        public bool usingSecondPositionForHand;
        public Transform? secondPositionForHand;

        /// <summary>The weapon is the right one of a pair.</summary>
        [NotLevelData] public bool usedOnRightHand;

        [NotLevelData] public bool usingWeaponAsOneHandWield;

        /// <summary>All hands, those of a pair too, let go of the weapon at once.</summary>
        internal void dropHands()
        {
            handsInfo.ForEach(static hand => hand.drop());
            rightHandDualWeaopnInfo.handsInfo.ForEach(static hand => hand.drop());
            leftHandDualWeaponInfo.handsInfo.ForEach(static hand => hand.drop());
            handsInPosition = false;
        }
    }
}
