namespace Tarnwick.Engine;

/// <summary>What a routine yields: how long it gives way.</summary>
public readonly struct Wait
{
    private Wait(WaitKind kind, float seconds)
    {
        Kind = kind;
        Duration = seconds;
    }

    /// <summary>Until the next frame, after its frame callbacks; also while the game is paused.</summary>
    public static Wait NextFrame => default;

    /// <summary>Until the picture of this frame is drawn.</summary>
    public static Wait EndOfFrame => new(WaitKind.EndOfFrame, 0f);

    /// <summary>Until these steps are done. They run as part of the routine: whoever stops it stops them, too.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(WaitKind.NextFrame, 0f) { Steps = steps };

    internal IEnumerator<Wait>? Steps { get; private init; }

    internal WaitKind Kind { get; }

    internal float Duration { get; }

    /// <summary>Game time; stands still at time scale 0. Every wait gives up at least one frame.</summary>
    public static Wait Seconds(float seconds) => seconds > 0f ? new Wait(WaitKind.Seconds, seconds) : NextFrame;
}

internal enum WaitKind
{
    NextFrame,
    Seconds,
    EndOfFrame,
}
