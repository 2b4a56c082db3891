namespace Tarnwick.Game;

/// <summary>
/// A table on which the player drags pieces into their places. The `functionToUseDevice` of the <see cref="electronicDevice"/> on this
/// object calls <see cref="startOrStopPuzzle"/>; each <see cref="placeObjectSystem"/> tells when its piece is in place.
/// </summary>
public sealed partial class puzzleSystem : touchedDevice, IServesOnePlayer, ISavedProgress
{
    /// <summary>How the pieces lie once whoever works at it has left it.</summary>
    private const string Left = "left ";

    private puzzleSystemPlayerManagement? puzzleSystemPlayerManager;
    private int currentNumberObjectsPlaced;
    private Collider? room;

    /// <summary>Nobody can use it yet, and no piece that leaves it comes back.</summary>
    private bool isAsleep;

    /// <summary>The pieces. A touch on any part of one takes it.</summary>
    public List<SceneObject> dragableElements = [];
    public int numberObjectsToPlace;
    public SceneEvent puzzleSolvedEvent = new();

    /// <summary>Nobody uses it any more once it is solved.</summary>
    public bool disableObjectActionAfterResolve;

    /// <summary>Seconds in which the player sees what was solved.</summary>
    public float waitDelayToStopUsePuzzleAfterResolve;
    public bool useEventAfterResolveDelay;
    public SceneEvent eventAfterResolveDelay = new();
    public bool usePuzzleSolvedSound;
    public AudioClip? puzzleSolvedSound;

    /// <summary>Tells the player what the keys do now.</summary>
    public bool activateActionScreen = true;
    public string actionScreenName = "Use Puzzle System";

    /// <summary>Words in the world that are seen only during the use.</summary>
    public bool useMeshTextForClues;
    public SceneObject? meshTextGameObject;

    [Part] internal readonly puzzleHand hand = new();
    [Part] internal readonly puzzlePieces pieces = new();
    [Part] internal readonly puzzleOrbit orbit = new();
    [Part] internal readonly puzzleGuides guides = new();

    public bool usingPuzzle { get; private set; }

    public bool puzzleSolved { get; private set; }

    private protected override bool isTouchable => usingPuzzle;

    [ActsOnce]
    public void startOrStopPuzzle()
    {
        usingPuzzle = !usingPuzzle;
        if (usingPuzzle)
        {
            setCurrentPlayer(adapter.OrNull()?.getCurrentPlayer());
        }
        else
        {
            dropAll();
            orbit.centre();
            if (pieces.resetObjectsWhenStopUse && !puzzleSolved)
            {
                pieces.resetObjects();
            }
        }

        puzzleSystemPlayerManager.OrNull()?.setUsingPuzzleState(usingPuzzle);
        if (activateActionScreen)
        {
            pointers.keys.OrNull()?.explain(this, actionScreenName, usingPuzzle);
        }

        if (useMeshTextForClues)
        {
            meshTextGameObject.OrNull()?.SetActive(usingPuzzle);
        }
    }

    public void setCurrentPlayer(SceneObject? player)
    {
        pointers.serve(player);
        puzzleSystemPlayerManager = player?.GetInChildren<puzzleSystemPlayerManagement>();
        puzzleSystemPlayerManager.OrNull()?.setcurrentPuzzleSystem(this);
    }

    /// <summary>The piece that this is, or belongs to.</summary>
    public SceneObject? canBeDragged(SceneObject objectToCheck)
    {
        foreach (SceneObject piece in dragableElements)
        {
            if (piece.IsAlive() && objectToCheck.Transform.IsAtOrBelow(piece.Transform))
            {
                return piece;
            }
        }

        return null;
    }

    [ActsOnce]
    public void dropObject() => dropAll();

    /// <summary>Whoever holds this thing loses it, with a pointer at a table or with the hands.</summary>
    public static void takeFromHands(SceneObject thing, puzzleSystem? table)
    {
        table.OrNull()?.checkIfObjectGrabbed(thing);
        heldThing.Of(thing)?.lose();
    }

    /// <summary>For whoever takes a piece out of the player's hand.</summary>
    public void checkIfObjectGrabbed(SceneObject objectToCheck) => drop(objectToCheck);

    [ActsOnce]
    public void increaseNumberObjectsPlaced()
    {
        if (++currentNumberObjectsPlaced == numberObjectsToPlace && !puzzleSolved)
        {
            solvePuzzle();
        }
    }

    [ActsOnce]
    public void resetNumberObjectsPlaced() => currentNumberObjectsPlaced = 0;

    public void solvePuzzle()
    {
        puzzleSolved = true;
        savedDeeds.count(this);
        if (usePuzzleSolvedSound)
        {
            playSound(puzzleSolvedSound);
        }

        if (disableObjectActionAfterResolve)
        {
            // First, since what it opens may save the game.
            due.after(this, waitDelayToStopUsePuzzleAfterResolve, nameof(endUse));
        }

        puzzleSolvedEvent.Raise();
        if (disableObjectActionAfterResolve)
        {
            if (Get<deviceStringAction>() is { } prompt)
            {
                prompt.showIcon = false;
            }

            removeDeviceFromList();
        }
    }

    public void removeDeviceFromList() => pointers.user.OrNull()?.Get<usingDevicesSystem>()?.removeDeviceFromListExternalCall(Object);

    [ActsOnce]
    public void playSound(AudioClip? soundEffect) => play(soundEffect);

    /// <summary>Whoever solved it still looks at it for a moment.</summary>
    bool IServesOnePlayer.isTakenFrom(SceneObject character) => puzzleSolved && disableObjectActionAfterResolve && !usingPuzzle;

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("solved", puzzleSolved);
        if (!puzzleSolved)
        {
            kept.put("in place", currentNumberObjectsPlaced);
            pieces.write(kept);
        }

        if (!puzzleSolved && usingPuzzle && pieces.resetObjectsWhenStopUse)
        {
            var start = new savedValues();
            pieces.writeStart(start);
            kept.put(Left, start);
        }
    }

    void ISavedProgress.read(savedValues kept) => puzzleSolved = kept.isTrue("solved");

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (puzzleSolved)
        {
            pieces.layInPlace();
            solvePuzzle();
        }
        else
        {
            savedValues start = kept.below(Left), lying = start.all.Count == 0 || savedProgress.isSameMoment(Scene) ? kept : start;
            currentNumberObjectsPlaced = lying.whole("in place");
            pieces.lieAgain(lying);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        room = Get<Collider>();
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        pieces.remember();
        orbit.remember();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (room.IsAlive() && isAsleep == room.Enabled)
        {
            isAsleep = !room.Enabled;
            if (!isAsleep)
            {
                pieces.bringBackLost(room.Bounds);
            }
        }

        if (usingPuzzle && Time.Scale > 0f)
        {
            orbit.turn();
        }
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (canBeDragged(other.Object) is { } lost)
        {
            pieces.bringBack(lost);
        }
    }

    private protected override SceneObject? touch(Touch pointer) => hand.take(pointer);

    private protected override void drag(SceneObject thing, Touch pointer) => hand.drag(thing, pointer);

    private protected override void letGo(SceneObject thing, Touch? pointer) => hand.letGo();

    private void endUse()
    {
        if (useEventAfterResolveDelay)
        {
            eventAfterResolveDelay.Raise();
        }

        adapter.OrNull()?.stopUsindDevice();
    }
}
