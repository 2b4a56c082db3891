namespace Tarnwick.Game;

/// <summary>The view turns to a target by itself, and stays on it. In locked views the aim does.</summary>
public sealed class cameraTargets : ComponentPart<playerCamera>
{
    /// <summary>What was found is held a little farther than it is looked for.</summary>
    private const float Play = 1.2f;

    /// <summary>
    /// The camera can't face who stands nearer than it stands aside: the view would turn for ever. So much of his distance counts.
    /// </summary>
    private const float MostAside = 0.75f;

    /// <summary>Whoever only shoots at him isn't swung round for it, and sees him beside his own head.</summary>
    private const float MostAsideToHelp = 0.4f;

    /// <summary>Degrees from where the player looks. Somebody beside him is near the middle of the picture, too.</summary>
    private const float MostHelp = 35f;

    /// <summary>Metres a second. Whoever was pushed over an edge doesn't drag the view into the depth.</summary>
    private const float FastestFall = 6f;

    /// <summary>Of a full push at the look stick: it rests in the player's hand.</summary>
    private const float Rest = 0.1f;

    /// <summary>Nobody is looked at from above because he is this close.</summary>
    private const float ArmsLength = 0.7f;

    /// <summary>Whoever is this near stands high above the player on a slope, or far below him.</summary>
    private const float Near = 3f;

    /// <summary>Degrees above or below the horizon at which the view may rest when he is dead.</summary>
    private const float MostTilt = 8f;

    /// <summary>Degrees a second.</summary>
    private const float LevellingSpeed = 45f;

    /// <summary>The player's own choice in the options. Without it locked views still aim, but find no targets.</summary>
    public bool lookAtTargetEnabled;
    public bool canActivateLookAtTargetEnabled = true;
    public float lookAtTargetSpeed;
    public float lookCloserAtTargetSpeed = 3f;
    public float lookAtTargetSpeed2_5dView = 5f;
    public bool useTimeToStopAimAssist;
    public float timeToStopAimAssist;
    public bool useTimeToStopAimAssistLockedCamera;
    public float timeToStopAimAssistLockedCamera;

    /// <summary>Locked views hold a target that was found, instead of aiming at a place.</summary>
    public bool activeLookAtTargetOnLockedCamera;

    private float originalLookAtTargetSpeed;
    private double lastTimeAimAsisst;
    private int currentTargetToLookIndex;
    private Routine? duration;

    /// <summary>The player has turned it off: no place that allows it again does so for him.</summary>
    private bool isUnwanted;

    /// <summary>Nobody named the target; the view found it, and lets go of it by itself.</summary>
    private bool isFound;
    private Transform? followed;
    private Vector3 lastPlace;
    private double helpBegan;
    private double helpEnds;

    /// <summary>Nothing is left where the view looks, and nobody turned it there.</summary>
    private bool isTilted;

    /// <summary>The view turned by itself, for somebody who shoots without a mouse.</summary>
    internal bool isHelping { get; private set; }

    public bool lookingAtTarget { get; private set; }

    /// <summary>A locked view aims at a place, not at a target.</summary>
    public bool lookingAtPoint { get; private set; }

    public bool lookingAtFixedTarget { get; private set; }

    /// <summary>The player asked for it, not the weapon that aims.</summary>
    public bool lookintAtTargetByInput { get; private set; }

    /// <summary>The next request in a locked view goes from target to target.</summary>
    public bool searchingToTargetOnLockedCamera { get; private set; }

    public Transform? targetToLook { get; private set; }

    /// <summary>
    /// Where the look starts: beside the head, where the camera really is, but not behind. Walls and company at arm's length move it to
    /// another side than its state says, and shots go where the middle of the picture is.
    /// </summary>
    internal Vector3 lookOrigin
    {
        get
        {
            Transform pivot = Owner.pivotCameraTransform!;
            return lookingAtPoint
                ? pivot.Position : pivot.Position + pivot.ToWorldDirection(Owner.mainCameraTransform!.LocalPosition with { Z = 0f });
        }
    }

