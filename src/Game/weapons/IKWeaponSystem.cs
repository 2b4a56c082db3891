/*
 * Keeps track of whether a weapon is put away, on its way or in the hands, and holds its settings
 * for both views. Callers draw or keep it over time through move, or at once through carry; both
 * first stop a wait that is still running. carrying is what was asked for, carryingWeapon is what
 * has been reached, and moving tells that the wait between them runs. The firing component is
 * looked up on weaponGameObject whenever its name, key number or mesh is needed. The nested
 * classes hold values without logic.
 */
namespace Tarnwick.Game;

/// <summary>Where a weapon sits on the body and in the hands. So far it takes its time to get there, but doesn't move.</summary>
[Outline("weapon placement, recoil and sway")]
public sealed class IKWeaponSystem : Component
{
    /// <summary>Carries the firing component; this is what moves.</summary>
    public SceneObject? weaponGameObject;

    /// <summary>The character owns it.</summary>
    public bool weaponEnabled;

    /// <summary>The character that carries the weapon.</summary>
    public SceneObject? player;
    public IKWeaponInfo thirdPersonWeaponInfo = new();
    public IKWeaponInfo firstPersonWeaponInfo = new();
    public float aimFovValue = 45f;
    public float aimFovSpeed = 120f;
    public bool canAimInFirstPerson = true;
    public float extraRotation;
    public bool useLowerRotationSpeedAimed;
    public float verticalRotationSpeedAimedInFirstPerson = 4f;
    public float horizontalRotationSpeedAimedInFirstPerson = 4f;
    public bool useLowerRotationSpeedAimedThirdPerson;
    public float verticalRotationSpeedAimedInThirdPerson = 4f;
    public float horizontalRotationSpeedAimedInThirdPerson = 4f;
    public bool headLookWhenAiming;
    public float headLookSpeed;
    public bool hideWeaponIfKeptInThirdPerson;
    public bool canBeDropped = true;
    public bool canUnlockCursor;

    /// <summary>What lies on the ground after the weapon was dropped.</summary>
    public SceneObject? weaponPrefabModel;
    public SceneObject? inventoryWeaponPrefabObject;

    /// <summary>How a shot shakes the camera.</summary>
    public bool sameValueBothViews;
    public bool useShotShakeInFirstPerson;
    public bool useShotShakeInThirdPerson;
    public weaponShotShakeInfo thirdPersonshotShakeInfo = new();
    public weaponShotShakeInfo firstPersonshotShakeInfo = new();
    public weaponShotShakeInfo firstPersonMeleeAttackShakeInfo = new();
    public weaponShotShakeInfo thirdPersonMeleeAttackShakeInfo = new();

    /// <summary>
    /// The wait started by the latest move. It is stopped before another starts, so two of them
    /// don't write the flags against each other.
    /// </summary>
    private Routine? weaponMovement;

    /// <summary>
    /// Set from outside and independent of the carrying flags: drawing or keeping the weapon
    /// doesn't change it.
    /// </summary>
    [NotLevelData] public bool currentWeapon;

    /// <summary>
    /// The state asked for, set as soon as a draw or keep begins. While the weapon is drawn over
    /// time this is already true and carryingWeapon still false; while it is put away it is the
    /// other way round.
    /// </summary>
    public bool carrying { get; private set; }

    /// <summary>
    /// The state reached. It follows carrying when the wait in move ends, or at once in carry.
    /// </summary>
    public bool carryingWeapon { get; private set; }

    public bool moving { get; private set; }

    /// <summary>
    /// Set together with linkedDualWeaponName by setWeaponConfiguredAsDualWepaonState. It tells how
    /// the weapon is set up, while usingDualWeapon is a flag of its own with its own setter.
    /// </summary>
    public bool weaponConfiguredAsDualWepaon { get; private set; }

    public string linkedDualWeaponName { get; private set; } = "";

    public bool usingRightHandDualWeapon { get; private set; }

    public bool usingDualWeapon { get; private set; }

    public Transform? currentHeadLookTarget { get; private set; }

    /// <summary>
    /// Falls back to this component's own transform when the weapon object is missing or destroyed,
    /// so callers get a place in either case.
    /// </summary>
    public Transform weaponTransform => weaponGameObject.OrNull()?.Transform ?? Transform;

    public string getWeaponSystemName() => getWeaponSystemManager()?.getWeaponSystemName() ?? "";

    /// <summary>
    /// Zero also comes back when there is no firing component, so it can't be told from a weapon
    /// whose key number is 0. Ask getWeaponSystemManager where that matters.
    /// </summary>
    public int getWeaponSystemKeyNumber() => getWeaponSystemManager()?.getWeaponNumberKey() ?? 0;

