/*
 * Keeps one file of records, one level per save number, below it one per player, below that the
 * weapons. Loading asks Owner.saves to choose a number first and then looks up lastSaveNumber,
 * while saving, moving and forgetting work on the numbers that their callers pass. Changes are
 * made by callbacks that edit the list of records which Owner.saves hands them, with isComplete
 * given along to judge each record.
 */
namespace Tarnwick.Game;

/// <summary>The file with the weapons of all players in all saves.</summary>
public sealed class savedWeapons : ComponentPart<gameManager>
{
    public string saveWeaponsFileName = "Save Weapons";
    public bool showDebugLoadedWeaponInfo;

    /// <summary>
    /// Holds no save number, unlike the progress files, so a change for one save has to leave the
    /// records of the others in the list.
    /// </summary>
    private string weaponsFile => $"{saveWeaponsFileName} {Owner.saves.versionNumber}{Owner.saves.fileExtension}";

    public List<persistanceWeaponInfo> loadPlayerWeaponList(int playerID)
    {
        if (!Owner.saves.chooseNumber())
        {
            return [];
        }

        List<persistanceWeaponListBySaveSlotInfo> slots =
            Owner.saves.readRecords<persistanceWeaponListBySaveSlotInfo>(weaponsFile, isComplete) ?? [];
        // Of duplicates the last one counts, here as in savePlayerWeaponList, so that loading
        // finds the record that saving updates. A missing slot or player ends in an empty list,
        // not null.
        List<persistanceWeaponInfo> weapons = slots.FindLast(slot => slot.saveNumber == Owner.saves.lastSaveNumber)?
            .playerWeaponList.FindLast(player => player.playerID == playerID)?.weaponList ?? [];
        if (showDebugLoadedWeaponInfo)
        {
            Scene.Log.Info($"Weapons Loaded in Save Number {Owner.saves.lastSaveNumber}");
            Scene.Log.Info($"Weapons amount: {weapons.Count}");
            foreach (persistanceWeaponInfo weapon in weapons)
            {
                Scene.Log.Info($"Weapon Name: {weapon.Name} Is Enabled: {weapon.isWeaponEnabled}"
                    + $"Is Current Weapon: {weapon.isCurrentWeapon} Remain Ammo: {weapon.remainingAmmo}");
            }
        }

        return weapons;
    }

    /// <inheritdoc cref="savedInventories.forget"/>
    internal void forget(int saveNumber) =>
        Owner.saves.changeRecords<persistanceWeaponListBySaveSlotInfo>(
            weaponsFile, isComplete, slots => slots.RemoveAll(slot => slot.saveNumber == saveNumber));

    internal void move(int from, int to) =>
        Owner.saves.moveRecords<persistanceWeaponListBySaveSlotInfo>(weaponsFile, isComplete, from, to);

    public void savePlayerWeaponList(persistanceWeaponListByPlayerInfo record, int saveNumber) =>
        Owner.saves.changeRecords<persistanceWeaponListBySaveSlotInfo>(weaponsFile, isComplete, slots =>
        {
            persistanceWeaponListBySaveSlotInfo? slot = slots.FindLast(slot => slot.saveNumber == saveNumber);
            persistanceWeaponListByPlayerInfo? player = slot?.playerWeaponList.FindLast(player => player.playerID == record.playerID);
            if (showDebugLoadedWeaponInfo)
            {
                Scene.Log.Info($"Number of weapons: {record.weaponList.Count}");
                Scene.Log.Info($"Current Save Number {saveNumber}");
                Scene.Log.Info($"Save Located {slot != null}");
                Scene.Log.Info($"Player Loacated {player != null}");
            }

            if (slot == null)
            {
                // Assigned within the call because the player is added to this same slot below:
                // without a slot, player is null as well.
                slots.Add(slot = new persistanceWeaponListBySaveSlotInfo { saveNumber = saveNumber });
            }

            if (player == null)
            {
                slot.playerWeaponList.Add(record);
            }
            else
            {
                player.weaponList = record.weaponList;
            }
        });

    /// <summary>
    /// Null at any depth fails, as the comparison with true turns a missing list into false. Empty
    /// lists pass: a slot without players is complete, one with a player whose weaponList is null
    /// is not.
    /// </summary>
    private static bool isComplete(persistanceWeaponListBySaveSlotInfo slot) =>
        slot.playerWeaponList
            ?.TrueForAll(static player => player?.weaponList?.TrueForAll(static weapon => weapon is not null) == true) == true;
}
