namespace Tarnwick.Game;

/// <summary>A trigger that saves the game when the player walks into it.</summary>
public sealed class checkpointElement : Component
{
    /// <summary>Seconds until everything in a level has settled: who enters earlier is noticed then.</summary>
    private const float TimeToSettle = 1f;

    /// <summary>Metres from its middle.</summary>
    private const float BesideTheGate = 0.5f;

    public int checkpointID;

    /// <summary>Save even when the player has just started from this checkpoint.</summary>
    public bool overwriteThisCheckpoint;
    public bool useCustomSaveTransform;
    public Transform? customSaveTransform;
    [NameOf<TagName>] public List<string> tagToSave = [];

    /// <summary>Else only at the first.</summary>
    public bool saveInEveryTriggerEnter;
    public checkpointSystem? checkpointManager;
    public Collider? mainCollider;

    private double wakesAt;
    private bool listens = true;

    [BeginsAnew("the last one says so when somebody passes it")] public bool checkpointAlreadyFound { get; private set; }

    internal Transform placeToReturn => useCustomSaveTransform && customSaveTransform.IsAlive() ? customSaveTransform : Transform;

    public void setCheckPointManager(checkpointSystem manager) => checkpointManager = manager;

    protected override string? FindGap(NameScope level) =>
        level.FindAll<checkpointElement>().Find(other => other.checkpointID == checkpointID) is { } twin && twin != this
            ? $"saves only where one comes first: `{twin.Object.Name}` has the same `checkpointID`, {checkpointID}"
        : checkpointManager.IsAlive() && !checkpointManager.lists(this)
            ? $"lets nobody begin again here: `checkPointList` and `checkPoinElementtList` of `{checkpointManager.Object.Name}` want it"
        : !checkpointManager.IsAlive() && !level.FindAll<checkpointSystem>().Exists(manager => manager.lists(this))
            ? "lets nobody begin again here without a `checkpointSystem` that lists it"
        : base.FindGap(level);

    /// <summary>In the game that goes on.</summary>
    internal void markFound() => checkpointAlreadyFound = true;

    internal void listen(bool state)
    {
        listens = state;
        mainCollider.OrNull()?.Enabled = state;
    }

    protected override void OnCreate()
    {
        wakesAt = Time.Now + TimeToSettle;
        StartRoutine(letWoodsGrow());
    }

    /// <summary>Whoever switches it off at once must not leave it deaf.</summary>
    protected override void OnDisable() => listen(listens);

    protected override void OnTriggerEnter(Collider other)
    {
        if (Time.Now < wakesAt)
        {
            StartRoutine(noticeLater(other));
        }
        else
        {
            notice(other, isAtStart: false);
        }
    }

    /// <summary>They do so in the first frame, and keep away from whatever a ray meets.</summary>
    private IEnumerator<Wait> letWoodsGrow()
    {
        if (mainCollider.IsAlive())
        {
            mainCollider.Enabled = false;
            yield return Wait.NextFrame;
            listen(listens);
        }
    }

    /// <summary>Also who has run on meanwhile: it is the place where he comes back.</summary>
    private IEnumerator<Wait> noticeLater(Collider other)
    {
        yield return Wait.Seconds(Time.Until(wakesAt));
        if (other.IsAlive() && !applyDamage.checkIfDead(other.Object))
        {
            notice(other, isAtStart: true);
        }
    }

    private void notice(Collider other, bool isAtStart)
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

        // A loaded game begins here: nothing is new, and the slot may hold one that has come further.
        if ((isAtStart || !saveInEveryTriggerEnter) && !overwriteThisCheckpoint
            && checkpointManager.IsAlive() && checkpointManager.currentCheckpointElement == this)
        {
            checkpointAlreadyFound = true;
            if (!saveInEveryTriggerEnter)
            {
                checkpointManager.disableCheckPoint(checkpointID);
            }

            return;
        }

        // Before it saves, so that a loaded game knows it, too.
        checkpointAlreadyFound = true;
        checkpointManager.OrNull()?.setCurrentCheckpointElement(Transform);
        menu.saveGameCheckpoint(
            useCustomSaveTransform && !comesBack(other.Object.Transform) ? customSaveTransform : null, checkpointID,
            checkpointManager.OrNull()?.checkpointSceneID ?? 0, overwriteThisCheckpoint || saveInEveryTriggerEnter);
    }

    /// <summary>Through the gate the other way: the place before it isn't where he has been, and he goes on where he is.</summary>
    private bool comesBack(Transform visitor) => customSaveTransform.IsAlive()
        && Transform.ToLocalPoint(customSaveTransform.Position).Z < -BesideTheGate
        && Transform.ToLocalPoint(visitor.Position).Z > BesideTheGate;
}
