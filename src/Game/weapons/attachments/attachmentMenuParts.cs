namespace Tarnwick.Game;

/// <summary>What all weapons of a player make their menus of attachments from. It stands on the HUD.</summary>
public sealed class attachmentMenuParts : Component
{
    /// <summary>The empty menu.</summary>
    public SceneObject? weaponAttachmentsMenu;

    /// <summary>Has an <see cref="attachmentIconInfo"/>.</summary>
    public SceneObject? attachmentInfoGameObject;

    /// <summary>Has an <see cref="attachmentSlotInfo"/>.</summary>
    public SceneObject? attachmentSlotGameObject;

    /// <summary>Says what the attachment under the pointer changes.</summary>
    public Transform? attachmentHoverInfoPanelGameObject;
    public Text? attachmentHoverInfoText;
}
