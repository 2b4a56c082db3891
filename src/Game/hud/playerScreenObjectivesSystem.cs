namespace Tarnwick.Game;

/// <summary>Markers that lead a player to its objectives.</summary>
[Outline("objective markers on the screen")]
public sealed class playerScreenObjectivesSystem : Component, IHudPart
{
    public void pauseOrResumeShowObjectives(bool state) { }

    public bool isOverlay => true;

    public void showHudPart(bool state) => pauseOrResumeShowObjectives(!state);
}
