namespace Tarnwick.Game;

/// <summary>What others ask the character, beside what its parts answer.</summary>
public sealed partial class playerController
{
    /// <summary>False while something else has the controls: a vehicle, a jetpack, an AI.</summary>
    public bool canUseInput() =>
        !(jetPackEquiped || flyModeActive || !canMove || usedByAI || isTankModeActive() || playerNavMeshEnabled || driving);

    /// <summary>The time step; in slow motion the real one, if the character keeps its pace.</summary>
    public float getCurrentDeltaTime() => regularMovementOnBulletTime ? Time.Delta * getCurrentScaleTime() : Time.Delta;

    public float getCurrentScaleTime() => Tarnwick_Utils.getCurrentDeltaTime();

    public bool isPlayerRotatingToSurface() => characterRotatingToSurface;

    public bool isPlayerDead() => isDead;

    public int getPlayerID() => playerID;

    /// <summary>Also before the character itself has begun.</summary>
    public int getPlayerSaveID() => playerSaveID > 0 ? playerSaveID : Math.Max(playerID, 1);

    public Collider? getMainCollider() => mainCollider;

    public SceneObject? getPlayerCameraGameObject() => playerCameraGameObject;

    public playerCamera? getPlayerCameraManager() => playerCameraManager;

    public playerInputManager? getPlayerInput() => playerInput;

    public SceneObject? getPlayerManagersParentGameObject() => playerManagersParentGameObject.OrNull();

    public Transform? getCharacterHumanBone(int bone) => animator.OrNull()?.Bone((HumanBone)bone);
}
