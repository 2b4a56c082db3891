/*
 * Turns the stick into motion while zero gravity or free floating is on. Both mode switches store
 * their flag, push him off if the mode begins now, and go through changeFloating, which settles
 * the ground check, the claim on his activity and the hold on gravity by reading those flags; so
 * the flag has to be stored first. While afloat, floatVelocity blends the velocity towards the
 * stick and turnToFloat follows the camera. The modes share one boost flag, one vertical movement
 * flag and one ground check pause.
 */
namespace Tarnwick.Game;

/// <summary>Moving without gravity.</summary>
public sealed class characterFloating : characterPart
{
    public float zeroGravityMovementSpeed;
    public float zeroGravityControlSpeed;
    public float zeroGravityLookCameraSpeed;
    public float zeroGravitySpeedMultiplier = 1.4f;
    public bool pushPlayerWhenZeroGravityModeIsEnabled;
    public float pushZeroGravityEnabledAmount;
    public bool canMoveVerticallyOnZeroGravity;
    /// <summary>
    /// Decides whether climbing is added to the usual movement or takes the place of forward and
    /// back; see floatVelocity.
    /// </summary>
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

    /// <summary>Metres a second. Whoever wants to move on and is no faster is caught.</summary>
    private const float Caught = 0.3f;

    /// <summary>Metres a second squared by which he slips past the edge that holds him.</summary>
    private const float Slip = 8f;

    /// <summary>
    /// Cleared at each change of mode, so that a climb begun in one doesn't carry over into the
    /// next.
    /// </summary>
    private bool movingVertically;

    /// <summary>
    /// While true, characterFooting finds the ground but doesn't let him stand on it. It is set
    /// only while an active mode asks for it, and ending a mode clears it.
    /// </summary>
    internal bool checkOnGroundStatePausedFFOrZG { get; private set; }

    /// <summary>
    /// Not one of the two floating modes: it makes characterFooting skip its search and count him
    /// as off the ground.
    /// </summary>
    public bool gravityPowerActive { get; private set; }

    public bool zeroGravityModeOn { get; private set; }

    public bool freeFloatingModeOn { get; private set; }

    public bool movementSpeedIncreased { get; private set; }

    public void setGravityPowerActiveState(bool state) => gravityPowerActive = state;

    public bool isGravityPowerActive() => gravityPowerActive;

    [ActsOnce]
    public void setZeroGravityModeOnState(bool state)
    {
        // Must be worked out before the flag is overwritten, or it would never be true. Calling
        // again with true gives no second push.
        bool begins = state && !zeroGravityModeOn && !Owner.comeback.goesOnFloating();
        zeroGravityModeOn = state;
        if (begins && pushPlayerWhenZeroGravityModeIsEnabled)
        {
            Owner.pushes.useJumpPlatform(Transform.Up * pushZeroGravityEnabledAmount, ForceMode.Impulse);
        }

        changeFloating(state);
        // Without this the boost and its camera view would outlast the mode.
        if (movementSpeedIncreased && !state)
        {
            changeZeroGravityMovementVelocity(false);
        }

        Owner.IKSystemManager?.setIKBodyState(state, "Zero Gravity Mode");
        setFootStepManagerState(state);
    }

    [ActsOnce]
    public void setfreeFloatingModeOnState(bool state)
    {
        bool begins = state && !freeFloatingModeOn && !Owner.comeback.goesOnFloating();
        freeFloatingModeOn = state;
        if (begins)
        {
            // Unlike zero gravity there is no switch for this push, and it is a Force, not an
            // Impulse, so the two amounts can't be compared.
            Owner.pushes.useJumpPlatform(Transform.Up * pushFreeFloatingModeEnabledAmount, ForceMode.Force);
        }

        changeFloating(state);
        // Clears the boost on entering as well as on leaving, so a boost from zero gravity has to
        // be asked for again.
        changeFreeFloatingMovementVelocity(false);
        Owner.IKSystemManager?.setIKBodyState(state, "Free Floating Mode");
        setFootStepManagerState(state);
    }

    public void setPushPlayerWhenZeroGravityModeIsEnabledState(bool state) => pushPlayerWhenZeroGravityModeIsEnabled = state;

