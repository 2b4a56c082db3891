namespace Tarnwick.Game;

/// <summary>What turns the view: the player's look axes, or a direction it has to face by itself.</summary>
public sealed partial class playerCamera
{
    /// <summary>The frame length for which the speeds of looking up and down were made.</summary>
    private const float UsualFrame = 1f / 60f;

    /// <summary>Degrees a second by which the pitch returns into its limits after a landing.</summary>
    private const float PitchReturnSpeed = 250f;

    private Vector2 shotCameraNoise;
    private bool addNoiseToCamera;
    private bool adjustPivotAngle;
    private bool usingAutoCameraRotation;

    /// <summary>Right and up, as far as a stick would be pushed.</summary>
    public float horizontalInput { get; private set; }

    public float verticalInput { get; private set; }

    /// <summary>What the player's device says, before anything is added.</summary>
    public Vector2 axisValues { get; private set; }

    public bool isMoving { get; private set; }

    public float lastTimeMoved { get; private set; }

    /// <summary>The direction in the world that the rig turns to by itself.</summary>
    public Vector3 navMeshCurrentLookPos { get; private set; }

    public void Rotate(Vector3 currentLookPost) => navMeshCurrentLookPos = currentLookPost;

    /// <summary>A kick of the view, as strong as a stick pushed that far for one physics step.</summary>
    public void setShotCameraNoise(Vector2 noiseAmount)
    {
        shotCameraNoise = noiseAmount;
        addNoiseToCamera = true;
    }

    public bool isCameraRotating() => isMoving;

    public float getLastTimeMoved() => lastTimeMoved;

    public void setLastTimeMoved() => lastTimeMoved = Time.Now;

    /// <summary>Turns the look input into <see cref="lookAngle"/>, and keeps the pitch within its limits.</summary>
    public void clampLookAngle(float deltaTimeToUse)
    {
        float pitch = lookAngle.Y;
        float yaw = 0f;
        if (cameraCanRotate && cameraCanBeUsed && deltaTimeToUse > 0f)
        {
            var look = new Vector2(horizontalInput * currentHorizontalRotationSpeed, verticalInput * currentVerticalRotationSpeed);
            yaw = look.X;
            pitch -= look.Y * (deltaTimeToUse / UsualFrame);
            if (zeroGravityModeOn)
            {
                playerLookAngle = look;
                pitch = onGround ? pitch : 0f;
                forwardRotationAngle = Maths.Lerp(
                    forwardRotationAngle, targetForwardRotationAngle, (currentVerticalRotationSpeed + currentHorizontalRotationSpeed) * 0.5f);
            }
        }

        lookAngle = new Vector2(yaw, limitPitch(pitch, deltaTimeToUse));
    }

    private float limitPitch(float pitch, float deltaTime)
    {
        (float lowest, float highest) = (currentState.yLimits.X, currentState.yLimits.Y);
        if (onGround && adjustPivotAngle)
        {
            adjustPivotAngle = pitch <= lowest || pitch >= highest;
            return Maths.MoveTowards(pitch, Maths.Clamp(pitch, lowest, highest), PitchReturnSpeed * deltaTime);
        }

        if (onGround ? horizontalCameraLimitActiveOnGround : horizontalCameraLimitActiveOnAir && !zeroGravityModeOn)
        {
            return Maths.Clamp(pitch, lowest, highest);
        }

        return onGround ? Maths.Clamp(pitch, -85f, 85f) : MathF.Abs(pitch) > 360f ? 0f : pitch;
    }

    private void gatherLook(float deltaTime)
    {
        usingAutoCameraRotation = usedByAI || lookingAtTarget;
        if (usingAutoCameraRotation)
        {
            lookTowards(navMeshCurrentLookPos);
        }
        else if (cameraCanRotate && !(gravityManager.OrNull()?.isCharacterRotatingToSurface() ?? false))
        {
            axisValues = readLookAxes(deltaTime);
            horizontalInput = axisValues.X;
            verticalInput = axisValues.Y;
            if (axisValues != Vector2.Zero)
            {
                resetingCameraActive = false;
            }

            if (axisValues != Vector2.Zero || (playerControllerManager.OrNull()?.isPlayerMoving(0f) ?? false))
            {
                lastTimeCameraRotated = Time.Now;
            }
        }

        if (!cameraCanRotate || !cameraCanBeUsed)
        {
            horizontalInput = 0f;
            verticalInput = 0f;
        }

        isMoving = MathF.Abs(horizontalInput) > 0.1f || MathF.Abs(verticalInput) > 0.1f;
        if (isMoving)
        {
            setLastTimeMoved();
        }

        addTilt();
        addKick(deltaTime);
    }

    /// <summary>
    /// A stick says how fast to turn, a mouse how far it went since the last frame. That counts as a push too, so that the way of a hand
    /// turns the view equally far at any frame rate.
    /// </summary>
    private Vector2 readLookAxes(float deltaTime)
    {
        if (!playerInput.IsAlive() || deltaTime <= 0f)
        {
            return Vector2.Zero;
        }

        Vector2 moved = playerInput.getMouseMovement();
        return playerInput.getPlayerMovementAxis("mouse") - moved + (moved * (UsualFrame / deltaTime));
    }

    /// <summary>A kick lasts for one physics step, however long the frame is.</summary>
    private void addKick(float deltaTime)
    {
        if (addNoiseToCamera && deltaTime > 0f)
        {
            addNoiseToCamera = false;
            horizontalInput += shotCameraNoise.X * (UsualStep / deltaTime);
            verticalInput += shotCameraNoise.Y * (UsualFrame / deltaTime);
        }
    }

    private void lookTowards(Vector3 direction)
    {
        lastTimeCameraRotated = Time.Now;
        direction = direction.Normalized();
        horizontalInput = Maths.Angle(direction, Transform.Forward) < 1f ? 0f : Transform.ToLocalDirection(direction).X;
        verticalInput = pivotCameraTransform!.ToLocalDirection(direction).Y;
        if (lookingAtTarget)
        {
            float speed = Maths.Angle(mainCameraTransform!.Forward, direction) > 0.5f ? lookAtTargetSpeed : lookCloserAtTargetSpeed;
            horizontalInput *= speed;
            verticalInput *= speed;
        }
    }
}
