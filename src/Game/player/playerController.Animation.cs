namespace Tarnwick.Game;

/// <summary>Tells the animator how the character moves.</summary>
public sealed partial class playerController
{
    private const float Damping = 0.1f;

    /// <summary>How fast all animation on the ground runs, and with it the character.</summary>
    public float animSpeedMultiplier = 1f;

    /// <summary>How slowly the animator follows the stick.</summary>
    public float inputLerpSpeed = 0.4f;
    public float defaultStrafeWalkSpeed = 1f;
    public float defaultStrafeRunSpeed = 2f;
    public float strafeLerpSpeed = 0.1f;

    /// <summary>Where in the run cycle the other leg leads.</summary>
    public float runCycleLegOffset = 0.2f;
    public int baseLayerIndex;

    private float originalAnimationSpeed;
    private float lastTimeInput;
    private float lastTimePlayerUserInput;
    private bool tankModeActive;
    private bool scrollModeActive;
    private float currentMovementSpeed;
    private float currentJumpLeg;
    private Vector3 currentLockedInput;
    private bool overrideOnGroundAnimatorValueActive;
    private float overrideOnGrounDuration;
    private float lastTimeOverrideOnGroundAnimator;

    /// <summary>For so many seconds the animation takes the character to stand on the ground.</summary>
    public void overrideOnGroundAnimatorValue(float newOverrideOnGroundDuration)
    {
        overrideOnGroundAnimatorValueActive = true;
        overrideOnGrounDuration = newOverrideOnGroundDuration;
        lastTimeOverrideOnGroundAnimator = Time.Now;
    }

    private void updateAnimator()
    {
        if (!animator.IsAlive())
        {
            return;
        }

        float deltaTime = currentFixedUpdateDeltaTime;
        animator.ApplyRootMotion = applyRootMotionAlwaysActive || (useRootMotionActive && playerOnGround);
        if (running && sprintEnabled)
        {
            forwardAmount *= 2f;
        }

        bool isFlying = usingJetpack || flyModeActive;
        bool aiming = isPlayerAiming();
        bool aimsFreely = usingFreeFireMode || checkToKeepWeaponAfterAimingWeaponFromShooting
            || Time.Now < lastTimeCheckToKeepWeapon + 0.2f;
        setForward(animator, (!isPlayerMovingOn3dWorld() && lockedCameraActive) || !aiming || (!lookInCameraDirectionActive && aimsFreely));
        setTurn(animator, aiming);
        if (horizontalInput != 0f || verticalInput != 0f)
        {
            lastTimeInput = Time.Now;
        }

        scrollModeActive = lockedCameraActive ? !isPlayerMovingOn3dWorld() : scrollModeActive;
        animator.SetBool("Last Time Input Pressed", Time.Now > lastTimeInput + 0.5f);
        animator.SetBool("OnGround", isFlying || isOnGroundForAnimation());
        animator.SetBool("Crouch", crouching);
        animator.SetBool("Strafe Mode Active", strafeModeActive && !(lockedCameraActive && scrollModeActive));
        animator.SetBool("Moving", isMoving);
        animator.SetBool("Movement Input Active", playerUsingInput);
        animator.SetBool("Movement Relative To Camera", lockedCameraActive && useRelativeMovementToLockedCamera);
        animator.SetBool("Carrying Weapon", weaponsManager?.isUsingWeapons() ?? false);
        animator.SetBool("Aiming Mode Active", aiming && !usingFreeFireMode && !checkToKeepWeaponAfterAimingWeaponFromShooting);
        animator.SetFloat("Movement ID", aiming ? 1f : 0f, Damping, deltaTime);
        animator.SetFloat("Player Mode ID", scrollModeActive ? 2f : tankModeActive ? 1f : 0f, Damping, deltaTime);
        setDirection(animator);
        currentMovementSpeed = strafeModeActive && running ? defaultStrafeRunSpeed : defaultStrafeWalkSpeed;
        animator.SetFloat("Movement Speed", currentMovementSpeed, strafeLerpSpeed, deltaTime);
        setJump(animator);
        if (isFlying)
        {
            animator.SetFloat("Forward", 0f);
            animator.SetFloat("Turn", 0f);
        }

        setLeg(animator);
        bool walks = playerOnGround && moveInput != Vector3.Zero;
        animator.Speed = (walks ? animSpeedMultiplier : 1f) * (regularMovementOnBulletTime ? getCurrentScaleTime() : 1f);
    }

