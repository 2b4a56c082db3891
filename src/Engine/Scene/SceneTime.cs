namespace Tarnwick.Engine;

/// <summary>The scaled game clock and the fixed physics step.</summary>
public sealed class SceneTime
{
    /// <summary>The longest frame the game follows; after a hitch the game is late rather than jumpy.</summary>
    private const double LongestFrame = 0.1;

    internal const float UsualStep = 0.02f;

    private double levelStart;
    private double frameNow;
    private double unsimulated;
    private float frameDelta;

    /// <summary>Whoever slows the world in the middle of a frame doesn't make that frame longer.</summary>
    private float frameScale = 1f;
    private bool inStep;

    /// <summary>Game time in seconds; 0 when a level starts. In a step, the step's own time.</summary>
    public double Now => Elapsed - levelStart;

    /// <summary>Game seconds since the last frame; in a step, the length of the step.</summary>
    public float Delta => inStep ? StepLength : frameDelta;

    /// <summary>The same in real seconds: what hands and eyes do is as quick in slow motion. 0 while the game stands still.</summary>
    public float RealDelta => Delta * Slowness;

    /// <summary>How fast game time runs; 0 stands still.</summary>
    public float Scale { get; set => field = float.IsFinite(value) ? MathF.Max(0f, value) : field; } = 1f;

    /// <summary>How many times slower than real time the game runs; 1 while it stands still.</summary>
    public float Slowness => (inStep ? Scale : frameScale) is > 0f and var scale ? 1f / scale : 1f;

    /// <summary>
    /// Real seconds in which the game ran, since it began: what hands and eyes do takes as long in slow motion, also when that begins or
    /// ends meanwhile. It stands still in a pause.
    /// </summary>
    public double RealNow { get; private set; }

    /// <summary>Game seconds of one physics step. Slow motion shortens it, so that a real second always has 50 steps.</summary>
    public float StepLength { get; set => field = float.IsFinite(value) && value > 1e-5f ? value : field; } = UsualStep;

    public bool IsInStep => inStep;

    public long FrameCount { get; private set; }

    /// <summary>Frames a second that the window aims at; -1 is no limit.</summary>
    public int TargetFrameRate { get; set; } = -1;

    public bool VerticalSync { get; set; } = true;

    /// <summary>How far the frame stands between the last two steps, 0..1: for smoothing what bodies show.</summary>
    internal float StepFraction => (float)Math.Clamp(unsimulated / StepLength, 0.0, 1.0);

    /// <summary>As <see cref="Now"/>, but never set back: for what outlives a level, and for exact comparisons.</summary>
    internal double Elapsed { get; private set; }

    /// <summary>A level has begun, and no frame since.</summary>
    internal bool IsLevelNew { get; private set; }

    /// <summary>Game seconds since that moment.</summary>
    public float Since(double moment) => (float)(Now - moment);

    /// <summary>Game seconds until that moment; 0 once it is over.</summary>
    public float Until(double moment) => (float)Math.Max(0.0, moment - Now);

    /// <summary>Swings between -1 and 1 for ever, as smoothly after hours as at first.</summary>
    /// <param name="pace">Radians a second.</param>
    /// <param name="lead">Radians by which it is ahead of others.</param>
    public float Wave(float pace, float lead = 0f) => (float)Math.Sin((Now * pace) + lead);

    internal void BeginLevel()
    {
        StepLength = UsualStep;
        TargetFrameRate = -1;
        VerticalSync = true;
        levelStart = Elapsed = frameNow;
        unsimulated = 0.0;
        IsLevelNew = true;
    }

    /// <summary>
    /// Returns the real seconds that this frame has for everybody. Those that passed while a level was loaded aren't the level's: bodies
    /// would fall, and sounds end, before its components have seen a frame.
    /// </summary>
    internal double BeginFrame(double realSeconds)
    {
        realSeconds = IsLevelNew ? Math.Min(realSeconds, UsualStep) : realSeconds;
        IsLevelNew = false;
        FrameCount++;
        frameScale = Scale;
        double passed = Math.Clamp(realSeconds, 0.0, LongestFrame), delta = passed * Scale;
        RealNow += Scale > 0f ? passed : 0.0;
        frameDelta = (float)delta;
        frameNow += delta;
        unsimulated += delta;
        return realSeconds;
    }

    /// <summary>Enters the next step if one is due.</summary>
    internal bool BeginStep()
    {
        // A hair of tolerance, so that frames of exactly one step length give exactly one step each.
        if (Scale <= 0f || unsimulated < StepLength - 1e-7)
        {
            return false;
        }

        unsimulated = Math.Max(0.0, unsimulated - StepLength);
        Elapsed = frameNow - unsimulated;
        inStep = true;
        return true;
    }

    internal void EndStep() => inStep = false;

    internal void EndSteps() => Elapsed = frameNow;
}
