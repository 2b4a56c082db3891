/*
 * Looks up the game manager and the HUD's timer text once at start, then compares whole seconds
 * each frame and writes the text only when they have changed.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>Writes the time played so far into the HUD's timer, wherever the HUD keeps it.</summary>
public sealed class playTimeDisplay : Component
{
    public showGameInfoHud? hud;

    private gameManager? manager;
    private Text? timerText;
    /// <summary>
    /// No time played gives -1, so the first frame writes even 00:00.
    /// </summary>
    private int shownSeconds = -1;

    protected override void OnStart()
    {
        manager = Scene.Find<gameManager>();
        timerText = hud.OrNull()?.getHudElement("Timer", "Timer Text")?.Get<Text>();
        if (manager == null || timerText == null)
        {
            Scene.Log.Error($"{Object.Path}: playTimeDisplay needs a game manager and a HUD with a timer text");
            Enabled = false;
        }
    }

    protected override void OnFrame()
    {
        int seconds = (int)manager!.playTime;
        if (seconds != shownSeconds && timerText.IsAlive())
        {
            shownSeconds = seconds;
            // 125 seconds give 02:05; from 100 minutes on the minutes take a third digit, as hours
            // aren't split off.
            timerText.Value = string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}");
        }
    }
}
