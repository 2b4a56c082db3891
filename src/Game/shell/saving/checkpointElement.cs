namespace Tarnwick.Game;

/// <summary>A trigger that saves the game when the player walks into it.</summary>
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

    protected override void OnCreate() => StartRoutine(sleepAtFirst());

    /// <summary>Whoever switches it off during its first second must not leave it deaf.</summary>
    protected override void OnDisable()
    {
        if (mainCollider.IsAlive())
        {
            mainCollider.Enabled = true;
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if ((checkpointAlreadyFound && !saveInEveryTriggerEnter) || !tagToSave.Contains(other.Tag))
        {
            return;
        }

        // Other things may carry the tag too; the player's own save menu sits on its top object.
        if (other.Object.Get<playerController>()?.getPlayerManagersParentGameObject()?.Get<saveGameSystem>() is not { } menu)
        {
            return;
        }

        checkpointAlreadyFound = true;
        menu.saveGameCheckpoint(
            useCustomSaveTransform ? customSaveTransform : null, checkpointID,
            checkpointManager.OrNull()?.checkpointSceneID ?? 0, overwriteThisCheckpoint);
        checkpointManager.OrNull()?.setCurrentCheckpointElement(Transform);
    }

    /// <summary>A player who starts the scene in here is noticed once everything has settled.</summary>
    private IEnumerator<Wait> sleepAtFirst()
    {
        if (mainCollider.IsAlive())
        {
            mainCollider.Enabled = false;
            yield return Wait.Seconds(1f);
            if (mainCollider.IsAlive())
            {
                mainCollider.Enabled = true;
            }
        }
    }
}
