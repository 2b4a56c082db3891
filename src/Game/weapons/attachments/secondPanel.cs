/*
 * Writes the clip of the mounted weapon to the manager's attachment panel. setUsingWeaponState
 * switches the panel and fills it at once; show then rewrites the text only when the count has
 * changed.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>Shows the rounds of a mounted weapon beside those of the weapon that carries it.</summary>
public sealed class secondPanel : ComponentPart<weaponSystem>
{
    private int shownRounds = int.MinValue;

    public bool usingWeapon { get; private set; }

    public void setUsingWeaponState(bool state)
    {
        usingWeapon = state;
        // Forgets the last count, so that the next show writes even if the clip is the same.
        shownRounds = int.MinValue;
        playerWeaponsManager? manager = Owner.weaponsManager ?? Object.GetInParents<playerWeaponsManager>();
        manager?.setAttachmentPanelState(state);
        manager?.setAttachmentIcon(Owner.weaponSettings.weaponIconHUD);
        manager?.setAttachmentPanelAmmoText(Owner.weaponSettings.clipSize.ToString(CultureInfo.InvariantCulture));
    }

    internal void show()
    {
        if (usingWeapon && shownRounds != Owner.weaponSettings.clipSize)
        {
            shownRounds = Owner.weaponSettings.clipSize;
            Owner.weaponsManager?.setAttachmentPanelAmmoText(shownRounds.ToString(CultureInfo.InvariantCulture));
        }
    }
}
