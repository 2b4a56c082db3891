namespace Tarnwick.Game;

/// <summary>Water in which somebody stands: it slows down his steps, whoever he is.</summary>
public sealed class characterWading : characterPart
{
    /// <summary>Seconds between two looks for water.</summary>
    private const float BetweenLooks = 0.2f;

    /// <summary>Metres over the feet from which water holds the legs back, and at which it does so with all its might.</summary>
    private const float Knees = 0.4f;
    private const float Chest = 1.2f;

    /// <summary>What is left of the pace there.</summary>
    private const float Slowest = 0.6f;

    private double looksAgainAt;

    /// <summary>Metres of water over the feet; 0 on dry land.</summary>
    internal float depth { get; private set; }

    /// <summary>For whoever can't wait for the next look.</summary>
    internal float depthNow =>
        shallows.FindOver(Scene, Transform.Position, out RayHit surface) ? surface.Point.Y - Transform.Position.Y : 0f;

    internal float slowdown => Maths.Lerp(1f, Slowest, (depth - Knees) / (Chest - Knees));

    /// <summary>Each frame.</summary>
    internal void feelWater()
    {
        if (Time.Now >= looksAgainAt)
        {
            looksAgainAt = Time.Now + BetweenLooks;
            depth = depthNow;
        }
    }
}
