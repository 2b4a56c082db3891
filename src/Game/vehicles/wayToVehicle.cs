namespace Tarnwick.Game;

/// <summary>Leads whoever had none to the vehicle that came for him: it may stand behind the next hill. A friend has his own.</summary>
public sealed class wayToVehicle : ComponentPart<spareVehicles>
{
    /// <summary>
    /// Metres from its middle at which the marker has done its work. It may come right behind him: then he is to turn round.
    /// </summary>
    private const float Found = 3.7f;

    /// <summary>The kind of marker, such as "Vehicle", "Flyer" or "Hovercraft".</summary>
    public string marker = "Vehicle";

    internal void lead(playerController player, vehicleHUDManager spare) =>
        Scene.Find<screenObjectivesSystem>()?.add(spare.Object, findScreen(player), new(
            useCloseDistance: true, radiusDistance: Found, showOffScreen: true, showDistanceInfo: true,
            objectiveIconName: marker, tint: null, iconOffset: 2.4f));

    /// <summary>Whoever went on without one isn't led back to it when the next one comes.</summary>
    internal void forget(playerController player, List<vehicleHUDManager> made)
    {
        for (int i = 0; i < made.Count; i++)
        {
            if (made[i].IsAlive())
            {
                findScreen(player)?.removeElementFromListByPlayer(made[i].Object);
            }
        }
    }

    /// <summary>Whoever was on his way to it when the game was saved still is.</summary>
    internal void leadAgain(vehicleHUDManager spare, int saveID)
    {
        if (localPlayers.In(Scene).find(saveID) is { } player)
        {
            lead(player, spare);
        }
    }

    /// <summary>
    /// Whoever drives again needs none, whichever he took, if it is of use to him. Nor is anybody sent past one to another: he may have
    /// died on his way, and live again beside the one that he came with.
    /// </summary>
    internal void leaveServed(List<vehicleHUDManager> made)
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if ((player.driving && player.getCurrentVehicle().OrNull() is { } taken && Owner.isOfUse(taken))
                || (findGoal(player, made) is { } goal && Owner.hasNearer(player, goal)))
            {
                forget(player, made);
            }
        }
    }

    /// <summary>The one to which he is led.</summary>
    private static vehicleHUDManager? findGoal(playerController player, List<vehicleHUDManager> made)
    {
        playerScreenObjectivesSystem? screen = findScreen(player);
        for (int i = 0; i < made.Count; i++)
        {
            if (made[i].IsAlive() && screen?.objectAlreadyOnList(made[i].Object) == true)
            {
                return made[i];
            }
        }

        return null;
    }

    internal playerController? findLed(vehicleHUDManager spare)
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (findScreen(player)?.objectAlreadyOnList(spare.Object) == true)
            {
                return player;
            }
        }

        return null;
    }

    private static playerScreenObjectivesSystem? findScreen(playerController player) =>
        player.Get<usingDevicesSystem>()?.pauseManager.OrNull()?.playerScreenObjectivesManager;
}
