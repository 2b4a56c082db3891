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

        if (!Owner.aiming && !Owner.carrying)
        {
            setPlayerControllerMovementOriginalValues();
            return;
        }

        IKWeaponSystem.IKWeaponInfo info = Owner.poses.view;
        Owner.weaponsManager.setPlayerControllerMovementValues(
            Owner.aiming ? info.useNewAimSpeed : info.useNewCarrySpeed, Owner.aiming ? info.newAimSpeed : info.newCarrySpeed);
        Owner.weaponsManager.setPlayerControllerCanRunValue(Owner.aiming ? info.canRunWhileAiming : info.canRunWhileCarrying);
    }

    public void setPlayerControllerMovementOriginalValues() => Owner.weaponsManager.OrNull()?.setPlayerControllerMovementOriginalValues();
}
