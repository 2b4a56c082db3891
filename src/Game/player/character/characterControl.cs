namespace Tarnwick.Game;

/// <summary>Whether the character listens to its player, and since when it has had nothing to do.</summary>
public sealed class characterControl : characterPart
{
    /// <summary>The main switch: without it the character ignores its player.</summary>
    public bool canMove { get; private set; } = true;

    public bool gamePaused { get; private set; }

    /// <summary>When the character last did something that keeps idle animations away.</summary>
    public float lastTimeMoved { get; private set; }

    public bool canPlayerMove() => canMove;

    /// <summary>
    /// Gives the player control, or takes it away so that the character stands still at once. Jumps that were asked for are forgotten.
    /// </summary>
    public void changeScriptState(bool state)
    {
        if (Owner.usingAnimator)
        {
            Owner.pose.rest();
        }

        canMove = state;
        Owner.heading.halt();
        Owner.leaps.forgetJumps();
        Owner.fall.forgetSlowFall();
        Owner.sprint.resumeHeadBob();
        Owner.resetPlayerControllerInput();
    }

    /// <summary>Like <see cref="changeScriptState"/>, but the character comes to a halt within half a second.</summary>
    public void smoothChangeScriptState(bool state)
    {
        canMove = state;
        if (state)
        {
            Owner.stick.keepInput();
        }
        else
        {
            Owner.smoothResetPlayerControllerInput();
        }
    }

    public void enableOrDisablePlayerControllerScript(bool state)
    {
        Owner.Enabled = state;
        if (!state)
        {
            Owner.pose.restAltogether();
        }
    }

    public void setGamePausedState(bool state)
    {
        gamePaused = state;
        setLastTimeMoved();
    }

    public void setLastTimeMoved() => lastTimeMoved = Time.Now;
}
