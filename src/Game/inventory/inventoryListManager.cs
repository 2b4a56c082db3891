namespace Tarnwick.Game;

/// <summary>The scene's catalogue of everything that an inventory can hold.</summary>
[Outline("the catalogue of inventory objects")]
public sealed class inventoryListManager : Component
{
    public inventoryBankManager? getMainInventoryBankManager() => null;
}
