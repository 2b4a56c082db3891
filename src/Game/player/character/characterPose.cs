/*
 * Feeds the animator from the state of the character's other parts and lets the knees answer stops
 * and leaps. updateAnimator calls its setters in an order that matters: setTurn decides
 * tankModeActive, which setDirection and setState read afterwards, and findPaceBetween reads back
 * the directions that setDirection has just written. Many values are damped over stepTime, whereas
 * rest and restAltogether write their zeros directly. The time of the last input, the ground
 * override and the leg of a weightless jump are kept between calls.
 */
namespace Tarnwick.Game;

/// <summary>Tells the animator how the character moves.</summary>
public sealed class characterPose : characterPart
{
    /// <summary>
    /// Damping time handed to the animator: larger values make it follow more slowly.
    /// </summary>
    private const float Damping = 0.1f;

    /// <summary>Metres a second.</summary>
    private const float FullRun = 5f;
    /// <summary>
    /// At this speed or below, stopping leaves the knees alone.
    /// </summary>
    private const float SpeedToCatch = 3f;

    /// <summary>Whoever sprints sways no more than this many times as far as whoever runs.</summary>
    private const float MostToCatch = 1.5f;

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

    private double lastTimeInput;
    /// <summary>
    /// Set by setTurn in each update: tank controls are active and he isn't aiming.
    /// </summary>
    private bool tankModeActive;
    /// <summary>
    /// Zero means that no leg has been chosen yet; setLeg then takes the one from the run cycle.
    /// </summary>
    private float currentJumpLeg;
    private bool overrideOnGroundAnimatorValueActive;
    private float overrideOnGrounDuration;
    private double lastTimeOverrideOnGroundAnimator;

    internal float currentMovementSpeed { get; private set; }

    /// <summary>
    /// Stick input along the axes of the locked camera, in world space and scaled by walkSpeed. It
    /// keeps its last value while that way of moving is off.
    /// </summary>
    internal Vector3 currentLockedInput { get; private set; }

    /// <summary>For so many seconds the animation takes the character to stand on the ground.</summary>
    public void overrideOnGroundAnimatorValue(float newOverrideOnGroundDuration)
    {
        overrideOnGroundAnimatorValueActive = true;
        overrideOnGrounDuration = newOverrideOnGroundDuration;
        lastTimeOverrideOnGroundAnimator = Time.Now;
    }

    /// <summary>Whoever stops out of a run catches himself.</summary>
    internal void stop()
    {
        float speed = Owner.ride.ownVelocity.OnPlane(Transform.Up).Length();
        if (speed > SpeedToCatch && Owner.footing.playerOnGround)
        {
            // At speed 5 the part is 1 and the knees get 0.1 and 12; from 7.5 upwards it stays at
            // 1.5, giving 0.15 and 18.
            float part = MathF.Min(speed / FullRun, MostToCatch);
            Owner.Get<IKFootSystem>()?.knees.give(0.1f * part, 12f * part);
        }
    }

    /// <summary>Off both legs, one goes into one's knees.</summary>
    internal void leap()
    {
        float speed = Owner.ride.ownVelocity.OnPlane(Transform.Up).Length();
        // The faster he runs, the less the knees do: 1 from standing, 0.5 at speed 2.5, and 0 from
        // 5 upwards.
        Owner.Get<IKFootSystem>()?.knees.leap(1f - MathF.Min(speed / FullRun, 1f));
    }

    /// <summary>The legs stop at once.</summary>
    internal void rest()
    {
        // Written without damping, so no remainder of the last stride fades out.
        Owner.animator?.SetFloat("Forward", 0f);
        Owner.animator?.SetFloat("Turn", 0f);
    }

    internal void restAltogether()
    {
        if (Owner.animator.IsAlive())
        {
            rest();
            Owner.animator.SetFloat("Jump", 0f);
            Owner.animator.SetFloat("JumpLeg", 0f);
            Owner.animator.SetFloat("Horizontal", 0f);
            Owner.animator.SetFloat("Vertical", 0f);
            Owner.animator.SetBool("Moving", false);
        }
    }

    internal void changeLeg() => currentJumpLeg = 0f;

