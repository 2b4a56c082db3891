namespace Tarnwick.Game;

/// <summary>
/// Nobody is left without wheels: when a player on foot has no vehicle near that still runs, another one comes to the nearest of some
/// places. Who hasn't had one yet finds the way to the first, which may still be locked.
/// </summary>
public sealed partial class spareVehicles : Component, ISavedProgress
{
    private const float SecondsBetweenLooks = 0.5f;

    /// <summary>No two stand so near, in metres.</summary>
    private const float Room = 8f;

    /// <summary>Nobody stands so near when one comes, in metres: it would shove him aside.</summary>
    private const float Elbowroom = 2.8f;

    /// <summary>A metre up or down is as far as so many on level ground: what stands on a cliff is out of reach.</summary>
    private const float Climb = 4f;
    private const float SecondsOfNotice = 3.5f;
    private const string Request = "Step aside: another one comes here";
    private const float SecondsBetweenRequests = 12f;

    /// <summary>Metres from which nobody sees one come.</summary>
    private const float Tiny = 90f;

    /// <summary>It comes where nobody looks, or after so many times the usual wait.</summary>
    private const float Patience = 1.5f;

    /// <summary>Metres over its place from which one that flies comes down at most.</summary>
    private const float Sky = 60f;

    /// <summary>The template of those that come.</summary>
    public SceneObject? vehicle;
    public List<Transform> places = [];

    /// <summary>Metres that a player walks to a vehicle; climbing counts more.</summary>
    public float reach { get; set; } = 60f;

    /// <summary>Another kind is of no use: whoever has to fly isn't helped by a car.</summary>
    public bool onlyItsKind { get; set; }

    /// <summary>Also serves those who never had one: where nothing is locked, and one has to stand there.</summary>
    public bool beginsAtOnce;

    /// <summary>Seconds without one until another comes. Who has none when the level begins, as in a saved game, needn't wait.</summary>
    public float secondsToWait = 6f;

    /// <summary>Tells whoever had none that one came, and not again until he drives: he would rather walk.</summary>
    public string notice = "";

    [Part] internal readonly wayToVehicle way = new();

    private readonly List<vehicleHUDManager> all = [];
    private readonly List<playerController> people = [];
    private readonly List<vehicleHUDManager> made = [];
    private readonly List<playerController> told = [];
    private savedValues? loaded;
    private double nextLook = SecondsBetweenLooks;
    private double nextRequest;
    private double lastSupplied = double.NegativeInfinity;

    /// <summary>Some player has had one, or there is none any more.</summary>
    private bool hasBegun;

    void ISavedProgress.write(savedValues kept)
    {
        for (int i = 0; i < made.Count; i++)
        {
            if (made[i].IsAlive())
            {
                var own = new savedValues();
                made[i].ride.describe(own);
                own.put("led", way.findLed(made[i])?.getPlayerSaveID() ?? 0);
                kept.put($"{i} ", own);
            }
        }

        kept.put("count", made.Count);
        kept.put("begun", hasBegun);
    }

    void ISavedProgress.read(savedValues kept)
    {
        loaded = kept;
        hasBegun = kept.isTrue("begun");
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        for (int i = 0; i < Math.Min(loaded?.whole("count") ?? 0, places.Count); i++)
        {
            savedValues own = loaded!.below($"{i} ");
            if (vehicle.IsAlive() && own.isTrue("there") && own.hasPlace("place"))
            {
                vehicleHUDManager spare = make(own.vector("place"), Quaternion.Identity);
                spare.ride.read(own);
                way.leadAgain(spare, own.whole("led"));
            }
        }

        loaded = null;
    }

    protected override void OnFrame()
    {
        if (Time.Now < nextLook || !vehicle.IsAlive() || places.Count == 0)
        {
            return;
        }

        nextLook = Time.Now + SecondsBetweenLooks;
        all.Clear();
        Scene.FindAll(all);
        way.leaveServed(made);
        told.RemoveAll(static player => !player.IsAlive() || player.driving);
        hasBegun = hasBegun || beginsAtOnce || wasOneTaken();
        if (!hasBegun || findStranded() is not { } player)
        {
            lastSupplied = Time.Now;
        }
        else if (Time.Now > lastSupplied + secondsToWait && findPlace(player) is var place)
        {
            if (!isFree(place))
            {
                askForRoom(player, place);
            }
            else if (findHeight(place) is var height && (height != null || Time.Now > lastSupplied + (secondsToWait * Patience)))
            {
                lastSupplied = Time.Now;
                bring(player, height ?? 0f);
            }
        }
    }

