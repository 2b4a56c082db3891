namespace Tarnwick.Game;

/// <summary>Steers a player's character to where the player points.</summary>
[Outline("walking to a point that the player clicks")]
public sealed class playerNavMeshSystem : Component
{
    public void setPlayerNavMeshEnabledState(bool state) { }
}
