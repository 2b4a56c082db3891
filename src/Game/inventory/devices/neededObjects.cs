namespace Tarnwick.Game;

/// <summary>What a device still needs, and what of that the player has.</summary>
public sealed class neededObjects : ComponentPart<useInventoryObject>
{
    public List<inventoryObjectNeededInfo> inventoryObjectNeededList = [];

    [BeginsAnew("tells of the last use")] public int currentNumberOfObjectsNeeded { get; private set; }

    /// <summary>What the player has that it needs.</summary>
    [BeginsAnew("tells of the last use")] public SceneObject? currentObjectToUse { get; private set; }

    [BeginsAnew("tells of the last use")] public int currentAmountUsed { get; private set; }

    internal bool isComplete => inventoryObjectNeededList.TrueForAll(static entry => entry.objectUsed);

    /// <summary>Told to the player after the last use.</summary>
    internal string usedMessage { get; private set; } = "";

    public int getCurrentAmountUsed() => currentAmountUsed;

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
        if (Owner.canBeReUsed)
        {
            return 1;
        }

        return findNeeded(objectToCheck) is { } entry ? currentNumberOfObjectsNeeded = entry.missing : -1;
    }

    /// <summary>What it needs and nobody can have.</summary>
    internal SceneObject? findUnknown(inventoryListManager catalogue) => inventoryObjectNeededList
        .Find(entry => entry.objectNeeded != null && catalogue.getInventoryInfoFromInventoryGameObject(entry.objectNeeded) == null)
        ?.objectNeeded;

    /// <summary>What it needs and the level has nowhere. Catalogues list all things; words and who wants one have none.</summary>
    internal string? findAbsent(NameScope level)
    {
        List<inventoryInfo> things = level.Find<inventoryListManager>()?.inventoryList ?? [];
        return inventoryObjectNeededList
            .Select(entry => things.Find(thing => thing.isSameKind(entry.objectNeeded))?.Name)
            .FirstOrDefault(name => name != null
                && !things.Exists(thing => inventoryListManager.findIn(thing.combinedObject)?.inventoryObjectInfo.Name == name)
                && !level.Mentions(name, static who => who is not (inventoryListManager or pickUpManager or useInventoryObject or Text)));
    }

    /// <summary>Asked in each frame while two stand here.</summary>
    internal inventoryObjectNeededInfo? findHeld(inventoryManager inventory)
    {
        foreach (inventoryObjectNeededInfo entry in inventoryObjectNeededList)
        {
            if (!entry.objectUsed && inventory.inventoryContainsObject(entry.objectNeeded))
            {
                return entry;
            }
        }

        return null;
    }

    /// <summary>So many things more than the player has.</summary>
    internal int countMissing(inventoryManager inventory)
    {
        int sum = 0;
        foreach (inventoryObjectNeededInfo entry in inventoryObjectNeededList)
        {
            int worth = Math.Max(1, inventory.slots.findHolding(entry.objectNeeded)?.amountPerUnit ?? 1);
            sum += entry.objectUsed ? 0 : Math.Max(0, entry.missing - (inventory.slots.count(entry.objectNeeded) * worth));
        }

        return sum;
    }

    /// <summary>The next thing to use of those that the player has.</summary>
    internal inventoryObjectNeededInfo? choose(inventoryManager inventory)
    {
        inventoryObjectNeededInfo? entry = findHeld(inventory);
        currentObjectToUse = entry?.objectNeeded;
        currentNumberOfObjectsNeeded = entry?.missing ?? currentNumberOfObjectsNeeded;
        return entry;
    }

    /// <summary>The device still needs this thing that lies somewhere, and nobody has another one.</summary>
    internal bool isMissing(pickUpObject thing)
    {
        if (thing.record is not { } record
            || inventoryObjectNeededList.Find(entry => !entry.objectUsed && record.isSameKind(entry.objectNeeded)) is not { } entry)
        {
            return false;
        }

        List<inventoryManager> players = [];
        Scene.FindAll(players);
        return !players.Exists(player => player.inventoryContainsObject(entry.objectNeeded));
    }

    internal void take(int amount)
    {
        currentAmountUsed = amount;
        foreach (inventoryObjectNeededInfo entry in inventoryObjectNeededList)
        {
            if (!entry.objectUsed && entry.objectNeeded == currentObjectToUse)
            {
                entry.take(amount, Object.Get<AudioSource>());
                currentNumberOfObjectsNeeded = entry.missing;
                usedMessage = entry.objectUsedMessage;
                if (entry.missing > 0)
                {
                    addToMessage($"{entry.missing} missing");
                }
            }
        }
    }

    internal void addToMessage(string words) => usedMessage += usedMessage.Length > 0 && words.Length > 0 ? $"\n{words}" : words;

    /// <summary>For a device that can be used again.</summary>
    internal void beginAgain() => inventoryObjectNeededList.ForEach(static entry => entry.beginAgain());

    internal void write(savedValues kept)
    {
        for (int i = 0; i < inventoryObjectNeededList.Count; i++)
        {
            if (inventoryObjectNeededList[i].amountOfObjectsUsed > 0)
            {
                kept.put($"put in {i}", inventoryObjectNeededList[i].amountOfObjectsUsed);
            }
        }
    }

    internal void read(savedValues kept)
    {
        for (int i = 0; i < inventoryObjectNeededList.Count; i++)
        {
            inventoryObjectNeededList[i].have(kept.whole($"put in {i}"));
        }
    }

    /// <summary>What is in there is seen again.</summary>
    internal void tellAgain()
    {
        foreach (inventoryObjectNeededInfo entry in inventoryObjectNeededList)
        {
            if (entry.amountOfObjectsUsed > 0)
            {
                entry.take(0, speaker: null);
            }
        }
    }

    private inventoryObjectNeededInfo? findNeeded(SceneObject? kind) =>
        inventoryObjectNeededList.Find(entry => !entry.objectUsed && entry.objectNeeded == kind);
}
