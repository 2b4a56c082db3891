namespace Tarnwick.Game;

/// <summary>
/// A finger needn't stay on a button that is held: a tap does as well, until the next one. So the thumb is free for the other buttons.
/// </summary>
internal sealed class lastingTap
{
    /// <summary>Seconds; whoever rests longer on it ends it by letting go.</summary>
    private const float LongestTap = 0.3f;

    private double since;
    private bool isDown;
    private bool isLast;
    private bool isKept;

    /// <summary>To be called in each frame. Returns whether the button counts as held.</summary>
    /// <param name="isPressed">A finger is on it.</param>
    /// <param name="isOn">What it began still lasts. Others may have ended it.</param>
    internal bool holds(SceneTime time, bool isPressed, bool isOn)
    {
        if (isPressed && !isDown)
        {
            (isLast, since) = (isKept, time.Now);
        }
        else if (isDown && !isPressed)
        {
            isKept = !isLast && time.Since(since) <= LongestTap * time.Scale;
        }

        isDown = isPressed;
        isKept &= isOn;
        return isPressed || isKept;
    }
}
