namespace Tarnwick.Game;

/// <summary>
/// Who holds the player: menus, devices and views say what they take and let go when they are done. What nobody holds any more comes back.
/// </summary>
public sealed partial class menuPause
{
    internal readonly playerHolders holders;

    public menuPause() => holders = new(this);

    /// <summary>The requests of those who don't tell who they are.</summary>
    public cursorStateInfo cursorState { get; } = new();

    public bool playerMenuActive => (holders.taken & playerHold.playerMenu) != 0;

    public bool usingDevice => (holders.taken & playerHold.device) != 0;

    public bool usingSubMenu => (holders.taken & playerHold.subMenu) != 0;

    /// <summary>What the pause, the death screen, fingers and nameless requests take from the player.</summary>
    internal playerHold ownHold =>
        (gamePaused || dead ? playerHold.cursor | playerHold.gamepadCursor | playerHold.camera : playerHold.none)
        | (cursorState.currentVisible || useTouchControls ? playerHold.cursor : playerHold.none)
        | (cursorState.currentCameraEnabled ? playerHold.none : playerHold.camera);

    /// <summary>A menu or device that doesn't hold the player yet may do so.</summary>
    public bool canOpenMenu() => !playerMenuActive && !usingDevice && !gamePaused && !dead && playerControllerManager.OrNull()?.isPlayerDead() != true;

    /// <summary>
    /// Takes something from the player until <see cref="letGo"/>, or until the holder is destroyed or switched off. Several may hold the
    /// player at once, such as a device, a menu over it, and a closer look over that.
    /// </summary>
    /// <param name="who">The component that will let go again.</param>
    /// <param name="what">What it takes.</param>
    /// <param name="window">Shown as long as it holds the player.</param>
    /// <param name="menuName">As <see cref="ingameMenuInfoList"/> and <see cref="playerMenuInfoList"/> call the menu.</param>
    /// <param name="close">Has to let go; called when the player presses Escape or the game pauses.</param>
    public void hold(Component who, playerHold what, SceneObject? window = null, string menuName = "", Action? close = null) =>
        holders.add(new(who, what, window, menuName, close));

    public void letGo(Component who) => holders.remove(who);

    public bool isHeldBy(Component who) => holders.isHeldBy(who);

    /// <summary>Frees or locks the cursor. Two requests to show need two to hide.</summary>
    public void showOrHideCursor(bool value)
    {
        cursorState.show(value);
        holders.refresh();
    }

    /// <summary>True lets the player's camera turn. A camera that others froze stays as it is.</summary>
    public void changeCameraState(bool state)
    {
        cursorState.freeze(!state);
        holders.refresh();
    }

    /// <summary>Others freeze the camera or release it: what was asked before no longer counts.</summary>
    public void changeCursorState(bool state) => cursorState.currentCameraEnabled = true;

    public void setCurrentCursorState(bool state) => cursorState.currentVisible = state;

    public void setPreviousCursorState(bool state) => cursorState.previousVisible = state;

    public void setCurrentCameraState(bool state) => cursorState.currentCameraEnabled = state;

    public void setPreviousCameraState(bool state) => cursorState.previousCameraEnabled = state;

    public void usingDeviceState(bool state) => holders.request(playerHold.device, state);

    public void usingSubMenuState(bool state) => holders.request(playerHold.subMenu, state);

    public void setHeadBobPausedState(bool state) => holders.request(playerHold.headBob, state);

    public void showOrHideMouseCursorController(bool state) => holders.request(playerHold.gamepadCursor, state);

    /// <summary>Takes touch controls away while a menu is open (false) and gives them back (true).</summary>
    public void checkTouchControls(bool state) => holders.request(playerHold.touchControls, !state);

    /// <summary>Health bars, objective markers and pickup icons over the world.</summary>
    public void enableOrDisableDynamicElementsOnScreen(bool state) => holders.request(playerHold.overlays, !state);

    public void enableOrDisablePlayerHUD(bool state) => holders.request(playerHold.hud, !state);

    internal void refreshCursor()
    {
        if ((holders.taken & playerHold.cursor) != 0)
        {
            Scene.Input.Cursor.Hold(this, findDevices());
        }
        else
        {
            Scene.Input.Cursor.LetGo(this);
        }
    }

    /// <summary>Who plays alone may take any device.</summary>
    internal MenuDevices findDevices()
    {
        if (!playerInput.IsAlive() || mainGameManager.OrNull()?.charactersManager.OrNull()?.playerList.Count is null or <= 1)
        {
            return MenuDevices.All;
        }

        bool hasKeyboard = playerInput.useOnlyKeyboard || input.OrNull() is not { usingKeyBoard: false, allowKeyboardAndGamepad: false };
        return new MenuDevices(hasKeyboard, playerInput.useOnlyKeyboard ? -1 : playerInput.playerID, mainCanvas.OrNull());
    }
}
