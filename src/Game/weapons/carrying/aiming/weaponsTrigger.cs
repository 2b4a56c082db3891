namespace Tarnwick.Game;

/// <summary>
/// The fire buttons: single shots and bursts go off at the press, automatic weapons as long as it is held. Whether it is pressed, the
/// weapon knows.
/// </summary>
[ActsOnce]
public sealed class weaponsTrigger : ComponentPart<playerWeaponsManager>
{
    /// <summary>The fire button draws a weapon that is put away.</summary>
    public bool drawWeaponIfFireButtonPressed;

    /// <summary>A press that is still held and waits for the hands: no shot is lost because the weapon wasn't up yet.</summary>
    private readonly bool[] waits = new bool[3];

    /// <summary>Seconds for which a click is remembered while the hands are still changing the weapon.</summary>
    private const float Patience = 1.5f;

    /// <summary>Game time until which a press counts that is let go before the weapon is up.</summary>
    private readonly double[] countsUntil = new double[3];

    /// <summary>The finger is off the button, and its shot still to come.</summary>
    private readonly bool[] isLate = new bool[3];

    /// <summary>What is mounted on a weapon fires.</summary>
    private bool isMountedFiring;

    [BeginsAnew("whoever fires lets go")]
    public bool shootingSingleWeapon => !Owner.pairing.usingDualWeapon && isFiring(Owner.hands.held.leading);

    public bool shootingRightWeapon => Owner.pairing.usingDualWeapon && isFiring(Owner.hands.held.right);

    public bool shootingLeftWeapon => Owner.pairing.usingDualWeapon && isFiring(Owner.hands.held.left);

    /// <summary>With the weapon on the back, a press takes it into the hands.</summary>
    internal bool drawsWeapon => drawWeaponIfFireButtonPressed && Owner.actions.canUseWeaponsInput() && Owner.drawing.canUseWeapons();

    internal bool isHeld => shootingSingleWeapon || shootingRightWeapon || shootingLeftWeapon;

