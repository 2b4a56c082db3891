namespace Tarnwick.Game;

/// <summary>What others ask the character.</summary>
public sealed partial class playerController
{
    public bool canPlayerMove() => canMove;

    /// <summary>False while something else has the controls: a vehicle, a jetpack, an AI.</summary>
    public bool canUseInput() =>
        !(jetPackEquiped || flyModeActive || !canMove || usedByAI || isTankModeActive() || playerNavMeshEnabled || driving);

    /// <summary>The time step; in slow motion the real one, if the character keeps its pace.</summary>
    public float getCurrentDeltaTime() => regularMovementOnBulletTime ? Time.Delta * getCurrentScaleTime() : Time.Delta;

    public float getCurrentScaleTime() => Tarnwick_Utils.getCurrentDeltaTime();

    public bool isPlayerMoving(float movingTolerance) => isPlayerMovingHorizontal(movingTolerance) || isPlayerMovingVertical(movingTolerance);

    public bool isPlayerMovingHorizontal(float movingTolerance) => MathF.Abs(horizontalInput) > movingTolerance;

    public bool isPlayerMovingVertical(float movingTolerance) => MathF.Abs(verticalInput) > movingTolerance;

    public bool isPlayerUsingInput() => isPlayerUsingHorizontalInput() || isPlayerUsingVerticalInput();

    public bool isPlayerUsingHorizontalInput() => rawAxisValues.X != 0f;

    public bool isPlayerUsingVerticalInput() => rawAxisValues.Y != 0f;

    public Vector2 getAxisValues() => axisValues;

    public Vector2 getRawAxisValues() => rawAxisValues;

    public float getHorizontalInput() => horizontalInput;

    public float getVerticalInput() => verticalInput;

    public Vector3 getMoveInputDirection() => moveInput;

    /// <summary>Where "up" on the stick leads.</summary>
    public Vector3 getCurrentForwardDirection() => currentForwardDirection;

    public Vector3 getCurrentRightDirection() => currentRightDirection;

    public bool isPlayerOnGround() => playerOnGround;

    public bool isPlayerAiming() => aimingInFirstPerson || aimingInThirdPerson;

    public bool hasToLookInCameraDirection() =>
        (lookAlwaysInCameraDirection || (lookInCameraDirectionIfLookingAtTarget && (playerCameraManager.OrNull()?.isPlayerLookingAtTarget() ?? false)))
        && lookInCameraDirectionOnFreeFireActive && playerOnGround;

    public bool hasToLookInCameraDirectionOnFreeFire() =>
        (!usingFreeFireMode && !checkToKeepWeaponAfterAimingWeaponFromShooting)
        || lookInCameraDirectionOnFreeFire || useRelativeMovementToLockedCamera;

    public bool isLookingInCameraDirection() =>
        (isPlayerAiming() && hasToLookInCameraDirectionOnFreeFire()) || lookInCameraDirectionActive || firstPersonActive;

    public bool isPlayerRotatingToSurface() => characterRotatingToSurface;

    public bool isCheckToKeepWeaponAfterAimingWeaponFromShooting() => checkToKeepWeaponAfterAimingWeaponFromShooting;

    public bool isPlayerDead() => isDead;

    public int getPlayerID() => playerID;

    public int getPlayerSaveID() => playerSaveID;

    public Collider? getMainCollider() => mainCollider;

    public float getCharacterHeight() => originalHeight;

    public SceneObject? getPlayerCameraGameObject() => playerCameraGameObject;

    public playerCamera? getPlayerCameraManager() => playerCameraManager;

    public playerInputManager? getPlayerInput() => playerInput;

    public SceneObject? getPlayerManagersParentGameObject() => playerManagersParentGameObject.OrNull();

    public SceneObject? getCharacterMeshGameObject() => characterMeshGameObject;

    public Transform? getCharacterHumanBone(int bone) => animator.OrNull()?.Bone((HumanBone)bone);
}
