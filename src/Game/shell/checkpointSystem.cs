namespace Tarnwick.Game;

/// <summary>The scene's checkpoints: knows the last one reached and puts a dead player back there.</summary>
[Outline("not built yet")]
public sealed class checkpointSystem : Component
{
    public int checkpointSceneID;
    public deathLoadCheckpoint deathLoackCheckpointType;
    public LayerMask layerToRespawn;
    public List<Transform> checkPointList = [];

    /// <summary>The components of <see cref="checkPointList"/>, at the same places.</summary>
    public List<checkpointElement> checkPoinElementtList = [];
    public SceneObject? checkPointPrefab;
    public Vector3 triggerScale;

    public checkpointElement? currentCheckpointElement { get; private set; }

    /// <summary>What a death does once a checkpoint was reached.</summary>
    public enum deathLoadCheckpoint
    {
        reloadScene = 0,
        respawn = 1,
        none = 2,
    }

    public void respawnPlayer(SceneObject player) { }

    public bool thereIsLasCheckpoint() => currentCheckpointElement.IsAlive();

    public void setCurrentCheckpointElement(Transform checkpoint) { }

    /// <summary>Switches the checkpoints of this number off and all others on.</summary>
    public void disableCheckPoint(int checkpointID) { }

    public void addNewCheckpoint() { }

    public void removeCheckpoint(int index) { }

    public void removeAllCheckpoints() { }
}
