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

    public void inputEditWeaponAttachments()
    {
        // On a gamepad the same button takes what lies there, and a sign says so.
        bool takesThing = !editingWeaponAttachments && Owner.playerInput is { hasGamepadInHand: true } && Owner.Get<grabObjects>()?.finder.found != null;
        bool isAllowed = openWeaponAttachmentsMenuEnabled && !takesThing && (Owner.canMove || editingWeaponAttachments);
        if (isAllowed && Owner.hands.holdWeapon && Owner.hands.areStill && !Owner.isAimingWeapons())
        {
            editWeaponAttachments();
        }
    }

    public void editWeaponAttachments()
    {
        if (!editingWeaponAttachments && (Owner.playerManager.OrNull()?.isFree(claims.hands | claims.menus) == false
            || (Owner.usingDevicesManager.OrNull()?.hasDeviceToUse() ?? false)))
        {
            return;
        }

        weaponAttachmentSystem? right = findOpenable(Owner.usingDualWeapon ? Owner.currentRightIKWeapon : Owner.currentIKWeapon);
        weaponAttachmentSystem? left = Owner.usingDualWeapon ? findOpenable(Owner.currentLeftIkWeapon) : null;
        if (right == null && left == null)
        {
            return;
        }

        editingWeaponAttachments = !editingWeaponAttachments;
        if (right != null)
        {
            right.setSecondaryWeaponAttachmentSystem(left);
            right.setAdjustThirdPersonCameraActiveState(true);
            open(right);
        }

        if (left != null)
        {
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
            foreach (IKWeaponSystem weapon in Owner.weaponsList)
            {
                weapon.OrNull()?.getWeaponAttachmentSystem()?.cancelWeaponAttachmentEditor();
            }
        }
    }

    public void checkPressedAttachmentButton(Button pressedButton)
    {
        if (Owner.usingDualWeapon)
        {
            Owner.currentRightIKWeapon.OrNull()?.getWeaponAttachmentSystem()?.checkPressedAttachmentButton(pressedButton);
            Owner.currentLeftIkWeapon.OrNull()?.getWeaponAttachmentSystem()?.checkPressedAttachmentButton(pressedButton);
        }
        else
        {
            Owner.currentIKWeapon.OrNull()?.getWeaponAttachmentSystem()?.checkPressedAttachmentButton(pressedButton);
        }
    }

    /// <summary>False if no weapon takes it.</summary>
    public bool pickupAttachment(string weaponName, string attachmentName)
    {
        if (!useUniversalAttachments)
        {
            return Owner.getIKWeaponSystem(weaponName)?.pickupAttachment(attachmentName) ?? false;
        }

        return Owner.usingDualWeapon
            ? (Owner.currentRightIKWeapon.OrNull()?.pickupAttachment(attachmentName) ?? false)
                || (Owner.currentLeftIkWeapon.OrNull()?.pickupAttachment(attachmentName) ?? false)
            : Owner.currentIKWeapon.OrNull()?.pickupAttachment(attachmentName) ?? false;
    }

    public void enableAllAttachmentsInCurrentWeapon()
    {
        if (Owner.usingDualWeapon)
        {
            Owner.currentRightIKWeapon.OrNull()?.enableAllAttachments();
            Owner.currentLeftIkWeapon.OrNull()?.enableAllAttachments();
        }
        else
        {
            Owner.currentIKWeapon.OrNull()?.enableAllAttachments();
        }
    }

    private static weaponAttachmentSystem? findOpenable(IKWeaponSystem? weapon) =>
        weapon.OrNull()?.getWeaponAttachmentSystem() is { } attachments && attachments.canBeOpened() ? attachments : null;

    private void open(weaponAttachmentSystem attachments)
    {
        attachments.setUsingDualWeaponState(Owner.usingDualWeapon);
        attachments.openOrCloseWeaponAttachmentEditor(editingWeaponAttachments);
    }
}
