namespace Tarnwick.Game;

/// <summary>What weapons do to the character that bears them, and what they learn of its moves.</summary>
public sealed class weaponsEffects : ComponentPart<playerWeaponsManager>
{
    private bool slowsCharacter;

    /// <summary>The weapon that speaks for what is in the hands.</summary>
    private IKWeaponSystem? leading => Owner.pair.usingDualWeapon ? Owner.pair.currentRightIKWeapon : Owner.selection.currentIKWeapon;

    /// <summary>The carried weapon changes its pose for a jump or fall.</summary>
    public void setWeaponsJumpStartPositionState(bool state)
    {
        forEach(weapon =>
        {
            if (weapon.weaponUseJumpPositions())
            {
                weapon.setPlayerOnJumpStartState(state);
            }
        });
    }

    public void setWeaponsJumpEndPositionState(bool state)
    {
        forEach(weapon =>
        {
            if (weapon.weaponUseJumpPositions())
            {
                weapon.setPlayerOnJumpEndState(state);
            }
        });
    }

    public void disableWeaponJumpState()
    {
        forEach(static weapon =>
        {
            weapon.setPlayerOnJumpStartState(false);
            weapon.setPlayerOnJumpEndState(false);
        });
    }

    /// <param name="useNewCarrySpeed">Otherwise the character goes at its own speed again, if a weapon had changed it.</param>
    public void setPlayerControllerMovementValues(bool useNewCarrySpeed, float newCarrySpeed)
    {
        if (!useNewCarrySpeed && !slowsCharacter)
        {
            return;
        }

        slowsCharacter = useNewCarrySpeed;
        if (Owner.view.isFirstPersonActive())
        {
            Owner.playerManager?.setNoAnimatorGeneralMovementSpeed(newCarrySpeed, !useNewCarrySpeed);
        }
        else
        {
            Owner.playerManager?.setAnimatorGeneralMovementSpeed(newCarrySpeed, !useNewCarrySpeed);
        }
    }

    public void setPlayerControllerCanRunValue(bool canRun)
    {
        if (Owner.view.isFirstPersonActive())
        {
            Owner.playerManager?.setNoAnimatorCanRunState(canRun, false);
        }
        else
        {
            Owner.playerManager?.setAnimatorCanRunState(canRun, false);
        }
    }

    /// <summary>In both views: the view may have changed since.</summary>
    public void setPlayerControllerMovementOriginalValues()
    {
        slowsCharacter = false;
        if (Owner.playerManager is { } character)
        {
            character.setNoAnimatorGeneralMovementSpeed(0f, true);
            character.setNoAnimatorCanRunState(false, true);
            character.setAnimatorGeneralMovementSpeed(0f, true);
            character.setAnimatorCanRunState(false, true);
        }
    }

    public bool currentWeaponUsesHeadLookWhenAiming() => leading is { headLookWhenAiming: true };

    public float getCurrentWeaponHeadLookSpeed() => leading.OrNull()?.headLookSpeed ?? 0f;

    public Vector3 getCurrentHeadLookTargetPosition() => leading.OrNull()?.currentHeadLookTarget.OrNull()?.Position ?? Vector3.Zero;

    /// <summary>The kick of a shot pushes the character.</summary>
    public void externalForce(Vector3 direction) => Owner.playerManager?.externalForce(direction);

    public void checkShakeUpperBodyRotationCoroutine(float extraAngleValue, float speedValue) =>
        Owner.upperBodyRotationManager?.checkShakeUpperBodyRotationCoroutine(extraAngleValue, speedValue);

    /// <summary>Each half turns the body to its own side.</summary>
    public void checkDualWeaponShakeUpperBodyRotationCoroutine(float extraAngleValue, float speedValue, bool isRightWeapon) =>
        checkShakeUpperBodyRotationCoroutine(isRightWeapon ? Math.Abs(extraAngleValue) : -Math.Abs(extraAngleValue), speedValue);

    public void setVisibleToAIState(bool state) => Owner.playerManager?.setVisibleToAIState(state);

    public void setShotCameraNoise(Vector2 noiseAmount) => Owner.playerCameraManager?.setShotCameraNoise(noiseAmount);

    internal void sway()
    {
        if (Owner.pair.usingDualWeapon)
        {
            sway(Owner.pair.currentRightIKWeapon, Owner.trigger.shootingRightWeapon);
            sway(Owner.pair.currentLeftIkWeapon, Owner.trigger.shootingLeftWeapon);
        }
        else
        {
            sway(Owner.selection.currentIKWeapon, Owner.trigger.shootingSingleWeapon);
        }
    }

    private void sway(IKWeaponSystem? weapon, bool isShooting)
    {
        if (weapon.IsAlive() && Owner.playerManager is { } character && Owner.playerCameraManager is { } camera)
        {
            weapon.currentWeaponSway(
                camera.horizontalInput, camera.verticalInput, character.verticalInput, character.horizontalInput, Owner.bearer.running,
                isShooting, Owner.bearer.playerOnGround, Owner.headBobManager?.externalShakingActive ?? false, character.usingDevice,
                Owner.view.isThirdPersonView);
        }
    }

    private void forEach(Action<IKWeaponSystem> act)
    {
        if (leading is { } weapon && weapon.IsAlive())
        {
            act(weapon);
        }

        if (Owner.pair.usingDualWeapon && Owner.pair.currentLeftIkWeapon.IsAlive())
        {
            act(Owner.pair.currentLeftIkWeapon);
        }
    }
}
