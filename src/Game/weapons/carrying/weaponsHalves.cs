/*
 * Draws and puts away the halves of a pair. Nearly everything runs through moveHalf, which starts
 * the pair if needed, makes one half the selected weapon and lets the drawing part move it as if
 * it were single. In third person, the ready methods finish the motion once a hand has arrived.
 * After a change of view, drawAgain puts the halves back into the hands. The pair ends as soon as
 * neither half is drawn.
 */
namespace Tarnwick.Game;

/// <summary>Moves the two of a pair, each with its own hand.</summary>
[ActsOnce]
public sealed class weaponsHalves : ComponentPart<playerWeaponsManager>
{
    /// <summary>
    /// Right, then left: while the left is still drawn the pair lasts, and it is parted only after
    /// the second call.
    /// </summary>
    public void keepDualWeapons()
    {
        moveHalf(isRight: true, draws: false);
        moveHalf(isRight: false, draws: false);
    }

    public void drawDualWeapons()
    {
        if (Owner.bearer.canMove && Owner.pair.isComplete && Owner.drawing.canUseWeapons())
        {
            moveHalf(isRight: true, draws: true);
            moveHalf(isRight: false, draws: true);
        }
    }

    /// <summary>Draws this half, or puts it away.</summary>
    public void drawRightWeapon() => drawCurrentDualWeaponSelected(true);

    public void drawLeftWeapon() => drawCurrentDualWeaponSelected(false);

    public void drawCurrentDualWeaponSelected(bool isRightWeapon) =>
        moveHalf(isRightWeapon, !weaponsPair.isDrawn(isRightWeapon ? Owner.pair.currentRightIKWeapon : Owner.pair.currentLeftIkWeapon));

    /// <summary>The hand of this half has reached its weapon. One that was sent out for a pair of before comes for nothing.</summary>
    public void dualWeaponReadyToMove(bool isRightWeapon)
    {
        if (Owner.pair.usingDualWeapon && weaponsPair.isDrawn(half(isRightWeapon)))
        {
            half(isRightWeapon)!.drawOrKeepWeaponThirdPerson(true);
        }
    }

    /// <summary>
    /// The same check as in dualWeaponReadyToMove, for weapons set straight into the hand instead
    /// of moved there.
    /// </summary>
    public void dualWeaponReadyToMoveDirectlyOnDrawHand(bool isRightWeapon)
    {
        if (Owner.pair.usingDualWeapon && weaponsPair.isDrawn(half(isRightWeapon)))
        {
            half(isRightWeapon)!.placeWeaponDirectlyOnDrawHand(true);
        }
    }

    /// <summary>The view changed with a pair in the hands.</summary>
    internal void drawAgain()
    {
        if (Owner.view.isThirdPersonView)
        {
            Owner.IKManager?.setUsingDualWeaponState(true);
            placeInHand(Owner.pair.currentRightIKWeapon);
            placeInHand(Owner.pair.currentLeftIkWeapon);
            Owner.display.enableOrDisableWeaponsHUD(true);
            Owner.drawing.showOnHud();
        }
        else
        {
            drawDualWeapons();
        }

        // drawDualWeapons does nothing if the character can't move or use weapons, and in third
        // person both halves may be gone. The pair must not go on with empty hands.
        if (!Owner.drawing.isUsingWeapons())
        {
            Owner.pair.part();
        }
    }

    private void placeInHand(IKWeaponSystem? weapon)
    {
        if (weapon.IsAlive())
        {
            weapon.quickDrawWeaponThirdPerson();
            Owner.IKManager?.quickDrawWeaponState(weapon.thirdPersonWeaponInfo);
            if (weapon.getWeaponSystemManager() is { } firing)
            {
                // Set before the carry state changes, so that a mere change of view doesn't sound
                // like drawing.
                firing.pauseDrawKeepWeaponSounds = true;
                firing.setWeaponCarryState(true, false);
            }
        }
    }

    private IKWeaponSystem? half(bool isRight) => isRight ? Owner.pair.currentRightIKWeapon : Owner.pair.currentLeftIkWeapon;

    private void moveHalf(bool isRight, bool draws)
    {
        // A half already where it should be is left alone. With only the right one drawn,
        // drawDualWeapons therefore moves just the left.
        if (half(isRight) is not { } weapon || !weapon.IsAlive() || weaponsPair.isDrawn(weapon) == draws)
        {
            return;
        }

        // Must come before drawing, because the drawing part asks usingDualWeapon to choose its
        // quick draw and what to show on the display.
        if (draws && !Owner.pair.usingDualWeapon)
        {
            Owner.pair.begin();
        }

        // drawOrKeepWeapon knows no halves and moves the selected weapon, so this one has to be
        // selected first.
        Owner.selection.workWith(weapon);
        if (draws)
        {
            handOver(weapon, isRight);
        }

        Owner.drawing.drawOrKeepWeapon(draws);
        Owner.freeFire.disableFreeFireModeState();
        // Also covers a refused draw: if drawOrKeepWeapon turned it down and the other half isn't
        // out either, the pair just begun is parted again.
        if (Owner.pair.isAnyHalfDrawn)
        {
            Owner.display.enableOrDisableWeaponsHUD(true);
        }
        else
        {
            Owner.pair.part();
        }
    }

    /// <summary>Weapon and hands learn which side is whose.</summary>
    private void handOver(IKWeaponSystem weapon, bool isRight)
    {
        weapon.wield.forget();
        // Set for both views at once, so that the side still holds when the view changes.
        weapon.thirdPersonWeaponInfo.usedOnRightHand = weapon.firstPersonWeaponInfo.usedOnRightHand = isRight;
        if (Owner.IKManager.IsAlive())
        {
            if (isRight)
            {
                Owner.IKManager.setIKWeaponsRightHandSettings(weapon.thirdPersonWeaponInfo);
            }
            else
            {
                Owner.IKManager.setIKWeaponsLeftHandSettings(weapon.thirdPersonWeaponInfo);
            }

            // In first person this is left out; drawAgain makes up for it on the change to third
            // person.
            if (Owner.view.isThirdPersonView)
            {
                Owner.IKManager.setUsingDualWeaponState(true);
            }
        }

        weapon.setUsingRightHandDualWeaponState(isRight);
        weapon.setUsingDualWeaponState(true);
    }
}
