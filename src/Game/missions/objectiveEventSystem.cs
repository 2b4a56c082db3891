namespace Tarnwick.Game;

/// <summary>
/// A mission: steps that events report as done, in order or not, perhaps against the clock. It belongs to the player that
/// <see cref="setCurrentPlayer"/> names, else to all who play here. A loaded game goes on with it.
/// </summary>
public sealed partial class objectiveEventSystem : Component, ISavedProgress
{
    internal readonly storyScreens screens = new();

    /// <summary>
    /// Its next beginning is none: a loaded level has forgotten that it told this story, or somebody reached its goal before he was told.
    /// </summary>
    private bool isToldLate;

    /// <summary>Of all that go on in a loaded game, this one's texts were to be read.</summary>
    private bool isShownLast;

    public SceneEvent eventWhenObjectiveComplete = new();

    /// <summary>Raised when the mission ends unfinished, and when a step that was done no longer is.</summary>
    public bool callEventWhenObjectiveNotComplete;
    public SceneEvent eventWhenObjectiveNotComplete = new();
    public bool useEventOnObjectiveStart;
    public SceneEvent eventOnObjectiveStart = new();

    /// <summary>For the end of the whole mission.</summary>
    public bool useSoundOnSubObjectiveComplete;
    public AudioClip? soundOnSubObjectiveComplete;
    public bool useSoundOnObjectiveNotComplete;
    public AudioClip? soundOnObjectiveNotComplete;

    /// <summary>The players find it in their logs.</summary>
    public bool addObjectiveToPlayerLogSystem = true;

    /// <summary>Ends the mission that its player was on.</summary>
    public bool canCancelPreviousMissionToStartNewOne;
    public bool setCurrentPlayerManually;
    public SceneObject? currentPlayerToConfigure;

    [Part] internal readonly missionSteps steps = new();
    [Part] internal readonly missionClock clock = new();
    [Part] internal readonly missionTexts texts = new();
    [Part] internal readonly missionPlaces places = new();

    public SceneObject? currentPlayer { get; private set; }

    public bool objectiveInProcess { get; private set; }

    /// <summary>The mission was completed once.</summary>
    public bool objectiveComplete { get; private set; }

    /// <summary>The mission ends without having failed.</summary>
    public bool cancellingMisionActive { get; internal set; }

    /// <summary>
    /// Given up, it leaves the screens, but what its players do still counts: doors don't ask whether somebody keeps a mission. Races and
    /// exercises begin anew instead.
    /// </summary>
    public bool isLaidAside { get; private set; }

    /// <summary>Several players are on it.</summary>
    internal bool isShared => screens.all.Count > 1;

    /// <summary>Somebody has it, though perhaps only in his log.</summary>
    internal bool isTakenUp => objectiveInProcess || isLaidAside;

    /// <summary>What was done before anybody asked for it counts, too: no key can be found a second time.</summary>
    internal bool takesSteps => isTakenUp || (takesStepsUnseen && !objectiveComplete);

    private bool takesStepsUnseen => !clock.useTimeLimit && !steps.objectivesFollowsOrder;

    public void setCurrentPlayer(SceneObject player) => currentPlayer = player;

    [ActsOnce]
    public void startObjective()
    {
        // Exercises are there to be repeated.
        bool isOver = isToldLate && objectiveComplete && takesStepsUnseen;
        isToldLate = false;
        if (isOver || (objectiveInProcess && !canCancelPreviousMissionToStartNewOne))
        {
            return;
        }

        findScreens();
        if (canCancelPreviousMissionToStartNewOne)
        {
            screens.all.ForEach(static screen => screen.log.OrNull()?.cancelPreviousObjective());
        }

        if (steps.areDone && objectiveComplete)
        {
            steps.beginAnew();
        }

        bool isTakenUpAgain = isLaidAside;
        isLaidAside = false;
        objectiveInProcess = true;
        if (clock.useTimeLimit)
        {
            clock.begin(screens);
        }

        savedDeeds.count(this);
        texts.begin(isTakenUpAgain);
        if (useEventOnObjectiveStart && !isTakenUpAgain)
        {
            eventOnObjectiveStart.Raise();
        }

        places.begin();
        enterLogs(isCurrent: objectiveInProcess);

        // All was done before anybody asked for it.
        if (steps.areDone)
        {
            setObjectiveComplete();
        }
    }

