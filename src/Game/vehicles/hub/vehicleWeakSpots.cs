/*
 * Finds the spot of a vehicle nearest to a hit, changes the hit's amount by that spot's rules and
 * raises its events. findStruck picks the spot that weigh and tell take, and null stands for none.
 * The spots live in the owner's settings, and weigh writes the health left on them there. write
 * and read carry that health through a saved game, while prepare links colliders and spots to
 * damage receivers.
 */
namespace Tarnwick.Game;

/// <summary>The weak spot nearest to a hit, and what it does to the hit.</summary>
public sealed class vehicleWeakSpots : ComponentPart<vehicleHUDManager>
{
    public bool useWeakSpots;

    private List<vehicleHUDManager.damageReceiverInfo> spots => Owner.advancedSettings.damageReceiverList;

    internal vehicleHUDManager.damageReceiverInfo? findStruck(Vector3 damagePos)
    {
        vehicleHUDManager.damageReceiverInfo? closest = null;
        float least = float.PositiveInfinity;
        foreach (vehicleHUDManager.damageReceiverInfo spot in useWeakSpots ? spots : [])
        {
            // The check for life comes first, as a dead transform has no position to read. Squares
            // order distances as well as roots do; at a tie the earlier spot stays.
            if (spot.spotTransform.IsAlive()
                && Vector3.DistanceSquared(spot.spotTransform.Position, damagePos) is var distance && distance < least)
            {
                (closest, least) = (spot, distance);
            }
        }

        return closest;
    }

    /// <summary>What the hit takes at this spot. A hit that destroys the vehicle anyway isn't weighed.</summary>
    internal float weigh(vehicleHUDManager.damageReceiverInfo? spot, float amount)
    {
        if (spot == null || amount >= Owner.hull.healthAmount)
        {
            return amount;
        }

        // With a minimum of 20, a hit of 20 stays as it is, and one of 21 takes all the health the
        // hull has left.
        if (spot.killedWithOneShoot && !(spot.needMinValueToBeKilled && amount <= spot.minValueToBeKilled))
        {
            amount = Owner.hull.healthAmount;
        }

        if (!spot.useHealthAmountOnSpot || spot.healthAmountOnSpotEmtpy)
        {
            return amount;
        }

        // With 30 on the spot, two hits of 20 leave 10, then -10, and the second empties it.
        spot.healhtAmountOnSpot -= amount;
        if (spot.healhtAmountOnSpot > 0f)
        {
            return amount;
        }

        // Set before the event, so that later hits return above and don't raise it again.
        spot.healthAmountOnSpotEmtpy = true;
        spot.eventOnEmtpyHealthAmountOnSpot.Raise();
        return spot.killCharacterOnEmtpyHealthAmountOnSpot ? Owner.hull.healthAmount : amount;
    }

    internal void write(savedValues kept)
    {
        for (int i = 0; i < spots.Count; i++)
        {
            if (spots[i].useHealthAmountOnSpot)
            {
                // The key is the place in the list: in another order, saved health would go to
                // other spots.
                kept.put($"spot {i}", spots[i].healhtAmountOnSpot);
            }
        }
    }

    /// <summary>What the end of one did, the saved game knows.</summary>
    internal void read(savedValues kept)
    {
        for (int i = 0; i < spots.Count; i++)
        {
            if (kept.has($"spot {i}"))
            {
                spots[i].healhtAmountOnSpot = kept.number($"spot {i}");
                spots[i].healthAmountOnSpotEmtpy = spots[i].healhtAmountOnSpot <= 0f;
            }
        }
    }

    internal void tell(vehicleHUDManager.damageReceiverInfo? spot)
    {
        // Reads the hull as it is now, so the damage has to be taken off before this call.
        if (spot != null && (spot.sendFunctionWhenDamage || (spot.sendFunctionWhenDie && Owner.hull.destroyed)))
        {
            spot.damageFunction.Raise();
        }
    }

    /// <summary>Each solid part hands its hits to the vehicle, also those that the level gave no receiver.</summary>
    internal void prepare()
    {
        List<Collider> parts = [];
        Object.GetInChildren(parts, includeInactive: true);
        foreach (Collider part in parts)
        {
            if (!part.IsTrigger && part.Object != Object)
            {
                part.Object.GetOrAdd<vehicleDamageReceiver>().setVehicle(Object);
            }
        }

        // Only after the loop above, which may have just added the receiver that is looked up
        // here.
        foreach (vehicleHUDManager.damageReceiverInfo spot in spots)
        {
            vehicleDamageReceiver? part = spot.vehicleDamageReceiverManager.OrNull()
                ?? spot.spotTransform.OrNull()?.Get<vehicleDamageReceiver>();
            part?.damageMultiplier = spot.damageMultiplier;
        }
    }
}
