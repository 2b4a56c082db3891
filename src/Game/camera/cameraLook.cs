namespace Tarnwick.Game;

/// <summary>What turns the view: the player's look axes, or a direction it has to face by itself.</summary>
[ActsOnce]
public sealed class cameraLook : ComponentPart<playerCamera>
{
    /// <summary>Degrees a second by which the pitch returns into its limits after a landing.</summary>
    private const float PitchReturnSpeed = 250f;

    /// <summary>The part of its speed by which a stick turns the view of whoever aims a weapon. A mouse is fine enough.</summary>
    public float aimedStickSpeed = 0.55f;

    private Vector2 shotCameraNoise;
    private bool addNoiseToCamera;
    private bool adjustPivotAngle;

    /// <summary>x: degrees by which the rig turns in each 50th of a second; y: the pitch of the pivot.</summary>
    public Vector2 lookAngle { get; private set; }

    public bool onGround { get; private set; } = true;

    /// <summary>Right and up, as far as a stick would be pushed.</summary>
    public float horizontalInput { get; private set; }

    public float verticalInput { get; private set; }

    /// <summary>What the player's device says in this frame, whoever it is for.</summary>
    internal Vector2 lookAxes { get; private set; }

    /// <summary>The hand turns and moves a locked view, unless it aims.</summary>
    internal bool isHandFree => Owner.modes.cameraCanBeUsed && !Owner.aim.isAiming;

    /// <summary>What the player's device says while it turns the view, before anything is added.</summary>
    public Vector2 axisValues { get; private set; }

    public bool isMoving { get; private set; }

    public double lastTimeMoved { get; private set; }

    /// <summary>The direction in the world that the rig turns to by itself.</summary>
    [BeginsAnew("only asked while he is led")] public Vector3 navMeshCurrentLookPos { get; private set; }

    public float getHorizontalInput() => horizontalInput;

    public float getVerticalInput() => verticalInput;

    public void setLookAngleValue(Vector2 newValue) => lookAngle = newValue;

    /// <summary>At once, by so many degrees to the right and down, whatever his hand does.</summary>
    internal void turnBy(float right, float down)
    {
        Transform.Turn(Vector3.UnitY, right);
        lookAngle += new Vector2(0f, down);
        Owner.pivotCameraTransform!.LocalRotation *= Rotation.Euler(down, 0f, 0f);
    }

    /// <summary>Landing lets a pitch beyond the limits walk back into them.</summary>
    public void onGroundOrOnAir(bool state)
    {
        onGround = state;
        adjustPivotAngle |= !state;
    }

    public void Rotate(Vector3 currentLookPost) => navMeshCurrentLookPos = currentLookPost;

    /// <summary>A kick of the view, as strong as a stick pushed that far for one physics step.</summary>
    public void setShotCameraNoise(Vector2 noiseAmount)
    {
        shotCameraNoise = noiseAmount;
        addNoiseToCamera = true;
    }

    public double getLastTimeMoved() => lastTimeMoved;

    public void setLastTimeMoved() => lastTimeMoved = Time.Now;

    /// <summary>Turns the look input into <see cref="lookAngle"/>, and keeps the pitch within its limits.</summary>
    public void clampLookAngle(float deltaTimeToUse)
    {
        float pitch = lookAngle.Y;
        float yaw = 0f;
        if (Owner.turning.cameraCanRotate && Owner.modes.cameraCanBeUsed && deltaTimeToUse > 0f)
        {
            Vector2 look = new Vector2(horizontalInput, verticalInput) * Owner.turning.currentSpeed;
            yaw = look.X;
            pitch = Owner.targets.levelOut(pitch - (look.Y * (deltaTimeToUse / pace.UsualFrame)), deltaTimeToUse);
            if (Owner.modes.zeroGravityModeOn)
            {
                Owner.floating.take(look);
                pitch = onGround ? pitch : 0f;
            }
        }

        lookAngle = new Vector2(yaw, limitPitch(pitch, deltaTimeToUse));
    }

    private float limitPitch(float pitch, float deltaTime)
    {
        (float lowest, float highest) = (Owner.states.currentState.yLimits.X, Owner.states.currentState.yLimits.Y);
        if (onGround && adjustPivotAngle)
        {
            // What is outside comes back; no hand leads it farther out.
            pitch = Maths.Clamp(pitch, MathF.Min(lookAngle.Y, lowest), MathF.Max(lookAngle.Y, highest));
            float inside = Maths.Clamp(pitch, lowest, highest);
            adjustPivotAngle = pitch != inside;
            return Maths.MoveTowards(pitch, inside, PitchReturnSpeed * deltaTime);
        }

        if (onGround ? Owner.turning.horizontalCameraLimitActiveOnGround
            : Owner.turning.horizontalCameraLimitActiveOnAir && !Owner.modes.zeroGravityModeOn)
        {
            return Maths.Clamp(pitch, lowest, highest);
        }

        return onGround ? Maths.Clamp(pitch, -85f, 85f) : MathF.Abs(pitch) > 360f ? 0f : pitch;
    }

