namespace Tarnwick.Game;

/// <summary>Raises one named event on an object that is chosen while the game runs.</summary>
public sealed class remoteEventActivator : Component
{
    public string remoteEventToCall = "";
    public bool useAmount;
    public float amountValue;
    public bool useBool;
    public bool boolValue;
    public bool useGameObject;
    public SceneObject? gameObjectToUse;
    public bool useTransform;
    public Transform? transformToUse;

    [BeginsAnew("who was there last")] public SceneObject? currentObjectToCall { get; private set; }

    public void callRemoteEvent(SceneObject? objectToCall)
    {
        setObjectToCall(objectToCall);
        callEvent();
    }

    public void setObjectToCall(SceneObject? objectToCall) => currentObjectToCall = objectToCall;

    /// <summary>Devices tell who uses them: the event is raised on him.</summary>
    public void setCurrentUser(SceneObject player) => setObjectToCall(player);

    /// <summary>Hands over the first kind of value that is switched on, or none.</summary>
    public void callEvent()
    {
        if (!currentObjectToCall.IsAlive() || currentObjectToCall.Get<remoteEventSystem>() is not { } events)
        {
            return;
        }

        if (useAmount)
        {
            events.callRemoveEventWithAmount(remoteEventToCall, amountValue);
        }
        else if (useBool)
        {
            events.callRemoveEventWithBool(remoteEventToCall, boolValue);
        }
        else if (useGameObject)
        {
            events.callRemoveEventWithGameObject(remoteEventToCall, gameObjectToUse);
        }
        else if (useTransform)
        {
            events.callRemoveEventWithTransform(remoteEventToCall, transformToUse);
        }
        else
        {
            events.callRemoveEvent(remoteEventToCall);
        }
    }
}
