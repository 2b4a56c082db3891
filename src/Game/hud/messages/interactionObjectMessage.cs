namespace Tarnwick.Game;

/// <summary>
/// Something to read, such as a sign: whoever uses it sees its text on his own screen, for a time or until he uses it again.
/// </summary>
public sealed class interactionObjectMessage : Zone<Collider>, IServesOnePlayer, ISavedProgress
{
    private const string KeysWhileHeld = "Use Device";

    /// <summary>What nobody shall use any more has this tag instead of its own.</summary>
    private const string NoTag = "Untagged";

    public string message = "";

    /// <summary>Who can read it.</summary>
    [NameOf<TagName>] public List<string> tagToDetect = [];

    /// <summary>Called out, not written: all who play here read it, whoever came near.</summary>
    public bool isSaidAloud;

    /// <summary>The reader stands still.</summary>
    public bool pausePlayerWhileReading;

    /// <summary>
    /// Together with <see cref="pausePlayerWhileReading"/> only a second use ends the reading, however long the text shows.
    /// </summary>
    public bool pressSecondTimeToStopReading;

    /// <summary>In seconds. Without a time the text stays until a second use, or until a reader who is free to go walks away.</summary>
    public float showMessageTime;

    /// <summary>Needs a <see cref="moveCameraToDevice"/> on this object.</summary>
    public bool moveCameraToPosition;

    public bool callEventOnInteraction;

    /// <summary>Off, only the first reading has events.</summary>
    public bool callEventOnEveryInteraction;
    public SceneEvent eventOnInteraction = new();
    [SwitchedBy(nameof(callEventOnInteraction))] public SceneEvent eventOnEndInteraction = new();

    private readonly List<usingDevicesSystem> readers = [];
    private moveCameraToDevice? cameraMovementManager;
    private SceneObject? currentPlayer;
    private playerController? currentPlayerControllerManager;
    private usingDevicesSystem? usingDevicesManager;
    private double lastTimeUsed;
    private bool interactionUsed;
    private bool holdsReader;

    /// <summary>Somebody reads it.</summary>
    public bool usingDevice { get; private set; }

    public bool messageRemoved { get; private set; }

    private bool endsByTime => showMessageTime > 0f && !(pausePlayerWhileReading && pressSecondTimeToStopReading);

    private bool hasEvents => callEventOnInteraction && (callEventOnEveryInteraction || !interactionUsed);

    private bool movesCamera => moveCameraToPosition && cameraMovementManager.IsAlive();

    public void setCurrentUser(SceneObject player)
    {
        if (usingDevice || !tagToDetect.Contains(player.Tag))
        {
            return;
        }

        currentPlayer = player;
        currentPlayerControllerManager = player.Get<playerController>();
        usingDevicesManager = player.Get<usingDevicesSystem>();
        cameraMovementManager.OrNull()?.setCurrentPlayer(player);
    }

    /// <summary>Begins the reading, or ends it.</summary>
    [ActsOnce]
    public void activateDevice()
    {
        if (usingDevice)
        {
            stopReading();
        }
        else if (!messageRemoved && usingDevicesManager.IsAlive())
        {
            startReading(usingDevicesManager);
        }
    }

    /// <summary>True holds the reader, false lets him go.</summary>
    [ActsOnce]
    public void setDeviceState(bool state)
    {
        if (state)
        {
            currentPlayerControllerManager.OrNull()?.occupy(this, claims.control | claims.use | claims.pauseKey, interrupt: stopReading);
        }
        else
        {
            currentPlayerControllerManager.OrNull()?.release(this);
        }

        // A camera that moves here tells the keys by itself.
        if (!movesCamera)
        {
            currentPlayerControllerManager.OrNull()?.playerInput.OrNull()?.explain(this, KeysWhileHeld, state);
        }
    }

    /// <summary>Nobody can read it any more. Who reads it now may finish.</summary>
    public void removeMessage()
    {
        messageRemoved = true;
        if (!usingDevice)
        {
            withdraw();
        }
    }

