/*
 * Seats two players in one car, the first by keyboard and the second by gamepad 1, and checks
 * views, messages, ways out and what accidents do to them. The constructor loads the level and
 * brings both into the car, so the tests start with the driver at the wheel and the passenger
 * beside him; those that need somebody outside first let him get out. isFine is the common last
 * check that a player is on foot, can walk and has his camera near him. Since pressY both gets the
 * passenger in and lets him out, its effect depends on what came before.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two players in one car. Whatever happens to it, each of them has a body that can walk and a camera that shows it.</summary>
public sealed class TwoInACarTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for each test case, so each has its own freshly
    /// loaded level and changes to the car don't carry over.
    /// </summary>
    private readonly TestGame game = TestGame.Load("two-in-a-car");
    private readonly playerController driver;
    private readonly playerController passenger;
    private readonly vehicleHUDManager car;

    public TwoInACarTests()
    {
        driver = game.Get<playerController>("Game/Players/Player 1/Character");
        passenger = game.Get<playerController>("Game/Players/Player 2/Character");
        car = game.Get<vehicleHUDManager>("Car");
        // The pad has to be plugged in before the first pressY, which goes through pad 1.
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Run(0.5);
        // The order decides the seats: whoever gets in first takes the wheel. The pauses let the
        // first be seated before the second asks for a place.
        game.Tap(KeyCode.E);
        game.Run(0.3);
        pressY();
        game.Run(0.8);
        // Checked here so that a failed start shows up as such and not as a puzzling failure
        // further down in a test.
        Assert.Equal(driver.Object, car.getCurrentDriver());
        Assert.True(passenger.driving);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void WhoeverRidesAlongAndTravelsByTheMapLeavesTheCarToItsDriver()
    {
        quickTravelStationSystem station = game.Scene.Create("Station", new Vector3(12f, 0.2f, 0f)).Add<quickTravelStationSystem>();
        Vector3 place = car.Transform.Position;
        // A passenger travels alone: he arrives at the station, 12 m off, while the car stays
        // within 0.3 m of its place and keeps its driver.
        station.bring(passenger);
        game.Run(0.5);
        Assert.Equal((true, false), (driver.driving, passenger.driving));
        Assert.InRange(Vector3.Distance(station.Transform.Position, passenger.Transform.Position), 0f, 0.6f);
        Assert.InRange(Vector3.Distance(place, car.Transform.Position), 0f, 0.3f);
        // The driver takes the car along. The limit is 3 m rather than 0.6 because it's the car's
        // own position that is measured here.
        station.bring(driver);
        game.Run(0.5);
        Assert.True(driver.driving);
        Assert.InRange(Vector3.Distance(station.Transform.Position, car.Transform.Position), 0f, 3f);
    }

    [Fact]
    public void TheSecondRidesAlongAndLooksAroundAlone()
    {
        Transform first = viewOf(driver), second = viewOf(passenger);
        // A copy of the direction before anybody turns. Both views are measured against it below,
        // while first and second go on following their cameras.
        Vector3 ahead = first.Forward;

        // The driver's hand is at a panel, which stops only his view.
        car.pauseOrPlayVehicleCamera(true);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        game.Run(0.4);
        // The stick keeps its value until it is set again, so it is put back before the drive or
        // the passenger's view would go on turning.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 0f);
        car.pauseOrPlayVehicleCamera(false);
        Assert.True(Maths.Angle(ahead, first.Forward) < 3f);
        Assert.True(Maths.Angle(ahead, second.Forward) > 30f);

        game.Hold(2, KeyCode.W);
        Assert.True(car.Transform.Position.Z > 4f);
        // The passenger's camera has to follow the moving car too, not just turn with his stick.
        Assert.InRange(Vector3.Distance(second.Position, car.Transform.Position), 3f, 9f);

        // The driver leaves; who rode along stays, and doesn't drive.
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.False(car.isVehicleBeingDriven());
        Assert.True(passenger.driving);
        // The passenger is still seated, so this press lets him out. isFine would fail at once for
        // somebody who still sits.
        pressY();
        game.Run(1);
        isFine(passenger);
        isFine(driver);
    }

    /// <summary>From behind, from farther behind, and out of his own eyes.</summary>
    [Fact]
    public void EachOfThemChoosesHisOwnView()
    {
        // The driver's first distance is the measure for all that follows. After each push his own
        // is compared with it again, which shows that the passenger's choice doesn't change the
        // driver's view.
        float usual = distanceOf(driver);
        Assert.Equal(usual, distanceOf(passenger), 0.5f);
        pushUp();
        Assert.Equal(usual, distanceOf(driver), 0.1f);
        Assert.True(distanceOf(passenger) > usual + 2f);
        pushUp();
        Assert.Equal(usual, distanceOf(driver), 0.1f);
        Assert.True(distanceOf(passenger) < 1.5f);
        // V moves the driver one step on, from behind to farther behind, and the passenger stays
        // in first person.
        game.Tap(KeyCode.V);
        game.Run(1);
        Assert.True(distanceOf(driver) > usual + 2f);
        Assert.True(distanceOf(passenger) < 1.5f);

        void pushUp()
        {
            game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadY, -1f);
            game.Run(0.1);
            game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadY, 0f);
            // Time for the camera to reach its new place; the distance is read right after.
            game.Run(1);
        }

        // Measured to the player's own body, so the 1.5 m asked for above means a camera at his
        // head.
        static float distanceOf(playerController player) => Vector3.Distance(viewOf(player).Position, player.Transform.Position);
    }

    /// <summary>Beside a wall both get out on the same side, and neither stands in the other.</summary>
    [Fact]
    public void TwoWhoGetOutInTheSameMomentStandBesideEachOther()
    {
        game.Scene.Wall(car.Transform.ToWorldPoint(new Vector3(1.6f, 1f, 0f)), new Vector3(0.4f, 3f, 12f));
        game.Run(0.1);
        car.manualStartOrStopVehicle(false, driver.Object);
        // No frame runs between the two calls, so the second player's place has to be found while
        // the first has only just been put down. The positions are also read before any frame has
        // passed.
        car.manualStartOrStopVehicle(false, passenger.Object);
        Assert.False(driver.driving || passenger.driving);
        Assert.InRange(Vector3.Distance(driver.Transform.Position, passenger.Transform.Position), 0.5f, 3f);
    }

    /// <summary>He isn't shoved along on his feet.</summary>
    [Theory]
    [InlineData(2.6f)]
    [InlineData(12f)]
    public void WhoStandsBeforeACarThatSetsOffFalls(float distance)
    {
        standAhead(distance);
        game.Scene.Input.Press(KeyCode.W);
        ragdollActivator body = passenger.Get<ragdollActivator>()!;
        // The test has no assertion of its own: reaching this state within 5 s is what it asks
        // for.
        game.RunUntil(() => body.currentState == ragdollActivator.ragdollState.ragdolled, atMost: 5);
    }

    /// <summary>Nobody falls there, and he isn't shoved along either.</summary>
    [Theory]
    [InlineData(2.6f)]
    [InlineData(12f)]
    public void InFirstPersonHeIsThrownAside(float distance)
    {
        standAhead(distance);
        // Only after standAhead, which takes him out of the car; the view is to be his view on
        // foot.
        game.Get<playerCamera>("Game/Players/Player 2/Camera Rig").changeCameraToThirdOrFirstView(true);
        game.Run(0.5);
        Vector3 stood = passenger.Transform.Position;
        game.Scene.Input.Press(KeyCode.W);
        // stood is a fixed point in the world. In the car's own space its Z starts at 2.6 or 12
        // and falls as the car nears; below -6 the car has left the spot 6 m behind it.
        game.RunUntil(() => car.Transform.ToLocalPoint(stood).Z < -6f, atMost: 6);
        // At least 1.2 m, so he was moved out of the way, and at most 5 m, so the car didn't carry
        // him along.
        Assert.InRange(Vector3.Distance(stood, passenger.Transform.Position), 1.2f, 5f);
    }

    /// <summary>Beside a wall both have the same door, and nobody stands in his friend.</summary>
    [Theory]
    [InlineData(-1f)]
    [InlineData(1f)]
    public void BesideAWallTheyGetOutSideBySide(float side)
    {
        game.Scene.Wall(car.Transform.ToWorldPoint(new Vector3(side * 1.5f, 1.5f, 0f)), new Vector3(0.2f, 3f, 8f));
        // Both buttons go into one Tap, so the two get out in the same moment.
        game.Tap(KeyCode.E, InputState.GamepadButton(1, 3));
        foreach (playerController player in new[] { driver, passenger })
        {
            Assert.False(player.driving);
            // Multiplying by side makes one check of two. With the wall at +1.5 he must stand at X
            // below -0.5, with the wall at -1.5 above +0.5: on the free side both times.
            Assert.True(car.Transform.ToLocalPoint(player.Transform.Position).X * side < -0.5f);
        }

        Assert.InRange(Vector3.Distance(driver.Transform.Position, passenger.Transform.Position), 0.5f, 2.5f);
    }

    [Fact]
    public void WhoRidesAlongReadsHowToGetOut()
    {
        SceneObject keys = game["Game/Players/Player 2/HUD/Corner/Driving Keys"];
        Assert.True(keys.IsActive);
        // The passenger's own HUD names the button of his gamepad, not the E of the driver's
        // keyboard.
        Assert.Equal("Get out  Y", keys.GetInChildren<Text>()!.Value);
        pressY();
        game.Run(0.2);
        Assert.False(keys.IsActive);
    }

    /// <summary>His stick does nothing where he sits, and he is told why.</summary>
    [Fact]
    public void WhoStaysWhenTheDriverLeavesReadsHowToDriveOn()
    {
        // The driver gets out and the passenger stays where he is; he doesn't slide over to the
        // wheel.
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Text words = game.Get<Text>("Game/Players/Player 2/HUD/Device Message/Words");
        Assert.Equal((true, "The wheel is free: get out and in again"), (words.Object.IsActive, words.Value));
        pressY();
        game.Run(1);
        Assert.False(words.Object.IsActive);
        // Now that the wheel is free, the same button makes him the driver, just as the message
        // promised.
        pressY();
        game.Run(1);
        Assert.Equal(passenger.Object, car.getCurrentDriver());
    }

    [Fact]
    public void NobodyIsOfferedAFullCar()
    {
        SceneObject prompt = game["Game/Players/Player 2/HUD/Use Prompt"];
        pressY();
        game.Run(1);
        // Turns his camera to the side on which the car stands, so that the prompt appears.
        // Without seeing it active first, its absence later would prove nothing.
        game["Game/Players/Player 2/Camera Rig"].Transform.EulerAngles = new Vector3(0f, -90f, 0f);
        game.Run(0.2);
        Assert.True(prompt.IsActive);

        // A friend takes the seat.
        car.manualStartOrStopVehicle(true, game.Scene.Create("Friend"));
        game.Run(0.1);
        Assert.False(prompt.IsActive);
        pressY();
        game.Run(0.2);
        // The press before this must not have seated him: isFine begins by asking that he isn't
        // driving.
        isFine(passenger);
    }

    [Theory]
    [InlineData("destroyed at once")]
    [InlineData("fell into the void")]
    [InlineData("gravity turned")]
    [InlineData("paused and went on")]
    [InlineData("read the controls")]
    public void BothGoOn(string what)
    {
        switch (what)
        {
            case "destroyed at once":
                car.destroyVehicleAtOnce();
                game.Run(2);
                break;
            case "fell into the void":
                car.Transform.Position = new Vector3(200f, 0f, 0f);
                // Set down 200 m away, the car has to be brought back by the game itself. X below
                // 100 shows that it was, and 20 s are allowed for it.
                game.RunUntil(() => car.Transform.Position.X < 100f, 20);
                break;
            case "gravity turned":
                // Upward gravity for one second lifts the car. Null takes the override away again,
                // and four seconds leave time to come down and settle.
                car.mainRigidbody!.OwnGravity = new Vector3(0f, 9.81f, 0f);
                game.Run(1);
                car.mainRigidbody.OwnGravity = null;
                game.Run(4);
                break;
            case "paused and went on":
                game.Tap(KeyCode.Escape);
                game.Run(0.5);
                game.Tap(KeyCode.Escape);
                game.Run(0.5);
                break;
            default:
                // Meanwhile nobody steers.
                game.Tap(KeyCode.F2);
                Vector3 before = car.Transform.Position;
                // W is held while the list of controls is open, and the car may not move by 0.1 m.
                // The second F2 closes the list, so that keys steer again for the checks at the
                // end.
                game.Hold(0.6, KeyCode.W);
                Assert.True(game["Game/Players/Player 1/HUD/Vehicle Controls/Panel/List/Rows/Boost"].IsActive);
                Assert.True(Vector3.Distance(before, car.Transform.Position) < 0.1f);
                game.Tap(KeyCode.F2);
                game.Run(0.5);
                break;
        }

        // As long as the car exists, the accident must have left the driver in his seat, and both
        // get out by their own buttons. If it is gone, they have to be on their feet already.
        if (car.IsAlive())
        {
            Assert.True(driver.driving);
            game.Tap(KeyCode.E);
            pressY();
            game.Run(1.5);
        }

        isFine(driver);
        isFine(passenger);
    }

    /// <summary>The next level knows nothing of the last one's car.</summary>
    [Fact]
    public void AnotherLevelBeginsOnFoot()
    {
        game.Scene.LoadLevel("on-foot");
        game.Run(0.6);
        // Looked up anew, since the fields hold characters of the level that was left. As next
        // isn't the passenger, isFine moves him by keyboard.
        playerController next = game.Get<playerController>("Game/Players/Player 1/Character");
        Assert.False(next.driving);
        isFine(next);
    }

    /// <summary>Neither roof nor walls come between the camera and the car, and outside it falls back again.</summary>
    [Fact]
    public void TheCameraStaysInTheTunnel()
    {
        Transform eye = viewOf(driver);
        float free = Vector3.Distance(eye.Position, car.Transform.Position);
        float nearest = float.PositiveInfinity;
        game.Scene.Input.Press(KeyCode.W);
        while (car.Transform.Position.Z < 50f)
        {
            game.Frames(1);
            Vector3 at = eye.Position;
            // The window is about the camera, not the car: it follows some metres behind, so it
            // enters later and leaves later. Inside it must keep within 2.3 m of the middle and
            // between the ground and 3 m.
            if (at.Z is > 26.2f and < 41.8f)
            {
                Assert.InRange(at.X, -2.3f, 2.3f);
                Assert.InRange(at.Y, 0f, 3f);
                nearest = MathF.Min(nearest, Vector3.Distance(at, car.Transform.Position));
            }
        }

        game.Scene.Input.Release(KeyCode.W);
        game.Run(2.5);
        // Outside, the camera has to regain the distance it had before the drive. It is measured
        // after 2.5 s without gas.
        Assert.InRange(Vector3.Distance(eye.Position, car.Transform.Position), free - 0.5f, free + 1.5f);
    }

    private static Transform viewOf(playerController player) => player.getPlayerCameraManager()!.getMainCamera()!.Transform;

    /// <summary>
    /// Needs the passenger in the car, since pressY would otherwise seat him. The point lies ahead
    /// in the car's own direction, and Y is then set to 0 so that he stands on the ground whatever
    /// the car's height.
    /// </summary>
    private void standAhead(float distance)
    {
        pressY();
        game.Run(1);
        passenger.Transform.Position = car.Transform.ToWorldPoint(new Vector3(0f, 0f, distance)) with { Y = 0f };
        game.Run(0.3);
    }

    private void pressY() => game.Tap(InputState.GamepadButton(1, 3));

    private void isFine(playerController player)
    {
        Assert.False(player.driving);
        Assert.True(player.playerOnGround);
        Vector3 before = player.Transform.Position;
        // Each player is moved by his own device. Only the distance covered is judged, so the
        // direction doesn't matter, but the call does leave him somewhere else.
        if (player == passenger)
        {
            game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, -1f);
            game.Run(1.2);
            game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        }
        else
        {
            game.Hold(1.2, KeyCode.S);
        }

        Assert.True(Vector3.Distance(before, player.Transform.Position) > 0.8f, $"{player.Object.Path} can't walk.");
        Assert.InRange(Vector3.Distance(viewOf(player).Position, player.Transform.Position), 0.3f, 4.5f);
    }

    /// <summary>Ada sits on the tail where two play, whoever is quicker: the place beside the driver is his friend's.</summary>
    [Theory]
    [InlineData("long-road")]
    [InlineData("homeward")]
    public void AdaRidesAlongWithTwo(string chapter)
    {
        (TestGame game, Adventurer host, Adventurer guest) = Party.OfFriends(chapter);
        using TestGame played = game;
        vehicleHUDManager car = game.Get<vehicleHUDManager>("Buggy");
        // Ada's host stands beside her while the guest waits 3 m behind the buggy, so she can get
        // in before him.
        host.Body.Transform.Position = game["Ada"].Transform.Position + (1.5f * Vector3.UnitX);
        guest.Body.Transform.Position = car.Transform.Position - (3f * car.Transform.Forward);
        game.Run(1);
        car.IKDrivingManager!.setDriverExternally(host.Body.Object);
        // Of the three seats one is left once Ada has followed the driver. The guest gets in only
        // then, and he must still find the place beside the driver free.
        game.RunUntil(() => car.countFreeSeats() == 1, atMost: 12);
        car.manualStartOrStopVehicle(true, guest.Body.Object);
        // The second round asks for the same seats after saving and loading.
        for (int round = 0; round < 2; round++)
        {
            game.Run(0.5);
            AssertSits("Ada", "Tail/Seat");
            AssertSits("Game/Players/Player 1/Character", "Driver");
            AssertSits("Game/Players/Player 2/Character", "Passenger");
            game.SaveAndLoad();
        }

        // Looks up both objects by their path on each call, so it doesn't depend on references
        // from before the load.
        void AssertSits(string who, string seat) => Assert.InRange(
            Vector3.Distance(game[who].Transform.Position, game[$"Buggy/Seats/{seat}"].Transform.Position), 0f, 0.1f);
    }
}
