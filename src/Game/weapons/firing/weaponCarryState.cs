/*
 * Keeps four flags, carried and aimed for each view, and turns changes to them into effects on the
 * weapon's other parts. setWeaponCarryState and setWeaponAimState read the old flags, overwrite
 * them, and then update the throw preview, locking, burst and scene events from old and new
 * together. findView picks the view whose events apply, and raise picks between start and stop.
 * setWeaponCarryStateAtOnce only sets both carry flags and tells the character, without events,
 * sound or preview.
 */
namespace Tarnwick.Game;

/// <summary>Whether the weapon is drawn and aimed, and what begins and ends with that.</summary>
public sealed class weaponCarryState : ComponentPart<playerWeaponSystem>
{
    public bool carryingWeaponInThirdPerson { get; private set; }

    public bool carryingWeaponInFirstPerson { get; private set; }

    public bool aimingInThirdPerson { get; private set; }

    public bool aimingInFirstPerson { get; private set; }

    /// <summary>The next change of the carry state is silent.</summary>
    [NotLevelData] public bool pauseDrawKeepWeaponSounds { get; set; }

    private playerWeaponSystem.weaponInfo settings => Owner.weaponSettings;

    public bool carryingWeapon() => carryingWeaponInFirstPerson || carryingWeaponInThirdPerson;

    /// <summary>The weapon is in somebody's hands, or on a post: what it shines with is on.</summary>
    internal bool isInUse => !Owner.companions.weaponsManager.IsAlive() || carryingWeapon();

    public bool isAimingWeapon() => aimingInFirstPerson || aimingInThirdPerson;

    public void setPauseDrawKeepWeaponSound() => pauseDrawKeepWeaponSounds = true;

    public void setWeaponCarryStateAtOnce(bool state) => carry(state, state);

    public void setWeaponCarryState(bool thirdPersonCarry, bool firstPersonCarry)
    {
        // This and the next two values need the flags as they were, so they must be read before
        // carry() overwrites them.
        bool wasCarried = carryingWeapon();
        // True when a carried weapon passes to the other view. Going from third person to (false,
        // true) skips the general draw event, but raises the third-person stop and the
        // first-person start, where their settings allow.
        bool goesAlong = (carryingWeaponInThirdPerson && firstPersonCarry) || (carryingWeaponInFirstPerson && thirdPersonCarry);
        bool isFirstPerson = findView(thirdPersonCarry || firstPersonCarry, carryingWeaponInThirdPerson, carryingWeaponInFirstPerson);
        carry(thirdPersonCarry, firstPersonCarry);
        checkParableTrayectory(false, firstPersonCarry);
        if (!carryingWeapon())
        {
            Owner.locking.end();
            Owner.burst.end();
        }

        Owner.actions.checkWeaponAbility(false);
        if (!goesAlong)
        {
            raise(
                carryingWeapon(), settings.useStartDrawAction, settings.startDrawAction,
                settings.useStopDrawAction, settings.stopDrawAction);
        }

        // Whoever looks otherwise with a weapon in his hands ends what belongs to one view, and begins what belongs to the other.
        if (goesAlong || !isFirstPerson)
        {
            raise(
                thirdPersonCarry, settings.useStartDrawActionThirdPerson, settings.startDrawActionThirdPerson,
                settings.useStopDrawActionThirdPerson, settings.stopDrawActionThirdPerson);
        }

        if (goesAlong || isFirstPerson)
        {
            raise(
                firstPersonCarry, settings.useStartDrawActionFirstPerson, settings.startDrawActionFirstPerson,
                settings.useStopDrawActionFirstPerson, settings.stopDrawActionFirstPerson);
        }

        // wasCarried lets the keep sound play when the weapon is put away, while a call that finds
        // it put away and leaves it so stays silent.
        if (!pauseDrawKeepWeaponSounds && settings.useSoundOnDrawKeepWeapon && (carryingWeapon() || wasCarried))
        {
            Owner.sounds.playSound(carryingWeapon() ? settings.drawWeaponSound : settings.keepWeaponSound);
        }

        // Cleared even if there was no sound to hold back, so the pause covers one call and no
        // more.
        pauseDrawKeepWeaponSounds = false;
    }

