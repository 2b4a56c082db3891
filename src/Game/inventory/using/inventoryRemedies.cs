namespace Tarnwick.Game;

/// <summary>Things that players use on themselves: a medkit, a box of rounds. What would do nothing now isn't spent.</summary>
public sealed class inventoryRemedies : ComponentPart<inventoryManager>
{
    internal bool canUse(inventoryInfo thing) => findGift(thing) != null;

    /// <summary>Nobody counts medkits in a fight: he takes one.</summary>
    internal bool heals(inventoryInfo thing) =>
        findGift(thing)?.Get<pickUpObject>() is { pickType: pickUpObject.pickUpType.health or pickUpObject.pickUpType.energy };

    /// <summary>Uses up to so many units, one after the other.</summary>
    internal void use(inventoryInfo thing, int units)
    {
        SceneObject gift = findGift(thing)!;
        int used = 0;
        while (used < Math.Min(units, thing.amount) && give(gift))
        {
            used++;
        }

        if (used == 0)
        {
            Owner.messages.refuseUse($"{thing.Name} {Owner.usingObjects.notNeededNowMessage}");
            return;
        }

        // The bag stays open: whoever takes one medkit may want another.
        Owner.selection.spend(thing, used);
        Owner.tidying.tidy();
        if (thing.isEmpty)
        {
            Owner.selection.clear();
        }
        else
        {
            Owner.selection.showSelected();
        }
    }

    private SceneObject? findGift(inventoryInfo thing) =>
        Owner.findCatalogue()?.findInventoryObject(thing.inventoryGameObject)?.gift.OrNull();

    /// <summary>As if the player had found it lying about. False if there is no need or room for it.</summary>
    private bool give(SceneObject gift)
    {
        if (Object.Get<Collider>() is not { } hands)
        {
            return false;
        }

        SceneObject made = Scene.Copy(gift, Transform.Position, Quaternion.Identity);
        made.SetActive(true);
        bool isTaken = made.Get<pickUpObject>()?.takeAtOnce(hands) == true;
        if (!isTaken)
        {
            made.Destroy();
        }

        return isTaken;
    }
}
