namespace Tarnwick.Game;

/// <summary>Finds a drop behind an edge, and on a tap toward it backs the character off the edge so that its hands catch it.</summary>
public sealed class ledgeDrop : ComponentPart<climbLedgeSystem>
{
    private const int MostSteps = 100;
    private const float LongestTap = 0.4f;

    /// <summary>Metres below an edge that are free. On nearer ground he would land before his hands hold him.</summary>
    private const float LeastDepth = 2.25f;

    /// <summary>Metres from the wall to the middle of who hangs there, and to where he comes down.</summary>
    private const float Hanging = 0.25f;
    private const float Falling = 0.5f;

    /// <summary>Metres to an edge from which another step leads over it. From further away a tap is just a step.</summary>
    private const float OneStep = 0.4f;

    /// <summary>Metres to an edge that one has left behind.</summary>
    private const float Farthest = 3f;

    /// <summary>Degrees to the wall: a camera at his side has room enough, and whose hand never rests isn't kept waiting.</summary>
    private const float Aside = 100f;
    private const float Straight = 10f;

    /// <summary>Degrees a second on the way there, by which it gets faster in a second, and for each degree that is left.</summary>
    private const float TurnSpeed = 240f;
    private const float Gathering = 1500f;
    private const float Slowing = 7f;

    public bool checkForHangFromLedgeOnGround;

    /// <summary>Looks for ground ahead of the feet: where there is none, there may be an edge.</summary>
    public Transform? hangFromLedgeOnGroundRaycastPosition;
    public float checkForHangFromLedgeOnGroundRaycastDistance;

    /// <summary>Wait for a tap toward the edge; else the character goes at once.</summary>
    public bool onlyHangFromLedgeIfPlayerIsNotMoving;
    public float timeToCancelHangFromLedgeIfNotFound = 3f;
    public bool canCancelHangFromLedge;

    private bool originalOnlyHangFromLedgeIfPlayerIsNotMovingValue;
    private double lastTimeLedgeToHangFound = double.NegativeInfinity;
    private double lastTimeMovingTowardSurfaceToHang;
    private bool movementInputPressed;
    private bool answersSign;
    private double lastTimeVerticalInputPressed;
    private Vector3 lastMovementDirection;
    private bool onAirWhileSearchingLedgeToHang;
    private Transform? floorAtEdge;
    private Vector3 edgeOnFloor;
    private bool isTurned;

    /// <summary>His camera is out from behind him.</summary>
    private bool hasRoom;
    private float turnSpeed;

    public bool surfaceToHangOnGroundFound { get; private set; }

    public bool movingTowardSurfaceToHang { get; private set; }

    /// <summary>A walk off an edge has begun since the last release.</summary>
    internal bool hasWalked { get; private set; }

    internal Vector3 surfaceToHangNormal { get; private set; }

    internal bool isAtEdge =>
        Vector3.Dot(Owner.probe.holdLedgeZone!.Position - Transform.Position, surfaceToHangNormal) < Falling + OneStep;

    public void setOnlyHangFromLedgeIfPlayerIsNotMovingValue(bool state) => onlyHangFromLedgeIfPlayerIsNotMoving = state;

    public void setOnlyHangFromLedgeIfPlayerIsNotMovingOriginalValue() =>
        onlyHangFromLedgeIfPlayerIsNotMoving = originalOnlyHangFromLedgeIfPlayerIsNotMovingValue;

    /// <summary>Forgets the drop and gives the controls back.</summary>
    public void stopHangFromLedge()
    {
        if (movingTowardSurfaceToHang)
        {
            Owner.playerInput?.overrideInputValues(Vector2.Zero, false);
            Owner.character.overrideMainCameraTransformDirection(null, false);
        }

        surfaceToHangOnGroundFound = false;
        movingTowardSurfaceToHang = false;
        onAirWhileSearchingLedgeToHang = false;
        movementInputPressed = false;
        isTurned = hasRoom = false;
        turnSpeed = 0f;
        Owner.sign.hide();
    }

