namespace Tarnwick.Game;

/// <summary>The pattern that the menu of attachments copies for each attachment.</summary>
public sealed class attachmentSlotInfo : Component
{
    public weaponAttachmentSystem.attachmentSlot attachmentSlotManager = new();
}
