namespace Tarnwick.Game;

/// <summary>Adopts a friendly character, follows it, and gets into and out of its vehicle with it.</summary>
public sealed class aiPartner : ComponentPart<findObjectivesSystem>
{
    private const float SecondsBetweenTries = 1f;
    private const float StepFromDoor = 1f;

    /// <summary>Metres from where one gets in, and seconds in which one comes there, if nothing stands in the way.</summary>
    private const float AtDoor = 0.6f;
    private const double LongestWayRound = 4;

    /// <summary>Metres a second.</summary>
    private const float Rolling = 1f;

    /// <summary>Metres from a vehicle within which a player on foot may want to get in, too.</summary>
    private const float Near = 12f;

    /// <summary>Whoever of the faction below comes near becomes the partner, if they are friends.</summary>
    public bool followPartnerOnTrigger = true;
    [NameOf<factionSystem.factionInfo>] public string factionToFollowAsPartner = "Player";

    private playerController? playerControllerPartner;
    private SceneObject? currentVehicle;

    /// <summary>Thrown out of it, or told to get off: it doesn't come back before the partner has left it, too.</summary>
    private SceneObject? shunnedVehicle;
    private bool gotOn;
    private double atCarSince = double.PositiveInfinity;

    /// <summary>Whoever is called out of a fight comes, but not for longer than so many seconds.</summary>
    private const double LongestRetreat = 8;
    private const float AtHisSide = 1f;
    private double retreatsUntil = double.NegativeInfinity;

    /// <summary>Told to go along: then he needs to be no friend.</summary>
    private bool isSent;
    private double nextTry;

    /// <summary>Who paid for him: he joins nobody else before.</summary>
    private SceneObject? employer;
    private savedValues? loaded;

    public SceneObject? partner { get; private set; }

    /// <summary>The character sits in the vehicle into which it followed its partner.</summary>
    public bool characterOnVehicle => gotOn && Owner.playerControllerManager!.driving;

    /// <summary>He minds no enemy before he is with his partner again.</summary>
    internal bool isCalledBack => Time.Now < retreatsUntil && partner.IsAlive();

    [ActsOnce]
    public void addPlayerAsPartner(SceneObject found)
    {
        followPartnerOnTrigger = isSent = true;
        Owner.sphere.checkObject(found);
    }

    /// <summary>Where the doors are blocked it stays, and tries again.</summary>
    public void getOffFromVehicle()
    {
        if (characterOnVehicle)
        {
            if (Time.Now < nextTry || !Owner.playerControllerManager!.canGetOnVehicles)
            {
                return;
            }

            nextTry = Time.Now + SecondsBetweenTries;
            Owner.usingDevicesManager?.useCurrentDevice(currentVehicle!);
        }

        if (!characterOnVehicle)
        {
            standBeside();
        }
    }

    internal void callBack() => retreatsUntil = Owner.alarm.onSpotted ? Time.Now + LongestRetreat : retreatsUntil;

    /// <summary>A player wants to ride in its place. False if it sits there for a reason of its own.</summary>
    internal bool offerSeat(vehicleHUDManager hub, bool getsOff)
    {
        bool isCompany = characterOnVehicle && playerControllerPartner is { usedByAI: false };
        if (isCompany && getsOff)
        {
            hub.boarding.letOut(Object);
            standBeside();
        }

        return isCompany;
    }

    /// <summary>He has just been made, and begins in the next frame.</summary>
    internal void serve(SceneObject? buyer) => employer = buyer;

    /// <summary>Somebody friendly came near, by himself or in a vehicle.</summary>
    internal void meet(SceneObject found, SceneObject person)
    {
        if (partner.IsAlive() || (employer.IsAlive() && employer != person) || isLost(person)
            || !Owner.faction.checkIfCharacterBelongsToFaction(factionToFollowAsPartner, person))
        {
            return;
        }

        if (Owner.known.checkCharacterFaction(person, damageReceived: false))
        {
            Owner.known.removeNotEnemy(found);
            Owner.known.enemyDetected(person);
        }
        else if (followPartnerOnTrigger && (isSent || Owner.faction.isCharacterFriendly(factionToFollowAsPartner)))
        {
            // What it was curious about can wait.
            Owner.ears.giveUp();
            adopt(person);
        }
    }

    /// <summary>The friendship ends when the partner becomes an enemy.</summary>
    internal void breakWith(List<SceneObject> enemies)
    {
        if (partner != null && enemies.Contains(partner))
        {
            part();
        }
    }

