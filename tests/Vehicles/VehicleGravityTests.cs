/*
 * Puts vehicles on walls, a ceiling, a barge, a planet and a block, and checks which way is down
 * for them, how they stand and where they end up. The constructor loads "gravity-car" with the
 * player on foot; getIn seats him in "Car", and setDriverExternally seats him in a car elsewhere.
 * A typical flight places the car, calls activateGravityPower or setCustomNormal, runs until
 * OnGround is true and rotating is false, and then reads car.Up, currentNormal or the position. A
 * frame lasts 0.02 seconds, so loops that count frames stand for fixed times. Dispose ends the
 * game of the test.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Cars on walls, ceilings and round a planet.</summary>
public sealed class VehicleGravityTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("gravity-car");
    private readonly SceneObject player;

    public VehicleGravityTests()
    {
        player = game["Game/Players/Player 1/Character"];
        game.Run(0.5);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void ACarOnAWallStaysThereAndDrives()
    {
        Transform car = game["Car on the wall"].Transform;
        Vector3 start = car.Position;
        // Nobody drives yet: the car has to hold on to the wall by itself, settling by 0.3 metres
        // at the utmost.
        game.Run(3);
        Assert.InRange(Vector3.Distance(start, car.Position), 0f, 0.3f);

        game.Get<IKDrivingSystem>("Car on the wall/Seats").setDriverExternally(player);
        game.Run(0.5);
        game.Hold(1.5, KeyCode.W);
        // Along the wall is along Z. Height and tilt are checked too, since a car that slid down
        // while driving would also gain in Z.
        Assert.True(car.Position.Z > start.Z + 3f);
        Assert.InRange(car.Position.Y, 4f, 6f);
        Assert.InRange(Maths.Angle(car.Up, -Vector3.UnitX), 0f, 6f);
    }

    /// <summary>The power takes the vehicle out of the driver's hands, but not the brake out of his memory.</summary>
    [Theory]
    [InlineData("car", "Car")]
    [InlineData("hovercraft", "Hovercraft")]
    public void ABrakeThatIsLetGoUnderThePowerIsOff(string room, string vehicle)
    {
        using TestGame other = TestGame.Load(room);
        // The row's own level is used and disposed here; the one from the constructor isn't
        // touched.
        motorVehicle driven = other.GetIn<motorVehicle>(vehicle);
        // The order matters: the brake is pressed before the power takes over and released while
        // it is on. If the release were missed, the car would still brake under W and not pass 3
        // m/s.
        other.Scene.Input.Press(KeyCode.Space);
        other.Run(0.2);
        driven.changeGravityControlUse(true);
        other.Run(0.2);
        other.Scene.Input.Release(KeyCode.Space);
        other.Run(0.2);
        driven.changeGravityControlUse(false);
        other.Hold(2, KeyCode.W);
        Assert.True(driven.mainRigidbody!.Velocity.Length() > 3f);
    }

    [Fact]
    public void ACarOnABargeRidesAlong()
    {
        Transform barge = game["Barge"].Transform, car = game["Car on the barge"].Transform;
        game.Run(1);
        // The place is a plain difference of positions, which serves as long as the barge moves
        // without turning.
        Vector3 place = car.Position - barge.Position;
        float start = barge.Position.Z, farthest = 0f, slip = 0f;
        for (int i = 0; i < 400; i++)
        {
            game.Frames(1);
            farthest = MathF.Max(farthest, MathF.Abs(barge.Position.Z - start));
            slip = MathF.Max(slip, Vector3.Distance(place, car.Position - barge.Position));
        }

        // Without this a barge at rest would pass the test, as nothing slips on it.
        Assert.True(farthest > 5f);
        Assert.True(slip < 0.01f, $"It slides by {slip} m.");
    }

    /// <summary>As all vehicles do, to the ceiling and back.</summary>
    [Fact]
    public void WhereThePlayerTurnsTheWorldItLandsOnItsWheels()
    {
        Transform car = game["Car"].Transform;
        foreach (float up in (ReadOnlySpan<float>)[-1f, 1f])
        {
            // With up = -1 the pull is (0, 9.8, 0), towards the ceiling; with 1 it is the usual
            // one. The world's gravity turns here, not the car's own.
            game.Scene.Physics.Turn(new Vector3(0f, -9.8f * up, 0f));
            game.Run(6);
            Assert.Equal(up, car.Up.Y, 0.02f);
            Assert.True(game.Get<carController>("Car").anyOnGround);
        }
    }

    /// <summary>They would stay behind in the air; on the ground it leaves some.</summary>
    [Theory]
    [InlineData("Car on the barge", false)]
    [InlineData("Car", true)]
    public void TyresLeaveNoTracksOnABarge(string name, bool leavesTracks)
    {
        carController car = game.Get<carController>(name);
        game.Get<IKDrivingSystem>($"{name}/Seats").setDriverExternally(player);
        game.Run(0.5);
        bool isMarked = false;
        for (int i = 0; i < 40; i++)
        {
            // It slides across.
            car.mainRigidbody!.Velocity = car.Transform.Right * 4f;
            game.Frames(1);
            // Gathered over the frames, because a track may end again before the last one.
            isMarked |= car.wheelsList.Exists(static wheel => wheel.lastSkidmark >= 0);
            // 4 m/s for 0.02 seconds is 0.08 metres. Taking that back keeps the car in place while
            // its wheels slide, so it doesn't leave the barge.
            car.Transform.Position -= car.Transform.Right * (4f * 0.02f);
        }

        Assert.Equal(leavesTracks, isMarked);
    }

    /// <summary>Up to the ceiling, along it, and down again, upright.</summary>
    [Fact]
    public void ThePowerLeadsToTheCeilingAndBack()
    {
        Transform car = getIn();
        game.Scene.Input.MoveMouseBy(new Vector2(0f, 200f));
        game.Run(0.3);
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        gravity.activateGravityPower(new Vector3(0f, 1f, 0.2f), Vector3.UnitX);
        // The height belongs to the condition: OnGround alone could already be true on the floor
        // it starts from.
        game.RunUntil(() => gravity.OnGround && car.Position.Y > 9f);
        game.Run(1);
        Assert.InRange(Maths.Angle(car.Up, -Vector3.UnitY), 0f, 6f);
        Vector3 before = car.Position;
        game.Hold(0.8, KeyCode.W);
        Assert.True(Vector3.Distance(before, car.Position) > 1f);
        Assert.True(car.Position.Y > 10f);

        // Its driver never sees it from above the ceiling.
        Transform eyes = player.Get<playerController>()!.getPlayerCameraManager()!.getMainCamera()!.Transform;
        game.Tap(KeyCode.G);
        for (int i = 0; i < 60; i++)
        {
            // Looked at before each step, so the view right after the key is covered as well, and
            // then 1.2 seconds of the way down.
            Assert.InRange(eyes.Position.Y, 0f, 11.75f);
            game.Frames(1);
        }

        game.Run(4);
        Assert.InRange(car.Position.Y, -0.2f, 0.5f);
        Assert.InRange(Maths.Angle(car.Up, Vector3.UnitY), 0f, 8f);
        // Upright on the floor isn't enough: the car must be back under the common gravity, not
        // under one of its own that happens to point down.
        Assert.False(gravity.hasOwnGravity);
    }

    /// <summary>
    /// Launches the car at the planet from 20 metres off its centre, then drives for twelve
    /// seconds. The line from the centre to the car serves as the local up.
    /// </summary>
    [Fact]
    public void AroundThePlanetTheWheelsStayDown()
    {
        Transform car = getIn();
        Vector3 centre = game["Planet"].Transform.Position;
        car.Position = centre + new Vector3(0f, 0f, -20f);
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        gravity.activateGravityPower(Vector3.UnitZ, Vector3.UnitX);
        // The wheels can touch before the car has finished turning, so both are awaited.
        game.RunUntil(() => gravity.OnGround && !gravity.rotating);
        game.Run(1);
        Vector3 start = car.Position - centre;
        float farthest = 0f;
        game.Scene.Input.Press(KeyCode.W);
        for (int i = 0; i < 600; i++)
        {
            game.Frames(1);
            Vector3 place = car.Position - centre;
            // The lower bound catches a car that sinks in, the upper one a car that takes off.
            Assert.InRange(place.Length(), 10.6f, 13f);
            Assert.InRange(Maths.Angle(car.Up, place), 0f, 35f);
            // The angle between two directions is at most 180 degrees and shrinks again past the
            // far side, so the largest is kept.
            farthest = MathF.Max(farthest, Maths.Angle(start, place));
        }

        Assert.True(farthest > 150f, $"It came only {farthest} degrees round.");
    }

    /// <summary>A leap leads a third of the way round.</summary>
    [Fact]
    public void OverAPlanetACarComesDownOnItsWheels()
    {
        Transform car = getIn();
        Vector3 centre = game["Planet"].Transform.Position;
        car.Position = centre + new Vector3(0f, 0f, -20f);
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        gravity.activateGravityPower(Vector3.UnitZ, Vector3.UnitX);
        game.RunUntil(() => gravity.OnGround && !gravity.rotating);
        game.Run(1);
        Vector3 start = car.Position - centre;
        car.Object.Get<Rigidbody>()!.Velocity = (car.Up * 12f) + (car.Forward * 18f);
        // Time for the wheels to leave the ground; otherwise the loop below could end before the
        // leap began.
        game.Run(0.3);
        while (!gravity.OnGround)
        {
            game.Frames(1);
            // It has to turn with the planet while in the air, not just on landing.
            Assert.InRange(Maths.Angle(car.Up, car.Position - centre), 0f, 12f);
        }

        Assert.True(Maths.Angle(start, car.Position - centre) > 70f);
    }

    /// <summary>Whoever only drives onto it falls off its side, unless the level says otherwise.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APlanetHoldsACarAlsoWithoutThePower(bool holds)
    {
        Transform car = getIn();
        Vector3 centre = game["Planet"].Transform.Position;
        car.Object.Get<vehicleGravityControl>()!.circumnavigateCurrentSurfaceActive = holds;
        // Set on top without a launch, as if it had driven there.
        car.Position = centre + new Vector3(0f, 11f, 0f);
        game.Run(1);
        bool wasBelow = false;
        game.Scene.Input.Press(KeyCode.W);
        for (int i = 0; i < 400; i++)
        {
            game.Frames(1);
            // Upside down alone could be a car that rolled over somewhere else, so it must also be
            // within 13 metres of the centre.
            wasBelow |= Maths.Angle(car.Up, -Vector3.UnitY) < 30f && (car.Position - centre).Length() < 13f;
        }

        Assert.Equal(holds, wasBelow);
    }

    /// <summary>
    /// Listeners hear true when the fall to another surface begins and false when it is over, once
    /// each and in this order.
    /// </summary>
    [Fact]
    public void AFallToAnotherSurfaceIsTold()
    {
        Transform car = getIn();
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        List<bool> told = [];
        gravity.setGravityControlEnabledEvent.Add(told.Add);
        car.Position = new Vector3(0f, 14f, 24f);
        // The normal is the car's new up, of length 1 (0.64 + 0.36). It falls against it, down and
        // towards negative Z.
        gravity.setCustomNormal(new Vector3(0f, 0.8f, 0.6f));
        game.RunUntil(() => gravity.OnGround && !gravity.rotating && car.Position.Y < 2f, 12);
        Assert.Equal([true, false], told);
    }

    /// <summary>
    /// The car lands on top of the block and drives on for twenty seconds. To get to the underside
    /// it must pass over at least two edges.
    /// </summary>
    [Fact]
    public void OverTheEdgesOfABlockItGoesRoundToo()
    {
        Transform car = getIn(), block = game["Block"].Transform;
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        car.Position = block.Position + new Vector3(0f, 12f, 0f);
        gravity.activateGravityPower(-Vector3.UnitY, Vector3.UnitX);
        game.RunUntil(() => gravity.OnGround && !gravity.rotating);
        HashSet<Vector3> sides = [];
        game.Scene.Input.Press(KeyCode.W);
        for (int i = 0; i < 1000; i++)
        {
            game.Frames(1);
            // Without signs the six sides are alike, so one bound of 12 metres on the largest part
            // covers them.
            Vector3 place = Vector3.Abs(car.Position - block.Position);
            Assert.True(MathF.Max(place.X, MathF.Max(place.Y, place.Z)) < 12f, $"It left the block at {car.Position - block.Position}.");
            // Rounding turns a slight lean into the side it belongs to: (0.1, 0.99, 0) becomes (0,
            // 1, 0).
            sides.Add(new Vector3(MathF.Round(car.Up.X), MathF.Round(car.Up.Y), MathF.Round(car.Up.Z)));
        }

        Assert.Contains(-Vector3.UnitY, sides);
    }

    /// <summary>It fell off a wall, sideways: where it lands, it stands.</summary>
    [Fact]
    public void AFallFromAWallEndsOnWhateverIsThere()
    {
        Transform car = getIn();
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        car.Position = new Vector3(0f, 14f, 24f);
        gravity.setCustomNormal(new Vector3(0f, 0.8f, 0.6f));
        game.RunUntil(() => gravity.OnGround && !gravity.rotating && car.Position.Y < 2f, 12);
        game.Run(1);
        // It fell with its up leaning by about 37 degrees (the cosine is 0.8), so standing within
        // 8 means that it took the floor's normal on landing.
        Assert.InRange(Maths.Angle(car.Up, Vector3.UnitY), 0f, 8f);
    }

    /// <summary>The usual view looks down, at the ground before the car.</summary>
    [Theory]
    [InlineData(0, 0f)]
    [InlineData(1, 0f)]
    [InlineData(2, 0f)]
    [InlineData(0, 1f)]
    public void FromEachViewALaunchLeadsToTheWallAhead(int view, float throttle)
    {
        Transform car = getIn();
        game.Scene.Wall(new Vector3(0f, 5f, 13f), new Vector3(10f, 10f, 1f));
        // View 0 is the one it starts with; each tap on V leads one further, and the half second
        // lets the change finish.
        for (int i = 0; i < view; i++)
        {
            game.Tap(KeyCode.V);
            game.Run(0.5);
        }

        game.Run(1.5);
        // Pressed before the launch, so that the car is already driving when the power takes it.
        if (throttle > 0f)
        {
            game.Scene.Input.Press(KeyCode.W);
        }

        game.Tap(KeyCode.G);
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        game.RunUntil(() => gravity is { powerActivated: false, rotating: false, OnGround: true }, 4);
        // The wall's near side faces negative Z, and that becomes the car's up. A landing on the
        // floor would give 0 here.
        Assert.Equal(-1f, gravity.currentNormal.Z, 0.01f);
    }

    /// <summary>
    /// The near side of the wall is at Z = 159.5, nearly 140 metres from the car. Reaching it
    /// within 14 seconds takes about 10 m/s on average.
    /// </summary>
    [Fact]
    public void AFarWallIsReached()
    {
        Transform car = getIn();
        game.Scene.Wall(new Vector3(0f, 60f, 160f), new Vector3(60f, 60f, 1f));
        car.Position = new Vector3(0f, 50f, 20f);
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        gravity.activateGravityPower(Vector3.UnitZ, Vector3.UnitX);
        game.RunUntil(() => !gravity.powerActivated, 14);
        game.Run(1);
        Assert.Equal(-1f, gravity.currentNormal.Z, 0.01f);
    }

    /// <summary>A car of 1100 kg; only upwards is there a limit.</summary>
    [Theory]
    [InlineData(3f, 1000f, false, false, 32.3f)]
    [InlineData(3f, 1000f, true, false, 54.3f)]
    [InlineData(3f, 2000f, false, false, 16.2f)]
    [InlineData(8f, 1000f, false, true, 40f)]
    public void TheStrongerThePowerTheFasterItFlies(float strength, float weight, bool hurries, bool up, float speed)
    {
        Transform car = getIn();
        // Against the first row, twice the massDivider gives half the speed: 32.3 becomes 16.2.
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        (gravity.settings.speed, gravity.settings.massDivider) = (strength, weight);
        car.Position = new Vector3(0f, 60f, -40f);
        Vector3 way = up ? Vector3.UnitY : Vector3.UnitZ;
        // It has something to fly at, but too far off to reach: at 54.3 m/s, three seconds lead no
        // further than 163 of the 300 metres. The thin side of the box lies along the way.
        game.Scene.Wall(car.Position + (way * 300f), up ? new Vector3(90f, 1f, 90f) : new Vector3(90f, 90f, 1f));
        gravity.activateGravityPower(way, Vector3.UnitX);
        gravity.inputIncreasOrDecreaseGravitySpeed(hurries);
        game.Run(3);

        // The air slows it a little.
        float reached = Vector3.Dot(car.Object.Get<Rigidbody>()!.Velocity, way);
        Assert.InRange(reached, speed * 0.95f, speed);
        // The display shows km/h, and its second number is at least 126, which is 35 m/s. At 32
        // m/s it reads about 115 / 126; at 54 m/s both numbers are the same, about 194.
        Assert.Equal($"{reached * 3.6f:0} / {MathF.Max(reached * 3.6f, 126f):0}", game.Scene.Find<vehicleHUDInfo>()!.currentSpeed!.Value);
    }

    /// <summary>Down to another surface, too, and no longer than that.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheDriverCanHastenAFall(bool hurries)
    {
        Transform car = getIn();
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        car.Position = new Vector3(0f, 80f, -40f);
        gravity.setCustomNormal(new Vector3(0f, 0.8f, 0.6f));
        // The floor lies where the slanting fall ends: 80 metres down go with 60 towards negative
        // Z, from -40 to -100, its middle.
        game.Scene.Wall(new Vector3(0f, -1f, -100f), new Vector3(200f, 1f, 120f));
        // The key is given once the fall is under way, as it is this search that it hastens.
        game.RunUntil(() => gravity.searchingNewSurfaceBelow, 3);
        gravity.inputIncreasOrDecreaseGravitySpeed(hurries);
        game.Run(0.5);
        Assert.Equal(hurries ? 32f : 15f, car.Object.Get<Rigidbody>()!.Velocity.Length(), 2.5f);
        game.RunUntil(() => gravity is { OnGround: true, rotating: false }, 12);
        game.Run(0.2);
        // The key was never let go, so landing itself has to end the haste.
        Assert.False(gravity.accelerating);
    }

    /// <summary>From 250 metres it would come down at 78 metres a second.</summary>
    [Fact]
    public void AFallToAnotherSurfaceSoonGrowsNoFaster()
    {
        Transform car = getIn();
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        car.Position = new Vector3(0f, 250f, -40f);
        gravity.setCustomNormal(new Vector3(0f, 0.8f, 0.6f));
        game.Scene.Wall(new Vector3(0f, -1f, -250f), new Vector3(400f, 1f, 400f));
        // Six seconds of free fall would give about 59 m/s, so a speed of 38 to 46 shows that the
        // growth has stopped.
        game.Run(6);
        Assert.InRange(car.Object.Get<Rigidbody>()!.Velocity.Length(), 38f, 46f);
        // Proves that it is still falling, so the speed above isn't that of a car that has touched
        // something.
        Assert.True(gravity.searchingNewSurfaceBelow);
    }

    /// <summary>Nothing lies above.</summary>
    [Fact]
    public void WhoDrivesOffACeilingIsSoonDown()
    {
        Transform car = getIn();
        car.Position = new Vector3(0f, 11f, 20f);
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        gravity.setCustomNormal(-Vector3.UnitY);
        // Two limits: within 2 seconds it gives up the ceiling's normal, and within 6 more it has
        // turned over and stands on the floor.
        game.RunUntil(() => gravity.isUsingRegularGravity(), 2);
        game.RunUntil(() => gravity is { OnGround: true, rotating: false } && car.Position.Y < 1f, 6);
    }

    /// <summary>From a mast it doesn't reach the ground.</summary>
    [Fact]
    public void ALevelSaysFromWhereAVehicleFeelsForTheGround()
    {
        vehicleGravityControl gravity = game.Get<vehicleGravityControl>("Car");
        Assert.True(gravity.OnGround);
        // The probe for the ground starts at this transform. Three metres higher it finds none,
        // though the car itself hasn't moved.
        gravity.settings.centerOfMass = game.Scene.Create("Mast", game["Car"].Transform.Position + new Vector3(0f, 3f, 0f)).Transform;
        game.Frames(2);
        Assert.False(gravity.OnGround);
    }

    /// <summary>So a rail does with a board.</summary>
    [Fact]
    public void WhatIsSwitchedOffAndOnStaysOnItsWall()
    {
        vehicleGravityControl gravity = game.Get<vehicleGravityControl>("Car on the wall");
        Vector3 place = gravity.Transform.Position;
        // The component has to keep the wall's normal while it is off. If it began anew with the
        // usual down, the car would fall within the second that follows.
        gravity.Enabled = false;
        game.Frames(2);
        gravity.Enabled = true;
        game.Run(1);
        Assert.InRange(Vector3.Distance(place, gravity.Transform.Position), 0f, 0.4f);
    }

    /// <summary>Launched into the open it comes back by itself.</summary>
    [Fact]
    public void WhereNoSurfaceIsTheFlightEnds()
    {
        Transform car = getIn();
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        gravity.activateGravityPower(new Vector3(0f, 1f, -1f), Vector3.UnitX);
        // First the power ends without having met a surface, then the common gravity brings the
        // car down.
        game.RunUntil(() => !gravity.powerActivated);
        game.RunUntil(() => car.Position.Y < 1f && gravity.OnGround, 20);
        // The long way back must not cost the driver his seat.
        Assert.True(player.Get<playerController>()!.driving);
    }

    /// <summary>Whoever gets out on a wall has it as his ground; thrown out in this way, he floats.</summary>
    [Fact]
    public void TheDriverStandsWhereTheCarStands()
    {
        Transform car = getIn();
        car.Position = new Vector3(0f, 0.1f, 20f);
        car.Object.Get<vehicleGravityControl>()!.activateGravityPower(new Vector3(1f, 0.6f, 0f), -Vector3.UnitZ);
        // hasOwnGravity tells the wall from the floor, where the car would also be on the ground
        // and at rest.
        game.RunUntil(() => car.Object.Get<vehicleGravityControl>()! is { OnGround: true, rotating: false, hasOwnGravity: true });
        game.Run(1.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Vector3 place = player.Transform.Position, up = car.Up;
        Assert.False(player.Get<playerController>()!.driving);
        // His up is compared with the car's, not with the world's: the wall is now his ground.
        Assert.InRange(Maths.Angle(player.Transform.Up, up), 0f, 3f);
        game.Hold(0.5, KeyCode.W);
        Vector3 way = player.Transform.Position - place;
        Assert.True(way.Length() > 0.5f, "The player can't walk.");
        // The part of his way along up is how far he left the wall; walking on it keeps that near
        // 0.
        Assert.Equal(0f, Vector3.Dot(way, up), 0.1f);

        game.Tap(KeyCode.E);
        game.Run(0.8);
        car.Object.Get<vehicleHUDManager>()!.ejectFromVehicleWithFreeFloatingMode();
        game.Run(1.5);
        // Read again after the throw, so that the next second measures his drift and not the push.
        place = player.Transform.Position;
        game.Run(1);
        Assert.InRange(Vector3.Distance(place, player.Transform.Position), 0f, 12f);
        // Height is measured along the car's up, since away from the wall is what counts as above
        // here.
        Assert.True(Vector3.Dot(player.Transform.Position - car.Position, up) > 2f, "The player fell.");
    }

    /// <summary>His car holds on to the ceiling, and he doesn't: he is asked first.</summary>
    [Fact]
    public void WhoKeepsHisOwnDownIsAskedBeforeHeFallsFromTheCeiling()
    {
        Transform car = getIn();
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        gravity.changeDriverGravityWhenGetsOff = false;
        gravity.activateGravityPower(Vector3.UnitY, Vector3.UnitZ);
        // Up.Y below -0.9 makes sure of the ceiling, as the floor would satisfy the other two
        // conditions.
        game.RunUntil(() => gravity is { OnGround: true, rotating: false } && car.Up.Y < -0.9f);
        game.Run(1);
        game.Tap(KeyCode.E);
        game.Run(0.3);
        // The first tap only warns him: he is still at the wheel. The second one lets him go, and
        // he falls to the floor.
        Assert.True(player.Get<playerController>()!.driving);
        game.Tap(KeyCode.E);
        game.Run(3);
        Assert.False(player.Get<playerController>()!.driving);
        Assert.True(player.Transform.Position.Y < 1f);
    }

    /// <summary>It had rested there, and holds on to it again.</summary>
    [Fact]
    public void ACarThatComesBackToACeilingStaysThere()
    {
        Transform car = getIn();
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        gravity.activateGravityPower(Vector3.UnitY, Vector3.UnitZ);
        game.RunUntil(() => gravity is { OnGround: true, rotating: false } && car.Up.Y < -0.9f);
        // The car needs a while at rest, so that there is a place to bring it back to.
        game.Run(3);
        Vector3 rest = car.Position;
        SceneObject depth = game.Scene.Create("Depth", new Vector3(0f, -20f, 0f));
        // The box is 6 metres high round Y = -20, so it spans -23 to -17, and the car put at -19
        // is inside.
        depth.Add<BoxCollider>(static box => (box.IsTrigger, box.Size) = (true, new Vector3(200f, 6f, 200f)));
        depth.Add<wayBack>();
        // The car's own gravity is given up before it enters, so its hold on the ceiling
        // afterwards must come from the return.
        gravity.deactivateGravityPower();
        gravity.setCustomNormal(Vector3.UnitY);
        car.Position = new Vector3(60f, -19f, 0f);
        game.Run(4);
        Assert.InRange(Vector3.Distance(rest, car.Position), 0f, 1.5f);
    }

    /// <summary>For whoever drives there it is ground like any other.</summary>
    [Fact]
    public void WhoDrivesDownTheWallOfAPitIsLeftAlone()
    {
        Transform car = game["Car on the wall"].Transform;
        // The box is 8 metres long and centred 9 metres ahead, so it begins 5 metres before the
        // car. Reaching its middle means that the car drove well into it.
        SceneObject depth = game.Scene.Create("Depth", car.Position + new Vector3(0f, 0f, 9f));
        depth.Add<BoxCollider>(static box => (box.IsTrigger, box.Size) = (true, new Vector3(9f, 6f, 8f)));
        depth.Add<wayBack>();
        game.Get<IKDrivingSystem>("Car on the wall/Seats").setDriverExternally(player);
        game.Run(1);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => car.Position.Z > depth.Transform.Position.Z, atMost: 4);
        Assert.DoesNotContain(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "wrong");
    }

    /// <summary>
    /// J throws the driver out floating, so after three seconds he is still in the air; L ends
    /// that, and within two seconds he stands on the ground.
    /// </summary>
    [Fact]
    public void WhoIsThrownOutFloatingComesDownWhenHeWants()
    {
        getIn();
        game.Tap(KeyCode.J);
        game.Run(3);
        Assert.InRange(player.Transform.Position.Y, 2f, 9f);
        game.Tap(KeyCode.L);
        game.Run(2);
        Assert.True(player.Get<playerController>()!.playerOnGround);
    }

    /// <summary>The driver feels a long fall, until the wheels are down.</summary>
    [Fact]
    public void AFastFallShakesTheView()
    {
        Transform car = getIn(), view = game.Scene.Rendering.MainCamera!.Transform;
        car.Position = new Vector3(0f, 18f, 25f);
        // A fall of less than a second must not be felt yet. From 18 metres the ground comes after
        // about 1.9 seconds, so the second look, up to 1.6, is still in the air.
        game.Run(0.7);
        Assert.True(lean(0.2) < 0.001f);
        Assert.True(lean(0.7) > 0.002f, "Nothing is felt.");
        game.Run(4);
        Assert.True(lean(0.5) < 0.001f, "It never ends.");

        // Returns the strongest sideways tilt of the view in that time; Right.Y is 0 when it is
        // level. It samples every 0.05 seconds, as a shake swings through 0 and a single look
        // could miss it.
        float lean(double seconds)
        {
            float most = 0f;
            for (double time = 0; time < seconds; time += 0.05)
            {
                game.Run(0.05);
                most = MathF.Max(most, MathF.Abs(view.Right.Y));
            }

            return most;
        }
    }

    /// <summary>
    /// Works from where the level puts the player, on foot beside "Car", so call it before moving
    /// the car. He then goes wherever its transform is set, and the check stops a test that would
    /// run without a driver.
    /// </summary>
    private Transform getIn()
    {
        game.Tap(KeyCode.E);
        game.Run(0.8);
        Assert.True(player.Get<playerController>()!.driving);
        return game["Car"].Transform;
    }

    /// <summary>Whoever doesn't aim is soon back on his wheels; a wall that is only grazed holds the car.</summary>
    [Theory]
    [InlineData(0f, -0.16f, 0f)]
    [InlineData(0.21f, 0.05f, -1f)]
    public void ALaunchEndsWhereItTouches(float aside, float up, float upAfterwards)
    {
        Transform car = getIn();
        // The first row flies straight ahead and slightly down, so it meets the floor. The second
        // starts at X = 9.5 and drifts 0.21 metres aside for each metre ahead, so it grazes the
        // side wall and stays on it, its up along negative X.
        car.Position = new Vector3(aside == 0f ? 0f : 9.5f, aside == 0f ? car.Position.Y : 2f, 0f);
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        gravity.activateGravityPower(new Vector3(aside, up, 1f), Vector3.UnitX);
        game.RunUntil(() => !gravity.powerActivated, atMost: 2);
        game.RunUntil(() => gravity is { OnGround: true, rotating: false }, atMost: 2);
        game.Run(1);
        Assert.Equal(upAfterwards, car.Up.X, 0.05f);
        Assert.InRange(car.Position.Z, 0f, 45f);
    }

    /// <summary>With a ball of three metres round it, which it has only on its way, it meets a wall that it would pass.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALevelCanWidenTheReachOfAFlight(bool isWide)
    {
        Transform car = getIn();
        car.Position = new Vector3(11f, 5f, 0f);
        SphereCollider ball = car.Object.Add<SphereCollider>(static ball => (ball.Centre, ball.Radius) = (new Vector3(0f, 0.5f, 0f), 3f));
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        // The ball is on the car in both rows; only this field makes it count for the flight.
        gravity.gravityCenterCollider = isWide ? ball : null;
        // Off before the launch: the flight has to switch it on by itself, and off again at the
        // end, as the last line checks.
        ball.Enabled = false;
        gravity.activateGravityPower(Vector3.UnitZ, Vector3.UnitX);
        game.RunUntil(() => !gravity.powerActivated, 4);
        // With the ball the car ends on the side wall, whose normal is along negative X. Without
        // it the car passes that wall and ends on a surface whose normal has no part in X.
        Assert.Equal(isWide ? -1f : 0f, gravity.currentNormal.X, 0.05f);
        game.Run(1);
        Assert.False(ball.Enabled);
    }

    /// <summary>
    /// For this car the wall was there from the start, yet G leads it to the common ground and not
    /// back to the wall. An Up.Y of 0.95 is a lean of about 18 degrees.
    /// </summary>
    [Fact]
    public void OneThatBeganOnAWallIsBroughtDownByThePower()
    {
        game.Get<IKDrivingSystem>("Car on the wall/Seats").setDriverExternally(player);
        game.Run(0.5);
        game.Tap(KeyCode.G);
        game.Run(3);
        Assert.True(game["Car on the wall"].Transform.Up.Y > 0.95f);
    }

    /// <summary>What a level says about a vehicle's gravity counts from the start.</summary>
    [Theory]
    [InlineData("settings", 0f, -3.4f)]
    [InlineData("useGravity", 0f, 0f)]
    [InlineData("regularGravity", -1.7f, 0f)]
    public void ItFallsAsItsLevelSays(string what, float aside, float down)
    {
        using TestGame other = TestGame.Load("gravity-car");
        vehicleGravityControl car = other.Get<vehicleGravityControl>("Car");
        // Each row changes one of the three settings and leaves the others as usual. They are set
        // before the first frame, so nothing has fallen under other values.
        car.settings.gravityMultiplier = what == "settings" ? 2f : 1f;
        car.useGravity = what != "useGravity";
        // It names the up and not the pull: with UnitX the car falls towards negative X.
        car.regularGravity = what == "regularGravity" ? Vector3.UnitX : Vector3.Zero;
        Vector3 start = car.Transform.Position = new Vector3(0f, 9f, -30f);
        other.Run(0.6);
        // Free fall for 0.6 seconds is about 1.76 metres, near the 1.7 of the last row. A
        // multiplier of 2 doubles it, and without gravity the car stays put.
        Assert.InRange(Vector3.Distance(start + new Vector3(aside, down, 0f), car.Transform.Position), 0f, 0.1f);
    }

    /// <summary>A zone that asks nothing about vehicles turns it as it turns a crate: there it stands and drives.</summary>
    [Fact]
    public void WhereLooseThingsFallToAWallItDrivesOnThat()
    {
        Transform car = getIn();
        car.Position = new Vector3(9f, 0.2f, 20f);
        setGravity zone = game.Scene.Create("Zone").Add<setGravity>();
        (zone.useWithAnyRigidbody, zone.useCustomGravityDirection, zone.customGravityDirection) = (true, true, Vector3.UnitX);
        // Tells the zone directly that the car's collider has entered, so the zone needs no
        // collider of its own.
        zone.checkTriggerType(car.Object.GetInChildren<Collider>()!, true);
        game.RunUntil(() => Maths.Angle(car.Up, -Vector3.UnitX) < 12f, 6);
        game.Hold(3, KeyCode.W);
        Assert.True(car.Position.Z > 25f && Maths.Angle(car.Up, -Vector3.UnitX) < 12f,
            $"it is at {car.Position}, its top towards {car.Up}");
        // The key also frees a car that a zone has turned, not just one that flew by the power.
        game.Tap(KeyCode.G);
        game.RunUntil(() => Maths.Angle(car.Up, Vector3.UnitY) < 12f, 5);
    }

    /// <summary>Also where the usual down leads to the planet, too.</summary>
    [Fact]
    public void OnTopOfAPlanetTheKeyBringsItBackAndLaunchesIt()
    {
        Transform car = getIn(), planet = game["Planet"].Transform;
        car.Position = planet.Position + new Vector3(0f, 14f, -7f);
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        // From 14 metres above and 7 behind the centre, (0, -1, 0.5) points straight at it. The
        // car lands about 27 degrees from the top.
        gravity.activateGravityPower(new Vector3(0f, -1f, 0.5f), Vector3.UnitX);
        game.RunUntil(() => gravity.OnGround && !gravity.rotating);
        game.Run(1);
        // It has to stand beside the top, with Up.Y near 0.89. At the very top the planet's normal
        // would be the usual up, and the first tap would have nothing to bring back.
        Assert.True(Maths.Angle(car.Up, car.Position - planet.Position) < 10f && car.Up.Y < 0.95f);
        game.Tap(KeyCode.G);
        game.Run(1);
        Assert.Equal(Vector3.UnitY, gravity.currentNormal);
        // The same key now does the other thing: with the usual down restored it launches, though
        // the car is still on the planet.
        game.Tap(KeyCode.G);
        game.Run(0.2);
        Assert.True(gravity.powerActivated);
    }

    /// <summary>From wall to floor to wall, in twelve seconds.</summary>
    [Fact]
    public void AWallThatTurnsTakesTheCarAlong()
    {
        Transform car = getIn();
        SceneObject wall = game.Scene.Create("Turning", new Vector3(-30f, 20f, -20f));
        // Tagged before the car lands on it, so that it is known as a moving surface from the
        // first contact.
        wall.Tag = "moving";
        wall.Add<BoxCollider>(static box => box.Size = new Vector3(1f, 24f, 24f));
        car.Position = wall.Transform.Position + new Vector3(6f, 3f, 0f);
        vehicleGravityControl gravity = car.Object.Get<vehicleGravityControl>()!;
        gravity.activateGravityPower(-Vector3.UnitX, Vector3.UnitZ);
        game.RunUntil(() => gravity.OnGround && !gravity.rotating);
        game.Run(1);
        // The car's place as the wall sees it. It stays the same while the wall turns, if the car
        // is carried along.
        Vector3 place = wall.Transform.ToLocalPoint(car.Position);
        for (int i = 0; i < 600; i++)
        {
            // 0.3 degrees in each of 600 frames makes 180: the side with the car begins as a wall,
            // is a floor after 300 frames and ends as a wall facing the other way.
            wall.Transform.Rotation = Rotation.AngleAxis(0.3f, Vector3.UnitZ) * wall.Transform.Rotation;
            game.Frames(1);
            Assert.InRange(Vector3.Distance(place, wall.Transform.ToLocalPoint(car.Position)), 0f, 0.3f);
        }

        // The wall's Right is the normal of the side on which the car landed, and it has turned
        // with the wall.
        Assert.InRange(Maths.Angle(car.Up, wall.Transform.Right), 0f, 3f);
    }
}
