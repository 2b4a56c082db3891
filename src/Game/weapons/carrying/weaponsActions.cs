namespace Tarnwick.Game;

/// <summary>What players' actions ask of their weapons, apart from firing and dropping.</summary>
public sealed class weaponsActions : ComponentPart<playerWeaponsManager>
{
    /// <summary>Seconds for which the draw key waits for hands that still aim, lower or load the weapon.</summary>
    private const float Patience = 1f;

    private double putsAwayUntil = double.NegativeInfinity;

    public bool changeWeaponsWithMouseWheelActive = true;
    public bool changeWeaponsWithKeysActive = true;

    /// <summary>In third person the aim button draws a weapon that is put away, and aims it.</summary>
    public bool drawAndAimWeaponIfFireButtonPressed;

    private playerInputManager.multiAxes? buttons;

    private bool isFree => Owner.bearer.isReady && Owner.rack.anyWeaponAvailable;

    public bool canUseWeaponsInput() => isFree && Owner.hands.isAnythingSelected;

    public bool canUseCarriedWeaponsInput() => canUseWeaponsInput() && Owner.drawing.isUsingWeapons();

    /// <summary>
    /// The weapon has arrived in the hands, and shall stay there. Who presses twice while it comes doesn't want it put away.
    /// </summary>
    private bool isInHands => Owner.drawing.isUsingWeapons() && Owner.hands.isPlayerCarringWeapon();

    /// <summary>What makes other things in the hands give way.</summary>
    internal static bool callForWeapon(string operation) =>
        operation is nameof(inputDrawWeapon) or nameof(inputNextOrPreviousWeaponByButton) or nameof(inputNextOrPreviousWeapnByMouse);

    public void inputDrawWeapon()
    {
        if (drawsForPhone())
        {
            return;
        }

        if (!canUseWeaponsInput() || Owner.picking.hasJustDrawn || Owner.Get<gravitySystem>()?.power.tookPress == true)
        {
            return;
        }

        if (!Owner.hands.areStill)
        {
            putsAwayUntil = isInHands ? Time.Now + Patience : putsAwayUntil;
            return;
        }

        Owner.drawing.drawOrKeepWeaponInput();
        Owner.freeFire.disableFreeFireModeState();
    }

    /// <summary>The press came while the hands were busy.</summary>
    internal void putAwayLate()
    {
        if (Time.Now < putsAwayUntil && Owner.hands.areStill)
        {
            putsAwayUntil = double.NegativeInfinity;
            if (isInHands)
            {
                inputDrawWeapon();
            }
        }
    }

    public void inputAimWeapon()
    {
        if (Owner.aimLimits.playerCanAIm() && canUseWeaponsInput())
        {
            Owner.aim.setPressed(!Owner.aim.aimModeInputPressed);
            aim(!Owner.aim.isAimingWeapons() || Owner.freeFire.isUnderWay);
        }
    }

    /// <summary>
    /// For a button that is held while aiming. Who presses it while he reloads aims right after.
    /// Who lets go of it behind a menu aims no longer, either, nor with the pair that it has drawn.
    /// </summary>
    public void inputStartOrStopAimWeapon(bool aimingWeapon)
    {
        if (aimingWeapon && Owner.aim.aimModeInputPressed && Owner.aim.isAimingWeapons() && !Owner.freeFire.isUnderWay)
        {
            // The finger's tap that will end it.
            return;
        }

        bool letsGo = !aimingWeapon && Owner.aim.aimModeInputPressed;
        bool canWait = aimingWeapon && Owner.drawing.isUsingWeapons();
        if (letsGo || (!Owner.pairing.usingDualWeapon && canUseWeaponsInput() && (canWait || Owner.aimLimits.playerCanAIm())))
        {
            Owner.aim.setPressed(aimingWeapon);
            aim(aimingWeapon || Owner.freeFire.usingFreeFireMode);
        }
    }

    public void inputReloadWeapon()
    {
        if (canUseCarriedWeaponsInput())
        {
            foreach (IKWeaponSystem weapon in Owner.hands.held)
            {
                weapon.getWeaponSystemManager()?.manualReload();
            }
        }
    }

