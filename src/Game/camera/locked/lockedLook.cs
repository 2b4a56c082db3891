namespace Tarnwick.Game;

/// <summary>How a locked view turns: to the player, a little with the player's hand, and around the player with buttons.</summary>
public sealed class lockedLook : ComponentPart<playerCamera>
{
    private double lastTimeLockedSpringRotation;

    /// <summary>The hand's turn: sideways, and up or down.</summary>
    public Vector2 currentLockedLoonAngle { get; private set; }

    /// <summary>The turn to the player: pitch, and yaw against the pivot.</summary>
    public Vector2 currentLockedLimitLookAngle { get; private set; }

    public bool rotatingLockedCameraToLeft { get; private set; }

    public bool rotatingLockedCameraToRight { get; private set; }

    /// <summary>1 turns right, -1 left.</summary>
    public float lockedCameraRotationDirection { get; private set; }

    public void inputRotateLockedCameraToLeft(bool holdingButton)
    {
        if (!Owner.isCameraTypeFree())
        {
            setLockedCameraRotationActiveToLeft(holdingButton);
        }
    }

    public void inputRotateLockedCameraToRight(bool holdingButton)
    {
        if (!Owner.isCameraTypeFree())
        {
            setLockedCameraRotationActiveToRight(holdingButton);
        }
    }

    public void setLockedCameraRotationActiveToLeft(bool holdingButton)
    {
        rotatingLockedCameraToLeft = holdingButton;
        lockedCameraRotationDirection = !holdingButton && rotatingLockedCameraToRight ? 1f : -1f;
    }

    public void setLockedCameraRotationActiveToRight(bool holdingButton)
    {
        rotatingLockedCameraToRight = holdingButton;
        lockedCameraRotationDirection = !holdingButton && rotatingLockedCameraToLeft ? -1f : 1f;
    }

    public void calculateLockedCameraLookAtPlayerPosition()
    {
        lockedCameraSystem.cameraAxis view = Owner.currentLockedCameraAxisInfo!;
        Transform axis = Owner.lockedCameraAxis!;
        Vector3 eye = Owner.lockedCameraPosition!.Position + (view.usePositionOffset ? axis.ToWorldDirection(view.positionOffset) : Vector3.Zero);
        Vector3 angles = Rotation.Look(Owner.stage.level.Inverse().Rotate(Owner.targetToFollow!.Position - eye)).ToEuler();
        float pitch = Maths.AngleDifference(0f, angles.X);
        float yaw = Maths.AngleDifference(Owner.stage.yawOf(Owner.lockedCameraPivot!), angles.Y);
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
            turn(1f, currentLockedLimitLookAngle.X, currentLockedLimitLookAngle.Y);
        }
    }

    internal void look(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        if (view.lookAtPlayerPosition && !Owner.lockedCameraMoving)
        {
            calculateLockedCameraLookAtPlayerPosition();
            turn(deltaTime * view.lookAtPlayerPositionSpeed, currentLockedLimitLookAngle.X, currentLockedLimitLookAngle.Y);
            if (Owner.lockedCameraCanFollow)
            {
                Owner.setCurrentAxisTransformValues(Owner.lockedCameraAxis!);
            }
        }

        if (view.cameraCanRotate && Owner.look.isHandFree)
        {
            lookAround(view, deltaTime);
        }

        if (Owner.cameraCanBeUsed && view.canRotateCameraHorizontally && (rotatingLockedCameraToLeft || rotatingLockedCameraToRight))
        {
            float degrees = Time.Delta * view.horizontalCameraRotationSpeed * lockedCameraRotationDirection;
            Owner.lockedMainCameraTransform!.Turn(Vector3.UnitY, degrees);
            Owner.lockedCameraPivot!.Turn(Vector3.UnitY, degrees);
        }
    }

    private void lookAround(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        Vector2 hand = Owner.look.lookAxes;
        Vector2 turned = hand * Owner.turning.currentSpeed * (deltaTime / pace.UsualFrame);
        currentLockedLoonAngle = new Vector2(
            Maths.Clamp(currentLockedLoonAngle.X + turned.X, view.rangeAngleY.X, view.rangeAngleY.Y),
            Maths.Clamp(currentLockedLoonAngle.Y - turned.Y, view.rangeAngleX.X, view.rangeAngleX.Y));
        if (hand != Vector2.Zero)
        {
            lastTimeLockedSpringRotation = Time.Now;
        }
        else if (view.smoothRotation && view.useSpringRotation && Time.Now > lastTimeLockedSpringRotation + view.springRotationDelay)
        {
            currentLockedLoonAngle = Vector2.Zero;
        }

        turn(
            view.smoothRotation ? deltaTime * view.rotationSpeed : 1f, view.originalCameraRotationX + currentLockedLoonAngle.Y,
            view.originalPivotRotationY + currentLockedLoonAngle.X);
    }

    private void turn(float part, float pitch, float yaw)
    {
        Transform eye = Owner.lockedCameraPosition!, axis = Owner.lockedCameraAxis!;
        eye.LocalRotation = Rotation.Slerp(eye.LocalRotation, Rotation.Euler(pitch, 0f, 0f), part);
        axis.LocalRotation = Rotation.Slerp(axis.LocalRotation, Rotation.Euler(0f, yaw, 0f), part);
    }
}
