/*
 * Checks platforms, panels, arms and vehicles that carry or push people and things. The tests
 * build boxes with Solid, let everything settle and then set a speed, mostly on a Driver, which
 * asks its Mover for a new pose in each step and counts the refusals. While the game runs they
 * keep the worst slip or depth, or check places frame by frame, so a short lapse is not lost.
 * Others move free bodies by forces and speeds, or call a Mover directly.
 */
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Abstractions;

namespace Tarnwick.Tests;

/// <summary>What moves by itself carries people exactly, and never puts them into or through anything.</summary>
public sealed class MoverTests(ITestOutputHelper output)
{
    [Theory]
    [InlineData(2.5f, 60)]
    [InlineData(-2.5f, 60)]
    [InlineData(8f, 60)]
    [InlineData(-8f, 144)]
    [InlineData(2.5f, 30)]
    public void FeetStayOnALiftAtAnySpeed(float speed, int frames)
    {
        using var game = TestGame.Load("on-foot");
        // Simulation steps and frames then do not coincide, so feet and lift are also compared at
        // moments between two steps.
        game.FrameLength = 1.0 / frames;
        playerController player = game.Scene.Find<playerController>()!;
        SceneObject lift = Solid(game, new Vector3(-20f, 29.5f, -20f), new Vector3(3f, 1f, 3f));
        Driver driver = lift.Add<Driver>();
        player.Transform.Position = new Vector3(-20f, 30f, -20f);
        game.Run(1);
        // Going down at 8 m/s is the hard case: in the first 0.1 s the lift sinks by 0.8 m and a
        // free fall by just 0.05, so gravity alone would leave the feet in the air.
        driver.Velocity = new Vector3(0f, speed, 0f);
        float highest = float.MinValue, lowest = float.MaxValue;
        // The count grows with the frame rate, so each case lasts 2 s and the lift travels up to
        // 16 m.
        for (int i = 0; i < 2 * frames; i++)
        {
            game.Frames(1);
            // The player's place is at his feet and the lift's at its centre, hence half its
            // thickness of 1 m.
            float feet = player.Transform.Position.Y - lift.Transform.Position.Y - 0.5f;
            highest = MathF.Max(highest, feet);
            lowest = MathF.Min(lowest, feet);
        }

        output.WriteLine($"{lowest} {highest}");
        Assert.InRange(lowest, -0.01f, 0.01f);
        Assert.InRange(highest, -0.01f, 0.01f);
    }

