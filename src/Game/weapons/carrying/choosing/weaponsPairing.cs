namespace Tarnwick.Game;

/// <summary>
/// Two weapons belong together, one for each hand: the number key of either draws both. Whether the hands hold them,
/// <see cref="weaponsHands"/> knows.
/// </summary>
[ActsOnce]
public sealed class weaponsPairing : ComponentPart<playerWeaponsManager>
{
    /// <summary>The character holds a pair, from the moment when a hand reaches for it until both are on their way back.</summary>
    public bool usingDualWeapon => Owner.hands.held.isPair && Owner.drawing.isUsingWeapons();

    public IKWeaponSystem? currentRightIKWeapon => pair.right;

    public IKWeaponSystem? currentLeftIkWeapon => pair.left;

    public string currentRighWeaponName => pair.right.OrNull()?.getWeaponSystemName() ?? "";

    public string currentLeftWeaponName => pair.left.OrNull()?.getWeaponSystemName() ?? "";

    public playerWeaponSystem? currentRightWeaponSystem => pair.right.OrNull()?.getWeaponSystemManager();

    public playerWeaponSystem? currentLeftWeaponSystem => pair.left.OrNull()?.getWeaponSystemManager();

    private heldWeapons pair => Owner.hands.chosen is { isPair: true } chosen ? chosen : Owner.hands.held;

    /// <summary>Puts away what is in the hands, then draws these two.</summary>
    public void changeDualWeapons(string rightWeaponName, string lefWeaponName)
    {
        if (rightWeaponName != lefWeaponName && Owner.rack.getIKWeaponSystem(rightWeaponName) is { weaponEnabled: true } right
            && Owner.rack.getIKWeaponSystem(lefWeaponName) is { weaponEnabled: true } left)
        {
            join(rightWeaponName, lefWeaponName);
            Owner.hands.choose(new(right, left), draws: true);
        }
    }

    /// <summary>Puts the pair away, then draws this weapon alone.</summary>
    public void changeSingleWeapon([NameOf<playerWeaponSystem.weaponInfo>] string singleWeaponName) =>
        Owner.choice.selectWeaponByName(singleWeaponName, drawSelectedWeapon: true);

    /// <summary>The two part for good; one of them is drawn alone.</summary>
    public void keepDualWeaponAndDrawSingle(bool drawRightWeaponActive)
    {
        if ((drawRightWeaponActive ? currentRightIKWeapon : currentLeftIkWeapon) is { } weapon)
        {
            (string right, string left) = (currentRighWeaponName, currentLeftWeaponName);
            release(weapon);
            changeSingleWeapon(weapon.getWeaponSystemName());
            Owner.slots.showParted(right, left);
        }
    }

    public void separateDualWeapons() => keepDualWeaponAndDrawSingle(true);

    /// <summary>Makes a pair of the selected weapon and another one, and draws it.</summary>
    public void drawDualWeaponsIfNotCarryingWeapons()
    {
        if (!Owner.bearer.isReady || usingDualWeapon || Owner.hands.held.leading is not { weaponEnabled: true } selected)
        {
            return;
        }

        string name = selected.getWeaponSystemName();
        string? mate = Owner.picking.storePickedWeaponsOnInventory
            ? Owner.playerInventoryManager?.getFirstSingleWeaponSlot(name)
            : Owner.rack.weaponsList.Find(weapon =>
                weaponsRack.isOwned(weapon) && weapon != selected && !weapon.weaponConfiguredAsDualWepaon)?.getWeaponSystemName();
        if (!string.IsNullOrEmpty(mate))
        {
            changeDualWeapons(name, mate);
            Owner.slots.updateWeaponSlotInfo();
        }
    }

    /// <summary>Both halves go back to the body, and stay a pair.</summary>
    public void keepDualWeapons()
    {
        if (Owner.hands.chosen.isPair)
        {
            Owner.hands.putAway();
        }
    }

    /// <summary>Draws both halves of the selected pair.</summary>
    public void drawDualWeapons()
    {
        if (Owner.hands.chosen.isPair && Owner.bearer.isReady)
        {
            Owner.hands.draw();
        }
    }

    /// <summary>Every owned weapon of that number key is a single weapon from now on.</summary>
    public void removeWeaponConfiguredAsDualWeaponState(int keyNumberToSearch)
    {
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (weaponsRack.isOwned(weapon) && weapon.getWeaponSystemKeyNumber() == keyNumberToSearch)
            {
                weapon.setWeaponConfiguredAsDualWepaonState(false, "");
            }
        }
    }

    /// <summary>Draws this half, or puts it away.</summary>
    public void drawRightWeapon() => drawCurrentDualWeaponSelected(true);

    public void drawLeftWeapon() => drawCurrentDualWeaponSelected(false);

    public void drawCurrentDualWeaponSelected(bool isRightWeapon)
    {
        if ((isRightWeapon ? Owner.hands.held.right : Owner.hands.held.left) is not { } half || half.moving)
        {
            return;
        }

        if (half.carry.isDrawn)
        {
            Owner.drawing.putAway(new(half));
        }
        else
        {
            Owner.drawing.take(new(half));
        }
    }

    /// <summary>With its mate, if it has one that is owned, too.</summary>
    internal heldWeapons withMate(IKWeaponSystem weapon)
    {
        IKWeaponSystem? mate = weapon.weaponConfiguredAsDualWepaon ? Owner.rack.getIKWeaponSystem(weapon.linkedDualWeaponName) : null;
        return !weaponsRack.isOwned(mate) ? new(weapon) : weapon.pair.isRightOne ? new(weapon, mate) : new(mate, weapon);
    }

    /// <summary>From now on they belong together, whatever the hands hold.</summary>
    internal void join(string rightWeaponName, string leftWeaponName)
    {
        if (Owner.rack.getIKWeaponSystem(rightWeaponName) is { } right && Owner.rack.getIKWeaponSystem(leftWeaponName) is { } left)
        {
            release(right);
            release(left);
            right.pair.join(left, isRight: true);
            left.pair.join(right, isRight: false);
        }
    }

    /// <summary>The weapon belongs to no pair any more, and its mate neither.</summary>
    internal void release(IKWeaponSystem weapon)
    {
        if (weapon.weaponConfiguredAsDualWepaon)
        {
            Owner.rack.getIKWeaponSystem(weapon.linkedDualWeaponName)?.setWeaponConfiguredAsDualWepaonState(false, "");
            weapon.setWeaponConfiguredAsDualWepaonState(false, "");
        }
    }
}
