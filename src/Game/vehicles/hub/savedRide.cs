namespace Tarnwick.Game;

/// <summary>
/// A loaded game finds the vehicle where it stood or flew, and the players who sat in it on their seats, with the friends who rode along.
/// </summary>
public sealed class savedRide : ComponentPart<vehicleHUDManager>
{
    /// <summary>
    /// Metres of air below it from which on it flies: then it goes on to where its leap leads, and not down into the gap, also without a
    /// driver.
    /// </summary>
    private const float Airborne = 1.5f;

    private const string Seat = "seat of ", Look = "look of ";

    /// <summary>Seconds.</summary>
    private const double TimeToSit = 0.1;

    /// <summary>Metres a second from which on nobody may be left in the dark.</summary>
    private const float Rolling = 1f;

    /// <summary>Seconds over ground that lie before it at least, or it goes on: it may be on the edge that it leaps from.</summary>
    private const float WayAhead = 1f;

    /// <summary>It looks for that in steps of so many seconds.</summary>
    private const float Stride = 0.25f;

    /// <summary>The height of a slope's normal, below which it is a wall.</summary>
    private const float Wall = 0.7f;

    /// <summary>The players' numbers, the driver's first, and where they sat.</summary>
    private readonly List<(int Player, int Seat)> riders = [];

    /// <summary>What the loaded game says of it; nothing in one that begins.</summary>
    private savedValues saved = new();

    /// <summary>It is where it was; its riders, and what else that game says, are still to come.</summary>
    private bool isDue;

    /// <summary>Until its riders sit in it: it would run over them.</summary>
    private Vector3 leap;
    private double seated = double.NegativeInfinity;
    private bool isOfLevel;

    /// <summary>Players sit in it, or will in a moment.</summary>
    internal bool isRidden => riders.Count > 0 || Owner.boarding.passengersOnVehicle;

    private bool isSameMoment => savedProgress.isSameMoment(Scene);

    /// <summary>Whoever gets on now sat there when the game was saved.</summary>
    internal bool isGoingOn => Time.Now < seated + TimeToSit;

    internal void begin()
    {
        isOfLevel = savedProgress.isOfLevel(Owner);
        if (isOfLevel)
        {
            savedProgress.restore(Owner);
        }
    }

    /// <summary>
    /// One that falls out of the world isn't kept: it stands where the level has it. A wreck is gone, see <see cref="movedThings"/>.
    /// </summary>
    internal void write(savedValues kept)
    {
        if (isOfLevel)
        {
            describe(kept);
        }
    }

    /// <summary>It is a wreck, or nothing lies below it and where its leap leads.</summary>
    internal bool isLost => Owner.hull.destroyed
        || (flies && Owner.Get<vehicleKind>() is not { IsHeldUp: true } && flight == null && !comesDown(motion));

    /// <summary>Its power leads it to a wall.</summary>
    private vehicleFlight? flight => Owner.vehicleGravitymanager is { flight: { powerActivated: true } under } ? under : null;

    /// <summary>There is nothing below its middle, nor below a wheel: it may stand over a gap, or on the edge of a block.</summary>
    private bool flies => !findGround(Transform.Position, out _) && !wheels.Exists(one => findGround(one.Transform.Position, out _));

    private List<Wheel> wheels
    {
        get
        {
            List<Wheel> found = [];
            Object.GetInChildren(found);
            return found;
        }
    }

    /// <summary>
    /// As its ground sees it: what stands on a ferry has none. A fall begins anew, or it would be the same death each time.
    /// </summary>
    private Vector3 motion
    {
        get
        {
            Vector3 up = Owner.currentUp, now = Owner.mainRigidbody?.OwnVelocity ?? Vector3.Zero;
            return flies ? now - (up * MathF.Min(0f, Vector3.Dot(now, up))) : now;
        }
    }

