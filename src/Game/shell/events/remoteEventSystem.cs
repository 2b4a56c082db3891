/*
 * Keeps a list of named entries and raises those that match a caller's request. Each call method
 * walks the whole list in order and raises an entry only if its name is equal, case included, and
 * its switch for that kind of call is on. A name that nothing matches is passed over silently.
 * remoteEventActivator finds this component on its chosen object and makes one such call.
 */
namespace Tarnwick.Game;

/// <summary>A table of named events on one object, raised by others by name. Several entries may share a name.</summary>
public sealed class remoteEventSystem : Component
{
    public List<eventInfo> eventInfoList = [];

    public void callRemoveEvent(string eventName)
    {
        // Listeners run inside this loop, so they must not add or remove entries here: the list's
        // enumerator would throw at its next step.
        foreach (eventInfo entry in eventInfoList)
        {
            if (entry.Name == eventName && entry.useRegularEvent)
            {
                entry.eventToActive.Raise();
            }
        }
    }

    public void callRemoveEventWithAmount(string eventName, float amount)
    {
        foreach (eventInfo entry in eventInfoList)
        {
            // The kinds don't stand in for each other: an entry with only useRegularEvent on stays
            // silent here, even if its name fits.
            if (entry.Name == eventName && entry.useAmountOnEvent)
            {
                entry.eventToActiveAmount.Raise(amount);
            }
        }
    }

    public void callRemoveEventWithBool(string eventName, bool state)
    {
        foreach (eventInfo entry in eventInfoList)
        {
            if (entry.Name == eventName && entry.useBoolOnEvent)
            {
                entry.eventToActiveBool.Raise(state);
            }
        }
    }

    public void callRemoveEventWithGameObject(string eventName, SceneObject? objectToSend)
    {
        foreach (eventInfo entry in eventInfoList)
        {
            if (entry.Name == eventName && entry.useGameObjectOnEvent)
            {
                // A null object is handed on to the listeners as it is, so they have to cope with
                // it.
                entry.eventToActiveGameObject.Raise(objectToSend);
            }
        }
    }

    public void callRemoveEventWithTransform(string eventName, Transform? transformToSend)
    {
        foreach (eventInfo entry in eventInfoList)
        {
            if (entry.Name == eventName && entry.useTransformOnEvent)
            {
                entry.eventToActiveTransform.Raise(transformToSend);
            }
        }
    }

    public sealed class eventInfo
    {
        public string Name = "";
        /// <summary>
        /// A new entry answers only calls without a value; the other kinds must be switched on, and
        /// several may be on at once.
        /// </summary>
        public bool useRegularEvent = true;
        [SwitchedBy(nameof(useRegularEvent))] public SceneEvent eventToActive = new();
        public bool useAmountOnEvent;
        [SwitchedBy(nameof(useAmountOnEvent))] public eventParameters.eventToCallWithAmount eventToActiveAmount = new();
        public bool useBoolOnEvent;
        [SwitchedBy(nameof(useBoolOnEvent))] public eventParameters.eventToCallWithBool eventToActiveBool = new();
        public bool useGameObjectOnEvent;
        [SwitchedBy(nameof(useGameObjectOnEvent))] public eventParameters.eventToCallWithGameObject eventToActiveGameObject = new();
        public bool useTransformOnEvent;
        [SwitchedBy(nameof(useTransformOnEvent))] public eventParameters.eventToCallWithTransform eventToActiveTransform = new();
    }
}
