/*
 * Brings the body to a wanted velocity by pushing it: addNoAnimatorForce works out a target, takes
 * off the velocity the body already has, and applies a limited part of the difference. On the
 * ground the target follows the stick at the speed that chooseNoAnimatorSpeed picks; in the air it
 * has one speed of its own, and leaveSlope trims the push. checkAnimatorIsEnabled decides
 * usingAnimator, which falling and flying also read to tell which way of moving applies. The
 * setters scale speeds from the copy that rememberStart takes, so that copy has to exist before
 * the first of them is called.
 */
namespace Tarnwick.Game;

/// <summary>First person has no legs to follow: forces bring the body to its speed.</summary>
public sealed class characterFirstPersonPace : characterPart
{
    /// <summary>
    /// Read only when checkAnimatorIsEnabled runs, so a change shows at its next call.
    /// </summary>
    public bool usingAnimatorInFirstMode;

    /// <summary>Multiplies all speeds on the ground below.</summary>
    public float noAnimatorSpeed;
    public float noAnimatorWalkMovementSpeed;
    public float noAnimatorRunMovementSpeed;
    public float noAnimatorCrouchMovementSpeed;
    public float noAnimatorRunCrouchMovementSpeed;
    public float noAnimatorStrafeMovementSpeed;
    public float noAnimatorWalkBackwardMovementSpeed;
    public float noAnimatorRunBackwardMovementSpeed;
    public float noAnimatorCrouchBackwardMovementSpeed;
    public float noAnimatorRunCrouchBackwardMovementSpeed;
    public float noAnimatorStrafeBackwardMovementSpeed;
    public bool noAnimatorCanRun;
    public bool noAnimatorCanRunBackwards;
    /// <summary>
    /// Isn't multiplied by noAnimatorSpeed. Fall damage also uses it, as the most that level pace
    /// can add to a landing.
    /// </summary>
    public float noAnimatorAirSpeed = 11f;

    /// <summary>The most that the velocity changes in one step of 0.02 s; 0 never moves.</summary>
    public float maxVelocityChange;

    /// <summary>Metres within which feet in the air feel a slope ahead.</summary>
    private const float ReachOfFeet = 0.2f;

    /// <summary>All values as the level had them.</summary>
    private characterFirstPersonPace? atStart;
    /// <summary>
    /// Outlives the step: when a run is refused, the speed chosen last still counts for that step.
    /// </summary>
    private float noAnimatorCurrentMovementSpeed;

    /// <summary>
    /// Until rememberStart has run this is the live object, so factors pile up: 4 halved twice
    /// gives 1. Afterwards it gives 2 both times.
    /// </summary>
    private characterFirstPersonPace original => atStart ?? this;

    /// <summary>The animation moves the character; in first person forces do, and the animation only shows it to others.</summary>
    public bool usingAnimator { get; private set; } = true;

    /// <summary>Told by the camera whenever the view changes.</summary>
    public void checkAnimatorIsEnabled(bool state)
    {
        // True for state means first person. A missing or disabled animator gives false in either
        // view, so forces take over there too.
        usingAnimator = (!state || usingAnimatorInFirstMode) && Owner.animator is { Enabled: true };
        Owner.stepManager?.changeFootStespType(usingAnimator);
    }

    public void setNoAnimatorWalkMovementSpeed(float newValue, bool setOriginalValue) =>
        noAnimatorWalkMovementSpeed = scaled(original.noAnimatorWalkMovementSpeed, newValue, setOriginalValue);

    public void setNoAnimatorRunMovementSpeed(float newValue, bool setOriginalValue) =>
        noAnimatorRunMovementSpeed = scaled(original.noAnimatorRunMovementSpeed, newValue, setOriginalValue);

    public void setNoAnimatorCrouchMovementSpeed(float newValue, bool setOriginalValue) =>
        noAnimatorCrouchMovementSpeed = scaled(original.noAnimatorCrouchMovementSpeed, newValue, setOriginalValue);

