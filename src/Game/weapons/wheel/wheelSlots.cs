/*
 * Copies a template into a ring of slots and deals these out to the weapons that can be used at
 * the moment. make has to run before fill, which only reuses what stands in weaponSlotInfoList and
 * creates no slot itself. fill gives slots from index 0 upwards a weapon and an angle, hides the
 * rest, and then has Owner.hands mark the current one.
 */
namespace Tarnwick.Game;

/// <summary>The ring: a slot for each owned weapon, made once and filled anew at each opening.</summary>
public sealed class wheelSlots : ComponentPart<weaponListManager>
{
    /// <summary>The slot that all others are copies of.</summary>
    public SceneObject? weaponsListElement;
    public Transform? weaponsSlotsWheel;
    public Text? currentWeaponNameText;
    [Within(1, 40)] public int numberOfWeaponSlots = 8;

    public List<weaponSlotInfo> weaponSlotInfoList { get; } = [];

    /// <summary>Degrees between two slots.</summary>
    public float anglePerSlot { get; private set; }

    private bool hasNumbers => Owner.weapons is { changeWeaponsWithNumberKeysActive: true, playerInput: { } input }
        && !input.hasGamepadInHand && !input.usingTouchControls;

    public void udpateSlotsInfo() => fill();

    /// <summary>
    /// Appends without clearing the list, so a second call would add further slots to it.
    /// </summary>
    internal void make()
    {
        foreach (SceneObject slot in Owner.ring.make(weaponsListElement, weaponsSlotsWheel, numberOfWeaponSlots, "Weapon Slot"))
        {
            if (slot.Get<weaponSlotElement>() is { } element)
            {
                weaponSlotInfoList.Add(element.slotInfo);
            }
        }
    }

    internal void fill()
    {
        // Five available weapons give 72 degrees, which puts the third at 144. Math.Max keeps the
        // divisor from being zero.
        anglePerSlot = 360f / Math.Max(Owner.weapons.getNumberOfWeaponsAvailable(), 1);
        int filled = 0;
        foreach (IKWeaponSystem weapon in Owner.weapons.weaponsList)
        {
            // A weapon that fails a test uses up no slot, so no gap arises; those beyond the last
            // slot are left out.
            if (filled < weaponSlotInfoList.Count && weapon.IsAlive()
                && weapon.weaponEnabled && weapon.getWeaponSystemManager() is { } firing)
            {
                show(weaponSlotInfoList[filled], firing, filled * anglePerSlot);
                filled++;
            }
        }

        // Goes on from the first unused index, since these slots may still show weapons from an
        // earlier filling.
        for (; filled < weaponSlotInfoList.Count; filled++)
        {
            weaponSlotInfoList[filled].hide();
        }

        Owner.hands.markCurrent();
    }

    private void show(weaponSlotInfo slot, playerWeaponSystem firing, float angle)
    {
        slot.Name = firing.getWeaponSystemName();
        // Must precede the number below: slot.key asks this weapon for it.
        slot.weaponSystem = firing;
        slot.show(angle);
        if (slot.weaponAmmoText.IsAlive())
        {
            slot.weaponAmmoText.Value = firing.weaponSettings.weaponUsesAmmo ? firing.getCurrentAmmoText() : "";
        }

        if (slot.weaponNumberKeyText.OrNull() is { } number)
        {
            number.Value = slot.key >= 0 && hasNumbers ? $"{slot.key}" : "";
            // Slots are reused, so the old range has to go before one that spans the new text is
            // added.
            number.Keys.Clear();
            number.Keys.Add(0..number.Value.Length);
        }

        if (slot.weaponIcon.IsAlive())
        {
            slot.weaponIcon.Texture = firing.getWeaponIcon() ?? slot.weaponTexture;
        }
    }

    public sealed class weaponSlotInfo : wheelSlot
    {
        public SceneObject? ammoAmountIcon;
        public Text? weaponAmmoText;

        /// <summary>The key that chooses it, for whoever has a keyboard.</summary>
        public Text? weaponNumberKeyText;
        public RawImage? weaponIcon;
        public Texture? weaponTexture;
        public SceneObject? currentWeaponSelectedIcon;

        [NotLevelData] public playerWeaponSystem? weaponSystem;

        internal override RawImage? picture => weaponIcon;

        internal override Transform? badge => ammoAmountIcon.OrNull()?.Transform;

        /// <summary>
        /// Without a living weapon it is -1, which show turns into an empty text.
        /// </summary>
        internal override int key => weaponSystem.OrNull()?.getWeaponNumberKey() ?? -1;

        internal override SceneObject? selectedMark => currentWeaponSelectedIcon;
    }
}
