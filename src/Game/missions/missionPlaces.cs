namespace Tarnwick.Game;

/// <summary>The places of a mission on the players' screens, maps and compasses.</summary>
public sealed class missionPlaces : ComponentPart<objectiveEventSystem>
{
    private double showAllAt = double.PositiveInfinity;

    /// <summary>The place of the next step, where only that is shown, and from which step on it was looked for.</summary>
    private mapObjectInformation? next;
    private int ahead;

    /// <summary>Off, only the place of the next step is shown.</summary>
    public bool enableAllMapObjectInformationAtOnce = true;

    /// <summary>Shows all places this long after the start, for those who didn't find the next one.</summary>
    public bool enableAllMapObjectInformationOnTime;
    public float timeToEnableAllMapObjectInformation;

    /// <summary>Further places that are shown as long as the mission runs.</summary>
    public bool useExtraListMapObjectInformation;
    public List<mapObjectInformation?> extraListMapObjectInformation = [];

    internal void begin()
    {
        showNext(ahead);
        showAllAt = enableAllMapObjectInformationOnTime ? Time.Now + timeToEnableAllMapObjectInformation : float.PositiveInfinity;
        if (useExtraListMapObjectInformation)
        {
            extraListMapObjectInformation.ForEach(static place => place.OrNull()?.createMapIconInfo());
        }
    }

    /// <summary>
    /// The places of what is left to do, or only the next from this step on. Those before it come last: who took a short cut isn't sent
    /// back.
    /// </summary>
    internal void showNext(int from = 0)
    {
        ahead = from;
        List<objectiveEventSystem.objectiveInfo> steps = Owner.steps.objectiveInfoList;
        for (int i = 0; i < steps.Count; i++)
        {
            objectiveEventSystem.objectiveInfo step = steps[(from + i) % steps.Count];
            if (show(step) && !enableAllMapObjectInformationAtOnce)
            {
                if (next != step.currentMapObjectInformation)
                {
                    hide(next);
                }

                next = step.currentMapObjectInformation;
                return;
            }
        }
    }

    /// <summary>This step is to be done again.</summary>
    internal void goBackTo(int step) => showNext(Math.Min(ahead, step));

    internal void lookFrom(int step) => ahead = step;

    internal void beginAnew() => ahead = 0;

    internal void write(savedValues kept) => kept.put("ahead", ahead);

    internal void read(savedValues kept) => ahead = Math.Clamp(kept.whole("ahead"), 0, Owner.steps.objectiveInfoList.Count);

    internal void look()
    {
        if (Time.Now > showAllAt)
        {
            showAllAt = float.PositiveInfinity;
            Owner.steps.objectiveInfoList.ForEach(static step => show(step));
        }
    }

    internal void hideSteps() =>
        Owner.steps.objectiveInfoList.ForEach(static step => hide(step.currentMapObjectInformation));

    internal void hideExtra()
    {
        if (useExtraListMapObjectInformation)
        {
            extraListMapObjectInformation.ForEach(hide);
        }
    }

    /// <summary>
    /// The mission needs it no more. What stands on the map by itself stays there, and so does a station that somebody has found.
    /// </summary>
    internal static void hide(mapObjectInformation? place)
    {
        if (place.OrNull() is { isLandmark: false } goal)
        {
            goal.removeMapObject();
            goal.Get<quickTravelStationSystem>()?.showAgain();
        }
    }

    /// <summary>False if there is nothing to show.</summary>
    private static bool show(objectiveEventSystem.objectiveInfo step)
    {
        bool isShown = step is { useMapObjectInformation: true, objectiveEnabled: true, subObjectiveComplete: false }
            && step.currentMapObjectInformation.IsAlive();
        if (isShown)
        {
            step.currentMapObjectInformation!.createMapIconInfo();
        }

        return isShown;
    }
}