    /// <summary>
    /// Looked up anew on each call, so a weaponGameObject exchanged during play is followed. Null
    /// when the object is gone or has no playerWeaponSystem.
    /// </summary>
    public playerWeaponSystem? getWeaponSystemManager() => weaponGameObject.OrNull()?.Get<playerWeaponSystem>();

    public void setWeaponSystemManager() { }

    /// <summary>The character owns it.</summary>
    public bool isWeaponEnabled() => weaponEnabled;

    public void setWeaponEnabledState(bool state) => weaponEnabled = state;

    public bool isCurrentWeapon() => currentWeapon;

    public void setCurrentWeaponState(bool state) => currentWeapon = state;

    /// <summary>
    /// Answers with the state reached: false during the whole of a timed draw, and true until a
    /// timed keep has ended.
    /// </summary>
    public bool isPlayerCarringWeapon() => carryingWeapon;

    public bool isWeaponMoving() => moving;

    public bool weaponCanFire() => true;

    public bool isWeaponOnRecoil() => false;

    public void startRecoil(bool isThirdPersonView) { }

    public void setShotCameraNoise() { }

    public void reloadWeaponFirstPerson() { }

    /// <summary>
    /// Does nothing when the firing component or its mesh is missing, so it can be called for a
    /// weapon without either.
    /// </summary>
    public void enableOrDisableWeaponMesh(bool state) => getWeaponSystemManager()?.weaponSettings.weaponMesh.OrNull()?.SetActive(state);

    public bool isWeaponSurfaceDetected() => false;

    public bool isPlayerRunning() => false;

    public void setPlayerRunningState(bool state) { }

    public bool weaponUseJumpPositions() => false;

    public void setPlayerOnJumpStartState(bool state) { }

    public void setPlayerOnJumpEndState(bool state) { }

    public void setLastTimeMoved() { }

    public bool isCursorHidden() => false;

    public void setCursorHiddenState(bool state) { }

    public bool isHideCursorOnAimingEnabled() => false;

    public void setCurrentSwayInfo(bool walking) { }

    public void currentWeaponSway(
        float mouseX, float mouseY, float vertical, float horizontal, bool running, bool shooting, bool onGround, bool externalShakingActive,
        bool usingDevice, bool isThirdPersonView)
    {
    }

    /// <summary>
    /// Ends the wait but leaves the flags as they are. carry and move both see to them after
    /// calling this; whoever calls it alone during a wait finds moving still true.
    /// </summary>
    public void stopWeaponMovement() => StopRoutine(weaponMovement);

    public void drawOrKeepWeaponThirdPerson(bool state) => move(state);

    public void placeWeaponDirectlyOnDrawHand(bool state) => move(state);

    public void checkWeaponSidePosition() { }

    /// <summary>
    /// The quick calls skip the wait: carrying and carryingWeapon change together, before the call
    /// returns.
    /// </summary>
    public void quickDrawWeaponThirdPerson() => carry(true);

    public void quickDrawWeaponThirdPersonAction() => carry(true);

    public void quickKeepWeaponThirdPerson() => carry(false);

    public void quickKeepWeaponThirdPersonAction() => carry(false);

    public void aimOrDrawWeaponThirdPerson(bool state) { }

    /// <summary>
    /// The hands count as ready once the weapon has been reached, so after a timed draw aiming has
    /// to wait for the end of move, and after a quick one it needn't.
    /// </summary>
    public bool isWeaponHandsOnPositionToAim() => carryingWeapon;

    public bool isRightWeaponHandOnPositionToAim() => carryingWeapon;

    public bool isLeftWeaponHandOnPositionToAim() => carryingWeapon;

    public void setHandsIKTargetValue(float leftValue, float rightValue) { }

    public void setIKWeight(float leftValue, float rightValue) { }

    public void setHandTransform(Transform? rightHand, Transform? leftHand) { }

    public void drawOrKeepWeaponFirstPerson(bool state)
    {
        // The mesh changes at the start of the move, not at its end: a drawn weapon is seen during
        // the wait, and one put away vanishes at once although carryingWeapon is still true.
        enableOrDisableWeaponMesh(state);
        move(state);
    }

    public void quickKeepWeaponFirstPerson()
    {
        // carry doesn't touch the mesh, so it has to be hidden here as well.
        enableOrDisableWeaponMesh(false);
        carry(false);
    }

    public void aimOrDrawWeaponFirstPerson(bool state) { }

    public void enableOrDisableFirstPersonArms(bool state) { }

