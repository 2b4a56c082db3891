namespace Tarnwick.Game;

/// <summary>On the template of a slot of the weapon wheel: its parts.</summary>
public sealed class weaponSlotElement : Component
{
    public wheelSlots.weaponSlotInfo slotInfo = new();
}