    /// <summary>What the hands hold: of a pair both.</summary>
    /// <param name="state">Pressed, or let go.</param>
    public void shootWeapon(bool state)
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            shoot(weapon, state);
        }
    }

    public void shootDualWeapon(bool state, bool rightWeapon, bool shootBothWeapons)
    {
        if (rightWeapon || shootBothWeapons)
        {
            shoot(Owner.hands.held.right, state);
        }

        if (!rightWeapon || shootBothWeapons)
        {
            shoot(Owner.hands.held.left, state);
        }
    }

    public void setShootingState(bool state) => isMountedFiring = state;

    /// <summary>For players that lose control: nobody fires or aims on.</summary>
    public void resetWeaponFiringAndAimingIfPlayerDisabled()
    {
        if (Owner.mode.weaponsModeActive)
        {
            letGo();
            if (Owner.aim.isAimingWeapons())
            {
                Owner.freeFire.disableFreeFireModeAfterStopFiring();
            }

            Owner.freeFire.disableFreeFireModeState();
        }
    }

    internal bool isFiring(IKWeaponSystem? weapon) => isMountedFiring
        || (weapon.OrNull()?.getWeaponSystemManager() is { reloading: false, actions.isPressed: true } firing && !firing.magazine.isEmpty);

    /// <summary>Whoever had the finger on it: the weapon leaves the hands or the hands are busy.</summary>
    internal void letGo()
    {
        bool wasToFire = isLate.Contains(true);
        Array.Clear(isLate);
        if (wasToFire)
        {
            // The shot doesn't come, and with it nothing that would lower a weapon that is up already.
            Owner.freeFire.stop();
        }

        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.getWeaponSystemManager()?.shot.interrupt();
        }
    }

    private void shoot(IKWeaponSystem? weapon, bool state)
    {
        if (weapon.OrNull()?.getWeaponSystemManager() is not { } firing
            || (state && (Owner.bearer.playerCurrentlyBusy || firing.shootingBurst)))
        {
            return;
        }

        if (!state)
        {
            firing.shootWeapon(Owner.view.isThirdPersonView, false);
            return;
        }

        if (weapon!.isCursorHidden())
        {
            Owner.cursor.enableOrDisableGeneralWeaponCursor(true);
            weapon.setCursorHiddenState(false);
        }

        Owner.fieldOfView.disablePlayerRunningState();
        firing.shootWeapon(Owner.view.isThirdPersonView, true);
        Owner.clock.use();
        firing.checkWeaponAbilityHoldButton();
    }

    public void inputHoldOrReleaseShootWeapon(bool holdingButton) => pressOrLift(hand.both, holdingButton);

    public void inputHoldShootWeapon() => fire(hand.both, isHeld: true);

    public void inputHoldOrReleaseShootRightWeapon(bool holdingButton) => pressOrLift(hand.right, holdingButton);

    public void inputHoldOrReleaseShootLeftWeapon(bool holdingButton) => pressOrLift(hand.left, holdingButton);

    public void inputHoldShootRightWeapon() => fire(hand.right, isHeld: true);

    public void inputHoldShootLeftWeapon() => fire(hand.left, isHeld: true);

    /// <summary>Each frame: what was asked of a weapon on its way into the hands.</summary>
    internal void advance()
    {
        for (int i = 0; i < isLate.Length; i++)
        {
            if (!isLate[i])
            {
                continue;
            }

            bool isHeard = hearsClicks && Time.Now < countsUntil[i];
            if (isHeard)
            {
                fire((hand)i, isHeld: true);
            }

            if (!isHeard || !waits[i])
            {
                end((hand)i);
            }
        }
    }

    /// <summary>A weapon is in the hands or comes there, and nothing else has the button.</summary>
    private bool hearsClicks => Owner.hands.areArmed && Owner.actions.canUseWeaponsInput() && Owner.cursor.cursorLocked;

    private void pressOrLift(hand which, bool holdingButton)
    {
        int index = (int)which;
        if (holdingButton)
        {
            // The press that draws a weapon fires none.
            countsUntil[index] = hearsClicks ? Time.Now + Patience : double.NegativeInfinity;
            isLate[index] = false;
            if (Owner.freeFire.isUnderWay)
            {
                Owner.aimedBody.helpAgain();
            }

            fire(which, isHeld: false);
        }
        else if (waits[index] && hearsClicks && !Owner.hands.areReady && Time.Now < countsUntil[index])
        {
            isLate[index] = true;
        }
        else
        {
            end(which);
        }
    }

    private void end(hand which)
    {
        waits[(int)which] = isLate[(int)which] = false;
        if (Owner.pairing.usingDualWeapon == (which != hand.both))
        {
            release(which);
        }
    }

    private bool canFire(hand which) =>
        Owner.actions.canUseWeaponsInput() && Owner.pairing.usingDualWeapon == (which != hand.both) && !isButtonTaken
        && (drawWeaponIfFireButtonPressed || (Owner.drawing.isUsingWeapons() && canFireAsHeld));

    private bool isButtonTaken => !Owner.cursor.cursorLocked || Owner.hands.changingWeapon;

    private bool canFireAsHeld => Owner.aim.aimingInThirdPerson
        || Owner.freeFire.canFireWeaponsWithoutAiming || Owner.drawing.carryingWeaponInFirstPerson;

    private void fire(hand which, bool isHeld)
    {
        waits[(int)which] |= !isHeld;
        if (!canFire(which))
        {
            return;
        }

        if (!Owner.drawing.isUsingWeapons())
        {
            // A hand that is still putting it away would never reach it again.
            if (Owner.hands.areStill)
            {
                Owner.drawing.drawOrKeepWeaponInput();
            }

            return;
        }

        Owner.freeFire.begin();
        IKWeaponSystem? weapon = which switch
        {
            hand.right => Owner.hands.held.right,
            hand.left =>
            Owner.hands.held.left,
            _ => Owner.hands.held.leading
        };
        if (!weapon.IsAlive() || weapon.getWeaponSystemManager() is not { } firing || !isReady(weapon, which))
        {
            return;
        }

        if (firing.weaponSettings.automatic && !firing.weaponSettings.useBurst ? isHeld : waits[(int)which])
        {
            waits[(int)which] = false;
            shoot(which, true);
        }
        else if (isHeld && !firing.weaponSettings.automatic)
        {
            firing.checkWeaponAbilityHoldButton();
        }
    }

    private bool isReady(IKWeaponSystem weapon, hand which)
    {
        IKWeaponSystem.IKWeaponInfo info = weapon.thirdPersonWeaponInfo;
        bool inPosition = which switch
        {
            hand.right => info.rightHandDualWeaopnInfo.handsInPosition,
            hand.left => info.leftHandDualWeaponInfo.handsInPosition,
            _ => info.handsInPosition,
        };
        return Owner.drawing.carryingWeaponInFirstPerson || (Owner.aim.aimingInThirdPerson && inPosition);
    }

    /// <summary>A finger that lifts is always heard, whatever has happened since the press.</summary>
    private void release(hand which)
    {
        shoot(which, false);
        Owner.freeFire.stop();
    }

    private void shoot(hand which, bool state)
    {
        if (which == hand.both)
        {
            shootWeapon(state);
        }
        else
        {
            shootDualWeapon(state, which == hand.right, false);
        }
    }

    private enum hand
    {
        both,
        right,
        left,
    }
}
