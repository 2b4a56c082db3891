namespace Tarnwick.Bench;

/// <summary>Work that has no plain counterpart: it is measured against the time that it may take.</summary>
internal abstract class Allowance : Measurement
{
    /// <summary>
    /// Seconds of a frame that has a physics step in it. Frames of a sixtieth have none now and then, and the best time would be theirs.
    /// </summary>
    protected const double FrameWithStep = 0.02;

    public sealed override double Limit => 1;

    /// <summary>Seconds for each run, on the machine of the <see cref="Yardstick"/>.</summary>
    protected abstract double Seconds { get; }

    public sealed override void RunPlain() => Yardstick.Run(Seconds);
}
