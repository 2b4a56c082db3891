namespace Tarnwick.Game;

/// <summary>A weapon that throws by an arm: the arm swings, lets go at the end of its way, and comes back for the next load.</summary>
public sealed class throwingArm : ComponentPart<vehicleWeaponSystem>
{
    private readonly HashSet<vehicleWeaponSystem.vehicleWeapons> swinging = [];

    internal bool isSwinging(vehicleWeaponSystem.vehicleWeapons weapon) => swinging.Contains(weapon);

    /// <summary>False for a weapon that throws without one.</summary>
    internal bool swing(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        if (!weapon.launchProjectile || weapon.weapon.OrNull()?.Get<ClipPlayer>() is not { } arm || !arm.HasClip(weapon.animation))
        {
            return false;
        }

        swinging.Add(weapon);
        StartRoutine(throwLoad(weapon, arm));
        return true;
    }

    private IEnumerator<Wait> throwLoad(vehicleWeaponSystem.vehicleWeapons weapon, ClipPlayer arm)
    {
        try
        {
            arm.PlayForward(weapon.animation);
            while (arm.IsPlaying(weapon.animation))
            {
                yield return Wait.NextFrame;
            }

            // Nobody aims any more once the driver has left: the load stays where it is.
            if (Owner.weaponsActivate)
            {
                Owner.muzzles.fire(weapon);
                weapon.loaded = double.PositiveInfinity;
            }

            arm.PlayBackward(weapon.animation);
            while (arm.IsPlaying(weapon.animation))
            {
                yield return Wait.NextFrame;
            }
        }
        finally
        {
            weapon.loaded = Time.Now;
            swinging.Remove(weapon);
        }
    }
}
