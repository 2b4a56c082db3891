namespace Tarnwick.Game;

/// <summary>The player's key to run: while it is held, or after a tap until the character stands.</summary>
[ActsOnce]
public sealed class characterRunKey : characterPart
{
    /// <summary>Seconds; a shorter press is a tap.</summary>
    private const float ShortestHold = 0.12f;

    /// <summary>The same for fingers: they tap more slowly, and the thumb that runs is wanted for leaping and shooting.</summary>
    private const float FingersShortestHold = 0.3f;
    private const float LongestHoldOfTaps = 0.5f;

    /// <summary>Multiplies pace and animation.</summary>
    public float runVelocity = 1.5f;
    public float runJumpPower = 15f;
    public float runAirSpeed = 20f;
    public float runAirControl = 4f;

    private float lastTimeRun;

    /// <summary>Others may let a character run without this key; then they also end it.</summary>
    private bool isOwnRun;

    /// <summary>How long the key was held altogether since this run began.</summary>
    internal float buttonTimer { get; private set; }

    /// <summary>Called in every frame in which the button is held.</summary>
    public void inputStartToRun()
    {
        if (Owner.control.canMove && Owner.sprint.sprintEnabled)
        {
            checkIfCanRun();
        }
    }

    public void inputStopToRun()
    {
        if (Owner.control.canMove)
        {
            checkIfStopRun();
        }
    }

    public void checkIfCanRun()
    {
        bool isTooLow = Owner.posture.crouching && Owner.powersManager?.settings.runOnCrouchEnabled != true;
        if (!Owner.gait.playerCanRunNow() || isTooLow || (!Owner.gait.running && !canStart()))
        {
            return;
        }

        if (Owner.gait.running)
        {
            buttonTimer += Time.Delta;
            return;
        }

        // What was held in an earlier run, which ended without the key, would make a hold of this tap.
        buttonTimer = lastTimeRun = Time.Delta;
        run();
    }

    public void checkIfStopRun()
    {
        if (!Owner.gait.running)
        {
            return;
        }

        bool hasFingers = Owner.playerInput is { usingTouchControls: true };
        if (hasFingers && buttonTimer <= FingersShortestHold)
        {
            // The next one ends it.
            buttonTimer = LongestHoldOfTaps;
        }
        else if (buttonTimer > LongestHoldOfTaps || buttonTimer - lastTimeRun > ShortestHold)
        {
            stopRun();
            lastTimeRun = 0f;
            buttonTimer = 0f;
        }
    }

    public void run()
    {
        Owner.boost.setPlayerControllerMovementValues(runVelocity, runVelocity, runJumpPower, runAirSpeed, runAirControl);
        Owner.gait.setRunnningState(true);
        isOwnRun = true;
    }

    public void stopRun()
    {
        if (Owner.gait.running)
        {
            Owner.boost.resetPlayerControllerMovementValues();
            Owner.gait.setRunnningState(false);
            isOwnRun = false;
        }
    }

    /// <summary>Whoever stands has stopped running.</summary>
    internal void endWithStick()
    {
        if (Owner.heading.moveInput == Vector3.Zero)
        {
            stopOwnRun();
        }
    }

    /// <summary>An AI decides for itself.</summary>
    internal void stopOwnRun()
    {
        if (isOwnRun)
        {
            stopRun();
        }
    }

    private bool canStart() => Owner.heading.moveInput != Vector3.Zero
        && !Owner.floating.gravityPowerActive && Owner.footing.playerOnGround;
}
