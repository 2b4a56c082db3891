namespace Tarnwick.Game;

/// <summary>What a player carries with it.</summary>
[Outline("the player's inventory and its menu")]
public sealed class inventoryManager : Component, IHudPart
{
    public bool saveCurrentPlayerInventoryToSaveFile;

    public persistanceInventoryListByPlayerInfo getPersistanceInventoryList() => new();

    public void setInventorySlotAmountValue(int amount) { }

    /// <summary>Shows or hides the quick slots of weapons outside the inventory.</summary>
    public void enableOrDisableWeaponSlotsParentOutOfInventory(bool state) { }

    public bool isOverlay => false;

    public void showHudPart(bool state) => enableOrDisableWeaponSlotsParentOutOfInventory(state);
}
