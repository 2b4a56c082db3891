namespace Tarnwick.Game;

/// <summary>Another weapon is chosen: the next one, the previous one, the first one, or one by name.</summary>
[ActsOnce]
public sealed class weaponsChoice : ComponentPart<playerWeaponsManager>
{
    public bool changeToNextWeaponWhenDrop;

    /// <summary>The place in the list of the weapon that the player wants.</summary>
    public int choosedWeapon => Owner.hands.chosen.leading is { } weapon ? Math.Max(Owner.rack.weaponsList.IndexOf(weapon), 0) : 0;

    /// <param name="isDroppingWeapon">The weapon in the hands has just been thrown away.</param>
    /// <param name="checkIfMoreThanOneWeaponAvailable">Does nothing if there is no other.</param>
    public void chooseNextWeapon(bool isDroppingWeapon, bool checkIfMoreThanOneWeaponAvailable) =>
        chooseNeighbour(1, isDroppingWeapon, checkIfMoreThanOneWeaponAvailable);

    /// <inheritdoc cref="chooseNextWeapon"/>
    public void choosePreviousWeapon(bool isDroppingWeapon, bool checkIfMoreThanOneWeaponAvailable) =>
        chooseNeighbour(-1, isDroppingWeapon, checkIfMoreThanOneWeaponAvailable);

    /// <summary>Selects an owned weapon, alone, and draws it if one is in the hands already or if that is wanted.</summary>
    public void selectWeaponByName(string weaponName, bool drawSelectedWeapon)
    {
        if (Owner.rack.getIKWeaponSystem(weaponName) is not { weaponEnabled: true } weapon)
        {
            return;
        }

        bool draws = drawSelectedWeapon && Owner.mode.weaponsModeActive;
        Owner.hands.choose(new(weapon), draws);
        if (draws)
        {
            Owner.hands.drawLater();
        }
    }

    /// <summary>Selects the weapon of that name, owned or not.</summary>
    public void setWeaponByName([NameOf<playerWeaponSystem.weaponInfo>] string weaponName) =>
        Owner.hands.choose(new(Owner.rack.getIKWeaponSystem(weaponName)));

    public void setWeaponToStartGame(string weaponName) => setWeaponByName(weaponName);

    public void setWeaponByElement(IKWeaponSystem weaponToConfigure) => Owner.hands.choose(new(weaponToConfigure));

    public void setFirstWeaponWithLowerKeyNumber()
    {
        IKWeaponSystem? lowest = null;
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (weaponsRack.isOwned(weapon) && (lowest == null || weapon.getWeaponSystemKeyNumber() < lowest.getWeaponSystemKeyNumber()))
            {
                lowest = weapon;
            }
        }

        chooseWithMate(lowest);
    }

    public void setFirstWeaponAvailable() => chooseWithMate(Owner.rack.weaponsList.Find(weaponsRack.isOwned));

    /// <summary>
    /// Selects the owned weapon with the next number key after that of another one. Only who has no other takes one that has none.
    /// </summary>
    public bool setNextWeaponAvailableToIndex(int currentIndex)
    {
        if (currentIndex < 0 || currentIndex >= Owner.rack.weaponsList.Count)
        {
            return false;
        }

        int next = Owner.slots.findNeighbour(Owner.rack.weaponsList[currentIndex], 1, static _ => true);
        next = next >= 0 ? next : Owner.rack.weaponsList.FindIndex(weaponsRack.isOwned);
        chooseWithMate(next >= 0 ? Owner.rack.weaponsList[next] : null);
        return next >= 0;
    }

    private void chooseWithMate(IKWeaponSystem? weapon)
    {
        if (weapon != null)
        {
            Owner.hands.choose(Owner.pairing.withMate(weapon));
        }
    }

    private void chooseNeighbour(int step, bool isDroppingWeapon, bool checkIfMoreThanOneWeaponAvailable)
    {
        if (checkIfMoreThanOneWeaponAvailable && !Owner.rack.moreThanOneWeaponAvailable())
        {
            return;
        }

        heldWeapons chosen = Owner.hands.chosen;
        int next = Owner.slots.findNeighbour(chosen.leading, step, weapon => !chosen.isPair || !chosen.has(weapon));
        if (next >= 0)
        {
            IKWeaponSystem weapon = Owner.rack.weaponsList[next];
            Owner.slots.checkShowWeaponSlotsParentWhenWeaponSelected(weapon.getWeaponSystemKeyNumber());
            Owner.hands.choose(Owner.pairing.withMate(weapon), draws: isDroppingWeapon && changeToNextWeaponWhenDrop);
            if (!isDroppingWeapon && !Owner.hands.areArmed)
            {
                Owner.display.showChosen();
            }
        }
    }
}
