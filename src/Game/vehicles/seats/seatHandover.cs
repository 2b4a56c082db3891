namespace Tarnwick.Game;

/// <summary>Puts characters on seats and gives them back.</summary>
public sealed class seatHandover : ComponentPart<IKDrivingSystem>
{
    /// <summary>Who had a weapon in hand draws it again afterwards.</summary>
    public bool drawWeaponIfCarryingPreviously = true;

    private readonly List<passengerComponents> passengers = [];

    /// <summary>Somebody sits in it or steers it from afar.</summary>
    public bool passengersOnVehicle => passengers.Count > 0;

    /// <summary>The driver, in the seat or from afar; null without one.</summary>
    internal passengerComponents? driver => passengers.Find(static passenger => passenger.passengerOnDriverSeat);

    internal IReadOnlyList<passengerComponents> all => passengers;

    public List<SceneObject> getPassengerGameObjectList() => passengers.ConvertAll(static passenger => passenger.currentPassenger);

    public bool isSeated(SceneObject who) => find(who) != null;

    internal bool isPassenger(Collider surface)
    {
        foreach (passengerComponents passenger in passengers)
        {
            if (passenger.passengerPhysicallyOnVehicle && passenger.currentPassenger.IsAlive()
                && surface.Transform.IsAtOrBelow(passenger.currentPassenger.Transform))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Asked in each frame by whoever sits there.</summary>
    internal passengerComponents? find(SceneObject who)
    {
        foreach (passengerComponents passenger in passengers)
        {
            if (passenger.currentPassenger == who)
            {
                return passenger;
            }
        }

        return null;
    }

    /// <summary>Seats a character; false if there is no seat for it.</summary>
    internal bool getOn(SceneObject who, bool asDriver)
    {
        IKDrivingSystem.IKDrivingInformation? seat = Owner.choice.findSeatFor(who, asDriver);
        if (seat == null && Owner.choice.hasCompanionFor(who, getsOff: true))
        {
            seat = Owner.choice.findSeatFor(who, asDriver);
        }

        if (seat == null)
        {
            return false;
        }

        var passenger = new passengerComponents(who, Owner, seat);
        seat.vehicleSeatInfo.currentPassenger = who;
        passengers.Add(passenger);
        passenger.sitDown();
        return true;
    }

    /// <summary>Gives a character back.</summary>
    /// <param name="who">Who sits here.</param>
    /// <param name="place">Where it stands from now on.</param>
    internal void getOff(SceneObject who, Vector3 place)
    {
        if (find(who) is { } passenger)
        {
            // The driver's menus close while he is still known.
            passenger.standUp(place, drawWeaponIfCarryingPreviously);
            passengers.Remove(passenger);
            passenger.seat.vehicleSeatInfo.currentPassenger = null;
        }
    }

    /// <summary>A body in a seat goes where the seat goes, and who is gone leaves it free.</summary>
    internal void keepSeated()
    {
        for (int i = passengers.Count - 1; i >= 0; i--)
        {
            if (passengers[i].currentPassenger.IsAlive())
            {
                passengers[i].stay();
            }
            else
            {
                passengers[i].seat.vehicleSeatInfo.currentPassenger = null;
                passengers[i].leaveControls();
                passengers.RemoveAt(i);
                Owner.HUDManager?.boarding.tellChange();
            }
        }
    }

    /// <summary>The vehicle is gone: everybody stands beside it, or where the seat was.</summary>
    internal void releaseAll()
    {
        for (int i = passengers.Count - 1; i >= 0; i--)
        {
            SceneObject who = passengers[i].currentPassenger;
            getOff(who, !who.IsAlive() ? Vector3.Zero : Owner.exits.getPassengerGetOffPosition(who) ?? who.Transform.Position);
            Owner.HUDManager.OrNull()?.boarding.tellLater();
        }
    }
}
