namespace Tarnwick.Game;

/// <summary>The ring: a slot for each owned weapon, made once and filled anew at each opening.</summary>
public sealed class wheelSlots : ComponentPart<weaponListManager>
{
    /// <summary>The slot that all others are copies of.</summary>
    public SceneObject? weaponsListElement;
    public Transform? weaponsSlotsWheel;
    public Text? currentWeaponNameText;
    [Within(1, 40)] public int numberOfWeaponSlots = 8;
    public bool useSoundOnSlot;
    public AudioClip? soundEffect;
    public AudioSource? mainAudioSource;

    /// <summary>The slot under the arrow grows.</summary>
    public bool changeCurrentSlotSize;

    /// <summary>To this size, by as much a second.</summary>
    public float changeCurrentSlotMultiplier = 1.2f;

    public List<weaponSlotInfo> weaponSlotInfoList { get; } = [];

    public weaponSlotInfo? closestSlot { get; private set; }

    /// <summary>Degrees between two slots.</summary>
    public float anglePerSlot { get; private set; }

    public void udpateSlotsInfo() => fill();

    /// <param name="setRegularSize">Back to its own size.</param>
    public void changeSlotSize(weaponSlotInfo slotInfo, bool setRegularSize, float sizeMultiplier, bool smoothSizeChange)
    {
        StopRoutine(slotInfo.sizeCoroutine);
        if (!slotInfo.slotCenter.IsAlive())
        {
            return;
        }

        Vector3 target = Vector3.One * (setRegularSize ? 1f : sizeMultiplier);
        if (smoothSizeChange)
        {
            slotInfo.sizeCoroutine = StartRoutine(resize(slotInfo.slotCenter, target));
        }
        else
        {
            slotInfo.slotCenter.LocalScale = target;
        }
    }

    public void playSound(AudioClip? clip)
    {
        if (clip != null)
        {
            mainAudioSource.OrNull()?.PlayOnce(clip);
        }
    }

    internal void make()
    {
        if (!weaponsListElement.IsAlive())
        {
            return;
        }

        for (int number = 1; number <= numberOfWeaponSlots; number++)
        {
            SceneObject slot = Scene.Copy(weaponsListElement, weaponsSlotsWheel.OrNull() ?? weaponsListElement.Transform.Parent);
            slot.Name = $"Weapon Slot {number}";
            if (slot.Get<weaponSlotElement>() is { } element)
            {
                weaponSlotInfoList.Add(element.slotInfo);
            }
        }

        weaponsListElement.SetActive(false);
    }

    internal void fill()
    {
        anglePerSlot = 360f / Math.Max(Owner.weapons.getNumberOfWeaponsAvailable(), 1);
        int filled = 0;
        foreach (IKWeaponSystem weapon in Owner.weapons.weaponsList)
        {
            if (filled < weaponSlotInfoList.Count && weapon.IsAlive() && weapon.isWeaponEnabled() && weapon.getWeaponSystemManager() is { } firing)
            {
                show(weaponSlotInfoList[filled], firing, filled * anglePerSlot);
                filled++;
            }
        }

        for (; filled < weaponSlotInfoList.Count; filled++)
        {
            weaponSlotInfoList[filled].slotActive = false;
            weaponSlotInfoList[filled].slot.OrNull()?.SetActive(false);
        }

        Owner.hands.markCurrent();
    }

    internal void highlight(weaponSlotInfo slot)
    {
        if (changeCurrentSlotSize)
        {
            if (closestSlot != null)
            {
                changeSlotSize(closestSlot, true, changeCurrentSlotMultiplier, true);
            }

            changeSlotSize(slot, false, changeCurrentSlotMultiplier, true);
        }

        closestSlot = slot;
        name(slot.Name);
        if (useSoundOnSlot)
        {
            playSound(soundEffect);
        }
    }

    /// <summary>Only this slot's weapon is the selected one.</summary>
    internal void mark(weaponSlotInfo? selected)
    {
        foreach (weaponSlotInfo slot in weaponSlotInfoList)
        {
            slot.currentWeaponSelectedIcon.OrNull()?.SetActive(slot == selected);
        }
    }

    internal void name(string weaponName)
    {
        if (currentWeaponNameText.IsAlive())
        {
            currentWeaponNameText.Value = weaponName;
        }
    }

    internal void forget()
    {
        if (closestSlot != null && changeCurrentSlotSize)
        {
            changeSlotSize(closestSlot, true, changeCurrentSlotMultiplier, false);
        }

        closestSlot = null;
    }

    private static void show(weaponSlotInfo slot, playerWeaponSystem firing, float angle)
    {
        slot.Name = firing.getWeaponSystemName();
        slot.weaponSystem = firing;
        slot.slotActive = true;
        slot.slot.OrNull()?.SetActive();
        setAngle(slot.slot.OrNull()?.Transform, angle);
        setAngle(slot.weaponIcon.OrNull()?.Transform, -angle);
        setAngle(slot.ammoAmountIcon.OrNull()?.Transform, -angle);
        if (slot.weaponAmmoText.IsAlive())
        {
            slot.weaponAmmoText.Value = firing.getCurrentAmmoText();
        }

        if (slot.weaponIcon.IsAlive())
        {
            slot.weaponIcon.Texture = firing.getWeaponIcon() ?? slot.weaponTexture;
        }
    }

    private static void setAngle(Transform? place, float angle)
    {
        if (place.IsAlive())
        {
            place.LocalEulerAngles = new Vector3(0f, 0f, angle);
        }
    }

    private IEnumerator<Wait> resize(Transform centre, Vector3 target)
    {
        while (centre.IsAlive() && centre.LocalScale != target)
        {
            // At real speed, also while the open wheel slows the game down.
            float change = Time.Delta / Math.Max(Time.Scale, 0.01f) * changeCurrentSlotMultiplier;
            centre.LocalScale = Maths.MoveTowards(centre.LocalScale, target, change);
            yield return Wait.NextFrame;
        }
    }

    public sealed class weaponSlotInfo
    {
        public string Name = "";

        /// <summary>It turns to its place on the ring.</summary>
        public SceneObject? slot;
        public SceneObject? ammoAmountIcon;
        public Text? weaponAmmoText;

        /// <summary>What the tip of the arrow is measured against.</summary>
        public RawImage? weaponIcon;
        public Texture? weaponTexture;
        public SceneObject? currentWeaponSelectedIcon;

        /// <summary>The part that grows.</summary>
        public Transform? slotCenter;

        [NotLevelData] public bool slotActive;
        [NotLevelData] public playerWeaponSystem? weaponSystem;
        [NotLevelData] internal Routine? sizeCoroutine;
    }
}
