namespace Tarnwick.Game;

/// <summary>One player's eye in a vehicle. Each of them looks around alone.</summary>
internal sealed class vehicleOnlooker(
    vehicleCameraController camera, passengerComponents passenger, vehicleCameraController.vehicleCameraStateInfo first)
{
    /// <summary>Degrees below the pivot that the camera goes at most.</summary>
    private const float LowestArm = -4f;

    /// <summary>Degrees beside the way of the vehicle that are more than a glance ahead.</summary>
    private const float Aside = 25f;

    /// <summary>The view glides after the hand for so long.</summary>
    private const float SecondsToTurn = 0.5f;

    /// <summary>How quickly the view comes round to a target.</summary>
    private const float TurnToTarget = 6f;

    /// <summary>Seconds after which it has arrived: from then on the target stays in the middle, however the vehicle turns.</summary>
    private const float SecondsToArrive = 0.6f;

    /// <summary>Metres that the head goes forward when somebody looks straight down: else he sees his own neck.</summary>
    private const float Bow = 0.6f;

    /// <summary>Turns a second, for who gets in and looks out of his own eyes all the while.</summary>
    private const float TurnToTheWheel = 2.5f;

    /// <summary>Degrees up or down that somebody still looks when he gets out.</summary>
    private const float LevelOnFoot = 15f;

    private readonly playerCamera rig = passenger.rig!;
    private readonly playerInputManager? hand = passenger.playerControllerManager.OrNull()?.playerInput;
    private readonly viewGlide cut = new(usualSeconds: 0.45f);

    /// <summary>Where the view looks, level with the ground.</summary>
    private Vector3 ahead = camera.vehicle.Forward;
    private Vector3 up = camera.hudManager!.currentUp;

    /// <summary>Where the vehicle is, or was when the camera was told to stay behind.</summary>
    private Vector3 followed = camera.vehicle.Position;

    /// <summary>Right and up from there, in degrees.</summary>
    private Vector2 angle;

    /// <summary>What the hand has asked for and the view still has to turn.</summary>
    private Vector2 unturned;
    private float sinceTouched = 10f;
    private float secondsOnTarget;

    /// <summary>His hand has turned the view away from where the vehicle goes.</summary>
    private bool looksAside;
    private float distance = first.distance;
    private float distanceSpeed;

    /// <summary>Degrees by which a wall behind the vehicle has raised the camera, and by which steep ground makes it look up.</summary>
    private float raised;
    private float tipped;

    public passengerComponents passenger { get; } = passenger;

    public vehicleCameraController.vehicleCameraStateInfo state { get; private set; } = first;

    /// <summary>Stands free in the world; the player's picture comes from there.</summary>
    public Transform eye { get; } = camera.Scene.Create("Eye").Transform;

    public bool isZooming { get; set; }

    private bool isFirstPerson => state.firstPersonCamera;

    /// <summary>The driver's hand is busy elsewhere; others look round as before.</summary>
    private bool isHeldStill => camera.cameraPaused && passenger.passengerOnDriverSeat;

    /// <param name="atOnce">The picture doesn't glide there.</param>
    public void begin(bool atOnce)
    {
        if (camera.IKDrivingManager?.resetCameraRotationWhenGetOn == false
            && rig.Transform.Forward.OnPlane(up) is var looked && looked.LengthSquared() > 0.01f)
        {
            (ahead, sinceTouched) = (looked.Normalized(), 0f);
        }

        place(0f);
        if (isFirstPerson && rig.firstPersonActive && passenger.passengerPhysicallyOnVehicle)
        {
            // Between his eyes on the ground and those in the seat there is nothing but the roof.
            rig.lendView(camera, eye, atOnce, waySpeed: float.PositiveInfinity, lookSpeed: TurnToTheWheel);
        }
        else
        {
            rig.lendView(camera, eye, atOnce, isFarAway: !passenger.passengerPhysicallyOnVehicle);
        }

        rig.stopFovChangeCoroutine();
    }

    internal void write(savedValues kept)
    {
        kept.put("view", state.name);
        kept.put("way", ahead);
        kept.put("angle", new Vector3(angle, 0f));
        kept.put("aside", looksAside);
        kept.put("since", sinceTouched);
    }

    /// <summary>In a loaded game he looks where he looked.</summary>
    internal void read(savedValues kept)
    {
        if (kept.hasPlace("way") && kept.vector("way").LengthSquared() > 0f)
        {
            Vector3 turned = kept.vector("angle");
            (ahead, angle) = (kept.vector("way"), new Vector2(turned.X, turned.Y));
            (looksAside, sinceTouched) = (kept.isTrue("aside"), kept.number("since"));
        }
    }

    /// <summary>The player's own view goes on from here.</summary>
    public void end()
    {
        if (rig.IsAlive())
        {
            rig.takeViewBack(camera);
            passenger.playerControllerManager.OrNull()?.changeHeadScale(false);
            bool looksAhead = camera.IKDrivingManager?.resetCameraRotationWhenGetOff == true;
            Vector3 forward = looksAhead ? camera.vehicle.Forward : eye.Forward;
            Vector3 upright = passenger.playerControllerManager.OrNull()?.currentNormal ?? Vector3.UnitY;
            rig.Transform.Rotation = bodyTurn.upright(forward, upright, eye.Up);

            // Who looked down on his landing place wants to see his way now, not his feet.
            float pitch = Maths.Clamp(Maths.Angle(forward, upright) - 90f, -LevelOnFoot, LevelOnFoot);
            rig.pivotCameraTransform!.LocalRotation = Rotation.Euler(pitch, 0f, 0f);
            rig.setLookAngleValue(new Vector2(0f, pitch));
            rig.setOriginalCameraFov();
        }

        eye.Object.Destroy();
    }

    public void change(vehicleCameraController.vehicleCameraStateInfo next)
    {
        if (next != state)
        {
            (Vector3, Quaternion) from = (eye.Position, eye.Rotation);
            state = next;
            distance = next.distance;
            angle = unturned = Vector2.Zero;
            isZooming = false;
            if (next.smoothTransition)
            {
                cut.begin(from, find(0f));
            }
            else
            {
                cut.finish();
                widen(1f);
            }
        }

        passenger.playerControllerManager.OrNull()?.changeHeadScale(isFirstPerson);
    }

    public void look(float deltaTime)
    {
        if (!isHeldStill && rig.cameraCanBeUsed && !state.cameraFixed && state.useRotationInput && hand.IsAlive())
        {
            Vector2 push = turningHand.lookRound(camera.Scene, hand);
            if (findTarget() is { } target)
            {
                keepOn(target, deltaTime);
            }
            else
            {
                secondsOnTarget = 0f;
                turn(push, deltaTime);
            }
        }

        place(deltaTime);
        widen(pace.glide(state.zoomSpeed, deltaTime));
    }

    /// <summary>Whoever looks out of his own eyes turns with his seat anyway.</summary>
    public void turnAlong(float degrees) => ahead = Rotation.AngleAxis(degrees, up).Rotate(ahead);

    private void turn(Vector2 push, float deltaTime)
    {
        push *= isZooming ? state.rotationSpeedZoomIn : camera.rotationSpeed;
        sinceTouched = push.LengthSquared() > 0.001f ? 0f : sinceTouched + deltaTime;
        looksAside = isAside() && (looksAside || sinceTouched < SecondsToTurn);
        if (looksAside && passenger.passengerOnDriverSeat && camera.weaponManager is { } guns)
        {
            // Whoever fires to the side aims there, however still his hand is.
            sinceTouched = MathF.Min(sinceTouched, guns.trigger.sinceShot);
        }

        unturned += push;
        push = camera.smoothing.take(ref unturned, isFirstPerson, deltaTime);
        float pitch = Maths.Clamp(angle.Y - push.Y, -state.xLimits.X - state.pitch, state.xLimits.Y - state.pitch);
        if (isFirstPerson)
        {
            angle = new Vector2(Maths.Clamp(angle.X + push.X, -state.yLimits.X, state.yLimits.Y), pitch);
            return;
        }

        angle = new Vector2(0f, pitch);
        ahead = Rotation.AngleAxis(push.X, up).Rotate(ahead);
    }

    /// <summary>Whom the driver's guns are to follow. Who drives without guns keeps his eyes on the road.</summary>
    private Vector3? findTarget() =>
        passenger.passengerOnDriverSeat && camera.weaponManager.IsAlive() && rig.targets.lookingAtTarget && !rig.targets.lookingAtPoint
            && rig.targets.targetToLook.OrNull() is { } target ? target.Position : null;

    /// <summary>The view turns there by itself and stays on it, as on foot.</summary>
    private void keepOn(Vector3 target, float deltaTime)
    {
        Quaternion straight = isFirstPerson ? camera.vehicle.Rotation : Rotation.Look(ahead, up);
        Vector3 way = straight.Inverse().Rotate(target - eye.Position);
        secondsOnTarget += deltaTime;
        float arrived = secondsOnTarget / SecondsToArrive;
        float part = MathF.Max(pace.glide(TurnToTarget, deltaTime), MathF.Min(1f, arrived * arrived)),
            side = MathF.Atan2(way.X, way.Z) * Maths.RadiansToDegrees,
            down = -MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()) * Maths.RadiansToDegrees;
        float pitch = Maths.Clamp(down - state.pitch, -state.xLimits.X - state.pitch, state.xLimits.Y - state.pitch);
        (sinceTouched, looksAside, unturned) = (0f, true, Vector2.Zero);
        if (isFirstPerson)
        {
            angle = Vector2.Lerp(angle, new Vector2(Maths.Clamp(side, -state.yLimits.X, state.yLimits.Y), pitch), part);
            return;
        }

        angle = new Vector2(0f, Maths.Lerp(angle.Y, pitch, part));
        ahead = Rotation.AngleAxis(side * part, up).Rotate(ahead);
    }

    private bool isAside() =>
        isFirstPerson ? MathF.Abs(angle.X) > Aside : Maths.Angle(ahead, camera.vehicle.Forward.OnPlane(up)) > Aside;

    private void place(float deltaTime)
    {
        (eye.Position, eye.Rotation) = cut.approach(find(deltaTime), deltaTime);
        rig.loan.subject = isFirstPerson ? null : followed + (up * (state.pivot.Y * 0.5f));
        if (camera.shakingManager.IsAlive())
        {
            eye.Rotation *= camera.shakingManager.turn;
        }
    }

    private (Vector3 Position, Quaternion Rotation) find(float deltaTime)
    {
        Transform vehicle = camera.vehicle;
        followed = camera.followVehiclePosition ? vehicle.Position : followed;
        up = Maths.Slerp(up, camera.hudManager!.currentUp, pace.glide(5f, deltaTime));
        angle = camera.behind.settle(angle, sinceTouched, deltaTime);
        if (isFirstPerson)
        {
            Vector3 bow = new(0f, 0f, Bow * MathF.Max(MathF.Sin(float.DegreesToRadians(angle.Y)), 0f));
            return (followed + camera.findEyes(passenger, state) + vehicle.Rotation.Rotate(bow),
                vehicle.Rotation * Rotation.Euler(state.pitch + angle.Y, angle.X, 0f));
        }

        if (Vector3.Dot(up, camera.hudManager.currentUp) < 0.99f)
        {
            // The vehicle's ground has turned: what was ahead may be up now.
            ahead = Maths.Slerp(ahead, vehicle.Forward, pace.glide(8f, deltaTime));
        }

        ahead = camera.behind.follow(
            ahead.OnPlane(up).Normalized(), up, state.cameraFixed ? 1f : camera.behind.swing(sinceTouched, up), deltaTime);
        ahead = state.useIdentityRotation && Vector3.UnitZ.OnPlane(up) is { } north && north.LengthSquared() > 0.01f
            ? north.Normalized() : ahead;
        Quaternion direction = Rotation.Look(ahead, up);
        Vector3 pivot = camera.clearance.findPivot(followed, direction.Rotate(state.pivot with { X = 0f }));
        bool isLevel = state.cameraFixed || state.useIdentityRotation;
        float dive = camera.landing.findDive(state.pitch + angle.Y);
        tipped = Maths.Lerp(tipped, isLevel ? 0f : dive > 0f ? -dive : camera.slope.findTip(ahead, up), pace.glide(2.5f, deltaTime));
        float pitch = state.pitch + angle.Y - tipped, lowest = LowestArm - MathF.Max(tipped, 0f);
        float wanted = state.distance + camera.pull.distance;
        raised = Maths.Lerp(
            raised, camera.clearance.findRise(pivot, direction, MathF.Max(pitch, lowest), wanted), pace.glide(5f, deltaTime));
        pitch += raised;

        // Who looks up looks over the vehicle, not from under it.
        Quaternion arm = direction * Rotation.Euler(MathF.Max(pitch, lowest), 0f, 0f);
        direction *= Rotation.Euler(pitch, 0f, 0f);
        float room = camera.clearance.findRoom(pivot, arm.Rotate(-Vector3.UnitZ), wanted);
        distance = deltaTime > 0f && room > distance
            ? Maths.SmoothDamp(distance, room, ref distanceSpeed, camera.clearance.backClipSpeed, deltaTime) : room;
        distanceSpeed = room > distance ? distanceSpeed : 0f;
        return (pivot - arm.Rotate(new Vector3(0f, 0f, distance)), direction);
    }

    /// <summary>Speed widens the view.</summary>
    /// <param name="part">Of the way that is left.</param>
    private void widen(float part)
    {
        float usual = state.useNewCameraFov ? state.newCameraFov : rig.getOriginalCameraFov();
        float wanted = isZooming ? state.zoomFovValue : usual + camera.pull.widening;
        if (rig.loan.isAway && rig.mainCamera.IsAlive())
        {
            rig.mainCamera.FieldOfView = Maths.Lerp(rig.mainCamera.FieldOfView, wanted, part);
        }
    }
}
