namespace Tarnwick.Game;

/// <summary>The horn, which also calls friends.</summary>
public sealed class vehicleHorn : ComponentPart<vehicleHUDManager>
{
    public bool useHornEvent;
    public SceneEvent hornEvent = new();
    public bool useHornToCallFriends;

    /// <summary>Only those who follow the driver already come; else also those who are near and may join.</summary>
    public bool callOnlyFoundFriends;
    public float radiusToCallFriends = 30f;

    public void activateHorn()
    {
        if (useHornEvent)
        {
            hornEvent.Raise();
        }

        if (!useHornToCallFriends || Owner.getCurrentDriver()?.Get<friendListManager>() is not { } friends)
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
