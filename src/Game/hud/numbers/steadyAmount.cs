namespace Tarnwick.Game;

/// <summary>Sums up what comes in every frame, such as flowing regeneration, and gives it out once a second.</summary>
internal struct steadyAmount
{
    private const float Interval = 1f;

    private long lastFrame;
    private double lastShown;
    private float kept;

    /// <summary>What to show now; 0 while it is kept.</summary>
    public float add(float amount, SceneTime time)
    {
        bool flows = time.FrameCount == lastFrame + 1;
        lastFrame = time.FrameCount;
        kept += amount;
        return flows && time.Now < lastShown + Interval ? 0f : take(time);
    }

    /// <summary>What was kept of something that flows no more; else 0.</summary>
    public float takeRest(SceneTime time) => kept > 0f && time.FrameCount > lastFrame + 1 ? take(time) : 0f;

    private float take(SceneTime time)
    {
        float all = kept;
        kept = 0f;
        lastShown = time.Now;
        return all;
    }
}