    internal void start() => originalOnlyHangFromLedgeIfPlayerIsNotMovingValue = onlyHangFromLedgeIfPlayerIsNotMoving;

    internal void forgetWalk() => hasWalked = false;

    internal void search()
    {
        if (!checkForHangFromLedgeOnGround || !hangFromLedgeOnGroundRaycastPosition.IsAlive() || movingTowardSurfaceToHang)
        {
            return;
        }

        if (!Owner.character.playerUsingInput && !movementInputPressed)
        {
            lastTimeVerticalInputPressed = Time.RealNow;
        }

        if (surfaceToHangOnGroundFound && floorAtEdge.OrNull() is { } floor)
        {
            // It may be a platform that goes on.
            Owner.probe.holdLedgeZone!.Position = floor.ToWorldPoint(edgeOnFloor);
        }

        if (surfaceToHangOnGroundFound && Vector3.Distance(Owner.probe.holdLedgeZone!.Position, Transform.Position) > Farthest)
        {
            stopHangFromLedge();
        }
        else if (surfaceToHangOnGroundFound)
        {
            if (!onlyHangFromLedgeIfPlayerIsNotMoving)
            {
                beginWalk();
            }
            else
            {
                awaitTap();
            }
        }
        else if (Time.Now > lastTimeLedgeToHangFound + 1f && (!onlyHangFromLedgeIfPlayerIsNotMoving || Owner.character.isPlayerMoving(0f)))
        {
            findDrop();
        }
    }

    /// <summary>Backward off the edge, and in the air toward the wall.</summary>
    internal void walk()
    {
        if (!checkForHangFromLedgeOnGround)
        {
            return;
        }

        bool onGround = Owner.character.playerOnGround;
        if (!movingTowardSurfaceToHang)
        {
            if (surfaceToHangOnGroundFound && onlyHangFromLedgeIfPlayerIsNotMoving && !onGround)
            {
                stopHangFromLedge();
            }

            return;
        }

        float time = Time.Since(lastTimeMovingTowardSurfaceToHang);
        bool isCancelled = canCancelHangFromLedge && onlyHangFromLedgeIfPlayerIsNotMoving && time > 0.5f
            && Owner.playerInput?.auxRawMovementAxis is { } axis && axis != Vector2.Zero;
        if ((onGround && onAirWhileSearchingLedgeToHang) || Owner.grip.isHolding
            || time > timeToCancelHangFromLedgeIfNotFound || isCancelled)
        {
            stopHangFromLedge();
            return;
        }

        onAirWhileSearchingLedgeToHang |= !onGround;

        // Whoever holds his key meanwhile would go to and fro.
        Vector2 way = !hasRoom ? Vector2.Zero : new Vector2(0f, onGround ? -1f : 1f);
        Owner.playerInput?.overrideInputValues(way, true);
    }

    private void beginWalk()
    {
        movingTowardSurfaceToHang = true;
        hasWalked = true;
        Owner.character.wayAhead.staysUntil = 0.0;
        lastTimeMovingTowardSurfaceToHang = Time.Now;
        Owner.character.overrideMainCameraTransformDirection(Owner.probe.holdLedgeZone, true);
        Owner.sign.hide();
    }

    private void awaitTap()
    {
        // The legs take a moment longer to stop than the hand.
        if (Owner.character.playerUsingInput)
        {
            if (!movementInputPressed)
            {
                movementInputPressed = true;
                answersSign = isAtEdge && Owner.sign.isSeen && Time.Now > lastTimeLedgeToHangFound + 0.5f;
            }

            Owner.character.wayAhead.staysUntil = lastTimeVerticalInputPressed + LongestTap;
            lastMovementDirection = Owner.character.moveInput;
            return;
        }

        if (!movementInputPressed || !answersSign)
        {
            movementInputPressed = false;
            return;
        }

        Vector3 way = Owner.probe.holdLedgeZone!.Position - Transform.Position;
        bool isTap = Time.RealNow < lastTimeVerticalInputPressed + LongestTap
            && MathF.Abs(Maths.SignedAngle(lastMovementDirection, way, Transform.Up)) < 90f;
        if (isTap)
        {
            beginWalk();
        }
        else
        {
            stopHangFromLedge();
        }
    }

