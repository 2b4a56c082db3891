namespace Tarnwick.Game;

/// <summary>The weapons that a character owns, carries and aims.</summary>
[Order(-10)]
[Outline("carrying, drawing and aiming weapons")]
public sealed class playerWeaponsManager : Component, IHudPart
{
    public SceneObject? weaponsHUD;
    public bool saveCurrentPlayerWeaponsToSaveFile;
    public List<IKWeaponSystem> weaponsList = [];

    /// <summary>What the shots of all its weapons hurt, and where they leave marks.</summary>
    public LayerMask targetToDamageLayer;
    public LayerMask targetForScorchLayer;
    public bool changeToNextWeaponIfAmmoEmpty;
    public Text? attachmentAmmoText;
    public bool setFirstPersonForAttachmentEditor;
    public playerScreenObjectivesSystem? playerScreenObjectivesManager;

    public bool carryingWeaponInFirstPerson { get; private set; }

    public bool carryingWeaponInThirdPerson { get; private set; }

    public bool aimingInFirstPerson { get; private set; }

    public bool aimingInThirdPerson { get; private set; }

    public bool usingDualWeapon { get; private set; }

    public IKWeaponSystem? currentRightIKWeapon { get; private set; }

    public IKWeaponSystem? currentLeftIkWeapon { get; private set; }

    public bool isOverlay => false;

    public bool isWeaponsHUDActive() => false;

    public bool isUsingWeapons() => false;

    public bool checkIfWeaponsAvailable() => false;

    public bool checkIfWeaponCanBePicked(string weaponName) => false;

    public bool isPlayerCarringWeapon() => false;

    public bool currentWeaponWithHandsInPosition() => false;

    public bool currentWeaponIsMoving() => false;

    public bool isAimingWeapons() => false;

    public float getLastTimeFired() => 0f;

    public void setGamePausedState(bool state) { }

    public persistanceWeaponListByPlayerInfo getPersistanceWeaponInfoList() => new();

    /// <summary>The carried weapon changes its pose for a jump or fall.</summary>
    public void setWeaponsJumpStartPositionState(bool state) { }

    public void setWeaponsJumpEndPositionState(bool state) { }

    /// <summary>The run has a field of view of its own, which nobody else may change.</summary>
    public bool isPlayerRunningWithNewFov() => false;

    public void changeWeaponsCameraFov(bool increaseFov, float targetFov, float speed) { }

    public void showHudPart(bool state)
    {
        if (isWeaponsHUDActive())
        {
            weaponsHUD.OrNull()?.SetActive(state);
        }
    }

    /// <summary>The character died, or got up again. The dead may drop their weapons.</summary>
    public void setDeadState(bool state) { }

    public bool isDrawWeaponWhenResurrectActive() => false;

    public void setWeaponsModeActive(bool state) { }

    public void setLastTimeFired() { }

    // The weapon's placement asks and tells this.
    public bool isFirstPersonActive() => false;

    public bool weaponsAreMoving() => false;

    public bool isPlayerMoving() => false;

    public bool isPlayerRunning() => false;

    public bool isPlayerOnGround() => true;

    public bool isPlayerCrouching() => false;

    public bool isCarryWeaponInLowerPositionActive() => false;

    public void setPlayerRunningState(bool state, IKWeaponSystem IKWeaponToUse) { }

    public void resetPlayerRunningState() { }

    public void disablePlayerRunningState() { }

    public void disableWeaponJumpState() { }

    public void enableOrDisableGeneralWeaponCursor(bool state) { }

    public void enableOrDisableWeaponCursorUnableToShoot(bool state) { }

    public void checkSetExtraRotationCoroutine(bool state) { }

    public void setPlayerControllerMovementValues(bool useNewCarrySpeed, float newCarrySpeed) { }

    public void setPlayerControllerCanRunValue(bool canRun) { }

    public void setPlayerControllerMovementOriginalValues() { }

    public void grabWeaponWithNoDrawHand() { }

    public void aimCurrentWeaponInput() { }

    public void disableAimModeInputPressedState() { }

    public void setShotCameraNoise(Vector2 noiseAmount) { }

    // The hands tell when they have arrived, and ask where to look.
    public void weaponReadyToMove() { }

    public void weaponReadyToMoveDirectlyOnDrawHand() { }

    public void dualWeaponReadyToMove(bool isRightWeapon) { }

    public void dualWeaponReadyToMoveDirectlyOnDrawHand(bool isRightWeapon) { }

    public bool currentWeaponUsesHeadLookWhenAiming() => false;

    public float getCurrentWeaponHeadLookSpeed() => 0f;

    public Vector3 getCurrentHeadLookTargetPosition() => Vector3.Zero;

    // The firing of a weapon tells this.
    public void changeToNextWeaponWithAmmo() { }

    public void updateAmmo() { }

    public void updateWeaponHUDInfo() { }

    public void setVisibleToAIState(bool state) { }

    public void externalForce(Vector3 direction) { }

    public void checkShakeUpperBodyRotationCoroutine(float extraAngleValue, float speedValue) { }

    public void checkDualWeaponShakeUpperBodyRotationCoroutine(float extraAngleValue, float speedValue, bool isRightWeapon) { }

    public void setShootingState(bool state) { }

    public bool canUseWeaponsInput() => false;

    public bool playerIsBusy() => false;

    public bool isCursorLocked() => true;

    public bool isWeaponsModeActive() => false;

    public bool isEditinWeaponAttachments() => false;

    public playerScreenObjectivesSystem? getPlayerScreenObjectivesManager() => playerScreenObjectivesManager;

    public void setAttachmentPanelState(bool state) { }

    public void setAttachmentIcon(Texture? icon) { }

    public void setAttachmentPanelAmmoText(string text) { }

    public void setWeaponPartLayer(SceneObject weaponPart) { }

    public void setCurrentWeaponSystemWithAttachment(playerWeaponSystem weapon) { }

    public void setCurrentWeaponsParent(bool isFirstPerson) { }

    public void setRunningState(bool state) { }

    public void setCarryingPhysicalObjectState(bool state) { }

    public void checkIfDisableCurrentWeapon() { }

    public void checkIfKeepSingleOrDualWeapon() { }
}
