namespace Tarnwick.Game;

/// <summary>Takes weapons from their places on the body into the hands, and puts them back: by the motion of hands, or at once.</summary>
[ActsOnce]
public sealed class weaponsDrawing : ComponentPart<playerWeaponsManager>
{
    /// <summary>In third person weapons are in the hands, and away, within a moment.</summary>
    public bool useQuickDrawWeapon;
    public bool keepWeaponAfterDelayThirdPerson;
    public bool keepWeaponAfterDelayFirstPerson;

    /// <summary>Seconds without use until a weapon is put away.</summary>
    public float keepWeaponDelay;

    /// <summary>A weapon is drawn in this view, from the moment the hand reaches for it until it begins to go back.</summary>
    public bool carryingWeaponInThirdPerson =>
        Owner.hands.held.any(static weapon => weapon.getWeaponSystemManager() is { carryingWeaponInThirdPerson: true });

    public bool carryingWeaponInFirstPerson =>
        Owner.hands.held.any(static weapon => weapon.getWeaponSystemManager() is { carryingWeaponInFirstPerson: true });

    private bool isThirdPerson => Owner.view.isThirdPersonView;

    public bool isUsingWeapons() => Owner.hands.held.any(static weapon => weapon.carry.isDrawn);

    /// <summary>
    /// False while the character floats by its gravity power, carries something in both hands, or weapons are switched off.
    /// </summary>
    public bool canUseWeapons()
    {
        playerController? character = Owner.playerManager;
        bool hasFreeHands = character?.isFree(claims.emptyHands) != false;
        bool floats = character?.gravityPowerActive == true;
        return Owner.mode.weaponsModeActive && hasFreeHands && !floats;
    }

    public void drawOrKeepWeaponInput() => drawOrKeepWeapon(!isUsingWeapons());

    public void drawOrKeepWeapon(bool state)
    {
        if (state)
        {
            Owner.hands.draw();
        }
        else
        {
            Owner.hands.putAway();
        }
    }

    /// <summary>What is selected is in the hands within a moment, without their motion.</summary>
    public void quickDrawWeaponThirdPersonAction() => Owner.hands.drawAtOnce();

    /// <summary>The hands are empty within a moment.</summary>
    public void quickKeepWeaponThirdPersonAction() => Owner.hands.empty();

    public void drawWeaponAIInput() => drawOrKeepWeapon(true);

    public void keepWeaponAIInput() => drawOrKeepWeapon(false);

    /// <summary>The hand that draws has reached the weapon. One that was sent out for others comes for nothing.</summary>
    public void weaponReadyToMove() => begin(Owner.hands.held.isPair ? null : Owner.hands.held.leading, isDirect: false);

    public void weaponReadyToMoveDirectlyOnDrawHand() => begin(Owner.hands.held.isPair ? null : Owner.hands.held.leading, isDirect: true);

    public void dualWeaponReadyToMove(bool isRightWeapon) =>
        begin(isRightWeapon ? Owner.hands.held.right : Owner.hands.held.left, isDirect: false);

    public void dualWeaponReadyToMoveDirectlyOnDrawHand(bool isRightWeapon) =>
        begin(isRightWeapon ? Owner.hands.held.right : Owner.hands.held.left, isDirect: true);

    /// <summary>The other hand follows.</summary>
    public void grabWeaponWithNoDrawHand()
    {
        if (Owner.hands.held.leading is { } weapon)
        {
            Owner.IKManager?.setIKWeaponState(weapon.carry.isDrawn, weapon.thirdPersonWeaponInfo, false);
        }
    }

    /// <summary>Into the hands, if nothing speaks against it.</summary>
    internal void take(heldWeapons weapons, bool atOnce = false)
    {
        bool areOwned = weapons.all(static weapon => weapon.weaponEnabled);
        if (!canUseWeapons() || !areOwned || (isThirdPerson && !Owner.bearer.standsUp()))
        {
            return;
        }

        Owner.cursor.lockCursorAgain();
        Owner.playerCameraManager?.setOriginalRotationSpeed();
        foreach (IKWeaponSystem weapon in weapons)
        {
            giveToHand(weapon);
            if (!isThirdPerson)
            {
                takeInFirstPerson(weapon, isSilent: atOnce);
            }
            else if (atOnce || isQuick(weapon))
            {
                placeInHands(weapon);
            }
            else
            {
                reachFor(weapon);
            }
        }

        Owner.display.enableOrDisableWeaponsHUD(true);
        Owner.display.showHeld();
        Owner.cursor.enableOrDisableWeaponCursor(!isThirdPerson);
        Owner.slots.showDrawn();
        Owner.freeFire.disableFreeFireModeState();
        Owner.clock.useForDrawing();
    }

    /// <summary>
    /// The view changed with a weapon in the hands. Those may have no use for it there: whoever sneaks and sees himself again goes on
    /// sneaking, and has it back once he stands.
    /// </summary>
    internal void takeAlong()
    {
        if (Owner.playerManager is { posture.needsEmptyHands: true } sneaking)
        {
            sneaking.hands.takeUpLater();
        }
        else
        {
            take(Owner.hands.held, atOnce: true);
        }

        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            if (!weapon.carrying)
            {
                tell(weapon, isDrawn: false, isSilent: true);
            }
        }

