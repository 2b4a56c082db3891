/*
 * Finds the slot button under the pointer or focus and shows the description of its attachment in
 * a panel beside it. Each look() asks find, which walks the enabled places in list order and stops
 * at the first match, then hands a changed result to show. currentHoverAttachmentInfo holds the
 * last result, so the panel is left alone while nothing changes. hide() is called by
 * attachmentEditor when the menu closes.
 */
namespace Tarnwick.Game;

/// <summary>
/// Says what an attachment would change while a pointer, a finger or the focus of a gamepad is on it. Of the mounted one its place says so.
/// </summary>
public sealed class attachmentHover : ComponentPart<weaponAttachmentSystem>
{
    public bool showCurrentAttachmentHoverInfo = true;

    /// <summary>Left out, these are those of the player's HUD.</summary>
    public Transform? attachmentHoverInfoPanelGameObject;
    public Text? attachmentHoverInfoText;

    private weaponAttachmentSystem.attachmentInfo? currentHoverAttachmentInfo;

    internal void look()
    {
        // The var pattern matches null too, so leaving a button counts as a change and takes the
        // panel away.
        if (showCurrentAttachmentHoverInfo && find() is var found && found != currentHoverAttachmentInfo)
        {
            currentHoverAttachmentInfo = found;
            show(found);
        }
    }

    internal void hide()
    {
        // Forgotten, so that the same attachment is shown again if the pointer is still on it at
        // the next opening.
        currentHoverAttachmentInfo = null;
        show(null);
    }

    private weaponAttachmentSystem.attachmentInfo? find()
    {
        foreach (weaponAttachmentSystem.attachmentPlace place in Owner.attachmentInfoList)
        {
            if (!place.attachmentPlaceEnabled)
            {
                continue;
            }

            foreach (weaponAttachmentSystem.attachmentInfo info in place.attachmentPlaceInfoList)
            {
                if (info != place.chosen && info.attachmentSlotManager?.slotButton.OrNull() is { } button
                    && (button.IsHovered || (button.IsFocused && Scene.Interface.ShowsFocus)))
                {
                    return info;
                }
            }
        }

        return null;
    }

    private void show(weaponAttachmentSystem.attachmentInfo? info)
    {
        attachmentHoverInfoPanelGameObject = attachmentHoverInfoPanelGameObject.OrNull()
            ?? Owner.menuParts?.attachmentHoverInfoPanelGameObject;
        attachmentHoverInfoText = attachmentHoverInfoText.OrNull() ?? Owner.menuParts?.attachmentHoverInfoText;
        if (!attachmentHoverInfoPanelGameObject.IsAlive())
        {
            return;
        }

        // No attachment and an empty description end alike: the panel is hidden.
        string words = info?.description ?? "";
        attachmentHoverInfoPanelGameObject.Object.SetActive(words.Length > 0);
        if (words.Length > 0)
        {
            attachmentHoverInfoText.OrNull()?.Value = words;
            attachmentHoverInfoPanelGameObject.SetAsLast();
            // find returns an attachment only with a live slotButton, so the button can stand in
            // when the slot names no position for the panel.
            attachmentHoverInfoPanelGameObject.Position =
                info!.attachmentSlotManager!.attachmentHoverInfoPanelPosition.OrNull()?.Transform.Position
                ?? info.attachmentSlotManager.slotButton!.Transform.Position;
        }
    }
}
