namespace Tarnwick.Game;

/// <summary>Pausing and resuming, for this player and the others.</summary>
[ActsOnce]
public sealed class pauseState : ComponentPart<menuPause>
{
    private const string TouchButton = "Pause";

    public SceneObject? pauseMenu;

    /// <summary>Tells who would go on that his friend is still busy.</summary>
    public SceneObject? waitingSign;

    /// <summary>Shown while a friend has paused, to whoever talks, reads or uses something and so has no pause menu before him.</summary>
    public SceneObject? friendsPauseSign;

    /// <summary>Tells, while a loaded game waits for the first key, what lets it go on.</summary>
    public Text? firstKeyText;

    /// <summary>Heard when the game goes on.</summary>
    public AudioClip? resumeSound;
    public List<menuPause.submenuInfo> submeneInfoList = [];

    private readonly List<menuPause> players = [];
    private readonly List<questionRefusal> questions = [];
    private long frameOfOtherPlayersPause = -1;
    private bool wasAway = true;

    public bool gamePaused { get; private set; }

    public bool subMenuActive { get; private set; }

    public void enterSubMenu() => subMenuActive = true;

    public void exitSubMenu() => subMenuActive = false;

    /// <summary>Players who share a keyboard press pause together: what the first one did to all isn't undone by the next.</summary>
    public void inputPauseGame()
    {
        if (frameOfOtherPlayersPause == Time.FrameCount || refuses())
        {
            return;
        }

        // Fingers have a button of its own to leave with.
        if (leadsPauseOut && Owner.input.OrNull()?.buttons.find(TouchButton) is { pressedDown: true })
        {
            waitForHands();
        }
        else
        {
            pauseGame();
        }
    }

    /// <summary>
    /// Goes back from a sub menu to where it came from, or else pauses or resumes. The game goes on for all, so it waits for a friend who
    /// is busy on a page of his pause menu.
    /// </summary>
    public void pauseGame()
    {
        if (!subMenuActive && gamePaused && findPlayers().Exists(isBusy))
        {
            waitingSign.OrNull()?.SetActive();
            return;
        }

        if (!subMenuActive)
        {
            pause();
            return;
        }

        leaveSubMenu();
        pauseMenu.OrNull()?.SetActive(gamePaused);
        Owner.exits.showDeath();
    }

    /// <summary>
    /// One of the <see cref="submeneInfoList"/> that exists once for all players. A friend who reads it keeps it, and this one is told.
    /// </summary>
    public void openCommonPage(Canvas page)
    {
        if (findReader(page.Object) is { } reader && isBusy(reader))
        {
            waitingSign.OrNull()?.SetActive();
            return;
        }

        Owner.hud.showInOwnPart(page);
        enterSubMenu();
        pauseMenu.OrNull()?.SetActive(false);
        page.Object.SetActive();
        submeneInfoList.Find(menu => menu.menuGameObject == page.Object)?.eventOnOpen.Raise();
    }

    /// <summary>Whoever reads a page that all players have in common goes back to his pause menu.</summary>
    public void leaveCommonPage(Canvas page) => findReader(page.Object).OrNull()?.pauseGame();

    /// <summary>Pauses or resumes the game for all players. Open player menus close first.</summary>
    public void pause()
    {
        if (!gamePaused && isHiding)
        {
            if (Owner.activity.isTakenBeside(claims.pauseKey, claims.atDevice))
            {
                // What opened over it closes, and he stays inside.
                Owner.activity.interruptBeside(claims.pauseKey, claims.atDevice);
            }
            else
            {
                waitForHands();
            }
        }
        else
        {
            change(isToldByOther: false);
        }
    }

    /// <summary>A gamepad's way out of whatever is open. It never pauses the game.</summary>
    public void inputGoBack()
    {
        if (refuses())
        {
            return;
        }

        if (gamePaused || subMenuActive)
        {
            inputPauseGame();
        }
        else if (Owner.activity.anybodyClaims(claims.pauseKey))
        {
            Owner.activity.interrupt(claims.pauseKey);
        }
        else if (Owner.playerMenuActive)
        {
            Owner.menus.closeAll();
        }
    }

