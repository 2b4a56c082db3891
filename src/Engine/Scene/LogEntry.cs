namespace Tarnwick.Engine;

/// <summary>One line of the log.</summary>
public readonly record struct LogEntry(double GameTime, string Text, bool IsError)
{
    /// <summary>Of steady play, and of no use to whoever only looks for mistakes.</summary>
    public bool IsDetail { get; init; }

    public override string ToString() => IsError ? $"[{GameTime:0.00}] ERROR {Text}" : $"[{GameTime:0.00}] {Text}";
}
