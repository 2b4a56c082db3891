namespace Tarnwick.Game;

/// <summary>A character's weapons in saved games.</summary>
public sealed class weaponsRecord : ComponentPart<playerWeaponsManager>
{
    public bool loadCurrentPlayerWeaponsFromSaveFile;
    public bool saveCurrentPlayerWeaponsToSaveFile;

    private const string Clip = "rounds in ";

    private savedValues rounds = new();

    [BeginsAnew("what the loaded game says")] public List<persistanceWeaponInfo> persistanceWeaponInfoList { get; private set; } = [];

    /// <summary>A saved game told which weapons are owned, and which is selected.</summary>
    internal bool wasApplied { get; private set; }

    internal string selectedName => persistanceWeaponInfoList.Find(static saved => saved.isCurrentWeapon)?.Name ?? "";

    public persistanceWeaponListByPlayerInfo getPersistanceWeaponInfoList()
    {
        var list = new persistanceWeaponListByPlayerInfo { playerID = findPlayerID() };

        // While one weapon goes back and the next comes out, none is the current one.
        IKWeaponSystem? next = Owner.change.changingWeapon ? Owner.selection.chosen : null;
        for (int index = 0; index < Owner.rack.weaponsList.Count; index++)
        {
            IKWeaponSystem weapon = Owner.rack.weaponsList[index];
            if (weapon.OrNull()?.getWeaponSystemManager() is { weaponSettings: { } settings })
            {
                list.weaponList.Add(new persistanceWeaponInfo
                {
                    Name = weapon.getWeaponSystemName(),
                    index = index,
                    isWeaponEnabled = weapon.weaponEnabled,
                    isCurrentWeapon = next == null ? weapon.currentWeapon : weapon == next,
                    remainingAmmo = settings.remainAmmo + settings.clipSize,
                });
            }
        }

        return list;
    }

    public void saveCurrentWeaponListToFile()
    {
        if (Owner.gameSystemManager is not { saveNumberToLoad: >= 1 } game)
        {
            Scene.Log.Info("Configure a valid save number in the Game Manager settings, between 1 and infinite");
            return;
        }

        game.savePlayerWeaponList(getPersistanceWeaponInfoList(), game.saveNumberToLoad);
    }

    /// <summary>A magazine may hold more than the weapon came with.</summary>
    internal void write(savedValues kept)
    {
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (!Owner.usedByAI && weaponsRack.isOwned(weapon) && weapon.getWeaponSystemManager() is { weaponSettings: { } settings })
            {
                kept.put(Clip + weapon.getWeaponSystemName(), settings.clipSize);
            }
        }
    }

    internal void read(savedValues kept) => rounds = kept;

    /// <summary>Before any weapon is selected.</summary>
    internal void apply()
    {
        if (loadCurrentPlayerWeaponsFromSaveFile && Owner.gameSystemManager is { loadEnabled: true } game)
        {
            persistanceWeaponInfoList = game.loadPlayerWeaponList(findPlayerID());
            if (persistanceWeaponInfoList.Count == 0 && findPlayerID() > 1)
            {
                // Who joins later is armed like the first one, as both are with whatever one of them finds.
                persistanceWeaponInfoList = game.loadPlayerWeaponList(1);
            }
        }

        if (Owner.picking.storePickedWeaponsOnInventory)
        {
            // The inventory remembers which are owned, but neither their rounds nor which is selected.
            wasApplied = persistanceWeaponInfoList.Count > 0;
            foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
            {
                weapon.setWeaponEnabledState(false);
            }

            return;
        }

        foreach (persistanceWeaponInfo saved in persistanceWeaponInfoList)
        {
            apply(saved);
        }
    }

    /// <summary>In the first frame: until then a weapon takes its rounds for the size of its magazine.</summary>
    internal void fillMagazines()
    {
        foreach (persistanceWeaponInfo saved in persistanceWeaponInfoList)
        {
            if (Owner.rack.getWeaponSystemByName(saved.Name) is { weaponSettings: { } settings })
            {
                int all = Math.Max(saved.remainingAmmo, 0);
                settings.clipSize = Math.Min(rounds.has(Clip + saved.Name) ? Math.Max(rounds.whole(Clip + saved.Name), 0) : settings.clipSize, all);
                settings.remainAmmo = settings.auxRemainAmmo = all - settings.clipSize;
            }
        }
    }

    private void apply(persistanceWeaponInfo saved)
    {
        if (Owner.rack.getIKWeaponSystem(saved.Name) is { } weapon)
        {
            wasApplied = true;
            weapon.setWeaponEnabledState(saved.isWeaponEnabled);
            weapon.setCurrentWeaponState(saved is { isCurrentWeapon: true, isWeaponEnabled: true });
        }
        else if (saved.isWeaponEnabled)
        {
            Scene.Log.Error($"The saved game holds the weapon \"{saved.Name}\", which no longer exists");
        }
    }

    private int findPlayerID() => Owner.playerManager?.getPlayerSaveID() ?? 1;
}
