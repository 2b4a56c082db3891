namespace Tarnwick.Game;

/// <summary>A place where players store things.</summary>
[Outline("the bank and its menu")]
public sealed class inventoryBankManager : Component
{
    public bool saveCurrentBankInventoryToSaveFile;

    public void setCurrentInventoryBankSystem(SceneObject inventoryBankGameObject) { }

    public void openOrCloseInventoryBankMenu(bool state) { }

    public void setCurrentPlayer(SceneObject player) { }

    public persistanceInventoryListByPlayerInfo getPersistanceInventoryList() => new();
}
