/*
 * Tests rigid bodies by letting a small scene run and comparing what comes out with figures worked
 * out by hand. A test places crates, balls and walls, lets the game run by frames or by seconds,
 * interferes, lets it run again and then reads positions and velocities. Pushes count only from
 * the next simulation step, so a frame has to pass between a push and the check of its effect.
 * What must act in each step, such as a hovering force, is handed to StepActor and stays in force
 * for the rest of the test. Unless a test changes it, a frame is one step of 0.02 s, and many
 * expected numbers rest on that.
 */
using System.Runtime.CompilerServices;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class BodyTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test and each row of data, so every case
    /// starts with a fresh game and an empty scene.
    /// </summary>
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    /// <summary>Big heaps are worked on by several threads.</summary>
    [Fact]
    public void AHeapFallsTheSameWayEachTime()
    {
        // The second heap needs a game of its own: within one scene the two would collide, and the
        // second would start from another state. The lists are compared element by element without
        // tolerance.
        using var other = new TestGame();
        Assert.Equal(Fall(game), Fall(other));

        static List<Vector3> Fall(TestGame game)
        {
            game.Scene.Floor();
            var crates = new List<Rigidbody>();
            for (int i = 0; i < 400; i++)
            {
                // Layers of 5 by 5, sixteen of them. Crate 399 stands in column 4, row 4 and layer
                // 15, at a height of 1 + 15 * 1.1 = 17.5. The extra millimetre for each crate
                // shifts the columns, so that they don't stand exactly straight.
                crates.Add(game.Scene.Crate(new Vector3((i % 5) + (i * 0.001f), 1f + (i / 25 * 1.1f), i / 5 % 5), 0.95f));
            }

            game.Run(2);
            return crates.ConvertAll(crate => crate.Transform.Position);
        }
    }

    /// <summary>What hangs on it isn't pushed itself, and would be woken without its weight.</summary>
    [Fact]
    public void WhatHoversCarriesItsLoad()
    {
        Rigidbody drone = Scene.Crate(new Vector3(0f, 3f, 0f)), load = Scene.Crate(new Vector3(0f, 1.5f, 0f));
        load.Object.Add<FixedJoint>().ConnectedBody = drone;
        // The force bears the weight of both bodies but acts on the drone alone; the load is held
        // only through the joint. If the load's weight were missing in some step, the pair would
        // rise.
        StepActor.On(Scene, () => drone.AddForce(-Scene.Physics.Gravity * (drone.Mass + load.Mass)));
        game.Run(1);
        // The height is taken after a second, so what the joint gives way at the start doesn't
        // count, only the drift of the 15 seconds after it.
        float height = drone.Transform.Position.Y;
        game.Run(15);
        Assert.Equal(height, drone.Transform.Position.Y, 0.003f);
    }

    [Fact]
    public void WhatHoversOnForcesStaysWhereItIs()
    {
        Rigidbody crate = Scene.Crate(new Vector3(0f, 3f, 0f));
        Scene.Floor();
        // It first falls and comes to rest on the floor, so the hovering begins with a body that
        // has already lain still.
        game.Run(3);
        crate.Transform.Position = new Vector3(0f, 3f, 0f);
        // Writing the position leaves the velocity as it is, so it is cleared separately.
        crate.Velocity = Vector3.Zero;
        StepActor.On(Scene, () => crate.AddForce(-Scene.Physics.Gravity * crate.Mass));
        game.Run(20);
        Assert.Equal(3f, crate.Transform.Position.Y, 0.001f);
    }

    [Fact]
    public void ACrateFallsAndRestsOnTheFloor()
    {
        Scene.Floor();
        Rigidbody crate = Scene.Crate(new Vector3(0f, 3f, 0f));
        game.Run(3);
        // The crate is 1 m high and the top of the floor is at zero, so its centre rests at 0.5.
        Assert.Equal(0.5f, crate.Transform.Position.Y, 0.02f);
        Assert.Equal(0f, crate.Velocity.Length(), 0.01f);
    }

    /// <summary>
    /// The two pushes add up to 4 and the mass is 2. Force counts time and mass: 4 * 0.02 / 2 =
    /// 0.04 m/s. Acceleration leaves out the mass (0.08), Impulse the time (2), and VelocityChange
    /// both (4).
    /// </summary>
    [Theory]
    [InlineData(ForceMode.Force, 4f * 0.02f / 2f)]
    [InlineData(ForceMode.Acceleration, 4f * 0.02f)]
    [InlineData(ForceMode.Impulse, 4f / 2f)]
    [InlineData(ForceMode.VelocityChange, 4f)]
    public void ForcesWaitForTheSimulationAndSurviveAVelocityWrite(ForceMode mode, float gain)
    {
        Rigidbody crate = Scene.Crate(Vector3.Zero);
        crate.UseGravity = false;
        crate.Mass = 2f;
        game.Frames(1);
        crate.AddForce(new Vector3(3f, 0f, 0f), mode);
        crate.AddForce(new Vector3(1f, 0f, 0f), mode);
        // Nothing has been simulated since the pushes, so the velocity must not show them yet.
        Assert.Equal(Vector3.Zero, crate.Velocity);
        // This write replaces the velocity but not the waiting pushes: after the step both the 5
        // along Z and the gain along X must be there.
        crate.Velocity = new Vector3(0f, 0f, 5f);
        game.Frames(1);
        Assert.Equal(gain, crate.Velocity.X, 1e-5f);
        Assert.Equal(5f, crate.Velocity.Z, 1e-5f);
        // A push is used up by one step. If it were applied again, X would grow to twice the gain
        // here.
        game.Frames(1);
        Assert.Equal(gain, crate.Velocity.X, 1e-5f);
    }

    /// <summary>Also when it would have fallen asleep in that very step.</summary>
    [Theory]
    [InlineData(7f, true)]
    [InlineData(7f, false)]
    [InlineData(0.4f, false)]
    public void WhoeverSetsABodyInMotionLosesNoStepOfItsWay(float speed, bool byVelocity)
    {
        // Tries each length of rest from 45 to 59 steps, so that one of them meets the step in
        // which the body falls asleep, without the test having to know which.
        for (int rest = 45; rest < 60; rest++)
        {
            Rigidbody crate = Scene.Crate(new Vector3(0f, 10f, 0f));
            crate.UseGravity = false;
            game.Frames(rest);
            if (byVelocity)
            {
                crate.Velocity = new Vector3(0f, speed, 0f);
            }
            else
            {
                crate.AddForce(new Vector3(0f, speed, 0f), ForceMode.VelocityChange);
            }

            game.Frames(3);
            // The bound is just below the way of two steps: at 7 m/s that is 0.273 m against 0.28
            // m. A body that had come only one step further, 0.14 m, would fail.
            Assert.True(crate.Transform.Position.Y > 10f + (speed * 0.039f),
                $"after {rest} steps of rest it is at {crate.Transform.Position.Y}");
            // The next crate starts at the same place, so this one has to be gone first, or the
            // two would push each other apart.
            crate.Object.Destroy();
            game.Frames(1);
        }
    }

    /// <summary>Also in the step in which the simulation would have let it rest: no mine that is told to sink hangs in the air.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatFloatedFallsWheneverItIsLetGo(bool isMoved)
    {
        // Two steps of 0.02 s go into each frame.
        game.FrameLength = 0.04;
        List<Rigidbody> floating = [];
        for (int i = 0; i < 120; i++)
        {
            // Three metres apart, so that no crate touches its neighbour.
            Rigidbody crate = Scene.Crate(new Vector3(i * 3f, 10f, 0f));
            (crate.IsKinematic, crate.UseGravity) = (isMoved, isMoved);
            Shuttle way = crate.Object.Add<Shuttle>(way => (way.Way, way.Seconds, way.Rest) = (new Vector3(0f, 0.3f, 0f), 1.7f, 0f));
            way.Enabled = isMoved;
            floating.Add(crate);
        }

        foreach (Rigidbody crate in floating)
        {
            // One crate is let go per frame: the first has floated for one frame, the last for
            // 120. That way some of them are freed at the very moment when they would come to
            // rest.
            game.Frames(1);
            crate.Get<Shuttle>()!.Enabled = false;
            (crate.IsKinematic, crate.UseGravity) = (false, true);
        }

        game.Run(2);
        // The last crate has only the final two seconds and falls about 20 m from its height of
        // 10. The first has been falling for almost 7 seconds and is more than 200 m down, hence
        // the wide lower bound. One that still hangs stays near 10.
        Assert.All(floating, static crate => Assert.InRange(crate.Transform.Position.Y, -1000f, 0f));
    }

    [Fact]
    public void AKinematicBodyIgnoresPushesAndStartsAtRestWhenFreed()
    {
        Rigidbody crate = Scene.Crate(Vector3.Zero);
        crate.UseGravity = false;
        crate.Velocity = new Vector3(3f, 0f, 0f);
        game.Frames(1);
        crate.IsKinematic = true;
        crate.AddForce(new Vector3(100f, 0f, 0f), ForceMode.Impulse);
        crate.Velocity = Vector3.One;
        // Neither the 3 m/s from before nor the velocity just written may show while the body is
        // kinematic.
        Assert.Equal(Vector3.Zero, crate.Velocity);
        game.Frames(5);
        Vector3 place = crate.Transform.Position += Vector3.UnitY;
        game.Frames(1);
        // Compared exactly: the impulse of 100 must not have been kept for later, and only the
        // transform write has moved the crate.
        Assert.Equal(place, crate.Transform.Position);
        crate.IsKinematic = false;
        // Freeing it must not bring back the 3 m/s it had before it became kinematic.
        Assert.Equal(Vector3.Zero, crate.Velocity);
        crate.AddForce(new Vector3(2f, 0f, 0f), ForceMode.Impulse);
        crate.Velocity = new Vector3(0f, 1f, 0f);
        game.Frames(1);
        // The crate has a mass of 1, so the impulse of 2 gives 2 m/s along X, on top of the 1 m/s
        // written along Y.
        Assert.Equal(new Vector3(2f, 1f, 0f), crate.Velocity);
        game.Frames(1);
        // 2 m/s over one step of 0.02 s is 0.04 m, although two frames have passed since the push.
        Assert.Equal(place.X + 0.04f, crate.Transform.Position.X, 1e-4f);
    }

    [Fact]
    public void APushAtAPointAlsoTurnsTheBody()
    {
        Rigidbody crate = Scene.Crate(Vector3.Zero);
        (crate.UseGravity, crate.Mass) = (false, 12f);
        game.Frames(1);
        Vector3 corner = new(0.5f, 0f, 0f);
        crate.AddForceAt(new Vector3(0f, 0f, 12f), corner, ForceMode.Impulse);
        game.Frames(1);

        // A cube of 12 kg has an inertia of 2 about each axis.
        Assert.Equal(1f, crate.Velocity.Z, 1e-4f);
        // The lever of 0.5 m along X and the impulse of 12 along Z give a turning impulse of -6
        // about Y; divided by the inertia of 2 that is -3 rad/s.
        Assert.Equal(-3f, crate.AngularVelocity.Y, 0.02f);
        // At the corner the turning adds 3 * 0.5 = 1.5 m/s to the 1 m/s of the whole body. The
        // corner is taken through the transform because the crate has moved on by now.
        Assert.Equal(2.5f, crate.VelocityAt(crate.Transform.ToWorldPoint(corner)).Length(), 0.05f);
    }

    /// <summary>The steps of slow motion are short, but a blow is a blow.</summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(0.1f)]
    public void ASinglePushIsAsStrongInSlowMotion(float speed)
    {
        (Scene.Time.Scale, Scene.Time.StepLength) = (speed, 0.02f * speed);
        Rigidbody pushed = Scene.Crate(new Vector3(2f, 0f, 0f)), blown = Scene.Crate(new Vector3(0f, 0f, 2f));
        pushed.UseGravity = blown.UseGravity = false;
        // 100 N for each kilogram over a normal step of 0.02 s gives 2 m/s. At a tenth of the
        // speed a step lasts only 0.002 s, and a plain force would give 0.2.
        pushed.AddPush(new Vector3(100f * pushed.Mass, 0f, 0f));
        // Twice the force, because at 2 m of a 4 m radius only half of it arrives.
        blown.AddExplosionForce(200f * blown.Mass, Vector3.Zero, 4f);
        game.Frames(1);
        Assert.Equal(2f, pushed.Velocity.X, 1e-3f);
        Assert.Equal(2f, blown.Velocity.Z, 1e-3f);
    }

    /// <summary>Metres from the centre, lift, and the speed upward and away that comes of it.</summary>
    [Theory]
    [InlineData(2f, 0f, 5f, 0f)]
    [InlineData(4f, 0f, 0f, 0f)]
    [InlineData(0f, 0f, 0f, 0f)]
    [InlineData(0f, 3f, 0f, 10f)]
    [InlineData(2f, 2f, 3.5355f, 3.5355f)]
    public void AnExplosionPushesLessWithTheDistance(float distance, float lift, float away, float up)
    {
        Rigidbody crate = Scene.Crate(new Vector3(distance, 0f, 0f));
        crate.UseGravity = false;
        // The strength falls evenly to zero at the radius of 4: 10 * (1 - 2 / 4) = 5. Lift lowers
        // the point from which the push comes, but the strength still follows the true distance:
        // at distance 0 with lift 3 the full 10 goes straight up. With distance 2 and lift 2 the 5
        // is split evenly, 3.5355 each way. At the centre without lift there is no direction, and
        // so no push.
        crate.AddExplosionForce(10f, Vector3.Zero, 4f, lift, ForceMode.VelocityChange);
        game.Frames(1);
        Assert.True(Vector3.Distance(new Vector3(away, up, 0f), crate.Velocity) < 1e-3f, $"{crate.Velocity}");
    }

    [Fact]
    public void FrozenAxesHoldAgainstEverythingButCode()
    {
        Scene.Floor();
        Rigidbody crate = Scene.Crate(new Vector3(0f, 2f, 0f));
        // Z is the only way left open to the crate. Gravity stays on, so the frozen Y also has to
        // bear its weight.
        crate.Constraints = BodyConstraints.FreezePositionX | BodyConstraints.FreezePositionY | BodyConstraints.FreezeRotation;
        Rigidbody ball = Scene.Ball(new Vector3(-3f, 2f, 0.1f));
        ball.UseGravity = false;
        ball.Velocity = new Vector3(8f, 0f, 0f);
        crate.AddForce(new Vector3(5f, 5f, 5f), ForceMode.Impulse);
        game.Run(1);
        Assert.Equal((0f, 2f), (crate.Transform.Position.X, crate.Transform.Position.Y));
        // Of the impulse (5, 5, 5) only the part along Z is left: 5 m/s for one second.
        Assert.Equal(5f, crate.Transform.Position.Z, 0.5f);
        // Frozen axes do follow a write to the transform, and from then on they hold the new place
        // and angle, not the old ones.
        crate.Transform.Position = new Vector3(1f, 3f, 0f);
        crate.Transform.EulerAngles = new Vector3(0f, 45f, 0f);
        game.Run(0.1);
        Assert.Equal((1f, 3f), (crate.Transform.Position.X, crate.Transform.Position.Y));
        Assert.Equal(45f, crate.Transform.EulerAngles.Y, 0.01f);
    }

    [Theory]
    [InlineData("off", 0.5f)]
    [InlineData("destroyed", 0.5f)]
    [InlineData("elsewhere", 0.5f)]
    [InlineData("trigger", 0.5f)]
    [InlineData("ignored", 0.5f)]
    [InlineData("flatter", 2.1f)]
    [InlineData("scaled", 2.25f)]
    public void ASleepingCrateFallsWhenItsTableIs(string change, float height)
    {
        Scene.Floor();
        BoxCollider table = Scene.Wall(new Vector3(0f, 1.5f, 0f), new Vector3(3f, 1f, 3f), "Table");
        Rigidbody crate = Scene.Crate(new Vector3(0f, 2.5f, 0f));
        // Long enough for the crate to fall asleep. After that only the table is changed, so the
        // crate has to be woken by the change to what it lies on.
        game.Run(5);
        // The table's top is at 2. Without it the crate falls to the floor, to 0.5. Flattened to
        // 0.2 m the top is at 1.6 and the crate's centre at 2.1; scaled by a half it is at 1.75
        // and the centre at 2.25.
        Action action = change switch
        {
            "off" => () => table.Enabled = false,
            "destroyed" => () => table.Object.Destroy(),
            "elsewhere" => () => table.Transform.Position = new Vector3(10f, 1.5f, 0f),
            "trigger" => () => table.IsTrigger = true,
            "ignored" => () => table.Ignore(crate.Get<Collider>()!),
            "flatter" => () => table.Size = new Vector3(3f, 0.2f, 3f),
            _ => () => table.Transform.LocalScale = new Vector3(0.5f),
        };
        action();
        game.Run(2);
        Assert.Equal(height, crate.Transform.Position.Y, 0.02f);
    }

    /// <summary>In a fight they fall by the hundred, and whatever moves takes its part of each frame.</summary>
    [Fact]
    public void LitterSoonLiesStillThoughMoreFallsOnIt()
    {
        BoxCollider floor = Scene.Floor();
        var thrown = new List<Rigidbody>();
        for (int i = 0; i < 20; i++)
        {
            Rigidbody shell = Scene.Ball(new Vector3(0f, 1f, 0f), 0.012f);
            shell.IsLitter = true;
            shell.Velocity = new Vector3(2f, 1f, 0f);
            thrown.Add(shell);
            // The throws are 0.1 s apart and a flight takes a little under 0.6 s. At the end of
            // the loop the first five have had at least 1.6 s, the last four at most 0.4 s.
            game.Run(0.1);
        }

        // The first ones lie, the last ones fly.
        Assert.All(thrown[..5], static shell => Assert.False(shell.Sim!.Inner.IsActive));
        Assert.All(thrown[^4..], static shell => Assert.True(shell.Sim!.Inner.IsActive));

        // A lift takes them along.
        game.Run(2);
        // 0.02 m per step is 1 m/s, upward and along Z, so after one second the litter must be
        // about 1 m further along Z. It was lying still when the floor set off.
        StepActor.On(Scene, () => floor.Transform.Position += new Vector3(0f, 0.02f, 0.02f));
        game.Run(1);
        Assert.All(thrown, shell => Assert.Equal(floor.Transform.Position.Y + 0.5f, shell.Transform.Position.Y, 0.05f));
        Assert.All(thrown, static shell => Assert.InRange(shell.Transform.Position.Z, 0.8f, 1.2f));
        // With the floor gone, nothing else touches the sleeping balls; they must notice it and
        // fall.
        floor.Enabled = false;
        game.Run(1);
        Assert.All(thrown, static shell => Assert.InRange(shell.Transform.Position.Y, -30f, -1f));
    }

    [Fact]
    public void WhatWasSwitchedOffInFlightBeginsAtRest()
    {
        Rigidbody ball = Scene.Ball(Vector3.Zero);
        ball.UseGravity = false;
        ball.Velocity = new Vector3(0f, 0f, 5f);
        game.Frames(2);
        // Switching the object off and on again ends its motion. Without gravity or contacts, any
        // speed seen later could only be left over from before.
        ball.Object.SetActive(false);
        ball.Object.SetActive(true);
        game.Frames(2);
        Assert.Equal(Vector3.Zero, ball.Velocity);
    }

    [Fact]
    public void AFreedBodyIsAsHeavyAsItSays()
    {
        Rigidbody safe = Scene.Crate(Vector3.Zero);
        safe.IsKinematic = true;
        // Set while the body is kinematic, when its mass plays no part, this must be remembered
        // for the moment it is freed.
        safe.Mass = 99f;
        game.Frames(2);
        safe.IsKinematic = false;
        Rigidbody ball = Scene.Ball(new Vector3(-2f, 0f, 0f));
        ball.UseGravity = safe.UseGravity = false;
        ball.Velocity = new Vector3(10f, 0f, 0f);
        game.Run(0.5);
        // The ball has a mass of 1 and doesn't bounce, so both go on together: 10 / (1 + 99) = 0.1
        // m/s.
        Assert.Equal(0.1f, safe.Velocity.X, 0.01f);
        safe.Mass = 1f;
        ball.Velocity = new Vector3(10f, 0f, 0f);
        game.Run(0.5);
        // Now the masses are equal and the same blow gives about 10 / 2 = 5 m/s: a new mass also
        // counts for a body that is already free.
        Assert.InRange(safe.Velocity.X, 4f, 6f);
    }

    [Fact]
    public void AFastBallDoesNotPassThroughAThinWall()
    {
        Scene.Wall(Vector3.Zero, new Vector3(10f, 10f, 0.1f));
        var balls = new List<Rigidbody>();
        for (int i = 0; i < 20; i++)
        {
            // At 100 m/s a ball moves 2 m in each step, twenty times the thickness of the wall.
            // The starts are spread over 2.09 m, so the steps end at ever different distances from
            // it; 0.4 m sideways keeps the balls apart.
            Rigidbody ball = Scene.Ball(new Vector3(i * 0.4f - 4f, 0f, -5f - (i * 0.11f)), 0.05f);
            ball.UseGravity = false;
            ball.Velocity = new Vector3(0f, 0f, 100f);
            balls.Add(ball);
        }

        game.Run(0.5);
        Assert.All(balls, ball => Assert.True(ball.Transform.Position.Z < 0f));
    }

    [Fact]
    public void ATransformWriteMovesTheBodyAtOnceAndKeepsItsVelocity()
    {
        Rigidbody crate = Scene.Crate(Vector3.Zero);
        crate.UseGravity = false;
        crate.Velocity = new Vector3(0f, 0f, 2f);
        game.Frames(3);
        crate.Transform.Position = new Vector3(10f, 0f, 0f);
        // No frame has run since the write, so the ray finds the crate only if the move reaches
        // the physics at once.
        Assert.True(Scene.Physics.RayCast(new Vector3(10f, 5f, 0f), Vector3.Down, out RayHit hit));
        Assert.Same(crate, hit.Body);
        game.Frames(2);
        Assert.Equal(new Vector3(0f, 0f, 2f), crate.Velocity);
        Assert.Equal(10f, crate.Transform.Position.X, 1e-4f);
    }

    [Fact]
    public void FreeBodiesGlideBetweenSteps()
    {
        // Three frames for every two steps: without smoothing the body would stand still in every third frame.
        game.FrameLength = 0.04 / 3;
        Rigidbody crate = Scene.Crate(Vector3.Zero);
        crate.UseGravity = false;
        crate.Velocity = new Vector3(3f, 0f, 0f);
        StepActor.On(Scene, () =>
        {
            // As a walking character does: small corrections in every step.
            crate.Transform.Position += new Vector3(0f, 0.001f, 0f);
            crate.Transform.Rotation = Rotation.Euler(0f, 10f, 0f);
            crate.Velocity = new Vector3(3f, 0f, 0f);
        });
        // Lets the smoothing get going before the steps are measured.
        game.Frames(10);
        for (int i = 0; i < 20; i++)
        {
            float before = crate.Transform.Position.X;
            game.Frames(1);
            // 3 m/s over a frame of 0.04 / 3 s is 0.04 m, the same in each frame whether one step
            // fell into it or none.
            Assert.Equal(0.04f, crate.Transform.Position.X - before, 1e-4f);
        }

        // A jump this far must not be smoothed, or the next frame would show the crate somewhere
        // on the way to 50.
        crate.Transform.Position = new Vector3(50f, 0f, 0f);
        game.Frames(1);
        Assert.InRange(crate.Transform.Position.X, 50f, 50.1f);
    }

    [Fact]
    public void BadValuesAreRefusedAndTheGameGoesOn()
    {
        Scene.Floor();
        Rigidbody crate = Scene.Crate(new Vector3(0f, 0.5f, 0f));
        BoxCollider box = crate.Get<BoxCollider>()!;
        game.ExpectError("Crate: BoxCollider refused the size", () => box.Size = Vector3.Zero);
        game.ExpectError("Crate: Rigidbody refused the mass", () => crate.Mass = -1f);
        game.ExpectError("Crate: Rigidbody refused the velocity", () => crate.Velocity = new Vector3(float.NaN));
        game.ExpectError("Crate: Rigidbody refused the force", () => crate.AddForce(new Vector3(float.PositiveInfinity)));
        game.Run(1);
        // Each refused write leaves the earlier value in place, and the crate still rests on the
        // floor as before.
        Assert.Equal((Vector3.One, 1f), (box.Size, crate.Mass));
        Assert.Equal(0.5f, crate.Transform.Position.Y, 0.02f);
    }

    /// <summary>They are measured once for each place: a landscape has triangles by the ten thousand.</summary>
    [Fact]
    public void TheBoundsOfTrianglesGoAlongWithTheirObject()
    {
        MeshCollider slab = Scene.Create("Slab").Add<MeshCollider>();
        slab.Mesh = Meshes.Box(new Vector3(2f, 1f, 1f));
        Check(Vector3.Zero, new Vector3(2f, 1f, 1f));
        slab.Transform.Position = new Vector3(0f, 5f, 0f);
        Check(new Vector3(0f, 5f, 0f), new Vector3(2f, 1f, 1f));
        slab.Transform.Rotation = Rotation.Euler(0f, 90f, 0f);
        slab.Transform.LocalScale = new Vector3(3f);
        // The quarter turn about Y swaps width and depth, (2, 1, 1) becoming (1, 1, 2), and the
        // scale then makes it three times as large.
        Check(new Vector3(0f, 5f, 0f), new Vector3(3f, 3f, 6f));
        slab.Mesh = Meshes.Box(new Vector3(1f, 1f, 4f));
        // A new mesh under the same turn and scale: (1, 1, 4) becomes (4, 1, 1) and then (12, 3,
        // 3).
        Check(new Vector3(0f, 5f, 0f), new Vector3(12f, 3f, 3f));

        void Check(Vector3 centre, Vector3 size)
        {
            Assert.True(Vector3.Distance(centre, slab.Bounds.Centre) < 0.05f, $"{slab.Bounds}");
            Assert.True(Vector3.Distance(size, slab.Bounds.Size) < 0.05f, $"{slab.Bounds}");
        }
    }

    /// <summary>Pieces of a broken thing get a body and a collider without further words.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CollidersFitTheMeshOfTheirObject(bool isHull)
    {
        Scene.Floor();
        SceneObject piece = Scene.Create("Piece", new Vector3(0f, 4f, 0f));
        piece.Add<MeshRenderer>().Mesh = Meshes.Box(new Vector3(2f, 0.6f, 1f));
        Collider collider = isHull ? piece.Add<MeshCollider>() : piece.Add<BoxCollider>();
        // No size was set, so this one can only come from the mesh of the renderer.
        Assert.True(Vector3.Distance(new Vector3(2f, 0.6f, 1f), collider.Bounds.Size) < 0.05f, $"{collider.Bounds.Size}");
        piece.Add<Rigidbody>().Velocity = new Vector3(1f, 0f, 0f);
        game.Run(3);
        // Half the height of 0.6 m: the piece lies flat on the collider it was given.
        Assert.Equal(0.3f, piece.Transform.Position.Y, 0.02f);
    }

    [Fact]
    public void TheSameRunGivesTheSameBits()
    {
        Assert.Equal(Pile(), Pile());

        static List<Vector3> Pile()
        {
            using var game = new TestGame();
            game.Scene.Floor();
            var bodies = new List<Rigidbody>();
            for (int i = 0; i < 150; i++)
            {
                var place = new Vector3(i % 5 * 0.9f, 1f + (i / 25 * 1.1f), i / 5 % 5 * 0.9f);
                bodies.Add(i % 3 == 0 ? game.Scene.Ball(place) : game.Scene.Crate(place, 0.8f));
            }

            game.Run(2);
            // Removing a body in mid-run and blowing another away changes what the simulation
            // holds; the second half must be repeatable after that as well.
            bodies[7].Object.Destroy();
            bodies[20].AddExplosionForce(800f, Vector3.Zero, 10f, 1f);
            game.Run(2);
            return [.. bodies.Where(body => body.IsAlive()).Select(body => body.Transform.Position)];
        }
    }

    [Fact]
    public void ADestroyedBodyStillTellsItsVelocityInThatFrame()
    {
        Rigidbody crate = Scene.Crate(Vector3.Zero);
        crate.UseGravity = false;
        game.Frames(1);
        crate.Velocity = new Vector3(0f, 0f, 5f);
        crate.Object.Destroy();
        // No frame runs between the write, the destruction and this read, so the last velocity
        // must still be readable.
        Assert.Equal(new Vector3(0f, 0f, 5f), crate.Velocity);
    }

    [Fact]
    public void NothingHoldsOnToABulletThatIsGone()
    {
        Rigidbody shooter = Scene.Crate(Vector3.Zero);
        WeakReference bullet = Shoot();
        game.Frames(3);
        GC.Collect();
        Assert.False(bullet.IsAlive);
        // Keeps the shooter reachable until after the check. The two colliders were told to ignore
        // each other, so a reference left on the shooter's side would be found here.
        GC.KeepAlive(shooter);

        // A frame of its own, never inlined, so that no local variable of the test still holds the
        // bullet when the collector runs. Only the weak reference leaves it.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Shoot()
        {
            Rigidbody shot = Scene.Ball(new Vector3(0f, 0f, 0.2f), 0.1f, "Bullet");
            shot.Object.Add<Witness>();
            shot.Get<Collider>()!.Ignore(shooter.Get<Collider>()!);
            game.Frames(2);
            shot.Object.Destroy();
            return new WeakReference(shot.Object);
        }
    }
}
