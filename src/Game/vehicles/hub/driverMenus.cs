namespace Tarnwick.Game;

/// <summary>The list of keys, and the free cursor for panels in the cockpit.</summary>
public sealed class driverMenus : ComponentPart<vehicleHUDManager>
{
    /// <summary>The driver may free the cursor, in views that allow it.</summary>
    public bool canUnlockCursor;

    public bool cursorUnlocked => player.IsAlive() && player.isHeldBy(Owner);

    private menuPause? player => Owner.IKDrivingManager?.handover.driver?.pauseManager.OrNull();

    /// <summary>This vehicle doesn't allow what that key does in others.</summary>
    internal bool refuses(string action) => action switch
    {
        "Panels" or "Look With Free Cursor" => !canUnlockCursor,
        "Eject" => !Owner.ejection.canEjectFromVehicle,
        "Self-Destruct" => !Owner.countdown.canUseSelfDestruct,
        "Engine" => !Owner.canSetTurnOnState,
        _ => false,
    };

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
        else if (!driver.playerMenuActive && Owner.vehicleCameraManager is { canUnlockCursor: true })
        {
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
        }
    }
}