    /// <summary>Ends it unfinished.</summary>
    [ActsOnce]
    public void stopObjective()
    {
        bool wasInProcess = objectiveInProcess;
        objectiveInProcess = false;
        isLaidAside = cancellingMisionActive && takesStepsUnseen && (wasInProcess || isLaidAside);
        if (wasInProcess && useSoundOnObjectiveNotComplete && !cancellingMisionActive)
        {
            screens.play(soundOnObjectiveNotComplete);
        }

        if (!isLaidAside)
        {
            steps.beginAnew();
        }

        places.hideSteps();
        texts.disableHUDElements();
        if (wasInProcess && !cancellingMisionActive)
        {
            texts.end("Failed");
        }

        places.hideExtra();
        forLogs(static (log, mission) => log.cancelObjective(mission));
        if (wasInProcess)
        {
            checkInCallEventWhenObjectiveNotComplete();
        }
    }

    /// <summary>Ends it as done, whatever steps are left.</summary>
    [ActsOnce]
    public void setObjectiveComplete()
    {
        if (objectiveComplete && !takesSteps)
        {
            return;
        }

        isToldLate = !isTakenUp || isBeingTold();
        objectiveInProcess = false;
        isLaidAside = false;
        objectiveComplete = true;
        texts.disableHUDElements();
        places.hideSteps();
        places.hideExtra();
        forLogs(static (log, mission) => log.objectiveComplete(mission));
        if (useSoundOnSubObjectiveComplete)
        {
            screens.play(soundOnSubObjectiveComplete);
        }

        // It may begin anew, or another one, whose words come after this.
        savedDeeds.count(this);
        eventWhenObjectiveComplete.Raise();
        if (!objectiveInProcess)
        {
            texts.end("Done");
        }
    }

    /// <summary>
    /// Ends it without a sign of failure: for another one, or because its player wants to. What is over already stays as it was done.
    /// </summary>
    [ActsOnce]
    public void cancelPreviousObjective()
    {
        if (isTakenUp)
        {
            cancellingMisionActive = true;
            stopObjective();
            cancellingMisionActive = false;
        }
    }

    public void checkInCallEventWhenObjectiveNotComplete()
    {
        if (callEventWhenObjectiveNotComplete)
        {
            eventWhenObjectiveNotComplete.Raise();
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (!isTakenUp && !objectiveComplete && steps.currentSubObjectiveIndex == 0 && screens.all.Count == 0)
        {
            return;
        }

        kept.put("running", objectiveInProcess);
        kept.put("laid aside", isLaidAside);
        kept.put("complete", objectiveComplete);
        kept.put("known", screens.all.Count > 0);
        kept.put("on screen", screens.haveTexts);
        kept.put("last", screens.all.Exists(screen => screen.log.OrNull()?.currentObjectiveEventManager == this));
        kept.put("seconds", clock.totalSecondsTimer);
        kept.put("player", currentPlayer.IsAlive() ? savedProgress.pathOf(currentPlayer) : "");
        steps.write(kept);
        texts.write(kept);
        places.write(kept);
    }

    void ISavedProgress.read(savedValues kept)
    {
        isToldLate = true;
        objectiveInProcess = kept.isTrue("running");
        isLaidAside = kept.isTrue("laid aside");
        objectiveComplete = kept.isTrue("complete");
        currentPlayer = Scene.FindPath(kept.text("player"));
        steps.read(kept);
        texts.read(kept);
        places.read(kept);
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        // What was done before anybody heard of it is in nobody's log.
        if (kept.isTrue("known"))
        {
            findScreens();
        }

        // Also what they gave up. They may have taken up another one later.
        enterLogs(isCurrent: kept.isTrue("last"));

        foreach (objectiveInfo step in steps.objectiveInfoList)
        {
            if (step.wasDoneBefore)
            {
                missionPlaces.hide(step.currentMapObjectInformation);
            }
        }

        if (objectiveInProcess)
        {
            goOn(kept.number("seconds"));
            isShownLast = kept.isTrue("on screen");
        }
        else
        {
            forLogs(static (log, mission) => log.objectiveComplete(mission));
        }
    }

    internal void forLogs(Action<objectiveLogSystem, objectiveEventSystem> tell)
    {
        for (int i = 0; addObjectiveToPlayerLogSystem && i < screens.all.Count; i++)
        {
            if (screens.all[i].log.OrNull() is { } log)
            {
                tell(log, this);
            }
        }
    }

    protected override (string Field, string Text)? FindOversight() =>
        clock.useTimeLimit || clock is { minutesToComplete: 0f, secondsToComplete: 0f } ? null
        : (clock.secondsToComplete > 0f ? "secondsToComplete" : "minutesToComplete", "hurries nobody without `\"useTimeLimit\": true`");

    protected override string? FindOversight(string operation, object? argument) => steps.findOversight(operation, argument);

    protected override string? FindGap(NameScope level) =>
        clock is { useTimeLimit: true, minutesToComplete: 0f, secondsToComplete: 0f } ? "has failed as it begins: it has no `secondsToComplete`"
        : level.Calls(this, nameof(setObjectiveComplete)) ? null
        : !level.Calls(this, nameof(startObjective)) ? "is begun by nobody: no event calls its `startObjective`"
        : steps.findUnreported(level) is { } step ? $"never ends: no event reports its step `{step.Name}`" : null;

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (setCurrentPlayerManually && currentPlayerToConfigure.IsAlive())
        {
            setCurrentPlayer(currentPlayerToConfigure);
        }
    }

