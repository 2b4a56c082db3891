namespace Tarnwick.Game;

/// <summary>
/// Steps that are only heard: the feet of somebody whom nobody sees come down in turns, one each interval, so that no animation has to
/// say where they are.
/// </summary>
public sealed class unseenSteps : ComponentPart<footStepManager>
{
    private double lastTimeStep;
    private bool isRight;

    internal void walk()
    {
        if (Owner.states.current is not { } state || !Owner.playerManager.IsAlive())
        {
            return;
        }

        if (!Owner.playerManager.isPlayerMoving(0.2f))
        {
            lastTimeStep = Time.Now;
            return;
        }

        bool isDue = state.playSoundOnce
            ? !state.soundPlayed : Time.Now > lastTimeStep + (state.stepInterval / Owner.playerManager.animSpeedMultiplier);
        if (isDue && Owner.playerManager.playerOnGround && Owner.playerManager.getCurrentSurfaceBelowPlayer() is { } ground)
        {
            lastTimeStep = Time.Now;
            state.soundPlayed = true;
            isRight = !isRight;
            (isRight ? Owner.rightFootStep : Owner.leftFootStep).OrNull()?.comeDown(ground);
        }
    }
}
