namespace Tarnwick.Game;

/// <summary>On the templates of a slot of the power wheel and of a line of its list: their parts.</summary>
public sealed class powerSlotElement : Component
{
    public powerRing.powerSlotInfo slotInfo = new();
}
