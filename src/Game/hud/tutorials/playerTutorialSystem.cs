namespace Tarnwick.Game;

/// <summary>Shows one player how things work, on pages that go on with a key. Most wait while somebody is after the player.</summary>
public sealed partial class playerTutorialSystem : Component, ISavedProgress, IAnswersKeys
{
    private const claims Taken = claims.control | claims.hands | claims.devices | claims.menus
        | claims.view | claims.headBob | claims.playerMenu | claims.touchControls
        | claims.overlays | claims.hud | claims.blur;

    private const float SecondsAfterHit = 5f;

    /// <summary>How fast the world runs while somebody reads in a fight. Not zero: the page counts how long it has been there.</summary>
    private const float StandStill = 0.01f;

    /// <summary>Metres from its place at which a page would only puzzle.</summary>
    private const float FarAway = 9f;

    /// <summary>No tutorial is called so.</summary>
    private const string LastRead = "/last read";

    /// <summary>Without it they open only from the pause menu.</summary>
    public bool tutorialsEnabled;
    [BeginsAnew("pages are written when somebody needs them")] public List<tutorialInfo> tutorialInfoList = [];

    /// <summary>All their screens lie below it.</summary>
    public Transform? tutorialsPanel;

    /// <summary>Covers the pause menu behind a tutorial that was opened from there, and keeps clicks from its buttons.</summary>
    public SceneObject? pauseMenuCover;

    /// <summary>Opens the last one again; there as soon as there is one.</summary>
    public SceneObject? againButton;

    /// <summary>The page that levels copy to write on, see <see cref="tutorialActivatorSystem.pages"/>.</summary>
    public SceneObject? writtenPage;
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    public AudioSource? mainAudioSource;

    [Part] internal readonly tutorialPages pages = new();
    [Part] internal readonly tutorialKeys keys = new();
    [Part] internal readonly tutorialFilm film = new();

    /// <summary>Those that wait for their delay, for the end of a fight, or for each other.</summary>
    private readonly List<(tutorialInfo Tutorial, double From)> pending = [];
    private readonly HashSet<string> played = [];
    private string lastRead = "";
    private fightWatch? fights;
    private bool activatingTutorialByNameFromEditorState;
    private float life;
    private int placeInHud = -1;

    [BeginsAnew("the last one")] public tutorialInfo? currentTutorialInfo { get; private set; }

    public bool tutorialOpened { get; private set; }

    public double lastTimeTutorialOpened { get; private set; }

    internal bool isPaused => pauseManager?.gamePaused == true;

    bool IAnswersKeys.answers(string operation) => tutorialOpened;

    [Lasts]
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

        found.tutorialPlayed |= played.Contains(found.Name);
        if (!activatingTutorialByNameFromEditorState && !isPaused && found is { playTutorialOnlyOnce: true, tutorialPlayed: true })
        {
            return;
        }

