namespace Tarnwick.Game;

/// <summary>A usable thing with two states: each use raises the other event.</summary>
public sealed class simpleEventSystem : Component
{
    public SceneEvent eventToCallOnActivate = new();
    public SceneEvent eventToCallOnDisable = new();
    public bool activated;

    public void activateDevice()
    {
        activated = !activated;
        SceneEvent reaction = activated ? eventToCallOnActivate : eventToCallOnDisable;
        if (reaction.ListenerCount > 0)
        {
            reaction.Raise();
        }
    }
}
