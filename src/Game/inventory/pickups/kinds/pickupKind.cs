namespace Tarnwick.Game;

/// <summary>What one kind of pickup does. It remembers nothing, so one of each serves all.</summary>
internal abstract class pickupKind
{
    private static readonly Dictionary<pickUpObject.pickUpType, pickupKind> Kinds = new()
    {
        [pickUpObject.pickUpType.health] = new healthPickup(),
        [pickUpObject.pickUpType.energy] = new energyPickup(),
        [pickUpObject.pickUpType.ammo] = new ammoPickup(),
        [pickUpObject.pickUpType.inventory] = new thingPickup(),
        [pickUpObject.pickUpType.jetpackFuel] = new jetpackFuelPickup(),
        [pickUpObject.pickUpType.weapon] = new weaponPickup(),
        [pickUpObject.pickUpType.inventoryExtraSpace] = new extraSpacePickup(),
        [pickUpObject.pickUpType.map] = new mapPickup(),
        [pickUpObject.pickUpType.vehicleFuel] = new vehicleFuelPickup(),
        [pickUpObject.pickUpType.attachment] = new attachmentPickup(),
        [pickUpObject.pickUpType.power] = new powerPickup(),
    };

    public static pickupKind Of(pickUpObject.pickUpType type) => Kinds[type];

    /// <summary>How much the finder has room for, promised to him from now on. 0 leaves the pickup where it is.</summary>
    public abstract int reserve(pickUpObject pickup, SceneObject finder);

    /// <summary>What was reserved is with the finder already, and a game that is saved now needn't keep the pickup.</summary>
    public virtual bool isStoredAtOnce(pickUpObject pickup, SceneObject finder) => false;

    /// <summary>False if the finder can't have it after all.</summary>
    public virtual bool give(pickUpObject pickup, SceneObject finder, int taken) => true;

    /// <summary>For the finder's screen.</summary>
    public abstract string describe(pickUpObject pickup, int taken);

    /// <summary>How much is left in it.</summary>
    public virtual int countRest(pickUpObject pickup, int taken) => 0;

    /// <summary>The rest stays in the level even if the pickup was only touched.</summary>
    public virtual bool keepsRest(pickUpObject pickup) => pickup.pickUpOption == pickUpObject.pickUpMode.button;

    /// <summary>Tells a player why it stays where it is: whoever pressed the key each time, whoever merely walks by once.</summary>
    /// <param name="why">One of the messages there.</param>
    protected static void decline(pickUpObject pickup, SceneObject finder, Func<weaponsNotice, string> why)
    {
        if (!pickup.found.isPlayer || finder.Get<playerWeaponsManager>()?.notice is not { } notice)
        {
            return;
        }

        if (pickup.pickUpOption == pickUpObject.pickUpMode.button)
        {
            notice.refuse(pickup.news.spokenName, why(notice));
        }
        else
        {
            notice.mention(pickup.news.spokenName, why(notice));
        }
    }

    /// <summary>The others who play on this machine.</summary>
    protected static IEnumerable<SceneObject> friendsOf(SceneObject finder)
    {
        foreach (playerController player in localPlayers.In(finder.Scene))
        {
            if (player.Object != finder)
            {
                yield return player.Object;
            }
        }
    }
}
