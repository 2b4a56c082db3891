namespace Tarnwick.Game;

/// <summary>Jumping: from the ground, once more in the air, and thrown by something.</summary>
public sealed class characterLeaps : characterPart
{
    /// <summary>How long the character must stand before it can jump again.</summary>
    public float readyToJumpTime = 0.25f;

    /// <summary>Metres a second upward.</summary>
    public float jumpPower = 12f;
    public bool enabledRegularJump;

    /// <summary>Weapons forbid jumping while aiming.</summary>
    public bool canJumpActive = true;
    public bool enabledDoubleJump;
    public int maxNumberJumpsInAir;
    public float readyToDoubleJumpTime = 0.2f;

    private bool jumpInput;
    private bool doubleJump;
    private int jumpsAmount;

    /// <summary>Something threw the character: it leaves the ground whatever else is asked of it.</summary>
    private bool launched;

    internal float lastJumpTime { get; private set; }

    /// <summary>On the way up from the ground, until the feet touch something again.</summary>
    internal bool jump { get; private set; }

    public void inputJump()
    {
        if (!Owner.canAnswerInput() || !canJumpActive)
        {
            return;
        }

        jumpInput |= enabledRegularJump;
        if (!Owner.playerOnGround && !Owner.gravityPowerActive && enabledDoubleJump && !Owner.isPlayerOnFFOrZeroGravityModeOn()
            && Time.Now > lastJumpTime + readyToDoubleJumpTime && jumpsAmount < maxNumberJumpsInAir)
        {
            doubleJump = true;
        }
    }

    public void enableOrDisableJump(bool state) => enabledRegularJump = state;

    public void setcanJumpActiveState(bool state) => canJumpActive = state;

    public void enableOrDisableDoubleJump(bool state) => enabledDoubleJump = state;

    public void setMaxNumberJumpsInAir(float amount) => maxNumberJumpsInAir = (int)amount;

    internal void askForJump(bool state) => jumpInput = state;

    internal void launch() => launched = true;

    internal void endLaunch() => launched = false;

    internal void arrive() => jump = false;

    internal void countAnew() => jumpsAmount = 0;

    internal void forgetJumps()
    {
        jump = false;
        jumpInput = false;
        launched = false;
        doubleJump = false;
    }

    internal Vector3 leaveGround(Vector3 velocity)
    {
        float now = Time.Now;
        bool isReady = now > Owner.footing.lastTimeAir + readyToJumpTime
            && (!Owner.usingAnimator || now > Owner.landing.lastTimeGround + 0.5f || (Owner.animator.OrNull()?.IsInState("Grounded", Owner.baseLayerIndex) ?? true));
        if (launched || (jumpInput && isReady))
        {
            Owner.stepManager.OrNull()?.setFootStepState("Jumping");
            Owner.setPlayerOnGroundState(false);
            velocity = (Owner.moveInput * Owner.fall.currentAirSpeed) + (Transform.Up * jumpPower) + Owner.ride.rideVelocity;
            jump = true;
            lastJumpTime = now;
            Owner.headMotion.setHeadBobState("Jump Start");
            Owner.weaponsManager.OrNull()?.setWeaponsJumpStartPositionState(true);
        }

        jumpInput = false;
        launched = false;
        return velocity;
    }

    internal Vector3 jumpInAir(Vector3 velocity)
    {
        if (!doubleJump)
        {
            return velocity;
        }

        jumpsAmount++;
        doubleJump = false;
        return velocity + (Owner.moveInput * Owner.fall.currentAirSpeed) + (Transform.Up * jumpPower);
    }
}
