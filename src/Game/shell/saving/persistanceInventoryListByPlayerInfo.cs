namespace Tarnwick.Game;

/// <summary>One player's saved inventory, or the bank's.</summary>
public sealed class persistanceInventoryListByPlayerInfo
{
    public int playerID;
    public int inventorySlotAmount;
    public List<persistanceInventoryObjectInfo> inventoryObjectList = [];
}
