namespace Tarnwick.Desktop;

/// <summary>
/// Decides from the time that frames take whether the machine can afford the finer picture. It gives way quickly and comes back
/// slowly, so that the picture doesn't switch to and fro.
/// </summary>
internal sealed class QualityKeeper
{
    private const double TooLong = 0.03;
    private const double Easy = 0.013;
    private const double PatienceWhenSlow = 2.0;
    private const double PatienceWhenEasy = 15.0;

    private double average = Easy;
    private double strained;

    public bool IsFine { get; private set; } = true;

    /// <param name="work">Seconds that the frame took without waiting for the next.</param>
    public void EndFrame(double work)
    {
        average += (Math.Min(work, 0.1) - average) * 0.05;
        bool wantsChange = IsFine ? average > TooLong : average < Easy;
        strained = wantsChange ? strained + Math.Min(work, 0.1) : 0.0;
        if (strained > (IsFine ? PatienceWhenSlow : PatienceWhenEasy))
        {
            IsFine = !IsFine;
            strained = 0.0;
        }
    }
}
