/*
 * Each use flips one flag and raises the event of the state just reached, while a save keeps that
 * flag once the thing has been used.
 */
namespace Tarnwick.Game;

/// <summary>A usable thing with two states: each use raises the other event.</summary>
public sealed class simpleEventSystem : Component, ISavedProgress
{
    public SceneEvent eventToCallOnActivate = new();
    public SceneEvent eventToCallOnDisable = new();
    public bool activated;

    private bool wasUsed;

    [ActsOnce]
    public void activateDevice()
    {
        wasUsed = true;
        activated = !activated;
        tell(activated);
    }

    void ISavedProgress.write(savedValues kept)
    {
        // An unused thing writes nothing, so its absence from a save means that nobody touched it.
        if (wasUsed && savedProgress.isOfLevel(this))
        {
            kept.put("activated", activated);
        }
    }

    /// <summary>
    /// Only a used thing was written, so reading marks it as used again and the next save keeps it
    /// too. No event is raised here.
    /// </summary>
    void ISavedProgress.read(savedValues kept) => (wasUsed, activated) = (true, kept.isTrue("activated"));

    protected override void OnCreate() => savedProgress.restore(this);

    internal void tell(bool state)
    {
        SceneEvent reaction = state ? eventToCallOnActivate : eventToCallOnDisable;
        if (reaction.ListenerCount > 0)
        {
            reaction.Raise();
        }
    }
}
