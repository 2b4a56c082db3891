/*
 * Works out how far the body has to turn and how fast it goes forward, and turns it. update()
 * decides whether the character faces the camera or strafes. turn() then derives turnAmount and
 * forwardAmount from the movement, lets the camera's direction change the turn, and adds rotation
 * of its own. sprint() and keepFromTurningOnTheSpot() alter those amounts afterwards, so they have
 * an effect only after turn(), which writes both anew.
 */
namespace Tarnwick.Game;

/// <summary>Turning the body: toward where it walks, or toward where the camera looks.</summary>
public sealed class characterFacing : characterPart
{
    /// <summary>Turn rates while standing and while at full speed.</summary>
    public float stationaryTurnSpeed = 180f;
    public float movingTurnSpeed = 200f;

    /// <summary>How fast the body turns to the camera: beyond the threshold angle, and within it.</summary>
    public float autoTurnSpeed = 2f;
    public float aimTurnSpeed = 10f;
    public float thresholdAngleDifference = 5f;

    /// <summary>Turn to the camera without a turning animation.</summary>
    public bool rotateDirectlyTowardCameraOnStrafe;
    public bool lookAlwaysInCameraDirection;
    public bool lookInCameraDirectionIfLookingAtTarget;
    public bool lookOnlyIfMoving;
    public float tankModeRotationSpeed;

    /// <summary>Degrees a second, for a blow or a throw.</summary>
    private const float Hurry = 900f;

    /// <summary>
    /// What setOriginalLookAlwaysInCameraDirectionState() goes back to. rememberStart() has to run
    /// before anything changes the setting, or the changed value is taken for the original.
    /// </summary>
    private bool originalLookAlwaysInCameraDirection;
    private bool lookInCameraDirection;
    /// <summary>
    /// Serves as a mark more than as a time: above 0, a strafing character has moved and may not
    /// turn on the spot until it stands; 0 lifts that.
    /// </summary>
    private double lastTimePlayerUserInput;

    /// <summary>Radians to where the character wants to go.</summary>
    public float turnAmount { get; private set; }

    [BeginsAnew("as the legs go now")] public float forwardAmount { get; private set; }

    [BeginsAnew("as the legs go now")] public bool lookInCameraDirectionActive { get; private set; }

    [BeginsAnew("as the legs go now")] public bool strafeModeActive { get; private set; }

    /// <summary>An AI has its eyes on somebody.</summary>
    internal bool followsEyes { private get; set; }

    public void setLookAlwaysInCameraDirectionState(bool state) => lookAlwaysInCameraDirection = state;

    public void setOriginalLookAlwaysInCameraDirectionState() => lookAlwaysInCameraDirection = originalLookAlwaysInCameraDirection;

    public void setLookInCameraDirectionIfLookingAtTargetState(bool state) => lookInCameraDirectionIfLookingAtTarget = state;

    public void setLookOnlyIfMovingState(bool state) => lookOnlyIfMoving = state;

    public void setLookInCameraDirectionState(bool state) => lookInCameraDirection = state;

    /// <summary>
    /// One of three reasons to look is enough, but free fire can veto it, and so does leaving the
    /// ground.
    /// </summary>
    public bool hasToLookInCameraDirection() =>
        (lookAlwaysInCameraDirection || followsEyes
            || (lookInCameraDirectionIfLookingAtTarget && (Owner.playerCameraManager?.lookingAtTarget ?? false)))
        && Owner.aim.lookInCameraDirectionOnFreeFireActive && Owner.footing.playerOnGround;

    public bool isLookingInCameraDirection() =>
        (Owner.aim.isPlayerAiming() && Owner.aim.hasToLookInCameraDirectionOnFreeFire())
        || lookInCameraDirectionActive || Owner.perspective.firstPersonActive;

    /// <summary>In each frame in which the body has to get there before the hands act; at once when they do.</summary>
    internal void hurryTo(Vector3 way, bool atOnce = false)
    {
        // The limit is per frame: 900 degrees a second make 15 degrees in a frame of 1/60 second.
        // At once allows 180, which covers any signed angle.
        float angle = Maths.SignedAngleOnPlane(Transform.Forward, way, Transform.Up), most = atOnce ? 180f : Time.Delta * Hurry;
        Transform.Turn(Vector3.UnitY, Maths.Clamp(angle, -most, most));
    }

