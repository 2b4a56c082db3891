namespace Tarnwick.Game;

/// <summary>
/// A socket for things that people bring. It takes a fitting one out of their hands, draws it in and tells; whoever takes the thing out
/// again makes it tell that too.
/// </summary>
public sealed class putObjectSystem : socket, ISavedProgress
{
    /// <summary>Metres out of the socket's reach: a hand trembles.</summary>
    private const float Away = 0.1f;

    private bool checkingIfObjectIsRemoved;
    private SceneObject? takenOut;

    /// <summary>Somebody has held it since. What an event took out lies there until somebody comes for it.</summary>
    private bool wasHeld;

    /// <summary>Only this thing fits; else all whose <see cref="objectToPlaceSystem"/> bears the name.</summary>
    public bool useCertainObjectToPlace;
    public SceneObject? certainObjectToPlace;
    public string objectNameToPlace = "";

    /// <summary>Where the thing sits; left out, it is here.</summary>
    public Transform? placeToPutObject;

    /// <summary>The piece sits there for good.</summary>
    public bool disableObjectOnceIsPlaced;

    /// <summary>Tells when the thing has arrived instead of when it sets out.</summary>
    public bool waitToObjectPlacedToCallEvent;

    /// <summary>The piece is out only when it is so far away; let go nearer, it glides back.</summary>
    public bool useLimitToCheckIfObjectRemoved;
    public float minDistanceToRemoveObject;
    public SceneEvent objectRemovedEvent = new();
    public bool useSoundEffectOnObjectPlaced;
    public AudioClip? soundEffectOnObjectPlaced;
    public bool useSoundEffectOnObjectRemoved;
    public AudioClip? soundEffectOnObjectRemoved;
    public AudioSource? mainAudioSource;

    /// <summary>The thing inside, or on its way.</summary>
    [NotLevelData]
    public SceneObject? currentObjectPlaced { get; private set; }

    [NotLevelData]
    public objectToPlaceSystem? currentObjectToPlaceSystem { get; private set; }

    internal Transform place => placeToPutObject.OrNull() ?? Transform;

    /// <summary>Whoever counts on the thing has heard that it is there.</summary>
    internal bool hasTold => objectPlaced && !(waitToObjectPlacedToCallEvent && isGliding);

    /// <summary>The thing as a whole, if this is one that fits, or a part of it.</summary>
    public SceneObject? canBeDragged(SceneObject objectToCheck) => useCertainObjectToPlace
        ? certainObjectToPlace.IsAlive() && objectToCheck.Transform.IsAtOrBelow(certainObjectToPlace.Transform)
            ? certainObjectToPlace : null
        : objectToCheck.GetInParents<objectToPlaceSystem>() is { } marker && marker.objectName == objectNameToPlace ? marker.Object : null;

    public void checkIfCanBePlaced(bool objectPlacedPreviously)
    {
        if (isItsTurn)
        {
            objectPlaced = true;
            moveObjectToPlace(objectPlacedPreviously);
        }
    }

    /// <param name="objectPlacedPreviously">It only glides back: nobody is told.</param>
    public void moveObjectToPlace(bool objectPlacedPreviously)
    {
        if (!currentObjectPlaced.IsAlive())
        {
            return;
        }

        SceneObject thing = currentObjectPlaced;
        checkingIfObjectIsRemoved = false;
        objectInsideTrigger = true;
        heldThing.Of(thing)?.lose();
        objectToPlaceSystem marker = currentObjectToPlaceSystem = thing.GetOrAdd<objectToPlaceSystem>();
        bool tells = !objectPlacedPreviously && marker.objectCanCallPlacedEvent;
        if (tells && useSoundEffectOnObjectPlaced)
        {
            playSound(soundEffectOnObjectPlaced);
        }

        marker.assignPutObjectSystem(this);
        marker.setObjectPlaceState(true);
        if (disableObjectOnceIsPlaced)
        {
            lockIn(thing);
        }

        thing.Transform.SetParent(place, keepPose: true);
        drawIn(thing.Transform, place, tells && waitToObjectPlacedToCallEvent ? () => tell(marker) : null);
        if (tells && !waitToObjectPlacedToCallEvent)
        {
            tell(marker);
        }
    }

    /// <summary>For a loaded game.</summary>
    internal void takeAgain(SceneObject thing)
    {
        if (!objectPlaced)
        {
            currentObjectPlaced = thing;
            objectPlaced = true;
            moveObjectToPlace(objectPlacedPreviously: false);
        }
    }

    /// <summary>Somebody takes the thing.</summary>
    public void removePlacedObject()
    {
        if (useLimitToCheckIfObjectRemoved)
        {
            stopGlide();
            checkingIfObjectIsRemoved = true;
            currentObjectPlaced.OrNull()?.Transform.SetParent(null, keepPose: true);
        }
        else
        {
            removeObject();
        }
    }

