namespace Tarnwick.Game;

/// <summary>Sums up what comes in every frame, such as flowing regeneration, and gives it out once a second.</summary>
internal struct steadyAmount
{
    private const float Interval = 1f;

    private long lastFrame;
    private float lastShown;
    private float kept;

    /// <summary>What to show now; 0 while it is kept.</summary>
    public float add(float amount, SceneTime time)
    {
        bool flows = time.FrameCount == lastFrame + 1;
        lastFrame = time.FrameCount;
        if (!flows)
        {
            kept = 0f;
        }
        else if (time.Now < lastShown + Interval)
        {
            kept += amount;
            return 0f;
        }

        amount += kept;
        kept = 0f;
        lastShown = time.Now;
        return amount;
    }
}
