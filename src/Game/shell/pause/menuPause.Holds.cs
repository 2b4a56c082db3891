namespace Tarnwick.Game;

/// <summary>
/// Who holds the player: menus, devices and views say what they take and let go when they are done. What nobody holds any more comes back.
/// </summary>
public sealed partial class menuPause
{
    private readonly holdEffects effects;

    public menuPause() => effects = new(this);

    /// <summary>All that occupies the player. A screen without a character has a list of its own.</summary>
    internal occupations activity { get; private set; } = new();

    /// <summary>The requests of those who don't tell who they are.</summary>
    public cursorStateInfo cursorState { get; } = new();

    public bool playerMenuActive => !activity.isFree(claims.playerMenu);

    public bool usingDevice => !activity.isFree(claims.atDevice);

    public bool usingSubMenu => !activity.isFree(claims.hands);

    /// <summary>What the pause, the death screen, fingers and nameless requests take from the player.</summary>
    private claims ownClaims =>
        (pausing.gamePaused || exits.dead ? claims.view | claims.menus : claims.none)
        | (pausing.gamePaused || exits.isAsking ? claims.cursor | claims.gamepadCursor : claims.none)
        | (exits.isAsking ? claims.touchControls : claims.none)
        | (cursorState.currentVisible || useTouchControls ? claims.cursor : claims.none)
        | (cursorState.currentCameraEnabled ? claims.none : claims.view);

    /// <summary>A menu or device that doesn't hold the player yet may do so.</summary>
    public bool canOpenMenu() => activity.isFree(claims.menus);

    /// <summary>As <see cref="canOpenMenu"/>, for the few menus that are of use at the wheel too.</summary>
    internal bool canOpenMenuInSeat => canOpenMenu() || (!pausing.gamePaused && playerControllerManager?.occupation.isAtWheel == true);

    /// <summary>The window before the blurred world, or null while the player sees it clearly.</summary>
    internal SceneObject? openMenu =>
        pausing.gamePaused ? pausing.pauseMenu.OrNull() : exits.dead ? exits.dieMenu.OrNull() : activity.findWindow(claims.blur);

    /// <summary>
    /// Takes something from the player until <see cref="letGo"/>, or until the holder is destroyed or switched off: the way for whatever
    /// has a window to occupy the character and its player, see <see cref="characterActivity.occupy"/>. Several may hold the player at
    /// once, such as a device, a menu over it, and a closer look over that.
    /// </summary>
    /// <param name="who">The component that will let go again.</param>
    /// <param name="what">What it takes.</param>
    /// <param name="window">Shown as long as it holds the player.</param>
    /// <param name="menuName">As <see cref="ingameMenuInfoList"/> and <see cref="playerMenuInfoList"/> call the menu.</param>
    /// <param name="close">Has to let go; called when the player presses Escape or dies, or the game pauses.</param>
    public void hold(Component who, claims what, SceneObject? window = null, string menuName = "", Action? close = null)
    {
        window.OrNull()?.SetActive(true);
        menus.setIngameMenuOpenedState(menuName, true);
        activity.put(new(who, who, what, close, window, menuName));
    }

    public void letGo(Component who) => activity.remove(who);

    /// <summary>
    /// Opens a closer look or a question over a window that holds the player already. Escape and a gamepad's way back lead from it to that
    /// window, not out of everything.
    /// </summary>
    internal void openOver(Component who, SceneObject? page, Action close, claims what = claims.none)
    {
        if (page.IsAlive())
        {
            page.SetActive(true);
            activity.put(new(page, who, what | claims.pauseKey, close, page));
        }
    }

    internal void closeOver(SceneObject? page)
    {
        if (page is not null)
        {
            activity.remove(page);
        }
    }

    public bool isHeldBy(Component who) => activity.contains(who);

    /// <summary>Frees or locks the cursor. Two requests to show need two to hide.</summary>
    public void showOrHideCursor(bool value)
    {
        cursorState.show(value);
        refreshClaims();
    }

    /// <summary>True lets the player's camera turn. A camera that others froze stays as it is.</summary>
    [ActsOnce]
    public void changeCameraState(bool state)
    {
        cursorState.freeze(!state);
        refreshClaims();
    }

    [ActsOnce]
    public void usingDeviceState(bool state) =>
        request(nameof(usingDeviceState), claims.atDevice | claims.hands | claims.devices | claims.menus, state);

    [ActsOnce]
    public void usingSubMenuState(bool state) => request(nameof(usingSubMenuState), claims.hands, state);

    public void setHeadBobPausedState(bool state) => request(nameof(setHeadBobPausedState), claims.headBob, state);

    public void showOrHideMouseCursorController(bool state) =>
        request(nameof(showOrHideMouseCursorController), claims.gamepadCursor, state);

    /// <summary>Takes touch controls away while a menu is open (false) and gives them back (true).</summary>
    public void checkTouchControls(bool state) => request(nameof(checkTouchControls), claims.touchControls, !state);

    /// <summary>Health bars, objective markers and pickup icons over the world.</summary>
    public void enableOrDisableDynamicElementsOnScreen(bool state) =>
        request(nameof(enableOrDisableDynamicElementsOnScreen), claims.overlays, !state);

    public void enableOrDisablePlayerHUD(bool state) => request(nameof(enableOrDisablePlayerHUD), claims.hud, !state);

    internal void request(string operation, claims what, bool state) => activity.request(operation, state ? what : claims.none);

    /// <summary>After a change of the pause, the death screen, the controls or the nameless requests.</summary>
    internal void refreshClaims() => activity.request(nameof(menuPause), ownClaims);

    internal void refreshCursor()
    {
        if (!activity.isFree(claims.cursor))
        {
            bool showsUp = Scene.Input.Cursor.Lock == CursorLock.Locked;
            MenuDevices devices = findDevices();
            Scene.Input.Cursor.Hold(this, devices);
            if (showsUp && devices is { HasKeyboard: true, Canvas: { } half })
            {
                // On a shared screen the middle is the border to a friend's half.
                Scene.Input.Cursor.Place(half.PixelArea.Centre);
            }
        }
        else
        {
            Scene.Input.Cursor.LetGo(this);
        }
    }

    private void joinCharacter()
    {
        activity = playerControllerManager?.activity.occupations ?? activity;
        activity.changed += effects.apply;
        activity.ended += hideWindow;
    }

    /// <summary>Whoever waits in his own window for a key or a finger stays awake: he shows and hides its contents himself.</summary>
    private void hideWindow(occupation ended)
    {
        if (ended.window.OrNull() is { } window && ended.who.OrNull()?.Transform.IsAtOrBelow(window.Transform) != true)
        {
            window.SetActive(false);
        }

        menus.setIngameMenuOpenedState(ended.menuName, false);
    }

    /// <summary>Who shares the machine uses his own canvas only.</summary>
    internal MenuDevices findDevices() => options.playerInput.OrNull()?.devices is { } own && own != MenuDevices.All
        ? own with { Canvas = hud.mainCanvas.OrNull() }
        : MenuDevices.All;
}
