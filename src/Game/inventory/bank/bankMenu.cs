namespace Tarnwick.Game;

/// <summary>Opens and closes the window of the bank, on the screen of whoever stands there.</summary>
[ActsOnce]
public sealed class bankMenu : ComponentPart<inventoryBankManager>
{
    private const string MenuName = "Inventory Bank Manager";

    public SceneObject? inventoryMenu;
    public bool useBlurUIPanel = true;

    /// <summary>Hidden at a station with contents of its own.</summary>
    public SceneObject? menuBackground;

    /// <inheritdoc cref="menuBackground"/>
    public SceneObject? inventoryObjectRenderPanel;
    public ScrollBar? playerInventoryScrollbar;
    public ScrollBar? bankInventoryScrollbar;

    public bool menuOpened { get; private set; }

    public void openOrCloseInventoryBankMenu(bool state)
    {
        if (state == menuOpened || Owner.visitor.pauseManager.OrNull() is not { } pause || !inventoryMenu.IsAlive())
        {
            return;
        }

        menuOpened = state;
        if (state)
        {
            // Behind the messages of the player's inventory.
            inventoryMenu.Transform.SetParent(Owner.visitor.playerInventoryManager.OrNull()?.inventoryPanel.OrNull()?.Transform.Parent
                ?? pause.Transform, keepPose: false);
            inventoryMenu.Transform.SetAsFirst();
            pause.hold(Owner, useBlurUIPanel ? claims.fullScreenMenu : claims.fullScreenMenu & ~claims.blur,
                inventoryMenu, MenuName, closeByStation);
            menuBackground.OrNull()?.SetActive(Owner.visitor.canDropObjectsToInventoryBank);
            inventoryObjectRenderPanel.OrNull()?.SetActive(Owner.visitor.canDropObjectsToInventoryBank);
            playerInventoryScrollbar.OrNull()?.Value = 1f;
            bankInventoryScrollbar.OrNull()?.Value = 1f;
        }
        else
        {
            pause.letGo(Owner);
            inventoryMenu.Transform.SetParent(Transform, keepPose: false);
        }

        Owner.icons.refresh();
        if (state)
        {
            // Keys and gamepads begin there, not at the button that closes it.
            Scene.Interface.Focus(Owner.icons.findFirst());
        }

        Owner.dragging.stop();
        Owner.view.switchCamera(state);
    }

    /// <summary>The close button: the station closes, and its menu with it.</summary>
    public void openOrCloseInventoryBankMenuByButton() => closeByStation();

    internal void begin() => inventoryMenu.OrNull()?.SetActive(false);

    private void closeByStation()
    {
        if (Owner.visitor.currentInventoryBankSystem.OrNull() is { usingInventoryBank: true } station)
        {
            station.activateInventoryBank();
        }

        openOrCloseInventoryBankMenu(false);
    }
}
