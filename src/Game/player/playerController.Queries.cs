namespace Tarnwick.Game;

/// <summary>What others ask the character, beside what its parts answer.</summary>
public sealed partial class playerController
{
    /// <summary>Whether the player's keys make the character jump, crouch and dash.</summary>
    public bool canUseInput() => !requests.usedByAI && activity.isFree(claims.legs | claims.jumping);

    /// <summary>The time step in seconds; in slow motion the real one, if the character keeps its pace.</summary>
    public float getCurrentDeltaTime() => Time.Delta * ownTime;

    public float getCurrentScaleTime() => Time.Slowness;

    /// <summary>How much faster than the slowed world the character lives, if it keeps its pace.</summary>
    internal float ownTime => regularMovementOnBulletTime ? getCurrentScaleTime() : 1f;

    public bool isPlayerRotatingToSurface() => characterRotatingToSurface;

    /// <summary>Levels know <see cref="isDown"/> by this name.</summary>
    public bool isPlayerDead() => isDown;

    public int getPlayerID() => playerID;

    /// <summary>Also before the character itself has begun.</summary>
    public int getPlayerSaveID() => playerSaveID > 0 ? playerSaveID : Math.Max(playerID, 1);

    public Collider? getMainCollider() => mainCollider;

    public SceneObject? getPlayerCameraGameObject() => playerCameraGameObject;

    public playerCamera? getPlayerCameraManager() => playerCameraManager;

    public playerInputManager? getPlayerInput() => playerInput;

    public SceneObject? getPlayerManagersParentGameObject() => playerManagersParentGameObject.OrNull();

    public Transform? getCharacterHumanBone(int bone) => animator?.Bone((HumanBone)bone);
}
