namespace Tarnwick.Game;

/// <summary>Getting on and off.</summary>
public sealed class vehicleBoarding : ComponentPart<vehicleHUDManager>
{
    private const string NoRoom = "No room to get out here";
    private const string FreeWheel = "The wheel is free: get out and in again";
    private const string High = "High above the ground: once more to jump";

    /// <summary>Metres that nobody falls without a wish.</summary>
    private const float Deep = 5f;
    private const float SecondsToThink = 2.5f;
    private const float EyeHeight = 1.6f;

    /// <summary>Of a vehicle's speed, as a push: he lies within sight of what he left.</summary>
    internal const float Tumble = 0.3f;

    /// <summary>Metres a second at which legs can still go along.</summary>
    private const float FastestRun = 17f;

    /// <summary>However fast it is, he doesn't slide out of sight of it.</summary>
    private const float FastestTumble = 26f;

    /// <summary>Points for each metre a second that his legs don't manage.</summary>
    private const float HurtByTumble = 1.5f;

    /// <summary>Whenever somebody gets on or off, one of these two says whether the vehicle has a driver now.</summary>
    public bool useEventsOnStateChanged;
    [SwitchedBy(nameof(useEventsOnStateChanged))] public SceneEvent eventOnGetOn = new();
    [SwitchedBy(nameof(useEventsOnStateChanged))] public SceneEvent eventOnGetOff = new();

    /// <summary>Somebody took the wheel or left it; listeners ask <see cref="isVehicleBeingDriven"/>.</summary>
    public SceneEvent changeVehicleStateEvent = new();

    /// <summary>Anybody got on or off.</summary>
    public SceneEvent passengerGettingOnOffEvent = new();

    private readonly List<RayHit> below = [];
    private bool wasDriven;
    private bool hasToTell;

    /// <summary>How fast the ground takes the vehicle along, and whoever gets off.</summary>
    private Vector3 ride;
    private (SceneObject? Who, double Until) warned;

    /// <summary>What the driver heard last of the vehicle: it ends when he gets off.</summary>
    private string told = "";

    /// <summary>Who gets on or off next. Whoever makes a character use the vehicle writes it first.</summary>
    [NotLevelData]
    [BeginsAnew("the last one")] public SceneObject? currentPassenger;

    private IKDrivingSystem? seats => Owner.IKDrivingManager;

    /// <summary>Some player has sat in it.</summary>
    internal bool wasTaken { get; set; }

    public bool isBeingDriven => isVehicleBeingDriven();

    public bool passengersOnVehicle => seats.OrNull()?.passengersOnVehicle ?? false;

    /// <summary>Somebody is really at the wheel, or an AI drives without a body.</summary>
    public bool isVehicleBeingDriven() => !Owner.hull.destroyed && (Owner.usedByAI || seats.OrNull()?.handover.driver != null);

    public SceneObject? getCurrentDriver() => seats.OrNull()?.getcurrentDriver();

    /// <summary>Also one who is hidden from others while he drives.</summary>
    internal SceneObject? driver => seats.OrNull()?.handover.driver?.currentPassenger;

    public bool isVehicleFull() => countFreeSeats() == 0;

    /// <summary>Nobody would make room for him.</summary>
    internal bool isFullFor(SceneObject character) =>
        isVehicleFull() && seats.OrNull()?.choice.hasCompanionFor(character, getsOff: false) != true;

    /// <summary>
    /// Reach goes through walls, players don't. What is lower than their eyes, such as a fence or a kerb, they climb over. Companions come
    /// along from wherever they are.
    /// </summary>
    internal bool isBehindWall(SceneObject passenger)
    {
        Vector3 eyes = Owner.currentUp * EyeHeight, from = passenger.Transform.Position + eyes, way = Transform.Position + eyes - from;
        return passenger.Get<playerController>() is { usedByAI: false }
            && Physics.LookPast(Transform, from, way, out RayHit hit, way.Length()) && hit.Collider.Body == null;
    }

    public int countFreeSeats() => seats.OrNull()?.countFreeSeats() ?? 0;

    public void setCurrentPassenger(SceneObject passenger) => currentPassenger = passenger;

    /// <summary>Seats whoever uses the vehicle, or lets him out if he sits in it.</summary>
    [ActsOnce]
    public void activateDevice()
    {
        if (!currentPassenger.IsAlive() || Owner.hull.destroyed || !seats.IsAlive())
        {
            return;
        }

        if (!seats.isSeated(currentPassenger))
        {
            getOn(currentPassenger, asDriver: false);
        }
        else if (findPlaceFor(currentPassenger) is not { } place)
        {
            refuse(currentPassenger, NoRoom);
        }
        else if (!asksFirst(currentPassenger, place))
        {
            getOff(currentPassenger, place);
        }
    }

