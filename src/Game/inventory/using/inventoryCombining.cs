/*
 * Spends one unit from each of two slots and stores the thing they make together. remember() keeps
 * the pair, and combineIfAsked() acts on it only while setCombiningObjectsState() has switched the
 * mode on. combineCurrentObject() ends the mode, checks the pair and the result, and leaves the
 * exchange to combine(), which relies on the selection, storing and tidying parts of the same
 * owner.
 */
namespace Tarnwick.Game;

/// <summary>Makes one thing out of two that go together.</summary>
[ActsOnce]
public sealed class inventoryCombining : ComponentPart<inventoryManager>
{
    public SceneObject? combinedObjectMessage;
    public float combineObjectMessageTime;
    public string unableToCombineMessage = "";
    public string notEnoughSpaceToCombineMessage = "";

    public bool combiningObjects { get; private set; }

    public inventoryInfo? firstObjectToCombine { get; private set; }

    public inventoryInfo? secondObjectToCombine { get; private set; }

    /// <summary>The next slot that the player selects is combined with the selected one.</summary>
    public void setCombiningObjectsState(bool state)
    {
        // If the selected thing can't be combined, nothing changes, not even when the mode is to
        // be switched off.
        if (Owner.selection.currentInventoryObject is { canBeCombined: true } selected)
        {
            combiningObjects = state;
            secondObjectToCombine = selected;
            setCombineIcontPressedState(state, selected);
            if (state)
            {
                Owner.selection.goToSlots();
            }
        }
    }

    public void combineCurrentObject()
    {
        (inventoryInfo? first, inventoryInfo? second) = (firstObjectToCombine, secondObjectToCombine);
        // The pair is copied first because this clears both fields. It also ends the mode before
        // the outcome is known, so a failed attempt has to be started anew.
        forget();
        if (first is not { isEmpty: false } || second is not { isEmpty: false })
        {
            return;
        }

        if (!goTogether(first, second))
        {
            show(unableToCombineMessage);
        }
        else if (inventoryListManager.findIn(first.combinedObject.OrNull() ?? second.combinedObject)?.inventoryObjectInfo is { } result
            && Owner.findCatalogue()?.getInventoryInfoFromInventoryGameObject(result.inventoryGameObject) != null)
        {
            // The catalogue was asked before this, since addObjectToInventory() would refuse an
            // unknown result only after both units were spent.
            combine(first, second, result);
        }

        Owner.usingObjects.reloadDevice();
    }

    /// <summary>Also of a slot that was emptied or has moved since.</summary>
    public void disableObjectsToCombineIcon() => Owner.slots.inventoryList.ForEach(slot => setCombineIcontPressedState(false, slot));

    public void setCombineIcontPressedState(bool state, inventoryInfo? inventoryObjectToCombine)
    {
        // Switching off works even when the slot's object is gone; switching on needs it alive.
        if (inventoryObjectToCombine != null && (!state || inventoryObjectToCombine.inventoryGameObject.IsAlive()))
        {
            inventoryObjectToCombine.menuIconElement.OrNull()?.combineIcon.OrNull()?.SetActive(state);
        }
    }

    /// <summary>The player selected another slot.</summary>
    internal void remember(inventoryInfo? before, inventoryInfo selected)
    {
        firstObjectToCombine = before;
        secondObjectToCombine = selected;
    }

    internal void combineIfAsked()
    {
        if (combiningObjects)
        {
            combineCurrentObject();
        }
    }

    internal void forget()
    {
        disableObjectsToCombineIcon();
        combiningObjects = false;
        firstObjectToCombine = secondObjectToCombine = null;
    }

    /// <summary>
    /// It is enough that one of the two names the other as its partner, but both must allow
    /// combining.
    /// </summary>
    private static bool goTogether(inventoryInfo first, inventoryInfo second) =>
        first != second && first.canBeCombined && second.canBeCombined
        && (second.isSameKind(first.objectToCombine) || first.isSameKind(second.objectToCombine));

    private void combine(inventoryInfo first, inventoryInfo second, inventoryInfo result)
    {
        // Room is lacking only if neither slot runs empty. With no free slot, 3 and 2 are refused,
        // while 3 and 1 go through, because the second slot empties and takes the result.
        if (!Owner.slots.infiniteSlots && first.amount > 1 && second.amount > 1 && Owner.slots.getNumberOfFreeSlots() == 0)
        {
            show(notEnoughSpaceToCombineMessage);
            return;
        }

        string message = second.combinedObjectMessage;
        Owner.selection.spend(first, 1);
        Owner.selection.spend(second, 1);
        // Takes a slot of its own even if the same kind is held already; -1 means the first empty
        // one.
        Owner.storing.addObjectToInventory(result, 1, -1);
        Owner.tidying.tidy();
        if (message.Length > 0)
        {
            show(message);
        }

        // Looked up after tidying, which may have moved the slots. An older slot of the same kind
        // can be found first.
        if (Owner.slots.findHolding(result.inventoryGameObject)?.button.OrNull() is { } made)
        {
            Owner.selection.getPressedButton(made.Object);
        }
    }

    private void show(string message) => Owner.messages.showObjectMessage(message, combineObjectMessageTime, combinedObjectMessage);
}
