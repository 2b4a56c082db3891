/*
 * Turns a pressed button into orders for one ally or for all, and picks what each order is aimed
 * at. Buttons go through nameOf, which yields the order's name, and then through order, which
 * finds a target, raises the event on the ally and updates his row. The allies live in Owner.rows,
 * so an index here is a place in that list. takenPlaces holds for one round of orders and is
 * cleared before each. Until prepare has run, the buttons for all don't answer and no hiding place
 * is found.
 */
namespace Tarnwick.Game;

/// <summary>Attack, follow, wait, hide: to one ally or to all.</summary>
[ActsOnce]
public sealed class friendOrders : ComponentPart<friendListManager>
{
    /// <summary>The buttons that speak to all allies.</summary>
    public Button? attackButton;
    public Button? followButton;
    public Button? waitButton;
    public Button? hideButton;

    /// <summary>The names under which allies know the orders.</summary>
    public string attackTargetOrderName = "Attacking";
    public string followTargetOrderName = "Following";
    public string waitOrderName = "Waiting";
    public string hideOrderName = "Hiding";

    /// <summary>Tags of those who may be attacked.</summary>
    [NameOf<TagName>] public List<string> tagToLocate = [];

    private readonly List<SceneObject> tagged = [];
    private readonly List<Transform> takenPlaces = [];
    private AIHidePositionsManager? hidePositionsManager;

    /// <summary>
    /// An ally without a findObjectivesSystem fails the pattern and counts as unable to attack. The
    /// rows ask this too, to show or hide their attack button.
    /// </summary>
    public static bool canAIAttack(Transform? AIFriend) =>
        AIFriend.IsAlive() && AIFriend.Get<findObjectivesSystem>() is { attackType: not AIAttackType.none };

    /// <summary>A button in somebody's row was pressed.</summary>
    public void setIndividualOrder(Button pressedButton)
    {
        takenPlaces.Clear();
        for (int i = 0; i < Owner.rows.friendsList.Count; i++)
        {
            // Each row is asked, but only the one that holds the button yields a name; for the
            // others nameOf gives null and order does nothing.
            friendListElement.friendInfo friend = Owner.rows.friendsList[i];
            order(i, nameOf(pressedButton, friend.attackButton, friend.followButton, friend.waitButton, friend.hideButton));
        }
    }

    /// <summary>One of the buttons for all was pressed. Those who hide take different places as long as there are enough.</summary>
    public void setGeneralOrder(Button pressedButton) =>
        orderAll(nameOf(pressedButton, attackButton, followButton, waitButton, hideButton));

    /// <summary>Everybody comes.</summary>
    public void callToFriends() => orderAll(followTargetOrderName);

    public Transform? getClosestEnemy()
    {
        Transform? nearest = null;
        float least = float.PositiveInfinity;
        foreach (string tag in tagToLocate)
        {
            tagged.Clear();
            Scene.FindAllWithTag(tag, tagged);
            foreach (SceneObject found in tagged)
            {
                // Measured from this component's own position, not from the ally's, so the choice
                // doesn't depend on who is sent.
                float distance = Vector3.Distance(found.Transform.Position, Transform.Position);
                // Someone tagged who lacks a characterFactionManager isn't peaceful, so the tag
                // alone makes him a target.
                if (distance < least && !applyDamage.checkIfDead(found) && !isPeaceful(found))
                {
                    (nearest, least) = (found.Transform, distance);
                }
            }
        }

        return nearest;
    }

    public Transform? getClosestHidePosition(Transform AIFriend) => nearestPlace(AIFriend, except: null);

    /// <summary>Neither side is the other's enemy.</summary>
    private bool isPeaceful(SceneObject found) =>
        found.Get<characterFactionManager>() is { } other && Object.Get<characterFactionManager>() is { } own
        && !own.isCharacterEnemy(other.factionName) && !other.isCharacterEnemy(own.factionName);

    internal void prepare()
    {
        hidePositionsManager = Scene.Find<AIHidePositionsManager>();
        foreach (Button? button in (ReadOnlySpan<Button?>)[attackButton, followButton, waitButton, hideButton])
        {
            if (button.IsAlive())
            {
                button.Clicked.Add(() => setGeneralOrder(button));
            }
        }
    }

    private string? nameOf(Button pressed, Button? attack, Button? follow, Button? wait, Button? hide) =>
        pressed == attack ? attackTargetOrderName : pressed == follow ? followTargetOrderName
        : pressed == wait ? waitOrderName : pressed == hide ? hideOrderName : null;

    private void orderAll(string? name)
    {
        // Has to come before the loop, because dropping a row shifts the indices after it.
        Owner.rows.dropLost();
        takenPlaces.Clear();
        for (int i = 0; i < Owner.rows.friendsList.Count; i++)
        {
            order(i, name);
        }
    }

    private void order(int index, string? name)
    {
        friendListElement.friendInfo friend = Owner.rows.friendsList[index];
        if (name == null || !friend.friendTransform.IsAlive() || (name == attackTargetOrderName && !canAIAttack(friend.friendTransform)))
        {
            return;
        }

        // With two hiding places and three allies, the first two get one each; for the third
        // nearestPlace finds none left and returns null, so he shares the one closest to him.
        // Follow and wait are aimed at this component's own Transform.
        Transform? target = name == attackTargetOrderName ? getClosestEnemy()
            : name == hideOrderName ? nearestPlace(friend.friendTransform, takenPlaces) ?? getClosestHidePosition(friend.friendTransform)
            : Transform;
        // Without a target, as when no enemy is left, the order lapses and the row keeps its old
        // state.
        if (target != null)
        {
            takenPlaces.Add(target);
            // The name is both the event's key and the text in the row, so a changed name must
            // also be known to the ally's remoteEventSystem.
            friend.friendRemoteEventSystem.OrNull()?.callRemoveEventWithTransform(name, target);
            Owner.rows.setCurrentStateText(index, name);
        }
    }

    private Transform? nearestPlace(Transform friend, List<Transform>? except)
    {
        Transform? nearest = null;
        float least = float.PositiveInfinity;
        // Without a manager the list is empty and the result null. At equal distances the earlier
        // place wins, as only a smaller one replaces it.
        foreach (Transform place in hidePositionsManager.OrNull()?.hidePositionList ?? [])
        {
            if (place.IsAlive() && except?.Contains(place) != true && Vector3.Distance(place.Position, friend.Position) < least)
            {
                (nearest, least) = (place, Vector3.Distance(place.Position, friend.Position));
            }
        }

        return nearest;
    }
}
