namespace Tarnwick.Game;

/// <summary>
/// Calls a list of things, one after another, when something enters or leaves its trigger, at the start, or when told to.
/// </summary>
public sealed partial class eventTriggerSystem : Component, IMessageSender, ISavedProgress
{
    private bool isLoaded;
    private bool isEnter;
    private bool isExit;

    public List<eventInfo> eventList = [];

    /// <summary>Used instead of <see cref="eventList"/> when both entering and leaving count.</summary>
    public List<eventInfo> enterEventList = [];
    public List<eventInfo> exitEventList = [];
    public triggerType triggerEventType;
    public bool useSameFunctionInList;
    public List<string> sameFunctionList = [];
    public bool useSameObjectToCall;
    public bool callThisObject;
    public SceneObject? sameObjectToCall;

    /// <summary>Contacts are ignored; only a direct call fires it.</summary>
    public bool triggeredByButton;
    public bool useObjectToTrigger;
    public SceneObject? objectNeededToTrigger;
    public bool useTagToTrigger;
    [NameOf<TagName>, SwitchedBy(nameof(useTagToTrigger))] public string tagNeededToTrigger = "";
    public bool useTagList;
    [NameOf<TagName>] public List<string> tagList = [];
    public bool justCallOnTrigger;

    /// <summary>Otherwise it fires once in its life.</summary>
    public bool callFunctionEveryTimeTriggered;
    public bool dontUseDelay;
    public bool useSameDelay;
    public float generalDelay;
    public bool useLayerMask;
    public LayerMask layerMask;
    public bool setParentToNull;
    public bool triggerEventAtStart;

    [BeginsAnew("one that acts again doesn't count")] public bool eventTriggered { get; private set; }

    [BeginsAnew("who was there last")] public SceneObject? objectDetected { get; private set; }

    public enum triggerType
    {
        enter = 0,
        exit = 1,
        both = 2,
    }

    private bool isSpent => eventTriggered && !callFunctionEveryTimeTriggered;

    private List<eventInfo> activeList => triggerEventType != triggerType.both ? eventList
        : isExit ? exitEventList
        : isEnter ? enterEventList
        : eventList;

    /// <summary>Fires, unless it did already and may only once.</summary>
    [ActsOnce]
    public void activateEvent()
    {
        if (isSpent)
        {
            return;
        }

        if (!dontUseDelay && !Object.IsActive && activeList.Exists(record => delayOf(record) > 0f))
        {
            Print($"WARNING: the event trigger system {Name} is switched off, so it can't wait for its delays and hasn't fired");
            return;
        }

        eventTriggered = true;
        savedDeeds.count(this);
        leaveParent();
        callRecords();
    }

    [ActsOnce]
    public void checkTriggerEventTypeByFunction()
    {
        if (!triggeredByButton)
        {
            activateEvent();
        }
    }

    /// <summary>For triggers that code makes: whoever comes with this tag calls that operation, too.</summary>
    public void setSimpleFunctionByTag(string functionName, SceneObject objectTocall, string tag)
    {
        eventList.Add(new eventInfo { objectToCall = objectTocall, functionNameList = [functionName] });
        (tagNeededToTrigger, useTagToTrigger) = (tag, true);
    }

    public SceneObject? getLastObjectDetected() => objectDetected;

    /// <summary>
    /// What fires once, or at the level's start, did so in the game that goes on; and what was in the middle of it has still to end. One
    /// that was made later is none of the level's.
    /// </summary>
    void ISavedProgress.write(savedValues kept)
    {
        if (eventTriggered && (isSpent || triggerEventAtStart || coroutineActive) && savedProgress.isOfLevel(this))
        {
            kept.put("by", objectDetected.IsAlive() ? savedProgress.pathOf(objectDetected) : "");
            kept.put("entered", isEnter);
            kept.put("left", isExit);
            writeCalls(kept);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        isLoaded = eventTriggered = true;
        (isEnter, isExit) = (kept.isTrue("entered"), kept.isTrue("left"));
        objectDetected = Scene.FindPath(kept.text("by"));
        readCalls(kept);
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (!triggerEventAtStart)
        {
            leaveParent();
            goOn();
        }
    }

    protected override (string Field, string Text)? FindOversight()
    {
        foreach (eventInfo record in eventList.Concat(enterEventList).Concat(exitEventList))
        {
            if (record is { functionNameList.Count: > 0 } and ({ useEventFunction: true } or { useBroadcastMessage: true }))
            {
                string other = record.useEventFunction ? nameof(record.useEventFunction) : nameof(record.useBroadcastMessage);
                return (nameof(record.functionNameList), $"isn't called beside `{other}`: give it a record of its own");
            }
        }

        return null;
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (triggerEventAtStart && isLoaded)
        {
            Scene.Replay(tellStart);
        }
        else if (triggerEventAtStart)
        {
            activateEvent();
        }
    }

    protected override void OnDestroy()
    {
        stopEventCoroutine();
        savedProgress.leave(this);
    }

    private void checkContact(SceneObject other, triggerType contact)
    {
        if ((useLayerMask && !layerMask.Contains(other.Layer))
            || isSpent || triggeredByButton
            || (triggerEventType != contact && triggerEventType != triggerType.both))
        {
            return;
        }

        // Each reason counts for itself: who fulfils two fires twice.
        if (useObjectToTrigger && other == objectNeededToTrigger)
        {
            activateBy(other, contact);
        }

        if (useTagToTrigger && (useTagList ? tagList.Contains(other.Tag) : other.Tag == tagNeededToTrigger))
        {
            activateBy(other, contact);
        }

        if (justCallOnTrigger)
        {
            activateBy(other, contact);
        }
    }

    private void leaveParent()
    {
        if (setParentToNull)
        {
            Transform.Parent = null;
        }
    }

    /// <summary>Whoever passes by without firing it changes nothing about what is under way.</summary>
    private void activateBy(SceneObject other, triggerType contact)
    {
        objectDetected = other;
        (isEnter, isExit) = (contact == triggerType.enter, contact == triggerType.exit);
        if (Scene.IsBack)
        {
            tellSenses();
        }
        else
        {
            activateEvent();
        }
    }

    public sealed class eventInfo
    {
        public string name = "";
        public SceneObject? objectToCall;
        public List<string> functionNameList = [];

        /// <summary>The wait before this record, in game time.</summary>
        public float secondsDelay;
        public bool sendGameObject;
        public SceneObject? objectToSend;
        public bool sendObjectDetected;
        public string sendObjectDetectedFunction = "";
        public bool sendObjectDetectedByEvent;
        public eventParameters.eventToCallWithGameObject eventToSendObjectDetected = new();
        public bool useEventFunction;
        public SceneEvent eventFunction = new();
        public bool useBroadcastMessage;
        public List<string> broadcastMessageStringList = [];
    }
}
