namespace Tarnwick.Game;

/// <summary>The players who stand at a device, and which of them uses it.</summary>
public sealed class deviceVisitors : ComponentPart<electronicDevice>
{
    /// <summary>What nobody shall use any more has this tag instead of its own.</summary>
    private const string NoTag = "Untagged";

    private readonly List<SceneObject> playerFoundList = [];
    private SceneObject? currentPlayer;

    /// <summary>Whom the thing knows as its player.</summary>
    private SceneObject? introduced;
    private string? usualTag;
    private double lastTimeEventOnTriggerStay;

    private readonly List<SceneObject> present = [];

    public bool activateEventOnTriggerStay;
    [SwitchedBy(nameof(activateEventOnTriggerStay))] public SceneEvent triggerStayEvent = new();

    /// <summary>Seconds between two of them.</summary>
    public float eventOnTriggerStayRate;
    public bool activateEventOnTriggerEnter;
    [SwitchedBy(nameof(activateEventOnTriggerEnter))] public SceneEvent triggerEnterEvent = new();
    public bool activateEventOnTriggerExit;

    /// <summary>The last player left. Needs <see cref="electronicDevice.useFreeInteraction"/>.</summary>
    [SwitchedBy(nameof(activateEventOnTriggerExit))] public SceneEvent triggerExitEvent = new();
    public bool sendCurrentPlayerOnEvent;

    /// <summary>Hands over the character who came, and who of several uses it.</summary>
    [SwitchedBy(nameof(sendCurrentPlayerOnEvent))] public SceneEvent<SceneObject> setCurrentPlayerEvent = new();

    [BeginsAnew("who was there last")] public bool playerInside { get; private set; }

    /// <summary>He went home in the middle of it.</summary>
    internal bool isAnybodyThere => present.Exists(static one => one.IsAlive());

    internal bool hasLostUser => currentPlayer is not null && !currentPlayer.IsAlive();

    /// <summary>Who uses it, used it last, or came last.</summary>
    public SceneObject? getCurrentPlayer() => currentPlayer.OrNull();

    public void checkTriggerInfo(Collider col, bool isEnter)
    {
        if (col.Object.Tag != "Player")
        {
            return;
        }

        present.Remove(col.Object);
        if (isEnter)
        {
            present.Add(col.Object);
            enter(col.Object);
        }
        else
        {
            leave(col.Object);
        }
    }

    /// <summary>Nobody can use it any more.</summary>
    public void removeDeviceFromList() => forEachDeviceList(devices => devices.removeDeviceFromList(Object));

    /// <summary>The same a moment later, for devices that are still being used.</summary>
    public void removeDeviceFromListExternalCall() => forEachDeviceList(devices => devices.removeDeviceFromListExternalCall(Object));

    /// <summary>It was locked again after <see cref="removeDeviceFromList"/>.</summary>
    internal void offerAgain() => Object.Tag = usualTag ?? Object.Tag;

    /// <summary>He uses it: others may have come after him.</summary>
    internal void setPlayer(SceneObject player)
    {
        currentPlayer = player;
        Owner.handOver(player);
        if (introduced != player)
        {
            introduce(player);
        }

        if (activateEventOnTriggerStay)
        {
            // Hands reach it from outside, too, where nothing is found out; and what holds for another one doesn't for him.
            triggerStayEvent.Raise();
        }
    }

    internal void stay()
    {
        if (activateEventOnTriggerStay && Time.Now > lastTimeEventOnTriggerStay + eventOnTriggerStayRate && isAnybodyThere)
        {
            lastTimeEventOnTriggerStay = Time.Now;
            triggerStayEvent.Raise();
        }
    }

    private void enter(SceneObject player)
    {
        if (!playerFoundList.Contains(player))
        {
            playerFoundList.Add(player);
        }

        if (Owner.usingDevice)
        {
            return;
        }

        currentPlayer = player;
        bool beginsByItself = !Owner.useOnlyForTrigger && !Owner.useMoveCameraToDevice;
        if (beginsByItself || Owner.useOnlyForTrigger)
        {
            Owner.handOver(player);
        }

        if (beginsByItself)
        {
            Owner.setDeviceState(true);
        }

        introduce(player);
        if (activateEventOnTriggerEnter)
        {
            triggerEnterEvent.Raise();
        }

        playerInside = true;
    }

    private void introduce(SceneObject player)
    {
        introduced = player;
        if (Owner.useOnlyForTrigger)
        {
            Object.Send(Owner.functionToSetPlayer, player);
        }

        if (sendCurrentPlayerOnEvent)
        {
            setCurrentPlayerEvent.Raise(player);
        }
    }

    private void leave(SceneObject player)
    {
        if (!Owner.useFreeInteraction || !playerFoundList.Remove(player))
        {
            return;
        }

        playerFoundList.RemoveAll(static one => !one.IsAlive());
        if (playerFoundList.Count > 0)
        {
            // Whom the camera looks after stays its user wherever he is.
            currentPlayer = currentPlayer == player && !Owner.useMoveCameraToDevice ? playerFoundList[^1] : currentPlayer;
            return;
        }

        currentPlayer = null;
        if (Owner.useOnlyForTrigger)
        {
            Owner.setUsingDeviceState(false);
        }
        else if (Owner.usingDevice && (!Owner.useMoveCameraToDevice || Owner.disableDeviceWhenStopUsing))
        {
            Owner.setDeviceState(false);
        }

        if (activateEventOnTriggerExit)
        {
            triggerExitEvent.Raise();
        }

        lastTimeEventOnTriggerStay = 0f;
        playerInside = false;
    }

    private void forEachDeviceList(Action<usingDevicesSystem> remove)
    {
        playerFoundList.RemoveAll(player => !player.IsAlive());
        foreach (SceneObject player in playerFoundList)
        {
            if (player.Get<usingDevicesSystem>() is { } devices)
            {
                remove(devices);
            }
        }

        foreach (playerController friend in localPlayers.In(Scene))
        {
            // Hands reach farther than feet.
            if (!playerFoundList.Contains(friend.Object)
                && friend.Get<usingDevicesSystem>() is { } devices && devices.existInDeviceList(Object))
            {
                remove(devices);
            }
        }

        usualTag = Object.Tag == NoTag ? usualTag : Object.Tag;
        Object.Tag = NoTag;
    }
}
