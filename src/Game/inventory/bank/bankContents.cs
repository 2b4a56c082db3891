/*
 * Turns a list of elements, or the saved one in its place, into the slots of the shared bank, and
 * turns the slots into records for saving. load must run before fill, because fill reads the list
 * only once. Later changes to the list do not reach the slots.
 */
namespace Tarnwick.Game;

/// <summary>What lies in the bank that all stations share.</summary>
public sealed class bankContents : ComponentPart<inventoryBankManager>
{
    public List<inventoryListElement> inventoryListManagerList = [];
    public bool loadCurrentBankInventoryFromSaveFile;
    public bool saveCurrentBankInventoryToSaveFile;

    private bool isFilled;

    public List<inventoryInfo> bankInventoryList { get; } = [];

    public persistanceInventoryListByPlayerInfo getPersistanceInventoryList()
    {
        // A save may come before the first fill; without this it would record an empty bank.
        fill();
        return new persistanceInventoryListByPlayerInfo
        {
            playerID = Owner.visitor.playerControllerManager.OrNull()?.playerID ?? 0,
            inventoryObjectList = Owner.findCatalogue()?.writeRecords(bankInventoryList) ?? [],
        };
    }

    internal void load()
    {
        if (loadCurrentBankInventoryFromSaveFile && Owner.gameSystemManager.OrNull() is { loadEnabled: true } files)
        {
            List<inventoryListElement> saved = files.loadBankInventoryList();
            if (files.saves.isChosen)
            {
                // Replaces the whole list, so a bank that was saved empty stays empty.
                inventoryListManagerList = saved;
            }
        }
    }

    internal void fill()
    {
        if (!isFilled)
        {
            isFilled = true;
            Owner.findCatalogue()?.fill(bankInventoryList, inventoryListManagerList);
        }
    }
}
