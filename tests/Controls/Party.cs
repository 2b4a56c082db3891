using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two players in a room: the first with keyboard and mouse, the second with gamepad 1.</summary>
internal static class Party
{
    public static TestGame OfTwo(string room, Vector3 host, Vector3 guest)
    {
        TestGame game = Begin(room);
        game["Game/Players/Player 1/Character"].Transform.Position = host;
        game["Game/Players/Player 2/Character"].Transform.Position = guest;
        game.Run(0.3);
        return game;
    }

    /// <summary>Two friends at the start of a chapter. Each plays in turn, and the other comes along meanwhile.</summary>
    public static (TestGame Game, Adventurer Host, Adventurer Guest) OfFriends(string level)
    {
        TestGame game = Begin(level);
        var host = new Adventurer(game);
        var guest = new Adventurer(game, new PlayedGamepad(game, "Player 2"), "Player 2");
        host.PlayWith(guest);
        return (game, host, guest);
    }

    /// <summary>The last page stands over both halves, and leads both on when one of them says so.</summary>
    public static void GoOn(TestGame game, Adventurer who, Adventurer friend, string level)
    {
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end with {who.Place} and {friend.Place}");
        who.Device.Click("End/Last Page/Panel/On");
        game.Frames(2);
        Assert.Equal(level, game.Scene.ActiveLevel);
        game.Run(0.5);
        Assert.NotNull(game.Scene.FindPath("Game/Players/Player 2"));
    }

    /// <summary>Begins the level anew for two.</summary>
    public static void Invite(TestGame game)
    {
        SceneObject party = game.Scene.Create("Party");
        party.Add<localParty>().count = 2;
        party.KeepBetweenLevels = true;
        game.Scene.ReloadLevel();
    }

    /// <summary>A room into which further players can come while it is played.</summary>
    public static TestGame Open(string room) => TestGame.LoadChanged(room, "templates/player/game.json", static text => text.Replace(
        "\"template\": \"players\",", """ "template": "players", "playerCharactersManager": { "mainCharacter": "Players/Player" },""",
        StringComparison.Ordinal));

    /// <summary>They come or go until there are so many.</summary>
    public static playerCharactersManager Become(TestGame game, int count)
    {
        playerCharactersManager players = game.Scene.Find<playerCharactersManager>()!;
        players.setExtraCharacterList();
        players.currentNumberOfPlayers = count;
        players.setNumberOfPlayers();
        return players;
    }

    private static TestGame Begin(string level)
    {
        TestGame game = TestGame.Load(level);
        Invite(game);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        return game;
    }
}
