namespace Tarnwick.Game;

/// <summary>Hands on what jump platforms do to the vehicle.</summary>
[ActsOnce]
public sealed class vehicleLaunches : ComponentPart<vehicleHUDManager>
{
    public bool useJumpPlatformEvents = true;
    [SwitchedBy(nameof(useJumpPlatformEvents))] public SceneEvent<Vector3> jumpPlatformEvent = new();
    [SwitchedBy(nameof(useJumpPlatformEvents))] public SceneEvent<Vector3> jumpPlatformParableEvent = new();
    [SwitchedBy(nameof(useJumpPlatformEvents))] public SceneEvent<float> setNewJumpPowerEvent = new();
    [SwitchedBy(nameof(useJumpPlatformEvents))] public SceneEvent setOriginalJumpPowerEvent = new();

    /// <summary>Throws the vehicle up.</summary>
    public void useJumpPlatform(Vector3 direction)
    {
        if (useJumpPlatformEvents)
        {
            jumpPlatformEvent.Raise(direction);
        }
    }

    /// <summary>Gives the vehicle this velocity.</summary>
    public void useJumpPlatformParable(Vector3 direction)
    {
        if (useJumpPlatformEvents)
        {
            jumpPlatformParableEvent.Raise(direction);
        }
    }

    /// <summary>Lends the vehicle a jump power, or takes it back.</summary>
    public void useJumpPlatformWithKeyButton(bool state, float newJumpPower)
    {
        if (useJumpPlatformEvents && state)
        {
            setNewJumpPowerEvent.Raise(newJumpPower);
        }
        else if (useJumpPlatformEvents)
        {
            setOriginalJumpPowerEvent.Raise();
        }
    }
}