    public void walkOrMeleeAttackWeaponPosition() { }

    public void setUsingDualWeaponState(bool state) => usingDualWeapon = state;

    public void disableUsingDualWeaponState() { }

    public void setDisablingDualWeaponState(bool state) { }

    public void setUsingRightHandDualWeaponState(bool state) => usingRightHandDualWeapon = state;

    public bool isQuickDrawKeepDualWeaponActive() => false;

    public void setWeaponConfiguredAsDualWepaonState(bool state, string newWeaponName)
    {
        weaponConfiguredAsDualWepaon = state;
        // The name is stored whatever the state is, so passing false doesn't clear it; the caller
        // decides what is left there.
        linkedDualWeaponName = newWeaponName;
    }

    public bool isWeaponConfiguredAsDualWepaon() => weaponConfiguredAsDualWepaon;

    public string getLinkedDualWeaponName() => linkedDualWeaponName;

    public void checkHandsPosition() { }

    public void setCurrentWeaponAsOneHandWield() { }

    public void setCurrentWeaponAsTwoHandsWield() { }

    public bool getUsingWeaponAsOneHandWieldState() => false;

    public weaponAttachmentSystem? getWeaponAttachmentSystem() => null;

    public bool checkAttachmentsHUD() => false;

    public void enableAllAttachments() { }

    public bool pickupAttachment(string attachmentName) => false;

    /// <summary>
    /// Brings all three flags to rest in one step. moving has to be set here because a stopped wait
    /// no longer reaches the line that would do it.
    /// </summary>
    private void carry(bool state)
    {
        stopWeaponMovement();
        carrying = carryingWeapon = state;
        moving = false;
    }

    private void move(bool state)
    {
        // Without this an earlier wait would end the new one too soon. Drawn at 0.0 and put away
        // at 0.2 seconds, the weapon is at rest at 0.5 and not at 0.3, and carryingWeapon stays
        // false throughout.
        stopWeaponMovement();
        carrying = state;
        weaponMovement = StartRoutine(move());
    }

    /// <summary>
    /// The body of the routine, started by the overload above. As an iterator it runs nothing until
    /// its first step, so moving is set by the routine and not by the call itself.
    /// </summary>
    private IEnumerator<Wait> move()
    {
        moving = true;
        yield return Wait.Seconds(0.3f);
        moving = false;
        // Takes the value of carrying at the end of the wait, not the one from its start.
        carryingWeapon = carrying;
    }

    /// <summary>Poses and habits of a weapon in one view.</summary>
    public sealed class IKWeaponInfo
    {
        public Transform? keepPosition;
        public bool useQuickDrawKeepWeapon;
        public bool useMeleeAttackShakeInfo;
        public bool useWeaponRotationPoint;
        public Transform? weaponRotationPoint;
        public weaponRotationPointInfo rotationPointInfo = new();
        public Transform? weaponPivotPoint;
        public float newFovOnRun;
        public float changeFovSpeed;

        /// <summary>
        /// Begins as true, as does the same flag for each hand of a pair, so the hands count as
        /// placed until something says otherwise.
        /// </summary>
        [NotLevelData] public bool handsInPosition = true;
        [NotLevelData] public bool usedOnRightHand;
        [NotLevelData] public bool dualWeaponActive;
        public dualWeaponInfo rightHandDualWeaopnInfo = new();
        public dualWeaponInfo leftHandDualWeaponInfo = new();
    }

    /// <summary>The same for one hand of a pair.</summary>
    public sealed class dualWeaponInfo
    {
        public Transform? keepPosition;
        [NotLevelData] public bool handsInPosition = true;
    }

    /// <summary>How the upper body turns about the weapon while it aims.</summary>
    public sealed class weaponRotationPointInfo
    {
        /// <summary>The view's pitch is divided by these.</summary>
        public float rotationUpPointAmountMultiplier = 1.5f;
        public float rotationDownPointAmountMultiplier = 1.5f;
        public float rotationPointSpeed = 20f;
        public bool useRotationUpClamp = true;
        public float rotationUpClampAmount = 50f;
        public bool useRotationDownClamp = true;
        public float rotationDownClamp = 31f;
    }

    /// <summary>How a shot or hit shakes the camera.</summary>
    public sealed class weaponShotShakeInfo
    {
        /// <summary>
        /// All the values here start at zero, so a shake that a level leaves out has neither force
        /// nor duration.
        /// </summary>
        public float shotForce;
        public float shakeSmooth;
        public float shakeDuration;
        public Vector3 shakePosition;
        public Vector3 shakeRotation;
    }
}
