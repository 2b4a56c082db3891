namespace Tarnwick.Game;

/// <summary>
/// The wheel of weapons: the owned ones lie on a ring, an arrow follows the mouse or a finger, and what it points at is selected. For a
/// pair it picks the right one and the left one in turn.
/// </summary>
public sealed partial class weaponListManager : wheelMenu, IAnswersKeys
{
    public bool weaponListManagerEnabled = true;

    /// <summary>The menu's topmost object; the blur lies behind it.</summary>
    public SceneObject? weaponSlotsMenu;

    /// <summary>What is shown while the wheel is open.</summary>
    public SceneObject? completeWeaponsWheel;

    /// <summary>A selected weapon is drawn if none is in the hands.</summary>
    public bool drawSelectedWeapon;

    /// <summary>Otherwise the selection follows the arrow while the wheel is open.</summary>
    public bool selectWeaponOnMenuClose;

    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }

    [Part] internal readonly wheelSlots slots = new();
    [Part] internal readonly wheelHands hands = new();

    /// <summary>Pixels that the pointer has to move before it counts.</summary>
    public float distanceFromCenterToSelectWeapon { get => arrow.deadZone; set => arrow.deadZone = value; }

    /// <summary>Seconds that a finger has to rest.</summary>
    public float timeToShowWeaponSlotsWheel { get => touch.secondsToOpen; set => touch.secondsToOpen = value; }

    /// <summary>The wheel is open.</summary>
    public bool selectingWeapon => isOpen;

    internal playerWeaponsManager weapons { get; private set; } = null!;

    internal override SceneObject? window => weaponSlotsMenu;

    internal override SceneObject? wheel => completeWeaponsWheel;

    internal override Text? title => slots.currentWeaponNameText;

    internal override IReadOnlyList<wheelSlot> places => slots.weaponSlotInfoList;

    private protected override string menuName => "Weapon List Manager";

    /// <summary>Hands are chosen on the open wheel.</summary>
    bool IAnswersKeys.answers(string operation) => operation != nameof(inputChooseHand) || isOpen;

    public bool canBeOpened() => weaponListManagerEnabled && !isForAI && weapons.weaponsModeActive
        && (playerControllerManager?.isFree(claims.weapons) ?? true) && (pauseManager?.canOpenMenu() ?? true);

    public void inputOpenOrCloseWeaponsWheel(bool openWeaponsWheel) => selectWeaponsSlots(openWeaponsWheel);

    /// <summary>Opens the wheel, or closes it and takes what the arrow points at.</summary>
    public void selectWeaponsSlots(bool state) => turn(state);

    /// <summary>Selects what a slot shows; while picking for a pair, the pair.</summary>
    public void selectWeapon(wheelSlots.weaponSlotInfo slotInfo)
    {
        if (!hands.takePair())
        {
            weapons.selectWeaponByName(slotInfo.Name, drawSelectedWeapon);
            ring.mark(slotInfo);
        }
    }

    internal override void pointAt(wheelSlot slot)
    {
        var weapon = (wheelSlots.weaponSlotInfo)slot;
        ring.highlight(slot);
        hands.pick(weapon);
        if (!selectWeaponOnMenuClose && !hands.usingDualWepaon)
        {
            selectWeapon(weapon);
        }
    }

    protected override void OnStart()
    {
        if (weaponsManager is not { } manager || !completeWeaponsWheel.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: weaponListManager needs weaponsManager and completeWeaponsWheel; it is switched off");
            Enabled = false;
            return;
        }

        weapons = manager;
        mainGameManager = mainGameManager.OrNull() ?? Scene.Find<gameManager>();
        slots.make();
        completeWeaponsWheel.SetActive(false);
    }

    private protected override bool mayOpen() => weapons.IsAlive() && weapons.checkIfWeaponsAvailable() && canBeOpened();

    private protected override void advance()
    {
        base.advance();
        if (isOpen && !weapons.anyWeaponAvailable)
        {
            // Who owns no weapon has no key to close it.
            turn(false);
        }
    }

    private protected override void fill()
    {
        slots.fill();
        hands.begin();
    }

    private protected override void take(wheelSlot? chosen)
    {
        if (chosen != null && (selectWeaponOnMenuClose || hands.usingDualWepaon))
        {
            selectWeapon((wheelSlots.weaponSlotInfo)chosen);
        }

        hands.forget();
    }
}
