/*
 * Checks how a transform that code moves acts on bodies and colliders: those that stand on it,
 * those that are its children and those in its way. A test builds its things with the Scene
 * helpers, lets them settle with Run, and then sets a transform itself or calls Move, which adds a
 * Mover that pushes one along until Stop removes it. Physics goes in steps of its own, so several
 * tolerances leave room for one step of travel.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Things that code moves carry what stands on them, and what hangs below them.</summary>
public sealed class RideTests
{
    /// <summary>
    /// A frame of 1/60 s is shorter than a physics step of 0.02 s, so frames and steps don't line
    /// up here.
    /// </summary>
    private readonly TestGame game = new() { FrameLength = 1 / 60.0 };

    private Scene Scene => game.Scene;

    /// <summary>Frames and steps of different lengths must not make the crate hop.</summary>
    [Theory]
    [InlineData(1 / 60.0, false)]
    [InlineData(1 / 144.0, false)]
    [InlineData(1 / 30.0, false)]
    [InlineData(0.02, false)]
    [InlineData(1 / 60.0, true)]
    public void ALiftCarriesACrateWithoutHopping(double frame, bool isMovedInSteps)
    {
        game.FrameLength = frame;
        Transform lift = Scene.Wall(new Vector3(0f, -0.5f, 0f), new Vector3(4f, 1f, 4f), "Lift").Transform;
        Rigidbody crate = Scene.Crate(new Vector3(0.5f, 0.5f, 0f));
        game.Run(1);
        Move(lift, new Vector3(0.5f, 2f, 0f), isMovedInSteps);
        for (double time = 0; time < 3; time += frame)
        {
            game.Frames(1);
            if (time > 0.5)
            {
                // What is shown of the crate is one step behind the lift.
                Assert.InRange(crate.Transform.Position.Y - lift.Position.Y, 0.93f, 1.03f);
                // At 2 m/s up and 0.5 m/s sideways, a step of 0.02 s is 0.04 and 0.01, so about
                // 0.96 and 0.49 are expected. The wider range sideways leaves room for some slip
                // at the start.
                Assert.InRange(crate.Transform.Position.X - lift.Position.X, 0.35f, 0.55f);
            }
        }

        Stop();
        game.Run(1);
        // Once the lift stands still the lag is gone: half the lift and half the crate make 1.
        Assert.Equal(1f, crate.Transform.Position.Y - lift.Position.Y, 0.02f);
    }

    /// <summary>
    /// A child keeps its place while its parent moves: the rider's Velocity leaves out the 3 and 2
    /// m/s of the lift. Gravity, a jump and the ground, itself a child of the lift, still act on
    /// it.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARiderBelowALiftStaysInItsPlaceAndStillSimulates(bool isMovedInSteps)
    {
        Transform lift = Scene.Create("Lift").Transform;
        Scene.Wall(new Vector3(0f, -0.5f, 0f), new Vector3(6f, 1f, 6f), "Ground").Transform.Parent = lift;
        Rigidbody rider = Scene.Crate(new Vector3(1f, 0.5f, 0f));
        rider.Transform.Parent = lift;
        game.Run(1);
        Move(lift, new Vector3(3f, 2f, 0f), isMovedInSteps);
        game.Run(1);
        Assert.Equal(0f, rider.Velocity.Length(), 0.1f);
        Assert.Equal(1f, rider.Transform.LocalPosition.X, 0.03f);
        Assert.Equal(0.5f, rider.Transform.LocalPosition.Y, 0.03f);
        rider.Velocity = new Vector3(0f, 5f, 0f);
        game.Run(0.3);
        // 0.3 s after a start at 5 m/s the height is 0.5 + 5 * 0.3 - 0.5 * 9.81 * 0.09, about
        // 1.56. The whole flight takes about 1 s, so the next 2 s are enough to land and settle.
        Assert.InRange(rider.Transform.LocalPosition.Y, 1.3f, 1.8f);
        game.Run(2);
        Assert.Equal(0.5f, rider.Transform.LocalPosition.Y, 0.03f);
        Stop();
        game.Run(1);
        Assert.Equal(1f, rider.Transform.LocalPosition.X, 0.1f);
    }

    /// <summary>
    /// FreezeRotation holds against the simulation only; a turn of the parent still moves and turns
    /// the body. 45 frames of 2 degrees make 90, which takes (0, 0, 2) to (2, 0, 0) and Forward to
    /// Right.
    /// </summary>
    [Fact]
    public void ATurningParentTurnsABodyThatSimulationMayNotTurn()
    {
        Transform centre = Scene.Create("Centre").Transform;
        Rigidbody body = Scene.Crate(new Vector3(0f, 0f, 2f));
        body.UseGravity = false;
        body.Constraints = BodyConstraints.FreezeRotation;
        body.Transform.Parent = centre;
        for (int i = 1; i <= 45; i++)
        {
            centre.EulerAngles = new Vector3(0f, i * 2f, 0f);
            game.Frames(1);
        }

        game.Run(0.2);
        Assert.True(Vector3.Distance(new Vector3(2f, 0f, 0f), body.Transform.Position) < 0.01f, $"{body.Transform.Position}");
        Assert.True(Vector3.Distance(Vector3.Right, body.Transform.Forward) < 0.01f, $"{body.Transform.Forward}");
        // Being carried round must leave no velocity behind, or the body would drift off
        // afterwards.
        Assert.Equal(0f, body.Velocity.Length(), 0.05f);
    }

    /// <summary>
    /// The door has to push in both cases: as a kinematic body, and as a bare collider whose
    /// transform is moved.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADoorPushesACrateOutOfItsWay(bool isKinematicBody)
    {
        Scene.Floor();
        Rigidbody crate = Scene.Crate(new Vector3(2f, 0.5f, 0f));
        // The lower edge is at 0.05, so the door clears the floor.
        BoxCollider door = Scene.Wall(new Vector3(0f, 1.05f, 0f), new Vector3(0.2f, 2f, 3f), "Door");
        if (isKinematicBody)
        {
            door.Object.Add<Rigidbody>().IsKinematic = true;
        }

        game.Run(0.5);
        Move(door.Transform, new Vector3(3f, 0f, 0f), isInSteps: false);
        for (int i = 0; i < 90; i++)
        {
            game.Frames(1);
            // When they touch, the centres are 0.1 + 0.5 = 0.6 apart; 0.45 lets the door sink 0.15
            // into the crate, but not pass it.
            Assert.True(crate.Transform.Position.X - door.Transform.Position.X > 0.45f);
        }

        // 90 frames are 1.5 s, which takes the door 4.5 m. The upper bound catches a crate that is
        // flung away rather than pushed.
        Assert.InRange(crate.Transform.Position.X, 4.5f, 7f);
    }

    /// <summary>
    /// The local position is compared exactly in each frame while the car moves and turns, so the
    /// driver may neither lag by a step nor gather rounding errors.
    /// </summary>
    [Fact]
    public void AKinematicBodyBelowAFreeOneFollowsExactly()
    {
        Rigidbody car = Scene.Crate(Vector3.Zero, name: "Car");
        Rigidbody driver = Scene.Crate(new Vector3(0f, 2f, 0f), name: "Driver");
        driver.Transform.Parent = car.Transform;
        driver.IsKinematic = true;
        car.UseGravity = false;
        car.AngularDamping = 0f;
        car.Velocity = new Vector3(5f, 0f, 0f);
        car.AngularVelocity = new Vector3(0f, 1f, 0f);
        for (int i = 0; i < 60; i++)
        {
            game.Frames(1);
            Assert.Equal(new Vector3(0f, 2f, 0f), driver.Transform.LocalPosition);
            // The ray shows that physics has the driver's collider where the transform says, not
            // only that the transform is right.
            Assert.True(Scene.Physics.RayCast(driver.Transform.Position + new Vector3(0f, 2f, 0f), Vector3.Down, out RayHit hit));
            Assert.Same(driver, hit.Body);
        }

        // One step at 5 m/s is 0.1 m, which the tolerance has to cover.
        Assert.Equal(5f, car.Transform.Position.X, 0.15f);
    }

    /// <summary>
    /// Setting Parent keeps the world pose, so the body goes on along its line although the new
    /// parent is far off and turned by 90 degrees. Velocity has its direction in world space and
    /// outlives both changes of parent.
    /// </summary>
    [Fact]
    public void ANewParentMovesABodyOnlyWhenAskedTo()
    {
        Transform far = Scene.Create("Far", new Vector3(0f, 0f, 50f)).Transform;
        far.EulerAngles = new Vector3(0f, 90f, 0f);
        Rigidbody body = Scene.Crate(new Vector3(1f, 0f, 0f));
        body.UseGravity = false;
        body.Velocity = new Vector3(0f, 0f, 2f);
        game.Run(0.5);
        float way = body.Transform.Position.Z;
        body.Transform.Parent = far;
        game.Run(0.5);
        Assert.Equal(1f, body.Transform.Position.X, 1e-3f);
        Assert.Equal(way + 1f, body.Transform.Position.Z, 0.05f);
        body.Transform.SetParent(null, keepPose: false);
        // Without keepPose the body may land elsewhere, so the place to measure from is read after
        // the call.
        Vector3 place = body.Transform.Position;
        game.Run(0.5);
        Assert.Equal(place.X, body.Transform.Position.X, 1e-3f);
        Assert.Equal(place.Z + 1f, body.Transform.Position.Z, 0.05f);
        Assert.Equal(new Vector3(0f, 0f, 2f), body.Velocity);
    }

    /// <summary>
    /// Unlike a rider below a plain transform, a free body below another body goes by its own
    /// velocity alone: the hull moves 4 m along Z, while the part stays at Z 0 and goes from 3 to 4
    /// along X.
    /// </summary>
    [Fact]
    public void APartWithItsOwnBodyIsNotDraggedByTheBodyAbove()
    {
        Rigidbody hull = Scene.Crate(Vector3.Zero, name: "Hull");
        Rigidbody part = Scene.Crate(new Vector3(3f, 0f, 0f), name: "Part");
        part.Transform.Parent = hull.Transform;
        hull.UseGravity = part.UseGravity = false;
        hull.Velocity = new Vector3(0f, 0f, 4f);
        part.Velocity = new Vector3(1f, 0f, 0f);
        game.Run(1);
        Assert.Equal(4f, hull.Transform.Position.Z, 0.15f);
        Assert.Equal(0f, part.Transform.Position.Z, 1e-3f);
        Assert.Equal(4f, part.Transform.Position.X, 0.05f);
    }

    /// <summary>
    /// A collider belongs to the nearest body on or above its object. Body has to be right at once,
    /// with no frame between, when a parent is set or a body is added or destroyed.
    /// </summary>
    [Fact]
    public void CollidersFollowTheNearestBodyAbove()
    {
        Rigidbody hull = Scene.Crate(Vector3.Zero, name: "Hull");
        hull.UseGravity = false;
        BoxCollider wheel = Scene.Wall(new Vector3(2f, 0f, 0f), Vector3.One, "Wheel");
        Assert.Null(wheel.Body);
        wheel.Transform.Parent = hull.Transform;
        Assert.Same(hull, wheel.Body);
        // Two equal cubes with centres at 0 and 2 put the common centre of mass at 1.
        Assert.Equal(1f, hull.WorldCentreOfMass.X, 1e-3f);
        Rigidbody loose = wheel.Object.Add<Rigidbody>();
        loose.UseGravity = false;
        Assert.Same(loose, wheel.Body);
        game.Frames(1);
        loose.Velocity = new Vector3(0f, 3f, 0f);
        game.Run(1);
        Assert.Equal(3f, wheel.Transform.Position.Y, 0.1f);
        Scene.DestroyNow(loose);
        Assert.Same(hull, wheel.Body);
        hull.Velocity = new Vector3(1f, 0f, 0f);
        // The wheel is 3 m higher by now, but belongs to the hull again and must move along with
        // it from there.
        float distance = wheel.Transform.Position.X - hull.Transform.Position.X;
        game.Run(1);
        Assert.Equal(distance, wheel.Transform.Position.X - hull.Transform.Position.X, 1e-2f);
    }

    /// <summary>
    /// Stop finds the mover by the name given here, so a test should have only one at a time.
    /// </summary>
    private void Move(Transform place, Vector3 velocity, bool isInSteps)
    {
        Mover mover = Scene.Create("Mover").Add<Mover>();
        (mover.Place, mover.Velocity, mover.IsInSteps) = (place, velocity, isInSteps);
    }

    private void Stop() => game["Mover"].DestroyNow();

    /// <summary>
    /// Both callbacks call Move, but only the one that IsInSteps selects passes true, so the place
    /// moves once for each frame or once for each step, not both. Place must be set before the
    /// first callback.
    /// </summary>
    private sealed class Mover : Component
    {
        public Transform? Place { get; set; }

        public Vector3 Velocity { get; set; }

        public bool IsInSteps { get; set; }

        protected internal override void OnFrame() => Move(!IsInSteps);

        protected internal override void OnStep() => Move(IsInSteps);

        private void Move(bool isNow)
        {
            if (isNow)
            {
                Place!.Position += Velocity * Time.Delta;
            }
        }
    }
}