    private void findDrop()
    {
        Transform feeler = hangFromLedgeOnGroundRaycastPosition!;
        Vector3 up = Transform.Up, forward = Transform.Forward, origin = feeler.Position;
        Vector3 body = Transform.Position + (up * Vector3.Dot(origin - Transform.Position, up)), reach = origin - body;

        // Behind a wall he stands at, the feeler would only find the wall's inside.
        if (Owner.probe.cast(body, reach.Normalized(), reach.Length(), out _)
            || Owner.probe.cast(origin, feeler.Forward, checkForHangFromLedgeOnGroundRaycastDistance, out _))
        {
            return;
        }

        RayHit floor = default;
        bool isFound = false;
        for (int i = 0; i < MostSteps && !isFound; i++, origin -= feeler.Up * 0.05f)
        {
            isFound = Owner.probe.cast(origin, feeler.Forward, Owner.probe.climbLedgeRayDownDistance, out floor);
        }

        if (!isFound)
        {
            return;
        }

        Owner.rules.see(floor.Object);
        Vector3 edge = floor.Point + (up * 0.04f);
        if (!Owner.rules.canCheckForHangFromLedgeOnGround || Owner.rules.stopGrabLedge || ledgeProbe.isLoose(floor)
            || !Owner.probe.cast(edge + (forward * 1.4f) - up, -forward, checkForHangFromLedgeOnGroundRaycastDistance, out RayHit wall)
            || ledgeProbe.isLoose(wall) || isGroundNear(Hanging) || isGroundNear(Falling))
        {
            return;
        }

        surfaceToHangNormal = wall.Normal;
        Owner.probe.holdLedgeZone!.SetPose(edge + (wall.Normal * Falling), Rotation.Look(-wall.Normal, up));
        (floorAtEdge, edgeOnFloor) = (floor.Transform, floor.Transform.ToLocalPoint(Owner.probe.holdLedgeZone.Position));
        lastTimeLedgeToHangFound = Time.Now;
        surfaceToHangOnGroundFound = true;

        // The step that led here.
        movementInputPressed = Owner.character.playerUsingInput;
        answersSign = false;

        // A slope may rise toward the wall.
        bool isGroundNear(float metres) => Owner.probe.cast(edge + (wall.Normal * metres), -up, LeastDepth, out _);
    }

    /// <summary>
    /// The view turns to the wall first: else he would see nothing of it in first person, and in third person his camera would be squeezed
    /// in between him and the wall.
    /// </summary>
    internal void turnView()
    {
        if (!movingTowardSurfaceToHang || isTurned)
        {
            return;
        }

        if (Owner.playerCameraManager?.Transform is not { } view)
        {
            isTurned = hasRoom = true;
            return;
        }

        Quaternion target = Rotation.Look(-surfaceToHangNormal, Transform.Up);
        float angle = Rotation.Angle(view.Rotation, target);
        isTurned = angle < (Owner.character.firstPersonActive ? 1f : turnSpeed > 0f ? Straight : Aside);
        hasRoom |= isTurned || angle < Aside;
        if (!isTurned)
        {
            turnSpeed = Maths.MoveTowards(turnSpeed, MathF.Min(TurnSpeed, angle * Slowing), Gathering * Time.Delta);
            view.Rotation = Rotation.Slerp(view.Rotation, target, turnSpeed * Time.Delta / angle);
        }
    }
}
