/*
 * Keeps one entry per ally together with the row copied for him, and brings both up to date when
 * allies join, leave or change what they do. addFriend fills a copy of the template row and
 * connects its buttons to Owner.orders, which reads friendsList by index. Entries leave only
 * through drop, which destroys the row and renumbers the rest. dropLost runs before the menu opens
 * and before an order to all, so that both work with living allies.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>The list of allies, and the rows that show it.</summary>
public sealed class friendRows : ComponentPart<friendListManager>
{
    /// <summary>The row that is copied for each ally.</summary>
    public SceneObject? friendListElement;

    public List<friendListElement.friendInfo> friendsList { get; } = [];

    /// <summary>For the event that an AI character raises on its new partner.</summary>
    public void addFriend(SceneObject? friend)
    {
        if (!friend.IsAlive() || checkIfContains(friend.Transform) || !friendListElement.IsAlive())
        {
            return;
        }

        SceneObject row = Scene.Copy(friendListElement, friendListElement.Transform.Parent!);
        friendListElement.friendInfo info = row.Get<friendListElement>()!.friendListElementInfo;
        // A missing health component or an empty allyName falls back to the object's own name.
        info.Name = friend.Get<health>()?.settings.allyName is { Length: > 0 } name ? name : friend.Name;
        info.friendTransform = friend.Transform;
        info.friendRemoteEventSystem = friend.Get<remoteEventSystem>();
        info.friendListElement = row;
        row.SetActive(true);
        listen(info.followButton);
        listen(info.waitButton);
        listen(info.hideButton);
        listen(info.attackButton);
        info.attackButton.OrNull()?.Object.SetActive(friendOrders.canAIAttack(friend.Transform));
        friendsList.Add(info);
        // The entry must already be in the list, since the text is set by index. Only the text is
        // written here; no order is sent.
        setCurrentStateText(friendsList.Count - 1, Owner.orders.followTargetOrderName);
        setFriendListName();
    }

    public void removeFriend(Transform? friend)
    {
        int place = friendsList.FindIndex(info => info.friendTransform == friend);
        if (place >= 0)
        {
            drop(place);
        }
    }

    public bool checkIfContains(Transform? friend) => friendsList.Exists(info => info.friendTransform == friend);

    public void setCurrentStateText(int index, string state)
    {
        if (friendsList[index].currentState is { } text && text.IsAlive())
        {
            text.Value = $"State: {state}";
        }
    }

    public void setFriendListName()
    {
        for (int i = 0; i < friendsList.Count; i++)
        {
            // Numbers start at 1 and follow the list: when the first of three leaves, the second
            // changes from "2.- " to "1.- ".
            string number = (i + 1).ToString(CultureInfo.InvariantCulture);
            friendsList[i].friendListElement.OrNull()?.Name = $"New Friend List Element {number}";
            if (friendsList[i].nameText is { } text && text.IsAlive())
            {
                text.Value = $"{number}.- {friendsList[i].Name}";
            }
        }
    }

    internal void prepare() => friendListElement.OrNull()?.SetActive(false);

    /// <summary>
    /// The dead are no help, allies may be destroyed without saying good-bye, and after a fight they do something else than before.
    /// </summary>
    internal void dropLost()
    {
        // Runs backwards because drop removes by index: if 1 of 0 to 2 goes, the old 2 moves to 1,
        // which has already been checked.
        for (int i = friendsList.Count - 1; i >= 0; i--)
        {
            if (friendsList[i].friendTransform is not { } friend || !friend.IsAlive() || applyDamage.checkIfDead(friend.Object))
            {
                drop(i);
            }
            else if (friend.Get<AINavMesh>() is { } legs)
            {
                friendOrders orders = Owner.orders;
                // The first match wins, so an ally who fights while told to wait shows the attack
                // order. An ally without an AINavMesh keeps his last text.
                setCurrentStateText(i, isFighting(legs) ? orders.attackTargetOrderName
                    : legs.isCharacterWaiting() ? orders.waitOrderName
                    : legs.isCharacterHiding() ? orders.hideOrderName : orders.followTargetOrderName);
            }
        }
    }

    /// <summary>Those below it move up.</summary>
    private void drop(int place)
    {
        // The row is reached through the entry, so it must be destroyed before the entry is
        // removed.
        friendsList[place].friendListElement.OrNull()?.Destroy();
        friendsList.RemoveAt(place);
        setFriendListName();
    }

    /// <summary>Told to, or by itself: whatever it was told before, it does again afterwards.</summary>
    private static bool isFighting(AINavMesh ally) =>
        ally.Get<findObjectivesSystem>() is { onSpotted: true }
        || (ally.isCharacterAttacking() && ally.currentTarget.IsAlive() && !applyDamage.checkIfDead(ally.currentTarget.Object));

    private void listen(Button? button)
    {
        if (button.IsAlive())
        {
            // Hands over the button and not an index, so the handler still finds the right ally
            // after rows have moved up.
            button.Clicked.Add(() => Owner.orders.setIndividualOrder(button));
        }
    }
}
