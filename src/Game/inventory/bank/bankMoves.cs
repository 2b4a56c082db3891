/*
 * Carries out the transfers that bankDragging asks for. A move passes isWelcome, then runs at once
 * or waits in amount for a number, and ends in toBank or toPlayer. Both change the bank only by
 * what the player's inventory reports as taken. finish clears up afterwards and has the player's
 * slots copied anew, so a slot of that side kept from before must not be used again.
 */
namespace Tarnwick.Game;

/// <summary>Brings things from the player to the bank and back. Whatever finds no room stays where it was.</summary>
public sealed class bankMoves : ComponentPart<inventoryBankManager>
{
    /// <summary>The slot that was pressed last.</summary>
    public inventoryInfo? currentInventoryObject { get; private set; }

    internal void select(inventoryInfo? slot)
    {
        // Off before on, so that selecting the same slot again leaves it marked.
        currentInventoryObject?.menuIconElement.OrNull()?.pressedIcon.OrNull()?.SetActive(false);
        currentInventoryObject = slot;
        slot?.menuIconElement.OrNull()?.pressedIcon.OrNull()?.SetActive(true);
        Owner.view.show(slot?.inventoryGameObject, Owner.findCatalogue()?.findInventoryObject(slot?.inventoryGameObject));
        Owner.view.showPicture(slot != null);
    }

    /// <summary>To the other side: all of it, or as many as the player says.</summary>
    internal void move(inventoryInfo slot, bool isPlayers)
    {
        if (!isWelcome(isPlayers))
        {
            return;
        }

        if (Owner.amount.dropFullObjectsAmount || slot.amount == 1)
        {
            move(slot, isPlayers, slot.amount);
        }
        else
        {
            askForPart(slot, isPlayers);
        }
    }

    /// <summary>Where players can only take things out, whoever brings one is told.</summary>
    internal bool isWelcome(bool isPlayers)
    {
        bool isSo = !isPlayers || Owner.visitor.canDropObjectsToInventoryBank;
        if (!isSo)
        {
            Owner.visitor.playerInventoryManager.OrNull()?.messages.refuseUse("Nothing can be put in here");
        }

        return isSo;
    }

    internal void askForPart(inventoryInfo slot, bool isPlayers) => Owner.amount.ask(units => move(slot, isPlayers, units));

    /// <summary>Two things change places. Of the same kind, one joins the other.</summary>
    internal void swap(inventoryInfo slot, inventoryInfo other, bool isPlayers)
    {
        // Where the bank takes nothing, its thing dropped on one of the player's is only taken
        // out, with no exchange.
        if (other.isEmpty || other.isSameKind(slot.inventoryGameObject) || !Owner.visitor.canDropObjectsToInventoryBank)
        {
            move(slot, isPlayers);
            return;
        }

        Scene.Log.Detail($"{slot.Name} dropped on top of {other.Name}");
        (inventoryInfo players, inventoryInfo banks) = isPlayers ? (slot, other) : (other, slot);
        // The player gives first, so that the room this frees can take the bank's thing. finish
        // waits until both are done.
        toBank(players, players.amount);
        toPlayer(banks, banks.amount);
        finish();
    }

    private void move(inventoryInfo slot, bool isPlayers, int units)
    {
        if (isPlayers)
        {
            toBank(slot, units);
        }
        else
        {
            toPlayer(slot, units);
        }

        finish();
    }

    private void toBank(inventoryInfo slot, int units)
    {
        // The place among the copies stands for the place in the player's inventory, as long as
        // refresh ran after its last change. A slot that is not found gives -1 and moves nothing.
        int place = Owner.icons.playerInventoryList.IndexOf(slot);
        int taken = place < 0 ? 0 : Owner.visitor.playerInventoryManager.OrNull()?.moveObjectToBank(place, units) ?? 0;
        if (taken == 0)
        {
            return;
        }

        Scene.Log.Detail("dropped correctly to bank inventory");
        // Name and kind must both agree: 3 units taken and a known entry of 5 make 8, otherwise a
        // new entry starts with 3.
        if (Owner.visitor.currentBankInventoryList.Find(
            entry => entry.Name == slot.Name && entry.isSameKind(slot.inventoryGameObject)) is { } known)
        {
            known.amount += taken;
            Scene.Log.Detail($"combine objects amount + {taken}");
        }
        else
        {
            Owner.visitor.currentBankInventoryList.Add(new inventoryInfo(slot) { amount = taken, isEquiped = false, button = null });
            Scene.Log.Detail($"new object added +{taken}");
        }
    }

    private void toPlayer(inventoryInfo entry, int units)
    {
        if (Owner.visitor.playerInventoryManager.OrNull() is not { } inventory)
        {
            return;
        }

        // Offers a copy with no more than the entry holds. If 10 are offered and 4 taken, 6 stay
        // in the bank.
        int taken = inventory.tryToPickUpObject(new inventoryInfo(entry) { amount = Math.Min(units, entry.amount) });
        Scene.Log.Detail($"amount taken {taken}");
        entry.amount -= taken;
        if (taken > 0)
        {
            Scene.Log.Detail($"{entry.Name} dropped correctly to player inventory");
        }
        else
        {
            inventory.showInventoryFullMessage();
        }
    }

    private void finish()
    {
        // Empty entries go before the icons are matched again, and the selection is cleared before
        // refresh, while the old slot still has its own icon to unmark.
        Owner.visitor.currentBankInventoryList.RemoveAll(static entry => entry.isEmpty);
        Owner.amount.resetAndDisableNumberOfObjectsToUseMenu();
        select(null);
        Owner.icons.refresh();
    }
}
