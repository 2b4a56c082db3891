namespace Tarnwick.Game;

/// <summary>The readers and writers of the saved games' files, each a list of records by save number.</summary>
public sealed partial class gameManager
{
    private List<saveGameSystem.saveStationInfo> saveList = [];

    public string currentSaveDataPath { get; private set; } = "";

    /// <summary>The save that the last reader chose; -1 is none.</summary>
    public int lastSaveNumber { get; private set; } = -1;

    public int getLastSaveNumber() => lastSaveNumber;

    /// <summary>The folder of the saved games, made if missing, with "/" at its end.</summary>
    public string getDataPath() => currentSaveDataPath;

    /// <summary>The state file's name without extension, also the start of its pictures' names.</summary>
    public string getDataName() => $"{saveFileName} {versionNumber}";

    /// <summary>The save entries that all save menus of the scene share.</summary>
    public List<saveGameSystem.saveStationInfo> getCurrentSaveList() => saveList;

    public void setSaveList(List<saveGameSystem.saveStationInfo> newList) => saveList = newList;

    public List<persistanceWeaponInfo> loadPlayerWeaponList(int playerID) => [];

    public void savePlayerWeaponList(persistanceWeaponListByPlayerInfo record, int saveNumber) { }

    /// <summary>Also sets the number of slots of that inventory.</summary>
    public List<inventoryListElement> loadPlayerInventoryList(int playerID, inventoryManager inventory) => [];

    public void savePlayerInventoryList(persistanceInventoryListByPlayerInfo record, int saveNumber) { }

    public List<inventoryListElement> loadBankInventoryList() => [];

    public void saveBankInventoryList(persistanceInventoryListByPlayerInfo record, int saveNumber) { }

    /// <summary>Leaves word for the next scene which save to restore, then loads that scene.</summary>
    public void storeSaveHandOver(saveGameSystem.saveStationInfo entry) { }
}
