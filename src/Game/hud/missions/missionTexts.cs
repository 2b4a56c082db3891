namespace Tarnwick.Game;

/// <summary>What the mission tells its players on their screens. While somebody is after one, his text waits.</summary>
public sealed class missionTexts : ComponentPart<objectiveEventSystem>
{
    public bool showObjectiveName;
    public string generalObjectiveName = "";
    public bool showObjectiveDescription;
    public string generalObjectiveDescription = "";

    /// <summary>For the log.</summary>
    public string objectiveFullDescription = "";

    /// <summary>Name and description go after <see cref="timeToHideObjectivePanel"/> seconds, and come back when they change.</summary>
    public bool hideObjectivePanelsAfterXTime;
    public float timeToHideObjectivePanel;

    /// <summary>Left out, these are elements of each player's own HUD.</summary>
    public Text? currentObjectiveNameText;
    public Text? currentObjectiveDescriptionText;
    public SceneObject? objectiveInfoPanel;

    internal string? nameNow { get; private set; }

    internal string? descriptionNow { get; private set; }

    public void disableHUDElements()
    {
        Owner.clock.end(Owner.screens);
        foreach (storyScreen screen in Owner.screens.all)
        {
            screen.hideTexts();
        }
    }

    /// <summary>The texts stay for their time from now on.</summary>
    public void disableObjectivePanelsAfterXTime() => show(timeToHideObjectivePanel);

    internal void begin()
    {
        nameNow = showObjectiveName ? generalObjectiveName : null;
        descriptionNow = showObjectiveDescription ? generalObjectiveDescription : null;
        show();
    }

    /// <summary>Null leaves a text as it is.</summary>
    internal void change(string? name, string? description)
    {
        if ((name ?? description) != null)
        {
            nameNow = name ?? nameNow;
            descriptionNow = description ?? descriptionNow;
            show();
        }
    }

    internal void keep()
    {
        foreach (storyScreen screen in Owner.screens.all)
        {
            screen.keepTexts(nameNow, descriptionNow, Time.Delta);
        }
    }

    internal void goOn() => show();

    /// <summary>How it ended stays to be read for a moment.</summary>
    internal void end(string how)
    {
        if ((nameNow ?? descriptionNow) != null)
        {
            nameNow ??= generalObjectiveName;
            descriptionNow = how;
            show(storyScreens.SecondsAfterEnd);
        }
    }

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

    private void show() => show(hideObjectivePanelsAfterXTime ? timeToHideObjectivePanel : float.PositiveInfinity);

    private void show(float seconds)
    {
        foreach (storyScreen screen in Owner.screens.all)
        {
            screen.showTexts(seconds);
        }
    }
}
