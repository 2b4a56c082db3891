namespace Tarnwick.Game;

/// <summary>
/// Who holds the key stands still, sees where he would arrive, and is there when he lets go. Walking, a pause or a blow ends it.
/// </summary>
public sealed class powerTeleport : ComponentPart<otherPowers>
{
    /// <summary>Metres at which the mark has its own size.</summary>
    private const float FullSizeUpTo = 10f;

    /// <summary>Metres below the edge of a floor at which its side still counts as that edge.</summary>
    private const float EdgeHeight = 0.6f;

    /// <summary>Half the width of the look that finds what the eye just misses.</summary>
    private const float Aside = 0.5f;

    /// <summary>Metres below such a thing in which it has a floor beside it.</summary>
    private const float DeepestFloor = 2.5f;

    private readonly List<RayHit> beside = [];

    public bool teleportingEnabled;

    /// <summary>What one can arrive at.</summary>
    public LayerMask teleportLayerMask;

    /// <summary>Beside a friend, who would have to wait for each leap, only if menus may slow the world, too.</summary>
    public bool useBulletTimeOnTeleport;
    public float bulletTimeScaleOnTeleport = 0.5f;
    public float maxDistanceToTeleport = 100f;

    /// <summary>Where nothing is in reach, one arrives in the air.</summary>
    public bool useTeleporIfSurfaceNotFound;
    public float maxDistanceToTeleportAir = 10f;

    /// <summary>Shows the target while the key is held.</summary>
    public bool useTeleportMark;
    public SceneObject? teleportMark;

    /// <summary>Shown instead where the player looks at something and can't arrive.</summary>
    public SceneObject? teleportRefusal;
    public float holdButtonTimeToActivateTeleport = 0.4f;
    public bool stopTeleportIfMoving;
    public bool canTeleportOnZeroGravity;
    public AudioClip? teleportAimSound;

    /// <summary>Whoever lets go while there is no place to arrive at stays where he is, and hears why.</summary>
    public AudioClip? teleportRefusedSound;

    /// <summary>The button for fingers, shown to those who may teleport.</summary>
    public string teleportTouchButtonName = "Teleport";

    private const string TeleportAction = "Teleport";

    private bool isOffered;
    private double lastTimeTeleportButtonPressed;
    private Vector3 target;
    private bool airFound;
    private string whyRefused = "";

    /// <summary>The key is held.</summary>
    [NotLevelData]
    public bool searchingForTeleport { get; private set; }

    /// <summary>Held long enough: the character leaves when the key is let go.</summary>
    [NotLevelData]
    public bool teleportCanBeExecuted { get; private set; }

    [NotLevelData]
    public bool teleportSurfaceFound { get; private set; }

    /// <summary>What was last aimed at.</summary>
    internal SceneObject? surface { get; private set; }

    internal Vector3 surfaceNormal { get; private set; }

    /// <summary>What the gravity zones on the way there say.</summary>
    internal Vector3? zoneUp { get; private set; }

    /// <summary>The character's up where it arrives.</summary>
    internal Vector3 upThere => Owner.gravityManager?.walk.upAfterLeap(surface, surfaceNormal, zoneUp) ?? Physics.UpOf(Object);

    /// <summary>Where the character fits.</summary>
    internal standingRoom room { get; } = new();

    /// <summary>Asked of the device: the character itself stands still meanwhile.</summary>
    internal bool isPlayerWalking => character.OrNull()?.playerInput?.getPlayerRawMovementAxis() is { } stick && stick != Vector2.Zero;

    private playerController? character => Owner.playerControllerManager;

    private bool isAllowed => teleportingEnabled && character.OrNull() is { usedByAI: false } walker
        && !(Owner.gravityManager?.searchingSurface ?? false)
        && (canTeleportOnZeroGravity || !walker.zeroGravityModeOn);

    public bool getteleportCanBeExecutedState() => teleportCanBeExecuted;

    public bool isSearchingForTeleport() => searchingForTeleport;

    [ActsOnce]
    public void setTeleportingEnabledState(bool state) => teleportingEnabled = state;

    public void inputHoldTeleport()
    {
        if (!isAllowed || Owner.visor?.takesPressOf(TeleportAction) == true)
        {
            return;
        }

        bool isFree = Owner.flight.teleportInProcess || character!.isFree(claims.powers | claims.legs | claims.body);
        if (isFree && !isPlayerWalking)
        {
            searchingForTeleport = true;
            if (!Owner.flight.teleportInProcess)
            {
                Owner.flight.plan();
            }

            lastTimeTeleportButtonPressed = Time.RealNow;
        }
    }

