namespace Tarnwick.Game;

/// <summary>All players' inventories, or the bank's contents, in one save.</summary>
public sealed class persistanceInventoryListBySaveSlotInfo : IOfSave
{
    public int saveNumber;
    public List<persistanceInventoryListByPlayerInfo> playerInventoryList = [];

    int IOfSave.number { get => saveNumber; set => saveNumber = value; }
}
