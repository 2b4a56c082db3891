namespace Tarnwick.Game;

/// <summary>Weapons are dragged from the list of slots onto the bar, within the bar, and out of it.</summary>
public sealed class inventoryWeaponDragging : ComponentPart<inventoryManager>
{
    public bool useDragDropWeaponSlots;

    /// <summary>Seconds until a held weapon shows under the pointer.</summary>
    public float timeToDrag = 0.5f;

    /// <summary>What shows there.</summary>
    public SceneObject? weaponSlotToMove;

    private readonly pointedWidget pointed = new();
    private readonly draggedPicture dragged = new();
    private int finger;
    private inventoryInfo? fromList;
    private secondaryWeaponSlotInfo? fromBar;

    private bool isDragging => fromList != null || fromBar != null;

    internal void follow()
    {
        if (!useDragDropWeaponSlots || Owner.examination.examiningObject)
        {
            return;
        }

        foreach (Touch touch in fingers.of(Owner.playerInput, Scene))
        {
            if (touch.Phase == TouchPhase.Began && !isDragging)
            {
                take(touch);
            }
            else if (isDragging && touch.FingerId == finger)
            {
                move(touch);
            }
        }
    }

    internal void stop()
    {
        fromList = null;
        fromBar = null;
        weaponSlotToMove.OrNull()?.SetActive(false);
    }

    private void take(Touch touch)
    {
        finger = touch.FingerId;
        Texture? picture = null;
        if (pointed.find<inventoryWeaponSlotElement>(Scene, touch.Position)?.secondarySlotInfo is { slotActive: true } slot)
        {
            fromBar = slot;
            picture = (slot.dualWeaponSlotActive ? slot.dualLeftWeaponIcon : slot.weaponIcon).OrNull()?.Texture;
        }
        else if (pointed.find<inventoryMenuIconElement>(Scene, touch.Position) is { } icon)
        {
            fromList = Owner.slots.inventoryList.Find(
                slot => slot is { isEmpty: false, canBeEquiped: true, isWeapon: true } && slot.menuIconElement == icon);
            picture = fromList?.icon;
        }

        dragged.hold(picture, Scene.Interface.Now);
    }

    private void move(Touch touch)
    {
        if (touch.Phase == TouchPhase.Ended)
        {
            checkDroppedWeaponSlot(touch.Position);
            stop();
        }
        else
        {
            dragged.follow(weaponSlotToMove, touch, Scene.Interface.Now, timeToDrag);
        }
    }

    private void checkDroppedWeaponSlot(Vector2 place)
    {
        secondaryWeaponSlotInfo? target = pointed.find<inventoryWeaponSlotElement>(Scene, place)?.secondarySlotInfo;
        if (fromBar is { dualWeaponSlotActive: true } pair)
        {
            if (target == pair)
            {
                // Nobody dragged it anywhere.
                return;
            }

            Owner.weaponPairs.part(pair);
            Scene.Interface.SoundClick();
        }
        else if (fromBar is { } slot)
        {
            dropFromBar(slot, target);
        }
        else if (target != null)
        {
            dropFromList(fromList!, target);
        }
    }

    private void dropFromBar(secondaryWeaponSlotInfo slot, secondaryWeaponSlotInfo? target)
    {
        Scene.Log.Detail("dragged from weapon slot to unequip or change weapon");
        if (target == slot)
        {
            Scene.Log.Detail("moving weapon slot to the same place, nothing to do");
            return;
        }

        Scene.Interface.SoundClick();
        if (target == null)
        {
            Scene.Log.Detail("dragged from Weapon List to unequip weapon");
            Owner.weaponsManager?.unequipWeapon(slot.Name, false);
            Owner.weaponSlots.remove(slot.Name);
        }
        else if (slot.weaponInventoryInfo is { } weapon)
        {
            Scene.Log.Detail($"weaponn slot {slot.Name} changed to replace {target.Name}");
            if (target.slotActive)
            {
                unequipAll(target);
            }

            slot.clear();
            Owner.weaponSlots.fill(target, weapon);
            Owner.weaponsManager?.selectWeaponByName(weapon.Name, true);
        }
    }

    private void unequipAll(secondaryWeaponSlotInfo target)
    {
        string left = target.leftWeaponName;
        Owner.weaponsManager?.unequipWeapon(target.Name, false);
        if (left.Length > 0)
        {
            Owner.weaponsManager?.unequipWeapon(left, false);
        }
    }

    private void dropFromList(inventoryInfo weapon, secondaryWeaponSlotInfo target)
    {
        Scene.Log.Detail("dragged from Inventory List to equip weapon");
        bool isHalf = Owner.weaponSlots.findHolding(weapon.Name) is { dualWeaponSlotActive: true };
        if (target.dualWeaponSlotActive || isHalf)
        {
            string where = target.dualWeaponSlotActive ? "" : " in another slot";
            Scene.Log.Detail(
                $"The weapon slot where you are trying to combine the weapon {weapon.Name} is already active as dual weapon slot{where}");
            Owner.usingDevicesManager?.messages.soundRefusal();
            return;
        }

        Scene.Interface.SoundClick();
        Owner.weaponSlots.remove(weapon.Name);
        if (target.slotActive)
        {
            Owner.weaponPairs.form(target, weapon);
        }
        else
        {
            Owner.weaponSlots.fill(target, weapon);
            Owner.selection.choose(weapon);
            Owner.equipping.equipCurrentObject();
        }

        Owner.selection.showMark();
        Owner.selection.showSelected();
        Scene.Log.Detail("dropped correctly");
    }
}
