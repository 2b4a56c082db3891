namespace Tarnwick.Game;

/// <summary>The bar of quick slots lies in the menu. Outside it shows always, or for a moment when the weapon changes.</summary>
public sealed class inventoryWeaponBar : ComponentPart<inventoryManager>
{
    private const float GapAboveBar = 10f;

    public bool showWeaponSlotsWhenChangingWepaons = true;
    public bool showWeaponSlotsAlways;
    public Transform? weaponSlotsParentOnInventory;
    public Transform? weaponSlotsParentOutOfInventory;
    public float showWepaonSlotsParentDuration = 1f;
    public float weaponSlotsParentScale = 0.7f;

    /// <summary>Moves to the slot that was chosen.</summary>
    public SceneObject? slotWeaponSelectedIcon;
    public bool setWeaponSlotsAlphaValueOutOfInventory;
    public float weaponSlotsAlphaValueOutOfInventory;

    private Routine? showing;
    private bool isWanted = true;

    private bool isUsed => Owner.weaponSlots.storePickedWeaponsOnInventory && Owner.weaponSlots.inventoryWeaponsSlots.IsAlive();

    /// <summary>Shows or hides the quick slots outside the inventory.</summary>
    public void enableOrDisableWeaponSlotsParentOutOfInventory(bool state)
    {
        isWanted = state;
        giveWay();
    }

    /// <summary>Outside the inventory it belongs to the game: it would lie over the buttons of menus.</summary>
    internal void giveWay()
    {
        bool isCovered = Owner.pauseManager is { gamePaused: true } or { dead: true }
            || Owner.playerControllerManager?.isFree(claims.overlays | claims.hud) == false;
        weaponSlotsParentOutOfInventory.OrNull()?.Object.SetActive(isWanted && !isCovered);
    }

    public void checkToEnableOrDisableWeaponSlotsParentOutOfInventory(bool state)
    {
        if (showWeaponSlotsAlways)
        {
            enableOrDisableWeaponSlotsParentOutOfInventory(state);
        }
    }

    /// <summary>Another weapon was selected: shows the bar for a moment.</summary>
    /// <param name="weaponSlotIndex">The number key of the weapon.</param>
    public void showWeaponSlotsParentWhenWeaponSelected(int weaponSlotIndex)
    {
        if (showWeaponSlotsWhenChangingWepaons && isUsed && !Owner.menu.inventoryOpened
            && Owner.weaponSlots.atKey(weaponSlotIndex) is { } slot)
        {
            stopShowWeaponSlotsParentWhenWeaponSelectedCoroutuine();
            showing = StartRoutine(showFor(weaponSlotIndex, slot));
        }
    }

    public void stopShowWeaponSlotsParentWhenWeaponSelectedCoroutuine() => StopRoutine(showing);

    public void updateWeaponCurrentlySelectedIcon(int weaponSlotIndex, bool activeCurrentWeaponSlot)
    {
        disableCurrentlySelectedIcon();
        if (activeCurrentWeaponSlot && Owner.weaponsManager?.checkIfWeaponsAvailable() == true)
        {
            Owner.weaponSlots.atKey(weaponSlotIndex)?.weaponCurrentlySelectedIcon.OrNull()?.SetActive(true);
        }
    }

    public void disableCurrentlySelectedIcon()
    {
        foreach (secondaryWeaponSlotInfo slot in Owner.weaponSlots.secondaryWeaponSlotInfoList)
        {
            slot.weaponCurrentlySelectedIcon.OrNull()?.SetActive(false);
        }
    }

    public void moveWeaponSlotsOutOfInventory() =>
        place(weaponSlotsParentOutOfInventory, weaponSlotsParentScale, weaponSlotsAlphaValueOutOfInventory);

    public void moveWeaponSlotsToInventory()
    {
        place(weaponSlotsParentOnInventory, 1f, 1f);
        slotWeaponSelectedIcon.OrNull()?.SetActive(false);
    }

