namespace Tarnwick.Game;

/// <summary>
/// Whoever takes somebody elsewhere says so here, once he is there: a pad, the map, a checkpoint, a friend. All that goes along with him
/// hears of it.
/// </summary>
internal static class journey
{
    /// <param name="traveller">A character, or the vehicle in which people sit.</param>
    /// <param name="friend">The player beside whom he is now.</param>
    public static void tell(SceneObject traveller, playerController? friend = null)
    {
        if (traveller.Get<playerController>() is { } walker)
        {
            tell(walker, friend);
        }
        else if (applyDamage.getVehicleHUDManager(traveller)?.IKDrivingManager?.handover is { } seats)
        {
            traveller.Get<IGoesAlong>()?.goAlong(friend);
            foreach (passengerComponents rider in seats.all)
            {
                if (rider.passengerPhysicallyOnVehicle && rider.currentPassenger.OrNull()?.Get<playerController>() is { } player)
                {
                    tell(player, friend);
                }
            }
        }
    }

    private static void tell(playerController who, playerController? friend)
    {
        List<IGoesAlong> followers = [];
        who.Object.GetInChildren(followers, includeInactive: true);
        who.playerCameraManager?.Object.GetInChildren(followers, includeInactive: true);
        followers.ForEach(follower => follower.goAlong(friend));
    }
}
