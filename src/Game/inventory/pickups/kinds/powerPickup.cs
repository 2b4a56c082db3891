namespace Tarnwick.Game;

/// <summary>There is one of each, so all players of the machine learn what one of them finds.</summary>
internal sealed class powerPickup : pickupKind
{
    public override int reserve(pickUpObject pickup, SceneObject finder) =>
        finder.GetInChildren<powersAndAbilitiesSystem>() != null ? 1 : 0;

    public override bool give(pickUpObject pickup, SceneObject finder, int taken)
    {
        finder.GetInChildren<powersAndAbilitiesSystem>()?.enableGeneralPower(pickup.secondaryString);
        foreach (SceneObject friend in friendsOf(finder))
        {
            friend.GetInChildren<powersAndAbilitiesSystem>()?.receive(pickup.secondaryString);
            pickup.news.write(friend, describe(pickup, 1), 1);
            pickup.news.send(friend);
        }

        return true;
    }

    public override string describe(pickUpObject pickup, int taken) => $"{pickup.secondaryString} Activated";
}
