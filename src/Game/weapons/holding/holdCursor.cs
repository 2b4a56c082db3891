/*
 * Hides the mark while the weapon is held for running or is blocked, as far as the settings of the
 * current view ask for it. These checks go through hide, which notes the state in cursorHidden and
 * passes it to the weapons manager. setCursorHiddenState changes the note alone.
 */
namespace Tarnwick.Game;

/// <summary>Hides the mark on the screen when the weapon doesn't point there.</summary>
public sealed class holdCursor : ComponentPart<IKWeaponSystem>
{
    /// <summary>This weapon hid it.</summary>
    public bool cursorHidden { get; private set; }

    public bool isCursorHidden() => cursorHidden;

    public void setCursorHiddenState(bool state) => cursorHidden = state;

    public bool isHideCursorOnAimingEnabled() => Owner.poses.view.hideCursorOnAming;

    /// <summary>Running begins or ends.</summary>
    internal void checkCursorState()
    {
        if (Owner.poses.view.hideCursorOnRun)
        {
            hide(Owner.run.weaponInRunPosition);
        }

        if (Owner.thirdPersonWeaponInfo.useSwayInfo || Owner.firstPersonWeaponInfo.useSwayInfo)
        {
            Owner.sway.setCurrentSwayInfo(!Owner.run.weaponInRunPosition);
        }
    }

    /// <summary>Something came into the way of the weapon, or left it.</summary>
    internal void showWay()
    {
        if (!Owner.weaponsManager.IsAlive())
        {
            return;
        }

        bool isFirstPerson = Owner.poses.isFirstPerson;
        // In first person a blocked weapon of a pair leaves the mark as it is while at least one
        // of the two is free. A weapon that is no longer blocked shows it again.
        if (!isFirstPerson || !Owner.wall.surfaceDetected || !isMateFree(Owner.weaponsManager))
        {
            hide(Owner.wall.surfaceDetected && Owner.poses.view.hideCursorOnCollision);
        }

        if (!isFirstPerson)
        {
            Owner.weaponsManager.enableOrDisableWeaponCursorUnableToShoot(!Owner.wall.weaponCanFire());
        }
    }

    internal void showAgain()
    {
        // Only what this weapon hid is shown again.
        if (cursorHidden)
        {
            hide(false);
        }
    }

    /// <summary>
    /// A missing weapon counts as blocked, so it can't keep the mark visible.
    /// </summary>
    private bool isMateFree(playerWeaponsManager manager) => Owner.pair.isUsingDualWeapon()
        && (!(manager.currentRightIKWeapon.OrNull()?.surfaceDetected ?? true)
            || !(manager.currentLeftIkWeapon.OrNull()?.surfaceDetected ?? true));

    private void hide(bool state)
    {
        cursorHidden = state;
        Owner.weaponsManager.OrNull()?.enableOrDisableGeneralWeaponCursor(!state);
    }
}
