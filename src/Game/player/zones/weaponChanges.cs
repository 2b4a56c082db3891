/*
 * Draws or puts away the player's weapon through playerWeaponsManager, and does nothing for a
 * player without one. Drawing needs drawWeapon plus one of the two choices beside it.
 */
namespace Tarnwick.Game;

/// <summary>Which weapon the player has in hand.</summary>
public sealed class weaponChanges : ComponentPart<changePlayerStateOnTriggerSystem>
{
    public bool drawWeapon;
    public bool drawCurrentWeapon;
    public bool drawCertainWeapon;
    [NameOf<playerWeaponSystem.weaponInfo>] public string weaponNameToDraw = "";
    public bool keepWeapon;

    internal void change(playerController player)
    {
        if (player.Get<playerWeaponsManager>() is not { } weapons)
        {
            return;
        }

        if (drawWeapon && drawCurrentWeapon)
        {
            weapons.checkIfDrawSingleOrDualWeapon();
        }

        if (drawWeapon && drawCertainWeapon)
        {
            weapons.selectWeaponByName(weaponNameToDraw, true);
        }

        // Does not depend on drawWeapon and comes last, so with both set the request to keep
        // follows the draw.
        if (keepWeapon)
        {
            weapons.checkIfKeepSingleOrDualWeapon();
        }
    }
}
