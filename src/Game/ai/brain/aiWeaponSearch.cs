namespace Tarnwick.Game;

/// <summary>Fetches a weapon that lies about when the character has none.</summary>
public sealed class aiWeaponSearch : ComponentPart<findObjectivesSystem>
{
    /// <summary>Seconds until it looks again where there was nothing to pick up.</summary>
    private const float Patience = 2f;

    /// <summary>From where one walks to what one picks up.</summary>
    private const float ArmsLength = 1.6f;

    /// <summary>So long it tries to get to one.</summary>
    private const float Persistence = 20f;

    private readonly List<pickUpObject> pickups = [];
    private readonly NavigationPath way = new();
    private double givesUpAt;
    private SceneObject? currentWeaponToGet;
    private double nextLook;

    public bool characterHasWeapons { get; private set; }

    public bool searchingWeapon { get; private set; }

    /// <summary>Lets a pickup be taken by this character.</summary>
    public bool isSearchingWeapon() => searchingWeapon;

    internal void prepare() => characterHasWeapons = hasWeapon();

    /// <summary>True while it walks to a weapon and minds nothing else.</summary>
    internal bool goesOn()
    {
        if (!searchingWeapon || (currentWeaponToGet.IsAlive() && Time.Now < givesUpAt))
        {
            return searchingWeapon;
        }

        characterHasWeapons = hasWeapon();
        searchingWeapon = false;
        Owner.navigation.lookAtTaget(Owner.alarm.onSpotted);
        return true;
    }

    /// <summary>Whether there is a weapon to fight with; without one it sets out for the next.</summary>
    internal bool isArmed()
    {
        // He may have been disarmed.
        characterHasWeapons = hasWeapon();
        if (characterHasWeapons)
        {
            return true;
        }

        if (Owner.weaponsManager.IsAlive() && Time.Now >= nextLook)
        {
            nextLook = Time.Now + Patience;
            lookForWeapon(Owner.weaponsManager);
        }

        return false;
    }

    private bool hasWeapon() => Owner.weaponsManager.IsAlive() && Owner.weaponsManager.checkIfWeaponsAvailable();

    private void lookForWeapon(playerWeaponsManager weapons)
    {
        pickups.Clear();
        Scene.FindAll(pickups);
        pickUpObject? nearest = null;
        float least = float.PositiveInfinity;
        foreach (pickUpObject pickup in pickups)
        {
            if (pickup.pickType == pickUpObject.pickUpType.weapon && pickup.secondaryString.Length > 0
                && weapons.checkIfWeaponCanBePicked(pickup.secondaryString) && pickup.getPickupTrigger() != null
                && wayTo(pickup.Transform.Position) is var length && length < least)
            {
                (nearest, least) = (pickup, length);
            }
        }

        if (nearest?.getPickupTrigger() is { } trigger)
        {
            searchingWeapon = true;
            givesUpAt = Time.Now + Persistence;
            currentWeaponToGet = trigger.Object;
            Owner.navigation.setTarget(nearest.Transform);
            Owner.navigation.setTargetType(isFriendly: false, isObject: true);
            Owner.navigation.lookAtTaget(false);
        }
    }

    /// <summary>Metres to walk; endless to what lies on a roof.</summary>
    private float wayTo(Vector3 place) =>
        Owner.navigation.agent is { } agent && agent.IsAlive() && agent.FindPath(place, way) && way.Status == PathStatus.Complete
            && Vector3.Distance(way.Corners[^1], place) < ArmsLength
                ? way.LengthFrom(Transform.Position, 0) : float.PositiveInfinity;
}
