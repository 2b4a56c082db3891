/*
 * Lays the enabled powers out in a circle of slots and keeps a slot's number and its power's key
 * the same. The slots are copied once by make; updateSlotsInfo then empties them, sets their
 * angles and deals the powers out anew, either by their own keys or closed up in key order. The
 * keys are kept in the powers themselves, so they outlast the emptying and each layout starts from
 * the last. The editor asks for a new layout when it opens, closes or has dropped a power.
 */
namespace Tarnwick.Game;

/// <summary>Which power lies where on the wheel: each at the number of its key.</summary>
public sealed class powerRing : ComponentPart<powersListManager>
{
    /// <summary>The slot that all others are copies of.</summary>
    public SceneObject? powerListWheelElement;
    public Transform? powersSlotsWheel;
    public Text? currentPowerNameText;
    [Within(1, 40)] public int numberOfPowerSlots = 8;

    /// <summary>Only as many slots as there are powers.</summary>
    public bool adjustSlotNumberToAmountOfPowers;

    /// <summary>
    /// The index is the place, and the layout gives the slot at index 0 the key 1, so make has to
    /// fill this before anything is laid out.
    /// </summary>
    public List<powerSlotInfo> powerSlotInfoList { get; } = [];

    /// <summary>How many slots are shown.</summary>
    public int numberOfCurrentPowers { get; private set; }

    /// <summary>Degrees between two slots.</summary>
    public float anglePerSlot { get; private set; }

    private List<otherPowers.Powers> powers => Owner.powers.shootsettings.powersList;

    /// <summary>Lays the wheel out anew.</summary>
    public void updateSlotsInfo(bool isEditingPowers)
    {
        // While the player arranges, powers put aside count too. With an adjusting wheel, five in
        // the list and three at hand, five slots are shown and two stay empty to drop on.
        int wanted = isEditingPowers ? Owner.editor.numberOfEnabledPowers : Owner.powers.getNumberOfPowersAvailable();
        numberOfCurrentPowers = adjustSlotNumberToAmountOfPowers ? Math.Clamp(wanted, 1, powerSlotInfoList.Count) : powerSlotInfoList.Count;
        // Eight slots lie 45 degrees apart, so the third, place 2, is shown at 90.
        anglePerSlot = 360f / Math.Max(numberOfCurrentPowers, 1);
        for (int place = 0; place < powerSlotInfoList.Count; place++)
        {
            powerSlotInfo slot = powerSlotInfoList[place];
            // Set before the slot is filled, since the key text is worked out from it. Emptying
            // with null leaves the numberKey of the powers alone, and spread needs that to put
            // them back.
            slot.numberKey = place + 1;
            assignPowerToSlot(null, slot, false);
            if (place < numberOfCurrentPowers)
            {
                slot.show(place * anglePerSlot);
            }
            else
            {
                slot.hide();
            }
        }

        spread();
        // Only after spread: the search skips slots without an assigned power, and the loop above
        // has just cleared them all.
        updateCurrentSelectedPowerSlotIcon();
    }

    /// <summary>Shows a power in a slot, whose number becomes its key; null empties the slot.</summary>
    public void assignPowerToSlot(otherPowers.Powers? currentPowerToAssign, powerSlotInfo powerSlotToUse, bool slotWithPowerAssigned)
    {
        powerSlotToUse.fill(currentPowerToAssign);
        powerSlotToUse.slotWithPowerAssigned = slotWithPowerAssigned;
        if (currentPowerToAssign != null)
        {
            // Overwrites the power's former key, so one that had to move keeps its new place at
            // the next layout.
            currentPowerToAssign.numberKey = powerSlotToUse.numberKey;
            currentPowerToAssign.powerAssigned = slotWithPowerAssigned;
        }
    }

    /// <summary>Whether that power lies on the wheel already.</summary>
    public bool checkDuplicatedSlot(string powerName) =>
        powerSlotInfoList.Exists(slot => slot.slotWithPowerAssigned && slot.Name == powerName);

    /// <summary>Marks what the character has in hand.</summary>
    public void updateCurrentSelectedPowerSlotIcon()
    {
        string current = Owner.powers.currentPower?.Name ?? "";
        powerSlotInfo? selected = powerSlotInfoList.Find(slot => slot.slotWithPowerAssigned && slot.Name == current);
        Owner.ring.mark(selected);
        Owner.ring.name(selected?.Name ?? "");
    }

