namespace Tarnwick.Game;

/// <summary>A part of a machine, such as a piston, that goes back and forth as long as it works.</summary>
public sealed class simpleObject : Component, ISavedProgress
{
    public string animationName = "piston";
    public bool working;

    private ClipPlayer? mainAnimation;

    public void activate() => working = true;

    [ActsOnce]
    public void changeState() => working = !working;

    void ISavedProgress.write(savedValues kept) => kept.put("works", working);

    void ISavedProgress.read(savedValues kept) => working = kept.isTrue("works");

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart() => mainAnimation = Get<ClipPlayer>();

    protected override void OnFrame()
    {
        if (!working || mainAnimation.OrNull() is not { } moves || moves.IsPlaying(animationName))
        {
            return;
        }

        if (moves.GetSpeed(animationName) == -1f)
        {
            moves.PlayForward(animationName);
        }
        else
        {
            moves.PlayBackward(animationName);
        }
    }
}