    /// <summary>Whoever would fall far is told so; if he does it again, he wants to.</summary>
    internal bool asksFirst(SceneObject passenger, Vector3 place)
    {
        bool asks = (passenger != warned.Who || Time.Now >= warned.Until) && isDeep(passenger, place);
        warned = asks ? (passenger, Time.Now + SecondsToThink) : default;
        if (asks)
        {
            refuse(passenger, High);
        }

        return asks;
    }

    /// <summary>Gets a character on (true), or off right where it is.</summary>
    public void manualStartOrStopVehicle(bool state, SceneObject passenger)
    {
        if (state)
        {
            getOn(passenger, asDriver: false);
        }
        else
        {
            getOff(passenger, passenger.Transform.Position);
        }
    }

    /// <summary>Puts a character at the wheel; who sits there already stays.</summary>
    internal void getOnAsDriver(SceneObject passenger) => getOn(passenger, asDriver: true);

    /// <summary>Something else needs the character: it gets off beside the vehicle, or where it sits if there is no room.</summary>
    internal void letOut(SceneObject passenger) =>
        getOff(passenger, findPlaceFor(passenger) ?? passenger.Transform.Position, mayTumble: false);

    /// <summary>Everybody gets off as by himself; who has no room stays.</summary>
    /// <param name="reason">He reads it, if he can't know why.</param>
    internal void letAllOut(string reason = "")
    {
        foreach (SceneObject passenger in seats.OrNull()?.getPassengerGameObjectList() ?? [])
        {
            if (findPlaceFor(passenger) is { } place)
            {
                getOff(passenger, place);
                if (reason.Length > 0)
                {
                    tell(passenger, reason);
                }
            }
        }
    }

    /// <summary>Tells those who listen if there is a driver now or no longer.</summary>
    internal void refreshDriven()
    {
        if (isVehicleBeingDriven() != wasDriven)
        {
            wasDriven = !wasDriven;
            changeVehicleStateEvent.Raise();
        }
    }

    /// <summary>Who drives from afar stands where he is.</summary>
    private Vector3? findPlaceFor(SceneObject passenger) =>
        seats.OrNull()?.handover.find(passenger) is { passengerPhysicallyOnVehicle: false }
            ? passenger.Transform.Position : seats.OrNull()?.getPassengerGetOffPosition(passenger);

    private bool getOn(SceneObject passenger, bool asDriver)
    {
        bool mayGetOn = asDriver || passenger.Get<playerController>() is not { canGetOnVehicles: false };
        if (!mayGetOn || !seats.IsAlive() || seats.isSeated(passenger) || !seats.handover.getOn(passenger, asDriver))
        {
            return false;
        }

        wasTaken |= passenger.Get<playerController>() is { usedByAI: false };
        tellChange();
        return true;
    }

    internal void getOff(SceneObject passenger, Vector3 place, bool mayTumble = true)
    {
        if (seats.IsAlive() && seats.isSeated(passenger))
        {
            bool drove = driver == passenger;
            bool sitsHere = seats.handover.find(passenger)!.passengerPhysicallyOnVehicle, isInSeat = sitsHere
                && place == passenger.Transform.Position;
            Vector3 motion = ((Owner.mainRigidbody?.Velocity ?? Vector3.Zero) - ride).OnPlane(Owner.currentUp);
            seats.handover.getOff(passenger, place);
            passenger.Get<usingDevicesSystem>()?.messages.endObjectMessage(told);
            Owner.ejection.letGo(passenger, isInSeat);
            if (sitsHere && !isInSeat)
            {
                leap(passenger, motion, ride, mayTumble);
            }

            tellChange();
            if (drove && !Owner.hull.destroyed)
            {
                tellWhoStays();
            }
        }
    }

    /// <summary>Whoever came along may want to drive on, and the stick does nothing in his seat.</summary>
    private void tellWhoStays()
    {
        foreach (SceneObject passenger in seats!.getPassengerGameObjectList())
        {
            if (passenger.Get<playerController>() is { usedByAI: false })
            {
                told = FreeWheel;
                tell(passenger, told);
            }
        }
    }

