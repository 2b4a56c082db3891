namespace Tarnwick.Game;

/// <summary>Markers that lead a player to its objectives.</summary>
[Outline("objective markers on the screen")]
public sealed class playerScreenObjectivesSystem : Component
{
    public void pauseOrResumeShowObjectives(bool state) { }
}
