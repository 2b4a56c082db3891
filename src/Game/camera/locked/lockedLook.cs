/*
 * Turns a locked view by setting yaw on the stage's axis and pitch on the eye that hangs below it.
 * After begin has cleared the hand's turn, look applies three turns in order: to the player, by
 * the hand, and by the buttons. The button methods only store flags and a direction, which look
 * reads later. The stage's transforms must be built before anything is turned.
 */
namespace Tarnwick.Game;

/// <summary>How a locked view turns: to the player, a little with the player's hand, and around the player with buttons.</summary>
public sealed class lockedLook : ComponentPart<playerCamera>
{
    private const string TurnLeft = "Turn Left", TurnRight = "Turn Right";

    /// <summary>
    /// When the hand last turned the view, or when the view began; the spring's delay counts from
    /// here.
    /// </summary>
    private double lastTimeLockedSpringRotation;
    private bool offersLeft;
    private bool offersRight;

    /// <summary>The hand's turn: sideways, and up or down.</summary>
    public Vector2 currentLockedLoonAngle { get; private set; }

    /// <summary>The turn to the player: pitch, and yaw against the pivot.</summary>
    public Vector2 currentLockedLimitLookAngle { get; private set; }

    public bool rotatingLockedCameraToLeft { get; private set; }

    public bool rotatingLockedCameraToRight { get; private set; }

    /// <summary>1 turns right, -1 left.</summary>
    public float lockedCameraRotationDirection { get; private set; }

    /// <summary>A button that is let go outside a locked view is let go, too.</summary>
    public void inputRotateLockedCameraToLeft(bool holdingButton)
    {
        if (!holdingButton || !Owner.modes.isCameraTypeFree())
        {
            setLockedCameraRotationActiveToLeft(holdingButton);
        }
    }

    public void inputRotateLockedCameraToRight(bool holdingButton)
    {
        if (!holdingButton || !Owner.modes.isCameraTypeFree())
        {
            setLockedCameraRotationActiveToRight(holdingButton);
        }
    }

    public void setLockedCameraRotationActiveToLeft(bool holdingButton)
    {
        rotatingLockedCameraToLeft = holdingButton;
        // With both buttons held the last press wins, and letting one go hands the turn to the
        // other: left released while right is held gives 1. With neither held the value has no
        // effect, because look asks for a flag first.
        lockedCameraRotationDirection = !holdingButton && rotatingLockedCameraToRight ? 1f : -1f;
    }

    public void setLockedCameraRotationActiveToRight(bool holdingButton)
    {
        rotatingLockedCameraToRight = holdingButton;
        lockedCameraRotationDirection = !holdingButton && rotatingLockedCameraToLeft ? -1f : 1f;
    }

    /// <summary>Fingers see the buttons only where there is something to turn.</summary>
    internal void offerButtons()
    {
        // A free view offers the buttons only in zero gravity, and a missing locked view counts as
        // one that can't turn.
        bool canTurn = Owner.modes.cameraCanBeUsed && (Owner.modes.isCameraTypeFree()
            ? Owner.modes.zeroGravityModeOn && Owner.floating.canRotateForwardOnZeroGravityModeOn
            : Owner.lockedView.currentLockedCameraAxisInfo is { canRotateCameraHorizontally: true });
        Owner.playerInput?.offerTouchButton(TurnLeft, ref offersLeft, canTurn);
        Owner.playerInput?.offerTouchButton(TurnRight, ref offersRight, canTurn);
    }

    public void calculateLockedCameraLookAtPlayerPosition()
    {
        lockedCameraSystem.cameraAxis view = Owner.lockedView.currentLockedCameraAxisInfo!;
        Transform axis = Owner.stage.lockedCameraAxis!;
        Vector3 eye = Owner.stage.lockedCameraPosition!.Position
            + (view.usePositionOffset ? axis.ToWorldDirection(view.positionOffset) : Vector3.Zero);
        // Taken into the pivot's own space, so that the yaw can go straight into the axis's local
        // rotation however the pivot is turned.
        Vector3 angles = Rotation.Look(
            Owner.stage.lockedCameraPivot!.ToLocalDirection(Owner.follow.targetToFollow!.Position - eye)).ToEuler();
        float pitch = Maths.AngleDifference(0f, angles.X), yaw = Maths.AngleDifference(0f, angles.Y);
        // X is pitch and Y is yaw here, the other way round from currentLockedLoonAngle. With yaw
        // limits of -30 and 30, a player at 50 gives 30.
        currentLockedLimitLookAngle = view.useRotationLimits
            ? new Vector2(
                Maths.Clamp(pitch, view.rotationLimitsX.X, view.rotationLimitsX.Y),
                Maths.Clamp(yaw, view.rotationLimitsY.X, view.rotationLimitsY.Y))
            : new Vector2(pitch, yaw);
    }

