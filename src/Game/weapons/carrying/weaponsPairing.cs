namespace Tarnwick.Game;

/// <summary>Draws two weapons as a pair, puts them away, and takes one half alone.</summary>
public sealed class weaponsPairing : ComponentPart<playerWeaponsManager>
{
    internal bool isPossible => Owner.pair.isComplete && Owner.currentRightIKWeapon!.isWeaponConfiguredAsDualWepaon();

    /// <summary>Puts away what is in the hands, then draws these two.</summary>
    public void changeDualWeapons(string rightWeaponName, string lefWeaponName)
    {
        if (rightWeaponName == lefWeaponName || !Owner.checkIfWeaponIsAvailable(rightWeaponName) || !Owner.checkIfWeaponIsAvailable(lefWeaponName))
        {
            return;
        }

        if (!emptyHands())
        {
            return;
        }

        releaseOldMates(rightWeaponName);
        releaseOldMates(lefWeaponName);
        Owner.pair.choose(rightWeaponName, lefWeaponName);
        Owner.change.beginKept(toPair: true);
    }

    /// <summary>Puts the pair away, then draws this weapon alone.</summary>
    public void changeSingleWeapon(string singleWeaponName)
    {
        int index = Owner.getWeaponIndexByName(singleWeaponName);
        if (index >= 0 && emptyHands())
        {
            Owner.selection.choose(index);
            Owner.change.beginKept(toPair: false);
        }
    }

    public void keepDualWeapons()
    {
        moveHalf(isRight: true, draws: false);
        moveHalf(isRight: false, draws: false);
    }

    public void drawDualWeapons()
    {
        Owner.updateCanMoveValue();
        if (Owner.canMove && Owner.pair.isComplete && Owner.canUseWeapons())
        {
            moveHalf(isRight: true, draws: true);
            moveHalf(isRight: false, draws: true);
        }
    }

    /// <summary>Draws this half, or puts it away.</summary>
    public void drawRightWeapon() => drawCurrentDualWeaponSelected(true);

    public void drawLeftWeapon() => drawCurrentDualWeaponSelected(false);

    public void drawCurrentDualWeaponSelected(bool isRightWeapon) =>
        moveHalf(isRightWeapon, !weaponsPair.isDrawn(isRightWeapon ? Owner.currentRightIKWeapon : Owner.currentLeftIkWeapon));

    /// <summary>The two part for good; one of them is drawn alone.</summary>
    public void keepDualWeaponAndDrawSingle(bool drawRightWeaponActive)
    {
        string name = drawRightWeaponActive ? Owner.currentRighWeaponName : Owner.currentLeftWeaponName;
        Owner.pair.dissolve();
        changeSingleWeapon(name);
        Owner.updateSingleWeaponSlotInfo();
    }

    public void separateDualWeapons() => keepDualWeaponAndDrawSingle(true);

    /// <summary>Makes a pair of the selected weapon and another one, and draws it.</summary>
    public void drawDualWeaponsIfNotCarryingWeapons()
    {
        if (!Owner.canMove || !Owner.weaponsModeActive || Owner.playerIsBusy() || Owner.usingDualWeapon || !weaponsRack.isOwned(Owner.currentIKWeapon))
        {
            return;
        }

        string name = Owner.currentIKWeapon!.getWeaponSystemName();
        string? mate = Owner.storePickedWeaponsOnInventory
            ? Owner.playerInventoryManager.OrNull()?.getFirstSingleWeaponSlot(name)
            : Owner.weaponsList.Find(weapon =>
                weaponsRack.isOwned(weapon) && weapon != Owner.currentIKWeapon && !weapon.isWeaponConfiguredAsDualWepaon())?.getWeaponSystemName();
        if (!string.IsNullOrEmpty(mate))
        {
            changeDualWeapons(name, mate);
            Owner.updateWeaponSlotInfo();
        }
    }

    /// <summary>The hand of this half has reached its weapon.</summary>
    public void dualWeaponReadyToMove(bool isRightWeapon) =>
        half(isRightWeapon).OrNull()?.drawOrKeepWeaponThirdPerson(Owner.carryingWeaponInThirdPerson);

    public void dualWeaponReadyToMoveDirectlyOnDrawHand(bool isRightWeapon) =>
        half(isRightWeapon).OrNull()?.placeWeaponDirectlyOnDrawHand(Owner.carryingWeaponInThirdPerson);

    /// <summary>Every owned weapon of that number key is a single weapon from now on.</summary>
    public void removeWeaponConfiguredAsDualWeaponState(int keyNumberToSearch)
    {
        foreach (IKWeaponSystem weapon in Owner.weaponsList)
        {
            if (weaponsRack.isOwned(weapon) && weapon.getWeaponSystemKeyNumber() == keyNumberToSearch)
            {
                weapon.setWeaponConfiguredAsDualWepaonState(false, "");
            }
        }
    }

    /// <summary>The weapon belongs to a pair of which both are owned.</summary>
    internal bool isHalf(IKWeaponSystem weapon) =>
        weapon.isWeaponConfiguredAsDualWepaon() && Owner.checkIfWeaponIsAvailable(weapon.getLinkedDualWeaponName());

