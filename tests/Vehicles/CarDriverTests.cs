/*
 * Lets the car "Driverless" of a small level drive by its own driver, with no key held, and checks
 * where it goes, how fast, and when it stops. A WaypointProgressTracker moves a target along a
 * WaypointCircuit, and a vehicleAINavMesh drives the car to its target; tests that want another
 * goal switch the tracker off first and then call SetTarget. Time passes as a test runs the game,
 * so what is set before that holds for the whole drive. RunUntil waits for a condition, and atMost
 * bounds the game seconds it may take.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class CarDriverTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so a car that one case has moved or emptied
    /// of fuel is not met by the next.
    /// </summary>
    private readonly TestGame game = TestGame.Load("driverless-car");

    public void Dispose() => game.Dispose();

    [Fact]
    public void ACarDrivesItselfRoundAndRound()
    {
        WaypointProgressTracker tracker = game.Get<WaypointProgressTracker>("Driverless");
        tracker.circuit!.smoothRoute = false;
        game.Frames(1);
        // Without smoothing the route is straight from point to point, so one frame in, the target
        // must lie 5 ahead of the circuit's start along Z.
        Assert.Equal(5f, tracker.target!.Position.Z - tracker.circuit.Transform.Position.Z, 0.1f);
        tracker.circuit.smoothRoute = true;
        float furthest = 0f;
        // Ends after three rounds or after 200 seconds, whichever comes first; the progress is
        // asserted below, so a car that got stuck fails there instead of looping on.
        for (int i = 0; tracker.progressDistance < tracker.circuit.Length * 3f && i < 200; i++)
        {
            game.Run(1);
            // Compares the car with the point of the route at its own progress, so a car that cuts
            // across the circuit counts as astray even if another stretch is near.
            Vector3 astray = tracker.circuit.GetRoutePosition(tracker.progressDistance) - tracker.Transform.Position;
            furthest = MathF.Max(furthest, astray.Length());
        }

        Assert.True(tracker.progressDistance >= tracker.circuit.Length * 3f);
        Assert.InRange(furthest, 0f, 8f);
    }

    /// <summary>On a slow machine it would else leave its way and end at a tree.</summary>
    [Fact]
    public void AtFewFramesASecondItDrivesTheSameWay()
    {
        using var slow = TestGame.Load("driverless-car");
        // Ten frames a second. Run counts game seconds, so both cars drive for 20 of them, this
        // one in 200 frames.
        slow.FrameLength = 0.1;
        game.Run(20);
        slow.Run(20);
        Assert.Equal(0f, Vector3.Distance(game["Driverless"].Transform.Position, slow["Driverless"].Transform.Position), 2f);
    }

    [Fact]
    public void ItDrivesSlowerTheNearerItsGoal()
    {
        vehicleAINavMesh driver = game.Get<vehicleAINavMesh>("Driverless");
        // Switched off before SetTarget, so that the tracker doesn't lead the driver back to the
        // circuit.
        game.Get<WaypointProgressTracker>("Driverless").Enabled = false;
        game.Frames(1);
        SceneObject goal = game.Scene.Create("Goal", driver.Transform.Position + new Vector3(0f, 0f, 170f));
        (driver.m_BrakeCondition, driver.m_CautiousSpeedFactor) = (vehicleAINavMesh.BrakeCondition.TargetDistance, 0.05f);
        driver.SetTarget(goal.Transform);
        // Two looks at one approach, at 110 and at 50 from the goal. Their ranges don't overlap,
        // so a car that keeps its speed passes at most one of them.
        game.RunUntil(() => distance() < 110f, atMost: 30);
        Assert.InRange(driver.m_Rigidbody!.Velocity.Length(), 11f, 14f);
        game.RunUntil(() => distance() < 50f, atMost: 30);
        Assert.InRange(driver.m_Rigidbody.Velocity.Length(), 6f, 8.5f);

        float distance() => Vector3.Distance(goal.Transform.Position, driver.Transform.Position);
    }

    /// <summary>As a driver does by default, careful all the way.</summary>
    [Fact]
    public void ASlowOneSetsOffToo()
    {
        vehicleAINavMesh driver = game.Get<vehicleAINavMesh>("Driverless");
        (driver.maxSpeed, driver.m_BrakeCondition) = (10f, vehicleAINavMesh.BrakeCondition.TargetDistance);
        Vector3 start = driver.Transform.Position;
        game.Run(20);
        // The distance is as the crow flies, from start to end of a round way, so it says that the
        // car has set off and not how far it drove.
        Assert.InRange(Vector3.Distance(start, driver.Transform.Position), 4f, 100f);
    }

    /// <summary>The one behind slows down to half, and both pull aside for a second.</summary>
    [Fact]
    public void TwoThatTouchGiveWayToEachOther()
    {
        game["Round"].SetActive(false);
        carController front = game.Get<carController>("Driverless");
        SceneObject copy = game.Scene.Copy(front.Object, front.Transform.Position - new Vector3(0f, 0f, 4.5f), front.Transform.Rotation);
        SceneObject goal = game.Scene.Create("Goal", front.Transform.Position + new Vector3(0f, 0f, 150f));
        foreach (SceneObject car in new[] { front.Object, copy })
        {
            // With both trackers off the two share one goal straight ahead, which keeps them in
            // one line until they touch.
            car.Get<WaypointProgressTracker>()!.Enabled = false;
            vehicleAINavMesh driver = car.Get<vehicleAINavMesh>()!;
            (driver.m_BrakeCondition, driver.m_LateralWanderDistance) = (vehicleAINavMesh.BrakeCondition.NeverBrake, 6f);
            driver.SetTarget(goal.Transform);
        }

        game.Run(1);
        Rigidbody behind = copy.Get<Rigidbody>()!;
        // 5 faster than the one in front, it closes the gap from about 4.5 to below 4 in roughly a
        // tenth of a second.
        behind.Velocity = new Vector3(0f, 0f, front.mainRigidbody!.Velocity.Z + 5f);
        game.RunUntil(() => Vector3.Distance(behind.Transform.Position, front.Transform.Position) < 4f, atMost: 3);
        // Looks while they still give way, which lasts a second. The one that was 5 faster must by
        // now be more than 0.5 slower.
        game.Run(0.8);
        Assert.True(behind.Velocity.Length() < front.mainRigidbody.Velocity.Length() - 0.5f);
    }

    /// <summary>It doesn't race on as it was told last.</summary>
    [Fact]
    public void SwitchedOffItStops()
    {
        game.Run(4);
        // Shows that it really drove, or standing still at the end would prove nothing.
        Assert.True(game.Get<Rigidbody>("Driverless").Velocity.Length() > 4f);
        game.Get<vehicleAINavMesh>("Driverless").Enabled = false;
        game.Run(5);
        Assert.InRange(game.Get<Rigidbody>("Driverless").Velocity.Length(), 0f, 0.3f);
    }

    [Fact]
    public void ThreeInARowGetPastAPostOnTheirWay()
    {
        SceneObject first = game["Driverless"];
        // The box is 1.6 wide about X -1.2, so it reaches from -2 to -0.4 and covers only one side
        // of the cars' way.
        SceneObject post = game.Scene.Create("Post", new Vector3(-1.2f, 1f, 45f));
        post.Add<BoxCollider>().Size = new Vector3(1.6f, 2f, 1.6f);
        // Both copies are made before time passes, so the three start alike, 5 apart.
        SceneObject[] cars = [first, Behind(5f), Behind(10f)];
        game.Run(60);
        foreach (SceneObject car in cars)
        {
            Assert.True(car.Get<WaypointProgressTracker>()!.progressDistance > 100f, $"{car.Transform.Position}");
        }

        SceneObject Behind(float metres) =>
            game.Scene.Copy(first, first.Transform.Position - (Vector3.UnitZ * metres), first.Transform.Rotation);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ItWaitsForWhoeverStandsBeforeIt(bool waits)
    {
        vehicleAINavMesh driver = game.Get<vehicleAINavMesh>("Driverless");
        (driver.maxSpeed, driver.waitsForPeople) = (13f, waits);
        // It must be rolling by now, since the place for the walker is taken from the direction of
        // its velocity.
        game.Run(4);
        SceneObject walker = game["Game/Players/Player 1/Character"];
        Vector3 place = driver.Transform.Position + (driver.m_Rigidbody!.Velocity.Normalized() * 10f);
        walker.Transform.Position = place with { Y = 0f };
        game.Run(8);
        // Both rows are checked here: a car that waits leaves him within 0.2 of his place, and one
        // that doesn't must have pushed him farther.
        Assert.Equal(waits, Vector3.Distance(place with { Y = 0f }, walker.Transform.Position) < 0.2f);
        walker.Transform.Position = new Vector3(-30f, 0f, 0f);
        game.Run(3);
        Assert.True(driver.m_Rigidbody.Velocity.Length() > 2f, "It goes on when nobody is there any more.");
    }

    /// <summary>It needs some way to stop, and in a bend that isn't straight on.</summary>
    [Theory]
    [InlineData(30f, 35f)]
    [InlineData(50f, 50f)]
    [InlineData(15f, 70f)]
    [InlineData(25f, 66f)]
    public void ItStopsInTimeAtAnySpeed(float speed, float place)
    {
        vehicleAINavMesh driver = game.Get<vehicleAINavMesh>("Driverless");
        (driver.maxSpeed, driver.waitsForPeople, driver.m_BrakeCondition) = (speed, true, vehicleAINavMesh.BrakeCondition.NeverBrake);
        SceneObject walker = game["Game/Players/Player 1/Character"];
        // Places are distances along the route, so the walker stands on the car's way in bends
        // too.
        Vector3 stand = game.Get<WaypointCircuit>("Round").GetRoutePosition(place);
        walker.Transform.Position = stand;
        // Without this wait the next one would be met at once by a car that hasn't set off. For a
        // speed of 30 it passes above 15.
        game.RunUntil(() => driver.currentSpeed > speed * 0.5f, atMost: 20);
        game.RunUntil(() => driver.currentSpeed < 0.1f, atMost: 20);
        // Three more seconds show that it doesn't creep on into him.
        game.Run(3);
        Assert.Equal(0f, Vector3.Distance(stand, walker.Transform.Position), 0.1f);
        Assert.InRange(Vector3.Distance(stand, driver.Transform.Position), 2.5f, 14f);
    }

    [Fact]
    public void AWayWithoutLengthLeavesTheTargetWhereItIs()
    {
        SceneObject place = game.Scene.Create("Lost", new Vector3(0f, 5f, 0f));
        WaypointProgressTracker tracker = place.Add<WaypointProgressTracker>();
        // A circuit without a single waypoint has no length, so there is no point on it to put the
        // target at.
        tracker.circuit = game.Scene.Create("Nowhere").Add<WaypointCircuit>();
        game.ExpectError("no circuit", () => game.Run(0.5));
        Assert.Equal(place.Transform.Position, tracker.target!.Position);
    }

    /// <summary>It is cautious all the way, also from a standstill.</summary>
    [Fact]
    public void FromPointToPointItGoesRoundToo()
    {
        WaypointProgressTracker tracker = game.Get<WaypointProgressTracker>("Driverless");
        tracker.progressStyle = WaypointProgressTracker.ProgressStyle.PointToPoint;
        game.Get<vehicleAINavMesh>("Driverless").m_BrakeCondition = vehicleAINavMesh.BrakeCondition.TargetDistance;
        // Reset comes after the change of style, so that progress begins anew under the new one.
        tracker.Reset();
        // The wait is the check: the tracker has to arrive at point 3 within 120 seconds.
        game.RunUntil(() => tracker.progressNum == 3, atMost: 120);
    }

    /// <summary>It sways and gives way to the sides, also on a wall.</summary>
    [Fact]
    public void ItsTargetStandsAsTheCarDoes()
    {
        WaypointProgressTracker tracker = game.Get<WaypointProgressTracker>("Driverless");
        // Gravity now pulls towards positive X, as if the car stood on a wall, so up is negative X
        // for its target.
        tracker.Get<Rigidbody>()!.HoldGravity(this, new Vector3(9.81f, 0f, 0f));
        game.Frames(2);
        Assert.Equal(-1f, tracker.target!.Up.X, 0.1f);
    }

    [Fact]
    public void FilledAgainItDrivesOn()
    {
        carController car = game.Get<carController>("Driverless");
        vehicleHUDManager hub = car.Get<vehicleHUDManager>()!;
        hub.vehicleUseFuel = true;
        game.RunUntil(() => car.currentSpeed > 3f, 10);
        // Takes exactly what is left in the tank, whatever its size.
        hub.removeFuel(hub.fuelAmount);
        game.RunUntil(() => !car.isTurnedOn, 3);
        game.Run(2);
        hub.getFuel(50f);
        // No key is pressed in this test, so the engine has to start again by itself.
        game.RunUntil(() => car.isTurnedOn && car.currentSpeed > 3f, 10);
    }

    [Fact]
    public void ItsGuestCantStopIt()
    {
        carController car = game.Get<carController>("Driverless");
        game.Run(2);
        game.Get<IKDrivingSystem>("Driverless/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(0.5);
        game.Tap(KeyCode.K);
        game.Run(1);
        Assert.True(car.isTurnedOn && car.currentSpeed > 3f);

        // So nothing tells him how to steer.
        Assert.DoesNotContain("{Walk}", game.Scene.Find<vehicleHUDInfo>()!.drivingKeys!.words);

        // He leans into its bends, as in any car.
        IKDrivingSystem seats = game.Get<IKDrivingSystem>("Driverless/Seats");
        // The size of the lean counts and not its side, as bends may go either way.
        game.RunUntil(() => MathF.Abs(seats.IKVehiclePassengersList[0].currentAngularDirection.Z) > 1f, atMost: 20);
    }

    [Fact]
    public void AWireToItselfTakesNothingFromIt()
    {
        SceneObject car = game["Car"];
        // Wired before the copy is made, because a car copied along with a wire to itself is what
        // is tried here.
        car.Get<vehicleHUDManager>()!.changeVehicleStateEvent.Wire(car, "inputHorn");
        SceneObject copy = game.Scene.Copy(car, car.Transform.Position + new Vector3(0f, 0f, 12f), car.Transform.Rotation);
        game.Run(0.5);
        copy.GetInChildren<IKDrivingSystem>()!.setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(0.3);
        Assert.True(copy.Get<carController>()!.driving);
    }
}