        if (!isUsingWeapons())
        {
            Owner.cursor.enableOrDisableWeaponCursor(false);
        }
    }

    /// <summary>Back to the body. Weapons are handled standing: without room to get up they stay in the hands.</summary>
    internal void putAway(heldWeapons weapons)
    {
        if (isThirdPerson && !Owner.bearer.standsUp())
        {
            return;
        }

        Owner.cursor.lockCursorAgain();
        Owner.aim.endInThirdPerson();
        Owner.aim.endInFirstPerson();
        foreach (IKWeaponSystem weapon in weapons)
        {
            tell(weapon, isDrawn: false, isSilent: isThirdPerson && isQuick(weapon));
            if (isThirdPerson)
            {
                Owner.IKManager?.setIKWeaponState(false, weapon.thirdPersonWeaponInfo, false);
                letGo(weapon);
            }
            else
            {
                Owner.IKManager?.setUsingWeaponsState(false);
                weapon.drawOrKeepWeaponFirstPerson(false);
            }
        }

        if (!isUsingWeapons())
        {
            if (Owner.hands.held.isPair)
            {
                Owner.IKManager?.setUsingDualWeaponState(false);
            }

            Owner.display.enableOrDisableWeaponsHUD(false);
            Owner.cursor.enableOrDisableWeaponCursor(false);
            Owner.freeFire.disableFreeFireModeState();
        }

        Owner.clock.useForDrawing();
    }

    internal void keepUnused()
    {
        bool keeps = carryingWeaponInThirdPerson ? keepWeaponAfterDelayThirdPerson : keepWeaponAfterDelayFirstPerson;
        if (keeps && !Owner.aim.isAimingWeapons() && !Owner.trigger.isHeld && Time.Now > Owner.clock.lastTimeWeaponUsed + keepWeaponDelay)
        {
            Owner.mode.checkIfKeepSingleOrDualWeapon();
        }
    }

    /// <summary>A weapon has been drawn or put away.</summary>
    internal void tellCharacter() =>
        Owner.playerManager.OrNull()?.activity.occupations.request(nameof(drawOrKeepWeapon), isUsingWeapons() ? claims.armed : claims.none);

    internal void tell(IKWeaponSystem weapon, bool isDrawn, bool isSilent)
    {
        if (weapon.getWeaponSystemManager() is { } firing)
        {
            firing.pauseDrawKeepWeaponSounds = isSilent;
            firing.setWeaponCarryState(isDrawn && isThirdPerson, isDrawn && !isThirdPerson);
            firing.enableHUD(isDrawn && !isThirdPerson);
        }
    }

    private static void begin(IKWeaponSystem? weapon, bool isDirect)
    {
        if (weapon is not { carry.isDrawn: true })
        {
            return;
        }

        if (isDirect)
        {
            weapon.placeWeaponDirectlyOnDrawHand(true);
        }
        else
        {
            weapon.drawOrKeepWeaponThirdPerson(true);
        }
    }

    private bool isQuick(IKWeaponSystem weapon) =>
        useQuickDrawWeapon || (Owner.hands.held.isPair && weapon.isQuickDrawKeepDualWeaponActive());

    /// <summary>Of a pair, weapon and hands learn which side is whose.</summary>
    private void giveToHand(IKWeaponSystem weapon)
    {
        if (!Owner.hands.held.isPair)
        {
            return;
        }

        bool isRight = weapon == Owner.hands.held.right;
        weapon.wield.forget();
        weapon.thirdPersonWeaponInfo.usedOnRightHand = weapon.firstPersonWeaponInfo.usedOnRightHand = isRight;
        weapon.setUsingRightHandDualWeaponState(isRight);
        if (Owner.IKManager is not { } hands)
        {
            return;
        }

        if (isRight)
        {
            hands.setIKWeaponsRightHandSettings(weapon.thirdPersonWeaponInfo);
        }
        else
        {
            hands.setIKWeaponsLeftHandSettings(weapon.thirdPersonWeaponInfo);
        }

        if (isThirdPerson)
        {
            hands.setUsingDualWeaponState(true);
        }
    }

    /// <summary>The weapon itself moves once the hand is there.</summary>
    private void reachFor(IKWeaponSystem weapon)
    {
        tell(weapon, isDrawn: true, isSilent: false);
        weapon.checkWeaponSidePosition();
        Owner.IKManager?.setIKWeaponState(true, weapon.thirdPersonWeaponInfo, true);
    }

    private void placeInHands(IKWeaponSystem weapon)
    {
        tell(weapon, isDrawn: true, isSilent: true);
        weapon.quickDrawWeaponThirdPersonAction();
        Owner.IKManager?.quickDrawWeaponState(weapon.thirdPersonWeaponInfo);
        if (!Owner.hands.held.isPair)
        {
            weapon.checkHandsPosition();
        }
    }

    private void takeInFirstPerson(IKWeaponSystem weapon, bool isSilent)
    {
        tell(weapon, isDrawn: true, isSilent);
        Owner.fieldOfView.followZoom();
        weapon.drawOrKeepWeaponFirstPerson(true);
    }

    private void letGo(IKWeaponSystem weapon)
    {
        if (isQuick(weapon))
        {
            weapon.quickKeepWeaponThirdPersonAction();
            Owner.IKManager?.stopIKWeaponsActions();
        }
        else if (!weapon.carrying)
        {
            // The hand was still on its way.
            weapon.quickKeepWeaponThirdPerson();
        }
        else if (weapon.thirdPersonWeaponInfo.useQuickDrawKeepWeapon)
        {
            weapon.placeWeaponDirectlyOnDrawHand(false);
        }
        else
        {
            weapon.drawOrKeepWeaponThirdPerson(false);
        }
    }
}
