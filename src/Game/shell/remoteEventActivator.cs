/*
 * Holds the name of an event, the object it is meant for and one optional value of each kind, each
 * with its own switch.
 */
namespace Tarnwick.Game;

/// <summary>Raises one named event on an object that is chosen while the game runs.</summary>
[Outline("not built yet")]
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

    public SceneObject? currentObjectToCall { get; private set; }

    public void callRemoteEvent(SceneObject? objectToCall)
    {
        // The target goes in first because callEvent takes no argument. It stays set afterwards,
        // null included, until the next setObjectToCall.
        setObjectToCall(objectToCall);
        callEvent();
    }

    public void setObjectToCall(SceneObject? objectToCall) => currentObjectToCall = objectToCall;

    public void callEvent() { }
}