    /// <summary>Back to its partner, or to what he told it to do.</summary>
    internal bool followAgain()
    {
        if (!partner.IsAlive())
        {
            return false;
        }

        Owner.navigation.setPatrolState(false);
        if (!Owner.navigation.orders.obeyAgain())
        {
            Owner.navigation.setTarget(partner.Transform);
            Owner.navigation.setTargetType(isFriendly: true, isObject: false);
        }

        return true;
    }

    internal void write(savedValues kept)
    {
        if (partner.IsAlive() && !aiTarget.isDead(Object))
        {
            kept.put("partner", savedProgress.pathOf(partner));
            kept.put("rides", Owner.playerControllerManager!.driving);
            Owner.navigation.orders.write(kept);
        }
    }

    /// <summary>One that is made later may bear the name of another, whose friend this is.</summary>
    internal void read(savedValues kept) => loaded = savedProgress.isOfLevel(Owner) && kept.has("partner") ? kept : null;

    /// <summary>
    /// It rode along with its partner, or where it stood there is nothing now: it comes to him, unless that is in the air, or it was told
    /// to wait or to hide.
    /// </summary>
    internal void rejoin()
    {
        if (loaded != null && !allyOrders.areIn(loaded) && Scene.FindPath(loaded.text("partner")) is { } friend
            && (loaded.isTrue("rides") || friend.Get<playerController>() is not { comeback.rode: true }))
        {
            comeTo(friend);
        }
    }

    /// <summary>
    /// Behind him, since a second player stands on the right. Whoever is nearer than what the player uses there would be spoken to instead.
    /// </summary>
    internal void comeTo(SceneObject friend)
    {
        if (Scene.Find<gameManager>() is { } game)
        {
            Quaternion turn = friend.Get<playerController>() is { driving: true } driver
                ? driver.comeback.lastingTurn : friend.Transform.Rotation;
            Quaternion back = turn * Rotation.Euler(0f, 180f, 0f);
            Vector3 place = game.place.findPlaceBeside(friend.Transform.Position, back, Owner.navigation.minDistanceToFriend);
            gravitySystem.place(Object, place, turn);
        }
    }

    /// <summary>They are friends as before, also where nobody would become one by himself.</summary>
    internal void tellAgain()
    {
        if (loaded != null && Scene.FindPath(loaded.text("partner")) is { } friend)
        {
            if (partner.IsAlive() && partner != friend)
            {
                // Another player has just begun beside it.
                part();
            }

            adopt(friend);
            Owner.navigation.orders.read(loaded);
        }

        loaded = null;
    }

    /// <summary>Gets on and off with the partner.</summary>
    internal void accompany()
    {
        if (isCalledBack && Vector3.Distance(Transform.Position, partner!.Transform.Position)
            < Owner.navigation.minDistanceToFriend + AtHisSide)
        {
            retreatsUntil = double.NegativeInfinity;
            Owner.sphere.lookAround();
        }

        if (employer != null)
        {
            Owner.sphere.checkObject(employer);
            employer = null;
        }

        if (partner is { IsActive: false } && Scene.Find<playerCharactersManager>()?.findSuccessor(partner) is { } next && next != partner)
        {
            // The same person plays him now, and the order to wait holds.
            var orders = new savedValues();
            Owner.navigation.orders.write(orders);
            part();
            adopt(next);
            Owner.navigation.orders.read(orders);
        }

        if (partner is not null && isLost(partner))
        {
            part();
            if (!Owner.alarm.onSpotted)
            {
                Owner.alarm.goBack();
            }

            // Somebody else he would follow may have stood there all the time.
            Owner.sphere.lookAround();
        }

        if (!Owner.alarm.onSpotted && Owner.navigation.orders.hasNobodyLeftToAttack())
        {
            followAgain();
        }

        if (gotOn && !characterOnVehicle)
        {
            // Whoever was knocked down in it comes back when he is up.
            shunnedVehicle = Owner.paused ? null : currentVehicle;
            standBeside();
        }

        SceneObject? vehicle = playerControllerPartner.IsAlive() && playerControllerPartner.occupation.isInVehicle
            ? playerControllerPartner.getCurrentVehicle() : null;
        shunnedVehicle = vehicle == shunnedVehicle ? shunnedVehicle : null;
        if (!gotOn && vehicle != null && Owner.playerControllerManager!.getCurrentVehicle() == vehicle)
        {
            // Somebody else put it beside its partner, such as a loaded game.
            Owner.navigation.pauseAI(true);
            (gotOn, currentVehicle) = (true, vehicle);
        }

        if (Owner.navigation.isCharacterWaiting())
        {
            return;
        }

        bool isBusy = Owner.navigation.isCharacterAttacking() || Owner.navigation.isCharacterHiding()
            || (Owner.alarm.onSpotted && !characterOnVehicle);
        if (vehicle == null || isBusy || vehicle == shunnedVehicle || (characterOnVehicle && vehicle != currentVehicle))
        {
            if (currentVehicle != null)
            {
                getOffFromVehicle();
            }
        }
        else if (!characterOnVehicle)
        {
            approach(vehicle);
        }
    }

