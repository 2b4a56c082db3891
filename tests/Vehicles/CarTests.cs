/*
 * Puts a player at the wheel of the car "Car", plays keys and mouse to it and checks how it
 * drives, brakes, jumps, stands and is seen by its camera. The constructor loads the level and
 * gets in, so a test begins with a seated driver; some build slopes, walls or trees first and set
 * the car on them, and some load a game of their own. start puts the car at a fixed place with a
 * given speed, facing positive Z, so that X measures how far it went aside. Hold keeps keys down
 * for some seconds, while Press lasts until Release. What could go wrong for a moment only is
 * checked frame by frame in a loop.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class CarTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("driverless-car");
    private readonly carController car;
    private readonly Rigidbody body;

    /// <summary>
    /// Runs anew for each test case. GetIn has to come first, as it hands over the car whose body
    /// the tests then move and measure.
    /// </summary>
    public CarTests()
    {
        car = game.GetIn<carController>("Car");
        body = car.mainRigidbody!;
    }

    public void Dispose() => game.Dispose();

    /// <summary>A level may want a toy or a monster: its wheels grow with it.</summary>
    [Theory]
    [InlineData("car", 0.6f)]
    [InlineData("car", 1.6f)]
    [InlineData("motorbike", 1.5f)]
    public void OfAnySizeItStandsOnItsWheelsAndDrives(string template, float size)
    {
        using TestGame other = TestGame.FromObjects($$"""
            { "name": "Floor", "position": [0, -0.5, 50], "solid": { "size": [200, 1, 300], "material": "concrete" } },
            { "template": "{{template}}", "name": "It", "scale": {{size}} },
            { "template": "game", "inside": { "Players/Player": { "position": [-10, 0, 0] } } }
            """);
        // The floor is 1 thick about Y -0.5, so its top lies at 0 and a height in this scene is a
        // height above ground.
        wheeledVehicle vehicle = other.Get<wheeledVehicle>("It");
        other.Run(2);
        List<Wheel> wheels = [];
        vehicle.Object.GetInChildren(wheels);
        // Radius is the size before scaling, so it is multiplied here: a wheel of radius 0.5 on a
        // car of size 0.6 must have its centre 0.3 above the floor, once its Drop is taken off.
        Assert.All(wheels, wheel => Assert.Equal(wheel.Radius * size, wheel.Transform.Position.Y - wheel.Drop, 0.03f));
        other.Get<IKDrivingSystem>("It/Seats").setDriverExternally(other["Game/Players/Player 1/Character"]);
        other.Run(0.5);
        other.Hold(2, KeyCode.W);
        other.Hold(1, KeyCode.W, KeyCode.D);
        // Upright, and more than 8 forward from its start at 0, so a vehicle that stands well but
        // doesn't move fails too.
        Assert.True(vehicle.Transform.Up.Y > 0.95f && vehicle.Transform.Position.Z > 8f);
    }

    /// <summary>Also while it changes gear.</summary>
    [Fact]
    public void ACarThatIsSwitchedOffAndOnDrivesAsBefore()
    {
        game.Scene.Input.Press(KeyCode.W);
        // Waits for the middle of a gear change, so that the car is switched off with that change
        // unfinished.
        game.RunUntil(() => car.changingGear, 20);
        game.Scene.Input.Release(KeyCode.W);
        car.Object.SetActive(false);
        game.Run(0.5);
        car.Object.SetActive(true);
        game.Run(0.5);
        // Switching the car off has put its driver out, so he must get in again below.
        Assert.False(car.driving);

        // GetIn needs him beside the car, so he is set down 1.9 to its left first.
        game["Game/Players/Player 1/Character"].Transform.Position = car.Transform.Position - (car.Transform.Right * 1.9f);
        game.GetIn<carController>("Car");
        game.Hold(2, KeyCode.W);
        // currentSpeed is about three times the metres a second, so 15 stands for some 5 of them
        // after two seconds of throttle.
        Assert.InRange(car.currentSpeed, 15f, 100f);
    }

    /// <summary>As far, but a little later.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheViewMayGlideToWhereTheHandTurnsIt(bool isFirstPerson)
    {
        vehicleCameraController views = game.Get<vehicleCameraController>("Car/Views");
        // Taps through the views until one of the wanted kind is reached; the run after each tap
        // gives the change time to end before the next look.
        for (; views.isFirstPerson != isFirstPerson; game.Run(0.6))
        {
            game.Tap(KeyCode.V);
        }

        // Measured before smoothing is switched on, as the yardstick for the two turns below.
        float atOnce = turn(seconds: 0.04);
        (views.useSmoothCameraRotation, views.useSmoothCameraRotationFirstPerson,
            views.useSmoothCameraRotationThirdPerson) = (true, true, true);
        // In the same short time a gliding view has begun to turn, by at least a twentieth, but
        // has done no more than half.
        Assert.InRange(turn(seconds: 0.04), atOnce * 0.05f, atOnce * 0.5f);
        // Lets this glide run out, or its rest would be added to the next turn.
        game.Run(1);
        Assert.InRange(turn(seconds: 1), atOnce * 0.9f, atOnce * 1.1f);

        float turn(double seconds)
        {
            Vector3 before = views.getCurrentCameraTransform()!.Forward;
            game.Scene.Input.MoveMouseBy(new Vector2(60f, 0f));
            game.Run(seconds);
            // Without their heights the two directions differ only by the turn about the vertical,
            // which is what the mouse moved.
            return Maths.Angle(before with { Y = 0f }, views.getCurrentCameraTransform()!.Forward with { Y = 0f });
        }
    }

    [Fact]
    public void ItGetsQuickerGearByGearAndBrakesToAStandstill()
    {
        // Holds one entry for each change of gear with the speed at that step. Until the first
        // entry the gear is compared with 0, so a car that is still in 0 adds nothing.
        List<(int Gear, float Speed)> shifts = [];
        StepActor.On(game.Scene, () =>
        {
            if (car.currentGear != (shifts.Count > 0 ? shifts[^1].Gear : 0))
            {
                shifts.Add((car.currentGear, car.currentSpeed));
            }
        });
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => body.Velocity.Length() >= 10f);
        // The speed that is shown is three times the body's own: 10 metres a second read as 30.
        Assert.Equal(body.Velocity.Length() * 3f, car.currentSpeed, 0.5f);
        game.RunUntil(() => car.currentGear == 2, atMost: 15);
        game.Scene.Input.Release(KeyCode.W);
        game.Frames(1);
        // Exactly these two, so a gear that is skipped, or that flickers back and forth at the
        // limit, fails.
        Assert.Equal([1, 2], shifts.Select(static shift => shift.Gear));
        // In metres a second it shifts at about 10 to 12 and, for the next gear, at about 20 to
        // 22.
        Assert.InRange(shifts[0].Speed, 29f, 36f);
        Assert.InRange(shifts[1].Speed, 59f, 66f);
        Assert.True(car.otherCarParts.engineAudio!.IsPlaying);

        Vector3 from = body.Transform.Position;
        game.Scene.Input.Press(KeyCode.S);
        // S backs the car up once it stands, so the wait ends just before that, and the way
        // measured is the braking way alone.
        game.RunUntil(() => body.Velocity.Z < 0.5f, atMost: 5);
        game.Scene.Input.Release(KeyCode.S);
        Assert.InRange(Vector3.Distance(from, body.Transform.Position), 15f, 35f);
    }

    /// <summary>Keys steer all or nothing, at any speed.</summary>
    [Theory]
    [InlineData(8f)]
    [InlineData(18f)]
    [InlineData(30f)]
    public void FullLockTurnsTheCarAndNeverSpinsIt(float speed)
    {
        start(speed);
        game.Hold(2, KeyCode.W, KeyCode.D);
        // The part of the motion that goes sideways, as the sine of the angle between where the
        // car looks and where it moves: 0.25 is about 14 degrees, 1 would be a slide broadside.
        float side = Vector3.Dot(body.Velocity.Normalized(), body.Transform.Right);
        Assert.InRange(side, -0.25f, 0.25f);
        // Turned by at least 25 degrees from where it began, so a car that stays stable by not
        // steering fails.
        Assert.InRange(Maths.Angle(Vector3.UnitZ, body.Transform.Forward), 25f, 179f);
        // Lifting off and then braking in the bend unloads the rear wheels, so the tail is most
        // likely to break away here; the limit is a little wider for it.
        game.Hold(0.8, KeyCode.D);
        game.Hold(0.4, KeyCode.D, KeyCode.S);
        Assert.InRange(Vector3.Dot(body.Velocity.Normalized(), body.Transform.Right), -0.3f, 0.3f);
        game.Hold(1.5, KeyCode.W);
        // With the wheel let go it has to run straight again instead of swinging on.
        Assert.Equal(0f, body.AngularVelocity.Y, 0.1f);
    }

    /// <summary>Metres aside in a second and a half: a lane at most. Held, the key turns the car as hard as its tyres can.</summary>
    [Theory]
    [InlineData(80f, 0.2, 1.5f, 3.5f)]
    [InlineData(110f, 0.2, 1.5f, 3.7f)]
    [InlineData(50f, 0.2, 4.5f, 6.5f)]
    [InlineData(80f, 1.5, 6f, 10f)]
    public void ATapOfAKeyAtSpeedMovesItByALane(float kilometresAnHour, double seconds, float least, float most)
    {
        // Kilometres an hour become metres a second: 80 become 22.2.
        start(kilometresAnHour / 3.6f);
        game.Hold(0.2, KeyCode.W);
        float from = body.Transform.Position.X;
        game.Hold(seconds, KeyCode.W, KeyCode.D);
        // Fills up to a second and a half, so the rows compare: 0.2 held leaves 1.3 straight on,
        // and 1.5 held leaves nothing.
        game.Hold(1.5 - seconds, KeyCode.W);
        // The car starts along Z, so X is the way aside, and D moves it to the positive side.
        Assert.InRange(body.Transform.Position.X - from, least, most);
    }

    /// <summary>Both keys stop it, and the boost that was held first begins with the throttle.</summary>
    [Fact]
    public void TheBrakeIsAsGoodAsBackingUp()
    {
        List<float> ways = [];
        foreach (KeyCode key in new[] { KeyCode.S, KeyCode.Space })
        {
            // The same place and speed for both keys, so that their ways can be compared.
            start(20f);
            Vector3 from = body.Transform.Position;
            game.Scene.Input.Press(key);
            game.RunUntil(() => body.Velocity.Length() < 0.7f, atMost: 6);
            game.Scene.Input.Release(key);
            ways.Add(Vector3.Distance(from, body.Transform.Position));
        }

        // The way with S comes first in the list. The one with Space may be at most 2 longer, and
        // not below 10, which would be a dead stop.
        Assert.InRange(ways[1], 10f, ways[0] + 2f);
        game.Run(1);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Run(0.3);
        // Shift alone doesn't boost. It stays down while W is pressed, so the boost must begin
        // without a new press.
        Assert.False(car.usingBoost);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.3);
        Assert.True(car.usingBoost);
    }

    /// <summary>Whoever backs away from a wall wants to get past it: the nose never turns to it first, while he still rolls back.</summary>
    [Theory]
    [InlineData("car")]
    [InlineData("motorbike")]
    public void AfterBackingUpItGoesWhereOneSteers(string template)
    {
        using TestGame other = TestGame.FromObjects($$"""
            { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [200, 1, 300], "material": "concrete" } },
            { "template": "{{template}}", "name": "It" },
            { "template": "game", "inside": { "Players/Player": { "position": [-10, 0, 0] } } }
            """);
        Transform vehicle = other["It"].Transform;
        other.Run(0.5);
        other.Get<IKDrivingSystem>("It/Seats").setDriverExternally(other["Game/Players/Player 1/Character"]);
        other.Run(0.5);
        // Two seconds backwards, so the car still rolls back when W and A are pressed together.
        other.Hold(2, KeyCode.S);
        Vector3 from = vehicle.Position;
        Assert.True(from.Z < -5f, $"it backs up to {from}");
        other.Scene.Input.Press(KeyCode.W);
        other.Scene.Input.Press(KeyCode.A);
        float farthestRight = 0f, farthestBack = 0f;
        for (int i = 0; i < 150; i++)
        {
            other.Frames(1);
            // Facing positive Z at first, its nose shows a positive X when it turns right, the
            // wrong way for A. The largest value is kept, as a short swing would be gone by the
            // end.
            farthestRight = MathF.Max(farthestRight, vehicle.Forward.X);
            farthestBack = MathF.Max(farthestBack, from.Z - vehicle.Position.Z);
        }

        // 0.1 is about 6 degrees to the wrong side, and below, -0.3 is about 17 to the right one.
        Assert.InRange(farthestRight, 0f, 0.1f);
        Assert.InRange(farthestBack, 0f, 8f);
        Assert.True(vehicle.Forward.X < -0.3f, $"it looks {vehicle.Forward}");
    }

    /// <summary>Wedged against a tree, its rear in the air, it backs up as soon as the stick says so.</summary>
    [Fact]
    public void WheelsThatSpinInTheAirStopAndTurnBack()
    {
        using TestGame other = TestGame.FromObjects("""
            { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [200, 1, 300], "material": "concrete" } },
            { "name": "Block", "position": [0, 0.6, 0], "solid": { "size": [0.9, 1.2, 2], "material": "concrete" } },
            { "template": "car", "name": "It", "position": [0, 1.25, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [-10, 0, 0] } } }
            """);
        // The block's top is at 1.2 and it is only 0.9 wide, so the car comes to rest on its belly
        // with its wheels free on both sides.
        other.Run(1);
        other.Get<IKDrivingSystem>("It/Seats").setDriverExternally(other["Game/Players/Player 1/Character"]);
        other.Run(0.5);
        carController it = other.Get<carController>("It");
        other.Hold(1.5, KeyCode.W);
        // If a wheel touched the floor the car could drive off, and the rest would show nothing
        // about wheels in the air.
        Assert.False(it.anyOnGround);
        other.Scene.Input.Press(KeyCode.S);
        List<Wheel> wheels = [];
        it.Object.GetInChildren(wheels);
        // One wheel that turns back is enough. The time is short, so wheels that first take long
        // to run down from W fail.
        other.RunUntil(() => wheels.Exists(static wheel => wheel.Rpm < -20f), 1.5, "a wheel that turns back");
    }

    /// <summary>Its driven wheels carry little there, and the hill pulls it against the trunk.</summary>
    [Theory]
    [InlineData(25f)]
    [InlineData(35f)]
    public void ItBacksAwayFromATreeDownhill(float downhill)
    {
        // Built high above the level, where nothing else is in the way. A positive angle tips the
        // slope down ahead of the car.
        BoxCollider slope = game.Scene.Wall(new Vector3(0f, 40f, 0f), new Vector3(30f, 1f, 100f), "Slope");
        slope.Transform.Rotation = Rotation.Euler(downhill, 0f, 0f);
        // Places are given in the slope's own space, where 0.5 is its surface, so the tree stands
        // 5 ahead of the car at any angle.
        game.Scene.Wall(slope.Transform.ToWorldPoint(new Vector3(0f, 1f, 5f)), new Vector3(0.7f, 4f, 0.7f), "Tree");
        body.Transform.SetPose(slope.Transform.ToWorldPoint(new Vector3(0f, 0.8f, 0f)), slope.Transform.Rotation);
        game.Hold(1.5, KeyCode.W);
        Vector3 from = body.Transform.Position;
        game.Hold(2.5, KeyCode.S);
        // Only the way along the car's own axis counts, and backwards is negative; sliding
        // sideways past the tree doesn't pass.
        Assert.True(Vector3.Dot(body.Transform.Position - from, body.Transform.Forward) < -1.5f,
            $"It went from {from} to {body.Transform.Position}.");
    }

    /// <summary>Up a hill its wheels find no hold on a trunk, and who runs over a rock downhill comes down on them.</summary>
    [Theory]
    [InlineData("pine", -20f, 0.75f, 0.95f)]
    [InlineData("pine", -20f, 0.95f, 0.95f)]
    [InlineData("rock", 20f, 0.5f, 0.6f)]
    [InlineData("rock", 20f, 1.1f, 0.6f)]
    public void WhatStandsInItsWayNeverTurnsItOver(string thing, float downhill, float side, float least)
    {
        BoxCollider hill = game.Scene.Wall(new Vector3(0f, 60f, 0f), new Vector3(60f, 1f, 200f), "Hill");
        hill.Transform.Rotation = Rotation.Euler(downhill, 0f, 0f);
        // The hill is 1 thick, so 0.5 in its own space puts the foot of the thing on its surface.
        // It keeps no tilt and stands plumb, as a tree on a hill does.
        SceneObject upright = game.Scene.Copy(
            game.Scene.Templates.Find(thing)!, hill.Transform.ToWorldPoint(new Vector3(side, 0.5f, 12f)), Quaternion.Identity);
        upright.Transform.LocalScale = new Vector3(1.4f);
        body.Transform.SetPose(hill.Transform.ToWorldPoint(new Vector3(0f, 0.6f, 0f)), hill.Transform.Rotation);
        game.Run(0.3);
        // It is already moving at 6, so it meets the thing with a push and not only with the pull
        // of its wheels.
        body.Velocity = body.Transform.Forward * 6f;
        game.Scene.Input.Press(KeyCode.W);
        for (int i = 0; i < 200; i++)
        {
            game.Frames(1);
            // The cosine of the angle between car and hill: 0.95 allows about 18 degrees and 0.6
            // about 53. Looked at in each frame, since a car may roll right over and end upright.
            Assert.True(Vector3.Dot(body.Transform.Up, hill.Transform.Up) > least, $"{body.Transform.Up} at {body.Transform.Position}");
        }
    }

    /// <summary>It shoves it aside instead.</summary>
    [Theory]
    [InlineData(45f, 0f)]
    [InlineData(135f, 0.9f)]
    public void ItNeverClimbsOntoAnotherCar(float turn, float side)
    {
        Vector3 place = body.Transform.Position;
        game.Scene.Copy(game.Scene.Templates.Find("car")!, place + new Vector3(side, 0f, 8f), Rotation.Euler(0f, turn, 0f));
        game.Scene.Input.Press(KeyCode.W);
        for (int i = 0; i < 200; i++)
        {
            game.Frames(1);
            // Measured against its height at the start, in each frame: a car that rides up on the
            // other and drops off again would end at the right height.
            Assert.InRange(body.Transform.Position.Y, place.Y - 0.3f, place.Y + 0.2f);
        }
    }

    /// <summary>Metres in four seconds: up the banks beside a road, and never over those that end a place.</summary>
    [Theory]
    [InlineData(30f, 10f, 25f)]
    [InlineData(38f, -10f, 0f)]
    public void FromStandingItClimbsABankButNoWall(float uphill, float least, float most)
    {
        BoxCollider bank = game.Scene.Wall(new Vector3(0f, 60f, 0f), new Vector3(30f, 1f, 150f), "Bank");
        bank.Transform.Rotation = Rotation.Euler(-uphill, 0f, 0f);
        body.Transform.SetPose(bank.Transform.ToWorldPoint(new Vector3(0f, 0.55f, -30f)), bank.Transform.Rotation);
        // Held by the brake it settles on its springs, so that the drop onto the bank isn't
        // counted as way.
        game.Hold(1, KeyCode.Space);
        Vector3 from = body.Transform.Position;
        game.Hold(4, KeyCode.W);
        // Positive is uphill. The steep row lets the car slide back by up to 10, but not gain
        // anything.
        Assert.InRange(Vector3.Dot(body.Transform.Position - from, bank.Transform.Forward), least, most);
    }

    /// <summary>Aslant at its foot one of the driven wheels hangs in the air.</summary>
    [Theory]
    [InlineData(22f)]
    [InlineData(26f)]
    public void WithItsNoseInABankItDrivesUp(float uphill)
    {
        // Its top is at 60 and it ends at Z 0, where the bank begins.
        game.Scene.Wall(new Vector3(0f, 59.5f, -20f), new Vector3(90f, 1f, 40f), "Floor");
        BoxCollider bank = game.Scene.Wall(Vector3.Zero, new Vector3(90f, 1f, 60f), "Bank");
        bank.Transform.Rotation = Rotation.Euler(-uphill, 0f, 0f);
        // Set after the turn, since it needs the turned axes. Half the bank's length is 30, so
        // with 29.9 its lower edge starts 0.1 before the floor ends, with its surface at 60, and
        // no gap or step is left between them.
        bank.Transform.Position = new Vector3(0f, 60f, 0f) + (bank.Transform.Forward * 29.9f) - (bank.Transform.Up * 0.5f);
        // Turned by 30 degrees, so one front corner meets the bank before the other.
        body.Transform.SetPose(new Vector3(0.5f, 60.2f, 0.3f), Rotation.Euler(0f, 30f, 0f));
        game.Hold(1, KeyCode.Space);
        Vector3 from = body.Transform.Position;
        game.Hold(3, KeyCode.W);
        Assert.True(Vector3.Distance(from, body.Transform.Position) > 9f);
    }

    /// <summary>Even downhill, where it would roll away for good.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(10f)]
    public void WhoJumpsOutFindsTheCarAFewStepsAhead(float downhill)
    {
        BoxCollider road = game.Scene.Wall(new Vector3(0f, 40f, 0f), new Vector3(30f, 1f, 300f), "Road");
        road.Transform.Rotation = Rotation.Euler(downhill, 0f, 0f);
        // The road's surface is at about 40.5 there, so the car drops a little and is given time
        // to settle before it gets its speed.
        body.Transform.SetPose(new Vector3(0f, 40.8f, 0f), road.Transform.Rotation);
        game.Run(0.5);
        body.Velocity = body.Transform.Forward * 12f;
        game.Hold(0.5, KeyCode.W);
        Vector3 left = body.Transform.Position;
        game.Tap(KeyCode.E);

        // He himself doesn't stand at once, either.
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        Vector3 exit = player.Position;
        game.Run(0.4);
        // At 12 metres a second 0.4 seconds are 4.8 metres, so he is carried on with nearly the
        // car's speed at most, and by 2 at least.
        Assert.InRange(Vector3.Dot(player.Position - exit, body.Transform.Forward), 2f, 5f);
        game.RunUntil(() => body.Velocity.Length() < 0.1f, atMost: 8);
        Assert.False(car.driving);
        // Measured from where he got out: the car rolls on a little, even on the flat, but stops
        // by itself.
        Assert.InRange(Vector3.Distance(left, body.Transform.Position), 5f, 35f);
    }

    [Fact]
    public void TheHandbrakeLetsTheTailSlideAndLeavesMarksWhileTheCarMoves()
    {
        skidsManager marks = skidsManager.of(game.Scene);
        start(16f);
        game.Hold(1, KeyCode.D, KeyCode.Space);
        // In a slide to the right the car moves towards its own left, so the value is negative:
        // -0.35 is about 20 degrees. This is more than full lock alone may reach.
        Assert.InRange(Vector3.Dot(body.Velocity.Normalized(), body.Transform.Right), -1f, -0.35f);
        Mesh tracks = marks.originalMesh!.Mesh!;
        // Marks show by the alpha of the mesh's vertex colours, so the clearly visible ones are
        // counted.
        int drawn = tracks.Colours.Count(static colour => colour.A > 0.2f);
        Assert.True(drawn > 100);
        game.Scene.Input.Press(KeyCode.Space);
        game.RunUntil(() => body.Velocity.Length() < 1f, atMost: 5);
        drawn = tracks.Colours.Count(static colour => colour.A > 0f);
        game.Run(1);
        // Space is still held, but the car hardly moves any more: a second later no mark may have
        // been added or have faded away.
        Assert.Equal(drawn, tracks.Colours.Count(static colour => colour.A > 0f));
    }

    [Fact]
    public void ACarSettlesUnheardWhenALevelBegins()
    {
        using var level = TestGame.Load("car");
        // Lifted by 0.9 before its first frame, so that it really falls onto its wheels.
        level["Car"].Transform.Position += new Vector3(0f, 0.9f, 0f);
        for (int i = 0; i < 50; i++)
        {
            level.Frames(1);
            // Checked in each of the first 50 frames, as a short sound could be over by the end.
            Assert.DoesNotContain(level.Scene.Audio.Voices, static voice => voice.Clip.Name == "bump");
        }
    }

    /// <summary>
    /// Whoever goes back a little to get round something looks where he then goes: the view swings round for who really drives backwards.
    /// </summary>
    [Fact]
    public void TheViewTurnsRoundOnlyForALongWayBack()
    {
        Transform eye = game.Scene.Rendering.MainCamera!.Transform;
        // A short way back: 2.2 seconds are not enough to swing the view round.
        game.Hold(2.2, KeyCode.S, KeyCode.D);
        Assert.InRange(aside(), 0f, 60f);
        game.Scene.Input.Press(KeyCode.W);
        for (int i = 0; i < 90; i++)
        {
            game.Frames(1);
            // Nor may it begin to swing late, when the car already goes forwards again.
            Assert.InRange(aside(), 0f, 60f);
        }

        game.Scene.Input.Release(KeyCode.W);
        game.Hold(6, KeyCode.S);
        // After six seconds backwards the camera looks over the tail, nearly opposite to the car.
        Assert.InRange(aside(), 150f, 180f);

        // On the gas again he looks ahead at once, though he still rolls.
        game.Hold(1, KeyCode.W);
        Assert.InRange(aside(), 0f, 60f);

        // The angle between view and car seen from above, so the camera's tilt doesn't count.
        float aside() => Maths.Angle(eye.Forward with { Y = 0f }, car.Transform.Forward with { Y = 0f });
    }

    /// <summary>Whoever is about to back into something doesn't look to the other side first, or not for long.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATrunkThatStopsItLeavesTheViewBehindTheCar(bool comesLate)
    {
        Transform eye = game.Scene.Rendering.MainCamera!.Transform;
        game.Scene.Input.Press(KeyCode.S);
        game.Run(comesLate ? 5 : 1.5);
        // After 5 seconds back the view has turned round, after 1.5 it hasn't yet. This makes sure
        // that the two rows start from different states.
        Assert.Equal(comesLate, aside() > 150f);
        // The late trunk is near and stops the car soon; the early one is 20 away, so the car
        // still backs up to it within the loop.
        game.Scene.Wall(car.Transform.Position - (car.Transform.Forward * (comesLate ? 5f : 20f)), new Vector3(0.6f, 6f, 0.6f), "Trunk");
        // A view that has turned needs time to come back. One that hasn't gets none, and is
        // watched from the first frame.
        game.Run(comesLate ? 3 : 0);
        for (int i = 0; i < 200; i++)
        {
            game.Frames(1);
            Assert.InRange(aside(), 0f, 60f);
        }

        // The trunk must really have held the car, or a view that stayed put would have another
        // cause.
        Assert.InRange(body.Velocity.Length(), 0f, 1f);

        float aside() => Maths.Angle(eye.Forward with { Y = 0f }, car.Transform.Forward with { Y = 0f });
    }

    /// <summary>Among old trees, too, the driver sees his way and not his roof.</summary>
    [Fact]
    public void TrunksBehindTheCarDoNotRaiseTheCamera()
    {
        Transform eye = game.Scene.Rendering.MainCamera!.Transform;
        // Taken before the trunks stand, as the view to be kept.
        float pitch = eye.EulerAngles.X, distance = Vector3.Distance(eye.Position, car.Transform.Position);
        // Three trunks side by side, 0.6 thick and 1 apart, so gaps of 0.4 are left between them:
        // the camera's line to the car is crossed by trunks and not by a whole wall.
        for (int i = -1; i <= 1; i++)
        {
            Vector3 place = car.Transform.Position - (car.Transform.Forward * 3f) + (car.Transform.Right * i);
            game.Scene.Wall(place, new Vector3(0.6f, 12f, 0.6f), "Trunk");
        }

        game.Run(2);
        Assert.Equal(pitch, eye.EulerAngles.X, 3f);
        Assert.Equal(distance, Vector3.Distance(eye.Position, car.Transform.Position), 0.3f);
    }

    /// <summary>Who breaks through a barrier doesn't see his car from inside.</summary>
    [Fact]
    public void WhatFliesByDoesNotPushTheCamera()
    {
        Transform eye = game.Scene.Rendering.MainCamera!.Transform;
        float distance = Vector3.Distance(eye.Position, car.Transform.Position);
        SceneObject plank = game.Scene.Create("Plank", eye.Position + (eye.Forward * 2f));
        // A body makes it a loose thing and not part of the place. Without gravity it stays
        // between camera and car for the frames that follow.
        plank.Add<Rigidbody>().UseGravity = false;
        plank.Add<BoxCollider>().Size = new Vector3(1.5f, 1.5f, 0.2f);
        game.Frames(10);
        Assert.Equal(distance, Vector3.Distance(eye.Position, car.Transform.Position), 0.3f);
    }

    /// <summary>
    /// In a narrow cutting, too, its driver sees more than its tail: from above, and from behind again once there is room.
    /// </summary>
    [Fact]
    public void AWallBehindTheCarRaisesTheCamera()
    {
        Transform eye = game.Scene.Rendering.MainCamera!.Transform;
        float pitch = eye.EulerAngles.X;
        SceneObject wall = game.Scene.Create("Wall", car.Transform.Position - (car.Transform.Forward * 3f));
        wall.Add<BoxCollider>().Size = new Vector3(12f, 16f, 0.4f);
        game.Run(2);
        // The wall stands 3 behind the car, so 3.5 can't be reached by squeezing in before it; the
        // camera has to go up.
        Assert.True(Vector3.Distance(eye.Position, car.Transform.Position) > 3.5f, $"{eye.Position - car.Transform.Position}");
        Assert.InRange(eye.EulerAngles.X, pitch + 15f, 75f);
        // Gone at once, so the two seconds that follow are for the camera's way back.
        wall.DestroyNow();
        game.Run(2);
        Assert.Equal(pitch, eye.EulerAngles.X, 2f);
    }

    [Fact]
    public void AJumpAskedForInTheAirHappensWhenItLands()
    {
        game.Tap(KeyCode.C);
        game.Run(0.3);
        Assert.False(car.anyOnGround);
        // Pressed in the air, where it can't take effect, and released again before the car lands.
        game.Tap(KeyCode.C);
        game.RunUntil(() => car.anyOnGround);
        // No key is down by now, so this second take-off can only come from the tap in the air.
        game.RunUntil(() => !car.anyOnGround, atMost: 0.5);
        Assert.InRange(body.Velocity.Y, 2f, 6f);

        // It comes down once, without a hop.
        game.RunUntil(() => car.anyOnGround);
        game.Run(0.3);
        for (int i = 0; i < 50; i++)
        {
            // One landing was waited for above, so a single frame off the ground here is a hop.
            game.Frames(1);
            Assert.True(car.anyOnGround);
        }
    }

    /// <summary>As long as its boost lasts.</summary>
    [Fact]
    public void HeldTheJumpKeyLiftsItForAWhile()
    {
        using var track = TestGame.Load("car");
        Transform lifted = track.GetIn<carController>("Car").Transform;
        Assert.False(HasJets());
        track.Scene.Input.Press(KeyCode.C);
        track.Run(1.2);
        Assert.InRange(lifted.Position.Y, 3f, 15f);
        Assert.True(HasJets());
        // The key is still held, so only the end of the boost brings it down.
        track.Run(6);
        Assert.InRange(lifted.Position.Y, -0.5f, 0.5f);
        Assert.True(lifted.Up.Y > 0.9f);
        Assert.False(HasJets());

        // Seen and heard.
        bool HasJets()
        {
            // The sound decides, and the flames have to agree with it, so a call checks both and
            // then tells whether the jets are on.
            carController raised = lifted.Object.Get<carController>()!;
            bool isHeard = raised.otherCarParts.boostAudio!.Volume > 0.2f;
            Assert.All(raised.boostingParticles, flame => Assert.Equal(isHeard, flame.IsPlaying && flame.Loops));
            return isHeard;
        }
    }

    [Fact]
    public void ItsCrashesRaiseDust()
    {
        Vector3 ahead = car.Transform.Position + (car.Transform.Forward * 12f);
        game.Scene.Copy(game.Scene.Templates.Find("rock")!, ahead, Quaternion.Identity);
        game.Scene.Input.Press(KeyCode.W);
        // The dust doesn't have to exist before the crash, so a missing object simply counts as
        // not yet.
        game.RunUntil(() => game.Scene.FindObject("crash-dust")?.Get<ParticleSystem>() is { ParticleCount: > 0 }, 5);
    }

    [Fact]
    public void OnItsBackItTurnsUprightAfterAMoment()
    {
        // Lifted by 2, so that it isn't turned over into the ground.
        body.Transform.SetPose(body.Transform.Position + (Vector3.UnitY * 2f), Rotation.Euler(0f, 0f, 180f));
        game.Run(1.2);
        // Still on its back after 1.2 seconds: it must not turn at once. Two seconds later it has
        // to stand.
        Assert.True(body.Transform.Up.Y < 0f);
        game.Run(2);
        Assert.True(body.Transform.Up.Y > 0.98f);
    }

    /// <summary>On a rock under its belly, and with two wheels up on a block.</summary>
    [Theory]
    [InlineData(0f, 1.6f, 0f)]
    [InlineData(0.9f, 2.2f, 40f)]
    public void WhereItHangsItComesFreeWhenItsDriverWantsToGetOn(float side, float height, float roll)
    {
        Vector3 place = body.Transform.Position;
        // The rock is 2 high about the car's own height, so it reaches 1 above that, and the car
        // is then let down onto it.
        game.Scene.Wall(place + new Vector3(side, 0f, 0f), new Vector3(0.9f, 2f, 1.6f), "Rock");
        body.Transform.SetPose(place + (Vector3.UnitY * height), Rotation.Euler(0f, 0f, roll));
        game.Run(2);
        game.Hold(8, KeyCode.W);
        // Free and driving, and below, back on its wheels; to have slipped off the rock isn't
        // enough.
        Assert.True(Vector3.Distance(place, body.Transform.Position) > 10f);
        Assert.True(body.Transform.Up.Y > 0.9f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ItStandsStillOnAHill(bool isDriven)
    {
        BoxCollider hill = game.Scene.Wall(new Vector3(0f, 20f, 0f), new Vector3(30f, 1f, 30f), "Hill");
        hill.Transform.Rotation = Rotation.Euler(-20f, 0f, 0f);
        body.Transform.SetPose(new Vector3(0f, 20.75f, 0f), hill.Transform.Rotation);
        // Empty, the car has no driver to hold it, so it must stand on its own.
        if (!isDriven)
        {
            game.Tap(KeyCode.E);
        }

        game.Run(2);
        Vector3 place = body.Transform.Position;
        game.Run(5);
        // Not more than a millimetre in five seconds, so a slow creep shows too.
        Assert.Equal(0f, Vector3.Distance(place, body.Transform.Position), 0.001f);
    }

    /// <summary>Along with the platform, and neither over nor in it, but for its springs.</summary>
    [Theory]
    [InlineData(6f, 0f)]
    [InlineData(0f, 12f)]
    public void ItStandsStillOnWhatMoves(float up, float along)
    {
        BoxCollider lift = game.Scene.Wall(new Vector3(0f, 20f, 0f), new Vector3(12f, 1f, 12f), "Lift");
        body.Transform.SetPose(new Vector3(0f, 20.6f, 0f), Quaternion.Identity);
        game.Run(2);
        // The car's place as seen from the lift, taken once it has settled on its springs. It
        // should stay the same while the lift moves.
        Vector3 start = lift.Transform.Position, place = body.Transform.Position - start;
        float seconds = 0f;
        StepActor.On(game.Scene, () =>
        {
            seconds += 0.02f;
            // Eases from 0 to 1 in five seconds, slow at both ends: 0.5 after 2.5 seconds, so a
            // rise of 6 is then at 3. Min holds it at 1 afterwards, and the lift rests.
            float part = 0.5f - (0.5f * MathF.Cos(MathF.Min(seconds / 5f, 1f) * MathF.PI));
            Mover.Of(lift.Object).MoveTo(start + new Vector3(0f, up * part, along * part), Quaternion.Identity);
        });
        for (int i = 0; i < 300; i++)
        {
            game.Frames(1);
            Vector3 slip = body.Transform.Position - lift.Transform.Position - place;
            // The height has more room than the way along, since the springs give when the lift
            // speeds up and slows down.
            Assert.Equal(0f, slip.Y, 0.016f);
            Assert.Equal(0f, slip.Z, 0.003f);
        }

        // One of the two is 0 in each row, so their sum is the length of the way. It shows that
        // the lift really moved.
        Assert.Equal(up + along, Vector3.Distance(start, lift.Transform.Position), 0.01f);
    }

    /// <summary>What was held ends when its driver leaves, and an empty tank is heard once.</summary>
    [Fact]
    public void BoostEndsWithItsDriverAndTheEngineDiesWithoutFuel()
    {
        vehicleHUDManager hub = game.Get<vehicleHUDManager>("Car");
        vehicleCameraController view = game.Get<vehicleCameraController>("Car/Views");
        hub.vehicleUseFuel = true;
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.2);
        float energy = hub.boostAmount;
        game.Hold(1, KeyCode.LeftShift);
        game.Frames(1);
        Assert.True(hub.boostAmount < energy - 5f);
        // Shift was released by Hold, so the boost has ended although W is still down.
        Assert.False(car.usingBoost);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Run(0.3);
        Assert.True(car.usingBoost && view.boosting && car.boostInput > 1f);
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.False(car.driving || car.usingBoost || car.isTurnedOn || view.boosting || car.otherCarParts.engineAudio!.IsPlaying);
        // Both keys are still pressed here and are released only below, so it is his leaving that
        // ends the boost.
        Assert.Equal(1f, car.boostInput);
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.Scene.Input.Release(KeyCode.W);
        game.Run(3);

        game["Game/Players/Player 1/Character"].Transform.Position = body.Transform.Position + new Vector3(-1.7f, 0f, 0f);
        game.GetIn<carController>("Car");
        int ends = 0;
        bool was = true;
        StepActor.On(game.Scene, () =>
        {
            // Counts the steps at which the engine goes from on to off. The old state is replaced
            // only afterwards, so an engine that stays off is counted once.
            ends += was && !car.isTurnedOn ? 1 : 0;
            was = car.isTurnedOn;
        });
        // Far more than the tank holds, so it is empty at once.
        hub.removeFuel(1e6f);
        game.Hold(1, KeyCode.W);
        // A second press of the throttle must not start the engine for a moment and let it die
        // again, which would count twice.
        game.Hold(1, KeyCode.W);
        Assert.Equal(1, ends);
        game.Tap(KeyCode.K);
        game.Run(0.1);
        Assert.False(car.isTurnedOn);
    }

    /// <summary>The same keys lead to the same place, however quick the machine is.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void ItDrivesAlikeAtEveryFrameRate(int framesPerSecond)
    {
        // Both drives use one game and start from the same pose, so the frame length is the only
        // thing meant to differ. They last 4.6 game seconds each.
        Vector3 usual = drive(50);
        Assert.Equal(0f, Vector3.Distance(usual, drive(framesPerSecond)), 1.5f);

        Vector3 drive(int rate)
        {
            game.FrameLength = 1.0 / rate;
            start(0f);
            game.Run(1);
            game.Hold(2, KeyCode.W);
            game.Hold(0.6, KeyCode.W, KeyCode.D);
            game.Hold(1, KeyCode.W);
            return body.Transform.Position;
        }
    }

    /// <summary>
    /// Sets the car down on flat ground far from the middle, facing positive Z, with the given
    /// speed along it. Tests rely on this direction when they read X as the way aside.
    /// </summary>
    private void start(float speed)
    {
        body.Transform.SetPose(new Vector3(-60f, 0.02f, -60f), Quaternion.Identity);
        body.Velocity = new Vector3(0f, 0f, speed);
        // The wheels get the turn that belongs to the speed: 16 metres a second on a radius of 0.4
        // are 40 radians a second. Otherwise they would skid at first and slow the car before a
        // key is pressed.
        car.wheelsList.ForEach(wheel => wheel.wheelCollider!.Spin = speed / wheel.wheelCollider.Radius);
    }
}
