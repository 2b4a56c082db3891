namespace Tarnwick.Game;

/// <summary>Takes the selected weapon into the hands and puts it away again.</summary>
[ActsOnce]
public sealed class weaponsDrawing : ComponentPart<playerWeaponsManager>
{
    public bool keepWeaponAfterDelayThirdPerson;
    public bool keepWeaponAfterDelayFirstPerson;

    /// <summary>Seconds without use until a weapon is put away.</summary>
    public float keepWeaponDelay;

    /// <summary>A weapon is drawn in this view, from the moment the hand reaches for it until it begins to go back.</summary>
    public bool carryingWeaponInThirdPerson => Owner.hands.held.any(static weapon => weapon.getWeaponSystemManager() is { carryingWeaponInThirdPerson: true });

    public bool carryingWeaponInFirstPerson => Owner.hands.held.any(static weapon => weapon.getWeaponSystemManager() is { carryingWeaponInFirstPerson: true });

    internal bool isDrawnInView => Owner.view.isThirdPersonView ? carryingWeaponInThirdPerson : carryingWeaponInFirstPerson;

    public bool isUsingWeapons() => carryingWeaponInThirdPerson || carryingWeaponInFirstPerson;

    /// <summary>False while the character floats by its gravity power, carries something in both hands, or weapons are switched off.</summary>
    public bool canUseWeapons() => Owner.playerManager?.isFree(claims.emptyHands) != false && !(Owner.playerManager?.gravityPowerActive ?? false) && Owner.mode.weaponsModeActive && !Owner.bearer.playerIsDead;

    /// <summary>Draws the selected weapon, or puts away the one in the hands. Two that belong together come and go as a pair.</summary>
    public void drawOrKeepWeaponInput()
    {
        // A change ends with a weapon in the hands anyway.
        if (Owner.change.weaponsAreMoving())
        {
            return;
        }

        if (Owner.pair.usingDualWeapon)
        {
            Owner.halves.keepDualWeapons();
        }
        else if (!isDrawnInView && Owner.selection.currentIKWeapon is { } weapon && Owner.pairing.isHalf(weapon))
        {
            Owner.pairing.changeTo(weapon);
        }
        else
        {
            drawOrKeepWeapon(!isDrawnInView);
        }
    }

    public void drawOrKeepWeapon(bool state)
    {
        if (!Owner.selection.currentIKWeapon.IsAlive())
        {
            return;
        }

        if (Owner.view.isThirdPersonView)
        {
            drawOrKeepWeaponThirdPerson(state);
        }
        else
        {
            drawOrKeepWeaponFirstPerson(state);
        }

        if (state)
        {
            IKWeaponSystem shown = Owner.hands.held.leading ?? Owner.selection.currentIKWeapon;
            Owner.slots.checkShowWeaponSlotsParentWhenWeaponSelected(shown.getWeaponSystemKeyNumber());
            Owner.slots.updateCurrentChoosedDualWeaponIndex();
        }

        Owner.clock.useForDrawing();
    }

    public void drawOrKeepWeaponThirdPerson(bool state)
    {
        if (Owner.selection.currentIKWeapon is not { } weapon || !canStart(weapon, state) || !Owner.bearer.standsUp())
        {
            return;
        }

        if (Owner.quickDrawing.useQuickDrawWeapon || (Owner.pair.usingDualWeapon && weapon.isQuickDrawKeepDualWeaponActive()))
        {
            Owner.quickDrawing.drawOrKeep(state);
            return;
        }

        weapon.getWeaponSystemManager()?.setWeaponCarryState(state, false);
        Owner.display.enableOrDisableWeaponsHUD(state);
        if (state)
        {
            showOnHud();
            weapon.checkWeaponSidePosition();
            Owner.IKManager?.setIKWeaponState(true, weapon.thirdPersonWeaponInfo, true);
        }
        else
        {
            Owner.selection.currentWeaponSystem.OrNull()?.enableHUD(false);
            Owner.aim.endInThirdPerson();
            Owner.IKManager.OrNull()?.setIKWeaponState(false, weapon.thirdPersonWeaponInfo, false);
            letGo(weapon);
            Owner.cursor.enableOrDisableWeaponCursor(false);
            Owner.aimedBody.setAimAssistInThirdPersonState();
        }
    }

    public void drawOrKeepWeaponFirstPerson(bool state)
    {
        if (Owner.selection.currentIKWeapon is not { } weapon || !canStart(weapon, state))
        {
            return;
        }

        weapon.getWeaponSystemManager()?.setWeaponCarryState(false, state);
        Owner.display.enableOrDisableWeaponsHUD(state);
        if (state)
        {
            showOnHud();
            Owner.fieldOfView.followZoom();
        }
        else
        {
            Owner.aim.endInFirstPerson();
            Owner.IKManager?.setUsingWeaponsState(false);
        }

        weapon.drawOrKeepWeaponFirstPerson(state);
        Owner.cursor.enableOrDisableWeaponCursor(state);
        weapon.getWeaponSystemManager()?.enableHUD(state);
    }

    public void drawWeaponAIInput()
    {
        if (!isDrawnInView)
        {
            drawOrKeepWeaponInput();
        }
    }

    public void keepWeaponAIInput()
    {
        if (isDrawnInView)
        {
            drawOrKeepWeaponInput();
        }
    }

    /// <summary>The view changed with a weapon in the hands.</summary>
    internal void drawAgain()
    {
        if (Owner.selection.currentWeaponSystem.IsAlive())
        {
            Owner.selection.currentWeaponSystem.pauseDrawKeepWeaponSounds = true;
        }

        if (Owner.view.isThirdPersonView && canUseWeapons())
        {
            Owner.quickDrawing.quickDrawWeaponThirdPersonAction();
        }
        else
        {
            drawOrKeepWeapon(true);
        }
    }

    internal void showOnHud()
    {
        if (!Owner.pair.usingDualWeapon)
        {
            Owner.selection.getCurrentWeapon();
        }

        Owner.display.updateWeaponHUDInfo();
        Owner.display.updateAmmo();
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

    /// <summary>What is drawn must be owned, and comes into hands that hold nothing else.</summary>
    private bool canStart(IKWeaponSystem weapon, bool draws)
    {
        if (draws && (!canUseWeapons() || !weapon.weaponEnabled))
        {
            return false;
        }

        Owner.cursor.lockCursorAgain();
        if (draws)
        {
            Owner.holstering.emptyHandsFor(weapon);
        }

        return true;
    }

    private static void letGo(IKWeaponSystem weapon)
    {
        if (!weapon.carrying)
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
