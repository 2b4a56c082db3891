namespace Tarnwick.Game;

/// <summary>
/// The character's up, and what counts as the usual one. Its body keeps it: what lasts, whoever gave it, and over that the wall that it
/// runs up.
/// </summary>
public sealed class gravityNormal : ComponentPart<gravitySystem>
{
    /// <summary>What counts as regular. Left out, it is the up of the level.</summary>
    public Vector3 regularGravity;

    /// <summary>Begins with another up than the regular one: that below, or the one that fits how the character was placed.</summary>
    public bool startWithNewGravity;
    public bool usePlayerRotation;

    /// <summary>Takes the up of the ground that the character was placed on.</summary>
    public bool adjustRotationToSurfaceFound;
    public Vector3 newGravityToStart;

    /// <summary>Degrees.</summary>
    private const float OtherSurface = 30f;

    /// <summary>So many times the velocity carries whoever turns over to his new ground.</summary>
    private const float Push = 2f;

    /// <summary>Once in a flight: at the rim of a zone each turn may lead into the next.</summary>
    private bool wasPushed;

    private bool isPlaced;

    /// <summary>The vehicle that brought the character to where it has this up.</summary>
    private vehicleHUDManager? giver;

    /// <summary>The character's up.</summary>
    public Vector3 currentNormal => Owner.playerControllerManager?.currentNormal ?? Physics.UsualUp;

    /// <summary>The zone whose gravity is in force.</summary>
    public setGravity? currentSetGravityManager { get; private set; }

    public Vector3 getCurrentNormal() => currentNormal;

    public Vector3 getRegularGravity() => regularGravity;

    public bool isUsingRegularGravity() => Maths.Approximately(currentNormal, regularGravity);

    public setGravity? getCurrentSetGravityManager() => currentSetGravityManager.OrNull();

    public void setCurrentSetGravityManager(setGravity? zone) => currentSetGravityManager = zone;

    /// <summary>A wall that the character runs up counts as its ground, until it stops or somebody else says where up is.</summary>
    internal bool isOnRun => Owner.body.IsGravityHeldBy(this);

    /// <summary>Somebody puts the character somewhere, and knows better than the level's start.</summary>
    internal void stand(Vector3 normal)
    {
        isPlaced = true;
        setNormal(normal);
    }

    /// <summary>Stands the character and its view on a surface at once.</summary>
    [ActsOnce]
    public void setNormal(Vector3 normal)
    {
        normal = normal.Normalized();
        if (normal == Vector3.Zero)
        {
            Scene.Log.Error($"{Object.Path}: no gravity has the up (0, 0, 0)");
            return;
        }

        // The ground that it comes from would pull it back until it feels the new one.
        Owner.walk.forgetSurface();
        Owner.turn.cancel();
        claim();
        Owner.turn.turnAboutMiddle(upright.stand(Transform.Rotation, normal));
        if (Owner.rig is { } rig)
        {
            rig.Rotation = upright.stand(rig.Rotation, normal);
        }

        take(normal);
        Owner.playerCameraManager?.setLockedMainCameraTransformRotation(normal);
        Owner.tint.changeColor(!isUsingRegularGravity());
        currentSetGravityManager = null;
    }

    /// <summary>
    /// Turns the character softly until this is its up. Where it falls, it falls on in the new direction if it keeps its velocity.
    /// </summary>
    public void changeGravityDirectionDirectly(Vector3 normal, bool preserveVelocity)
    {
        normal = normal.Normalized();
        if (isOnRun && Maths.Approximately(normal, currentNormal))
        {
            // The wall up which it runs stays its ground.
            take(normal);
        }

        bool turns = !Maths.Approximately(normal, Owner.turn.currentRotatingNormal);
        if (normal == Vector3.Zero || (Owner.turn.rotating && !turns))
        {
            return;
        }

        // Whoever is turning already has his velocity kept for the end of that.
        if (turns && preserveVelocity && !Owner.turn.rotating)
        {
            Owner.turn.keepVelocity(Owner.body.Velocity, wasPushed ? 1f : Push);
            wasPushed = true;
        }

        Owner.power.endFlight();
        Owner.playerCameraManager?.changeCameraFov(false);
        if (turns || !preserveVelocity)
        {
            Owner.character.stopAtOnce();
        }

        if (turns)
        {
            // No zone's gravity is in force any more: that zone may turn him again.
            currentSetGravityManager = null;
            Owner.turn.checkRotateToSurface(normal, Owner.turn.rotateToSurfaceSpeed);
        }

        Owner.tint.changeColor(!Maths.Approximately(normal, regularGravity));
    }

