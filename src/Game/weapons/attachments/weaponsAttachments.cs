/*
 * Keeps one flag for whether the attachment menus are open and drives the right and left weapon
 * from it, so both follow the same value. A key press passes inputEditWeaponAttachments, which
 * checks the player's state, and reaches editWeaponAttachments, which looks up the weapons, turns
 * the flag round and hands its new value to each. cancelEditingWeaponAttachments closes without
 * those checks. Found attachments take a separate path that leaves the flag alone.
 */
namespace Tarnwick.Game;

/// <summary>Opens the editor of attachments, and brings found ones to the weapon that they fit.</summary>
[ActsOnce]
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
        // canMove is waived while the menus are open, so the same key can still close them for a
        // player who cannot move.
        bool isAllowed = openWeaponAttachmentsMenuEnabled && (Owner.bearer.canMove || editingWeaponAttachments);
        if (isAllowed && Owner.hands.holdWeapon && Owner.hands.areStill && !Owner.aim.isAimingWeapons())
        {
            editWeaponAttachments();
        }
    }

    public void editWeaponAttachments()
    {
        // Only opening is held up by busy hands, other menus or a device to use. A missing
        // playerManager yields null, which is not equal to false and so does not block.
        if (!editingWeaponAttachments && (Owner.playerManager?.isFree(claims.hands | claims.menus) == false
            || (Owner.usingDevicesManager?.hasDeviceToUse() ?? false)))
        {
            return;
        }

        (weaponAttachmentSystem? right, weaponAttachmentSystem? left) = (findRight(), findLeft());
        // Leaves before the flag turns; otherwise it would report open menus with none to show.
        if (right == null && left == null)
        {
            return;
        }

        // Turned before the calls below, because open passes this flag on as the wanted state.
        editingWeaponAttachments = !editingWeaponAttachments;
        if (right != null)
        {
            right.setSecondaryWeaponAttachmentSystem(left);
            right.view.waitsForOther = false;
            open(right);
        }

        if (left != null)
        {
            // A left menu with no right one beside it has nothing to wait for. Set before open, so
            // the view already has the value when its menu is switched.
            left.view.waitsForOther = right != null;
            open(left);
        }
    }

    /// <summary>The menus of all weapons close at once: something else wants the player.</summary>
    public void cancelEditingWeaponAttachments()
    {
        if (editingWeaponAttachments)
        {
            // Cleared before the loop, so code that asks during the closing already hears false.
            editingWeaponAttachments = false;
            // Walks the whole rack and not just the hands, so a weapon that has left the hands is
            // closed too.
            foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
            {
                weapon.OrNull()?.getWeaponAttachmentSystem()?.cancelWeaponAttachmentEditor();
            }
        }
    }

    public void checkPressedAttachmentButton(Button pressedButton)
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.getWeaponAttachmentSystem()?.checkPressedAttachmentButton(pressedButton);
        }
    }

    /// <summary>False if no weapon takes it.</summary>
    public bool pickupAttachment(string weaponName, string attachmentName)
    {
        // With universal attachments weaponName plays no part. Otherwise a name that the rack does
        // not know gives null, which ends as false.
        return useUniversalAttachments
            ? Owner.hands.held.any(weapon => weapon.pickupAttachment(attachmentName))
            : Owner.rack.getIKWeaponSystem(weaponName)?.pickupAttachment(attachmentName) ?? false;
    }

    /// <summary>A friend found it.</summary>
    internal bool receive(string weaponName, string attachmentName) => useUniversalAttachments
        ? Owner.hands.held.any(weapon => weapon.getWeaponAttachmentSystem()?.pickups.receive(attachmentName) == true)
        : Owner.rack.getIKWeaponSystem(weaponName)?.getWeaponAttachmentSystem()?.pickups.receive(attachmentName) == true;

    public void enableAllAttachmentsInCurrentWeapon()
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.enableAllAttachments();
        }
    }

    private weaponAttachmentSystem? findRight() =>
        findOpenable(Owner.hands.held.leading);

    private weaponAttachmentSystem? findLeft() => Owner.pairing.usingDualWeapon ? findOpenable(Owner.hands.held.left) : null;

    /// <summary>
    /// Null covers no weapon, a weapon without attachments and one whose menu cannot be opened, so
    /// callers need just one test.
    /// </summary>
    private static weaponAttachmentSystem? findOpenable(IKWeaponSystem? weapon) =>
        weapon.OrNull()?.getWeaponAttachmentSystem() is { } attachments && attachments.canBeOpened() ? attachments : null;

    private void open(weaponAttachmentSystem attachments)
    {
        attachments.openOrCloseWeaponAttachmentEditor(editingWeaponAttachments);
    }
}
