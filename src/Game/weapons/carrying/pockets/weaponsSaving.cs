using static Tarnwick.Game.weaponAttachmentSystem;

namespace Tarnwick.Game;

/// <summary>
/// What a saved game keeps of the weapons: which are owned and selected, their rounds and attachments, which two are a pair, and which
/// place of the weapon bar each one has.
/// </summary>
public sealed class weaponsSaving : ComponentPart<playerWeaponsManager>
{
    private const string Clip = "rounds in ";
    private const string Places = "place of ";

    /// <summary>Seconds until its magazine is in.</summary>
    private const string Reloads = "reloads ";

    /// <summary>By the right one.</summary>
    private const string Pairs = "beside ";

    private readonly List<IKWeaponSystem> given = [];

    public bool loadCurrentPlayerWeaponsFromSaveFile;
    public bool saveCurrentPlayerWeaponsToSaveFile;

    private savedValues saved = new();

    /// <summary>The weapon whose magazine his hand was just changing.</summary>
    private string reloaded = "";

    [BeginsAnew("what the loaded game says")] public List<persistanceWeaponInfo> persistanceWeaponInfoList { get; private set; } = [];

    /// <summary>A saved game told which weapons are owned, and which is selected.</summary>
    internal bool wasApplied { get; private set; }

    internal string selectedName => persistanceWeaponInfoList.Find(static saved => saved.isCurrentWeapon)?.Name ?? "";

    public persistanceWeaponListByPlayerInfo getPersistanceWeaponInfoList()
    {
        var list = new persistanceWeaponListByPlayerInfo { playerID = findPlayerID() };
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
                    isCurrentWeapon = weapon.currentWeapon,
                    remainingAmmo = settings.remainAmmo + settings.ammunition.inClip,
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

    /// <summary>Guards have what the level gives them.</summary>
    internal void write(savedValues kept)
    {
        if (Owner.usedByAI)
        {
            return;
        }

        foreach ((string name, attachmentInfo info, _) in listAttachments())
        {
            if (info.attachmentEnabled)
            {
                kept.put(name, info.attachmentActive);
            }
        }

        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (weapon.getWeaponSystemManager() is not { weaponSettings: { } settings })
            {
                continue;
            }

            // A magazine may hold more than the weapon came with. One that he dropped keeps its rounds for when he takes it up again.
            string name = weapon.getWeaponSystemName();
            kept.put(Clip + name, settings.ammunition.inClip);
            if (weapon.getWeaponSystemManager() is { reload: { reloading: true } reload })
            {
                kept.put(Reloads, name);
                kept.put(Reloads + name, reload.secondsLeft);
            }

            if (weaponsRack.isOwned(weapon))
            {
                kept.put(Places + name, weapon.getWeaponSystemKeyNumber());
                if (weapon.pair.isRightOne && Owner.pairing.withMate(weapon).isPair)
                {
                    kept.put(Pairs + name, weapon.linkedDualWeaponName);
                }
            }
        }
    }

    /// <summary>Before the first frame, in which the weapons mount what is there.</summary>
    internal void read(savedValues kept)
    {
        if (Owner.usedByAI)
        {
            return;
        }

        saved = kept;
        reloaded = kept.text(Reloads);
        foreach ((string name, attachmentInfo info, attachmentPlace place) in listAttachments())
        {
            info.attachmentEnabled = kept.text(name).Length > 0;
            info.attachmentActive = kept.isTrue(name);
            place.attachmentPlaceEnabled |= info.attachmentEnabled;
        }

        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            string name = weapon.getWeaponSystemName();
            Owner.pairing.join(name, findMate(name));
        }
    }

    /// <summary>The number key of its place on the bar. Null if the saved game knows none.</summary>
    internal int? findKey(string weaponName) => saved.text(Places + weaponName).Length > 0 ? saved.whole(Places + weaponName) : null;

    /// <summary>The left one of the pair of which this is the right one.</summary>
    internal string findMate(string weaponName) => saved.text(Pairs + weaponName);

    /// <summary>What the level says he owns, where weapons live in the inventory. A loaded game has it there already.</summary>
    internal IEnumerable<IKWeaponSystem> forInventory => wasApplied ? [] : given;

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
            foreach (IKWeaponSystem weapon in Owner.rack.weaponsList.Where(weaponsRack.isOwned))
            {
                given.Add(weapon);
                weapon.setWeaponEnabledState(false);
            }

            return;
        }

        foreach (persistanceWeaponInfo saved in persistanceWeaponInfoList)
        {
            if (Owner.rack.getIKWeaponSystem(saved.Name) is { } weapon)
            {
                wasApplied = true;
                weapon.setWeaponEnabledState(saved.isWeaponEnabled);
            }
            else if (saved.isWeaponEnabled)
            {
                Scene.Log.Error($"The saved game holds the weapon \"{saved.Name}\", which no longer exists");
            }
        }
    }

    /// <summary>In the first frame, with the sights and magazines that are on them.</summary>
    internal void fillMagazines()
    {
        foreach (persistanceWeaponInfo weapon in persistanceWeaponInfoList)
        {
            if (Owner.rack.getWeaponSystemByName(weapon.Name) is { weaponSettings: { } settings })
            {
                int all = Math.Max(weapon.remainingAmmo, 0);
                int clip = Math.Min(
                    saved.has(Clip + weapon.Name) ? Math.Max(saved.whole(Clip + weapon.Name), 0) : settings.clipSize, all);
                settings.ammunition.goOnWith(clip, all - clip);
            }
        }

        // Whoever holds the trigger while he loads had it in his hands before.
        Owner.display.updateAmmo();
    }

    /// <summary>As soon as he has it in his hands again.</summary>
    internal void reloadOn()
    {
        if (reloaded.Length > 0 && Owner.hands.areReady)
        {
            if (reloaded == Owner.hands.currentWeaponName)
            {
                Owner.hands.currentWeaponSystem!.reload.reloadWithin(saved.number(Reloads + reloaded));
            }

            reloaded = "";
        }
    }

    private int findPlayerID() => Owner.playerManager?.getPlayerSaveID() ?? 1;

    private IEnumerable<(string Name, attachmentInfo Info, attachmentPlace Place)> listAttachments() =>
        from weapon in Owner.rack.weaponsList
        from place in weapon.OrNull()?.getWeaponSystemManager()?.Get<weaponAttachmentSystem>()?.attachmentInfoList ?? []
        from info in place.attachmentPlaceInfoList
        select ($"{weapon.getWeaponSystemName()}/{place.Name}/{info.Name}", info, place);
}
