namespace Tarnwick.Game;

/// <summary>Lets a player take control of another object.</summary>
[Outline("taking control of other objects")]
public sealed class overrideElementControlSystem : Component
{
    public void stopOverride() { }
}