    internal void describe(savedValues kept)
    {
        if (isLost)
        {
            return;
        }

        kept.put("there", true);
        kept.put("place", Transform.Position);
        kept.put("turn", Transform.Rotation.ToEuler());
        if (flies || Owner.boarding.isVehicleBeingDriven() || motion.Length() > Rolling)
        {
            kept.put("leap", motion);
            kept.put("speed", Owner.mainRigidbody?.OwnVelocity ?? Vector3.Zero);
            kept.put("spin", Owner.mainRigidbody?.AngularVelocity ?? Vector3.Zero);
            kept.put("steered", Owner.Get<wheeledVehicle>()?.steering.steerInput ?? 0f);
            kept.put("in air", Owner.Get<wheeledVehicle>()?.leap.secondsInAir ?? 0f);
            kept.put("comes down", Owner.Get<flyingController>()?.below.descent ?? 0f);
            kept.put("gear", Owner.Get<wheeledVehicle>()?.gears.currentGear ?? 0);
            movedThings.writeRest(kept, "car", Owner.mainRigidbody);
        }

        if (flight is { } launched)
        {
            kept.put("launched", launched.forwardAxisMovement);
        }

        if (Owner.mainRigidbody?.OwnGravity is { } gravity)
        {
            kept.put("gravity", gravity);
        }

        kept.put("ends itself", Owner.countdown.selfDestructionActivated);
        kept.put("ends in", Owner.countdown.secondsLeft);
        kept.put("taken", Owner.boarding.wasTaken);
        kept.put("driven", !Owner.usedByAI && Owner.boarding.isVehicleBeingDriven());
        kept.put("damage", Owner.life.limit - Owner.life.amount);
        Owner.lasting.write(kept);
        kept.put("fuel used", Owner.tank.limit - Owner.tank.amount);
        kept.put("boost used", Owner.boost.limit - Owner.boost.amount);
        kept.put("endless health", Owner.hull.invincible);
        kept.put("endless boost", Owner.boost.isEndless);
        kept.put("endless fuel", Owner.tank.isEndless);
        List<vehicleWeaponSystem.vehicleWeapons> weapons = Owner.weaponsManager?.weapons ?? [];
        for (int i = 0; i < weapons.Count; i++)
        {
            kept.put($"clip {i}", weapons[i].clipSize);
            kept.put($"reserve {i}", weapons[i].remainAmmo);
        }

        kept.put("weapon", Owner.weaponsManager?.choosedWeapon ?? -1);
        kept.put("weapons taken", Owner.weaponsManager?.areLocked == true);
        Owner.spots.write(kept);
        if (Owner.boarding.isVehicleBeingDriven() && Owner.Get<motorVehicle>() is { } motor)
        {
            kept.put("runs", motor.ignition.isTurnedOn);
        }

        int count = 0, friends = 0;
        foreach (passengerComponents passenger in Owner.IKDrivingManager?.handover.all ?? [])
        {
            int seat = Owner.IKDrivingManager!.IKVehiclePassengersList.IndexOf(passenger.seat);

            // Who drives it from afar stands elsewhere.
            if (passenger is { isPlayer: true, passengerPhysicallyOnVehicle: true })
            {
                string rider = $"rider {(passenger.passengerOnDriverSeat ? 0 : ++count)}";
                kept.put(rider, passenger.playerControllerManager!.getPlayerSaveID());
                kept.put(Seat + rider, seat);
                var look = new savedValues();
                Owner.vehicleCameraManager?.writeLook(passenger, look);
                kept.put($"{Look}{passenger.playerControllerManager.getPlayerSaveID()} ", look);
            }
            else if (passenger is { isPlayer: false, passengerOnDriverSeat: false } && passenger.currentPassenger.IsAlive())
            {
                kept.put(Seat + $"companion {friends}", seat);
                kept.put($"companion {friends++}", savedProgress.pathOf(passenger.currentPassenger));
            }
        }
    }

