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

    public void checkToEnableOrDisableWeaponSlotsParentOutOfInventory(bool state) { }

    /// <summary>Shows the quick slots for a moment.</summary>
    public void showWeaponSlotsParentWhenWeaponSelected(int weaponSlotIndex) { }

    public void updateWeaponCurrentlySelectedIcon(int weaponSlotIndex, bool activeCurrentWeaponSlot) { }

    public void disableCurrentlySelectedIcon() { }

    public void updateWeaponSlotAmmo(int weaponSlotIndex) { }

    public void updateDualWeaponSlotInfo(string rightWeaponName, string leftWeaponName) { }

    public void updateSingleWeaponSlotInfo(string rightWeaponName, string leftWeaponName) { }

    public void updateSingleWeaponSlotInfoWithoutAddingAnotherSlot(string weaponName) { }

    public string getFirstSingleWeaponSlot(string weaponNameToAvoid) => "";

    public void unEquipObjectByName(string objectName) { }

    public void dropEquipByName(string equipmentName, int amount) { }

    public void tryToPickUpObjectByName(string objectName) { }

    public bool isOverlay => false;

    public void showHudPart(bool state) => enableOrDisableWeaponSlotsParentOutOfInventory(state);
}
