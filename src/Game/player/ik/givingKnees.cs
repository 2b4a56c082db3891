namespace Tarnwick.Game;

/// <summary>
/// A body goes into its knees for a moment and leans after what it does: a leap, a lift, a throw, a sudden stop. It only shows what has
/// begun already, and nobody waits for it.
/// </summary>
public sealed class givingKnees : ComponentPart<IKFootSystem>
{
    private const float SecondsUp = 0.33f;

    /// <summary>Whoever leaps is up before he could bend: he begins at his lowest.</summary>
    private const float SecondsOfLeap = 0.18f;
    private const float DepthOfLeap = 0.38f;
    private const float LeanOfLeap = 14f;

    private double begun = double.NegativeInfinity;
    private float secondsDown;
    private float secondsUp;
    private float depth;
    private float lean;

    /// <summary>Metres a second.</summary>
    private float leapSpeed;
    private float part;

    /// <summary>Metres by which the hips are lower than in the animation.</summary>
    internal float drop => depth * part;

    /// <summary>Metres by which the feet are behind a body that has left the ground: they push it off.</summary>
    internal float feetBehind => MathF.Min(leapSpeed * Time.Since(begun), drop);

    /// <param name="metres">Down at the lowest moment.</param>
    /// <param name="degrees">Forward.</param>
    /// <param name="seconds">Until then.</param>
    internal void give(float metres, float degrees, float seconds = 0.07f) => begin(metres, degrees, seconds, SecondsUp, 0f);

    /// <param name="speed">Metres a second, up.</param>
    internal void leap(float speed) => begin(DepthOfLeap, LeanOfLeap, 0f, SecondsOfLeap, speed);

    /// <summary>Before the limbs are led: hands stay on what they hold.</summary>
    internal void bend(Transform hips, Transform? spine)
    {
        float passed = Time.Since(begun), left = secondsDown + secondsUp - passed;
        part = left <= 0f ? 0f : Maths.Ease(passed < secondsDown ? passed / secondsDown : left / secondsUp);
        if (part > 0f)
        {
            hips.Position -= Transform.Up * drop;
            spine.OrNull()?.Rotation = Rotation.AngleAxis(lean * part, Transform.Right) * spine!.Rotation;
        }
    }

    private void begin(float metres, float degrees, float down, float up, float speed)
    {
        // Whoever crouches is down already.
        if (Owner.playerControllerManager is { posture.crouching: false })
        {
            (depth, lean, secondsDown, secondsUp, leapSpeed, begun) = (metres, degrees, down, up, speed, Time.Now);
        }
    }
}
