/*
 * Holds a list of entries that each pair a name with five events: one without a value and one each
 * for a number, a bool, an object and a transform. The public calls mirror these kinds, so a new
 * kind of value needs a call, a switch and an event field.
 */
namespace Tarnwick.Game;

/// <summary>A table of named events on one object, raised by others by name. Several entries may share a name.</summary>
[Outline("not built yet")]
public sealed class remoteEventSystem : Component
{
    public List<eventInfo> eventInfoList = [];

    public void callRemoveEvent(string eventName) { }

    public void callRemoveEventWithAmount(string eventName, float amount) { }

    public void callRemoveEventWithBool(string eventName, bool state) { }

    public void callRemoveEventWithGameObject(string eventName, SceneObject? objectToSend) { }

    public void callRemoveEventWithTransform(string eventName, Transform? transformToSend) { }

    public sealed class eventInfo
    {
        public string Name = "";
        /// <summary>
        /// The only switch that starts on: a fresh entry is set to its plain event, and the four
        /// kinds with a value must be chosen one by one.
        /// </summary>
        public bool useRegularEvent = true;
        public SceneEvent eventToActive = new();
        public bool useAmountOnEvent;
        public eventParameters.eventToCallWithAmount eventToActiveAmount = new();
        public bool useBoolOnEvent;
        public eventParameters.eventToCallWithBool eventToActiveBool = new();
        public bool useGameObjectOnEvent;
        public eventParameters.eventToCallWithGameObject eventToActiveGameObject = new();
        public bool useTransformOnEvent;
        public eventParameters.eventToCallWithTransform eventToActiveTransform = new();
    }
}
