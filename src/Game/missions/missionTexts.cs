namespace Tarnwick.Game;

/// <summary>
/// What the mission tells its players on their screens. While somebody is after one, his text waits, unless the level wants it else.
/// </summary>
public sealed class missionTexts : ComponentPart<objectiveEventSystem>
{
    public bool showObjectiveName;
    public string generalObjectiveName = "";
    public bool showObjectiveDescription;

    /// <summary>As in all its descriptions, {done} and {all} stand for the number of steps that are done, and of all.</summary>
    public string generalObjectiveDescription = "";

    /// <summary>For the log.</summary>
    public string objectiveFullDescription = "";

    /// <summary>Name and description go after <see cref="timeToHideObjectivePanel"/> seconds, and come back when they change.</summary>
    public bool hideObjectivePanelsAfterXTime;
    public float timeToHideObjectivePanel;

    /// <summary>Also while somebody is after the player: what it says can't wait.</summary>
    public bool showTextsInFight;

    /// <summary>Left out, these are elements of each player's own HUD.</summary>
    public Text? currentObjectiveNameText;
    public Text? currentObjectiveDescriptionText;
    public SceneObject? objectiveInfoPanel;

    private string? nameNow;
    private string? descriptionNow;

    /// <summary>What there is to do now.</summary>
    internal string task => count((Owner.isTakenUp ? descriptionNow : null) ?? generalObjectiveDescription);

    public void disableHUDElements()
    {
        Owner.clock.end(Owner.screens);
        Owner.screens.hideTexts();
    }

    /// <summary>The texts stay for their time from now on.</summary>
    public void disableObjectivePanelsAfterXTime() => Owner.screens.tell(nameNow, descriptionNow, timeToHideObjectivePanel);

    /// <param name="goesOn">It says what it said last.</param>
    internal void begin(bool goesOn)
    {
        if (!goesOn)
        {
            nameNow = showObjectiveName ? generalObjectiveName : null;
            descriptionNow = showObjectiveDescription ? Owner.steps.taskAhead ?? generalObjectiveDescription : null;
        }

        tellLogs();
        show();
    }

    /// <summary>Null leaves a text as it is. One that counts the steps is another one after each.</summary>
    internal void change(string? name, string? description)
    {
        nameNow = name ?? nameNow;
        descriptionNow = description ?? descriptionNow;
        tellLogs();
        bool counts = descriptionNow?.Contains("{done}", StringComparison.Ordinal) == true;
        if ((counts || (name ?? description) != null) && Owner.objectiveInProcess)
        {
            show();
        }
    }

    /// <summary>A step that isn't done any more says nothing, either: what comes next is what the others say, or the mission.</summary>
    internal void takeBack() => change(
        null, descriptionNow == null ? null : Owner.steps.taskAhead ?? (showObjectiveDescription ? generalObjectiveDescription : ""));

    internal void show() => Owner.screens.tell(
        nameNow, descriptionNow == null ? null : count(descriptionNow),
        hideObjectivePanelsAfterXTime ? timeToHideObjectivePanel : float.PositiveInfinity);

    /// <summary>How it ended stays to be read for a moment.</summary>
    internal void end(string how)
    {
        tellLogs();
        if ((nameNow ?? descriptionNow) != null)
        {
            nameNow ??= generalObjectiveName;
            descriptionNow = how;
            Owner.screens.tell(nameNow, descriptionNow);
        }
    }

    /// <summary>One player decided it for all.</summary>
    internal void tellGivenUp() => Owner.screens.tell(generalObjectiveName, "Given up");

    internal void write(savedValues kept)
    {
        kept.put("name", nameNow ?? "");
        kept.put("description", descriptionNow ?? "");
    }

    internal void read(savedValues kept)
    {
        nameNow = kept.text("name") is { Length: > 0 } name ? name : null;
        descriptionNow = kept.text("description") is { Length: > 0 } description ? description : null;
    }

    private string count(string words) => !words.Contains('{', StringComparison.Ordinal) ? words : words
        .Replace("{done}", $"{Owner.steps.currentSubObjectiveIndex}", StringComparison.Ordinal)
        .Replace("{all}", $"{Owner.steps.numberOfObjectives}", StringComparison.Ordinal);

    private void tellLogs() => Owner.forLogs(static (log, mission) => log.showTask(mission));
}
