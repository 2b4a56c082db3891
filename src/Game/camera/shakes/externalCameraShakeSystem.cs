namespace Tarnwick.Game;

/// <summary>Shakes the cameras of those who are near: explosions, heavy machines, falling rocks.</summary>
public sealed class externalCameraShakeSystem : Component, ISavedProgress
{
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

    /// <summary>Which shakes have told their events, by the names of their actions; that of the object itself has none.</summary>
    private readonly List<string> told = [];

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
        for (int i = 0; i < told.Count; i++)
        {
            kept.put($"told {i}", told[i]);
        }
    }

    /// <summary>The ground is still now, but what it brought down lies there.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        for (int i = 0; kept.has($"told {i}"); i++)
        {
            string action = kept.text($"told {i}");
            told.Add(action);
            (SceneEvent atStart, SceneEvent atEnd) = eventsOf(action);
            atStart.Raise();
            atEnd.Raise();
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    private (SceneEvent AtStart, SceneEvent AtEnd) eventsOf(string action) =>
        action.Length > 0 && shakeTriggeredByActionList.Find(one => one.actionName == action) is { } found
            ? (found.eventAtStart, found.eventAtEnd) : (eventAtStart, eventAtEnd);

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

        if (teller != null && camera.shakes.hasBegun)
        {
            told.Remove(teller);
            told.Add(teller);
            savedDeeds.count(this);
        }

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
