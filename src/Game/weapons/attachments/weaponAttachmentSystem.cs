namespace Tarnwick.Game;

/// <summary>The sights, grips and barrels that can be mounted on a weapon.</summary>
[Outline("mounting attachments and their editor")]
public sealed class weaponAttachmentSystem : Component
{
    public bool canBeOpened() => false;

    public void openOrCloseWeaponAttachmentEditor(bool state) { }

    public void checkPressedAttachmentButton(Button pressedButton) { }

    public void setUsingDualWeaponState(bool state) { }

    public void setSecondaryWeaponAttachmentSystem(weaponAttachmentSystem? secondary) { }

    public void setAdjustThirdPersonCameraActiveState(bool state) { }

    public void checkAttachmentsHUD() { }

    public void enableAllAttachments() { }

    public bool pickupAttachment(string attachmentName) => false;
}
