/*
 * Opens and closes the attachment editor for what is in the hands, and passes found attachments on
 * to weapons. Input goes through inputEditWeaponAttachments, which checks the situation and then
 * calls editWeaponAttachments, the toggle. That flips editingWeaponAttachments and hands the new
 * value to the attachment system of the single weapon or of both halves of a pair.
 * cancelEditingWeaponAttachments is the way out that doesn't depend on what is held.
 */
namespace Tarnwick.Game;

/// <summary>Opens the editor of attachments, and brings found ones to the weapon that they fit.</summary>
public sealed class weaponsAttachments : ComponentPart<playerWeaponsManager>
{
    public bool openWeaponAttachmentsMenuEnabled = true;

    /// <summary>The editor is always in first person.</summary>
    public bool setFirstPersonForAttachmentEditor;

    /// <summary>A found attachment goes to the weapon in the hands, whichever that is.</summary>
    public bool useUniversalAttachments;

    public bool editingWeaponAttachments { get; private set; }

    public bool isEditinWeaponAttachments() => editingWeaponAttachments;

    /// <summary>There is something to put on the weapon in the hands, or on it already.</summary>
    internal bool canEdit => openWeaponAttachmentsMenuEnabled && (findRight() ?? findLeft()) != null;

    public void inputEditWeaponAttachments()
    {
        // On a gamepad the same button takes what lies there, and a sign says so.
        bool takesThing = !editingWeaponAttachments && Owner.playerInput is { hasGamepadInHand: true } && Owner.Get<grabObjects>()?.finder.found != null;
        // While the editor is open, canMove isn't required, or the button couldn't close it when
        // the character is held still.
        bool isAllowed = openWeaponAttachmentsMenuEnabled && !takesThing && (Owner.bearer.canMove || editingWeaponAttachments);
        if (isAllowed && Owner.hands.holdWeapon && Owner.hands.areStill && !Owner.aim.isAimingWeapons())
        {
            editWeaponAttachments();
        }
    }

    public void editWeaponAttachments()
    {
        // Only opening is refused for busy hands, other menus or a usable device. Closing passes.
        // Without a player manager the first test doesn't block.
        if (!editingWeaponAttachments && (Owner.playerManager?.isFree(claims.hands | claims.menus) == false
            || (Owner.usingDevicesManager?.hasDeviceToUse() ?? false)))
        {
            return;
        }

        (weaponAttachmentSystem? right, weaponAttachmentSystem? left) = (findRight(), findLeft());
        // Returns before the flag flips, so it can't say that an editor is open when no weapon has
        // one to show.
        if (right == null && left == null)
        {
            return;
        }

        // Must come before the calls to open, which read the flag to decide between opening and
        // closing.
        editingWeaponAttachments = !editingWeaponAttachments;
        if (right != null)
        {
            // Gets null for a single weapon, which also clears the partner of an earlier pair.
            right.setSecondaryWeaponAttachmentSystem(left);
            right.setAdjustThirdPersonCameraActiveState(true);
            open(right);
        }

        if (left != null)
        {
            // Only one of the two may adjust the camera: the right one if it can be opened,
            // otherwise the left one.
            left.setAdjustThirdPersonCameraActiveState(right == null);
            open(left);
        }
    }

    /// <summary>The menus of all weapons close at once: something else wants the player.</summary>
    public void cancelEditingWeaponAttachments()
    {
        if (editingWeaponAttachments)
        {
            editingWeaponAttachments = false;
            // Goes through the whole rack, not just the hands, so a menu also closes if its weapon
            // is no longer held.
            foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
            {
                weapon.OrNull()?.getWeaponAttachmentSystem()?.cancelWeaponAttachmentEditor();
            }
        }
    }

    public void checkPressedAttachmentButton(Button pressedButton)
    {
        if (Owner.pair.usingDualWeapon)
        {
            Owner.pair.currentRightIKWeapon.OrNull()?.getWeaponAttachmentSystem()?.checkPressedAttachmentButton(pressedButton);
            Owner.pair.currentLeftIkWeapon.OrNull()?.getWeaponAttachmentSystem()?.checkPressedAttachmentButton(pressedButton);
        }
        else
        {
            Owner.selection.currentIKWeapon.OrNull()?.getWeaponAttachmentSystem()?.checkPressedAttachmentButton(pressedButton);
        }
    }

    /// <summary>False if no weapon takes it.</summary>
    public bool pickupAttachment(string weaponName, string attachmentName)
    {
        // The named weapon gets it, held or not. With universal attachments the name is ignored:
        // the right half is asked first, and the left only if the right refuses, so one find is
        // never mounted twice.
        if (!useUniversalAttachments)
        {
            return Owner.rack.getIKWeaponSystem(weaponName)?.pickupAttachment(attachmentName) ?? false;
        }

        return Owner.pair.usingDualWeapon
            ? (Owner.pair.currentRightIKWeapon.OrNull()?.pickupAttachment(attachmentName) ?? false)
                || (Owner.pair.currentLeftIkWeapon.OrNull()?.pickupAttachment(attachmentName) ?? false)
            : Owner.selection.currentIKWeapon.OrNull()?.pickupAttachment(attachmentName) ?? false;
    }

    public void enableAllAttachmentsInCurrentWeapon()
    {
        if (Owner.pair.usingDualWeapon)
        {
            Owner.pair.currentRightIKWeapon.OrNull()?.enableAllAttachments();
            Owner.pair.currentLeftIkWeapon.OrNull()?.enableAllAttachments();
        }
        else
        {
            Owner.selection.currentIKWeapon.OrNull()?.enableAllAttachments();
        }
    }

    /// <summary>
    /// Stands for the single weapon too, so right is null with left set only when the right half of
    /// a pair can't be opened.
    /// </summary>
    private weaponAttachmentSystem? findRight() =>
        findOpenable(Owner.pair.usingDualWeapon ? Owner.pair.currentRightIKWeapon : Owner.selection.currentIKWeapon);

    private weaponAttachmentSystem? findLeft() => Owner.pair.usingDualWeapon ? findOpenable(Owner.pair.currentLeftIkWeapon) : null;

    /// <summary>
    /// Null covers three cases alike: no weapon, no attachment system, or one that can't be opened
    /// now.
    /// </summary>
    private static weaponAttachmentSystem? findOpenable(IKWeaponSystem? weapon) =>
        weapon.OrNull()?.getWeaponAttachmentSystem() is { } attachments && attachments.canBeOpened() ? attachments : null;

    private void open(weaponAttachmentSystem attachments)
    {
        attachments.openOrCloseWeaponAttachmentEditor(editingWeaponAttachments);
    }
}
