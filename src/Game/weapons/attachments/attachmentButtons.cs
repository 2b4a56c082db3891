namespace Tarnwick.Game;

/// <summary>Mounts and removes what the player presses, in the menu or by the number of the place.</summary>
public sealed class attachmentButtons : ComponentPart<weaponAttachmentSystem>
{
    private const int NumberKeys = 9;

    public bool canChangeAttachmentWithNumberKeys = true;

    /// <summary>One of the menu's buttons was pressed. That of another weapon is none of ours.</summary>
    public void checkPressedAttachmentButton(Button? pressedButton)
    {
        if (!pressedButton.IsAlive())
        {
            return;
        }

        for (int index = 0; index < Owner.attachmentInfoList.Count; index++)
        {
            weaponAttachmentSystem.attachmentPlace place = Owner.attachmentInfoList[index];
            if (!place.attachmentPlaceEnabled)
            {
                continue;
            }

            if (place.attachmentIconManager?.notAttachmentButton.slotButton == pressedButton)
            {
                choose(index, 0);
                return;
            }

            int pressed = place.attachmentPlaceInfoList.FindIndex(
                info => info.attachmentEnabled && info.attachmentSlotManager?.slotButton == pressedButton);
            if (pressed >= 0)
            {
                choose(index, pressed + 1);
                return;
            }
        }
    }

    /// <summary>Each press goes on to the next attachment of the place, and after the last one to none.</summary>
    internal void readNumberKeys()
    {
        if (!canChangeAttachmentWithNumberKeys || Owner.menu.currentAmountAttachments == 0
            || Owner.weaponsManager?.playerInput is not { } hands)
        {
            return;
        }

        for (int index = 0; index < Math.Min(Owner.attachmentInfoList.Count, NumberKeys); index++)
        {
            if (hands.wentDown(KeyCode.Alpha1 + index) && Owner.attachmentInfoList[index].attachmentPlaceEnabled)
            {
                choose(index, findNext(Owner.attachmentInfoList[index]));
            }
        }
    }

    private static int findNext(weaponAttachmentSystem.attachmentPlace place) =>
        place.attachmentPlaceInfoList.FindIndex(place.currentAttachmentSelectedIndex, static info => info.attachmentEnabled) + 1;

    /// <param name="chosen">Counts from 1; 0 removes what is there.</param>
    private void choose(int placeIndex, int chosen)
    {
        weaponAttachmentSystem.attachmentPlace place = Owner.attachmentInfoList[placeIndex];
        if (chosen == place.currentAttachmentSelectedIndex)
        {
            Scene.Log.Detail("attachment already active, cancel setup");
            return;
        }

        Owner.mounts.setAttachmentState(
            chosen > 0, placeIndex, Math.Max(chosen - 1, 0), chosen > 0 ? place.attachmentPlaceInfoList[chosen - 1].Name : "");
        Owner.menu.refresh(place);
    }
}
