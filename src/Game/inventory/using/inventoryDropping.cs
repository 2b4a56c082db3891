namespace Tarnwick.Game;

/// <summary>Puts things back into the world, or throws them away for good.</summary>
[ActsOnce]
public sealed class inventoryDropping : ComponentPart<inventoryManager>
{
    /// <summary>After a drop the slot is filled again from another one with the same.</summary>
    public bool combineElementsAtDrop;

    /// <summary>One thing on the ground stands for all that were dropped.</summary>
    public bool setTotalAmountWhenDropObject;
    public float maxRadiusToInstantiate = 1f;

    /// <summary>For things that the catalogue knows no ground form of.</summary>
    public SceneObject? emptyInventoryPrefab;

    /// <summary>The drop button: asks how many first, if there are several.</summary>
    public void dropCurrentObject(Element menuPosition)
    {
        if (!Owner.chooser.asks(menuPosition))
        {
            dropCurrentObject(instantiateInventoryObjectPrefab: true);
        }
    }

    /// <summary>Takes the chosen number out of the selected slot.</summary>
    public void dropCurrentObject(bool instantiateInventoryObjectPrefab)
    {
        if (Owner.selection.currentInventoryObject is not { isEmpty: false } selected)
        {
            return;
        }

        int units = Math.Min(Owner.chooser.numberOfObjectsToUse, selected.amount);
        if (instantiateInventoryObjectPrefab && !spawn(selected, units, setTotalAmountWhenDropObject ? 1 : units))
        {
            return;
        }

        Owner.selection.spend(selected, units);
        if (!selected.isEmpty && combineElementsAtDrop && !Owner.slots.infiniteAmountPerSlot)
        {
            refill(selected);
        }

        Owner.tidying.tidy();
        Owner.chooser.resetAndDisableNumberOfObjectsToUseMenu();
        Owner.usingObjects.reloadDevice();
    }

    public void dropAllUnitsObjectAtOnce() => dropAll(isSpawned: true);

    /// <summary>Nothing is left of it.</summary>
    public void discardCurrentObject() => dropAll(isSpawned: false);

    public void dropAllInventory()
    {
        for (int i = Owner.slots.inventoryList.Count - 1; i >= 0; i--)
        {
            Owner.selection.choose(Owner.slots.inventoryList[i]);
            dropAll(isSpawned: true);
        }

        Owner.selection.choose(null);
    }

    /// <summary>Lays one thing down that stands for so many.</summary>
    public void dropObject(SceneObject currentInventoryObjectPrefab, Vector3 positionToInstantiate, int amount)
    {
        if (Owner.selection.currentInventoryObject is { } selected)
        {
            layDown(currentInventoryObjectPrefab, positionToInstantiate, selected, amount);
        }
    }

    /// <summary>What has no room in the inventory, in one heap.</summary>
    internal void layAside(inventoryInfo thing, int units) => spawn(thing, units, pieces: 1);

    private void dropAll(bool isSpawned)
    {
        Owner.chooser.setAllAmountObjectToUse();
        dropCurrentObject(isSpawned);
    }

    /// <summary>One metre ahead and one up, but on this side of a wall. What has no form in the world stays in the inventory.</summary>
    private bool spawn(inventoryInfo thing, int units, int pieces)
    {
        SceneObject? template = Owner.findCatalogue()?.inventoryList.FindLast(entry => entry.isSameKind(thing.inventoryGameObject))
            ?.inventoryObjectPrefab.OrNull() ?? emptyInventoryPrefab.OrNull();
        if (template == null)
        {
            Scene.Log.Error($"{Object.Path}: \"{thing.Name}\" can't be dropped, the catalogue names no `inventoryObjectPrefab`");
            return false;
        }

        Vector3 chest = Transform.Position + Transform.Up, ahead = chest + Transform.Forward;
        for (int i = 0; i < pieces; i++)
        {
            Vector3 aside = pieces > 1 ? Scene.Random.InSphere(maxRadiusToInstantiate) : Vector3.Zero;
            layDown(template, clearPlace.Towards(Scene, chest, ahead + aside), thing, units / pieces);
        }

        return true;
    }

    private void layDown(SceneObject template, Vector3 place, inventoryInfo thing, int amount)
    {
        SceneObject dropped = Scene.Copy(template, place, Rotation.FromTo(Vector3.UnitY, Transform.Up));
        dropped.Get<Rigidbody>()?.ComeOff(Object);
        dropped.Get<pickUpObject>()?.throwAway(Object);
        if (inventoryListManager.findIn(dropped) is not { } record)
        {
            return;
        }

        record.inventoryObjectInfo = new inventoryInfo(thing) { button = null, isEquiped = false, amount = amount };
        dropped.Name = $"{thing.Name} (inventory)";
        dropped.GetInChildren<deviceStringAction>()?.deviceName = thing.Name;
        if (dropped.Get<pickUpObject>() is { } pickup)
        {
            pickup.amountPerUnit = thing.amountPerUnit;
            pickup.useAmountPerUnit = thing.amountPerUnit > 0;
            pickup.setPickUpAmount(amount);
        }
    }

    /// <summary>From a later slot that isn't full, or else from the last one that is.</summary>
    private void refill(inventoryInfo slot)
    {
        List<inventoryInfo> slots = Owner.slots.inventoryList;
        int place = slots.IndexOf(slot), full = Owner.slots.capacity;
        int donor = slots.FindIndex(place + 1, other => other.isSameKind(slot.inventoryGameObject) && other.amount < full);
        donor = donor >= 0
            ? donor : slots.FindLastIndex(other => other != slot && other.isSameKind(slot.inventoryGameObject) && other.amount == full);
        if (donor >= 0)
        {
            int moved = Math.Min(full - slot.amount, slots[donor].amount);
            slot.amount += moved;
            slot.menuIconElement.OrNull()?.show(slot);
            Owner.selection.spend(slots[donor], moved);
        }
    }
}
