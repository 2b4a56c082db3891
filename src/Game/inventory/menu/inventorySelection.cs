/*
 * Keeps one chosen slot and brings the menu in line with it: the mark on its icon, the name and
 * description, the tint of the action buttons and the model in the preview. A press goes through
 * getPressedButton, which chooses, marks, tells the combining part and then shows; choose only
 * sets the slot and leaves the display as it is. Units are also spent here, and a slot that runs
 * empty is reset and, if it was the chosen one, deselected.
 */
namespace Tarnwick.Game;

/// <summary>The slot that the player chose, what is told about it, and what can be done with it.</summary>
public sealed class inventorySelection : ComponentPart<inventoryManager>
{
    public Text? currentObjectName;
    public Text? currentObjectInfo;
    public ScrollBar? inventorySlotsScrollbar;
    public ScrollBar? inventoryObjectInforScrollbar;
    public SceneObject? equipButton;
    public SceneObject? unequipButton;
    public Image? useButtonImage;
    public Image? equipButtonImage;
    public Image? unequipButtonImage;
    public Image? dropButtonImage;
    public Image? dropAllUnitsObjectButtonImage;
    public Image? discardButtonImage;
    public Image? combineButtonImage;
    public Image? examineButtonImage;
    public Colour buttonUsable = new(0f, 0f, 0f, 0f);
    public Colour buttonNotUsable = new(0f, 0f, 0f, 0f);

    private inventoryMenuIconElement? markedIcon;

    public inventoryInfo? currentInventoryObject { get; private set; }

    /// <summary>Somebody pressed the icon of a slot.</summary>
    public void getPressedButton(SceneObject buttonObj)
    {
        inventoryInfo? slot = Owner.slots.inventoryList.Find(slot => slot.button.IsAlive() && slot.button.Object == buttonObj);
        // A second press on the marked slot only moves the focus on to its actions. The mark is
        // compared as well, because choose can set a slot without marking it, and then the press
        // has to go the whole way.
        if (slot == null || (slot == currentInventoryObject && markedIcon == slot.menuIconElement))
        {
            goToActions(slot);
            return;
        }

        Owner.chooser.resetAndDisableNumberOfObjectsToUseMenu();
        inventoryInfo? before = currentInventoryObject;
        // Read before combineIfAsked, so that the focus below depends on how things stood when the
        // slot was pressed.
        bool isMeantToCombine = Owner.combining.combiningObjects;
        currentInventoryObject = slot;
        showMark();
        Owner.combining.remember(before, slot);
        showSelected();
        Owner.combining.combineIfAsked();
        if (!isMeantToCombine)
        {
            goToActions(slot);
        }
    }

    public void setMenuIconElementPressedState(bool state)
    {
        // The old mark goes out first, while markedIcon still points to it; the chosen slot may
        // have another icon by now.
        markedIcon.OrNull()?.pressedIcon.OrNull()?.SetActive(false);
        markedIcon = state ? currentInventoryObject?.menuIconElement.OrNull() : null;
        markedIcon.OrNull()?.pressedIcon.OrNull()?.SetActive(true);
    }

    /// <summary>Shows either the button to equip or the one to unequip.</summary>
    public void setEquipButtonState(bool state)
    {
        equipButton.OrNull()?.SetActive(state);
        unequipButton.OrNull()?.SetActive(!state);
        tint(equipButtonImage, state);
        tint(unequipButtonImage, !state);
    }

    public void disableCurrentObjectInfo() => tell(null);

    /// <summary>Makes the slot empty.</summary>
    public void removeButton(inventoryInfo currentObj)
    {
        currentObj.resetInventoryInfo();
        if (currentObj == currentInventoryObject)
        {
            clear();
        }
    }

    /// <summary>Without anything to see: devices and the weapons' owner choose what they need.</summary>
    internal void choose(inventoryInfo? slot) => currentInventoryObject = slot;

    internal void clear()
    {
        currentInventoryObject = null;
        Owner.preview.disableObjectRotation();
        Owner.preview.destroyObjectInCamera();
        setMenuIconElementPressedState(false);
        disableCurrentObjectInfo();
    }