    public void setWeaponSlotsBackgroundColorAlphaValue(float newAlphaValue)
    {
        foreach (secondaryWeaponSlotInfo slot in Owner.weaponSlots.secondaryWeaponSlotInfoList)
        {
            if (slot.backgroundImage.IsAlive())
            {
                slot.backgroundImage.Colour = slot.backgroundImage.Colour.WithAlpha(newAlphaValue);
            }
            else
            {
                slot.slot.OrNull()?.Get<Button>()?.FaceOpacity = newAlphaValue;
            }
        }
    }

    /// <summary>The list of things ends above the bar.</summary>
    internal void begin()
    {
        if (isUsed && weaponSlotsParentOnInventory.OrNull()?.Object.Get<Element>() is { } bar
            && Owner.icons.inventoryListContent.OrNull()?.GetInParents<ScrollView>() is { } list)
        {
            Vector2 taken = new(0f, bar.Size.Y + GapAboveBar);
            list.Element.Size -= taken;
            list.VerticalBar.OrNull()?.Element.Size -= taken;
        }
    }

    /// <summary>The menu opens or closes.</summary>
    internal void followMenu(bool isOpen)
    {
        if (!isUsed)
        {
            return;
        }

        stopShowWeaponSlotsParentWhenWeaponSelectedCoroutuine();
        if (isOpen)
        {
            moveWeaponSlotsToInventory();
            disableCurrentlySelectedIcon();
        }
        else if (showWeaponSlotsAlways)
        {
            moveWeaponSlotsOutOfInventory();
            updateWeaponCurrentlySelectedIcon(Owner.weaponsManager?.currentWeaponSystem.OrNull()?.getWeaponNumberKey() ?? -1, true);
        }
    }

    private IEnumerator<Wait> showFor(int key, secondaryWeaponSlotInfo slot)
    {
        moveWeaponSlotsOutOfInventory();
        updateWeaponCurrentlySelectedIcon(key, true);
        yield return Wait.NextFrame;
        if (slotWeaponSelectedIcon.IsAlive() && slot.weaponSlotSelectedIconPosition.IsAlive())
        {
            slotWeaponSelectedIcon.SetActive(true);
            slotWeaponSelectedIcon.Transform.LocalScale = new Vector3(weaponSlotsParentScale, weaponSlotsParentScale, 1f);
            slotWeaponSelectedIcon.Transform.Position = slot.weaponSlotSelectedIconPosition.Position;
        }

        yield return Wait.Seconds(showWepaonSlotsParentDuration);
        slotWeaponSelectedIcon.OrNull()?.SetActive(false);
        if (!showWeaponSlotsAlways)
        {
            moveWeaponSlotsToInventory();
        }
    }

    /// <summary>Many slots shrink until all of them have room in the window.</summary>
    private float fit(Transform parent, SceneObject bar)
    {
        float room = parent.Object.Get<Element>()?.Size.X ?? 0f, step = bar.Get<LayoutList>()?.Spacing ?? 0f, needed = -step;
        foreach (secondaryWeaponSlotInfo slot in Owner.weaponSlots.secondaryWeaponSlotInfoList)
        {
            needed += step + (slot.slot.OrNull()?.Get<Element>()?.Size.X ?? 0f);
        }

        return room > 0f && needed > room ? room / needed : 1f;
    }

    private void place(Transform? parent, float scale, float opacity)
    {
        if (parent.IsAlive() && Owner.weaponSlots.inventoryWeaponsSlots.OrNull() is { } bar)
        {
            bar.Transform.SetParent(parent, keepPose: false);
            scale *= parent == weaponSlotsParentOnInventory ? fit(parent, bar) : 1f;
            bar.Transform.LocalScale = new Vector3(scale, scale, 1f);
            if (setWeaponSlotsAlphaValueOutOfInventory)
            {
                setWeaponSlotsBackgroundColorAlphaValue(opacity);
            }
        }
    }
}
