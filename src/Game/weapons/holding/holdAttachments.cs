/*
 * Holds the link to the weapon's attachment system and passes calls on to it; without one,
 * requests do nothing and questions are answered with false or null.
 */
namespace Tarnwick.Game;

/// <summary>The way to what is fitted to the weapon.</summary>
public sealed class holdAttachments : ComponentPart<IKWeaponSystem>
{
    private weaponAttachmentSystem? mainWeaponAttachmentSystem;

    public void setWeaponAttachmentSystem(weaponAttachmentSystem? newAttachments) => mainWeaponAttachmentSystem = newAttachments;

    public weaponAttachmentSystem? getWeaponAttachmentSystem() => mainWeaponAttachmentSystem.OrNull();

    /// <summary>False if the weapon takes no attachments.</summary>
    public bool checkAttachmentsHUD()
    {
        getWeaponAttachmentSystem()?.checkAttachmentsHUD();
        return getWeaponAttachmentSystem() != null;
    }

    public void enableAllAttachments() => getWeaponAttachmentSystem()?.enableAllAttachments();

    /// <summary>
    /// False without a system, otherwise whatever the system itself answers.
    /// </summary>
    public bool pickupAttachment(string attachmentName) => getWeaponAttachmentSystem()?.pickupAttachment(attachmentName) ?? false;
}
