namespace Tarnwick.Desktop;

/// <summary>
/// Decides from the time that frames take which picture the machine can afford. It gives way quickly and comes back slowly, each time
/// more slowly, so that the picture doesn't switch to and fro.
/// </summary>
/// <param name="hasCard">A graphics card paints, not the processor.</param>
internal sealed class QualityKeeper(bool hasCard)
{
    private const double TooLong = 0.03;
    private const double TooLongWhenRich = 0.02;
    private const double Easy = 0.013;

    /// <summary>With a card, a frame's time includes the wait for the display.</summary>
    private const double EasyWithCard = 0.0175;
    private const double PatienceWhenSlow = 2.0;

    private double average = Easy;
    private double strained;
    private double patienceWhenEasy = 15.0;

    public PictureQuality Quality { get; private set; } = hasCard ? PictureQuality.Rich : PictureQuality.Fine;

    private PictureQuality Best => hasCard ? PictureQuality.Rich : PictureQuality.Fine;

    /// <param name="work">Seconds that the frame took without waiting for the next.</param>
    public void EndFrame(double work)
    {
        average += (Math.Min(work, 0.1) - average) * 0.05;
        bool isTooLong = Quality != PictureQuality.Plain && average > (Quality == PictureQuality.Rich ? TooLongWhenRich : TooLong);
        bool isEasy = Quality != Best && average < (hasCard ? EasyWithCard : Easy);
        strained = isTooLong || isEasy ? strained + Math.Min(work, 0.1) : 0.0;
        if (strained > (isTooLong ? PatienceWhenSlow : patienceWhenEasy))
        {
            Quality += isTooLong ? -1 : 1;
            patienceWhenEasy *= isTooLong ? 2.0 : 1.0;
            strained = 0.0;
        }
    }
}
