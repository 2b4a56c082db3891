/*
 * Tests how companions and guards follow, fight, ride and wait. xUnit makes a new instance for
 * every test case, so each starts from a freshly loaded level with the hero, Ada and a car beside
 * them, and Dispose ends that game. Most tests move somebody to a chosen spot, give an order or an
 * alert, and let the game run. Where a result could come about by chance, the state before it is
 * checked first.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Friends and guards, and the cars that people get into.</summary>
public sealed class CompanyTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("allies");
    private readonly SceneObject player;
    private readonly findObjectivesSystem ada;
    private readonly vehicleHUDManager car;

    public CompanyTests()
    {
        player = game["Game/Players/Player 1/Character"];
        ada = game.Get<findObjectivesSystem>("Ada");
        // The offset is along the world's axes: 3 towards negative x, whichever way the hero
        // looks. The second that follows lets the car come to rest.
        car = game.Scene.Copy(game.Scene.Templates.Find("car")!,
            player.Transform.Position + new Vector3(-3f, 0.1f, 0f), Quaternion.Identity).Get<vehicleHUDManager>()!;
        game.Run(1);
    }

    /// <summary>From afar she runs there first; thrown out, she doesn't come back before he has left it, too.</summary>
    [Fact]
    public void AFriendComesToTheCarAndStaysOutWhenThrownOut()
    {
        game["Bo"].DestroyNow();
        // From 12 away she would need a speed of 20 to be there after 0.6 seconds, so being in the
        // car by then would mean that she was simply put there.
        ada.Transform.Position = car.Transform.Position + new Vector3(0f, 0f, -12f);
        car.manualStartOrStopVehicle(true, player);
        game.Run(0.6);
        Assert.False(ada.characterOnVehicle, "she is still on her way");
        game.RunUntil(() => ada.characterOnVehicle, atMost: 8);

        // The second argument tells who gets out: here Ada, while the hero keeps his seat. The
        // four seconds after it give her time to come back, which she must not do.
        car.manualStartOrStopVehicle(false, ada.Object);
        game.Run(4);
        Assert.False(ada.characterOnVehicle, "she was thrown out");
        car.manualStartOrStopVehicle(false, player);
        game.Run(1);
        // Getting out and in again ends her exile, so the same wait as at first must succeed.
        car.manualStartOrStopVehicle(true, player);
        game.RunUntil(() => ada.characterOnVehicle, atMost: 8);
        car.manualStartOrStopVehicle(false, player);
        game.RunUntil(() => !ada.characterOnVehicle, atMost: 3);
    }

    /// <summary>In the air, and when he leaps out of a fast car and she falls out, too.</summary>
    [Fact]
    public void WhoRidesAlongHasAWordForHisDriver()
    {
        game["Bo"].DestroyNow();
        car.manualStartOrStopVehicle(true, player);
        game.RunUntil(() => ada.characterOnVehicle, atMost: 8);
        complaints ride = ada.Get<complaints>()!;
        Text said = player.Get<usingDevicesSystem>()!.interactionMessageText!;
        // The upward part of 7 lifts the car off the ground, and the 12 carries it forward as in a
        // leap.
        car.mainRigidbody!.Velocity = new Vector3(0f, 7f, 12f);
        game.RunUntil(() => said.Value.Contains(ride.wordsInLeap[0], StringComparison.Ordinal), atMost: 2);
        // Both remarks appear in the same text, so the first gets time to pass before the second
        // is provoked.
        game.Run(6);
        car.mainRigidbody!.Velocity = car.Transform.Forward * 18f;
        game.Frames(2);
        // Two frames after the car was set to 18 it is still fast when he leaves it.
        car.manualStartOrStopVehicle(false, player);
        // Any of the words for being thrown out will do, whereas the leap above must bring the
        // first of its list.
        game.RunUntil(() => ride.wordsWhenThrownOut.Exists(word => said.Value.Contains(word, StringComparison.Ordinal)), atMost: 2);
    }

    /// <summary>Though the other one is nearer: she comes out of a machine, or waits there until somebody pays.</summary>
    [Theory]
    [InlineData("""["Inn", "getObject"]""", """{ "name": "Inn", "position": [0, 0, 4], "vendingMachine": { "objectToSpawn": "template:ally" } }""")]
    [InlineData("""["Ada", "findObjectivesSystem.addPlayerAsPartner"]""", """{ "template": "ally", "name": "Ada", "position": [0, 0, 4], "findObjectivesSystem": { "followPartnerOnTrigger": false } }""")]
    public void WhoeverPaysForAFriendIsWhomSheFollows(string call, string friend)
    {
        // Each of the two pays once, in a game of his own. A friend who always chose the same
        // player would fail one of the rounds.
        foreach (string name in (string[])["Player 2", "Player 1"])
        {
            // With two dollar signs, double braces insert the friend and the call, and single ones
            // stay as JSON. The character is given 5 coins, exactly what the bell asks for.
            using var shop = TestGame.FromObjects($$"""
                { "template": "grid-floor" }, { "name": "Party", "localParty": { "count": 2 } }, {{friend}},
                {
                  "template": "game",
                  "inside": { "Players/Player/Character": { "inventoryManager": { "inventoryListManagerList": [{ "inventoryObjectName": "Coins", "amount": 5 }] } } },
                },
                {
                  "template": "needs-things", "name": "Bell", "position": [6, 0, 0],
                  "useInventoryObject": {
                    "useInventoryType": "button", "useObjectsOneByOneUsingButton": false, "canBeReUsed": true,
                    "inventoryObjectNeededList": [{ "objectNeeded": "template:thing-coins", "amountNeeded": 5 }], "unlockFunctionCall": {{call}},
                  },
                }
                """);
            shop.Run(0.3);
            SceneObject payer = shop[$"Game/Players/{name}/Character"];
            // The payer stands 1 from the bell but nearly 8 from where the friend or her machine
            // is.
            payer.Transform.Position = new Vector3(6f, 0f, -1f);
            shop.Run(0.3);
            useInventoryObject bell = shop.Get<useInventoryObject>("Bell");
            // The bell must know its user before it is rung, for it is he whom the friend has to
            // follow.
            bell.setCurrentUser(payer);
            bell.activateDevice();
            // With the machine there is no friend in the scene at first, so the search may find
            // nothing for a while.
            shop.RunUntil(() => shop.Scene.Find<findObjectivesSystem>()?.partner != null);
            Assert.Same(payer, shop.Scene.Find<findObjectivesSystem>()!.partner);
        }
    }

    /// <summary>However far he ran ahead of her.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NoFriendIsMissingInTheLastPicture(bool drives)
    {
        if (drives)
        {
            car.manualStartOrStopVehicle(true, player);
        }

        // At 35 behind him she is much too far away to arrive on foot in time.
        ada.Transform.Position = player.Transform.Position - (player.Transform.Forward * 35f);
        levelEnd end = game.Scene.Create("End").Add<levelEnd>();
        (end.page, end.pictured) = (game.Scene.Create("Page"), player.Transform);
        end.page.SetActive(false);
        end.finish();
        // No frame has run since the end was called, so finish itself must have brought her. The
        // lower bound keeps her from being put right into him.
        Assert.InRange(Vector3.Distance(ada.Transform.Position, player.Transform.Position), 1f, 6f);
        game.Run(1);
        Assert.InRange(Vector3.Distance(ada.Transform.Position, player.Transform.Position), 0f, 6f);
    }

    /// <summary>He strikes at the same enemy. When it is over she doesn't stay at his elbow, before his camera.</summary>
    [Theory]
    [InlineData(-3f)]
    [InlineData(1.2f)]
    public void AFriendFightsBesideHimAndNotBeforeHim(float ahead)
    {
        game["Bo"].DestroyNow();
        SceneObject enemy = game["Enemy"];
        // The enemy doesn't act on his own, so it is Ada alone who has to find a better position.
        enemy.Get<findObjectivesSystem>()!.Enabled = false;
        Vector3 hero = player.Transform.Position, forward = player.Transform.Forward;
        enemy.Transform.Position = hero + (forward * 2.4f);
        // At -3 she starts behind the hero, at 1.2 exactly between him and the enemy, who is 2.4
        // away.
        ada.Transform.Position = hero + (forward * ahead);
        ada.enemyAlert(enemy);
        game.RunUntil(() => enemy.Get<health>()!.healthAmount < 60f, atMost: 12);
        Vector3 side = (ada.Transform.Position - enemy.Transform.Position).Normalized();
        // The value is 1 when she is on the line from the enemy to the hero, as at both starting
        // places. At most 0.8 means that she has moved at least 37 degrees round the enemy.
        Assert.InRange(Vector3.Dot(side, -forward), -1f, 0.8f);
        enemy.Get<health>()!.killByButton();
        game.Run(4);
        // The fight is over, and she must have gone back to between 3 and 6 from where he stands.
        Assert.InRange(Vector3.Distance(ada.Transform.Position, hero), 3f, 6f);
    }

    /// <summary>Also while she makes room for him.</summary>
    [Theory]
    [InlineData(1.5f)]
    [InlineData(0.7f)]
    public void AFriendShowsNobodyHerBackWhoStandsBeforeHer(float distance)
    {
        game["Bo"].DestroyNow();
        game.Run(4);
        Transform body = ada.Transform;
        // He is put straight behind her, at an angle of 180 degrees, and she has two seconds to
        // turn to within 30.
        player.Transform.Position = body.Position - (body.Forward * distance);
        game.Run(2);
        Assert.InRange(Maths.Angle(body.Forward, player.Transform.Position - body.Position), 0f, 30f);
    }

    /// <summary>There is no seat for her, and he may drive off at any moment.</summary>
    [Theory]
    [InlineData(3f)]
    [InlineData(-3.4f)]
    [InlineData(11f)]
    public void WhoCannotRideWaitsBesideTheCar(float ahead)
    {
        game["Bo"].DestroyNow();
        ada.Get<playerController>()!.canGetOnVehicles = false;
        Transform wheels = car.Transform;
        // She starts before or behind the car, almost on its middle line, where it would run her
        // over when it drives off.
        ada.Transform.Position = wheels.Position + (wheels.Forward * ahead) + (wheels.Right * 0.2f);
        car.manualStartOrStopVehicle(true, player);
        game.Run(5);
        Vector3 place = wheels.ToLocalPoint(ada.Transform.Position);
        // In the car's own space x is the distance to the side. Left and right are both fine; how
        // far forward or back she stands isn't checked.
        Assert.True(MathF.Abs(place.X) is > 1.8f and < 6f, $"she stands at {place}");
    }

    /// <summary>She helps where she was told to wait, and then waits there again until she is called.</summary>
    [Fact]
    public void WhoWasToldToWaitWaitsAgainAfterAFight()
    {
        AINavMesh legs = ada.Get<AINavMesh>()!;
        legs.wait(null);
        Vector3 post = ada.Transform.Position;
        SceneObject enemy = game["Enemy"];
        enemy.Transform.Position = post + new Vector3(0f, 0f, 4f);
        ada.enemyAlert(enemy);
        // She must have taken up the fight before the enemy dies, else her staying at the post
        // would show nothing.
        game.RunUntil(() => ada.onSpotted, atMost: 5);
        enemy.Get<health>()!.killByButton();
        // The hero is 15 away, so if she went back to following him she would leave the post and
        // fail the distance below.
        player.Transform.Position = post + new Vector3(0f, 0f, -15f);
        game.Run(6);
        Assert.True(legs.isCharacterWaiting());
        Assert.InRange(Vector3.Distance(ada.Transform.Position, post), 0f, 1.6f);

        // The call lifts the order to wait. He then moves, so that she has to walk to be near him
        // again.
        player.Get<friendListManager>()!.callToFriends();
        game.Run(6);
        player.Transform.Position = post + new Vector3(10f, 0f, 0f);
        game.Run(6);
        Assert.InRange(Vector3.Distance(ada.Transform.Position, player.Transform.Position), 3f, 6f);
    }

    /// <summary>Her round has no say any more, even if she was just standing at a post.</summary>
    [Fact]
    public void WhoJoinsOnHerRoundLeavesIt()
    {
        AIWayPointPatrol round = game.Scene.Create("Round").Add<AIWayPointPatrol>();
        round.waitTimeBetweenPoints = 1f;
        // The posts are 10 apart, and she starts 2 from the first one.
        round.patrolList.Add(new() { wayPoints = [At(10f, -14f), At(10f, -4f)] });
        SceneObject cy = game.Scene.Copy(game.Scene.Templates.Find("ally")!, new Vector3(10f, 0f, -12f), Quaternion.Identity);
        AIPatrolSystem patrol = cy.Get<AIPatrolSystem>()!;
        patrol.patrolPath = round;
        // This is the moment when she stands at a post and is about to choose the next, the case
        // in which the patrol could take her back.
        game.RunUntil(() => patrol.settingNextPoint, atMost: 8);
        // He appears 3 beside the first post, near enough for her to join him.
        player.Transform.Position = new Vector3(7f, 0f, -14f);
        game.Run(3);
        Assert.Equal(player.Transform, cy.Get<AINavMesh>()!.currentTarget);

        Transform At(float x, float z) => game.Scene.Create("Post", new Vector3(x, 0f, z)).Transform;
    }

    /// <summary>Whoever stands beside them takes over.</summary>
    [Fact]
    public void WhoseLeaderDiesFollowsTheNextOne()
    {
        // The hero is sent far away so that the guards have nobody to fight and nothing but their
        // leader matters.
        player.Transform.Position = new Vector3(0f, 0f, -70f);
        SceneObject leader = game["Enemy"], guard = game.Scene.Templates.Find("guard")!;
        findObjectivesSystem follower =
            game.Scene.Copy(guard, leader.Transform.Position + new Vector3(2f, 0f, 0f), Quaternion.Identity).Get<findObjectivesSystem>()!;
        // The faction has to be set before checkObject shows him the leader, for it decides whom
        // he may take as partner.
        follower.factionToFollowAsPartner = "Enemy";
        game.Frames(2);
        follower.checkObject(leader);
        game.Run(2);
        Assert.Equal(leader, follower.partner);
        // The successor stands on the leader's other side, 4 from the follower, and gets a second
        // to settle in before the leader dies.
        SceneObject next = game.Scene.Copy(guard, leader.Transform.Position + new Vector3(-2f, 0f, 0f), Quaternion.Identity);
        game.Run(1);
        leader.Get<health>()!.killByButton();
        game.RunUntil(() => follower.partner == next, atMost: 2);
    }

    /// <summary>A guard can follow another one, but not into the grave: he takes up his round.</summary>
    [Fact]
    public void WhoseLeaderDiesGoesHisOwnWay()
    {
        player.Transform.Position = new Vector3(0f, 0f, -70f);
        SceneObject leader = game["Enemy"], guard = game.Scene.Copy(
            game.Scene.Templates.Find("guard")!, leader.Transform.Position + new Vector3(3f, 0f, 0f), Quaternion.Identity);
        AIWayPointPatrol round = game.Scene.Create("Round").Add<AIWayPointPatrol>();
        // The post is about 8.5 from the guard, well outside the 2 that count as arrival.
        Transform post = game.Scene.Create("Post", leader.Transform.Position + new Vector3(0f, 0f, -8f)).Transform;
        round.patrolList.Add(new() { wayPoints = [post] });
        guard.Get<AIPatrolSystem>()!.patrolPath = round;
        findObjectivesSystem brain = guard.Get<findObjectivesSystem>()!;
        brain.factionToFollowAsPartner = "Enemy";
        game.Frames(2);
        brain.checkObject(leader);
        game.Run(2);
        // Both the partner and the goal of his legs are checked, since a guard who never followed
        // would reach the post as well.
        Assert.Equal((leader, leader.Transform), (brain.partner, guard.Get<AINavMesh>()!.currentTarget));
        leader.Get<health>()!.killByButton();
        game.RunUntil(() => Vector3.Distance(guard.Transform.Position, post.Position) < 2f, atMost: 20);
    }

    /// <summary>Else she would wonder about it for ever in his car, where she never stands still.</summary>
    [Fact]
    public void WhoFindsHerFriendForgetsTheNoiseThatSheWentToSee()
    {
        SceneObject cy = game.Scene.Copy(game.Scene.Templates.Find("ally")!, new Vector3(10f, 0f, -12f), Quaternion.Identity);
        game.Run(0.5);
        cy.Get<findObjectivesSystem>()!.checkNoisePosition(new Vector3(10f, 0.3f, -2f));
        SceneObject wonder = cy.Get<playerController>()!.characterStateIconManager!.Object.Find("Wondering")!;
        game.Run(0.3);
        // She must be wondering now, or its absence at the end would mean nothing.
        Assert.True(wonder.IsActive);

        // He comes to within 4 of her, while the noise lay 10 away in another direction.
        player.Transform.Position = new Vector3(7f, 0f, -14f);
        game.Run(0.5);
        Assert.Equal(player.Transform, cy.Get<AINavMesh>()!.currentTarget);
        Assert.False(wonder.IsActive);
    }

    /// <summary>Whoever drives away is lost as whoever runs away; and somebody alone on a back seat protects nobody else.</summary>
    [Fact]
    public void AGuardLetsGoOfWhoDrivesOffAndSeesWhoStandsBehindTheCar()
    {
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Enemy");
        guard.Transform.Position = car.Transform.Position + new Vector3(0f, 0f, 7f);
        guard.Transform.Rotation = Rotation.Euler(0f, 180f, 0f);
        car.manualStartOrStopVehicle(true, player);
        guard.enemyAlert(player);
        game.RunUntil(() => guard.onSpotted, atMost: 5);
        // Ada and Bo go after the guard has noticed the hero, so that neither of them can keep him
        // alert.
        ada.Object.DestroyNow();
        game["Bo"].DestroyNow();
        // The car jumps from 7 to 67 away with the hero in it, and the guard has three seconds to
        // give up.
        car.Get<Rigidbody>()!.Transform.Position += new Vector3(0f, 0f, -60f);
        game.RunUntil(() => !guard.onSpotted, atMost: 3);
    }

    /// <summary>Right after a warning he notices who stands behind him, and a minute later no longer.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(20, false)]
    public void AWarnedHeadCoolsDown(double seconds, bool notices)
    {
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Enemy");
        game["Ada"].DestroyNow();
        game["Bo"].DestroyNow();
        // He is alerted with himself as the target, which puts him on his guard without showing
        // him the hero.
        guard.enemyAlert(guard.Object);
        game.Run(seconds);
        // The hero stands 4 behind his back, where an alert guard notices him after 1 second but
        // not after 20.
        player.Transform.Position = guard.Transform.Position - (guard.Transform.Forward * 4f);
        game.Run(1);
        Assert.Equal(notices, guard.onSpotted);
    }

    public void Dispose() => game.Dispose();
}
