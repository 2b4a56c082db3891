/*
 * Plays one shake at a time: a request fills the shared shakeState, then setExternalShakeDuration
 * starts playShake anew. That routine waits out the delay, offers the state through activeState
 * for the duration and plays it again while repeats are left. A second routine may meanwhile wear
 * the smoothness down. prepareShake has to come before the other values are written, as it clears
 * what the last shake left. Events are armed for the next shake, and an end that is owed is raised
 * even if another shake cuts in.
 */
namespace Tarnwick.Game;

/// <summary>Shakes by shots, hits and explosions. Each takes the place of the last.</summary>
[ActsOnce]
public sealed class bobShakes : ComponentPart<headBob>
{
    /// <summary>What shakes write to: the states of the level stay as they are.</summary>
    private readonly headBob.bobStates shakeState = new();
    /// <summary>
    /// Lives from the delay to the pause before a repeat, so stopping it also cancels the repeats
    /// still to come.
    /// </summary>
    private Routine? shake;
    private Routine? fade;
    /// <summary>
    /// Read again by the fade and by each repeat, long after the call that brought it.
    /// </summary>
    private externalShakeInfo currentExternalShakeInfo = new();
    private int currentNumberOfRepeatShake;
    private float externalShakeDelay;
    private float externalShakeDuration;
    private bool decreaseShakeInTime;
    private bool useShakeEvent;
    private SceneEvent currentEventAtStart = new();
    private SceneEvent currentEventAtEnd = new();
    private SceneEvent? owedEnd;
    private externalShakeListManager? externalShakeManager;

    public bool externalShakingActive { get; private set; }

    /// <summary>
    /// Null also during a delay and in the pause between repeats.
    /// </summary>
    internal headBob.bobStates? activeState => externalShakingActive ? shakeState : null;

    /// <summary>A shot, a melee hit or a power.</summary>
    public void setShotShakeState(IKWeaponSystem.weaponShotShakeInfo shotShakeInfo)
    {
        if (!Owner.externalShakeEnabled)
        {
            return;
        }

        // One force is the speed on all three axes, for position and rotation alike: 10 becomes
        // (10, 10, 10).
        var speed = new Vector3(shotShakeInfo.shotForce);
        prepareShake(shotShakeInfo.shakePosition, speed, shotShakeInfo.shakeSmooth);
        shakeState.eulAmount = shotShakeInfo.shakeRotation;
        shakeState.eulSpeed = speed;
        shakeState.eulSmooth = shotShakeInfo.shakeSmooth;
        // Left on by an earlier explosion, this would fade the shot by the settings in
        // currentExternalShakeInfo, which are not the shot's.
        decreaseShakeInTime = false;
        externalShakeDelay = 0f;
        externalShakeDuration = shotShakeInfo.shakeDuration;
        setExternalShakeDuration();
    }

    public void setExternalShakeState(externalShakeInfo shakeInfo)
    {
        if (Owner.externalShakeEnabled)
        {
            currentExternalShakeInfo = shakeInfo;
            // Counting starts anew only here. A repeat goes straight to
            // setExternalShakeStateToRepeat, or it would never run out.
            currentNumberOfRepeatShake = 0;
            setExternalShakeStateToRepeat(shakeInfo);
        }
    }

    public void setExternalShakeStateByIndex(int index, bool isFirstPerson)
    {
        // The index must lie within the list. Unlike the search by name, this doesn't ask whether
        // the entry is switched on for the view.
        externalShakeInfoListElement element = Owner.externalShakeInfoList[index];
        setExternalShakeState(isFirstPerson ? element.firstPersonDamageShake : element.thirdPersonDamageShake);
    }

