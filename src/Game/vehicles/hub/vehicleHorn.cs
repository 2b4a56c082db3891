namespace Tarnwick.Game;

/// <summary>The horn, which also calls friends.</summary>
[ActsOnce]
public sealed class vehicleHorn : ComponentPart<vehicleHUDManager>
{
    public bool useHornEvent;
    public SceneEvent hornEvent = new();
    public bool useHornToCallFriends;

    /// <summary>Those on the driver's list come, even if they were told to wait; else, whoever is near and may join does.</summary>
    public bool callOnlyFoundFriends;
    public float radiusToCallFriends = 30f;

    public void activateHorn()
    {
        if (useHornEvent)
        {
            hornEvent.Raise();
        }

        if (!useHornToCallFriends || Owner.boarding.driver.OrNull()?.Get<friendListManager>() is not { } friends)
        {
            return;
        }

        if (callOnlyFoundFriends)
        {
            friends.callToFriends();
        }
        else
        {
            friends.findFriendsInRadius(radiusToCallFriends);
        }
    }
}