    internal void updateAnimator()
    {
        if (!Owner.animator.IsAlive())
        {
            return;
        }

        // Without the setting that keeps it on, root motion is limited to the ground, so in the
        // air the animation doesn't move the body.
        Owner.animator.ApplyRootMotion = Owner.legs.applyRootMotionAlwaysActive
            || (Owner.legs.useRootMotionActive && Owner.footing.playerOnGround);
        if (Owner.stick.horizontalInput != 0f || Owner.stick.verticalInput != 0f)
        {
            lastTimeInput = Time.Now;
        }

        // Done before the setters, which read forwardAmount and turnAmount from facing.
        if (Owner.gait.running && Owner.sprint.sprintEnabled && Owner.firstPersonPace.usingAnimator)
        {
            Owner.facing.sprint();
        }

        bool isFlying = Owner.flight.isFlying;
        setForward(Owner.animator, isFlying);
        setTurn(Owner.animator, isFlying);
        setDirection(Owner.animator);
        setState(Owner.animator, isFlying);
        setJump(Owner.animator);
        setLeg(Owner.animator);
        bool walks = Owner.footing.playerOnGround && Owner.heading.moveInput != Vector3.Zero;
        // The three factors count only while he walks on the ground; standing or in the air the
        // pace is 1. His own time scales both cases.
        Owner.animator.Speed = (walks ? animSpeedMultiplier * Owner.wading.slowdown * findPaceBetween(Owner.animator) : 1f) * Owner.ownTime;
    }

    /// <summary>Halfway between a step ahead and one to the side lies a shorter one: there the legs go quicker.</summary>
    private float findPaceBetween(Animator target)
    {
        if (!target.IsInState("Strafing") && !target.IsInState("Crouched Strafing") && !target.IsInState("On Guard"))
        {
            return 1f;
        }

        var way = new Vector2(target.GetFloat("Horizontal"), target.GetFloat("Vertical"));
        float length = way.Length();
        // Straight ahead (0, 1) gives 1, the diagonal (1, 1) gives 2 / 1.41, about 1.41. Close to
        // zero the ratio would jump about or divide by zero, so it stays 1.
        return length > 0.1f ? (MathF.Abs(way.X) + MathF.Abs(way.Y)) / length : 1f;
    }

    /// <summary>While one hand still reaches for it, or holds it alone, the other has nothing to hold.</summary>
    private bool hasTakenWeapon =>
        Owner.weaponsManager?.hands.held.leading is not ({ carrying: false } or { usingWeaponAsOneHandWield: true });

    private void setState(Animator target, bool isFlying)
    {
        float deltaTime = stepTime;
        bool aiming = Owner.aim.isPlayerAiming();
        // Turns true once there has been no input for more than half a second, and false again
        // with the next push.
        target.SetBool("Last Time Input Pressed", Time.Now > lastTimeInput + 0.5f);
        // In flight the override isn't even asked, so it can only run out in a later call on foot
        // or in the air without flying.
        target.SetBool("OnGround", isFlying || isOnGroundForAnimation());
        target.SetBool("Crouch", Owner.posture.crouching);
        // Without the pace taken from the animator he strafes as well, but on the plane he doesn't
        // strafe in either case.
        target.SetBool("Strafe Mode Active",
            (Owner.facing.strafeModeActive || !Owner.firstPersonPace.usingAnimator) && !Owner.plane.isOnPlane);
        target.SetBool("Moving", Owner.heading.isMoving);
        target.SetBool("Movement Input Active", Owner.playerUsingInput);
        target.SetBool("Movement Relative To Camera",
            Owner.perspective.lockedCameraActive && Owner.perspective.useRelativeMovementToLockedCamera);
        // Where there is no leading weapon, hasTakenWeapon is true, as its pattern matches only an
        // existing one. The armed claim then decides alone.
        target.SetBool("Carrying Weapon", !Owner.activity.isFree(claims.armed) && hasTakenWeapon);
        target.SetBool("Aiming Mode Active",
            aiming && !Owner.aim.usingFreeFireMode && !Owner.aim.checkToKeepWeaponAfterAimingWeaponFromShooting);
        target.SetFloat("Movement ID", aiming ? 1f : 0f, Damping, deltaTime);
        // The plane goes before tank controls: 2, 1, or 0 for neither. Damping lets the value
        // slide through those between.
        target.SetFloat("Player Mode ID", Owner.plane.isOnPlane ? 2f : tankModeActive ? 1f : 0f, Damping, deltaTime);
        // The faster value needs both strafing and running. This property changes at once, while
        // the animator's copy follows by strafeLerpSpeed.
        currentMovementSpeed = Owner.facing.strafeModeActive && Owner.gait.running ? defaultStrafeRunSpeed : defaultStrafeWalkSpeed;
        target.SetFloat("Movement Speed", currentMovementSpeed, strafeLerpSpeed, deltaTime);
    }

    /// <summary>Who aims and faces the camera walks by the stick's directions instead, see <see cref="setDirection"/>.</summary>
    private void setForward(Animator target, bool isFlying)
    {
        // Aiming stops the forward value except on the plane, or when he aims freely without
        // looking along the camera. In flight it is zero in each case.
        if (!isFlying && (Owner.plane.isOnPlane || !Owner.aim.isPlayerAiming()
            || (!Owner.facing.lookInCameraDirectionActive && Owner.aim.aimsFreely)))
        {
            // After a leap the slide counts instead of the stick: a slide of 2.5 gives 0.5, and 5
            // or more gives 1.
            float forward = Owner.pushes.hasLeapt
                ? MathF.Min(Owner.pushes.slide.Length() / FullRun, 1f) : Owner.facing.forwardAmount * Owner.wayAhead.paceAhead;
            target.SetFloat("Forward", forward, Damping, stepTime);
        }
        else
        {
            target.SetFloat("Forward", 0f);
        }
    }

