namespace Tarnwick.Game;

/// <summary>While the character holds a pair, the wheel picks one weapon for each hand.</summary>
public sealed class wheelHands : ComponentPart<weaponListManager>
{
    /// <summary>Where the wheel stands while it picks for that hand.</summary>
    public Element? rightHandWheelPosition;
    public Element? leftHandWheelPosition;

    /// <summary>Shown for the right hand, and mirrored for the left.</summary>
    public Element? dualHandIcon;

    private wheelSlots.weaponSlotInfo? closestRightSlot;
    private wheelSlots.weaponSlotInfo? closestLeftSlot;

    private bool picksPair;

    /// <summary>The character holds a pair, or is about to choose one.</summary>
    public bool usingDualWepaon => picksPair || Owner.weaponsManager is { usingDualWeapon: true };

    public bool selectingRightWeapon { get; private set; }

    public void setSelectingWeaponState(bool state) => picksPair = state;

    public void setRightOrLeftWeapon(bool state)
    {
        if (!Owner.selectingWeapon || !Owner.weapons.moreThanOneWeaponAvailable())
        {
            return;
        }

        picksPair = true;
        selectingRightWeapon = state;
        place((state ? rightHandWheelPosition : leftHandWheelPosition).OrNull()?.Offset ?? Vector2.Zero);
        dualHandIcon.OrNull()?.Object.SetActive();
        if (dualHandIcon.IsAlive())
        {
            dualHandIcon.Transform.LocalEulerAngles = new Vector3(0f, state ? 0f : 180f, 0f);
        }
    }

    /// <summary>While the wheel is open, the button that fires the right one or the left one of a pair chooses for that hand.</summary>
    public void inputChooseHand(bool isRight)
    {
        if (usingDualWepaon)
        {
            setRightOrLeftWeapon(isRight);
        }
    }

    internal void begin()
    {
        place(Vector2.Zero);
        dualHandIcon.OrNull()?.Object.SetActive(false);
        if (usingDualWepaon)
        {
            setRightOrLeftWeapon(true);
        }
    }

    internal void pick(wheelSlots.weaponSlotInfo slot)
    {
        if (usingDualWepaon)
        {
            (closestRightSlot, closestLeftSlot) = selectingRightWeapon ? (slot, closestLeftSlot) : (closestRightSlot, slot);
        }
    }

    /// <summary>True if a pair was picked. A hand without a pick keeps what it holds.</summary>
    internal bool takePair()
    {
        if (!usingDualWepaon || (closestRightSlot == null && closestLeftSlot == null))
        {
            return false;
        }

        bool hasPair = Owner.weapons.usingDualWeapon;
        string right = closestRightSlot?.Name ?? (hasPair ? Owner.weapons.currentRighWeaponName : Owner.weapons.currentWeaponName);
        string left = closestLeftSlot?.Name ?? (hasPair ? Owner.weapons.currentLeftWeaponName : Owner.weapons.currentWeaponName);
        if (right == left)
        {
            Scene.Log.Info(
                "the player is trying to use the same weapon on both slots or hasn't selected two weapons in the weapons wheel menu");
            return false;
        }

        if (!hasPair || right != Owner.weapons.currentRighWeaponName || left != Owner.weapons.currentLeftWeaponName)
        {
            Owner.weapons.changeDualWeapons(right, left);
            Owner.weapons.updateWeaponSlotInfo();
            Owner.ring.mark(null);
        }

        return true;
    }

    internal void markCurrent()
    {
        string current = Owner.weapons.currentWeaponName;
        Owner.ring.mark(usingDualWepaon ? null : Owner.slots.weaponSlotInfoList.Find(slot => slot.slotActive && slot.Name == current));
        Owner.ring.name(current);
    }

    internal void forget() => (closestRightSlot, closestLeftSlot, selectingRightWeapon, picksPair) = (null, null, false, false);

    private void place(Vector2 offset)
    {
        if (Owner.completeWeaponsWheel.OrNull()?.Get<Element>() is { } wheel)
        {
            wheel.Offset = offset;
        }
    }
}
