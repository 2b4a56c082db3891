namespace Tarnwick.Game;

/// <summary>On a thing that fits into a <see cref="putObjectSystem"/>.</summary>
public sealed class objectToPlaceSystem : Component, ISavedProgress
{
    private const string Home = "socket", Told = "told";

    private putObjectSystem? currentPutObjectSystem;

    /// <summary>Off, it stays where it was put.</summary>
    public bool objectToPlacedEnabled = true;

    /// <summary>The thing's sockets tell, and can be heard, when it comes and when it goes.</summary>
    public bool objectCanCallPlacedEvent = true;
    public bool objectCanCallRemovedEvent = true;

    /// <summary>The name that sockets ask for.</summary>
    public string objectName = "";

    [NotLevelData]
    public bool objectInGrabbedState { get; private set; }

    [NotLevelData]
    public bool objectPlaced { get; private set; }

    /// <summary>The piece sits in its socket for good.</summary>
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
            kept.put(Told, home.hasTold);
        }
    }

    /// <summary>The piece lies where it was put. What was on its way there is taken as if somebody brought it.</summary>
    void ISavedProgress.read(savedValues kept)
    {
        if (findHome(kept) is { } home)
        {
            Transform.SetPose(home.place.Position, home.place.Rotation);
        }
    }

    /// <summary>Whoever counts on it hears of it once more, and gives nothing for it again.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.isTrue(Told))
        {
            findHome(kept)?.takeAgain(Object);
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

    private putObjectSystem? findHome(savedValues kept) => Scene.FindPath(kept.text(Home))?.Get<putObjectSystem>();
}
