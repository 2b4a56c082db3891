namespace Tarnwick.Game;

/// <summary>The screens of those whom a mission or a race concerns: one player, or all who play here.</summary>
internal sealed class storyScreens
{
    /// <summary>How long the end of something stays to be read.</summary>
    private const float SecondsAfterEnd = 4f;

    private readonly List<menuPause> found = [];
    private playerCharactersManager? players;
    private int cast;
    private string? name;
    private string? words;

    public List<storyScreen> all { get; } = [];

    /// <summary>Somebody came, or took another's place, since they were found.</summary>
    public bool areOutdated => players.OrNull() is { } now && now.cast != cast;

    public bool haveTexts => all.Exists(static screen => screen.hasTexts);

    /// <param name="player">Left out, it concerns everybody.</param>
    public void find(Component story, SceneObject? player, storyElements own)
    {
        // What was said at the end of the last time is old, and the next player may be another one.
        hideTexts();
        all.Clear();
        found.Clear();
        players = players.OrNull() ?? story.Scene.Find<playerCharactersManager>();
        cast = players.OrNull()?.cast ?? 0;
        if (!player.IsAlive())
        {
            story.Scene.FindAll(found);
        }
        else if (player.Get<playerController>()?.playerInput.OrNull()?.pauseManager.OrNull() is { } menu)
        {
            found.Add(menu);
        }

        foreach (menuPause menu in found)
        {
            if (menu.playerControllerManager.IsAlive())
            {
                all.Add(new storyScreen(story, menu, own));
            }
        }

        if (all.Count == 0)
        {
            all.Add(new storyScreen(story, null, own));
        }
    }

    /// <summary>Shows these texts, or none where one is null. Those that say how something ended need no time of their own.</summary>
    public void tell(string? nameNow, string? wordsNow, float seconds = SecondsAfterEnd)
    {
        (name, words) = (nameNow, wordsNow);
        if ((name ?? words) == null)
        {
            // Who has nothing to say leaves the panel to the others.
            hideTexts();
            return;
        }

        foreach (storyScreen screen in all)
        {
            screen.showTexts(seconds);
        }
    }

    /// <summary>In each frame.</summary>
    public void keep(float passedSeconds, bool isUrgent = false)
    {
        foreach (storyScreen screen in all)
        {
            screen.keepTexts(name, words, passedSeconds, isUrgent);
        }
    }

    public void hideTexts()
    {
        foreach (storyScreen screen in all)
        {
            screen.hideTexts();
        }
    }

    /// <summary>Players who share a picture share its speakers.</summary>
    public void play(AudioClip? clip)
    {
        if (clip != null && all.Count > 0)
        {
            all[0].speaker.OrNull()?.PlayOnce(clip);
        }
    }
}