    /// <summary>Changes to the pair that a weapon is one half of.</summary>
    internal void changeTo(IKWeaponSystem weapon)
    {
        string name = weapon.getWeaponSystemName(), mate = weapon.getLinkedDualWeaponName();
        if (weapon.usingRightHandDualWeapon || weapon == Owner.currentRightIKWeapon)
        {
            changeDualWeapons(name, mate);
        }
        else
        {
            changeDualWeapons(mate, name);
        }
    }

    internal void changeToSingle(IKWeaponSystem weapon) => changeSingleWeapon(weapon.getWeaponSystemName());

    /// <summary>Both were put away for something else, or are about to be drawn for the first time.</summary>
    internal void drawChosen()
    {
        drawDualWeapons();
        if (!Owner.usingDualWeapon)
        {
            Owner.pair.selectAvailableHalf();
        }
    }

    /// <summary>The view changed with a pair in the hands.</summary>
    internal void drawAgain()
    {
        Owner.checkTypeView();
        if (Owner.isThirdPersonView)
        {
            Owner.IKManager.OrNull()?.setUsingDualWeaponState(true);
            placeInHand(Owner.currentRightIKWeapon);
            placeInHand(Owner.currentLeftIkWeapon);
            Owner.drawing.setDrawn(true, false);
            Owner.enableOrDisableWeaponsHUD(true);
            Owner.drawing.showOnHud();
        }
        else
        {
            drawDualWeapons();
        }

        if (!Owner.isUsingWeapons())
        {
            Owner.pair.part();
        }
    }

    private void placeInHand(IKWeaponSystem? weapon)
    {
        if (weapon.IsAlive())
        {
            weapon.quickDrawWeaponThirdPerson();
            Owner.IKManager.OrNull()?.quickDrawWeaponState(weapon.thirdPersonWeaponInfo);
            if (weapon.getWeaponSystemManager() is { } firing)
            {
                firing.pauseDrawKeepWeaponSounds = true;
                firing.setWeaponCarryState(true, false);
            }
        }
    }

    private IKWeaponSystem? half(bool isRight) => isRight ? Owner.currentRightIKWeapon : Owner.currentLeftIkWeapon;

    /// <summary>False if a weapon has to stay in the hands, as under a low ceiling.</summary>
    private bool emptyHands()
    {
        if (Owner.isUsingWeapons() && Owner.usingDualWeapon)
        {
            keepDualWeapons();
        }
        else if (Owner.isUsingWeapons())
        {
            Owner.drawOrKeepWeapon(false);
        }

        if (Owner.isUsingWeapons())
        {
            Owner.selection.stay();
        }

        return !Owner.isUsingWeapons();
    }

    /// <summary>A weapon that finds a new mate leaves its old one single.</summary>
    private void releaseOldMates(string weaponName)
    {
        if (Owner.getIKWeaponSystem(weaponName) is { } weapon && weapon.isWeaponConfiguredAsDualWepaon())
        {
            Owner.getIKWeaponSystem(weapon.getLinkedDualWeaponName())?.setWeaponConfiguredAsDualWepaonState(false, "");
        }
    }

    private void moveHalf(bool isRight, bool draws)
    {
        if (half(isRight) is not { } weapon || !weapon.IsAlive() || weaponsPair.isDrawn(weapon) == draws)
        {
            return;
        }

        if (draws && !Owner.usingDualWeapon)
        {
            Owner.pair.begin();
        }

        Owner.selection.workWith(weapon);
        if (draws)
        {
            handOver(weapon, isRight);
        }

        Owner.drawOrKeepWeapon(draws);
        Owner.disableFreeFireModeState();
        Owner.drawing.setDrawnInView(Owner.pair.isAnyHalfDrawn);
        if (Owner.pair.isAnyHalfDrawn)
        {
            Owner.enableOrDisableWeaponsHUD(true);
        }
        else
        {
            Owner.pair.part();
        }
    }

    /// <summary>Weapon and hands learn which side is whose.</summary>
    private void handOver(IKWeaponSystem weapon, bool isRight)
    {
        weapon.thirdPersonWeaponInfo.usedOnRightHand = weapon.firstPersonWeaponInfo.usedOnRightHand = isRight;
        weapon.thirdPersonWeaponInfo.dualWeaponActive = weapon.firstPersonWeaponInfo.dualWeaponActive = true;
        if (Owner.IKManager.IsAlive())
        {
            if (isRight)
            {
                Owner.IKManager.setIKWeaponsRightHandSettings(weapon.thirdPersonWeaponInfo);
            }
            else
            {
                Owner.IKManager.setIKWeaponsLeftHandSettings(weapon.thirdPersonWeaponInfo);
            }

            if (Owner.isThirdPersonView)
            {
                Owner.IKManager.setUsingDualWeaponState(true);
            }
        }

        weapon.setUsingRightHandDualWeaponState(isRight);
        weapon.setUsingDualWeaponState(true);
    }
}