    /// <summary>A shake of the list, made stronger or weaker by a factor.</summary>
    public void setExternalShakeStateByName(string shakeName, float multiplierValue)
    {
        if (Owner.playerControllerManager is { driving: true })
        {
            return;
        }

        if (Owner.externalShakeInfoList.FindLast(element => element.name == shakeName) is not { } found)
        {
            Scene.Log.Info(
                $"WARNING: the shake type called {shakeName} wasn't found, make sure the name exist in the external shake list manager "
                + "and it is assigned in the head bod manager");
            return;
        }

        // With sameValueBothViews the third person values, and their switch, count in first person
        // too.
        bool firstPerson = Owner.firstPersonMode && !found.sameValueBothViews;
        if (firstPerson ? found.useDamageShakeInFirstPerson : found.useDamageShakeInThirdPerson)
        {
            // The factor goes into a new object. In the list's own entry it would add up: 2
            // applied twice would make 4.
            var shakeInfo = new externalShakeInfo(firstPerson ? found.firstPersonDamageShake : found.thirdPersonDamageShake);
            shakeInfo.shakePosition *= multiplierValue;
            shakeInfo.shakePositionSpeed *= multiplierValue;
            shakeInfo.shakeRotation *= multiplierValue;
            shakeInfo.shakeRotationSpeed *= multiplierValue;
            setExternalShakeState(shakeInfo);
        }
    }

    /// <summary>Plays a shake without counting its repeats anew.</summary>
    public void setExternalShakeStateToRepeat(externalShakeInfo shakeInfo)
    {
        if (!Owner.externalShakeEnabled || Scene.IsReplay)
        {
            return;
        }

        prepareShake(shakeInfo.shakePosition, shakeInfo.shakePositionSpeed, shakeInfo.shakePositionSmooth);
        shakeState.eulAmount = shakeInfo.shakeRotation;
        shakeState.eulSpeed = shakeInfo.shakeRotationSpeed;
        shakeState.eulSmooth = shakeInfo.shakeRotationSmooth;
        shakeState.repeatShake = shakeInfo.repeatShake;
        shakeState.numberOfRepeats = shakeInfo.numberOfRepeats;
        shakeState.delayBetweenRepeats = shakeInfo.delayBetweenRepeats;
        decreaseShakeInTime = shakeInfo.decreaseShakeInTime;
        externalShakeDelay = shakeInfo.externalShakeDelay;
        externalShakeDuration = shakeInfo.shakeDuration;
        setExternalShakeDuration();
    }

    /// <summary>Plays what was prepared, from the start.</summary>
    public void setExternalShakeDuration()
    {
        StopRoutine(shake);
        // Told before the new routine writes its own owedEnd, which would overwrite the one still
        // due.
        tellEnd();
        shake = StartRoutine(playShake());
    }

    /// <summary>Lets the current shake die down, if it is one that does.</summary>
    public void checkDecreaseShake()
    {
        if (decreaseShakeInTime)
        {
            StopRoutine(fade);
            fade = StartRoutine(fadeOut(currentExternalShakeInfo));
        }
    }

    public void stopExternalShake()
    {
        // playShake calls this itself and goes on afterwards: a shake that still waits out its
        // delay starts all the same, and repeats still come. To stop those as well, use end.
        if (!externalShakingActive)
        {
            return;
        }

        Owner.playerControllerManager?.setLastTimeMoved();
        endShake();
        if (!Owner.firstPersonMode)
        {
            Owner.motion.returnToRest();
            // The return has just begun; without this, bobMotion.move could begin another at the
            // next state that moves nothing.
            Owner.motion.leaveRestToOthers();
        }
    }

    /// <summary>Raised when the next shake starts and ends.</summary>
    public void setCurrentExternalCameraShakeSystemEvents(SceneEvent eventAtStart, SceneEvent eventAtEnd)
    {
        currentEventAtStart = eventAtStart;
        currentEventAtEnd = eventAtEnd;
        useShakeEvent = true;
    }

    /// <summary>
    /// Concerns only events armed for the next shake; one that has begun still raises its end.
    /// </summary>
    public void disableUseShakeEventState() => useShakeEvent = false;

    /// <summary>It shakes, and raises this when it ends.</summary>
    internal bool owes(SceneEvent end) => owedEnd == end;

    /// <summary>Gives the scene's list this camera's shake of that number.</summary>
    public void setShakeInManagerList(int index) =>
        externalShakeManager.OrNull()?.setShakeInManagerList(Owner.externalShakeInfoList[index], index);

    public void updateExternalShakeInfoList(List<externalShakeInfoListElement> newList) => Owner.externalShakeInfoList = newList;

    internal void begin()
    {
        externalShakeManager = Scene.Find<externalShakeListManager>();
        // Without a manager in the scene, or with an empty list there, the camera keeps its own
        // list.
        if (externalShakeManager is { externalShakeInfoList.Count: > 0 } all)
        {
            updateExternalShakeInfoList(all.externalShakeInfoList);
        }
    }

