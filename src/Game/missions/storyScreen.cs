namespace Tarnwick.Game;

/// <summary>What a mission or a race writes on one player's screen, and where that player hears it.</summary>
internal sealed class storyScreen
{
    private const string Group = "Objective Info";

    private readonly fightWatch watch;
    private float textSeconds;
    private bool isTextWanted;

    /// <param name="menu">Null where only elements of the level itself are written.</param>
    public storyScreen(Component story, menuPause? menu, storyElements own)
    {
        watch = fightWatch.Of(story.Scene);
        character = menu?.playerControllerManager?.Object;
        log = menu?.Object.Get<objectiveLogSystem>();
        speaker = menu?.playerControllerManager?.Get<playerStatesManager>()?.getAudioSourceElement("Timer Audio Source");
        showGameInfoHud? hud = menu?.gameInfoHudManager.OrNull();
        timer = find(own.timer.OrNull()?.Object, "Timer", "Timer Text");
        name = find(own.name.OrNull()?.Object, Group, "Objective Name Text");
        description = find(own.description.OrNull()?.Object, Group, "Objective Description Text");

        // The display's own panel would stand empty where both texts are the level's.
        bool isEmpty = own.name.IsAlive() && own.description.IsAlive() && !own.panel.IsAlive();
        panel = isEmpty ? null : find(own.panel.OrNull(), Group, "Objective Info Panel");

        storyText? find(SceneObject? element, string group, string word) =>
            element != null ? new storyText(element, story, null)
            : hud?.getHudElement(group, word) is { } found ? new storyText(found, story, hud.seats) : null;
    }

    public SceneObject? character { get; }

    /// <summary>Nobody's texts came later.</summary>
    public bool hasTexts => isTextWanted && panel?.isTaken != false;

    public objectiveLogSystem? log { get; }

    public AudioSource? speaker { get; }

    public storyText? timer { get; }

    private storyText? name { get; }

    private storyText? description { get; }

    private storyText? panel { get; }

    /// <summary>Shows the texts from now on, or as soon as nobody is after the player any more.</summary>
    /// <param name="seconds">Infinite: until they are hidden.</param>
    public void showTexts(float seconds)
    {
        (isTextWanted, textSeconds) = (true, seconds);
        name?.take();
        description?.take();
        panel?.take();
    }

    public void hideTexts()
    {
        if (isTextWanted)
        {
            isTextWanted = false;
            name?.hide();
            description?.hide();
            panel?.hide();
        }
    }

    /// <param name="nameNow">Null for none.</param>
    /// <param name="descriptionNow">Null for none.</param>
    /// <param name="passedSeconds">Since the last time.</param>
    /// <param name="isUrgent">They don't wait for the end of a fight.</param>
    public void keepTexts(string? nameNow, string? descriptionNow, float passedSeconds, bool isUrgent)
    {
        if (!isTextWanted)
        {
            return;
        }

        bool waits = !isUrgent && character.IsAlive() && watch.isHunted(character);
        write(name, waits ? null : nameNow);
        write(description, waits ? null : descriptionNow);
        write(panel, waits || (nameNow ?? descriptionNow) == null ? null : "");
        if (!waits && (textSeconds -= passedSeconds) <= 0f)
        {
            hideTexts();
        }
    }

    private static void write(storyText? element, string? words)
    {
        if (words != null)
        {
            element?.show(words);
        }
        else
        {
            element?.hide(isDone: false);
        }
    }
}
