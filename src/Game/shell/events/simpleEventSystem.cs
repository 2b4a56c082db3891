namespace Tarnwick.Game;

/// <summary>A usable thing with two states: each use raises the other event.</summary>
public sealed class simpleEventSystem : Component, ISavedProgress
{
    public SceneEvent eventToCallOnActivate = new();
    public SceneEvent eventToCallOnDisable = new();
    public bool activated;

    private bool activatedAtFirst;
    private bool wasUsed;

    [Kept]
    public void activateDevice()
    {
        wasUsed = true;
        savedDeeds.count(this);
        activated = !activated;
        tell(activated);
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (wasUsed && savedProgress.isOfLevel(this))
        {
            kept.put("activated", activated);
        }
    }

    void ISavedProgress.read(savedValues kept) => (wasUsed, activated) = (true, kept.isTrue("activated"));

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