    /// <summary>Metres that the camera may stand aside and still bring the target to the middle of the picture.</summary>
    internal float mostAside => Owner.showsCharacter && lookingAtTarget && targetToLook.IsAlive()
        ? mostAsideOf(targetToLook.Position) : float.PositiveInfinity;

    public bool isPlayerLookingAtTarget() => lookingAtTarget;

    public void setLookAtTargetEnabledState(bool state) => lookAtTargetEnabled = state;

    public void setTargetToLook(Transform? newTarget) => targetToLook = newTarget;

    public void setLookAtTargetSpeedValue(float newValue) => lookAtTargetSpeed = newValue;

    public void setOriginallookAtTargetSpeedValue() => lookAtTargetSpeed = originalLookAtTargetSpeed;

    public void setLookAtTargetOnLockedCameraState() => searchingToTargetOnLockedCamera = true;

    /// <summary>Turns to a target, or to the best there is.</summary>
    public void setLookAtTargetState(bool state, Transform? objectToLook)
    {
        if (state && !lookAtTargetEnabled && Owner.showsCharacter)
        {
            return;
        }

        lookingAtTarget = state;
        lastTimeAimAsisst = Time.Now;
        searchingToTargetOnLockedCamera &= state;
        if (Owner.showsCharacter)
        {
            lookingAtPoint = false;
            lookintAtTargetByInput &= state;
            lookFreely(state, objectToLook);
        }
        else
        {
            lookintAtTargetByInput = lookingAtPoint = state;
            lookFromLockedView(objectToLook);
        }

        if (!lookingAtTarget)
        {
            endHelp();
            Owner.ranking.forgetLimit();
        }

        Owner.outline.showIcon(lookingAtTarget && !lookingAtPoint);
    }

    /// <summary>Turns to somebody near the middle of the picture, for a moment or as long as <see cref="helpOn"/> is called.</summary>
    internal void help(float speed)
    {
        setLookAtTargetSpeedValue(speed);
        (isHelping, helpBegan, helpEnds) = (true, Time.Now, Time.Now + timeToStopAimAssist);
        setLookAtTargetState(true, null);
    }

    internal void helpOn() => helpEnds = Math.Max(helpEnds, Time.Now + pace.UsualFrame);

    /// <summary>Whether the player gets help with whoever is there.</summary>
    internal bool helpsWith(Vector3 place)
    {
        Vector3 up = Transform.Up;
        return !isHelping || Maths.Angle(
            (place - Owner.pivotCameraTransform!.Position).OnPlane(up), Owner.mainCameraTransform!.Forward.OnPlane(up)) < MostHelp;
    }

    internal bool isHandAtRest => Owner.look.lookAxes.Length() < Rest;

    /// <summary>The view found this one too.</summary>
    internal void goOverTo(Transform found)
    {
        setLookAtTargetState(true, found);
        isFound = true;
    }

    public void setLookAtTargetStateManual(bool state, Transform? objectToLook)
    {
        endHelp();
        setLookAtTargetState(state, objectToLook);
        lookintAtTargetByInput = lookingAtTarget;
    }

    public void setLookAtTargetStateInput(bool state)
    {
        if (!searchingToTargetOnLockedCamera)
        {
            setLookAtTargetStateManual(state, null);
            return;
        }

        List<Transform> targets = Owner.search.targetsListToLookTransform;
        targets.RemoveAll(static target => !target.IsAlive());
        currentTargetToLookIndex = currentTargetToLookIndex + 1 < targets.Count ? currentTargetToLookIndex + 1 : 0;
        setLookAtTargetState(true, targets.Count > 0 ? targets[currentTargetToLookIndex] : null);
    }

    private bool canBeAsked => lookAtTargetEnabled && canActivateLookAtTargetEnabled && Owner.modes.cameraCanBeUsed;

