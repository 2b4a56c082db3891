/*
 * Checks that named positions are pressed in the order of a list. `checkPressedPosition` compares
 * each name with the next one due: a right one lights up and moves the index on, a wrong one sends
 * everything back to the start, and the last one marks the order solved, raises the event and
 * unlocks the adapter. For strokes, `touch` notes the listener under the pointer and `drag` raises
 * the events of each new one it reaches, whose wiring then has to call `checkPressedPosition`.
 * Index and solved flag are saved, and the lit positions are rebuilt from them.
 */
namespace Tarnwick.Game;

/// <summary>
/// Things that want to be pressed in an order. Each calls <see cref="checkPressedPosition"/> with its name, such as from the `down` of its
/// `PointerListener`. A pointer that is held may also be drawn over them in one stroke.
/// </summary>
public sealed class pressObjectsInOrderSystem : touchedDevice, ISavedProgress
{
    private const float SecondsToSee = 1f;

    /// <summary>
    /// Both the number of right presses so far and the index of the next position due; it runs from
    /// 0 to the length of the list.
    /// </summary>
    private int correctPressedIndex;
    private PointerListener? previousObjectPressed;

    public List<positionInfo> positionInfoList = [];
    public SceneEvent allPositionsPressedEvent = new();
    public bool useIncorrectOrderSound;
    public AudioClip? incorrectOrderSound;

    /// <summary>All begins anew: what lit up goes dark.</summary>
    public SceneEvent onReset = new();

    /// <summary>Presses count only now.</summary>
    public bool usingPressedObjectSystem;
    public bool pressObjectsWhileMousePressed;
    public LayerMask pressObjectsLayer;

    public bool allPositionsPressed { get; private set; }

    /// <summary>
    /// Strokes need both flags; single presses that come through events need only the first.
    /// </summary>
    private protected override bool isTouchable => usingPressedObjectSystem && pressObjectsWhileMousePressed;

    public void checkPressedPosition(string positionName)
    {
        // The last test also covers an empty list, where 0 >= 0 ends the call before the list is
        // read.
        if (!usingPressedObjectSystem || allPositionsPressed || correctPressedIndex >= positionInfoList.Count)
        {
            return;
        }

        positionInfo expected = positionInfoList[correctPressedIndex];
        if (expected.positionName != positionName)
        {
            // The wrong press isn't taken as a new first one. With A, B, C due, A and then A again
            // leaves the index at 0, and A has to be pressed once more.
            resetPressedObjects();
            if (useIncorrectOrderSound)
            {
                play(incorrectOrderSound);
            }

            return;
        }

        // Flag, index and solved state change before any event is raised, so a handler that
        // presses in turn is measured against the next position.
        expected.positionActive = true;
        correctPressedIndex++;
        allPositionsPressed = correctPressedIndex == positionInfoList.Count;
        if (expected.usePositionEvent)
        {
            expected.positionEvent.Raise();
        }

        if (allPositionsPressed)
        {
            savedDeeds.count(this);
            allPositionsPressedEvent.Raise();
            adapter.OrNull()?.unlockObject();
            endUseIn(SecondsToSee);
        }
    }

    /// <summary>
    /// `allPositionsPressed` stays as it is: after a solution this darkens the positions, but
    /// further presses are still ignored.
    /// </summary>
    public void resetPressedObjects()
    {
        correctPressedIndex = 0;
        positionInfoList.ForEach(static position => position.positionActive = false);
        onReset.Raise();
    }

    [ActsOnce]
    public void startOrStopPressedObjectSystem() => setUsingPressedObjectSystemState(!usingPressedObjectSystem);

    public void setUsingPressedObjectSystemState(bool state)
    {
        // Switching off keeps the progress; an unfinished order is cleared only when the system is
        // switched on again.
        usingPressedObjectSystem = state;
        if (!state)
        {
            return;
        }

        pointers.serve(adapter.OrNull()?.getCurrentPlayer());
        if (!allPositionsPressed && correctPressedIndex > 0 && !Scene.IsReplay)
        {
            // Nobody remembers where he, or somebody else, stopped.
            resetPressedObjects();
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("solved", allPositionsPressed);
        kept.put("pressed", correctPressedIndex);
        if (!electronicDevice.isUsed(this))
        {
            kept.put("is on", usingPressedObjectSystem);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        allPositionsPressed = kept.isTrue("solved");
        // The list may be shorter than the saved number: 5 pressed with 3 positions left becomes
        // 3.
        correctPressedIndex = Math.Clamp(kept.whole("pressed"), 0, positionInfoList.Count);
        positionInfoList.Take(correctPressedIndex).ToList().ForEach(static position => position.positionActive = true);
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        // The entry is missing if the device was in use when the game was saved; the flag then
        // keeps the value it has.
        if (kept.has("is on"))
        {
            savedDeeds.letGoAfterLoading(this, () => setUsingPressedObjectSystemState(kept.isTrue("is on")));
        }

        if (allPositionsPressed)
        {
            // A reset after the solution can have left a saved index of 0, so a solved order is
            // filled up here whatever number was kept. The adapter is unlocked again, but
            // `allPositionsPressedEvent` isn't raised from here.
            correctPressedIndex = positionInfoList.Count;
            positionInfoList.ForEach(static position => position.positionActive = true);
            adapter.OrNull()?.unlockObject();
        }
    }

    /// <summary>More may be pressed than count.</summary>
    protected override string? FindGap(NameScope level) =>
        positionInfoList.Find(position => !level.Calls(this, nameof(checkPressedPosition), position.positionName)) is { } missing
            ? $"is never solved: no event calls its `{nameof(checkPressedPosition)}` with `{missing.positionName}`" : null;

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    private protected override SceneObject? touch(Touch pointer)
    {
        // Whoever was pressed has heard it already.
        previousObjectPressed = find(pointer);
        return Object;
    }

    private protected override void drag(SceneObject thing, Touch pointer)
    {
        // Off every listener `find` gives null and the last one stays remembered. Going from A to
        // B and back to A does press A a second time.
        if (find(pointer) is { } pressed && pressed != previousObjectPressed)
        {
            previousObjectPressed = pressed;
            pressed.Entered.Raise();
            pressed.Down.Raise();
        }
    }

    /// <summary>Whatever part of it the pointer is on. Whose hand slips off to the wall and back presses it only once.</summary>
    private PointerListener? find(Touch pointer) =>
        pointers.find(pointer.Position, pressObjectsLayer, float.PositiveInfinity, out RayHit hit)
            ? hit.Object.GetInParents<PointerListener>() : null;

    /// <summary>One step of the order.</summary>
    public sealed class positionInfo
    {
        [EntryName] public string positionName = "";
        public bool usePositionEvent;
        public SceneEvent positionEvent = new();

        [NotLevelData]
        public bool positionActive { get; internal set; }
    }
}