    public bool isPlayerOnZeroGravityMode() => zeroGravityModeOn;

    public bool isPlayerOnFreeFloatingMode() => freeFloatingModeOn;

    public bool isPlayerOnFFOrZeroGravityModeOn() => zeroGravityModeOn || freeFloatingModeOn;

    /// <summary>Nothing is below the feet, and nothing draws them down.</summary>
    internal bool isAdrift => isPlayerOnFFOrZeroGravityModeOn() && !Owner.footing.playerOnGround;

    public bool isPauseCheckOnGroundStateZGActive() => pauseCheckOnGroundStateZG;

    public void setCheckOnGrundStatePausedFFOrZGState(bool state) =>
        checkOnGroundStatePausedFFOrZG = state && looksForNoGround;

    /// <summary>True silences the footsteps.</summary>
    public void setFootStepManagerState(bool state)
    {
        if (state)
        {
            Owner.stepManager?.enableOrDisableFootStepsComponents(false);
        }
        else
        {
            Owner.stepManager?.enableOrDisableFootStepsWithDelay(true, 0f);
        }
    }

    public void inputSetMoveVerticallyState(bool state)
    {
        // Letting go is accepted even when input is blocked or the mode is over; otherwise he
        // would keep climbing. Only a press has to pass the checks.
        if (!state || (Owner.canAnswerInput() && isPlayerOnFFOrZeroGravityModeOn()
            && canMoveVertically && Owner.plane.isPlayerMovingOn3dWorld()))
        {
            movingVertically = state;
        }
    }

    public void inputSetChangeZeroGravityMovementSpeeState(bool state)
    {
        // A press needs input and the mode, a release only a running boost, so it ends even while
        // input is blocked, and a release without a boost leaves the camera alone.
        if (state ? Owner.canAnswerInput() && zeroGravityModeOn : movementSpeedIncreased)
        {
            changeZeroGravityMovementVelocity(state);
        }
    }

    public void changeZeroGravityMovementVelocity(bool value)
    {
        Owner.playerCameraManager?.changeCameraFov(value);
        movementSpeedIncreased = value;
    }

    public void inputSetChangeFreeFloatingMovementSpeeState(bool state)
    {
        if (state ? Owner.canAnswerInput() && freeFloatingModeOn : movementSpeedIncreased)
        {
            changeFreeFloatingMovementVelocity(state);
        }
    }

    /// <summary>One key boosts both: whichever mode hears first that it is let go, neither goes on.</summary>
    public void changeFreeFloatingMovementVelocity(bool value) => changeZeroGravityMovementVelocity(value);

    public bool isMovementSpeedIncreased() => movementSpeedIncreased;

    /// <summary>
    /// Each mode answers only to its own setting: with zero gravity on and only the free floating
    /// pause set, this is false.
    /// </summary>
    private bool looksForNoGround =>
        (zeroGravityModeOn && pauseCheckOnGroundStateZG) || (freeFloatingModeOn && pauseCheckOnGroundStateFF);

    private bool canMoveVertically =>
        (zeroGravityModeOn && canMoveVerticallyOnZeroGravity) || (freeFloatingModeOn && canMoveVerticallyOnFreeFloating);

    private bool canMoveVerticallyAndHorizontal =>
        (zeroGravityModeOn && canMoveVerticallyAndHorizontalZG) || (freeFloatingModeOn && canMoveVerticallyAndHorizontalFF);

    /// <summary>
    /// The argument tells what has just changed, but the claim and gravity go by whether either
    /// mode is still on: ending one while the other runs keeps him weightless.
    /// </summary>
    private void changeFloating(bool state)
    {
        if (!state)
        {
            checkOnGroundStatePausedFFOrZG = false;
        }
        else if (!Owner.footing.playerOnGround)
        {
            pauseGroundCheckWhileFloating();

            // In a loaded game he is afloat already, and never takes off.
            Owner.playerCameraManager?.onGroundOrOnAir(false);
        }

        movingVertically = false;
        Owner.activity.occupations.request(nameof(changeFloating), isPlayerOnFFOrZeroGravityModeOn() ? claims.climbing : claims.none);
        if (isPlayerOnFFOrZeroGravityModeOn())
        {
            Owner.mainRigidbody?.HoldGravity(this, Vector3.Zero);
        }
        else
        {
            Owner.mainRigidbody?.ReleaseGravity(this);
        }

        Owner.fall.setLastTimeFalling();
    }