    public void inputReleaseTeleport()
    {
        bool isArmed = teleportCanBeExecuted;
        bool hasTarget = teleportSurfaceFound || airFound;
        endSearch();
        if (isArmed && hasTarget)
        {
            Owner.Get<usingDevicesSystem>()?.messages.endRefusal();
            Owner.flight.teleportPlayer(Object, target, checkPositionAngle: true, changeFov: true, Owner.flight.teleportSpeed);
            Owner.flight.follow(surface);
        }
        else if (isArmed)
        {
            Owner.flight.stopTeleporting();
            Owner.Get<usingDevicesSystem>()?.messages.refuse(whyRefused, teleportRefusedSound);
        }
    }

    internal void begin()
    {
        if (character.OrNull()?.capsule is { } shape)
        {
            room.measure(shape);
            room.steepest = character!.footing.useMaxWalkSurfaceAngle ? character.footing.maxWalkSurfaceAngle : 90f;
        }

        // Whoever stands there is in the way, too.
        room.layers = teleportLayerMask | LayerMask.Of(Object.Layer);
        hideMarks();
        ownMark.give(teleportMark, Owner.playerCameraManager);
        ownMark.give(teleportRefusal, Owner.playerCameraManager);
        Owner.flight.begin();
    }

    internal void advance()
    {
        Owner.playerInput?.offerTouchButton(teleportTouchButtonName, ref isOffered, teleportingEnabled);
        if (searchingForTeleport)
        {
            search();
        }
        else if (Owner.flight.teleportInProcess)
        {
            Owner.flight.advance();
        }
    }

    /// <summary>Everything ends: the character died, or the component did.</summary>
    internal void cancel()
    {
        endSearch();
        Owner.flight.stopTeleporting();
    }

    private void search()
    {
        if (!isAllowed || character!.gamePaused || (stopTeleportIfMoving && isPlayerWalking))
        {
            cancel();
            return;
        }

        if (!teleportCanBeExecuted)
        {
            // Whoever is on his way already stops there at once, and looks for the next place.
            if (!Owner.flight.teleportInProcess
                && Time.RealNow <= lastTimeTeleportButtonPressed + holdButtonTimeToActivateTeleport)
            {
                return;
            }

            teleportCanBeExecuted = true;
            Owner.flight.stopTeleporting();
            Owner.flight.setPlayerControlState(false);
            Owner.Get<AudioSource>()?.PlayOnce(teleportAimSound);
            if (useBulletTimeOnTeleport && Owner.playerInput?.pauseManager?.speed.canSlowDown != false)
            {
                Owner.timeBulletManager?.slow(Owner, bulletTimeScaleOnTeleport);
            }
        }

        findTarget();
    }

    private void findTarget()
    {
        Owner.playerCameraManager?.aiming.lead();
        Transform view = Owner.sight.eye;
        Vector3 from = Owner.sight.origin;
        bool seesSurface = Owner.sight.find(out RayHit hit, maxDistanceToTeleport, teleportLayerMask);
        if (!seesSurface)
        {
            seesSurface = findFloorBeside(out hit);
        }
        else if (findEdge(hit, out RayHit edge))
        {
            hit = edge;
        }

        (surface, surfaceNormal) = (seesSurface ? hit.Object : null, hit.Normal);
        zoneUp = seesSurface ? findZoneUp(hit.Point) : null;
        Vector3 up = upThere;

        room.deepestFall = Owner.gravityManager?.walk.takes(surface, surfaceNormal) == true ? float.PositiveInfinity
            : character!.fallDamage.harmlessHeight;
        teleportSurfaceFound = seesSurface && !room.isShutOff(Object, from, hit.Point)
            && room.find(Object, hit.Point, hit.Normal, up, out target);
        airFound = false;
        whyRefused = seesSurface ? "Nobody can stand there" : "Nothing in reach to leap to";

        // Below a floor or a ceiling one arrives in the air, and falls.
        bool arrivesInAir = teleportSurfaceFound && Vector3.Dot(hit.Normal, up) < -0.5f;
        Vector3 mark = arrivesInAir ? target : hit.Point + (hit.Normal * 0.1f);
        if (!teleportSurfaceFound)
        {
            airFound = useTeleporIfSurfaceNotFound && findAir(from, view.Forward, seesSurface ? hit.Distance : float.PositiveInfinity, up);
            mark = target;
            (surface, surfaceNormal) = (null, up);
            zoneUp = airFound ? findZoneUp(target) : null;
        }

        if (useTeleportMark && teleportMark.IsAlive())
        {
            teleportMark.SetActive(teleportSurfaceFound || airFound);
            teleportMark.Transform.SetPose(mark, Rotation.FromTo(Vector3.Up, arrivesInAir ? up : surfaceNormal));
            teleportMark.Transform.LocalScale = sizeAt(mark);
        }

        if (useTeleportMark && teleportRefusal.IsAlive())
        {
            teleportRefusal.SetActive(seesSurface && !teleportSurfaceFound && !airFound);
            teleportRefusal.Transform.SetPose(hit.Point + (hit.Normal * 0.1f), Rotation.FromTo(Vector3.Up, hit.Normal));
            teleportRefusal.Transform.LocalScale = sizeAt(hit.Point);
        }
    }

