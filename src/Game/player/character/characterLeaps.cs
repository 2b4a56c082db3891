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

    /// <summary>Seconds for which a press counts: it may come a little early.</summary>
    private const float PatienceWithPress = 0.17f;

    /// <summary>Seconds after an edge in which whoever ran over it may still jump: it may come a little late, too.</summary>
    private const float PatienceWithEdge = 0.16f;

    private bool jumpInput;
    private double lastTimeAsked;
    private double lastTimeReady = double.NegativeInfinity;
    private bool doubleJump;
    private int jumpsAmount;

    /// <summary>Something threw the character: it leaves the ground whatever else is asked of it.</summary>
    private bool launched;

    /// <summary>The character's own jump comes on top of that.</summary>
    private bool jumpsAlong;

    internal double lastJumpTime { get; private set; }

    /// <summary>On the way up from the ground, until the feet touch something again.</summary>
    internal bool jump { get; private set; }

    public void inputJump()
    {
        if (!Owner.canAnswerInput() || !canJumpActive)
        {
            return;
        }

        askForJump(enabledRegularJump);
        if (!Owner.footing.playerOnGround && !Owner.floating.gravityPowerActive
            && enabledDoubleJump && !Owner.pushes.isOnTrajectory && !Owner.floating.isPlayerOnFFOrZeroGravityModeOn()
            && Time.Now > lastJumpTime + readyToDoubleJumpTime && jumpsAmount < maxNumberJumpsInAir)
        {
            doubleJump = true;
        }
    }

    public void enableOrDisableJump(bool state) => enabledRegularJump = state;

    public void setcanJumpActiveState(bool state) => canJumpActive = state;

    public void enableOrDisableDoubleJump(bool state) => enabledDoubleJump = state;

    public void setMaxNumberJumpsInAir(float amount) => maxNumberJumpsInAir = (int)amount;

    internal void askForJump(bool state)
    {
        jumpInput = state;
        lastTimeAsked = Time.Now;
    }

    internal void launch(bool withJump)
    {
        launched = true;
        jumpsAlong = withJump;
    }

    internal void endLaunch() => launched = false;

    internal void arrive() => jump = false;

    internal void goOn(bool withJump) => jump = withJump;

    /// <summary>After a landing. A press in the last moment before it is for the next jump, and not for one on top of that.</summary>
    internal void countAnew()
    {
        jumpsAmount = 0;
        doubleJump = false;
    }

    internal void forgetJumps()
    {
        jump = false;
        jumpInput = false;
        launched = false;
        doubleJump = false;
    }

    internal Vector3 leaveGround(Vector3 velocity)
    {
        double now = Time.Now;
        if (now > Owner.footing.lastTimeAir + readyToJumpTime && hasFeetFree())
        {
            lastTimeReady = now;
        }

        if (launched || (jumpInput && lastTimeReady == now))
        {
            velocity = takeOff(launched && !jumpsAlong);
        }

        jumpInput &= now < lastTimeAsked + PatienceWithPress;
        launched = false;
        return velocity;
    }

    internal Vector3 jumpInAir(Vector3 velocity)
    {
        if (jumpInput && !jump && Time.Now < lastTimeReady + PatienceWithEdge)
        {
            doubleJump = false;
            return takeOff(isThrown: false);
        }

        if (!doubleJump)
        {
            return velocity;
        }

        jumpsAmount++;
        doubleJump = false;

        // The same button slows the fall: held for this jump it would carry it three times as high.
        Owner.fall.forgetSlowFall();
        return velocity + (Owner.heading.moveInput * Owner.fall.currentAirSpeed) + (Transform.Up * jumpPower);
    }

    private Vector3 takeOff(bool isThrown)
    {
        Owner.stepManager?.setFootStepState("Jumping");
        Owner.footing.setPlayerOnGroundState(false);
        jump = true;
        jumpInput = false;
        lastJumpTime = Time.Now;
        Owner.headMotion.setHeadBobState("Jump Start");
        if (isThrown)
        {
            return body.Velocity;
        }

        Owner.pose.leap();
        return (Owner.heading.moveInput * Owner.fall.currentAirSpeed) + (Transform.Up * jumpPower) + Owner.ride.rideVelocity;
    }

    /// <summary>Only a hard landing keeps the feet from jumping again.</summary>
    private bool hasFeetFree() =>
        !Owner.firstPersonPace.usingAnimator || Time.Now > Owner.landing.lastTimeGround + 0.5f || !Owner.animator.IsAlive()
            || Owner.animator.IsInState("Grounded", Owner.pose.baseLayerIndex)
            || Owner.animator.IsInState("Armed", Owner.pose.baseLayerIndex)
            || Owner.animator.IsInState("Soft Landing", Owner.pose.baseLayerIndex);
}
