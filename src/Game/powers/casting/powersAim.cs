namespace Tarnwick.Game;

/// <summary>
/// Aims a power. In third person the camera looks over the shoulder and an arm reaches out, for as long as the player asks for it or fires,
/// and a moment longer. In first person the view itself aims.
/// </summary>
[ActsOnce]
public sealed class powersAim : ComponentPart<otherPowers>
{
    /// <summary>The fire button aims by itself.</summary>
    public bool canFirePowersWithoutAiming;

    /// <summary>Seconds after the last shot.</summary>
    public float timeToStopAimAfterStopFiring = 0.85f;

    /// <summary>The key of the view changes the shoulder while aiming.</summary>
    public bool changeCameraSideActive = true;

    private bool isCursorShown;

    public bool aimingInThirdPerson { get; private set; }

    /// <summary>The player holds the aim button, or pressed it once.</summary>
    internal bool isAsked { get; private set; }

    /// <summary>The player holds the fire button.</summary>
    internal bool isFiring { get; private set; }

    /// <summary>The fire button holds the arm up, or did until now.</summary>
    internal bool isOnlyFiring => aimingInThirdPerson && !isAsked;

    /// <summary>Things hover about him that will fly to the middle of the picture.</summary>
    internal bool isAboutToThrow { get; set; }

    public bool aimingInFirstPerson => Owner.sight.isFirstPerson && Owner.mode.isReady;

    /// <summary>The hands are at a power right now.</summary>
    public bool usingPowers => isAimingPower() || Owner.carrying.carryingObjects;

    /// <summary>Perhaps not before a weapon has left the hands.</summary>
    private bool canAim => Owner.mode.isComing && Owner.settings.aimModeEnabled && !Owner.sight.isFirstPerson
        && Owner.playerControllerManager?.gravityPowerActive != true;

    private bool isWanted => isAsked || isFiring || Owner.shot.shootingBurst
        || (aimingInThirdPerson && Time.Now <= Owner.shot.lastTimeFired + timeToStopAimAfterStopFiring);

    public bool isAimingPower() => aimingInThirdPerson || aimingInFirstPerson;

    public bool isAimingPowerInFirstPerson() => aimingInFirstPerson;

    public bool isAimingPowerInThirdPerson() => aimingInThirdPerson;

    /// <summary>For a button that is pressed once to aim, and once more to stop.</summary>
    public void inputAimPower()
    {
        if (Owner.mode.isReady)
        {
            useAimMode();
        }
    }

    /// <summary>For a button that is held while aiming.</summary>
    public void inputStartOrStopAimPower(bool state) => ask(state);

    public void useAimMode() => ask(!isAsked);

    public void activateAimMode() => ask(true);

    /// <summary>Whoever aims stops, whatever made him aim.</summary>
    public void deactivateAimMode() => end();

    /// <summary>The key of the view: whoever aims over a shoulder takes the other one.</summary>
    public void inputChangeCameraView()
    {
        bool aimsWeapon = Owner.weaponsManager is { aimingInThirdPerson: true, aimModeInputPressed: true }
            && Owner.playerCameraManager?.isCameraTypeFree() == true;
        if (changeCameraSideActive && aimsWeapon)
        {
            setAimModeSide(true);
            Owner.playerCameraManager!.changeAimSide(Owner.aimsettings.aimSide);
        }
        else if (changeCameraSideActive && aimingInThirdPerson && isAsked)
        {
            setAimModeSide(true);
        }
        else
        {
            Owner.playerCameraManager?.inputChangeCameraView();
        }
    }

    /// <param name="state">The other shoulder from now on.</param>
    public void setAimModeSide(bool state)
    {
        otherPowers.aimSettings aim = Owner.aimsettings;
        if (state)
        {
            aim.aimSide = aim.aimSide == otherPowers.sideToAim.Right ? otherPowers.sideToAim.Left : otherPowers.sideToAim.Right;
            Owner.aimedBody.changeSide();
        }

        Owner.hand.take();
    }

    public void enableOrDisablePowerCursor(bool state) => Owner.settings.cursor.OrNull()?.SetActive(state);

    /// <summary>Ends the aim at once, for whoever takes the hands or the character.</summary>
    internal void end()
    {
        isAsked = isFiring = false;
        change(false);
        showCursor();
        Owner.aimedBody.follow();
    }

    /// <summary>The fire button is held, or was let go.</summary>
    internal void fire(bool state)
    {
        isFiring = state && canFirePowersWithoutAiming;
        advance();
    }

    internal void advance()
    {
        if (isOnlyFiring)
        {
            Owner.playerCameraManager?.targets.helpOn();
        }

        if (isAsked || isFiring || aimingInThirdPerson)
        {
            if (!canAim)
            {
                end();
            }
            else if (Owner.mode.isReady && isWanted != aimingInThirdPerson)
            {
                change(!aimingInThirdPerson && standsUp());
            }
        }

        showCursor();
        Owner.aimedBody.follow();
    }

    /// <summary>The camera went to first or third person.</summary>
    internal void followView()
    {
        end();
        Owner.hand.take();
    }

    private void ask(bool state)
    {
        isAsked = state && canAim;
        advance();
    }

    /// <summary>Weapons have the same one, so that it is left alone while nothing changes.</summary>
    private void showCursor()
    {
        // A power that acts on what is there does so at once, before the arm is up: the player has to see beforehand what it is.
        bool isUseful = isAimingPower() || Owner.forceField.isAimed || (isAboutToThrow && Owner.mode.powersModeActive)
            || (Owner.mode.isReady && Owner.choice.currentPower is { powerWithAbility: true });
        if (isCursorShown != isUseful)
        {
            isCursorShown = !isCursorShown;
            enableOrDisablePowerCursor(isCursorShown);
            if (!isCursorShown)
            {
                Owner.weaponsManager?.cursor.showAnew();
            }
        }
    }

    private bool standsUp() => Owner.playerControllerManager?.posture.risesToFight() != false;

    private void change(bool state)
    {
        if (state == aimingInThirdPerson)
        {
            return;
        }

        if (!state)
        {
            Owner.shot.cancel();
        }

        aimingInThirdPerson = state;
        Owner.aimedBody.change(state);
    }
}
