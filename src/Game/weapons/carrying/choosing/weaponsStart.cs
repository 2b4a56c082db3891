namespace Tarnwick.Game;

/// <summary>The weapon that a character starts with.</summary>
public sealed class weaponsStart : ComponentPart<playerWeaponsManager>
{
    private const string InHand = "in hand";
    private const string RightHand = "right hand";
    private const string LeftHand = "left hand";
    private const string OneHand = "in one hand";

    /// <summary>The weapon for two hands that he held in one, until he has it so again.</summary>
    private string heldInOne = "";

    /// <summary>Otherwise it is that of number key 1, put away.</summary>
    [BeginsAnew("says what the loaded game holds")] public bool startGameWithCurrentWeapon;
    public bool drawInitialWeaponSelected = true;
    [BeginsAnew("says what the loaded game holds")] public bool startGameWithDualWeapons;

    /// <summary>The one with the lowest number key instead of <see cref="weaponToStartName"/>.</summary>
    public bool startWithFirstWeaponAvailable;

    /// <summary>Left out, it is the one with the lowest number key, too.</summary>
    [NameOf<playerWeaponSystem.weaponInfo>] public string weaponToStartName = "";
    [BeginsAnew("says what the loaded game holds"), NameOf<playerWeaponSystem.weaponInfo>]
    public string rightWeaponToStartName = "";
    [BeginsAnew("says what the loaded game holds"), NameOf<playerWeaponSystem.weaponInfo>]
    public string leftWeaponToStartName = "";

    /// <summary>The inventory isn't told of the weapons owned at the start.</summary>
    public bool notActivateWeaponsAtStart;

    public bool startInitialized { get; private set; }

    [BeginsAnew("only a game that begins draws it")] public bool initialWeaponChecked { get; private set; }

    /// <summary>Selects a weapon if any is owned.</summary>
    public bool checkAndSetWeaponsAvailable()
    {
        Owner.rack.countAgain();
        if (!Owner.hands.isAnythingSelected)
        {
            Owner.choice.setFirstWeaponAvailable();
        }

        return Owner.rack.anyWeaponAvailable;
    }

    internal void write(savedValues kept)
    {
        kept.put(InHand, Owner.hands.stayArmed);
        if (!Owner.usedByAI)
        {
            if (Owner.hands.chosen.isPair)
            {
                kept.put(RightHand, Owner.pairing.currentRighWeaponName);
                kept.put(LeftHand, Owner.pairing.currentLeftWeaponName);
            }
            else if (Owner.hands.chosen.leading is { usingWeaponAsOneHandWield: true })
            {
                kept.put(OneHand, Owner.hands.currentWeaponName);
            }
        }
    }

    /// <summary>
    /// Whoever was saved in a fight goes on with the weapon in hand. Guards draw when they see somebody, if that isn't over.
    /// </summary>
    internal void read(savedValues kept)
    {
        if (kept.text(InHand).Length > 0 && (!Owner.usedByAI || savedProgress.isSameMoment(Scene)))
        {
            startGameWithCurrentWeapon = kept.isTrue(InHand);
            drawInitialWeaponSelected |= startGameWithCurrentWeapon;
            startGameWithDualWeapons = kept.has(RightHand);
            (rightWeaponToStartName, leftWeaponToStartName) = (kept.text(RightHand), kept.text(LeftHand));
            heldInOne = kept.text(OneHand);
        }
    }

    internal void select()
    {
        Owner.rack.countAgain();
        if (Owner.rack.getIKWeaponSystem(Owner.saving.selectedName) is { weaponEnabled: true } saved)
        {
            Owner.hands.choose(startGameWithDualWeapons ? Owner.pairing.withMate(saved) : new(saved));
        }
        else
        {
            Owner.choice.setFirstWeaponWithLowerKeyNumber();
        }
    }

    internal void handOverToInventory()
    {
        if (!Owner.picking.storePickedWeaponsOnInventory || notActivateWeaponsAtStart || Owner.playerInventoryManager is not { } bag)
        {
            return;
        }

        bag.beginning.fillSlots();
        foreach (IKWeaponSystem weapon in Owner.saving.forInventory)
        {
            if (bag.slots.findWeapon(weapon.getWeaponSystemName()) == null)
            {
                bag.storing.enter(weapon.getWeaponSystemName());
            }
        }
    }

    internal void noticeFrame()
    {
        if (!startInitialized)
        {
            startInitialized = true;
            Owner.saving.fillMagazines();
        }

        if (heldInOne.Length > 0 && Owner.hands.areReady && Owner.view.isThirdPersonView)
        {
            if (heldInOne == Owner.hands.currentWeaponName)
            {
                Owner.secondary.setCurrentWeaponAsOneHandWield();
            }

            heldInOne = "";
        }

        Owner.saving.reloadOn();
    }

    /// <summary>Only in the first frame in which the character can move; whoever is busy then, draws for himself.</summary>
    internal void draw()
    {
        if (initialWeaponChecked)
        {
            return;
        }

        if (Owner.picking.storePickedWeaponsOnInventory)
        {
            // The inventory has brought all its weapons by now. Until then the last one counted.
            select();
        }

        if (!startGameWithCurrentWeapon)
        {
            Owner.slots.markSelected();
        }
        else if (Owner.playerManager is { comeback.isCrouchDue: true, posture.fightsCrouched: false } or { hands.areUnderWater: true })
        {
            // Most have no weapon in hand while they sneak, and nobody while he swims; it comes when they get up.
            Owner.slots.markSelected();
            Owner.hands.drawLater();
        }
        else if (startGameWithDualWeapons)
        {
            drawPair();
        }
        else
        {
            drawSingle();
        }
    }

    internal void finish() => initialWeaponChecked = true;

    private void drawSingle()
    {
        if (!startWithFirstWeaponAvailable && !Owner.saving.wasApplied && weaponToStartName.Length > 0 && owns(weaponToStartName))
        {
            Owner.choice.setWeaponByName(weaponToStartName);
        }

        if (drawInitialWeaponSelected && savedProgress.goesOn(Scene))
        {
            Owner.hands.drawAtOnce();
        }
        else if (drawInitialWeaponSelected)
        {
            Owner.hands.draw();
        }
        else
        {
            Owner.slots.markSelected();
        }
    }

    private void drawPair()
    {
        bool isChosenByLevel = startWithFirstWeaponAvailable && !savedProgress.goesOn(Scene);
        if (!isChosenByLevel && drawInitialWeaponSelected && owns(rightWeaponToStartName) && owns(leftWeaponToStartName))
        {
            Owner.pairing.changeDualWeapons(rightWeaponToStartName, leftWeaponToStartName);
            Owner.slots.updateWeaponSlotInfo();
        }
    }

    private bool owns(string weaponName)
    {
        if (!Owner.rack.checkIfWeaponIsAvailable(weaponName))
        {
            Scene.Log.Error($"{Object.Path}: playerWeaponsManager can't start with \"{weaponName}\", which the character doesn't own");
            return false;
        }

        return true;
    }
}
