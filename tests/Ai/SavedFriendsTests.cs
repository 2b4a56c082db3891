/*
 * Checks that saving and loading keeps what ties friends to a player: their orders, their entry in
 * his list and their seat in his car. Each test brings the friends into a state, calls SaveAndLoad
 * and looks for the same state again; three of them then give the friends cause to act, for a
 * restored friend must also still follow. After a load, objects are looked up by path again,
 * because variables from before may belong to the level that was left.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Friends of a loaded game are friends as before, and do what they were told.</summary>
public sealed class SavedFriendsTests
{
    private const string Character = "Game/Players/Player 1/Character";

    [Theory]
    [InlineData("Waiting")]
    [InlineData("Hiding")]
    public void TheyStayWhereTheyWereSent(string order)
    {
        using TestGame game = TestGame.LoadToSave("allies");
        game.Run(2);
        AINavMesh ada = game.Get<AINavMesh>("Ada");
        // Who waits stays where she is, so her own place is the goal; who hides has to walk to the
        // hiding place first.
        Vector3 place = order == "Waiting" ? ada.Transform.Position : game["Hiding places/Left"].Transform.Position;
        ada.Get<remoteEventSystem>()!.callRemoveEventWithTransform(order, game["Hiding places/Left"].Transform);
        game.RunUntil(() => Vector3.Distance(ada.Transform.Position, place) < 1f);
        // The player goes nearly 12 metres away. A friend who forgot her order in the load would
        // follow him and leave her place.
        game[Character].Transform.Position += new Vector3(6f, 0f, 10f);
        // The first round saves in the ordinary way, the second at a checkpoint, and that one
        // saves a level which was itself loaded.
        for (int round = 0; round < 2; round++)
        {
            game.Run(3);
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(3);
            Assert.InRange(Vector3.Distance(game["Ada"].Transform.Position, place), 0f, 1f);
        }

        // The list still knows both.
        friendListManager list = game.Get<friendListManager>(Character);
        Assert.Equal(2, list.friendsList.Count);
        // The call has to end the order that held her so far, also after two loads.
        list.callToFriends();
        game.RunUntil(() => Vector3.Distance(game["Ada"].Transform.Position, game[Character].Transform.Position) < 5.5f);
    }

    /// <summary>A mission sent her along, and she wouldn't have joined anybody by herself.</summary>
    [Fact]
    public void WhoWasMadeAFriendStaysOne()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "ally", "name": "Ada", "position": [3, 0, 3], "findObjectivesSystem": { "followPartnerOnTrigger": false } },
            { "template": "ally", "name": "Bo", "position": [-3, 0, 3], "findObjectivesSystem": { "followPartnerOnTrigger": false } }
            """);
        game.Run(1);
        // She hasn't joined by herself, so her entry in the list further down can come only from
        // addPlayerAsPartner.
        Assert.Null(game.Get<findObjectivesSystem>("Ada").partner);
        // Bo joins first although Ada comes first in the level. The list must therefore keep its
        // own order through the load, not take that of the objects.
        game.Get<findObjectivesSystem>("Bo").addPlayerAsPartner(game[Character]);
        game.Get<findObjectivesSystem>("Ada").addPlayerAsPartner(game[Character]);
        game.Run(1);
        game.SaveAndLoad();
        game.Run(1);
        Assert.Equal(
            ["Bo", "Ada"], game.Get<friendListManager>(Character).friendsList.Select(static one => one.friendTransform!.Object.Name));
        game[Character].Transform.Position += new Vector3(0f, 0f, 12f);
        game.RunUntil(() => Vector3.Distance(game["Ada"].Transform.Position, game[Character].Transform.Position) < 5.5f);
    }

    /// <summary>A loaded level begins with the other one beside her.</summary>
    [Fact]
    public void OnlyOneOfTwoPlayersHasHerInHisList()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("long-road");
        // A deconstruction can't be a using declaration, so the game is disposed of by this block.
        using (game)
        {
            game.Run(1);
            int[] before = CountFriends(game);
            Assert.Equal(1, before.Sum());
            game.SaveAndLoad();
            game.Run(1);
            // Compares player by player: had she changed from one to the other, [1, 0] would be
            // [0, 1], with the same sum.
            Assert.Equal(before, CountFriends(game));
        }
    }

    /// <summary>She sits beside him again, also where the car has just jumped, and where nobody knows a way to its door yet.</summary>
    [Theory]
    [InlineData(0f, true)]
    [InlineData(2f, true)]
    [InlineData(0f, false)]
    public void WhoRodeAlongRidesOn(float height, bool findsWays)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "ally", "name": "Ada", "position": [-1, 0, 1], "NavigationAgent": { "areas": {{(findsWays ? uint.MaxValue : 0)}} } },
            { "template": "car", "name": "Car", "position": [-3, 0.1, 0], "vehicleHUDManager": { "minVelocityToDamage": 9, "canEjectFromVehicle": true } }
            """);
        game.Run(1);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[Character]);
        game.RunUntil(() => game.Get<findObjectivesSystem>("Ada").characterOnVehicle, atMost: 8);
        game["Car"].Transform.Position += new Vector3(0f, height, 0f);
        // A tenth of a second is too short to fall 2 metres, so in the second case the car is
        // saved in the air.
        game.Run(0.1);
        game.SaveAndLoad(atCheckpoint: true);
        // After a single frame both must sit in the car: there is no time to walk to a door and
        // get in.
        game.Frames(1);
        Assert.Equal(game[Character], game.Get<vehicleHUDManager>("Car").getCurrentDriver());
        Assert.True(game.Get<findObjectivesSystem>("Ada").characterOnVehicle);
        game.Run(3);
        Assert.True(game.Get<findObjectivesSystem>("Ada").characterOnVehicle);

        // She knows that she sits there: she gets out with him, and in again.
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(false, game[Character]);
        // The car has to be empty first; otherwise the last check could pass on her old seat.
        game.RunUntil(() => !game.Get<vehicleHUDManager>("Car").passengersOnVehicle, atMost: 3);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[Character]);
        game.RunUntil(() => game.Get<findObjectivesSystem>("Ada").characterOnVehicle, atMost: 4);
    }

    /// <summary>
    /// Friends per player, with player 1 at index 0 and player 2 at index 1.
    /// </summary>
    private static int[] CountFriends(TestGame game) => Array.ConvertAll(
        (int[])[1, 2], player => game.Get<friendListManager>($"Game/Players/Player {player}/Character").friendsList.Count);
}
