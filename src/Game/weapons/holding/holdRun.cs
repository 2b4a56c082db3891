/*
 * Moves the weapon into its running pose and back, and reports running in first person to the
 * weapons manager for the field of view. holdStance calls one of the follow methods for the view,
 * and both pass the wanted state to change, which starts a motion only when that state is new. The
 * pose and the field of view have separate flags, so either can be used without the other.
 */
namespace Tarnwick.Game;

/// <summary>Holds the weapon otherwise while the character runs.</summary>
public sealed class holdRun : ComponentPart<IKWeaponSystem>
{
    /// <summary>Seconds after a shot until running counts again.</summary>
    public float timeToCheckRunPosition = 0.4f;

    public bool weaponInRunPosition { get; private set; }

    /// <summary>The field of view of running applies.</summary>
    public bool playerRunning { get; private set; }

    public bool isWeaponInRunPosition() => weaponInRunPosition;

    public bool isPlayerRunning() => playerRunning;

    public void setPlayerRunningState(bool state) => playerRunning = state;

    public bool useRunPositionOnFirstPerson() => Owner.firstPersonWeaponInfo.useRunPosition;

    public bool useNewFovOnRunOnFirstPerson() => Owner.firstPersonWeaponInfo.useNewFovOnRun;

    /// <summary>In third person each step counts.</summary>
    internal void followInThirdPerson(playerWeaponsManager manager)
    {
        IKWeaponSystem.IKWeaponInfo info = Owner.thirdPersonWeaponInfo;
        bool hasPose = info.useRunPosition && !info.deactivateIKIfNotAiming;
        bool isJustCarried = Owner.carry.carryingWeapon && !Owner.carry.moving && !Owner.carry.aiming;
        if (hasPose && isJustCarried && isFree(manager))
        {
            change(manager.isPlayerMoving());
        }
    }

    internal void followInFirstPerson(playerWeaponsManager manager)
    {
        bool runs = manager.isPlayerMoving() && manager.running;
        if (useRunPositionOnFirstPerson() && !Owner.jump.jumpingOnProcess && isFree(manager))
        {
            change(runs && manager.playerOnGround);
        }

        // The manager hears only of changes: playerRunning is not written here, but through
        // setPlayerRunningState and forget.
        if (useNewFovOnRunOnFirstPerson() && runs != playerRunning && isFree(manager))
        {
            manager.setPlayerRunningState(runs, Owner);
        }
    }

    internal void forget()
    {
        weaponInRunPosition = false;
        playerRunning = false;
    }

    internal void leave() => weaponInRunPosition = false;

    /// <summary>
    /// Must run before forget, as in holdStance.leave, because forget clears the flag that is
    /// tested here.
    /// </summary>
    internal void restoreView()
    {
        if (playerRunning)
        {
            Owner.weaponsManager.OrNull()?.resetPlayerRunningState();
        }
    }

    /// <summary>
    /// A shot at second 10 with a wait of 0.4 blocks both directions until just after 10.4, so the
    /// weapon neither enters nor leaves the pose while firing.
    /// </summary>
    private bool isFree(playerWeaponsManager manager) =>
        !Owner.strike.meleeAtacking && Time.Now > manager.lastTimeFired + timeToCheckRunPosition;

    private void change(bool state)
    {
        // The follow methods ask again and again; without this the motion would start anew each
        // time and the wall state would be forgotten.
        if (state == weaponInRunPosition)
        {
            return;
        }

        Owner.wall.forget();
        weaponInRunPosition = state;
        Owner.cursor.checkCursorState();
        Owner.motion.startTo(state ? Owner.poses.current.runPosition.OrNull() ?? Owner.poses.carried : Owner.poses.carried,
            Owner.poses.view.runMovementSpeed);
    }
}
