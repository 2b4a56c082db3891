namespace Tarnwick.Game;

/// <summary>Lets a player take control of another object.</summary>
[Outline("taking control of other objects")]
public sealed class overrideElementControlSystem : Component
{
    public void stopOverride() { }

    /// <summary>The player gives back what he steers.</summary>
    public void stopCurrentOverrideControl() { }
}
