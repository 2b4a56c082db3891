namespace Tarnwick.Game;

/// <summary>
/// Keeps the slots in order after each change: none holds too much, the empty ones come last, and each has its place in the menu.
/// </summary>
public sealed class inventoryTidying : ComponentPart<inventoryManager>
{
    private readonly List<inventoryInfo> empties = [];

    private List<inventoryInfo> slots => Owner.slots.inventoryList;

    private bool hasRoomForMore => slots.Count < (long)Owner.slots.inventorySlotAmount * (Owner.slots.infiniteSlots ? slots.Count : 1);

    internal void tidy()
    {
        split();
        fillUp();
        compact();
    }

    /// <summary>
    /// What is too much for a slot goes into new and empty ones, then to others with the same. What finds no room stays in its slot, except
    /// for newcomers: their number is returned, and whoever is storing them keeps them.
    /// </summary>
    internal int split(SceneObject? storedKind = null, int newcomers = 0)
    {
        int notTaken = 0;
        for (int i = 0; i < slots.Count; i++)
        {
            inventoryInfo slot = slots[i];
            int rest = slot.amount - Owner.slots.capacity;
            if (rest <= 0)
            {
                continue;
            }

            slot.amount = Owner.slots.capacity;
            rest = place(slot, rest, i);
            int refused = slot.isSameKind(storedKind) ? Math.Min(rest, newcomers - notTaken) : 0;
            notTaken += refused;
            slot.amount += rest - refused;
        }

        return notTaken;
    }

    internal void fillUp()
    {
        while (!Owner.slots.infiniteSlots && slots.Count < Owner.slots.inventorySlotAmount)
        {
            slots.Add(inventoryInfo.emptySlot());
        }
    }

    /// <summary>Those that hold something move to the front, in their order.</summary>
    internal void compact()
    {
        empties.Clear();
        int occupied = 0;
        for (int i = 0; i < slots.Count; i++)
        {
            if (slots[i].isEmpty)
            {
                empties.Add(slots[i]);
            }
            else
            {
                slots[occupied++] = slots[i];
            }
        }

        slots.RemoveRange(occupied, slots.Count - occupied);
        if (!Owner.slots.infiniteSlots)
        {
            slots.AddRange(empties);
        }

        Owner.icons.bind();
    }

    /// <summary>Returns what found no room.</summary>
    private int place(inventoryInfo slot, int rest, int index)
    {
        for (int free = nextEmpty(); rest > 0 && (hasRoomForMore || free >= 0); free = nextEmpty())
        {
            int moved = Math.Min(rest, Owner.slots.capacity);
            rest -= moved;
            var copy = new inventoryInfo(slot) { amount = moved, isEquiped = false, button = null };
            if (hasRoomForMore)
            {
                slots.Insert(++index, copy);
            }
            else
            {
                copy.button = slots[free].button;
                copy.menuIconElement = slots[free].menuIconElement;
                slots[free] = copy;
            }
        }

        foreach (inventoryInfo other in slots)
        {
            int moved = other != slot && other.isSameKind(slot.inventoryGameObject)
                ? Math.Clamp(Owner.slots.capacity - other.amount, 0, rest) : 0;
            other.amount += moved;
            rest -= moved;
        }

        return rest;
    }

    private int nextEmpty() => slots.FindIndex(slot => slot.isEmpty);
}
