namespace Tarnwick.Game;

/// <summary>Attachments that the player finds.</summary>
[ActsOnce]
public sealed class attachmentPickups : ComponentPart<weaponAttachmentSystem>
{
    /// <summary>False if the weapon takes none of this name, or the player has it.</summary>
    public bool pickupAttachment(string attachmentName) => own(attachmentName, Owner.setPickedAttachments);

    /// <summary>As <see cref="pickupAttachment"/>, for what a friend found: nothing that is mounted gives way to it.</summary>
    internal bool receive(string attachmentName) => own(attachmentName, isMounted: false);

    private bool own(string attachmentName, bool isMounted)
    {
        for (int index = 0; index < Owner.attachmentInfoList.Count; index++)
        {
            weaponAttachmentSystem.attachmentPlace place = Owner.attachmentInfoList[index];
            int found = place.attachmentPlaceInfoList.FindIndex(info => !info.attachmentEnabled && info.Name == attachmentName);
            if (found >= 0)
            {
                take(place, index, found, isMounted || (Owner.setPickedAttachments && place.chosen == null));
                return true;
            }
        }

        return false;
    }

    /// <summary>Gives the player all that the weapon takes.</summary>
    public void enableAllAttachments()
    {
        foreach (weaponAttachmentSystem.attachmentPlace place in Owner.attachmentInfoList)
        {
            foreach (weaponAttachmentSystem.attachmentInfo info in place.attachmentPlaceInfoList)
            {
                pickupAttachment(info.Name);
            }
        }
    }

    private void take(weaponAttachmentSystem.attachmentPlace place, int placeIndex, int index, bool isMounted)
    {
        place.attachmentPlaceEnabled = true;
        place.attachmentPlaceInfoList[index].attachmentEnabled = true;
        Owner.mounts.tellFound();
        if (isMounted)
        {
            Owner.mounts.setAttachmentState(true, placeIndex, index, place.attachmentPlaceInfoList[index].Name);
        }

        Owner.menu.refresh(place);
    }
}