    /// <summary>Ends the shake and whatever would repeat it.</summary>
    internal void end()
    {
        StopRoutine(shake);
        tellEnd();
        // Unlike stopExternalShake, this sends no camera back to rest.
        endShake();
    }

    private void prepareShake(Vector3 position, Vector3 speed, float smooth)
    {
        // A fade still running would go on lowering the smoothness of the new shake, as both write
        // to shakeState.
        StopRoutine(fade);
        shakeState.Name = Owner.externalForceStateName;
        // Without a state of that name the shake counts for both views.
        shakeState.enableBobIn = Owner.bobStatesList.FindLast(state => state.Name == Owner.externalForceStateName)?.enableBobIn
            ?? headBob.viewTypes.both;
        shakeState.bobTransformStyle = Owner.firstPersonMode ? headBob.bobTransformType.both : headBob.bobTransformType.onlyRotation;
        shakeState.posAmount = position;
        shakeState.posSpeed = speed;
        shakeState.posSmooth = smooth;

        // What it cuts short doesn't come back after it.
        shakeState.repeatShake = false;
    }

    private void endShake()
    {
        StopRoutine(fade);
        externalShakingActive = false;
    }

    private IEnumerator<Wait> playShake()
    {
        // A shot that shakes meanwhile has no events of its own.
        bool tells = useShakeEvent;
        useShakeEvent = false;
        if (tells)
        {
            // Kept apart, since currentEventAtEnd may be replaced for a later shake while this one
            // runs.
            owedEnd = currentEventAtEnd;
            currentEventAtStart.Raise();
        }

        if (externalShakeDelay > 0f)
        {
            // The shake that was cut short may still be active, and would swing through the delay
            // with the new values.
            stopExternalShake();
            yield return Wait.Seconds(externalShakeDelay);
        }

        externalShakingActive = true;
        checkDecreaseShake();
        yield return Wait.Seconds(externalShakeDuration);
        tellEnd();
        stopExternalShake();
        if (!hasRepeats())
        {
            yield break;
        }

        currentNumberOfRepeatShake++;
        yield return Wait.Seconds(shakeState.delayBetweenRepeats);
        // Armed again, so that a repeat raises start and end like the first time.
        useShakeEvent = tells;
        // Stops the very routine that calls it, so nothing may follow.
        setExternalShakeStateToRepeat(currentExternalShakeInfo);
    }

    /// <summary>Whoever heard that a shake began hears that it ended, also when another one takes over.</summary>
    private void tellEnd()
    {
        SceneEvent? owed = owedEnd;
        // Emptied first: a listener that starts another shake comes back here, and would raise the
        // same end again.
        owedEnd = null;
        owed?.Raise();
    }

    /// <summary>
    /// Repeats come on top of the first play: with numberOfRepeats 2 the count passes at 0 and 1
    /// and fails at 2, which makes three plays.
    /// </summary>
    private bool hasRepeats() => shakeState.repeatShake && currentNumberOfRepeatShake < shakeState.numberOfRepeats;

    /// <summary>The camera follows the shake less and less, faster and faster.</summary>
    private IEnumerator<Wait> fadeOut(externalShakeInfo info)
    {
        if (info.useDelayBeforeStartDecrease)
        {
            yield return Wait.Seconds(info.delayBeforeStartDecrease);
        }

        for (float loss = 0f; loss < 1f && shakeState.eulSmooth + shakeState.posSmooth > 0f;)
        {
            loss += Time.Delta * info.decreaseShakeSpeed;
            // At speed 1 and 60 frames a second the steps are 1/60, 2/60, 3/60 and so on: a
            // smoothness of 5 is used up after 24 frames.
            float change = loss * Time.Delta * 60f;
            shakeState.eulSmooth = Maths.MoveTowards(shakeState.eulSmooth, 0f, change);
            shakeState.posSmooth = Maths.MoveTowards(shakeState.posSmooth, 0f, change);
            yield return Wait.NextFrame;
        }

        // With repeats left, the shake stays active until playShake's time is up. Otherwise it
        // stops here, maybe early, but its end event still waits for playShake.
        if (!hasRepeats())
        {
            stopExternalShake();
        }
    }
}
