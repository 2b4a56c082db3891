/*
 * Matches icons to slots by place: the icon at place 2 shows the slot at place 2. refresh copies
 * the player's slots, takes the bank's own entries as they are, and lets show fit the icons to
 * them; findSlot then leads from an icon back to its slot. A change to either inventory must be
 * followed by refresh, or the places no longer agree.
 */
namespace Tarnwick.Game;

/// <summary>Shows the player's slots and those of the bank side by side.</summary>
public sealed class bankIcons : ComponentPart<inventoryBankManager>
{
    public SceneObject? playerInventorySlots;
    public SceneObject? bankInventorySlots;
    public SceneObject? playerInventorySlotsContent;
    public SceneObject? bankInventorySlotsContent;
    public SceneObject? playerInventorySlot;
    public SceneObject? bankInventorySlot;

    /// <summary>Copies of the player's slots, in their order.</summary>
    public List<inventoryInfo> playerInventoryList { get; } = [];

    public List<inventoryMenuIconElement> playerIconElementList { get; } = [];

    public List<inventoryMenuIconElement> bankIconElementList { get; } = [];

    internal void refresh()
    {
        playerInventorySlot.OrNull()?.SetActive(false);
        bankInventorySlot.OrNull()?.SetActive(false);
        playerInventoryList.Clear();
        // While the menu is closed both lists are empty, so show destroys the icons of both sides.
        if (Owner.menu.menuOpened && Owner.visitor.playerInventoryManager.OrNull() is { } inventory)
        {
            // Changing an amount in these copies does not change the player's inventory; moves
            // uses the place in this list to take from the real one.
            playerInventoryList.AddRange(inventory.inventoryList.Select(static slot => new inventoryInfo(slot) { button = null }));
        }

        show(playerInventoryList, playerIconElementList, playerInventorySlot, playerInventorySlotsContent);
        show(Owner.menu.menuOpened ? Owner.visitor.currentBankInventoryList : [],
            bankIconElementList, bankInventorySlot, bankInventorySlotsContent);
    }

    /// <summary>The slot that an icon shows; the player's own come first.</summary>
    internal inventoryInfo? findSlot(inventoryMenuIconElement icon, out bool isPlayers)
    {
        int place = playerIconElementList.IndexOf(icon);
        // Also false for an icon of neither side, so callers must check the result for null.
        isPlayers = place >= 0;
        if (isPlayers)
        {
            return playerInventoryList[place];
        }

        place = bankIconElementList.IndexOf(icon);
        return place >= 0 ? Owner.visitor.currentBankInventoryList[place] : null;
    }

    /// <summary>Its place on its own side.</summary>
    internal int findIndex(inventoryMenuIconElement icon) =>
        Math.Max(playerIconElementList.IndexOf(icon), bankIconElementList.IndexOf(icon));

    /// <summary>What lies in the bank, or else what the player carries.</summary>
    internal Button? findFirst() =>
        (bankIconElementList.Count > 0 && Owner.visitor.currentBankInventoryList.Exists(static slot => !slot.isEmpty)
            ? bankIconElementList : playerIconElementList)
            .FirstOrDefault()?.button.OrNull();

    private void show(List<inventoryInfo> slots, List<inventoryMenuIconElement> icons, SceneObject? template, SceneObject? content)
    {
        // From the end, so that removal leaves the earlier places alone: with 5 icons and 3 slots,
        // places 4 and 3 go.
        for (int i = icons.Count - 1; i >= slots.Count; i--)
        {
            icons[i].Object.Destroy();
            icons.RemoveAt(i);
        }

        for (int i = 0; i < slots.Count; i++)
        {
            if (i == icons.Count)
            {
                if (!template.IsAlive() || slotIcons.create(template, content, i) is not { } made)
                {
                    return;
                }

                // The handler knows its icon, not a slot. click looks the slot up when pressed, so
                // the icon can show another slot later.
                made.button.OrNull()?.Clicked.Add(() => Owner.dragging.click(made));
                icons.Add(made);
            }

            slots[i].menuIconElement = icons[i];
            slots[i].button = icons[i].button;
            icons[i].show(slots[i]);
            // Set for each icon, as one that is used again may still carry the mark of its former
            // slot.
            icons[i].pressedIcon.OrNull()?.SetActive(slots[i] == Owner.moves.currentInventoryObject);
        }
    }
}
