/*
 * Keeps the menu's icons in step with the slots: the icon at an index shows the slot at that
 * index. `bind` is the way to bring both together after the slots change; it drops surplus icons,
 * reuses the rest and creates what is missing. `updateAmountsInventoryPanel` is the lighter way
 * when only amounts differ.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>One icon in the menu for each slot, in the same order.</summary>
public sealed class inventoryIcons : ComponentPart<inventoryManager>
{
    /// <summary>The icons come below it.</summary>
    public SceneObject? inventoryListContent;

    /// <summary>What they are copies of.</summary>
    public SceneObject? objectIcon;

    public List<inventoryMenuIconElement> menuIconElementList { get; } = [];

    public void updateAmount(Text? textAmount, int amount) => textAmount.OrNull()?.Value = amount.ToString(CultureInfo.InvariantCulture);

    public void updateAmountsInventoryPanel()
    {
        foreach (inventoryInfo slot in Owner.slots.inventoryList)
        {
            updateAmount(slot.menuIconElement.OrNull()?.amount, slot.amount);
        }
    }

    public void createInventoryIcon(inventoryInfo currentInventoryInfo, int index)
    {
        if (objectIcon.IsAlive() && slotIcons.create(objectIcon, inventoryListContent, index) is { } icon)
        {
            if (icon.button.OrNull() is { } button)
            {
                // Hands over the button, not the slot, since `bind` may later give this icon to
                // another slot.
                button.Clicked.Add(() => Owner.selection.getPressedButton(button.Object));
            }

            menuIconElementList.Add(icon);
            show(currentInventoryInfo, icon);
        }
    }

    /// <summary>Makes all icons anew.</summary>
    public void createInventoryIcons()
    {
        trim(0);
        bind();
    }

    /// <summary>As many icons as slots, each showing the slot at its place.</summary>
    internal void bind()
    {
        List<inventoryInfo> slots = Owner.slots.inventoryList;
        // With 5 icons and 3 slots, the last two icons go and three are shown anew; with 2 icons,
        // both stay and a third is created.
        trim(slots.Count);
        for (int i = 0; i < slots.Count; i++)
        {
            inventoryInfo slot = slots[i];
            slot.IKWeaponManager = slot.isWeapon ? Owner.weaponsManager?.getIKWeaponSystem(slot.Name) : null;
            if (i < menuIconElementList.Count)
            {
                show(slot, menuIconElementList[i]);
            }
            else
            {
                createInventoryIcon(slot, i);
            }
        }

        // Comes last, as the selected slot may have another icon now.
        Owner.selection.showMark();
    }

    private static void show(inventoryInfo slot, inventoryMenuIconElement icon)
    {
        // The slot needs this link for later updates of its amount.
        slot.menuIconElement = icon;
        slot.button = icon.button;
        icon.show(slot);
    }

    private void trim(int count)
    {
        // Backwards, so that removing one doesn't shift those still to be visited.
        for (int i = menuIconElementList.Count - 1; i >= count; i--)
        {
            menuIconElementList[i].OrNull()?.Object.Destroy();
            menuIconElementList.RemoveAt(i);
        }
    }
}
