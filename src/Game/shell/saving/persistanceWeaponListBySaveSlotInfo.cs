namespace Tarnwick.Game;

/// <summary>All players' weapons in one save.</summary>
public sealed class persistanceWeaponListBySaveSlotInfo : IOfSave
{
    public int saveNumber;
    public List<persistanceWeaponListByPlayerInfo> playerWeaponList = [];

    int IOfSave.number { get => saveNumber; set => saveNumber = value; }
}
