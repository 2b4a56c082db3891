namespace Tarnwick.Game;

/// <summary>The weapon's pose follows what its character does: runs, jumps, crouches, or stands before a wall.</summary>
public sealed class holdStance : ComponentPart<IKWeaponSystem>
{
    internal void follow(playerWeaponsManager manager)
    {
        if (Owner.firing is not { } firing)
        {
            return;
        }

        // Until the hand has reached it, it waits on the body.
        if (Owner.carry.carryingWeapon && (firing.aimingInThirdPerson
            || (firing.carryingWeaponInThirdPerson && !Owner.carry.moving && !Owner.run.weaponInRunPosition)))
        {
            Owner.wall.lookInThirdPerson();
        }

        if (firing.carryingWeaponInThirdPerson)
        {
            Owner.run.followInThirdPerson(manager);
        }

        if (firing.carryingWeaponInFirstPerson && !Owner.carry.moving && !Owner.strike.meleeAtacking && !Owner.carry.aiming)
        {
            Owner.wall.lookInFirstPerson(manager);
            Owner.run.followInFirstPerson(manager);
            Owner.jump.follow(manager);
            Owner.crouch.follow(manager);
        }
    }

    /// <summary>Another motion begins: whatever the stance was, it is found out anew.</summary>
    internal void reset()
    {
        Owner.run.forget();
        Owner.wall.forget();
        Owner.cursor.showAgain();
        Owner.sway.setCurrentSwayInfo(true);
    }

    /// <summary>The weapon comes into the hands or leaves them.</summary>
    internal void leave()
    {
        Owner.jump.forget();
        Owner.run.restoreView();
        reset();
        Owner.burden.setPlayerControllerMovementValues();
    }
}
