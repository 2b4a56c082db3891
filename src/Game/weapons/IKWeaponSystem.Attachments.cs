namespace Tarnwick.Game;

/// <summary>The way to a weapon's attachments, and its pose while they are edited.</summary>
public sealed partial class IKWeaponSystem
{
    private weaponAttachmentSystem? mainWeaponAttachmentSystem;

    public bool editingAttachments { get; private set; }

    public void setWeaponAttachmentSystem(weaponAttachmentSystem? attachments) => mainWeaponAttachmentSystem = attachments;

    public weaponAttachmentSystem? getWeaponAttachmentSystem() => mainWeaponAttachmentSystem.OrNull();

    /// <summary>False if the weapon takes no attachments.</summary>
    public bool checkAttachmentsHUD()
    {
        getWeaponAttachmentSystem()?.checkAttachmentsHUD();
        return getWeaponAttachmentSystem() != null;
    }

    public void enableAllAttachments() => getWeaponAttachmentSystem()?.enableAllAttachments();

    public bool pickupAttachment(string attachmentName) => getWeaponAttachmentSystem()?.pickupAttachment(attachmentName) ?? false;

    public void enableOrDisableEditAttachment(bool state) => editingAttachments = state;

    public void quickEnableOrDisableEditAttachment(bool state) => editingAttachments = state;

    public void stopEditAttachment() => editingAttachments = false;

    /// <summary>From where the camera looks at the weapon while its attachments are edited in third person.</summary>
    public Transform? getThirdPersonAttachmentCameraPosition() => thirdPersonWeaponInfo.attachmentCameraPosition.OrNull();

    public bool isWeaponInRunPosition() => false;

    public bool isMeleeAtacking() => false;
}