    private Vector3? findZoneUp(Vector3 place) =>
        Owner.gravityManager is { } gravity ? gravity.zones.findUp(gravity.middle, place) : null;

    /// <summary>From afar it would be a dot.</summary>
    private Vector3 sizeAt(Vector3 place) =>
        Vector3.One * Math.Clamp(Vector3.Distance(place, Owner.sight.eye.Position) / FullSizeUpTo, 1f, 3f);

    /// <summary>Beside a floor in the air one would only fall: whoever aims at its side stands on its edge.</summary>
    private bool findEdge(in RayHit side, out RayHit edge)
    {
        Vector3 up = Owner.gravityManager?.walk.upOfLand ?? Physics.UpOf(Object);
        Vector3 ahead = -side.Normal.OnPlane(up).Normalized();
        edge = default;
        return MathF.Abs(Vector3.Dot(side.Normal, up)) < 0.3f
            && !Physics.Look(side.Point - (ahead * room.radius), -up, room.height, teleportLayerMask)
            && Physics.Look(side.Point + (ahead * room.radius) + (up * EdgeHeight), -up, out edge, EdgeHeight, teleportLayerMask)
            && Vector3.Dot(edge.Normal, up) > 0.7f
            && room.fits(Object, edge.Point, up);
    }

    /// <summary>
    /// Past a lever, a rail or the edge of a floor one looks into the distance, where nothing is in reach: the floor beside it is meant.
    /// </summary>
    private bool findFloorBeside(out RayHit floor)
    {
        floor = default;
        room.deepestFall = DeepestFloor;
        Vector3 up = Owner.gravityManager?.walk.upOfLand ?? Physics.UpOf(Object);
        Physics.LookWideAll(Owner.sight.origin, Aside, Owner.sight.eye.Forward, beside, maxDistanceToTeleport, teleportLayerMask);
        float least = float.PositiveInfinity;
        foreach (RayHit hit in beside)
        {
            if (hit.Distance > room.height && hit.Distance < least && !hit.Collider.Transform.IsAtOrBelow(Transform)
                && room.find(Object, hit.Point, hit.Normal, up, out Vector3 feet)
                && Physics.Look(feet + (up * room.radius), -up, out RayHit ground, DeepestFloor, teleportLayerMask)
                && Vector3.Dot(ground.Normal, up) > 0.7f)
            {
                (floor, least) = (ground, hit.Distance);
            }
        }

        return least < float.PositiveInfinity;
    }

    /// <summary>As far ahead as there is room, but before whatever is seen there.</summary>
    private bool findAir(Vector3 from, Vector3 ahead, float end, Vector3 up)
    {
        for (float reach = MathF.Min(maxDistanceToTeleportAir, end - room.radius); reach > room.radius; reach -= room.radius)
        {
            target = from + (ahead * reach);
            if (room.fits(Object, target, up) && !room.isShutOff(Object, from, target))
            {
                return true;
            }
        }

        return false;
    }

    private void endSearch()
    {
        Owner.timeBulletManager?.letGo(Owner);
        teleportCanBeExecuted = searchingForTeleport = false;
        Owner.flight.forgetPlan();
        hideMarks();
    }

    private void hideMarks()
    {
        teleportMark.OrNull()?.SetActive(false);
        teleportRefusal.OrNull()?.SetActive(false);
    }
}
