namespace Tarnwick.Desktop;

/// <summary>
/// Decides from the time that frames take which picture the machine can afford. It gives way quickly and comes back slowly, each time
/// more slowly, so that the picture doesn't switch to and fro.
/// </summary>
/// <param name="hasCard">A graphics card paints, not the processor.</param>
internal sealed class QualityKeeper(bool hasCard)
{
    private const double Easy = 0.013;

    /// <summary>Sixty frames a second.</summary>
    private const double InTime = 0.0165;

    /// <summary>With a card, a frame's time includes the wait for the display.</summary>
    private const double EasyWithCard = 0.0175;

    /// <summary>A whole picture will take half as long again.</summary>
    private const double EasyWhenCoarse = 0.022;
    private const double PatienceWhenSlow = 2.0;
    private const double PatienceWhenCoarse = 4.0;

    private double average = Easy;
    private double strained;
    private double patienceWhenEasy = 15.0;

    public PictureQuality Quality { get; private set; } = hasCard ? PictureQuality.Rich : PictureQuality.Fine;

    /// <summary>The processor paints, and has no time to spare between frames.</summary>
    public bool IsLate => !hasCard && average > InTime;

    private PictureQuality Best => hasCard ? PictureQuality.Rich : PictureQuality.Fine;

    private double TooLong => Quality switch
    {
        PictureQuality.Rich => 0.02,
        PictureQuality.Fine => 0.028,
        PictureQuality.Plain => 0.0315,
        _ => double.PositiveInfinity,
    };

    /// <param name="work">Seconds that the frame took without waiting for the next.</param>
    public void EndFrame(double work)
    {
        average += (Math.Min(work, 0.1) - average) * 0.05;
        bool isCoarse = Quality == PictureQuality.Coarse;
        bool isTooLong = average > TooLong;
        bool isEasy = Quality != Best && average < (isCoarse ? EasyWhenCoarse : hasCard ? EasyWithCard : Easy);
        strained = isTooLong || isEasy ? strained + Math.Min(work, 0.1) : 0.0;
        if (strained <= (isTooLong ? PatienceWhenSlow : isCoarse ? PatienceWhenCoarse : patienceWhenEasy))
        {
            return;
        }

        if (isTooLong && Quality != PictureQuality.Plain)
        {
            patienceWhenEasy *= 2.0;
        }

        Quality += isTooLong ? -1 : 1;
        strained = 0.0;
    }
}
