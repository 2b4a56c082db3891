namespace Tarnwick.Game;

/// <summary>What the dead drop, and the living get back.</summary>
public sealed class weaponsDeath : ComponentPart<playerWeaponsManager>
{
    public bool dropCurrentWeaponWhenDie;
    public bool dropAllWeaponsWhenDie;

    /// <summary>The dead keep what they didn't hold.</summary>
    public bool dropWeaponsOnlyIfUsing;
    public bool drawWeaponWhenResurrect;

    public bool isDrawWeaponWhenResurrectActive() => drawWeaponWhenResurrect;

    /// <summary>The character died, or got up again. The dead may drop their weapons.</summary>
    public void setDeadState(bool state)
    {
        Owner.bearer.setDead(state);
        if (state)
        {
            Owner.lockCursorAgain();
            Owner.trigger.letGo();
            Owner.cancelEditingWeaponAttachments();
            dropWeaponWhenPlayerDies();
        }
        else
        {
            Owner.aimedBody.straighten();
            Owner.getCurrentWeaponRotation(Owner.currentIKWeapon);
        }
    }

    public void dropWeaponWhenPlayerDies()
    {
        if (!Owner.weaponsModeActive || (dropWeaponsOnlyIfUsing && !Owner.isUsingWeapons()))
        {
            return;
        }

        if (dropAllWeaponsWhenDie)
        {
            if (Owner.usingDualWeapon)
            {
                Owner.dropCurrentDualWeapon(Owner.currentRightIKWeapon, true, false);
            }

            foreach (IKWeaponSystem weapon in Owner.weaponsList)
            {
                if (weaponsRack.isOwned(weapon))
                {
                    Owner.dropCurrentWeapon(weapon, true, true);
                }
            }
        }
        else if (dropCurrentWeaponWhenDie && Owner.usingDualWeapon)
        {
            Owner.dropCurrentDualWeapon(Owner.currentRightIKWeapon, true, true);
        }
        else if (dropCurrentWeaponWhenDie && weaponsRack.isOwned(Owner.currentIKWeapon))
        {
            Owner.dropCurrentWeapon(Owner.currentIKWeapon, true, true);
        }
    }
}