    /// <summary>Between a panel and a wall there is no way out: the panel waits, and says for whom.</summary>
    [Theory]
    [InlineData(1f, 0f)]
    [InlineData(5f, 0f)]
    [InlineData(1f, 10f)]
    public void NobodyIsPushedThroughAWall(float speed, float angle)
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 0f, -20f);
        SceneObject wall = Solid(game, new Vector3(-18.5f, 1.5f, -20f), new Vector3(0.4f, 3f, 8f));
        wall.Transform.EulerAngles = new Vector3(0f, angle, 0f);
        // The panel's lower edge is at 1.6 - 1.5 = 0.1, clear of the height at which he stands.
        // Its face at -21.9 and the wall's at -18.7 leave 3.2 m between them.
        SceneObject panel = Solid(game, new Vector3(-22f, 1.6f, -20f), new Vector3(0.2f, 3f, 8f));
        Driver driver = panel.Add<Driver>();
        game.Run(0.5);
        driver.Velocity = new Vector3(speed, 0f, 0f);
        for (int i = 0; i < 400; i++)
        {
            game.Frames(1);
            // Half the wall and his radius make 0.2 + 0.3 = 0.5, so 0.1 m of overlap is let pass.
            // At the panel it is 0.1 + 0.3 = 0.4, of which 0.05 may be lost.
            Assert.True(player.Transform.Position.X < wall.Transform.Position.X - 0.4f, $"in the wall: {player.Transform.Position}");
            Assert.True(player.Transform.Position.X > panel.Transform.Position.X + 0.35f,
                $"in the panel: {player.Transform.Position}, {panel.Transform.Position}");
        }

        output.WriteLine($"{panel.Transform.Position} {player.Transform.Position}");
        Assert.True(driver.Refused > 0);
        // The obstacle is the body that was in the way, here the player's, and not the wall behind
        // him.
        Assert.Same(player.mainRigidbody, panel.Get<Mover>()!.Obstacle);
    }

    /// <summary>A slow lift moves its rider by less in each step than things that touch are inside each other anyway.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.5f)]
    [InlineData(2.5f)]
    public void NobodyIsLiftedThroughACeiling(float speed)
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        SceneObject lift = Solid(game, new Vector3(-20f, 29.5f, -20f), new Vector3(3f, 1f, 3f));
        // The ceiling's underside is at 32.1 - 0.2 = 31.9, so his head may enter it by 1 cm at the
        // utmost.
        Solid(game, new Vector3(-20f, 32.1f, -20f), new Vector3(5f, 0.4f, 5f));
        Driver driver = lift.Add<Driver>();
        player.Transform.Position = new Vector3(-20f, 30f, -20f);
        game.Run(1);
        // At 0.1 m/s a step of 0.02 s lifts him by 2 mm, less than the centimetre allowed, so the
        // refusal can't depend on one step's depth alone; the small steps must not add up.
        driver.Velocity = new Vector3(0f, speed, 0f);
        for (int i = 0; i < 700; i++)
        {
            game.Frames(1);
            Assert.True(player.Transform.Position.Y + player.capsule!.Height < 31.91f, $"in the ceiling: {player.Transform.Position}");
        }

        Assert.True(driver.Refused > 0);
        Assert.Same(player.mainRigidbody, lift.Get<Mover>()!.Obstacle);
    }

    /// <summary>An arm that turns beside a wall catches somebody between the two: he slips along the wall, or holds the arm.</summary>
    [Theory]
    [InlineData(1.41f, 5.8f, -214f, 2.8f, 63f)]
    [InlineData(1.97f, 5.4f, 258f, -1.3f, 96f)]
    [InlineData(1.59f, 3.7f, -324f, 0.8f, 93f)]
    [InlineData(1.12f, 3.9f, 79f, -0.4f, 14f)]
    public void NobodyIsWedgedThroughAWallByATurningArm(float distance, float length, float spin, float along, float start)
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        // The wall's face is at -18 - 0.15 = -18.15 and his front at -18.5 + 0.3 = -18.2, which
        // leaves 0.05 m behind him.
        player.Transform.Position = new Vector3(-20f + along, 0f, -18.5f);
        Solid(game, new Vector3(-20f, 1.5f, -18f), new Vector3(14f, 3f, 0.3f));
        game.Run(0.3);
        // The arm's centre is 0.25 m more than the given distance from the wall's face, and half
        // its length is longer than that in all four cases: 2.9 against 1.66 in the first. It
        // therefore sweeps right up to the wall, at chest height.
        SceneObject arm = Solid(game, new Vector3(-20f, 1.3f, -18.4f - distance), new Vector3(length, 0.5f, 0.2f));
        // The heading is set before the Driver is added, because that takes the pose it finds at
        // its start as the one to turn from.
        arm.Transform.EulerAngles = new Vector3(0f, start, 0f);
        arm.Add<Driver>().Spin = spin;
        float deepest = float.MinValue;
        for (int i = 0; i < 150; i++)
        {
            game.Frames(1);
            // This is how far his front is past the wall's face: about -0.05 where he starts,
            // above zero inside the wall.
            deepest = MathF.Max(deepest, player.Transform.Position.Z + 0.3f + 18.15f);
        }

        Assert.InRange(deepest, -1f, 0.1f);
    }

    /// <summary>In each step it goes farther than it and the crate are wide.</summary>
    [Theory]
    [InlineData(30f, 0.5f)]
    [InlineData(30f, 1f)]
    [InlineData(80f, 0.5f)]
    public void AFastPanelTakesAlongWhatStandsInItsWay(float speed, float size)
    {
        using var game = TestGame.FromText("""{ "objects": [] }""");
        Solid(game, new Vector3(0f, -0.5f, 0f), new Vector3(200f, 1f, 10f));
        Solid(game, new Vector3(40f, 1f, 0f), new Vector3(0.5f, 2f, 8f));
        SceneObject panel = Solid(game, new Vector3(-20f, 1.1f, 0f), new Vector3(0.2f, 2f, 4f));
        Driver driver = panel.Add<Driver>();
        Rigidbody crate = Solid(game, new Vector3(0f, size * 0.5f, 0f), new Vector3(size)).Add<Rigidbody>(body => body.Mass = 20f);
        game.Run(0.5);
        // At 80 m/s a step of 0.02 s covers 1.6 m, while panel and small crate together measure
        // 0.7, so looking at the end of the step alone could miss the crate.
        driver.Velocity = new Vector3(speed, 0f, 0f);
        game.RunUntil(() => driver.Refused > 0);
        Assert.InRange(crate.Transform.Position.X, panel.Transform.Position.X, 40f);
        // The wall's face is at 39.75, and crate and half the panel fit before it. A refused step
        // isn't shortened, so the panel may stop up to one step early: at 80 m/s and 0.5 m that is
        // from 37.55 to 39.25.
        Assert.InRange(panel.Transform.Position.X, 39.75f - size - 0.1f - (speed * 0.02f), 39.75f - size);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(7)]
    [InlineData(12)]
    public void ARowOfCratesIsPushedUntilTheLastOneTouchesTheWall(int count)
    {
        using var game = TestGame.FromText("""{ "objects": [] }""");
        Solid(game, new Vector3(0f, -0.5f, 0f), new Vector3(40f, 1f, 10f));
        // Crates of 1 m stand 1.3 m apart, so there are gaps to close before the push reaches the
        // last one.
        float end = count * 1.3f + 2f;
        Solid(game, new Vector3(end, 1f, 0f), new Vector3(0.4f, 2f, 8f));
        // The two side walls leave a lane from -0.55 to 0.55, 1.1 m wide, so the crates can't get
        // out of the row sideways.
        Solid(game, new Vector3(5f, 1f, 0.8f), new Vector3(40f, 2f, 0.5f));
        Solid(game, new Vector3(5f, 1f, -0.8f), new Vector3(40f, 2f, 0.5f));
        SceneObject panel = Solid(game, new Vector3(-2f, 1.1f, 0f), new Vector3(0.2f, 2f, 1f));
        Driver driver = panel.Add<Driver>();
        for (int i = 0; i < count; i++)
        {
            Solid(game, new Vector3(i * 1.3f, 0.5f, 0f), Vector3.One).Add<Rigidbody>(body => body.Mass = 50f);
        }

        game.Run(0.5);
        driver.Velocity = new Vector3(1.5f, 0f, 0f);
        // At 1.5 m/s these 8 s are enough for 12 m; the longest way, with 12 crates, is from -2 to
        // 5.3.
        game.Run(8);
        // From the wall's centre go half its thickness, one metre for each crate and half the
        // panel. Three crates give 5.9 - 0.2 - 3 - 0.1 = 2.6. The tolerance grows with the row, as
        // each contact may give a little.
        Assert.Equal(end - 0.2f - count - 0.1f, panel.Transform.Position.X, 0.04f + (count * 0.01f));
        Assert.True(driver.Refused > 0);
    }

    /// <summary>A lift, a turning plate, a raft that the simulation moves: place and heading stay, however long it takes.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void WhoStandsOnSomethingThatTurnsKeepsPlaceAndHeading(bool isFree, bool firstPerson)
    {
        using var game = TestGame.Load("on-foot");
        game.FrameLength = 1 / 60.0;
        playerController player = game.Scene.Find<playerController>()!;
        SceneObject raft = Solid(game, new Vector3(-20f, 29.5f, -20f), new Vector3(8f, 1f, 8f));
        Rigidbody? body = null;
        Driver? driver = null;
        if (isFree)
        {
            body = raft.Add<Rigidbody>(made => (made.Mass, made.UseGravity, made.AngularDamping) = (2000f, false, 0f));
            // Gravity is off, and what stays free is drifting on the level and turning about the
            // upright axis, so the free raft can move just as the driven one does.
            body.Constraints = BodyConstraints.FreezePositionY | BodyConstraints.FreezeRotationX | BodyConstraints.FreezeRotationZ;
        }
        else
        {
            driver = raft.Add<Driver>();
        }

        // He stands 2 m and 1 m off the centre, about 2.2 m from the axis, so the turning carries
        // him round in a circle as well as turning him.
        player.Transform.Position = new Vector3(-18f, 30f, -19f);
        if (firstPerson)
        {
            player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
        }

        game.Run(1.5);
        // Place and heading are kept in the raft's own space, where they stay the same if he is
        // carried rightly, however the raft has moved.
        Vector3 place = raft.Transform.ToLocalPoint(player.Transform.Position);
        Vector3 heading = raft.Transform.ToLocalDirection(player.Transform.Forward);
        if (body != null)
        {
            // Both kinds of raft get the same motion: the body takes radians, the Driver degrees,
            // and 0.8 radians a second are about 45.8 degrees.
            body.AngularVelocity = new Vector3(0f, 0.8f, 0f);
            body.Velocity = new Vector3(1.5f, 0f, 0f);
        }
        else
        {
            (driver!.Spin, driver.Velocity) = (0.8f * Maths.RadiansToDegrees, new Vector3(1.5f, 0f, 0f));
        }

        float slip = 0f, turned = 0f;
        for (int i = 0; i < 60 * 6; i++)
        {
            game.Frames(1);
            // The largest value counts, so somebody who slips away and comes back is still found
            // out.
            slip = MathF.Max(slip, Vector3.Distance(place, raft.Transform.ToLocalPoint(player.Transform.Position)));
            turned = MathF.Max(turned, Maths.Angle(heading, raft.Transform.ToLocalDirection(player.Transform.Forward)));
        }

        output.WriteLine($"slip {slip}, turned {turned}");
        Assert.InRange(slip, 0f, 0.01f);
        Assert.InRange(turned, 0f, 1f);
    }

    /// <summary>A crate, a crate on it, and a car without brakes lie on a plate that rises, drives and turns for half a minute.</summary>
    [Fact]
    public void ThingsLieStillOnWhateverMoves()
    {
        using var game = TestGame.FromText("""{ "objects": [] }""");
        SceneObject plate = Solid(game, new Vector3(0f, -0.5f, 0f), new Vector3(12f, 1f, 12f));
        Driver driver = plate.Add<Driver>();
        Rigidbody[] things =
        [
            Solid(game, new Vector3(4f, 0.5f, 0f), Vector3.One).Add<Rigidbody>(body => body.Mass = 20f),
            Solid(game, new Vector3(4f, 1.5f, 0f), Vector3.One).Add<Rigidbody>(body => body.Mass = 20f),
            Solid(game, new Vector3(-3f, 0.6f, 2f), new Vector3(2f, 1.2f, 4f)).Add<Rigidbody>(body => body.Mass = 900f),
        ];
        game.Run(2);
        Vector3[] places = [.. things.Select(thing => plate.Transform.ToLocalPoint(thing.Transform.Position))];
        (driver.Velocity, driver.Spin) = (new Vector3(1f, 1.5f, 0f), 45f);
        float slip = 0f, turned = 0f;
        // In these 30 s the plate rises 45 m, drives 30 m and turns 1350 degrees, so even a tiny
        // slip in each step would add up to something visible.
        for (int i = 0; i < 1500; i++)
        {
            game.Frames(1);
            for (int j = 0; j < things.Length; j++)
            {
                slip = MathF.Max(slip, Vector3.Distance(places[j], plate.Transform.ToLocalPoint(things[j].Transform.Position)));
                // Everything started out aligned with the plate, so its rotation is the one to
                // compare with.
                turned = MathF.Max(turned, Rotation.Angle(plate.Transform.Rotation, things[j].Transform.Rotation));
            }

            if (i % 300 == 0)
            {
                output.WriteLine($"{i}: {slip}");
            }
        }

        output.WriteLine($"{slip} {turned}");
        Assert.InRange(slip, 0f, 0.05f);
        Assert.InRange(turned, 0f, 1f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverStandsOrJumpsOnSomethingFreeWeighsOnIt(bool jumps)
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        SceneObject plate = Solid(game, new Vector3(-20f, 0.9f, -20f), new Vector3(2f, 0.2f, 2f));
        // Without gravity the plate rests at 0.9 and the spring carries the player's weight alone.
        plate.Add<Rigidbody>(body => (body.Mass, body.UseGravity) = (200f, false));
        plate.Add<SlideJoint>(
            joint => (joint.LowestPlace, joint.HighestPlace, joint.Spring, joint.SpringDamping) = (-0.8f, 0.2f, 3000f, 600f));
        game.Run(0.5);
        player.Transform.Position = new Vector3(-20f, 1.05f, -20f);
        game.Run(4);
        Assert.True(player.playerOnGround);
        float depth = 0.9f - plate.Transform.Position.Y;
        output.WriteLine($"{depth}");
        // A player of 70 kg presses the spring down by 70 * 9.81 / 3000 = 0.229 m.
        Assert.Equal(70f * 9.81f / 3000f, depth, 0.03f);
        if (jumps)
        {
            player.inputJump();
            // He must be seen to leave the ground first; otherwise the next wait would end at
            // once, before the jump.
            game.RunUntil(() => !player.playerOnGround);
            game.RunUntil(() => player.playerOnGround);
            // Landing has to press harder than standing: 1.3 times 0.229 is about 0.3 m, within
            // the 0.8 m the joint allows.
            game.RunUntil(() => 0.9f - plate.Transform.Position.Y > depth * 1.3f, 1);
        }
    }

    /// <summary>
    /// With false the passenger has no body of his own at all, just a collider below the car; he is
    /// not a body that moves freely.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APassengersBodyNeverPushesTheVehicle(bool isKinematic)
    {
        using var game = TestGame.FromText("""{ "objects": [] }""");
        Solid(game, new Vector3(0f, -0.5f, 0f), new Vector3(40f, 1f, 40f));
        SceneObject car = Solid(game, new Vector3(0f, 0.5f, 0f), new Vector3(2f, 1f, 4f));
        car.Add<Rigidbody>(body => body.Mass = 900f);
        SceneObject driver = game.Scene.Create("Driver", car.Transform);
        driver.Transform.LocalPosition = new Vector3(0.3f, -0.3f, 0f);
        // The capsule reaches from 0.3 m below the car's centre to 1.5 above it and so sticks deep
        // in the car's box. It also sits 0.3 m to the side, so a push between them would shift or
        // tilt the car.
        driver.Add<CapsuleCollider>(capsule => (capsule.Height, capsule.Radius, capsule.Centre) = (1.8f, 0.3f, new Vector3(0f, 0.9f, 0f)));
        if (isKinematic)
        {
            driver.Add<Rigidbody>(body => body.IsKinematic = true);
        }

        game.Run(3);
        Assert.Equal(0.5f, car.Transform.Position.Y, 0.01f);
        Assert.Equal(0f, car.Transform.Position.X, 0.01f);
        Assert.True(car.Transform.Up.Y > 0.999f);
    }

    /// <summary>
    /// The lift moves the car, and the kinematic passenger moves with the car as its child. His
    /// capsule overlaps the car's box, and that must not count as something in the way.
    /// </summary>
    [Fact]
    public void ALiftTakesACarWithSomebodyInIt()
    {
        using var game = TestGame.FromText("""{ "objects": [] }""");
        SceneObject lift = Solid(game, new Vector3(0f, -0.5f, 0f), new Vector3(6f, 1f, 6f));
        Driver driver = lift.Add<Driver>();
        SceneObject car = Solid(game, new Vector3(0f, 0.5f, 0f), new Vector3(2f, 1f, 4f));
        car.Add<Rigidbody>(body => body.Mass = 900f);
        SceneObject passenger = game.Scene.Create("Passenger", car.Transform);
        passenger.Add<CapsuleCollider>(
            capsule => (capsule.Height, capsule.Radius, capsule.Centre) = (1.8f, 0.3f, new Vector3(0f, 0.6f, 0f)));
        passenger.Add<Rigidbody>(body => body.IsKinematic = true);
        game.Run(1);
        driver.Velocity = Vector3.UnitY;
        game.Run(2);
        // A single refused step fails the test, even if the lift went on afterwards.
        Assert.Equal(0, driver.Refused);
        Assert.Equal(2.5f, car.Transform.Position.Y, 0.05f);
    }

    /// <summary>A car that rolls into somebody who stands at a wall stops there.</summary>
    [Theory]
    [InlineData(2f)]
    [InlineData(10f)]
    public void AVehicleNeverPressesAnybodyThroughAWall(float speed)
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 0f, -20f);
        // The wall's face is at -19.6 and his front at -19.7, so he has 0.1 m to give way.
        Solid(game, new Vector3(-19.4f, 1.5f, -20f), new Vector3(0.4f, 3f, 8f));
        SceneObject car = Solid(game, new Vector3(-24f, 0.6f, -20f), new Vector3(4f, 1f, 2f));
        Rigidbody body = car.Add<Rigidbody>(made => made.Mass = 900f);
        game.Run(0.5);
        float worst = 1f;
        for (int i = 0; i < 200; i++)
        {
            // The force is given again before each frame, so the car goes on pressing after it has
            // met him; 6000 N on 900 kg are 6.7 m/s².
            body.AddForce(new Vector3(6000f, 0f, 0f));
            if (i == 0)
            {
                // The speed is set once, since setting it again would undo whatever had stopped
                // the car.
                body.Velocity = new Vector3(speed, 0f, 0f);
            }

            game.Frames(1);
            // Half the car and his radius make 2 + 0.3 = 2.3, so a value below zero is how far the
            // two are inside each other.
            worst = MathF.Min(worst, player.Transform.Position.X - car.Transform.Position.X - 2.3f);
            Assert.True(player.Transform.Position.X < -19.8f, $"in the wall: {player.Transform.Position}, car {car.Transform.Position}");
        }

        output.WriteLine($"{worst} {player.Transform.Position} {car.Transform.Position}");
        Assert.True(worst > -0.15f, $"{worst}");
    }

    /// <summary>As the editor of a level or a loaded game does: it goes on from there, also back to where it was.</summary>
    [Fact]
    public void WhatCodePutsElsewhereGoesOnFromThere()
    {
        using var game = new TestGame();
        Transform lift = Solid(game, Vector3.Zero, Vector3.One).Transform;
        Mover mover = Mover.Of(lift.Object);
        Vector3 goal = new(0f, 1f, 0f);
        // The same goal is asked for in step after step, also when the lift is already there.
        StepActor.On(game.Scene, () => mover.MoveTo(goal, Quaternion.Identity));
        game.Frames(3);
        Assert.Equal(goal, lift.Position);
        // The goal hasn't changed since the last call, but the place has. A mover that compared
        // the new goal with the last one would leave the lift at 5.
        lift.Position = new Vector3(5f, 0f, 0f);
        game.Frames(2);
        Assert.Equal(goal, lift.Position);
    }

    /// <summary>
    /// The place is the box's centre. Without a body it is a fixed obstacle; callers add a
    /// Rigidbody to make it loose or a Driver to make it move.
    /// </summary>
    private static SceneObject Solid(TestGame game, Vector3 place, Vector3 size)
    {
        SceneObject solid = game.Scene.Create("Solid", place);
        solid.Add<BoxCollider>(box => box.Size = size);
        return solid;
    }

    /// <summary>Goes on and on, and waits where it can't.</summary>
    [Order(-30)]
    private sealed class Driver : Component
    {
        private Mover? mover;
        /// <summary>
        /// Place and turn are the last pose that was granted, in the parent's space, and not where
        /// the object happens to be.
        /// </summary>
        private Vector3 place;
        private Quaternion turn;

        public Vector3 Velocity { get; set; }

        /// <summary>Degrees a second about the upright axis.</summary>
        public float Spin { get; set; }

        /// <summary>
        /// Counts steps, not frames, and is not set back when the way is free again.
        /// </summary>
        public int Refused { get; private set; }

        protected internal override void OnStart()
        {
            // The mover is there from here on, and the pose found now is where the motion begins;
            // a later change of the Transform doesn't enter into it.
            mover = Mover.Of(Object);
            (place, turn) = (Transform.LocalPosition, Transform.LocalRotation);
        }

        protected internal override void OnStep()
        {
            // Reckoned from the granted pose: at 2.5 m/s and a step of 0.02 s it is 0.05 m
            // further.
            Vector3 next = place + (Velocity * Time.Delta);
            Quaternion turned = Rotation.AngleAxis(Spin * Time.Delta, Vector3.UnitY) * turn;
            // Place and turn are granted or refused together. After a refusal both stay as they
            // were, so the next step asks for one step's motion again instead of a growing one,
            // and the drive goes on without a leap once the way is free.
            if (mover!.MoveTo(next, turned))
            {
                (place, turn) = (next, turned);
            }
            else
            {
                Refused++;
            }
        }
    }
}
