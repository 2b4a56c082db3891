namespace Tarnwick.Game;

/// <summary>The list of keys, and the free cursor for panels in the cockpit.</summary>
public sealed class driverMenus : ComponentPart<vehicleHUDManager>
{
    /// <summary>The driver may free the cursor. That leads him to a view that shows the panels.</summary>
    public bool canUnlockCursor;

    /// <summary>To which he goes back from the panels; empty if he looked at them anyway.</summary>
    private string viewBefore = "";

    public bool cursorUnlocked => player.IsAlive() && player.isHeldBy(Owner);

    private menuPause? player => Owner.IKDrivingManager?.handover.driver?.pauseManager.OrNull();

    /// <summary>This vehicle doesn't allow what that key does in others.</summary>
    internal bool refuses(string action) => action switch
    {
        "Panels" or "Look With Free Cursor" => !canUnlockCursor || Owner.vehicleCameraManager is { hasPanels: false },
        "Driving View" or "Driving Zoom" when hasFixedView => true,
        "Eject" when !Owner.ejection.canEjectFromVehicle => true,
        "Self-Destruct" when !Owner.countdown.canUseSelfDestruct => true,
        "Engine" when !Owner.canSetTurnOnState => true,
        "Boost" when Owner.Get<motorVehicle>() is { MayBoost: false } && Owner.vehicleGravitymanager == null => true,
        "Jump In Vehicle" when Owner.Get<motorVehicle>() is { MayJump: false }
            and not carController { settings.canImpulseHoldingJump: true } => true,
        _ => isPressingPanels,
    };

    /// <summary>The level shows him from its own place, whatever he chooses here.</summary>
    private bool hasFixedView => Owner.IKDrivingManager?.handover.driver is { passengerPhysicallyOnVehicle: true, rig: { } rig }
        && !rig.modes.isCameraTypeFree();

    /// <summary>Buttons for fingers would lie over the panels.</summary>
    private bool isPressingPanels =>
        cursorUnlocked && Owner.IKDrivingManager?.handover.driver?.playerControllerManager is { playerInput.usingTouchControls: true };

    public void inputShowControlsMenu()
    {
        if (Owner.bars.getCurrentVehicleHUDInfo() is { } display)
        {
            display.openOrCloseControlsMenu(!display.controlsMenuOpened);
        }
    }

    public void inputUnLockCursor()
    {
        if (canUnlockCursor)
        {
            setUnlockCursorState(!cursorUnlocked);
        }
    }

    /// <summary>With a free cursor the view turns only while this is held.</summary>
    public void inputHoldOrReleaseSecondaryButton(bool holdingButton)
    {
        if (cursorUnlocked)
        {
            Owner.pauseOrPlayVehicleCamera(!holdingButton);
        }
    }

    public void setUnlockCursorState(bool state)
    {
        if (state == cursorUnlocked || player.OrNull() is not { } driver)
        {
            return;
        }

        if (!state)
        {
            disableUnlockedCursor();
        }
        else if (!driver.playerMenuActive && Owner.vehicleCameraManager is { } views && views.showPanels(out string before))
        {
            viewBefore = before;
            driver.hold(Owner, claims.cursor | claims.gamepadCursor | claims.hands | claims.pauseKey, close: disableUnlockedCursor);
            Owner.pauseOrPlayVehicleCamera(true);
        }
    }

    public void disableUnlockedCursor()
    {
        if (cursorUnlocked)
        {
            player!.letGo(Owner);
            Owner.pauseOrPlayVehicleCamera(false);
            string view = viewBefore;
            viewBefore = "";
            if (view.Length > 0)
            {
                Owner.vehicleCameraManager?.setCameraState(view);
            }
        }
    }
}