        if (isPaused)
        {
            open(found);
        }
        else if (!pending.Exists(waiting => waiting.Tutorial == found))
        {
            pending.Add((found, Time.Now + found.openTutorialDelay));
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

    public void stopCheckOpenOrCloseTutorial() => pending.Clear();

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
            lastTimeTutorialOpened = Time.Now;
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

    void ISavedProgress.write(savedValues kept)
    {
        foreach (string name in played)
        {
            kept.put(name, true);
        }

        if (lastRead.Length > 0)
        {
            kept.put(LastRead, lastRead);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        played.UnionWith(kept.all.Keys);
        played.Remove(LastRead);
        lastRead = kept.text(LastRead);
    }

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

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        fights = fightWatch.Of(Scene);
        resetAllTutorials();
        tutorialsPanel.OrNull()?.Object.SetActive(false);
        if (lastRead.Length > 0)
        {
            offerLast();
        }
    }

    protected override void OnFrame()
    {
        if (tutorialOpened)
        {
            if (isHurt() && !stopsFight(currentTutorialInfo!))
            {
                breakOff();
            }
        }
        else if (pending.Count > 0 && !isPaused)
        {
            leavePassed();
            if (findReady() is { } ready)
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
        pending.Clear();
        openOrCloseTutorial(false);
    }

    /// <summary>Whoever goes on with his game after days needs it most.</summary>
    private void offerLast()
    {
        List<tutorialActivatorSystem> writers = [];
        foreach (Transform root in Scene.Roots)
        {
            root.Object.GetInChildren(writers, includeInactive: true);
        }

        writers.Find(writer => writer.fullName == lastRead)?.writeFor(this);
        currentTutorialInfo = tutorialInfoList.Find(tutorial => tutorial.Name == lastRead);
        againButton.OrNull()?.SetActive(currentTutorialInfo != null);
    }

    private void open(tutorialInfo tutorial)
    {
        openOrCloseTutorial(false);
        pending.RemoveAll(waiting => waiting.Tutorial == tutorial);
        currentTutorialInfo = tutorial;
        openOrCloseTutorial(true);
    }

    /// <summary>
    /// Nobody reads at the wheel. Whoever drives past a page has it in his pause menu, or sees it when he comes back on foot.
    /// </summary>
    private void leavePassed()
    {
        for (int i = pending.Count - 1; i >= 0 && playerControllerManager is { driving: true, drivingRemotely: false } driver; i--)
        {
            tutorialInfo tutorial = pending[i].Tutorial;
            if (tutorial.place.IsAlive() && Vector3.Distance(tutorial.place.Position, driver.Transform.Position) > FarAway)
            {
                pending.RemoveAt(i);
                currentTutorialInfo = tutorial;
                offer(tutorial);
            }
        }
    }

    private void offer(tutorialInfo tutorial)
    {
        lastRead = tutorial.Name;
        againButton.OrNull()?.SetActive();
    }

    /// <summary>The first that has nothing to wait for; one that has holds up no others.</summary>
    private tutorialInfo? findReady()
    {
        foreach ((tutorialInfo tutorial, double from) in pending)
        {
            if (Time.Now >= from && isCalm(tutorial))
            {
                return tutorial;
            }
        }

        return null;
    }

    /// <summary>Nobody is after the player, and nothing else needs him.</summary>
    private bool isCalm(tutorialInfo tutorial) => playerControllerManager is not { } character
        || (!character.isDead && character.isFree(claims.menus | claims.hands | claims.legs)
            && (stopsFight(tutorial) || fights.OrNull()?.isHunted(character.Object) != true));

    /// <summary>Nobody else wants to go on meanwhile.</summary>
    private bool stopsFight(tutorialInfo tutorial) => tutorial.opensInFight && playerInput?.isAlone != false;

    private bool isHurt()
    {
        health? own = playerControllerManager?.Get<health>();
        float before = life;
        life = own?.healthAmount ?? 0f;
        return own != null && !isPaused && life < before - (own.maxhealthAmount * 0.01f);
    }

    /// <summary>Somebody strikes the reader: he has other things to do, and reads it when that is over.</summary>
    private void breakOff()
    {
        tutorialInfo tutorial = currentTutorialInfo!;
        closeTutorial();
        tutorial.tutorialPlayed = false;
        played.Remove(tutorial.Name);
        pending.Insert(0, (tutorial, 0.0));
        for (int i = 0; i < pending.Count; i++)
        {
            double earliest = stopsFight(pending[i].Tutorial) ? 0.0 : Time.Now + SecondsAfterHit;
            pending[i] = (pending[i].Tutorial, Math.Max(pending[i].From, earliest));
        }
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
            tutorial.tutorialPlayed = true;
            if (tutorial.playTutorialOnlyOnce)
            {
                played.Add(tutorial.Name);
            }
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
        if (opened && !isPaused && (tutorial.setCustomTimeScale || stopsFight(tutorial)))
        {
            Scene.SingleOfLevel<readersTime>().take(this, tutorial.setCustomTimeScale ? tutorial.customTimeScale : StandStill);
        }
        else if (!opened)
        {
            Scene.SingleOfLevel<readersTime>().letGo(this);
        }
    }
}
