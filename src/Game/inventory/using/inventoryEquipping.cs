namespace Tarnwick.Game;

/// <summary>Hands weapons from the inventory to the one who carries them, and takes them back.</summary>
[ActsOnce]
public sealed class inventoryEquipping : ComponentPart<inventoryManager>
{
    /// <summary>What the last equip gave to the hands.</summary>
    public IKWeaponSystem? currentIKWeaponSystem { get; private set; }

    public void equipCurrentObject()
    {
        if (Owner.selection.currentInventoryObject is not { isEmpty: false, canBeEquiped: true, isWeapon: true } selected)
        {
            return;
        }

        (bool asPair, string right, string left) = Owner.weaponPairs.wanted;
        currentIKWeaponSystem = Owner.weaponsManager?.equipWeapon(selected.Name, Owner.beginning.initiatingInventory, asPair, right, left);
        if (currentIKWeaponSystem is not { } weapon)
        {
            Scene.Log.Info(
                $"WARNING: weapon {selected.Name} not found in the player weapons manager when player has tried to equip it from the "
                + "inventory, make sure the name of the weapon is the same on inventory as well");
            return;
        }

        Scene.Log.Detail($"{selected.Name} equipped {asPair}");
        if (!Owner.slots.inventoryList.Contains(selected))
        {
            if (Owner.slots.inventoryList.Find(slot => slot.Name == selected.Name) is not { } stored)
            {
                Scene.Log.Info(
                    $"WARNING: inventory object called {selected.Name} not found, please check the inventory manager settings to assign "
                    + "a proper name to this inventory object");
                return;
            }

            selected = stored;
            Owner.selection.choose(stored);
        }

        setEquipped(selected, true);
        selected.IKWeaponManager = weapon;
        Owner.weaponSlots.add(selected);
        Owner.selection.setEquipButtonState(false);
    }

    public void unEquipCurrentObject()
    {
        if (Owner.selection.currentInventoryObject is { canBeEquiped: true, isWeapon: true } selected)
        {
            unequip(selected);
        }
    }

    /// <summary>The weapons' owner has put it away already.</summary>
    public void unEquipObjectByName(string objectToUnequipName)
    {
        if (findEquipped(objectToUnequipName) is { } slot)
        {
            Scene.Log.Detail($"unequip {objectToUnequipName}");
            release(slot);
        }
    }

    /// <summary>The weapons' owner has thrown it away, and made what lies on the ground now.</summary>
    public void dropEquipByName(string equipName, int amount)
    {
        if (findEquipped(equipName) is { } slot)
        {
            release(slot);
            Owner.selection.spend(slot, Math.Min(amount, slot.amount));
            Owner.tidying.tidy();
        }
    }

    internal void unequip(inventoryInfo slot)
    {
        Owner.weaponsManager?.unequipWeapon(slot.Name, false);
        release(slot);
    }

    private inventoryInfo? findEquipped(string name) =>
        Owner.slots.inventoryList.FindLast(slot => slot is { canBeEquiped: true, isEquiped: true } && slot.Name == name);

    private void release(inventoryInfo slot)
    {
        Owner.weaponSlots.remove(slot.Name);
        setEquipped(slot, false);
        if (slot == Owner.selection.currentInventoryObject)
        {
            Owner.selection.setEquipButtonState(true);
        }
    }

    private static void setEquipped(inventoryInfo slot, bool state)
    {
        slot.isEquiped = state;
        slot.menuIconElement.OrNull()?.show(slot);
    }
}
