/*
 * Hands the weapon's walking speed and its leave to run to the weapons manager, with aiming going
 * before carrying. Nothing here watches for changes, so it must be called again when either of
 * them or the view changes.
 */
namespace Tarnwick.Game;

/// <summary>How fast its character may walk with the weapon, and whether it may run.</summary>
public sealed class holdBurden : ComponentPart<IKWeaponSystem>
{
    public void setPlayerControllerMovementValues()
    {
        if (!Owner.weaponsManager.IsAlive())
        {
            return;
        }

        // carrying is already true while the weapon is still on its way to the hands.
        if (!Owner.carry.aiming && !Owner.carry.carrying)
        {
            setPlayerControllerMovementOriginalValues();
            return;
        }

        IKWeaponSystem.IKWeaponInfo info = Owner.poses.view;
        Owner.weaponsManager.setPlayerControllerMovementValues(
            Owner.carry.aiming ? info.useNewAimSpeed : info.useNewCarrySpeed, Owner.carry.aiming ? info.newAimSpeed : info.newCarrySpeed);
        Owner.weaponsManager.setPlayerControllerCanRunValue(Owner.carry.aiming ? info.canRunWhileAiming : info.canRunWhileCarrying);
    }

    public void setPlayerControllerMovementOriginalValues() => Owner.weaponsManager.OrNull()?.setPlayerControllerMovementOriginalValues();
}