    internal void gather(float deltaTime)
    {
        lookAxes = readLookAxes(deltaTime);
        if (Owner.targets.lookingAtTarget)
        {
            Owner.targets.lookAtTarget();
            if (Owner.showsCharacter && Owner.targets.lookingAtTarget)
            {
                Owner.switching.checkChangeCurrentTargetToLook();
            }
        }

        if (Owner.usedByAI || Owner.targets.lookingAtTarget)
        {
            lookTowards(navMeshCurrentLookPos, deltaTime);
        }
        else if (Owner.turning.cameraCanRotate)
        {
            axisValues = lookAxes;
            horizontalInput = axisValues.X;
            verticalInput = axisValues.Y;
            if (axisValues != Vector2.Zero)
            {
                Owner.reset.stop();
            }

            if (axisValues != Vector2.Zero || isHandBusy())
            {
                Owner.reset.noticeTurn();
            }
        }

        if (!Owner.turning.cameraCanRotate || !Owner.modes.cameraCanBeUsed)
        {
            horizontalInput = 0f;
            verticalInput = 0f;
        }

        isMoving = MathF.Abs(horizontalInput) > 0.1f || MathF.Abs(verticalInput) > 0.1f;
        if (isMoving)
        {
            setLastTimeMoved();
        }

        Vector2 tilt = Owner.tilt.read();
        horizontalInput += tilt.X;
        verticalInput += tilt.Y;
        addKick(deltaTime);
    }

    /// <summary>Whoever walks needs his view, and so does whoever aims or looks closely, however still he stands.</summary>
    private bool isHandBusy() =>
        Owner.zoom.usingZoomOn
        || (Owner.playerControllerManager is { } character && (character.isPlayerMoving(0f) || character.isPlayerAiming()));

    /// <summary>
    /// A stick says how fast to turn, a mouse how far it went since the last frame. That counts as a push too, so that the way of a hand
    /// turns the view equally far at any frame rate.
    /// </summary>
    private Vector2 readLookAxes(float deltaTime)
    {
        if (!Owner.playerInput.IsAlive() || deltaTime <= 0f)
        {
            return Vector2.Zero;
        }

        bool needsFinePushes = Owner.weaponsManager?.isAimingWeapons() == true && !Owner.turning.isSlow;
        Vector2 push = Owner.playerInput.getHeldLook() * (needsFinePushes ? aimedStickSpeed : 1f);
        return push + (Owner.playerInput.getMouseMovement() * (pace.UsualFrame / deltaTime));
    }

    /// <summary>A kick lasts for one physics step, however long the frame is.</summary>
    private void addKick(float deltaTime)
    {
        if (addNoiseToCamera && deltaTime > 0f)
        {
            addNoiseToCamera = false;
            horizontalInput += shotCameraNoise.X * (pace.UsualStep / deltaTime);
            verticalInput += shotCameraNoise.Y * (pace.UsualFrame / deltaTime);
        }
    }

    private void lookTowards(Vector3 direction, float deltaTime)
    {
        Owner.reset.noticeTurn();
        direction = direction.Normalized();
        Vector2 way = wayTo(direction);
        horizontalInput = Maths.Angle(direction, Transform.Forward) < 1f ? 0f
            : Owner.flatWorld.using2_5ViewActive ? turnToSide() : Maths.Clamp(way.X, -1f, 1f);
        verticalInput = Maths.Clamp(way.Y, -1f, 1f);
        if (Owner.targets.lookingAtTarget)
        {
            float speed = Owner.flatWorld.using2_5ViewActive ? Owner.targets.lookAtTargetSpeed2_5dView
                : Maths.Angle(Owner.mainCameraTransform!.Forward, direction) > 0.5f
                    ? Owner.targets.lookAtTargetSpeed : Owner.targets.lookCloserAtTargetSpeed;
            horizontalInput *= speed;
            verticalInput *= speed;
        }

        stayWithin(way, deltaTime);
    }

    /// <summary>
    /// Radians to the right and up. Each is for itself, as the rig turns and the pivot nods: what is behind the player lies no higher than
    /// what is before him.
    /// </summary>
    private Vector2 wayTo(Vector3 direction)
    {
        Vector3 there = Transform.ToLocalDirection(direction);
        Vector3 here = Transform.ToLocalDirection(Owner.pivotCameraTransform!.Forward);
        return new Vector2(MathF.Atan2(there.X, there.Z), heightOf(there) - heightOf(here));
    }

    private static float heightOf(Vector3 direction) => MathF.Asin(Maths.Clamp(direction.Y, -1f, 1f));

    /// <summary>In a long frame a push would turn the view past its target, and the next one farther past it on the other side.</summary>
    private void stayWithin(Vector2 way, float deltaTime)
    {
        if (deltaTime > 0f && !Owner.flatWorld.using2_5ViewActive)
        {
            Vector2 fullPush = Owner.turning.currentSpeed * new Vector2(deltaTime / pace.UsualStep, deltaTime / pace.UsualFrame);
            horizontalInput = limitPush(horizontalInput, way.X, fullPush.X);
            verticalInput = limitPush(verticalInput, way.Y, fullPush.Y);
        }
    }

    /// <param name="way">What is left of it, in radians.</param>
    /// <param name="fullPush">Degrees in this frame.</param>
    private static float limitPush(float push, float way, float fullPush)
    {
        float most = fullPush > 0f ? MathF.Abs(way) * (180f / MathF.PI) / fullPush : 0f;
        return Maths.Clamp(push, -most, most);
    }

    /// <summary>In a flat world one faces along it, however high the target is.</summary>
    private float turnToSide() => Maths.Clamp(
        Maths.SignedAngle(Transform.Forward, Owner.stage.lookDirectionTransform!.Forward, Transform.Up) * (MathF.PI / 180f), -1f, 1f);
}
