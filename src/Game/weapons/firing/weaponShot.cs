namespace Tarnwick.Game;

/// <summary>Decides whether a pressed or released trigger fires, and in which order a shot happens.</summary>
public sealed class weaponShot : ComponentPart<playerWeaponSystem>
{
    /// <summary>Seconds for which a pull of the trigger is remembered while the weapon is still on its way up.</summary>
    private const float Patience = 0.8f;

    /// <summary>Seconds for which a click that came too early holds the trigger: a beam is there only while it is held.</summary>
    private const float ShortPull = 0.2f;

    /// <summary>The same between two single shots: who pulls quickly means each.</summary>
    private const float PatienceBetweenShots = 0.2f;

    /// <summary>Until when a pull counts that came too early, and how many came.</summary>
    private double countsUntil = double.NegativeInfinity;
    private int pulls;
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
                remember(Patience);
            }

            isLetGoEarly = !shootAtKeyDown;
            if (isLetGoEarly)
            {
                letGo();
            }

            return;
        }

        if (shootAtKeyDown)
        {
            forgetPulls();
        }
        else
        {
            if (Owner.carryState.carryingWeapon())
            {
                // It may have come into position in this very moment.
                makeUp();
            }

            isLetGoEarly = true;
        }

        Owner.actions.checkWeaponAbility(shootAtKeyDown);
        if (Owner.magazine.isEmpty)
        {
            if (shootAtKeyDown)
            {
                Owner.magazine.tellEmpty();
            }
        }
        else if (shootAtKeyDown && firesSingly && !isLoaded)
        {
            isLetGoEarly = false;
            remember(PatienceBetweenShots);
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

        if (Time.Now < countsUntil && !Owner.companions.weaponIsMoving() && (isLoaded || !firesSingly))
        {
            bool isAnotherDue = pulls > 1 && firesSingly;
            shootWeapon(!Owner.companions.isFirstPerson, shootAtKeyDown: true);
            if (isAnotherDue)
            {
                // Of several pulls on the way up the first and the last count.
                remember(PatienceBetweenShots);
            }

            Owner.actions.checkWeaponAbilityHoldButton();
            if (isLetGoEarly)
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

    /// <summary>A shot for each pull, and nothing that lasts as long as the trigger is held.</summary>
    private bool firesSingly =>
        Owner.weaponSettings is { automatic: false, useBurst: false, weaponWithAbility: false, isHommingProjectile: false };

    /// <summary>The last shot is over in every way.</summary>
    private bool isLoaded => isReady && !Owner.slide.isMoving;

    private void remember(float seconds) => (countsUntil, pulls) = (Time.Now + seconds, pulls + 1);

    private void forgetPulls() => (countsUntil, pulls) = (double.NegativeInfinity, 0);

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