    /// <summary>
    /// Out of a moving vehicle nobody stands still at once. Out of a fast one he tumbles and is hurt, though he stays on his feet where a
    /// fall would take his own eyes away. Who is let out because something else has his body now does neither.
    /// </summary>
    private void leap(SceneObject passenger, Vector3 motion, Vector3 ride, bool mayTumble)
    {
        ragdollActivator? body = passenger.Get<ragdollActivator>();
        float tooFast = mayTumble ? motion.Length() - FastestRun : 0f;
        motion = motion.ClampLength(FastestTumble);
        if (tooFast > 0f)
        {
            body?.pushFullCharacter(motion * Tumble);
        }

        if (shallows.Carry(passenger.Scene, passenger.Transform.Position))
        {
            // Water stops him sooner than his feet would.
            motion *= Tumble;
        }
        else if (tooFast > 0f)
        {
            passenger.Get<health>()?.takeConstantDamage(tooFast * HurtByTumble);
        }

        if (body?.playerState == ragdollActivator.healthState.fallen)
        {
            // He has paid for his tumble, but not for a fall from the sky.
            if (!isHighUp(passenger.Transform.Position, Physics.UpOf(passenger)))
            {
                passenger.Get<playerController>()?.pushes.save();
            }
        }
        else
        {
            passenger.Get<playerController>()?.pushes.leapWith(motion, ride);
        }
    }

    /// <summary>In each step: only there it is known how the ground moves.</summary>
    internal void feelGround()
    {
        ride = Vector3.Zero;
        if (!passengersOnVehicle || Owner.mainRigidbody is not { } body)
        {
            return;
        }

        Vector3 up = Owner.currentUp;
        Physics.RayCastAll(Transform.Position + up, -up, below, Deep, Owner.layer);
        float least = float.PositiveInfinity;
        foreach (RayHit hit in below)
        {
            bool givesWay = hit.Body is { IsKinematic: false } loose && loose.Mass < body.Mass;
            if (hit.Distance < least && !hit.Collider.IsTrigger && !givesWay && !Owner.checkIfDetectSurfaceBelongToVehicle(hit.Collider))
            {
                (least, ride) = (hit.Distance, body.VelocityOf(hit.Collider, hit.Point).OnPlane(up));
            }
        }
    }

    /// <summary>The vehicle was switched off with somebody in it: whoever listens hears of it when it is on again.</summary>
    internal void tellLater() => hasToTell = true;

    /// <summary>In each frame.</summary>
    internal void tellWhatHappened()
    {
        if (hasToTell)
        {
            tellChange();
        }

        refreshDriven();
    }

    internal void tellChange()
    {
        hasToTell = false;
        refreshDriven();
        if (Owner.ride.isGoingOn)
        {
            Scene.GoOn(tellWhoSits);
        }
        else
        {
            tellWhoSits();
        }
    }

    private void tellWhoSits()
    {
        passengerGettingOnOffEvent.Raise();
        if (useEventsOnStateChanged)
        {
            (isVehicleBeingDriven() ? eventOnGetOn : eventOnGetOff).Raise();
        }
    }

    /// <summary>A player would fall far.</summary>
    private bool isDeep(SceneObject passenger, Vector3 place) =>
        passenger.Get<playerController>() is { usedByAI: false, zeroGravityModeOn: false, freeFloatingModeOn: false }
        && seats!.handover.find(passenger) is { passengerPhysicallyOnVehicle: true } sitting
        && isHighUp(place, sitting.findUp() ?? Physics.UpOf(passenger))
        && passenger.Get<gravitySystem>()?.walk.findPlanetBelow(place, Owner.currentUp, out _) != true;

    /// <summary>Nobody is let down there who didn't ask for it.</summary>
    /// <param name="place">Where he would stand.</param>
    /// <param name="up">His own: from a ceiling he may fall although his vehicle doesn't.</param>
    internal bool isHighUp(Vector3 place, Vector3 up) => !Physics.LookPast(Transform, place + (up * 0.5f), -up, out _, Deep, Owner.layer);

    /// <summary>Why the vehicle doesn't do what he wants: else it passes for a broken one.</summary>
    /// <param name="action">What he could do about it: the message ends with its key.</param>
    internal void tellDriver(string message, string action = "")
    {
        if (driver.IsAlive())
        {
            playerInputManager? hands = driver.Get<usingDevicesSystem>()?.playerInput;
            string key = action.Length == 0 || hands is null or { usingTouchControls: true } ? "" : hands.getButtonKey(action);
            told = key.Length > 0 ? $"{message} with {keyWords.of(key)}" : message;
            tell(driver, told);
        }
    }

    /// <summary>He asked for something, and hears that it can't be.</summary>
    internal void refuseDriver(string why)
    {
        if (driver.IsAlive())
        {
            refuse(driver, why);
        }
    }

    private static void tell(SceneObject passenger, string message) =>
        passenger.Get<usingDevicesSystem>()?.checkShowObjectMessage(message, 2f);

    private static void refuse(SceneObject passenger, string why) => passenger.Get<usingDevicesSystem>()?.messages.refuse(why);
}