    public void setNoAnimatorStrafeMovementSpeed(float newValue, bool setOriginalValue) =>
        noAnimatorStrafeMovementSpeed = scaled(original.noAnimatorStrafeMovementSpeed, newValue, setOriginalValue);

    public void setNoAnimatorWalkBackwardMovementSpeed(float newValue, bool setOriginalValue) =>
        noAnimatorWalkBackwardMovementSpeed = scaled(original.noAnimatorWalkBackwardMovementSpeed, newValue, setOriginalValue);

    public void setNoAnimatorRunBackwardMovementSpeed(float newValue, bool setOriginalValue) =>
        noAnimatorRunBackwardMovementSpeed = scaled(original.noAnimatorRunBackwardMovementSpeed, newValue, setOriginalValue);

    public void setNoAnimatorCrouchBackwardMovementSpeed(float newValue, bool setOriginalValue) =>
        noAnimatorCrouchBackwardMovementSpeed = scaled(original.noAnimatorCrouchBackwardMovementSpeed, newValue, setOriginalValue);

    public void setNoAnimatorStrafeBackwardMovementSpeed(float newValue, bool setOriginalValue) =>
        noAnimatorStrafeBackwardMovementSpeed = scaled(original.noAnimatorStrafeBackwardMovementSpeed, newValue, setOriginalValue);

    /// <summary>All eight at once, as factors of what they were at the start.</summary>
    public void setNoAnimatorGeneralMovementSpeed(float newValue, bool setOriginalValue)
    {
        // The two speeds for running while crouched aren't among these and keep their values.
        setNoAnimatorWalkMovementSpeed(newValue, setOriginalValue);
        setNoAnimatorRunMovementSpeed(newValue, setOriginalValue);
        setNoAnimatorCrouchMovementSpeed(newValue, setOriginalValue);
        setNoAnimatorStrafeMovementSpeed(newValue, setOriginalValue);
        setNoAnimatorWalkBackwardMovementSpeed(newValue, setOriginalValue);
        setNoAnimatorRunBackwardMovementSpeed(newValue, setOriginalValue);
        setNoAnimatorCrouchBackwardMovementSpeed(newValue, setOriginalValue);
        setNoAnimatorStrafeBackwardMovementSpeed(newValue, setOriginalValue);
    }

    public void setNoAnimatorCanRunState(bool newState, bool setOriginalValue) =>
        noAnimatorCanRun = setOriginalValue ? original.noAnimatorCanRun : newState;

    /// <summary>
    /// With setOriginalValue the factor is ignored. Otherwise a start of 4 and a factor of 1.5 give
    /// 6, however often it is set.
    /// </summary>
    private static float scaled(float start, float factor, bool setOriginalValue) => setOriginalValue ? start : start * factor;

    /// <summary>
    /// A shallow copy is enough, since only its numbers and flags are read. A second call would
    /// make the speeds of that moment the new start.
    /// </summary>
    internal void rememberStart() => atStart = (characterFirstPersonPace)MemberwiseClone();

