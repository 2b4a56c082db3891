/*
 * Turns the effects of attachments marked onlyEnabledWhileCarrying on when the weapon is drawn and
 * off when it is put away, both through setAttachmentsState. Two flags matter: attachmentActive is
 * the choice, currentlyActive the effect in force. Drawing and keeping leave the choice alone, so
 * an attachment comes back by itself at the next draw. A pass ends by telling Owner.mounts and, if
 * no active attachment uses the HUD, by switching the panel off; checkAttachmentsHUD sets the
 * panel either way.
 */
namespace Tarnwick.Game;

/// <summary>Attachments that work only in the hands, and what the screen shows of those with rounds of their own.</summary>
public sealed class attachmentCarrying : ComponentPart<weaponAttachmentSystem>
{
    /// <summary>For the weapon's event of being drawn.</summary>
    public void checkAttachmentsOnDrawWeapon() => setAttachmentsState(true, false);

    public void checkAttachmentsOnKeepWeapon() => setAttachmentsState(false, false);

    /// <param name="state">The effects come, or go.</param>
    /// <param name="changeCurrentState">All of them are chosen, or none is any more.</param>
    public void setAttachmentsState(bool state, bool changeCurrentState)
    {
        bool isPanelUsed = false;
        foreach (weaponAttachmentSystem.attachmentPlace place in Owner.attachmentInfoList)
        {
            if (!place.attachmentPlaceEnabled)
            {
                continue;
            }

            bool isApplied = false;
            foreach (weaponAttachmentSystem.attachmentInfo info in place.attachmentPlaceInfoList)
            {
                if (!info.attachmentEnabled)
                {
                    continue;
                }

                // The others keep their currentlyActive whatever the state is, yet can still claim
                // the panel below.
                if (info.onlyEnabledWhileCarrying)
                {
                    change(info, state, changeCurrentState);
                    isApplied |= info.currentlyActive;
                }

                if (info.currentlyActive && info.attachmentUseHUD)
                {
                    info.attachmentGameObject.OrNull()?.Get<weaponSystem>()?.setUsingWeaponState(true);
                    isPanelUsed = true;
                }
            }

            if (isApplied && changeCurrentState)
            {
                Owner.mounts.showReplaced(place, false);
            }
        }

        Owner.mounts.tellMounted();
        if (!isPanelUsed)
        {
            Owner.weaponsManager?.setAttachmentPanelState(false);
        }
    }

    public void checkAttachmentsHUD()
    {
        bool isPanelUsed = Owner.attachmentInfoList.Exists(static place => place.attachmentPlaceEnabled
            && place.attachmentPlaceInfoList.Exists(
                static info => info is { attachmentEnabled: true, currentlyActive: true, attachmentUseHUD: true }));
        Owner.weaponsManager?.setAttachmentPanelState(isPanelUsed);
    }

    private void change(weaponAttachmentSystem.attachmentInfo info, bool state, bool changeCurrentState)
    {
        if (changeCurrentState)
        {
            info.attachmentActive = state;
            Owner.mounts.show(info);
        }

        // An attachment that is not chosen gets no effect, no event and no movement of the hand.
        // This reads the flag after the block above may have changed it, so choosing and applying
        // happen in one call.
        if (info.attachmentActive)
        {
            info.currentlyActive = state;
            Owner.mounts.nameWeapon();
            info.raise(state);
            info.moveHand(state);
        }
    }
}
