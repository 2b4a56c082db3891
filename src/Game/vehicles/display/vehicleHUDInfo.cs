namespace Tarnwick.Game;

/// <summary>What a player sees of the vehicle it drives.</summary>
[Outline("the vehicle's display")]
public sealed class vehicleHUDInfo : Component, IHudPart
{
    /// <summary>The player's own display on foot.</summary>
    public SceneObject? playerHUD;

    public bool isOverlay => false;

    public void showHudPart(bool state) => playerHUD.OrNull()?.SetActive(state);
}
