/*
 * Decides how far the body has to turn and turns it. setTurnAndForwardAmount derives turnAmount
 * and forwardAmount afresh from moveInput, so it has to come before lookCameraDirection, which
 * adjusts turnAmount and turns the body to the camera, and before addExtraRotation, which turns it
 * toward the movement and stands back when aiming has the body face the camera. On the 2.5D plane
 * two flags carry a turn on after the stick is released.
 */
namespace Tarnwick.Game;

/// <summary>Turning the body: toward where it walks, or toward where the camera looks.</summary>
public sealed partial class playerController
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
    public bool lookInCameraDirectionOnFreeFire = true;
    public bool crouchVerticalInput2_5dEnabled;
    public float tankModeRotationSpeed;

    private bool originalLookAlwaysInCameraDirection;
    private bool lookInCameraDirection;
    private bool rotatingPlayerIn2_5dToRight;
    private bool rotatingPlayerIn2_5dToRLeft;

    /// <summary>Radians to where the character wants to go.</summary>
    public float turnAmount { get; private set; }

    public float forwardAmount { get; private set; }

    public bool playerIsAiming { get; private set; }

    public bool lookInCameraDirectionActive { get; private set; }

    public bool lookInCameraDirectionOnFreeFireActive { get; private set; } = true;

    public bool strafeModeActive { get; private set; }

    public bool characterRotatingToSurface { get; private set; }

    public void setLookAlwaysInCameraDirectionState(bool state) => lookAlwaysInCameraDirection = state;

    public void setOriginalLookAlwaysInCameraDirectionState() => lookAlwaysInCameraDirection = originalLookAlwaysInCameraDirection;

    public void setLookInCameraDirectionIfLookingAtTargetState(bool state) => lookInCameraDirectionIfLookingAtTarget = state;

    public void setLookOnlyIfMovingState(bool state) => lookOnlyIfMoving = state;

    /// <summary>
    /// The next Move overwrites this with the request's lookAtTarget.
    /// </summary>
    public void setLookInCameraDirectionState(bool state) => lookInCameraDirection = state;

    private void setTurnAndForwardAmount()
    {
        Vector3 local = Transform.ToLocalDirection(moveInput);
        // Straight ahead is 0, right 1.57, left -1.57, and directly behind 3.14 in size.
        turnAmount = moveInput == Vector3.Zero ? 0f : MathF.Atan2(local.X, local.Z);
        if (lockedPlayerMovement == lockedPlayerMovementMode.world2_5d)
        {
            turnOn2_5dPlane();
        }

        // With a free camera, diagonal axes at walkSpeed 0.5 can make local.Z 0.71; the clamp
        // brings it back to 0.5.
        forwardAmount = lockedCameraActive ? local.Z : Maths.Clamp(local.Z, -walkSpeed, walkSpeed);
    }

    /// <summary>On the plane the character ends up facing one of its two ends, even when the stick is let go half way.</summary>
    private void turnOn2_5dPlane()
    {
        if (horizontalInput != 0f)
        {
            rotatingPlayerIn2_5dToRight = horizontalInput > 0f;
            rotatingPlayerIn2_5dToRLeft = horizontalInput < 0f;
        }

        // A full tilt needs no memory, as moveInput already turns the body. A tilt of 0.4 leaves
        // its flag set, and turnToward goes on after the release until 5 degrees or less remain.
        if (MathF.Abs(horizontalInput) == 1f)
        {
            rotatingPlayerIn2_5dToRight = false;
            rotatingPlayerIn2_5dToRLeft = false;
        }

        Vector3 right = (currentLockedCameraTransform.OrNull() ?? view).Right;
        if (rotatingPlayerIn2_5dToRight)
        {
            rotatingPlayerIn2_5dToRight = turnToward(right);
        }

        if (rotatingPlayerIn2_5dToRLeft)
        {
            rotatingPlayerIn2_5dToRLeft = turnToward(-right);
        }

        // Aiming with the stick tilted cancels the turn, so that walking the other way doesn't
        // swing the body round.
        if (isPlayerAiming() && horizontalInput != 0f)
        {
            turnAmount = 0f;
            rotatingPlayerIn2_5dToRight = false;
            rotatingPlayerIn2_5dToRLeft = false;
        }

        // Asks only when the stick contradicts the posture, so holding it down doesn't call crouch
        // again once the character is crouching.
        if (crouchVerticalInput2_5dEnabled && ((crouching && verticalInput > 0f) || (!crouching && verticalInput < 0f)))
        {
            crouch();
        }

        if (isPlayerOnFFOrZeroGravityModeOn())
        {
            movingVertically = rawAxisValues.Y != 0f;
        }
    }

    /// <summary>False once the body faces that way.</summary>
    private bool turnToward(Vector3 direction)
    {
        float angle = Maths.SignedAngle(Transform.Forward, direction, Transform.Up);
        bool turns = MathF.Abs(angle) > 5f;
        turnAmount = turns ? angle * Maths.DegreesToRadians : 0f;
        return turns;
    }

    private void lookCameraDirection()
    {
        if (!usingAnimator)
        {
            if (!characterRotatingToSurface)
            {
                // Without the animator the body takes over the whole camera rotation at once,
                // except while it is rotating to a surface.
                Transform.Rotation = cameraRig.Rotation;
            }

            return;
        }

        bool aiming = isPlayerAiming();
        bool floating = isPlayerOnFFOrZeroGravityModeOn();
        bool looking = (aiming && lookInCameraDirectionOnFreeFireActive) || lookInCameraDirection || lookInCameraDirectionActive;
        // On the ground any of the reasons to look will do; in the air only real aiming turns the
        // body, and a floating one is left to turnWhileFloating.
        if (playerOnGround ? looking : aiming && !usingFreeFireMode && !floating)
        {
            turnToCamera(aiming);
        }

        if (floating && !playerOnGround && !firstPersonActive && !characterRotatingToSurface)
        {
            turnWhileFloating(aiming);
        }
    }

    private void turnToCamera(bool aiming)
    {
        Vector3 cameraForward = cameraRig.Forward;
        // Flattened so that the body turns about its own up and doesn't tip with the camera.
        Vector3 flat = cameraForward.OnPlane(Transform.Up).Normalized();
        Quaternion target = Rotation.Look(flat, Transform.Up);
        // Lack of input blocks the turn only when both look settings are on, and aiming overrides
        // that.
        bool allowed = aiming || !(lookAlwaysInCameraDirection && lookOnlyIfMoving) || isPlayerUsingInput();
        float speed = aimTurnSpeed;
        if (Maths.Angle(cameraForward, Transform.Forward) < MathF.Abs(thresholdAngleDifference))
        {
            turnAmount = Maths.MoveTowards(turnAmount, 0f, 2f * currentFixedUpdateDeltaTime);
        }
        else if (allowed)
        {
            speed = autoTurnSpeed;
            Vector3 local = Transform.ToLocalDirection(flat);
            // Adds 0.06 for each degree off, on top of the turn from moveInput: 90 degrees add
            // 5.4.
            turnAmount += MathF.Atan2(local.X, local.Z) * Maths.RadiansToDegrees * 0.01f * 6f;
        }

        if (rotateDirectlyTowardCameraOnStrafe)
        {
            turnAmount = 0f;
        }

        if (allowed)
        {
            // The factor is the share of the remaining turn made in one step: at 0.02 seconds,
            // aimTurnSpeed 10 makes 0.2 of it and autoTurnSpeed 2 makes 0.04.
            Transform.Rotation = Rotation.Lerp(Transform.Rotation, target, speed * currentFixedUpdateDeltaTime);
        }
    }

    private void turnWhileFloating(bool aiming)
    {
        if (aiming)
        {
            Transform.Rotation = cameraRig.Rotation;
        }
        else if (lockedPlayerMovement == lockedPlayerMovementMode.world3d)
        {
            Transform.Rotation = Rotation.Lerp(
                Transform.Rotation, cameraRig.Rotation, zeroGravityLookCameraSpeed * currentFixedUpdateDeltaTime);
        }
    }

    /// <summary>Helps the turning animation, so that the character answers the stick at once.</summary>
    private void addExtraRotation()
    {
        bool facesCamera = (isPlayerAiming() && lookInCameraDirectionOnFreeFireActive) || lookInCameraDirectionActive;
        // Away from the 2.5D plane, a floating body off the ground isn't turned here, so this
        // doesn't work against turnWhileFloating.
        bool canTurn = lockedPlayerMovement == lockedPlayerMovementMode.world2_5d || !isPlayerOnFFOrZeroGravityModeOn() || playerOnGround;
        if (!usingAnimator || facesCamera || !canTurn)
        {
            return;
        }

        // forwardAmount blends the two rates: 0 gives 180, 0.5 gives 190, 1 gives 200. Standing
        // with turnAmount 1, a step of 0.02 seconds then turns by 180 * 1.5 * 0.02 = 5.4.
        float rate = Maths.Lerp(stationaryTurnSpeed, movingTurnSpeed, forwardAmount);
        float turn = isTankModeActive() ? tankModeRotationSpeed * horizontalInput : turnAmount;
        if (turn != 0f)
        {
            Transform.Turn(Vector3.UnitY, rate * turn * 1.5f * currentFixedUpdateDeltaTime);
        }
    }
}
