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

    private bool originalLookAlwaysInCameraDirection;
    private bool lookInCameraDirection;
    private double lastTimePlayerUserInput;

    /// <summary>Radians to where the character wants to go.</summary>
    public float turnAmount { get; private set; }

    public float forwardAmount { get; private set; }

    public bool lookInCameraDirectionActive { get; private set; }

    public bool strafeModeActive { get; private set; }

    public void setLookAlwaysInCameraDirectionState(bool state) => lookAlwaysInCameraDirection = state;

    public void setOriginalLookAlwaysInCameraDirectionState() => lookAlwaysInCameraDirection = originalLookAlwaysInCameraDirection;

    public void setLookInCameraDirectionIfLookingAtTargetState(bool state) => lookInCameraDirectionIfLookingAtTarget = state;

    public void setLookOnlyIfMovingState(bool state) => lookOnlyIfMoving = state;

    public void setLookInCameraDirectionState(bool state) => lookInCameraDirection = state;

    public bool hasToLookInCameraDirection() =>
        (lookAlwaysInCameraDirection || (lookInCameraDirectionIfLookingAtTarget && (Owner.playerCameraManager.OrNull()?.isPlayerLookingAtTarget() ?? false)))
        && Owner.lookInCameraDirectionOnFreeFireActive && Owner.playerOnGround;

    public bool isLookingInCameraDirection() =>
        (Owner.isPlayerAiming() && Owner.hasToLookInCameraDirectionOnFreeFire()) || lookInCameraDirectionActive || Owner.firstPersonActive;

    internal void rememberStart() => originalLookAlwaysInCameraDirection = lookAlwaysInCameraDirection;

    internal void update()
    {
        lookInCameraDirectionActive = hasToLookInCameraDirection() && !Owner.crouching;
        strafeModeActive = (lookInCameraDirectionActive || (Owner.playerIsAiming && Owner.lookInCameraDirectionOnFreeFireActive)) && Owner.playerOnGround;
    }

    internal void turn()
    {
        setTurnAndForwardAmount();
        if (Owner.characterRotatingToSurface)
        {
            return;
        }

        lookCameraDirection();
        addExtraRotation();
    }

    internal void sprint() => forwardAmount *= 2f;

    /// <summary>A strafing character shuffles to the camera's direction only once it stands.</summary>
    internal void keepFromTurningOnTheSpot()
    {
        if (strafeModeActive && ((lookAlwaysInCameraDirection && lookOnlyIfMoving && !Owner.isPlayerAiming()) || Owner.isPlayerUsingInput()))
        {
            turnAmount = 0f;
            lastTimePlayerUserInput = Time.Now;
        }

        if (lastTimePlayerUserInput > 0f)
        {
            if (Owner.isPlayerMoving(0f))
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
        Vector3 local = Transform.ToLocalDirection(Owner.moveInput);
        turnAmount = Owner.moveInput == Vector3.Zero ? 0f : MathF.Atan2(local.X, local.Z);
        if (!Owner.isPlayerMovingOn3dWorld())
        {
            turnAmount = Owner.plane.chooseTurn(turnAmount);
            Owner.plane.answerVerticalInput();
        }

        forwardAmount = Owner.lockedCameraActive ? local.Z : Maths.Clamp(local.Z, -Owner.walkSpeed, Owner.walkSpeed);
    }

    private void lookCameraDirection()
    {
        if (!Owner.usingAnimator)
        {
            if (Owner.flyModeActive)
            {
                Owner.flight.turnAboutMiddle(cameraRig.Rotation);
            }
            else if (!Owner.characterRotatingToSurface)
            {
                Transform.Rotation = cameraRig.Rotation;
            }

            return;
        }

        bool aiming = Owner.isPlayerAiming();
        bool floating = Owner.isPlayerOnFFOrZeroGravityModeOn();
        bool looking = (aiming && Owner.lookInCameraDirectionOnFreeFireActive) || lookInCameraDirection || lookInCameraDirectionActive;
        // Whoever lies, or is held, doesn't look round.
        if (Owner.canMove && (Owner.playerOnGround ? looking : aiming && !Owner.usingFreeFireMode && !floating))
        {
            turnToCamera(aiming);
        }

        if (floating && !Owner.playerOnGround && !Owner.firstPersonActive && !Owner.characterRotatingToSurface)
        {
            Owner.floating.turnToFloat();
        }
    }

    private void turnToCamera(bool aiming)
    {
        Vector3 cameraForward = cameraRig.Forward;
        Vector3 flat = cameraForward.OnPlane(Transform.Up).Normalized();
        Quaternion target = Rotation.Look(flat, Transform.Up);
        bool allowed = aiming || !(lookAlwaysInCameraDirection && lookOnlyIfMoving) || Owner.isPlayerUsingInput();
        float speed = aimTurnSpeed;
        if (Maths.Angle(cameraForward, Transform.Forward) < MathF.Abs(thresholdAngleDifference))
        {
            turnAmount = Maths.MoveTowards(turnAmount, 0f, 2f * stepTime);
        }
        else if (allowed)
        {
            speed = autoTurnSpeed;
            Vector3 local = Transform.ToLocalDirection(flat);
            turnAmount += MathF.Atan2(local.X, local.Z) * Maths.RadiansToDegrees * 0.01f * 6f;
        }

        if (rotateDirectlyTowardCameraOnStrafe)
        {
            turnAmount = 0f;
        }

        if (allowed)
        {
            Transform.Rotation = Rotation.Lerp(Transform.Rotation, target, speed * stepTime);
        }
    }

    /// <summary>Helps the turning animation, so that the character answers the stick at once.</summary>
    private void addExtraRotation()
    {
        bool facesCamera = (Owner.isPlayerAiming() && Owner.lookInCameraDirectionOnFreeFireActive) || lookInCameraDirectionActive;
        bool canTurn = !Owner.isPlayerMovingOn3dWorld() || !Owner.isPlayerOnFFOrZeroGravityModeOn() || Owner.playerOnGround;
        // In flight the body lies, and would roll.
        if (!Owner.usingAnimator || facesCamera || !canTurn || Owner.flyModeActive)
        {
            return;
        }

        float rate = Maths.Lerp(stationaryTurnSpeed, movingTurnSpeed, forwardAmount);
        float turn = Owner.isTankModeActive() ? tankModeRotationSpeed * Owner.horizontalInput : turnAmount;
        if (turn != 0f)
        {
            Transform.Turn(Vector3.UnitY, rate * turn * 1.5f * stepTime);
        }
    }
}
