namespace Tarnwick.Game;

/// <summary>Whether the character listens to its player, and since when it has had nothing to do.</summary>
public sealed class characterControl : characterPart
{
    /// <summary>Nothing has the legs: the character goes where its player wants.</summary>
    public bool canMove => Owner.activity.isFree(claims.legs);

    public bool gamePaused => Owner.playerInput is { pauseManager: { gamePaused: true } menu } && menu.IsAlive();

    /// <summary>When the character last did something that keeps idle animations away.</summary>
    public double lastTimeMoved { get; private set; }

    public bool canPlayerMove() => canMove;

    /// <summary>
    /// For levels: takes control from the player, or gives it back. What else occupies the character goes on. Components say who they are,
    /// see <see cref="characterActivity.occupy"/>.
    /// </summary>
    [ActsOnce]
    public void changeScriptState(bool state) =>
        Owner.activity.occupations.request(nameof(changeScriptState), state ? claims.none : claims.control);

    /// <summary>Like <see cref="changeScriptState"/>, but the character comes to a halt within half a second.</summary>
    [ActsOnce]
    public void smoothChangeScriptState(bool state) =>
        Owner.activity.occupations.request(nameof(changeScriptState), state ? claims.none : claims.control | claims.gently);

    public void enableOrDisablePlayerControllerScript(bool state)
    {
        Owner.Enabled = state;
        if (state)
        {
            // A seat or a rope carried him until now: only what he falls from here counts.
            Owner.fall.setLastTimeFalling();
        }
        else
        {
            Owner.pose.restAltogether();
        }
    }

    /// <summary>Before a pause and after it.</summary>
    public void setGamePausedState(bool state) => setLastTimeMoved();

    public void setLastTimeMoved() => lastTimeMoved = Time.Now;

    /// <summary>Something takes the legs, or gives them back: the character stands, and jumps that were asked for are forgotten.</summary>
    internal void beginOrEndControl()
    {
        Owner.stick.keepInput();
        if (!canMove)
        {
            // The key may be let go of meanwhile, and nobody hears it.
            Owner.runKey.stopOwnRun();
        }

        if (!Owner.activity.isFree(claims.gently))
        {
            Owner.stick.smoothResetPlayerControllerInput();
            return;
        }

        if (Owner.firstPersonPace.usingAnimator)
        {
            Owner.pose.rest();
        }

        Owner.heading.halt();
        Owner.leaps.forgetJumps();
        Owner.fall.forgetSlowFall();
        Owner.sprint.resumeHeadBob();
        Owner.stick.resetPlayerControllerInput();
    }
}
