namespace Tarnwick.Game;

/// <summary>Hands out the parts of the player's HUD.</summary>
public sealed class playerHud : ComponentPart<menuPause>
{
    [Partner] public mapSystem? mapManager { get => field.OrNull(); set; }
    [Partner] public vehicleHUDInfo? HUDInfoManager { get => field.OrNull(); set; }
    [Partner] public showGameInfoHud? gameInfoHudManager { get => field.OrNull(); set; }
    [Partner] public playerTutorialSystem? mainPlayerTutorialSystem { get => field.OrNull(); set; }
    [Partner] public playerHealthBarManagementSystem? mainPlayerHealthBarManager { get => field.OrNull(); set; }
    [Partner] public playerScreenObjectivesSystem? playerScreenObjectivesManager { get => field.OrNull(); set; }
    [Partner] public playerPickupIconManager? mainPlayerPickupIconManager { get => field.OrNull(); set; }
    [Partner] public inventoryManager? playerInventoryManager { get => field.OrNull(); set; }
    public Canvas? mainCanvas;
    public Element? mainCanvasRectTransform;

    /// <summary>For fingers, which have no other button while they watch a film.</summary>
    public SceneObject? skipButton;

    /// <summary>The canvas itself keeps its scale.</summary>
    public Canvas? mainCanvasScaler;
    public Camera? mainCanvasCamera;

    public void enableOrDisableWeaponSlotsParentOutOfInventory(bool state) =>
        playerInventoryManager?.enableOrDisableWeaponSlotsParentOutOfInventory(state);

    public mapSystem? getMapSystem() => mapManager;

    public playerTutorialSystem? getPlayerTutorialSystem() => mainPlayerTutorialSystem;

    public vehicleHUDInfo? getHUDInfoManager() => HUDInfoManager;

    public showGameInfoHud? getGameInfoHudManager() => gameInfoHudManager;

    public Canvas? getMainCanvas() => mainCanvas;

    public Canvas? getMainCanvasScaler() => mainCanvasScaler;

    public Camera? getMainCanvasCamera() => mainCanvasCamera;

    /// <summary>A page that all players have in common lies in the part of the screen of the one who opens it.</summary>
    public void showInOwnPart(Canvas page)
    {
        Owner.pausing.leaveCommonPage(page);
        if (mainCanvas.IsAlive())
        {
            (page.Mode, page.Camera) = (mainCanvas.Mode, mainCanvas.Camera);
            (page.ReferenceSize, page.UprightReferenceSize) = (mainCanvas.ReferenceSize, mainCanvas.UprightReferenceSize);
        }
    }

    internal bool shows(SceneObject page) => page.GetInParents<Canvas>()?.Camera == mainCanvas.OrNull()?.Camera;

    public Vector2 getMainCanvasSizeDelta() => mainCanvasRectTransform.OrNull()?.ActualSize ?? Vector2.Zero;
}
