/*
 * Steers the character in zero gravity and in free floating, two modes with their own settings but
 * the same flow. Switching a mode stores its flag, may push the character off, and lets
 * changeFloating() settle the ground check and the fall clock before the body pose and footsteps
 * follow. While afloat, floatVelocity() eases currentVelocity towards the input, scaled by the
 * multiplier that the speed inputs change. Neither mode's setter clears the other mode's flag.
 */
namespace Tarnwick.Game;

/// <summary>Moving without gravity.</summary>
public sealed partial class playerController
{
    public float zeroGravityMovementSpeed;
    public float zeroGravityControlSpeed;
    public float zeroGravityLookCameraSpeed;
    public float zeroGravitySpeedMultiplier = 1.4f;
    public bool pushPlayerWhenZeroGravityModeIsEnabled;
    public float pushZeroGravityEnabledAmount;
    public bool canMoveVerticallyOnZeroGravity;
    public bool canMoveVerticallyAndHorizontalZG;

    /// <summary>Once afloat, the character lands only when the mode ends.</summary>
    public bool pauseCheckOnGroundStateZG;
    public float freeFloatingMovementSpeed;
    public float freeFloatingControlSpeed;
    public float freeFloatingSpeedMultiplier = 1.4f;
    public float pushFreeFloatingModeEnabledAmount;
    public bool canMoveVerticallyOnFreeFloating;
    public bool canMoveVerticallyAndHorizontalFF;
    public bool pauseCheckOnGroundStateFF;

    private float currentZeroGravitySpeedMultiplier = 1f;
    private float currentFreeFloatingSpeedMultiplier = 1f;
    private bool movingVertically;

    public bool gravityPowerActive { get; private set; }

    public bool zeroGravityModeOn { get; private set; }

    public bool freeFloatingModeOn { get; private set; }

    public bool movementSpeedIncreased { get; private set; }

    public void setGravityPowerActiveState(bool state) => gravityPowerActive = state;

    public bool isGravityPowerActive() => gravityPowerActive;

    public void setZeroGravityModeOnState(bool state)
    {
        // The flag must be set before changeFloating(), which reads it to decide whether the
        // ground check pauses.
        zeroGravityModeOn = state;
        if (state && pushPlayerWhenZeroGravityModeIsEnabled)
        {
            useJumpPlatform(Transform.Up * pushZeroGravityEnabledAmount, ForceMode.Impulse);
        }

        changeFloating(state);
        IKSystemManager.OrNull()?.setIKBodyState(state, "Zero Gravity Mode");
        setFootStepManagerState(state);
    }

    public void setfreeFloatingModeOnState(bool state)
    {
        freeFloatingModeOn = state;
        if (state)
        {
            // This push uses ForceMode.Force and the zero gravity one ForceMode.Impulse, so equal
            // amounts in the two settings don't mean equal pushes.
            useJumpPlatform(Transform.Up * pushFreeFloatingModeEnabledAmount, ForceMode.Force);
        }

        changeFloating(state);
        // Sent on entering as well as on leaving, so a view widened by the speed input doesn't
        // carry over into the new state.
        playerCameraManager.OrNull()?.changeCameraFov(false);
        IKSystemManager.OrNull()?.setIKBodyState(state, "Free Floating Mode");
        setFootStepManagerState(state);
    }

    public void setPushPlayerWhenZeroGravityModeIsEnabledState(bool state) => pushPlayerWhenZeroGravityModeIsEnabled = state;

    public bool isPlayerOnZeroGravityMode() => zeroGravityModeOn;

    public bool isPlayerOnFreeFloatingMode() => freeFloatingModeOn;

    public bool isPlayerOnFFOrZeroGravityModeOn() => zeroGravityModeOn || freeFloatingModeOn;

    public bool isPauseCheckOnGroundStateZGActive() => pauseCheckOnGroundStateZG;

    /// <summary>True silences the footsteps.</summary>
    public void setFootStepManagerState(bool state)
    {
        if (state)
        {
            stepManager.OrNull()?.enableOrDisableFootStepsComponents(false);
        }
        else
        {
            stepManager.OrNull()?.enableOrDisableFootStepsWithDelay(true, 0f);
        }
    }

    public void inputSetMoveVerticallyState(bool state)
    {
        if (canAnswerInput() && isPlayerOnFFOrZeroGravityModeOn() && canMoveVertically && isPlayerMovingOn3dWorld())
        {
            movingVertically = state;
        }
    }

