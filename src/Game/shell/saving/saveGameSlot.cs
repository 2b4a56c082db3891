namespace Tarnwick.Game;

/// <summary>Names the parts of one slot of a save menu.</summary>
public sealed class saveGameSlot : Component
{
    public saveGameSystem.buttonInfo buttonInfo = new();
}
