namespace Tarnwick.Game;

/// <summary>Whoever sits in a vehicle that is attacked starts, looks there, and may say something.</summary>
public sealed class seatFright : ComponentPart<IKDrivingSystem>
{
    /// <summary>Of what the vehicle bears. What flows, as fire does, isn't felt as blows.</summary>
    private const float LeastShare = 0.01f;

    /// <summary>Seconds between two starts: nobody is surprised by each blow.</summary>
    private const float Patience = 3f;

    private double startledAt = double.NegativeInfinity;

    internal void feelHit(in hitNews hit)
    {
        if (hit.attacker is not { } attacker || attacker == Owner.vehicle || hit.share < LeastShare || Time.Now < startledAt + Patience)
        {
            return;
        }

        startledAt = Time.Now;
        foreach (IKDrivingSystem.IKDrivingInformation seat in Owner.IKVehiclePassengersList)
        {
            if (seat.vehicleSeatInfo.currentPassenger is { } passenger && passenger.IsAlive() && passenger != attacker)
            {
                passenger.Get<flinching>()?.feelHit(hit);
                passenger.Get<IKSystem>()?.seat.lookAt(attacker.Transform);
                passenger.Get<complaints>()?.ride.feelAttack();
            }
        }
    }
}
