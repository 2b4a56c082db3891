/*
 * Sends headBobManager the gait while the character moves and one of two idle states otherwise, or
 * nothing when head bob is missing or disabled.
 */
namespace Tarnwick.Game;

/// <summary>Tells the camera how the head moves.</summary>
public sealed partial class playerController
{
    private void setHeadBobState(string stateName)
    {
        if (headBobManager is { headBobEnabled: true })
        {
            headBobManager.setState(stateName);
        }
    }

    private void updateHeadBob(string gait)
    {
        if (headBobManager is not { headBobEnabled: true } bob)
        {
            return;
        }

        if (isMoving && paceAhead > 0.1f)
        {
            bob.setState(gait);
            if (bob.useDynamicIdle)
            {
                // Refreshed while walking, so the idle wait starts when the walk ends.
                setLastTimeMoved();
            }
        }
        else
        {
            bob.setState(isIdleForLong(bob) ? "Dynamic Idle" : "Static Idle");
        }
    }

    private bool isIdleForLong(headBob bob)
    {
        // Taking the delay off the present time lets one value test each clock: at 100 seconds
        // with a delay of 10, the last move, camera turn and shot must all lie before 90. A
        // missing manager counts as 0.
        float since = Time.Now - bob.timeToActiveDynamicIdle;
        return bob.useDynamicIdle && canMove && !usingDevice && firstPersonActive && !bob.externalShakingActive && !headBobPaused
            && since > lastTimeMoved && since > (playerCameraManager.OrNull()?.getLastTimeMoved() ?? 0f)
            && since > (weaponsManager.OrNull()?.getLastTimeFired() ?? 0f) && since > (powersManager.OrNull()?.getLastTimeFired() ?? 0f);
    }
}
