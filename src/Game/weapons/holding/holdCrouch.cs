/*
 * Notices when the character crouches or rises, and sends a weapon that has a crouching pose to
 * the pose for it. noticeNow only takes over the state, without any movement.
 */
namespace Tarnwick.Game;

/// <summary>In first person the weapon is held otherwise while crouching.</summary>
public sealed class holdCrouch : ComponentPart<IKWeaponSystem>
{
    public bool crouchingActive { get; private set; }

    internal void noticeNow() => crouchingActive = Owner.firstPersonWeaponInfo.useCrouchPosition
        && Owner.weaponsManager is { } bearer && bearer.IsAlive() && bearer.isPlayerCrouching();

    internal void follow(playerWeaponsManager manager)
    {
        if (Owner.firstPersonWeaponInfo.useCrouchPosition && manager.isPlayerCrouching() != crouchingActive)
        {
            // Taken over first, or follow would start the movement anew on its next call.
            noticeNow();
            Owner.idle.setLastTimeMoved();
            Owner.run.leave();
            Owner.motion.startTo(Owner.poses.carried, Owner.firstPersonWeaponInfo.crouchMovementSpeed);
        }
    }
}
