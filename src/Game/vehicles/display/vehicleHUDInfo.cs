namespace Tarnwick.Game;

/// <summary>
/// What a player sees while driving, in place of the display on foot. The vehicle writes into it as long as this player drives it.
/// </summary>
public sealed partial class vehicleHUDInfo : Component, IHudPart
{
    /// <summary>The player's own display on foot.</summary>
    public SceneObject? playerHUD;
    public SceneObject? vehicleHUD;

    /// <summary>The driver's hit points on that display, and where he reads them now: he can be thrown out.</summary>
    public Slider? ownHealth;
    public Slider? driverHealth;

    public Slider? vehicleHealth;
    public Slider? vehicleBoost;
    public Slider? vehicleFuel;
    public Slider? vehicleAmmo;
    public Text? weaponName;
    public Text? ammoInfo;
    public Text? currentSpeed;

    /// <summary>What belongs to each; a vehicle without fuel shows none.</summary>
    public SceneObject? healthContent;
    public SceneObject? energyContent;
    public SceneObject? fuelContent;
    public SceneObject? ammoContent;
    public SceneObject? speedContent;

    /// <summary>Where the vehicle's weapon aims.</summary>
    public Image? vehicleCursor;

    /// <summary>The cursor for weapons that have none of their own; without a picture it is a ring.</summary>
    public Texture? defaultVehicleCursor;
    public Colour defaultVehicleCursorColor = Colour.White.WithAlpha(0.75f);
    public Vector2 defaultVehicleCursorSize = new(26f, 26f);

    /// <summary>Marks the middle of the picture while the player points at a device with that.</summary>
    public SceneObject? freeInteractionDeviceCursor;

    /// <summary>The middle of the zone across which fingers swipe to change the weapon; shown to them only.</summary>
    public Element? vehicleWeaponsSwipePosition;

    /// <summary>The weapon and its rounds in that zone: over the bars, the thumb that steers would lie on them.</summary>
    public Text? swipedWeaponName;
    public Text? swipedAmmoInfo;

    /// <summary>A line with the most important keys, as `screenActionInfoList` of the player calls it.</summary>
    public string actionScreenName = "Drive Vehicle";

    /// <summary>Then one knows them.</summary>
    public float secondsToShowKeys = 8f;

    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    [Part] internal readonly vehicleControlsList controls = new();
    [Part] internal readonly drivenVehicle driven = new();

    private Routine? keysShown;
    private bool isShown = true;
    private bool isArmed;
    private bool hasFingers;

    public bool isOverlay => false;

    /// <summary>Menus put it aside while they are open.</summary>
    public void showHudPart(bool state)
    {
        isShown = state;
        refresh();
    }

    public Image? getVehicleCursor() => vehicleCursor;

    public void setFreeInteractionDeviceCursorActiveState(bool state) => freeInteractionDeviceCursor.OrNull()?.SetActive(state);

    /// <summary>The vehicle that this player drives from now on, or none.</summary>
    public void setCurrentVehicleHUD(SceneObject? newVehicle)
    {
        driven.set(newVehicle.OrNull()?.Get<vehicleHUDManager>());
        controls.write(newVehicle.OrNull()?.Get<inputActionManager>());
        if (driven.currentVehicleHUDManager is { usedByAI: true })
        {
            // It drives itself, also with him at the wheel.
            controls.writeForPassenger(newVehicle);
        }

        tellKeys(newVehicle);
        refresh();
    }

    /// <summary>This player rides along from now on, or no longer. All he can do is get out.</summary>
    internal void rideAlong(SceneObject? vehicle)
    {
        controls.writeForPassenger(vehicle);
        tellKeys(vehicle);
    }

    /// <summary>The vehicle has weapons, or none.</summary>
    internal void showWeapons(bool state)
    {
        isArmed = state;
        ammoContent.OrNull()?.SetActive(state);
        refresh();
    }

    protected override void OnStart()
    {
        controls.prepare();
        refresh();
    }

    internal void writeWeapon(string name)
    {
        weaponName.OrNull()?.Value = name;
        swipedWeaponName.OrNull()?.Value = name;
    }

    internal void writeAmmo(string rounds)
    {
        ammoInfo.OrNull()?.Value = rounds;
        swipedAmmoInfo.OrNull()?.Value = rounds;
    }

    protected override void OnFrame()
    {
        controls.readKey();
        if (pauseManager?.playerInput?.usingTouchControls == !hasFingers)
        {
            refresh();
        }

        if (ownHealth.IsAlive() && driverHealth.IsAlive())
        {
            (driverHealth.Max, driverHealth.Value) = (ownHealth.Max, ownHealth.Value);
        }
    }

    /// <summary>Whoever goes on in the same moment has read them.</summary>
    private void tellKeys(SceneObject? vehicle)
    {
        StopRoutine(keysShown);
        showKeys(false);
        bool isKnown = savedProgress.isSameMoment(Scene) && vehicle?.Get<vehicleHUDManager>() is { ride.isGoingOn: true };
        if (vehicle != null && !isKnown)
        {
            keysShown = StartRoutine(showKeysForAWhile());
        }
    }

    private void showKeys(bool state) => pauseManager?.playerInput?.enableOrDisableActionScreen(actionScreenName, state);

    private IEnumerator<Wait> showKeysForAWhile()
    {
        showKeys(true);
        yield return Wait.Seconds(secondsToShowKeys);
        showKeys(false);
    }

    private void refresh()
    {
        hasFingers = pauseManager?.playerInput?.usingTouchControls == true;
        bool drives = driven.currentVehicleHUDManager is { showVehicleHUD: true };
        playerHUD.OrNull()?.SetActive(isShown && !drives);
        vehicleHUD.OrNull()?.SetActive(isShown && drives);
        speedContent.OrNull()?.SetActive(isShown && driven.currentVehicleHUDManager is { showVehicleSpeed: true, hasMotor: true });
        vehicleCursor.OrNull()?.Object.SetActive(isShown && isArmed);
        vehicleWeaponsSwipePosition.OrNull()?.Object.SetActive(isShown && isArmed && hasFingers);
    }
}