    /// <summary>
    /// Can only add the pause, never lift one that is already there.
    /// </summary>
    internal void pauseGroundCheckWhileFloating() =>
        checkOnGroundStatePausedFFOrZG |= looksForNoGround;

    internal void moveVertically(bool state) => movingVertically = state;

    /// <summary>
    /// Moves the velocity a fraction of the way to the wanted one. From rest, with a full stick,
    /// movement speed 5, boost 1.4 and control speed 5, a step of 0.02 s blends by 0.1 towards 7
    /// and gives 0.7. Without a stick the target is zero, so the same blend brakes him.
    /// </summary>
    internal Vector3 floatVelocity(Vector3 velocity)
    {
        Vector3 move = Owner.heading.moveInput;
        if (movingVertically)
        {
            // The walk speed is already in moveInput, so only the climb and the sideways part are
            // multiplied by it here.
            Vector3 climb = cameraRig.Up * Owner.stick.verticalInput;
            move = canMoveVerticallyAndHorizontal ? Owner.heading.moveInput + (climb * Owner.gait.walkSpeed)
                : (climb + (view.Right * Owner.stick.horizontalInput)) * Owner.gait.walkSpeed;
        }

        if (zeroGravityModeOn)
        {
            velocity = Maths.Lerp(
                velocity, move * (zeroGravityMovementSpeed * (movementSpeedIncreased ? zeroGravitySpeedMultiplier : 1f)),
                stepTime * zeroGravityControlSpeed);
        }

        if (freeFloatingModeOn)
        {
            velocity = Maths.Lerp(
                velocity, move * (freeFloatingMovementSpeed * (movementSpeedIncreased ? freeFloatingSpeedMultiplier : 1f)),
                stepTime * freeFloatingControlSpeed);
        }

        // No stick means no way to be caught on, and no direction to look along. The slip comes
        // after the blend, which would otherwise weaken it; 8 over 0.02 s adds 0.16 metres a
        // second.
        return move == Vector3.Zero ? velocity : velocity + (slipPastEdge(move) * stepTime);
    }

    /// <summary>With his head below a lintel, or his feet behind a rail, he would hang there: the end that is free leads him out.</summary>
    private Vector3 slipPastEdge(Vector3 move)
    {
        Vector3 way = move.Normalized(), up = Transform.Up;
        // Asks the body's real velocity, not the wanted one, since only that shows whether
        // something stops him.
        if (Vector3.Dot(body.Velocity, way) > Caught)
        {
            return Vector3.Zero;
        }

        // With height 1.8 and radius 0.3 the looks start 1.5 and 0.3 above his position. Only the
        // head blocked sends him down, only the feet up; both blocked is a wall, and then nothing
        // pushes.
        bool isHeadCaught = isBlocked(shape.Height - shape.Radius), areFeetCaught = isBlocked(shape.Radius);
        return isHeadCaught == areFeetCaught ? Vector3.Zero : up * (isHeadCaught ? -Slip : Slip);

        bool isBlocked(float height) =>
            Physics.Look(Transform.Position + (up * height), way, out _, shape.Height, Owner.footing.layer);
    }

    /// <summary>Whoever flies lies along his way instead: turned both ways in each step he would rise.</summary>
    internal void turnToFloat()
    {
        if (Owner.flight.flyModeActive)
        {
            return;
        }

        // Aiming takes the camera's rotation at once, for a blend would lag behind the aim.
        // Otherwise he turns gradually, and in a flat world not at all.
        if (Owner.aim.isPlayerAiming())
        {
            Transform.Rotation = cameraRig.Rotation;
        }
        else if (Owner.plane.isPlayerMovingOn3dWorld())
        {
            Transform.Rotation = Rotation.Lerp(Transform.Rotation, cameraRig.Rotation, zeroGravityLookCameraSpeed * stepTime);
        }
    }
}
