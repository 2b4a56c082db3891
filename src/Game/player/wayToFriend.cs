namespace Tarnwick.Game;

/// <summary>
/// Two players, and one is far behind, or can't walk to the other since his down is elsewhere: from his pause menu he goes to the other,
/// into the same vehicle if it has a seat for him, else with his own one if there is room for it.
/// </summary>
public sealed class wayToFriend : Component
{
    private const string NotNow = "Wait until the other player stands on firm ground";
    private const string FarAway = "The other player is far away. Your pause menu takes you there.";

    /// <summary>Metres between two who go on with a saved game, from which on they are told so.</summary>
    private const float Far = 100f;
    private const float SecondsToRead = 7f;

    /// <summary>Metres of air below the place beside him: nobody is brought to a fall.</summary>
    private const float Deep = 2f;

    /// <summary>Metres up or down to another floor.</summary>
    private const float Floor = 2.2f;

    /// <summary>In the pause menu of two, and pale while there is nobody to go to: one that comes and goes would move all others.</summary>
    public SceneObject? button;

    /// <summary>Whoever is nearer walks, if both have the same ground.</summary>
    public float leastDistance = 10f;
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    private playerController? own => pauseManager?.playerControllerManager;

    /// <summary>Where the game can't go on yet, neither can he.</summary>
    [ActsOnce]
    public void take()
    {
        pauseManager?.pauseGame();
        if (pauseManager is { gamePaused: false } && own is { } walker && findFriend() is { } friend)
        {
            deviceMessage? messages = walker.Get<usingDevicesSystem>()?.messages;
            if (follow(walker, friend))
            {
                messages?.endObjectMessage(FarAway);
                messages?.endRefusal();
                return;
            }

            messages?.refuse(NotNow, seconds: 3f);
        }
    }

    protected override void OnStart()
    {
        if (savedProgress.goesOn(Scene) && !savedProgress.isSameMoment(Scene))
        {
            StartRoutine(tellFar());
        }
    }

    protected override void OnFrame()
    {
        if (button.IsAlive())
        {
            button.SetActive(pauseManager?.options.playerInput.OrNull() is { isAlone: false });
            button.Get<Button>()?.IsInteractable = findFriend() != null;
        }
    }

    /// <summary>Once everybody is where he was. Whoever came to the checkpoint has no reason to go back.</summary>
    private IEnumerator<Wait> tellFar()
    {
        yield return Wait.Seconds(1f);
        if (findFriend() is not { } friend || own is not { } walker)
        {
            yield break;
        }

        Vector3 ahead = friend.Transform.Position, here = walker.Transform.Position;
        Vector3? checkpoint = Scene.Find<checkpointSystem>()?.currentCheckpointElement.OrNull()?.Transform.Position;
        bool isBehind = checkpoint is not { } reached || Vector3.Distance(here, reached) > Vector3.Distance(ahead, reached);
        if (isBehind && Vector3.Distance(ahead, here) > Far)
        {
            walker.Get<usingDevicesSystem>()?.checkShowObjectMessage(FarAway, SecondsToRead);
        }
    }

    /// <summary>The dead come back at the checkpoint, so nobody waits for them where they lie.</summary>
    private playerController? findFriend()
    {
        if (own is not { isDown: false } walker)
        {
            return null;
        }

        foreach (playerController friend in localPlayers.In(Scene))
        {
            Vector3 way = friend.Transform.Position - walker.Transform.Position;
            if (friend != walker && !friend.isDead
                && (way.Length() > leastDistance || MathF.Abs(Vector3.Dot(way, walker.lastingNormal)) > Floor
                    || Maths.Angle(friend.lastingNormal, walker.lastingNormal) > upright.Slope))
            {
                return friend;
            }
        }

        return null;
    }

    /// <summary>False where nobody could stand beside him.</summary>
    /// <param name="sides">What is left and right of him in a picture of people on foot; null for as he stands himself.</param>
    internal static bool follow(playerController walker, playerController friend, Quaternion? sides = null)
    {
        vehicleHUDManager? vehicle = friend.occupation.isInVehicle ? friend.getCurrentVehicle().OrNull()?.Get<vehicleHUDManager>() : null;
        if (vehicle?.countFreeSeats() > 0)
        {
            walker.interrupt(claims.body | claims.load);
            vehicle.manualStartOrStopVehicle(true, walker.Object);
            journey.tell(walker.Object, friend);
            return true;
        }

        if (sides == null && vehicleToFriend.bring(walker, friend))
        {
            return true;
        }

        Quaternion turn = upright.stand(friend.Transform.Rotation, friend.lastingNormal);
        if (findPlace(friend, vehicle, sides is { } seen ? upright.stand(seen, friend.lastingNormal) : turn) is not { } place)
        {
            return false;
        }

        walker.interrupt(claims.load);
        gravitySystem.bring(walker.Object, place, turn, friend);

        // The zone that made the friend's world round needn't reach as far as here.
        walker.gravityManager?.setCircumnavigateSurfaceState(friend.gravityManager?.circumnavigateCurrentSurfaceActive == true);
        return true;
    }

    private static Vector3? findPlace(playerController friend, vehicleHUDManager? vehicle, Quaternion turn)
    {
        Vector3? place = vehicle != null ? vehicle.IKDrivingManager?.getPassengerGetOffPosition(friend.Object)
            : friend.Scene.Find<gameManager>()?.place.findPlaceBeside(friend.Transform.Position, turn);
        Vector3 up = turn.Rotate(Vector3.UnitY);
        return place is { } found && friend.Scene.Physics.Look(found + up, -up, out RayHit ground, 1f + Deep) ? ground.Point : null;
    }
}
