namespace Tarnwick.Game;

/// <summary>Tells the camera how the head moves.</summary>
public sealed class characterHeadMotion : characterPart
{
    public bool headBobPaused => !Owner.isFree(claims.headBob);

    public void setHeadBobPausedState(bool state) =>
        Owner.activity.occupations.request(nameof(setHeadBobPausedState), state ? claims.headBob : claims.none);

    internal void pauseOrPlay(bool state)
    {
        if (!state)
        {
            Owner.headBobManager.OrNull()?.stopAllHeadbobMovements();
        }

        Owner.headBobManager.OrNull()?.playOrPauseHeadBob(state);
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

        if (Owner.isMoving && Owner.wayAhead.paceAhead > 0.1f)
        {
            bob.setState(gait);
            if (bob.useDynamicIdle)
            {
                Owner.setLastTimeMoved();
            }
        }
        else
        {
            bob.setState(isIdleForLong(bob) ? "Dynamic Idle" : "Static Idle");
        }
    }

    internal void bobInAir()
    {
        setHeadBobState("Air");
        if (Owner.headBobManager is { headBobEnabled: true, useDynamicIdle: true })
        {
            Owner.setLastTimeMoved();
        }
    }

    private bool isIdleForLong(headBob bob)
    {
        float since = Time.Now - bob.timeToActiveDynamicIdle;
        return bob.useDynamicIdle && Owner.isFree(claims.legs | claims.hands) && Owner.firstPersonActive && !bob.externalShakingActive && !headBobPaused
            && since > Owner.lastTimeMoved && since > (Owner.playerCameraManager.OrNull()?.getLastTimeMoved() ?? 0f)
            && since > (Owner.weaponsManager.OrNull()?.getLastTimeFired() ?? 0f) && since > (Owner.powersManager.OrNull()?.getLastTimeFired() ?? 0f);
    }
}
