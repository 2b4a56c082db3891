namespace Tarnwick.Game;

/// <summary>Adopts a friendly character, follows it, and gets into and out of its vehicle with it.</summary>
public sealed class aiPartner : ComponentPart<findObjectivesSystem>
{
    /// <summary>Whoever of the faction below comes near becomes the partner.</summary>
    public bool followPartnerOnTrigger = true;
    public string factionToFollowAsPartner = "Player";

    private playerController? playerControllerPartner;
    private SceneObject? currentVehicle;
    private string followedBefore = "";

    public SceneObject? partner { get; private set; }

    public bool characterOnVehicle { get; private set; }

    public void addPlayerAsPartner(SceneObject found)
    {
        followPartnerOnTrigger = true;
        Owner.sphere.checkObject(found);
    }

    public void getOffFromVehicle()
    {
        if (characterOnVehicle && Owner.playerControllerManager!.canCharacterGetOnVehicles())
        {
            Owner.usingDevicesManager.OrNull()?.useDevice();
            Owner.navigation.pauseAI(false);
        }

        characterOnVehicle = false;
        forgetVehicle();
    }

    /// <summary>Somebody friendly came near, by himself or in a vehicle.</summary>
    internal void meet(SceneObject found, SceneObject person)
    {
        if (partner.IsAlive() || !Owner.faction.checkIfCharacterBelongsToFaction(factionToFollowAsPartner, person))
        {
            return;
        }

        if (Owner.known.checkCharacterFaction(person, damageReceived: false))
        {
            Owner.known.removeNotEnemy(found);
            Owner.known.enemyDetected(person);
        }
        else if (followPartnerOnTrigger)
        {
            partner = person;
            playerControllerPartner = person.Get<playerController>();
            Owner.navigation.partnerFound(person.Transform);
            Owner.navigation.setTargetType(isFriendly: true, isObject: false);
        }
    }

    /// <summary>The friendship ends when the partner becomes an enemy.</summary>
    internal void breakWith(List<SceneObject> enemies)
    {
        if (partner != null && enemies.Contains(partner))
        {
            Owner.navigation.removePartner();
            partner = null;
            playerControllerPartner = null;
            getOffFromVehicle();
        }
    }

    internal bool followAgain()
    {
        if (!partner.IsAlive())
        {
            return false;
        }

        Owner.navigation.setTarget(partner.Transform);
        Owner.navigation.setPatrolState(false);
        Owner.navigation.setTargetType(isFriendly: true, isObject: false);
        return true;
    }

    /// <summary>Who was told to wait stays behind, and so do the dead.</summary>
    internal void write(savedValues kept)
    {
        if (partner.IsAlive() && !Owner.navigation.isCharacterWaiting() && !aiTarget.isDead(Object))
        {
            kept.put("partner", partner.Path);
        }
    }

    internal void read(savedValues kept) => followedBefore = kept.text("partner");

    /// <summary>
    /// A loaded level puts everybody where they began, and only players where they were. Whoever was with one of them goes there too; the
    /// rest follows once they notice each other.
    /// </summary>
    internal void rejoin()
    {
        if (followedBefore.Length > 0 && Scene.FindPath(followedBefore)?.Transform is { } friend && Scene.Find<gameManager>() is { } game)
        {
            // A second player stands on the right.
            Quaternion back = friend.Rotation * Rotation.Euler(0f, 180f, 0f);
            gravitySystem.place(Object, game.place.findPlaceBeside(friend.Position, back), friend.Rotation);
        }
    }

    /// <summary>Gets on and off with the partner.</summary>
    internal void accompany()
    {
        if (!playerControllerPartner.IsAlive() || Owner.navigation.isCharacterWaiting())
        {
            return;
        }

        SceneObject? vehicle = playerControllerPartner.isPlayerDriving() ? playerControllerPartner.getCurrentVehicle() : null;
        if (vehicle == null || Owner.navigation.isCharacterAttacking() || (characterOnVehicle && vehicle != currentVehicle))
        {
            if (characterOnVehicle || currentVehicle != null)
            {
                getOffFromVehicle();
            }
        }
        else if (!characterOnVehicle)
        {
            approach(vehicle);
        }
    }

    /// <summary>Where several play on one machine, those who still walk come first.</summary>
    private bool canRideIn(vehicleHUDManager? hub) =>
        hub != null && Owner.playerControllerManager!.canCharacterGetOnVehicles() && hub.countFreeSeats() > countPlayersOnFoot();

    private int countPlayersOnFoot()
    {
        int count = 0;
        foreach (playerController player in localPlayers.In(Scene))
        {
            count += player.isPlayerDriving() ? 0 : 1;
        }

        return count;
    }

    private void approach(SceneObject vehicle)
    {
        vehicleHUDManager? hub = vehicle.Get<vehicleHUDManager>();
        if (vehicle != currentVehicle)
        {
            currentVehicle = vehicle;
            Owner.attack.setExtraMinDistanceState(true, hub?.getVehicleRadius() ?? 0f);
            Owner.navigation.setExtraMinDistanceState(true, hub?.getVehicleRadius() ?? 0f);
            Owner.known.addNotEnemey(partner!);
        }
        else if (!Owner.navigation.isFollowingTarget() && canRideIn(hub) && Owner.usingDevicesManager.OrNull() is { } user)
        {
            Owner.navigation.pauseAI(true);
            user.addDeviceToList(vehicle);
            user.getclosestDevice();
            user.setCurrentVehicle(vehicle);
            user.useDevice();
            characterOnVehicle = true;
        }
    }

    private void forgetVehicle()
    {
        currentVehicle = null;
        Owner.attack.setExtraMinDistanceState(false, 0f);
        Owner.navigation.setExtraMinDistanceState(false, 0f);
    }
}
