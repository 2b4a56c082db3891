namespace Tarnwick.Game;

/// <summary>What a mission raises again in games of earlier versions, see <see cref="earlierGames"/>.</summary>
public sealed class earlierMission : ComponentPart<objectiveEventSystem>
{
    internal const string Beginning = "beginning";
    internal const string End = "end";

    private readonly HashSet<string> told = [];

    internal IEnumerable<string> all => Owner.steps.objectiveInfoList.Select(nameOf).Prepend(Beginning).Append(End);

    internal static string nameOf(objectiveEventSystem.objectiveInfo step) => $"step {step.Name}";

    /// <summary>In its turn, or when whoever brought it about tells that again.</summary>
    internal void tell(string what)
    {
        if (earlierGames.areTold(Scene) && Owner.raiseEventsAgainWhenLoaded && find(what) is { } happened && told.Add(what))
        {
            happened.Raise();
        }
    }

    /// <summary>Null for what hasn't happened.</summary>
    private SceneEvent? find(string what) => what switch
    {
        Beginning => Owner.useEventOnObjectiveStart && (Owner.isTakenUp || Owner.objectiveComplete) ? Owner.eventOnObjectiveStart : null,
        End => Owner.objectiveComplete ? Owner.eventWhenObjectiveComplete : null,
        _ => Owner.steps.objectiveInfoList.Find(step => nameOf(step) == what && step.wasDoneBefore && step.useEventOnSubObjectiveComplete)
            ?.eventOnSubObjectiveComplete,
    };
}