    public void setWeaponAimState(bool thirdPersonAim, bool firstPersonAim)
    {
        // Needs the old aim flags. When a first-person aim ends while the camera already shows
        // third person, this is still true, so the first-person stop event is the one considered.
        bool isFirstPerson = findView(thirdPersonAim || firstPersonAim, aimingInThirdPerson, aimingInFirstPerson);
        bool wasAimed = isAimingWeapon();
        aimingInThirdPerson = thirdPersonAim;
        aimingInFirstPerson = firstPersonAim;
        if (isAimingWeapon())
        {
            // Does nothing while the clip holds a round, a reload is running or the reserve is
            // empty.
            Owner.magazine.reloadWhenEmpty();
        }

        // The two views want the preview at opposite times: in first person it may show until the
        // weapon is aimed, in third person only while it is aimed.
        if (carryingWeaponInFirstPerson)
        {
            checkParableTrayectory(false, !aimingInFirstPerson);
        }

        if (carryingWeaponInThirdPerson)
        {
            checkParableTrayectory(aimingInThirdPerson, false);
            if (wasAimed != isAimingWeapon())
            {
                Owner.actions.checkWeaponAbility(false);
            }
        }

        if (!isAimingWeapon())
        {
            stopAiming();
        }

        if (!isFirstPerson)
        {
            raise(
                aimingInThirdPerson, settings.useStartAimActionThirdPerson, settings.startAimActionThirdPerson,
                settings.useStopAimActionThirdPerson, settings.stopAimActionThirdPerson);
        }
        else
        {
            raise(
                aimingInFirstPerson, settings.useStartAimActionFirstPerson, settings.startAimActionFirstPerson,
                settings.useStopAimActionFirstPerson, settings.stopAimActionFirstPerson);
        }
    }

    /// <summary>Shows where a throw would go, in the view that wants it.</summary>
    public void checkParableTrayectory(bool usingThirdPerson, bool usingFirstPerson)
    {
        if (Owner.companions.parable is not { } preview || !preview.IsAlive())
        {
            return;
        }

        bool isShown = settings.launchProjectile && ((usingThirdPerson && settings.activateLaunchParableThirdPerson)
            || (usingFirstPerson && settings.activateLaunchParableFirstPerson));
        // The preview starts at the first muzzle, set before it is switched on. Without muzzles it
        // keeps the position it had.
        if (isShown && settings.projectilePosition.Count > 0)
        {
            preview.shootPosition = settings.projectilePosition[0];
        }

        preview.changeParableState(isShown);
    }

    /// <summary>What began in one view ends there, though the other one is shown by now.</summary>
    private bool findView(bool goesOn, bool wasInThirdPerson, bool wasInFirstPerson) =>
        goesOn || wasInThirdPerson == wasInFirstPerson ? Owner.companions.isFirstPerson : wasInFirstPerson;

    private void carry(bool inThirdPerson, bool inFirstPerson)
    {
        carryingWeaponInThirdPerson = inThirdPerson;
        carryingWeaponInFirstPerson = inFirstPerson;
        Owner.companions.weaponsManager.OrNull()?.drawing.tellCharacter();
    }

    /// <summary>
    /// Targets are dropped in either view, but a burst goes on after the aim ends if the weapon is
    /// carried in first person.
    /// </summary>
    private void stopAiming()
    {
        if (Owner.locking.locatedEnemies.Count > 0)
        {
            Owner.locking.end();
        }

        if (!carryingWeaponInFirstPerson)
        {
            // Nobody would let it go on before the weapon is aimed again.
            Owner.burst.end();
        }
    }

    /// <summary>
    /// begins chooses the start or the stop pair, and that event is raised only if its own use flag
    /// is on.
    /// </summary>
    private static void raise(bool begins, bool usesStart, SceneEvent start, bool usesStop, SceneEvent stop)
    {
        if (begins ? usesStart : usesStop)
        {
            (begins ? start : stop).Raise();
        }
    }
}
