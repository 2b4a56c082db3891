namespace Tarnwick.Game;

/// <summary>On a thing that fits into a <see cref="putObjectSystem"/>.</summary>
public sealed class objectToPlaceSystem : Component, ISavedProgress
{
    private const string Home = "socket";

    private putObjectSystem? currentPutObjectSystem;

    /// <summary>Off, it stays where it was put.</summary>
    public bool objectToPlacedEnabled = true;

    /// <summary>Its sockets tell, and can be heard, when it comes and when it goes.</summary>
    public bool objectCanCallPlacedEvent = true;
    public bool objectCanCallRemovedEvent = true;

    /// <summary>The name that sockets ask for.</summary>
    public string objectName = "";

    [NotLevelData]
    public bool objectInGrabbedState { get; private set; }

    [NotLevelData]
    public bool objectPlaced { get; private set; }

    /// <summary>It sits in its socket for good.</summary>
    internal bool isLockedIn => objectPlaced && !objectToPlacedEnabled;

    /// <summary>Somebody takes it, or lets it go.</summary>
    public void setObjectInGrabbedState(bool state)
    {
        if (!objectToPlacedEnabled)
        {
            return;
        }

        objectInGrabbedState = state;
        if (state && objectPlaced)
        {
            objectPlaced = false;
            putObjectSystem? home = currentPutObjectSystem.OrNull();
            currentPutObjectSystem = null;
            home?.removePlacedObject();
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (objectPlaced && currentPutObjectSystem.OrNull() is { } home)
        {
            kept.put(Home, savedProgress.pathOf(home.Object));
        }
    }

    /// <summary>It lies where it was put: the socket takes it as it took it then, and whoever counts on it hears of it once more.</summary>
    void ISavedProgress.read(savedValues kept)
    {
        if (Scene.FindPath(kept.text(Home))?.Get<putObjectSystem>() is { } home)
        {
            Transform.SetPose(home.place.Position, home.place.Rotation);
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    public string getObjectName() => objectName;

    public void assignPutObjectSystem(putObjectSystem? socket) => currentPutObjectSystem = socket;

    public void setObjectPlaceState(bool state) => objectPlaced = state;

    public bool isObjectInGrabbedState() => objectInGrabbedState;

    public void setObjectToPlacedEnabledState(bool state) => objectToPlacedEnabled = state;

    public bool canObjectCanCallPlacedEvent() => objectCanCallPlacedEvent;

    public bool canObjectCanCallRemovedEvent() => objectCanCallRemovedEvent;
}
