namespace Tarnwick.Game;

/// <summary>Decides whether a pressed or released trigger fires, and in which order a shot happens.</summary>
public sealed class weaponShot : ComponentPart<playerWeaponSystem>
{
    /// <summary>Seconds for which a pull of the trigger is remembered while the weapon is still on its way up.</summary>
    private const float Patience = 0.8f;

    /// <summary>Seconds for which a click that came too early holds the trigger: a beam is there only while it is held.</summary>
    private const float ShortPull = 0.2f;

    /// <summary>
    /// No pull is lost where the next shot comes within so many seconds. Whoever pulls twice at a launcher wants one rocket.
    /// </summary>
    private const float Hurry = 0.25f;

    private double pulledEarly = double.NegativeInfinity;

    /// <summary>More than once before it could fire: the last pull has a shot of its own.</summary>
    private bool isPulledAgain;
    private bool isLetGoEarly;
    private double letsGoAt = double.PositiveInfinity;

    /// <summary>Game time; the next shot waits for the fire rate from then on.</summary>
    public double lastShoot { get; private set; } = double.NegativeInfinity;

    internal bool isReady => Time.Now > lastShoot + Owner.weaponSettings.fireRate;

    /// <param name="isThirdPersonView">The view that the character is in.</param>
    /// <param name="shootAtKeyDown">True when fire is pressed, false when it is let go.</param>
    public void shootWeapon(bool isThirdPersonView, bool shootAtKeyDown)
    {
        letsGoAt = double.PositiveInfinity;
        if (Owner.faults.isBroken() || Owner.reload.reloading || !(Owner.companions.IKWeaponManager.OrNull()?.weaponCanFire() ?? true))
        {
            if (!shootAtKeyDown)
            {
                letGo();
            }

            return;
        }

        if (Owner.companions.weaponIsMoving())
        {
            if (shootAtKeyDown)
            {
                remember(isPulledEarly && followsQuickly);
            }

            isLetGoEarly = !shootAtKeyDown;
            if (isLetGoEarly)
            {
                letGo();
            }

            return;
        }

        bool waits = isPulledEarly;
        if (shootAtKeyDown)
        {
            forgetPulls();
        }

        isLetGoEarly = !shootAtKeyDown;
        Owner.actions.checkWeaponAbility(shootAtKeyDown);
        if (Owner.magazine.isEmpty)
        {
            if (shootAtKeyDown)
            {
                Owner.magazine.tellEmpty();
            }
        }
        else if (shootAtKeyDown && followsQuickly && !isRested)
        {
            remember(waits);
        }
        else if (isReady)
        {
            pull(isThirdPersonView, shootAtKeyDown);
        }
    }

    /// <summary>The weapon is in position now: it does what it was asked for on the way.</summary>
    internal void makeUp()
    {
        if (Time.Now >= letsGoAt)
        {
            shootWeapon(!Owner.companions.isFirstPerson, shootAtKeyDown: false);
        }

        if (isPulledEarly && !Owner.companions.weaponIsMoving() && (!followsQuickly || isRested))
        {
            bool goesOn = isPulledAgain, wasLetGo = isLetGoEarly;
            shootWeapon(!Owner.companions.isFirstPerson, shootAtKeyDown: true);
            Owner.actions.checkWeaponAbilityHoldButton();
            pulledEarly = goesOn ? Time.Now : pulledEarly;
            isLetGoEarly = wasLetGo;
            if (wasLetGo)
            {
                letsGoAt = Time.Now + (Owner.weaponSettings.weaponWithAbility ? ShortPull : 0f);
            }
        }
    }

    /// <summary>The hands are needed elsewhere, or empty: nothing that was begun goes on, and nothing is fired.</summary>
    internal void interrupt()
    {
        forgetPulls();
        letsGoAt = double.PositiveInfinity;
        letGo();
    }

    /// <summary>Whatever keeps the weapon from firing, a finger that leaves the trigger ends what it began.</summary>
    private void letGo()
    {
        Owner.actions.checkWeaponAbility(false);
        Owner.locking.end();
    }

    /// <summary>Of a shot that is fired now.</summary>
    internal double moment => isReady ? pace.momentOfShot(lastShoot, Owner.weaponSettings.fireRate, Time) : lastShoot;

    /// <summary>Several muzzles are one shot.</summary>
    internal void restartInterval() => lastShoot = moment;

    private bool isPulledEarly => Time.Now < pulledEarly + Patience;

    private bool isRested => isReady && !Owner.slide.isMoving;

    /// <summary>One pull, one shot, and the next soon after it.</summary>
    private bool followsQuickly => Owner.weaponSettings is { automatic: false, weaponWithAbility: false, fireRate: <= Hurry };

    private void forgetPulls() => (pulledEarly, isPulledAgain) = (double.NegativeInfinity, false);

    private void remember(bool isAnother) => (pulledEarly, isPulledAgain) = (Time.Now, isAnother);

    private void pull(bool isThirdPersonView, bool shootAtKeyDown)
    {
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        if (settings.shootAProjectile || settings.launchProjectile)
        {
            Owner.companions.weaponsManager.OrNull()?.setVisibleToAIState(true);
        }

        if (settings.isHommingProjectile && shootAtKeyDown)
        {
            Owner.locking.begin();
            return;
        }

        if (settings.isHommingProjectile ? Owner.locking.locatedEnemies.Count == 0 : !shootAtKeyDown)
        {
            Owner.locking.giveUp();
            return;
        }

        if (!Owner.slide.isMoving)
        {
            Owner.burst.begin();
            fire(isThirdPersonView);
        }
    }

    private void fire(bool isThirdPersonView)
    {
        Owner.kick.shake(isThirdPersonView);
        Owner.kick.checkWeaponShootNoise();
        Owner.sounds.playWeaponSoundEffect(true);
        Owner.flash.enableMuzzleFlashLight();
        Owner.flash.createMuzzleFlash();
        Owner.slide.play();
        Owner.casings.expect();
        Owner.muzzles.fire(isThirdPersonView);
        if (Owner.weaponSettings.weaponWithAbility)
        {
            restartInterval();
        }

        Owner.kick.pushBearer();
        Owner.locking.end();
    }
}
