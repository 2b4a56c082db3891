/*
 * Remembers the player and the station for which the menu opens, and derives from the station
 * which contents are shown and whether things may be put in. Both setters do nothing while the
 * menu is open, so a drag or a question keeps the player and station it began with. They must
 * therefore be called before the menu opens.
 */
namespace Tarnwick.Game;

/// <summary>Who stands at the bank, and at which station.</summary>
public sealed class bankVisitor : ComponentPart<inventoryBankManager>
{
    [BeginsAnew("whoever opened it last")] public SceneObject? currentPlayer { get; private set; }

    [BeginsAnew("whoever opened it last")] public playerController? playerControllerManager { get; private set; }

    [BeginsAnew("whoever opened it last")] public inventoryManager? playerInventoryManager { get; private set; }

    [BeginsAnew("whoever opened it last")] public usingDevicesSystem? usingDevicesManager { get; private set; }

    [BeginsAnew("whoever opened it last")] public playerInputManager? playerInput { get; private set; }

    [BeginsAnew("whoever opened it last")] public menuPause? pauseManager { get; private set; }

    [BeginsAnew("the last one")] public inventoryBankSystem? currentInventoryBankSystem { get; private set; }

    /// <summary>False at a station with contents of its own: players only take from it.</summary>
    [BeginsAnew("as the last one allowed")]
    public bool canDropObjectsToInventoryBank => currentInventoryBankSystem.OrNull() is not { useInventoryFromThisBank: true };

    /// <summary>
    /// The live list, not a copy: what moves adds, removes or counts down changes the contents
    /// themselves. Without a station it is the shared bank.
    /// </summary>
    [BeginsAnew("filled when it is opened")]
    public List<inventoryInfo> currentBankInventoryList => currentInventoryBankSystem.OrNull() is { useInventoryFromThisBank: true } own
        ? own.getBankInventoryList()
        : Owner.contents.bankInventoryList;

    public void setCurrentInventoryBankSystem(SceneObject inventoryBankGameObject)
    {
        if (!Owner.menu.menuOpened)
        {
            currentInventoryBankSystem = inventoryBankGameObject.Get<inventoryBankSystem>();
        }
    }

    /// <summary>Whoever has the menu open keeps it.</summary>
    public void setCurrentPlayer(SceneObject player)
    {
        if (Owner.menu.menuOpened)
        {
            return;
        }

        currentPlayer = player;
        playerControllerManager = player.Get<playerController>();
        playerInventoryManager = player.Get<inventoryManager>();
        usingDevicesManager = player.Get<usingDevicesSystem>();
        playerInput = player.Get<playerInputManager>();
        // A player without input has no pauseManager either, and then the menu does not open.
        pauseManager = playerInput.OrNull()?.pauseManager;
    }
}
