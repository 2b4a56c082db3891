namespace Tarnwick.Game;

/// <summary>The player stands at a bank and puts things there.</summary>
public sealed class inventoryBankAccess : ComponentPart<inventoryManager>
{
    [BeginsAnew("the last one")] public inventoryBankManager? bankManager;

    private inventoryBankManager? bank => bankManager = bankManager.OrNull() ?? Owner.findCatalogue()?.getMainInventoryBankManager();

    public void setCurrentInventoryBankSystem(SceneObject inventoryBankGameObject)
    {
        if (bank is { } manager)
        {
            manager.setCurrentInventoryBankSystem(inventoryBankGameObject);
            manager.setCurrentPlayer(Object);
        }
    }

    /// <summary>Nobody opens or closes it for somebody else.</summary>
    [ActsOnce]
    public void openOrCloseInventoryBankMenu(bool state)
    {
        if (bank is { } manager && manager.currentPlayer == Object)
        {
            manager.openOrCloseInventoryBankMenu(state);
        }
    }

    /// <summary>The player sees the bank's menu.</summary>
    public bool isAtBank() => bank is { menuOpened: true } manager && manager.currentPlayer == Object;

    /// <summary>Takes units out of a slot. Returns how many: all that were asked for, or none.</summary>
    public int moveObjectToBank(int objectToMoveIndex, int amountToMove)
    {
        inventoryInfo slot = Owner.slots.inventoryList[objectToMoveIndex];
        Scene.Log.Detail($"object moved to bank {slot.Name}");
        if (amountToMove > slot.amount)
        {
            Owner.messages.refuseUse(Owner.usingObjects.nonNeededAmountAvaliable);
            return 0;
        }

        Owner.selection.choose(slot);
        Scene.Log.Detail($"{amountToMove}");
        Owner.selection.spend(slot, amountToMove);
        Owner.tidying.tidy();
        Owner.selection.choose(null);
        return amountToMove;
    }
}
