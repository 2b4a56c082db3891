namespace Tarnwick.Game;

/// <summary>Shakes the cameras of those who are near: explosions, heavy machines, falling rocks.</summary>
public sealed class externalCameraShakeSystem : Component, ISavedProgress
{
    private const string Shakes = "shakes ";

    /// <summary>A name from the cameras' list of shakes.</summary>
    public string externalShakeName = "";

    /// <summary>Weaker the farther somebody is, and nothing beyond the radius.</summary>
    public bool shakeUsingDistance;
    public float minDistanceToShake;
    public LayerMask layer;
    public List<shakeTriggeredByActionInfo> shakeTriggeredByActionList = [];
    public bool useShakeEvent;

    /// <summary>Raised when a camera starts and ends the shake.</summary>
    [SwitchedBy(nameof(useShakeEvent))] public SceneEvent eventAtStart = new();
    [SwitchedBy(nameof(useShakeEvent))] public SceneEvent eventAtEnd = new();

    private readonly List<Collider> around = [];

    [NotLevelData]
    public SceneObject? currentPlayer { get; private set; }

    /// <summary>From now on only this player is shaken; or its driver, if it is a vehicle.</summary>
    public void setCurrentPlayer(SceneObject? player) => currentPlayer = zoneVisitor.find(player)?.Object;

    public void setCameraShake() => shake(externalShakeName, useShakeEvent ? "" : null);

    public void setCameraShakeByAction(string actionName)
    {
        if (shakeTriggeredByActionList.Find(action => action.actionName == actionName) is { } found)
        {
            shake(found.shakeName, found.useShakeEvent ? actionName : null);
        }
    }

    [ActsOnce]
    public void setCameraShakeByName(string shakeName) => shake(shakeName, null);

    public void setExternalShakeSignal(SceneObject target, string shakeName) => send(target, shakeName, null);

    void ISavedProgress.write(savedValues kept)
    {
        int count = 0;
        foreach (string action in shakeTriggeredByActionList.Select(static one => one.actionName).Prepend(""))
        {
            if (isUnderWay(eventsOf(action).AtEnd))
            {
                kept.put($"{Shakes}{count++}", action);
            }
        }
    }

    /// <summary>The ground is still now, and whoever heard it begin hears so.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        for (int i = 0; kept.has($"{Shakes}{i}"); i++)
        {
            savedDeeds.endAfterLoading(this, eventsOf(kept.text($"{Shakes}{i}")).AtEnd.Raise);
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    /// <param name="action">Empty for the shake of the object itself.</param>
    internal (SceneEvent AtStart, SceneEvent AtEnd) eventsOf(string action) =>
        action.Length > 0 && shakeTriggeredByActionList.Find(one => one.actionName == action) is { } found
            ? (found.eventAtStart, found.eventAtEnd) : (eventAtStart, eventAtEnd);

    private bool isUnderWay(SceneEvent end)
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player.playerCameraManager.OrNull()?.getHeadBobManager().OrNull()?.shakes.owes(end) == true)
            {
                return true;
            }
        }

        return false;
    }

    /// <param name="shakeName">A name from the cameras' list.</param>
    /// <param name="teller">The action whose events are raised; "" is the object itself, null nobody.</param>
    private void shake(string shakeName, string? teller)
    {
        if (currentPlayer.IsAlive())
        {
            send(currentPlayer, shakeName, teller);
            return;
        }

        Physics.OverlapSphere(Transform.Position, minDistanceToShake, around, layer);
        foreach (Collider near in around)
        {
            if (!near.IsTrigger)
            {
                send(near.Object, shakeName, teller);
            }
        }
    }

    private void send(SceneObject target, string shakeName, string? teller)
    {
        float distance = Vector3.Distance(target.Transform.Position, Transform.Position);
        if ((shakeUsingDistance && distance > minDistanceToShake)
            || target.Get<playerController>()?.playerCameraManager.OrNull()?.getHeadBobManager().OrNull() is not { } camera)
        {
            return;
        }

        if (teller != null)
        {
            (SceneEvent atStart, SceneEvent atEnd) = eventsOf(teller);
            camera.setCurrentExternalCameraShakeSystemEvents(atStart, atEnd);
        }

        camera.setExternalShakeStateByName(shakeName, shakeUsingDistance ? 1f - (distance / minDistanceToShake) : 1f);

        // A camera that doesn't shake now, as at the wheel, mustn't tell them with its next shot.
        camera.disableUseShakeEventState();
    }

    public sealed class shakeTriggeredByActionInfo
    {
        [EntryName] public string actionName = "";
        public string shakeName = "";
        public bool useShakeEvent;
        [SwitchedBy(nameof(useShakeEvent))] public SceneEvent eventAtStart = new();
        [SwitchedBy(nameof(useShakeEvent))] public SceneEvent eventAtEnd = new();
    }
}
