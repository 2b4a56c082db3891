namespace Tarnwick.Game;

/// <summary>Shows one quick slot.</summary>
public sealed class inventoryWeaponSlotElement : Component
{
    public secondaryWeaponSlotInfo secondarySlotInfo = new();
}
