namespace Tarnwick.Game;

/// <summary>Fetches a weapon that lies about when the character has none.</summary>
public sealed class aiWeaponSearch : ComponentPart<findObjectivesSystem>
{
    /// <summary>Seconds until it looks again where there was nothing to pick up.</summary>
    private const float Patience = 2f;

    /// <summary>From where one walks to what one picks up.</summary>
    private const float ArmsLength = 1.6f;

    /// <summary>The thing itself, and whatever it lies on, hide nothing.</summary>
    private const float Beside = 0.4f;

    /// <summary>So long it tries to get to one.</summary>
    private const float Persistence = 20f;

    private readonly List<pickUpObject> pickups = [];
    private readonly NavigationPath way = new();
    private double givesUpAt;
    private SceneObject? currentWeaponToGet;
    private pickUpObject? goal;

    /// <summary>Before what lies too high to walk there.</summary>
    private Transform? stand;
    private double nextLook;

    public bool characterHasWeapons { get; private set; }

    public bool searchingWeapon { get; private set; }

    /// <summary>Lets a pickup be taken by this character.</summary>
    public bool isSearchingWeapon() => searchingWeapon;

    internal void prepare() => characterHasWeapons = hasWeapon();

    /// <summary>True while it walks to a weapon and minds nothing else.</summary>
    internal bool goesOn()
    {
        reachOut();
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
        Vector3? before = null;
        foreach (pickUpObject pickup in pickups)
        {
            if (pickup.pickType == pickUpObject.pickUpType.weapon && pickup.secondaryString.Length > 0
                && pickup.found.isForCharacters && weapons.checkIfWeaponCanBePicked(pickup.secondaryString)
                && pickup.getPickupTrigger() != null
                && wayTo(pickup.Transform.Position) is var length && length < least)
            {
                (nearest, least, before) = (pickup, length, way.Status == PathStatus.Complete ? null : way.Corners[^1]);
            }
        }

        if (nearest?.getPickupTrigger() is { } trigger)
        {
            searchingWeapon = true;
            givesUpAt = Time.Now + Persistence;
            currentWeaponToGet = trigger.Object;
            goal = nearest;
            Owner.navigation.setTarget(before is { } place ? standAt(place) : nearest.Transform);
            Owner.navigation.setTargetType(isFriendly: false, isObject: true);
            Owner.navigation.lookAtTaget(false);
        }
    }

    private Transform standAt(Vector3 place)
    {
        stand = stand.OrNull() ?? Scene.Create("Place To Reach From", Transform.Parent).Transform;
        stand.Position = place;
        return stand;
    }

    /// <summary>Metres to walk; endless to what lies on a roof. To what lies on a table, the way ends before it.</summary>
    private float wayTo(Vector3 place) =>
        Owner.navigation.agent is { } agent && agent.IsAlive() && agent.FindPath(place, way) && way.Corners.Count > 0
            && isInReach(way.Corners[^1], place)
                ? way.LengthFrom(Transform.Position, 0) : float.PositiveInfinity;

    private bool isInReach(Vector3 feet, Vector3 place) =>
        Vector3.Distance(feet, place) < ArmsLength
        && (!Physics.LookBetween(feet + (Transform.Up * ArmsLength), place, out RayHit hit, Owner.eyes.layerMask)
            || Vector3.Distance(hit.Point, place) < Beside);

    /// <summary>What lies too high for his feet he takes with his hands, as soon as he stands before it.</summary>
    private void reachOut()
    {
        if (searchingWeapon && goal.IsAlive() && !Owner.navigation.isFollowingTarget()
            && isInReach(Transform.Position, goal.Transform.Position) && Object.Get<Collider>() is { } body)
        {
            goal.found.meet(body);
        }
    }
}