    internal void rememberStart() => originalLookAlwaysInCameraDirection = lookAlwaysInCameraDirection;

    internal void update()
    {
        // Has to come before strafeModeActive, which builds on it. Crouching stops the look to the
        // camera, but an aiming character still strafes while it crouches.
        lookInCameraDirectionActive = hasToLookInCameraDirection() && !Owner.posture.crouching;
        strafeModeActive = (lookInCameraDirectionActive || (Owner.aim.playerIsAiming && Owner.aim.lookInCameraDirectionOnFreeFireActive))
            && Owner.footing.playerOnGround;
    }

    internal void turn()
    {
        // Runs even while the character is being rotated to a surface, so that the amounts stay
        // current although the body isn't turned here.
        setTurnAndForwardAmount();
        if (Owner.characterRotatingToSurface)
        {
            return;
        }

        lookCameraDirection();
        addExtraRotation();
    }

    /// <summary>
    /// Lifts forwardAmount over the walking limit set in turn(): 0.5 becomes 1.
    /// </summary>
    internal void sprint() => forwardAmount *= 2f;

    /// <summary>A strafing character shuffles to the camera's direction only once it stands.</summary>
    internal void keepFromTurningOnTheSpot()
    {
        // With both settings on and no aim, the turn is held back even without input.
        bool turnsOnlyWhenMoving = lookAlwaysInCameraDirection && lookOnlyIfMoving && !Owner.aim.isPlayerAiming();
        if (strafeModeActive && (turnsOnlyWhenMoving || Owner.stick.isPlayerUsingInput()))
        {
            turnAmount = 0f;
            lastTimePlayerUserInput = Time.Now;
        }

        if (lastTimePlayerUserInput > 0f)
        {
            // The hold outlasts the input for as long as the character still moves. The first call
            // that finds it standing clears the mark, and from the next one on turnAmount is left
            // alone.
            if (Owner.stick.isPlayerMoving(0f))
            {
                turnAmount = 0f;
            }
            else
            {
                lastTimePlayerUserInput = 0f;
            }
        }
    }

    internal void turnOnTheSpotAgain() => lastTimePlayerUserInput = 0f;

    private void setTurnAndForwardAmount()
    {
        Vector3 local = Transform.ToLocalDirection(Owner.heading.moveInput);
        // Measured from the body's own forward: 0 is straight ahead, about 1.57 a right angle to
        // the right, and negative values lie to the left.
        turnAmount = Owner.heading.moveInput == Vector3.Zero ? 0f : MathF.Atan2(local.X, local.Z);
        if (!Owner.plane.isPlayerMovingOn3dWorld())
        {
            turnAmount = Owner.plane.chooseTurn(turnAmount);
            Owner.plane.answerVerticalInput();
        }
        else if (Owner.load.hovering is { } thing && Owner.heading.moveInput == Vector3.Zero && Owner.footing.playerOnGround
            && Owner.control.canMove && !strafeModeActive)
        {
            // A standing character turns toward the thing instead, since without input there is no
            // direction to take the angle from.
            Vector3 way = Transform.ToLocalPoint(thing.place);
            turnAmount = MathF.Atan2(way.X, way.Z);
        }

        // Only the part of the movement along the body's forward counts, so it is negative for a
        // way that leads back. The locked camera lifts the walking limit.
        forwardAmount = Owner.perspective.lockedCameraActive ? local.Z : Maths.Clamp(local.Z, -Owner.gait.walkSpeed, Owner.gait.walkSpeed);
    }

