namespace Tarnwick.Game;

/// <summary>Shows one player how things work, on pages that go on with a key. Most wait while somebody is after the player.</summary>
public sealed partial class playerTutorialSystem : Component, ISavedProgress, IAnswersKeys
{
    private const claims Taken = claims.control | claims.hands | claims.devices | claims.menus
        | claims.view | claims.headBob | claims.playerMenu | claims.touchControls
        | claims.overlays | claims.hud | claims.blur;

    /// <summary>Without it they open only from the pause menu.</summary>
    public bool tutorialsEnabled;
    [BeginsAnew("pages are written when somebody needs them")] public List<tutorialInfo> tutorialInfoList = [];

    /// <summary>All their screens lie below it.</summary>
    public Transform? tutorialsPanel;

    /// <summary>Covers the pause menu behind a tutorial that was opened from there, and keeps clicks from its buttons.</summary>
    public SceneObject? pauseMenuCover;

    /// <summary>The page that levels copy to write on, see <see cref="tutorialActivatorSystem.pages"/>.</summary>
    public SceneObject? writtenPage;
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    public AudioSource? mainAudioSource;

    [Part] internal readonly tutorialPages pages = new();
    [Part] internal readonly tutorialKeys keys = new();
    [Part] internal readonly tutorialFilm film = new();
    [Part] internal readonly tutorialQueue queue = new();
    [Part] internal readonly tutorialMemory memory = new();

    private bool activatingTutorialByNameFromEditorState;
    private float life;
    private int placeInHud = -1;

    [BeginsAnew("the last one")] public tutorialInfo? currentTutorialInfo { get; private set; }

    public bool tutorialOpened { get; private set; }

    public double lastTimeTutorialOpened { get; private set; }

    internal bool isPaused => pauseManager?.gamePaused == true;

    bool IAnswersKeys.answers(string operation) => tutorialOpened;

    public void setTutorialsEnabledState(bool state) => tutorialsEnabled = state;

    /// <summary>The next one opens even if it was seen, and doesn't count as seen.</summary>
    public void activatingTutorialByNameFromEditor() => activatingTutorialByNameFromEditorState = true;

    [ActsOnce]
    public void activateTutorialByName(string tutorialName)
    {
        if (!tutorialsEnabled && !isPaused)
        {
            return;
        }

        if (tutorialInfoList.Find(tutorial => tutorial.Name == tutorialName) is not { } found)
        {
            Print($"WARNING: no tutorial was found with the name {tutorialName}, check if the name is properly configured in the event "
                + "and in the player tutorial system settings");
            return;
        }

        bool isKnown = memory.recall(found);
        if (!activatingTutorialByNameFromEditorState && !isPaused && found.playTutorialOnlyOnce && isKnown)
        {
            return;
        }

        if (isPaused)
        {
            open(found);
        }
        else
        {
            queue.add(found);
        }
    }

    /// <summary>The last one once more, for whoever closed it too soon.</summary>
    [ActsOnce]
    public void openAgain()
    {
        if (currentTutorialInfo is { } last)
        {
            open(last);
        }
    }

    /// <summary>Also one that is still to come.</summary>
    [ActsOnce]
    public void closeTutorial()
    {
        if (tutorialOpened)
        {
            openOrCloseTutorial(false);
        }
        else
        {
            stopCheckOpenOrCloseTutorial();
        }
    }

    /// <summary>Opens the current one as soon as nothing speaks against it, or closes it.</summary>
    [ActsOnce]
    public void checkOpenOrCloseTutorial(bool state)
    {
        if (!state)
        {
            closeTutorial();
        }
        else if (currentTutorialInfo is { } tutorial)
        {
            activateTutorialByName(tutorial.Name);
        }
    }

    public void stopCheckOpenOrCloseTutorial() => queue.clear();

    /// <summary>Opens the current tutorial now, or closes it.</summary>
    [ActsOnce]
    public void openOrCloseTutorial(bool opened)
    {
        if (opened == tutorialOpened || currentTutorialInfo is not { } tutorial || !pauseManager.IsAlive())
        {
            return;
        }

        tutorialOpened = opened;
        if (opened)
        {
            lastTimeTutorialOpened = Time.RealNow;
            life = playerControllerManager?.Get<health>()?.healthAmount ?? 0f;
            pages.showFirst(tutorial);
            coverPauseMenu(isPaused);
            pauseManager.hold(this, Taken | (tutorial.unlockCursorOnTutorialActive ? claims.cursor | claims.gamepadCursor : claims.none),
                tutorialsPanel.OrNull()?.Object, close: closeTutorial);
            film.playTutorialVideo(tutorial);
        }
        else
        {
            film.stop();
            pages.hide(tutorial);
            pauseManager.letGo(this);
            coverPauseMenu(false);
        }

        keys.followOpening(opened);
        if (isPaused && !opened)
        {
            pauseManager.resetPauseMenuBlurPanel();
            pauseManager.pausing.endWaiting();
        }

        changeTime(tutorial, opened);
        if (!isPaused)
        {
            noteSeen(tutorial, opened);
        }
    }

