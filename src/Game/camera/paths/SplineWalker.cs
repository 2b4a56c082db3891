/*
 * Advances a part of the way, from 0 to 1, by the frame's time and puts the object at that point
 * of the spline. Saved progress is restored on creation. OnStart then switches the walker off
 * without a spline or a duration above 0, as OnFrame divides by it.
 */
namespace Tarnwick.Game;

/// <summary>Moves its object along a curve.</summary>
public sealed class SplineWalker : Component, ISavedProgress
{
    public BezierSpline? spline;

    /// <summary>Seconds from one end to the other.</summary>
    public float duration;
    public bool lookForward;
    public SplineWalkerMode mode;

    [NotLevelData]
    public float progress { get; private set; }

    [NotLevelData]
    public bool goingForward { get; private set; } = true;

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("progress", progress);
        kept.put("forward", goingForward);
    }

    void ISavedProgress.read(savedValues kept) =>
        (progress, goingForward) = (Maths.Clamp01(kept.number("progress")), kept.isTrue("forward"));

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (!spline.IsAlive() || duration <= 0f)
        {
            Scene.Log.Error($"{Object.Path}: SplineWalker needs a spline and a duration above 0; it is switched off");
            Enabled = false;
        }
    }

    protected override void OnFrame()
    {
        if (!spline.IsAlive())
        {
            return;
        }

        progress += Time.Delta / duration * (goingForward ? 1f : -1f);
        if (progress > 1f)
        {
            // At 1.05 Loop goes on at 0.05 and PingPong turns back at 0.95, so the overshoot isn't
            // lost; Once is held at 1, and set there again each frame.
            goingForward = mode != SplineWalkerMode.PingPong;
            progress = mode switch
            {
                SplineWalkerMode.Loop => progress - 1f,
                SplineWalkerMode.PingPong => 2f - progress,
                _ => 1f,
            };
        }
        else if (progress < 0f)
        {
            // On the way back -0.05 becomes 0.05, and it goes forward again.
            progress = -progress;
            goingForward = true;
        }

        Transform.Position = spline.GetPoint(progress);
        if (lookForward)
        {
            Transform.LookAt(Transform.Position + spline.GetDirection(progress));
        }
    }
}
