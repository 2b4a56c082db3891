namespace Tarnwick.Game;

/// <summary>
/// The wheel of weapons: the owned ones lie on a ring, an arrow follows the mouse or a finger, and what it points at is selected. For a
/// pair it picks the right one and the left one in turn.
/// </summary>
public sealed partial class weaponListManager : Component
{
    public bool weaponListManagerEnabled = true;

    /// <summary>The menu's topmost object; the blur lies behind it.</summary>
    public SceneObject? weaponSlotsMenu;

    /// <summary>What is shown while the wheel is open.</summary>
    public SceneObject? completeWeaponsWheel;
    public bool useBlurUIPanel = true;

    /// <summary>A selected weapon is drawn if none is in the hands.</summary>
    public bool drawSelectedWeapon;
    public bool slowDownTimeWhenMenuActive;
    public float timeScaleWhenMenuActive = 0.2f;

    /// <summary>Otherwise the selection follows the arrow while the wheel is open.</summary>
    public bool selectWeaponOnMenuClose;

    [Partner] public menuPause? pauseManager;
    [Partner] public playerWeaponsManager? weaponsManager;
    [Partner] public playerController? playerControllerManager;
    [Partner] public timeBullet? timeBulletManager;
    public gameManager? mainGameManager;

    [Part] internal readonly wheelSlots slots = new();
    [Part] internal readonly wheelArrow arrow = new();
    [Part] internal readonly wheelTouch touch = new();
    [Part] internal readonly wheelHands hands = new();

    /// <summary>Characters that no player steers have no use for it.</summary>
    private bool isForAI => playerControllerManager is { usedByAI: true };

    /// <summary>The wheel is open.</summary>
    public bool selectingWeapon { get; private set; }

    internal playerWeaponsManager weapons { get; private set; } = null!;

    public bool canBeOpened() => weaponListManagerEnabled && !isForAI && weapons.isWeaponsModeActive()
        && (pauseManager.OrNull()?.canOpenMenu() ?? true);

    public void inputOpenOrCloseWeaponsWheel(bool openWeaponsWheel) => selectWeaponsSlots(openWeaponsWheel);

    /// <summary>Opens the wheel, or closes it and takes what the arrow points at.</summary>
    public void selectWeaponsSlots(bool state)
    {
        if (state == selectingWeapon || !weapons.IsAlive() || (state && !(weapons.checkIfWeaponsAvailable() && canBeOpened())))
        {
            return;
        }

        selectingWeapon = state;
        completeWeaponsWheel.OrNull()?.SetActive(state);
        timeBulletManager.OrNull()?.setBulletTimeState(state && slowDownTimeWhenMenuActive, state ? timeScaleWhenMenuActive : 1f);
        if (state)
        {
            open();
        }
        else
        {
            close();
        }
    }

    /// <summary>Selects what a slot shows; while picking for a pair, the pair.</summary>
    public void selectWeapon(wheelSlots.weaponSlotInfo slotInfo)
    {
        if (!hands.takePair())
        {
            weapons.selectWeaponByName(slotInfo.Name, drawSelectedWeapon);
            slots.mark(slotInfo);
        }
    }

    /// <summary>The arrow points at another slot.</summary>
    internal void highlight(wheelSlots.weaponSlotInfo slot)
    {
        slots.highlight(slot);
        hands.pick(slot);
        if (!selectWeaponOnMenuClose && !usingDualWepaon)
        {
            selectWeapon(slot);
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

    protected override void OnFrame()
    {
        if (!isForAI && !(mainGameManager.OrNull()?.isGamePaused() ?? false))
        {
            touch.watch();
            if (selectingWeapon)
            {
                arrow.follow(touch.pointer);
            }
        }
    }

    protected override void OnDisable()
    {
        if (selectingWeapon)
        {
            selectWeaponsSlots(false);
        }
    }

    private void open()
    {
        claims held = claims.cursor | claims.gamepadCursor | claims.view | claims.touchControls | claims.overlays
            | claims.smallMenu | (useBlurUIPanel ? claims.blur : claims.none);
        pauseManager.OrNull()?.hold(this, held, weaponSlotsMenu, "Weapon List Manager", () => selectWeaponsSlots(false));
        slots.fill();
        arrow.begin(touch.pointer);
        hands.begin();
    }

    private void close()
    {
        wheelSlots.weaponSlotInfo? chosen = slots.closestSlot;
        if (chosen != null && (selectWeaponOnMenuClose || usingDualWepaon))
        {
            selectWeapon(chosen);
        }

        slots.forget();
        hands.forget();
        pauseManager.OrNull()?.letGo(this);
    }
}
