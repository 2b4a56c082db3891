namespace Tarnwick.Bench;

/// <summary>
/// Two pieces of code that do the same work: one through the engine, one written plainly. Add a class with a constructor
/// that sets the stage, and it is measured.
/// </summary>
internal abstract class Measurement
{
    /// <summary>How many times as long as the plain code the engine may take.</summary>
    public abstract double Limit { get; }

    /// <summary>Steady play allocates nothing; what makes new objects may.</summary>
    public virtual bool MayAllocate => false;

    public virtual TakenTime Time => TakenTime.OfThread;

    public abstract void RunEngine();

    public abstract void RunPlain();

    /// <summary>Clears away what the runs made, outside the time taken.</summary>
    public virtual void CleanUp() { }
}
