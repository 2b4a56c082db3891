namespace Tarnwick.Game;

/// <summary>Asks before a player leaves a game in which something would be lost.</summary>
[ActsOnce]
public sealed class leaveQuestion : Component
{
    /// <summary>Whoever would lose no more than this isn't asked.</summary>
    public float secondsWithoutQuestion = 10f;
    public SceneObject? window;
    public Text? question;
    public Text? loss;

    /// <summary>On the button that does it.</summary>
    public Text? yes;
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    private gameManager? game;
    private Action<menuPause>? leave;

    /// <summary>The new beginning is soon saved in place of what was reached, which is lost even if it was saved just now.</summary>
    public void askRestart() => ask(
        "Start this level again?", "Start again", static menus => menus.restart(),
        "What you have reached here will be lost.", Scene.Find<levelEnd>()?.seconds ?? (float)Time.Now);

    public void askHome() => ask("Go to the home screen?", "Leave", static menus => menus.confirmGoToHomeMenu());

    public void askExit() => ask("Quit the game?", "Quit", static menus => menus.confirmExit());

    public void confirm()
    {
        if (pauseManager.IsAlive())
        {
            leave?.Invoke(pauseManager);
        }
    }

    /// <summary>Back to where the question came from.</summary>
    public void stay()
    {
        window.OrNull()?.SetActive(false);
        if (pauseManager is { subMenuActive: true } menus)
        {
            menus.pauseGame();
        }
    }

    private void ask(string words, string answer, Action<menuPause> way)
    {
        game = game.OrNull() ?? Scene.Find<gameManager>();
        float seconds = game.OrNull()?.playTime ?? 0f;
        int minutes = (int)MathF.Ceiling(seconds / 60f);
        ask(words, answer, way, minutes == 1 ? "The last minute isn't saved." : $"The last {minutes} minutes aren't saved.", seconds);
    }

    private void ask(string words, string answer, Action<menuPause> way, string lost, float seconds)
    {
        leave = way;

        // In the pause all see it coming; but the dead would take a friend along who still fights.
        bool hasFriend = pauseManager?.options.playerInput.OrNull() is { isAlone: false };
        bool isAsked = seconds > secondsWithoutQuestion || (hasFriend && pauseManager is { gamePaused: false });
        if (!isAsked || !window.IsAlive() || !pauseManager.IsAlive())
        {
            confirm();
            return;
        }

        question.OrNull()?.Value = words;
        yes.OrNull()?.Value = answer;
        loss.OrNull()?.Value = lost + (hasFriend ? "\nIt ends for both players." : "");
        pauseManager.enterSubMenu();
        pauseManager.pauseMenu.OrNull()?.SetActive(false);
        pauseManager.exits.showDeath();
        window.SetActive(true);
    }
}
