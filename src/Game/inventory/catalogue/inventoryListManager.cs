namespace Tarnwick.Game;

/// <summary>
/// The scene's catalogue of everything that an inventory can hold. Saved games remember places in its list: new entries go to the end.
/// </summary>
public sealed class inventoryListManager : Component
{
    /// <summary>These records are shared: set the amount right before you hand one over.</summary>
    public List<inventoryInfo> inventoryList = [];
    public string relativePathCaptures = "Content/Tarnwick/Templates/Inventory/Captures";

    /// <summary>For taking the pictures of icons.</summary>
    public Camera? inventoryCamera;

    /// <inheritdoc cref="inventoryCamera"/>
    public Transform? lookObjectsPosition;
    public string relativePathRegularInventory = "Content/Tarnwick/Templates/Inventory/Usable/Regular";
    public string relativePathWeaponInventory = "Content/Tarnwick/Templates/Inventory/Usable/Weapons";
    public SceneObject? emtpyInventoryPrefab;
    public inventoryBankManager? mainInventoryBankManager;

    /// <summary>The first of that name, in whatever letter case.</summary>
    public inventoryInfo? getInventoryInfoFromName(string objectName) =>
        inventoryList.Find(entry => entry.Name.Equals(objectName, StringComparison.OrdinalIgnoreCase));

    public inventoryInfo? getInventoryInfoFromInventoryGameObject(SceneObject? objectToFind) =>
        getInventoryIndexFromInventoryGameObject(objectToFind) is var index and >= 0 ? inventoryList[index] : null;

    /// <summary>-1 if the catalogue doesn't hold it.</summary>
    public int getInventoryIndexFromInventoryGameObject(SceneObject? objectToFind)
    {
        for (int i = 0; i < inventoryList.Count; i++)
        {
            if (inventoryList[i].isSameKind(objectToFind))
            {
                return i;
            }
        }

        return -1;
    }

    public inventoryBankManager? getMainInventoryBankManager() => mainInventoryBankManager.OrNull();

    /// <summary>The folder for pictures of icons.</summary>
    public string getDataPath()
    {
        Scene.FolderHere.CreateFolder(relativePathCaptures);
        return $"{Scene.FolderHere.Path}/{relativePathCaptures}/";
    }

    [ActsOnce]
    public void addNewInventoryObject() => inventoryList.Add(new inventoryInfo());

    /// <summary>The record of the thing that lies on the ground when this kind was dropped: it knows how close one may look.</summary>
    internal inventoryObject? findInventoryObject(SceneObject? kind) =>
        findIn(inventoryList.FindLast(entry => entry.isSameKind(kind))?.inventoryObjectPrefab);

    /// <summary>The first on this object or below it, also in a template, where nothing is active.</summary>
    internal static inventoryObject? findIn(SceneObject? whole)
    {
        List<inventoryObject> found = [];
        whole.OrNull()?.GetInChildren(found, includeInactive: true);
        return found.Count > 0 ? found[0] : null;
    }

    /// <summary>
    /// A new slot with what a level or a saved game asks for; null if there is no such thing. A thing that got another place in the list
    /// since the game was saved is found by its name.
    /// </summary>
    internal inventoryInfo? createSlot(inventoryListElement element)
    {
        inventoryInfo? entry = element.elementIndex >= 0 && element.elementIndex < inventoryList.Count
            ? inventoryList[element.elementIndex] : null;
        if (element.inventoryObjectName.Length > 0 && entry?.Name != element.inventoryObjectName)
        {
            entry = getInventoryInfoFromName(element.inventoryObjectName) ?? entry;
        }

        if (entry == null)
        {
            Scene.Log.Error($"{Object.Path}: the catalogue has no number {element.elementIndex}, which \"{element.name}\" asks for");
            return null;
        }

        return new inventoryInfo(entry)
        {
            amount = element.amount,
            amountPerUnit = element.amountPerUnit > 0 ? element.amountPerUnit : entry.amountPerUnit,
            infiniteAmount = entry.infiniteAmount || element.infiniteAmount,
        };
    }

    /// <summary>Makes slots of what a level or a saved game asks for.</summary>
    internal void fill(List<inventoryInfo> slots, List<inventoryListElement> elements)
    {
        foreach (inventoryListElement element in elements)
        {
            if (element is { addInventoryObject: true, amount: > 0 } && createSlot(element) is { } slot)
            {
                slots.Add(slot);
            }
        }
    }

    /// <summary>For a saved game. What the catalogue doesn't hold is left out.</summary>
    internal List<persistanceInventoryObjectInfo> writeRecords(List<inventoryInfo> slots)
    {
        List<persistanceInventoryObjectInfo> records = [];
        foreach (inventoryInfo slot in slots)
        {
            int index = slot.isEmpty ? -1 : getInventoryIndexFromInventoryGameObject(slot.inventoryGameObject);
            if (index >= 0)
            {
                records.Add(new persistanceInventoryObjectInfo
                {
                    name = slot.Name,
                    amount = slot.amount,
                    amountPerUnit = slot.amountPerUnit,
                    infiniteAmount = slot.infiniteAmount,
                    inventoryObjectName = inventoryList[index].Name,
                    elementIndex = index,
                    isEquipped = slot.isEquiped,
                });
            }
        }

        return records;
    }
}
