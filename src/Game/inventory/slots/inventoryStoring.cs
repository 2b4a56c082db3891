namespace Tarnwick.Game;

/// <summary>Takes things into the inventory, as many as have room.</summary>
public sealed class inventoryStoring : ComponentPart<inventoryManager>
{
    /// <summary>A weapon is equipped as soon as it is taken.</summary>
    public bool equipWeaponsWhenPicked;

    /// <summary>How many the next store by name hands over.</summary>
    public int customAmountToUSe = 1;

    /// <summary>Stores what has room and returns how many that were. The caller keeps the rest.</summary>
    [ActsOnce]
    public int tryToPickUpObject(inventoryInfo inventoryObjectToPickup)
    {
        if (!Owner.inventoryEnabled)
        {
            return 0;
        }

        Owner.beginning.fillSlots();
        var wanted = new inventoryInfo(inventoryObjectToPickup) { button = null };
        int stored = wanted.amount <= 0 ? 0 : store(wanted);
        Owner.tidying.tidy();
        if (stored > 0 && equipWeaponsWhenPicked && wanted is { canBeEquiped: true, isWeapon: true }
            && Owner.weaponsManager?.drawWeaponWhenPicked == true)
        {
            Owner.selection.choose(wanted);
            Owner.equipping.equipCurrentObject();
        }

        Owner.usingObjects.reloadDevice();
        if (Owner.examination.examiningObject)
        {
            Owner.examination.examineCurrentObject(false);
        }

        return stored;
    }

    /// <summary>In whatever letter case. Returns how many had room; the rest lies before the player.</summary>
    [ActsOnce]
    public int tryToPickUpObjectByName([NameOf<inventoryInfo>] string objectName)
    {
        if (find(objectName) is not { } entry)
        {
            return 0;
        }

        int stored = tryToPickUpObject(entry);
        if (Owner.inventoryEnabled && stored < entry.amount)
        {
            // Nobody else has it: an event made it out of nothing.
            Owner.dropping.layAside(entry, entry.amount - stored);
            Owner.messages.showInventoryFullMessage();
        }

        return stored;
    }

    /// <summary>A weapon that the player has in hand already.</summary>
    internal void enter(string weaponName)
    {
        if (find(weaponName) is { } entry)
        {
            tryToPickUpObject(entry);
        }
    }

    [ActsOnce]
    public void setCustomAmountToUse(float customAmount) => customAmountToUSe = (int)customAmount;

    /// <summary>Adds to the first slot that holds this kind and exactly so many, or is full with more, or else to an empty one.</summary>
    public void addAmountToInventorySlot(inventoryInfo objectInfo, int currentSlotAmount, int extraAmount)
    {
        inventoryInfo? slot = Owner.slots.inventoryList.Find(slot => slot.isSameKind(objectInfo.inventoryGameObject)
            && !slot.isEmpty && (Owner.slots.infiniteAmountPerSlot || Math.Min(slot.amount, Owner.slots.capacity) == currentSlotAmount));
        if (slot == null)
        {
            addObjectToInventory(objectInfo, extraAmount, -1);
            return;
        }

        slot.amount += extraAmount;
        slot.amountPerUnit = objectInfo.amountPerUnit;
        slot.menuIconElement.OrNull()?.show(slot);
    }

    /// <summary>Fills the slot at this place, or the first empty one. False if there is none, or no such thing in the catalogue.</summary>
    public bool addObjectToInventory(inventoryInfo objectToAdd, int amountToTake, int index)
    {
        if (Owner.findCatalogue()?.getInventoryInfoFromInventoryGameObject(objectToAdd.inventoryGameObject) is not { } entry)
        {
            Scene.Log.Error($"{Object.Path}: the catalogue doesn't know \"{objectToAdd.Name}\"");
            return false;
        }

        List<inventoryInfo> slots = Owner.slots.inventoryList;
        if (Owner.slots.infiniteSlots)
        {
            slots.Add(inventoryInfo.emptySlot());
        }

        inventoryInfo? target = index >= 0 && index < slots.Count ? slots[index] : slots.Find(slot => slot.isEmpty);
        if (target == null)
        {
            return false;
        }

        target.takeKind(entry);
        target.amount = amountToTake;
        target.amountPerUnit = objectToAdd.amountPerUnit;
        target.IKWeaponManager = target.isWeapon ? Owner.weaponsManager?.getIKWeaponSystem(target.Name) : null;
        target.menuIconElement.OrNull()?.show(target);
        return true;
    }

    /// <summary>More slots, for good.</summary>
    [ActsOnce]
    public void addInventoryExtraSpace(int amount)
    {
        if (!Owner.slots.infiniteSlots)
        {
            Owner.slots.inventorySlotAmount += Math.Max(0, amount);
            Owner.tidying.fillUp();
            Owner.icons.bind();
        }
    }

    private inventoryInfo? find(string objectName)
    {
        if (Owner.findCatalogue()?.getInventoryInfoFromName(objectName) is not { } entry)
        {
            return null;
        }

        entry.amount = customAmountToUSe;
        customAmountToUSe = 1;
        return entry;
    }

    private int store(inventoryInfo wanted)
    {
        int free = Owner.slots.freeSpaceInSlot(wanted.inventoryGameObject);
        if (free >= 0)
        {
            Scene.Log.Detail("same slot type, full or with space");
            addAmountToInventorySlot(wanted, Owner.slots.capacity - free, wanted.amount);
        }
        else if (Owner.slots.getNumberOfFreeSlots() < 1)
        {
            Scene.Log.Detail("no slots available");
            return 0;
        }
        else
        {
            Scene.Log.Detail("empty slots available");
            if (!addObjectToInventory(wanted, wanted.amount, -1))
            {
                return 0;
            }
        }

        return wanted.amount - Owner.tidying.split(wanted.inventoryGameObject, wanted.amount);
    }
}
