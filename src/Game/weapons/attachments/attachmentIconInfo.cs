namespace Tarnwick.Game;

/// <summary>The pattern that the menu of attachments copies for each place of a weapon.</summary>
public sealed class attachmentIconInfo : Component
{
    public weaponAttachmentSystem.attachmentIcon attachmentIconManager = new();
}
