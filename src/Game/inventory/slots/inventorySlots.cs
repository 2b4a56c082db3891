namespace Tarnwick.Game;

/// <summary>What an inventory holds, and how much more has room.</summary>
public sealed class inventorySlots : ComponentPart<inventoryManager>
{
    /// <summary>In the order of the menu.</summary>
    public List<inventoryInfo> inventoryList = [];

    /// <summary>There are as many slots as are needed.</summary>
    public bool infiniteSlots;
    [Within(0, 1000)] public int inventorySlotAmount;
    public bool infiniteAmountPerSlot;
    public int amountPerSlot;

    /// <summary>Of one slot.</summary>
    internal int capacity => infiniteAmountPerSlot ? int.MaxValue : Math.Max(1, amountPerSlot);

    public void setInventorySlotAmountValue(int newValue) => inventorySlotAmount = newValue;

    public bool isInventoryFull() => !infiniteSlots && !infiniteAmountPerSlot && inventoryList.TrueForAll(slot => slot.amount >= capacity);

    /// <summary>1 if there are as many as are needed.</summary>
    public int getNumberOfFreeSlots() => infiniteSlots ? 1 : getRealAmountOfFreeSlots();

    public int getRealAmountOfFreeSlots()
    {
        int free = 0;
        foreach (inventoryInfo slot in inventoryList)
        {
            free += slot.isEmpty ? 1 : 0;
        }

        return free;
    }

    /// <summary>Room in the last slot that holds this kind; -1 if none does.</summary>
    public int freeSpaceInSlot(SceneObject? inventoryObjectMesh) =>
        inventoryList.FindLast(slot => slot.isSameKind(inventoryObjectMesh)) is { } slot ? Math.Max(0, capacity - slot.amount) : -1;

    public bool checkIfObjectCanBeStored(SceneObject? inventoryObjectMesh, int amountToStore)
    {
        if (infiniteSlots)
        {
            return true;
        }

        long room = 0;
        foreach (inventoryInfo slot in inventoryList)
        {
            room += slot.isEmpty ? capacity : slot.isSameKind(inventoryObjectMesh) ? Math.Max(0, capacity - slot.amount) : 0;
        }

        return room >= Math.Max(1, amountToStore);
    }

    public bool inventoryContainsObject(SceneObject? objectToCheck) => findHolding(objectToCheck) != null;

    /// <summary>Puts copies of these records into the slots, place by place.</summary>
    public void setNewInventoryList(List<inventoryInfo> newInventoryList)
    {
        for (int i = 0; i < inventoryList.Count && i < newInventoryList.Count; i++)
        {
            inventoryList[i] = new inventoryInfo(newInventoryList[i]);
        }

        Owner.tidying.compact();
    }

    /// <summary>How many of this kind all slots hold together.</summary>
    internal int count(SceneObject? kind)
    {
        int sum = 0;
        foreach (inventoryInfo slot in inventoryList)
        {
            sum += !slot.isEmpty && slot.isSameKind(kind) ? slot.amount : 0;
        }

        return sum;
    }

    internal inventoryInfo? findHolding(SceneObject? kind)
    {
        foreach (inventoryInfo slot in inventoryList)
        {
            if (!slot.isEmpty && slot.isSameKind(kind))
            {
                return slot;
            }
        }

        return null;
    }

    internal inventoryInfo? findWeapon(string weaponName) =>
        inventoryList.Find(slot => !slot.isEmpty && slot.isWeapon && slot.Name == weaponName);
}