    /// <summary>Whoever is asked something says no first, and what lies behind the question stays open.</summary>
    private bool refuses()
    {
        questions.Clear();
        Scene.FindAll(questions);
        questionRefusal? open = questions.Find(question => Owner.hud.shows(question.Object));
        open?.answer();
        return open != null;
    }

    public void inputLeaveDevice()
    {
        if (leadsPauseOut)
        {
            pauseGame();
        }
    }

    /// <summary>The pause key only ends what he is at. Fingers can do both: pause, and leave.</summary>
    internal bool leadsPauseOut => !Owner.activity.isFree(claims.pauseKey) && Owner.activity.isFree(claims.hidden);

    private bool isAtLeavableDevice => !Owner.activity.isFree(claims.atDevice) && !Owner.activity.isFree(claims.pauseKey);

    /// <summary>Before whoever he hides from nobody wants to stand because he paused.</summary>
    private bool isHiding => isAtLeavableDevice && !Owner.activity.isFree(claims.hidden);

    /// <summary>
    /// Somebody has nothing left in his hands by which he could play: the game waits, whatever he is doing. His menus close, and what else
    /// he is at goes on afterwards.
    /// </summary>
    internal void waitForHands()
    {
        if (!gamePaused && canChange())
        {
            Owner.menus.closeAll();
            turn(isToldByOther: false);
        }
    }

    /// <summary>
    /// Whoever turns to another window isn't shot meanwhile. What begins while he is there goes on: it may be a level that he works on.
    /// </summary>
    internal void waitForReturn()
    {
        if (Scene.Input.IsAway && !wasAway && !keepsWindow)
        {
            waitForHands();
        }

        wasAway = Scene.Input.IsAway;
    }

    /// <summary>Whoever has nothing left to play with gives up what his friend may need. Where he hides he stays.</summary>
    internal void leaveToOthers()
    {
        if (!gamePaused && Owner.activity.isFree(claims.hidden))
        {
            Owner.activity.interrupt(claims.pauseKey);
            Owner.menus.closeAll();
        }
    }

    /// <summary>Brings only this player into that state; the other players are not told.</summary>
    public void setMenuPausedState(bool state)
    {
        if (!canChange() || (state && keepsWindow) || Owner.activity.anybodyClaims(claims.pauseKey)
            || Transform.Parent is { Object.IsActive: false })
        {
            return;
        }

        frameOfOtherPlayersPause = Time.FrameCount;
        gamePaused = !state;
        change(isToldByOther: true);
    }

    public bool isMenuPaused() => gamePaused;

    /// <summary>A film begins. Whoever asked for a pause in the same moment would have it behind his menu.</summary>
    internal void leaveToPicture()
    {
        if (gamePaused)
        {
            pause();
        }

        // A friend's bag or map would cover half of the picture, and what was called out before doesn't belong to it.
        Owner.menus.closeAll();
        Owner.playerControllerManager?.Get<usingDevicesSystem>()?.stopShowObjectMessage();
    }

    /// <summary>What was open when a friend paused is still there afterwards. Whoever closes it before that joins the pause.</summary>
    internal void followFriend()
    {
        // The game waits for whoever types in the console, too: that is no friend's pause.
        bool isLeftOut = !gamePaused && Owner.mainGameManager.OrNull()?.gamePaused == true
            && findPlayers().Exists(static player => player.gamePaused);
        if (isLeftOut && !keepsWindow)
        {
            setMenuPausedState(true);
        }

        friendsPauseSign.OrNull()?.SetActive(isLeftOut && !gamePaused);
    }

    internal void showFirstKey()
    {
        bool isAwaited = Owner.mainGameManager is { first.isAwaited: true } && !gamePaused;
        if (firstKeyText.IsAlive() && firstKeyText.Object.IsActiveSelf != isAwaited)
        {
            firstKeyText.Value = Owner.options.playerInput.OrNull()?.anyKeyGoesOn ?? "";
            firstKeyText.Object.SetActive(isAwaited);
        }
    }

