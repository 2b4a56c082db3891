/*
 * A request sets the clip's speed and raises `playAnimation`; `OnFrame` then starts the clip and
 * lowers both flags once it has ended. The sign of the speed alone gives the direction.
 */
namespace Tarnwick.Game;

/// <summary>Plays one clip forward or backward when it is asked to; who asks twice while it plays waits for the end.</summary>
public sealed class simpleAnimationSystem : Component
{
    public string animationName = "";
    public bool playAnimation;

    private ClipPlayer? mainAnimation;

    public bool playingAnimation { get; private set; }

    public void playForwardAnimation() => request(1f);

    public void playBackwardAnimation() => request(-1f);

    protected override void OnCreate() => mainAnimation = Get<ClipPlayer>();

    protected override void OnFrame()
    {
        if (!playAnimation || mainAnimation.OrNull() is not { } moves || moves.IsPlaying(animationName))
        {
            return;
        }

        // The clip isn't playing here, so `playingAnimation` tells the two cases apart: set, the
        // run is over; not set, it has yet to begin.
        if (playingAnimation)
        {
            playAnimation = playingAnimation = false;
        }
        else
        {
            moves.Play(animationName);
            playingAnimation = true;
        }
    }

    private void request(float speed)
    {
        playAnimation = true;
        if (mainAnimation.IsAlive())
        {
            // Asked during a run, it changes only the speed; no second run is queued.
            mainAnimation.SetSpeed(animationName, speed);
            if (speed < 0f && !mainAnimation.IsPlaying(animationName))
            {
                // Backward from rest has to begin at the end of the clip, as there is nothing
                // before its start.
                mainAnimation.SetNormalizedTime(animationName, 1f);
            }

            if (Scene.IsReplay)
            {
                mainAnimation.Play(animationName);
                // Already started above, so the flags are cleared to keep `OnFrame` from starting
                // it once more.
                playAnimation = playingAnimation = false;
            }
        }
    }
}
