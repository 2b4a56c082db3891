/*
 * Keeps the weapon HUD on the canvas in step with what the hands hold: one layout for a single
 * weapon, another for a pair. enableOrDisableWeaponsHUD picks the layout and records the result in
 * weaponsHUDActive, which showAgain later reads. showHeld and updateWeaponHUDInfo fill in name,
 * icon and slider, while updateAmmo renews just the rounds and passes them on to the inventory's
 * slots. Scene references that are missing are skipped, so a HUD may lack any of its elements.
 */
namespace Tarnwick.Game;

/// <summary>Name, picture and ammunition of the weapon in the hands and of what is mounted on it, at the edge of the screen.</summary>
public sealed class weaponsDisplay : ComponentPart<playerWeaponsManager>
{
    public SceneObject? attachmentPanel;
    public Text? attachmentAmmoText;
    public RawImage? currentAttachmentIcon;
    public SceneObject? rightAttachmentPanel;
    public Text? rigthAttachmentAmmoText;
    public RawImage? currentRightAttachmentIcon;
    public SceneObject? leftAttachmentPanel;
    public Text? leftAttachmentAmmoText;
    public RawImage? currentLeftAttachmentIcon;

    public SceneObject? weaponsHUD;
    public SceneObject? singleWeaponHUD;
    public SceneObject? dualWeaponHUD;
    public Text? currentWeaponNameText;
    public Text? currentWeaponAmmoText;
    public Slider? ammoSlider;
    public RawImage? currentWeaponIcon;
    public Text? currentRightWeaponAmmoText;
    public Text? currentLeftWeaponAmmoText;

    /// <summary>Free hands would now draw another weapon.</summary>
    public AudioClip? chosenSound;

    private const float SecondsToSeeChosen = 2f;

    /// <summary>
    /// The pending hide after a glance at the chosen weapon. Each call of enableOrDisableWeaponsHUD
    /// stops it, so a HUD turned on for a drawn weapon isn't taken away by an earlier glance.
    /// </summary>
    private Routine? glance;

    public bool weaponsHUDActive { get; private set; }

    public bool isWeaponsHUDActive() => weaponsHUDActive;

    public void enableOrDisableWeaponsHUD(bool state)
    {
        StopRoutine(glance);
        // Turning on needs a current weapon whose settings use the canvas HUD; otherwise panels
        // and weaponsHUDActive keep their last state. Turning off passes this check with no weapon
        // at all.
        if (state && Owner.hands.currentWeaponSystem is not { weaponSettings.useCanvasHUD: true })
        {
            return;
        }

        // With state true exactly one of the two layouts is on, chosen by usingDualWeapon; with
        // false both go off.
        dualWeaponHUD.OrNull()?.SetActive(state && Owner.pairing.usingDualWeapon);
        singleWeaponHUD.OrNull()?.SetActive(state && !Owner.pairing.usingDualWeapon);
        weaponsHUD.OrNull()?.SetActive(state);
        weaponsHUDActive = state;
    }

    /// <summary>Whoever changes the weapon with free hands sees for a moment which one they would draw now.</summary>
    internal void showChosen()
    {
        // Hidden first because turning on returns early for a weapon without canvas HUD, which
        // would leave the previous weapon's display standing.
        enableOrDisableWeaponsHUD(false);
        enableOrDisableWeaponsHUD(true);
        // Must come after the calls above, since they stop whatever routine glance holds.
        glance = StartRoutine(hideSoon());
        Scene.Audio.PlayOnce(chosenSound, 1f);
    }

    internal void showHeld()
    {
        // A weapon whose check returns false has no attachment display to show, so the panel on
        // its side is closed rather than left over from the weapon before.
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            if (!weapon.checkAttachmentsHUD())
            {
                hide(weapon);
            }
        }

