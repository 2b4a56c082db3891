/*
 * Takes the character's weight away and gives it back, in two modes that exclude each other here:
 * zero gravity and free floating. The modes themselves are kept by Owner.character and read back
 * from there; each switch passes the new state to the character and then to the camera manager, if
 * there is one. Zero gravity ends free floating before it changes anything, while free floating
 * refuses every change as long as zero gravity is on. At the start, begin decides whether
 * loseWeight shall bring one of the two modes back a frame later.
 */
namespace Tarnwick.Game;

/// <summary>Without gravity every direction is up: the character's own is the one that counts.</summary>
public sealed class weightlessness : ComponentPart<gravitySystem>
{
    public bool startWithZeroGravityMode;
    public bool canResetRotationOnZeroGravityMode;

    /// <summary>Turns a second.</summary>
    public float resetRotationZeroGravitySpeed;
    public bool canActivateFreeFloatingMode;
    public bool useEventsOnFreeFloatingModeStateChange;
    [SwitchedBy(nameof(useEventsOnFreeFloatingModeStateChange))] public SceneEvent evenOnFreeFloatingModeStateEnabled = new();
    [SwitchedBy(nameof(useEventsOnFreeFloatingModeStateChange))] public SceneEvent eventOnFreeFloatingModeStateDisabled = new();

    /// <summary>
    /// The delayed change that was asked for last; a new request or a change that gets past the
    /// guard stops it.
    /// </summary>
    private Routine? freeFloatingModeCoroutine;
    private zeroGravityRoomSystem? currentZeroGravityRoom;

    public bool playerInsideGravityRoom => currentZeroGravityRoom.IsAlive();

    public bool zeroGravityModeOn => Owner.character.zeroGravityModeOn;

    public bool freeFloatingModeOn => Owner.character.freeFloatingModeOn;

    public bool isPlayerInsiderGravityRoom() => playerInsideGravityRoom;

    public zeroGravityRoomSystem? getCurrentZeroGravityRoom() => currentZeroGravityRoom.OrNull();

    /// <summary>
    /// Remembers the room and nothing more: the weight changes only through the mode setters.
    /// </summary>
    public void setCurrentZeroGravityRoom(zeroGravityRoomSystem? room) => currentZeroGravityRoom = room;

    /// <summary>
    /// Floating that has begun goes on. A delayed start still waiting is refused when its time
    /// comes, if this is still false then.
    /// </summary>
    public void setCanActivateFreeFloatingModeState(bool state) => canActivateFreeFloatingMode = state;

    /// <summary>Whoever gets his weight back comes upright for the regular gravity.</summary>
    [ActsOnce]
    public void setZeroGravityModeOnState(bool state)
    {
        setZeroGravityModeOnStateWithOutRotation(state);
        if (!state)
        {
            Owner.power.deactivateGravityPower();
        }
    }

    [ActsOnce]
    public void setZeroGravityModeOnStateWithOutRotation(bool state)
    {
        // Has to come before the mode is set: once zeroGravityModeOn is true,
        // setfreeFloatingModeOnState returns at once and could not end the floating.
        if (freeFloatingModeOn)
        {
            setfreeFloatingModeOnState(false);
        }

        Owner.ownUp.claim();
        Owner.ownUp.setCurrentSetGravityManager(null);
        // Needs the old mode, so it stands before the character is switched. A repeated false
        // finds the mode off and leaves the up alone.
        if (zeroGravityModeOn && !state)
        {
            // Where the feet are now, there is down.
            Owner.ownUp.take(Transform.Up);
        }

        Owner.character.setZeroGravityModeOnState(state);
        Owner.playerCameraManager?.setZeroGravityModeOnState(state);
    }

    /// <summary>Whoever may no longer begin to float can still end it.</summary>
    [ActsOnce]
    public void setfreeFloatingModeOnState(bool state)
    {
        // With canActivateFreeFloatingMode off, true is refused, false passes while he floats, and
        // false is refused when he doesn't.
        if (zeroGravityModeOn || (!canActivateFreeFloatingMode && !(freeFloatingModeOn && !state)))
        {
            return;
        }

        stopSetfreeFloatingModeOnStateWithDelayCoroutine();
        // Raised before the character switches: a listener that reads freeFloatingModeOn still
        // gets the old mode.
        checkEventsOnFreeFloatingModeStateChange(state);
        Owner.character.setfreeFloatingModeOnState(state);
        Owner.playerCameraManager?.setfreeFloatingModeOnState(state);
    }

