/*
 * Reads and changes one file of weapon lists, nested as save slot, then player, then weapons.
 * Loading picks the slot of the save chosen by chooseSaveNumber, while saving gets its number from
 * the caller and changes just one player's list within that slot. Both hand isComplete along with
 * the file's name, and both search without null checks inside a slot because they count on what it
 * demands.
 */
namespace Tarnwick.Game;

/// <summary>The file with the weapons of all players in all saves.</summary>
public sealed partial class gameManager
{
    private string weaponsFile => $"{saveWeaponsFileName} {versionNumber}{fileExtension}";

    public List<persistanceWeaponInfo> loadPlayerWeaponList(int playerID)
    {
        // This call comes first because the search below compares with lastSaveNumber. If no save
        // can be chosen, the player gets an empty list.
        if (!chooseSaveNumber())
        {
            return [];
        }

        List<persistanceWeaponListBySaveSlotInfo> slots = readRecords<persistanceWeaponListBySaveSlotInfo>(weaponsFile, isComplete) ?? [];
        // FindLast lets the later of two entries with the same number win. A missing slot or
        // player ends in an empty list, not null.
        List<persistanceWeaponInfo> weapons = slots.FindLast(slot => slot.saveNumber == lastSaveNumber)?
            .playerWeaponList.FindLast(player => player.playerID == playerID)?.weaponList ?? [];
        if (showDebugLoadedWeaponInfo)
        {
            Print($"Weapons Loaded in Save Number {lastSaveNumber}");
            Print($"Weapons amount: {weapons.Count}");
            foreach (persistanceWeaponInfo weapon in weapons)
            {
                Print($"Weapon Name: {weapon.Name} Is Enabled: {weapon.isWeaponEnabled}"
                    + $"Is Current Weapon: {weapon.isCurrentWeapon} Remain Ammo: {weapon.remainingAmmo}");
            }
        }

        return weapons;
    }

    /// <summary>
    /// The lambda edits the list of slots in place, and other slots and other players stay as they
    /// were.
    /// </summary>
    public void savePlayerWeaponList(persistanceWeaponListByPlayerInfo record, int saveNumber) =>
        changeRecords<persistanceWeaponListBySaveSlotInfo>(weaponsFile, isComplete, slots =>
        {
            persistanceWeaponListBySaveSlotInfo? slot = slots.FindLast(slot => slot.saveNumber == saveNumber);
            persistanceWeaponListByPlayerInfo? player = slot?.playerWeaponList.FindLast(player => player.playerID == record.playerID);
            if (showDebugLoadedWeaponInfo)
            {
                Print($"Number of weapons: {record.weaponList.Count}");
                Print($"Current Save Number {saveNumber}");
                Print($"Save Located {slot != null}");
                Print($"Player Loacated {player != null}");
            }

            if (slot == null)
            {
                slots.Add(slot = new persistanceWeaponListBySaveSlotInfo { saveNumber = saveNumber });
            }

            if (player == null)
            {
                slot.playerWeaponList.Add(record);
            }
            else
            {
                // The whole list is replaced, not merged: a weapon missing from the record is gone
                // from the save.
                player.weaponList = record.weaponList;
            }
        });

    /// <summary>
    /// A missing list, a null player or a null weapon anywhere makes the slot fail, since null ==
    /// true is false. Empty lists pass.
    /// </summary>
    private static bool isComplete(persistanceWeaponListBySaveSlotInfo slot) =>
        slot.playerWeaponList?.TrueForAll(static player => player?.weaponList?.TrueForAll(static weapon => weapon is not null) == true) == true;
}
