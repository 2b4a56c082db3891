using System.Globalization;

namespace Tarnwick.Game;

/// <summary>The time that is left for something, on the screens of those whom it concerns. Ticks near its end.</summary>
public abstract class countdown<TOwner> : ComponentPart<TOwner>
    where TOwner : Component
{
    /// <summary>The tick comes this long before the shown number changes.</summary>
    private const float TickAhead = 0.1f;

    private string words = "";
    private int writtenSeconds = -1;

    /// <summary>Seconds of the countdown in a second of the game.</summary>
    public float timerSpeed = 1f;
    public float minutesToComplete;
    public float secondsToComplete;
    public AudioClip? secondTimerSound;

    /// <summary>The clock ticks when no more than a second above this is left.</summary>
    public float secondSoundTimerLowerThan;

    /// <summary>Left out, it is the "Timer Text" of each player's own HUD.</summary>
    public Text? screenTimerText;

    [BeginsAnew("of what is over, nothing is left to count")] public float totalSecondsTimer { get; private set; }

    /// <summary>Minutes and seconds, "02:05".</summary>
    public string convertSeconds()
    {
        int seconds = (int)MathF.Max(totalSecondsTimer, 0f);
        return string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}");
    }

    internal void begin(storyScreens screens, float? secondsLeft = null)
    {
        totalSecondsTimer = secondsLeft ?? (secondsToComplete + (minutesToComplete * 60f));
        foreach (storyScreen screen in screens.all)
        {
            screen.timer?.take();
        }
    }

    internal void end(storyScreens screens)
    {
        foreach (storyScreen screen in screens.all)
        {
            screen.timer?.hide();
        }
    }

    internal void addTime(float seconds) => totalSecondsTimer += seconds;

    /// <summary>False as soon as the time is up.</summary>
    internal bool run(storyScreens screens)
    {
        float before = totalSecondsTimer;
        totalSecondsTimer -= Time.Delta * timerSpeed;
        if (totalSecondsTimer - 1f <= secondSoundTimerLowerThan
            && MathF.Floor(before - TickAhead) > MathF.Floor(totalSecondsTimer - TickAhead))
        {
            screens.play(secondTimerSound);
        }

        if ((int)totalSecondsTimer != writtenSeconds)
        {
            writtenSeconds = (int)totalSecondsTimer;
            words = convertSeconds();
        }

        foreach (storyScreen screen in screens.all)
        {
            screen.timer?.show(words);
        }

        return totalSecondsTimer > 0f;
    }
}
