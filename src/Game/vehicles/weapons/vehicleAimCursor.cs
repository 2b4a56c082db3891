namespace Tarnwick.Game;

/// <summary>The mark on the screen. In a view that the driver's hand doesn't turn, the hand moves it instead.</summary>
public sealed class vehicleAimCursor : ComponentPart<vehicleWeaponSystem>
{
    /// <summary>Pixels of the screen's design for each unit of the look.</summary>
    public float weaponCursorMovementSpeed = 20f;

    /// <summary>Where the hand doesn't turn the view it moves the cursor.</summary>
    public bool canRotateWeaponsWithNoCameraInput = true;

    /// <summary>The farthest from the middle, in units of the canvas; else the cursor goes all over the screen.</summary>
    public bool useWeaponCursorScreenLimit;
    public float weaponCursorHorizontalLimit;
    public float weaponCursorVerticalLimit;

    private Vector2 place;
    private double lastNeeded;

    /// <summary>The hand moves the cursor.</summary>
    public bool isAiming { get; private set; }

    private Vector2 canvasSize => Owner.driver?.pauseManager.OrNull()?.getMainCanvasSizeDelta() ?? new Vector2(1280f, 720f);

    private vehicleHUDInfo? display => Owner.hudManager?.getCurrentVehicleHUDInfo();

    private Image? mark => display.OrNull()?.vehicleCursor;

    internal void move()
    {
        playerCamera? rig = Owner.driver!.rig;
        bool wasAiming = isAiming;
        isAiming = canRotateWeaponsWithNoCameraInput && Owner.choice.currentWeapon is { fireWeaponForward: false }
            && (!(Owner.vehicleCameraManager?.isTurnedByHand ?? false)
                || rig.OrNull() is { cameraType: playerCamera.typeOfCamera.locked, isViewLent: false });
        if (!isAiming || wasAiming != isAiming)
        {
            place = Vector2.Zero;
        }

        if (isAiming && !Owner.isBusy && Owner.driver.playerControllerManager.OrNull()?.playerInput.OrNull() is { } hand)
        {
            Vector2 push = turningHand.lookRound(Scene, hand);
            Vector2 half = useWeaponCursorScreenLimit ? new(weaponCursorHorizontalLimit, weaponCursorVerticalLimit) : canvasSize * 0.48f;
            place = Vector2.Clamp(place + (push * weaponCursorMovementSpeed), -half, half);
        }

        if (mark is { } image && image.IsAlive())
        {
            image.Element.Offset = place;
            image.Enabled = Owner.choice.currentWeapon is not { disableWeaponCursorWhileNotShooting: true } weapon
                || Time.Now < lastNeeded + weapon.delayToDisableWeaponCursor;
        }
    }

    /// <summary>Somebody shoots, or has just taken the weapon.</summary>
    internal void wake() => lastNeeded = Time.Now;

    /// <summary>From the eye through the cursor.</summary>
    internal Ray findLine(Camera camera)
    {
        Vector2 part = new Vector2(0.5f) + (place / Vector2.Max(canvasSize, Vector2.One));
        Vector3 eye = camera.Transform.Position;
        return new Ray(eye, (camera.FromViewport(new Vector3(part, 10f)) - eye).Normalized());
    }

    internal void show(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        wake();
        if (mark is { } image && image.IsAlive())
        {
            Colour colour = weapon.useCustomReticleColor ? weapon.customReticleColor : display!.defaultVehicleCursorColor;
            image.Picture = weapon.useCustomReticle ? weapon.customReticle : display!.defaultVehicleCursor;
            (image.Colour, image.BorderColour) = image.Picture != null ? (colour, colour.WithAlpha(0f)) : (colour.WithAlpha(0f), colour);
            image.Element.Size = weapon.useCustomReticleSize ? weapon.customReticleSize : display!.defaultVehicleCursorSize;
        }
    }
}
