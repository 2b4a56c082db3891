namespace Tarnwick.Game;

/// <summary>Names the parts of one slot of a save menu.</summary>
[BeginsAnew("shows what is saved", Reach = AnewReach.All)]
public sealed class saveGameSlot : Component
{
    public saveGameSystem.buttonInfo buttonInfo = new();
}
