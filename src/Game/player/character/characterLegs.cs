/*
 * Makes the velocity of the body out of one step of animation. walk takes the rotation, then a
 * velocity from the root motion or from noRootVelocity, and lets wayAhead, load and headroom
 * change it before the ride is added. A scripted action goes past these checks and gets no ride
 * velocity. In the air, without such an action, only the rotation is taken over.
 */
namespace Tarnwick.Game;

/// <summary>On the ground the body goes as fast as its legs: the animation says how far each step leads.</summary>
public sealed class characterLegs : characterPart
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

    /// <summary>
    /// False until rememberStart has run, so setOriginalUseRootMotionActiveState must come after
    /// it.
    /// </summary>
    private bool originalSetUseRootMotionActiveState;
    private float lerpNoRootMovementSpeed;

    /// <summary>A scripted action plays and leads the body wherever it goes.</summary>
    public bool actionActive { get; internal set; }

    public void setUseRootMotionActiveState(bool state) => useRootMotionActive = state;

    public void setOriginalUseRootMotionActiveState() => useRootMotionActive = originalSetUseRootMotionActiveState;

    public void setApplyRootMotionAlwaysActiveState(bool state) => applyRootMotionAlwaysActive = state;

    internal void rememberStart() => originalSetUseRootMotionActiveState = useRootMotionActive;

    internal void walk(RootMotion motion)
    {
        Transform.Rotation = motion.Rotation;
        if ((!Owner.footing.playerOnGround && !actionActive) || Time.Delta <= 0f)
        {
            return;
        }

        // Displacement is metres for this step, and dividing by its time gives metres a second:
        // 0.05 m in 0.02 s is 2.5. Hence the return above when no time has passed.
        Vector3 velocity = useRootMotionActive || actionActive
            ? motion.Displacement * (moveSpeedMultiplier / Time.Delta)
            : noRootVelocity() * (Owner.ownTime * Owner.boost.slowdown);
        // An action may lift the body, but the part of its motion that points down is taken out.
        if (actionActive && Vector3.Dot(velocity, Transform.Up) < 0f)
        {
            velocity = velocity.OnPlane(Transform.Up);
        }

        if (Owner.pushes.hasLeapt && !Owner.heading.isMoving)
        {
            velocity = Vector3.Zero;
        }

        velocity = actionActive ? velocity : Owner.wayAhead.stopAtEdge(Owner.wayAhead.pushAhead(velocity));
        // Remembered before slide, load, ceiling and ride come in, so this is the share of the
        // legs alone.
        Owner.wayAhead.rememberLegs(velocity);
        // Load and ceiling judge the velocity relative to what he rides. The ride is added last,
        // so that they don't cut it.
        body.Velocity = actionActive
            ? velocity : Owner.headroom.stopUnderCeiling(Owner.load.holdBack(velocity + Owner.pushes.slide)) + Owner.ride.rideVelocity;
        Owner.pushes.takePushes();
        Owner.plane.keepOn2_5dPlane();
    }

    private Vector3 noRootVelocity()
    {
        // For 0.2 seconds after a landing the target is zero: the smoothed speed sinks towards it,
        // while the clamp for the locked camera stops him at once.
        float speed = Time.Now < Owner.landing.lastTimeGround + 0.2f ? 0f : noRootSpeed();
        // With a run speed of 5 and a step of 0.02 seconds, each call closes a tenth of the gap.
        lerpNoRootMovementSpeed = Maths.Lerp(lerpNoRootMovementSpeed, speed, Time.Delta * noRootRunMovementSpeed);
        return Owner.perspective.lockedCameraActive && Owner.perspective.useRelativeMovementToLockedCamera
            ? (Owner.pose.currentLockedInput * lerpNoRootMovementSpeed).ClampLength(speed)
            : Owner.heading.moveInput * lerpNoRootMovementSpeed;
    }

    /// <summary>Turning costs speed, unless the character strafes.</summary>
    internal float noRootSpeed()
    {
        float turning = Owner.facing.strafeModeActive ? 0f : Owner.pose.currentMovementSpeed * MathF.Abs(Owner.facing.turnAmount);
        if (Owner.posture.crouching)
        {
            return MathF.Max(noRootCrouchMovementSpeed - turning, 0f);
        }

        if (Owner.facing.strafeModeActive)
        {
            return Owner.gait.running ? noRootRunStrafeMovementSpeed : noRootWalkStrafeMovementSpeed;
        }

        // The first case that fits wins. Past the second, walkSpeed is at least 0.5, so the
        // division at most doubles the walking speed. With walkSpeed 0.8, walking 2 and running 4,
        // a forwardAmount of 0.3 gives 2.5, and one of 0.9 gives 3.2.
        float speed = Owner.gait.running ? noRootSprintMovementSpeed
            : Owner.gait.walkSpeed < 0.5f ? noRootWalkMovementSpeed
            : Owner.facing.forwardAmount < 0.5f ? noRootWalkMovementSpeed / Owner.gait.walkSpeed
            : Owner.gait.walkSpeed * noRootRunMovementSpeed;
        return MathF.Max(speed - turning, 0f);
    }
}
