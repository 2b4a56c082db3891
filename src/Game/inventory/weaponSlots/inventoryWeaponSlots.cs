namespace Tarnwick.Game;

/// <summary>The numbered slots of the weapons that the player has equipped. Each gives its weapon the number key of its place.</summary>
public sealed class inventoryWeaponSlots : ComponentPart<inventoryManager>
{
    /// <summary>The key of the tenth slot.</summary>
    private const int Zero = 0;
    private const int TenthPlace = 9;

    /// <summary>There are such slots.</summary>
    public bool storePickedWeaponsOnInventory;
    [Within(0, 100)] public int numberWeaponsSlots;
    public SceneObject? inventoryWeaponsSlots;
    public SceneObject? weaponSlotPrefab;

    public List<secondaryWeaponSlotInfo> secondaryWeaponSlotInfoList { get; } = [];

    /// <summary>The name of a slot's only weapon, but not this one. Empty if there is none.</summary>
    public string getFirstSingleWeaponSlot(string weaponNameToAvoid) => secondaryWeaponSlotInfoList
        .Find(slot => slot is { slotActive: true, dualWeaponSlotActive: false } && slot.Name != weaponNameToAvoid)?.Name ?? "";

    /// <param name="weaponSlotIndex">The number key less 1, so that -1 is the tenth slot.</param>
    public void updateWeaponSlotAmmo(int weaponSlotIndex) => atKey(weaponSlotIndex + 1)?.showAmmunition();

    /// <summary>A click on a slot of the bar.</summary>
    [ActsOnce]
    public void selectWeaponByPressingSlotWeapon(SceneObject buttonToCheck)
    {
        if (!Owner.menu.inventoryOpened
            && secondaryWeaponSlotInfoList.Find(slot => slot.slotActive && slot.slot == buttonToCheck) is { } pressed)
        {
            Owner.weaponsManager?.changeCurrentWeaponByName(pressed.Name);
        }
    }

    internal void begin()
    {
        inventoryWeaponsSlots.OrNull()?.SetActive(storePickedWeaponsOnInventory);
        for (int place = 0; storePickedWeaponsOnInventory && place < numberWeaponsSlots; place++)
        {
            create(place);
        }

        weaponSlotPrefab.OrNull()?.SetActive(false);
        foreach (inventoryInfo slot in Owner.slots.inventoryList.FindAll(
            slot => slot is { canBeEquiped: true, isEquiped: true, isWeapon: true }))
        {
            Owner.selection.choose(slot);
            Owner.equipping.equipCurrentObject();
        }

        Owner.selection.choose(null);
    }

    internal secondaryWeaponSlotInfo? atKey(int key)
    {
        int place = key == Zero ? TenthPlace : key - 1;
        return place >= 0 && place < secondaryWeaponSlotInfoList.Count ? secondaryWeaponSlotInfoList[place] : null;
    }

    internal secondaryWeaponSlotInfo? findEmpty() => secondaryWeaponSlotInfoList.Find(slot => !slot.slotActive);

    internal secondaryWeaponSlotInfo? findHolding(string weaponName) => secondaryWeaponSlotInfoList.Find(slot => slot.holds(weaponName));

    internal playerWeaponSystem? findWeapon(string weaponName) =>
        Owner.weaponsManager?.getIKWeaponSystem(weaponName)?.getWeaponSystemManager();

    /// <summary>The weapons in a slot get the number key of the slot.</summary>
    internal void fill(secondaryWeaponSlotInfo slot, inventoryInfo weapon, string secondName = "")
    {
        slot.fill(weapon, findWeapon(weapon.Name), secondName.Length > 0 ? findWeapon(secondName) : null);
        int place = secondaryWeaponSlotInfoList.IndexOf(slot), key = place >= TenthPlace ? Zero : place + 1;
        slot.weaponSystem.OrNull()?.setNumberKey(key);
        slot.secondaryWeaponSystem.OrNull()?.setNumberKey(key);
    }

    /// <summary>For a weapon that finds no slot: it gets the first number key after theirs that no other weapon has.</summary>
    internal void keepBeside(string weaponName)
    {
        int key = secondaryWeaponSlotInfoList.Count + 1;
        while (Owner.weaponsManager?.weaponsList.Exists(other => weaponsRack.isOwned(other)
            && other.getWeaponSystemName() != weaponName && other.getWeaponSystemKeyNumber() == key) == true)
        {
            key++;
        }

        findWeapon(weaponName)?.setNumberKey(key);
    }

    /// <summary>A weapon that was equipped gets a slot, if it has none and one is empty.</summary>
    internal void add(inventoryInfo weapon)
    {
        if (!storePickedWeaponsOnInventory || findHolding(weapon.Name) != null)
        {
            return;
        }

        bool isBeginning = Owner.beginning.initiatingInventory;
        bool wasBeside = isBeginning && Owner.weaponsManager?.saving.findKey(weapon.Name) is { } key && atKey(key) == null;
        secondaryWeaponSlotInfo? place = isBeginning ? findSaved(weapon.Name) : null;
        if (place is { slotActive: true } && Owner.slots.findWeapon(place.Name) is { } mate)
        {
            bool isRight = Owner.weaponsManager!.saving.findMate(weapon.Name) == mate.Name;
            fill(place, isRight ? weapon : mate, isRight ? mate.Name : weapon.Name);
        }
        else if (!wasBeside && (place ?? findEmpty()) is { } free)
        {
            fill(free, weapon);
        }
        else
        {
            keepBeside(weapon.Name);
        }
    }

    /// <summary>The other half of a pair stays.</summary>
    internal void remove(string weaponName, secondaryWeaponSlotInfo? except = null)
    {
        foreach (secondaryWeaponSlotInfo slot in secondaryWeaponSlotInfoList)
        {
            if (slot != except && slot.holds(weaponName))
            {
                string other = slot.leftWeaponName == weaponName ? slot.Name : slot.leftWeaponName;
                slot.clear();
                if (Owner.slots.findWeapon(other) is { } left)
                {
                    fill(slot, left);
                }
            }
        }
    }

    /// <summary>The place that it had in the saved game, if that is free or its mate's.</summary>
    private secondaryWeaponSlotInfo? findSaved(string weaponName)
    {
        weaponsSaving? saved = Owner.weaponsManager?.saving;
        secondaryWeaponSlotInfo? place = saved?.findKey(weaponName) is { } key ? atKey(key) : null;
        bool isFree = place is { slotActive: false }
            || (place is { dualWeaponSlotActive: false }
                && (saved!.findMate(place.Name) == weaponName || saved.findMate(weaponName) == place.Name));
        return isFree ? place : null;
    }

    private void create(int place)
    {
        if (!weaponSlotPrefab.IsAlive())
        {
            return;
        }

        SceneObject copy = Scene.Copy(weaponSlotPrefab, weaponSlotPrefab.Transform.Parent);
        copy.Name = $"Weapon Slot {place + 1}";
        copy.SetActive(true);
        if (copy.Get<inventoryWeaponSlotElement>()?.secondarySlotInfo is { } slot)
        {
            slot.slot = copy;
            slot.clear();
            slot.weaponCurrentlySelectedIcon.OrNull()?.SetActive(false);
            slot.iconNumberKeyText.OrNull()?.Value = place == TenthPlace ? "[0]" : $"[{place + 1}]";
            secondaryWeaponSlotInfoList.Add(slot);
        }
    }
}
