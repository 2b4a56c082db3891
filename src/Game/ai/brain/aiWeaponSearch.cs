namespace Tarnwick.Game;

/// <summary>Fetches a weapon that lies about when the character has none.</summary>
public sealed class aiWeaponSearch : ComponentPart<findObjectivesSystem>
{
    /// <summary>Seconds until it looks again where there was nothing to pick up.</summary>
    private const float Patience = 2f;

    private readonly List<pickUpObject> pickups = [];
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
        if (!searchingWeapon || currentWeaponToGet.IsAlive())
        {
            return searchingWeapon;
        }

        characterHasWeapons = hasWeapon();
        searchingWeapon = false;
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
        foreach (pickUpObject pickup in pickups)
        {
            if (pickup.pickType == pickUpObject.pickUpType.weapon && pickup.secondaryString.Length > 0
                && weapons.checkIfWeaponCanBePicked(pickup.secondaryString) && pickup.getPickupTrigger() is { } trigger)
            {
                searchingWeapon = true;
                currentWeaponToGet = trigger.Object;
                Owner.navigation.setTarget(pickup.Transform);
                Owner.navigation.setTargetType(isFriendly: false, isObject: true);
                Owner.navigation.lookAtTaget(false);
                return;
            }
        }
    }
}
