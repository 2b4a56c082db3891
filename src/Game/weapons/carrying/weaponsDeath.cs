/*
 * Handles the moment a character dies or gets up again. Death flows from setDeadState, which first
 * ends what the hands were doing, into dropWeaponWhenPlayerDies, where the switches decide what
 * falls. Getting up only sets the aiming body right. The wish to draw a weapon then is stored and
 * reported here, not acted on.
 */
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
            Owner.cursor.lockCursorAgain();
            Owner.trigger.letGo();
            Owner.attachments.cancelEditingWeaponAttachments();
            dropWeaponWhenPlayerDies();
        }
        else
        {
            Owner.aimedBody.straighten();
            Owner.aimedBody.getCurrentWeaponRotation(Owner.selection.currentIKWeapon);
        }
    }

    [ActsOnce]
    public void dropWeaponWhenPlayerDies()
    {
        // dropWeaponsOnlyIfUsing decides over the whole drop, not over single weapons: with
        // nothing drawn nothing falls, but with one drawn and dropAllWeaponsWhenDie set, the
        // holstered ones fall too.
        if (!Owner.mode.weaponsModeActive || (dropWeaponsOnlyIfUsing && !Owner.drawing.isUsingWeapons()))
        {
            return;
        }

        if (dropAllWeaponsWhenDie)
        {
            // The pair goes first, while it still counts as one, and without choosing a successor.
            // The loop then meets only what is still owned.
            if (Owner.pair.usingDualWeapon)
            {
                Owner.dropping.dropCurrentDualWeapon(Owner.pair.currentRightIKWeapon, true, false);
            }

            foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
            {
                if (weaponsRack.isOwned(weapon))
                {
                    Owner.dropping.dropCurrentWeapon(weapon, true, true);
                }
            }
        }
        else if (dropCurrentWeaponWhenDie && Owner.pair.usingDualWeapon)
        {
            Owner.dropping.dropCurrentDualWeapon(Owner.pair.currentRightIKWeapon, true, true);
        }
        else if (dropCurrentWeaponWhenDie && weaponsRack.isOwned(Owner.selection.currentIKWeapon))
        {
            Owner.dropping.dropCurrentWeapon(Owner.selection.currentIKWeapon, true, true);
        }
    }
}