    internal void read(savedValues kept)
    {
        if (!kept.isTrue("there") || !kept.hasPlace("place"))
        {
            return;
        }

        (saved, isDue) = (kept, true);
        movedThings.readRest(kept, "car", Owner.mainRigidbody);
        Transform.SetPose(kept.vector("place"), Rotation.Euler(kept.vector("turn")));
        leap = kept.vector(isSameMoment && kept.hasPlace("speed") ? "speed" : "leap");
        Owner.boarding.wasTaken = kept.isTrue("taken");
        Owner.mainRigidbody?.OwnGravity = kept.hasPlace("gravity") ? kept.vector("gravity") : null;

        // What its level begins with lies behind it.
        Owner.vehicleGravitymanager?.startWithNewGravity = false;

        Owner.life.goOnWithout(MathF.Min(kept.number("damage"), Owner.life.limit - 1f));
        Owner.tank.goOnWithout(kept.number("fuel used"));
        Owner.boost.goOnWithout(kept.number("boost used"));
        if (kept.has("endless fuel"))
        {
            // An event may have said so through whoever drove it then.
            savedDeeds.endAfterLoading(Owner, () => (Owner.hull.invincible, Owner.boost.isEndless, Owner.tank.isEndless) =
                (kept.isTrue("endless health"), kept.isTrue("endless boost"), kept.isTrue("endless fuel")));
        }

        Owner.spots.read(kept);
        for (int seat = 0; seat <= 1 + (Owner.IKDrivingManager?.IKVehiclePassengersList.Count ?? 0); seat++)
        {
            if (kept.whole($"rider {seat}") is > 0 and int rider)
            {
                riders.Add((rider, seatOf($"rider {seat}")));
            }
        }

        if (riders.Count == 0)
        {
            setGoing();
        }
    }

    /// <summary>-1 where an older game doesn't tell.</summary>
    private int seatOf(string who) => saved.has(Seat + who) ? saved.whole(Seat + who) : -1;

    /// <summary>What a player saw of it who gets on now; nothing if he comes by himself.</summary>
    internal savedValues lookOf(passengerComponents passenger) =>
        isGoingOn && passenger.playerControllerManager.IsAlive()
            ? saved.below($"{Look}{passenger.playerControllerManager.getPlayerSaveID()} ") : new savedValues();

    /// <summary>Its wheels roll along: standing ones would brake it.</summary>
    private void setGoing()
    {
        Owner.mainRigidbody?.Velocity = leap;
        Owner.mainRigidbody?.AngularVelocity = isSameMoment ? saved.vector("spin") : Vector3.Zero;
        Owner.Get<flyingController>()?.below.descent = isSameMoment ? saved.number("comes down") : 0f;
        if (isSameMoment && Owner.Get<wheeledVehicle>() is { } wheeled)
        {
            wheeled.steering.goOn(saved.number("steered"));
            wheeled.leap.secondsInAir = saved.number("in air");
            wheeled.gears.goOnIn(saved.whole("gear"));
        }

        wheels.ForEach(one => one.Spin = Vector3.Dot(leap, one.Transform.Forward) / one.WorldRadius);
    }

    /// <summary>Where somebody is missing today, the others may need the wheel.</summary>
    private void seat((int Player, int Seat) rider)
    {
        if (riders.Exists(one => localPlayers.In(Scene).find(one.Player) == null))
        {
            rider.Seat = -1;
        }

        if (localPlayers.In(Scene).find(rider.Player) is { } player)
        {
            putOn(rider.Seat, () => Owner.IKDrivingManager?.setDriverExternally(player.Object));
            if (leap.Length() > Rolling)
            {
                player.playerInput?.pauseManager?.shade.lift();
            }
        }
    }

    private void putOn(int seat, Action getOn)
    {
        Owner.IKDrivingManager?.choice.ownSeat = seat;
        getOn();
        Owner.IKDrivingManager?.choice.ownSeat = -1;
    }

    /// <summary>That its driver had at hand.</summary>
    internal int? weapon => saved.has("weapon") ? saved.whole("weapon") : null;

    /// <summary>The weapons are ready, and get what was left in them.</summary>
    internal void load(List<vehicleWeaponSystem.vehicleWeapons> weapons)
    {
        for (int i = 0; saved.has($"clip {i}") && i < weapons.Count; i++)
        {
            weapons[i].ammunition.goOnWith(Math.Min(saved.whole($"clip {i}"), weapons[i].ammoPerClip), saved.whole($"reserve {i}"));
        }
    }

