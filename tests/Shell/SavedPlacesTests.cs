/*
 * Lets something in a small level pay out or switch, then saves and loads and checks that the
 * result is neither repeated nor undone. The coin and dispenser tests read the outcome as the
 * number of pickUpObject components in the scene. Scene objects are looked up by path again after
 * a load rather than held across it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What was given for a thing in its place isn't given again each time somebody loads the game.</summary>
public sealed class SavedPlacesTests
{
    /// <summary>
    /// Ends with a comma so that a test can append its own entries. The Machine makes a pickup when
    /// getObject is called, so counting pickups counts payments.
    /// </summary>
    private const string Ground = """
        { "template": "grid-floor" }, { "template": "game" },
        { "name": "Machine", "position": [9, 1, 9], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
        """;

    /// <summary>
    /// Both cases call the movable object Thing and its target Place, so the body needs no branch;
    /// the first argument just labels a failure.
    /// </summary>
    [Theory]
    [InlineData("ball", """
        { "template": "carried-ball", "name": "Thing", "stand": [0, 0, 5] },
        { "template": "ball-socket", "name": "Place", "position": [5, -0.2, 8], "inside": { "Socket": { "putObjectSystem": { "objectPlacedEvent": ["Machine", "getObject"] } } } },
        """)]
    [InlineData("crate", """
        { "template": "heavy-crate", "name": "Thing", "stand": [0, 0, 5] },
        { "template": "pressure-plate", "name": "Place", "position": [5, 0, 8], "pressurePlate": { "unlockFunctionCall": ["Machine", "getObject"] } },
        """)]
    public void NothingIsPaidTwice(string thing, string place)
    {
        using var game = TestGame.FromObjects(Ground + place);
        game.Run(0.5);
        // Shows that Thing doesn't pay from its stand, so the later coin comes from the move.
        Assert.Equal(0, CountCoins(game));
        game["Thing"].Transform.Position = new Vector3(5f, 0.8f, 8f);
        for (int round = 0; round < 3; round++)
        {
            game.Run(3);
            // Round 0 checks the payment itself, rounds 1 and 2 the state after one and two loads.
            Assert.True(CountCoins(game) == 1, $"{thing}, round {round}: {CountCoins(game)}");
            game.SaveAndLoad();
        }
    }

    /// <summary>Somebody pulled a lever after it, or before.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheLastWordHolds(bool isLeverLast)
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Beacon", "active": false, "Light": {} },
            { "template": "lever", "position": [8, 0, 0], "simpleEventSystem": { "eventToCallOnActivate": ["Beacon", "setActive", false] } },
            { "template": "carried-ball", "name": "Ball", "stand": [0, 0, 5] },
            { "template": "ball-socket", "name": "Place", "position": [5, 0, 8], "inside": { "Socket": { "putObjectSystem": { "objectPlacedEvent": ["Beacon", "setActive", true] } } } },
            """);
        game.Run(0.3);
        // Pulled first, the lever switches off a Beacon that is off already. The pull still
        // matters: a load that replayed it after the ball would leave the Beacon dark.
        Pull(isNow: !isLeverLast);
        game["Ball"].Transform.Position = game["Place/Socket"].Transform.Position;
        // The socket must have lit the Beacon before a last pull, or the two events could come in
        // the wrong order.
        game.RunUntil(() => game["Beacon"].IsActive);
        Pull(isNow: isLeverLast);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(1);
            Assert.Equal(!isLeverLast, game["Beacon"].IsActive);
        }

        void Pull(bool isNow)
        {
            if (isNow)
            {
                game.Get<simpleSwitch>("Lever/Use").activateDevice();
                game.Run(1);
            }
        }
    }

    /// <summary>Only the triggers of doors tell, and he needn't pass one again.</summary>
    [Fact]
    public void TheMapShowsTheHouseThatADoorTold()
    {
        using var game = TestGame.LoadToSave("quick-travel");
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(20f, 0f, 0f);
        game.Run(0.5);
        game.Get<mapSystem>("Game/Players/Player 1/HUD").updateCurrentBuilding(1);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(0.5);
            Assert.Equal("EAST HOUSE", game.Get<mapSystem>("Game/Players/Player 1/HUD").currentMapZoneText!.Value);
        }
    }

    /// <summary>The last thing still lay in it.</summary>
    [Fact]
    public void ADispenserGivesNothingMoreUntilItsLastThingIsTaken()
    {
        using var game = TestGame.FromObjects(Ground + """{ "template": "dispenser", "position": [0, 0, 8] }""");
        game.Run(0.5);
        Ask();
        game.SaveAndLoad(frames: 20);
        Ask();
        // Fails on two things as well as on none, so it also shows that the first request worked.
        pickUpObject battery = Assert.Single(FindPickups(game));
        // Stands in for somebody taking it; the run after it lets the dispenser notice before it
        // is asked again.
        battery.Object.Destroy();
        game.Run(0.5);
        Ask();
        Assert.Single(FindPickups(game));

        void Ask()
        {
            game.Get<objectDistributorSystem>("Dispenser").spawnObject();
            game.Run(0.5);
        }
    }

    private static int CountCoins(TestGame game) => FindPickups(game).Count;

    private static List<pickUpObject> FindPickups(TestGame game)
    {
        List<pickUpObject> all = [];
        game.Scene.FindAll(all);
        return all;
    }
}
