namespace Tarnwick.Game;

/// <summary>What a shot does to whoever fires it: recoil, shakes, a push, and the noise that others hear.</summary>
public sealed class weaponKick : ComponentPart<playerWeaponSystem>
{
    /// <summary>The last push that the bearer got.</summary>
    public Vector3 forceDirection { get; private set; }

    public void checkWeaponCameraShake()
    {
        if (Owner.IKWeaponManager is not { } hands || !hands.IsAlive() || Owner.weaponsManager is not { } manager || !manager.IsAlive())
        {
            return;
        }

        if (hands.sameValueBothViews || (manager.carryingWeaponInThirdPerson && hands.useShotShakeInThirdPerson))
        {
            Owner.headBobManager.OrNull()?.setShotShakeState(hands.thirdPersonshotShakeInfo);
        }
        else if (manager.carryingWeaponInFirstPerson && hands.useShotShakeInFirstPerson)
        {
            Owner.headBobManager.OrNull()?.setShotShakeState(hands.firstPersonshotShakeInfo);
        }
    }

    public void checkMeleeAttackShakeInfo()
    {
        if (Owner.IKWeaponManager is not { } hands || !hands.IsAlive() || Owner.weaponsManager is not { } manager || !manager.IsAlive())
        {
            return;
        }

        if (manager.carryingWeaponInFirstPerson && hands.firstPersonWeaponInfo.useMeleeAttackShakeInfo)
        {
            Owner.headBobManager.OrNull()?.setShotShakeState(hands.firstPersonMeleeAttackShakeInfo);
        }
        else if (manager.carryingWeaponInThirdPerson && hands.thirdPersonWeaponInfo.useMeleeAttackShakeInfo)
        {
            Owner.headBobManager.OrNull()?.setShotShakeState(hands.thirdPersonMeleeAttackShakeInfo);
        }
    }

    public void checkWeaponShootNoise()
    {
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        if (Owner.silencerActive || !settings.useNoise)
        {
            return;
        }

        Vector3 place = (Owner.playerControllerGameObject.OrNull() ?? Object).Transform.Position;
        applyDamage.makeNoise(settings.noiseRadius, place, settings.useNoiseDetection ? settings.noiseDetectionLayer : null, settings.noiseExpandSpeed);
    }

    internal void shake(bool isThirdPersonView)
    {
        checkWeaponCameraShake();
        if (Owner.IKWeaponManager is { } hands && hands.IsAlive())
        {
            if (!hands.isMeleeAtacking())
            {
                hands.startRecoil(isThirdPersonView);
            }

            hands.setLastTimeMoved();
            hands.setShotCameraNoise();
        }

        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        if (Owner.usingDualWeapon && settings.shakeUpperBodyShootingDualWeapons)
        {
            Owner.weaponsManager.OrNull()?.checkDualWeaponShakeUpperBodyRotationCoroutine(
                settings.dualWeaponShakeAmount, settings.dualWeaponShakeSpeed, Owner.usingRightHandDualWeapon);
        }
        else if (!Owner.usingDualWeapon && settings.shakeUpperBodyWhileShooting)
        {
            Owner.weaponsManager.OrNull()?.checkShakeUpperBodyRotationCoroutine(settings.shakeAmount, settings.shakeSpeed);
        }
    }

    internal void pushBearer()
    {
        if (Owner.weaponSettings.applyForceAtShoot)
        {
            forceDirection = Vector3.Transform(Owner.weaponSettings.forceDirection, Owner.aimLine.rotation) * Owner.weaponSettings.forceAmount;
            Owner.weaponsManager.OrNull()?.externalForce(forceDirection);
        }
    }
}