    public void removeObject()
    {
        stopGlide();
        bool tells = currentObjectToPlaceSystem.OrNull()?.objectCanCallRemovedEvent ?? true;
        if (currentObjectPlaced.IsAlive() && currentObjectPlaced.Transform.Parent == place)
        {
            currentObjectPlaced.Transform.SetParent(null, keepPose: true);
        }

        (takenOut, wasHeld) = (currentObjectPlaced, isInHands(currentObjectPlaced));
        if (!wasHeld && currentObjectPlaced.OrNull()?.Get<Rigidbody>() is { } body)
        {
            body.IsKinematic = false;
        }

        (currentObjectToPlaceSystem, currentObjectPlaced) = (null, null);
        objectPlaced = objectInsideTrigger = checkingIfObjectIsRemoved = false;
        if (tells)
        {
            if (useSoundEffectOnObjectRemoved)
            {
                playSound(soundEffectOnObjectRemoved);
            }

            objectRemovedEvent.Raise();
        }
    }

    [ActsOnce]
    public void decreaseNumberObjectsPlaced() => currentNumberObjectsPlaced = Math.Max(0, currentNumberObjectsPlaced - 1);

    /// <summary>Nobody can take the thing any more.</summary>
    public void disableObjectPlacedFromGrab()
    {
        if (currentObjectPlaced.OrNull() is { } thing && objectPlaced)
        {
            lockIn(thing);
        }
    }

    public void playSound(AudioClip? sound) => mainAudioSource.OrNull()?.PlayOnce(sound);

    void ISavedProgress.write(savedValues kept)
    {
        if (currentNumberObjectsPlaced > 0)
        {
            kept.put("placed before", currentNumberObjectsPlaced);
        }
    }

    void ISavedProgress.read(savedValues kept) => currentNumberObjectsPlaced = kept.whole("placed before");

    protected override string? FindGap(NameScope level) =>
        useCertainObjectToPlace || level.Mentions(objectNameToPlace, static who => who is objectToPlaceSystem) ? base.FindGap(level)
        : $"waits in vain for `{objectNameToPlace}`: nothing in this level has an `objectToPlaceSystem` with that `objectName`";

    /// <summary>What this alone waits for is known from the beginning, so that a saved game finds it again.</summary>
    protected override void OnCreate()
    {
        savedProgress.restore(this);
        if (useCertainObjectToPlace)
        {
            certainObjectToPlace.OrNull()?.GetOrAdd<objectToPlaceSystem>();
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!objectPlaced && canBeDragged(other.Object) is { } thing && thing != takenOut)
        {
            currentObjectPlaced = thing;
            objectInsideTrigger = true;
        }
    }

    /// <summary>Of several it takes the one that fits. The others wait for their turn.</summary>
    protected override void OnTriggerStay(Collider other)
    {
        if (!objectPlaced && canBeDragged(other.Object) is { } thing && thing != currentObjectPlaced && wayTo(thing) == 0f
            && (!currentObjectPlaced.IsAlive() || (fits(thing.Transform) && !fits(currentObjectPlaced.Transform))))
        {
            OnTriggerEnter(other);
        }
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (!objectPlaced && canBeDragged(other.Object) is { } thing && thing == currentObjectPlaced)
        {
            currentObjectPlaced = null;
            objectInsideTrigger = false;
        }
    }

    protected override void OnFrame()
    {
        forgetTakenOut();
        if (!currentObjectPlaced.IsAlive())
        {
            // Destroyed, it leaves the socket free, and whoever counts on it learns that.
            if (objectPlaced)
            {
                removeObject();
            }
        }
        else if (!objectPlaced)
        {
            if (objectInsideTrigger && fits(currentObjectPlaced.Transform))
            {
                checkIfCanBePlaced(false);
            }
        }
        else if (checkingIfObjectIsRemoved)
        {
            watch(currentObjectPlaced);
        }
    }

    private void tell(objectToPlaceSystem newcomer)
    {
        savedDeeds.count(newcomer);
        objectPlacedEvent.Raise();
    }

    private static void lockIn(SceneObject thing)
    {
        thing.Get<objectToPlaceSystem>()?.setObjectToPlacedEnabledState(false);
        thing.GetInChildren<grabPhysicalObjectSystem>()?.disableGrabPhysicalObject();
    }

    /// <summary>
    /// Nobody loses again at once what he has just taken out: first it has to be away. Whoever lets it go before that gives it back.
    /// </summary>
    private void forgetTakenOut()
    {
        if (takenOut is null)
        {
            return;
        }

        float away = wayTo(takenOut);
        bool isHeld = isInHands(takenOut);
        wasHeld |= isHeld;
        if (away == 0f && !objectPlaced && wasHeld && !isHeld)
        {
            (currentObjectPlaced, objectInsideTrigger) = (takenOut, true);
        }
        else if (away <= Away * Away)
        {
            return;
        }

        takenOut = null;
    }

    /// <summary>Squared metres from the socket's reach to the thing's middle.</summary>
    private float wayTo(SceneObject thing) => thing.IsAlive() && Get<Collider>() is { } reach
        ? reach.Bounds.DistanceSquared(thing.Transform.Position) : float.PositiveInfinity;

    private static bool isInHands(SceneObject? thing) =>
        thing.OrNull()?.Get<objectToPlaceSystem>() is { objectInGrabbedState: true };

    private void watch(SceneObject thing)
    {
        if (Vector3.Distance(thing.Transform.Position, place.Position) > minDistanceToRemoveObject)
        {
            removeObject();
        }
        else if (heldThing.Of(thing) == null)
        {
            checkIfCanBePlaced(true);
        }
    }
}
