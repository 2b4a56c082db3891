/*
 * Picks the head bob state from the way the character moves, and does nothing where there is no
 * head bob or it is disabled. On the ground updateHeadBob chooses between the gait and two kinds
 * of idling; in the air bobInAir takes over. Both restart the clock by which the longer idling is
 * timed.
 */
namespace Tarnwick.Game;

/// <summary>Tells the camera how the head moves.</summary>
public sealed class characterHeadMotion : characterPart
{
    public bool headBobPaused => !Owner.activity.isFree(claims.headBob);

    public void setHeadBobPausedState(bool state) =>
        Owner.activity.occupations.request(nameof(setHeadBobPausedState), state ? claims.headBob : claims.none);

    internal void pauseOrPlay(bool state)
    {
        if (!state)
        {
            Owner.headBobManager?.stopAllHeadbobMovements();
        }

        Owner.headBobManager?.playOrPauseHeadBob(state);
    }

    internal void setHeadBobState(string stateName)
    {
        if (Owner.headBobManager is { headBobEnabled: true })
        {
            Owner.headBobManager.setState(stateName);
        }
    }

    internal void updateHeadBob(string gait)
    {
        if (Owner.headBobManager is not { headBobEnabled: true } bob)
        {
            return;
        }

        if (Owner.heading.isMoving && Owner.wayAhead.paceAhead > 0.1f)
        {
            bob.setState(gait);
            if (bob.useDynamicIdle)
            {
                // Restarts the clock that lastDeed reads, so the wait for the dynamic idle counts
                // from the end of the walk.
                Owner.control.setLastTimeMoved();
            }
        }
        else
        {
            bob.setState(isIdleForLong(bob) ? bob.dynamicIdleName : bob.staticIdleName);
        }
    }

    internal void bobInAir()
    {
        setHeadBobState("Air");
        if (Owner.headBobManager is { headBobEnabled: true, useDynamicIdle: true })
        {
            Owner.control.setLastTimeMoved();
        }
    }

    private bool isIdleForLong(headBob bob)
    {
        // With a wait of 5 and the last deed at 10, the dynamic idle starts after 15, and only in
        // first person with legs, hands and head bob unclaimed.
        return bob.useDynamicIdle && !bob.externalShakingActive && Owner.perspective.firstPersonActive
            && Owner.activity.isFree(claims.legs | claims.hands | claims.headBob)
            && Time.Now > lastDeed + bob.timeToActiveDynamicIdle;
    }

    /// <summary>When the character last walked, looked about or fired.</summary>
    private double lastDeed => Math.Max(
        Math.Max(Owner.control.lastTimeMoved, Owner.playerCameraManager?.lastTimeMoved ?? 0f),
        Math.Max(Owner.weaponsManager?.lastTimeFired ?? 0f, Owner.powersManager?.lastTimeFired ?? 0f));
}
