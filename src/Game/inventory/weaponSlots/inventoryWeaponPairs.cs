namespace Tarnwick.Game;

/// <summary>Two weapons in one quick slot.</summary>
public sealed class inventoryWeaponPairs : ComponentPart<inventoryManager>
{
    /// <summary>What the next equip asks the weapons' owner for.</summary>
    internal (bool AsPair, string Right, string Left) wanted { get; private set; } = (false, "", "");

    private inventoryWeaponSlots slots => Owner.weaponSlots;

    /// <summary>The hands hold a pair now. Weapons that had to leave its slot go to empty ones.</summary>
    public void updateDualWeaponSlotInfo(string currentRighWeaponName, string currentLeftWeaponName)
    {
        if ((findSlot(currentRighWeaponName) ?? slots.findHolding(currentLeftWeaponName)) is not { } target
            || Owner.slots.findWeapon(currentRighWeaponName) is not { } right)
        {
            return;
        }

        List<string> homeless = [target.Name, target.leftWeaponName];
        homeless.RemoveAll(name => name.Length == 0 || name == currentRighWeaponName || name == currentLeftWeaponName);
        slots.remove(currentRighWeaponName, except: target);
        slots.remove(currentLeftWeaponName, except: target);
        slots.fill(target, right, currentLeftWeaponName);
        Scene.Log.Detail($"{currentRighWeaponName} configured as right weapon and {currentLeftWeaponName} configured as left weapon");
        house(homeless);
    }

    /// <summary>The pair was parted. The left weapon gets a slot of its own, or is put away where there is none.</summary>
    public void updateSingleWeaponSlotInfo(string currentRighWeaponName, string currentLeftWeaponName)
    {
        updateSingleWeaponSlotInfoWithoutAddingAnotherSlot(currentRighWeaponName);
        if (slots.findHolding(currentLeftWeaponName) != null)
        {
            return;
        }

        if (slots.findEmpty() is { } free && Owner.slots.findWeapon(currentLeftWeaponName) is { } left)
        {
            slots.fill(free, left);
        }
        else
        {
            Owner.weaponsManager?.unequipWeapon(currentLeftWeaponName, false);
        }
    }

    public void updateSingleWeaponSlotInfoWithoutAddingAnotherSlot(string currentRighWeaponName)
    {
        if (findSlot(currentRighWeaponName) is { } slot && Owner.slots.findWeapon(currentRighWeaponName) is { } right)
        {
            slots.fill(slot, right);
        }
    }

    /// <summary>Puts a weapon beside the one that is in the slot already.</summary>
    internal void form(secondaryWeaponSlotInfo slot, inventoryInfo right)
    {
        string left = slot.Name;
        Scene.Log.Detail("equipping dual weapon");
        slots.fill(slot, right, left);
        wanted = (true, right.Name, left);
        Owner.selection.choose(right);
        Owner.equipping.equipCurrentObject();
        wanted = (false, "", "");
    }

    /// <summary>The left hand gives its weapon back.</summary>
    internal void part(secondaryWeaponSlotInfo slot)
    {
        string left = slot.leftWeaponName;
        Scene.Log.Detail($"dual weaponn {slot.Name} removed");
        Owner.weaponsManager?.unequipWeapon(left, true);
        slots.remove(left);
    }

    private secondaryWeaponSlotInfo? findSlot(string weaponName) => slots.findHolding(weaponName)
        ?? (slots.findWeapon(weaponName) is { } weapon ? slots.atKey(weapon.getWeaponNumberKey()) : null);

    private void house(List<string> homeless)
    {
        int free = slots.secondaryWeaponSlotInfoList.FindAll(slot => !slot.slotActive).Count;
        if (homeless.Count == 2 && free == 1)
        {
            if (Owner.slots.findWeapon(homeless[0]) is { } right)
            {
                slots.fill(slots.findEmpty()!, right, homeless[1]);
            }

            return;
        }

        foreach (string name in homeless)
        {
            if (slots.findEmpty() is { } empty && Owner.slots.findWeapon(name) is { } weapon)
            {
                slots.fill(empty, weapon);
            }
            else
            {
                slots.keepBeside(name);
            }
        }
    }
}
