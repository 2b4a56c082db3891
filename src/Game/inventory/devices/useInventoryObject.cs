namespace Tarnwick.Game;

/// <summary>
/// A device that wants things from the inventory of whoever stands in its trigger: a lock its key, a machine its batteries. It is solved
/// once it has all of them.
/// </summary>
public sealed class useInventoryObject : Zone<inventoryManager>, IKeepsOwnPrompt
{
    /// <summary>Never used up; each use takes one.</summary>
    public bool canBeReUsed;
    public useInventoryObjectType useInventoryType;

    /// <summary>One press of the key gives one, not all that are needed.</summary>
    public bool useObjectsOneByOneUsingButton = true;

    /// <summary>What the prompt says while a player is here.</summary>
    public string inventoryObjectAction = "";

    /// <summary>Added to the last message when it is solved.</summary>
    public string objectUsedMessage = "";
    public bool enableObjectWhenActivate;
    public SceneObject? objectToEnable;
    public bool useAnimation;
    public ClipPlayer? objectWithAnimation;
    public string animationName = "";
    public List<inventoryObjectNeededInfo> inventoryObjectNeededList = [];
    public SceneEvent unlockFunctionCall = new();

    /// <summary>Once solved, it has no prompt any more.</summary>
    public bool disableObjectActionAfterUse;
    public string tagToConfigure = "device";
    public bool canBeUsed = true;

    private string previousAction = "";
    private string currentObjectUsedMessage = "";
    private deviceStringAction? label;

    /// <summary>It is used up.</summary>
    public bool objectUsed { get; private set; }

    public int currentNumberOfObjectsNeeded { get; private set; }

    /// <summary>What the player has that it needs.</summary>
    public SceneObject? currentObjectToUse { get; private set; }

    public int currentAmountUsed { get; private set; }

    public inventoryManager? playerInventoryManager { get; private set; }

    private usingDevicesSystem? hands => playerInventoryManager.OrNull()?.usingDevicesManager.OrNull();

    /// <summary>The player pressed the key.</summary>
    public void activateDevice()
    {
        if (useInventoryType == useInventoryObjectType.button && !objectUsed && canBeUsed)
        {
            playerInventoryManager.OrNull()?.useCurrentObject();
        }
    }

    public void setCurrentUser(SceneObject player)
    {
        if (!objectUsed && player.Get<inventoryManager>() is { } visitor && visitor != playerInventoryManager)
        {
            setCurrentPlayer(player);
            selectObjectOnInventory();
        }
    }

    public void setCurrentPlayer(SceneObject player) => playerInventoryManager = player.Get<inventoryManager>();

    public void removeCurrentPlayer() => playerInventoryManager = null;

    public bool getInventoryObjectCanBeUsed() => canBeUsed;

    public void setCanBeUsedState(bool state) => canBeUsed = state;

    public int getCurrentAmountUsed() => currentAmountUsed;

    public string getObjectUsedMessage() => currentObjectUsedMessage;

    /// <summary>Switches the trigger, as vehicles do with their tank.</summary>
    public void enableOrDisableTrigger(bool state)
    {
        if (Get<Collider>() is { } trigger && trigger.Enabled != state)
        {
            canBeUsed = trigger.Enabled = state;
            if (!state)
            {
                removeDeviceFromList();
            }
        }
    }

    public void removeDeviceFromList() => hands.OrNull()?.removeDeviceFromListExternalCall(Object);

    /// <summary>Does it still need this?</summary>
    public bool inventoryObjectNeededListContainsObject(SceneObject? objectToCheck)
    {
        inventoryObjectNeededInfo? entry = findNeeded(objectToCheck);
        currentObjectToUse = entry?.objectNeeded ?? currentObjectToUse;
        return entry != null;
    }

    /// <summary>How many of this it still needs; -1 for none.</summary>
    public int getInventoryObjectNeededAmound(SceneObject? objectToCheck)
    {
        if (canBeReUsed)
        {
            return 1;
        }

        return findNeeded(objectToCheck) is { } entry ? currentNumberOfObjectsNeeded = entry.missing : -1;
    }

    /// <summary>Chooses what it needs next of what the player has.</summary>
    public void selectObjectOnInventory()
    {
        if (playerInventoryManager.OrNull() is not { } inventory || objectUsed || !canBeUsed)
        {
            return;
        }

        chooseNeeded(inventory);
        if (useInventoryType == useInventoryObjectType.menu)
        {
            inventory.setCurrentUseInventoryGameObject(Object);
            return;
        }

        inventory.setCurrenObjectByPrefab(currentObjectToUse);
        if (useInventoryType == useInventoryObjectType.button)
        {
            inventory.setCurrentUseInventoryGameObject(Object);
        }
        else
        {
            inventory.searchForObjectNeed(Object);
        }
    }

