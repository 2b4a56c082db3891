using System.Globalization;

namespace Tarnwick.Game;

/// <summary>Shows one slot in a menu.</summary>
public sealed class inventoryMenuIconElement : Component
{
    public Button? button;
    public Text? iconName;
    public Text? amount;
    public RawImage? icon;

    /// <summary>The slot is selected.</summary>
    public SceneObject? pressedIcon;

    /// <summary>The slot waits for another one to be combined with.</summary>
    public SceneObject? combineIcon;
    public SceneObject? equipedIcon;

    /// <summary>Only while the slot holds something.</summary>
    public SceneObject? activeSlotContent;
    public SceneObject? emptySlotContent;

    internal void show(inventoryInfo slot)
    {
        iconName.OrNull()?.Value = slot.Name;
        amount.OrNull()?.Value = slot.amount.ToString(CultureInfo.InvariantCulture);
        icon.OrNull()?.Texture = slot.inventoryGameObject.IsAlive() ? slot.icon : null;
        activeSlotContent.OrNull()?.SetActive(!slot.isEmpty);
        emptySlotContent.OrNull()?.SetActive(slot.isEmpty);
        equipedIcon.OrNull()?.SetActive(slot.isEquiped);
    }
}
