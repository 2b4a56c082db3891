namespace Tarnwick.Game;

/// <summary>Calls a list of things, one after another, when something enters or leaves its trigger, at the start, or when told to.</summary>
[Outline("not built yet")]
public sealed partial class eventTriggerSystem : Component
{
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
    public string tagNeededToTrigger = "";
    public bool useTagList;
    public List<string> tagList = [];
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

    public bool eventTriggered { get; private set; }

    public bool coroutineActive { get; private set; }

    public SceneObject? objectDetected { get; private set; }

    public enum triggerType
    {
        enter = 0,
        exit = 1,
        both = 2,
    }

    public void activateEvent() { }

    public void checkTriggerEventTypeByFunction() { }

    public void stopEventCoroutine() { }

    public SceneObject? getLastObjectDetected() => objectDetected;

    /// <summary>Adds one call and lets objects of that tag set it off.</summary>
    public void setSimpleFunctionByTag(string functionName, SceneObject objectTocall, string tag) { }

    public void addNewEvent() => eventList.Add(new eventInfo());

    public void InsertEventAtIndex(int index) => eventList.Insert(index + 1, new eventInfo());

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
