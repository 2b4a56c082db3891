/*
 * Keeps inventories in two record files, one for the players and one for the bank, each a list of
 * save slots that hold player records. Saving changes the slot with the given number and leaves
 * the other slots alone. Loading first lets chooseNumber settle whether there is a save to read,
 * then savedPlayers picks the slot of lastSaveNumber and toElements turns its records into fresh
 * inventory elements. Each read, change and move passes isComplete along, because the code after
 * it follows the lists without null checks.
 */
namespace Tarnwick.Game;

/// <summary>The files with the inventories of all players, and with the contents of the bank, in all saves.</summary>
public sealed class savedInventories : ComponentPart<gameManager>
{
    /// <summary>A damaged number must not fill the memory with slots.</summary>
    private const int MostSlots = 1000;

    public string saveInventoryFileName = "Save Inventory";
    public string saveBankInventoryFileName = "Save Inventory Bank";
    public bool showDebugLoadedInventoryInfo;
    public bool showDebugLoadedBanKInventoryInfo;

    /// <summary>
    /// The version number is part of the name, so another version reads and writes another file.
    /// </summary>
    private string inventoryFile => $"{saveInventoryFileName} {Owner.saves.versionNumber}{Owner.saves.fileExtension}";

    private string bankFile => $"{saveBankInventoryFileName} {Owner.saves.versionNumber}{Owner.saves.fileExtension}";

    /// <summary>Also sets the number of slots of that inventory.</summary>
    public List<inventoryListElement> loadPlayerInventoryList(int playerID, inventoryManager inventory)
    {
        if (!Owner.saves.chooseNumber())
        {
            return [];
        }

        // With duplicate records of one player the last one counts, here as in
        // savePlayerInventoryList.
        persistanceInventoryListByPlayerInfo? player = savedPlayers(inventoryFile).FindLast(player => player.playerID == playerID);
        // Accepts 0 to 1000 slots. With -1 or 1001 the inventory keeps the number it has, but the
        // saved objects are still loaded. A player without a record gets an empty list and no
        // error.
        if (player is { inventorySlotAmount: >= 0 and <= MostSlots })
        {
            inventory.setInventorySlotAmountValue(player.inventorySlotAmount);
        }
        else if (player != null)
        {
            Scene.Log.Error($"A saved inventory claims {player.inventorySlotAmount} slots: the level's own number holds");
        }

        List<inventoryListElement> elements = toElements(player, keepEquipped: true);
        traceLoaded("Inventory", elements, showDebugLoadedInventoryInfo);
        return elements;
    }

    /// <summary>Wasn't there when the others saved, and begins with what the level gives.</summary>
    internal bool isNewcomer(int playerID) =>
        Owner.saves.chooseNumber() && savedPlayers(inventoryFile) is { Count: > 0 } players
        && !players.Exists(player => player.playerID == playerID);

    /// <summary>What those carried who saved, too, and don't play any more: nothing that a level needs may be lost with them.</summary>
    internal List<inventoryListElement> loadLeftBehind()
    {
        List<inventoryListElement> left = [];
        List<playerCharactersManager.playerInfo> present = Owner.charactersManager.OrNull()?.playerList ?? [];
        // Without this check an empty player list would make everybody in the save count as gone,
        // and all they carried would be returned.
        if (present.Count > 0 && Owner.saves.chooseNumber())
        {
            foreach (persistanceInventoryListByPlayerInfo saved in savedPlayers(inventoryFile))
            {
                // A player whose controller is missing matches no saved ID. With 1 and 2 saved and
                // only 1 present, the objects of 2 are returned, none of them equipped.
                if (!present.Exists(player => player.playerControllerManager.OrNull()?.getPlayerSaveID() == saved.playerID))
                {
                    left.AddRange(toElements(saved, keepEquipped: false));
                }
            }
        }

        return left;
    }

    /// <summary>Before a save is made anew: who played along in the one before may not be there any more.</summary>
    internal void forget(int saveNumber) =>
        Owner.saves.changeRecords<persistanceInventoryListBySaveSlotInfo>(
            inventoryFile, isComplete, slots => slots.RemoveAll(slot => slot.saveNumber == saveNumber));

    internal void move(int from, int to)
    {
        Owner.saves.moveRecords<persistanceInventoryListBySaveSlotInfo>(inventoryFile, isComplete, from, to);
        Owner.saves.moveRecords<persistanceInventoryListBySaveSlotInfo>(bankFile, isComplete, from, to);
    }