    public void inputSetChangeZeroGravityMovementSpeeState(bool state)
    {
        if (canAnswerInput() && zeroGravityModeOn)
        {
            changeZeroGravityMovementVelocity(state);
        }
    }

    public void changeZeroGravityMovementVelocity(bool value)
    {
        // One is the neutral factor: with a multiplier of 1.4, a movement speed of 5 becomes 7
        // while the input is held and 5 again afterwards.
        currentZeroGravitySpeedMultiplier = value ? zeroGravitySpeedMultiplier : 1f;
        playerCameraManager.OrNull()?.changeCameraFov(value);
        // Both modes share this flag, while each has a multiplier of its own.
        movementSpeedIncreased = value;
    }

    public void inputSetChangeFreeFloatingMovementSpeeState(bool state)
    {
        if (canAnswerInput() && freeFloatingModeOn)
        {
            changeFreeFloatingMovementVelocity(state);
        }
    }

    public void changeFreeFloatingMovementVelocity(bool value)
    {
        currentFreeFloatingSpeedMultiplier = value ? freeFloatingSpeedMultiplier : 1f;
        playerCameraManager.OrNull()?.changeCameraFov(value);
        movementSpeedIncreased = value;
    }

    public bool isMovementSpeedIncreased() => movementSpeedIncreased;

    /// <summary>
    /// A mode's setting counts just while that mode is on, so allowing climbs in free floating
    /// doesn't allow them in zero gravity.
    /// </summary>
    private bool canMoveVertically =>
        (zeroGravityModeOn && canMoveVerticallyOnZeroGravity) || (freeFloatingModeOn && canMoveVerticallyOnFreeFloating);

    private bool canMoveVerticallyAndHorizontal =>
        (zeroGravityModeOn && canMoveVerticallyAndHorizontalZG) || (freeFloatingModeOn && canMoveVerticallyAndHorizontalFF);

    private void changeFloating(bool state)
    {
        // Ending a mode lifts the pause. Starting in the air may set it, but starting on the
        // ground leaves the check running, because a pause would make findGround() report a
        // standing character as airborne.
        if (!state)
        {
            checkOnGroundStatePausedFFOrZG = false;
        }
        else if (!playerOnGround)
        {
            pauseGroundCheckWhileFloating();
        }

        // The input handler ignores the button's release once the mode is off, so a climb still
        // held at that moment has to be cleared here.
        movingVertically = false;
        // Time spent afloat would otherwise count as falling and add to the damage of the next
        // landing.
        setLastTimeFalling();
    }

    /// <summary>
    /// The |= can set the pause but never lift it, so a pause already in force survives a call
    /// where neither setting asks for one.
    /// </summary>
    private void pauseGroundCheckWhileFloating() =>
        checkOnGroundStatePausedFFOrZG |= (zeroGravityModeOn && pauseCheckOnGroundStateZG) || (freeFloatingModeOn && pauseCheckOnGroundStateFF);

    private void floatVelocity()
    {
        Vector3 move = moveInput;
        if (movingVertically)
        {
            Vector3 climb = cameraRig.Up * verticalInput;
            // If both directions are allowed, the climb is added to the normal move, and forward
            // input goes ahead and up together. Otherwise it replaces that move: forward input
            // becomes pure climb along the camera's up, and sideways input still goes sideways.
            move = canMoveVerticallyAndHorizontal ? moveInput + (climb * walkSpeed) : (climb + (view.Right * horizontalInput)) * walkSpeed;
        }

        // These are two separate checks, not a choice: with both flags set, the velocity is eased
        // twice in one step.
        if (zeroGravityModeOn)
        {
            // Each step closes a share of the gap to the wanted velocity. With a step of 0.02
            // seconds and a control speed of 5 that is a tenth, so the character drifts to a stop
            // when the move is zero, and a higher control speed feels tighter.
            currentVelocity = Maths.Lerp(
                currentVelocity, move * (zeroGravityMovementSpeed * currentZeroGravitySpeedMultiplier),
                currentFixedUpdateDeltaTime * zeroGravityControlSpeed);
        }

        if (freeFloatingModeOn)
        {
            currentVelocity = Maths.Lerp(
                currentVelocity, move * (freeFloatingMovementSpeed * currentFreeFloatingSpeedMultiplier),
                currentFixedUpdateDeltaTime * freeFloatingControlSpeed);
        }
    }
}
