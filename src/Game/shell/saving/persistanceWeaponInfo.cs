namespace Tarnwick.Game;

/// <summary>One saved weapon.</summary>
public sealed class persistanceWeaponInfo
{
    public string Name = "";

    /// <summary>The place in the player's weapon list.</summary>
    public int index;
    public bool isWeaponEnabled;
    public bool isCurrentWeapon;

    /// <summary>Spare ammunition and one clip.</summary>
    public int remainingAmmo;
}
