/*
 * Copies a template icon for a slot, switches the copy on and its marks off, and returns its
 * component, or null if the copy has none.
 */
namespace Tarnwick.Game;

/// <summary>Makes the icons of all menus that show slots.</summary>
internal static class slotIcons
{
    public static inventoryMenuIconElement? create(SceneObject template, SceneObject? content, int index)
    {
        // Without a live content object the copy goes beside the template.
        SceneObject copy = template.Scene.Copy(template, (content.OrNull() ?? template.Transform.Parent?.Object)?.Transform);
        copy.Name = $"Inventory Object-{index + 1}";
        copy.SetActive(true);
        inventoryMenuIconElement? icon = copy.Get<inventoryMenuIconElement>();
        icon?.pressedIcon.OrNull()?.SetActive(false);
        icon?.combineIcon.OrNull()?.SetActive(false);
        return icon;
    }
}