    public void checkTriggerInfo(Collider col, bool isEnter)
    {
        if (isEnter)
        {
            setCurrentUser(col.Object);
        }
        else if (col.Object == currentPlayer)
        {
            currentPlayer = null;
            if (usingDevice && showMessageTime <= 0f && !holdsReader)
            {
                stopReading();
            }
        }
    }

    bool IServesOnePlayer.isTakenFrom(SceneObject character) =>
        !tagToDetect.Contains(character.Tag) || (usingDevice && usingDevicesManager.OrNull()?.Object != character);

    string? IServesOnePlayer.saysWhenTaken => usingDevice ? deviceMessage.Busy : null;

    /// <summary>Where only the first reading has events, it was the first.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        if (callEventOnInteraction && (interactionUsed || usingDevice) && savedProgress.isOfLevel(this))
        {
            kept.put("was read", true);
            kept.put("is read", usingDevice && hasEvents);
        }
    }

    void ISavedProgress.read(savedValues kept) => interactionUsed = true;

    /// <summary>Nobody reads on in a loaded game.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.isTrue("is read"))
        {
            savedDeeds.endAfterLoading(this, eventOnEndInteraction.Raise);
        }
    }

    protected override void OnCreate()
    {
        cameraMovementManager = Get<moveCameraToDevice>();
        savedProgress.restore(this);
    }

    protected override void OnFrame()
    {
        if (usingDevice && (!usingDevicesManager.IsAlive() || (endsByTime && Time.Now > lastTimeUsed + showMessageTime)))
        {
            stopReading();
        }
    }

    protected override void OnDisable() => stopReading();

    protected override Collider? Identify(Collider other) => tagToDetect.Contains(other.Tag) ? other : null;

    protected override void OnEntered(Collider who) => checkTriggerInfo(who, isEnter: true);

    protected override void OnLeft(Collider who) => checkTriggerInfo(who, isEnter: false);

    private void startReading(usingDevicesSystem reader)
    {
        usingDevice = true;
        lastTimeUsed = Time.Now;
        if (movesCamera)
        {
            cameraMovementManager!.moveCamera(true);
        }

        // After the camera, so that an interruption ends the reading first and the camera's way with it.
        holdsReader = pausePlayerWhileReading || movesCamera;
        if (holdsReader)
        {
            setDeviceState(true);
        }

        if (isSaidAloud)
        {
            speech.callOut(this, message);
        }

        findReaders(reader);
        foreach (usingDevicesSystem one in readers)
        {
            if (isSaidAloud)
            {
                one.messages.hear(message, showMessageTime);
            }
            else
            {
                one.checkShowObjectMessage(message, showMessageTime);
            }
        }

        react(eventOnInteraction);
    }

    private void findReaders(usingDevicesSystem user)
    {
        readers.Clear();
        readers.Add(user);
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (isSaidAloud && player.Get<usingDevicesSystem>() is { } other && other != user)
            {
                readers.Add(other);
            }
        }
    }

    private void stopReading()
    {
        if (!usingDevice)
        {
            return;
        }

        usingDevice = false;
        if (holdsReader)
        {
            setDeviceState(false);
        }

        cameraMovementManager.OrNull()?.moveCamera(false);
        foreach (usingDevicesSystem one in readers)
        {
            if (showMessageTime <= 0f && one.IsAlive())
            {
                one.messages.endObjectMessage(message);
            }
        }

        react(eventOnEndInteraction);
        interactionUsed = true;
        if (messageRemoved)
        {
            withdraw();
        }
    }

    private void react(SceneEvent reaction)
    {
        if (hasEvents)
        {
            savedDeeds.count(this);
            reaction.Raise();
        }
    }

    private void withdraw()
    {
        usingDevicesManager.OrNull()?.removeDeviceFromListExternalCall(Object);
        foreach (Collider visitor in Inside)
        {
            visitor.OrNull()?.Get<usingDevicesSystem>()?.removeDeviceFromListExternalCall(Object);
        }

        Object.Tag = NoTag;
    }
}
