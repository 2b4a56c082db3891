namespace Tarnwick.Game;

/// <summary>
/// A component of a player that shows something on the screen and steps aside for others. The player's pause menu finds it by itself.
/// </summary>
public interface IHudPart
{
    /// <summary>Follows things in the world, as health bars and markers do; else it has its place on the screen.</summary>
    bool isOverlay { get; }

    void showHudPart(bool state);
}
