namespace Tarnwick.Game;

/// <summary>Tells when somebody takes this thing, and when he lets it go.</summary>
public sealed class grabObjectEventSystem : Component
{
    public bool useEventOnGrab = true;
    public SceneEvent eventOnGrab = new();
    public bool useEventOnDrop;
    [Ends(nameof(eventOnGrab), mayGoOn: true)] public SceneEvent eventOnDrop = new();

    public void callEventOnGrab()
    {
        if (useEventOnGrab)
        {
            eventOnGrab.Raise();
        }
    }

    public void callEventOnDrop()
    {
        if (useEventOnDrop)
        {
            eventOnDrop.Raise();
        }
    }
}
