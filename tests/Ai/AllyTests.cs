/*
 * Checks how the player's friendListManager gathers friends, keeps its list right when they die or
 * vanish, and passes on orders and calls for help. xUnit makes a new instance for each test, so
 * each gets a freshly loaded room, and the constructor lets a moment pass in which the two friends
 * join. The tests then hurt, move or kill somebody and look at the list, at the AINavMesh targets
 * or at distances. Where no time runs before an assert, the effect must be there as soon as the
 * call returns.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two friends beside the player, an enemy far off, and two places to hide.</summary>
public sealed class AllyTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("allies");
    private readonly friendListManager list;

    public AllyTests()
    {
        list = game.Get<friendListManager>("Game/Players/Player 1/Character");
        game.Run(1);
    }

    [Fact]
    public void FriendsNearbyFollowAndAreListedOnce()
    {
        Assert.Equal(2, list.friendsList.Count);
        // Only the first four characters are compared: the numbers run from 1 in list order, and
        // what follows them is left open.
        Assert.Equal(["1.- ", "2.- "], list.friendsList.Select(friend => friend.nameText!.Value[..4]));
        Assert.All(list.friendsList, friend => Assert.Equal("State: Following", friend.currentState!.Value));
        list.addFriend(game["Ada"]);
        Assert.Equal(2, list.friendsList.Count);

        list.Transform.Position = new Vector3(8f, 0f, -10f);
        game.Run(6);
        Assert.InRange(Vector3.Distance(game["Ada"].Transform.Position, list.Transform.Position), 3f, 6f);

        // Her entry now points to an object that is gone; the call must get past it and leave one
        // entry.
        game["Ada"].DestroyNow();
        list.callToFriends();
        Assert.Single(list.friendsList);
    }

    [Fact]
    public void WhoCallsForHelpAgainCallsThoseWhoAreLeft()
    {
        SceneObject enemy = game["Enemy"];
        hurtLeader();
        game.Run(2.5);
        game["Ada"].DestroyNow();
        hurtLeader();
        // No time has run since the blow, so the enemy must be in Bo's list by the time setDamage
        // returns.
        Assert.Contains(enemy, game.Get<findObjectivesSystem>("Bo").fullEnemyList);

        void hurtLeader() => list.Get<health>()!.setDamage(
            1f, -Vector3.UnitZ, list.Transform.Position, enemy, null, damageConstant: true, searchClosestWeakSpot: false);
    }

    /// <summary>They may look elsewhere, and have his back before them: he tells them who it was.</summary>
    [Fact]
    public void WhoHurtsTheLeaderHasHisFriendsAfterHim()
    {
        SceneObject enemy = game["Enemy"];
        enemy.Transform.Position = list.Transform.Position + new Vector3(0f, 0f, -9f);
        list.Get<health>()!.setDamage(
            10f, -Vector3.UnitZ, list.Transform.Position, enemy, null, damageConstant: true, searchClosestWeakSpot: false);
        game.RunUntil(() => enemy.Get<health>()!.healthAmount < 100f, 12, "his friends strike back");
    }

    /// <summary>He lives and lets live. Once struck he fights, and friends stand by whoever struck him.</summary>
    [Fact]
    public void ANeutralGuardJoinsNobodyAndIsNoTarget()
    {
        SceneObject guard = game.Scene.Copy(
            game.Scene.Templates.Find("guard")!, list.Transform.Position + new Vector3(0f, 0f, 2f), Rotation.Euler(0f, 180f, 0f));
        guard.Get<characterFactionManager>()!.factionName = "Neutral";
        game.Run(3);
        Assert.Equal(2, list.friendsList.Count);
        // The neutral guard was put 2 in front of the leader and the enemy is far off, so by
        // distance alone the guard would be the answer.
        Assert.Equal(game["Enemy"].Transform, list.getClosestEnemy());

        health body = guard.Get<health>()!;
        body.setDamage(5f, Vector3.UnitZ, guard.Transform.Position, list.Object, null, damageConstant: true, searchClosestWeakSpot: false);
        Assert.Equal(guard.Transform, list.getClosestEnemy());
        game.RunUntil(() => list.Get<health>()!.healthAmount < 100f, 8, "he strikes back");
        // Counted from 100, the leader's blow leaves 95. He deals no other here, so the rest of
        // the way below 80 has to come from his friends.
        game.RunUntil(() => body.healthAmount < 80f, 8, "the friends help");
    }

    [Fact]
    public void TheDeadLeaveTheList()
    {
        game.Get<health>("Ada").killByButton();
        Assert.Equal("Bo", Assert.Single(list.friendsList).Name);

        // Nobody is left to give orders to.
        game.Get<health>("Bo").killByButton();
        game.Run(0.5);
        game.Tap(KeyCode.Tab);
        Assert.False(list.menuOpened);
    }

    /// <summary>Somebody else was quicker: there is nobody left to wait for.</summary>
    [Fact]
    public void SentAfterSomebodyWhoDiesMeanwhileTheyComeBack()
    {
        list.setGeneralOrder(list.attackButton!);
        game.Run(1.5);
        // He dies while they are on their way. Ada must then be back at the distance at which she
        // follows, between 3 and 6.
        game.Get<health>("Enemy").killByButton();
        game.Run(6);
        Assert.InRange(Vector3.Distance(game["Ada"].Transform.Position, list.Transform.Position), 3f, 6f);
    }

    /// <summary>They come, whoever is after them.</summary>
    [Fact]
    public void CalledOutOfAFightTheyCome()
    {
        // The enemy must outlast the fight: if he died, the friends would come back without being
        // called, and the order would prove nothing.
        game.Get<health>("Enemy").setInvincibleState(true);
        game["Enemy"].Transform.Position = list.Transform.Position + new Vector3(0f, 0f, 9f);
        game.RunUntil(() => game.Get<findObjectivesSystem>("Ada").onSpotted && game.Get<findObjectivesSystem>("Bo").onSpotted);
        game.Run(2);
        // The enemy was put 9 in front, and 6 more makes 15, so whoever stays at his side is too
        // far off to pass the check for 6.
        list.Transform.Position += new Vector3(0f, 0f, -6f);
        list.setGeneralOrder(list.followButton!);
        foreach (string friend in new[] { "Ada", "Bo" })
        {
            game.RunUntil(() => Vector3.Distance(game[friend].Transform.Position, list.Transform.Position) < 6f, 6, friend);
        }
    }

    /// <summary>Through the real buttons of the menu.</summary>
    [Fact]
    public void OrdersReachOneOrAll()
    {
        game.Tap(KeyCode.Tab);
        Assert.True(list.menuOpened);
        friendListElement.friendInfo ada = list.friendsList.Find(friend => friend.Name == "Ada")!;
        ada.waitButton!.Click();
        Assert.Equal("State: Waiting", ada.currentState!.Value);
        Assert.True(game.Get<AINavMesh>("Ada").isCharacterWaiting());
        Assert.False(game.Get<AINavMesh>("Bo").isCharacterWaiting());

        ada.attackButton!.Click();
        Assert.Equal(game["Enemy"].Transform, game.Get<AINavMesh>("Ada").currentTarget);

        list.hideButton!.Click();
        // Which friend takes which place is left open: the targets are sorted by X, left before
        // right, and the two must not share one.
        Assert.Equal(
            [game["Hiding places/Left"].Transform, game["Hiding places/Right"].Transform],
            new[] { game.Get<AINavMesh>("Ada").currentTarget!, game.Get<AINavMesh>("Bo").currentTarget! }.OrderBy(
                place => place.Position.X));
        game.Tap(KeyCode.Escape);
        Assert.False(list.menuOpened);
        game.Run(8);
        Assert.True(game["Ada"].Transform.Position.Z > -1f);
    }

    public void Dispose() => game.Dispose();
}
