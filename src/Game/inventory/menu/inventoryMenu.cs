/*
 * Switches the inventory between open and closed, and claims the screen from the pause manager
 * while it is open. Keys, touch and the pause manager's close callback all end in
 * `openOrCloseInventory`, which also resets the other parts so that no selection, drag or number
 * outlives the switch. `openOver` lays another page over the slots.
 */
namespace Tarnwick.Game;

/// <summary>Opens and closes the inventory.</summary>
[ActsOnce]
public sealed class inventoryMenu : ComponentPart<inventoryManager>
{
    private const string MenuName = "Inventory Manager";

    public SceneObject? inventoryPanel;
    public bool useBlurUIPanel = true;

    private claims taken => useBlurUIPanel ? claims.fullScreenMenu : claims.fullScreenMenu & ~claims.blur;

    public bool inventoryOpened { get; private set; }

    public void inputOpenOrCloseInventory()
    {
        if (Owner.inventoryEnabled)
        {
            openOrCloseInventory(!inventoryOpened);
        }
    }

    public void openOrCLoseInventoryFromTouch() => openOrCloseInventory(!inventoryOpened);

    /// <summary>Does not open over another menu, a device in use or a pause.</summary>
    public void openOrCloseInventory(bool state)
    {
        // Without a living pause manager nothing changes. `canOpenMenu` is asked only for opening,
        // so it can't keep the menu from closing.
        if (state == inventoryOpened || !Owner.pauseManager.IsAlive() || (state && !Owner.pauseManager.canOpenMenu()))
        {
            return;
        }

        // Set before the pause manager is told, so a close callback during `letGo` finds the state
        // reached and returns.
        inventoryOpened = state;
        Owner.examination.end();
        Owner.dragging.stop();
        if (state)
        {
            Owner.pauseManager.hold(Owner, taken, inventoryPanel, MenuName, close: () => openOrCloseInventory(false));
            Owner.selection.scrollToTop();

            // Keys and gamepads begin there.
            Scene.Interface.Focus(Owner.icons.menuIconElementList.Count > 0 ? Owner.icons.menuIconElementList[0].button.OrNull() : null);
        }
        else
        {
            Owner.pauseManager.letGo(this.Owner);
        }

        Owner.selection.clear();
        Owner.combining.forget();
        Owner.chooser.resetAndDisableNumberOfObjectsToUseMenu();
        Owner.preview.switchCamera(state);
        Owner.weaponBar.followMenu(state);
        Owner.usingObjects.reloadDevice();
    }

    /// <summary>A page in place of the slots, which come back when it closes.</summary>
    internal void openOver(SceneObject? page, Action close)
    {
        // Claims at most the blur, and nothing when `useBlurUIPanel` is off.
        Owner.pauseManager?.openOver(Owner, page, close, taken & claims.blur);
        inventoryPanel.OrNull()?.SetActive(false);
    }
}