    /// <summary>A view that looks at the player does so from its first picture.</summary>
    internal void begin(lockedCameraSystem.cameraAxis view)
    {
        currentLockedLoonAngle = Vector2.Zero;
        lastTimeLockedSpringRotation = Time.Now;
        if (view.lookAtPlayerPosition)
        {
            calculateLockedCameraLookAtPlayerPosition();
            // Part 1 makes the whole turn at once, without easing from the angles left there
            // before.
            turn(1f, currentLockedLimitLookAngle.X, currentLockedLimitLookAngle.Y);
        }
    }

    internal void look(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        if (view.lookAtPlayerPosition && !Owner.slide.lockedCameraMoving)
        {
            calculateLockedCameraLookAtPlayerPosition();
            turn(deltaTime * view.lookAtPlayerPositionSpeed, currentLockedLimitLookAngle.X, currentLockedLimitLookAngle.Y);
            if (Owner.directions.lockedCameraCanFollow)
            {
                // Comes after the turn, so that the axis handed over already has its new yaw.
                Owner.directions.setCurrentAxisTransformValues(Owner.stage.lockedCameraAxis!);
            }
        }

        if (view.cameraCanRotate && Owner.look.isHandFree)
        {
            lookAround(view, deltaTime);
        }

        if (Owner.modes.cameraCanBeUsed && view.canRotateCameraHorizontally && (rotatingLockedCameraToLeft || rotatingLockedCameraToRight))
        {
            float degrees = Time.Delta * view.horizontalCameraRotationSpeed * lockedCameraRotationDirection;
            // The stick's directions and the pivot turn by the same degrees; turning only one
            // would part the stick from the picture.
            Owner.stage.lockedMainCameraTransform!.Turn(Vector3.UnitY, degrees);
            Owner.stage.lockedCameraPivot!.Turn(Vector3.UnitY, degrees);
        }
    }

    private void lookAround(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        Vector2 hand = Owner.look.lookAxes;
        Vector2 turned = hand * Owner.turning.currentSpeed * (deltaTime / pace.UsualFrame);
        // The stored sum is clamped, so pushing against a limit doesn't pile up and turning back
        // works at once. X is bounded by rangeAngleY and Y by rangeAngleX, as yaw turns about y
        // and pitch about x.
        currentLockedLoonAngle = new Vector2(
            Maths.Clamp(currentLockedLoonAngle.X + turned.X, view.rangeAngleY.X, view.rangeAngleY.Y),
            Maths.Clamp(currentLockedLoonAngle.Y - turned.Y, view.rangeAngleX.X, view.rangeAngleX.Y));
        if (hand != Vector2.Zero)
        {
            lastTimeLockedSpringRotation = Time.Now;
        }
        else if (view.smoothRotation && view.useSpringRotation && Time.Now > lastTimeLockedSpringRotation + view.springRotationDelay)
        {
            // Only the goal jumps back; the smoothed turn below eases the view there, which is why
            // the spring asks for smoothRotation.
            currentLockedLoonAngle = Vector2.Zero;
        }

        turn(
            view.smoothRotation ? deltaTime * view.rotationSpeed : 1f, view.originalCameraRotationX + currentLockedLoonAngle.Y,
            view.originalPivotRotationY + currentLockedLoonAngle.X);
    }

    private void turn(float part, float pitch, float yaw)
    {
        Transform eye = Owner.stage.lockedCameraPosition!, axis = Owner.stage.lockedCameraAxis!;
        // Each call covers a share of what is left, so the turn slows towards its end: with part
        // 0.1, a way from 0 to 30 degrees reaches 3, then 5.7.
        eye.LocalRotation = Rotation.Slerp(eye.LocalRotation, Rotation.Euler(pitch, 0f, 0f), part);
        axis.LocalRotation = Rotation.Slerp(axis.LocalRotation, Rotation.Euler(0f, yaw, 0f), part);
    }
}
