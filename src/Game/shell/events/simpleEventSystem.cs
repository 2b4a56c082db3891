namespace Tarnwick.Game;

/// <summary>A usable thing with two states: each use raises the other event.</summary>
public sealed class simpleEventSystem : Component, ISavedProgress
{
    public SceneEvent eventToCallOnActivate = new();
    public SceneEvent eventToCallOnDisable = new();
    public bool activated;

    private bool activatedAtFirst;

    /// <summary>The number of its last use, see <see cref="savedProgress.countDeed"/>.</summary>
    private int deed;
    private bool wasUsed;

    public void activateDevice()
    {
        // The lever that used it before a game was saved tells so again, but it knows by itself how it stood.
        if (!Scene.IsReplay || !wasUsed)
        {
            wasUsed = true;
            deed = savedProgress.countDeed(Scene);
            activated = !activated;
            tell(activated);
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (wasUsed && savedProgress.isOfLevel(this))
        {
            kept.put("activated", activated);
            kept.put(savedProgress.Deed, deed);
        }
    }

    void ISavedProgress.read(savedValues kept) =>
        (wasUsed, activated, deed) = (true, kept.isTrue("activated"), kept.whole(savedProgress.Deed));

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (activated == activatedAtFirst)
        {
            // The last use needn't have undone what the one before it did.
            tell(!activated);
        }

        tell(activated);
    }

    protected override void OnCreate()
    {
        activatedAtFirst = activated;
        savedProgress.restore(this);
    }

    private void tell(bool state)
    {
        SceneEvent reaction = state ? eventToCallOnActivate : eventToCallOnDisable;
        if (reaction.ListenerCount > 0)
        {
            reaction.Raise();
        }
    }
}
