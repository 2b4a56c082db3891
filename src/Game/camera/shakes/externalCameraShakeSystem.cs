namespace Tarnwick.Game;

/// <summary>Shakes the cameras of those who are near: explosions, heavy machines, falling rocks.</summary>
public sealed class externalCameraShakeSystem : Component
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

    [NotLevelData]
    public SceneObject? currentPlayer { get; private set; }

    /// <summary>From now on only this player is shaken; or its driver, if it is a vehicle.</summary>
    public void setCurrentPlayer(SceneObject? player) => currentPlayer = zoneVisitor.find(player)?.Object;

    public void setCameraShake() => shake(externalShakeName, useShakeEvent, eventAtStart, eventAtEnd);

    public void setCameraShakeByAction(string actionName)
    {
        if (shakeTriggeredByActionList.Find(action => action.actionName == actionName) is { } found)
        {
            shake(found.shakeName, found.useShakeEvent, found.eventAtStart, found.eventAtEnd);
        }
    }

    [ActsOnce]
    public void setCameraShakeByName(string shakeName) => shake(shakeName, false, eventAtStart, eventAtEnd);

    public void setExternalShakeSignal(SceneObject target, string shakeName) => send(target, shakeName, false, eventAtStart, eventAtEnd);

    private void shake(string shakeName, bool withEvents, SceneEvent atStart, SceneEvent atEnd)
    {
        if (currentPlayer.IsAlive())
        {
            send(currentPlayer, shakeName, withEvents, atStart, atEnd);
            return;
        }

        Physics.OverlapSphere(Transform.Position, minDistanceToShake, around, layer);
        foreach (Collider near in around)
        {
            if (!near.IsTrigger)
            {
                send(near.Object, shakeName, withEvents, atStart, atEnd);
            }
        }
    }

    private void send(SceneObject target, string shakeName, bool withEvents, SceneEvent atStart, SceneEvent atEnd)
    {
        float distance = Vector3.Distance(target.Transform.Position, Transform.Position);
        if ((shakeUsingDistance && distance > minDistanceToShake)
            || target.Get<playerController>()?.playerCameraManager.OrNull()?.getHeadBobManager().OrNull() is not { } camera)
        {
            return;
        }

        if (withEvents)
        {
            camera.setCurrentExternalCameraShakeSystemEvents(atStart, atEnd);
        }

        camera.setExternalShakeStateByName(shakeName, shakeUsingDistance ? 1f - (distance / minDistanceToShake) : 1f);

        // A camera that doesn't shake now, as at the wheel, mustn't tell them with its next shot.
        camera.disableUseShakeEventState();
    }

    public sealed class shakeTriggeredByActionInfo
    {
        public string actionName = "";
        public string shakeName = "";
        public bool useShakeEvent;
        [SwitchedBy(nameof(useShakeEvent))] public SceneEvent eventAtStart = new();
        [SwitchedBy(nameof(useShakeEvent))] public SceneEvent eventAtEnd = new();
    }
}
