/*
 * Raises one of two level events when it is told a state, the enabling one for true and the
 * disabling one for false, and neither while useEventsOnStateChange is off.
 */
namespace Tarnwick.Game;

/// <summary>Tells the level that the component's state began or ended.</summary>
public sealed class stateChangeEvents : ComponentPart<Component>
{
    public bool useEventsOnStateChange;
    [SwitchedBy(nameof(useEventsOnStateChange))] public SceneEvent evenOnStateEnabled = new();
    [SwitchedBy(nameof(useEventsOnStateChange))] public SceneEvent eventOnStateDisabled = new();

    public void checkEventsOnStateChange(bool state)
    {
        if (useEventsOnStateChange)
        {
            (state ? evenOnStateEnabled : eventOnStateDisabled).Raise();
        }
    }
}
