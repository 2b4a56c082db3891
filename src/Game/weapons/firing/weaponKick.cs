/*
 * Passes the effects of a shot on to the hands, the head bob, the weapons manager and the noise
 * system, and skips those of the character's parts that are missing. shake() covers camera, recoil
 * and upper body, pushBearer() the force, and checkWeaponShootNoise() what others hear. They work
 * independently, except that shake() starts with checkWeaponCameraShake(). The one thing
 * remembered here is the last push.
 */
namespace Tarnwick.Game;

/// <summary>What a shot does to whoever fires it: recoil, shakes, a push, and the noise that others hear.</summary>
public sealed class weaponKick : ComponentPart<playerWeaponSystem>
{
    /// <summary>The last push that the bearer got.</summary>
    public Vector3 forceDirection { get; private set; }

    public void checkWeaponCameraShake()
    {
        if (Owner.companions.IKWeaponManager is not { } hands || !hands.IsAlive()
            || Owner.companions.weaponsManager is not { } manager || !manager.IsAlive())
        {
            return;
        }

        // With sameValueBothViews the third-person values serve either view, and the use flags
        // aren't asked.
        if (hands.sameValueBothViews || (manager.carryingWeaponInThirdPerson && hands.useShotShakeInThirdPerson))
        {
            Owner.companions.headBobManager.OrNull()?.setShotShakeState(hands.thirdPersonshotShakeInfo);
        }
        else if (manager.carryingWeaponInFirstPerson && hands.useShotShakeInFirstPerson)
        {
            Owner.companions.headBobManager.OrNull()?.setShotShakeState(hands.firstPersonshotShakeInfo);
        }
    }

    public void checkMeleeAttackShakeInfo()
    {
        if (Owner.companions.IKWeaponManager is not { } hands || !hands.IsAlive()
            || Owner.companions.weaponsManager is not { } manager || !manager.IsAlive())
        {
            return;
        }

        // First person is asked first here, so it wins if both views count as carried; the shake
        // of a shot asks third person first.
        if (manager.carryingWeaponInFirstPerson && hands.firstPersonWeaponInfo.useMeleeAttackShakeInfo)
        {
            Owner.companions.headBobManager.OrNull()?.setShotShakeState(hands.firstPersonMeleeAttackShakeInfo);
        }
        else if (manager.carryingWeaponInThirdPerson && hands.thirdPersonWeaponInfo.useMeleeAttackShakeInfo)
        {
            Owner.companions.headBobManager.OrNull()?.setShotShakeState(hands.thirdPersonMeleeAttackShakeInfo);
        }
    }

    public void checkWeaponShootNoise()
    {
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        if (Owner.sounds.silencerActive || !settings.useNoise)
        {
            return;
        }

        // The noise starts at the character, or at the weapon itself when it has none.
        Vector3 place = (Owner.playerControllerGameObject.OrNull() ?? Object).Transform.Position;
        noise.makeShot(
            settings.noiseRadius, place, settings.useNoiseDetection ? settings.noiseDetectionLayer : null, settings.noiseExpandSpeed);
    }

    internal void shake(bool isThirdPersonView)
    {
        checkWeaponCameraShake();
        if (Owner.companions.IKWeaponManager is { } hands && hands.IsAlive())
        {
            // A melee attack gets no recoil, but it still counts as a movement and makes camera
            // noise.
            if (!hands.meleeAtacking)
            {
                hands.startRecoil(isThirdPersonView);
            }

            hands.setLastTimeMoved();
            hands.setShotCameraNoise();
        }

        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        // A dual weapon whose own flag is off gets no shake at all, as the second branch is for
        // single weapons only.
        if (Owner.place.usingDualWeapon && settings.shakeUpperBodyShootingDualWeapons)
        {
            Owner.companions.weaponsManager.OrNull()?.checkDualWeaponShakeUpperBodyRotationCoroutine(
                settings.dualWeaponShakeAmount, settings.dualWeaponShakeSpeed, Owner.place.usingRightHandDualWeapon);
        }
        else if (!Owner.place.usingDualWeapon && settings.shakeUpperBodyWhileShooting)
        {
            Owner.companions.weaponsManager.OrNull()?.checkShakeUpperBodyRotationCoroutine(settings.shakeAmount, settings.shakeSpeed);
        }
    }

    internal void pushBearer()
    {
        if (Owner.weaponSettings.applyForceAtShoot)
        {
            // The direction is turned from the sight's axes into the world's, or from the weapon's
            // own axes without a sight, and then scaled by forceAmount.
            forceDirection = (Owner.companions.sight ?? Transform).ToWorldDirection(Owner.weaponSettings.forceDirection)
                * Owner.weaponSettings.forceAmount;
            Owner.companions.weaponsManager.OrNull()?.externalForce(forceDirection);
        }
    }
}
