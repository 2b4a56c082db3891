namespace Tarnwick.Game;

/// <summary>
/// A body goes into its knees for a moment and leans after what it does: a lift, a throw, a sudden stop. It only shows what has
/// begun already, and nobody waits for it: who leaps is on his way up while one still sees his knees bend.
/// </summary>
public sealed class givingKnees : ComponentPart<IKFootSystem>
{
    private const float SecondsUp = 0.33f;

    /// <summary>Metres down before a leap, and the seconds in which the figure goes there and catches up with the body.</summary>
    private const float DepthToLeap = 0.2f;
    private const float SecondsToLeap = 0.05f;
    private const float SecondsToCatchUp = 0.13f;

    private double begun = double.NegativeInfinity;
    private float secondsDown;
    private float depth;
    private float lean;
    private float part;
    private double leapt = double.NegativeInfinity;
    private Vector3 leaptFrom;
    private float fromStanding;

    /// <summary>Metres by which the hips are lower than in the animation.</summary>
    internal float drop { get; private set; }

    /// <summary>The same for the feet: they stay on the ground until the legs are stretched.</summary>
    internal float lag { get; private set; }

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

    /// <param name="part">Of the bend: whoever runs needs none.</param>
    internal void leap(float part) => (leapt, leaptFrom, fromStanding) = (Time.Now, Transform.Position, part);

    /// <summary>Before the limbs are led: hands stay on what they hold.</summary>
    internal void bend(Transform hips, Transform? spine)
    {
        float passed = Time.Since(begun), left = secondsDown + SecondsUp - passed;
        part = left <= 0f ? 0f : Maths.Ease(passed < secondsDown ? passed / secondsDown : left / SecondsUp);
        drop = depth * part;
        followLeap();
        if (drop > 0f)
        {
            hips.Position -= Transform.Up * drop;
            spine.OrNull()?.TurnInWorld(Transform.Right, lean * part);
        }
    }

    private void followLeap()
    {
        lag = 0f;
        float passed = Time.Since(leapt), left = SecondsToLeap + SecondsToCatchUp - passed;
        if (left > 0f)
        {
            float behind = fromStanding * Maths.Ease(MathF.Min(left / SecondsToCatchUp, 1f));
            lag = behind * MathF.Max(Vector3.Dot(Transform.Position - leaptFrom, Transform.Up), 0f);
            drop += lag + (behind * DepthToLeap * Maths.Ease(MathF.Min(passed / SecondsToLeap, 1f)));
        }
    }
}
