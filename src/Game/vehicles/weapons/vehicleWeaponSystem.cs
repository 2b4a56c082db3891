namespace Tarnwick.Game;

/// <summary>
/// The weapons of a vehicle, one of which the driver has at hand. Their shots, beams and marks are those of all weapons; only where they
/// point is the vehicle's own: along the driver's eyes, or where his cursor is when the view doesn't turn.
/// </summary>
[Order(96)]
public sealed partial class vehicleWeaponSystem : Component
{
    public bool weaponsEnabled = true;
    public List<vehicleWeapons> weapons = [];
    public AudioSource? weaponsEffectsSource;

    /// <summary>What shots hit.</summary>
    public LayerMask layer = LayerMask.Of(0);
    public LayerMask targetForScorchLayer;

    [Partner] public vehicleHUDManager? hudManager { get => field.OrNull(); set; }
    [Partner] public inputActionManager? actionManager { get => field.OrNull(); set; }
    [Partner] public vehicleCameraController? vehicleCameraManager { get => field.OrNull(); set; }
    [Partner] public Rigidbody? mainRigidbody { get => field.OrNull(); set; }

    [Part] internal readonly vehicleWeaponChoice choice = new();
    [Part] internal readonly vehicleMagazine magazine = new();
    [Part] internal readonly vehicleAim aim = new();
    [Part] internal readonly vehicleAimCursor cursor = new();
    [Part] internal readonly vehicleTurret turret = new();
    [Part] internal readonly throwPreview preview = new();
    [Part] internal readonly vehicleTrigger trigger = new();
    [Part] internal readonly vehicleMuzzles muzzles = new();
    [Part] internal readonly throwingArm arm = new();
    [Part] internal readonly vehicleLocking locking = new();

    /// <summary>Somebody is at the wheel who can fire.</summary>
    public bool weaponsActivate => weaponsEnabled && !areLocked && driver != null;

    /// <summary>An event took them out of this driver's hands.</summary>
    internal bool areLocked { get; set; }

    internal passengerComponents? driver =>
        hudManager?.IKDrivingManager?.handover.driver is { isPlayer: true } player ? player : null;

    /// <summary>A menu lies before the driver's eyes, or his hand is at a panel.</summary>
    internal bool isBusy => hudManager is { menus.cursorUnlocked: true }
        || (driver?.pauseManager.OrNull()?.playerMenuActive ?? false) || (actionManager?.gameCurrentlyPaused ?? false);

    /// <summary>A driver took the weapons, or left them.</summary>
    internal void changeWeaponState(bool state)
    {
        trigger.letGo();
        if (state)
        {
            choice.show();
        }
        else
        {
            preview.hide();
        }
    }

    protected override void OnStart()
    {
        foreach (vehicleWeapons weapon in weapons)
        {
            weapon.ammunition.begin();
        }

        hudManager?.ride.load(weapons);
        choice.prepare();
    }

    /// <summary>After the view has turned, and before it is seen.</summary>
    protected override void OnAfterFrame()
    {
        muzzles.darken();
        if (weaponsActivate)
        {
            choice.takeFirst();
        }

        if (!weaponsActivate || choice.currentWeapon == null)
        {
            turret.rest();
            return;
        }

        choice.readKeys();
        choice.readSwipe();
        cursor.move();
        aim.find();
        turret.turn();
        preview.draw();
        locking.look();
        trigger.advance();
        trigger.showLoaded();
    }
}