    private void setForward(Animator target, bool walksForward)
    {
        if (walksForward)
        {
            target.SetFloat("Forward", forwardAmount, Damping, currentFixedUpdateDeltaTime);
        }
        else
        {
            target.SetFloat("Forward", 0f);
        }
    }

    private void setTurn(Animator target, bool aiming)
    {
        if (isTankModeActive())
        {
            tankModeActive = !aiming && tankModeCurrentlyEnabled;
            if (!aiming)
            {
                target.SetFloat("Turn", 0f);
                return;
            }
        }
        else
        {
            tankModeActive = false;
            keepFromTurningOnTheSpot(aiming);
        }

        target.SetFloat("Turn", turnAmount, Damping, currentFixedUpdateDeltaTime);
    }

    /// <summary>A strafing character shuffles to the camera's direction only once it stands.</summary>
    private void keepFromTurningOnTheSpot(bool aiming)
    {
        if (strafeModeActive && ((lookAlwaysInCameraDirection && lookOnlyIfMoving && !aiming) || isPlayerUsingInput()))
        {
            turnAmount = 0f;
            lastTimePlayerUserInput = Time.Now;
        }

        if (lastTimePlayerUserInput > 0f)
        {
            if (isPlayerMoving(0f))
            {
                turnAmount = 0f;
            }
            else
            {
                lastTimePlayerUserInput = 0f;
            }
        }
    }

    private bool isOnGroundForAnimation()
    {
        if (!overrideOnGroundAnimatorValueActive)
        {
            return playerOnGround;
        }

        overrideOnGroundAnimatorValueActive = Time.Now <= lastTimeOverrideOnGroundAnimator + overrideOnGrounDuration;
        return true;
    }

    private void setDirection(Animator target)
    {
        float horizontal = horizontalInput, vertical = verticalInput;
        if (lockedCameraActive && useRelativeMovementToLockedCamera)
        {
            Transform locked = currentLockedCameraTransform.OrNull() ?? view;
            currentLockedInput = ((verticalInput * locked.Forward) + (horizontalInput * locked.Right)) * walkSpeed;
            Vector3 lockedMove = Transform.ToLocalDirection(currentLockedInput);
            horizontal = lockedMove.X;
            vertical = lockedMove.Z;
        }
        else if (tankModeActive && running && sprintEnabled)
        {
            verticalInput *= 2f;
            vertical = verticalInput;
        }

        target.SetFloat("Horizontal", horizontal, inputLerpSpeed, currentFixedUpdateDeltaTime);
        target.SetFloat("Vertical", vertical, inputLerpSpeed, currentFixedUpdateDeltaTime);
    }

    private void setJump(Animator target)
    {
        if (playerOnGround)
        {
            return;
        }

        if (gravityPowerActive || isPlayerOnFFOrZeroGravityModeOn())
        {
            target.SetFloat("Jump", 0f);
        }
        else
        {
            target.SetFloat("Jump", Vector3.Dot(body.Velocity, Transform.Up), Damping, currentFixedUpdateDeltaTime * 0.5f);
        }
    }

    /// <summary>A jump leaves from the leg that is in front.</summary>
    private void setLeg(Animator target)
    {
        float cycle = Maths.Repeat(target.NormalizedTime(baseLayerIndex) + runCycleLegOffset, 1f);
        float leg = (cycle < 0.5f ? 1f : -1f) * forwardAmount;
        if (playerOnGround)
        {
            target.SetFloat("JumpLeg", leg);
        }
        else if (isPlayerOnFFOrZeroGravityModeOn())
        {
            currentJumpLeg = currentJumpLeg == 0f ? leg : currentJumpLeg;
            currentJumpLeg = Maths.Lerp(currentJumpLeg, Maths.Sign(currentJumpLeg), currentFixedUpdateDeltaTime * 0.5f);
            target.SetFloat("JumpLeg", currentJumpLeg);
        }
        else if (gravityPowerActive)
        {
            target.SetFloat("JumpLeg", currentJumpLeg, Damping, currentFixedUpdateDeltaTime * 0.5f);
        }
    }
}
