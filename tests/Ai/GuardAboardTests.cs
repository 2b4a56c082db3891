/*
 * Sets a guard on a ferry or raft over an abyss and checks that he hunts, patrols, survives a
 * saved game and keeps from the edge while the deck moves. Board builds the common world from
 * pieces of scene text and lets it run for half a second. Most checks compare him with the deck's
 * present place, or take a height below -0.2 for a fall. The last test has its own world with two
 * shores, in which a friend follows his player across.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A guard rides along on what moves over an abyss: he is at home there.</summary>
public sealed class GuardAboardTests
{
    private const string Player = "Game/Players/Player 1/Character";

    /// <summary>
    /// A piece of an object, not a whole one: it ends in a comma because Board adds the children
    /// after it. The centre lies at -0.15 and the deck is 0.3 thick, so its top is at 0, level with
    /// the shore. It runs from z = 20 to z = 8.
    /// </summary>
    private const string Ferry = """
        "template": "ferry", "name": "Ferry", "position": [0, -0.15, 20], "solid": { "size": [12, 0.3, 14] }, "Shuttle": { "way": [0, 0, -12], "seconds": 5, "rest": 3 },
        """;

    /// <summary>
    /// Moves between the same two ends, but by way points. It bears the name Ferry too, so that
    /// paths such as Ferry/Post 1 hold for both.
    /// </summary>
    private const string Raft = """
        "template": "way-platform", "name": "Ferry", "position": [0, -0.15, 20], "waypointPlatform": { "wayPoints": ["Here", "There"] }, "BoxCollider": { "size": [12, 2, 14] },
        "inside": { "Deck": { "solid": { "size": [12, 0.3, 14] } } },
        """;

    /// <summary>
    /// The player starts at z = 16 and the guard at z = 24. The car or the crate at z = 20 bars the
    /// straight way between them, so he must find one round it on a moving deck.
    /// </summary>
    [Theory]
    [InlineData(Ferry, "")]
    [InlineData(Ferry, """{ "template": "car", "name": "Between", "position": [0, 0.1, 20], "rotation": 90 },""")]
    [InlineData(Ferry, """{ "template": "crate", "name": "Between", "position": [0, 0.5, 20], "scale": [5, 1, 1] },""")]
    [InlineData(Raft, "")]
    public void HeComesForWhoeverSteppedOnBoard(string ferry, string others)
    {
        using TestGame game = Board(ferry, others);
        game.Get<findObjectivesSystem>("Guard").enemyAlert(game[Player]);
        health life = game.Get<health>(Player);
        game.RunUntil(() => life.life.amount < life.life.limit, atMost: 8);
        Assert.True(game["Guard"].Transform.Position.Y > -0.2f);
    }

    /// <summary>
    /// The player is sent ashore to z = 50, so that no fight breaks up the round. The posts are
    /// children of the ferry, and IsAt reads their places anew at each call.
    /// </summary>
    [Fact]
    public void HeWalksHisRoundOnDeck()
    {
        using TestGame game = Board(Ferry, "");
        game[Player].Transform.Position = new Vector3(0f, 0f, 50f);
        for (int round = 0; round < 2; round++)
        {
            game.RunUntil(() => IsAt("Ferry/Post 1"), atMost: 12);
            game.RunUntil(() => IsAt("Ferry/Post 2"), atMost: 12);
        }

        bool IsAt(string post) => Vector3.Distance(game["Guard"].Transform.Position, game[post].Transform.Position) < 1f;
    }

    /// <summary>Whoever was in a fight begins at his post again, which is elsewhere now.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void InALoadedGameHeIsStillOnBoard(bool isFighting)
    {
        using TestGame game = Board(Ferry, "");
        if (isFighting)
        {
            game.Get<findObjectivesSystem>("Guard").enemyAlert(game[Player]);
        }

        // The ferry is now more than 10 units from where the scene text puts it, so a guard set
        // back to his first place in the world would hang over the abyss.
        game.RunUntil(() => game["Ferry"].Transform.Position.Z < 10f, atMost: 15);
        // The second round saves a game that was itself loaded.
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(2);
            // Measured from the ferry, wherever it is: its top is at 0.15 and its ends are at 7
            // and -7.
            Vector3 onDeck = game["Ferry"].Transform.ToLocalPoint(game["Guard"].Transform.Position);
            Assert.InRange(onDeck.Y, 0f, 0.3f);
            Assert.InRange(MathF.Abs(onDeck.Z), 0f, 7f);
        }
    }

    /// <summary>He stands at the edge, a good step from the shore.</summary>
    [Fact]
    public void HeDoesNotStepIntoTheGap()
    {
        // The shore Near begins at z = 27.1 and the deck ends at 27. A way of 0.9 widens the gap
        // from 0.1 to 1, and the long rest keeps it open.
        string ferry = Ferry.Replace("[0, 0, -12]", "[0, 0, -0.9]", StringComparison.Ordinal);
        using TestGame game = Board(
            ferry.Replace("\"rest\": 3", "\"rest\": 30", StringComparison.Ordinal),
            """{ "name": "Near", "stand": [0, -3, 36], "solid": { "size": [24, 3, 17.8] } },""");
        game.Run(5);
        game["Guard"].Transform.Position = game["Ferry"].Transform.Position + new Vector3(0f, 0.15f, 6.9f);
        game[Player].Transform.Position = new Vector3(0f, 0f, 31f);
        game.Get<findObjectivesSystem>("Guard").enemyAlert(game[Player]);
        game.Run(5);
        Assert.True(game["Guard"].Transform.Position.Y > -0.2f, $"{game["Guard"].Transform.Position}");
    }

    /// <summary>He steps on board behind him, however near he stood ashore, and off again on the other side.</summary>
    [Theory]
    [InlineData(-1.5f)]
    [InlineData(-7f)]
    public void AFriendCrossesWithHisPlayer(float z)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" },
            { "name": "Shore", "stand": [0, -3, -10], "solid": { "size": [24, 3, 20] } },
            { "name": "Far shore", "stand": [0, -3, 38], "solid": { "size": [24, 3, 20] } },
            {
              "template": "ferry", "name": "Ferry", "position": [0, -0.15, 23.9], "solid": { "size": [5, 0.3, 8] },
              "Shuttle": { "way": [0, 0, -19.8], "seconds": 2, "rest": 6 },
              "children": [{ "name": "Side", "stand": [-2.4, 0.15, 0], "repeat": { "count": 2, "step": [4.8, 0, 0] }, "solid": { "size": [0.12, 0.8, 7.8] } }],
            },
            { "template": "ally", "name": "Ada", "position": [-2, 0, {{z}}] },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -1.5] } } }
            """);
        // The way takes 2 seconds, so after 2.2 the ferry lies at the near shore with its deck
        // from 0.1 to 8.1. The player is then put on it at z = 1.
        Transform ada = game["Ada"].Transform, player = game[Player].Transform;
        game.Run(2.2);
        player.Position = new Vector3(0f, 0f, 1f);
        game.RunUntil(() => game["Ferry"].Transform.Position.Z > 23f, atMost: 10);
        Assert.InRange(ada.Position.Z, 19f, 28f);
        player.Position = new Vector3(0f, 0f, 36f);
        game.RunUntil(() => ada.Position.Z > 29f, atMost: 5);
    }

    /// <summary>
    /// The text in others is either empty or whole objects, each with its comma. Guard and player
    /// both start on the deck, which reaches from z = 13 to 27; the shore begins only at 40.
    /// </summary>
    private static TestGame Board(string ferry, string others)
    {
        TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" },
            { "name": "Shore", "stand": [0, -3, 50], "solid": { "size": [24, 3, 20] } },
            { "name": "Here", "position": [0, -0.15, 20] }, { "name": "There", "position": [0, -0.15, 8] },
            { {{ferry}} "children": [{ "name": "Post 1", "position": [-4, 0.15, -4] }, { "name": "Post 2", "position": [-4, 0.15, 4] }] },
            { "name": "Round", "AIWayPointPatrol": { "waitTimeBetweenPoints": 1, "patrolList": [{ "wayPoints": ["Ferry/Post 1", "Ferry/Post 2"] }] } },
            {{others}}
            { "template": "guard", "name": "Guard", "position": [0, 0, 24], "rotation": 0, "AIPatrolSystem": { "patrolPath": "Round" } },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, 16] } } }
            """);
        game.Run(0.5);
        return game;
    }
}