    /// <param name="direction">Where the character shall fall.</param>
    public void changeGravityDirectionDirectlyInvertedValue(Vector3 direction, bool preserveVelocity) =>
        changeGravityDirectionDirectly(-direction, preserveVelocity);

    /// <summary>The character landed, or left the ground.</summary>
    [ActsOnce]
    public void onGroundOrOnAir(bool state)
    {
        Owner.playerCameraManager?.onGroundOrOnAir(state);
        if (state)
        {
            wasPushed = false;
            Owner.power.restoreWeight();
            Owner.flight.endBelow();
            Owner.fall.land();
            Owner.model.stopTumbling();
            Owner.model.checkRotateCharacter(Vector3.Zero);
        }
    }

    /// <summary>Whoever got off on a wall or a ceiling would stay there for good once the vehicle is gone that brought him.</summary>
    internal void owe(vehicleHUDManager? vehicle) => giver = isUsingRegularGravity() ? null : vehicle;

    /// <summary>For a saved game; null for who came by himself.</summary>
    internal string? giverPath => giver.OrNull()?.Object.Path;

    /// <summary>In each frame.</summary>
    internal void returnWithoutGiver()
    {
        if (Owner.character.comeback.recallGiver() is { } path)
        {
            owe(Scene.FindPath(path)?.Get<vehicleHUDManager>());
        }

        if (giver is not null && (!giver.IsAlive() || giver.hull.destroyed || hasFallen(giver)))
        {
            giver = null;
            Owner.character.pushes.save();
            Owner.power.deactivateGravityPower();
        }
    }

    /// <summary>Whoever drives it elsewhere may come back.</summary>
    private bool hasFallen(vehicleHUDManager vehicle) => !vehicle.isBeingDriven
        && vehicle.mainRigidbody.OrNull() is { } body && Maths.Angle(body.LastingUp, currentNormal) > OtherSurface;

    internal void rememberRegular()
    {
        regularGravity = regularGravity == Vector3.Zero ? Physics.UsualUp : regularGravity.Normalized();
        take(regularGravity);
    }

    internal void begin()
    {
        if (!startWithNewGravity || isPlaced)
        {
            return;
        }

        Vector3 up = usePlayerRotation ? Transform.Up : newGravityToStart;
        if (usePlayerRotation && adjustRotationToSurfaceFound
            && Physics.Look(Transform.Position + up, -up, out RayHit ground, layers: Owner.layer))
        {
            up = ground.Normal;
        }

        setNormal(up);
    }

    /// <summary>From now on, whatever the character does.</summary>
    internal void take(Vector3 normal)
    {
        giver = null;
        endRun();
        Owner.character.setCurrentNormalCharacter(normal);
    }

    /// <summary>As long as the character runs.</summary>
    internal void takeForRun(Vector3 normal)
    {
        if (Maths.Approximately(normal, Owner.character.lastingNormal))
        {
            endRun();
        }
        else
        {
            Owner.body.HoldGravity(this, Owner.character.fall.pullFor(normal));
        }
    }

    /// <summary>The ground turned under the feet, whichever that is.</summary>
    internal void follow(Vector3 normal)
    {
        if (isOnRun)
        {
            takeForRun(normal);
        }
        else
        {
            Owner.character.setCurrentNormalCharacter(normal);
        }
    }

    /// <summary>What lasts counts again.</summary>
    internal void endRun() => Owner.body.ReleaseGravity(this);

    /// <summary>Somebody says where up is for good. Whoever runs up a wall meanwhile would else turn back again and again.</summary>
    internal void claim()
    {
        endRun();
        Owner.powers?.walls.giveWay();
    }
}