    [ActsOnce]
    public void changeFreeFloatingModeOnState() => setfreeFloatingModeOnState(!freeFloatingModeOn);

    public void checkEventsOnFreeFloatingModeStateChange(bool state)
    {
        if (useEventsOnFreeFloatingModeStateChange)
        {
            (state ? evenOnFreeFloatingModeStateEnabled : eventOnFreeFloatingModeStateDisabled).Raise();
        }
    }

    public void setfreeFloatingModeOnStateWithDelay(float delayAmount, bool state)
    {
        stopSetfreeFloatingModeOnStateWithDelayCoroutine();
        freeFloatingModeCoroutine = StartRoutine(changeLater(delayAmount, state));
    }

    public void stopSetfreeFloatingModeOnStateWithDelayCoroutine() => StopRoutine(freeFloatingModeCoroutine);

    public void rotateCharacterInZeroGravityMode(Vector3 normal, float rotSpeed) => Owner.turn.checkRotateToSurface(normal, rotSpeed);

    public void inputResetRotationOnZeroGravity()
    {
        if (canResetRotationOnZeroGravityMode && canAnswerInput())
        {
            Owner.power.takePress(true);
            rotateCharacterInZeroGravityMode(Owner.ownUp.regularGravity, resetRotationZeroGravitySpeed);
        }
    }

    /// <summary>Floats, and nothing turns the body.</summary>
    private bool isAdrift => zeroGravityModeOn && !Owner.character.playerOnGround && !Owner.turn.rotating;

    /// <summary>
    /// surfaceJump asks this as well, so a condition added here also stops leaps to a surface. Free
    /// floating alone doesn't pass, as isAdrift wants zero gravity.
    /// </summary>
    internal bool canAnswerInput() =>
        isAdrift && Owner.character.canAnswerInput() && Owner.character.isFree(claims.atDevice) && !Owner.ownUp.isUsingRegularGravity();

    internal void begin()
    {
        // The condition before the question mark is taken as a whole: for an AI, or without
        // progress that goes on, the setting decides; otherwise isStillAfloat does, so a character
        // who had his weight keeps it even where startWithZeroGravityMode is true.
        if (Owner.usedByAI || !savedProgress.goesOn(Scene) ? startWithZeroGravityMode : isStillAfloat)
        {
            StartRoutine(loseWeight());
        }
    }

    /// <summary>Also far from the zone that took his weight, or where he took it himself.</summary>
    private bool isStillAfloat => Owner.character.comeback is { floated: true } before
        && (startWithZeroGravityMode || before.floatedFreely != null);

    /// <summary>Once the rest of the character has started, too. A room without weight may have been quicker.</summary>
    private IEnumerator<Wait> loseWeight()
    {
        yield return Wait.NextFrame;
        if (Owner.character.comeback.floated)
        {
            // He has fallen meanwhile, and nothing would end that.
            Owner.body.Velocity = Vector3.Zero;
        }

        if (zeroGravityModeOn || freeFloatingModeOn)
        {
            yield break;
        }

        // Three values are possible: true leads to free floating, false and null both to zero
        // gravity.
        if (Owner.character.comeback.floatedFreely == true)
        {
            (bool mayBegin, canActivateFreeFloatingMode) = (canActivateFreeFloatingMode, true);
            // The guard would refuse this where the player may not begin to float himself, so the
            // permission is lent for this one call and then put back.
            setfreeFloatingModeOnState(true);
            canActivateFreeFloatingMode = mayBegin;
        }
        else
        {
            setZeroGravityModeOnState(true);
        }
    }

    private IEnumerator<Wait> changeLater(float delay, bool state)
    {
        yield return Wait.Seconds(delay);
        setfreeFloatingModeOnState(state);
    }
}
