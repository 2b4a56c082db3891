namespace Tarnwick.Game;

/// <summary>
/// Makes one action of two: a long press and a tap. A player's actions call its operations while the button is held and when it is let go.
/// </summary>
public sealed class actionInputDelaySystem : Component
{
    /// <summary>Seconds after which a press is a long one.</summary>
    public float actionDelay;
    public pressType pressTypeCheck;

    /// <summary>With <see cref="pressType.up"/>: answers a tap instead of a long press.</summary>
    public bool useLowerDelay;
    public SceneEvent actionEvent = new();

    public enum pressType
    {
        /// <summary>As soon as the press is long enough.</summary>
        hold = 0,

        /// <summary>When the button is let go.</summary>
        up = 1,
    }

    public bool previousPressedDown { get; private set; }

    [BeginsAnew("tells of the last press")] public bool eventTriggered { get; private set; }

    public double lastTimePressedDown { get; private set; }

    public void inputSetPressedDownState()
    {
        if (!previousPressedDown)
        {
            previousPressedDown = true;
            eventTriggered = false;
            lastTimePressedDown = Time.RealNow;
        }

        if (pressTypeCheck == pressType.hold && !eventTriggered && Time.RealNow > lastTimePressedDown + actionDelay)
        {
            raise();
        }
    }

    /// <summary>A release without a press, such as after the component was switched on, does nothing.</summary>
    public void inpuSetPressedUpState()
    {
        if (!previousPressedDown)
        {
            return;
        }

        previousPressedDown = false;
        bool isTap = Time.RealNow < lastTimePressedDown + actionDelay;
        if (pressTypeCheck == pressType.up && isTap == useLowerDelay)
        {
            raise();
        }
    }

    private void raise()
    {
        eventTriggered = true;
        actionEvent.Raise();
    }
}
