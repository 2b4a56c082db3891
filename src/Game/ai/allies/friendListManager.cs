namespace Tarnwick.Game;

/// <summary>A player's allies: their list in a menu of their own, and the orders they get from it.</summary>
public sealed partial class friendListManager : Component
{
    /// <summary>The key and the button for the menu work.</summary>
    public bool friendManagerEnabled;

    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    /// <summary>What allies perceive of the player.</summary>
    public Collider? mainCollider;

    /// <summary>The window.</summary>
    public SceneObject? friendsMenuContent;
    public bool useBlurUIPanel = true;

    [Part] internal readonly friendRows rows = new();
    [Part] internal readonly friendOrders orders = new();

    public bool menuOpened => pauseManager.IsAlive() && pauseManager.isHeldBy(this);

    /// <summary>Who has no friends has no use for it.</summary>
    public void inputOpenOrCloseFriendListMenu()
    {
        if (friendManagerEnabled && (menuOpened || rows.friendsList.Count > 0))
        {
            openOrCloseFriendMenu(!menuOpened);
        }
    }

    [ActsOnce]
    public void openOrCLoseFriendMenuFromTouch() => openOrCloseFriendMenu(!menuOpened);

    [ActsOnce]
    public void openOrCloseFriendMenu(bool state)
    {
        if (!pauseManager.IsAlive() || state == menuOpened)
        {
            return;
        }

        if (!state)
        {
            pauseManager.letGo(this);
        }
        else if (pauseManager.canOpenMenuInSeat)
        {
            rows.dropLost();
            pauseManager.hold(
                this, useBlurUIPanel ? claims.fullScreenMenu : claims.fullScreenMenu & ~claims.blur,
                friendsMenuContent, "Friend List Manager",
                close: () => openOrCloseFriendMenu(false));
        }
    }

    /// <summary>Whoever within this distance would follow the player does so at once.</summary>
    public void findFriendsInRadius(float radius)
    {
        if (!mainCollider.IsAlive())
        {
            return;
        }

        List<Collider> around = spareLists<Collider>.rent();
        Physics.OverlapSphere(Transform.Position, radius, around);
        foreach (Collider collider in around)
        {
            if (collider.IsAlive())
            {
                collider.Get<findObjectivesSystem>()?.checkTriggerInfo(mainCollider, isEnter: true);
            }
        }

        spareLists<Collider>.giveBack(around);
    }

    protected override void OnStart()
    {
        mainCollider = mainCollider.OrNull() ?? Get<Collider>();
        if (friendsMenuContent.IsAlive())
        {
            friendsMenuContent.SetActive(false);
            rows.prepare();
            orders.prepare();
        }
    }
}
