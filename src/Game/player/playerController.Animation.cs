/*
 * Turns the character's movement state into animator parameters, once per call of updateAnimator.
 * Its steps share fields and depend on their order: the run doubles forwardAmount before
 * setForward and setLeg read it, and setTurn decides tankModeActive before setDirection and
 * setState use it. Most values are damped, so that the animation blends from one to the next,
 * while those that must stop at once are set without damping.
 */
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
    /// <summary>
    /// Also serves as a switch: above 0 it holds the turn at 0, and 0 lets the turn through again.
    /// </summary>
    private float lastTimePlayerUserInput;
    private bool tankModeActive;
    private float currentMovementSpeed;
    private float currentJumpLeg;
    private Vector3 currentLockedInput;
    private bool overrideOnGroundAnimatorValueActive;
    private float overrideOnGrounDuration;
    private float lastTimeOverrideOnGroundAnimator;

    /// <summary>For so many seconds the animation takes the character to stand on the ground.</summary>
    public void overrideOnGroundAnimatorValue(float newOverrideOnGroundDuration)
    {
        // Another call starts the time afresh from now; it doesn't add to what is left.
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

        animator.ApplyRootMotion = applyRootMotionAlwaysActive || (useRootMotionActive && playerOnGround);
        if (horizontalInput != 0f || verticalInput != 0f)
        {
            lastTimeInput = Time.Now;
        }

        // Changes the field itself, so 1 becomes 2. Two calls without a new forwardAmount in
        // between would make it 4.
        if (running && sprintEnabled)
        {
            forwardAmount *= 2f;
        }

        bool isFlying = usingJetpack || flyModeActive;
        setForward(animator, isFlying);
        setTurn(animator, isFlying);
        setDirection(animator);
        setState(animator, isFlying);
        setJump(animator);
        setLeg(animator);
        bool walks = playerOnGround && moveInput != Vector3.Zero;
        // The multiplier counts only for a step on the ground with move input: at 1.5 a walk plays
        // half as fast again, while standing and falling keep to 1.
        animator.Speed = (walks ? animSpeedMultiplier : 1f) * (regularMovementOnBulletTime ? getCurrentScaleTime() : 1f);
    }

    private void setState(Animator target, bool isFlying)
    {
        float deltaTime = currentFixedUpdateDeltaTime;
        bool aiming = isPlayerAiming();
        // Becomes true only after half a second without input, so that a short pause between two
        // directions doesn't count as stopping.
        target.SetBool("Last Time Input Pressed", Time.Now > lastTimeInput + 0.5f);
        // Flying counts as standing on the ground. As isOnGroundForAnimation isn't asked then, an
        // override can't run out before the flight is over.
        target.SetBool("OnGround", isFlying || isOnGroundForAnimation());
        target.SetBool("Crouch", crouching);
        target.SetBool("Strafe Mode Active", strafeModeActive && !isOnPlane);
        target.SetBool("Moving", isMoving);
        target.SetBool("Movement Input Active", playerUsingInput);
        target.SetBool("Movement Relative To Camera", lockedCameraActive && useRelativeMovementToLockedCamera);
        target.SetBool("Carrying Weapon", weaponsManager.OrNull()?.isUsingWeapons() ?? false);
        target.SetBool("Aiming Mode Active", aiming && !usingFreeFireMode && !checkToKeepWeaponAfterAimingWeaponFromShooting);
        target.SetFloat("Movement ID", aiming ? 1f : 0f, Damping, deltaTime);
        // The plane comes before tank mode: with both active the goal is 2.
        target.SetFloat("Player Mode ID", isOnPlane ? 2f : tankModeActive ? 1f : 0f, Damping, deltaTime);
        // Running raises this only while strafing; a run without strafing still gives
        // defaultStrafeWalkSpeed.
        currentMovementSpeed = strafeModeActive && running ? defaultStrafeRunSpeed : defaultStrafeWalkSpeed;
        target.SetFloat("Movement Speed", currentMovementSpeed, strafeLerpSpeed, deltaTime);
    }

    /// <summary>Who aims and faces the camera walks by the stick's directions instead, see <see cref="setDirection"/>.</summary>
    private void setForward(Animator target, bool isFlying)
    {
        // Stays true for 0.2 s after lastTimeCheckToKeepWeapon, which bridges the moment when the
        // other two conditions end.
        bool aimsFreely = usingFreeFireMode || checkToKeepWeaponAfterAimingWeaponFromShooting
            || Time.Now < lastTimeCheckToKeepWeapon + 0.2f;
        // Flying gives 0 in every case. Otherwise a plane, or not aiming, is enough for the
        // forward value; who aims gets it only if he aims freely and isn't made to look in the
        // camera's direction.
        if (!isFlying && (isOnPlane || !isPlayerAiming() || (!lookInCameraDirectionActive && aimsFreely)))
        {
            target.SetFloat("Forward", forwardAmount * paceAhead, Damping, currentFixedUpdateDeltaTime);
        }
        else
        {
            target.SetFloat("Forward", 0f);
        }
    }

    private void setTurn(Animator target, bool isFlying)
    {
        bool aiming = isPlayerAiming();
        bool isTank = isTankModeActive();
        // Aiming suspends tank mode for the animator, yet isTank still keeps the code below from
        // clearing the turn.
        tankModeActive = isTank && !aiming;
        if (!isTank)
        {
            keepFromTurningOnTheSpot(aiming);
        }

        if (isFlying || tankModeActive)
        {
            target.SetFloat("Turn", 0f);
        }
        else
        {
            target.SetFloat("Turn", turnAmount, Damping, currentFixedUpdateDeltaTime);
        }
    }

    /// <summary>A strafing character shuffles to the camera's direction only once it stands.</summary>
    private void keepFromTurningOnTheSpot(bool aiming)
    {
        // With the stick let go while the character still slides, this condition may no longer
        // hold, but the time noted here keeps the turn at 0 below until isPlayerMoving says that
        // he stands. From that run on turnAmount passes through.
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

        // Still answers true in the run that finds the time over. With 1 s begun at 10, the first
        // run after 11 says true and the next one goes by playerOnGround.
        overrideOnGroundAnimatorValueActive = Time.Now <= lastTimeOverrideOnGroundAnimator + overrideOnGrounDuration;
        return true;
    }

    private void setDirection(Animator target)
    {
        float horizontal = horizontalInput, vertical = verticalInput;
        if (lockedCameraActive && useRelativeMovementToLockedCamera)
        {
            Transform locked = currentLockedCameraTransform.OrNull() ?? view;
            // The stick is first read along the locked camera's axes, then seen from the
            // character: if he faces the camera, pushing forward at a walkSpeed of 1 gives about
            // -1 for Vertical, and he walks backwards.
            currentLockedInput = ((verticalInput * locked.Forward) + (horizontalInput * locked.Right)) * walkSpeed;
            Vector3 lockedMove = Transform.ToLocalDirection(currentLockedInput);
            horizontal = lockedMove.X;
            vertical = lockedMove.Z;
        }
        else if (tankModeActive && running && sprintEnabled)
        {
            // Tank mode drives by Vertical, as setTurn holds Turn at 0, so the doubling for a run
            // has to happen here too: 1 becomes 2.
            vertical *= 2f;
        }

        target.SetFloat("Horizontal", horizontal * paceAhead, inputLerpSpeed, currentFixedUpdateDeltaTime);
        target.SetFloat("Vertical", vertical * paceAhead, inputLerpSpeed, currentFixedUpdateDeltaTime);
    }

    private void setJump(Animator target)
    {
        if (playerOnGround)
        {
            // On the ground the animator keeps the last value of Jump.
            return;
        }

        if (gravityPowerActive || isPlayerOnFFOrZeroGravityModeOn())
        {
            target.SetFloat("Jump", 0f);
        }
        else
        {
            // Positive while rising and negative while falling. Half the time step makes the value
            // follow more slowly.
            target.SetFloat("Jump", Vector3.Dot(body.Velocity, Transform.Up), Damping, currentFixedUpdateDeltaTime * 0.5f);
        }
    }

    /// <summary>A jump leaves from the leg that is in front.</summary>
    private void setLeg(Animator target)
    {
        // Wraps round at the end of the cycle: 0.9 + 0.2 gives 0.1, in the first half and so
        // positive, while 0.4 + 0.2 gives 0.6 and so negative.
        float cycle = Maths.Repeat(target.NormalizedTime(baseLayerIndex) + runCycleLegOffset, 1f);
        float leg = (cycle < 0.5f ? 1f : -1f) * forwardAmount;
        if (playerOnGround)
        {
            target.SetFloat("JumpLeg", leg);
        }
        else if (isPlayerOnFFOrZeroGravityModeOn())
        {
            // Takes the leg only while none is stored, so the side doesn't flip as the cycle runs
            // on, then eases it towards a full 1 or -1. In an ordinary jump no branch writes, and
            // the value from the ground stays.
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
