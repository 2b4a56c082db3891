/*
 * Switches the attachment panels and fills in the icon and ammunition text of the single-weapon
 * panel. There is one set of elements for a single weapon and one for each side of a pair.
 * Elements that aren't assigned or no longer exist are skipped, so a screen may leave out any of
 * them.
 */
namespace Tarnwick.Game;

/// <summary>What the screen shows of the attachments that are in use.</summary>
public sealed class weaponsAttachmentDisplay : ComponentPart<playerWeaponsManager>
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
    /// A single weapon uses the common panel, whichever weapon is passed. With a pair, anything but
    /// the right one counts as left.
    /// </summary>
    internal void hide(IKWeaponSystem weapon) => (!Owner.hands.held.isPair ? attachmentPanel
        : weapon == Owner.hands.held.right ? rightAttachmentPanel : leftAttachmentPanel).OrNull()?.SetActive(false);
}
