namespace Tarnwick.Engine;

/// <summary>One line of the log.</summary>
public readonly record struct LogEntry(double GameTime, string Text, bool IsError)
{
    public override string ToString() => IsError ? $"[{GameTime:0.00}] ERROR {Text}" : $"[{GameTime:0.00}] {Text}";
}
