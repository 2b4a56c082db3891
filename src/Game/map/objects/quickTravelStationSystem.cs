namespace Tarnwick.Game;

/// <summary>
/// A place that players can travel to from their maps once somebody was there. Its <see cref="mapObjectInformation"/> is of the kind
/// "Beacon".
/// </summary>
public sealed class quickTravelStationSystem : Component, ISavedProgress
{
    /// <summary>How far above the ground travellers arrive.</summary>
    private const float Above = 0.3f;

    private bool eventCalled;
    private bool wasFound;

    /// <summary>Where travellers arrive, and how they are turned.</summary>
    public Transform? quickTravelTransform;

    /// <summary>What they can stand on.</summary>
    public LayerMask layer;

    /// <summary>How far below the place the ground is looked for.</summary>
    public float maxDistanceToCheck = 4f;
    public string animationName = "";
    public AudioClip? enterAudioSound;
    public bool activateAtStart;

    /// <summary>Travellers get the gravity of a zone.</summary>
    public bool setGravityDirection;
    public setGravity? setGravityManager;
    public bool callEventOnTeleport;
    public SceneEvent eventOnTeleport = new();

    /// <summary>Else only the first travel raises it.</summary>
    public bool callEventOnEveryTeleport;

    public bool stationActivated { get; private set; }

    /// <summary>From now on it is on all maps.</summary>
    public void activateStation()
    {
        if (stationActivated)
        {
            return;
        }

        stationActivated = true;
        if (animationName.Length > 0)
        {
            Get<ClipPlayer>()?.Play(animationName);
        }

        Get<mapObjectInformation>()?.createMapIconInfo();
    }

    /// <summary>Somebody else took its mark off the maps.</summary>
    internal void showAgain()
    {
        if (stationActivated)
        {
            Get<mapObjectInformation>()?.createMapIconInfo();
        }
    }

    /// <summary>Brings somebody here, or the vehicle in which it sits.</summary>
    [ActsOnce]
    public void travelToThisStation(Transform traveller) => travelToThisStation(traveller, traveller.Object);

    /// <summary>With what he drives. Whoever only rides along leaves that to its driver.</summary>
    [ActsOnce]
    public void bring(playerController character)
    {
        SceneObject? vehicle = character.driving ? character.getCurrentVehicle().OrNull() : null;
        bool ridesAlong = vehicle?.Get<vehicleHUDManager>()?.getCurrentDriver() is { } driver && driver != character.Object;
        travelToThisStation((ridesAlong ? null : vehicle)?.Transform ?? character.Transform, character.Object);
    }

    private void travelToThisStation(Transform traveller, SceneObject character)
    {
        playerController? walker = traveller.Object == character ? character.Get<playerController>() : null;

        // What he carries stays there: it would fly after him.
        walker?.interrupt(claims.body | claims.load);
        if (walker != null)
        {
            character.Get<playerStatesManager>()?.neutral.settle();
        }

        Transform arrival = quickTravelTransform.OrNull() ?? Transform;
        Vector3 place = Physics.Look(arrival.Position, -Transform.Up, out RayHit hit, maxDistanceToCheck, layer)
            ? hit.Point + (Transform.Up * Above) : arrival.Position;
        traveller.SetPose(place, arrival.Rotation);

        // Whoever comes from a wall would fall to that again.
        if (traveller.Get<gravitySystem>() is { } feet)
        {
            gravitySystem.place(character, place, upright.standAt(arrival, feet.regularGravity));
        }
        else if (traveller.Get<vehicleGravityControl>() is { } wheels && !wheels.isUsingRegularGravity())
        {
            wheels.setCustomNormal(upright.standAt(arrival, wheels.regularGravity).Rotate(Vector3.UnitY));
        }

        if (traveller.Object.Get<Rigidbody>() is { } body)
        {
            body.Velocity = body.AngularVelocity = Vector3.Zero;
        }

        walker?.setPlayerVelocityToZero();
        journey.tell(traveller.Object);

        if (Get<mapObjectInformation>() is { } here)
        {
            Scene.Find<mapCreator>()?.visitors.moveToBuilding(here.buildingIndex, character);
            character.Get<mapObjectInformation>()?.setNewBuildingAndFloorIndex(here.buildingIndex, here.floorIndex);
        }

        if (setGravityDirection && setGravityManager.IsAlive() && traveller.Object.Get<Collider>() is { } collider)
        {
            setGravityManager.checkTriggerType(collider, true);
        }

        if (callEventOnTeleport && (callEventOnEveryTeleport || !eventCalled))
        {
            eventCalled = true;
            savedDeeds.count(this);
            eventOnTeleport.Raise();
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (stationActivated)
        {
            kept.put("found", true);
            kept.put("used", eventCalled);
        }
    }

    void ISavedProgress.read(savedValues kept) => (wasFound, eventCalled) = (kept.isTrue("found"), kept.isTrue("used"));

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (activateAtStart || wasFound)
        {
            activateStation();
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!stationActivated && other.Tag == "Player")
        {
            Get<AudioSource>()?.PlayOnce(enterAudioSound);
            activateStation();
        }
    }
}
