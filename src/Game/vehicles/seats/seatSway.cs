namespace Tarnwick.Game;

/// <summary>Bodies lean into bends and are thrown about by collisions.</summary>
public sealed class seatSway : ComponentPart<IKDrivingSystem>
{
    public bool addCollisionForceDirectionToPassengers;
    public Vector3 extraCollisionForceAmount = Vector3.One;
    public bool addAngularDirectionToPassengers;

    /// <summary>How fast a lean is gone, in parts a second.</summary>
    public float vehicleStabilitySpeed = 1f;
    public Vector3 extraAngularDirectioAmount;

    private Vector3 newAngularDirection;

    /// <summary>Leans the passengers: the driver's steering as x, throttle as z.</summary>
    public void setNewAngularDirection(Vector3 newValue) => newAngularDirection = newValue * extraAngularDirectioAmount;

    /// <summary>A collision from there, as hard as the vector is long.</summary>
    public void setCollisionForceDirectionToPassengers(Vector3 forceDirection)
    {
        if (!addCollisionForceDirectionToPassengers)
        {
            return;
        }

        Vector3 force = forceDirection * extraCollisionForceAmount;
        foreach (IKDrivingSystem.IKDrivingInformation seat in Owner.IKVehiclePassengersList)
        {
            if (!seat.vehicleSeatInfo.seatIsFree && !seat.vehicleSeatInfo.currentlyOnFirstPerson)
            {
                seat.currentSeatShake = new Vector3(force.Z, force.Y, force.X);
            }
        }
    }

    /// <summary>A passenger looks out of his own eyes (true) or from outside; in his own eyes nothing sways.</summary>
    internal void setPassengerFirstPersonState(bool state, SceneObject passengerToCheck)
    {
        if (Owner.choice.getIKVehiclePassengerInfo(passengerToCheck) is { } seat)
        {
            seat.vehicleSeatInfo.currentlyOnFirstPerson = state;
        }
    }

    internal void fade()
    {
        if (!addAngularDirectionToPassengers || !Owner.handover.passengersOnVehicle)
        {
            return;
        }

        newAngularDirection = Maths.Lerp(newAngularDirection, Vector3.Zero, pace.glide(vehicleStabilitySpeed, Time.Delta));
        foreach (IKDrivingSystem.IKDrivingInformation seat in Owner.IKVehiclePassengersList)
        {
            seat.currentAngularDirection = seat.vehicleSeatInfo.currentlyOnFirstPerson ? Vector3.Zero
                : new Vector3(newAngularDirection.Z, newAngularDirection.Y, newAngularDirection.X);
        }
    }
}
