namespace Tarnwick.Game;

/// <summary>
/// When a mission began, when each step was done, and when it ended. A loaded game tells each in its turn, among all that others did
/// meanwhile.
/// </summary>
public sealed class missionDeeds : ComponentPart<objectiveEventSystem>
{
    internal const string Beginning = "beginning";
    internal const string End = "end";

    private readonly Dictionary<string, int> numbers = [];
    private readonly Dictionary<string, SceneEvent> untold = [];

    internal static string nameOf(objectiveEventSystem.objectiveInfo step) => $"step {step.Name}";

    /// <summary>Before its events, so that whatever they do comes after it.</summary>
    internal void count(string what)
    {
        savedDeeds.count(Owner);
        numbers[what] = savedDeeds.count(Scene);
    }

    internal void write(savedValues kept)
    {
        foreach ((string what, int number) in numbers)
        {
            kept.put(savedDeeds.nameFor(what), number);
        }
    }

    /// <summary>The mission knows by now what was done.</summary>
    internal void read(savedValues kept)
    {
        remember(Beginning, Owner.useEventOnObjectiveStart && (Owner.isTakenUp || Owner.objectiveComplete), Owner.eventOnObjectiveStart);
        foreach (objectiveEventSystem.objectiveInfo step in Owner.steps.objectiveInfoList)
        {
            remember(nameOf(step), step is { wasDoneBefore: true, useEventOnSubObjectiveComplete: true }, step.eventOnSubObjectiveComplete);
        }

        remember(End, Owner.objectiveComplete, Owner.eventWhenObjectiveComplete);

        void remember(string what, bool hasHappened, SceneEvent wanted)
        {
            numbers[what] = savedDeeds.numberOf(what, kept);
            if (hasHappened && Owner.raiseEventsAgainWhenLoaded)
            {
                untold[what] = wanted;
                savedDeeds.tellInTurn(Owner, numbers[what], () => tellAgain(what));
            }
        }
    }

    /// <summary>In its turn, or when whoever brought it about tells that again.</summary>
    internal void tellAgain(string what)
    {
        if (savedDeeds.areTold(Scene) && untold.Remove(what, out SceneEvent? wanted))
        {
            wanted.Raise();
        }
    }
}
