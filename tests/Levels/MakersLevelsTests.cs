/*
 * Builds small levels from JSON text and checks how ready-made pieces behave once a designer
 * combines them: devices behind walls, dropped loot, races, shuttles, map signs, pads, triggers
 * and goods. Nearly all tests go through Begin, which puts the fragment behind a shared floor and
 * player and lets the game run briefly; the one about the dead loads a finished level instead. A
 * test then moves the player or a thing by its path in the scene, runs the game so that its
 * systems notice, and only then asks for the result. No state is shared between tests, since each
 * makes and disposes its own game.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What the makers of levels put together, and what they expect of it.</summary>
public sealed class MakersLevelsTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>
    /// Ends with a comma because the objects of a test are appended directly to it. The last
    /// template brings the player that Hero names.
    /// </summary>
    private const string Ground = """
        { "template": "daylight" }, { "name": "Ground", "position": [0, -0.1, 0], "solid": { "size": [60, 0.2, 60] } }, { "template": "game" },
        """;

    /// <summary>
    /// A second floor six below the first, of the same size. Whatever falls through the upper floor
    /// lies here, near -6, where a check of heights finds it, instead of falling on for ever.
    /// </summary>
    private const string Beyond = """{ "name": "Cellar", "position": [0, -6, 0], "solid": { "size": [60, 0.2, 60] } },""";

    /// <summary>Walls and furniture stand below one object.</summary>
    [Theory]
    [InlineData("storage-locker")]
    [InlineData("readable-sign")]
    [InlineData("access-terminal")]
    [InlineData("lever")]
    [InlineData("hiding-locker")]
    public void NothingIsUsedThroughTheWallOfItsHouse(string template)
    {
        using TestGame game = Begin($$"""
            {
              "name": "House", "position": [0, 0, 10],
              "children": [
                { "name": "Wall", "stand": [0, 0, 0], "solid": { "size": [8, 3, 0.3] } },
                { "template": "{{template}}", "name": "Thing", "position": [0, 0, 0.6] },
              ],
            }
            """);
        usingDevicesSystem hands = game.Get<usingDevicesSystem>(Hero);
        SceneObject device = game["House/Thing"].GetInChildren<deviceStringAction>()!.Object;
        // The house is at 10, so the wall stands there and the device at 10.6. From 9.2 the player
        // is 1.4 away with the wall between, from 11.8 he is 1.2 away on the device's own side.
        // The second answer shows that the first was not refused for some other reason, such as a
        // device that can't be reached from anywhere.
        Assert.Equal((false, true), (Reaches(9.2f), Reaches(11.8f)));

        bool Reaches(float z)
        {
            hands.Transform.Position = new Vector3(0f, 0f, z);
            // Moving him is not enough: the game must run a little before the question, so that it
            // is answered for the new place.
            game.Run(0.1);
            return hands.choice.canReach(device);
        }
    }

    [Fact]
    public void EachLastPageTellsWhoSawThePlayer()
    {
        using TestGame game = Begin("""{ "template": "level-end", "name": "Won" }, { "template": "level-end", "name": "Lost" }, { "name": "Guard" }""");
        // Noted once, before the loop, though both ends of the level tell it. The first telling
        // must therefore leave the note in place for the second.
        levelWitnesses.note(game["Guard"], game[Hero]);
        foreach (string end in new[] { "Won", "Lost" })
        {
            game.Get<levelEnd>(end).witnesses.tell();
            Assert.Equal("One guard saw you.", game.Get<Text>($"{end}/Last Page/Panel/Sightings").Value);
        }
    }

    [Fact]
    public void LootStaysOnTheFloorOfWhoeverDropsIt()
    {
        using TestGame game = Begin(Beyond + """
            {
              "name": "Loot", "position": [0, 0, 5],
              "dropPickUpSystem": {
                "managerPickUpList": [{ "pickUpType": "Coins", "pickUpTypeList": [{ "name": "Coins", "pickUpObject": "template:dropped-coins" }] }],
                "dropPickUpList": [{ "dropPickUpTypeList": [{ "amount": 12, "quantity": 1 }] }],
              },
            }
            """);
        game.Get<dropPickUpSystem>("Loot").createDropPickUpObjects();
        game.Run(2);
        List<pickUpObject> coins = [];
        game.Scene.FindAll(coins);
        // The number is checked before the heights, because Assert.All passes on an empty list.
        // One drop with an amount of 12 has to give twelve separate coins.
        Assert.Equal(12, coins.Count);
        // A coin on the cellar floor would be near -6 and fail here.
        Assert.All(coins, static coin => Assert.InRange(coin.Transform.Position.Y, -0.1f, 1f));
    }

    [Fact]
    public void ARaceAdvancesOnPlacesThatItLists()
    {
        using TestGame game = Begin("""
            { "template": "waypoint", "name": "A", "position": [0, 0, 10] }, { "template": "waypoint", "name": "B", "position": [9, 0, 10] },
            { "name": "Race", "waypointPlayerPathSystem": { "showOneByOne": true, "triggerRadius": 2, "wayPoints": [{ "point": "A" }, { "point": "B" }, { "point": "A" }] } }
            """);
        waypointPlayerPathSystem race = game.Get<waypointPlayerPathSystem>("Race");
        race.resetPath();
        int reached = 0;
        foreach (string place in new[] { "A", "B", "A" })
        {
            // The expected count is read before it is raised: 0, 1 and 2 on the three rounds. So
            // this looks at the state before the player is put on the next place, and the path
            // must still be active then.
            Assert.Equal((reached++, true), (race.pointsReached, race.pathActive));
            game[Hero].Transform.Position = game[place].Transform.Position;
            game.Run(0.3);
        }

        Assert.Equal((3, false), (race.pointsReached, race.pathActive));
    }

    /// <summary>Whoever stood on it stands on it.</summary>
    [Fact]
    public void APlainShuttleGoesOnInALoadedGame()
    {
        using TestGame game = Begin("""{ "name": "Lift", "position": [0, 0, 9], "solid": { "size": [2, 0.2, 2] }, "Shuttle": { "seconds": 9 } }""");
        game.Run(4);
        float progress = game.Get<Shuttle>("Lift").Progress;
        // Without this the comparison below would prove little: a shuttle that began again at zero
        // after loading would pass if it had hardly moved before.
        Assert.True(progress > 3f);
        game.SaveAndLoad();
        Assert.Equal(progress, game.Get<Shuttle>("Lift").Progress, 0.3f);
    }

    /// <summary>It has a sign of its own there, also after a mission led to it.</summary>
    [Fact]
    public void ADoorStaysOnTheMapAfterItsMission()
    {
        using TestGame game = Begin("""{ "template": "door", "name": "Door", "position": [0, 0, 9] }, { "template": "goal", "name": "Goal", "position": [5, 0, 9] }""");
        markRegister marks = markRegister.Of(game.Scene);
        missionPlaces.hide(game.Get<mapObjectInformation>("Door"));
        missionPlaces.hide(game.Get<mapObjectInformation>("Goal"));
        // The door must still have a mark with a sign on the map; a missing mark and a mark
        // without that sign both count as false. The goal must have no mark left at all.
        Assert.Equal((true, false), (marks.find(game["Door"])?.onMap != null, marks.find(game["Goal"]) != null));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APadWithAKeyIsOfferedToWhoeverStandsOnIt(bool isOnIt)
    {
        using TestGame game = Begin("""
            { "template": "key-pad", "name": "Pad", "position": [0, 0, 9], "teleportationPlatform": { "platformToMove": "Twin" } },
            { "template": "key-pad", "name": "Twin", "position": [9, 0, 9], "teleportationPlatform": { "platformToMove": "Pad" } }
            """);
        // Height and depth are the same in both cases, so only the 0.95 to the side decides
        // whether the pad is offered.
        game[Hero].Transform.Position = new Vector3(isOnIt ? 0f : 0.95f, 0.13f, 9f);
        game.Run(0.4);
        Assert.Equal(isOnIt, game.Get<usingDevicesSystem>(Hero).hasDeviceToUse());
    }

    /// <summary>Fists and feet have triggers, too.</summary>
    [Fact]
    public void ABlowIsNoComing()
    {
        using TestGame game = Begin("""
            { "name": "Zone", "position": [0, 1, 9], "layer": "Ignore Rays", "BoxCollider": { "isTrigger": true, "size": [2, 2, 2] }, "checkCollisionType": { "onTriggerEnter": true, "useEvents": true } },
            { "name": "Fist", "position": [0, 1, 20], "Rigidbody": { "isKinematic": true }, "SphereCollider": { "isTrigger": true, "radius": 0.1 }, "hitCombat": {} },
            { "name": "Ball", "position": [0, 1, 20], "Rigidbody": { "isKinematic": true }, "SphereCollider": { "radius": 0.1 } }
            """);
        int heard = 0;
        game.Get<checkCollisionType>("Zone").onTriggerEnterEvent.Add(() => heard++);
        // The order matters, as the count runs on: the fist must leave it at 0, then the ball must
        // raise it to 1. The ball also proves that the zone hears anything at all.
        foreach ((string thing, int expected) in new[] { ("Fist", 0), ("Ball", 1) })
        {
            game[thing].Transform.Position = game["Zone"].Transform.Position;
            game.Run(0.2);
            Assert.Equal(expected, heard);
        }
    }

    /// <summary>Nobody reads why there, but its maker does.</summary>
    [Fact]
    public void WhereALevelCannotSaveTheDeadGetUp()
    {
        using TestGame game = TestGame.Load("checkpoints");
        checkpointSystem checkpoints = game.Get<checkpointSystem>("Checkpoints");
        checkpoints.deathLoackCheckpointType = checkpointSystem.deathLoadCheckpoint.reloadScene;
        checkpoints.setCurrentCheckpointElement(checkpoints.checkPointList[1]);
        game.Run(0.5);
        // With no slot counted as a checkpoint there is nothing to go back to, which is the case
        // this test needs. It has to be done after the checkpoint was set and before the player
        // dies.
        game.Get<saveGameSystem>("Game/Players/Player 1").slots.saveGameListElements.ForEach(static slot => slot.isCheckpointSave = false);
        game.Get<health>(Hero).killByButton();
        game.Run(4);
        game.ExpectError("nobody can go back to the last checkpoint", () => game.Get<ragdollActivator>(Hero).checkLastCheckpoint());
        // Waits up to 8 for him to be both alive and on the ground; being alive alone could still
        // mean that he is falling.
        game.RunUntil(() => !applyDamage.checkIfDead(game[Hero]) && game.Get<playerController>(Hero).playerOnGround, 8);
    }

    [Fact]
    public void AMachineBesideAWallKeepsItsGoodsOnThisSide()
    {
        using TestGame game = Begin("""
            { "name": "Wall", "stand": [0, 0, 10], "solid": { "size": [8, 3, 0.2] } },
            { "name": "Machine", "position": [0, 1, 9.5], "vendingMachine": { "objectToSpawn": "template:dropped-coins", "radiusToSpawn": 2 } }
            """);
        // The radius of 2 around 9.5 reaches to 11.5, well past the wall at 10. One item could end
        // up on the near side by luck, twenty hardly.
        for (int i = 0; i < 20; i++)
        {
            game.Get<vendingMachine>("Machine").getObject();
        }

        List<pickUpObject> coins = [];
        game.Scene.FindAll(coins);
        Assert.Equal(20, coins.Count);
        Assert.All(coins, static coin => Assert.True(coin.Transform.Position.Z < 10f));
    }

    /// <summary>
    /// The fragment may end with a comma or without one; the tests do both. The half second lets
    /// things settle before a test looks at them. The caller owns the game and has to dispose it.
    /// </summary>
    private static TestGame Begin(string objects)
    {
        TestGame game = TestGame.FromObjects(Ground + objects);
        game.Run(0.5);
        return game;
    }
}