    private void setTurn(Animator target, bool isFlying)
    {
        bool aiming = Owner.aim.isPlayerAiming();
        bool isTank = Owner.perspective.isTankModeActive();
        // Aiming suspends the tank mode for the animator, so Turn can follow turnAmount again. The
        // check below still uses isTank, which aiming doesn't change.
        tankModeActive = isTank && !aiming;
        if (!isTank && Owner.firstPersonPace.usingAnimator)
        {
            Owner.facing.keepFromTurningOnTheSpot();
        }

        if (isFlying || tankModeActive || !Owner.firstPersonPace.usingAnimator)
        {
            target.SetFloat("Turn", 0f);
        }
        else
        {
            target.SetFloat("Turn", Owner.facing.turnAmount, Damping, stepTime);
        }
    }

    private bool isOnGroundForAnimation()
    {
        if (!overrideOnGroundAnimatorValueActive)
        {
            return Owner.footing.playerOnGround;
        }

        // The call that finds the time run out still answers true; from the next one on, the
        // footing decides.
        overrideOnGroundAnimatorValueActive = Time.Now <= lastTimeOverrideOnGroundAnimator + overrideOnGrounDuration;
        return true;
    }

    private void setDirection(Animator target)
    {
        float horizontal = Owner.stick.horizontalInput, vertical = Owner.stick.verticalInput;
        if (Owner.perspective.lockedCameraActive && Owner.perspective.useRelativeMovementToLockedCamera)
        {
            Transform locked = Owner.heading.currentLockedCameraTransform.OrNull() ?? view;
            currentLockedInput = ((Owner.stick.verticalInput * locked.Forward) + (Owner.stick.horizontalInput * locked.Right))
                * Owner.gait.walkSpeed;
            // Seen from the character, X is aside and Z ahead. If he faces the camera, stick up at
            // walkSpeed 1 becomes about -1 ahead, so he steps backwards.
            Vector3 lockedMove = Transform.ToLocalDirection(currentLockedInput);
            horizontal = lockedMove.X;
            vertical = lockedMove.Z;
        }
        else if (tankModeActive && Owner.gait.running && Owner.sprint.sprintEnabled)
        {
            // Running under tank controls turns a full push of 1 into 2.
            vertical *= 2f;
        }

        target.SetFloat("Horizontal", horizontal * Owner.wayAhead.paceAhead, inputLerpSpeed, stepTime);
        target.SetFloat("Vertical", vertical * Owner.wayAhead.paceAhead, inputLerpSpeed, stepTime);
    }

    private void setJump(Animator target)
    {
        if (Owner.footing.playerOnGround)
        {
            // On the ground Jump keeps the last value it had in the air.
            return;
        }

        if (Owner.floating.gravityPowerActive || Owner.floating.isPlayerOnFFOrZeroGravityModeOn())
        {
            target.SetFloat("Jump", 0f);
        }
        else
        {
            // Positive while rising, negative while falling. Half the step time makes it follow
            // more slowly than the other values.
            target.SetFloat("Jump", Vector3.Dot(body.Velocity, Transform.Up), Damping, stepTime * 0.5f);
        }
    }

    /// <summary>A jump leaves from the leg that is in front.</summary>
    private void setLeg(Animator target)
    {
        // With the offset of 0.2, a cycle at 0.7 becomes 0.9 and gives -1, while 0.9 wraps round
        // to 0.1 and gives 1. Standing still, forwardAmount brings the result to 0.
        float cycle = Maths.Repeat(target.NormalizedTime(baseLayerIndex) + runCycleLegOffset, 1f);
        float leg = (cycle < 0.5f ? 1f : -1f) * Owner.facing.forwardAmount;
        if (Owner.footing.playerOnGround)
        {
            target.SetFloat("JumpLeg", leg);
        }
        else if (Owner.floating.isPlayerOnFFOrZeroGravityModeOn())
        {
            // The leg is picked once and then drifts toward a full 1 or -1, so the running cycle
            // can't swap legs while he floats. In a plain jump no branch applies, and JumpLeg
            // stays as it was on the ground.
            currentJumpLeg = currentJumpLeg == 0f ? leg : currentJumpLeg;
            currentJumpLeg = Maths.Lerp(currentJumpLeg, Maths.Sign(currentJumpLeg), stepTime * 0.5f);
            target.SetFloat("JumpLeg", currentJumpLeg);
        }
        else if (Owner.floating.gravityPowerActive)
        {
            target.SetFloat("JumpLeg", currentJumpLeg, Damping, stepTime * 0.5f);
        }
    }
}
