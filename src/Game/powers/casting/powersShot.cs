namespace Tarnwick.Game;

/// <summary>Decides whether a pressed or released fire button casts the current power, and pays for it.</summary>
public sealed class powersShot : ComponentPart<otherPowers>
{
    /// <summary>Seconds between shots of powers that don't say anything else.</summary>
    public float minimumFireRate = 0.2f;

    /// <summary>How far casting is heard.</summary>
    public float castingNoiseRadius;

    /// <summary>Who hears it.</summary>
    public LayerMask castingNoiseLayer;

    /// <summary>Metres a second at which the ring grows that shows how far it is heard.</summary>
    private const float NoiseSpeed = 40f;

    private int burstShotsLeft;
    private bool isInVain;

    /// <summary>The power whose events wait for the button to be let go.</summary>
    private otherPowers.Powers? begun;

    /// <summary>Game time of the last attempt; the next shot waits for the fire rate from then on.</summary>
    public double lastShoot { get; private set; } = double.NegativeInfinity;

    /// <summary>Game time of the last press of fire.</summary>
    public double lastTimeFired { get; private set; } = double.NegativeInfinity;

    public bool shootingBurst => burstShotsLeft > 0;

    public void setShootEnabledState(bool state) => Owner.settings.shootEnabled = state;

    [ActsOnce]
    public void setLastTimeFired() => lastTimeFired = Time.Now;

    public double getLastTimeFired() => lastTimeFired;

    /// <param name="state">Pressed, or let go.</param>
    [ActsOnce]
    public void shootPower(bool state)
    {
        if (!state)
        {
            letGo();
        }
        else if (!shootingBurst)
        {
            setLastTimeFired();
            press(isBurst: false);
        }
    }

    /// <summary>
    /// With the shield up, its key throws back what that caught; with a thing in the hold, that falls to where the player looks.
    /// </summary>
    public void inputActivateSecondaryAction()
    {
        if (Owner.grabObjectsManager is { throwing.canUsePower: true } hands)
        {
            hands.checkGrabbedObjectAction();
        }
        else if (Owner.mode.isReady && !Owner.shield.activatedShield)
        {
            activateSecondaryAction();
        }
    }

    [ActsOnce]
    public void activateSecondaryAction()
    {
        if (Owner.choice.currentPower is { useSecondaryAction: true } power)
        {
            power.secondaryAction.Raise();
        }
    }

    [ActsOnce]
    public void activatePowerHandRecoil()
    {
        if (Owner.choice.currentPower is { useRecoil: true } power)
        {
            Owner.IKSystemManager?.startRecoil(power.recoilSpeed, power.recoilAmount);
        }
    }

    [ActsOnce]
    public void checkPowerShake()
    {
        if (Owner.choice.currentPower is not { useShake: true } power)
        {
            return;
        }

        bool isFirstPerson = Owner.sight.isFirstPerson && !power.sameValueBothViews;
        bool isUsed = power.sameValueBothViews || (isFirstPerson ? power.useShakeInFirstPerson : power.useShakeInThirdPerson);
        if (isUsed && (isFirstPerson ? power.firstPersonShakeInfo : power.thirdPersonShakeInfo) is { } shake)
        {
            Owner.headBobManager?.setShotShakeState(shake);
        }
    }

    /// <summary>Bursts go on by themselves.</summary>
    internal void advance()
    {
        Owner.gun.look();
        if (burstShotsLeft > 0 && Owner.choice.currentPower is { } power && Time.Now > lastShoot + power.fireRate)
        {
            burstShotsLeft--;
            press(isBurst: true);
        }
    }

    /// <summary>For whatever a power's event calls: there is nothing here that it could act on. Then it costs nothing.</summary>
    [ActsOnce]
    public void castInVain() => isInVain = true;

    /// <summary>What the player reads when it was in vain. Whoever the power's event calls may know a better reason.</summary>
    internal string whyInVain { private get; set; } = "";

    /// <summary>Whatever the power was doing ends without another shot.</summary>
    internal void cancel()
    {
        burstShotsLeft = 0;
        endEvents();
        Owner.gun.removeLocatedEnemiesIcons();
    }

    private bool canShoot() => Owner.settings.shootEnabled && Owner.mode.isReady
        && Owner.aim.isAimingPower() && !Owner.forceField.laserActive
        && Owner.playerControllerManager?.gravityPowerActive != true;

    private void press(bool isBurst)
    {
        if (Owner.choice.currentPower is not { } power)
        {
            return;
        }

        float pause = power.useFireRate || power.automatic ? power.fireRate : minimumFireRate;
        if (Time.Now <= lastShoot + pause)
        {
            return;
        }

        lastShoot = pace.momentOfShot(lastShoot, pause, Time);
        if (!canShoot())
        {
            return;
        }

        if (!Owner.energy.covers(power.amountPowerNeeded))
        {
            burstShotsLeft = 0;
            Owner.gun.sound(hasEnergy: false);
            Owner.display.refuse();
            return;
        }

        if (power.isHommingProjectile)
        {
            Owner.gun.lockOn();
            return;
        }

        if (power is { automatic: true, useBurst: true } && !isBurst)
        {
            burstShotsLeft = power.burstAmount - 1;
        }

        cast(power, power.amountPowerNeeded);
    }

    private void letGo()
    {
        endEvents();
        if (!Owner.gun.homingProjectiles)
        {
            return;
        }

        // A volley is dearer than a shot.
        if (Owner.choice.currentPower is { } power && canShoot())
        {
            if (Owner.gun.locatedEnemies.Count > 0)
            {
                Scene.Log.Detail($"{power.Name} at {Owner.gun.locatedEnemies.Count} targets");
                cast(power, power.amountPowerNeeded * 2f);
            }
            else
            {
                refuse(power.inVain);
            }
        }

        Owner.gun.removeLocatedEnemiesIcons();
    }

    private void cast(otherPowers.Powers power, float cost)
    {
        if (power is { powerWithAbility: true, useEventToCall: false })
        {
            begun = power;
            (isInVain, whyInVain) = (false, power.inVain);
            raise(power.useDownButton, power.downButtonAction);
            if (isInVain)
            {
                refuse(whyInVain);
                return;
            }
        }

        Owner.Get<usingDevicesSystem>()?.messages.endRefusal();
        Owner.gun.sound(hasEnergy: true);
        if (castingNoiseRadius > 0f)
        {
            applyDamage.makeNoise(castingNoiseRadius, Transform.Position, castingNoiseLayer, NoiseSpeed);
        }

        Owner.energy.usePowerBar(cost);
        checkPowerShake();
        if (power.useEventToCall)
        {
            power.eventToCall.Raise();
            return;
        }

        if (!power.powerWithAbility)
        {
            Owner.gun.fire();
        }

        activatePowerHandRecoil();
    }

    /// <summary>There is energy enough: it must neither sound nor look as if that were missing.</summary>
    private void refuse(string why) => Owner.Get<usingDevicesSystem>()?.messages.refuse(why);

    /// <summary>A finger that leaves the button ends what it began, whatever has happened since.</summary>
    private void endEvents()
    {
        if (begun is { } power)
        {
            begun = null;
            raise(power.useUpButton, power.upButtonAction);
        }
    }

    private static void raise(bool isUsed, SceneEvent action)
    {
        if (isUsed)
        {
            action.Raise();
        }
    }
}
