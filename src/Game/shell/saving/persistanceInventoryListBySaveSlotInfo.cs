namespace Tarnwick.Game;

/// <summary>All players' inventories, or the bank's contents, in one save.</summary>
public sealed class persistanceInventoryListBySaveSlotInfo
{
    public int saveNumber;
    public List<persistanceInventoryListByPlayerInfo> playerInventoryList = [];
}
