namespace Tarnwick.Game;

/// <summary>One player's saved weapons.</summary>
public sealed class persistanceWeaponListByPlayerInfo
{
    public int playerID;
    public List<persistanceWeaponInfo> weaponList = [];
}