    /// <summary>A page was closed that somebody may have waited for.</summary>
    internal void endWaiting()
    {
        foreach (menuPause player in findPlayers())
        {
            player.pausing.waitingSign.OrNull()?.SetActive(false);
        }
    }

    internal void closeSubMenus()
    {
        foreach (menuPause.submenuInfo menu in submeneInfoList)
        {
            if (findReader(menu.menuGameObject) != null)
            {
                // Another player has it now.
                continue;
            }

            menu.menuGameObject.OrNull()?.SetActive(false);
            if (menu.useEventOnClose && menu.menuEvent.ListenerCount > 0)
            {
                menu.menuEvent.Raise();
            }
        }
    }

    /// <summary>Who has this page of the pause menu open.</summary>
    private menuPause? findReader(SceneObject? page) =>
        page.IsAlive() && page.IsActive ? findPlayers().Find(player => player.subMenuActive && player.hud.shows(page)) : null;

    /// <summary>Whoever has lost his gamepad can't leave the page by himself.</summary>
    private bool isBusy(menuPause player) =>
        player != Owner && player.gamePaused && isReading(player) && player.options.playerInput.OrNull() is not { isInHands: false };

    /// <summary>A map, a bag or a wheel isn't torn out of the hands of whoever didn't ask for a pause.</summary>
    private bool keepsWindow => Owner.playerMenuActive;

    private static bool isReading(menuPause player) =>
        player.subMenuActive || player.Get<playerTutorialSystem>() is { tutorialOpened: true };

    private List<menuPause> findPlayers()
    {
        players.Clear();
        Scene.FindAll(players);
        return players;
    }

    private void change(bool isToldByOther)
    {
        if (!canChange())
        {
            return;
        }

        if (gamePaused ? Owner.activity.isCovered(nameof(menuPause), claims.pauseKey) : Owner.activity.anybodyClaims(claims.pauseKey))
        {
            if (!isToldByOther)
            {
                Owner.activity.interrupt(claims.pauseKey);
            }

            return;
        }

        // Asked before the menus close, since closing them changes the answer.
        bool menuWasOpen = Owner.playerMenuActive;
        Owner.menus.closeAll();
        if (menuWasOpen && Owner.closeOnlySubMenuIfOpenOnEscape && !isToldByOther)
        {
            return;
        }

        turn(isToldByOther);
    }

    private void turn(bool isToldByOther)
    {
        gamePaused = !gamePaused;
        if (!gamePaused && subMenuActive)
        {
            // Another player, or a button on the page itself, lets the game go on.
            leaveSubMenu();
        }

        Owner.mainGameManager.OrNull()?.setGamePauseState(gamePaused);
        if (!isToldByOther)
        {
            Owner.mainGameManager.OrNull()?.setCharactersManagerPauseState(gamePaused);
        }

        Owner.speed.follow();
        pauseMenu.OrNull()?.SetActive(gamePaused);
        waitingSign.OrNull()?.SetActive(false);
        Scene.Audio.PlayOnce(gamePaused || isToldByOther ? null : resumeSound, 0.5f);
        Owner.refreshClaims();
        Owner.input.OrNull()?.setPauseState(gamePaused);
        Owner.shade.paint(gamePaused ? 0.5f : 0f);
        Owner.editControlPositionManager?.changeButtonsState(!gamePaused);
        Owner.shade.fadeScreenActive = false;
        if (Owner.useBlurUIPanelOnPause)
        {
            Owner.blur.changeBlurUIPanelValue(gamePaused, Owner.pauseMenuParent, true);
        }

        Owner.playerControllerManager?.setGamePausedState(gamePaused);
        Owner.mainWeaponsManager?.setGamePausedState(gamePaused);
    }

    /// <summary>The dead can't pause the game. Who died while his own menu was still open can close it.</summary>
    private bool canChange() => Owner.menuPauseEnabled && (gamePaused || !Owner.exits.dead);

    private void leaveSubMenu()
    {
        subMenuActive = false;
        endWaiting();
        closeSubMenus();
        Owner.editControlPositionManager?.disableEdit();
    }
}
