namespace Tarnwick.Game;

public sealed partial class IKWeaponSystem
{
    /// <summary>
    /// Where a weapon can be, in one view. All poses stand below the weapon's own object, except those of put away weapons, which hang on
    /// the body. A pose that is missing is that of walking.
    /// </summary>
    public abstract class weaponPoses
    {
        public Transform? walkPosition;
        public Transform? walkRecoilPosition;
        public Transform? aimPosition;
        public Transform? aimRecoilPosition;

        /// <summary>Put away.</summary>
        public Transform? keepPosition;
        public Transform? crouchPosition;
        public Transform? crouchRecoilPosition;
        public Transform? runPosition;
        public Transform? jumpStartPosition;
        public Transform? jumpEndPosition;

        /// <summary>Something is before the barrel. Looked for from the ray position along its forward.</summary>
        public Transform? surfaceCollisionPosition;
        public Transform? surfaceCollisionRayPosition;
        public float collisionRayDistance = 0.54f;

        /// <summary>Held low in first person, while the character has something else to look at.</summary>
        public Transform? lowerWeaponPosition;

        public Transform? meleeAttackPosition;
        public Transform? meleeAttackRaycastPosition;

        public Transform? editAttachmentPosition;
        public Transform? attachmentCameraPosition;

        /// <summary>From the place where it is put away to the hands.</summary>
        public List<Transform> keepPath = [];

        /// <summary>The same along a curve.</summary>
        public bool useBezierCurve;
        public BezierSpline? spline;
        public float bezierDuration = 0.5f;
        public float lookDirectionSpeed = 11f;

        /// <summary>The weapon goes straight into the hand that draws it, and from there to its pose.</summary>
        public bool useQuickDrawKeepWeapon;

        /// <summary>For weapons that hang in one hand while they aren't aimed.</summary>
        public List<Transform> deactivateIKDrawPath = [];
        public Transform? weaponPositionInHandForDeactivateIK;
        public bool placeWeaponOnWalkPositionBeforeDeactivateIK = true;

        /// <summary>The way of the weapon while it is reloaded in first person.</summary>
        public BezierSpline? reloadSpline;
        public bool useReloadMovement;
        public float reloadDuration = 1f;
        public float reloadLookDirectionSpeed = 11f;

        public List<IKWeaponsPosition> handsInfo = [];

        /// <summary>All hands have reached the weapon.</summary>
        [NotLevelData] public bool handsInPosition;
    }

    /// <summary>The weapon as the right or left one of a pair, or held in that hand alone.</summary>
    public sealed class dualWeaponInfo : weaponPoses
    {
        /// <summary>The hand alone, shown in first person.</summary>
        public SceneObject? firstPersonHandMesh;

        /// <summary>Before it is drawn, the weapon goes to this side's place.</summary>
        public bool placeWeaponOnKeepPositionSideBeforeDraw;
    }
}