    private void lookCameraDirection()
    {
        // Without the animator the body takes the camera's whole rotation at once, pitch included,
        // and none of the easing below applies.
        if (!Owner.firstPersonPace.usingAnimator)
        {
            if (Owner.flight.flyModeActive)
            {
                Owner.flight.turnAboutMiddle(cameraRig.Rotation);
            }
            else if (!Owner.characterRotatingToSurface)
            {
                Transform.Rotation = cameraRig.Rotation;
            }

            return;
        }

        bool aiming = Owner.aim.isPlayerAiming();
        bool floating = Owner.floating.isPlayerOnFFOrZeroGravityModeOn();
        // Enough on the ground only. In the air the body follows the camera just for a real aim,
        // not for free fire and not while floating.
        bool looking = (aiming && Owner.aim.lookInCameraDirectionOnFreeFireActive) || lookInCameraDirection || lookInCameraDirectionActive;
        // Whoever lies, or is held, doesn't look round.
        if (Owner.control.canMove && (Owner.footing.playerOnGround ? looking : aiming && !Owner.aim.usingFreeFireMode && !floating))
        {
            turnToCamera(aiming);
        }

        if (floating && !Owner.footing.playerOnGround && !Owner.perspective.firstPersonActive && !Owner.characterRotatingToSurface)
        {
            Owner.floating.turnToFloat();
        }
    }

    private void turnToCamera(bool aiming)
    {
        Vector3 cameraForward = cameraRig.Forward;
        // Looking up or down must not tip the body, so only the part of the camera's direction
        // level with its feet is used.
        Vector3 flat = cameraForward.OnPlane(Transform.Up).Normalized();
        Quaternion target = Rotation.Look(flat, Transform.Up);
        // An aim always turns the body. Otherwise, where it should look only when moving, it waits
        // for input.
        bool allowed = aiming || !(lookAlwaysInCameraDirection && lookOnlyIfMoving) || Owner.stick.isPlayerUsingInput();
        float speed = aimTurnSpeed;
        // Compares the camera's unflattened direction: a camera tilted 20 degrees down is beyond a
        // threshold of 5 even when the heading matches.
        if (Maths.Angle(cameraForward, Transform.Forward) < MathF.Abs(thresholdAngleDifference))
        {
            turnAmount = Maths.MoveTowards(turnAmount, 0f, 2f * stepTime);
        }
        else if (allowed)
        {
            speed = autoTurnSpeed;
            Vector3 local = Transform.ToLocalDirection(flat);
            // Adds to the turn from the movement, and in another scale: 30 degrees to the camera
            // add 30 * 0.01 * 6 = 1.8.
            turnAmount += MathF.Atan2(local.X, local.Z) * Maths.RadiansToDegrees * 0.01f * 6f;
        }

        // Clears the turn only after it was worked out, so the rotation below still happens while
        // the turn amount stays 0.
        if (rotateDirectlyTowardCameraOnStrafe)
        {
            turnAmount = 0f;
        }

        if (allowed)
        {
            // Covers a share of what is left in each step, so the turn slows toward its end: speed
            // 10 with steps of 0.02 seconds takes a fifth each time.
            Transform.Rotation = Rotation.Lerp(Transform.Rotation, target, speed * stepTime);
        }
    }

    /// <summary>Helps the turning animation, so that the character answers the stick at once.</summary>
    private void addExtraRotation()
    {
        bool facesCamera = (Owner.aim.isPlayerAiming() && Owner.aim.lookInCameraDirectionOnFreeFireActive) || lookInCameraDirectionActive;
        bool canTurn = !Owner.plane.isPlayerMovingOn3dWorld()
            || !Owner.floating.isPlayerOnFFOrZeroGravityModeOn() || Owner.footing.playerOnGround;
        // In flight the body lies, and would roll.
        if (!Owner.firstPersonPace.usingAnimator || facesCamera || !canTurn || Owner.flight.flyModeActive)
        {
            return;
        }

        // With the default rates, a forwardAmount of 0.5 gives 190.
        float rate = Maths.Lerp(stationaryTurnSpeed, movingTurnSpeed, forwardAmount);
        // In tank mode the stick alone steers, and the angle to the movement is ignored.
        float turn = Owner.perspective.isTankModeActive() ? tankModeRotationSpeed * Owner.stick.horizontalInput : turnAmount;
        if (turn != 0f)
        {
            // Standing, with a rate of 180 and a turn of 1 radian, this makes 270 degrees a
            // second, and less as the angle closes.
            Transform.Turn(Vector3.UnitY, rate * turn * 1.5f * stepTime);
        }
    }
}