    /// <summary>Takes units out of a slot. The last one leaves the hands, too, whoever gets it.</summary>
    internal void spend(inventoryInfo slot, int units)
    {
        // Checked before the units are taken, as removeButton resets an emptied slot afterwards.
        // Of 3 units, taking 3 unequips the weapon, while taking 2 leaves it in the hands.
        if (units >= slot.amount && slot is { isEquiped: true, isWeapon: true })
        {
            Scene.Log.Detail(slot.Name);
            Owner.equipping.unequip(slot);
        }

        slot.amount -= units;
        if (slot.isEmpty)
        {
            removeButton(slot);
        }
        else
        {
            slot.menuIconElement.OrNull()?.show(slot);
        }
    }

    /// <summary>What is missing in this slot comes from others with the same.</summary>
    internal void spendOfAll(inventoryInfo slot, int units)
    {
        // Kept apart because spend may reset the slot on the way. With 5 wanted, 3 here and 4 in
        // another slot, the loop takes 3, then 2. If no slot is left, it ends with the rest
        // untaken.
        SceneObject? kind = slot.inventoryGameObject;
        for (inventoryInfo? next = slot; next != null && units > 0; next = Owner.slots.findHolding(kind))
        {
            int taken = Math.Min(units, next.amount);
            units -= taken;
            spend(next, taken);
        }
    }

    /// <summary>Slots may have got another place since.</summary>
    internal void showMark() => setMenuIconElementPressedState(Owner.menu.inventoryOpened && currentInventoryObject != null);

    internal void showSelected()
    {
        tell(currentInventoryObject);
        // With nothing chosen, the texts are emptied and the picture is hidden, but the model
        // stays; clear is what removes it.
        if (currentInventoryObject is { } selected)
        {
            Owner.preview.show(selected.inventoryGameObject, Owner.findCatalogue()?.findInventoryObject(selected.inventoryGameObject));
        }
    }

    internal void scrollToTop()
    {
        inventorySlotsScrollbar.OrNull()?.Value = 1f;
        inventoryObjectInforScrollbar.OrNull()?.Value = 1f;
    }

    /// <summary>Whoever has no pointer chooses another slot.</summary>
    internal void goToSlots()
    {
        if (hasNoPointer)
        {
            Scene.Interface.Focus(currentInventoryObject?.button.OrNull(), isSeen: true);
        }
    }

    /// <summary>
    /// Without a pause manager this is false, so the focus is left alone.
    /// </summary>
    private bool hasNoPointer => Owner.pauseManager is { } menus && Scene.Interface.ShowsFocusOf(menus.findDevices());

    /// <summary>Whoever has no pointer and presses a slot wants to do something with what is in it.</summary>
    private void goToActions(inventoryInfo? slot)
    {
        if (slot is { isEmpty: false } && hasNoPointer)
        {
            // The first action that fits: use, then examine for what cannot be equipped, otherwise
            // whichever of equip and unequip applies now.
            Image? first = slot.canBeUsed ? useButtonImage
                : !slot.canBeEquiped ? examineButtonImage : slot.isEquiped ? unequipButtonImage : equipButtonImage;
            Scene.Interface.Focus(first.OrNull()?.Object.GetInParents<Button>(), isSeen: true);
        }
    }

    private void tell(inventoryInfo? slot)
    {
        bool isThing = slot?.inventoryGameObject.IsAlive() == true;
        currentObjectName.OrNull()?.Value = slot?.Name ?? "";
        currentObjectInfo.OrNull()?.Value = slot?.objectInfo ?? "";
        inventoryObjectInforScrollbar.OrNull()?.Value = 1f;
        bool canBeEquiped = slot?.canBeEquiped == true;
        // Has to come before the tint below: for no slot, or a thing that cannot be equipped, it
        // shows the equip button as usable, and the next line turns that to not usable.
        setEquipButtonState(!canBeEquiped || !slot!.isEquiped);
        tint(equipButtonImage, canBeEquiped && !slot!.isEquiped);
        tint(useButtonImage, slot?.canBeUsed == true);
        tint(dropButtonImage, slot?.canBeDropped == true);
        tint(dropAllUnitsObjectButtonImage, isThing);
        tint(discardButtonImage, slot?.canBeDiscarded == true);
        tint(combineButtonImage, slot?.canBeCombined == true);
        tint(examineButtonImage, isThing);
        Owner.preview.showPicture(isThing);
    }

    /// <summary>Keys and gamepads go past buttons that do nothing.</summary>
    private void tint(Image? image, bool isUsable)
    {
        if (image.IsAlive())
        {
            image.Colour = isUsable ? buttonUsable : buttonNotUsable;
            image.Object.GetInParents<Button>()?.IsInteractable = isUsable;
        }
    }
}
