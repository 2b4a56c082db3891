namespace Tarnwick.Game;

/// <summary>
/// The soft turn of the character and its view from one ground to another. The body turns about its middle, the picture goes with it, and
/// the player's hand still turns the view meanwhile.
/// </summary>
public sealed class gravityTurn : ComponentPart<gravitySystem>
{
    /// <summary>Turns a second, onto a surface that was found and back to the regular gravity: 2 takes half a second.</summary>
    public float rotateToSurfaceSpeed = 2f;
    public float rotateToRegularGravitySpeed = 2f;

    /// <summary>Heard when the ground changes.</summary>
    public AudioClip? turnSound;

    /// <summary>
    /// Degrees that one looks down while falling along something, since with its back to it, the camera would come too close; and while
    /// falling to a planet, which would else lie below the picture.
    /// </summary>
    private const float FallingLook = 60f;

    /// <summary>Metres from which he looks for it, and degrees for each of them.</summary>
    private const float PlanetSight = 30f;
    private const float LookForAMetre = 9f;

    /// <summary>Degrees that one still looks down when he has landed there: its horizon lies low.</summary>
    private const float LookAtPlanet = 15f;

    /// <summary>Degrees a second with which the look rises again after the landing, unless the player's hand does it.</summary>
    private const float RisingSpeed = 120f;

    /// <summary>Degrees: whoever runs round a tower crosses many edges, and hears none of them.</summary>
    private const float LeastHeard = 25f;

    private Vector3 goal;

    /// <summary>Onto a wall that is ground only for the run.</summary>
    private bool isForRun;
    private float speed;
    private float passed;
    private float eased;
    private Quaternion bodyStart = Quaternion.Identity;
    private Vector3 bodyAxis;
    private float bodyAngle;
    private Vector3 viewAxis;
    private float viewAngle;

    /// <summary>What the turn takes away from the look's pitch.</summary>
    private float pitch;
    private bool looksDown;

    /// <summary>Metres along the new up that make room for the legs, or down for the head of who crouched there.</summary>
    private float rise;
    private Vector3 keptVelocity;
    private float keptShare;

    public bool rotating
    {
        get;
        private set
        {
            field = value;
            Owner.leaveLedges(nameof(rotating), value);
        }
    }

    /// <summary>Where a running turn leads to; else the present up.</summary>
    public Vector3 currentRotatingNormal => rotating ? goal : Owner.ownUp.currentNormal;

    /// <summary>The up that the character is about to have for good.</summary>
    internal Vector3? lastingGoal => rotating && !isForRun ? goal : null;

    public Vector3 getCurrentRotatingNormal() => currentRotatingNormal;

    public bool isCharacterRotatingToSurface() => rotating;

    /// <summary>Where a running turn shall lead instead.</summary>
    public void updateCurrentRotatingNormal(Vector3 normal)
    {
        if (rotating)
        {
            begin(normal, speed);
        }
    }

    /// <summary>This up lasts.</summary>
    /// <param name="rotSpeed">Turns a second.</param>
    public void checkRotateToSurface(Vector3 normal, float rotSpeed)
    {
        Owner.ownUp.claim();
        isForRun = false;
        begin(normal, rotSpeed);
    }

    /// <summary>The same for those who run up a wall: it ends with their run.</summary>
    public void checkRotateToSurfaceWithoutParent(Vector3 normal, float rotSpeed)
    {
        isForRun = true;
        begin(normal, rotSpeed);
    }

    private void begin(Vector3 normal, float rotSpeed)
    {
        goal = normal.Normalized();
        speed = rotSpeed > 0f ? rotSpeed : rotateToSurfaceSpeed;
        passed = eased = 0f;
        rotating = true;
        planBody();
        planView();
        rise = findRise();
        Owner.model.straighten();
        if (turnSound != null && Maths.Angle(Transform.Up, goal) > LeastHeard)
        {
            Owner.Get<AudioSource>()?.PlayOnce(turnSound);
        }
    }

    /// <summary>Ends a turn on its way. Without another one, the character finds its balance by itself.</summary>
    public void stopRotateToSurfaceCoroutine() => cancel();

    public void stopRotateToSurfaceWithOutParentCoroutine() => cancel();

