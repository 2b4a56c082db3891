namespace Tarnwick.Game;

/// <summary>
/// A device that wants things from the inventory of whoever stands in its trigger: a lock its key, a machine its batteries. It is solved
/// once it has all of them.
/// </summary>
public sealed partial class useInventoryObject : Zone<inventoryManager>, IKeepsOwnPrompt, IServesOnePlayer, ISavedProgress, IVisited
{
    /// <summary>Never used up, as a shop: whoever gives all that it needs once more solves it once more.</summary>
    public bool canBeReUsed;
    public useInventoryObjectType useInventoryType;

    /// <summary>One press of the key gives one, not all that are needed.</summary>
    public bool useObjectsOneByOneUsingButton = true;
    [NameOf<TagName>] public string tagToConfigure = "device";
    public bool canBeUsed = true;

    [Part] internal readonly neededObjects needs = new();
    [Part] internal readonly neededObjectsPrompt prompt = new();
    [Part] internal readonly solvedDevice solution = new();

    private readonly Visits visits = new();

    /// <summary>The device has all it needs for now: the next press pays for the next time, or whoever comes next.</summary>
    private bool isSated;
    private bool wasSolved;

    /// <summary>The device is used up.</summary>
    public bool objectUsed { get; private set; }

    [BeginsAnew("who was there last")] public inventoryManager? playerInventoryManager { get; private set; }

    Visits IVisited.Visits => visits;

    /// <summary>Nobody pays a part of a price and goes away with nothing.</summary>
    private bool isPaidAtOnce => canBeReUsed && useInventoryType == useInventoryObjectType.button && !useObjectsOneByOneUsingButton;

    private usingDevicesSystem? hands => playerInventoryManager.OrNull()?.usingDevicesManager;

    /// <summary>The player pressed the key. Where he has to choose, it opens his inventory.</summary>
    [ActsOnce]
    public void activateDevice()
    {
        if (objectUsed || !canBeUsed)
        {
            return;
        }

        if (useInventoryType == useInventoryObjectType.menu)
        {
            playerInventoryManager.OrNull()?.openOrCloseInventory(true);
        }
        else if (useInventoryType == useInventoryObjectType.button && playerInventoryManager.OrNull() is { } inventory)
        {
            isSated = false;
            if (countMissing(inventory) > 0)
            {
                inventory.usingObjects.refuseTooFew();
            }
            else
            {
                inventory.useCurrentObject();
            }
        }
    }

    public void setCurrentUser(SceneObject player)
    {
        // He may stand at another device as well, which chose for itself since.
        if (!objectUsed && player.Get<inventoryManager>() is { } visitor
            && (visitor != playerInventoryManager || visitor.currentUseInventoryGameObject != Object))
        {
            playerInventoryManager = visitor;
            selectObjectOnInventory();
        }
    }

    public void setCurrentPlayer(SceneObject player) => playerInventoryManager = player.Get<inventoryManager>();

    public void removeCurrentPlayer() => playerInventoryManager = null;

    /// <summary>Whoever stands there already notices it, too.</summary>
    public void setCanBeUsedState(bool state)
    {
        canBeUsed = state;
        updateUseInventoryObjectState();
        selectObjectOnInventory();
    }

    public string getObjectUsedMessage() => needs.usedMessage;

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

    /// <summary>Chooses what it needs next of what the player has.</summary>
    [ActsOnce]
    public void selectObjectOnInventory()
    {
        if (playerInventoryManager.OrNull() is not { } inventory || objectUsed || !canBeUsed)
        {
            return;
        }

        chooseNeeded(inventory);
        if (useInventoryType != useInventoryObjectType.menu)
        {
            inventory.setCurrenObjectByPrefab(needs.currentObjectToUse);
        }

        if (useInventoryType == useInventoryObjectType.automatic && !isSated)
        {
            inventory.searchForObjectNeed(Object);
        }
        else
        {
            inventory.setCurrentUseInventoryGameObject(Object);
        }
    }

    /// <summary>The player has other things now, or looks into the inventory.</summary>
    public void updateUseInventoryObjectState()
    {
        turnToWhoHasIt();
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
        else if (useInventoryType == useInventoryObjectType.button ? !inventory.inventoryOpened : needs.findHeld(inventory) != null)
        {
            selectObjectOnInventory();
        }
        else if (useInventoryType == useInventoryObjectType.automatic)
        {
            // It has all that he had: from now on it says what it lacks.
            chooseNeeded(inventory);
        }
    }

    /// <param name="amountUsed">What the units are worth together.</param>
    [ActsOnce]
    public void useObject(int amountUsed)
    {
        if (objectUsed)
        {
            return;
        }

        savedDeeds.count(this);
        needs.take(amountUsed);
        if (needs.isComplete)
        {
            solveThisInventoryObject();
        }
    }

