namespace Tarnwick.Game;

/// <summary>What is to be done in a mission, and how much of it is.</summary>
public sealed class missionSteps : ComponentPart<objectiveEventSystem>
{
    public List<objectiveEventSystem.objectiveInfo> objectiveInfoList = [];

    /// <summary>Whoever does them in another order has failed.</summary>
    public bool objectivesFollowsOrder;

    /// <summary>How many were reported.</summary>
    public int currentSubObjectiveIndex { get; private set; }

    public int numberOfObjectives => objectiveInfoList.Count(static step => step.objectiveEnabled);

    /// <summary>A mission without steps ends by an event.</summary>
    internal bool areDone => numberOfObjectives > 0 && !objectiveInfoList.Exists(isLeft);

    /// <summary>What the last of the steps that are done says to do next, or what was passed over.</summary>
    internal string? taskAhead =>
        findPassedOver(lastDone) is >= 0 and var missed
            ? taskOf(missed)
            : objectiveInfoList.FindLast(tellsNext)?.objectiveDescription;

    private int lastDone => objectiveInfoList.FindLastIndex(static step => step.subObjectiveComplete);

    /// <summary>Reports a step as done. It counts once, however often it is reported.</summary>
    [ActsOnce]
    public void addSubObjectiveComplete(string subObjectiveName)
    {
        int index = objectiveInfoList.FindIndex(step => step.Name == subObjectiveName);
        if (index < 0)
        {
            Scene.Log.Error($"{Object.Path}: this mission has no step `{subObjectiveName}`");
            return;
        }

        objectiveEventSystem.objectiveInfo step = objectiveInfoList[index];
        if (!Owner.takesSteps || step.subObjectiveComplete)
        {
            return;
        }

        step.subObjectiveComplete = true;
        if (objectivesFollowsOrder && objectiveInfoList.Take(index).Any(isLeft))
        {
            Owner.stopObjective();
            return;
        }

        currentSubObjectiveIndex++;
        missionPlaces.hide(step.currentMapObjectInformation);
        savedDeeds.count(Owner);
        if (step.useEventOnSubObjectiveComplete)
        {
            step.eventOnSubObjectiveComplete.Raise();
        }

        // What follows from it may have ended the mission.
        if (!Owner.takesSteps)
        {
            return;
        }

        // A step's words tell what comes after it. Where that was done before, its own words hold.
        for (int next = index + 1; next < objectiveInfoList.Count && objectiveInfoList[next].subObjectiveComplete; next++)
        {
            step = objectiveInfoList[next].setObjectiveDescriptionOnScreen ? objectiveInfoList[next] : step;
        }

        Scene.Log.Detail($"numberOfObjectives: {currentSubObjectiveIndex} {numberOfObjectives} {index}");
        int missed = findPassedOver(index);
        Owner.texts.change(
            step.setObjectiveNameOnScreen ? step.objectiveName : null,
            missed >= 0 ? taskOf(missed) : step.setObjectiveDescriptionOnScreen ? step.objectiveDescription : null);
        if (areDone && Owner.isTakenUp)
        {
            Owner.setObjectiveComplete();
            Scene.Log.Detail("objective complete");
            return;
        }

        int ahead = missed >= 0 ? missed : index + 1;
        if (!Owner.objectiveInProcess)
        {
            if (Owner.isLaidAside)
            {
                // Whoever takes it up again isn't sent back.
                Owner.places.lookFrom(ahead);
            }

            return;
        }

        if (objectiveInfoList[index].giveExtraTime)
        {
            Owner.clock.addTime(objectiveInfoList[index].extraTime);
        }

        if (!Owner.places.enableAllMapObjectInformationAtOnce)
        {
            Owner.places.showNext(ahead);
        }
    }

    /// <summary>What is the matter with a step that an event reports.</summary>
    internal string? findOversight(string operation, object? argument) =>
        operation is nameof(addSubObjectiveComplete) or nameof(removeSubObjectiveComplete)
        && argument is string name && !objectiveInfoList.Exists(step => step.Name == name)
            ? $"the mission has no step `{name}`, only {string.Join(", ", objectiveInfoList.Select(static step => $"`{step.Name}`"))}"
            : null;

    /// <summary>The last one needs no report: it may be the way out of the level.</summary>
    internal objectiveEventSystem.objectiveInfo? findUnreported(NameScope level) => objectiveInfoList.SkipLast(1).FirstOrDefault(
        step => step.objectiveEnabled && !level.Calls(Owner, nameof(addSubObjectiveComplete), step.Name));

    /// <summary>A step that was done no longer is. In order, that is a failure.</summary>
    [ActsOnce]
    public void removeSubObjectiveComplete(string subObjectiveName)
    {
        int index = objectiveInfoList.FindIndex(step => step.Name == subObjectiveName && step.subObjectiveComplete);
        if (!Owner.takesSteps || index < 0)
        {
            return;
        }

        objectiveEventSystem.objectiveInfo step = objectiveInfoList[index];
        step.subObjectiveComplete = step.wasDoneBefore = false;
        if (objectivesFollowsOrder)
        {
            Owner.stopObjective();
            return;
        }

        currentSubObjectiveIndex--;
        Owner.texts.takeBack();
        if (Owner.objectiveInProcess)
        {
            Owner.places.goBackTo(index);
        }

        if (Owner.isTakenUp)
        {
            Owner.checkInCallEventWhenObjectiveNotComplete();
        }
    }

    [ActsOnce]
    public void resetAllSubObjectives() => objectiveInfoList.ForEach(static step => step.subObjectiveComplete = step.wasDoneBefore = false);

    internal void beginAnew()
    {
        resetAllSubObjectives();
        currentSubObjectiveIndex = 0;
        Owner.places.beginAnew();
    }

    internal void write(savedValues kept)
    {
        foreach (objectiveEventSystem.objectiveInfo step in objectiveInfoList)
        {
            if (step.subObjectiveComplete)
            {
                kept.put(nameOf(step), true);
            }
        }
    }

    internal void read(savedValues kept)
    {
        currentSubObjectiveIndex = 0;
        foreach (objectiveEventSystem.objectiveInfo step in objectiveInfoList)
        {
            step.subObjectiveComplete = step.wasDoneBefore = kept.isTrue(nameOf(step));
            currentSubObjectiveIndex += step.subObjectiveComplete ? 1 : 0;
        }
    }

    /// <summary>The first step before this one that the later ones need, or -1.</summary>
    private int findPassedOver(int index) =>
        objectiveInfoList.FindIndex(0, Math.Max(0, index), static step => step.neededLater && isLeft(step));

    /// <summary>What the players read while this step is the next: the words of one before it, or the mission's.</summary>
    private string taskOf(int index) =>
        objectiveInfoList.Take(index).LastOrDefault(static step => step.setObjectiveDescriptionOnScreen)?.objectiveDescription
        ?? Owner.texts.generalObjectiveDescription;

    private static string nameOf(objectiveEventSystem.objectiveInfo step) => $"step {step.Name}";

    private static bool tellsNext(objectiveEventSystem.objectiveInfo step) =>
        step is { subObjectiveComplete: true, setObjectiveDescriptionOnScreen: true };

    private static bool isLeft(objectiveEventSystem.objectiveInfo step) => step is { objectiveEnabled: true, subObjectiveComplete: false };
}
