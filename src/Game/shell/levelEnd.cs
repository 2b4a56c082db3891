namespace Tarnwick.Game;

/// <summary>The end of a level: its last page holds all players, and offers the ways on.</summary>
public sealed class levelEnd : Component
{
    /// <summary>The page. It stands in the level, so that each level can end in its own words.</summary>
    public SceneObject? page;

    /// <summary>Shows how long it took.</summary>
    public Text? timeLabel;

    /// <summary>Time to see what was achieved.</summary>
    public float secondsBeforePage = 2.5f;

    private bool isOver;

    public void finish()
    {
        if (!isOver)
        {
            isOver = true;
            StartRoutine(showPage());
        }
    }

    public void playAgain() => Scene.Find<menuPause>()?.restart();

    public void goHome() => Scene.Find<menuPause>()?.confirmGoToHomeMenu();

    private IEnumerator<Wait> showPage()
    {
        yield return Wait.Seconds(secondsBeforePage);
        if (timeLabel.IsAlive())
        {
            int seconds = (int)Time.Now;
            timeLabel.Value = $"{seconds / 60}:{seconds % 60:00} minutes";
        }

        List<menuPause> players = [];
        Scene.FindAll(players);
        foreach (menuPause player in players)
        {
            player.hold(this, playerHold.fullScreenMenu, page);
        }
    }
}
