namespace Tarnwick.Game;

/// <summary>The wheel of powers, and the list from which the player fills it.</summary>
[ActsOnce]
public sealed partial class powersListManager : wheelMenu, IAnswersKeys
{
    internal const string Menu = "Powers List Manager";

    /// <summary>In units of the canvas.</summary>
    private const float LongestWayOfTap = 20f;

    /// <summary>The main switch: without it nothing opens.</summary>
    public bool powerListManagerEnabled;

    /// <summary>The menu's topmost object; the blur lies behind it.</summary>
    public SceneObject? powersSlotsMenu;

    /// <summary>What is shown while the wheel is open.</summary>
    public SceneObject? completePowersWheel;

    /// <summary>Otherwise the power changes while the arrow moves.</summary>
    public bool selectPowerOnMenuClose;

    /// <summary>Seconds within which two taps on the display of the current power open the list.</summary>
    public float doubleTapTime = 0.5f;

    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }

    [Part] internal readonly powerRing slots = new();
    [Part] internal readonly powerEditor editor = new();

    private bool isOutdated;
    private double lastTap = double.NegativeInfinity;

    /// <summary>Where a finger came down on the display, until it leaves.</summary>
    private Vector2? tapPlace;

    public powersListManager() => holdTapTime = 0.7f;

    /// <summary>Pixels that the pointer has to move before it counts.</summary>
    public float distanceFromCenterToSelectPower { get => arrow.deadZone; set => arrow.deadZone = value; }

    /// <summary>Seconds that a finger has to rest.</summary>
    public float holdTapTime { get => touch.secondsToOpen; set => touch.secondsToOpen = value; }

    /// <summary>The wheel is open.</summary>
    public bool selectingPower => isOpen;

    internal otherPowers powers { get; private set; } = null!;

    internal override SceneObject? window => powersSlotsMenu;

    internal override SceneObject? wheel => completePowersWheel;

    internal override Text? title => slots.currentPowerNameText;

    internal override IReadOnlyList<wheelSlot> places => slots.powerSlotInfoList;

    private protected override string menuName => Menu;

    bool IAnswersKeys.answers(string operation) => powersManager?.powersModeActive == true;

    public bool canBeOpened() => powerListManagerEnabled && !isForAI && powers.powersModeActive && (pauseManager?.canOpenMenu() ?? true);

    /// <summary>
    /// Bound to a press and a release, the wheel is open while the key is held; bound to a press alone, each press opens or closes it.
    /// </summary>
    public void inputOpenOrClosePowersWheel(bool openPowersWheel) => turn(openPowersWheel && !isOpen);

    public void selectPowersSlots() => turn(!isOpen);

    /// <summary>Whatever of it is open.</summary>
    public void closePowerListManagerMenus()
    {
        editor.close();
        turn(false);
    }

    public void selectPower(powerRing.powerSlotInfo slotInfo)
    {
        if (slotInfo.powerInfo is { } power)
        {
            powers.setPower(power);
            slots.updateCurrentSelectedPowerSlotIcon();
        }
    }

    internal override void pointAt(wheelSlot slot)
    {
        ring.highlight(slot);
        if (!selectPowerOnMenuClose)
        {
            selectPower((powerRing.powerSlotInfo)slot);
        }
    }

    protected override void OnStart()
    {
        completePowersWheel.OrNull()?.SetActive(false);
        if (powersManager is not { } manager || !manager.IsAlive() || !powerListManagerEnabled || isForAI)
        {
            Enabled = false;
            return;
        }

        powers = manager;
        mainGameManager = mainGameManager.OrNull() ?? Scene.Find<gameManager>();
        editor.make();
        slots.make();
        slots.updateSlotsInfo(false);
        powers.choice.changed += noteChange;
    }

    protected override void OnDisable()
    {
        editor.close();
        base.OnDisable();
    }

    private protected override bool mayOpen() =>
        !editor.editingPowers && powers.IsAlive() && powers.getNumberOfPowersAvailable() > 0 && canBeOpened();

    private protected override void fill() => slots.updateSlotsInfo(false);

    private protected override void take(wheelSlot? chosen)
    {
        if (chosen != null && selectPowerOnMenuClose)
        {
            selectPower((powerRing.powerSlotInfo)chosen);
        }
    }

    private protected override void advance()
    {
        if (isOutdated && !editor.editingPowers)
        {
            isOutdated = false;
            slots.updateSlotsInfo(false);
        }

        if (!editor.editingPowers)
        {
            base.advance();
        }

        watchTaps();
        editor.follow();
    }

    private void noteChange(otherPowers.Powers power)
    {
        isOutdated = true;
        editor.learn(power);
    }

    private void watchTaps()
    {
        if (powers.playerInput is not { usingTouchControls: true } || powers.shootsettings.hudZone is not { } zone || !zone.IsAlive())
        {
            return;
        }

        foreach (Touch touch in fingers.of(powers.playerInput, Scene))
        {
            if (touch.Phase == TouchPhase.Began)
            {
                tapPlace = fingerZone.around(zone, powers.shootsettings.touchZoneSize).Contains(touch.Position) ? touch.Position : null;
            }
            else if (touch.Phase == TouchPhase.Ended && tapPlace is { } place)
            {
                // Two swipes to the side choose two powers on.
                tapPlace = null;
                bool isTap = Vector2.Distance(place, touch.Position) < LongestWayOfTap * fingerZone.scaleOf(zone);
                bool isSecond = isTap && Time.Since(lastTap) < doubleTapTime * Time.Scale;
                lastTap = isSecond || !isTap ? double.NegativeInfinity : Time.Now;
                if (isSecond)
                {
                    editor.editPowersSlots();
                }
            }
        }
    }
}