    /// <summary>Hides everything; each tutorial begins with its first page again.</summary>
    public void resetAllTutorials()
    {
        openOrCloseTutorial(false);
        tutorialInfoList.ForEach(pages.hide);
    }

    void ISavedProgress.write(savedValues kept) => memory.write(kept);

    void ISavedProgress.read(savedValues kept) => memory.read(kept);

    /// <summary>Makes a tutorial of written pages, unless there is one of this name.</summary>
    internal void write(string tutorialName, List<string> texts, bool opensInFight, Transform? place)
    {
        if (texts.Count > 0 && writtenPage.IsAlive() && !tutorialInfoList.Exists(tutorial => tutorial.Name == tutorialName))
        {
            tutorialInfo written = pages.write(tutorialName, texts, writtenPage);
            (written.opensInFight, written.place) = (opensInFight, place);
            tutorialInfoList.Add(written);
        }
    }

    /// <summary>For whoever wants to read it later, or once more.</summary>
    internal void offer(tutorialInfo tutorial)
    {
        currentTutorialInfo = tutorial;
        memory.offer(tutorial);
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        queue.start();
        resetAllTutorials();
        tutorialsPanel.OrNull()?.Object.SetActive(false);
        if (memory.findLast() is { } last)
        {
            offer(last);
        }
    }

    protected override void OnFrame()
    {
        queue.watch();
        if (tutorialOpened)
        {
            if ((isHurt() && !queue.stopsFight(currentTutorialInfo!)) || (!isPaused && queue.isSurprised))
            {
                breakOff();
            }
        }
        else if (!isPaused)
        {
            queue.leavePassed();
            queue.leaveFoundOut();
            queue.tellInPassing();
            if (queue.findReady() is { } ready)
            {
                open(ready);
            }
        }
    }

    /// <summary>A key that closes a page does nothing else, so the page holds the player until all others have read the keys.</summary>
    protected override void OnAfterFrame()
    {
        if (tutorialOpened)
        {
            keys.read(currentTutorialInfo!);
        }
    }

    protected override void OnDisable()
    {
        queue.clear();
        openOrCloseTutorial(false);
    }

    private void open(tutorialInfo tutorial)
    {
        openOrCloseTutorial(false);
        queue.remove(tutorial);
        currentTutorialInfo = tutorial;
        openOrCloseTutorial(true);
    }

    private bool isHurt()
    {
        health? own = playerControllerManager?.Get<health>();
        float before = life;
        life = own?.healthAmount ?? 0f;
        return own != null && !isPaused && life < before - (own.maxhealthAmount * 0.01f);
    }

    private void breakOff()
    {
        tutorialInfo tutorial = currentTutorialInfo!;
        closeTutorial();
        memory.forget(tutorial);
        queue.postpone(tutorial);
    }

    private void coverPauseMenu(bool state)
    {
        pauseMenuCover.OrNull()?.SetActive(state);
        if (!tutorialsPanel.IsAlive() || state == (placeInHud >= 0))
        {
            return;
        }

        (int before, placeInHud) = (placeInHud, state ? tutorialsPanel.SiblingIndex : -1);
        tutorialsPanel.SiblingIndex = state ? int.MaxValue : before;
    }

    private void noteSeen(tutorialInfo tutorial, bool opened)
    {
        if (!activatingTutorialByNameFromEditorState)
        {
            memory.note(tutorial);
        }

        offer(tutorial);
        activatingTutorialByNameFromEditorState &= opened;
        if (opened && tutorial.useSoundOnTutorialOpen)
        {
            mainAudioSource.OrNull()?.PlayOnce(tutorial.soundOnTutorialOpen);
        }
    }

    private void changeTime(tutorialInfo tutorial, bool opened)
    {
        if (opened && !isPaused && tutorial.setCustomTimeScale)
        {
            worldSpeed.wait(this, tutorial.customTimeScale);
        }
        else if (!opened)
        {
            worldSpeed.letGo(this);
        }
    }
}
