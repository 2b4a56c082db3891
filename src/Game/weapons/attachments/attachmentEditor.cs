namespace Tarnwick.Game;

/// <summary>Opens and closes the menu: it holds the player, shows the weapon, and gives everything back, whoever closes it.</summary>
[ActsOnce]
public sealed class attachmentEditor : ComponentPart<weaponAttachmentSystem>
{
    private const claims Held = claims.cursor | claims.gamepadCursor | claims.control | claims.headBob
        | claims.touchControls | claims.overlays | claims.smallMenu | claims.pauseKey;

    /// <summary>Also while nothing is mounted.</summary>
    public bool canEditWeaponWithoutAttchments = true;
    public bool disableHUDWhenEditingAttachments;

    private bool openedInFirstPerson;
    private bool changesView;
    private bool isPoseDue;

    public bool editingAttachments { get; private set; }

    /// <summary>One of a pair: the menus share the screen.</summary>
    public bool usingDualWeapon => Owner.weaponsManager is { usingDualWeapon: true };

    /// <summary>Seen through the eyes of the bearer.</summary>
    internal bool isFirstPerson => openedInFirstPerson || changesView;

    /// <summary>The weapon is where it can be looked at.</summary>
    internal bool isReady { get; private set; }

    /// <summary>Metres: at this height he holds the weapon out so far, and the camera looks at it from so far to its left.</summary>
    private const float Chest = 1.25f;
    private const float ArmsLength = 0.8f;
    private const float RoomForCamera = 0.95f;

    private IKWeaponSystem hands => Owner.IKWeaponManager!;

    public bool canBeOpened() => canEditWeaponWithoutAttchments || Owner.mounts.attachmentsActiveInWeapon;

    public void openOrCloseWeaponAttachmentEditor(bool state)
    {
        if (state == editingAttachments)
        {
            return;
        }

        editingAttachments = state;
        isReady = false;
        if (state)
        {
            openedInFirstPerson = Owner.weaponsManager?.isFirstPersonActive() ?? false;
            changesView = !openedInFirstPerson && (Owner.weaponsManager is { setFirstPersonForAttachmentEditor: true } || isNarrow());
            isPoseDue = changesView;
            Owner.menu.instantiateAttachmentIcons();
            hold();
        }

        pose(state);
        Owner.view.adjustThirdPersonCamera();
        Owner.sounds.playSound(state ? Owner.sounds.startEditWeaponSound : Owner.sounds.stopEditWeaponSound);
        showDisplays(!state);
        if (!state)
        {
            letGo();
        }
    }

    /// <summary>Ends it at once, without any motion.</summary>
    public void cancelWeaponAttachmentEditor()
    {
        if (editingAttachments)
        {
            editingAttachments = isReady = false;
            hands.stopEditAttachment();
            Owner.view.jumpBack();
            showDisplays(true);
            letGo();

            // Else the next press of the key would only close what is closed.
            Owner.weaponsManager?.cancelEditingWeaponAttachments();
        }
    }

    /// <summary>His arm or the camera would be in a wall. His own eyes have room everywhere.</summary>
    private bool isNarrow()
    {
        if (usingDualWeapon || Owner.playerCameraManager?.isCameraTypeFree() != true
            || Owner.weaponsManager?.playerManager is not { Transform: var body })
        {
            return false;
        }

        Vector3 chest = body.Position + (body.Up * Chest);
        return isWall(body.Forward * ArmsLength) || isWall((body.Forward * (ArmsLength * 0.5f)) - (body.Right * RoomForCamera));

        bool isWall(Vector3 way) =>
            Owner.Scene.Physics.LookWide(chest, 0.1f, way.Normalized(), out RayHit hit, way.Length()) && hit.Collider.IsFirm;
    }

    internal void watch()
    {
        if (!editingAttachments)
        {
            return;
        }

        if (!hands.carrying)
        {
            abandon();
        }
        else if (!isReady && !hands.moving && !Owner.view.movingCamera && hasView())
        {
            isReady = true;
            hold();
        }
    }

    /// <summary>The weapon leaves the hands, or the player wants to get out.</summary>
    internal void abandon()
    {
        if (editingAttachments)
        {
            Owner.weaponsManager?.cancelEditingWeaponAttachments();
            cancelWeaponAttachmentEditor();
        }
    }

    /// <summary>In first person the weapon follows only once the camera has arrived.</summary>
    private bool hasView()
    {
        if (!isFirstPerson || Owner.playerCameraManager is not { } rig || !rig.IsAlive())
        {
            return true;
        }

        if (!rig.isCameraPlacedInFirstPerson())
        {
            return false;
        }

        if (isPoseDue)
        {
            isPoseDue = false;
            hands.enableOrDisableEditAttachment(true);
            return false;
        }

        return true;
    }

    /// <summary>A view that has to change first stays free until then.</summary>
    private void hold() => Owner.pauseManager?.hold(
        Owner, Held | (changesView && !isReady ? claims.none : claims.view) | (disableHUDWhenEditingAttachments ? claims.hud : claims.none),
        menuName: "Player Weapons Manager", close: abandon);

    private void letGo()
    {
        Owner.menu.hide();
        Owner.hover.hide();
        Owner.pauseManager?.letGo(Owner);
        if (changesView)
        {
            changesView = false;
            Owner.powersManager?.changeCameraToThirdOrFirstView();
        }
    }

    private void pose(bool state)
    {
        if (changesView)
        {
            if (state)
            {
                Owner.powersManager?.changeCameraToThirdOrFirstView();
            }
            else
            {
                hands.stopEditAttachment();
            }
        }
        else if (openedInFirstPerson || Owner.view.canUseSmoothTransition())
        {
            hands.enableOrDisableEditAttachment(state);
        }
        else
        {
            hands.quickEnableOrDisableEditAttachment(state);
        }
    }

    private void showDisplays(bool state)
    {
        Owner.weaponSystem?.enableHUD(state);
        Owner.weaponsManager?.enableOrDisableGeneralWeaponCursor(state);
    }
}