    /// <summary>
    /// Doesn't ask usingAnimator itself, so the caller has to know that forces should move the
    /// body.
    /// </summary>
    internal void addNoAnimatorForce()
    {
        if (!Owner.footing.playerOnGround && (Owner.floating.isPlayerOnFFOrZeroGravityModeOn() || Owner.flight.isFlying))
        {
            // Whoever floats or flies does so alike in both views.
            return;
        }

        Vector3 up = Transform.Up;
        Vector3 target;
        if (Owner.footing.playerOnGround)
        {
            if (!Owner.heading.isMoving)
            {
                Owner.heading.stand();
            }

            // Has to come before the target, which multiplies by the speed set here.
            chooseNoAnimatorSpeed();
            target = (Owner.heading.moveInput
                * (noAnimatorSpeed * noAnimatorCurrentMovementSpeed * Owner.boost.slowdown * Owner.ownTime)).OnPlane(up);
            // Each limit works on what the one before has left, so the edge is judged by the speed
            // that remains after load and ceiling.
            target = Owner.wayAhead.stopAtEdge(Owner.headroom.stopUnderCeiling(Owner.load.holdBack(target)));
            Owner.wayAhead.rememberLegs(target);
        }
        else
        {
            // Keeps the body's own speed along up, so that the difference below leaves rising and
            // falling to jump and gravity.
            target = (Owner.heading.moveInput * noAnimatorAirSpeed) + Owner.ride.ownVelocity.Along(up);
        }

        // Who is thrown can't stop in the air.
        Vector3 change = target - Owner.ride.ownVelocity;
        // On a trajectory nothing changes. Whoever is thrown gets a share of the difference: with
        // an airControl of 2 and a step of 0.02 s, 4% a step. Otherwise the change is capped, and
        // the cap shrinks with the step, so shorter steps don't speed up the response.
        change = Owner.pushes.isOnTrajectory ? Vector3.Zero
            : Owner.pushes.isThrown ? change * (Owner.fall.airControl * stepTime)
                : change.ClampLength(maxVelocityChange * (stepTime / pace.UsualStep));
        body.AddForce(Owner.footing.playerOnGround ? change : leaveSlope(change), ForceMode.VelocityChange);
    }

    /// <summary>
    /// Nobody pushes himself up a mountain: takes from a push in the air what would press the body to a slope that is too steep to walk on.
    /// </summary>
    private Vector3 leaveSlope(Vector3 push)
    {
        Vector3 up = Transform.Up;
        // Feels only sideways, along the level part of the push, from one radius above the
        // character's position.
        bool isFound = Physics.FeelWide(
            shape, Transform.Position + (up * shape.Radius), shape.Radius * 0.9f,
            push.OnPlane(up), out RayHit hit, ReachOfFeet, Owner.footing.layer);
        if (!isFound || !Owner.footing.isTooSteep(Maths.Angle(hit.Normal, up)))
        {
            return push;
        }

        // The level direction out of the slope.
        Vector3 away = hit.Normal.OnPlane(up).Normalized();
        // The product is negative only for a push into the slope, and just that part goes. With
        // away (1, 0, 0), a push of (-3, 0, 2) becomes (0, 0, 2), while (3, 0, 2) stays whole.
        return push - (away * MathF.Min(0f, Vector3.Dot(push, away)));
    }

    /// <summary>
    /// Running outranks crouching, and crouching outranks a diagonal step.
    /// </summary>
    private void chooseNoAnimatorSpeed()
    {
        // Zero counts as forward, so a step straight to the side takes the forward speeds.
        bool backward = Owner.stick.verticalInput < 0f;
        if (Owner.gait.running)
        {
            if (!noAnimatorCanRun || (backward && !noAnimatorCanRunBackwards))
            {
                Owner.runKey.stopRun();
                return;
            }

            noAnimatorCurrentMovementSpeed = (Owner.posture.crouching, backward) switch
            {
                (true, true) => noAnimatorRunCrouchBackwardMovementSpeed,
                (true, false) => noAnimatorRunCrouchMovementSpeed,
                (false, true) => noAnimatorRunBackwardMovementSpeed,
                _ => noAnimatorRunMovementSpeed,
            };
        }
        else if (Owner.posture.crouching)
        {
            noAnimatorCurrentMovementSpeed = backward ? noAnimatorCrouchBackwardMovementSpeed : noAnimatorCrouchMovementSpeed;
        }
        else if (MathF.Abs(Owner.stick.verticalInput) > 0.5f && MathF.Abs(Owner.stick.horizontalInput) > 0.5f)
        {
            // Needs both axes past half: 0.7 and 0.7 is a diagonal, but 0 and 1 falls through to
            // the walking speed.
            noAnimatorCurrentMovementSpeed = backward ? noAnimatorStrafeBackwardMovementSpeed : noAnimatorStrafeMovementSpeed;
        }
        else
        {
            noAnimatorCurrentMovementSpeed = backward ? noAnimatorWalkBackwardMovementSpeed : noAnimatorWalkMovementSpeed;
        }
    }
}
