namespace Tarnwick.Game;

/// <summary>Picks up and carries loose things.</summary>
[Outline("grabbing, holding and throwing objects")]
public sealed class grabObjects : Component, IViewFollower
{
    public bool grabbed { get; private set; }

    public bool isGrabbedObject() => grabbed;

    public void dropObject() { }

    /// <summary>Lets go if that object is the one held.</summary>
    public void checkIfDropObject(SceneObject objectToCheck) { }

    public void setAimingState(bool state) { }

    public void enableOrDisableGeneralCursor(bool state) { }

    public void enableOrDisableGrabObjectCursor(bool state) { }

    public bool grabObjectCursorState() => false;

    void IViewFollower.followView(bool firstPerson) => checkPhysicalObjectGrabbedPosition(firstPerson);

    /// <summary>First and third person hold things in different places.</summary>
    public void checkPhysicalObjectGrabbedPosition(bool firstPerson) { }

    /// <summary>One hand on a carried thing.</summary>
    public sealed class handInfo
    {
        public IkGoal IKGoal;
        public IkHint IKHint;
        public bool useHand;
        public Transform? handTransform;
        public bool useElbow;
        public Transform? elbowTransform;
    }
}
