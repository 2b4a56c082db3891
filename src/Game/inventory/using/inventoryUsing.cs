namespace Tarnwick.Game;

/// <summary>Uses things on the device at which the player stands.</summary>
[ActsOnce]
public sealed class inventoryUsing : ComponentPart<inventoryManager>
{
    public string unableToUseObjectMessage = "";
    public string nonNeededAmountAvaliable = "";
    public string objectNotFoundMessage = "";

    /// <summary>Instead of it, where one of the other players has what is missing.</summary>
    public string friendHasObjectMessage = "";
    public string cantUseThisObjectHereMessage = "";

    /// <summary>For things that players use on themselves.</summary>
    public string notNeededNowMessage = "";

    /// <summary>A use always spends as much as the device still needs.</summary>
    public bool useOnlyWhenNeededAmountToUseObject;

    public SceneObject? currentUseInventoryGameObject { get; private set; }

    public useInventoryObject? currentUseInventoryObject { get; private set; }

    private useInventoryObject? device => currentUseInventoryObject.OrNull();

    public void useCurrentObjectByButton(Element menuPosition)
    {
        bool heals = device == null && Owner.selection.currentInventoryObject is { } selected && Owner.remedies.heals(selected);
        if (heals || !Owner.chooser.asks(menuPosition))
        {
            useCurrentObject();
        }
    }

    public void useCurrentObject()
    {
        if (Owner.selection.currentInventoryObject is not { isEmpty: false } selected)
        {
            Owner.messages.refuseUse(hasFriendWithIt() ? friendHasObjectMessage : objectNotFoundMessage);
        }
        else if (!selected.canBeUsed)
        {
            return;
        }
        else if (device is { } here && here.inventoryObjectNeededListContainsObject(selected.inventoryGameObject))
        {
            use(selected, here);
        }
        else if (Owner.remedies.canUse(selected))
        {
            Owner.remedies.use(selected, Owner.chooser.numberOfObjectsToUse);
        }
        else
        {
            Owner.messages.refuseUse(device == null ? cantUseThisObjectHereMessage : $"{selected.Name} {unableToUseObjectMessage}");
        }
    }

    /// <summary>For devices that take what they need by themselves.</summary>
    public void searchForObjectNeed(SceneObject obj)
    {
        setCurrentUseInventoryGameObject(obj);
        useCurrentObject();
    }

    public void setCurrentUseInventoryGameObject(SceneObject? obj)
    {
        currentUseInventoryGameObject = obj;
        currentUseInventoryObject = obj.OrNull()?.Get<useInventoryObject>();
    }

    public void removeCurrentUseInventoryObject() => setCurrentUseInventoryGameObject(null);

    /// <summary>Selects the first slot that holds this.</summary>
    public void setCurrenObjectByPrefab(SceneObject? obj) => Owner.selection.choose(Owner.slots.findHolding(obj));

    public void removeCurrentInventoryObject() => Owner.selection.choose(null);

    public void checkCurrentUseInventoryObject() => device.OrNull()?.selectObjectOnInventory();

    /// <summary>Whoever has a part of the price knows what it is; who has nothing may ask his friend.</summary>
    internal void refuseTooFew()
    {
        bool hasNone = Owner.selection.currentInventoryObject is not { isEmpty: false };
        Owner.messages.refuseUse(hasNone && hasFriendWithIt() ? friendHasObjectMessage : nonNeededAmountAvaliable);
    }

    /// <summary>The player may have other things now.</summary>
    internal void reloadDevice() => device.OrNull()?.updateUseInventoryObjectState();

    private bool hasFriendWithIt()
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (device is { } here && player.Get<inventoryManager>() is { } bag && bag != Owner && here.needs.findHeld(bag) != null)
            {
                return true;
            }
        }

        return false;
    }

    private void use(inventoryInfo selected, useInventoryObject here)
    {
        int worth = Math.Max(1, selected.amountPerUnit);
        int needed = (here.getInventoryObjectNeededAmound(selected.inventoryGameObject) + worth - 1) / worth;
        int units = useOnlyWhenNeededAmountToUseObject ? needed : Math.Min(needed, Owner.chooser.numberOfObjectsToUse);
        if (units > Owner.slots.count(selected.inventoryGameObject))
        {
            Owner.messages.refuseUse(nonNeededAmountAvaliable);
            Owner.selection.choose(null);
            if (here.useInventoryType == useInventoryObjectType.button)
            {
                here.updateUseInventoryObjectState();
            }

            return;
        }

        Owner.selection.spendOfAll(selected, units);
        Owner.tidying.tidy();
        Owner.selection.choose(null);
        here.useObject(units * worth);
        Owner.menu.openOrCloseInventory(false);
        if (here.getObjectUsedMessage() is { Length: > 0 } message)
        {
            Owner.messages.showUseMessage(message);
        }

        if (here.objectUsed)
        {
            removeCurrentUseInventoryObject();
        }
        else
        {
            here.goOn();
        }
    }
}