    /// <summary>Gives the velocity back after the turn that begins now.</summary>
    internal void keepVelocity(Vector3 velocity, float share)
    {
        keptVelocity = velocity;
        keptShare = share;
    }

    internal void cancel()
    {
        if (rotating && isForRun && Maths.Approximately(goal, Owner.character.lastingNormal))
        {
            // Whoever comes back from a wall is no longer on it, wherever he is on his way.
            Owner.ownUp.endRun();
        }

        rotating = false;
        keptShare = 0f;
    }

    /// <summary>The character no longer runs: back to what lasts, from the wall or on the way to it.</summary>
    internal void endRun(float returnSpeed)
    {
        if (Owner.ownUp.isOnRun || (rotating && isForRun))
        {
            checkRotateToSurfaceWithoutParent(Owner.character.lastingNormal, returnSpeed);
        }
    }

    /// <summary>At once, whatever is left of the way.</summary>
    internal void finish()
    {
        if (rotating)
        {
            passed = 1f;
            advance();
        }
    }

    /// <summary>At once on a surface, or before it if a flight leads there.</summary>
    internal void standBefore(Vector3 place, Vector3 normal)
    {
        finish();
        Transform.Position = placeBefore(place, normal);
    }

    /// <summary>Where the body has to be so that its feet are here once it has turned about its middle until this is its up.</summary>
    internal Vector3 placeBefore(Vector3 feet, Vector3 up)
    {
        Vector3 toMiddle = Owner.middle - Transform.Position;
        return feet + (up * toMiddle.Length()) - toMiddle;
    }

    /// <summary>In every frame, so that the picture never stands still in between.</summary>
    internal void advance()
    {
        if (!rotating)
        {
            raiseLook();
            return;
        }

        // The first picture of a loaded game shows him where he was on his way.
        passed = MathF.Min(1f, passed + (Scene.Animation.IsSettling ? 0f : Time.Delta * speed));
        float before = eased;
        eased = Maths.Ease(passed);
        turnAboutMiddle(Rotation.AngleAxis(bodyAngle * eased, bodyAxis) * bodyStart);
        Transform.Position += (goal * (rise * (eased - before))) + (drift * Time.Delta);
        turnView(eased - before);
        if (passed == 1f)
        {
            end();
        }
    }

    /// <summary>The body turns on the spot. Whoever runs up a wall doesn't stop for it.</summary>
    internal bool holdsBody => rotating && Owner.powers?.walls.keepsPace != true;

    /// <summary>Off the wall of a ship he turns on the spot, but goes on with her.</summary>
    private Vector3 drift => holdsBody && !Owner.character.playerOnGround ? Owner.character.ride.rideVelocity : Vector3.Zero;

    /// <summary>On the spot, or with the ground that carries it.</summary>
    internal void hold()
    {
        if (holdsBody && !Owner.jump.isJumping)
        {
            Owner.body.Velocity = Owner.carrier.velocity;
        }
    }

    internal void turnAboutMiddle(Quaternion rotation)
    {
        Vector3 middle = Owner.middle;
        Transform.Rotation = rotation;
        Transform.Position += middle - Owner.middle;
    }

    private void end()
    {
        Owner.body.Velocity += drift;
        rotating = false;
        if (isForRun)
        {
            Owner.ownUp.takeForRun(goal);
        }
        else if (!Owner.character.isPlayerOnFFOrZeroGravityModeOn())
        {
            // Who floats has no ground there, but leans as he likes.
            Owner.ownUp.take(goal);
        }

        Owner.power.restoreWeight();
        playerCamera? camera = Owner.playerCameraManager;
        camera?.setLockedMainCameraTransformRotation(goal);
        if (Owner.character.isPlayerOnFFOrZeroGravityModeOn())
        {
            camera?.stopShakeCamera();
        }

        if (keptShare > 0f)
        {
            Owner.character.addExternalForce(keptVelocity * keptShare);
            keptShare = 0f;
        }
    }

    private void planBody()
    {
        bodyStart = Transform.Rotation;
        Quaternion end = upright.stand(bodyStart, goal);
        if (Owner.rig is { } rig && Owner.playerCameraManager is { } camera && camera.showsCharacter)
        {
            // It keeps facing where it faces on the screen.
            Quaternion view = upright.standAndLook(rig.Rotation, camera.lookAngle.Y, goal);
            Vector3 ahead = (view * rig.Rotation.Inverse()).Rotate(Transform.Forward).OnPlane(goal);
            end = ahead.Length() > 0.1f ? Rotation.Look(ahead, goal) : end;
        }

        (bodyAxis, bodyAngle) = findTurn(bodyStart, end);
    }

