/*
 * Turns a jump request into a leap and handles the moments of landing and take-off. inputJump only
 * records the wish; onGroundVelocity spends it in a ground step, once the character has stood long
 * enough, or leaps at once when launched is set. updateOnGround and updateOnAir share
 * onGroundChecked, the ground state handled last, so land and leaveGround each run once per
 * change. The waiting times count from lastTimeAir, lastTimeGround and lastJumpTime.
 */
namespace Tarnwick.Game;

/// <summary>Leaving the ground and coming back to it.</summary>
public sealed partial class playerController
{
    /// <summary>How long the character must stand before it can jump again.</summary>
    public float readyToJumpTime = 0.25f;

    /// <summary>Metres a second upward.</summary>
    public float jumpPower = 12f;
    public bool enabledRegularJump;

    /// <summary>Weapons forbid jumping while aiming.</summary>
    public bool canJumpActive = true;

    private float originalJumpPower;
    /// <summary>
    /// Set by land and not refreshed while standing, so waits that count from it run from the
    /// landing.
    /// </summary>
    private float lastTimeGround;
    private float lastJumpTime;
    private bool jump;
    private bool jumpInput;

    /// <summary>Something threw the character: it leaves the ground whatever else is asked of it.</summary>
    private bool launched;
    private bool onGroundChecked;

    public void inputJump()
    {
        if (!canAnswerInput() || !canJumpActive)
        {
            return;
        }

        // Adds to a waiting request without clearing one; onGroundVelocity takes it later.
        jumpInput |= enabledRegularJump;
        if (!playerOnGround && !gravityPowerActive && enabledDoubleJump && !isPlayerOnFFOrZeroGravityModeOn()
            && Time.Now > lastJumpTime + readyToDoubleJumpTime && jumpsAmount < maxNumberJumpsInAir)
        {
            doubleJump = true;
        }
    }

    public void enableOrDisableJump(bool state) => enabledRegularJump = state;

    public void setcanJumpActiveState(bool state) => canJumpActive = state;

    private void onGroundVelocity()
    {
        if (moveInput == Vector3.Zero)
        {
            currentVelocity = rideVelocity;
        }

        float now = Time.Now;
        // Both waits must pass. If lastTimeAir and lastTimeGround are both 10, an animator in
        // Grounded allows a jump after 10.25, another animator state only after 10.5; a missing
        // animator counts as Grounded.
        bool isReady = now > lastTimeAir + readyToJumpTime
            && (!usingAnimator || now > lastTimeGround + 0.5f || (animator.OrNull()?.IsInState("Grounded", baseLayerIndex) ?? true));
        if (launched || (jumpInput && isReady))
        {
            stepManager.OrNull()?.setFootStepState("Jumping");
            playerOnGround = false;
            // Replaces the velocity instead of adding to it: from a standstill, a jumpPower of 12
            // gives 12 upward plus the ride's velocity.
            currentVelocity = (moveInput * currentAirSpeed) + (Transform.Up * jumpPower) + rideVelocity;
            jump = true;
            lastJumpTime = now;
            setHeadBobState("Jump Start");
            weaponsManager.OrNull()?.setWeaponsJumpStartPositionState(true);
        }

        // Dropped even when no jump followed, so a press that comes too early is not saved up for
        // later.
        jumpInput = false;
        launched = false;
    }

    private void updateOnGround()
    {
        if (!onGroundChecked)
        {
            land();
        }

        string gait = (running, crouching) switch
        {
            (true, true) => "Run Crouching",
            (true, false) => "Running",
            (false, true) => "Crouching",
            _ => "Walking",
        };
        if (stepManager.IsAlive() && !stepManager.isDelayToNewStateActive())
        {
            stepManager.setFootStepState(gait);
        }

        if (!physicMaterialAssigmentPaused)
        {
            shape.Material = moveInput == Vector3.Zero ? highFrictionMaterial : zeroFrictionMaterial;
        }

        if (!setHeadbodStatesPaused)
        {
            updateHeadBob(gait);
        }
    }

    private void land()
    {
        gravityManager.OrNull()?.onGroundOrOnAir(true);
        onGroundChecked = true;
        setHeadBobState("Jump End");
        stepManager.OrNull()?.setFootStepState("Air Landing");
        jumpsAmount = 0;
        gravityMultiplier = currentGravityMultiplier;
        weaponsManager.OrNull()?.setWeaponsJumpEndPositionState(true);
        checkFallDamage();
        if (isPlayerOnFFOrZeroGravityModeOn())
        {
            setFootStepManagerState(false);
        }

        lastTimeGround = Time.Now;
    }

    private void updateOnAir()
    {
        // A throw counts only in a ground step; kept through the air, it would set off a second
        // leap on landing.
        launched = false;
        if (onGroundChecked)
        {
            leaveGround();
        }

        shape.Material = zeroFrictionMaterial;
        setHeadBobState("Air");
        if (headBobManager is { headBobEnabled: true, useDynamicIdle: true })
        {
            setLastTimeMoved();
        }
    }

    private void leaveGround()
    {
        gravityManager.OrNull()?.onGroundOrOnAir(false);
        onGroundChecked = false;
        setLastTimeFalling();
        weaponsManager.OrNull()?.setWeaponsJumpStartPositionState(true);
        currentJumpLeg = 0f;
        // Drops the part along the character's up, so a rising platform doesn't go on lifting a
        // body that has left it.
        rideVelocity = rideVelocity.OnPlane(Transform.Up);
        if (isPlayerOnFFOrZeroGravityModeOn())
        {
            pauseGroundCheckWhileFloating();
            setFootStepManagerState(true);
        }
    }
}