    /// <summary>What bears it, be it water, no further below this place than whoever drives there stays on it.</summary>
    private bool findGround(Vector3 place, out RayHit ground)
    {
        Vector3 up = Owner.currentUp;
        return Physics.LookPast(Transform, place + (up * Airborne), -up, out ground, Airborne * 2f, bearing);
    }

    private LayerMask bearing => Owner.Get<vehicleKind>()?.Bearing ?? Owner.layer;

    /// <summary>Something is below it, or where its leap leads.</summary>
    private bool comesDown(Vector3 motion)
    {
        Vector3 place = Transform.Position, up = Owner.currentUp, pull = Owner.mainRigidbody?.OwnGravity ?? Physics.Gravity;
        return Physics.LookPast(Transform, place + up, -up, out _, layers: bearing)
            || leapPath.findEnd(Transform, place, motion, pull, bearing, out _);
    }

    /// <summary>
    /// Nobody has his hands on the wheel as soon as the picture appears. So it stands, also before a cliff or a wall, unless a gap comes.
    /// </summary>
    private bool canStand()
    {
        Vector3 up = Owner.currentUp, place = Transform.Position;
        for (float seconds = 0f; seconds <= WayAhead; seconds += Stride)
        {
            if (!findGround(place, out RayHit road))
            {
                return false;
            }

            Vector3 above = road.Point + (up * Airborne);
            if (Physics.LookPast(Transform, above, leap.Normalized(), out RayHit ahead, leap.Length() * Stride, Owner.layer))
            {
                if (Vector3.Dot(ahead.Normal, up) < Wall)
                {
                    return true;
                }

                place = ahead.Point;
            }
            else
            {
                place = road.Point + (leap * Stride);
            }
        }

        return true;
    }

    /// <summary>When everybody has started.</summary>
    internal void takeSeats()
    {
        if (!isDue)
        {
            return;
        }

        isDue = false;
        bool goesOnCounting = isSameMoment && saved.has("ends in");
        if (saved.isTrue("ends itself") && (goesOnCounting || riders.Count == 0))
        {
            // A game that spares whoever sits in it would else end with his death each time. Those around it can get away.
            Owner.countdown.begin(goesOnCounting ? saved.number("ends in") : Owner.countdown.selfDestructDelay);
        }

        if (riders.Count > 0)
        {
            seatAll();
        }
        else if (saved.isTrue("taken") && flies)
        {
            // Whoever had leapt out of it stands below now.
            foreach (playerController player in localPlayers.In(Scene))
            {
                Owner.ejection.driveOver(player.Object);
            }
        }

        if (saved.isTrue("driven") && !Owner.boarding.isVehicleBeingDriven())
        {
            // Whoever drove it from afar stands where he is, or isn't here today: that is new.
            seated = double.NegativeInfinity;
            Owner.boarding.tellChange();
        }
    }

    private void seatAll()
    {
        seated = Time.Now;
        leap = !Owner.usedByAI && !isSameMoment && canStand() ? Vector3.Zero : leap;
        riders.ForEach(seat);

        // They needn't find their way to the door: the car may hang in the air, and nobody knows a way yet when a level has just begun. If
        // the player they were with isn't here today, nobody takes them along.
        for (int i = 0; Owner.boarding.passengersOnVehicle && saved.has($"companion {i}"); i++)
        {
            if (Scene.FindPath(saved.text($"companion {i}")) is { } friend)
            {
                putOn(seatOf($"companion {i}"), () => Owner.boarding.manualStartOrStopVehicle(true, friend));
            }
        }

        riders.Clear();
        if (saved.hasPlace("launched"))
        {
            Owner.vehicleGravitymanager?.activateGravityPower(saved.vector("launched"), Transform.Right);
        }

        setGoing();
        Owner.boarding.refreshDriven();
        if (saved.isTrue("weapons taken"))
        {
            Owner.bars.setWeaponState(false);
        }

        bool runs = saved.isTrue("runs");
        if (saved.has("runs") && Owner.boarding.isVehicleBeingDriven()
            && Owner.Get<motorVehicle>() is { } motor && motor.ignition.isTurnedOn != runs)
        {
            motor.ignition.turnOnOrOff(runs, previouslyTurnedOn: false);
        }
    }
}