    /// <summary>Switched on again, it goes on where it was.</summary>
    protected override void OnEnable()
    {
        if (objectiveInProcess && screens.all.Count > 0)
        {
            goOn(clock.totalSecondsTimer);
        }
    }

    protected override void OnDisable()
    {
        texts.disableHUDElements();
        if (objectiveInProcess)
        {
            places.hideSteps();
            places.hideExtra();
        }
    }

    protected override void OnDestroy()
    {
        objectiveInProcess = false;
        forLogs(static (log, mission) => log.cancelObjective(mission));
    }

    protected override void OnFrame()
    {
        if (isShownLast)
        {
            // The others have gone on, too, and wrote over it.
            isShownLast = false;
            texts.show();
        }

        if (screens.areOutdated)
        {
            tellOthers();
        }

        screens.keep(Time.Delta, texts.showTextsInFight);
        if (!objectiveInProcess || screens.all.Count == 0)
        {
            return;
        }

        places.look();
        if (clock.useTimeLimit && !clock.run(screens))
        {
            stopObjective();
        }
    }

    /// <summary>Somebody came, or plays another character: he has it in his log, and on his screen what stood there before.</summary>
    private void tellOthers()
    {
        bool isCurrent = screens.all.Exists(screen => screen.log.OrNull()?.currentObjectiveEventManager == this);
        bool isShown = isCurrent || screens.haveTexts;
        texts.disableHUDElements();
        if (currentPlayer.IsAlive())
        {
            currentPlayer = Scene.Find<playerCharactersManager>()?.findSuccessor(currentPlayer) ?? currentPlayer;
        }

        findScreens();
        if (isTakenUp || objectiveComplete)
        {
            enterLogs(isCurrent);
        }

        if (objectiveInProcess && clock.useTimeLimit)
        {
            clock.begin(screens, clock.totalSecondsTimer);
        }

        if (objectiveInProcess && isShown)
        {
            texts.show();
        }
    }

    /// <summary>Somebody still hears of it from one who doesn't know yet.</summary>
    private bool isBeingTold()
    {
        List<dialogSystem> talks = [];
        Scene.FindAll(talks);
        return talks.Exists(talk => talk.dialogActive
            && talk.currentCompleteDialogInfo?.dialogInfoList.Exists(line => line.eventOnDialog.Listeners.Any(begins)) == true);

        bool begins(EventListener wire) => wire.Operation == nameof(startObjective)
            && (wire.Target == this || wire.Target == (SceneItem)Object);
    }

    private void findScreens() => screens.find(
        this, currentPlayer,
        new(clock.screenTimerText, texts.currentObjectiveNameText, texts.currentObjectiveDescriptionText, texts.objectiveInfoPanel));

    private void enterLogs(bool isCurrent) => forLogs((log, mission) =>
    {
        log.addObjective(mission.texts.generalObjectiveName, mission.texts.task, mission.texts.objectiveFullDescription, "", mission);
        if (isCurrent)
        {
            log.activeObjective(mission);
        }
    });

    private void goOn(float secondsLeft)
    {
        if (clock.useTimeLimit)
        {
            clock.begin(screens, secondsLeft);
        }

        texts.show();
        places.begin();
    }
}
