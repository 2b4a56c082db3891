/*
 * Holds what one quick slot carries and keeps its on-screen parts in step with that. fill is the
 * way in: it empties the slot through clear, stores the weapon or pair, then sets icons and
 * contents and ends with showAmmunition, which reads the state just stored. The screen parts may
 * be missing, so each is reached through OrNull and skipped if it isn't there.
 */
namespace Tarnwick.Game;

/// <summary>A quick slot: one weapon, or a pair whose main weapon is in the right hand.</summary>
public sealed class secondaryWeaponSlotInfo
{
    [NotLevelData] public string Name = "";
    [NotLevelData] public bool slotActive;
    public SceneObject? slot;
    [NotLevelData] public playerWeaponSystem? weaponSystem;
    public Text? weaponAmmoText;
    public RawImage? weaponIcon;

    /// <summary>The left one of a pair.</summary>
    [NotLevelData] public playerWeaponSystem? secondaryWeaponSystem;
    public RawImage? dualRightWeaponIcon;
    public RawImage? dualLeftWeaponIcon;
    [NotLevelData] public bool dualWeaponSlotActive;
    [NotLevelData] public string rightWeaponName = "";
    [NotLevelData] public string leftWeaponName = "";
    public Text? iconNumberKeyText;
    [NotLevelData] public inventoryInfo? weaponInventoryInfo;

    /// <summary>Where the mark of the selected slot goes.</summary>
    public Transform? weaponSlotSelectedIconPosition;
    public SceneObject? weaponCurrentlySelectedIcon;
    public Image? backgroundImage;
    public SceneObject? slotMainSingleContent;
    public SceneObject? slotMainDualContent;
    public SceneObject? weaponAmmoTextContent;

    /// <summary>
    /// An empty name is refused first, because leftWeaponName is empty for a single weapon and
    /// would otherwise match it. The right weapon needs no test of its own: in a pair it has the
    /// same name as the slot.
    /// </summary>
    internal bool holds(string weaponName) => slotActive && weaponName.Length > 0 && (Name == weaponName || leftWeaponName == weaponName);

    /// <summary>A weapon, or a pair if there is a second one.</summary>
    internal void fill(inventoryInfo weapon, playerWeaponSystem? firing, playerWeaponSystem? second)
    {
        // Must come first: a pair sets only the dual icons, so the icon of an earlier single
        // weapon would stay in weaponIcon.
        clear();
        Name = weapon.Name;
        slotActive = true;
        weaponInventoryInfo = weapon;
        weaponSystem = firing;
        secondaryWeaponSystem = second;
        // Decides between single and pair for all that follows, so it is set before the names,
        // icons and contents that depend on it.
        dualWeaponSlotActive = second.IsAlive();
        rightWeaponName = dualWeaponSlotActive ? weapon.Name : "";
        leftWeaponName = dualWeaponSlotActive ? second!.getWeaponSystemName() : "";
        (dualWeaponSlotActive ? dualRightWeaponIcon : weaponIcon).OrNull()?.Texture = iconOf(firing) ?? weapon.icon;
        dualLeftWeaponIcon.OrNull()?.Texture = iconOf(second);
        weaponAmmoTextContent.OrNull()?.SetActive(!dualWeaponSlotActive && firing.OrNull()?.weaponSettings.weaponUsesAmmo == true);
        slotMainSingleContent.OrNull()?.SetActive(!dualWeaponSlotActive);
        slotMainDualContent.OrNull()?.SetActive(dualWeaponSlotActive);
        showAmmunition();
    }

    internal void clear()
    {
        Name = rightWeaponName = leftWeaponName = "";
        slotActive = dualWeaponSlotActive = false;
        weaponSystem = secondaryWeaponSystem = null;
        weaponInventoryInfo = null;
        weaponAmmoText.OrNull()?.Value = "";
        weaponIcon.OrNull()?.Texture = null;
        slotMainSingleContent.OrNull()?.SetActive(false);
        slotMainDualContent.OrNull()?.SetActive(false);
    }

    /// <summary>
    /// A pair shows no count, and neither does a slot without a weapon system. Relies on
    /// dualWeaponSlotActive and weaponSystem being up to date.
    /// </summary>
    internal void showAmmunition() =>
        weaponAmmoText.OrNull()?.Value = dualWeaponSlotActive ? "" : weaponSystem.OrNull()?.getCurrentAmmoText() ?? "";

    /// <summary>
    /// The icon made for slots wins over the weapon's general one. Null without a weapon, whereupon
    /// fill takes the inventory's icon for the first weapon and leaves the left one blank.
    /// </summary>
    private static Texture? iconOf(playerWeaponSystem? weapon) =>
        weapon.OrNull()?.weaponSettings.weaponInventorySlotIcon ?? weapon.OrNull()?.getWeaponIcon();
}