    /// <summary>One of two friends may have the lamp, and the other the battery. Hands reach it before its zone does.</summary>
    string? IKeepsOwnPrompt.offer(SceneObject character) =>
        !objectUsed && canBeUsed && character.Get<inventoryManager>() is { } inventory && (Inside.Length > 1 || !Inside.Contains(inventory))
        && needs.findHeld(inventory) is var held && prompt.say(held, countMissing(inventory)) is { Length: > 0 } words ? words : null;

    /// <summary>What wants nothing any more leaves the key to the door that it hung on.</summary>
    bool IServesOnePlayer.isTakenFrom(SceneObject character) => objectUsed && prompt.disableObjectActionAfterUse;

    /// <summary>After a use: a device that takes all at once asks for more.</summary>
    internal void goOn()
    {
        updateUseInventoryObjectState();
        if (useInventoryType == useInventoryObjectType.button && !useObjectsOneByOneUsingButton
            && !objectUsed && !isSated && needs.currentObjectToUse != null)
        {
            playerInventoryManager.OrNull()?.useCurrentObject();
        }
    }

    /// <summary>Which of these things it still waits for, while no player has one.</summary>
    internal pickUpObject? findMissing(List<pickUpObject> lying) => objectUsed ? null : lying.Find(needs.isMissing);

    void ISavedProgress.write(savedValues kept)
    {
        needs.write(kept);
        if (wasSolved && canBeReUsed)
        {
            kept.put("was solved", true);
            kept.put("sated", isSated);
        }
    }

    /// <summary>Before it notices who stands there: he would give it all once more.</summary>
    void ISavedProgress.read(savedValues kept)
    {
        (wasSolved, isSated) = (kept.isTrue("was solved"), kept.isTrue("sated"));
        needs.read(kept);
        objectUsed = !canBeReUsed && needs.isComplete;
    }

    /// <summary>The inventories lack what was put in here, and the loaded level doesn't know of it yet.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (wasSolved)
        {
            solution.happen();
        }

        needs.tellAgain();
        if (needs.isComplete)
        {
            solveThisInventoryObject();
        }
    }

    protected override string? FindGap(NameScope level) =>
        level.Find<inventoryListManager>() is { } catalogue && needs.findUnknown(catalogue) is { } thing
            ? $"waits in vain for `{thing.Name}`: an `objectNeeded` is an `inventoryGameObject` of the catalogue, as `template:thing-key`"
        : needs.findAbsent(level) is { } name ? $"waits in vain for `{name}`: nobody finds or gets one in this level"
        : needs.inventoryObjectNeededList.Exists(static entry => entry.amountNeeded <= 0)
            ? "costs nothing: the `amountNeeded` of an entry is 0"
        : base.FindGap(level);

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        prompt.start();
        if (useInventoryType == useInventoryObjectType.button)
        {
            Object.Tag = tagToConfigure;
        }
    }

    protected override (string Field, string Text)? FindOversight() =>
        needs.inventoryObjectNeededList.Exists(static entry => !entry.objectNeeded.IsAlive())
            ? ("inventoryObjectNeededList", "has an entry without `objectNeeded`, such as \"template:thing-battery\": nobody can give that")
            : null;

    protected override inventoryManager? Identify(Collider other) => other.Tag == "Player" ? other.Object.Get<inventoryManager>() : null;

    protected override void OnEntered(inventoryManager who)
    {
        playerInventoryManager = who;
        isSated &= Scene.CallListener?.StoodThere(this, who.Object) == true;
        if (who.Get<Collider>() is { } visitor)
        {
            visits.Tell(this, visitor).Dispose();
        }

        selectObjectOnInventory();
    }

    protected override void OnLeft(inventoryManager who)
    {
        if (who.IsAlive())
        {
            visits.Remove(who.Get<Collider>()!);
            leave(who);
        }

        if (who == playerInventoryManager)
        {
            // Another player may still wait here.
            playerInventoryManager = Inside.Length > 0 ? Inside[^1] : null;
            selectObjectOnInventory();
        }
    }

    /// <summary>Of two who stand at something that takes by itself, either may bring what it needs.</summary>
    private void turnToWhoHasIt()
    {
        if (useInventoryType != useInventoryObjectType.automatic
            || (playerInventoryManager.OrNull() is { } now && needs.findHeld(now) != null))
        {
            return;
        }

        foreach (inventoryManager visitor in Inside)
        {
            if (needs.findHeld(visitor) != null)
            {
                playerInventoryManager = visitor;
                return;
            }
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
        inventoryObjectNeededInfo? held = needs.choose(inventory);
        prompt.tell(held, countMissing(inventory));
        hands.OrNull()?.checkDeviceName();
    }

    /// <summary>Of the price.</summary>
    private int countMissing(inventoryManager inventory) => isPaidAtOnce ? needs.countMissing(inventory) : 0;

    private void solveThisInventoryObject()
    {
        needs.addToMessage(solution.objectUsedMessage);
        wasSolved = true;
        objectUsed = !canBeReUsed;
        isSated = canBeReUsed;
        solution.happen();
        prompt.finish();
        if (canBeReUsed)
        {
            needs.beginAgain();
        }
    }
}
