/*
 * Passes the gravity settings that are switched on to the player's gravitySystem, once the trigger
 * has dealt with view and weapons. A switch decides whether its value is handed over at all:
 * switch on and value false passes false, while switch off leaves that mode as it was.
 */
namespace Tarnwick.Game;

/// <summary>Which way is down for the player, and how much it counts.</summary>
public sealed class gravityChanges : ComponentPart<changePlayerStateOnTriggerSystem>
{
    public bool setGravityPowerState;
    public bool gravityPowerState;
    public bool setZeroGravityModeState;
    public bool zeroGravityModeState;
    public bool setFreeFloatingModeState;
    public bool freeFloatingModeState;

    /// <summary>Takes the player as if it had entered that zone.</summary>
    public bool setGravityDirection;
    public setGravity? setGravityManager;

    internal void change(playerController player)
    {
        if (player.Get<gravitySystem>() is not { } gravity)
        {
            return;
        }

        if (setGravityPowerState)
        {
            gravity.setGravityPowerEnabledState(gravityPowerState);
        }

        if (setZeroGravityModeState)
        {
            gravity.setZeroGravityModeOnState(zeroGravityModeState);
        }

        if (setFreeFloatingModeState)
        {
            gravity.setfreeFloatingModeOnState(freeFloatingModeState);
        }

        // Needs a living main collider, since the zone is handed that collider with true in place
        // of a real entry.
        if (setGravityDirection && player.mainCollider.OrNull() is { } collider)
        {
            setGravityManager.OrNull()?.checkTriggerType(collider, true);
        }
    }
}