        updateWeaponHUDInfo();
    }

    public void updateWeaponHUDInfo()
    {
        // Ammunition is written for one weapon or a pair; the name, slider range and icon below
        // are for a single weapon and stay untouched with a pair.
        updateAmmo();
        if (!Owner.hands.held.isPair && Owner.hands.currentWeaponSystem is { weaponSettings: { } settings })
        {
            write(currentWeaponNameText, settings.Name);
            if (ammoSlider.IsAlive())
            {
                // clipSize is the slider's current value and can exceed ammoPerClip, so the larger
                // one sets the range: 12 of 30 gives Max 30 and Value 12, 31 of 30 gives 31 for
                // both.
                ammoSlider.Max = Math.Max(settings.ammoPerClip, settings.clipSize);
                ammoSlider.Value = settings.clipSize;
            }

            updateElementsEnabledOnHUD();
        }
    }

    /// <summary>
    /// Applies the weapon's own choice of visible elements. Without a current weapon they stay as
    /// they were.
    /// </summary>
    public void updateElementsEnabledOnHUD()
    {
        if (Owner.hands.currentWeaponSystem is not { weaponSettings: { } settings })
        {
            return;
        }

        currentWeaponNameText.OrNull()?.Object.SetActive(settings.showWeaponNameInHUD);
        currentWeaponAmmoText.OrNull()?.Object.SetActive(settings.showWeaponAmmoTextInHUD);
        ammoSlider.OrNull()?.Object.SetActive(settings.showWeaponAmmoSliderInHUD);
        if (currentWeaponIcon.IsAlive())
        {
            currentWeaponIcon.Object.SetActive(settings.showWeaponIconInHUD);
            currentWeaponIcon.Texture = settings.weaponIConHUD;
        }
    }

    /// <summary>
    /// Cheaper than updateWeaponHUDInfo: it moves the slider's value but not its Max, which
    /// therefore has to be set when the weapon changes.
    /// </summary>
    public void updateAmmo()
    {
        if (Owner.hands.held.isPair)
        {
            write(currentRightWeaponAmmoText, Owner.pairing.currentRightWeaponSystem.OrNull()?.getCurrentAmmoText());
            write(currentLeftWeaponAmmoText, Owner.pairing.currentLeftWeaponSystem.OrNull()?.getCurrentAmmoText());
        }
        else if (Owner.hands.currentWeaponSystem is { } firing)
        {
            write(currentWeaponAmmoText, firing.getCurrentAmmoText());
            if (ammoSlider.IsAlive())
            {
                ammoSlider.Value = firing.weaponSettings.clipSize;
            }
        }

        // Runs whatever the hands hold, even nothing, because the slots cover the owned weapons on
        // the rack.
        updateQuickSlots();
    }

    /// <summary>A menu that hid all displays gives them back.</summary>
    internal void showAgain(bool state)
    {
        // weaponsHUDActive isn't changed here. That is how a HUD hidden with false returns with
        // true, while one that was turned off meanwhile stays off.
        if (weaponsHUDActive)
        {
            weaponsHUD.OrNull()?.SetActive(state);
        }
    }

    private IEnumerator<Wait> hideSoon()
    {
        yield return Wait.Seconds(SecondsToSeeChosen);
        enableOrDisableWeaponsHUD(false);
    }

    /// <summary>The inventory shows the rounds of all weapons.</summary>
    private void updateQuickSlots()
    {
        if (!Owner.picking.storePickedWeaponsOnInventory || Owner.playerInventoryManager is not { } inventory)
        {
            return;
        }

        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (weaponsRack.isOwned(weapon))
            {
                // Slots count from 0 and keys from 1, so the weapon on key 1 updates slot 0.
                inventory.updateWeaponSlotAmmo(weapon.getWeaponSystemKeyNumber() - 1);
            }
        }
    }

    /// <summary>
    /// A null value leaves the old text standing, as when one weapon of a pair is missing; an empty
    /// string does replace it.
    /// </summary>
    private static void write(Text? text, string? value)
    {
        if (text.IsAlive() && value != null)
        {
            text.Value = value;
        }
    }

    public void setAttachmentPanelState(bool state) => attachmentPanel.OrNull()?.SetActive(state);

    public void setRightWeaponAttachmentPanelState(bool state) => rightAttachmentPanel.OrNull()?.SetActive(state);

    public void setLeftWeaponAttachmentPanelState(bool state) => leftAttachmentPanel.OrNull()?.SetActive(state);

    public void setAttachmentIcon(Texture? attachmentIcon)
    {
        if (currentAttachmentIcon.IsAlive())
        {
            currentAttachmentIcon.Texture = attachmentIcon;
        }
    }

    public void setAttachmentPanelAmmoText(string ammoText)
    {
        if (attachmentAmmoText.IsAlive())
        {
            attachmentAmmoText.Value = ammoText;
        }
    }

    /// <summary>
    /// A single weapon uses the common panel. In a pair, whatever isn't the right weapon is taken
    /// for the left one, so pass only weapons that are held.
    /// </summary>
    internal void hide(IKWeaponSystem weapon) => (!Owner.hands.held.isPair ? attachmentPanel
        : weapon == Owner.hands.held.right ? rightAttachmentPanel : leftAttachmentPanel).OrNull()?.SetActive(false);
}
