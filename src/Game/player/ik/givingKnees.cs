namespace Tarnwick.Game;

/// <summary>
/// A body goes into its knees for a moment and leans after what it does: a lift, a throw, a sudden stop. It only shows what has
/// begun already, and nobody waits for it.
/// </summary>
public sealed class givingKnees : ComponentPart<IKFootSystem>
{
    private const float SecondsUp = 0.33f;

    private double begun = double.NegativeInfinity;
    private float secondsDown;
    private float depth;
    private float lean;
    private float part;

    /// <summary>Metres by which the hips are lower than in the animation.</summary>
    internal float drop => depth * part;

    /// <param name="metres">Down at the lowest moment.</param>
    /// <param name="degrees">Forward.</param>
    /// <param name="seconds">Until then.</param>
    internal void give(float metres, float degrees, float seconds = 0.07f)
    {
        // Whoever crouches is down already.
        if (Owner.playerControllerManager is { posture.crouching: false })
        {
            (depth, lean, secondsDown, begun) = (metres, degrees, seconds, Time.Now);
        }
    }

    /// <summary>Before the limbs are led: hands stay on what they hold.</summary>
    internal void bend(Transform hips, Transform? spine)
    {
        float passed = Time.Since(begun), left = secondsDown + SecondsUp - passed;
        part = left <= 0f ? 0f : Maths.Ease(passed < secondsDown ? passed / secondsDown : left / SecondsUp);
        if (part > 0f)
        {
            hips.Position -= Transform.Up * drop;
            spine.OrNull()?.Rotation = Rotation.AngleAxis(lean * part, Transform.Right) * spine!.Rotation;
        }
    }
}
