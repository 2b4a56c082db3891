namespace Tarnwick.Game;

/// <summary>Which seat is whose.</summary>
public sealed class seatChoice : ComponentPart<IKDrivingSystem>
{
    /// <summary>A player takes the wheel if it is free, wherever he gets in.</summary>
    public bool playerIsAlwaysDriver = true;

    /// <summary>Metres by which a seat seems farther away to whoever takes it only if there is no other.</summary>
    private const float Unwanted = 1000f;

    /// <summary>A loaded game puts everybody where he sat, also where the wheel is free; -1 for who chooses by himself.</summary>
    internal int ownSeat = -1;

    private List<IKDrivingSystem.IKDrivingInformation> seats => Owner.IKVehiclePassengersList;

    internal bool isWheelTaken => seats.Exists(static seat => seat.vehicleSeatInfo is { isDriverSeat: true, seatIsFree: false });

    public bool isVehicleFull() => countFreeSeats() == 0;

    public int countFreeSeats()
    {
        int count = 0;
        foreach (IKDrivingSystem.IKDrivingInformation seat in seats)
        {
            count += isOpen(seat.vehicleSeatInfo) ? 1 : 0;
        }

        return count;
    }

    /// <summary>Who drives, or else the first passenger. Nobody, if the vehicle hides them.</summary>
    public SceneObject? getcurrentDriver()
    {
        if (Owner.hidePlayerFromNPCs)
        {
            return null;
        }

        SceneObject? first = null;
        foreach (IKDrivingSystem.IKDrivingInformation seat in seats)
        {
            SceneObject? passenger = seat.vehicleSeatInfo.currentPassenger.OrNull();
            if (passenger != null && seat.vehicleSeatInfo.isDriverSeat)
            {
                return passenger;
            }

            first ??= passenger;
        }

        return first;
    }

    /// <summary>The seat of a character; null while it has none.</summary>
    public IKDrivingSystem.IKDrivingInformation? getIKVehiclePassengerInfo(SceneObject passenger)
    {
        foreach (IKDrivingSystem.IKDrivingInformation seat in seats)
        {
            if (seat.vehicleSeatInfo.currentPassenger == passenger)
            {
                return seat;
            }
        }

        return null;
    }

    /// <summary>The place of the first driver's seat, taken or not; -1 without one.</summary>
    public int getDriverSeatPassengerIndex() => seats.FindIndex(static seat => seat.vehicleSeatInfo.isDriverSeat);

    /// <summary>The place of the nearest free seat that the character may take; -1 without one.</summary>
    public int getClosestSeatToPassengerIndex(SceneObject passenger)
    {
        playerController? character = passenger.Get<playerController>();
        bool isCompanion = character is { usedByAI: true }, canDrive = !isCompanion || character!.canDrive;
        bool leavesRoom = isCompanion && Scene.Find<playerCharactersManager>() is { isShared: true };
        int closest = -1;
        float least = float.PositiveInfinity;
        for (int i = 0; i < seats.Count; i++)
        {
            IKDrivingSystem.seatInfo seat = seats[i].vehicleSeatInfo;
            if (!seat.seatIsFree || !seat.seatTransform.IsAlive() || (seat.isDriverSeat && !canDrive))
            {
                continue;
            }

            float distance = Vector3.Distance(seat.seatTransform.Position, passenger.Transform.Position)
                + (seat.isLastChoice == leavesRoom ? 0f : Unwanted);
            if (distance < least)
            {
                (closest, least) = (i, distance);
            }
        }

        return closest;
    }

    /// <summary>The seat that a newcomer gets, or null.</summary>
    internal IKDrivingSystem.IKDrivingInformation? findSeatFor(SceneObject passenger, bool asDriver)
    {
        bool isPlayer = passenger.Get<playerController>() is { usedByAI: false };
        int wheel = getDriverSeatPassengerIndex();
        bool takesWheel = wheel >= 0 && (asDriver || (isPlayer && playerIsAlwaysDriver)) && isOpen(seats[wheel].vehicleSeatInfo);
        int index = ownSeat >= 0 && ownSeat < seats.Count ? ownSeat : takesWheel ? wheel : getClosestSeatToPassengerIndex(passenger);
        return index < 0 || !isOpen(seats[index].vehicleSeatInfo) ? null : seats[index];
    }

    /// <summary>Companions leave their seats to players.</summary>
    /// <param name="getsOff">Else it is only asked whether one would.</param>
    internal bool hasCompanionFor(SceneObject passenger, bool getsOff)
    {
        if (passenger.Get<playerController>() is { usedByAI: false })
        {
            foreach (IKDrivingSystem.IKDrivingInformation seat in seats)
            {
                if (seat.vehicleSeatInfo.currentPassenger.OrNull()?.Get<findObjectivesSystem>()?.company
                    .offerSeat(Owner.HUDManager!, getsOff) == true)
                {
                    return true;
                }
            }
        }

        return false;
    }

    /// <summary>From afar one needs no place to sit.</summary>
    private bool isOpen(IKDrivingSystem.seatInfo seat) =>
        Owner.Enabled && seat.seatIsFree && (seat.seatTransform.IsAlive() || Owner.canBeDrivenRemotely);
}
