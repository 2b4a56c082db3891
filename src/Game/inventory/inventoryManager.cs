/*
 * Ties together the parts that make up a player's inventory, which reach one another through this
 * component as their `Owner`. Loading comes in `OnCreate`; `OnStart` then fills the slots, builds
 * one icon for each and readies the preview and the weapon bar. From then on `OnFrame` drives
 * whatever moves while the menu is open. The rest of the work lies in the parts.
 */
namespace Tarnwick.Game;

/// <summary>
/// What a player carries: slots with things of the scene's catalogue, the menu that shows them, and what the player does with them.
/// Whoever hands something over keeps what had no room: <see cref="tryToPickUpObject"/> tells how much was taken.
/// </summary>
public sealed partial class inventoryManager : Component, IHudPart
{
    /// <summary>
    /// False skips the loading, all of `OnStart` and the key that opens the menu; `OnFrame` runs
    /// regardless.
    /// </summary>
    public bool inventoryEnabled;

    [BeginsAnew("sought when it is needed")] public inventoryListManager? mainInventoryListManager;
    public gameManager? gameSystemManager;
    /// <summary>
    /// Like the partners below, it reads as null once it is no longer alive, so callers need only
    /// `?.`.
    /// </summary>
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public usingDevicesSystem? usingDevicesManager { get => field.OrNull(); set; }

    [Part] internal readonly inventorySlots slots = new();
    [Part] internal readonly inventoryTidying tidying = new();
    [Part] internal readonly inventoryStoring storing = new();
    [Part] internal readonly inventoryBeginning beginning = new();
    [Part] internal readonly inventoryRecord record = new();
    [Part] internal readonly inventoryBankAccess bankAccess = new();
    [Part] internal readonly inventoryMenu menu = new();
    [Part] internal readonly inventoryIcons icons = new();
    [Part] internal readonly inventorySelection selection = new();
    [Part] internal readonly inventoryPreview preview = new();
    [Part] internal readonly inventoryAmountChooser chooser = new();
    [Part] internal readonly inventoryMessages messages = new();
    [Part] internal readonly inventoryExamination examination = new();
    [Part] internal readonly inventoryUsing usingObjects = new();
    [Part] internal readonly inventoryRemedies remedies = new();
    [Part] internal readonly inventoryEquipping equipping = new();
    [Part] internal readonly inventoryDropping dropping = new();
    [Part] internal readonly inventoryCombining combining = new();
    [Part] internal readonly inventoryWeaponSlots weaponSlots = new();
    [Part] internal readonly inventoryWeaponPairs weaponPairs = new();
    [Part] internal readonly inventoryWeaponDragging dragging = new();
    [Part] internal readonly inventoryWeaponBar weaponBar = new();

    /// <summary>Without a menu. Its slots are those that the level gives it.</summary>
    public bool usedByAI => playerControllerManager is { usedByAI: true };

    bool IHudPart.isOverlay => false;

    void IHudPart.showHudPart(bool state) => weaponBar.enableOrDisableWeaponSlotsParentOutOfInventory(state);

    /// <summary>
    /// Keeps a living catalogue and searches the scene only without one. The find is stored for the
    /// next call; a failed search is repeated each time.
    /// </summary>
    internal inventoryListManager? findCatalogue() =>
        mainInventoryListManager = mainInventoryListManager.OrNull() ?? Scene.Find<inventoryListManager>();


    protected override void OnCreate()
    {
        gameSystemManager = gameSystemManager.OrNull() ?? Scene.Find<gameManager>();
        if (inventoryEnabled)
        {
            beginning.load();
        }
    }

    protected override void OnStart()
    {
        // Players run by AI have loaded by now, but get no icons, preview or weapon bar.
        if (inventoryEnabled && !usedByAI)
        {
            icons.objectIcon.OrNull()?.SetActive(false);
            // Has to come before the icons, which are made by counting the slots.
            beginning.fillSlots();
            icons.createInventoryIcons();
            menu.inventoryPanel.OrNull()?.SetActive(false);
            // Without a player controller the save ID is 1.
            preview.begin(playerControllerManager?.getPlayerSaveID() ?? 1);
            selection.clear();
            weaponSlots.begin();
            weaponBar.begin();
            // The icons exist already. This second pass keeps them and shows the slots as they are
            // after the weapon parts have begun.
            icons.bind();
            weaponBar.followMenu(isOpen: false);
            beginning.finish();
        }
    }

    protected override void OnFrame()
    {
        weaponBar.giveWay();
        // Closing the menu also stops the chooser and the dragging, so nothing here is left half
        // done.
        if (menu.inventoryOpened)
        {
            preview.advance();
            examination.turnByKeys();
            chooser.count();
            dragging.follow();
        }
    }
}