    /// <summary>The key for it has something to turn to, or from.</summary>
    internal bool isUseful => canBeAsked
        && (Owner.showsCharacter ? lookingAtTarget || Owner.search.seesAnybody : searchingToTargetOnLockedCamera);

    public void inputLookAtTarget()
    {
        if (!canBeAsked)
        {
            return;
        }

        if (Owner.showsCharacter)
        {
            setLookAtTargetStateInput(!lookingAtTarget || isHelping);
        }
        else if (searchingToTargetOnLockedCamera)
        {
            setLookAtTargetStateInput(true);
        }
    }

    /// <summary>Allows or forbids it for a while; then it ends.</summary>
    public void setLookAtTargetEnabledStateDuration(bool currentState, float duration, bool nextState)
    {
        StopRoutine(this.duration);
        this.duration = StartRoutine(keepState(currentState, duration, nextState));
    }

    /// <summary>The player's own choice: without help nothing holds his view.</summary>
    internal void allow(bool state)
    {
        isUnwanted = !state;
        setLookAtTargetEnabledState(state);
        if (!state && lookingAtTarget && Owner.showsCharacter)
        {
            setLookAtTargetState(false, null);
        }
    }

    internal void begin() => originalLookAtTargetSpeed = lookAtTargetSpeed;

    /// <summary>Tells the rig which way to turn, and ends when there is nothing left to look at.</summary>
    internal void lookAtTarget()
    {
        endAfterTime();
        if (!lookingAtTarget)
        {
            return;
        }

        if (!lookingAtPoint && (!targetToLook.IsAlive() || isLost(targetToLook) || isFalling(targetToLook)))
        {
            isTilted = Owner.showsCharacter && targetToLook.IsAlive()
                && Vector3.Distance(targetToLook.Position, Owner.pivotCameraTransform!.Position) < Near;

            // Below a camera of the level the hands go on aiming: at the next one, or at a place.
            targetToLook = null;
            setLookAtTargetState(!Owner.showsCharacter, null);
            return;
        }

        Vector3 place = lookingAtPoint ? Owner.aim.pointTargetPosition : targetToLook!.Position;
        Owner.look.Rotate(lookingAtPoint || !Owner.showsCharacter ? (place - lookOrigin).Normalized() : wayTo(place));
        Owner.outline.placeIcon(place);
    }

    /// <summary>After a fight at close quarters the view comes back by itself, until the player turns it.</summary>
    internal float levelOut(float pitch, float deltaTime)
    {
        isTilted &= !lookingAtTarget && isHandAtRest && MathF.Abs(pitch) > MostTilt;
        return isTilted
            ? Maths.MoveTowards(pitch, Maths.Clamp(pitch, -MostTilt, MostTilt), LevellingSpeed * deltaTime) : pitch;
    }

    private Vector3 wayTo(Vector3 place)
    {
        Vector3 up = Transform.Up, head = Owner.pivotCameraTransform!.Position, origin = lookOrigin;
        Vector3 aside = (origin - head).OnPlane(up);
        float most = mostAsideOf(place);
        if (aside.Length() > most)
        {
            origin -= aside * (1f - (most / aside.Length()));
        }

        Vector3 way = place - origin, ahead = way.OnPlane(up);
        return (way.Length() < 1f && ahead.Length() < ArmsLength
            ? ahead + ((way - ahead) * (ahead.Length() / ArmsLength)) : way).Normalized();
    }

    private float mostAsideOf(Vector3 place) =>
        (isHelping ? MostAsideToHelp : MostAside) * (place - Owner.pivotCameraTransform!.Position).OnPlane(Transform.Up).Length();

    /// <summary>Dead, on the player's side now, or gone out of reach.</summary>
    private bool isLost(Transform target) => (Owner.showsCharacter ? isFound : lookingAtFixedTarget)
        && ((target.Object.GetInParents<health>() is { } life && (applyDamage.checkIfDead(life.Object) || life.Object.Tag == "friend"))
            || Vector3.Distance(target.Position, Transform.Position) > Owner.search.maxDistanceToFindTarget * Play);