    /// <summary>Where there is no water any more, nobody is led to a boat.</summary>
    protected override void OnDisable()
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            way.forget(player, made);
        }
    }

    private static float measure(Vector3 one, Vector3 other) => ((one - other) * new Vector3(1f, Climb, 1f)).Length();

    /// <summary>Whoever walks on a wall or round a ball wouldn't get there anyway.</summary>
    private bool standsUpright(playerController character) => Vector3.Dot(character.currentNormal, Physics.Up) > 0.7f;

    private bool wasOneTaken()
    {
        bool isAnyLeft = false;
        foreach (vehicleHUDManager each in all)
        {
            if (!each.destroyed && isOfUse(each.Object))
            {
                if (each.boarding.wasTaken)
                {
                    return true;
                }

                isAnyLeft = true;
            }
        }

        return !isAnyLeft;
    }

    /// <summary>Metres over its place at which nobody sees it come out of thin air. Null if he would have to look away.</summary>
    private float? findHeight(Transform place)
    {
        float most = vehicle.OrNull()?.Get<flyingController>() != null && lastSupplied > 0.0 ? Sky : 0f;
        for (float height = 0f; height <= most; height += Sky / 3f)
        {
            Vector3 start = place.Position + (Physics.Up * height);
            if (!anyPicture.shows(place, start, Tiny) && !Physics.LookBetween(start, place.Position + Physics.Up, out _))
            {
                return height;
            }
        }

        return null;
    }

    /// <summary>
    /// Whoever is busy with a device reads what that says, and looks for a vehicle afterwards. Who sees the end of his level needs none.
    /// </summary>
    private playerController? findStranded()
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player.Object.IsActive && !player.isDown && !player.driving && player.isFree(claims.atDevice | claims.legs)
                && standsUpright(player) && !isServed(player.Transform.Position, reach)
                && !isServed(findPlace(player).Position, Room) && !isNearGoal(player))
            {
                return player;
            }
        }

        return null;
    }

    /// <summary>Nobody turns back to a car when he has less far to go. Over water and in the air it is another matter.</summary>
    private bool isNearGoal(playerController player) => vehicle.OrNull()?.Get<wheeledVehicle>() != null
        && markRegister.Of(Scene).wayToGoal(player.Transform.Position)
            < Vector3.Distance(findPlace(player).Position, player.Transform.Position);

    /// <summary>Another one is within his reach, and nearer than this.</summary>
    internal bool hasNearer(playerController player, vehicleHUDManager spare)
    {
        Vector3 place = player.Transform.Position;
        return isServed(place, MathF.Min(reach, measure(spare.Transform.Position, place)));
    }

    /// <summary>A vehicle with a free seat is that near.</summary>
    private bool isServed(Vector3 position, float distance)
    {
        foreach (vehicleHUDManager each in all)
        {
            if (!each.destroyed && measure(each.Transform.Position, position) < distance && !each.isVehicleFull() && isOfUse(each.Object))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>What drives itself, has sunk or run dry takes nobody where he wants to go.</summary>
    internal bool isOfUse(SceneObject other) =>
        other.Get<vehicleHUDManager>() is { usedByAI: false, isSunk: false } vehicleThere && vehicleThere.hasFuel()
        && (!onlyItsKind || other.Get<vehicleKind>()?.GetType() == vehicle.OrNull()?.Get<vehicleKind>()?.GetType());

    private Transform findPlace(playerController player) => places.MinBy(place => measure(place.Position, player.Transform.Position))!;

    /// <summary>Whoever stands there, player or not, leaves first.</summary>
    private bool isFree(Transform place)
    {
        people.Clear();
        Scene.FindAll(people);
        foreach (playerController one in people)
        {
            if (one.Object.IsActive && isAt(place, one))
            {
                return false;
            }
        }

        return true;
    }

    private static bool isAt(Transform place, playerController one) =>
        Vector3.Distance(one.Transform.Position, place.Position) < Elbowroom;

    /// <summary>He may wait there for it.</summary>
    private void askForRoom(playerController player, Transform place)
    {
        if (notice.Length > 0 && Time.Now > nextRequest && isAt(place, player))
        {
            nextRequest = Time.Now + SecondsBetweenRequests;
            player.Get<usingDevicesSystem>()?.checkShowObjectMessage(Request, SecondsOfNotice);
        }
    }

    private void bring(playerController player, float height)
    {
        Transform place = findPlace(player);

        // Those that were left behind don't pile up. The one next to another player isn't.
        made.RemoveAll(static old => !old.IsAlive() || old.destroyed);
        if (made.Count >= places.Count
            && made.FindAll(static old => !old.boarding.passengersOnVehicle).MaxBy(distanceToPlayers) is { } left)
        {
            made.Remove(left);
            left.wreck.destroyVehicleAtOnce();
        }

        way.forget(player, made);
        vehicleHUDManager spare = make(place.Position + (Physics.Up * height), place.Rotation);
        if (height > 0f)
        {
            spare.Get<flyingController>()!.comeDown();
        }

        if (notice.Length > 0)
        {
            way.lead(player, spare);
            if (!told.Contains(player))
            {
                told.Add(player);
                player.Get<usingDevicesSystem>()?.checkShowObjectMessage(notice, SecondsOfNotice);
            }
        }
    }

    private float distanceToPlayers(vehicleHUDManager old) =>
        localPlayers.In(Scene).nearestTo(old.Transform.Position) is { } player
            ? Vector3.Distance(player.Transform.Position, old.Transform.Position) : float.PositiveInfinity;

    private vehicleHUDManager make(Vector3 position, Quaternion rotation)
    {
        SceneObject copy = Scene.Copy(vehicle!, position, rotation);
        copy.Name = vehicle!.Name;
        made.Add(copy.Get<vehicleHUDManager>()!);
        return made[^1];
    }
}