    /// <summary>Where several play on one machine, those who walk beside it come first. Who comes later gets the seat then.</summary>
    private bool canRideIn(vehicleHUDManager? hub) =>
        hub != null && Owner.playerControllerManager!.canGetOnVehicles
        && hub.countFreeSeats() > countWalkersNear(hub.Transform.Position);

    private int countWalkersNear(Vector3 place)
    {
        int count = 0;
        foreach (playerController player in localPlayers.In(Scene))
        {
            bool mayWant = !player.driving && player.Object.IsActive && Vector3.Distance(player.Transform.Position, place) < Near;
            count += mayWant ? 1 : 0;
        }

        return count;
    }

    /// <summary>Players come back from the dead, others don't.</summary>
    private static bool isLost(SceneObject person) =>
        !person.IsAlive() || (person.Get<playerController>() is { usedByAI: true } && aiTarget.isDead(person));

    private void part()
    {
        Owner.navigation.removePartner();
        partner = null;
        playerControllerPartner = null;
        getOffFromVehicle();
    }

    private void adopt(SceneObject person)
    {
        // Friends are listed in the order in which they came.
        savedDeeds.count(Owner);
        partner = person;
        playerControllerPartner = person.Get<playerController>();
        Owner.navigation.partnerFound(person.Transform);
        Owner.navigation.setTargetType(isFriendly: true, isObject: false);
    }

    private void approach(SceneObject vehicle)
    {
        vehicleHUDManager? hub = vehicle.Get<vehicleHUDManager>();
        float radius = hub?.vehicleRadius ?? 0f;
        if (vehicle != currentVehicle)
        {
            currentVehicle = vehicle;
            Owner.attack.setExtraMinDistanceState(true, radius);
            Owner.known.addNotEnemey(partner!);
        }

        // Whoever gets in comes up to the door, the others keep their distance.
        IKDrivingSystem? seats = canRideIn(hub) ? hub!.IKDrivingManager : null;
        IKDrivingSystem.IKDrivingInformation? seat = seats?.choice.findSeatFor(Object, asDriver: false);
        Owner.navigation.wheels.door = seat == null ? null : seats!.exits.getGetOffPosition(seat);
        Owner.navigation.setExtraMinDistanceState(
            true, seats != null ? radius + StepFromDoor - Owner.navigation.minDistanceToFriend : radius);
        bool isNear = Vector3.Distance(Transform.Position, vehicle.Transform.Position) < radius + (2f * StepFromDoor);
        atCarSince = isNear && seats != null ? Math.Min(atCarSince, Time.Now) : double.PositiveInfinity;
        if (seats != null && !Owner.paused && isNear && (isAtDoor() || Time.Now > atCarSince + LongestWayRound || drivesOff())
            && Owner.usingDevicesManager is { } user)
        {
            Owner.navigation.pauseAI(true);
            user.useCurrentDevice(vehicle);
            gotOn = true;
            Owner.navigation.wheels.door = null;
            if (!characterOnVehicle)
            {
                standBeside();
            }
        }

        bool isAtDoor() => Owner.navigation.wheels.door is not { } door
            || (door - Transform.Position).OnPlane(Transform.Up).Length() < AtDoor;

        // Nobody is left behind because he still ran round it.
        bool drivesOff() => hub!.mainRigidbody?.Velocity.Length() > Rolling;
    }

    private void standBeside()
    {
        gotOn = false;
        currentVehicle = null;
        atCarSince = double.PositiveInfinity;
        Owner.navigation.wheels.door = null;
        Owner.attack.setExtraMinDistanceState(false, 0f);
        Owner.navigation.setExtraMinDistanceState(false, 0f);

        // Whoever was knocked down gets up first.
        if (!Owner.paused && Owner.navigation.navMeshPaused)
        {
            Owner.navigation.pauseAI(false);
        }
    }
}
