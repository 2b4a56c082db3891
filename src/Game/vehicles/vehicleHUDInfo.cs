namespace Tarnwick.Game;

/// <summary>What a player sees of the vehicle it drives.</summary>
[Outline("the vehicle's display")]
public sealed class vehicleHUDInfo : Component
{
    /// <summary>The player's own display on foot.</summary>
    public SceneObject? playerHUD;
}
