/*
 * While `working` is set, `OnFrame` starts the next stroke whenever the clip has stopped, and
 * `swing` alternates between forward and backward by flipping `isOut`. Switching it off lets the
 * running stroke finish.
 */
namespace Tarnwick.Game;

/// <summary>A part of a machine, such as a piston, that goes back and forth as long as it works.</summary>
public sealed class simpleObject : Component, ISavedProgress
{
    public string animationName = "piston";
    public bool working;

    private ClipPlayer? mainAnimation;
    private bool isOut;

    [ActsOnce]
    public void activate() => working = true;

    [ActsOnce]
    public void changeState() => working = !working;

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("works", working);
        kept.put("out", isOut);
    }

    void ISavedProgress.read(savedValues kept) => working = kept.isTrue("works");

    void ISavedProgress.tellAgain(savedValues kept)
    {
        // `isOut` is false in a fresh object, so a single swing turns it true and plays forward,
        // which brings back the saved side.
        if (kept.isTrue("out"))
        {
            swing();
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart() => mainAnimation = Get<ClipPlayer>();

    protected override void OnFrame()
    {
        // Compared with false on purpose: without a clip player the result is null, and `isOut`
        // doesn't flip each frame.
        if (working && mainAnimation.OrNull()?.IsPlaying(animationName) == false)
        {
            swing();
        }
    }

    private void swing()
    {
        // Flipped before playing, so it names the side that the stroke is heading for, not the one
        // it leaves.
        isOut = !isOut;
        if (isOut)
        {
            mainAnimation.OrNull()?.PlayForward(animationName);
        }
        else
        {
            mainAnimation.OrNull()?.PlayBackward(animationName);
        }
    }
}