    /// <summary>
    /// Runs once for each player and merges into the slot: the records of other players under the
    /// same number stay as they are.
    /// </summary>
    public void savePlayerInventoryList(persistanceInventoryListByPlayerInfo record, int saveNumber) =>
        Owner.saves.changeRecords<persistanceInventoryListBySaveSlotInfo>(inventoryFile, isComplete, slots =>
        {
            persistanceInventoryListBySaveSlotInfo? slot = slots.FindLast(slot => slot.saveNumber == saveNumber);
            persistanceInventoryListByPlayerInfo? player = slot?.playerInventoryList.FindLast(player => player.playerID == record.playerID);
            if (showDebugLoadedInventoryInfo)
            {
                Scene.Log.Info("EXTRA INFO\n");
                traceSaved(record, saveNumber, slot != null);
                Scene.Log.Info($"Player Loacated {player != null}");
                Scene.Log.Info($"Player ID {record.playerID}");
            }

            if (player == null)
            {
                slotFor(slots, slot, saveNumber).playerInventoryList.Add(record);
            }
            else
            {
                // The record takes over the caller's list itself, not a copy of it.
                player.inventorySlotAmount = record.inventorySlotAmount;
                player.inventoryObjectList = record.inventoryObjectList;
            }
        });

    public List<inventoryListElement> loadBankInventoryList()
    {
        if (!Owner.saves.chooseNumber())
        {
            return [];
        }

        List<inventoryListElement> elements = toElements(savedPlayers(bankFile).FirstOrDefault(), keepEquipped: false);
        traceLoaded("Inventory Bank", elements, showDebugLoadedBanKInventoryInfo);
        return elements;
    }

    /// <summary>The bank belongs to all players: each save has one record of it, whoever saved.</summary>
    public void saveBankInventoryList(persistanceInventoryListByPlayerInfo record, int saveNumber) =>
        Owner.saves.changeRecords<persistanceInventoryListBySaveSlotInfo>(bankFile, isComplete, slots =>
        {
            persistanceInventoryListBySaveSlotInfo? slot = slots.FindLast(slot => slot.saveNumber == saveNumber);
            if (showDebugLoadedBanKInventoryInfo)
            {
                traceSaved(record, saveNumber, slot != null);
            }

            // Matches only if the slot has a first record, which is the one that
            // loadBankInventoryList reads. Only its objects are replaced, its slot amount stays. A
            // missing slot or an empty list leads to the other branch.
            if (slot is { playerInventoryList: [{ } bank, ..] })
            {
                bank.inventoryObjectList = record.inventoryObjectList;
            }
            else
            {
                slotFor(slots, slot, saveNumber).playerInventoryList.Add(record);
            }
        });

    /// <summary>
    /// A null anywhere on the way, be it a list, a player or an item, makes the comparison with
    /// true fail. Empty lists pass, so a player who carries nothing is complete.
    /// </summary>
    private static bool isComplete(persistanceInventoryListBySaveSlotInfo slot) =>
        slot.playerInventoryList?.TrueForAll(static player =>
            player?.inventoryObjectList?.TrueForAll(static item => item is not null) == true) == true;

    /// <summary>
    /// A new slot is added to the list before it is returned, so what the caller puts into it is
    /// part of the records being changed.
    /// </summary>
    private static persistanceInventoryListBySaveSlotInfo slotFor(
        List<persistanceInventoryListBySaveSlotInfo> slots, persistanceInventoryListBySaveSlotInfo? found, int saveNumber)
    {
        if (found == null)
        {
            slots.Add(found = new persistanceInventoryListBySaveSlotInfo { saveNumber = saveNumber });
        }

        return found;
    }

    /// <summary>
    /// Builds new elements, so changing a loaded inventory leaves the records untouched. No record
    /// gives an empty list.
    /// </summary>
    private static List<inventoryListElement> toElements(persistanceInventoryListByPlayerInfo? saved, bool keepEquipped) =>
        saved?.inventoryObjectList.ConvertAll(item => new inventoryListElement
        {
            name = item.name,
            amount = item.amount,
            amountPerUnit = item.amountPerUnit,
            infiniteAmount = item.infiniteAmount,
            inventoryObjectName = item.inventoryObjectName,
            elementIndex = item.elementIndex,
            isEquipped = keepEquipped && item.isEquipped,
        }) ?? [];

    /// <summary>
    /// Depends on lastSaveNumber, which is why the callers that load a player's or the bank's
    /// objects ask chooseNumber first. No records or no such slot gives an empty list.
    /// </summary>
    private List<persistanceInventoryListByPlayerInfo> savedPlayers(string fileName) =>
        Owner.saves.readRecords<persistanceInventoryListBySaveSlotInfo>(fileName, isComplete)?
            .FindLast(slot => slot.saveNumber == Owner.saves.lastSaveNumber)?.playerInventoryList ?? [];

    private void traceLoaded(string what, List<inventoryListElement> elements, bool isWanted)
    {
        if (!isWanted)
        {
            return;
        }

        Scene.Log.Info($"{what} Loaded in Save Number {Owner.saves.lastSaveNumber}");
        Scene.Log.Info($"Number of objects: {elements.Count}");
        foreach (inventoryListElement element in elements)
        {
            Scene.Log.Info($"Object Name: {element.name} Amount: {element.amount}");
        }
    }

    private void traceSaved(persistanceInventoryListByPlayerInfo record, int saveNumber, bool isKnown)
    {
        Scene.Log.Info($"Number of objects: {record.inventoryObjectList.Count}");
        Scene.Log.Info($"Current Save Number {saveNumber}");
        Scene.Log.Info($"Save Located {isKnown}");
    }
}