    private void planView()
    {
        viewAngle = pitch = 0f;
        looksDown = false;
        if (Owner.rig is not { } rig)
        {
            return;
        }

        pitch = Owner.playerCameraManager?.lookAngle.Y ?? 0f;
        Quaternion end = upright.standAndLook(rig.Rotation, pitch, goal);
        (viewAxis, viewAngle) = findTurn(rig.Rotation, end);

        // Half a turn can go either way round: the picture goes where the look already points.
        if (viewAngle > 150f && Vector3.Dot(viewAxis, rig.Right) * pitch > 0.1f)
        {
            (viewAxis, viewAngle) = (-viewAxis, 360f - viewAngle);
        }

        float fallingLook = fallsAlongWall(end) ? FallingLook : findLookAtPlanet();
        if (fallingLook > 0f)
        {
            looksDown = true;
            pitch -= fallingLook;
        }

        // Body and view turn the same way.
        if (bodyAngle > 150f && Vector3.Dot(bodyAxis, viewAxis) < 0f)
        {
            (bodyAxis, bodyAngle) = (-bodyAxis, 360f - bodyAngle);
        }
    }

    /// <summary>Adds to what the player's hand does, and brings the look back to the horizon.</summary>
    private void turnView(float part)
    {
        if (Owner.rig is not { } rig)
        {
            return;
        }

        rig.TurnInWorld(viewAxis, viewAngle * part);
        if (Owner.playerCameraManager is { } camera)
        {
            camera.setLookAngleValue(camera.lookAngle - new Vector2(0f, pitch * part));
        }
    }

    private bool fallsAlongWall(Quaternion view) =>
        Owner.playerCameraManager is { showsCharacter: true, firstPersonActive: false }
        && Physics.LookWide(Owner.middle, 0.2f, -view.Rotate(Vector3.UnitZ), out _, 2f, Owner.layer)
        && !Physics.Look(Owner.middle, -goal, out _, 4f, Owner.layer);

    /// <summary>Nothing, unless he falls to one.</summary>
    private float findLookAtPlanet() => !Owner.character.playerOnGround && !Owner.character.isPlayerOnFFOrZeroGravityModeOn()
        && Physics.Look(Owner.middle, -goal, out RayHit below, PlanetSight, Owner.layer) && Owner.walk.goesRound(below.Object)
        ? MathF.Min(FallingLook, LookAtPlanet + (below.Distance * LookForAMetre)) : 0f;

    private void raiseLook()
    {
        if (!looksDown || !Owner.character.playerOnGround || Owner.playerCameraManager is not { } camera)
        {
            return;
        }

        float level = Owner.walk.isCurcumnavigating() ? LookAtPlanet : 0f;
        float angle = MathF.Max(level, camera.lookAngle.Y - (RisingSpeed * Time.Delta));
        looksDown = angle > level && camera.look.lookAxes == Vector2.Zero;
        if (looksDown)
        {
            camera.setLookAngleValue(camera.lookAngle with { Y = angle });
        }
    }

    private float findRise()
    {
        float reach = Owner.shape.Height * 0.5f;
        float radius = Owner.shape.Radius * 0.5f;
        if (Physics.LookWide(Owner.middle, radius, -goal, out RayHit ground, reach, Owner.layer))
        {
            return MathF.Max(0f, reach - ground.Distance - radius);
        }

        float head = Owner.character.getCharacterHeight() - reach;
        return Physics.LookWide(Owner.middle, radius, goal, out RayHit ceiling, head, Owner.layer)
            && !Physics.Look(Owner.middle, -goal, out _, head + reach, Owner.layer)
            ? MathF.Min(0f, ceiling.Distance + radius - head) : 0f;
    }

    private static (Vector3 Axis, float Angle) findTurn(Quaternion from, Quaternion to)
    {
        Vector3 turn = Rotation.Between(from, to);
        return (turn.Normalized(), turn.Length() * Maths.RadiansToDegrees);
    }
}
