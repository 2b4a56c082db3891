namespace Tarnwick.Game;

/// <summary>The end of a level: its last page holds all players, and offers the ways on.</summary>
[ActsOnce]
public sealed partial class levelEnd : Component, ISavedProgress
{
    /// <summary>The page. It stands in the level, so that each level can end in its own words.</summary>
    public SceneObject? page;

    /// <summary>Shows how long it took.</summary>
    public Text? timeLabel;

    /// <summary>
    /// The level that follows the finished one, until the game is saved again: whoever leaves on the last page continues there.
    /// </summary>
    internal const string Following = "followingLevel";

    /// <summary>Time to see what was achieved. Nothing hurts the players any more.</summary>
    public float secondsBeforePage = 2.5f;

    /// <summary>Shown where a level follows.</summary>
    public Button? onButton;

    /// <summary>Shown there, too: what players can't take along.</summary>
    public SceneObject? farewell;

    /// <summary>The page's main button where none follows.</summary>
    public Button? homeButton;

    /// <summary>The players have lost: nobody cheers, and the music says so. Where all of them are dead that goes without saying.</summary>
    public bool isLost;

    /// <summary>Where <see cref="goOn"/> leads.</summary>
    [NameOf<LevelName>] public string nextLevel = "";

    [Part] internal readonly levelWitnesses witnesses = new();
    [Part] internal readonly lastPicture picture = new();

    /// <summary>Nobody begins another talk behind the last picture, looks into his bag before it, or holds a weapon in it.</summary>
    private const claims Taken =
        claims.touchControls | claims.control | claims.devices | claims.menus | claims.pauseKey | claims.emptyHands;

    private static readonly string[] Ways = [nameof(finish), nameof(finishIfAllAreDead), nameof(goOn)];

    private readonly truce peace = new();
    private readonly List<menuPause> players = [];
    private readonly List<dialogSystem> talks = [];
    private readonly haltingVehicles vehicles = new();

    /// <summary>How long it had taken when the game was saved.</summary>
    private float secondsBefore;
    private bool isOver;

    /// <summary>That this level has taken so far, also before it was saved.</summary>
    internal float seconds => secondsBefore + (float)Time.Now;

    public void finish()
    {
        if (!page.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: levelEnd has no page to show");
        }
        else if (!isOver)
        {
            isOver = true;
            picture.gather();
            levelMusic? music = Scene.Find<levelMusic>();
            if (isLost)
            {
                music?.endLost();
            }
            else
            {
                picture.cheer();
                music?.end();
            }

            StartRoutine(showPage());
        }
    }

    /// <summary>For the death of a player: ends the level if no other lives.</summary>
    public void finishIfAllAreDead()
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player.playerInput is not { isInHands: false } && !applyDamage.checkIfDead(player.Object))
            {
                return;
            }
        }

        isLost = true;
        finish();
    }

    /// <summary>Some ways on have no page.</summary>
    public void goOn() => begin(Scene, nextLevel);

    public void playAgain() => Scene.Find<menuPause>()?.restart();

    public void goHome() => Scene.Find<menuPause>()?.confirmGoToHomeMenu();

    /// <summary>What was finished stays finished: the next level is saved as soon as it begins.</summary>
    internal static void begin(Scene scene, string level)
    {
        scene.Settings.Write(gameManager.SavesFirst, 1);
        scene.LoadLevel(level);
    }

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("seconds", seconds);
        witnesses.write(kept);
        kept.put("over", isOver);
    }

    void ISavedProgress.read(savedValues kept)
    {
        secondsBefore = kept.number("seconds");
        witnesses.read(kept);
    }

    /// <summary>Somebody rolled through a checkpoint when all was done. Nobody could end the level once more.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.isTrue("over"))
        {
            StartRoutine(finishSoon());
        }
    }

    protected override string? FindGap(NameScope level) => !page.IsAlive() || Ways.Any(way => level.Calls(this, way, besides: page)) ? null
        : $"is reached by nobody: no event calls its `{nameof(finish)}`";

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStep() => vehicles.brake();

    private IEnumerator<Wait> finishSoon()
    {
        yield return Wait.NextFrame;
        finish();
    }

    private IEnumerator<Wait> showPage()
    {
        int whole = (int)seconds;
        timeLabel.OrNull()?.Value = $"{whole / 60}:{whole % 60:00} minutes";
        witnesses.tell();

        bool isFollowed = nextLevel.Length > 0;
        onButton.OrNull()?.Object.SetActive(isFollowed);
        farewell.OrNull()?.SetActive(isFollowed);
        homeButton.OrNull()?.IsPrimary = !isFollowed;

        Scene.FindAll(players);
        foreach (menuPause player in players)
        {
            player.playerControllerManager?.setVisibleToAIState(false);
            player.timeManager?.disableTimeBulletTotally();
            vehicles.add(player.playerControllerManager);
        }

        // Nobody strikes on at those who can't be hurt any more, louder than the music.
        peace.begin(Scene);

        Scene.FindAll(talks);
        while (players.Exists(isReading))
        {
            players.ForEach(letWait);
            yield return Wait.NextFrame;
        }

        if (page is { IsActive: false })
        {
            players.ForEach(leaveToPicture);
        }

        yield return Wait.Seconds(secondsBeforePage);

        // Once more if need be: somebody may have rolled through a checkpoint.
        openPage();
    }

    /// <summary>Whoever is just being told how all ends reads that first.</summary>
    private bool isReading(menuPause player) => player.IsAlive() && !player.isHeldBy(this)
        && talks.Exists(talk => talk.IsAlive() && talk.isRead && talk.pauseManager == player);

    /// <summary>A friend still reads: the others see why nothing happens, and nothing else lies on the last picture.</summary>
    private void letWait(menuPause player)
    {
        if (player.IsAlive() && !player.isHeldBy(this) && !isReading(player))
        {
            player.menus.closeAll();
            player.hold(this, Taken | claims.hud | claims.overlays | claims.atDevice, close: openPage);
            player.playerControllerManager?.Get<usingDevicesSystem>()?.checkShowObjectMessage(commonWay.Waits, 0f);
        }
    }

    /// <summary>The moment belongs to the picture, until somebody has seen enough.</summary>
    private void leaveToPicture(menuPause player)
    {
        if (player.IsAlive())
        {
            player.pausing.leaveToPicture();
            player.hold(this, Taken | claims.hud | claims.overlays, close: openPage);
        }
    }

    private void openPage()
    {
        Scene.Settings.Write(Following, nextLevel);
        Scene.Find<gameManager>()?.played.handOn();
        if (page is { IsActive: false })
        {
            players.ForEach(showPageTo);
        }
    }

    private void showPageTo(menuPause player)
    {
        if (player.IsAlive())
        {
            player.hold(this, claims.fullScreenMenu | claims.hud, page);
            player.refreshClaims();
            player.exits.keepPointerOffButtons();
        }
    }
}
