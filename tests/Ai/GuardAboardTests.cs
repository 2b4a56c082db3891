using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A guard rides along on what moves over an abyss: he is at home there.</summary>
public sealed class GuardAboardTests
{
    private const string Player = "Game/Players/Player 1/Character";

    private const string Ferry = """
        "template": "ferry", "name": "Ferry", "position": [0, -0.15, 20], "solid": { "size": [12, 0.3, 14] }, "Shuttle": { "way": [0, 0, -12], "seconds": 5, "rest": 3 },
        """;

    private const string Raft = """
        "template": "way-platform", "name": "Ferry", "position": [0, -0.15, 20], "waypointPlatform": { "wayPoints": ["Here", "There"] }, "BoxCollider": { "size": [12, 2, 14] },
        "inside": { "Deck": { "solid": { "size": [12, 0.3, 14] } } },
        """;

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

        game.RunUntil(() => game["Ferry"].Transform.Position.Z < 10f, atMost: 15);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(2);
            Vector3 onDeck = game["Ferry"].Transform.ToLocalPoint(game["Guard"].Transform.Position);
            Assert.InRange(onDeck.Y, 0f, 0.3f);
            Assert.InRange(MathF.Abs(onDeck.Z), 0f, 7f);
        }
    }

    /// <summary>He stands at the edge, a good step from the shore.</summary>
    [Fact]
    public void HeDoesNotStepIntoTheGap()
    {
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
