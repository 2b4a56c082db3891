/*
 * Turns frames of a held button into one start and one stop of the run. Held frames reach
 * checkIfCanRun, which starts the run once and adds up buttonTimer; the release reaches
 * checkIfStopRun, which tells a hold from a tap by that timer and lastTimeRun. run and stopRun
 * switch character and weapons together, and OnFrame ends the run as soon as the movement input is
 * zero.
 */
namespace Tarnwick.Game;

/// <summary>The power to run: while the button is held, or after a tap until the character stands.</summary>
public sealed partial class otherPowers
{
    /// <summary>Seconds; a shorter press is a tap.</summary>
    private const float ShortestHold = 0.12f;

    /// <summary>Multiplies pace and animation.</summary>
    public float runVelocity = 1.5f;
    public float runJumpPower = 15f;
    public float runAirSpeed = 20f;
    public float runAirControl = 4f;

    /// <summary>
    /// Seconds of pressing, added up over several presses: only the stop in checkIfStopRun sets it
    /// back.
    /// </summary>
    private float buttonTimer;
    private float lastTimeRun;

    public bool running { get; private set; }

    /// <summary>Called in every frame in which the button is held.</summary>
    public void inputStartToRun()
    {
        if (playerControllerManager.IsAlive() && playerControllerManager.canPlayerMove() && playerControllerManager.isSprintEnabled())
        {
            checkIfCanRun();
        }
    }

    public void inputStopToRun()
    {
        if (playerControllerManager.IsAlive() && playerControllerManager.canPlayerMove())
        {
            checkIfStopRun();
        }
    }

    public void checkIfCanRun()
    {
        // Ground, direction and gravity power count for the start alone, so a run under way goes
        // on adding time in the air.
        if (playerControllerManager is not { } character || !character.playerCanRunNow() || character.isCrouching()
            || (!running && !canStart(character)))
        {
            return;
        }

        buttonTimer += Time.Delta;
        if (!running)
        {
            run();
            lastTimeRun = buttonTimer;
        }
    }

    public void checkIfStopRun()
    {
        // With frames of 0.02 s, a first tap of five frames gives 0.10 - 0.02 = 0.08, and the run
        // goes on. A second such tap gives 0.20 - 0.02 = 0.18, more than 0.12, and ends it.
        if (running && (buttonTimer > 0.5f || buttonTimer - lastTimeRun > ShortestHold))
        {
            stopRun();
            lastTimeRun = 0f;
            buttonTimer = 0f;
        }
    }

    public void run()
    {
        if (playerControllerManager.IsAlive())
        {
            playerControllerManager.setPlayerControllerMovementValues(runVelocity, runVelocity, runJumpPower, runAirSpeed, runAirControl);
            running = true;
            weaponsManager.OrNull()?.setRunningState(true);
            playerControllerManager.setRunnningState(true);
        }
    }

    public void stopRun()
    {
        running = false;
        weaponsManager.OrNull()?.setRunningState(false);
        if (playerControllerManager.IsAlive())
        {
            playerControllerManager.resetPlayerControllerMovementValues();
            playerControllerManager.setRunnningState(false);
        }
    }

    protected override void OnFrame()
    {
        if (running && playerControllerManager is { } character && character.getMoveInputDirection() == Vector3.Zero)
        {
            stopRun();
        }
    }

    private static bool canStart(playerController character) =>
        character.getMoveInputDirection() != Vector3.Zero && !character.isGravityPowerActive() && character.isPlayerOnGround();
}
