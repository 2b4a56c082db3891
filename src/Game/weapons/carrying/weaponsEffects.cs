/*
 * Passes effects between the held weapons and the character, its camera and its upper body. Most
 * methods work on whatever the hands hold at the moment of the call, one weapon or two, and do
 * nothing or return a neutral value if the hands or the needed manager are missing. Movement
 * limits go to separate settings for first and third person, and slowsCharacter remembers whether
 * a carry speed is in force.
 */
namespace Tarnwick.Game;

/// <summary>What weapons do to the character that bears them, and what they learn of its moves.</summary>
public sealed class weaponsEffects : ComponentPart<playerWeaponsManager>
{
    /// <summary>
    /// True from the moment a carry speed is set until the character's own speed is restored.
    /// </summary>
    private bool slowsCharacter;

    private IKWeaponSystem? leading => Owner.hands.held.leading;

    /// <summary>The carried weapon changes its pose for a jump or fall.</summary>
    public void setWeaponsJumpStartPositionState(bool state)
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            if (weapon.weaponUseJumpPositions())
            {
                weapon.setPlayerOnJumpStartState(state);
            }
        }
    }

    public void setWeaponsJumpEndPositionState(bool state)
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            if (weapon.weaponUseJumpPositions())
            {
                weapon.setPlayerOnJumpEndState(state);
            }
        }
    }

    /// <summary>
    /// Clears both states without asking weaponUseJumpPositions, so a pose set earlier also ends if
    /// the weapon has since stopped using jump positions.
    /// </summary>
    public void disableWeaponJumpState()
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.setPlayerOnJumpStartState(false);
            weapon.setPlayerOnJumpEndState(false);
        }
    }

    /// <param name="useNewCarrySpeed">Otherwise the character goes at its own speed again, if a weapon had changed it.</param>
    public void setPlayerControllerMovementValues(bool useNewCarrySpeed, float newCarrySpeed)
    {
        // Keeps a weapon without a carry speed from resetting a speed it never changed. After a
        // call with true and 0.8, the first call with false restores the speed and clears the
        // flag; a second one stops here.
        if (!useNewCarrySpeed && !slowsCharacter)
        {
            return;
        }

        slowsCharacter = useNewCarrySpeed;
        // Only the view in use gets the value. Whoever changes the view has to set it again or
        // restore both with setPlayerControllerMovementOriginalValues.
        if (Owner.view.isFirstPersonActive())
        {
            Owner.playerManager?.setNoAnimatorGeneralMovementSpeed(newCarrySpeed, !useNewCarrySpeed);
        }
        else
        {
            Owner.playerManager?.setAnimatorGeneralMovementSpeed(newCarrySpeed, !useNewCarrySpeed);
        }
    }

    /// <summary>
    /// The false passed along means that canRun counts; setPlayerControllerMovementOriginalValues
    /// passes true there to restore the character's own setting.
    /// </summary>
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
        // Cleared even without a character, so a later request to restore the speed returns early.
        // The 0 and false below are only fillers, as the true beside them asks for the original
        // values.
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

    /// <summary>
    /// Without a held weapon or a target the result is the zero vector, not null.
    /// </summary>
    public Vector3 getCurrentHeadLookTargetPosition() => leading.OrNull()?.currentHeadLookTarget.OrNull()?.Position ?? Vector3.Zero;

    /// <summary>The kick of a shot pushes the character.</summary>
    public void externalForce(Vector3 direction) => Owner.playerManager?.externalForce(direction);

    /// <summary>
    /// Uses the sign as given. For a pair the sign is set beforehand: an angle of -5 arrives here
    /// as 5 from the right half and as -5 from the left.
    /// </summary>
    public void checkShakeUpperBodyRotationCoroutine(float extraAngleValue, float speedValue) =>
        Owner.upperBodyRotationManager?.checkShakeUpperBodyRotationCoroutine(extraAngleValue, speedValue);

    /// <summary>Each half turns the body to its own side.</summary>
    public void checkDualWeaponShakeUpperBodyRotationCoroutine(float extraAngleValue, float speedValue, bool isRightWeapon) =>
        checkShakeUpperBodyRotationCoroutine(isRightWeapon ? Math.Abs(extraAngleValue) : -Math.Abs(extraAngleValue), speedValue);

    public void setVisibleToAIState(bool state) => Owner.playerManager?.setVisibleToAIState(state);

    public void setShotCameraNoise(Vector2 noiseAmount) => Owner.playerCameraManager?.setShotCameraNoise(noiseAmount);

    internal void sway()
    {
        // Both are needed, since each weapon gets the look input of the camera together with the
        // movement of the character.
        if (Owner.playerManager is not { } character || Owner.playerCameraManager is not { } camera)
        {
            return;
        }

        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            // Mind the order: the camera gives horizontal before vertical, the character vertical
            // before horizontal. Firing is asked for each weapon, so one half can kick while the
            // other only sways.
            weapon.currentWeaponSway(
                camera.getHorizontalInput(), camera.getVerticalInput(),
                character.getVerticalInput(), character.getHorizontalInput(), Owner.bearer.running,
                Owner.trigger.isFiring(weapon), Owner.bearer.playerOnGround, Owner.headBobManager.OrNull()?.externalShakingActive ?? false,
                character.usingDevice, Owner.view.isThirdPersonView);
        }
    }
}