    public void inputNextOrPreviousWeaponByButton(bool setNextWeapon)
    {
        if (changeWeaponsWithKeysActive && !drawsForPhone())
        {
            chooseNeighbour(setNextWeapon);
        }
    }

    /// <summary>
    /// Empty hands take what they put away. What hangs before the gravity gun comes nearer and goes away with the wheel.
    /// </summary>
    public void inputNextOrPreviousWeapnByMouse(bool setNextWeapon)
    {
        if (!changeWeaponsWithMouseWheelActive || drawsForPhone() || Owner.playerManager?.isFree(claims.load) == false)
        {
            return;
        }

        if (Owner.slots.drawWeaponAtFirstPress && !Owner.hands.areArmed)
        {
            if (canUseWeaponsInput())
            {
                Owner.hands.choose(Owner.hands.chosen, draws: true);
            }
        }
        else
        {
            chooseNeighbour(setNextWeapon);
        }
    }

    /// <summary>Goes on with the right one of a pair alone.</summary>
    public void inputDrawRightWeapon() => partPair(true);

    public void inputDrawLeftWeapon() => partPair(false);

    public void inputKeepDualWeapons() => partPair(true);

    /// <summary>In first person the cursor can leave the weapon, as for screens in the world.</summary>
    public void inputLockOrUnLockCursor()
    {
        bool canUnlock = Owner.hands.held.any(static weapon => weapon.canUnlockCursor);
        bool mayChange = Owner.cursor.cursorLocked ? Owner.bearer.hasFreeHands : Owner.bearer.canMove;
        if (mayChange && Owner.mode.weaponsModeActive && Owner.drawing.carryingWeaponInFirstPerson && canUnlock)
        {
            Owner.cursor.lockOrUnlockCursor(!Owner.cursor.cursorLocked);
        }
    }

    /// <summary>Whoever owns no weapon needs no buttons for one. A level's own actions for these buttons come later in the list.</summary>
    internal void showButtons(bool state)
    {
        buttons ??= Owner.playerInput?.multiAxesList.Find(static group => group.axesName == "Weapons");
        if (buttons != null)
        {
            buttons.currentlyActive = state;
        }
    }

    private void aim(bool state)
    {
        if (!state && Owner.freeFire.takeOver())
        {
            return;
        }

        if (Owner.drawing.isUsingWeapons())
        {
            // Who holds the button aims as soon as the hands are on the weapon, and the magazine in it.
            Owner.aim.aimCurrentWeaponWhenItIsReady(state);
            if (state)
            {
                Owner.aim.aimAsSoonAsPossible();
            }
            else
            {
                Owner.aim.aimCurrentWeapon(false);
            }
        }
        else if (!state)
        {
            // It may be on its way.
            Owner.aim.aimCurrentWeaponWhenItIsReady(false);
        }
        else if (Owner.view.isThirdPersonView && drawAndAimWeaponIfFireButtonPressed && Owner.drawing.canUseWeapons())
        {
            Owner.hands.drawAtOnce();
            Owner.aim.aimCurrentWeaponWhenItIsReady(true);
            Owner.aim.aimAsSoonAsPossible();
        }
    }

    private bool drawsForPhone()
    {
        bool hasHeldPhone = Owner.bearer.putPhoneAway();
        if (hasHeldPhone)
        {
            Owner.hands.draw();
        }

        return hasHeldPhone;
    }

    private void chooseNeighbour(bool next)
    {
        if (!canUseWeaponsInput())
        {
            return;
        }

        if (next)
        {
            Owner.choice.chooseNextWeapon(false, true);
        }
        else
        {
            Owner.choice.choosePreviousWeapon(false, true);
        }
    }

    private void partPair(bool staysRight)
    {
        if (isFree && Owner.pairing.usingDualWeapon && !Owner.hands.currentWeaponIsMoving())
        {
            Owner.pairing.keepDualWeaponAndDrawSingle(staysRight);
        }
    }
}
