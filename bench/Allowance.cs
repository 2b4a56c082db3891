using System.Diagnostics;

namespace Tarnwick.Bench;

/// <summary>Work that has no plain counterpart: it is measured against the time that it may take.</summary>
internal abstract class Allowance : Measurement
{
    public sealed override double Limit => 1;

    /// <summary>Seconds for each run.</summary>
    protected abstract double Seconds { get; }

    public sealed override void RunPlain()
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalSeconds < Seconds)
        {
        }
    }
}
