namespace Tarnwick.Game;

/// <summary>On the ground the body goes as fast as its legs: the animation says how far each step leads.</summary>
public sealed partial class playerController
{
    /// <summary>Off, the body takes its speed from the values below instead of from the animation.</summary>
    public bool useRootMotionActive = true;
    public bool applyRootMotionAlwaysActive;
    public float moveSpeedMultiplier = 1f;
    public float noRootWalkMovementSpeed;

    /// <summary>Also how quickly the speed is reached.</summary>
    public float noRootRunMovementSpeed;
    public float noRootSprintMovementSpeed;
    public float noRootCrouchMovementSpeed;
    public float noRootWalkStrafeMovementSpeed;
    public float noRootRunStrafeMovementSpeed;

    private bool originalSetUseRootMotionActiveState;
    private float originalMoveSpeedMultiplier;
    private float lerpNoRootMovementSpeed;

    /// <summary>A scripted action plays and leads the body wherever it goes.</summary>
    public bool actionActive { get; internal set; }

    /// <summary>The animator moves the body; off in first person, where forces do.</summary>
    public bool usingAnimator { get; private set; } = true;

    public void setUseRootMotionActiveState(bool state) => useRootMotionActive = state;

    public void setOriginalUseRootMotionActiveState() => useRootMotionActive = originalSetUseRootMotionActiveState;

    public void setApplyRootMotionAlwaysActiveState(bool state) => applyRootMotionAlwaysActive = state;

    /// <summary>The power to run changes all of these at once.</summary>
    public void setPlayerControllerMovementValues(
        float moveSpeedMultiplierValue, float animSpeedMultiplierValue, float jumpPowerValue, float airSpeedValue, float airControlValue)
    {
        moveSpeedMultiplier = moveSpeedMultiplierValue;
        animSpeedMultiplier = animSpeedMultiplierValue;
        jumpPower = jumpPowerValue;
        airSpeed = airSpeedValue;
        airControl = airControlValue;
        noAnimatorAirSpeed = airSpeedValue;
    }

    public void resetPlayerControllerMovementValues()
    {
        moveSpeedMultiplier = originalMoveSpeedMultiplier;
        animSpeedMultiplier = originalAnimationSpeed;
        jumpPower = originalJumpPower;
        airSpeed = originalAirSpeed;
        airControl = originalAirControl;
        noAnimatorAirSpeed = originalNoAnimatorAirSpeed;
    }

    protected override void OnRootMotion(RootMotion motion)
    {
        if (gravityPowerActive || !usingAnimator)
        {
            return;
        }

        Transform.Rotation = motion.Rotation;
        if ((!playerOnGround && !actionActive) || Time.Delta <= 0f)
        {
            return;
        }

        Vector3 velocity = useRootMotionActive || actionActive
            ? motion.Displacement * (moveSpeedMultiplier / Time.Delta)
            : noRootVelocity();
        if (actionActive && Vector3.Dot(velocity, Transform.Up) < 0f)
        {
            velocity = velocity.OnPlane(Transform.Up);
        }

        legVelocity = actionActive ? velocity : pushAhead(velocity);
        body.Velocity = legVelocity + rideVelocity;
        keepOn2_5dPlane();
    }

    private Vector3 noRootVelocity()
    {
        float speed = Time.Now < lastTimeGround + 0.2f ? 0f : noRootSpeed();
        lerpNoRootMovementSpeed = Maths.Lerp(lerpNoRootMovementSpeed, speed, Time.Delta * noRootRunMovementSpeed);
        return lockedCameraActive && useRelativeMovementToLockedCamera
            ? (currentLockedInput * lerpNoRootMovementSpeed).ClampLength(speed)
            : moveInput * lerpNoRootMovementSpeed;
    }

    /// <summary>Turning costs speed, unless the character strafes.</summary>
    private float noRootSpeed()
    {
        float turning = strafeModeActive ? 0f : currentMovementSpeed * MathF.Abs(turnAmount);
        if (crouching)
        {
            return MathF.Max(noRootCrouchMovementSpeed - turning, 0f);
        }

        if (strafeModeActive)
        {
            return running ? noRootRunStrafeMovementSpeed : noRootWalkStrafeMovementSpeed;
        }

        float speed = running ? noRootSprintMovementSpeed
            : walkSpeed < 0.5f ? noRootWalkMovementSpeed
            : forwardAmount < 0.5f ? noRootWalkMovementSpeed / walkSpeed
            : walkSpeed * noRootRunMovementSpeed;
        return MathF.Max(speed - turning, 0f);
    }
}
