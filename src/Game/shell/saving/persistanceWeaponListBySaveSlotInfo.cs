namespace Tarnwick.Game;

/// <summary>All players' weapons in one save.</summary>
public sealed class persistanceWeaponListBySaveSlotInfo
{
    public int saveNumber;
    public List<persistanceWeaponListByPlayerInfo> playerWeaponList = [];
}
