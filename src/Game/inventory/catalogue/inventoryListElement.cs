namespace Tarnwick.Game;

/// <summary>One thing that an inventory or bank holds when the level starts.</summary>
public sealed class inventoryListElement
{
    public string name = "";
    public int amount;

    /// <summary>What one of them is worth; 0 is what the catalogue says.</summary>
    public int amountPerUnit;
    public bool infiniteAmount;
    [NameOf<inventoryInfo>] public string inventoryObjectName = "";

    /// <summary>The place in the scene's catalogue of inventory objects.</summary>
    public int elementIndex;
    public bool isEquipped;
    public bool addInventoryObject = true;
}
