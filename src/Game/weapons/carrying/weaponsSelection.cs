namespace Tarnwick.Game;

/// <summary>Which weapon the character draws when it draws one, and how players choose another.</summary>
[ActsOnce]
public sealed class weaponsSelection : ComponentPart<playerWeaponsManager>
{
    /// <summary>The selected weapon's place in the list.</summary>
    public int choosedWeapon { get; private set; }

    /// <summary>The hands work with it: it stays the one until its successor is drawn, or is one half of a pair.</summary>
    public IKWeaponSystem? currentIKWeapon { get; private set; }

    public playerWeaponSystem? currentWeaponSystem => currentIKWeapon.OrNull()?.getWeaponSystemManager();

    public string currentWeaponName => currentIKWeapon.OrNull()?.getWeaponSystemName() ?? "";

    /// <summary>The weapon that was chosen, though another one may still be on its way back.</summary>
    internal IKWeaponSystem? chosen => choosedWeapon < Owner.rack.weaponsList.Count ? Owner.rack.weaponsList[choosedWeapon].OrNull() : null;

    internal bool isSelected => currentIKWeapon.IsAlive() && currentIKWeapon.currentWeapon;

    internal bool isAnythingSelected => Owner.hands.held.any(static weapon => weapon.isCurrentWeapon());

    public playerWeaponSystem? getCurrentWeaponSystem() => currentWeaponSystem.OrNull();

    /// <summary>Selects the weapon of that name, owned or not.</summary>
    public void setWeaponByName(string weaponName)
    {
        int index = Owner.rack.getWeaponIndexByName(weaponName);
        if (index >= 0)
        {
            setWeaponByElement(Owner.rack.weaponsList[index]);
        }
        else
        {
            currentIKWeapon.OrNull()?.setCurrentWeaponState(false);
        }
    }

    public void setWeaponToStartGame(string weaponName) => setWeaponByName(weaponName);

    public void setWeaponByElement(IKWeaponSystem weaponToConfigure)
    {
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            weapon.OrNull()?.setCurrentWeaponState(weapon == weaponToConfigure);
        }

        choosedWeapon = Math.Max(Owner.rack.weaponsList.IndexOf(weaponToConfigure), 0);
        Owner.rack.countAgain();
        getCurrentWeapon();
    }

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

        if (lowest != null)
        {
            setWeaponByElement(lowest);
        }
    }

    public void setFirstWeaponAvailable()
    {
        if (Owner.rack.weaponsList.Find(weaponsRack.isOwned) is { } first)
        {
            setWeaponByElement(first);
        }
    }

    /// <summary>Selects the owned weapon with the next number key after that of another one.</summary>
    public bool setNextWeaponAvailableToIndex(int currentIndex)
    {
        if (currentIndex < 0 || currentIndex >= Owner.rack.weaponsList.Count)
        {
            return false;
        }

        int next = Owner.slots.findNeighbour(Owner.rack.weaponsList[currentIndex].getWeaponSystemKeyNumber(), 1, static _ => true);
        if (next >= 0)
        {
            setWeaponByElement(Owner.rack.weaponsList[next]);
        }

        return next >= 0;
    }

    /// <summary>Takes over what the weapons say of themselves.</summary>
    public void getCurrentWeapon()
    {
        if (Owner.pair.isWanted)
        {
            Owner.pair.findHalves();
            return;
        }

        for (int index = 0; index < Owner.rack.weaponsList.Count; index++)
        {
            IKWeaponSystem weapon = Owner.rack.weaponsList[index];
            if (weapon.IsAlive() && weapon.currentWeapon)
            {
                choosedWeapon = index;
                workWith(weapon);
                if (!weapon.checkAttachmentsHUD())
                {
                    Owner.attachmentDisplay.setAttachmentPanelState(false);
                }
            }
        }
    }

    /// <summary>The chosen weapon becomes the selected one.</summary>
    public void weaponChanged()
    {
        if (!Owner.pair.isWanted)
        {
            foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
            {
                weapon.OrNull()?.setCurrentWeaponState(weapon == chosen);
            }
        }

        getCurrentWeapon();
        Owner.display.updateWeaponHUDInfo();
        Owner.display.updateAmmo();
        Owner.aimedBody.getCurrentWeaponRotation(chosen);
    }

    /// <summary>Until the old weapon is put away, it stays the one that the hands work with.</summary>
    internal void choose(int index)
    {
        currentIKWeapon.OrNull()?.setCurrentWeaponState(false);
        choosedWeapon = index;
    }

    /// <summary>Whatever was chosen: the weapon in the hands stays.</summary>
    internal void stay()
    {
        if (!Owner.pair.usingDualWeapon && currentIKWeapon.IsAlive())
        {
            setWeaponByElement(currentIKWeapon);
        }
    }

    /// <summary>True once after the weapon with which the hands worked was destroyed.</summary>
    internal bool forgetLost()
    {
        bool isLost = currentIKWeapon is not null && !currentIKWeapon.IsAlive();
        currentIKWeapon = currentIKWeapon.OrNull();
        return isLost;
    }

    /// <summary>The hands work with this weapon from now on, as with one half of a pair.</summary>
    internal void workWith(IKWeaponSystem weapon) => currentIKWeapon = weapon;
}
