/*
 * Puts people, crates and walls into the way of lifts, doors, a waypoint platform and a shuttle,
 * and checks that the machine pushes through, waits or turns back, and still reaches its end
 * afterwards. Several lift tests begin with InTheLift, which leaves the player in an open cabin at
 * the lowest floor, and then wait with StandsOpen for the lift to arrive somewhere. Put and Crate
 * place the obstacles. Floors are counted from 0 and landings from 1, so floor 0 belongs to
 * Landing 1.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whatever gets into the way of doors, lifts and platforms: nobody is shut in, and nothing stops for good.</summary>
public sealed class ClearWayTests
{
    private const string Lift = "Lift/Cabin";

    /// <summary>A crate, a heavy one, a car, and somebody who died there.</summary>
    [Theory]
    [InlineData("crate")]
    [InlineData("heavy crate")]
    [InlineData("car")]
    [InlineData("dead guard")]
    public void ALiftComesDownWhateverLiesBelow(string what)
    {
        using TestGame game = InTheLift(out playerController player, out elevatorSystem lift);
        Assert.True(lift.goToNumberFloor(1));
        game.RunUntil(() => StandsOpen(game, 1));
        // This is almost the spot where the player boarded, so the thing lies on the floor of the
        // shaft while the cabin stands one floor higher.
        Vector3 below = new(0.1f, 0f, 2.2f);
        switch (what)
        {
            case "dead guard":
                // He is brought there alive and killed on the spot, so that his body falls below
                // the cabin.
                Put(game, "Guard", below);
                game.Get<health>("Guard").killCharacter();
                break;
            case "car":
                // A plain box with the size and weight of a car stands in for one: 1.8 m broad,
                // 1.2 m high and 1100 kg.
                Crate(game, below, new Vector3(1.8f, 1.2f, 2f), 1100f);
                break;
            default:
                Crate(game, below, new Vector3(0.6f), what == "crate" ? 15f : 300f);
                break;
        }

        game.Run(2);
        Assert.True(lift.goToNumberFloor(0));
        game.RunUntil(() => StandsOpen(game, 0), 20);
        // The doors alone don't prove the descent; the player must also have come down from 4 m to
        // the ground, to within 5 cm.
        Assert.Equal(0f, player.Transform.Position.Y, 0.05f);
    }

    /// <summary>The first lift that players meet, with a guard who died on its sill.</summary>
    [Fact]
    public void ThePumpStationsLiftLeavesInSpiteOfTheDead()
    {
        using var game = TestGame.Load("the-lake");
        game.Run(0.2);
        elevatorSystem lift = game.Get<elevatorSystem>("Pump Station/Lift/Cabin");
        Transform cabin = lift.Transform;
        lift.openOrCloseElevatorDoors();
        game.Run(2);
        AINavMesh guard = game.Scene.Find<AINavMesh>()!;
        // Places are given in the cabin's own space, so that they fit wherever the level puts the
        // lift: the guard 1.2 m to one side of its middle, on the sill, and the player inside, 0.4
        // m to the other side.
        guard.Transform.Position = cabin.ToWorldPoint(new Vector3(0f, 0.05f, -1.2f));
        game["Game/Players/Player 1/Character"].Transform.Position = cabin.ToWorldPoint(new Vector3(0f, 0.05f, 0.4f));
        game.Frames(2);
        guard.Get<health>()!.killCharacter();
        game.Run(2.5);
        Assert.True(lift.goToNumberFloor(1));
        // The player's own height is watched, and not the cabin's, so that a lift that leaves
        // without him fails. Only after that is the upper door asked for.
        game.RunUntil(
            () => game["Game/Players/Player 1/Character"].Transform.Position.Y > game["Pump Station/Lift/Landing 2"].Transform.Position.Y
                - 0.05f, 20);
        game.RunUntil(() => game.Get<doorSystem>("Pump Station/Lift/Landing 2/Door").isDoorOpened(), 3);
    }

    /// <summary>
    /// With somebody alive below, the lift accepts the call but ends up open at the upper floor
    /// again, with the player still at 4 m. Once the guard has been put aside, the same call brings
    /// it down.
    /// </summary>
    [Fact]
    public void ALiftGoesBackBeforeSomebodyWhoStaysBelow()
    {
        using TestGame game = InTheLift(out playerController player, out elevatorSystem lift);
        Assert.True(lift.goToNumberFloor(1));
        game.RunUntil(() => StandsOpen(game, 1));
        game.Get<AINavMesh>("Guard").pauseAI(true);
        Put(game, "Guard", new Vector3(0f, 0f, 2.2f));
        Assert.True(lift.goToNumberFloor(0));
        // The upper doors may still stand open just after the call, and StandsOpen would then hold
        // at once. Three seconds let the lift set out first.
        game.Run(3);
        game.RunUntil(() => StandsOpen(game, 1), 15);
        Assert.Equal(4f, player.Transform.Position.Y, 0.05f);
        Put(game, "Guard", new Vector3(5f, 0f, -3f));
        Assert.True(lift.goToNumberFloor(0));
        game.RunUntil(() => StandsOpen(game, 0), 15);
    }

    /// <summary>
    /// Who lies dead between the doors is pushed out of them; for somebody alive they open again, and the lift leaves when he has gone.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALiftLeavesInSpiteOfSomebodyBetweenItsDoors(bool isDead)
    {
        using TestGame game = InTheLift(out playerController player, out elevatorSystem lift);

        // He would strike at the player, and step into the cabin with it.
        player.setVisibleToAIState(false);
        game.Get<AINavMesh>("Guard").pauseAI(true);
        Put(game, "Guard", new Vector3(0f, 0f, 0.8f));
        if (isDead)
        {
            game.Get<health>("Guard").killCharacter();
            game.Run(2);
        }

        Assert.True(lift.goToNumberFloor(1));
        if (!isDead)
        {
            // After eight seconds the lift must still be at floor 0 with its doors open. Nobody
            // calls it a second time once the guard is gone, so the first call has to be
            // remembered.
            game.Run(8);
            game.RunUntil(() => StandsOpen(game, 0));
            Put(game, "Guard", new Vector3(5f, 0f, -3f));
        }

        game.RunUntil(() => StandsOpen(game, 1), 25);
        Assert.Equal(4f, player.Transform.Position.Y, 0.05f);
    }

    /// <summary>Its panel of light waits two seconds before it opens; by then the cabin has been called away.</summary>
    [Fact]
    public void NoDoorOpensOverAnEmptyShaft()
    {
        using var game = TestGame.Load("lifts");
        doorSystem landing = game.Get<doorSystem>("Lift/Landing 1/Door");
        // The panel is added before the first frame runs and holds the landing door back for 2 s.
        // The cabin is called away after 1 s, so the delay runs out with the cabin gone.
        landing.Object.Add<hologramDoor>(panel => (panel.doorToOpen, panel.openDelay) = (landing.Object, 2f));
        game.Run(0.3);
        elevatorSystem lift = game.Get<elevatorSystem>(Lift);
        lift.openOrCloseElevatorDoors();
        game.Run(1);
        lift.callElevator(game["Lift/Landing 3/Call/Use"]);
        // Five hundred frames are ten seconds, well past the end of the delay. The door is looked
        // at in each frame, since it might open only for a moment.
        for (int i = 0; i < 500; i++)
        {
            game.Frames(1);
            Assert.True(landing.isDoorClosed());
        }

        Assert.Equal(2, lift.currentFloor);
        Assert.True(lift.Transform.Position.Y > 6.9f);
    }

    /// <summary>It closes when he has gone, and stays locked.</summary>
    [Theory]
    [InlineData("Sliding Door", -6f)]
    [InlineData("Door", -2f)]
    [InlineData("Hologram Door", 8f)]
    public void ADoorThatIsLockedWhileSomebodyStandsInItClosesBehindHim(string name, float place)
    {
        using var game = TestGame.Load("doors");
        Transform player = game.Scene.Find<playerController>()!.Transform;
        doorSystem door = game.Get<doorSystem>(name);
        game.Run(0.5);
        door.openDoors();
        game.RunUntil(() => door.isDoorOpened());
        // He is set into the open doorway first and the door locked after that, so the lock has to
        // wait for him. The hinged door has its place 0.3 m further along than the other two.
        player.Position = new Vector3(place, 0f, name == "Door" ? 0.3f : 0f);
        door.lockDoor();
        game.Run(4);
        Assert.False(door.isDoorClosed());
        player.Position = new Vector3(place, 0f, -1.5f);
        game.RunUntil(() => door.isDoorClosed(), 5);
        // Standing 1.5 m off he may still be near the door, so three more seconds show that it
        // doesn't open for him again.
        game.Run(3);
        Assert.True(door.isDoorClosed() && door.locked);
    }

    /// <summary>
    /// He walks up while the door is locked and then stands still. Unlocking alone must open it,
    /// without his stepping away and coming back.
    /// </summary>
    [Fact]
    public void ADoorOpensForWhoeverWaitedUntilItWasUnlocked()
    {
        using var game = TestGame.Load("doors");
        doorSystem door = game.Get<doorSystem>("Sliding Door");
        door.lockDoor();
        game.Run(0.2);
        game.Scene.Find<playerController>()!.Transform.Position = new Vector3(-6f, 0f, -1f);
        game.Run(1);
        Assert.True(door.isDoorClosed());
        door.unlockDoor();
        game.RunUntil(() => door.isDoorOpened(), 3);
    }

    /// <summary>
    /// Out from under it where there is room; else it goes back to its last marker, and comes again when the way is free.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APlatformThatComesDownOnACrateGoesOn(bool isInPit)
    {
        using var game = TestGame.FromText("""
            {
              "objects": [
                { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [40, 1, 40] } },
                { "name": "High", "position": [0, 4, 0] }, { "name": "Low", "position": [0, 0.2, 0] },
                { "name": "Platform", "position": [0, 4, 0], "solid": { "size": [3, 0.3, 3] }, "waypointPlatform": { "wayPoints": ["High", "Low"], "movementSpeed": 2, "repeatWaypoints": true } },
              ],
            }
            """);
        Transform platform = game["Platform"].Transform;
        SceneObject crate = Crate(game, new Vector3(0.2f, 0f, 0f), new Vector3(0.8f), 40f);
        // The walls stand 1.8 m from the middle and are 0.4 m thick, so their inner faces are at
        // 1.6 m. The platform reaches to 1.5 m, which leaves a gap of 0.1 m, too narrow for a
        // crate of 0.8 m to get out.
        for (int i = 0; isInPit && i < 4; i++)
        {
            float angle = i * MathF.PI * 0.5f;
            SceneObject wall = game.Scene.Create("Wall", new Vector3(MathF.Sin(angle) * 1.8f, 0.6f, MathF.Cos(angle) * 1.8f));
            // Walls 0 and 2 stand across the z axis and are broad in x, walls 1 and 3 the other
            // way round, so that the ring is closed.
            wall.Add<BoxCollider>(box => box.Size = new Vector3(i % 2 == 0 ? 4f : 0.4f, 1.2f, i % 2 == 0 ? 0.4f : 4f));
        }

        if (isInPit)
        {
            // The platform's underside is 0.15 m below its middle and would touch the crate's top,
            // at 0.8 m, with the middle at 0.95 m. Below 1.2 m it is therefore about to meet it,
            // and the next wait sees it back at the top.
            game.RunUntil(() => platform.Position.Y < 1.2f);
            game.RunUntil(() => platform.Position.Y > 3.99f, 20);
            crate.Destroy();
        }

        // Only a way that is free to the very end lets the middle come down to 0.2 m, because the
        // underside is then 0.05 m above the ground.
        game.RunUntil(() => platform.Position.Y < 0.21f, 20);
        game.RunUntil(() => platform.Position.Y > 3.99f, 20);
    }

    /// <summary>
    /// The press would come down from 4 m to 0.3 m in two seconds. It has to turn back above the
    /// player, return to the top, and make its whole way once he has moved 5 m aside.
    /// </summary>
    [Fact]
    public void AShuttleTurnsBackBeforeSomebodyWhoStaysThere()
    {
        using var game = TestGame.Load("on-foot");
        Transform player = game.Scene.Find<playerController>()!.Transform;
        SceneObject press = game.Scene.Create("Press", new Vector3(-20f, 4f, -20f));
        press.Add<BoxCollider>(box => box.Size = new Vector3(3f, 0.4f, 3f));
        press.Add<Shuttle>(shuttle => (shuttle.Way, shuttle.Seconds) = (new Vector3(0f, -3.7f, 0f), 2f));
        player.Position = new Vector3(-20f, 0f, -20f);
        game.Run(3);
        // The plate is 0.4 m thick, so its underside is between 0.8 m and 2.1 m here: it has come
        // down towards him but not to the ground.
        Assert.InRange(press.Transform.Position.Y, 1f, 2.3f);
        game.RunUntil(() => press.Transform.Position.Y > 3.9f, 6);
        player.Position = new Vector3(-15f, 0f, -20f);
        game.RunUntil(() => press.Transform.Position.Y < 0.4f, 8);
    }

    /// <summary>
    /// Hands over a game in which the player stands in the open cabin at floor 0 and the guard
    /// doesn't patrol. The caller owns the game and disposes of it. The doors are told to open
    /// before the player is put inside, and the wait ends only when both of them are open.
    /// </summary>
    private static TestGame InTheLift(out playerController player, out elevatorSystem lift)
    {
        var game = TestGame.Load("guarded-lift");
        player = game["Game/Players/Player 1/Character"].Get<playerController>()!;
        lift = game.Get<elevatorSystem>(Lift);
        game.Get<AIPatrolSystem>("Guard").Enabled = false;
        game.Run(0.3);
        lift.openOrCloseElevatorDoors();
        player.Transform.Position = new Vector3(0.3f, 0.02f, 2.2f);
        game.RunUntil(() => StandsOpen(game, 0));
        return game;
    }

    /// <summary>
    /// True only if the lift rests at this floor with the cabin door and that landing's door both
    /// open. Floor 1, for example, asks for Landing 2.
    /// </summary>
    private static bool StandsOpen(TestGame game, int floor) =>
        !game.Get<elevatorSystem>(Lift).moving && game.Get<elevatorSystem>(Lift).currentFloor == floor
        && game.Get<doorSystem>($"{Lift}/Cabin door").isDoorOpened()
        && game.Get<doorSystem>($"Lift/Landing {floor + 1}/Door").isDoorOpened();

    /// <summary>
    /// Moves somebody and lets 0.3 s pass, so that doors and lifts can take notice of the new place
    /// before the test goes on.
    /// </summary>
    private static void Put(TestGame game, string who, Vector3 place)
    {
        game[who].Transform.Position = place;
        game.Run(0.3);
    }

    /// <summary>
    /// The given place is where the box stands, not its middle: with a height of 0.6 m the middle
    /// is raised by 0.3 m, so that it doesn't begin inside the floor.
    /// </summary>
    private static SceneObject Crate(TestGame game, Vector3 place, Vector3 size, float mass)
    {
        SceneObject crate = game.Scene.Create("Crate", place + new Vector3(0f, size.Y * 0.5f, 0f));
        crate.Add<BoxCollider>(box => box.Size = size);
        crate.Add<Rigidbody>(body => body.Mass = mass);
        return crate;
    }
}
