namespace Tarnwick.Game;

/// <summary>What is in a pickup: whether the finder has room for it, and how it is handed over.</summary>
public sealed class pickupGoods : ComponentPart<pickUpObject>
{
    private pickupKind kind = null!;
    private int amountTaken;

    /// <summary>Handed over, and gone in this frame.</summary>
    internal bool isTaken { get; private set; }

    /// <summary>The finder has it before it reaches him.</summary>
    internal bool isStored => Owner.found.finder.OrNull() is { } finder && kind.isStoredAtOnce(Owner, finder);

    /// <summary>Finds out how much the finder can take. Things for an inventory are in it from now on.</summary>
    internal bool check()
    {
        kind = pickupKind.Of(Owner.pickType);
        amountTaken = kind.reserve(Owner, Owner.found.finder!);
        return amountTaken > 0;
    }

    internal void take()
    {
        if (isTaken)
        {
            return;
        }

        Owner.news.raiseTaken();
        if (Owner.found.finder.OrNull() is { } finder)
        {
            if (!kind.give(Owner, finder, amountTaken))
            {
                Owner.flight.land();
                return;
            }

            Owner.news.tell(kind.describe(Owner, amountTaken), amountTaken);
        }

        int rest = kind.keepsRest(Owner) ? kind.countRest(Owner, amountTaken) : 0;
        if (rest > 0)
        {
            Owner.keep(rest);
            Owner.news.raiseRest();
            return;
        }

        remove();
    }

    private void remove()
    {
        isTaken = true;
        Owner.news.removeIcon();
        if (Owner.examiningObject && Owner.found.isPlayer)
        {
            Owner.found.player.OrNull()?.Get<usingDevicesSystem>()?.setExamineteDevicesCameraState(false);
        }

        Object.Destroy();
    }
}
