/*
 * Gives other components access to the parts of the player's HUD, which are held in nullable
 * fields. The getters return a field as it stands, so a caller may get null or a part that has
 * since been destroyed and has to check it. Only the weapon slot call and the canvas size look
 * first whether their part is still alive.
 */
namespace Tarnwick.Game;

/// <summary>Hands out the parts of the player's HUD.</summary>
public sealed partial class menuPause
{
    public mapSystem? mapManager;
    public vehicleHUDInfo? HUDInfoManager;
    public showGameInfoHud? gameInfoHudManager;
    public playerTutorialSystem? mainPlayerTutorialSystem;
    public playerHealthBarManagementSystem? mainPlayerHealthBarManager;
    public playerScreenObjectivesSystem? playerScreenObjectivesManager;
    public playerPickupIconManager? mainPlayerPickupIconManager;
    public inventoryManager? playerInventoryManager;
    public Canvas? mainCanvas;
    public Element? mainCanvasRectTransform;

    /// <summary>The canvas itself keeps its scale.</summary>
    public Canvas? mainCanvasScaler;
    public Camera? mainCanvasCamera;

    public void enableOrDisableWeaponSlotsParentOutOfInventory(bool state) =>
        playerInventoryManager.OrNull()?.enableOrDisableWeaponSlotsParentOutOfInventory(state);

    public mapSystem? getMapSystem() => mapManager;

    public playerTutorialSystem? getPlayerTutorialSystem() => mainPlayerTutorialSystem;

    public vehicleHUDInfo? getHUDInfoManager() => HUDInfoManager;

    public showGameInfoHud? getGameInfoHudManager() => gameInfoHudManager;

    public Canvas? getMainCanvas() => mainCanvas;

    public Canvas? getMainCanvasScaler() => mainCanvasScaler;

    public Camera? getMainCanvasCamera() => mainCanvasCamera;

    /// <summary>
    /// Zero means that the canvas element is missing or gone, so check it before dividing by the
    /// size.
    /// </summary>
    public Vector2 getMainCanvasSizeDelta() => mainCanvasRectTransform.OrNull()?.ActualSize ?? Vector2.Zero;
}
