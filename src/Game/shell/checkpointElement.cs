namespace Tarnwick.Game;

/// <summary>A trigger that saves the game when the player walks into it.</summary>
[Outline("not built yet")]
public sealed class checkpointElement : Component
{
    public int checkpointID;

    /// <summary>Save even when the player has just started from this checkpoint.</summary>
    public bool overwriteThisCheckpoint;
    public bool useCustomSaveTransform;
    public Transform? customSaveTransform;
    public List<string> tagToSave = [];
    public bool saveInEveryTriggerEnter;
    public checkpointSystem? checkpointManager;
    public Collider? mainCollider;

    public bool checkpointAlreadyFound { get; private set; }

    public void setCheckPointManager(checkpointSystem manager) => checkpointManager = manager;
}
