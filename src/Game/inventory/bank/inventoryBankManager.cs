namespace Tarnwick.Game;

/// <summary>
/// The menu in which players put things into a bank and take them out. All stations share one bank, which is saved with the game, except
/// those that have contents of their own.
/// </summary>
public sealed partial class inventoryBankManager : Component
{
    public inventoryListManager? mainInventoryManager;
    public gameManager? gameSystemManager;

    [Part] internal readonly bankContents contents = new();
    [Part] internal readonly bankVisitor visitor = new();
    [Part] internal readonly bankMenu menu = new();
    [Part] internal readonly bankIcons icons = new();
    [Part] internal readonly bankView view = new();
    [Part] internal readonly bankAmount amount = new();
    [Part] internal readonly bankMoves moves = new();
    [Part] internal readonly bankDragging dragging = new();

    internal inventoryListManager? findCatalogue() =>
        mainInventoryManager = mainInventoryManager.OrNull() ?? Scene.Find<inventoryListManager>();

    protected override void OnCreate()
    {
        gameSystemManager = gameSystemManager.OrNull() ?? Scene.Find<gameManager>();
        contents.load();
    }

    protected override void OnStart()
    {
        contents.fill();
        menu.begin();
        view.begin();
    }

    protected override void OnFrame()
    {
        if (menu.menuOpened)
        {
            view.advance();
            amount.count();
            dragging.follow();
        }
    }
}