    /// <summary>The player has other things now, or looks into the inventory.</summary>
    public void updateUseInventoryObjectState()
    {
        if (objectUsed || playerInventoryManager.OrNull() is not { } inventory)
        {
            return;
        }

        if (!canBeUsed)
        {
            leave(inventory);
        }
        else if (useInventoryType == useInventoryObjectType.menu)
        {
            chooseNeeded(inventory);
        }
        else if (useInventoryType == useInventoryObjectType.button ? !inventory.inventoryOpened : findHeld(inventory) != null)
        {
            selectObjectOnInventory();
        }
    }

    /// <param name="amountUsed">What the units are worth together.</param>
    public void useObject(int amountUsed)
    {
        if (objectUsed)
        {
            return;
        }

        currentAmountUsed = amountUsed;
        foreach (inventoryObjectNeededInfo entry in inventoryObjectNeededList)
        {
            if (!entry.objectUsed && entry.objectNeeded == currentObjectToUse)
            {
                entry.take(amountUsed, Get<AudioSource>());
                currentNumberOfObjectsNeeded = entry.missing;
                currentObjectUsedMessage = entry.objectUsedMessage;
            }
        }

        if (inventoryObjectNeededList.TrueForAll(static entry => entry.objectUsed))
        {
            solveThisInventoryObject();
        }
    }

    /// <summary>After a use: a device that takes all at once asks for more.</summary>
    internal void goOn()
    {
        updateUseInventoryObjectState();
        if (useInventoryType == useInventoryObjectType.button && !useObjectsOneByOneUsingButton && !objectUsed && currentObjectToUse != null)
        {
            playerInventoryManager.OrNull()?.useCurrentObject();
        }
    }

    protected override void OnStart()
    {
        label = Get<deviceStringAction>();
        previousAction = label.OrNull()?.getDeviceAction() ?? "";
        if (useInventoryType == useInventoryObjectType.button)
        {
            Object.Tag = tagToConfigure;
        }
    }

    protected override inventoryManager? Identify(Collider other) => other.Object.Tag == "Player" ? other.Object.Get<inventoryManager>() : null;

    protected override void OnEntered(inventoryManager who)
    {
        playerInventoryManager = who;
        selectObjectOnInventory();
    }

    protected override void OnLeft(inventoryManager who)
    {
        if (who.IsAlive())
        {
            leave(who);
        }

        if (who == playerInventoryManager)
        {
            // Another player may still wait here.
            playerInventoryManager = Inside.Length > 0 ? Inside[^1] : null;
            selectObjectOnInventory();
        }
    }

    private void leave(inventoryManager who)
    {
        if (who.currentUseInventoryGameObject == Object)
        {
            who.removeCurrentUseInventoryObject();
            who.removeCurrentInventoryObject();
        }
    }

    private void chooseNeeded(inventoryManager inventory)
    {
        if (inventoryObjectAction.Length > 0)
        {
            label.OrNull()?.setDeviceAction(inventoryObjectAction);
        }

        inventoryObjectNeededInfo? entry = findHeld(inventory);
        currentObjectToUse = entry?.objectNeeded;
        if (entry != null)
        {
            currentNumberOfObjectsNeeded = entry.missing;
            if (entry.useObjectAction)
            {
                label.OrNull()?.setDeviceAction($"{entry.objectAction} x {entry.missing}");
            }
        }

        hands.OrNull()?.checkDeviceName();
    }

    private inventoryObjectNeededInfo? findHeld(inventoryManager inventory) =>
        inventoryObjectNeededList.Find(entry => !entry.objectUsed && inventory.inventoryContainsObject(entry.objectNeeded));

    private inventoryObjectNeededInfo? findNeeded(SceneObject? kind) =>
        inventoryObjectNeededList.Find(entry => !entry.objectUsed && entry.objectNeeded == kind);

    private void solveThisInventoryObject()
    {
        currentObjectUsedMessage += "\n" + objectUsedMessage;
        objectUsed = !canBeReUsed;
        unlockFunctionCall.Raise();
        if (disableObjectActionAfterUse)
        {
            label.OrNull()?.showIcon = false;
            removeDeviceFromList();
        }
        else
        {
            label.OrNull()?.setDeviceAction(previousAction);
        }

        if (useAnimation)
        {
            objectWithAnimation.OrNull()?.Play(animationName);
        }

        if (enableObjectWhenActivate)
        {
            objectToEnable.OrNull()?.SetActive(true);
        }

        if (canBeReUsed)
        {
            inventoryObjectNeededList.ForEach(static entry => entry.beginAgain());
        }
    }
}