    private bool isFalling(Transform target)
    {
        Vector3 place = target.Position, before = target == followed ? lastPlace : place;
        (followed, lastPlace) = (target, place);
        return Owner.showsCharacter && isFound && Vector3.Dot(before - place, Transform.Up) > FastestFall * Time.Delta;
    }

    private void lookFreely(bool state, Transform? objectToLook)
    {
        isFound = state && !objectToLook.IsAlive();
        if (!state)
        {
            lookingAtFixedTarget = false;
            Owner.outline.checkTargetToLookShader(null);
        }
        else if (objectToLook.IsAlive())
        {
            targetToLook = objectToLook;
            Owner.outline.checkTargetToLookShader(objectToLook.Object);
        }
        else if (!Owner.search.getClosestTargetToLook())
        {
            lookingAtTarget = false;
            targetToLook = null;
            Owner.outline.checkTargetToLookShader(null);
        }
    }

    private void lookFromLockedView(Transform? objectToLook)
    {
        if (!searchingToTargetOnLockedCamera && !activeLookAtTargetOnLockedCamera)
        {
            lookingAtFixedTarget = false;
            Owner.outline.checkTargetToLookShader(null);
            return;
        }

        // A new search begins with the nearest, and the next request goes on from there.
        currentTargetToLookIndex = objectToLook.IsAlive() ? currentTargetToLookIndex : 0;
        Owner.outline.checkTargetToLookShader(objectToLook.OrNull()?.Object);
        targetToLook = objectToLook.IsAlive() ? targetSearch.aimPointOf(objectToLook) : targetToLook;
        bool isFound = lookAtTargetEnabled && Owner.lockedView.currentLockedCameraAxisInfo!.useAimAssist && lookingAtTarget
            && (objectToLook.IsAlive() || Owner.search.getClosestTargetToLookOnLockedCamera());
        lookingAtFixedTarget = isFound && activeLookAtTargetOnLockedCamera;
        lookingAtPoint = lookingAtTarget && !lookingAtFixedTarget;
        if (isFound)
        {
            Owner.cursor.place(targetToLook!.Position);
            return;
        }

        targetToLook = null;
        Owner.outline.checkTargetToLookShader(null);
    }

    private void endHelp()
    {
        if (isHelping)
        {
            isHelping = false;
            setOriginallookAtTargetSpeedValue();
        }
    }

    private void endAfterTime()
    {
        if (isHelping)
        {
            // At first the hand may still be on its way to him; later it wants to look elsewhere.
            if (Time.Now > helpEnds || (!isHandAtRest && Time.Now > helpBegan + timeToStopAimAssist))
            {
                setLookAtTargetState(false, null);
            }
        }
        else if (lookintAtTargetByInput)
        {
            if (!Owner.showsCharacter && useTimeToStopAimAssistLockedCamera && targetToLook.IsAlive()
                && Time.Now > lastTimeAimAsisst + timeToStopAimAssistLockedCamera)
            {
                targetToLook = null;
                Owner.outline.checkTargetToLookShader(null);
            }
        }
        else if (lookingAtTarget && useTimeToStopAimAssist && Time.Now > lastTimeAimAsisst + timeToStopAimAssist)
        {
            setLookAtTargetState(false, null);
        }
    }

    private IEnumerator<Wait> keepState(bool state, float seconds, bool nextState)
    {
        lookAtTargetEnabled = state;
        yield return Wait.Seconds(seconds);
        lookAtTargetEnabled = true;
        setLookAtTargetStateInput(false);
        lookAtTargetEnabled = nextState && !isUnwanted;
        if (nextState)
        {
            setOriginallookAtTargetSpeedValue();
        }
    }
}
