namespace Tarnwick.Game;

/// <summary>A kind of thing that players can carry, or one slot of an inventory that holds some of it.</summary>
public sealed class inventoryInfo : INames
{
    static string INames.Kind => "thing to carry";

    static IEnumerable<string>? INames.In(NameScope place) =>
        place.Find<inventoryListManager>()?.inventoryList.Select(static thing => thing.Name);

    public string Name = "New Object";

    /// <summary>The model. Two records are about the same kind of thing when they hold the same one.</summary>
    public SceneObject? inventoryGameObject;
    public string objectInfo = "New Description";
    public Texture? icon;

    /// <summary>0 marks an empty slot.</summary>
    public int amount;

    /// <summary>What one unit is worth to a device: litres in a canister. Below 1 it is one.</summary>
    public int amountPerUnit;
    public bool infiniteAmount;
    public bool canBeUsed;
    public bool canBeEquiped;
    public bool canBeDropped;
    public bool canBeCombined;
    public bool isEquiped;

    /// <summary>The thing stands for the player's weapon of that name.</summary>
    public bool isWeapon;
    [NotLevelData] public IKWeaponSystem? IKWeaponManager;

    /// <summary>The kind of thing that it goes together with.</summary>
    public SceneObject? objectToCombine;

    /// <summary>An object whose <see cref="inventoryObject"/> tells what the two become.</summary>
    public SceneObject? combinedObject;
    public string combinedObjectMessage = "";
    public bool canBeDiscarded;

    /// <summary>What shows the slot in the menu.</summary>
    [NotLevelData] public Button? button;

    /// <inheritdoc cref="button"/>
    [NotLevelData] public inventoryMenuIconElement? menuIconElement;

    /// <summary>What lies on the ground after it was dropped. Only the catalogue knows.</summary>
    public SceneObject? inventoryObjectPrefab;

    public inventoryInfo()
    {
    }

    /// <summary>A copy without a place in the menu.</summary>
    public inventoryInfo(inventoryInfo other)
    {
        takeKind(other);
        amount = other.amount;
        amountPerUnit = other.amountPerUnit;
        IKWeaponManager = other.IKWeaponManager;
        button = other.button;
    }

    internal bool isEmpty => amount <= 0;

    public static inventoryInfo emptySlot() => new() { Name = "Empty Slot", objectInfo = "It is an empty slot" };

    /// <summary>Makes the slot an empty one that keeps its place in the menu.</summary>
    public void resetInventoryInfo()
    {
        takeKind(new inventoryInfo { Name = "Emtpy Slot", objectInfo = "It is an empty slot" });
        amount = amountPerUnit = 0;
        IKWeaponManager = null;
        menuIconElement.OrNull()?.show(this);
    }

    internal bool isSameKind(SceneObject? kind) => kind != null && inventoryGameObject == kind;

    /// <summary>Everything but how many there are, and whose they are.</summary>
    internal void takeKind(inventoryInfo other)
    {
        Name = other.Name;
        inventoryGameObject = other.inventoryGameObject;
        objectInfo = other.objectInfo;
        icon = other.icon;
        infiniteAmount = other.infiniteAmount;
        canBeUsed = other.canBeUsed;
        canBeEquiped = other.canBeEquiped;
        canBeDropped = other.canBeDropped;
        canBeCombined = other.canBeCombined;
        isEquiped = other.isEquiped;
        isWeapon = other.isWeapon;
        objectToCombine = other.objectToCombine;
        combinedObject = other.combinedObject;
        combinedObjectMessage = other.combinedObjectMessage;
        canBeDiscarded = other.canBeDiscarded;
    }
}
