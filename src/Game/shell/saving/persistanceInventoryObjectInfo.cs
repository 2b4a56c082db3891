namespace Tarnwick.Game;

/// <summary>What one slot of a saved inventory holds.</summary>
[CopiesFields]
public sealed partial class persistanceInventoryObjectInfo
{
    public string name = "New Object";
    public int amount;

    /// <summary>What one of them is worth; 0 is what the catalogue says.</summary>
    public int amountPerUnit;
    public bool infiniteAmount;
    public string inventoryObjectName = "";

    /// <summary>The place in the scene's catalogue of inventory objects.</summary>
    public int elementIndex;
    public bool isEquipped;

    public persistanceInventoryObjectInfo()
    {
    }

    public persistanceInventoryObjectInfo(persistanceInventoryObjectInfo other) =>
        copyFields(other);
}