    internal void make()
    {
        foreach (SceneObject slot in Owner.ring.make(powerListWheelElement, powersSlotsWheel, numberOfPowerSlots, "Power Slot"))
        {
            if (slot.Get<powerSlotElement>() is { } element)
            {
                powerSlotInfoList.Add(element.slotInfo);
            }
        }
    }

    /// <summary>Whoever finds his place taken, or has none, takes the next free one.</summary>
    private void spread()
    {
        if (adjustSlotNumberToAmountOfPowers)
        {
            closeRanks();
            return;
        }

        // Whoever can keep his place does so before anybody without one is served. If A and B both
        // have key 3 and C has 0, A keeps slot 3, then B gets slot 1 and C slot 2.
        foreach (otherPowers.Powers power in powers)
        {
            power.powerAssigned = false;
            int place = power.numberKey - 1;
            if (power.powerEnabled && place >= 0 && place < numberOfCurrentPowers && !powerSlotInfoList[place].slotWithPowerAssigned)
            {
                assignPowerToSlot(power, powerSlotInfoList[place], true);
            }
        }

        // Never has to go back, because slots are only filled here. When it reaches the end, the
        // remaining powers stay unassigned with their old keys.
        int free = 0;
        foreach (otherPowers.Powers power in powers)
        {
            if (!power.powerEnabled || power.powerAssigned)
            {
                continue;
            }

            while (free < numberOfCurrentPowers && powerSlotInfoList[free].slotWithPowerAssigned)
            {
                free++;
            }

            if (free < numberOfCurrentPowers)
            {
                assignPowerToSlot(power, powerSlotInfoList[free], true);
            }
        }
    }

    /// <summary>Where there are no empty places they lie in the order of their keys.</summary>
    private void closeRanks()
    {
        int place = 0;
        // Equal keys stay in the order of the powers list, as the sort is stable. Keys 2, 5 and 9
        // become 1, 2 and 3.
        foreach (otherPowers.Powers power in powers.Where(static power => power.powerEnabled).OrderBy(static power => power.numberKey)
            .ToList())
        {
            if (place < numberOfCurrentPowers)
            {
                assignPowerToSlot(power, powerSlotInfoList[place++], true);
            }
        }
    }

    public sealed class powerSlotInfo : wheelSlot
    {
        /// <summary>What is dragged, and dropped on.</summary>
        public SceneObject? powerIconSlot;
        public Transform? powerNumberKeyIcon;
        public Text? powerNumberKeyText;
        public RawImage? powerIcon;
        public SceneObject? currentPowerSelectedIcon;

        /// <summary>In the list: says the name.</summary>
        public Text? powerNameText;

        [NotLevelData] public int numberKey;
        [NotLevelData] public bool slotWithPowerAssigned;
        [NotLevelData] public otherPowers.Powers? powerInfo;

        internal override RawImage? picture => powerIcon;

        internal override Transform? badge => powerNumberKeyIcon;

        /// <summary>
        /// An empty slot answers -1, whatever its number.
        /// </summary>
        internal override int key => slotWithPowerAssigned ? shownKey : -1;

        internal override SceneObject? selectedMark => currentPowerSelectedIcon;

        /// <summary>
        /// Numbers from Digits upward all show as 0: the cap makes them equal to Digits, which
        /// leaves no remainder. Lower ones show unchanged.
        /// </summary>
        private int shownKey => Math.Min(numberKey, otherPowers.Powers.Digits) % otherPowers.Powers.Digits;

        /// <summary>
        /// Leaves slotWithPowerAssigned to the caller; the editor fills its list lines this way
        /// without setting it. Name has to follow the power, since duplicates and the selected slot
        /// are found by it.
        /// </summary>
        internal void fill(otherPowers.Powers? power)
        {
            powerInfo = power;
            Name = power?.Name ?? "";
            if (powerIcon.IsAlive())
            {
                powerIcon.Texture = power?.texture;
            }

            if (powerNumberKeyText.IsAlive())
            {
                powerNumberKeyText.Value = power == null ? "" : $"{shownKey}";
            }

            if (powerNameText.IsAlive())
            {
                powerNameText.Value = Name;
            }
        }
    }
}
