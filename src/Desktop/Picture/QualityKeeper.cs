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

    /// <summary>Thirty frames a second, with a little to spare.</summary>
    private const double InTimeWhenCoarse = 0.03;
    private const double PatienceWhenSlow = 2.0;

    /// <summary>Below thirty frames a second everybody feels each moment, while a slightly smaller picture is hardly seen.</summary>
    private const double PatienceWhenBelowThirty = 0.8;
    private const double PatienceWhenCoarse = 2.0;

    /// <summary>The slower frames are, the sooner it gives way: else a heavy level would begin with five slow seconds.</summary>
    private const double MostHaste = 3.0;
    private const float SizeStep = 0.1f;
    private const float LeastSize = 0.65f;

    private double average = Easy;
    private double strained;
    private double patienceWhenEasy = 15.0;

    public PictureQuality Quality { get; private set; } = hasCard ? PictureQuality.Rich : PictureQuality.Fine;

    /// <summary>The part of the window's width and height that is painted; less than all of it only in a coarse picture.</summary>
    public float Size { get; private set; } = 1f;

    /// <summary>The processor paints, and has no time to spare between frames.</summary>
    public bool IsLate => !hasCard && average > InTime;

    private PictureQuality Best => hasCard ? PictureQuality.Rich : PictureQuality.Fine;

    private double TooLong => Quality switch
    {
        PictureQuality.Rich => 0.02,
        PictureQuality.Fine => 0.028,
        _ => Size - SizeStep < LeastSize ? double.PositiveInfinity : 0.0315,
    };

    /// <param name="work">Seconds that the frame took without waiting for the next.</param>
    public void EndFrame(double work)
    {
        average += (Math.Min(work, 0.1) - average) * 0.05;
        bool isCoarse = Quality == PictureQuality.Coarse;
        bool isTooLong = average > TooLong;
        bool isEasy = isCoarse ? average * PixelsAfter(SizeStep) < InTimeWhenCoarse
            : Quality != Best && average < (hasCard ? EasyWithCard : Easy);
        double haste = isTooLong ? Math.Min(Math.Pow(average / TooLong, 2.0), MostHaste) : 1.0;
        strained = isTooLong || isEasy ? strained + (Math.Min(work, 0.1) * haste) : 0.0;
        double patience = isTooLong ? Quality > PictureQuality.Plain ? PatienceWhenSlow : PatienceWhenBelowThirty
            : isCoarse ? PatienceWhenCoarse : patienceWhenEasy;
        if (strained <= patience)
        {
            return;
        }

        if (Quality > PictureQuality.Plain || (isEasy && !isCoarse))
        {
            patienceWhenEasy *= isTooLong ? 2.0 : 1.0;
            Quality += isTooLong ? -1 : 1;
        }
        else
        {
            Resize(isTooLong ? -SizeStep : SizeStep);
        }

        strained = 0.0;
    }

    /// <summary>How many times as many pixels a picture has whose sides grow by this part of the window's.</summary>
    private double PixelsAfter(float growth) => Math.Pow((Size + growth) / Size, 2.0);

    private void Resize(float growth)
    {
        // Until frames of the new size have passed, this is the best guess.
        average *= PixelsAfter(growth);
        Size = MathF.Round(Size + growth, 1);
        Quality = Size < 1f ? PictureQuality.Coarse : PictureQuality.Plain;
    }
}
